/*
 * Shows what each level of the boss privilege gives and which awards are claimed. A full reply
 * replaces the track, and the lock, the rows and the covers are then drawn from it. The result of
 * a claim changes one level of the same track and refreshes that level's row. Meanwhile onFrame
 * compares the places of the rows to choose the great award shown beside them.
 */
#include "bosses/targets/boss_privilege_panel.h"

#include "boot/sdk/game_sdk_manager.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "messages/BossTarget.h"
#include "net/inter_client.h"
#include "tables/BossTargetPrivilegeDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using BossTarget::S_C_GetPrivilegeAwardsResult;
using BossTarget::S_C_PrivilegeAwardsPanel;

static constexpr int32_t targetWindow = 1009;

void BossPrivilegePanelData::onCreate()
{
    constexpr int32_t rechargeWindow = 65;
    listen(targetWindow, 1, &BossPrivilegePanelData::ShowPanel);
    listen(targetWindow, 2, &BossPrivilegePanelData::ShowClaim);
    // A message of this other window makes the page ask for everything again, so the lock and the
    // awards follow what the server then says.
    listen(rechargeWindow, 1, &BossPrivilegePanelData::Ask);
    // Nothing is known before the first reply, so these parts stay hidden until the track decides
    // about them.
    for (const auto& part : {bigAward_go, allGot_go, offer_go, lock_btn})
        part->setActive(false);
}

void BossPrivilegePanelData::onStart()
{
    constexpr int32_t aboveTheLevels = 80;
    for (const Ref<Node>& overlay : {allGot_go, offer_go})
        UIManager::ChangeInternalLayer(overlay, aboveTheLevels, 0);
    Ask();
    lockEffect.show("teqjies_effect", lock_spr);
    bigLockEffect.show("tequan_effect", bigLock_spr);
}

void BossPrivilegePanelData::Ask()
{
    Global::mInterClient->LuaMsg("BossTarget", 100, "");
}

void BossPrivilegePanelData::ShowPanel(const Ref<S_C_PrivilegeAwardsPanel>& told)
{
    track = PrivilegeTrack(told);
    // Forgetting the level makes SetBigAward fill the great award again even if its level stays
    // the same, since the new track may hold other awards for it.
    curBigPriviLevel = 0;
    CheckLockState();
    ShowReward();
    CheckIfHasGetAllAward();
}

void BossPrivilegePanelData::ShowClaim(const Ref<S_C_GetPrivilegeAwardsResult>& claim)
{
    // Levels count from 1. A result for a level that the track doesn't have is dropped before it
    // can reach setClaimed.
    if (claim->nLevel < 1 || claim->nLevel > track.levels())
        return;
    const auto kind =
        claim->nAwardsType == PrivilegeTrack::Free ? PrivilegeTrack::Free : PrivilegeTrack::Paid;
    track.setClaimed(kind, claim->nLevel, claim->nState != 0);
    for (const auto& row : shownRows<BossPrivilegeItemData>(level_grid))
        if (row->level() == claim->nLevel) {
            // The row hears of the answer even if nState is 0, which leaves the award unclaimed in
            // the track.
            row->claimAnswered(kind);
            row->SetState(track);
        }
    CheckIfHasGetAllAward();
}

void BossPrivilegePanelData::CheckLockState()
{
    for (const Ref<Node>& part : {lock_btn, lock_spr->node(), bigLock_spr->node()})
        part->setActive(!track.isBought());
    // The offer gets 0 when there is nothing to buy: the track has no table row, or the privilege
    // is already bought.
    privilege.show(track.row() && !track.isBought() ? track.row()->_nRechargeType : 0);
    if (!track.row())
        return price_lbl->setText({});
    const Text price = GameSdkManager::_instance()->GetAmountShow(track.row()->_price);
    price_lbl->setText(track.isBought() ? Global::GetTip("P&B_P_T_P&7") : price);
    offerPrice_lbl->setText(Global::GetTip("P&B_P_P&5", price));
}

