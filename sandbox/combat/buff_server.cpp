/*
 * Keeps the running buffs in one flat list, an entry for each pair of object and buff with the
 * seconds it has left. Entries come in through add, count down in onTick and leave there, and both
 * steps tell the players around the object through MapServer. The questions about moving,
 * attacking and damage walk the list and look up the table rows each time, so they need no totals
 * that could go stale. The passive buffs stand apart: their bonus comes from the tables alone and
 * never enters the list.
 */
#include "sandbox/combat/buff_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "sandbox/world/map_server.h"
#include "tables/buff_msgDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/skilldefDB.h"

namespace sandbox {

// Returns whether a passive buff of this type raises the bonus, as its text in buffdef_descDB says.
static bool gives(int32_t type, Bonus kind)
{
    // One type may raise several bonuses, as 62 does, and one bonus may come from several types,
    // as Protection does. A type that isn't listed raises nothing.
    switch (type) {
    case 61: return kind == Bonus::Attack;
    case 62: return kind == Bonus::Attack || kind == Bonus::Health || kind == Bonus::Defence;
    case 12:
    case 63:
    case 84: return kind == Bonus::Protection;
    case 64: return kind == Bonus::Accuracy;
    case 81: return kind == Bonus::Damage;
    case 82: return kind == Bonus::Experience;
    case 83: return kind == Bonus::DamageToMonsters;
    default: return false;
    }
}

void BuffServer::onEnter(Session& session)
{
    introduce(session.role->object(), session);
}

void BuffServer::introduce(uint32_t object, Session& watcher) const
{
    for (const Lasting& lasting : buffs_)
        if (lasting.object == object)
            watcher.sendMessages(describe(lasting));
}

void BuffServer::onTick(double seconds)
{
    // The ended buffs are told while they are still in the list, and erased in a second pass. With
    // 0.3 seconds left and a tick of 0.5, an entry falls to -0.2, which describe sends as 0.
    for (Lasting& lasting : buffs_)
        if ((lasting.seconds -= seconds) <= 0)
            tell(lasting);
    std::erase_if(buffs_, [](const Lasting& lasting) { return lasting.seconds <= 0; });
}

void BuffServer::add(uint32_t object, int32_t buff)
{
    constexpr int32_t pictures = 1, kind = 0;
    const Ref<bufftriggerDB> row = JsonDB::Get_bufftriggerDB(buff);
    // Erasing the old entry first keeps one entry for each pair; two would count twice in
    // damagePercent. The duration is in milliseconds, so 10000 becomes 10 seconds.
    std::erase_if(buffs_,
                  [&](const Lasting& old) { return old.object == object && old.buff == buff; });
    tell(buffs_.emplace_back(object, buff, row->_duration / 1000.0));
    for (Session* const player : server().players())
        if (player->role->object() == object && row->_fly_picture_target != 0)
            player->reply(Id::S_C_SKILLBUFF_PICTURE_Ntfy, object, pictures, kind,
                          row->_fly_picture_target);
}

void BuffServer::trigger(const skilldefDB& skill, Side side, uint32_t object)
{
    // The 0 is tested first, so that no row is looked up for a skill without a buff.
    const int32_t buff = BQUtil::ParseInt(skill._t_trigger_buff);
    if (buff != 0 && JsonDB::Get_bufftriggerDB(buff)->_trigger_target == side)
        add(object, buff);
}

void BuffServer::endAll(uint32_t object)
{
    // The entries only get 0 seconds here. The tick of 0 seconds then tells and erases them, while
    // the other buffs lose no time.
    for (Lasting& lasting : buffs_)
        if (lasting.object == object)
            lasting.seconds = 0;
    onTick(0);
}

bool BuffServer::mayMove(uint32_t object) const
{
    // One forbidding buff is enough to hold the object, and an object without buffs may move.
    return std::ranges::all_of(buffs_, [&](const Lasting& lasting) {
        return lasting.object != object || JsonDB::Get_buff_msgDB(lasting.buff)->_can_move != 0;
    });
}

bool BuffServer::mayAttack(uint32_t object) const
{
    return std::ranges::all_of(buffs_, [&](const Lasting& lasting) {
        return lasting.object != object || JsonDB::Get_buff_msgDB(lasting.buff)->_can_attack != 0;
    });
}

int32_t BuffServer::damagePercent(uint32_t object) const
{
    // The percentages are added, not multiplied: buffs of 20 and 30 give 150.
    int32_t percent = 100;
    for (const Lasting& lasting : buffs_)
        if (lasting.object == object)
            percent += int32_t(JsonDB::Get_bufftriggerDB(lasting.buff)->_param1);
    return percent;
}

int32_t BuffServer::passive(int32_t type, int32_t level, Bonus kind)
{
    if (!gives(type, kind))
        return 0;
    // The row's id joins type and level, so type 61 at level 3 is row 61003. A level without a row
    // adds 0.
    const Ref<bufftriggerDB> row = JsonDB::bufftriggerDBDict.get(type * 1000 + level);
    return row ? BQUtil::ParseInt(row->_desc) : 0;
}

void BuffServer::tell(const Lasting& lasting) const
{
    part<MapServer>().tellAround(lasting.object, describe(lasting));
}

// With 0 seconds left, the client ends the buff.
Bytes BuffServer::describe(const Lasting& lasting)
{
    constexpr int32_t passive = 0, sourceKind = 0, source = 0, values = 1;
    // Rounding up keeps a running buff from being sent as 0: 0.1 seconds become 1.
    const int32_t seconds = toInt(std::ceil(std::max(lasting.seconds, 0.0)));
    const auto value = int32_t(JsonDB::Get_bufftriggerDB(lasting.buff)->_param1);
    return message(Id::cNotifyStatusChange, lasting.object, lasting.buff, seconds, passive,
                   sourceKind, source, Text(), values, value);
}

}
