#pragma once

#include "bosses/targets/boss_privilege_item.h"
#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace BossTarget {
struct S_C_GetPrivilegeAwardsResult;
struct S_C_PrivilegeAwardsPanel;
}

// The page 特权奖励 with the awards of the boss privilege, level by level. Only a player who has
// bought the privilege gets those of the second row.
class BossPrivilegePanelData : public BQBaseData {
public:
    void LockClick();  // buys the privilege
    void OpenClick();  // asks for the next privilege, once this one has no more to give

    Ref<ScrollView> level_sv;
    Ref<Grid> level_grid;
    Ref<ScrollBar> level_sbar;
    Ref<BossPrivilegeItemData> level_pref;

    // Beside the levels stands the next one with a great award that is still out of sight.
    Ref<Node> bigAward_go, bigFree_tf;
    Ref<Label> bigLevel_lbl;
    Ref<ScrollView> bigPay_sv;
    Ref<Grid> bigPay_grid;

    Ref<Node> lock_btn;
    Ref<Label> price_lbl;
    Ref<Sprite> lock_spr, bigLock_spr;

    Ref<Node> allGot_go;  // covers the levels when no award is left
    Ref<Node> offer_go;   // covers them when only bought awards are left
    Ref<Grid> offer_grid;
    Ref<ScrollView> offer_sv;
    Ref<Label> offerPrice_lbl;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    void Ask();
    void ShowPanel(const Ref<BossTarget::S_C_PrivilegeAwardsPanel>& told);
    void ShowClaim(const Ref<BossTarget::S_C_GetPrivilegeAwardsResult>& claim);
    void CheckLockState();
    void ShowReward();
    void ScrollToFirst();
    void CheckIfHasGetAllAward();
    void SetBigAward(int32_t level);

    PrivilegeTrack track;
    int32_t curBigPriviLevel = 0;  // 0: none yet
    PaidOffer privilege{this, &BossPrivilegePanelData::Ask};
    EffectSlot lockEffect{this}, bigLockEffect{this};
};
