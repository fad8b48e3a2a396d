/*
 * Keeps the place on a widget where a panel's model stands. Bind builds two nested nodes: the
 * outer one carries position, angle and a fixed scale, the inner one the panel's own scale. A load
 * passes its parameter through SetPanelDbInfo, where a table row may override it, and calls
 * ForceRenderQueue once there is a model, to get it into the panel's drawing order. UnBind undoes
 * this and makes loads under way stale. The free functions at the end build the parameters for
 * loads.
 */
#include "actors/panel_models/ui_3d_model.h"

#include "actors/animation/player3d_animator.h"
#include "actors/effects/particle_effect_control.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/scene/collider.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"
#include "net/own_clothes.h"
#include "protocol/records/character.h"
#include "tables/ui_model_settingDB.h"
#include "ui/assets/render_order.h"
#include "world/camera/drag_rotation.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

namespace {

Vec3 pointOf(const FloatVector3& value)
{
    return {value.x, value.y, value.z};
}

Ref<ui_model_settingDB> settingsFor(const PlayerSculptParam& param)
{
    // A row for the model itself comes first, then the panel's row 0 as the default.
    const auto rows = DisplayGround::systemModelSettingDic.get(param.systemUId);
    return rows.get(param.instanceID, rows.get(0));
}

bool isUnset(const FloatVector3& first)
{
    // An x of 999 in the first entry marks the whole list as unset.
    return first.x == 999;
}

bool isUnset(int32_t first)
{
    return first == 0;
}

// Returns the value of a column that may have one for each job. The job of the player's own
// character counts, not that of the model.
template<class T>
T forOwnJob(const List<T>& byJob, const T& plain)
{
    const int index = world::self() ? world::self()->mJob % 100 : -1;
    // Only the first entry tells whether the list is filled. Job 203 gives index 3 and so the
    // fourth entry; a list too short for the index, or no own character (index -1), gives the
    // plain value.
    return index >= 0 && index < byJob.size() && !isUnset(byJob[0]) ? byJob[index] : plain;
}

}

void UI3DModel::Bind(int32_t number, const Ref<Node>& widget)
{
    index = number;
    goParent = widget;
    centerSprite = widget->component<Sprite>();
    modelBaseObj = Node::create("ModelBase", widget);
    modelBaseObj->setLocalEuler({0, 180, 0});
    // The scale on the inner node multiplies this one: a finalScale of 1.5 makes 3.6 in all.
    TransformUtil::SetScale(modelBaseObj, UI3DModelMgr::baseScale);
    modelScaleObj = Node::create("ModelScale", modelBaseObj);
}

void UI3DModel::UnBind()
{
    index = -1;
    SetRotateStatus(false);
    // The models go while their nodes still stand, because releasing a weapon or a mount calls
    // into them.
    ReleaseResModel();
    destroy(std::exchange(modelBaseObj, nullptr));
    // With wanted gone, answers to earlier loads no longer match and are dropped.
    cacheUIModelData = wanted = nullptr;
}

void UI3DModel::onStart()
{
    // Catches a slot that no load has put into the drawing order by then.
    callLater("checkRenderQueue", 0.1f);
}

void UI3DModel::onDestroy()
{
    // Goes through the manager so that the number is given back. After an earlier UnPool this does
    // nothing.
    UI3DModelMgr::instance()->UnPool(this);
}

void UI3DModel::SetPanelDbInfo(const Ref<PlayerSculptParam>& param)
{
    Vec3 place = param->pos, dragCentre = param->boxColliderPos, dragSize = param->boxColliderSize;
    finalScale = param->scale;
    if (const Ref<ui_model_settingDB> row = settingsFor(*param)) {
        // The columns are in percent: 150 becomes 1.5.
        finalScale = float(forOwnJob(row->_jobModelSpecialScale, row->_modelScale)) / 100;
        place = pointOf(forOwnJob(row->_jobModelSpecialPos, row->_modelPos));
        dragCentre = pointOf(row->_boxColliderPos);
        dragSize = pointOf(row->_boxColliderSize);
        // Written into the parameter, because PlayDefaultAni and ResetRotateStatus read it from
        // there later.
        param->defaultAni = row->_defaultAni;
        param->modelRotate = pointOf(forOwnJob(row->_jobModelSpecialRotate, row->_modelRotate));
        SetRotateStatus(row->_canRotate == 1);
    }
    TransformUtil::SetScale(modelScaleObj, finalScale);
    modelBaseObj->setLocalPosition(place);
    // Has to follow SetRotateStatus, which may just have made the collider and gives it the
    // default box.
    if (DragRotaCollider) {
        DragRotaCollider->centre = dragCentre;
        DragRotaCollider->size = dragSize;
    }
}

