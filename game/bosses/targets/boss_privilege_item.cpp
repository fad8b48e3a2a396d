/*
 * Fills one level's row of a privilege track with its free and paid awards, and claims them.
 * InitData shows the awards and ends in SetState, which derives locks, marks and buttons from the
 * track and leaves two flags that the click methods check. Each kind of award has its own slot for
 * a pending claim. An answer only settles that slot, so SetState must be called again to show the
 * award as claimed.
 */
#include "bosses/targets/boss_privilege_item.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/BossTarget.h"
#include "ui/kit/award_button.h"
#include "ui/panels/ui_manager.h"

// The row has a list of its own, which must lie above the list of the levels.
void BossPrivilegeItemData::onStart()
{
    constexpr int32_t aboveTheLevels = 10;
    UIManager::ChangeInternalLayer(node(), aboveTheLevels, 0);
}

void BossPrivilegeItemData::InitData(const PrivilegeTrack& track, int32_t level)
{
    // Must be set before SetState runs, which asks the track about this level.
    privilegeLevel = level;
    level_lbl->setText(Global::GetTip("P&B_P_I&1", level));
    const Rewards free = track.awards(PrivilegeTrack::Free, level);
    // Hidden first, so that a row filled again for a level without a free award doesn't keep the
    // old icon.
    hideItem(freeAward_tf);
    if (!free.entries.empty())
        showItem(freeAward_tf, free.entries[0].typeId, free.entries[0].count,
                 PrivilegeTrack::showSkill);
    const Ref<ScrollView> levels = node()->above<ScrollView>();
    // A level without awards still passes an empty set, so the grid is given its new content in
    // that case too.
    showRewards(pay_grid,
                track.hasAwards(level) ? track.awards(PrivilegeTrack::Paid, level) : Rewards(),
                [&](ItemParam& icon) {
                    PrivilegeTrack::showSkill(icon);
                    icon.secondScrollView = levels;
                });
    pay_sv->resetPosition();
    SetState(track);
}

// Shows what can be claimed, and a lock before what the player hasn't reached or bought.
void BossPrivilegeItemData::SetState(const PrivilegeTrack& track)
{
    // Whether the award is open is asked first, so a closed one counts as NotYet whatever
    // isClaimed would say.
    const auto stateOf = [&](PrivilegeTrack::Kind kind, bool isOpen) {
        return !isOpen                                 ? Award::NotYet
               : track.isClaimed(kind, privilegeLevel) ? Award::Claimed
                                                       : Award::ToClaim;
    };
    const bool isReached = track.isReached(privilegeLevel);
    // The paid side needs both the level and the purchase. A player who has reached the level
    // without buying can claim the free award, while the paid one stays masked.
    const bool isPaidOpen = isReached && track.isBought();
    const Award free = stateOf(PrivilegeTrack::Free, isReached);
    const Award paid = stateOf(PrivilegeTrack::Paid, isPaidOpen);
    canGetFreeAward = free == Award::ToClaim;
    canGetPayAward = paid == Award::ToClaim;
    showAward({free_btn, freeRed_go, freeGot_go}, free);
    showAward({pay_btn, payRed_go, payGot_go}, paid);
    // Set after showAward, so these lines have the last word: a button is active only while its
    // award can be claimed.
    free_btn->setActive(canGetFreeAward);
    pay_btn->setActive(canGetPayAward);
    freeMask_go->setActive(!isReached);
    payMask_go->setActive(!isPaidOpen);
}

void BossPrivilegeItemData::GetNormalAwardClick()
{
    if (canGetFreeAward)
        claim(PrivilegeTrack::Free);
}

void BossPrivilegeItemData::GetSpecialAwardClick()
{
    if (canGetPayAward)
        claim(PrivilegeTrack::Paid);
}

void BossPrivilegeItemData::claimAnswered(PrivilegeTrack::Kind kind)
{
    // The caller must name the kind, since a free and a paid claim may be pending side by side.
    claiming[kind].answered();
}

void BossPrivilegeItemData::claim(PrivilegeTrack::Kind kind)
{
    // Stops a second request for the same kind while the slot refuses; the other kind isn't held
    // back.
    if (!claiming[kind].ask())
        return;
    const auto request = make<BossTarget::C_S_GetPrivilegeAwards>();
    // The kind is both the index into `claiming` and the number sent, so its values can't be
    // changed for one use alone.
    request->nAwardsType = kind;
    request->nLevel = privilegeLevel;
    Global::SendLuaMsg("BossTarget", 101, request);
}
