/*
 * Runs the mailbox: it lists the mails, shows the chosen one, and sends requests to take
 * attachments or delete mails. Start opens the mailbox on the server, LoadEmail sorts the list
 * that comes back, and ReqTitle asks for each title; a row appears only when GetTitle gets the
 * reply. A chosen row calls back through the view into ShowData and ShowFuJian. Taking and
 * deleting change the display only after the server has answered. The map cells links attachment
 * positions to icons and is shared with the handlers that receive item details.
 */
#include "social/mail/email_panel_data.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "items/cells/pub_item_init_data.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "social/mail/email_data.h"
#include "social/mail/email_item_data.h"
#include "ui/kit/questions.h"
#include "ui/panels/interface_root.h"

namespace LogicLibrary {

static int32_t numberIn(const ValueMap& map, const char* key)
{
    return map.at(key).to<int32_t>();
}

EmailPanelLogic::EmailPanelLogic() : ViewLogic("EmailPanelData_Awake") {}

void EmailPanelLogic::bind()
{
    using Server = InterMsg::InterProtocol;
    using Logic = EmailPanelLogic;
    // clang-format off
    listenToView("EmailPanelData_Start",              &Logic::Start);
    listenToView("EmailPanelData_OnDestroy",          &Logic::OnDestroy);
    listenToView("EmailPanelData_Get_FuJian",         &Logic::Get_FuJian);
    listenToView("EmailPanelData_GetAll_FuJian",      &Logic::GetAll_FuJian);
    listenToView("EmailPanelData_DeleteEmail_Msg",    &Logic::DeleteEmail_Msg);
    listenToView("EmailPanelData_DeleteAllEmail_Msg", &Logic::DeleteAllEmail_Msg);
    listenToView("EmailPanelData_ShowFuJian",         &Logic::ShowFuJian);
    listenToView("EmailPanelData_ShowData",           &Logic::ShowData);
    listenToView("EmailPanelData_LingquSucess",       &Logic::LingquSucess);
    // EmailItemLogic sends this with a bare index instead of a map with "this", so it is bound by
    // listen, not listenToView.
    listen("EmailPanelData_SetCurIndex",              &Logic::SetCurIndex);
    listen(Server::cResMail,                          &Logic::LoadEmail);
    listen(Server::cResMailTitle,                     &Logic::GetTitle);
    listen(Server::cNotifyDeleteMessages,             &Logic::DeleteEmail);
    // The rows listen to this reply as well. They update the display, while this handler only
    // frees the slot.
    listen(Server::cResMailItem,                      &Logic::allowNextTaking);
    listen(Server::cNotifyEmailChangePack,            &Logic::OnEmailChangePack);
    listen(Server::S_C_EmailItem_StrongInfo_Ntfy,     &Logic::ChangeStrongMsg);
    listen(Server::S_C_EmailItem_WashPrayInfo_Ntfy,   &Logic::ChangeWashPrayMsg);
    listen(Server::S_C_EmailItem_RefineInfo_Ntfy,     &Logic::ChangeRefineMsg);
    listen(Server::S_C_EmailItem_PurifyInfo_Ntfy,     &Logic::ChangePurifyMsg);
    listen(Server::S_C_EmailItem_CommonInfo_Ntfy,     &Logic::ChangeCommonMsg);
    listen(Server::S_C_EmailItem_AttrInfo_Ntfy,       &Logic::ChangeAttrMsg);
    // clang-format on
}

// Listening stops before Data is cleared, since the handlers use Data without testing it.
void EmailPanelLogic::OnDestroy()
{
    unlistenAll();
    cells = {};
    Data = nullptr;
}

// The list of mails.

void EmailPanelLogic::Start()
{
    // Removes this colour tag from the tip, so that the label shows the text without it.
    Data->mDescLab->setText(replaceAll(Global::GetTip("TIP_YOUJIAN"), "[381414]", ""));
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("E_P_current_no_mail"),
                                               Data->None_tf);
    if (Global::mInterClient)
        Global::mInterClient->OpenMail();
}

void EmailPanelLogic::LoadEmail(const List<ValueMap>& mails)
{
    // Sorts in place, so ReqTitle walks the mails and asks for their titles in this order.
    SortEmail(mails);
    // The routine fills mEmailDataList, so it has to start before the tests for an empty list
    // below.
    Data->startRoutine(ReqTitle(mails));
    setButtonsGrey(mEmailDataList.empty());
    if (mEmailDataList.empty())
        return showEmptyBox();
    Data->None_tf->setActive(false);
    Data->mFromName->setText(Global::GetTip("C_system"));
}

// Puts unread mails first and those whose items were taken last. Among equals the newest comes
// first.
void EmailPanelLogic::SortEmail(const List<ValueMap>& mails)
{
    // Pairs compare by state, then by negated time. Unread mails of times 80 and 50 give (0, -80)
    // and (0, -50), and a read one of time 90 gives (1, -90), so they stay in that order. Widening
    // to 64 bits keeps the negation from overflowing.
    const auto rank = [](const ValueMap& mail) {
        return std::pair(numberIn(mail, "istate"), -int64_t(numberIn(mail, "mailtime")));
    };
    mails.sort(
        [&](const ValueMap& left, const ValueMap& right) { return rank(left) < rank(right); });
}

