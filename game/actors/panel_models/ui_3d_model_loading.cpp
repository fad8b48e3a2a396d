/*
 * Loads the models for a slot and puts them together. LoadClothModel builds a character: it
 * releases what differs from the last request, gets the body, and then OnLoadClothDone sends the
 * parts through dressPart and placePart. LoadOtherModel shows a single model without parts and
 * starts from an empty slot. Answers may come after a newer request, so they are checked against
 * `wanted`, the private copy of the latest parameter.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/panel_models/ui_3d_model.h"
#include "actors/parts/player3d_weapon.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"

// Something that a character in a panel wears.
struct UI3DModel::Part {
    // Pointers to members let the same few loops load, compare and release all kinds of parts.
    int32_t PlayerSculptParam::* id;
    Ref<Node> UI3DModel::* copy;
    void (*place)(const Ref<Node>& part, const Ref<Node>& body, int32_t job);

    static std::span<const Part> all();  // in the order of their loading
};

// The table is static, so the reference to a part that a pending load holds stays valid.
std::span<const UI3DModel::Part> UI3DModel::Part::all()
{
    using Look = PlayerSculptParam;
    using Util = Player3DModelUtil;
    // clang-format off
    static constexpr Part parts[] = {
        {&Look::lWeaponID,          &UI3DModel::weaponModel,           Util::SetWeapon},
        {&Look::wingID,             &UI3DModel::wingModel,             Util::SetWing},
        {&Look::expGuardEquipId,    &UI3DModel::expGuardEquipModel,    Util::SetExpGuardEquip},
        {&Look::reduceGuardEquipId, &UI3DModel::reduceGuardEquipModel, Util::SetReduceGuardEquip},
        {&Look::hunHuanId,          &UI3DModel::hunHuanModel,          Util::SetHunHuan},
        {&Look::longShenId,         &UI3DModel::longShenModel,         Util::SetLongShen},
        {&Look::lingHuanId,         &UI3DModel::lingHuanModel,         Util::SetLingHuan},
        // placePart handles the mount by itself, because the mount carries the body.
        {&Look::mountID,            &UI3DModel::mountModel,            nullptr},
        {&Look::magicCircleID,      &UI3DModel::magicCircleModel,      Util::SetMagicCircle},
        {&Look::footprintID,        &UI3DModel::footprintModel,        Util::SetFootprint},
        {&Look::haloID,             &UI3DModel::haloModel,             Util::SetMagicCircle},
    };
    // clang-format on
    return parts;
}

namespace {

bool hasSameBody(const PlayerSculptParam& a, const PlayerSculptParam& b)
{
    // Job and sex count as well, since the body is loaded by them and not by the cloth id alone.
    return a.clothID == b.clothID && a.gender == b.gender && a.job == b.job &&
           a.instanceID == b.instanceID;
}

void chooseBaseWeapon(PlayerSculptParam& look)
{
    // 0 and -1 always become the base weapon, `none` only if the loader says so.
    // PlayerSculptParam::noWeapon isn't tested here, so that a panel can ask for empty hands.
    if (look.lWeaponID == 0 || look.lWeaponID == -1 ||
        (look.lWeaponID == PlayerSculptParam::none && Model3DLoader::showsBaseWeapon()))
        look.lWeaponID = Player3DModelUtil::GetBaseWeaponID(look.job);
}

}

void UI3DModel::LoadClothModel(const Ref<PlayerSculptParam>& param)
{
    if (!param)
        return LoggerHelper::Debug("UI3DModel.LoadClothModel，param为空)");
    // Comes before the comparison: the last request holds the base weapon's id already, and a raw
    // 0 would look like a change and drop the weapon.
    chooseBaseWeapon(*param);
    // Has to run before take, which replaces the old request that it compares with.
    releaseChanged(*param);
    take(param);
    // The body has survived, so nothing is loaded for it; only the parts are brought up to date.
    if (modelInstance)
        return OnLoadClothDone({}, wanted);
    Model3DLoader::Instance()->LoadCloth(param->clothID, param->job, param->gender,
                                         ModelLayer(param->objlayer),
                                         {this, &UI3DModel::OnLoadClothDone}, wanted, false,
                                         param->createAniPre, param->sourceLoderType);
}

void UI3DModel::LoadOtherModel(const Ref<PlayerSculptParam>& param)
{
    constexpr int32_t playerBody = 0, weapon = 1;  // types of models
    if (!param)
        return LoggerHelper::Debug("UI3DModel.LoadOtherModel，param为空)");
    ReleaseResModel();
    take(param);
    const Ref<Model3DLoader> loader = Model3DLoader::Instance();
    const Model3DLoader::LoadModelCallBack done{this, &UI3DModel::OnLoadOtherDone};
    const auto layer = ModelLayer(param->objlayer);
    const int32_t id = param->instanceID, type = Global::GetModelType(id);
    if (type == playerBody)
        loader->LoadCloth(id, param->job, param->gender, layer, done, wanted, false, 0,
                          param->sourceLoderType);
    else if (type == weapon)
        loader->LoadWeapon(id, param->job, layer, done, wanted, false, param->sourceLoderType);
    else
        loader->LoadOther(id, layer, done, wanted, false, param->sourceLoderType);
}

void UI3DModel::take(const Ref<PlayerSculptParam>& param)
{
    // Goes first, because it writes the table's angle and animation into the parameter, and the
    // copy below should hold them too.
    SetPanelDbInfo(param);
    cacheUIModelData = param;
    wanted = make<PlayerSculptParam>(*param);
    ResetRotateStatus();
}

void UI3DModel::OnLoadClothDone(const Ref<Node>& model, const Value& request)
{
    // Each load has its own copy as its request, so an answer that belongs to an older one stops
    // here.
    if (request != Value(wanted))
        return;
    if (!modelInstance)
        modelInstance = Model3DLoader::Clone(model, ModelLayer(wanted->objlayer));
    SceneNodeExpand::BQHideShow(Player3DModelUtil::hang(modelInstance, modelScaleObj));
    ForceRenderQueue();
    LoggerHelper::Debug("longShenId-->" + std::to_string(wanted->longShenId));
    // This part is loaded afresh each time, even with the same id: dressPart finds no copy and
    // asks for a new one. Other unchanged parts keep theirs.
    destroy(std::exchange(longShenModel, nullptr));
    for (const Part& part : Part::all())
        dressPart(part);
    // Tells the panel that the body is there. Parts that are still loading may be missing at this
    // moment.
    wanted->modelLoadAction(Model3DLoader::GetClothResID(wanted->clothID, wanted->gender, 0));
    PlayDefaultAni();
}

void UI3DModel::OnLoadOtherDone(const Ref<Node>& model, const Value& request)
{
    if (request != Value(wanted) || modelInstance)
        return;
    modelInstance = Player3DModelUtil::hang(
        Model3DLoader::Clone(model, ModelLayer(wanted->objlayer)), modelScaleObj);
    // Works only after modelInstance has been set, since SetEffectScale does nothing without a
    // main model.
    SetEffectScale(modelInstance);
    wanted->modelLoadAction(wanted->instanceID);
    PlayDefaultIdleAni();
    SceneNodeExpand::BQHideShow(modelInstance);
    PlayDefaultAni();
    ForceRenderQueue();
}

void UI3DModel::dressPart(const Part& part)
{
    // An unchanged part is only placed again, as scale and settings may differ in the new request.
    if (this->*part.copy)
        return placePart(part);
    const int32_t id = (*wanted).*part.id;
    if (id <= 0)
        return;
    const auto layer = ModelLayer(wanted->objlayer);
    const auto arrived = [this, &part, id, layer](const Ref<Node>& model) {
        // Compares the id and not the whole request, so a part from an earlier load is still
        // welcome if it is still wanted. If two requests asked for wing 501, the first answer
        // makes the copy and the second is dropped.
        if (!wanted || (*wanted).*part.id != id || !modelInstance || this->*part.copy)
            return;
        this->*part.copy = Model3DLoader::Clone(model, layer, modelScaleObj);
        placePart(part);
    };
    const Ref<Model3DLoader> loader = Model3DLoader::Instance();
    if (part.copy == &UI3DModel::weaponModel) {
        // The same id is another weapon in another job's hands.
        const auto forJob = [this, arrived, job = wanted->job](const Ref<Node>& model) {
            if (wanted && wanted->job == job)
                arrived(model);
        };
        loader->LoadWeapon(id, wanted->job, layer, {this, forJob}, id, false,
                           wanted->sourceLoderType);
    } else
        loader->LoadOther(id, layer, {this, arrived}, id, false, wanted->sourceLoderType);
}

void UI3DModel::placePart(const Part& part)
{
    const Ref<Node> copy = this->*part.copy;
    if (part.place)
        part.place(copy, modelInstance, wanted->job);
    else
        Player3DModelUtil::SetMount(copy, modelInstance, wanted->job, wanted->gender,
                                    wanted->mountID);
    // Without a scale of its own, this part gets the panel's scale times 100: 1.5 becomes 150.
    if (copy == longShenModel)
        TransformUtil::SetScale(copy, wanted->longShenModelIsSet ? wanted->longShenModelScale
                                                                 : finalScale * 100);
    SetEffectScale(copy);
    // Parts can arrive long after the body, so the drawing order is renewed for each of them.
    ForceRenderQueue();
}

void UI3DModel::releaseChanged(const PlayerSculptParam& next)
{
    // Another body takes all parts with it. With the same body, a change from wing 501 to 502
    // releases the wing alone.
    if (!wanted || !hasSameBody(*wanted, next))
        return ReleaseResModel();
    for (const Part& part : Part::all())
        if ((*wanted).*part.id != next.*part.id)
            releasePart(part);
}

void UI3DModel::ReleaseResModel()
{
    // Parts go before the body, because releasing a mount still needs the body's animator.
    for (const Part& part : Part::all())
        releasePart(part);
    destroy(std::exchange(modelInstance, nullptr));
}

void UI3DModel::releasePart(const Part& part)
{
    const Ref<Node> copy = std::exchange(this->*part.copy, nullptr);
    if (!copy)
        return;
    if (const auto weapon = copy->component<Player3DWeapon>())
        weapon->DestroyWeapons();
    // The mount carries the body, so the rider gets off before the mount is destroyed.
    if (const auto rider = mainAnimator(); rider && part.copy == &UI3DModel::mountModel)
        rider->DownMount();
    destroy(copy);
}
