#pragma once

#include "core/custom_behavior.h"
#include "growth/god_souls/soul_cell.h"
#include "items/cells/held/swipe.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
}
namespace godhoodsystem {
struct panelInfo_shehun;
}
class PubPowerData;

// The page 元神 with the worn souls, those in the bag, and the depot. The player moves them by a
// drag or a double tap.
class SheHunData : public CustomBehavior {
public:
    void ClickTunShiBtn();  // lets the souls in the bag devour one another
    void ClickLieHunBtn();
    void OpenDepotPanel();
    void CloseDepotPanel();
    void PageUp();
    void PageDown();
    void DragBagStart();  // a swipe turns the pages
    void DragBagEnd();
    void ShowHelpDesp();

    Ref<Node> powerParent_tf, mLeftPanel, mDepotPanel, mBagButtons, mCloseDepotBtn;
    Ref<Sprite> bgEffect_spr, mBagBg, mDepotBg;
    List<Ref<SoulCell>> mWearGodHoodList;
    Ref<Grid> bag_grid, depot_grid;
    Ref<SoulCell> mShenHunItemBlueprint;
    Ref<Label> mPageLab, label_tips;

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Soul = godSouls::Soul;

    void showAll(const Ref<godhoodsystem::panelInfo_shehun>& all);
    void answered(const Ref<godhoodsystem::panelInfo_shehun>& changes);
    void change(const Ref<godhoodsystem::panelInfo_shehun>& changes);
    void take(const Soul& place);
    std::map<int32_t, Soul>& areaOf(const Soul& place);
    void levelChanged();
    void refresh();
    void showSlots();
    void showDepot(bool isOpen);
    void turnTo(int32_t page);
    void lightFreeSlots(const Ref<SoulCell>& dragged, bool isDragged);
    void offerGuide();
    void tap(const Ref<SoulCell>& cell);
    void useIt(const Ref<SoulCell>& cell);
    void use(const Soul& soul);  // wears it, takes it off, or moves it between bag and depot
    void drop(const Ref<SoulCell>& cell, Vec3 place);
    bool dropOnCell(const Soul& dragged, const Ref<SoulCell>& cell, godSouls::Area area);
    void dropOnSlot(const Soul& dragged, const Ref<SoulCell>& slot);
    bool isBetter(const Soul& soul) const;
    bool fits(const Soul& soul, int32_t slot) const;
    bool hasUse(const Soul& soul) const;
    bool hasDepotOpen() const;
    Soul wornLike(const Soul& soul) const;

    std::map<int32_t, Soul> bag_, slots_, depot_;  // by their positions
    int32_t page_ = 0, bagSize_ = 20, depotSize_ = 30;
    bool isReady_ = false;
    DeedSlot moving_;
    Ref<PubPowerData> power_;
    Swipe swipe_;
    EffectSlot worn_{this};
};