int32_t EmailPanelLogic::SortedFunc(const ValueMap& left, const ValueMap& right)
{
    if (numberIn(left, "istate") != numberIn(right, "istate"))
        return numberIn(left, "istate") < numberIn(right, "istate") ? -1 : 1;
    return numberIn(left, "mailtime") < numberIn(right, "mailtime");
}

// The list is taken by value because the routine outlives the call that started it; a reference
// could dangle after the first pause.
Routine EmailPanelLogic::ReqTitle(List<ValueMap> mails)
{
    constexpr int perFrame = 7;
    for (int position = 0; position < mails.size(); ++position) {
        const auto mail = make<EmailData>();
        mail->Index = numberIn(mails[position], "index");
        mail->Time = numberIn(mails[position], "mailtime");
        mail->Type = numberIn(mails[position], "content_type");
        mail->State = numberIn(mails[position], "istate");
        // Entered before the title is requested, because GetTitle drops replies for mails it does
        // not find here.
        mEmailDataList.set(mail->Index, mail);
        Global::mInterClient->GetMailTitle(mail->Index);
        // Spreads the requests over frames. The first pause follows position 7, after eight mails,
        // and the next follows position 14, after seven more.
        if (position > 0 && position % perFrame == 0)
            co_await nextFrame();
    }
}

void EmailPanelLogic::GetTitle(const ValueMap& reply)
{
    const Ref<EmailData> mail = mEmailDataList.get(numberIn(reply, "index"));
    // Skips replies for unknown mails, and a repeated reply cannot add a second row.
    if (!mail || rowOf(mail->Index))
        return;
    const auto row = Global::AddWidget<EmailItemData>(Data->mTtemParent->node(), Data->mItem);
    // The row joins the list before SetData, because it then compares itself with the front of the
    // list to see whether it should open.
    Data->ItemList.add(row);
    row->SetData(Data, mail, reply.at("strTitle").to<Text>());
    Data->mTtemParent->reposition();
}

// Gives null if the mail has no row, for instance while its title is still awaited.
Ref<EmailItemData> EmailPanelLogic::rowOf(int32_t index) const
{
    for (const Ref<EmailItemData>& row : Data->ItemList)
        if (row->mIndex == index)
            return row;
    return nullptr;
}

// The take button is not among these; ShowData and LingquSucess set its colour by the chosen mail.
void EmailPanelLogic::setButtonsGrey(bool isGrey)
{
    for (const Ref<Node>& button : {Data->deleteAll_btn, Data->takeAll_btn, Data->mDeleteBtn})
        Global::SetGreyRecursively(button, isGrey);
}

void EmailPanelLogic::showEmptyBox()
{
    setButtonsGrey(true);
    Data->None_tf->setActive(true);
    for (const Ref<Label>& label : {Data->mTitle, Data->mFromName, Data->mContent})
        label->setText({});
    // An empty list hides the attachments and clears the cells of the mail shown before.
    Data->ShowFuJian(EmailData::unread, {});
    showTakeButton(false);
}

// The chosen mail.

void EmailPanelLogic::SetCurIndex(int32_t index)
{
    mCurShowEmailIndex = index;
}

// Runs twice for a chosen mail: at once with empty content, then with the text from the server.
void EmailPanelLogic::ShowData(const ValueMap& shown)
{
    Data->mTitle->setText(shown.at("title").to<Text>());
    SetContent(shown.at("content").to<Text>());
    showTakeButton(numberIn(shown, "type") != EmailData::plain);
    Global::SetGreyRecursively(Data->mRecieveBtn, numberIn(shown, "istate") == EmailData::taken);
}

// Mails are written for a dark ground, so white text becomes brown here.
void EmailPanelLogic::SetContent(Text content)
{
    for (const char* white : {"[DDDDDD]", "[dddddd]", "[FFFFFF]", "[ffffff]"})
        content = replaceAll(content, white, "[633a14]");
    // The leading tag colours text that comes before any tag of its own. "[ffffff]Hi" ends up as
    // "[633a14][633a14]Hi".
    Data->mContent->setText("[633a14]" + content);
    Data->content_sv->resetPosition();
}

void EmailPanelLogic::showTakeButton(bool shown)
{
    Data->mRecieveBtn->setActive(shown);
    // The delete button moves to x 372 when it stands alone and back to 205 beside the take
    // button. Its height is kept.
    Data->mDeleteBtn->setLocalPosition(
        {shown ? 205.f : 372.f, Data->mDeleteBtn->localPosition().y});
}

