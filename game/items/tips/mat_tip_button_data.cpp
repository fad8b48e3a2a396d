/*
 * Runs one button beside the tip. The component passes its creation, clicks and destruction to its
 * logic as messages, and the logic keeps the action. InitButton fills and shows the button,
 * ClearButton empties and hides it, and a click runs the action and then, for nearly every
 * caption, closes the tip.
 */
#include "items/tips/mat_tip_button_data.h"

#include "core/global.h"
#include "engine/widgets/label.h"

void MatTipButtonData::onCreate()
{
    pairWith("MatTipButtonLogic", "MatTipButton_Awake");
    mLogic = GetLogic<LogicLibrary::MatTipButtonLogic>();
}

void MatTipButtonData::onDestroy()
{
    tellLogic("MatTipButton_OnDestroy");
}

void MatTipButtonData::OnClick()
{
    tellLogic("MatTipButton_OnClick");
}

// The buttons by which the player parts with the item have cooler colours than the others.
static bool isPartingButton(const Text& caption)
{
    // Compares the displayed texts, not keys, so a caption must come from the same tip texts to be
    // recognised.
    return std::ranges::any_of(std::array{"M_T_B_L_10932", "p_10187", "F_I_P_2", "p_10174"},
                               [&](const char* key) { return caption == Global::GetTip(key); });
}

namespace LogicLibrary {

MatTipButtonLogic::MatTipButtonLogic() : ViewLogic("MatTipButton_Awake") {}

void MatTipButtonLogic::bind()
{
    listenToView("MatTipButton_OnClick", &MatTipButtonLogic::OnClick);
    listenToView("MatTipButton_OnDestroy", &MatTipButtonLogic::OnDestroy);
    // A new button stays hidden until InitButton gives it a caption and an action.
    ClearButton();
}

void MatTipButtonLogic::InitButton(const Ref<ButtonParam>& param)
{
    const bool isParting = isPartingButton(param->ButtonFont);
    Data->mButtonFont->setText((isParting ? "[3a4a74]" : "[683d16]") + param->ButtonFont + "[-]");
    Data->mButtonBG->setSpriteName(isParting ? "btn_gb003" : "btn_gb004");
    // The button that leads to the item's sources leaves the tip open. The test uses the plain
    // caption, without the colour tags added above.
    isCloseTip = param->ButtonFont != Global::GetTip("R_acquire");
    callBack = param->CallBack;
    Data->node()->setActive(true);
}

void MatTipButtonLogic::ClearButton()
{
    Data->mButtonFont->setText({});
    callBack = {};
    isCloseTip = false;
    Data->node()->setActive(false);
}

void MatTipButtonLogic::OnClick()
{
    // The action may clear this button, so both are copied first.
    const auto [action, closes] = std::pair(callBack, isCloseTip);
    action();
    if (closes)
        MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
}

void MatTipButtonLogic::OnDestroy()
{
    // Lets go of whatever the action has captured.
    callBack = {};
    unlistenAll();
}

}
