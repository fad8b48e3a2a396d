/*
 * Draws one bubble of a private chat and plays its voice message. FriendChatItemData holds the
 * widgets and passes its events on as messages, and FriendChatItemLogic handles them. A filling
 * first decides between voice and text, which gives the bubble its size, then places the parts on
 * the speaker's side, and at last moves the panel's nowChatPositionY down for the next bubble.
 * Later taps rely on the Chatparam, soundKey and playSoundTime that the filling has stored.
 */
#include "social/friends/friend_chat_item.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "social/chat/chat_markup.h"
#include "social/friends/friend_chat_param.h"
#include "social/friends/friend_data.h"
#include "social/voice/voice_bubble.h"
#include "social/voice/voice_controller.h"
#include "ui/color_format_helper.h"
#include "ui/emoticons/emotion_label.h"

// clang-format off
void FriendChatItemData::onCreate() { pairWith("FriendChatItemLogic", "FriendChatItemData_Awake"); }
void FriendChatItemData::onDestroy() { tellLogic("FriendChatItemData_OnDestroy"); }
void FriendChatItemData::Label_Event() { tellLogic("FriendChatItemData_Label_Event"); }
void FriendChatItemData::playSound() { tellLogic("FriendChatItemData_playSound"); }
// clang-format on

void FriendChatItemData::GetData(const Ref<FriendChatParam>& line, const Ref<FriendData>& panel)
{
    // FriendChatItemLogic::GetData reads the keys "param" and "target", so both places must change
    // together.
    MsgDispatch::SendMsg(
        "FriendChatItemData_GetData",
        ValueMap{{"this", Ref<FriendChatItemData>(this)}, {"param", line}, {"target", panel}},
        true);
}

