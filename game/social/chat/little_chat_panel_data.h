#pragma once

#include "engine/names.h"

// The chat box of the main screen.
class LittleChatPanelData : public Component {
public:
    void OpenChatPanel();
    void OnClickTokenFuLiBtn();

    static inline Ref<LittleChatPanelData> Instance;

    Ref<Node> ChatButton;     // the box itself
    Ref<Node> hornHolder;     // of the horn's strip; without one, this node
    Ref<Node> NPCTalkButton;  // while one stands near
    Ref<Node> tokenFuLi_btn;  // of the token welfare
    Ref<Node> pojie_btn;      // the function icons take it into their last group
    Ref<Node> autoUseBaseTrans, autoUseTargetTrans;

protected:
    void onCreate() override;
};
