/*
 * Turns the ids of bodies, weapons and other models into asset names and delivers their templates
 * to a callback. The public load methods settle the name, and load packs the caller's wishes into
 * a LoadModelParam that travels with the request to OnModelLoaded. A player's body then takes a
 * second trip through loadController, which fetches its animation controller, while other models
 * go straight to SafeCallBack. Clone is the separate step with which a receiver makes its own copy
 * of the shared template.
 */
#include "actors/models/model3d_loader.h"

#include "actors/animation/player3d_animator.h"
#include "actors/models/player3d_model_util.h"
#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/animation/animator.h"
#include "tables/ani_dicDB.h"
#include "tables/global_configDB.h"
#include "world/scene/display_ground.h"

namespace {

// The engine's names of the layers, in the order of ModelLayer.
constexpr const char* layerDic[] = {"",         "Game",      "Quill",      "UIMODE",
                                    "QuillTOP", "Temporary", "MODEREF",    "MASKEFFECT",
                                    "Story",    "Npc",       "BodyShadow", "NoShadow"};

constexpr const char* manageTag = "model3d";
constexpr int32_t playerBody = 0;  // a type of model
// Fallbacks: the first when the setting for the plain body gives no positive id, the second for
// jobs outside 100 to 103.
constexpr int32_t plainCloth = 60001, plainCreature = 30002;

bool hasName(ModelLayer layer)
{
    return layer > ModelLayer::None && size_t(layer) < std::size(layerDic);
}

// noModel is not covered here, so callers must deal with it themselves.
bool asksForPlain(int32_t id)
{
    return id == 0 || id == -1;
}

// keptLayers has one bit for each layer number. A node in a kept layer stays there, but its
// children are still visited and may change.
void spreadLayer(const Ref<Node>& node, int layer, uint32_t keptLayers)
{
    if (!(keptLayers >> node->layer() & 1))
        node->setLayer(layer);
    for (const Ref<Node>& child : node->children())
        spreadLayer(child, layer, keptLayers);
}

// Null means that the model has no animator to take a controller; loadController delivers the
// model all the same.
Ref<Animator> machineOf(const Ref<Node>& model)
{
    if (const auto own = model->component<Animator>())
        return own;
    const auto driver = model->component<Player3DAnimator>();
    return driver && Model3DLoader::aniCheckPlayer3DAnimator ? driver->animator : nullptr;
}

}

Ref<Model3DLoader> Model3DLoader::_instance;

Ref<Model3DLoader> Model3DLoader::Instance()
{
    if (!_instance)
        _instance = make<Model3DLoader>();
    return _instance;
}

void Model3DLoader::LoadCloth(int32_t id, int32_t job, int32_t gender, ModelLayer,
                              const LoadModelCallBack& callBack, const Value& param,
                              bool DontDestroy, int32_t createAniPre, Source sourceLoderType)
{
    // noModel ends the request without a callback, so a caller must not wait for one.
    if (id == noModel)
        return;
    // This must come before the type is tested, since the type is that of the id put in here.
    if (asksForPlain(id))
        id = job >= 100 && job <= 103 ? defaultCloth() : plainCreature;
    if (Global::GetModelType(id) != playerBody)
        return load(std::to_string(id), callBack, param, DontDestroy, sourceLoderType);
    if (gender == 0)
        return LoggerHelper::Error("性别不能为空: " + std::to_string(id));
    // Body 60001 with gender 1 loads as 600010002. The job is passed as 0 because it does not
    // change the body, only the controller: job 101 and gender 1 give the key 101001, to which
    // createAniPre is added.
    load(std::to_string(GetClothResID(id, gender, 0)), callBack, param, DontDestroy,
         sourceLoderType, int32_t(int64_t(GetAniControlKey(gender, job)) + createAniPre));
}

