/*
 * Runs the support panel against a web service: it loads tickets and a contact, sends and deletes
 * tickets, and shows the chosen one. Requests are coroutines started through the panel, so replies
 * arrive later, while the player may go on using it. CreateMessageItem builds the rows, and
 * choosing a row writes mNowId and mNowStatus in the panel, which DeleteOrCuiButton then reads. A
 * sent ticket makes the list reload; a deleted one only loses its row.
 */
#include "social/service/customer_service_panel_data.h"

#include "assets/config.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/encodings.h"
#include "core/text/json.h"
#include "core/text/parse.h"
#include "core/text/query.h"
#include "engine/base/clock.h"
#include "engine/platform/web.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/scroll.h"
#include "protocol/records/character.h"
#include "social/service/message_item_data.h"
#include "ui/kit/tabs.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace LogicLibrary {

namespace {

Ref<WebRequest> askSupport(const Text& address)
{
    Ui::spendTap();
    return WebRequest::get(address, {.seconds = 30});
}

bool hasFailed(const WebRequest& asked, const Text& address)
{
    if (!asked.error().empty())
        LoggerHelper::Error(asked.error() + "    url=" + urlForLog(address));
    return !asked.error().empty();
}

Ref<EmailItemParam> readTicket(const JsonData& entry)
{
    const auto ticket = make<EmailItemParam>();
    ticket->id = BQJsonUtil::GetString(entry, "id");
    ticket->title = BQJsonUtil::GetString(entry, "title");
    ticket->content = BQJsonUtil::GetString(entry, "content");
    ticket->type = BQJsonUtil::GetInt(entry, "type");
    ticket->time = BQJsonUtil::GetInt(entry, "time");
    ticket->status = BQJsonUtil::GetInt(entry, "status");
    // An unanswered ticket keeps an empty reply; ShowContent puts a standing text in its place.
    if (ticket->status == EmailItemParam::answered)
        ticket->reply = BQJsonUtil::GetString(entry, "reply");
    return ticket;
}

}

CustomerServicePanelLogic::CustomerServicePanelLogic() : ViewLogic("CustomerServicePanelData_Awake")
{
}

void CustomerServicePanelLogic::bind()
{
    using Logic = CustomerServicePanelLogic;
    // clang-format off
    listenToView("CustomerServicePanelData_Start",             &Logic::Start);
    listenToView("CustomerServicePanelData_OnDestroy",         &Logic::OnDestroy);
    listenToView("CustomerServicePanelData_SeleteButton",      &Logic::SeleteButton);
    listenToView("CustomerServicePanelData_SeleteType",        &Logic::SeleteType);
    listenToView("CustomerServicePanelData_SendEmail_Click",   &Logic::SendEmail_Click);
    listenToView("CustomerServicePanelData_ShowContent",       &Logic::ShowContent);
    listenToView("CustomerServicePanelData_DeleteOrCuiButton", &Logic::DeleteOrCuiButton);
    // clang-format on
}

void CustomerServicePanelLogic::OnDestroy()
{
    // The handlers use Data without a check, so the listeners must go before it is cleared.
    unlistenAll();
    Data = nullptr;
}

void CustomerServicePanelLogic::Start()
{
    Data->BiaoTi->setDefaultText(Global::GetTip("C_S_limit_tip1"));
    Data->NeiRong->setDefaultText(Global::GetTip("C_S_limit_tip200"));
    if (config::gmActIssueUrl.empty())  // this operator has no such service
        return;
    Data->startRoutine(loadTickets());
    Data->startRoutine(loadContact());
}

Routine CustomerServicePanelLogic::loadContact()
{
    const Text address =
        withQuery(config::gmActIssueLinkUrl, {{"zone", GameSdkManager::_instance()->GetChannel()},
                                              {"server", DisplayMap::mServerId}});
    const Ref<WebRequest> asked = askSupport(address);
    co_await request(asked);
    // Here "data" is an object with a field "info", not a text to parse a second time as in
    // loadTickets. After a failure the label keeps its old text.
    if (!hasFailed(*asked, address))
        Data->mKefuContact->setText(
            BQJsonUtil::GetString(parseJson(asked->text()).to<ValueMap>().at("data"), "info"));
}

void CustomerServicePanelLogic::SeleteButton(const ValueMap& choice)
{
    const int32_t page = BQUtil::ParseInt(choice.at("num").to<Text>());
    // A click on the tab sends no "isChanege", so it shows the rows already loaded. sendTicket
    // adds the key to fetch the new ticket too.
    if (page == 1 && choice.has("isChanege"))
        Data->startRoutine(loadTickets());
    mShowType = page;
    markTabs(Data->button_Bg, page);
    Data->mTiWenPanel->setActive(page == 0);
    Data->mHuiFuPanel->setActive(page != 0);
}

