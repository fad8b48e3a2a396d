#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "ui/panels/view_logic.h"

class FriendData;
struct FriendChatParam;

// A bubble of the private conversation: the contact's on the left, the player's on the right.
class FriendChatItemData : public BQBaseData {
public:
    void GetData(const Ref<FriendChatParam>& line, const Ref<FriendData>& panel);
    void Label_Event();
    void playSound();

    Ref<Label> mMsg;
    Ref<Sprite> mMsg_Bg, mTouXIang;
    Ref<Node> mSoundIcon;
    // The waves of a voice message, in the order in which they appear.
    List<Ref<Sprite>> mSoundEffect_Icons;
    Ref<Node> mNewSoundRedpoint;
    Ref<Sprite> mSoundTimeBg;  // the longer the recording, the wider it is
    Ref<Label> mSoundTimeLab;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class FriendChatItemLogic : public ViewLogic<FriendChatItemData> {
public:
    FriendChatItemLogic();

    void GetData(const ValueMap& filling);  // "param" is the line, "target" the panel
    void Label_Event();
    void playSound();
    Routine PlaySoundEffect();
    void StopPlaySound();

    Ref<FriendChatParam> Chatparam;
    Text soundKey;              // the key of a voice message; empty for a line of text
    int32_t playSoundTime = 0;  // seconds
    bool mPlayingSound = false;

private:
    void bind() override;
    void showWords(const Text& words);
    void showText();
    void showVoice(const Text& words);
    void turnToSpeaker();
};

}
