#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class ScrollView;
class Sprite;
class TextInput;
class TextureWidget;
}

// The player's talk with a game master. A line is a map of "time", "msg" and "GM". A text that the
// player hasn't sent yet is a map of "draft".
class DialogBoxData : public CustomBehavior {
public:
    void Init(const Value& param) override;     // the lines that have waited for the box
    void OnUpdateChat(const ValueList& lines);  // shows the lines, and empties the list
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
    ValueList shown;    // the lines of the box
    ValueList waiting;  // the main screen's list, to which the lines return
    int32_t itemCount = 0;
    float posY = 0;  // where the next line begins
};

// A line of the talk with a game master, whose lines stand on the left and the player's on the
// right.
class GMChatItemData : public Component {
public:
    // Places the line at y, and moves y to where the next one begins.
    void SetData(const ValueMap& line, int32_t index, float& y);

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
