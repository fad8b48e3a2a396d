#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/god_souls/soul_cell.h"

namespace engine {
class Grid;
}
namespace godhoodsystem {
struct panelInfo_liehun;
struct panelInfo_shehun;
}
struct ChangedItem;
struct WindowReply;

// The page 引魂, the hunting ground. The player finds souls here for diamonds or crystals, lets
// them devour one another, and picks them up.
class LieHunData : public CustomBehavior {
public:
    void LieHunByGold();
    void LieHunByHunJing();
    void OneKeyLieHun();  // hunts ten times in a row
    void OnStart() override;
    void OneKeySwallow();
    void OneKeyGet();
    void ShowHelpDesp();

    Ref<Grid> mItemGrid;
    Ref<SoulCell> mShenHunItemBlueprint;
    Ref<Label> tips_lbl, tip2_lbl, mBtnTipsLab;
    Ref<Label> mLieHunNeedXianYuLab, mLieHunNeedMingFuLab, mTenNeedXianYuLab;
    Ref<Node> mMaskCol, crystalRp_go, bag_spr;  // `bag_spr` is where picked souls fly to
    Ref<TextureWidget> mMingfuIcon;             // of the crystal

protected:
    void onCreate() override;
    void onStart() override;

private:
    using Soul = godSouls::Soul;

    void showGround(const Ref<godhoodsystem::panelInfo_liehun>& ground);
    void change(const Ref<godhoodsystem::panelInfo_shehun>& changes);
    void endHunt(const WindowReply& reply);
    void itemsChanged(const ChangedItem& change);
    void refresh();
    void showPrices();
    bool isActing();
    bool isPickingUp();
    bool hunt(int32_t request, int64_t diamonds);
    bool hasSouls() const;
    void tap(const Ref<SoulCell>& cell);
    void pickUp(const Soul& soul);
    void readTip(const Ref<SoulCell>& cell);
    void drop(const Ref<SoulCell>& cell, Vec3 place);
    double carryAway(const std::vector<Soul>& picked);
    Routine reveal(int32_t first);
    Routine freeMask();

    List<Soul> ground_;
    int32_t price_ = 0, crystals_ = 0, room_ = 21, priceOfTen_ = 0;
    // While `picksUp_` is true, what leaves the ground goes into the bag.
    bool isReady_ = false, picksUp_ = false;
    DeedSlot asking_;
    std::map<int32_t, DeedSlot> picking_;  // by position, so that he picks up one after another
    RoutineSlot revealing_{this}, hunting_{this}, closingUp_{this};
};
