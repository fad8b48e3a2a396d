/*
 * Builds a chat line from a channel prefix, the text and, for a voice message, a bubble with its
 * length and moving waves. The init method stores the line and its voice key, which the tap and
 * sound methods read later, so it has to run first. A tapped link goes to the handler. PlaySound
 * either leaves the voice to the automatic playing of its channel or asks for it itself and moves
 * the waves.
 */
#include "social/chat/chat_text.h"

#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "protocol/records/chat.h"
#include "social/chat/chat_channels.h"
#include "social/chat/chat_markup.h"
#include "social/chat/chat_message.h"
#include "social/voice/voice_bubble.h"
#include "social/voice/voice_controller.h"
#include "ui/emoticons/emotion_label.h"
#include "ui/panels/ui_manager.h"

static Text prefixOf(const chat::Channel& channel)
{
    if (!*channel.prefixKey)
        return {};
    return "[" + Text(channel.colour) + "]" + Global::GetTip(channel.prefixKey) + "[-]";
}

static Text minutesAndSeconds(int32_t length)
{
    // Exactly 60 still counts as seconds: 60 gives 60", 61 gives 1'1" and 125 gives 2'5". The
    // seconds get no leading zero.
    if (length <= 60)
        return std::to_string(length) + '"';
    return std::to_string(length / 60) + "'" + std::to_string(length % 60) + '"';
}

void ChatText::onCreate()
{
    listen("ChatText_SetPlaySoundItem", &ChatText::SetPlaySoundItem);
}

void ChatText::init(const Ref<ChatItemParam>& param, const Ref<ChatEventHandler>& linkHandler,
                    int32_t channel, const Text& text, bool right, bool showVIP)
{
    constexpr int lineWidth = 360;
    mSoundChatItemParam = param;
    handler = linkHandler;
    if (!label)
        return;
    const Text line = chat::forDisplay(text, param && chat::isOfSystem(*param));
    const std::optional<chat::Voice> voice = chat::voiceIn(line);
    isSoundMsg = voice.has_value();
    soundKey = voice ? voice->key : "";
    playSoundTime = voice ? voice->seconds : 0;
    emos = {};

    // The voice bubble is placed at the label's width, so the label of a voice message gets a free
    // size instead of growing in height.
    label->setOverflow(voice ? Overflow::Free : Overflow::GrowHeight);
    label->setWidth(lineWidth);
    // The label ends where the voice mark begins. The mark and what follows it stay out of sight.
    label->setText(prefixOf(chat::channel(channel)) +
                   line.substr(0, voice ? voice->at : line.size()));
    RealDecodeEmo();
    label->fitCollider();
    // The collider takes taps only if the line holds a link.
    label->node()->component<BoxCollider>()->setEnabled(line.find("[url=") != Text::npos);
    showVoice();

    const auto given = make<InitDataParam>();
    given->param = param;
    given->handler = linkHandler;
    given->type = channel;
    // Keeps the text as it came, not the form made for display, so that the same values can be
    // given to init again.
    given->text = text;
    given->right = right;
    given->showVIP = showVIP;
    mInitParam = given;
}

void ChatText::showVoice()
{
    // The object may have shown another voice before. Its waves must not run on under the new
    // line.
    waves.stop();
    mIsPlaySound = false;
    mSoundPlayer->setActive(isSoundMsg);
    if (!isSoundMsg)
        return;
    mSoundPlayer->setLocalPosition({float(label->width()), mSoundPlayer->localPosition().y});
    mSoundTimeLab->setText(minutesAndSeconds(playSoundTime));
    mNewSoundRedPoint->node()->setActive(mSoundChatItemParam && mSoundChatItemParam->isNewSound);
    chat::showWaves(mSoundEffect_Icons, true);
}

void ChatText::RealDecodeEmo()
{
    constexpr float asHighAsALine = 0.55f;
    if (label)
        EmotionLabel::ShowEmotionLabel(label, false, 0, asHighAsALine);
}

Routine ChatText::decodeEmo()
{
    co_await nextFrame();
}

Routine ChatMessageChatText::decodeEmo()
{
    co_await nextFrame();
    // The flag lets the emoticons be built once per row, however often this is called.
    // TrumpetChatText builds them on each call.
    if (!std::exchange(isDecoded, true))
        RealDecodeEmo();
}

Routine TrumpetChatText::decodeEmo()
{
    co_await nextFrame();
    isDecoded = true;
    RealDecodeEmo();
}

// Runs the tapped link. A tap one line above or below a link counts too, unless another link is as
// near.
void ChatText::Label_Click()
{
    constexpr Vec2 aLine{0, 20};
    const Vec2 point = pointerOn(*label);
    Text link = label->urlAt(point);
    if (link.empty()) {
        const Text below = label->urlAt(point - aLine), above = label->urlAt(point + aLine);
        // If only one neighbour has a link, or both have the same one, it is taken. With "a" below
        // and "b" above the tap is ambiguous, and no link runs.
        link = below.empty() ? above : above.empty() || above == below ? below : "";
    }
    if (!link.empty() && handler)
        handler->HadleLink(link, this);
    else if (link.empty() && type == Type::LittleChat)
        UIManager::Open("chatpanel");
}

Vec2 ChatText::pointerOn(const Label& label)
{
    const Vec3 pixel(Ui::currentTouch().position);
    return Vec2(label.node()->toLocal(Ui::currentCamera()->screenToWorld(pixel)));
}

void ChatText::PlaySound()
{
    mNewSoundRedPoint->node()->setActive(false);
    // The flag lives in the chat item, so the red point stays away when init shows the same item
    // again.
    if (mSoundChatItemParam)
        mSoundChatItemParam->isNewSound = false;
    if (!isSoundMsg)
        return;
    VoiceController::StopAudioPlayer();
    // If the channel plays by itself, the automatic playing takes over from this line. Going on
    // here would ask for the voice a second time.
    if (ChatMessage::autoPlayFrom(mSoundChatItemParam))
        return;
    MsgDispatch::SendMsg("ChatMessage_SetPlayingChatSound", Ref(this), true);
    MsgDispatch::SendMsg("ChatItemData_SetPlaySoundItem", soundKey);
    chat::askForVoice(soundKey, playSoundTime);
    waves.start(PlaySoundEffect());
}

Routine ChatText::PlaySoundEffect()
{
    mIsPlaySound = true;
    co_await chat::animateWaves(mSoundEffect_Icons, playSoundTime);
    mIsPlaySound = false;
}

void ChatText::StopPlaySound()
{
    // The audio player is shared. A text that isn't playing must leave it alone, or it would cut
    // off the voice of another line.
    if (!std::exchange(mIsPlaySound, false))
        return;
    waves.stop();
    VoiceController::StopAudioPlayer();
    chat::showWaves(mSoundEffect_Icons, true);
}

void ChatText::SetPlaySoundItem(const Text& key)
{
    waves.stop();
    chat::showWaves(mSoundEffect_Icons, true);
    // A text without voice has an empty key, which would otherwise match an empty key in the
    // message.
    if (soundKey.empty() || soundKey != key)
        return;
    mNewSoundRedPoint->node()->setActive(false);
    // A routine ends when its node is hidden, so the waves start only on a visible text.
    if (node()->activeInTree())
        waves.start(PlaySoundEffect());
}
