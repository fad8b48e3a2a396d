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

// A row of the list of fates: the cards that a fate takes, and what it gives once they are spent.
class BeautyFateItemData : public Component {
public:
    void InitData(const Ref<Beauty_FateDB>& fate, bool isMet, int32_t beautyState);
    void JiHuoClick();

    Ref<Label> fateName_lbl, attrName_lbl;
    Ref<Sprite> itemBg_spr, jiHuo_btn;
    Ref<Node> yiJiHuo_go;
    Ref<Grid> itemGrid_grid;
    Callback<int32_t> activate;

private:
    int32_t id = 0;
};

// The dialog with the fates of a beauty. Those that she has met come first.
class BeautyFatePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the beauty
    void ClosePanel();

    Ref<Grid> itemGrid_grid;
    Ref<BeautyFateItemData> beautyFateItem_pre;

protected:
    void onCreate() override;

private:
    void Receive_ActivateFate(const Ref<BeautySystem::S_C_reqBeautyMsg>& result);
    void itemsChanged();
    void refresh();
    void activate(int32_t fate);

    BeautyInfo beauty;
    DeedSlot activating;
    RefreshSlot redraw{this, &BeautyFatePanelData::refresh};
};
