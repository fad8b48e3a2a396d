/*
 * Brings bosses from differently built tables and messages into one form, FieldBoss. Each
 * fieldBosses overload tells bossesOf which row lookup and which fields of its record to use;
 * bossesOf joins record and row, lets the bossOf overload for that row type fill the boss and
 * sorts the result by id. bossOfWindow works from a table row alone and so sets neither state nor
 * return time. BossFatigue is independent of this and turns a text with two numbers into a
 * coloured display.
 */
#include "bosses/field_boss.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "messages/MountBoss.h"
#include "messages/PowerBoss.h"
#include "messages/SecretBoss.h"
#include "messages/SupremeBoss.h"
#include "messages/WorldBoss.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/WorldBossDB.h"
#include "tables/bosswindowDB.h"
#include "tables/mondefDB.h"
#include "tables/powerbossDB.h"
#include "tables/supreme_bossDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

namespace {

// Without a row for the monster the title stays the boss's own name, and level and model keep
// their defaults.
void describe(FieldBoss& boss, int32_t monster)
{
    boss.monster = monster;
    boss.title = boss.name;
    if (const Ref<mondefDB> row = JsonDB::Get_mondefDB(monster)) {
        boss.title = row->_name;
        boss.level = row->_lvl;
        boss.model = BQUtil::ParseInt(row->_res_id);
    }
}

// Makes a boss from a table row. The parameters beside the row are the columns that each table
// calls by another name.
template<class Row>
Ref<FieldBoss> bossOf(const Row& row, int32_t monster, const Text& map, const Text& place,
                      const Text& drops)
{
    const auto boss = make<FieldBoss>();
    boss->id = row._id;
    boss->layer = row._level;
    boss->name = row._name;
    boss->help = row._boss_ii;
    boss->icon = row._boss_icon;
    boss->pkMark = row._pk;
    // This has to come after the name is set, because describe copies it into the title.
    describe(*boss, monster);
    boss->map = map;
    boss->place = place;
    boss->drops = drops;
    return boss;
}

// clang-format off
Ref<FieldBoss> bossOf(const WorldBossDB& row) { return bossOf(row, row._boss_id, row._mapid, row._pos, row._drop_item); }
// In this table the monster's number is in the column _bossname.
Ref<FieldBoss> bossOf(const SecretBossDB& row) { return bossOf(row, row._bossname, row._mapid, row._pos, row._drop_item); }
Ref<FieldBoss> bossOf(const powerbossDB& row) { return bossOf(row, row._boss_id, row._mapid, row._pos, row._drop_item); }
// clang-format on
Ref<FieldBoss> bossOf(const supreme_bossDB& row)
{
    const Ref<FieldBoss> boss =
        bossOf(row, row._boss_def_id, row._map_id, row._boss_pos, row._show_drop);
    boss->canBeRevived = true;
    boss->layerTip = row._layerbtn_tip;
    return boss;
}

// Returns the level from which on players get a red point for the boss: 200 for "30;200". With
// another text nobody gets one.
int32_t callingLevelOf(const MountBossDB& row)
{
    const List<int32_t> levels = TableText::numbers(row._enter_level, ';');
    // Without exactly two numbers the result is the largest int32_t, a level that no player
    // reaches.
    return levels.size() == 2 ? levels[1] : std::numeric_limits<int32_t>::max();
}

// This table calls the layer and the name by other names than the template expects, so the boss is
// filled by hand. The icon comes from the monster's row, and pkMark keeps its default.
Ref<FieldBoss> bossOf(const MountBossDB& row)
{
    const auto boss = make<FieldBoss>();
    boss->id = row._id;
    boss->layer = row._layer;
    boss->name = row._boss_name;
    describe(*boss, row._boss_id);
    boss->map = row._map_id;
    boss->place = row._pos;
    boss->drops = row._items;
    boss->help = row._boss_ii;
    boss->callingLevel = callingLevelOf(row);
    boss->killingEnergy = row._killConsumeEnergy;
    if (const Text key = "M_B_L_P_I_D_11593"; JsonDB::words_configDBDict.has(key))
        boss->presence = Global::GetTip(key);
    if (const Ref<mondefDB> monster = JsonDB::Get_mondefDB(row._boss_id))
        boss->icon = monster->_head_icon;
    return boss;
}

// The pointers to members let one function read records whose fields are named differently, and
// the type of the row follows from rowOf. A record without a table row is left out, so the result
// can be shorter than news.
template<class Record, class Row>
List<Ref<FieldBoss>> bossesOf(const List<Ref<Record>>& news, Ref<Row> (*rowOf)(int32_t),
                              int32_t Record::* id, int32_t Record::* seconds,
                              int32_t Record::* state)
{
    const List<Ref<FieldBoss>> bosses;
    for (const Ref<Record>& record : news)
        if (const Ref<Row> row = rowOf((*record).*id)) {
            const Ref<FieldBoss> boss = bossOf(*row);
            boss->state = (*record).*state;
            // The message gives the seconds that remain, but the boss keeps the moment itself: 90
            // seconds received at clock time 1000 become 1090. The list can therefore be shown
            // later without being counted down.
            boss->returnTime = Clock::realTime() + (*record).*seconds;
            bosses.add(boss);
        }
    bosses.sort([](const auto& a, const auto& b) { return a->id < b->id; });
    return bosses;
}

}

