/*
 * Plays the voice messages of one channel in turn and turns the background sound down meanwhile.
 * autoPlayFrom sets the index of the first line and sends the event that leads to
 * StartAutoPlaySoundChat, whose routine then walks on from that index. Global::mAutoChatSoundType
 * chooses the channel: it must be set before the start, and be None before the stop. The routines
 * run on Global::uiMsgReceive.
 */
#include "social/chat/chat_message.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/chat_history.h"
#include "social/voice/voice_controller.h"

bool ChatMessage::autoPlayFrom(const Ref<ChatItemParam>& line)
{
    if (!line || NewChatType(line->itemType) != Global::mAutoChatSoundType)
        return false;
    // The line may no longer be among the kept ones, and then there is no place to start from.
    const int position = chatLinesOf(line->itemType).indexOf(line);
    if (position < 0)
        return false;
    Global::mAutoSoundChatIndex = position;
    MsgDispatch::SendMsg("ChatMessage_StartAutoPlaySoundChat", {}, true);
    return true;
}

void ChatMessage::StartAutoPlaySoundChat()
{
    if (Global::mAutoChatSoundType == NewChatType::None)
        return;
    // Stops the earlier routine, or two would advance the same index.
    Global::uiMsgReceive->stopRoutine(mDownSoundCor);
    mDownSoundCor = Global::uiMsgReceive->startRoutine(AutoPlayerSoundChat());
}

void ChatMessage::StopAutoPlaySoundChat()
{
    if (Global::mAutoChatSoundType != NewChatType::None)
        return;
    VoiceController::StopAudioPlayer();
    Global::uiMsgReceive->stopRoutine(mDownSoundCor);
    MsgDispatch::SendMsg(LocalMsgType::SET_SOUND_VOLUME, 1);
}

// Plays the voice messages of a channel one after the other, and skips those that the player has
// heard. The first one plays in any case, because he may have tapped it.
Routine ChatMessage::AutoPlayerSoundChat()
{
    for (bool isFirst = true;;) {
        const List<Ref<ChatItemParam>> lines = chatLinesOf(int32_t(Global::mAutoChatSoundType));
        // At the end of the list the routine waits and looks again, so that lines which arrive
        // later are played too.
        if (Global::mAutoSoundChatIndex >= lines.size()) {
            co_await realSeconds(1);
            continue;
        }
        const Ref<ChatItemParam> line = lines[Global::mAutoSoundChatIndex++];
        // The exchange stands first so that it runs for each line. Only the very first line is let
        // through without being new.
        const bool isWanted = std::exchange(isFirst, false) || line->isNewSound;
        if (!isWanted || line->soundKey.empty())
            continue;
        line->isNewSound = false;
        for (const char* event :
             {"ChatItemData_SetPlaySoundItem", "ChatText_SetPlaySoundItem", "GetSoundMsg_Key"})
            MsgDispatch::SendMsg(EventId(event), line->soundKey);
        DownBgSound();
        // The sound returns when the wait below ends: a message of 12 seconds takes 13.
        UpBgSound(float(line->soundTime + 1));
        co_await realSeconds(line->soundTime + 1);
    }
}

void ChatMessage::SetPlayingChatSound(const Ref<ChatText>& text)
{
    // The new text is stored before the old one stops. A null text just stops the old one.
    if (const Ref<ChatText> last = std::exchange(mLastPlayerSoundChatText, text))
        last->StopPlaySound();
}

void ChatMessage::DownBgSound()
{
    // Cancels a pending restoreSound, which would raise the volume in the middle of the next
    // message.
    Global::uiMsgReceive->stopRoutine(mUpSoundCor);
    MsgDispatch::SendMsg(LocalMsgType::SET_SOUND_VOLUME, 0);
}

void ChatMessage::UpBgSound(std::optional<float> delay)
{
    if (!delay)
        return;
    Global::uiMsgReceive->stopRoutine(mUpSoundCor);
    mUpSoundCor = Global::uiMsgReceive->startRoutine(restoreSound(std::max(*delay, 1.f)));
}

Routine ChatMessage::restoreSound(float delay)
{
    co_await realSeconds(delay);
    MsgDispatch::SendMsg(LocalMsgType::SET_SOUND_VOLUME, 1);
}
