/*
 * Fills and runs one row of the chat panel. GetData decides whether a line is a voice message, a
 * red packet or words, sets up the speaker, and hands over to the matching show method, which
 * places the parts and sets the height of the row. Rows are used again, so whatever one line
 * changes has to be set anew for the next. Taps act on the values that GetData left behind, such
 * as soundKey and redPacketId. Lasting state, such as whether a voice was heard, is kept in the
 * ChatItemParam.
 */
#include "social/chat_panel/chat_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/string_helper.h"
#include "engine/render/graphics.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "social/chat/chat_channels.h"
#include "social/chat/chat_markup.h"
#include "social/chat/chat_message.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/red_packets/red_packet_ctrl_logic.h"
#include "social/voice/voice_bubble.h"
#include "social/voice/voice_controller.h"
#include "tables/red_packet_descDB.h"
#include "ui/emoticons/emotion_label.h"
#include "ui/kit/named_picture.h"
#include "world/map/current_map.h"

namespace {

// The x positions of a row's parts. For the player's own lines, the parts are placed from the
// right.
struct RowSide {
    // `inwards` is 1 or -1 and points from the speaker's side to the middle. Offsets are
    // multiplied by it, so one formula serves both sides.
    float head, title, bubble, words, waves, inwards;
};
constexpr RowSide ofOthers{-473, -427, -439, -400, -408, 1},
    ofOwn{-143, -202, -193, -225, -224, -1};
constexpr float headY = -90, titleY = -59, bubbleY = -63, wordsY = -73;
// The space that a player's row needs over its bubble. Rows of the system have no title line and
// add less.
constexpr int aboveBubble = 43;

const RowSide& sideOf(const ChatItemParam& line)
{
    return line.isRight ? ofOwn : ofOthers;
}

void showMark(const Ref<Sprite>& mark, const Text& sprite)
{
    // An empty name hides the mark, which may still be showing from an earlier line.
    mark->node()->setActive(!sprite.empty());
    if (sprite.empty())
        return;
    mark->setSpriteName(sprite);
    mark->fitToPixels();
}

}

void ChatItemData::onCreate()
{
    // A message with a voice's key marks it as heard in this row too, when it was played
    // elsewhere.
    listen("ChatItemData_SetPlaySoundItem", &ChatItemData::markAsHeard);
}

void ChatItemData::GetData(const Ref<ChatPanelData>& panel, const Ref<ChatItemParam>& line)
{
    mTarget = panel;
    mCurChatParam = line;
    // Only lines of players are put into one line. Those of the system keep their line breaks.
    const Text words =
        chat::forDisplay(IsSystemMsg() ? line->msg : chat::inOneLine(line->msg), IsSystemMsg());
    const std::optional<chat::Voice> voice = chat::voiceIn(words);
    // Voice goes first, and a line with a voice isn't searched for a red packet. So exactly one of
    // the three parts is shown below.
    const std::optional<chat::RedPacket> packet = voice ? std::nullopt : chat::redPacketIn(words);

    // The waves of the former line may still be moving. They are stopped before the row takes on
    // its new content.
    waves.stop();
    mPlayingSound = false;
    isSoundMsg = voice.has_value();
    soundKey.clear();
    redPacketId = 0;
    mSoundIcon->setActive(isSoundMsg);
    mRedPacket->setActive(packet.has_value());
    mMsg->node()->setActive(!voice && !packet);

    // This goes before SetTouXiang, whose reposition() arranges the title line from the marks and
    // the name set here.
    SetChengHao();
    SetTouXiang(packet.has_value());
    if (voice)
        showVoice(*voice);
    else if (packet)
        showRedPacket(*packet);
    else
        showWords(words);
}

float ChatItemData::height() const
{
    // The height is right only after GetData, since each show method ends by setting it.
    return float(bgBoxCollider_spr->height());
}

bool ChatItemData::IsSystemMsg() const
{
    return chat::isOfSystem(*mCurChatParam);
}

// The speaker.

void ChatItemData::SetChengHao()
{
    const ChatItemParam& line = *mCurChatParam;
    showMark(mVipIcon, line.vipLv > 0 ? "img_hhslVIP" + std::to_string(line.vipLv) : "");
    showMark(mPost, line.type == ChatType::TEAM ? "" : chat::titleSprite(line.title));
    mNameLabel->setText(AddMsgLabelColor(StringHelper::GetShortName(line.name)));
}

