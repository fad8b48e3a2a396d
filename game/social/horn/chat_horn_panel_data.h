#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextInput;
}
struct ChatItemParam;

// The panel where the player writes a paid line to all servers. A line that the server has refused
// stands in it again, so that it can be sent once more.
class ChatHornPanelData : public CustomBehavior {
public:
    void ShowBiaoQing();  // shows the emoticons, or hides them again
    void GetBiaoQingName(const Text& code);
    void ClickSendMsg();
    void SendMsg(const Text& text);
    static bool CheckIsMaxEmo(const Text& text);
    void ClosePanel();

    Ref<TextInput> mInput;
    Ref<Label> G_MoneyLab;
    Ref<Sprite> G_MoneyIcon;
    Ref<Node> G_LabaCreditPanel;  // the dialog, which moves up for the emoticons
    Ref<Node> G_BiaoQingPanel;    // the emoticons
    Ref<Node> G_BiaoQingItem;
    Ref<Grid> G_BiaoQingGrid;
    bool mIsBiaoQingShow = false;

protected:
    void onCreate() override;

private:
    void InitBiaoQing();
    void forgetSent(const Ref<ChatItemParam>& line);

    Text unsent;  // the line that hasn't gone out, with which the input began
};

namespace LogicLibrary {

// Keeps the last line to all servers until the server has sent it back.
class HornDraft : public ModelBase {
public:
    void Init() override;

    Text words;

private:
    void forgetSent(const Ref<ChatItemParam>& line);
    void forget();
};

}
