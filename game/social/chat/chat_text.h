#pragma once

#include "core/events/event_bus.h"
#include "core/time/slots.h"
#include "engine/names.h"

namespace engine {
class Atlas;
class Label;
class Panel;
class Sprite;
}
class ChatText;
struct ChatItemParam;

// Runs the links that the player taps in a chat text.
class ChatEventHandler : public Component {
public:
    virtual void HadleLink(const Text& link, const Ref<ChatText>& sender) = 0;
    virtual Ref<Atlas> GetFaceAtlas() = 0;
};

// A chat line outside the chat panel, with its channel, emoticons, links and voice.
class ChatText : public Component, public Listener {
public:
    enum class Type { Trumpt, LittleChat, Chat };
    struct InitDataParam : Object {
        Ref<ChatItemParam> param;
        Ref<ChatEventHandler> handler;
        int32_t type = 0;  // the channel
        Text text;
        bool right = false, showVIP = false;
    };

    // chat_text.cpp
    void init(const Ref<ChatItemParam>& param, const Ref<ChatEventHandler>& linkHandler,
              int32_t channel, const Text& text, bool right, bool showVIP);
    void RealDecodeEmo();
    virtual Routine decodeEmo();  // waits for a frame; the classes below then show the emoticons
    void Label_Click();
    void PlaySound();
    void StopPlaySound();
    // Called when the voice message with this key begins to play, here or in another view.
    void SetPlaySoundItem(const Text& key);
    // Returns the touched point in the label's own coordinates.
    static Vec2 pointerOn(const Label& label);

    // chat_text_by_hand.cpp: for scripts that lay out texts themselves, one above the other and
    // with pictures over characters.
    int32_t RealHeight() const;
    void UpdateCollider();
    void UpdateCollider2();
    void AttachChatTextTop(const Ref<ChatText>& target);
    Routine AppendAttachChatTextTop(Ref<ChatText> target);
    void LittleAttachTop(const Ref<ChatText>& target, float colliderHeight);
    void AttachPanel(const Ref<Panel>& to);
    void LittleAttachPanel(float x, float y, float colliderHeight);
    void SaveIndex(int32_t index, const Text& code);
    Text DecodeVIP(const Text& text);
    void fillEmo();
    void AfterFill();
    void Clear();

    Ref<Panel> panel;
    Ref<Label> label, mSoundTimeLab;
    Ref<Node> mSoundPlayer;
    Ref<Sprite> emoOrigin, mNewSoundRedPoint, mVIPSpr;
    List<Ref<Sprite>> mSoundEffect_Icons;
    Type type = Type::LittleChat;
    int32_t fontSize = 18;

    Ref<ChatItemParam> mSoundChatItemParam;
    Ref<InitDataParam> mInitParam;
    bool isSoundMsg = false, mIsPlaySound = false;
    Text soundKey;
    int32_t playSoundTime = 0;

protected:
    void onCreate() override;

    bool isDecoded = false;

private:
    void showVoice();
    Routine PlaySoundEffect();
    void sizeCollider(float height);
    bool buildEmoticon(int32_t character, const Text& name);

    Ref<ChatEventHandler> handler;
    RoutineSlot waves{this};

    Map<int32_t, Text> emos;  // the names of the emoticons, by the character that each covers
    Text NonEmoString;
    int32_t vipindex = -1;
    List<Ref<Node>> vipFaceSprite;
};

// A row of the chat box on the main screen.
class ChatMessageChatText : public ChatText {
public:
    Routine decodeEmo() override;
};

class TrumpetChatText : public ChatText {
public:
    Routine decodeEmo() override;
};
