/*
 * Lists the bosses whom the player can call, with the calls left for each, and makes a call free
 * or for a price. The last message is kept in told, and callsOf reads the count of one boss from
 * it. The allowance and the price come from the boss's table row and that count. A paid call
 * passes three refusals and a question before Call sends it, while a free one needs just the
 * level.
 */
#include "bosses/pages/vip_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/Bosswindow.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/bosswindowDB.h"
#include "ui/kit/questions.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

namespace {

constexpr int32_t tiers = 4;

struct Entries {
    int64_t left, most;
};

// Returns how many calls of this boss the player has left, and how many in all. The table has a
// number for each VIP tier, "0;3|1;4|2;5|3;6". If the player's tier isn't among them, there is no
// answer.
std::optional<Entries> entriesFor(const bosswindowDB& boss, int32_t used)
{
    const int32_t tier = world::self()->mVip;
    const auto pairs = TableText::pairs(boss._enter_num);
    // Position and key must agree, since the tier is used as an index. With "0;3|1;4|2;5|3;6",
    // tier 2 and one call used, the pair is 2;5, which leaves 4 of 5.
    if (pairs.size() != tiers || tier < 0 || tier >= tiers || pairs[tier]._key != tier)
        return {};
    // left falls below 0 if more calls were used than the tier has, so callers compare it with 1.
    return Entries{int64_t(pairs[tier]._value) - used, pairs[tier]._value};
}

// Returns the price of the next call. The last price in the table also holds for all later calls.
int32_t priceOf(const bosswindowDB& boss, int32_t used)
{
    const List<int32_t> prices = TableText::numbers(boss._goumai);
    // Prices 10, 20 and 30 give 10 for no call used, 20 for one, and 30 for two or more. An empty
    // list gives 0, which FreshPanel takes as no price to show.
    return prices.empty() ? 0 : prices[std::clamp(used, 0, prices.size() - 1)];
}

// Returns the words that say how many calls the three tiers have, from "0;0|1;1|2;2|3;3".
Text callsByTier(const bosswindowDB& boss)
{
    int32_t calls[3] = {}, count = 0;
    for (const DBVector2& tier : TableText::pairs(boss._display_pos))
        if (tier._key != 0 && count < 3)
            calls[count++] = tier._value;
    return Global::GetTip("TIP_BOSSWINDOW_VIPBOSSDES", calls[0], calls[1], calls[2]);
}

}

const BossPanelData::Kind& VIPBossPanelData::kind() const
{
    static constexpr Kind kind{.system = "bosswindow", .isOneList = true, .list = "5000"};
    return kind;
}

void VIPBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    // Hides the price with its surroundings until FreshPanel knows that one is due.
    label_VipDeleNum_lbl->node()->parent()->setActive(false);
    listen(NewBossLogic::VIP_Boss_Data, &VIPBossPanelData::UpdateVIPBossData);
}

void VIPBossPanelData::UpdateVIPBossData(const Ref<Bosswindow::S_C_VipBoss_List>& news)
{
    constexpr int32_t isCalling = 1;
    // Must precede showBosses, because FreshPanel looks up the chosen boss's calls in told.
    told = news;
    label_VipCanCallNum_lbl->setText(Global::GetTip("TIP_BOSSWINDOW_VIPBOSSCANCALLNUM",
                                                    int64_t(news->nMaxCount) - news->nCount));
    const List<Ref<FieldBoss>> bosses;
    for (const auto& info : news->list) {
        const Ref<bosswindowDB> row = JsonDB::Get_bosswindowDB(info->nBossID);
        if (!row)
            continue;
        // A player without any calls sees what the tiers offer. The label is shared, so the last
        // row that fits sets its text.
        if (news->nMaxCount == 0 && TableText::pairs(row->_display_pos).size() == tiers)
            label_VipCallNum_lbl->setText(callsByTier(*row));
        const Ref<FieldBoss> boss = bossOfWindow(*row);
        boss->state = FieldBoss::Alive;
        // 0 is a level that each player has, and the maximum one that nobody reaches. So the
        // server's flag alone decides whether the boss calls for him.
        boss->callingLevel = info->nRedPoint == isCalling ? 0 : std::numeric_limits<int32_t>::max();
        const auto entries = entriesFor(*row, info->nCount);
        // With an empty remark the row would say that the boss is there.
        boss->remark = entries ? Global::GetTip("BOSS_NUM", entries->left, entries->most) : " ";
        bosses.add(boss);
    }
    showBosses(bosses);
}

// Here nBossID is the row's id, not a monster. Returns null for a boss missing from the last
// message; told itself must be set.
Ref<Bosswindow::VipBossInfo> VIPBossPanelData::callsOf(int32_t boss) const
{
    const auto calls =
        std::ranges::find(told->list.view(), boss, &Bosswindow::VipBossInfo::nBossID);
    return calls == told->list.view().end() ? nullptr : *calls;
}

void VIPBossPanelData::FreshPanel()
{
    BossPanelData::FreshPanel();
    const Ref<bosswindowDB> row = JsonDB::Get_bosswindowDB(chosen()->id);
    // The chosen boss was built from told's list, so his entry is there.
    const Bosswindow::VipBossInfo& calls = *callsOf(chosen()->id);
    const auto entries = entriesFor(*row, calls.nCount);
    const int32_t price = priceOf(*row, calls.nCount);
    // A price is shown if the next call costs something and the player still has one for this
    // boss.
    label_VipDeleNum_lbl->node()->parent()->setActive(calls.bNeedCost && price > 0 && entries &&
                                                      entries->left >= 1);
    label_VipDeleNum_lbl->setText(std::to_string(price));
}

void VIPBossPanelData::enter(const FieldBoss& boss)
{
    const Ref<bosswindowDB> row = JsonDB::Get_bosswindowDB(boss.id);
    const Bosswindow::VipBossInfo& calls = *callsOf(boss.id);
    const auto entries = entriesFor(*row, calls.nCount);
    if (world::self()->mLevel < boss.level)
        return Global::Alert("TIP_VIPBOSS_INSUFFICIENTLEVEL", true,
                             Global::GetTotalLevelString(boss.level));
    // A free call skips both limits and the question.
    if (!calls.bNeedCost)
        return Call(boss.id);
    // This limit spans all bosses; the next one is the boss's own for the player's tier.
    if (told->nCount >= told->nMaxCount)
        return Global::Alert("TIP_BOSSWINDOW_VIPNOCALL", true);
    if (!entries || entries->left < 1)
        return Global::Alert("TIP_BOSSWINDOW_SINGLEVIPNOCALL", true);
    // Reads the count afresh from told, so the price follows news that came since the click. If
    // the boss has gone from the list, there is no question.
    const auto question = [this, row]() -> std::optional<Question> {
        const auto now = callsOf(row->_id);
        if (!now)
            return {};
        const int32_t price = priceOf(*row, now->nCount);
        return Question{Global::GetTip("TIP_BOSSWINDOW_VIPBOSSBUYMSG", price), {price}};
    };
    // Copies the id, because the answer comes after enter() has returned and `boss` is just a
    // reference.
    ask(question, {this, [this, id = boss.id] { Call(id); }});
}

void VIPBossPanelData::Call(int32_t boss)
{
    const auto calls = callsOf(boss);
    // The slot belongs to the boss and his count together. A second click at the same count meets
    // the same slot, while a call that raised the count opens a new one.
    if (calls && calling[{boss, calls->nCount}].ask())
        Global::mInterClient->LuaMsg(kind().system, 200, std::to_string(boss));
}