void UI3DModel::SetRotateStatus(bool allow)
{
    if (!allow) {
        if (const auto own = modelInstance ? modelInstance->component<BQDragRota>() : nullptr)
            own->setEnabled(false);
        if (DragRotaCollider)
            DragRotaCollider->setEnabled(false);
        return;
    }
    if (!goParent)
        return LoggerHelper::Debug("UI3DModel.AddRotateScript，goParent为空");
    DragRotaCollider = goParent->component<BoxCollider>();
    if (!DragRotaCollider)
        DragRotaCollider = goParent->add<BoxCollider>();
    DragRotaCollider->centre = _defaultBoxColliderPos;
    DragRotaCollider->size = _defaultBoxColliderSize;
    DragRotaCollider->setEnabled(true);

    Ref<BQDragRota> turner = goParent->component<BQDragRota>();
    if (!turner)
        turner = goParent->add<BQDragRota>();
    // The drag turns the outer node. Bind makes a new one, so dragging has to be switched on again
    // after it.
    turner->mTran = modelBaseObj;
    turner->respondCollider = DragRotaCollider;
    turner->setEnabled(true);
}

void UI3DModel::ResetRotateStatus()
{
    if (cacheUIModelData)
        modelBaseObj->setLocalEuler(cacheUIModelData->modelRotate);
}

// Plays the animation whose number the parameter holds, which is the table's number if there is a
// row. Numbers without a case, such as 0 or 1, give the idle pose.
void UI3DModel::PlayDefaultAni()
{
    const Ref<Player3DAnimator> model = mainAnimator();
    if (!model)
        return;
    // clang-format off
    switch (cacheUIModelData->defaultAni) {
    case 2:  return model->Greet();
    case 3:  return model->PlaySitting(true);
    case 4:  return model->AniShow();
    case 5:  return model->Attack();
    case 6:  return model->Skill1(nullptr);
    case 7:  return model->Skill2(nullptr);
    case 8:  return model->Skill3(nullptr);
    case 9:  return model->Skill4(nullptr);
    case 10: return model->Run();
    case 11: return model->SitDown();
    default: return model->ResetToIdle();
    }
    // clang-format on
}

void UI3DModel::PlayDefaultIdleAni()
{
    if (const Ref<Player3DAnimator> model = mainAnimator())
        model->ResetToIdle();
}

Ref<Player3DAnimator> UI3DModel::mainAnimator() const
{
    // Asks for the parameter too, so a caller that gets an animator may read cacheUIModelData
    // unchecked.
    return modelInstance && cacheUIModelData ? modelInstance->component<Player3DAnimator>()
                                             : nullptr;
}

void UI3DModel::ForceRenderQueue()
{
    if (!centerSprite || !centerSprite->node()->above<Panel>())
        return;
    if (!modelRenderQueue) {
        modelRenderQueue = goParent->add<RenderQueueBySprite>();
        modelRenderQueue->useSharedMaterial = false;
        modelRenderQueue->SetRenderAction(centerSprite);
    }
    // Set anew at each call, since the component outlives the single model while the parameter
    // changes with the loads.
    modelRenderQueue->_controlShowByRenderQ =
        cacheUIModelData && cacheUIModelData->controlShowByRenderQ;
    modelRenderQueue->ForeceUpdate();
    isRefresh = true;
}

void UI3DModel::checkRenderQueue()
{
    if (!isRefresh)
        ForceRenderQueue();
}

void UI3DModel::SetEffectScale(const Ref<Node>& model)
{
    if (const auto effects =
            modelInstance && model ? model->component<ParticleEffectControl>() : nullptr)
        effects->SetScale(finalScale);
}

void UI3DModel::SetEffectScale(float scale)
{
    if (const auto effects =
            modelInstance ? modelInstance->component<ParticleEffectControl>() : nullptr)
        effects->SetScale(scale);
}

// Unlike Pool, this leaves a present slot and its model alone, so turnsByDrag counts only when the
// slot is made.
Ref<UI3DModel> modelSlot(const Ref<Node>& holder, bool turnsByDrag)
{
    if (const Ref<UI3DModel> made = holder->component<UI3DModel>())
        return made;
    const Ref<UI3DModel> slot = UI3DModelMgr::instance()->Pool(holder);
    if (turnsByDrag)
        slot->SetRotateStatus(true);
    return slot;
}

Ref<PlayerSculptParam> modelOn(const Ref<Sprite>& centre, int32_t systemId, int32_t modelId)
{
    const auto model = make<PlayerSculptParam>();
    model->systemUId = systemId;
    model->instanceID = modelId;
    model->centerSprite = centre;
    return model;
}

Ref<PlayerSculptParam> heroModel()
{
    const auto figure = make<PlayerSculptParam>();
    wearHeroClothes(*figure);
    figure->lWeaponID = world::self()->mWeapon;
    figure->wingID = world::self()->GetWingModelID();
    return figure;
}

void wearHeroClothes(PlayerSculptParam& figure)
{
    const InterMsg::InterCharacter& hero = *world::self();
    figure.job = hero.mJob;
    figure.gender = hero.mGender;
    figure.clothID = ownClothes::of(hero);
}

void wearFashion(PlayerSculptParam& figure, int32_t model)
{
    // The order matters: the values 0, 1 and 2 are compared with the type that GetModelType
    // returns.
    enum Family { Clothes, Weapon, Wings };
    switch (Global::GetModelType(model)) {
    case Clothes: figure.clothID = model; break;
    case Weapon: figure.lWeaponID = model; break;
    case Wings: figure.wingID = model; break;
    }
}
