#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

class UIMsgReceive;

// A window for a question, which scripts reach by its Instance.
class ConfirmWindow : public Component {
public:
    using OKorCancle = Callback<bool>;

    // For an empty title or caption the window shows its usual one. The events are links: the first
    // runs when the player agrees, the second when he refuses.
    void Init(const Text& text, const OKorCancle& clickbutton, const Ref<Node>& attach,
              const Text& windowTitle, const Text& enterTitle, const Text& closeTitle,
              const Text& buttonevent1 = {}, const Text& buttonevent2 = {});
    void PressOK();
    void PressCancle();

    static inline Ref<ConfirmWindow> Instance;

    Ref<Sprite> BGCollider;  // keeps touches from what lies behind
    Ref<Node> mContent;
    Ref<Label> mWindowTitleLabel, mTipsLabel, mEnterTitleLabel, mCloseTitleLabel;
    Ref<UIMsgReceive> mUiMsgReceive;
    Ref<Node> Attach;  // another node, shown as long as the window
    OKorCancle ClickButton;
    Text ButtonEvent1, ButtonEvent2;

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;

private:
    void answer(bool isOK, Text event);
};

// The parameters of ConfirmWindow::Init in one record, for scripts.
struct ConfirmWindowParam : Object {
    Text text;
    ConfirmWindow::OKorCancle clickbutton;
    Ref<Node> attach;
    Text windowTitle, enterTitle, closeTitle, buttonevent1, buttonevent2;
};
