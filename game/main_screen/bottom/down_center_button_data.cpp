/*
 * Keeps a function button in step with the game: whether it is shown, whether its red point is lit
 * and whether its effect plays. Events don't change the button at once but request one of two
 * delayed checks. The check for openness runs first and then requests the one for the red point.
 * Both requests are ignored until Init has set the UID.
 */
#include "main_screen/bottom/down_center_button_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "main_screen/bottom/down_controller_logic.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/main_btn_configDB.h"
#include "ui/red_points/red_point_tips_data.h"

using InterMsg::InterProtocol;
using LogicLibrary::DownControllerLogic;

namespace {

constexpr int32_t wingFunction = 1234, rideFunction = 1235;

// Returns the red points that light the button of a function. The windows of 1234 and 1235 have no
// red point that stands for all their tabs, so those of the tabs are named. The red point 1235
// itself belongs to a tab in the window of 1038.
std::vector<int32_t> redPointsOf(int32_t function)
{
    switch (function) {
    case 1109: return {1273};
    case FunctionId::forge: return {1400};
    // One lit point of the list is enough to light the button. The wing window counts its own
    // number besides its tabs.
    case wingFunction: return {wingFunction, 123401, 123402};
    case rideFunction: return {123501, 123502, 123503, 123504, 123505};
    default: return {function};
    }
}

bool areFunctionsShown()
{
    // Without the controller the function buttons count as hidden.
    return DownControllerLogic::_instance && DownControllerLogic::_instance->IsButtonShow();
}

}

void DownCenterButtonData::onCreate()
{
    // A grid that is already set is kept. Otherwise the parent node must carry one, as
    // HandleUIDOpen uses it without a test.
    if (!parentGrid)
        parentGrid = node()->parent()->component<Grid>();
    listen(LocalMsgType::LEVELUP, &DownCenterButtonData::UpdateView);
    listen(LocalMsgType::NOTIFY_SYSTEM_VERSION, &DownCenterButtonData::UpdateView);
    listen(LocalMsgType::FRESH_RED_POINT, &DownCenterButtonData::OnUpdateRedPoint);
    listen(LocalMsgType::BAGSLOTCHANGE, &DownCenterButtonData::OnUpdateRedPoint);
    listen(InterProtocol::cResNPCTalkWindow, &DownCenterButtonData::OnNpcTalkWindow);
    listen(InterProtocol::cNotifyWindowIcon, &DownCenterButtonData::RefreshUIOpen);
    listen(LocalMsgType::ResetGameData, &DownCenterButtonData::BackLogin);
    listen(LocalMsgType::SWITCH_RIGHT_DOWN, &DownCenterButtonData::SwitchRightDown);
    listen("DownController_KeepShowingButtons", &DownCenterButtonData::KeepShowingButtons);
}

void DownCenterButtonData::onEnable()
{
    // Reads the present state, so the effect is right without waiting for the next switch message.
    KeepShowingButtons();
}

void DownCenterButtonData::Init(const Text& name, const Text& uid, const Ref<Grid>& parentGridD)
{
    functionName = name;
    UID = uid;
    parentGrid = parentGridD;
    if (name_lbl && !name.empty())
        name_lbl->setText(name);

    const int32_t function = BQUtil::ParseInt(uid);
    // The red points of these two functions also depend on changes that the other buttons needn't
    // follow.
    if (function == FunctionId::role || function == FunctionId::forge)
        listen(InterProtocol::cNotifyItemChange, &DownCenterButtonData::OnUpdateRedPoint);
    if (function == FunctionId::role)
        listen(LocalMsgType::PLAYERSYSTEM_CHANGE, &DownCenterButtonData::OnUpdateRedPoint);
    // Must come after the UID is set, as UpdateView does nothing without one.
    UpdateView();
}

void DownCenterButtonData::OnClick()
{
    DownControllerData::Instance->OnDownBtn(UID);
}

void DownCenterButtonData::OnNpcTalkWindow(const ValueMap& window)
{
    constexpr int32_t functionsOpened = 65;
    // Of the talk window's messages only number 65 concerns the button. The rest are ignored.
    if (window.get("windowid") == Value(functionsOpened))
        UpdateView();
}

void DownCenterButtonData::RefreshUIOpen()
{
    UpdateView();
}

void DownCenterButtonData::UpdateView()
{
    if (!UID.empty())
        openCheck.request(0.1);
}

void DownCenterButtonData::CallInvokeHandleUIDOpen()
{
    // This order matters: checkRedPoint lights nothing on an inactive button, so its state must be
    // settled first.
    HandleUIDOpen();
    OnUpdateRedPoint();
}

void DownCenterButtonData::HandleUIDOpen()
{
    const bool open = SystemOpenUtil::CheckUIDOpen(UID);
    node()->setActive(open);
    // The grid closes the gap of a hidden button or makes room for one that has appeared.
    parentGrid->repositionLater();
    if (open)
        loadEffect();
}

void DownCenterButtonData::loadEffect()
{
    const Ref<main_btn_configDB> row = JsonDB::main_btn_configDBDict.get(BQUtil::ParseInt(UID));
    // An empty name and "0" both mean no effect. The test for the holder lets the effect load only
    // once, however often the button is checked.
    if (!row || row->_effect_name.empty() || row->_effect_name == "0" || effectHolder)
        return;
    effectHolder = Node::create("effect_spr", node());
    effectHolder->setLayer(node()->layer());
    const auto centre = effectHolder->add<Sprite>();
    centre->setSpriteName("disc");
    // The sprite is practically invisible. It only serves as the widget to which the effect is
    // attached, at the depth of the red point.
    centre->setAlpha(0.01f);
    centre->setDepth(redPoint->component<Widget>()->depth());
    // An effect loaded while the function buttons are hidden must start hidden too.
    // SwitchRightDown shows it later.
    effectHolder->setActive(areFunctionsShown());
    Global::LoadEffect(row->_effect_name, centre);
}

void DownCenterButtonData::SwitchRightDown(bool shown)
{
    if (effectHolder)
        effectHolder->setActive(shown);
}

void DownCenterButtonData::KeepShowingButtons()
{
    SwitchRightDown(areFunctionsShown());
}

void DownCenterButtonData::OnUpdateRedPoint()
{
    if (!UID.empty())
        redPointCheck.request(1);
}

void DownCenterButtonData::checkRedPoint()
{
    const int32_t function = BQUtil::ParseInt(UID);
    // A closed button is never red, even if one of its red points is lit.
    const bool red = node()->active() &&
                     std::ranges::any_of(redPointsOf(function), RedPointTipsData::HasRedPoint);
    if (redPoint)
        redPoint->setActive(red);
    // Only functions that the controller lists are reported to it, and the report goes out whether
    // or not the state has changed.
    if (std::ranges::count(DownControllerLogic::buttonId, function) > 0)
        MsgDispatch::SendMsg("DownController_RefreshRedPoint",
                             ValueMap{{"id", function}, {"state", red}});
    // Reading the flag also resets it, so setting it skips exactly one refresh and the next check
    // sends the message again.
    if (!std::exchange(DownCenterButtonData_needUpdateBecomeStr, false))
        MsgDispatch::SendMsg("DownController_ShowBecomeStrBtn", true);
}

void DownCenterButtonData::BackLogin()
{
    // Drops a check that is still waiting, so it doesn't run on game data that has been reset.
    redPointCheck.cancel();
}
