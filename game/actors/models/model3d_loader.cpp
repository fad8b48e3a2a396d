#include "actors/models/model3d_loader.h"

#include "assets/net_load_data.h"
#include "core/global.h"
#include "core/text/parse.h"

static const Map<ModelLayer, Text> layerDic{
    {ModelLayer::Game, "Game"},
    {ModelLayer::Quill, "Quill"},
    {ModelLayer::UIMODE, "UIMODE"},
    {ModelLayer::QuillTOP, "QuillTOP"},
    {ModelLayer::Temporary, "Temporary"},
    {ModelLayer::MODEREF, "MODEREF"},
    {ModelLayer::MASKEFFECT, "MASKEFFECT"},
    {ModelLayer::STORY, "Story"},
    {ModelLayer::NPC, "Npc"},
    {ModelLayer::BodyShadow, "BodyShadow"},
    {ModelLayer::NoShadow, "NoShadow"},
};

static void spreadLayer(const Ref<Node>& node, int layer, uint32_t keptLayers)
{
    if (!(keptLayers >> node->layer() & 1))
        node->setLayer(layer);
    for (const Ref<Node>& child : node->children())
        spreadLayer(child, layer, keptLayers);
}

// In the world, the effects of a model stay on their own layers.
Ref<Node> Model3DLoader::Clone(const Ref<Node>& cloneSource, ModelLayer layer,
                               const Ref<Node>& parent)
{
    if (!cloneSource)
        return nullptr;
    const Ref<Node> copy = instantiate(cloneSource, parent);
    if (const Text* name = layerDic.find(layer))
        copy->setLayer(layerNumber(*name));
    const bool onInterface =
        layer == ModelLayer::Quill || layer == ModelLayer::UIMODE || layer == ModelLayer::Temporary;
    spreadLayer(copy, copy->layer(), onInterface ? 0 : layerMask({"Effect", "EffectYinJi"}));
    return copy;
}

static int32_t orPlain(int32_t id, const Text& setting, int32_t otherwise)
{
    return id == 0 || id == -1 ? StringExpand::BQToInt(Global::GetGlobalConfig(setting), otherwise)
                               : id;
}

void Model3DLoader::LoadCloth(int32_t id, int32_t job, int32_t gender, bool DontDestroy)
{
    constexpr int32_t plainCreature = 30002;
    if ((job < 100 || job > 103) && (id == 0 || id == -1))
        return LoadOther(plainCreature, DontDestroy);
    id = orPlain(id, "PLAYER_BASE_CLOTH_ID", 60001);
    const bool isPlayers = Global::GetModelType(id) == 0;
    LoadOther(isPlayers ? GetClothResID(id, gender, 0) : id, DontDestroy);
}

void Model3DLoader::LoadWeapon(int32_t id, int32_t job, bool DontDestroy)
{
    constexpr int32_t hand = 2;
    if (id != -2)
        LoadOther(GetWeaponResID(orPlain(id, "PLAYER_BASE_WEAPON_ID", 50002), hand, job),
                  DontDestroy);
}

void Model3DLoader::LoadOther(int32_t id, bool DontDestroy)
{
    if (id != -2)
        Global::netload->LoadGameAsset(std::to_string(id), {}, {}, "model3d", DontDestroy);
}

int32_t Model3DLoader::GetClothResID(int32_t id, int32_t sex, int32_t job)
{
    return int32_t(int64_t(id) * 10000 + job * 10 + (sex == 0 ? 0 : sex % 200 + 1));
}

int32_t Model3DLoader::GetWeaponResID(int32_t id, int32_t weaponHand, int32_t job)
{
    return int32_t(int64_t(id) * 10000 + job * 10 + weaponHand);
}

int32_t Model3DLoader::GetAniControlKey(int32_t sex, int32_t job)
{
    return job * 1000 + sex;
}
