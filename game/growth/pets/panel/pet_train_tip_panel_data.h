#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

struct ChangedItem;

// Asks whether to train a pet ten times, or with all the food that the player has. Scripts open it.
// The parameter has the "petID", the "consumeItemID", the "consumeItemNum" of one training, and a
// "tipParam" for the size.
class PetTrainTipPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void LButtonClick();  // trains ten times
    void RButtonClick();  // trains with all food
    void Close();

    Ref<Node> bgParent_tf, left_btn, right_btn;
    Ref<Sprite> clip_spr;
    Ref<Label> content_lbl;

protected:
    void onCreate() override;

private:
    void SetBGAndPos(int32_t width, int32_t height, Pivot pivot);
    void showContent();
    void Process_Item_Change(const ChangedItem& change);

    int32_t petID = 0, consumeItemID = 0, consumeItemNum = 0;
};
