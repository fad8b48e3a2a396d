#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

namespace MarrySystem {
struct S_C_MarrySeekingResult;
}

// Writes the player's notice for the marriage hall, and pays for it.
class MarryEditNoticePanelData : public CustomBehavior {
public:
    void OnInputChange();
    void GoldClick();
    void DiamondClick();
    void UpdateEditNoticeStatus(const Ref<MarrySystem::S_C_MarrySeekingResult>& result);
    void Close();

    Ref<TextInput> editorInput;
    int32_t characterLimit = 0;  // not set in the input, which would cut the text without a notice
    Ref<Label> fontNum_lbl, goldNum_lbl, diamondNum_lbl;
    Ref<Sprite> gold_spr, diamond_spr;

protected:
    void onCreate() override;

private:
    void post(int32_t moneyType);

    DeedSlot posting;
    bool hasPosted = false;
};