void Model3DLoader::LoadWeapon(int32_t id, int32_t job, ModelLayer,
                               const LoadModelCallBack& callBack, const Value& param,
                               bool DontDestroy, Source sourceLoderType)
{
    // An empty hand stays empty unless the job is a character's and the setting allows the plain
    // weapon.
    if (id == noModel && !(Global::IsCharacter(job) && showsBaseWeapon()))
        return;
    if (id == noModel || asksForPlain(id))
        id = Player3DModelUtil::GetBaseWeaponID(job);
    // Reached with 0 when a plain weapon is asked for without a job, as GetBaseWeaponID then
    // returns 0.
    if (id == 0)
        return;
    // With a job, weapon 50002 becomes 500021012 for job 101 and hand 2. Without a job, the id
    // itself is the asset's name.
    if (job != 0)
        id = GetWeaponResID(id, Player3DModelUtil::GetBaseWeaponHand(job), job);
    load(std::to_string(id), callBack, param, DontDestroy, sourceLoderType);
}

void Model3DLoader::LoadOther(int32_t id, ModelLayer layer, const LoadModelCallBack& callBack,
                              const Value& param, bool DontDestroy, Source sourceLoderType)
{
    LoadOther(std::to_string(id), layer, callBack, param, DontDestroy, sourceLoderType);
}

void Model3DLoader::LoadOther(const Text& id, ModelLayer, const LoadModelCallBack& callBack,
                              const Value& param, bool DontDestroy, Source sourceLoderType)
{
    // Here 0 and -1 have no plain substitute and are loaded as ordinary names.
    if (id != std::to_string(noModel))
        load(id, callBack, param, DontDestroy, sourceLoderType);
}

// Copies a template. If `layer` is None, the copy keeps the template's layer, and its effects keep
// theirs.
Ref<Node> Model3DLoader::Clone(const Ref<Node>& cloneSource, ModelLayer layer,
                               const Ref<Node>& parent)
{
    if (!cloneSource)
        return nullptr;
    // The layers are changed on the copy only, because other callers share the template.
    const Ref<Node> copy = instantiate(cloneSource, parent);
    // In the other branch engine::layerMask must be written in full: the bare name would find this
    // class's layerMask, which returns a layer's number and not a set of bits.
    if (hasName(layer))
        copy->setLayerBelow(layerMask(layer));
    else
        spreadLayer(copy, copy->layer(), engine::layerMask({"Effect", "EffectYinJi"}));
    return copy;
}

// A sex of 1 and one of 201 both end in 2, and 0 adds nothing. The sum is made in 64 bits and then
// cut to 32, which with job 0 holds ids up to 214748.
int32_t Model3DLoader::GetClothResID(int32_t id, int32_t sex, int32_t job)
{
    return int32_t(id * int64_t(10000) + job * int64_t(10) + (sex == 0 ? 0 : sex % 200 + 1));
}

int32_t Model3DLoader::GetWeaponResID(int32_t id, int32_t weaponHand, int32_t job)
{
    return int32_t(id * int64_t(10000) + job * int64_t(10) + weaponHand);
}

int32_t Model3DLoader::GetAniControlKey(int32_t sex, int32_t job)
{
    return int32_t(job * int64_t(1000) + sex);
}

// Returns whether players without a weapon hold a plain one. Despite its name, the setting hides
// that weapon unless it is 0.
bool Model3DLoader::showsBaseWeapon()
{
    // Marks a text that is not a number, so that it can be told from a real 0. A missing or
    // unreadable setting is logged and counts as 0, which shows the weapon.
    constexpr int32_t noNumber = INT32_MIN;
    const auto row = JsonDB::global_configDBDict.get("IS_SHOW_PLAYER_BASE_WEAPON");
    const int32_t value = row ? BQUtil::ParseInt(row->_var, noNumber) : 0;
    if (!row)
        LoggerHelper::Error("杂项表缺少Key为IS_SHOW_PLAYER_BASE_WEAPON的配置");
    else if (value == noNumber)
        LoggerHelper::Error("杂项表IS_SHOW_PLAYER_BASE_WEAPON格式错误");
    return value == 0 || value == noNumber;
}