namespace LogicLibrary {

FriendChatItemLogic::FriendChatItemLogic() : ViewLogic("FriendChatItemData_Awake") {}

void FriendChatItemLogic::bind()
{
    listenToView("FriendChatItemData_GetData", &FriendChatItemLogic::GetData);
    listenToView("FriendChatItemData_Label_Event", &FriendChatItemLogic::Label_Event);
    listenToView("FriendChatItemData_playSound", &FriendChatItemLogic::playSound);
    // A voice that is still playing ends together with its bubble.
    listenToView("FriendChatItemData_OnDestroy", &FriendChatItemLogic::StopPlaySound);
}

void FriendChatItemLogic::GetData(const ValueMap& filling)
{
    Chatparam = filling.at("param").to<Ref<FriendChatParam>>();
    const Text& line = Chatparam->msg;
    if (const std::optional<chat::Voice> voice = chat::voiceIn(line)) {
        soundKey = voice->key;
        playSoundTime = voice->seconds;
        // The words begin after the "#" that closes the key. In "soundKey#5#abc#hello" the text
        // "#abc#" is found at 10, and 10 + 3 + 2 = 15 is where "hello" starts. Without a closing
        // "#" there are no words.
        const size_t end = line.find("#" + soundKey + "#", voice->at);
        showVoice(end == Text::npos ? "" : line.substr(end + soundKey.size() + 2));
    } else
        showText();

    const Text icon = Chatparam->right ? Global::GetSelfHeadIconName() : FriendData::mFriendIcon;
    Data->mTouXIang->setSpriteName(icon.empty() ? "head" : icon);
    turnToSpeaker();

    constexpr int32_t gap = 24;
    FriendData& panel = *filling.at("target").to<Ref<FriendData>>();
    Data->node()->setLocalPosition({0, panel.nowChatPositionY, 0});
    // Lines grow downwards, so y falls: after a bubble of height 80 at 0, the next one starts at
    // -104. The height is final only after showVoice or showText.
    panel.nowChatPositionY -= float(Data->mMsg_Bg->height() + gap);
}

void FriendChatItemLogic::showWords(const Text& words)
{
    // The text from GetTextOutEmotion serves only to measure the line. A width of 300 stays as it
    // is, but one of 600 is cut to 488 and the label grows in height instead. The real words
    // follow once the width is settled.
    constexpr int32_t widest = 488, emoticonSize = 64;
    const Ref<Label> label = Data->mMsg;
    label->setText(EmotionLabel::GetTextOutEmotion(label, words, emoticonSize, 0.5f));
    if (label->width() > widest) {
        label->setOverflow(Overflow::GrowHeight);
        label->setWidth(widest);
    }
    label->setText(words);
    EmotionLabel::ShowEmotionLabel(label);
    label->fitCollider();
}

void FriendChatItemLogic::showText()
{
    const Text words =
        replaceAll(replaceAll(chat::unmasked(Chatparam->msg), "[**l", "[url"), "**l]", "url]");
    showWords(words);
    Data->mMsg_Bg->setSize(Data->mMsg->width() + 41, Data->mMsg->height() + 30);
}

void FriendChatItemLogic::showVoice(const Text& words)
{
    // The bar has 20 units for each second, within limits: 1 second gives 40, 5 give 100, and 13
    // give 250.
    const int32_t bar = std::clamp(playSoundTime * 20, 40, 250);
    Data->mSoundIcon->setActive(true);
    Data->mSoundTimeBg->setWidth(bar);
    Data->mSoundTimeLab->setText(std::to_string(playSoundTime) + Global::GetTip("P_S_10285"));
    Data->mSoundTimeLab->node()->setLocalPosition({float(bar + 34), 0, 0});
    Data->mNewSoundRedpoint->setActive(Chatparam->isNewSound);

    showWords(chat::inOneLine(words));
    Data->mMsg->node()->component<BoxCollider>()->setEnabled(false);
    // The wider of bar and words decides. With a bar of 100 and words 300 wide, the bubble is
    // max(240, 362) = 362 wide.
    Data->mMsg_Bg->setSize(std::max(bar + 140, Data->mMsg->width() + 62),
                           words.empty() ? 58 : Data->mMsg->height() + 66);
}

// Moves the parts to the speaker's side. The bubble's tail points to the portrait, and all that the
// bubble holds is placed from its left edge.
void FriendChatItemLogic::turnToSpeaker()
{
    constexpr float portraitX = 304, tailX = 266;
    const bool isOwn = Chatparam->right;
    const Ref<Sprite> bubble = Data->mMsg_Bg;
    // The edge next to the portrait stays at 266 or -266, and the bubble grows away from it. With
    // a width of 200, the player's own bubble reaches from 66 to 266, and the contact's from -266
    // to -66.
    const float width = float(bubble->width()), left = isOwn ? tailX - width : -tailX;
    const float inside = left + (isOwn ? 15 : 26);

    Data->mTouXIang->node()->setLocalPosition({isOwn ? portraitX : -portraitX, -30, 0});
    bubble->node()->setLocalPosition({left, 0, 0});
    bubble->setFlip(isOwn ? Flip::Horizontal : Flip::None);
    bubble->fitCollider();
    Data->mMsg->node()->setLocalPosition({inside, soundKey.empty() ? -15.f : -54.f, 0});
    Data->mSoundIcon->setLocalPosition({inside + 14, -29, 0});
    Data->mNewSoundRedpoint->setLocalPosition({isOwn ? left : left + width, -6, 0});
}

void FriendChatItemLogic::Label_Event()
{
    const Vec3 touched = Data->mMsg->node()->toLocal(
        Ui::currentCamera()->screenToWorld(Vec3(Ui::currentTouch().position)));
    chat::runLink(Data->mMsg->urlAt({touched.x, touched.y}), false);
}

void FriendChatItemLogic::playSound()
{
    if (soundKey.empty())
        return;
    // The flag is cleared in the shared line as well as on screen, so a bubble made later for the
    // same line shows no red dot.
    Chatparam->isNewSound = false;
    Data->mNewSoundRedpoint->setActive(false);
    if (mPlayingSound)
        return StopPlaySound();
    chat::askForVoice(soundKey, playSoundTime);
    Data->startRoutine(PlaySoundEffect());
}

// If StopPlaySound ends this routine early, the last statement isn't reached. That is why
// StopPlaySound resets mPlayingSound itself.
Routine FriendChatItemLogic::PlaySoundEffect()
{
    mPlayingSound = true;
    co_await chat::animateWaves(Data->mSoundEffect_Icons, playSoundTime);
    mPlayingSound = false;
}

void FriendChatItemLogic::StopPlaySound()
{
    // StopAudioPlayer isn't told which voice to stop. A bubble that isn't playing must return
    // here, or its removal could silence another bubble.
    if (!std::exchange(mPlayingSound, false))
        return;
    Data->stopRoutines();
    VoiceController::StopAudioPlayer();
    chat::showWaves(Data->mSoundEffect_Icons, true);
}

}