Person ChatItemData::speaker() const
{
    return Person::of(*mCurChatParam);
}

void ChatItemData::SetTouXiang(bool isRedPacket)
{
    const ChatItemParam& line = *mCurChatParam;
    const bool isSystem = IsSystemMsg();
    // A red packet from the system carries the tag of the world channel. Any other line carries
    // that of its own type.
    const chat::Channel& channel =
        chat::channel(isSystem && isRedPacket ? ChatType::WORLD : line.type);
    const Text tag = *channel.tagKey ? Global::GetTip(channel.tagKey) : "";
    mIcon->setLocalPosition({sideOf(line).head, headY});
    systemIcon->setActive(isSystem);
    playerIcon->setActive(!isSystem);
    mTitleTable->node()->setActive(!isSystem);
    if (isSystem) {
        systemBgSpr->setSpriteName(channel.tagSprite);
        // The system has no portrait, name or title, so the rest is skipped.
        return systemTypeLabel->setText(tag);
    }
    showPerson({mTouXiang, mHeadIconBg}, speaker());
    mType->node()->setActive(!tag.empty());
    mType->setSpriteName(channel.tagSprite);
    mTypteLabel->setText(tag);
    // The text is set first because its width decides that of the tag: 60 gives 76, while a short
    // text still gets 52.
    mType->setWidth(std::max(52, mTypteLabel->width() + 16));
    mTitleTable->node()->setLocalPosition({sideOf(line).title, titleY});
    // The player's own title line is held at its right end and grows to the left. The pivot has to
    // be set before reposition() uses it.
    mTitleTable->pivot = line.isRight ? Pivot::BottomRight : Pivot::BottomLeft;
    mTitleTable->reposition();
}

// What the speaker says.

void ChatItemData::showWords(const Text& words)
{
    constexpr int widestOfPlayers = 242, widthOfSystem = 320, emoticonWidth = 40;
    constexpr float emoticonScale = 0.7f;
    const ChatItemParam& line = *mCurChatParam;
    const bool isSystem = IsSystemMsg();
    // A row used before may still wrap its text. Wrapping is turned off so that width() gives the
    // natural width, and is turned on again only for text wider than 242 or from the system.
    mMsg->setOverflow(Overflow::Free);
    mMsg->setText(EmotionLabel::GetTextOutEmotion(mMsg, words, emoticonWidth, emoticonScale));
    if (isSystem || mMsg->width() > widestOfPlayers) {
        mMsg->setOverflow(Overflow::GrowHeight);
        mMsg->setWidth(isSystem ? widthOfSystem : widestOfPlayers);
    }
    // The text measured above had its emoticons taken out. Now the full words go in with their
    // colours, before ShowEmotionLabel works on the label.
    mMsg->setText(AddMsgLabelColor(words));
    EmotionLabel::ShowEmotionLabel(mMsg, false, 0, emoticonScale);
    mMsg->fitCollider();
    // Only words with an event link take taps.
    mMsg->node()->component<BoxCollider>()->setEnabled(words.find("event:") != Text::npos);

    const RowSide& side = sideOf(line);
    const int width = mMsg->width(), height = std::max(mMsg->height(), 24);
    if (isSystem) {
        mMsg->node()->setLocalPosition({side.words - 30, wordsY + 34});
        mMsg_Bg->node()->setActive(false);
        msgBg_tex->node()->setActive(false);
        // A system line has no bubble, so its row is just the text and 28 more: 52 for a single
        // line of 24.
        return SetBgBoxCollider(height + 28);
    }
    // The player's own words end at a fixed edge. A text 100 wide starts at -225 - 100 = -325.
    mMsg->node()->setLocalPosition({side.words - float(line.isRight ? width : 0), wordsY});
    SetChatBubble(Global::GetPlayerChatBubbleName(line.chatBubbleID), {side.bubble, bubbleY},
                  width + 60, height + 20);
    // The bubble is 20 higher than the text, so a text of 24 gives a row of 24 + 20 + 43 = 87.
    SetBgBoxCollider(height + 20 + aboveBubble);
}

