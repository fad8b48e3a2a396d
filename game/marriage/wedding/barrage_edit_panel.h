#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace DanMu {
struct S_C_OpenTextArea;
struct S_C_SendDanMu;
}
namespace engine {
class Label;
class Sprite;
class TextInput;
}

// The player writes a barrage here: a plain one from time to time, or a coloured one for money.
class BarrageEditPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the id of the activity
    void OnInputChange();
    void SendBarrageClick();
    void SendColorBarrageClick();
    void UpdateEditNoticeStatus(const Ref<DanMu::S_C_SendDanMu>& result);
    void UpdateEditNoticeTime(const Ref<DanMu::S_C_OpenTextArea>& wait);
    void Close();

    Ref<TextInput> editorInput;
    int32_t characterLimit = 0;  // not set in the input, which would cut the text without a notice
    Ref<Label> fontNum_lbl, sendBarrageTime_lbl, diamondNum_lbl;
    Ref<Sprite> money_spr;
    Ref<Node> sendBarrage_btn, sendColorBarrage_btn;
    bool isDisableSend = true;

protected:
    void onCreate() override;

private:
    void ResetInput();
    Text GetRandomText() const;
    Text textToSend() const;
    void send(const Text& text, int32_t type);
    void TimeCountdown(int32_t left);
    void disableSend(bool isDisabled);

    int32_t moneyID = 0, moneyNum = 0, activityID = 0;
    List<Text> randomTextList;
    CountdownSlot coolTime{this};
    DeedSlot sending;
    bool hasSent = false;
};
