#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "social/player_card/person.h"

namespace engine {
class Label;
class Sprite;
class Table;
class TextureWidget;
class Widget;
}
namespace chat {
struct RedPacket;
struct Voice;
}
class ChatPanelData;
struct ChatItemParam;

// A row of the chat panel: the speaker, and a bubble with his words, his voice or his red packet.
class ChatItemData : public Component, public Listener {
public:
    // Fills the row. A row is used again for other lines.
    void GetData(const Ref<ChatPanelData>& panel, const Ref<ChatItemParam>& line);
    float height() const;
    bool IsSystemMsg() const;

    void Label_Event();
    void ClickPlayerIcon();
    void Bubble_Click();
    void playSound();
    void StopPlaySound();
    void GrabRedPacket();
    void ChangeRedPacketState();  // shows that the red packet has been opened

    Ref<Widget> bgBoxCollider_spr;  // its height is that of the row
    Ref<Node> mIcon, playerIcon, systemIcon;
    Ref<Sprite> mTouXiang, mHeadIconBg, systemBgSpr;
    Ref<Label> systemTypeLabel;
    Ref<Table> mTitleTable;
    Ref<Sprite> mType, mVipIcon, mPost;
    Ref<Label> mTypteLabel, mNameLabel;
    Ref<Sprite> mMsg_Bg;
    Ref<TextureWidget> msgBg_tex;  // shows a bubble that isn't in the atlas
    Ref<Label> mMsg;
    Ref<Node> mSoundIcon;
    List<Ref<Sprite>> mSoundEffect_Icons;
    Ref<Label> mSoundTimeLab;
    Ref<Sprite> mNewSoundRedpoint;
    Ref<Node> mRedPacket;
    Ref<Label> mRedLabel1, mRedLabel2;
    Ref<Sprite> mRedpacketStateIcon;

    Ref<ChatItemParam> mCurChatParam;
    bool isSoundMsg = false, mPlayingSound = false;
    Text soundKey;
    int32_t playSoundTime = 0, redPacketId = 0;

protected:
    void onCreate() override;

private:
    Person speaker() const;
    void SetChengHao();
    void SetTouXiang(bool isRedPacket);
    void showWords(const Text& words);
    void showVoice(const chat::Voice& voice);
    void showRedPacket(const chat::RedPacket& packet);
    void SetChatBubble(const Text& name, Vec2 corner, int width, int height);
    void SetBgBoxCollider(int height);
    static Text AddMsgLabelColor(Text text);
    Routine PlaySoundEffect();
    void markAsHeard(const Text& key);

    Ref<ChatPanelData> mTarget;
    RoutineSlot waves{this};
};

// A text after the mark of its channel.
class characterChatItemData : public BQBaseData {
public:
    void InitData(int32_t channel, const Text& text);

    Ref<Sprite> channel_spr;
    Ref<Label> label_lbl;
};
