#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"

namespace InterMsg {
struct InterCharacter;
}

// A letter to the player. It opens and closes by itself, and each tap brings the next step at once.
class LetterPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void OnClickOpenBtn();
    void OnClickCloseBtn();
    void ClosePanel();

    Ref<Sprite> unopen_btn, openLetter_go;
    Ref<Label> countdown_lbl, title_lbl, text_lbl;
    Ref<Node> girl_tf, finger_go;
    Ref<ScrollView> text_sv;
    bool IsOpen = false;

protected:
    void onDestroy() override;

private:
    Routine OpenLetter();
    Routine CountDown();
    Routine SetTween();
    void SetText();
    void finishOpening();
    bool isSealed() const;

    Ref<InterMsg::InterCharacter> reader;
    RoutineSlot opening{this}, co{this};
};
