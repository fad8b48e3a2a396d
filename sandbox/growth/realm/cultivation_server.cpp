/*
 * Turns the runs of daily activities into essence, and essence into levels and realms. The essence
 * of the current day is computed from the day's counts whenever it is needed; endDay moves it into
 * the stored total and notes the runs left over, which find sells back. Rising adds to what is
 * spent instead of lowering what was found. The client gets the whole state from show, and the
 * realm alone from describe.
 */
#include "sandbox/growth/realm/cultivation_server.h"

#include "config/json_db.h"
#include "growth/realm/realm_panel_data.h"
#include "messages/Realm.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/world/map_server.h"
#include "tables/realmDB.h"
#include "tables/realm_base_infoDB.h"
#include "tables/zhenyuanDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

static constexpr int32_t realmWindow = 2005;

// Null if the table has no row for the level, so callers must check the result.
static Ref<realmDB> levelOf(const Role& role)
{
    return JsonDB::realmDBDict.get(role.state<Cultivation>().level);
}

// Runs beyond the source's daily limit bring nothing: 12 runs with a limit of 10 count as 10.
static int32_t runsOf(const Role& role, const zhenyuanDB& source)
{
    const auto& done = role.state<DailyServer::Day>().done;
    const auto runs = done.find(source._taskid);
    return runs == done.end() ? 0 : std::min(runs->second, source._times);
}

// Has to be called after a change of level, since the stored power does not follow by itself.
// Without a row for the level, the old power stays.
static void enterRealmPower(const Role& role)
{
    if (const Ref<realmDB> level = levelOf(role))
        role.state<FeaturePowers>().byFeature["realm"] =
            Attributes(RealmPanelData::attributesOf(*level)).fightPower();
}

void CultivationServer::onOpen()
{
    answer("Realm", 100, &CultivationServer::show, Request::Form::Blank);
    answer("Realm", 101, &CultivationServer::rise, Request::Form::Blank);
    answer("Realm", 102, &CultivationServer::find);
    part<CalendarServer>().atEnd(eachDay, [](Session& session) { endDay(session); });
}

// Replaces the whole state, so earlier progress of the role is lost.
void CultivationServer::makeVeteran(Role& role)
{
    role.state<Cultivation>() = {.level = 9, .found = 90, .missed = {{102, 6}, {103, 2}}};
    enterRealmPower(role);
}

void CultivationServer::onEnter(Session& session)
{
    session.sendMessages(describe(*session.role));
}

// The player keeps the essence of the old day, and can buy back what he has missed of it.
void CultivationServer::endDay(Session& session)
{
    Cultivation& own = session.role->state<Cultivation>();
    // Must run while the counts of the old day are still there. From then on essence no longer
    // sees those runs, and found stands in for them.
    for (const auto& [task, source, _] : JsonDB::zhenyuanDBDict) {
        const int32_t runs = runsOf(*session.role, *source);
        own.found += runs * source->_getnum;
        // Assigned, not added, so runs that were not bought back lapse after a day. With a limit
        // of 10 and 7 runs done, 3 are missed.
        own.missed[task] = source->_times - runs;
    }
}

int32_t CultivationServer::realmOf(const Role& role)
{
    const Ref<realmDB> level = levelOf(role);
    return level ? level->_realm_id : 0;
}

Bytes CultivationServer::describe(const Role& role)
{
    return message(Id::S_C_Ntfy_Realm_Info, role.object(), realmOf(role));
}

// What was found and not yet spent, plus the runs of today. With 120 found, 110 spent and no runs
// today, 10 remain.
int32_t CultivationServer::essence(const Role& role)
{
    const Cultivation& own = role.state<Cultivation>();
    int32_t sum = own.found - own.spent;
    for (const auto& [task, source, _] : JsonDB::zhenyuanDBDict)
        sum += runsOf(role, *source) * source->_getnum;
    return sum;
}

