/*
 * Turns materials into a merged item for the request cReqGemStoneFusion. onOpen ties the request
 * to merge, which looks up the formula, checks the bag and the materials, and only then takes,
 * gives and replies to the window.
 */
#include "sandbox/equipment/fusion_server.h"

#include "config/json_db.h"
#include "messages/Fusionsystem.h"
#include "sandbox/items/belongings_server.h"
#include "tables/FusionSystemDB.h"

namespace sandbox {

void FusionServer::onOpen()
{
    answer(Id::cReqGemStoneFusion, &FusionServer::merge);
}

void FusionServer::merge(Session& session, int32_t type, int32_t id, int32_t count)
{
    constexpr int32_t window = 19, firstEquipType = 200;
    const Ref<FusionSystemDB> formula = JsonDB::FusionSystemDBDict.get(id);
    if (!formula || formula->_type != type || type >= firstEquipType || count < 1)
        return;
    const Belongings& belongings = session.role->state<Belongings>();
    if (!belongings.firstFree(0, belongings.bagSize()))
        return session.alert("背包空间不足");
    // All materials are checked before the first is taken, so a refusal costs nothing. A need of 3
    // for a count of 4 asks for 12, multiplied in 64 bits.
    for (const DBVector2& need : formula->_consume)
        if (belongings.count(need._key) < int64_t(need._value) * count)
            return session.alert("材料不足");

    for (const DBVector2& need : formula->_consume)
        take(session, need._key, int64_t(need._value) * count);
    give(session, formula->_mergeID, count);
    const auto result = make<Fusionsystem::Fusionsystem>();
    result->windowparam = 1;
    session.replyToWindow(window, 1, result);
}

}