// Writing a ticket.

void CustomerServicePanelLogic::SeleteType(const ValueMap& choice)
{
    // The node's name gives the type: "Item3" sets mType to 3 and shows the tick at index 2. A
    // name that fits none leaves the earlier choice.
    const Text name = choice.at("type").to<Ref<Node>>()->name();
    for (int32_t type = 1; type <= Data->mWenTiList.size(); ++type)
        if (name == "Item" + std::to_string(type))
            mType = type;
    for (int tick = 0; tick < Data->mWenTiList.size(); ++tick)
        Data->mWenTiList[tick]->setActive(tick + 1 == mType);
}

void CustomerServicePanelLogic::SendEmail_Click()
{
    const Text title = Data->BiaoTi->value(), content = Data->NeiRong->value();
    // Title and content are each compared with the last ticket that arrived: after "A" with "B",
    // both "A" with "C" and "D" with "B" are refused. Before the first ticket those texts are
    // empty, which the first test has already ruled out.
    if (title.empty() || content.empty())
        Global::Alert("C_S_P_L_10715", true);
    else if (title == mNowTitle)
        Global::Alert("C_S_P_L_10716", true);
    else if (content == mNowContent)
        Global::Alert("C_S_P_L_10717", true);
    else if (config::gmReportUrl.empty())
        Global::Alert("C_S_P_L_10719", true);
    else if (!isSending)
        Data->startRoutine(sendTicket(title, content));
}

static Text ticketAddress(int32_t type, const Text& title, const Text& content)
{
    const GameSdkManager& sdk = *GameSdkManager::_instance();
    const InterMsg::InterCharacter& self = *world::self();
    return withQuery(config::gmReportUrl,
                     {{"zone_id", sdk.GetChannel()},
                      {"server_id", DisplayMap::mServerId},
                      {"user_id", sdk.GetUserDevID()},
                      {"role_id", self.roleID},
                      {"role_name", UrlEncoded{sdk.GetRoleNameBase64(true, true)}},
                      {"role_level", self.mLevel},
                      {"role_gold", self.mDiamond},
                      {"role_scene", Global::GetMapID()},
                      {"issue_type", type},
                      {"issue_subject", UrlEncoded{Base64::EncodeBase64(title, true, true)}},
                      {"issue_content", UrlEncoded{Base64::EncodeBase64(content, true, true)}}});
}

// The texts are passed by value, because a reference could dangle once the coroutine is suspended
// and SendEmail_Click has returned.
Routine CustomerServicePanelLogic::sendTicket(Text title, Text content)
{
    // The address is built before the wait, so a type chosen during the request doesn't change
    // this ticket.
    const Text address = ticketAddress(mType, title, content);
    const Ref<WebRequest> asked = askSupport(address);
    isSending = true;
    co_await request(asked);
    // Cleared before the result is checked, or a failed request would block all later ones.
    isSending = false;
    if (hasFailed(*asked, address))
        co_return Global::Alert("C_S_P_L_10719", true);
    // Remembered only on success, so that after a failure the same texts can be sent again.
    mNowTitle = title;
    mNowContent = content;
    for (const auto& [field, sent] : {std::pair(Data->BiaoTi, title), {Data->NeiRong, content}})
        if (field->value() == sent)  // the player may have gone on writing
            field->setValue({});
    Global::Alert("C_S_P_L_10718", true);
    SeleteButton({{"num", "1"}, {"isChanege", "1"}});
}

// An empty reply is ignored, and a status of -1 shows the service's own message and adds no row.
// The title and content come from what sendTicket remembered, and the ticket's status stays 0, so
// the row counts as unanswered.
void CustomerServicePanelLogic::CreateItem(const Text& reply)
{
    constexpr int32_t refused = -1, noIndex = -1;
    if (reply.empty())
        return;
    const Value answer = parseJson(reply);
    if (BQJsonUtil::GetInt(answer, "status") == refused)
        return Global::Alert(BQJsonUtil::GetString(answer, "msg"), false);
    const auto ticket = make<EmailItemParam>();
    ticket->id = BQJsonUtil::GetString(answer.to<ValueMap>().at("data"), "id");
    ticket->title = mNowTitle;
    ticket->content = mNowContent;
    ticket->type = mType;
    ticket->time = int32_t(Clock::unixSeconds());
    ticket->reply = Global::GetTip("C_S_P_L_10709");
    CreateMessageItem(noIndex, ticket);
    Global::CenterOnScrollView(Data->mItemList, Data->ItemList.back()->node());
    Data->BiaoTi->setValue({});
    Data->NeiRong->setValue({});
    Global::Alert("C_S_P_L_10718", true);
}