// False at the highest level, which has no next row. Having exactly the needed essence is enough.
bool CultivationServer::canRise(const Role& role)
{
    const auto next = JsonDB::realmDBDict.get(role.state<Cultivation>().level + 1);
    return next && essence(role) >= next->_number;
}

// The map also holds sources with zero missed runs, so its being non-empty would not do as a test.
bool CultivationServer::hasWork(const Role& role)
{
    return canRise(role) || std::ranges::any_of(role.state<Cultivation>().missed,
                                                [](const auto& runs) { return runs.second > 0; });
}

Ref<Realm::sRealmInfo> CultivationServer::stateOf(const Role& role)
{
    const auto info = make<Realm::sRealmInfo>();
    info->nCfgId = role.state<Cultivation>().level;
    info->nZhenYuanNum = essence(role);
    return info;
}

void CultivationServer::show(Session& session)
{
    const Role& role = *session.role;
    const auto all = make<Realm::Msg_S2C_All_RealmInfo>();
    all->realmInfo = stateOf(role);
    for (const auto& [task, source, _] : JsonDB::zhenyuanDBDict) {
        all->zhenYuanList.add(make<Realm::sGetZhenYuanInfo>());
        all->zhenYuanList.back()->nZhenYuanId = task;
        all->zhenYuanList.back()->nZhenYuanGetTimes = runsOf(role, *source);
        // The lookup enters a zero for a source that has no entry yet.
        all->zhenYuanList.back()->nCanFindNum = role.state<Cultivation>().missed[task];
    }
    session.replyToWindow(realmWindow, 1, all);
}

// A player who enters a new realm gets its gift, and all see the realm over his head.
void CultivationServer::rise(Session& session)
{
    const Role& role = *session.role;
    if (!canRise(role))
        return session.refuse("真元不足");
    Cultivation& own = role.state<Cultivation>();
    // The old row has to be fetched before the level is incremented; the two initializers run in
    // this order. The next row exists because canRise has found it.
    const Ref<realmDB> left = levelOf(role), next = JsonDB::Get_realmDB(++own.level);
    own.spent += next->_number;
    // The power must be up to date before the attributes are told.
    enterRealmPower(role);
    part<CharacterServer>().tellAttributes(session);
    // A level without a row counts as outside any realm, so the first realm brings its gift too.
    if (!left || left->_realm_id != next->_realm_id) {
        for (const DBVector2& gift : JsonDB::Get_realm_base_infoDB(next->_realm_id)->_award)
            give(session, gift._key, gift._value);
        part<MapServer>().tellAround(role.object(), describe(role));
    }
    const auto risen = make<Realm::Msg_S2C_Realm_Notify_Uplevel_Info>();
    risen->realmInfo = stateOf(role);
    session.replyToWindow(realmWindow, 2, risen);
}

void CultivationServer::find(Session& session,
                             const Realm::Msg_C2S_Real_Notify_FindZhenYuan& request)
{
    const Ref<zhenyuanDB> source = JsonDB::zhenyuanDBDict.get(request.nZhenYuanTaskID);
    Cultivation& own = session.role->state<Cultivation>();
    // An unknown source counts as zero runs and is dropped without a reply.
    const int32_t runs = source ? own.missed[source->_taskid] : 0;
    if (runs == 0)
        return;
    const Belongings& purse = session.role->state<Belongings>();
    const int64_t price = runs * source->_money;
    // Bound diamonds pay first and plain ones cover the rest: for a price of 60 with 45 bound, 15
    // plain diamonds are taken.
    const int64_t bound = std::min(purse.count(ItemType::boundDiamonds), price);
    // Plain diamonds are taken first because that step can fail. The bound share is at most what
    // the purse holds, so a refusal leaves the bound diamonds untouched.
    if (!take(session, ItemType::diamonds, price - bound))
        return session.refuse("元宝不足");
    take(session, ItemType::boundDiamonds, bound);
    // The missed runs of a source are sold together, and erasing them keeps them from being sold
    // twice.
    own.missed.erase(source->_taskid);
    own.found += runs * source->_getnum;
    show(session);
}

}
