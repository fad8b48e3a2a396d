/*
 * Sets up the corner and keeps its function buttons current. bind() connects the callbacks and
 * messages, then creates the list of strengths and the combat pad; Start later sorts the buttons
 * into their grids by the table and records them in ALLButtons, on which FreshAllButtons relies. A
 * press goes through LogicOnRightDownBtn, which also prolongs the time the buttons stay. Loading a
 * character or going back to the login brings the corner back to the combat pad.
 */
#include "main_screen/bottom/down_controller_logic.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/root/main_panel.h"
#include "messages/CashPoint.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/function_id.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "settings/stronger/become_strong_data.h"
#include "tables/main_btn_configDB.h"
#include "world/scene/display_ground.h"

using InterMsg::InterProtocol;

namespace LogicLibrary {

// The names of the function buttons, in the order of `buttonId`. The last button has no name.
static constexpr const char* buttonNameKeys[] = {
    "D_C_L_10721",       "C_bag",         "D_C_L_10722", "P_E_P_D_11804", "D_C_L_10723",
    "D_C_L_10724",       "D_C_L_10725",   "C_union",     "D_C_L_10726",   "L_T_C_2",
    "D_C_L_10733",       "G_10426",       "D_C_L_10729", "G_10422",       "D_C_L_10730",
    "E_setting",         "D_C_L_10733",   "S_O_U_11201", "S_O_U_11155",   "MountSyatem_Title_Tip",
    "treasurehunt_tip1", "ZztzPanelName",
};

Ref<DownControllerLogic> DownControllerLogic::_instance;

// Names and ids are matched by position alone: index 1 pairs "C_bag" with 1071. An id inserted in
// the middle of `buttonId` needs a key at the same place in the names.
DownControllerLogic::DownControllerLogic() : ViewLogic("DownController_Awake")
{
    for (const char* key : buttonNameKeys)
        buttonName.add(Global::GetTip(key));
    // There are 22 keys for 23 ids, so this adds an empty name for 1346 and keeps
    // buttonName[index] valid for the last button.
    buttonName.resize(std::size(buttonId));
}

void DownControllerLogic::bind()
{
    _instance = this;
    // These callbacks are what the view's own methods call, Update even on each frame, so they are
    // assigned before anything else is built.
    Data->LogicShowButtons = {this, &DownControllerLogic::LogicShowButtons};
    Data->LogicOnRightDownBtn = {this, &DownControllerLogic::LogicOnRightDownBtn};
    Data->LogicOnBecomeStrong = {this, &DownControllerLogic::LogicOnBecomeStrong};
    Data->LogicUpdate = {this, &DownControllerLogic::Update};
    Data->cashPoint_go->events().click = {this, &DownControllerLogic::ClickCashPoint};

    listen("DownController_OnEnable", &DownControllerLogic::OnEnable);
    listen("DownController_Start", &DownControllerLogic::Start);
    listen("DownController_OnDisable", &DownControllerLogic::OnDisable);
    listen("DownController_OnDestroy", &DownControllerLogic::OnDestroy);
    listen("DownController_SwitchButtons", &DownControllerLogic::SwitchButtons);
    listen("DownController_KeepShowingButtons", &DownControllerLogic::KeepShowingButtons);
    listen("DownController_ShowBecomeStrBtn", &DownControllerLogic::ShowBecomeStrBtn);
    listen("DownController_RefreshRedPoint", &DownControllerLogic::RefreshRedPoint);
    listen(InterProtocol::cNotifyCharacterLoad, &DownControllerLogic::Process_CHARACTER_LOAD);
    listen(InterProtocol::cNotifyLevelChange, &DownControllerLogic::showCashPointButton);
    listen(1015, 4, &DownControllerLogic::startCashPoints);
    listen(LocalMsgType::ResetGameData, &DownControllerLogic::OnBackLogin);
    listen(LocalMsgType::NOTIFY_SYSTEM_VERSION, &DownControllerLogic::FreshAllButtons);
    listen(LocalMsgType::SHOW_SKILL_BUTTON, &DownControllerLogic::ShowSkillButton);
    listen(LocalMsgType::HIDE_SKILL_BUTTON, &DownControllerLogic::HideSkillButton);
    listen(LocalMsgType::SET_BECOME_STRONG_BUTTON_ACTIVE,
           &DownControllerLogic::OnSetBecomeStrongButtonActive);

    // The blueprint is instantiated below rightDownPanel, so the list fades together with the
    // pad's face.
    NewBecomeStrongPanel();
    makeCombatPad();
}

void DownControllerLogic::NewBecomeStrongPanel()
{
    becomeStrongPanel =
        Global::AddWidget<BecomeStrongData>(Data->rightDownPanel, Data->becomeStrongPanelBlueprint);
}

// Creates the pad and replaces the view's needHideObj and needHideEffect with values that include
// the pad's parts. The code that fades the skills depends on both.
void DownControllerLogic::makeCombatPad()
{
    // On a PC the pad hangs directly under the corner, so fading rightDownPanel leaves it visible.
    // Elsewhere it fades with that panel.
    const Ref<Node> parent = MainPanel::hasPcLayout() ? Data->node() : Data->rightDownPanel;
    const auto pad = instantiate(Data->rotaryController, parent)->component<RotaryContrillers>();
    pad->soulWheelTurned = {this, &DownControllerLogic::makeRoomForWheel};
    Global::uiMsgReceive->Rotary = pad;
    // The pad's effects are added to a clone, so any other holder of the former list doesn't see
    // it grow.
    Data->needHideEffect = Data->needHideEffect.clone();
    Data->needHideEffect.addAll(pad->needHideEffect);
    Data->needHideObj = pad->node()->findBelow("NeedHide")->component<Widget>();
    // The ground may not exist yet; then there is nothing to give the jump button to.
    if (const Ref<DisplayGround> ground = Global::uiMsgReceive->_DisplayGround)
        ground->mJunpButton = pad->ButtonTrans[RotaryContrillers::jumpButton]->node();
}

void DownControllerLogic::OnEnable()
{
    showCashPointButton();
}

void DownControllerLogic::Start()
{
    HotluaAddButton();
    InitButton();
}

void DownControllerLogic::OnDisable()
{
    // If hiding the corner cuts endSwitch short, the flag would stay set and LogicShowButtons
    // would drop all later requests.
    isSwitching = false;
}

void DownControllerLogic::OnDestroy()
{
    // Messages and routines end together, since both lead to code that uses the view's nodes.
    unlistenAll();
    for (RoutineSlot* routine : {&switchCor, &DelayToReset, &timeCountCor})
        routine->stop();
    cashPointTimeCor.stop();
}

void DownControllerLogic::HotluaAddButton() {}

// A gap in buttonList is logged and skipped, so the other buttons still get their places. The
// check for open systems comes last because it walks ALLButtons, which placeButton fills.
void DownControllerLogic::InitButton()
{
    for (int32_t index = 0; index < std::ssize(buttonId); ++index)
        if (index < Data->buttonList.size() && Data->buttonList[index])
            placeButton(index);
        else
            LoggerHelper::Error(fmt::format("InitButton---buttonList is null?>>>{}", index));
    FreshAllButtons();
}

void DownControllerLogic::placeButton(int32_t index)
{
    const int32_t function = buttonId[index];
    const Ref<DownCenterButtonData> button = Data->buttonList[index];
    const Ref<main_btn_configDB> row = JsonDB::main_btn_configDBDict.get(function);
    if (!row) {
        LoggerHelper::Debug(
            fmt::format("右下功能键的{}找不到配置,请在@主界面按钮位置配置表里配置!!!==Id-->{}",
                        buttonName[index], function));
        if (!Data->hide_tf)
            return LoggerHelper::Error("InitButton---hide_tf is null!");
        // A button without a row is parked here and not recorded in ALLButtons, so FreshAllButtons
        // doesn't touch it.
        return button->node()->setParent(Data->hide_tf);
    }

    // The last digit of _row selects the grid: 12 and 2 both give grid 2. A negative _row gives a
    // negative remainder, hence the check for less than 0.
    const int32_t line = row->_row % 10;
    if (line < 0 || line >= Data->buttonGridList.size() || !Data->buttonGridList[line])
        return LoggerHelper::Error(fmt::format("InitButton---buttonGridList is null?>>>{}", line));
    const Ref<Grid> grid = Data->buttonGridList[line];
    // The position goes in front of the name, so a button "bag" at position 3 becomes "3_bag".
    button->node()->setName(fmt::format("{}_{}", row->_pos, button->node()->name()));
    button->node()->setParent(grid->node());
    button->Init(buttonName[index], std::to_string(function), grid);
    // Reached only when the button has its grid as parent. FreshAllButtons relies on that when it
    // takes the Grid from the parent.
    ALLButtons.set(function, button->node());
}

// Only turns buttons off. One that is inactive already is skipped, and a system that opens later
// isn't shown from here.
void DownControllerLogic::FreshAllButtons()
{
    for (const auto& [function, button, _] : ALLButtons)
        if (button->active() && !SystemOpenUtil::CheckSystemOpen(function)) {
            button->setActive(false);
            button->parent()->component<Grid>()->repositionLater();
        }
}

void DownControllerLogic::LogicOnRightDownBtn(const Value& uid)
{
    const Text function = uid ? StringHelper::BuildString(uid) : Text();
    // A press without an id neither opens anything nor prolongs the time.
    if (function.empty())
        return;
    // Each use starts the 30 seconds anew, so the buttons don't close while the player is working
    // with them.
    closeTime = openSeconds;
    const int32_t id = BQUtil::ParseInt(function);
    openOrTellLevel(id, {}, id == FunctionId::guildHall);
}

void DownControllerLogic::RefreshRedPoint(const ValueMap& change)
{
    if (change.has("id") && change.has("state")) {
        const auto function = change.at("id").to<int32_t>();
        // Removed before it is added, so an id is listed at most once. If 1071 is reported lit
        // twice and then dark, the list no longer holds it and the arrow can go dark.
        redPointIdList.remove(function);
        if (change.at("state").to<bool>())
            redPointIdList.add(function);
    }
    // Also runs when "id" or "state" is missing; the arrow then just follows the list as it is.
    Data->arrowRedPoint->setActive(!redPointIdList.empty());
}

void DownControllerLogic::Process_CHARACTER_LOAD()
{
    // From now on refreshBecomeStrong may show its button; before this it keeps it hidden.
    becomeStrongPanel->m_ifShow = true;
    for (const Ref<DownCenterButtonData>& button : Data->buttonList)
        button->UpdateView();
    if (nowShowButton)
        returnToSkills();
}

void DownControllerLogic::OnBackLogin()
{
    returnToSkills();
    cashPointTimeCor.stop();
}

// The flag is cleared first, or a switch still running would make LogicShowButtons drop the
// request. A guide that locks the corner can still delay the return.
void DownControllerLogic::returnToSkills()
{
    isSwitching = false;
    LogicShowButtons(false);
}

}
