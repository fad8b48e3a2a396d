/*
 * Gives and takes items for the parts by way of BelongingsServer. The versions for lists split the
 * text into pairs and call the single ones.
 */
#include "sandbox/server/server_part.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "sandbox/items/belongings_server.h"
#include "tables/itemdefDB.h"

namespace sandbox {

void ServerPart::give(Session& session, int32_t type, int64_t count) const
{
    part<BelongingsServer>().add(session, type, count);
}

void ServerPart::give(Session& session, const Text& list) const
{
    for (const auto& [type, count] : TableText::longPairs(list))
        give(session, int32_t(type), count);
}

bool ServerPart::take(Session& session, int32_t type, int64_t count) const
{
    return part<BelongingsServer>().subtract(session, type, count);
}

bool ServerPart::take(Session& session, const Text& list) const
{
    // Adds up types that occur twice: "4001;3|4001;2" needs 5 of 4001, which separate checks for 3
    // and 2 would miss.
    std::map<int32_t, int64_t> needed;
    for (const auto& [type, count] : TableText::longPairs(list))
        needed[int32_t(type)] += count;
    const Belongings& belongings = session.role->state<Belongings>();
    // Everything is checked before anything is taken, so a lack leaves the player's items
    // untouched.
    for (const auto& [type, count] : needed)
        if (belongings.count(type) < count)
            return false;
    for (const auto& [type, count] : needed)
        take(session, type, count);
    return true;
}

bool ServerPart::charge(Session& session, int32_t type, int64_t count) const
{
    if (take(session, type, count))
        return true;
    session.refuse(JsonDB::Get_itemdefDB(type)->_name + "不足");
    return false;
}

}
