#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/beauties/beauty.h"

namespace engine {
class Grid;
}
namespace BeautySystem {
struct S_C_reqBeautyMsg;
}

// A present, with the experience that it gives.
class CultivateItemData : public Component {
public:
    void InitData(int32_t present, int32_t experience, int32_t beauty);

    Ref<Node> item_tf;
    Ref<Label> addNum_lbl;
    Callback<int32_t> give;
};

// The dialog where the player gives presents to a beauty, which raise her level.
class BeautyCultivatePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the beauty
    void OneKeyGiveClick();                  // gives all the presents that she likes
    void ClosePanel();

    Ref<Label> levelNum_lbl, jinduValue_lbl;
    Ref<Sprite> jindu_spr;
    Ref<Grid> itemGrid_grid;
    Ref<CultivateItemData> cultivateItem_pre;

protected:
    void onCreate() override;

private:
    void Receive_AddIntimacy(const Ref<BeautySystem::S_C_reqBeautyMsg>& result);
    void refresh();
    void giveOne(int32_t item);
    void give(int32_t item);  // 0 gives all presents

    BeautyInfo beauty;
    DeedSlot giving;
};
