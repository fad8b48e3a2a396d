/*
 * Swaps the icons of the main screen for the way out of a map, and back. CheckMapNeedShowLeave
 * derives two flags from the map's row and stores them; arrange applies them, and SwithcRightDown
 * calls arrange with masked values without changing the stored flags. Folding the icons is a
 * separate state, ShowRightTop, which PickUpMapPanel flips and announces by message.
 */
#include "core/global.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/mini_map/little_map_logic.h"
#include "main_screen/root/game_panel_controller.h"
#include "main_screen/tips/top_tips.h"
#include "settings/preview/new_function_preview_data.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

// Nodes are hidden by moving them out here, which leaves their active flags as they were.
static constexpr Vec3 horFarVec{99999, 0, 0}, verFarVec{0, 99999, 0};

// Moves the parent, so the tips keep their own place within it. Does nothing while the panels or
// the tips don't exist.
static void putTopTips(Vec3 place)
{
    if (const auto panels = Global::uiMsgReceive->_GamePanelController; panels && panels->mTopTips)
        panels->mTopTips->node()->parent()->setLocalPosition(place);
}

void LittleMapLogic::CheckMapNeedShowLeave()
{
    constexpr int32_t withoutBigEvents = 1;
    const Ref<mapinfoDB> map = world::mapRow();
    const bool hadLeave = needShowLeave;  // the way out has stood in the place of the icons
    needShowLeave = map && map->_show_leave > 0;
    if (!needShowLeave)
        endClock();
    // Big events also show where there is no way out, even if the map has no row. With a way out,
    // 1 in _show_leave hides them, while 2, for instance, shows both.
    needShowBigNewEvent = !needShowLeave || map->_show_leave != withoutBigEvents;
    arrange(needShowLeave, needShowBigNewEvent);
    // ChangeIconState unfolds the icons only while needShowLeave is set. On leaving a map with a
    // way out it is already false, so they are unfolded here.
    if (needShowLeave)
        SetLeaveBtnTypeShow(map->_leavebtn_type);
    else if (hadLeave)
        ShowAllIcons();
}

// While the buttons show, both the way out and the big events are hidden. Afterwards the stored
// flags bring back what the map asks for.
void LittleMapLogic::SwithcRightDown(bool showsButtons)
{
    arrange(needShowLeave && !showsButtons, needShowBigNewEvent && !showsButtons);
}

void LittleMapLogic::arrange(bool showsLeave, bool showsBigEvents)
{
    showsLeave ? SetShowLeaveBtnPos() : SetHideLeaveBtnPos();
    showsBigEvents ? ShowBigNewEvent() : HideBigNewEvent();
}

void LittleMapLogic::SetShowLeaveBtnPos()
{
    Data->leaveBtn_tf->setLocalPosition({});
    ChangeIconState(false);
    ShowTop();
}

void LittleMapLogic::SetHideLeaveBtnPos()
{
    Data->leaveBtn_tf->setLocalPosition(verFarVec);
    ChangeIconState(true);
    HideTop();
}

void LittleMapLogic::SetLeaveBtnTypeShow(int32_t type)
{
    enum { crossServer = 1, dungeon, toMainCity };
    // Any other type shows no button.
    switch (type) {
    case crossServer: return Data->SetLeaveServerBtnState(true);
    case dungeon: return Data->SetLeaveBtnState(true);
    case toMainCity: return Data->SetLeaveGotoMainCityBtnState(true);
    }
}

void LittleMapLogic::ChangeIconState(bool state)
{
    Data->pickBtnParent_tf->setLocalPosition(state ? Vec3{-13, -3} : horFarVec);
    Data->IconsManagerDynamicParent_tf->setLocalPosition(state ? Vec3() : horFarVec);
    Data->iconsManagerData->mObjParent_tf->setLocalPosition(state ? Vec3() : horFarVec);
    // If the map has a way out, the icons were folded for its sake and must unfold when they
    // return. Otherwise their fold state stays, so that arranging the screen again doesn't undo
    // the player's own folding.
    if (!state)
        PickUpAllIcons();
    else if (needShowLeave)
        ShowAllIcons();
}

void LittleMapLogic::ShowAllIcons()
{
    MsgDispatch::SendMsg("littleMap_ShowHideAllIcon", true, true);
}

void LittleMapLogic::PickUpAllIcons()
{
    MsgDispatch::SendMsg("littleMap_ShowHideAllIcon", false, true);
}

void LittleMapLogic::ShowBigNewEvent()
{
    Data->bigEvents_tf->setLocalPosition({0, -14, 250});
}

void LittleMapLogic::HideBigNewEvent()
{
    Data->bigEvents_tf->setLocalPosition(horFarVec);
}

void LittleMapLogic::ShowTop()
{
    putTopTips({});
}

void LittleMapLogic::HideTop()
{
    putTopTips(verFarVec);
}

// PickUpMapPanel can only toggle, so a request for the state that already holds must stop here, or
// it would bring about the opposite.
void LittleMapLogic::ShowHideAllIcon(bool show)
{
    if (show != ShowRightTop)
        PickUpMapPanel();
}

// The portrait of the hero's target takes the place of the icons once they have folded away.
void LittleMapLogic::PickUpMapPanel()
{
    constexpr float turnSeconds = 0.2f, foldSeconds = 0.5f;
    // The exchange returns the old value: icons that were unfolded (true) now fold, and
    // ShowRightTop is already false when it is sent below.
    const bool folds = std::exchange(ShowRightTop, !ShowRightTop);
    RotationTween::begin(Data->pickArrow, turnSeconds, {0, 0, folds ? 180.f : 0.f});
    Data->pickUp_go->setActive(folds);
    MsgDispatch::SendMsg("IconsManager_ShowStateChange", ShowRightTop, true);
    bossHeadCor.after(folds ? foldSeconds : 0, [folds] {
        MsgDispatch::SendMsg(folds ? "LeftTopController_BossHeadActive"
                                   : "LeftTopController_CloseBossHead",
                             {}, true);
    });
}

bool LittleMapLogic::GetShowRightTop() const
{
    return ShowRightTop;
}

void LittleMapLogic::NewFunctionPreview()
{
    const Ref<Grid> bigEvents = Data->iconsManagerData->BigNewGrid;
    Data->newFunctionPreviewData = Global::AddWidget<NewFunctionPreviewData>(
        Data->bigEvents_tf, Data->newFunctionPreviewBlueprint);
    // Just the content moves into the grid, next to the big events; the grid must then be laid out
    // again to give it a place.
    Data->newFunctionPreviewData->objContent->setParent(bigEvents->node());
    bigEvents->reposition();
}

void LittleMapLogic::OnBigNewChangeState(bool hasOne)
{
    hasBigNew = hasOne;
    OnBigNewOrFunctionPreviewChange();
}

// The argument is ignored, since a preview that appears and one that vanishes both call for the
// same new layout.
void LittleMapLogic::OnFunctionPreviewActiveHandle(bool)
{
    OnBigNewOrFunctionPreviewChange();
}

void LittleMapLogic::OnBigNewOrFunctionPreviewChange()
{
    if (hasBigNew)
        Data->iconsManagerData->BigNewGrid->reposition();
}

}
