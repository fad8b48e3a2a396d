#include "boot/reports/game_http_reported_manager.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/scene/collider.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "social/friends/contacts.h"
#include "social/friends/friend_chat_item.h"
#include "social/friends/friend_chat_param.h"
#include "social/friends/friend_data.h"
#include "social/friends/friend_item.h"
#include "ui/kit/show_rows.h"

void FriendData::ShowNowFriendData(const Text& name, int64_t role)
{
    if (role == nowFriendID)
        return;
    closeConversation();
    nowFriendID = role;
    showPartner(name);
    mFriendIcon = Contacts::iconOf(contactOf(role));
    Contacts::markRead(role);
    for (const Ref<FriendItemData>& row : shownRows<FriendItemData>(mFriendParent))
        row->showChosen(row->ullRoleID == role);

    const List<Ref<FriendChatParam>> history = Global::FriendChatDic.get(role);
    if (history.empty())
        return;
    alert_spr->node()->setActive(true);
    alert_lbl->setText(Global::GetTip("PRIVATECHAT_ALERT"));
    alert_spr->setHeight(alert_lbl->height() + 10);
    nowChatPositionY -= float(alert_spr->height() + 10);
    for (const Ref<FriendChatParam>& line : history)
        CreateChatItem(line);
    ChangePanelPosition();
}

void FriendData::showPartner(const Text& name)
{
    nowFriendName = name;
    mName->setText(Global::GetTip("p_10159", StringHelper::GetShortName(name)));
}

void FriendData::closeConversation()
{
    nowFriendID = 0;
    nowFriendName.clear();
    mName->setText({});
    alert_spr->node()->setActive(false);
    for (const Ref<Node>& row : mMsgItemParent->children())
        destroy(row);
    nowChatPositionY = 0;
}

void FriendData::CreateChatItem(const Ref<FriendChatParam>& line)
{
    Global::AddWidget<FriendChatItemData>(mMsgItemParent, mMsgItem)
        ->GetData(line, Ref<FriendData>(this));
}

// Scrolls to the newest line.
void FriendData::ChangePanelPosition()
{
    mMsgItemList->resetPosition();
}

void FriendData::AddMsg(const ValueMap& news)
{
    const auto sender = news.at("roleid").to<int64_t>();
    if (news.at("friendChatParam").to<Ref<FriendChatParam>>()->right && sender == sent.partner)
        hearOwnLine();
    if (sender == nowFriendID) {
        Contacts::markRead(sender);
        CreateChatItem(news.at("friendChatParam").to<Ref<FriendChatParam>>());
        return ChangePanelPosition();
    }

    const int32_t place = placeOf(sender);
    if (showsRelations() || place < 0 || !Contacts::partners().has(sender))
        return;
    contacts.removeAt(place);
    contacts.insert(0, Contacts::partners().at(sender));
    showContacts();
}

void FriendData::SendMsg()
{
    constexpr double patience = 2;
    if (!canTalk())
        return;
    const Text draft = mInput->value();
    if (draft.empty())
        return Global::Alert("F_D_11609", true);
    mInput->setValue({});
    const PickedForLine shown = std::exchange(picked, {});
    const Text line = shown.withLinks(draft);
    sent = {.partner = nowFriendID, .draft = draft, .picked = shown};
    refusal.after(patience, {this, &FriendData::takeBackSent});

    GameHttpReportedManager::_instance()->ChatLog("5", line, std::to_string(nowFriendID),
                                                  nowFriendName);
    meetPartner();
    Global::mInterClient->PrivateChat(nowFriendID, line, shown.positionFor(draft));
}

// Puts a line that the server has refused back into the input field. The server only sends back the
// lines that it accepts, so this happens when the line hasn't come back in time.
void FriendData::takeBackSent()
{
    if (sent.partner != nowFriendID || !mInput->value().empty())
        return;
    mInput->setValue(sent.draft);
    picked = sent.picked;
    sent.isBack = true;
}

// The server has sent the player's line back. If it comes late, the words are in the input field
// again, and are removed so that the player doesn't say them twice.
void FriendData::hearOwnLine()
{
    refusal.stop();
    const Sent line = std::exchange(sent, {});
    if (!line.isBack || mInput->value() != line.draft)
        return;
    mInput->setValue({});
    picked = {};
}

// Returns whether the player may talk with this contact. If not, it tells him why.
bool FriendData::canTalk() const
{
    constexpr int32_t blacklistPage = 2;
    if (nowFriendID == 0)
        Global::Alert("F_D_11607", true);
    else if (showsRelations() && mNowPage == blacklistPage)
        Global::Alert("F_D_11608", true);
    else
        return true;
    return false;
}

// Notes with whom the player talks. The line that the server sends back may name the partner in a
// way that isn't known here, and is then filed under the last partner.
void FriendData::meetPartner() const
{
    Contacts::meet(contactOf(nowFriendID));
    lastPartner = nowFriendID;
}

void FriendData::ChangeInput()
{
    isKeyboard_Input = !isKeyboard_Input;
    mKeyboard_InputPanel->setActive(isKeyboard_Input);
    mVoice_InputPanel->setActive(!isKeyboard_Input);
    mLoge->setSpriteName(isKeyboard_Input ? "btn_huatong" : "btn_jianpan1");
}

void FriendData::talkPress(const Ref<Node>&, bool isDown)
{
    if (isDown)
        SoundRecording();
    else
        EndSoundRecording();
}

void FriendData::SoundRecording()
{
    if (!canTalk())
        return;
    isRecording = true;
    meetPartner();
    mSoundBtnLab->setText(Global::GetTip("F_D_11610"));

    // The button reaches twice as far, so that a finger that slips a little doesn't cancel the
    // recording.
    const auto area = mSoundBtn->node()->component<BoxCollider>();
    area->size = area->size * 2;
    MsgDispatch::SendMsg(
        "SoundRecording",
        ValueMap{{"type", "7"}, {"roleid", nowFriendID}, {"rolename", nowFriendName}}, true);
}

void FriendData::EndSoundRecording()
{
    if (!std::exchange(isRecording, false))
        return;
    mSoundBtnLab->setText(Global::GetTip("F_at_speed_talk"));
    mSoundBtn->fitCollider();
    MsgDispatch::SendMsg("EndSoundRecording", {}, true);
}

void FriendData::DragOut()
{
    mSoundBtn->fitCollider();
    MsgDispatch::SendMsg("VoiceController_DragOut", {}, true);
}
