/*
 * Runs the voice side of the chat panel: the switch between keyboard and voice, the recording
 * button and the automatic playing of voice lines. SoundRecording sets mIsRecording and
 * EndSoundRecording clears it; the drag check in between reads it. The recording and playing
 * themselves are asked for by messages. EndSoundRecording has to follow a refused press too, since
 * the button has been enlarged by then and only fitCollider brings it back to size.
 */
#include "social/chat_panel/chat_panel_logic.h"

#include "core/global.h"
#include "engine/scene/collider.h"
#include "engine/widgets/widget.h"
#include "protocol/records/character.h"
#include "social/chat/chat_message.h"
#include "social/chat_panel/chat_item_data.h"
#include "social/chat_panel/chat_panel_data.h"
#include "world/map/current_map.h"
#include "world/map/guild_util.h"

namespace LogicLibrary {

void ChatPanelLogic::ChangeInputType()
{
    const bool toVoice = mData->mKeyBoardType->active();
    mData->mYuYinType->setActive(toVoice);
    mData->mKeyBoardType->setActive(!toVoice);
    mData->mIconType->setSpriteName(toVoice ? "btn_jianpan" : "btn_huatong1");
}

// Begins to record. While the button is held it reaches twice as far, so that a trembling finger
// doesn't cancel the recording.
void ChatPanelLogic::SoundRecording()
{
    mData->mSoundButtonBgCol->size = mData->mSoundButtonBgCol->size * 2;
    if (mNowType < 0 || mNowType > ChatType::ZHUBO)
        return;
    if (const Text reason = whyNoVoice(); !reason.empty())
        return Global::Alert(reason, true);
    if (NewChatType(mNowType) == NewChatType::Normal)
        showTab(ChatType::WORLD);
    mIsRecording = true;
    MsgDispatch::SendMsg("SoundRecording", ValueMap{{"type", std::to_string(mNowType)}}, true);
}

// Returns the id of the text that says why the player can't speak in this tab, or an empty text if
// he can. The level counts for WORLD and the types below it: level 29 is refused, level 30 passes.
Text ChatPanelLogic::whyNoVoice() const
{
    constexpr int32_t levelForTheWorld = 30;
    if (mNowType <= ChatType::WORLD && world::self()->mLevel < levelForTheWorld)
        return "C_P_L_10595";
    if (mNowType == ChatType::GUILD && !GuildUtil::IsInGuild())
        return "C_P_L_10596";
    if (mNowType == ChatType::TEAM && world::self()->mGroupID < 1)
        return "C_P_L_10597";
    return {};
}

void ChatPanelLogic::DragOut()
{
    mData->startRoutine(CheckDragOut());
}

// Cancels the recording if the finger has slipped off the button. A finger that is lifted leaves
// the button too, so this waits until such a recording has ended.
Routine ChatPanelLogic::CheckDragOut()
{
    co_await seconds(0.05);
    if (mIsRecording)
        MsgDispatch::SendMsg("VoiceController_DragOut", {}, true);
}

void ChatPanelLogic::EndSoundRecording()
{
    mData->mSoundButtonBgCol->node()->component<Widget>()->fitCollider();
    if (std::exchange(mIsRecording, false))
        MsgDispatch::SendMsg("EndSoundRecording", {}, true);
}

void ChatPanelLogic::Gou_Click()
{
    const bool isOn = !mData->mGou->active();
    mData->mGou->setActive(isOn);
    Global::mAutoChatSoundType = isOn ? NewChatType(mNowType) : NewChatType::None;
    if (!isOn)
        return MsgDispatch::SendMsg("ChatMessage_StopAutoPlaySoundChat", {}, true);
    // Points just past the lines already in the list, so 12 lines give 12. It is set before the
    // message that starts the playing.
    Global::mAutoSoundChatIndex = mCurChannelChatList.size();
    MsgDispatch::SendMsg("ChatMessage_StartAutoPlaySoundChat", {}, true);
}

// Stores the new row first, then stops the one before it. Giving the same row again doesn't stop
// it, and null just stops the last one.
void ChatPanelLogic::SetNowPlayingSoundChat(const Ref<ChatItemData>& row)
{
    if (const Ref<ChatItemData> last = std::exchange(mNowPlaySoundChatItem, row);
        last && last != row)
        last->StopPlaySound();
}

}