int32_t Model3DLoader::layerMask(ModelLayer layer)
{
    return layerNumber(layerDic[hasName(layer) ? size_t(layer) : 0]);
}

int32_t Model3DLoader::defaultCloth()
{
    // Only a positive id is kept. Until the setting yields one, each call reads it again and
    // returns the fallback.
    if (defaultClothId < 1)
        defaultClothId = StringExpand::BQToInt(Global::GetGlobalConfig("PLAYER_BASE_CLOTH_ID"));
    return defaultClothId >= 1 ? defaultClothId : plainCloth;
}

void Model3DLoader::load(const Text& name, const LoadModelCallBack& callBack, const Value& param,
                         bool DontDestroy, Source source, int32_t aniControlKey)
{
    // The request must be complete before LoadGameAsset is called, since the answer may come
    // before that call returns. A failure goes to OnModelLoaded with an empty value, so both
    // outcomes end in one place.
    const auto request = make<LoadModelParam>();
    request->callBack = callBack;
    request->callBackParam = param;
    request->idStr = name;
    request->DontDestroy = DontDestroy;
    request->aniControlKey = aniControlKey;
    request->sourceLoderType = source;
    Global::netload->LoadGameAsset(name, {this, &Model3DLoader::OnModelLoaded}, request, manageTag,
                                   DontDestroy, true, source,
                                   [this, request] { OnModelLoaded({}, request); });
}

void Model3DLoader::OnModelLoaded(const Value& asset, const Value& param)
{
    const auto request = param.to<Ref<LoadModelParam>>();
    if (!asset.is<Ref<Node>>())
        LoggerHelper::Error("加载模型:" + request->idStr + "失败");
    else if (request->aniControlKey == 0)
        SafeCallBack(asset.to<Ref<Node>>(), *request);
    else
        loadController(asset.to<Ref<Node>>(), request);
}

// Sets the controller of a body's template and calls back at once, so that the copy gets it. The
// jobs share this template, and each puts in a controller of its own.
void Model3DLoader::loadController(const Ref<Node>& model, const Ref<LoadModelParam>& request)
{
    const int32_t key = request->aniControlKey;
    const Ref<ani_dicDB> row = JsonDB::ani_dicDBDict.get(key);
    // The table comes first; a key that it lacks is looked up among the controllers of
    // DisplayGround. If neither has a name, the request ends here without a callback.
    const Text name = row ? row->_controller_name : DisplayGround::createCharacterAniContr.get(key);
    if (name.empty())
        return LoggerHelper::Error("找不到动画控制器: " + std::to_string(key));
    // Captures by value, because it may run after this function has returned. It also serves as
    // the failure handler, called with an empty value, and then the body is not delivered at all.
    const auto arrived = [=](const Value& asset) {
        if (!asset.is<Ref<AnimatorController>>())
            return LoggerHelper::Error("加载动画控制器:" + name + "失败");
        if (const Ref<Animator> machine = model ? machineOf(model) : nullptr) {
            machine->setController(asset.to<Ref<AnimatorController>>());
            machine->cullingMode = row ? row->_aniCull : 1;
        }
        SafeCallBack(model, *request);
    };
    Global::netload->LoadGameAsset(name, arrived, {}, manageTag, request->DontDestroy, true,
                                   request->sourceLoderType, [arrived] { arrived({}); });
}

void Model3DLoader::SafeCallBack(const Ref<Node>& model, const LoadModelParam& request)
{
    const Value& param = request.callBackParam;
    // A parameter that is a null reference drops the callback; parameters of other kinds are
    // passed on whatever their value.
    if (model && (param.kind() != Kind::Reference || param.to<Ref<Object>>()))
        request.callBack(model, param);
}