// A longer voice message has a wider bubble.
void ChatItemData::showVoice(const chat::Voice& voice)
{
    constexpr int height = 46;
    const RowSide& side = sideOf(*mCurChatParam);
    // Five seconds give 100 + 108 = 208. The width stays at 148 up to two seconds, and at 358 from
    // thirteen on.
    const int width = std::clamp(voice.seconds * 20, 40, 250) + 108;
    // The far edge of the bubble, measured from the waves. At a width of 208 it is -439 + 208 +
    // 408 = 177 for others and -177 for the player's own lines.
    const float end = side.bubble + float(width) * side.inwards - side.waves;
    soundKey = voice.key;
    playSoundTime = voice.seconds;
    mSoundIcon->setLocalPosition({side.waves, bubbleY - height / 2});
    mSoundTimeLab->setText(std::to_string(voice.seconds) + '"');
    mSoundTimeLab->node()->setLocalPosition({end - 32 * side.inwards, 0});
    mNewSoundRedpoint->node()->setLocalPosition({end - 5 * side.inwards, height / 2 - 2});
    // The dot follows the line and not the row, so a voice once heard stays so when another row
    // shows it.
    mNewSoundRedpoint->node()->setActive(mCurChatParam->isNewSound);
    for (const Ref<Sprite>& wave : mSoundEffect_Icons)
        wave->setFlip(mCurChatParam->isRight ? Flip::Horizontal : Flip::None);
    chat::showWaves(mSoundEffect_Icons, true);
    SetChatBubble(Global::GetPlayerChatBubbleName(mCurChatParam->chatBubbleID),
                  {side.bubble, bubbleY}, width, height);
    SetBgBoxCollider(height + aboveBubble);
}

void ChatItemData::showRedPacket(const chat::RedPacket& packet)
{
    constexpr int width = 208, height = 84;
    const RowSide& side = sideOf(*mCurChatParam);
    // Without a title line above it, the bubble of the system moves up by 28.
    const float top = bubbleY + (IsSystemMsg() ? 28 : 0);
    const Ref<red_packet_descDB> row = JsonDB::Get_red_packet_descDB(packet.description);
    redPacketId = packet.id;
    // A description that isn't in the table gets a common greeting instead.
    mRedLabel1->setText(row ? row->_content : "恭喜发财");
    mRedLabel2->setText("点击领取");
    mRedpacketStateIcon->setSpriteName("chat_packet");
    mRedPacket->setLocalPosition({side.bubble + (width / 2 + 5) * side.inwards, top - height / 2});
    SetChatBubble("img_ltqp1", {side.bubble, top}, width, height);
    SetBgBoxCollider(height + (IsSystemMsg() ? 10 : aboveBubble));
    // This has to come last. SetChatBubble takes the grey away, and the sprite and label set above
    // would cover the opened state.
    if (packet.isTaken)
        ChangeRedPacketState();
}

void ChatItemData::SetChatBubble(const Text& name, Vec2 corner, int width, int height)
{
    showNamedPicture(mMsg_Bg, msgBg_tex, name);
    const bool isRight = mCurChatParam->isRight;
    // showNamedPicture has just chosen between the two pictures. The one that is active gets the
    // shape, side and size.
    Picture& bubble = mMsg_Bg->node()->active() ? static_cast<Picture&>(*mMsg_Bg) : *msgBg_tex;
    // The row may have shown an opened red packet before, which is grey.
    bubble.setGrey(false);
    bubble.setPivot(isRight ? Pivot::TopRight : Pivot::TopLeft);
    bubble.setFlip(isRight ? Flip::Horizontal : Flip::None);
    bubble.setSize(width, height);
    bubble.node()->setLocalPosition(Vec3(corner));
    bubble.fitCollider();
}

void ChatItemData::SetBgBoxCollider(int height)
{
    bgBoxCollider_spr->setHeight(height);
}

// Replaces the colours of a line. They are made for the dark chat box of the main screen, but here
// the text stands on light paper.
Text ChatItemData::AddMsgLabelColor(Text text)
{
    static constexpr std::pair<const char*, const char*> colorReplace[] = {
        {"[00FF00]", "[2a7138]"}, {"[00ff00]", "[2a7138]"}, {"[FFFFFF]", "[381414]"},
        {"[ffffff]", "[381414]"}, {"[00B1FF]", "[0264d2]"}, {"[FF8400]", "[d0600f]"},
    };
    // None of the new colours is itself in the left column, so a replaced colour isn't replaced
    // again.
    for (const auto& [oldColor, targetColor] : colorReplace)
        text = replaceAll(text, oldColor, targetColor);
    // The dark colour around the text applies where the line sets none, and again after an inner
    // "[-]". An empty text gets no tags.
    return text.empty() ? text : "[381414]" + text + "[-]";
}

