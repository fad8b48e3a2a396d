/*
 * Fills one row of the ticket list and passes the chosen ticket on to the panel. The row only
 * forwards its calls as messages; MessageItemLogic keeps the ticket and the panel from SetData and
 * uses both in SeletItem. A row is chosen from outside or at the end of SetData, so SetData has to
 * come first.
 */
#include "social/service/message_item_data.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "social/service/customer_service_panel_data.h"

#include <fmt/format.h>

void MessageItemData::onCreate()
{
    pairWith("MessageItemLogic", "MessageItemData_Awake");
}

void MessageItemData::onDestroy()
{
    tellLogic("MessageItemData_OnDestroy");
}

void MessageItemData::SetData(int32_t index, const Ref<CustomerServicePanelData>& target,
                              const Ref<EmailItemParam>& ticket)
{
    MsgDispatch::SendMsg(
        "MessageItemData_SetData",
        ValueMap{{"this", Ref(this)}, {"index", index}, {"Target", target}, {"itemParam", ticket}},
        true);
}

void MessageItemData::SeletItem()
{
    tellLogic("MessageItemData_SeletItem");
}

namespace LogicLibrary {

MessageItemLogic::MessageItemLogic() : ViewLogic("MessageItemData_Awake") {}

void MessageItemLogic::bind()
{
    listenToView("MessageItemData_SetData", &MessageItemLogic::SetData);
    listenToView("MessageItemData_SeletItem", &MessageItemLogic::SeletItem);
    listenToView("MessageItemData_OnDestroy", &MessageItemLogic::OnDestroy);
}

void MessageItemLogic::OnDestroy()
{
    // Listeners go first, since the handlers use mTarget and Data unchecked.
    unlistenAll();
    mTarget = nullptr;
    Data = nullptr;
}

void MessageItemLogic::SetData(const ValueMap& given)
{
    mTarget = given.at("Target").to<Ref<CustomerServicePanelData>>();
    ticket = given.at("itemParam").to<Ref<EmailItemParam>>();
    const bool isAnswered = ticket->status == EmailItemParam::answered;
    const LocalTime sent = TimeFormatHelper::GetDateTimeFrom1970Ticks(ticket->time);
    Data->mId = ticket->id;
    Data->Text->setText(Global::GetTip("M_I_L_10720", ticket->title));
    Data->State_Icon->setSpriteName(isAnswered ? "img_lvsebiao3" : "img_hongsebiao3");
    Data->state_lbl->setText(Global::GetTip(isAnswered ? "MessageItemTips" : "MessageItemTips_1"));
    Data->Date->setText(fmt::format("{}-{:02}-{:02}  {:02}:{:02}:{:02}", sent.year, sent.month,
                                    sent.day, sent.hour, sent.minute, sent.second));
    // Only the first row of ItemList chooses itself, so filling the list selects one ticket and a
    // row added later leaves the choice alone. The panel must have added the row already.
    if (mTarget->ItemList.front() == Data)
        SeletItem();
}

void MessageItemLogic::SeletItem()
{
    // Each row is visited, so the mark of the row chosen before goes out.
    for (const Ref<MessageItemData>& row : mTarget->ItemList)
        row->Effect->setActive(row == Data);
    mTarget->ShowContent(ticket->content, ticket->type, ticket->status, ticket->reply);
    // The panel's delete button works on these two, so they must follow the shown ticket.
    mTarget->mNowStatus = ticket->status;
    mTarget->mNowId = ticket->id;
}

}
