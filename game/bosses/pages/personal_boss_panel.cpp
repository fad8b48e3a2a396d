/*
 * Lists the bosses of the player's own dungeons with their remaining entries, and lets him enter
 * one or sweep them. The last message is kept in told, and copyOf finds a boss's counts there by
 * his monster. Whether a boss can be fought is worked out anew from these counts and the player's
 * level, for the choice of the usual boss as well as for the total. Sweeping goes through a chain
 * of conditions before its panel opens.
 */
#include "bosses/pages/personal_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "dungeons/experience/pub_sweep_panel_data.h"
#include "messages/Bosswindow.h"
#include "protocol/records/character.h"
#include "tables/bosswindowDB.h"
#include "world/map/current_map.h"

using LogicLibrary::ExperiencePanelLogic;
using LogicLibrary::NewBossLogic;

static constexpr int32_t onlyLayer = 1;

// The message names monsters, but the table is keyed by row, hence the search. Rows outside 7000
// to 7999 are passed over even if they have the same monster.
static Ref<bosswindowDB> rowOfMonster(int32_t monster)
{
    constexpr int32_t firstRow = 7000, lastRow = 7999;
    for (const auto& row : JsonDB::bosswindowDBDict)
        if (row.value->_mondefId == monster && isWithin(row.key, firstRow, lastRow))
            return row.value;
    return nullptr;
}

static int64_t entriesLeft(const Bosswindow::BossCopyInfo& copy)
{
    // Widened before the subtraction, so that it can't overflow.
    return int64_t(copy.nEnterCountSum) - copy.nEnterCount;
}

const BossPanelData::Kind& PersonalBossPanelData::kind() const
{
    static constexpr Kind kind{.system = "bosswindow",
                               .guide = GuideIdentify::GuideBossPersonInRight,
                               .enterStep = GuideIdentify::GuideBossPersionInChallenge,
                               .guidePanel = GuideIdentify::GuidePanelBossPersion,
                               .isOneList = true,
                               .list = "7000"};
    return kind;
}

void PersonalBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    listen(NewBossLogic::Personal_Boss_Data, &PersonalBossPanelData::UpdatePersonalBossData);
}

void PersonalBossPanelData::UpdatePersonalBossData(
    const Ref<Bosswindow::S_C_Private_Boss_List>& news)
{
    // Must come before showBosses, since usualBoss looks up the entries in told.
    told = news;
    const List<Ref<FieldBoss>> bosses;
    for (const auto& copy : news->list) {
        const Ref<bosswindowDB> row = rowOfMonster(copy->nBossID);
        if (!row)
            continue;
        const Ref<FieldBoss> boss = bossOfWindow(*row);
        boss->state = FieldBoss::Alive;
        // With 5 entries in all and 2 used, the remark gets 3 and 5.
        boss->remark = Global::GetTip("BOSS_NUM", entriesLeft(*copy), copy->nEnterCountSum);
        // No player reaches this level, so a boss without entries left doesn't call for him.
        if (entriesLeft(*copy) < 1)
            boss->callingLevel = std::numeric_limits<int32_t>::max();
        bosses.add(boss);
    }
    showBosses(bosses);
}

// Needs told to be set and to hold the boss's monster, because the result of the search is used
// untested. Bosses made by UpdatePersonalBossData meet this, as they come from the same list.
const Bosswindow::BossCopyInfo& PersonalBossPanelData::copyOf(const FieldBoss& boss) const
{
    return **std::ranges::find_if(told->list.view(),
                                  [&](const auto& copy) { return copy->nBossID == boss.monster; });
}

bool PersonalBossPanelData::canFight(const FieldBoss& boss) const
{
    return entriesLeft(copyOf(boss)) > 0 && world::self()->mLevel >= boss.level;
}

// Takes the first boss who can be fought now, or else the first of the layer. The layer must not
// be empty.
Ref<FieldBoss> PersonalBossPanelData::usualBoss(const List<Ref<FieldBoss>>& ofLayer) const
{
    for (const Ref<FieldBoss>& boss : ofLayer)
        if (canFight(*boss))
            return boss;
    return ofLayer.front();
}

int64_t PersonalBossPanelData::entriesInTotal() const
{
    int64_t sum = 0;
    // With 2 and 3 entries left for bosses within his level and 4 for one above it, the sum is 5.
    for (const Ref<FieldBoss>& boss : allBosses())
        if (canFight(*boss))
            sum += entriesLeft(copyOf(*boss));
    return sum;
}

void PersonalBossPanelData::enter(const FieldBoss& boss)
{
    if (entering.ask())
        ExperiencePanelLogic::EnterCopy(copyOf(boss).nCopyTypeID, onlyLayer);
}

void PersonalBossPanelData::ClickOneKey()
{
    // The limit holds a level and a VIP tier: "80;2" asks for level 80 and tier 2. Before the
    // first news the list is empty, and the click does nothing.
    const auto limits = told ? TableText::numbers(told->sweepLimit, ';') : List<int32_t>();
    if (limits.size() != 2)
        return;
    if (const int32_t level = limits[0]; world::self()->mLevel < level)
        return Global::Alert("TIP_BOSSWINDOW_PERSONE_PLAYERLEVELTIP", true, level);
    if (const int32_t tier = limits[1]; world::self()->mVip < tier)
        return Global::Alert("TIP_BOSSWINDOW_PERSONE_VIPLEVELTIP", true,
                             Global::GetVipName(tier, false));
    if (TableText::entries(told->sweepParam).size() != 2)
        return;
    // told is set here, or the limits above would have been empty. entriesInTotal relies on that.
    if (entriesInTotal() < 1)
        return Global::Alert("TIP_BOSSWINDOW_PERSONE_NOT_SWEEP", true);
    if (chosen())
        ShowSweepPanel();
}

void PersonalBossPanelData::ShowSweepPanel()
{
    constexpr int32_t sweptToday = 0;
    // Made at the first use and kept; later calls just fill it again.
    if (!mSweepPanel)
        mSweepPanel =
            Global::AddWidget<PubSweepPanelData>(sweepPanelTrans_tf, pubSweepPanel_pref->node());
    // The awards and the configuration are those of the chosen boss's dungeon, while the tip
    // counts the entries of all bosses he may fight.
    const int32_t type = copyOf(*chosen()).nCopyTypeID;
    mSweepPanel->CommonInit(type, onlyLayer, sweptToday, sweepPanelTrans_tf,
                            ExperiencePanelLogic::GetSweepAwardList(type, onlyLayer, sweptToday),
                            ExperiencePanelLogic::GetCommonCopyConfigDb(type, onlyLayer),
                            Global::GetTip("TIP_BOSSWINDOW_SWEEPTIP", entriesInTotal()));
}
