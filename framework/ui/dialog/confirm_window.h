#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

class UIMsgReceive;

// A window for a question, which scripts reach by its Instance.
class ConfirmWindow : public Component {
public:
    using OKorCancle = Callback<bool>;

    // Empty texts are the usual ones. The events run as links that the player had clicked.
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
    Ref<Node> Attach;  // shown with it
    OKorCancle ClickButton;
    Text ButtonEvent1, ButtonEvent2;

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;

private:
    void answer(bool isOK, Text event);
};

// The same for scripts, in one record.
struct ConfirmWindowParam : Object {
    Text text;
    ConfirmWindow::OKorCancle clickbutton;
    Ref<Node> attach;
    Text windowTitle, enterTitle, closeTitle, buttonevent1, buttonevent2;
};