// Items without a known description get no icon, so icon numbers and attachment positions can
// differ. If the second of three items is unknown, positions holds 0 and 2, and the second icon is
// stored under 2. refreshCell relies on this, as the server names attachments by position.
void EmailPanelLogic::ShowFuJian(const ValueMap& shown)
{
    const auto items = shown.at("items").to<List<ValueMap>>();
    Rewards known;
    std::vector<int32_t> positions;
    for (int32_t position = 0; position < items.size(); ++position)
        if (const int32_t type = numberIn(items[position], "type_id");
            InterClient::mItemDesp2.has(type)) {
            known.entries.push_back({type, numberIn(items[position], "num")});
            positions.push_back(position);
        }
    Data->mFuJianList->setActive(!positions.empty());
    const bool isTaken = numberIn(shown, "istate") == EmailData::taken;
    const auto icons = showRewards(Data->mFuJianParent, known, [isTaken](ItemParam& icon) {
        icon.IsSetGrey = isTaken;
        // These items get a record with just their type for the first drawing. Details from the
        // server replace it later through refreshCell.
        if (InterMsg::InterItemDef::IsSpiritEquip(icon.mTypeID)) {
            icon.mItem = make<InterMsg::InterItem>();
            icon.mItem->mTypeID = icon.mTypeID;
        }
    });
    Data->items_sv->resetPosition();
    // Drops the previous mail's cells, or details could be drawn into icons that no longer belong
    // to them.
    cells.clear();
    for (int icon = 0; icon < icons.size(); ++icon)
        cells.set(positions[size_t(icon)], icons[icon]);
}

// Taking the attachments.

void EmailPanelLogic::Get_FuJian()
{
    take(Data->mNowEmail_Index);
}

void EmailPanelLogic::GetAll_FuJian()
{
    take(EmailData::all);
}

// Each mail has a slot, made on first use, and the request goes out only if its ask() agrees.
// Taking all uses the slot under -1, apart from those of single mails.
void EmailPanelLogic::take(int32_t mail)
{
    if (taking[mail].ask())
        Global::mInterClient->GetMailItem(mail);
}

// Reached from the row when a single mail was taken, and from OnEmailChangePack. The flag is set
// before Create, which draws the cell anew from the same parameters.
void EmailPanelLogic::LingquSucess()
{
    Global::SetGreyRecursively(Data->mRecieveBtn, true);
    for (const Ref<PubItemInitData>& cell : cells.values()) {
        cell->itemParam->IsSetGrey = true;
        cell->Create(cell->itemParam);
    }
    Data->mFuJianParent->reposition();  // a cell that is filled anew has left its place
}

// Frees the slot whatever the outcome, so the player can try again after a refusal.
void EmailPanelLogic::allowNextTaking(const ValueMap& reply)
{
    taking[numberIn(reply, "index")].answered();
}

// Applies new states by mail index. An entry 5 with state 2 frees the slot of mail 5, updates its
// row, and greys the attachments if that mail is open.
void EmailPanelLogic::OnEmailChangePack(const Map<int32_t, int32_t>& states)
{
    taking[EmailData::all].answered();  // this notice comes even if there was nothing to take
    for (const auto& change : states) {
        if (change.value == EmailData::taken)
            taking[change.key].answered();
        if (const Ref<EmailItemData> row = rowOf(change.key)) {
            // The state must be set first, because ShowInitData picks the icons from it.
            row->mState = change.value;
            row->ShowInitData();
            if (change.value == EmailData::taken && change.key == Data->mNowEmail_Index)
                LingquSucess();
        }
    }
}

// Deleting mails.

void EmailPanelLogic::DeleteEmail_Msg()
{
    const Ref<EmailItemData> row = rowOf(Data->mNowEmail_Index);
    if (!row)
        return;
    // A mail with nothing left to take is deleted without a question. One of type 1 in state 1
    // still holds items, so the player is asked first.
    if (!row->holdsItems())
        return Global::mInterClient->DeletEmail(row->mIndex);
    Global::Alert("E_P_L_10788", true);
    OpenTips(0);
}

void EmailPanelLogic::DeleteAllEmail_Msg()
{
    // The rows stay until the server's notice reaches DeleteEmail.
    Global::mInterClient->DeletEmail(EmailData::all);
}

// Asks before the mail is deleted. Its index is kept, because the player may have chosen another
// mail by the time he answers.
void EmailPanelLogic::OpenTips(int32_t type)
{
    const int32_t index = type == 1 ? EmailData::all : Data->mNowEmail_Index;
    ask(Global::GetTip("E_P_L_10789"), [index] { Global::mInterClient->DeletEmail(index); });
}

// Removes the rows the server names and skips indexes without a row. If none matched, the open
// mail stays as it is. Otherwise the new first row is chosen, or the empty mailbox is shown.
void EmailPanelLogic::DeleteEmail(const ValueMap& notice)
{
    const int before = Data->ItemList.size();
    for (const int32_t index : notice.at("index").to<List<int32_t>>())
        if (const Ref<EmailItemData> row = rowOf(index)) {
            // The local reference keeps the row alive after it leaves the list, so its node can
            // still be destroyed.
            Data->ItemList.remove(row);
            destroy(row->node());
        }
    if (Data->ItemList.size() == before)
        return;
    Data->ItemList.empty() ? showEmptyBox() : Data->ItemList.front()->Select_Click();
    Data->mTtemParent->reposition();
    Data->LeftList->resetPosition();
}

}
