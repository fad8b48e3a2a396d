#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class ScrollView;
class Sprite;
class TextInput;
class TextureWidget;
}

// The player's talk with a game master. A line is a map of "time", "msg" and "GM"; what he has half
// written is a map of "draft".
class DialogBoxData : public CustomBehavior {
public:
    void Init(const Value& param) override;     // the lines that have waited
    void OnUpdateChat(const ValueList& lines);  // it empties their list
    void CreatChatItem(const ValueMap& line);
    void SendMsgClick();
    void ScaleClick();
    void CloseClick();

    Ref<ScrollView> chatItem_sv;
    Ref<Node> chatItemParent_tf, mMsgItem;
    Ref<TextInput> mInput;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    ValueList shown;    // its lines
    ValueList waiting;  // the main screen's list, to which they return
    int32_t itemCount = 0;
    float posY = 0;  // where the next line begins
};

// A line of that talk: the game master's on the left, the player's on the right.
class GMChatItemData : public Component {
public:
    void SetData(const ValueMap& line, int32_t index, float& y);  // moves y below itself

    Ref<Sprite> headIcon_spr, headKuang_spr, kuang_spr;
    Ref<TextureWidget> headKuang_tex;
    Ref<Label> mMsg_lbl, time_lbl;
    bool isGM = true;
    int32_t Index = 0;

private:
    void SetText(const Text& text);
    void SetTime(int32_t time);
    void SetFashionIconBg();
    void MinePos();
};
