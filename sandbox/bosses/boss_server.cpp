/*
 * Answers the boss windows, lets players into the bosses' maps, and keeps account of fees,
 * strength and fallen bosses. A request names a system, which leads to a BossKind; the lairs of
 * that kind give the maps and monsters, and stateOf asks MonsterServer when each boss returns.
 * Each role's Hunter state holds his fatigue and the map he was told about, while paid_ and
 * fallen_ belong to the whole server. onTick compares the present with what was last known and
 * sends news of the difference. onKill first lets go of those who paid for the boss, and then
 * takes strength.
 */
#include "sandbox/bosses/boss_server.h"

#include "bosses/relay/new_boss_logic.h"
#include "bosses/secret_boss_entry.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/base/clock.h"
#include "messages/BossStateDis.h"
#include "messages/Bosswindow.h"
#include "messages/MountBoss.h"
#include "messages/SupremeBoss.h"
#include "messages/WorldBoss.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/bosses/follow_server.h"
#include "sandbox/bosses/god_energy_server.h"
#include "sandbox/bosses/shared_boss_server.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/growth/god_powers/god_power_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/map_server.h"
#include "tables/MountBossDB.h"
#include "tables/SecretBossDB.h"
#include "tables/mondefDB.h"
#include "tables/supreme_bossDB.h"

#include <fmt/format.h>

using LogicLibrary::NewBossLogic;

// Most kinds of bosses have the same messages on the wire, so those of the world bosses serve for
// them too.
using namespace WorldBoss;

