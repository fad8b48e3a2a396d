/*
 * Shows one mail as a row and fetches its content when the row is chosen. The view turns calls
 * into messages, and the logic handles them and keeps the panel and the mail that SetData gave it.
 * Choosing a row first blanks the panel's content, then asks the server, and GetEmailContent fills
 * the panel when the reply comes. The rows all hear the same server replies, so each handler first
 * compares the index with its own.
 */
#include "social/mail/email_item_data.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "social/mail/email_data.h"
#include "social/mail/email_panel_data.h"

#include <fmt/format.h>

void EmailItemData::onCreate()
{
    // EmailItemLogic hands the same message name to its base class, so the two strings must stay
    // equal.
    pairWith("EmailItemLogic", "EmailItemData_Awake");
}

// clang-format off
void EmailItemData::onDestroy()    { tellLogic("EmailItemData_OnDestroy"); }
void EmailItemData::ShowInitData() { tellLogic("EmailItemData_ShowInitData"); }
void EmailItemData::Select_Click() { tellLogic("EmailItemData_Select_Click"); }
// clang-format on

void EmailItemData::SetData(const Ref<EmailPanelData>& target, const Ref<EmailData>& email,
                            const Text& title)
{
    MsgDispatch::SendMsg(
        "EmailItemData_SetData",
        ValueMap{{"this", Ref(this)}, {"target", target}, {"email", email}, {"title", title}},
        true);
}

// A mail of type 1 in state 0 or 1 still holds its items; in state 2 they are gone. The panel uses
// this to decide whether to ask before deleting.
bool EmailItemData::holdsItems() const
{
    return mContent_type == EmailData::withItems && mState != EmailData::taken;
}

namespace LogicLibrary {

EmailItemLogic::EmailItemLogic() : ViewLogic("EmailItemData_Awake") {}

void EmailItemLogic::bind()
{
    listenToView("EmailItemData_SetData", &EmailItemLogic::SetData);
    listenToView("EmailItemData_ShowInitData", &EmailItemLogic::ShowInitData);
    listenToView("EmailItemData_Select_Click", &EmailItemLogic::Select_Click);
    listenToView("EmailItemData_OnDestroy", &EmailItemLogic::OnDestroy);
    listen(InterMsg::InterProtocol::cResMailData, &EmailItemLogic::GetEmailContent);
    listen(InterMsg::InterProtocol::cResMailItem, &EmailItemLogic::SuccessLingqu);
}

// Listening ends first, because the handlers use Data and mTarget, which are cleared next.
void EmailItemLogic::OnDestroy()
{
    unlistenAll();
    mTarget = nullptr;
    Data = nullptr;
}

// ShowInitData comes last: it needs the panel, the mail and the copied state, and may choose the
// row at once.
void EmailItemLogic::SetData(const ValueMap& given)
{
    mTarget = given.at("target").to<Ref<EmailPanelData>>();
    mEmailData = given.at("email").to<Ref<EmailData>>();
    Data->mTitle->setText(given.at("title").to<Text>());
    Data->mState = mEmailData->State;
    Data->mContent_type = mEmailData->Type;
    Data->mIndex = mEmailData->Index;
    ShowInitData();
}

void EmailItemLogic::ShowInitData()
{
    showIcons();
    SetTime();
    // The first row opens itself, so the mailbox shows a mail without a click. The row must
    // already be in ItemList by now.
    if (mTarget->ItemList.front() == Data)
        Select_Click();
}

void EmailItemLogic::showIcons()
{
    Data->Icon_FuJian->node()->setActive(Data->holdsItems());
    Data->Icon_XinFeng->setSpriteName(Data->mState == EmailData::unread ? "img_youjian1"
                                                                        : "img_youjian2");
}

void EmailItemLogic::SetTime()
{
    const LocalTime day = Clock::toLocal(mEmailData->Time);
    // The numbers are not padded: year 2024, month 3 and day 5 give "2024/3/5".
    Data->Date->setText(fmt::format("{}/{}/{}", day.year, day.month, day.day));
}

void EmailItemLogic::Select_Click()
{
    // Empty attachments and empty content clear what the previous mail left, until the reply
    // arrives.
    mTarget->ShowFuJian(Data->mState, {});
    mTarget->ShowData(Data->mTitle->text(), {}, Data->mState, Data->mContent_type);
    // Set before the request, because isChosen compares this index when the reply comes.
    mTarget->mNowEmail_Index = Data->mIndex;
    MsgDispatch::SendMsg("EmailPanelData_SetCurIndex", Data->mIndex);
    Global::mInterClient->GetMailData(Data->mIndex);
    // The row counts as read at once, without waiting for the server. A mail whose items were
    // taken keeps that state.
    if (Data->mState == EmailData::unread)
        Data->mState = EmailData::read;
    showIcons();
    ShowLight();
}

// Repaints every row, so the one chosen before loses its highlight.
void EmailItemLogic::ShowLight()
{
    for (const Ref<EmailItemData>& row : mTarget->ItemList)
        row->mBg->setSpriteName(row == Data ? Data->selectSprName : Data->unselectSprName);
}

// The panel is null until SetData has run, and a reply could reach the row before that.
bool EmailItemLogic::isChosen() const
{
    return mTarget && mTarget->mNowEmail_Index == Data->mIndex;
}

void EmailItemLogic::GetEmailContent(const ValueMap& reply)
{
    // If the player chooses mail A and then B, a late reply for A is dropped here and cannot
    // overwrite B.
    if (!reply || reply.get("index") != Value(Data->mIndex) || !isChosen())
        return;
    const auto state = reply.at("istate").to<int32_t>();
    // The content marks breaks and spaces with tags: "Hi[spc]you[br]Bye" becomes "Hi you" and, on
    // the next line, "Bye".
    const Text content =
        replaceAll(replaceAll(reply.at("strContent").to<Text>(), "[br]", "\n"), "[spc]", " ");
    // Without "items" the attachment list stays empty, as Select_Click left it.
    if (reply.has("items"))
        mTarget->ShowFuJian(state, reply.at("items").to<List<ValueMap>>());
    mTarget->ShowData(Data->mTitle->text(), content, state, mEmailData->Type);
}

void EmailItemLogic::SuccessLingqu(const ValueMap& reply)
{
    constexpr int32_t done = 100;
    if (!reply || reply.get("index") != Value(Data->mIndex) ||
        reply.get("openstate") != Value(done))
        return;
    // The row changes even if another mail is open; the panel is told only if this one is.
    Data->mState = EmailData::taken;
    showIcons();
    if (isChosen())
        mTarget->LingquSucess();
}

}
