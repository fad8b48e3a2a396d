/*
 * Turns the panel's clicks and life-cycle events into messages for its logic, and holds the
 * widgets that the logic changes. Nothing is decided here: the message names and map keys must
 * match those that CustomerServicePanelLogic listens for and reads. Messages with arguments carry
 * the panel itself under "this"; the others go through tellLogic.
 */
#include "social/service/customer_service_panel_data.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "engine/widgets/events.h"
#include "engine/widgets/widget.h"
#include "net/inter_client.h"

void CustomerServicePanelData::onCreate()
{
    // The handler copies page, because the loop variable is gone by the time the player clicks.
    // The first button sends "0", the second "1".
    for (int page = 0; page < button_Bg.size(); ++page)
        button_Bg[page]->events().click = {this,
                                           [this, page] { SeleteButton(std::to_string(page)); }};
    // The parent takes the click, because a tick is inactive while its type isn't the chosen one.
    for (const Ref<Node>& tick : mWenTiList)
        tick->parent()->events().click = {this, &CustomerServicePanelData::SeleteType};
    pairWith("CustomerServicePanelLogic", "CustomerServicePanelData_Awake");
    if (Global::mInterClient)
        Global::SendLuaMsg("misc", 103);
}

void CustomerServicePanelData::onStart()
{
    tellLogic("CustomerServicePanelData_Start");
}

void CustomerServicePanelData::onDestroy()
{
    // The logic answers by dropping its listeners and its reference to this panel.
    tellLogic("CustomerServicePanelData_OnDestroy");
}

void CustomerServicePanelData::SeleteButton(const Text& num)
{
    MsgDispatch::SendMsg("CustomerServicePanelData_SeleteButton",
                         ValueMap{{"this", Ref(this)}, {"num", num}}, true);
}

void CustomerServicePanelData::SeleteType(const Ref<Node>& type)
{
    MsgDispatch::SendMsg("CustomerServicePanelData_SeleteType",
                         ValueMap{{"this", Ref(this)}, {"type", type}}, true);
}

void CustomerServicePanelData::SendEmail_Click()
{
    tellLogic("CustomerServicePanelData_SendEmail_Click");
}

void CustomerServicePanelData::ShowContent(const Text& content, int32_t type, int32_t status,
                                           const Text& reply)
{
    const ValueMap ticket{{"this", Ref(this)},
                          {"content", content},
                          {"type", type},
                          {"status", status},
                          {"replyContentint", reply}};
    MsgDispatch::SendMsg("CustomerServicePanelData_ShowContent", ticket, true);
}

void CustomerServicePanelData::DeleteOrCuiButton()
{
    tellLogic("CustomerServicePanelData_DeleteOrCuiButton");
}

Text CustomerServicePanelData::UrlEncode(const Text& text)
{
    return GameSdkManager::UrlEncode(text);
}