namespace sandbox {

enum BossTalk { allBosses = 1, bossesOfMap, oneOfMap };

// The request's system must be one of bossKinds(), which holds for tellAll and enter because
// onOpen registers them under those names. The result refers to the entry itself, so that callers
// can compare it with lair.kind by address.
static const BossKind& kindOf(const Request& request)
{
    return *std::ranges::find(bossKinds(), request.system, &BossKind::system);
}

static bool areMountBosses(const BossKind& kind)
{
    return kind.followType == NewBossLogic::TYPE_MountBoss;
}

static bool areSupreme(const BossKind& kind)
{
    return kind.followType == NewBossLogic::TYPE_SupremeBoss;
}

static bool areShared(const BossKind& kind)
{
    return kind.followType == NewBossLogic::TYPE_CrossServerBoss;
}

void BossServer::onOpen()
{
    for (const BossKind& kind : bossKinds()) {
        // Shared bosses get no answers here. For their maps, tellMap passes the question on to
        // SharedBossServer.
        if (areShared(kind))
            continue;
        // Mount bosses are listed by type, so their request carries one and needs a handler of its
        // own.
        if (areMountBosses(kind))
            answer(kind.system, 100, &BossServer::tellMirage);
        else
            answer(kind.system, 100, &BossServer::tellAll);
        answer(kind.system, 101, &BossServer::enter);
        answer(kind.system, areMountBosses(kind) ? 103 : 200, &BossServer::tellMap,
               Request::Form::Blank);
    }
    answer("SupremeBoss", 103, &BossServer::revive);
    answer("BossStateDis", 100, &BossServer::tellFallen);
    // This request can concern other items too, so rest has to pass over whatever is no kind's
    // remedy.
    answer(Id::cReqBagUseItem, &BossServer::rest);
    part<CalendarServer>().atStart(
        eachDay, [](Session& session) { session.role->state<Hunter>().fatigue.clear(); });
}

void BossServer::onEnter(Session& session)
{
    // Forgetting the map makes the next onTick see a change, so he is told about the bosses even
    // if he comes back to the map that he left.
    session.role->state<Hunter>().map.clear();
}

// A supreme boss can ask for a title. In the local world everybody has the first one, and no other.
static constexpr int32_t titleOfAll = 1001;

// Repacks the general list, entry by entry and in the same order, so that tellAll can collect the
// supreme bosses like all others and only the answer differs.
static Ref<SupremeBoss::s_c_supremeBoss_bossInfo>
withTitles(const Msg_S2C_WorldBoss_Notify_WorldBossInfo& bosses)
{
    const auto all = make<SupremeBoss::s_c_supremeBoss_bossInfo>();
    for (const auto& told : bosses.WorldBossInfo) {
        all->bossInfo.add(make<SupremeBoss::SupremeBossInfo>());
        all->bossInfo.back()->key = told->nWorldBossID;
        all->bossInfo.back()->reliveTime = told->nReliveTime;
        all->bossInfo.back()->isRefresh = told->nIsRefresh;
    }
    all->titleList.add(titleOfAll);
    return all;
}

void BossServer::tellAll(Session& session, const Request& request)
{
    const BossKind& kind = kindOf(request);
    const auto all = make<Msg_S2C_WorldBoss_Notify_WorldBossInfo>();
    for (const Lair& lair : lairs())
        if (lair.kind == &kind)
            all->WorldBossInfo.add(stateOf(lair));
    // Only kinds with a remedy cost strength, so the others get no text for it.
    if (kind.remedy)
        all->wearyValue = strengthFor(kind, session);
    if (areSupreme(kind))
        return session.replyToWindow(kind.window, allBosses, withTitles(*all));
    session.replyToWindow(kind.window, allBosses, all);
}

// Returns whether the boss now drops twice as much. His row has the times as
// "12:00;13:00|20:00;21:00".
static bool isDoubleTime(const MountBossDB& row)
{
    const LocalTime local = Clock::local();
    // Hours and minutes are padded to two digits, so comparing the texts also compares the times:
    // "09:30" comes before "12:00".
    const Text now = fmt::format("{:02}:{:02}", local.hour, local.minute);
    // A range includes its start but not its end: with "12:00;13:00", 12:00 counts and 13:00
    // doesn't. No time fits a range whose end is smaller than its start, so the hours after
    // midnight need a range of their own.
    for (const Text& range : TableText::entries(row._double_times))
        if (const List<Text> ends = TableText::entries(range, ';'); ends[0] <= now && now < ends[1])
            return true;
    return false;
}

void BossServer::tellMirage(Session& session, const MountBoss::Msg_C2S_Get_Base_Info& wish)
{
    const auto all = make<MountBoss::Msg_S2C_MountBoss_Notify_MountBossInfo>();
    all->type = wish.type;
    // The table is asked only about lairs of mount bosses, since the ids of other kinds mean rows
    // of other tables.
    for (const Lair& lair : lairs())
        if (const Ref<MountBossDB> row =
                areMountBosses(*lair.kind) ? JsonDB::Get_MountBossDB(lair.id) : nullptr;
            row && row->_type == wish.type) {
            const Ref<sWorldBossInfo> state = stateOf(lair);
            const auto boss = make<MountBoss::sMountBossInfo>();
            boss->nMountBossID = lair.id;
            boss->nReliveTime = state->nReliveTime;
            boss->nIsRefresh = state->nIsRefresh;
            boss->nDouble = isDoubleTime(*row);
            all->MountBossInfoList.add(boss);
            // The kind is known only from a lair, so this is set again for each boss found. A type
            // without bosses leaves it unset.
            all->strWeary = strengthFor(*lair.kind, session);
        }
    session.replyToWindow(2016, allBosses, all);
}

void BossServer::enter(Session& session, const Request& request)
{
    constexpr int32_t sharedLine = 1;
    const BossKind& kind = kindOf(request);
    const int32_t wanted = request.message<Msg_C2S_WorldBoss_Notify_EnterScene>()->nWorldBossID;
    // The conditions are tested from left to right with the fee last, so nobody pays for a boss
    // whom he may not visit. A lair that fails is passed over, and the first that meets them all
    // ends the search.
    for (const Lair& lair : lairs())
        if (lair.kind == &kind && wanted == (kind.entersByMonster ? lair.monster : lair.id) &&
            !part<DungeonServer>().detains(session, lair.map, sharedLine) &&
            admits(session, lair) && paysFee(session, lair)) {
            // So that he is told of the bosses, also if he is already on their map.
            session.role->state<Hunter>().map.clear();
            part<DungeonServer>().enter(session, lair.map, sharedLine);
            // Only those who were charged are in paid_, so a hunter whose rank spared him the fee
            // isn't held. releaseHunters lets the others go when the boss falls.
            if (paid_[lair.monster].contains(session.role->id))
                part<DungeonServer>().hold(session);
            return;
        }
}

bool BossServer::admits(Session& session, const Lair& lair) const
{
    // Each row is looked up only for its own kind, and null means that its condition doesn't
    // apply. A boss with neither row is judged by MapServer alone.
    const Ref<supreme_bossDB> row =
        areSupreme(*lair.kind) ? JsonDB::Get_supreme_bossDB(lair.id) : nullptr;
    const Ref<MountBossDB> mirage =
        areMountBosses(*lair.kind) ? JsonDB::Get_MountBossDB(lair.id) : nullptr;
    const bool hasTitle = !row || row->_title_id == std::to_string(titleOfAll);
    const bool hasPower =
        !mirage || GodPowerServer::powerOf(*session.role) >= mirage->_needGodPowerValue;
    if (!hasTitle)
        session.refuse("还没有获得所需的称号");
    else if (!hasPower)
        session.refuse(Global::GetTip("G_P_S_P_1", mirage->_needGodPowerValue));
    // MapServer is asked only if title and power suffice, so its check can't add to a refusal that
    // was already given.
    return hasTitle && hasPower && part<MapServer>().admits(session, lair.map);
}

void BossServer::revive(Session& session, const SupremeBoss::c_s_supremeBoss_relive& wish)
{
    for (const auto& row : JsonDB::supreme_bossDBDict) {
        // A boss who is there has no seconds left to wait and is passed over, so nothing is taken
        // for reviving him.
        if (row.value->_boss_def_id != wish.bossDefId ||
            part<MonsterServer>().secondsToReturn(row.value->_map_id, wish.bossDefId) <= 0)
            continue;
        // Only the first pair in the row counts: the item, and how many of it one revival costs.
        const auto [item, count] = TableText::pairs(row.value->_relive_item)[0];
        constexpr int32_t diamonds = ItemType::diamonds;
        // The item is tried first, and its shop price in diamonds only if that fails. The || stops
        // at the first success, so he doesn't pay twice.
        if (take(session, item, count) ||
            take(session, diamonds, CheckFuncHelper::GetShopPrice(diamonds, item, count)))
            part<MonsterServer>().bringBack(row.value->_map_id, wish.bossDefId);
        else
            session.refuse("钻石不足");
        return;
    }
}

// Whoever comes back while the boss still lives has paid already.
bool BossServer::paysFee(Session& session, const Lair& lair)
{
    // Only secret bosses have a fee. For the others the row stays null, which lets everybody
    // through below.
    const Ref<SecretBossDB> row = std::string_view(lair.kind->system) == "SecretBoss"
                                      ? JsonDB::Get_SecretBossDB(lair.id)
                                      : nullptr;
    const int32_t vip = session.role->state<Character>().vipLevel;
    // This refers to the entry in paid_ and makes an empty one if needed, so the insert below is
    // remembered for the next visit.
    std::set<int64_t>& hunters = paid_[lair.monster];
    // The reasons to let him in free come first: no fee, already on this map, a high enough rank,
    // or paid before. The charge is thus the last resort, and the role is inserted only if it
    // succeeds. As he wasn't in the set, insert then returns true.
    return !row || session.role->state<Whereabouts>().map == lair.map ||
           VipRank(row->_vip_level).isReachedBy(vip, vip) || hunters.contains(session.role->id) ||
           (charge(session, ItemType::boundDiamonds, row->_items) &&
            hunters.insert(session.role->id).second);
}

// Lets those go who have paid for this boss: he has fallen.
void BossServer::releaseHunters(const Lair& lair)
{
    // Empties the entry and keeps the old set for the loop. Those who have paid but are elsewhere
    // lose their claim too, so everybody pays anew for the boss's next life.
    const std::set<int64_t> hunters = std::exchange(paid_[lair.monster], {});
    for (const Session* const player : server().players())
        if (hunters.contains(player->role->id) && part<DungeonServer>().isInside(*player, lair.map))
            part<DungeonServer>().release(*player);
}

void BossServer::tellMap(Session& session)
{
    const Text& map = part<MapServer>().landOf(session).map;
    const auto here = make<Msg_S2C_WorldBoss_LeadPanleInfo>();
    const BossKind* kind = nullptr;
    for (const Lair& lair : lairs())
        if (lair.map == map) {
            // The last lair found decides on the window and the strength shown, so the bosses of
            // one map are expected to be of one kind.
            kind = lair.kind;
            here->leadPanleInfo.add(stateOf(lair));
        }
    // onTick calls this for whatever map a player comes to, also for those without bosses.
    if (!kind)
        return;
    if (areShared(*kind))
        return part<SharedBossServer>().tellMap(session);
    // These maps show energy in place of strength. The test has to come before the one for a
    // remedy, which would show strength instead.
    if (map.starts_with("shenliboss"))
        here->wearyValue = GodEnergyServer::energyOf(session);
    else if (kind->remedy)
        here->wearyValue = strengthFor(*kind, session);
    session.replyToWindow(kind->window, bossesOfMap, here);
}

Ref<sWorldBossInfo> BossServer::stateOf(const Lair& lair) const
{
    const auto state = make<sWorldBossInfo>();
    state->nWorldBossID = lair.id;
    // Rounded up, so that a boss with 0.2 seconds left is told with 1 and still counts as fallen.
    // Rounding down would announce him too early.
    state->nReliveTime =
        int32_t(std::ceil(part<MonsterServer>().secondsToReturn(lair.map, lair.monster)));
    // True while the boss is away, not when he is back.
    state->nIsRefresh = state->nReliveTime > 0;
    return state;
}

// Tells the area map which bosses have fallen, and when they come back.
void BossServer::tellFallen(Session& session)
{
    const Text& map = part<MapServer>().landOf(session).map;
    const auto bosses = make<BossStateDis::MapBoss>();
    for (const Lair& lair : lairs())
        if (const Ref<sWorldBossInfo> state = stateOf(lair);
            lair.map == map && state->nReliveTime > 0) {
            bosses->listInfo.add(make<BossStateDis::BossReliveInfo>());
            bosses->listInfo.back()->strBossName = JsonDB::Get_mondefDB(lair.monster)->_name;
            bosses->listInfo.back()->nReliveTime = state->nReliveTime;
        }
    session.replyToWindow(64, 1, bosses);
}

// Tells players who have come to a map about its bosses, when their clients have loaded it, and
// again when a boss falls or comes back.
void BossServer::onTick(double seconds)
{
    constexpr double loading = 1;
    for (Session* const player : server().players()) {
        Hunter& hunter = player->role->state<Hunter>();
        const Text& here = player->role->state<Whereabouts>().map;
        if (hunter.map != here) {
            hunter.map = here;
            // The countdown begins with the next tick and ends in a single tellMap, since
            // untilTold then stays at or below 0. With ticks of 0.4 seconds, the third one after
            // the change brings the news: 0.6, 0.2, -0.2.
            hunter.untilTold = loading;
        } else if (hunter.untilTold > 0 && (hunter.untilTold -= seconds) <= 0)
            tellMap(*player);
    }
    // The players' countdowns run at every tick, but the lairs are looked at only about once a
    // second.
    if ((sinceLook_ += seconds) < 1)
        return;
    sinceLook_ = 0;
    for (const Lair& lair : lairs()) {
        const bool isThere = part<MonsterServer>().secondsToReturn(lair.map, lair.monster) <= 0;
        // fallen_ has what was known at the last look. If the two values differ, nothing has
        // changed: the boss is there and not in the set, or away and in it.
        if (isThere != fallen_.contains(lair.monster))
            continue;
        if (isThere)
            fallen_.erase(lair.monster);
        else
            fallen_.insert(lair.monster);
        tellChange(lair);
        if (isThere)
            part<FollowServer>().tellReturn(lair);
    }
}

void BossServer::tellChange(const Lair& lair)
{
    const auto change = make<Msg_S2C_WorldBoss_SingleLeadPanleInfo>();
    change->singleleadPanleInfo = stateOf(lair);
    for (Session* const player : server().players()) {
        const bool isThere = player->role->state<Whereabouts>().map == lair.map;
        // For these kinds the whole list of the map is sent again in place of the single record.
        if (isThere && (areMountBosses(*lair.kind) || areShared(*lair.kind)))
            tellMap(*player);
        else if (isThere)
            player->replyToWindow(lair.kind->window, oneOfMap, change);
    }
}

int32_t BossServer::timesToDrop(const Session& session, const Thing& monster)
{
    const std::optional<Lair> lair = lairOf(monster.kind, session.role->state<Whereabouts>().map);
    // Monsters without a lair here, and bosses that cost no strength, drop once as usual.
    if (!lair || !lair->kind->remedy)
        return 1;
    // Such a boss costs energy, so neither the hunter's strength nor the double times matter.
    if (GodEnergyServer::costOf(*lair) > 0)
        return GodEnergyServer::hasReward(session) ? 1 : 0;
    // Without strength there are no drops, not even in the double times.
    if (strengthLeft(*lair->kind, session) < 1)
        return 0;
    return areMountBosses(*lair->kind) && isDoubleTime(*JsonDB::Get_MountBossDB(lair->id)) ? 2 : 1;
}

void BossServer::onKill(Session& session, const Thing& monster)
{
    constexpr int32_t miragesOfTheDay = 126;
    const std::optional<Lair> lair = lairOf(monster.kind, session.role->state<Whereabouts>().map);
    if (!lair)
        return;
    // Comes before the test for a remedy, so that hunters are let go whether or not the kill costs
    // strength.
    releaseHunters(*lair);
    if (!lair->kind->remedy)
        return;
    // The kill is noted for the day even if he has no strength left.
    if (areMountBosses(*lair->kind))
        part<DailyServer>().note(session, miragesOfTheDay);
    // Bosses that cost energy add no fatigue, and strength doesn't fall below 0: at a fatigue of
    // 5, a further kill changes nothing.
    if (GodEnergyServer::costOf(*lair) > 0 || strengthLeft(*lair->kind, session) < 1)
        return;
    // A new entry starts at 0, so the first kill of the day leaves a strength of 5 - 1 = 4. Kinds
    // with the same followType would share it.
    ++session.role->state<Hunter>().fatigue[lair->kind->followType];
    tellStrength(*lair->kind, session);
}

void BossServer::rest(Session& session, int32_t position, int32_t type, int32_t count)
{
    const Belongings::Item tonic = session.role->state<Belongings>().at(position);
    for (const BossKind& kind : bossKinds()) {
        // The type in the request must fit both the kind's remedy and the item that really lies at
        // this position. An empty position is passed over.
        if (kind.remedy != type || !tonic || tonic->typeId != type)
            continue;
        int32_t& fatigue = session.role->state<Hunter>().fatigue[kind.followType];
        // Each tonic restores one strength, and no more are used than he has lost: of 10 tonics at
        // a fatigue of 3, he uses 3. A count below 1 is refused like full strength.
        const int32_t used = std::min(count, fatigue);
        if (used < 1)
            return session.refuse("体力充沛，无需恢复");
        // The items go first. If they can't be subtracted, the fatigue stays as it is.
        if (!part<BelongingsServer>().subtractAt(session, position, used))
            return;
        fatigue -= used;
        tellStrength(kind, session);
    }
}

int32_t BossServer::strengthLeft(const BossKind& kind, const Session& session)
{
    return Hunter::mostStrength - session.role->state<Hunter>().fatigue[kind.followType];
}

Text BossServer::strengthFor(const BossKind& kind, const Session& session)
{
    return fmt::format("{}{}{}", strengthLeft(kind, session), areMountBosses(kind) ? ';' : '/',
                       Hunter::mostStrength);
}

void BossServer::tellStrength(const BossKind& kind, Session& session)
{
    // For mount bosses the strength travels with the list of the map, so the whole list is sent
    // again. tellMap stays silent if his map has no bosses.
    if (areMountBosses(kind))
        return tellMap(session);
    const auto fatigue = make<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>();
    fatigue->nWearyValue = strengthFor(kind, session);
    session.replyToWindow(14, 7, fatigue);
}

}