void BossPrivilegePanelData::LockClick()
{
    privilege.pay();
}

void BossPrivilegePanelData::ShowReward()
{
    List<int32_t> levels;
    for (int32_t level = 1; level <= track.levels(); ++level)
        levels.add(level);
    // The rows are made five per frame, so the scroll has to wait for the last of them:
    // ScrollToFirst can only find a row that exists.
    showRows(level_grid, level_pref, levels,
             [this](BossPrivilegeItemData& row, int32_t level) { row.InitData(track, level); },
             {.perFrame = 5, .done = {this, &BossPrivilegePanelData::ScrollToFirst}});
}

// Scrolls to the first level that still has something for the player. If he has all free awards,
// the list stays where he has left it.
void BossPrivilegePanelData::ScrollToFirst()
{
    const int32_t free = track.firstUnclaimed(PrivilegeTrack::Free);
    const int32_t paid = track.isBought() ? track.firstUnclaimed(PrivilegeTrack::Paid) : 0;
    // With free 7 and paid 3 the list goes to level 3. With free 0 the result is 0, which matches
    // no row because levels begin at 1.
    const int32_t first = free > 0 && paid > 0 ? std::min(free, paid) : free;
    for (const auto& row : shownRows<BossPrivilegeItemData>(level_grid))
        if (row->level() == first)
            level_sbar->setValue(Global::GetScrollBarValue(level_grid, level_sv, row->node()));
}

void BossPrivilegePanelData::CheckIfHasGetAllAward()
{
    // The count of levels is checked as well, or a track without levels could pass for one whose
    // awards are all claimed.
    const bool hasAllFree = track.levels() > 0 && track.firstUnclaimed(PrivilegeTrack::Free) == 0;
    const bool hasAllPaid = hasAllFree && track.firstUnclaimed(PrivilegeTrack::Paid) == 0;
    allGot_go->setActive(hasAllPaid);
    // A player who has bought the privilege and still has paid awards left gets neither cover, so
    // he can reach the rows and claim them.
    offer_go->setActive(hasAllFree && !hasAllPaid && !track.isBought());
    if (!offer_go->active())
        return;
    showRewards(offer_grid, track.allPaid(), PrivilegeTrack::showSkill);
    offer_sv->resetPosition();
}

void BossPrivilegePanelData::OpenClick()
{
    level_sv->resetPosition();
    Global::mInterClient->LuaMsg("BossTarget", 106, "");
}

void BossPrivilegePanelData::onFrame()
{
    if (track.levels() == 0)
        return;
    // The first level in the table's order whose row is level with the great award or to the right
    // of it wins. With "10;20;30" and row 10 scrolled past it to the left, 20 is shown. If no row
    // fits, the last great award stays.
    for (const int32_t level : TableText::numbers(track.row()->_bigAwardLevel, ';'))
        for (const auto& row : shownRows<BossPrivilegeItemData>(level_grid))
            if (row->level() == level && row->node()->position().x >= bigAward_go->position().x)
                return SetBigAward(level);
}

void BossPrivilegePanelData::SetBigAward(int32_t level)
{
    // This is called on every frame that finds a fitting row, so an unchanged level must end here,
    // or the rewards would be built anew each time.
    if (std::exchange(curBigPriviLevel, level) == level)
        return;
    bigAward_go->setActive(true);
    bigLevel_lbl->setText(Global::GetTip("P&B_P_I&1", level));
    // The loop draws nothing for a level without a free award, so the former item has to be hidden
    // first.
    hideItem(bigFree_tf);
    for (const auto& award : track.awards(PrivilegeTrack::Free, level).entries)
        showItem(bigFree_tf, award.typeId, award.count, PrivilegeTrack::showSkill);
    showRewards(bigPay_grid, track.awards(PrivilegeTrack::Paid, level), PrivilegeTrack::showSkill);
    bigPay_sv->resetPosition();
}