// Taps on the parts of a row.

void ChatItemData::Label_Event()
{
    const Text link = mMsg->urlAt(ChatText::pointerOn(*mMsg));
    if (link.empty())
        return;
    chat::runLink(link, IsSystemMsg());
    // The tips of goods open over the chat, so the panel stays. Other links close it.
    if (mTarget && link.find("event:local_goodsTips") == Text::npos)
        mTarget->ClosePanel();
}

void ChatItemData::ClickPlayerIcon()
{
    const ChatItemParam& line = *mCurChatParam;
    UIMsgReceive& ui = *Global::uiMsgReceive;
    // The player's own portrait opens nothing, nor does a line without a name.
    if (line.name.empty() || line.isRight || line.name == world::self()->mName)
        return;
    // A tap while a card is open only closes it.
    if (const auto card = ui._PlayerAttributePanel.as<Component>(); card && card->node()->active())
        return card->node()->setActive(false);

    const ValueMap* known = world::self()->mFriends.find(line.roleid);
    // The record of a friend is cloned, since "isChat" would otherwise be written into the friends
    // list. For anyone else the contact is made from the line.
    const ValueMap player = known ? known->clone() : speaker().contact();
    player.set("isChat", true);
    ui.ShowPlayerAttribute(player);
}

void ChatItemData::Bubble_Click()
{
    if (isSoundMsg)
        playSound();
    else if (mRedPacket->active())
        GrabRedPacket();
}

void ChatItemData::playSound()
{
    markAsHeard(soundKey);
    if (!isSoundMsg)
        return;
    // A second tap stops the voice. It has been marked as heard by then.
    if (mPlayingSound)
        return StopPlaySound();
    // Whatever is playing ends before this voice is asked for.
    VoiceController::StopAudioPlayer();
    if (ChatMessage::autoPlayFrom(mCurChatParam))
        return;
    MsgDispatch::SendMsg("ChatPanel_SetNowPlayingSoundChat", Ref(this));
    MsgDispatch::SendMsg("ChatText_SetPlaySoundItem", soundKey);
    chat::askForVoice(soundKey, playSoundTime);
    // The waves run for the length given in the message, whether or not the sound has arrived.
    waves.start(PlaySoundEffect());
}

void ChatItemData::markAsHeard(const Text& key)
{
    // The message reaches rows with other lines too, so the key decides.
    if (!isSoundMsg || key != soundKey)
        return;
    mCurChatParam->isNewSound = false;
    mNewSoundRedpoint->node()->setActive(false);
}

Routine ChatItemData::PlaySoundEffect()
{
    mPlayingSound = true;
    co_await chat::animateWaves(mSoundEffect_Icons, playSoundTime);
    // A routine stopped midway doesn't get here. That is why StopPlaySound and GetData clear the
    // flag themselves.
    mPlayingSound = false;
}

void ChatItemData::StopPlaySound()
{
    mPlayingSound = false;
    waves.stop();
    VoiceController::StopAudioPlayer();
    // The animation may have stopped with some waves hidden, so they return to the state that
    // showVoice gave them.
    chat::showWaves(mSoundEffect_Icons, true);
}

void ChatItemData::GrabRedPacket()
{
    if (isSoundMsg)
        return;
    ModelManager::Get<LogicLibrary::RedPacketCtrlLogic>()->Open(redPacketId);
}

void ChatItemData::ChangeRedPacketState()
{
    mRedpacketStateIcon->setSpriteName("img_xmhb010");
    mMsg_Bg->setGrey(true);
    mRedLabel2->setText(Global::GetTip("TIP_REDPACKAGE_EMPTY"));
}

void characterChatItemData::InitData(int32_t channel, const Text& text)
{
    static constexpr const char* marks[] = {"icon_xi", "icon_shi", "icon_meng", "icon_dui",
                                            "icon_jin"};
    label_lbl->setText(text);
    // Channels count from 1. For a number outside the list the former sprite stays.
    if (channel >= 1 && channel <= std::ssize(marks))
        channel_spr->setSpriteName(marks[channel - 1]);
}