// The tickets.

// In the reply, "data" is a text that holds the list of tickets as JSON, the oldest first.
Routine CustomerServicePanelLogic::loadTickets()
{
    const Text address =
        withQuery(config::gmActIssueUrl, {{"zone", GameSdkManager::_instance()->GetChannel()},
                                          {"server", DisplayMap::mServerId},
                                          {"user_id", GameSdkManager::_instance()->GetUserDevID()},
                                          {"role_id", GameSdkManager::GetRoleID()}});
    const Ref<WebRequest> asked = askSupport(address);
    co_await request(asked);
    if (hasFailed(*asked, address))
        co_return;
    const Value data = parseJson(asked->text()).to<ValueMap>().at("data");
    const auto entries = parseJson(data.to<Text>()).to<ValueList>();
    // The list is emptied before the new rows come, because a row chooses itself if it is the
    // first in ItemList. A failed request returns above and leaves the old rows.
    for (const Ref<MessageItemData>& row : std::exchange(Data->ItemList, {}))
        destroy(row->node());
    // Runs backwards to put the newest ticket on top: three entries give rows for 2, 1 and 0. With
    // no entries the index starts at -1 and no row is made.
    for (int32_t index = entries.size() - 1; index >= 0; --index)
        CreateMessageItem(index, readTicket(entries[index]));
}

void CustomerServicePanelLogic::CreateMessageItem(int32_t index, const Ref<EmailItemParam>& ticket)
{
    const auto row = Global::AddWidget<MessageItemData>(Data->ItemParent->node(), Data->Item);
    // The row must be in ItemList before SetData, which compares it with the front of the list to
    // see whether to choose it.
    Data->ItemList.add(row);
    row->SetData(index, Data, ticket);
    Data->ItemParent->reposition();
}

void CustomerServicePanelLogic::ShowContent(const ValueMap& ticket)
{
    static constexpr const char* types[] = {"C_S_P_L_10711", "C_S_P_L_10712", "C_S_P_L_10713"};
    const auto type = ticket.at("type").to<int32_t>();
    const bool isAnswered = ticket.at("status") == Value(EmailItemParam::answered);
    Data->mShowContent->setText(ticket.at("content").to<Text>());
    Data->mReply->setText(isAnswered ? ticket.at("replyContentint").to<Text>()
                                     : Global::GetTip("C_S_P_L_10709"));
    Data->Button_Label->setText(Global::GetTip(isAnswered ? "E_P_delete" : "C_S_P_L_10710"));
    // Types 1 to 3 pick an entry of the table, so 2 gives types[1], "C_S_P_L_10712". Other
    // numbers, 0 included, get "C_S_P_L_10714".
    Data->mEmail_Type->setText(
        Global::GetTip(type >= 1 && type <= std::ssize(types) ? types[type - 1] : "C_S_P_L_10714"));
    for (const Ref<ScrollView>& text : {Data->question_sv, Data->answer_sv})
        text->resetPosition();
}

void CustomerServicePanelLogic::DeleteOrCuiButton()
{
    // mNowStatus belongs to the row chosen last. Only an answered ticket is deleted; for another
    // the player gets a message, and with no rows nothing happens.
    if (Data->mNowStatus == EmailItemParam::answered)
        Data->startRoutine(deleteTicket(Data->mNowId));
    else if (!Data->ItemList.empty())
        Global::Alert("C_S_P_L_10709", true);
}

Routine CustomerServicePanelLogic::deleteTicket(Text id)
{
    const Text address = withQuery(config::gmActIssueDelUrl, {{"id", id}});
    const Ref<WebRequest> asked = askSupport(address);
    co_await request(asked);
    if (hasFailed(*asked, address))
        co_return Global::Alert("删除失败，请重试", false);
    LoggerHelper::Debug(BQJsonUtil::GetString(parseJson(asked->text()), "msg"));
    // The row is found by the id that was sent, since the player may have chosen another row
    // during the request.
    DeleteItem(id);
}

void CustomerServicePanelLogic::DeleteItem(const Text& id)
{
    for (const Ref<MessageItemData>& row : Data->ItemList)
        if (row->mId == id) {
            Data->ItemList.remove(row);
            destroy(row->node());
        }
    Data->ItemParent->reposition();
    Data->mItemList->resetPosition();
    if (!Data->ItemList.empty())
        return Data->ItemList.front()->SeletItem();
    // mNowId still holds the deleted id, and a status of 0 keeps DeleteOrCuiButton from sending it
    // again.
    Data->mNowStatus = 0;
    for (const Ref<Label>& label : {Data->mShowContent, Data->mReply, Data->mEmail_Type})
        label->setText({});
}

}
