#include "sandbox/equipment/append_spirit/append_spirit_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "messages/EquipAppendSpirit.h"
#include "sandbox/actors/character_server.h"
#include "tables/EquipAppendSpiritDB.h"

namespace sandbox {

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
    const auto next = step ? JsonDB::EquipAppendSpiritDBDict.get(step->_next_id) : nullptr;
    if (!next || !take(session, step->_consume._key, step->_consume._value))
        return;
    ItemDetail::spiritLevel.set(*piece, level + 1);
    Belongings::addPower(piece, next->_power - step->_power);
    part<BelongingsServer>().tellItem(session, request.nPos);
    part<CharacterServer>().tellAttributes(session);

    const auto result = make<EquipAppendSpirit::S_C_AppendSpiritResult>();
    result->nResult = success;
    session.replyToWindow(window, talk, result);
}

}