Ref<FieldBoss> bossOfWindow(const bosswindowDB& row)
{
    constexpr int32_t ofOtherServers = 2;
    const auto boss = make<FieldBoss>();
    boss->id = row._id;
    boss->monster = row._mondefId;
    boss->layer = 1;
    boss->name = boss->title = row._name;
    // The boss's own level is also the one from which on players get a red point for him.
    boss->level = boss->callingLevel = row._level;
    boss->model = row._model;
    boss->drops = row._drop_item;
    boss->help = row._boss_ii;
    boss->icon = row._boss_icon;
    // Of the values in this column just 2 is passed on; another one becomes 0.
    boss->pkMark = row._pk == ofOtherServers ? row._pk : 0;
    boss->canBeFollowed = row._attention == 1;
    return boss;
}

int32_t FieldBoss::secondsToReturn() const
{
    // A boss due at 1090 has 89.6 seconds left at 1000.4, shown as 90. Once the moment has passed
    // the result stays 0 instead of turning negative.
    return int32_t(std::lround(std::max(returnTime - Clock::realTime(), 0.0)));
}

List<Ref<FieldBoss>> fieldBosses(const List<Ref<WorldBoss::sWorldBossInfo>>& news)
{
    using Record = WorldBoss::sWorldBossInfo;
    return bossesOf(news, &JsonDB::Get_WorldBossDB, &Record::nWorldBossID, &Record::nReliveTime,
                    &Record::nIsRefresh);
}

List<Ref<FieldBoss>> fieldBosses(const List<Ref<SecretBoss::sSecretBossInfo>>& news)
{
    using Record = SecretBoss::sSecretBossInfo;
    return bossesOf(news, &JsonDB::Get_SecretBossDB, &Record::nSecretBossID, &Record::nReliveTime,
                    &Record::nIsRefresh);
}

List<Ref<FieldBoss>> fieldBosses(const List<Ref<PowerBoss::sPowerBossInfo>>& news)
{
    using Record = PowerBoss::sPowerBossInfo;
    return bossesOf(news, &JsonDB::Get_powerbossDB, &Record::nPowerBossID, &Record::nReliveTime,
                    &Record::nIsRefresh);
}

List<Ref<FieldBoss>> fieldBosses(const List<Ref<MountBoss::sMountBossInfo>>& news)
{
    using Record = MountBoss::sMountBossInfo;
    const List<Ref<FieldBoss>> bosses =
        bossesOf(news, &JsonDB::Get_MountBossDB, &Record::nMountBossID, &Record::nReliveTime,
                 &Record::nIsRefresh);
    // bossesOf has sorted the bosses and may have left some out, so their positions don't match
    // those in news and each one's record is searched by id.
    for (const Ref<FieldBoss>& boss : bosses)
        boss->hasDoubledDrops = std::ranges::any_of(news.view(), [&](const Ref<Record>& record) {
            return record->nMountBossID == boss->id && record->nDouble >= 1;
        });
    return bosses;
}

List<Ref<FieldBoss>> fieldBosses(const List<Ref<SupremeBoss::SupremeBossInfo>>& news)
{
    using Record = SupremeBoss::SupremeBossInfo;
    // In this message the number of the table row is in the field key.
    return bossesOf(news, &JsonDB::Get_supreme_bossDB, &Record::key, &Record::reliveTime,
                    &Record::isRefresh);
}

std::optional<BossFatigue> BossFatigue::from(const Text& wearyValue, char separator)
{
    // Fewer than two parts give no value, and parts after the second are ignored: "3;5;9" split at
    // ';' means 3 left of 5.
    const List<Text> parts = TableText::entries(wearyValue, separator);
    if (parts.size() < 2)
        return {};
    return BossFatigue{BQUtil::ParseInt(parts[0]), BQUtil::ParseInt(parts[1])};
}

Text BossFatigue::inColour() const
{
    // The mark [-] ends the colour after the first number, so the slash and the maximum are drawn
    // in the label's usual colour.
    return fmt::format("{}{}[-]/{}", ColorFormatHelper::GetEnoughColorHex(left > 0), left, most);
}
