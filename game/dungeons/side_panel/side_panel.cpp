/*
 * Joins the panel's widgets to FBTipCtrlLogic: most clicks go straight to the logic, and frame
 * time is gathered into one Update a second. onCreate pairs the two objects, and onDestroy has the
 * logic remove its script listeners.
 */
#include "dungeons/side_panel/side_panel.h"

#include "core/global.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "engine/base/clock.h"
#include "settings/functions/open_feature.h"

void FBTipCtrlData::onCreate()
{
    pairWith("FBTipCtrlLogic", "FBTipCtrl_Awake");
    hearLists();
}

void FBTipCtrlData::hearLists()
{
    for (const Ref<ScrollView>& list : mObj->allBelow<ScrollView>(true))
        list->node()->events().click = {this, &FBTipCtrlData::DoHook};
}

void FBTipCtrlData::onFrame()
{
    time += Clock::frameTime();
    if (time < 1 - Clock::tolerance)
        return;
    // Taking off one second, not setting zero, keeps the surplus: after 1.03 s the next update is
    // due 0.97 s later, so the updates don't drift.
    time -= 1;
    logic()->Update();
}

void FBTipCtrlData::onDisable()
{
    target_btn->setActive(false);
    privilege_btn->setActive(false);
}

void FBTipCtrlData::onDestroy()
{
    logic()->HotluaRemoveListener();
}

Ref<LogicLibrary::FBTipCtrlLogic> FBTipCtrlData::logic() const
{
    return GetLogic<LogicLibrary::FBTipCtrlLogic>();
}

void FBTipCtrlData::Button1_Click()
{
    logic()->Button1_Click();
}

void FBTipCtrlData::Button2_Click()
{
    logic()->Button2_Click();
}

void FBTipCtrlData::Arrow_Click()
{
    logic()->Arrow_Click();
}

void FBTipCtrlData::TargetClick()
{
    logic()->TargetClick();
}

void FBTipCtrlData::PrivilegeClick()
{
    openFeaturePanel("bossprivilegenewpanel");
}

void FBTipCtrlData::DoHook()
{
    MsgDispatch::SendMsg("hook", true, true);
}
