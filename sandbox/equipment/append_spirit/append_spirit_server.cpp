/*
 * Raises the spirit of worn pieces by one level per request and keeps their fight power in step
 * with it. Paid raises and the swap between two pieces both go through setLevel, so level and
 * power change together. A request takes the material before it touches the piece, then tells the
 * client the new state.
 */
#include "sandbox/equipment/append_spirit/append_spirit_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "messages/EquipAppendSpirit.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "tables/EquipAppendSpiritDB.h"

namespace sandbox {

void AppendSpiritServer::setLevel(const Belongings::Item& piece, int32_t level)
{
    const auto powerAt = [&](int32_t ofLevel) {
        const auto row = JsonDB::EquipAppendSpiritDBDict.get(TableKeys::appendSpirit(
            ofLevel, InterMsg::InterItemDef::GetEquipPosition(piece->typeId)));
        return row ? row->_power : 0;
    };
    // Adds only the difference, so power from other sources stays. With 30 at level 2 and 50 at
    // level 3, it adds 20. The old level must be read before the next line overwrites it.
    Belongings::addPower(piece, powerAt(level) - powerAt(ItemDetail::spiritLevel.of(*piece)));
    ItemDetail::spiritLevel.set(*piece, level);
}

void AppendSpiritServer::handOn(const Belongings::Item& worn, const Belongings::Item& piece)
{
    const int32_t level = ItemDetail::spiritLevel.of(*worn);
    const int32_t newLevel = ItemDetail::spiritLevel.of(*piece);
    if (level <= newLevel)
        return;
    // Both levels were read beforehand, as this call overwrites one. Worn 5 and new 2 end as 2 and
    // 5.
    setLevel(worn, newLevel);
    setLevel(piece, level);
}

void AppendSpiritServer::onOpen()
{
    answer("EquipAppendSpirit", 100, &AppendSpiritServer::append);
}

void AppendSpiritServer::append(Session& session,
                                const EquipAppendSpirit::C_S_ReqAppendSpirit& request)
{
    constexpr int32_t window = 121, talk = 1, success = 1;
    const Belongings::Item piece = session.role->state<Belongings>().at(request.nPos);
    if (request.nPos >= 0 || !piece || !piece->extData)
        return;
    const int32_t level = ItemDetail::spiritLevel.of(*piece);
    const auto step =
        JsonDB::EquipAppendSpiritDBDict.get(TableKeys::appendSpirit(level, request.nPos));
    // Without a next row the piece is at the top. This is checked before take(), so no material is
    // spent there.
    const auto next = step ? JsonDB::EquipAppendSpiritDBDict.get(step->_next_id) : nullptr;
    if (!next || !take(session, step->_consume._key, step->_consume._value))
        return;
    setLevel(piece, level + 1);
    part<BelongingsServer>().tellItem(session, request.nPos);
    part<CharacterServer>().tellAttributes(session);

    const auto result = make<EquipAppendSpirit::S_C_AppendSpiritResult>();
    result->nResult = success;
    session.replyToWindow(window, talk, result);
}

}
