/*
 * Folds the function icons beside the little map away and back, and creates their widget if the
 * layout has a blueprint for it. ShowRightTop holds the state, and other parts learn of a change
 * by message.
 */
#include "world/little_map_data.h"

#include "core/global.h"
#include "engine/widgets/tweener.h"
#include "main_screen/icons/icons_manager_data.h"

void LittleMapData::onCreate()
{
    listen("littleMap_ShowHideAllIcon", &LittleMapData::ShowHideAllIcon);
    if (!iconsManagerBlueprint)
        return;
    iconsManagerData =
        Global::AddWidget<IconsManagerData>(node()->find("SlideOut"), iconsManagerBlueprint);
    iconsManagerData->pickUp_go = pickUp_go;
    iconsManagerData->pickUpRedPoint = pickUpRedPoint;
}

void LittleMapData::ShowHideAllIcon(bool show)
{
    // PickUpMapPanel() can only toggle, so a request for the present state must stop here.
    if (show != ShowRightTop)
        PickUpMapPanel();
}

void LittleMapData::SetLeaveServerBtnState(bool state)
{
    if (leaveServer_btn)
        leaveServer_btn->setActive(state);
}

void LittleMapData::NeedHelpButtonCountDown()
{
    if (needHelp_btn)
        needHelp_btn->setActive(false);
}

// The target's portrait takes the room of the icons.
void LittleMapData::PickUpMapPanel()
{
    // Flipped first, because everything below follows the new value: folded means an arrow at 180
    // degrees and pickUp_go visible.
    ShowRightTop = !ShowRightTop;
    RotationTween::begin(pickArrow, 0.2f, {0, 0, ShowRightTop ? 0.f : 180.f});
    pickUp_go->setActive(!ShowRightTop);
    MsgDispatch::SendMsg("IconsManager_ShowStateChange", ShowRightTop, true);
    MsgDispatch::SendMsg(
        ShowRightTop ? "LeftTopController_CloseBossHead" : "LeftTopController_BossHeadActive", {},
        true);
}
