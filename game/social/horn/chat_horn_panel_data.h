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

// Where the player writes a paid line to all servers.
// It comes back until it has gone out: a refused one can be sent again.
class ChatHornPanelData : public CustomBehavior {
public:
    void ShowBiaoQing();  // or hides the emoticons again
    void GetBiaoQingName(const Text& code);
    void ClickSendMsg();
    void SendMsg(const Text& text);
    static bool CheckIsMaxEmo(const Text& text);
    void ClosePanel();

    Ref<TextInput> mInput;
    Ref<Label> G_MoneyLab;
    Ref<Sprite> G_MoneyIcon;
    Ref<Node> G_LabaCreditPanel;  // the dialog, which makes way for
    Ref<Node> G_BiaoQingPanel;    // the emoticons
    Ref<Node> G_BiaoQingItem;
    Ref<Grid> G_BiaoQingGrid;
    bool mIsBiaoQingShow = false;

protected:
    void onCreate() override;

private:
    void InitBiaoQing();
    void forgetSent(const Ref<ChatItemParam>& line);

    Text unsent;  // the words that came back
};

namespace LogicLibrary {

// The last line to all servers, until the server has sent it back.
class HornDraft : public ModelBase {
public:
    void Init() override;

    Text words;

private:
    void forgetSent(const Ref<ChatItemParam>& line);
    void forget();
};

}
