/*
 * Turns the worn pieces of a player into one string of messages. shownPieces walks the wearer's
 * items by position, writes a basic message for each worn piece, and appends the result of
 * shownDetails where a piece has strength data. The bytes are only returned, so sending them is up
 * to the caller.
 */
#include "sandbox/items/shown_pieces.h"

#include "net/item_details.h"
#include "protocol/inter_protocol.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

using Id = InterMsg::InterProtocol;

// Needs strongData, which the caller checks, and also reads wpData and purifyData without a check,
// so a piece with strength must have these too.
static Bytes shownDetails(uint32_t wearer, int32_t position, const item::SingleItemData& piece)
{
    // Puts the wearer, the type and the position first in every detail message, in this order.
    const auto detail = [&](int32_t id, const auto&... fields) {
        return message(id, wearer, piece.typeId, position, fields...);
    };
    const item::StrongData& strength = *piece.strongData;
    const item::WashPrayData& prayers = *piece.wpData;
    // This second record goes through the usual item listing. Its bag type is Shown, and it takes
    // over only the type, the position and the two ext parts.
    const auto extras = make<item::SingleItemData>();
    extras->bagType = BagType::Shown;
    extras->typeId = piece.typeId;
    extras->pos = position;
    extras->extData = piece.extData;
    extras->extAttr = piece.extAttr;
    extras->extData->srcId = extras->extAttr->srcId = wearer;
    return detail(Id::cNotifyInfoItemStrongChange, strength.upgradeCount, strength.subUpgradeCount,
                  strength.strongVitality, strength.strongDef, strength.strongMDef,
                  strength.strongPower, strength.strongAccuracy, strength.strongDodge,
                  strength.strongCritRate, strength.strongAntiCritRate) +
           detail(Id::cNotifyInfoItemTalismanChange, prayers.washPrayAdd1, prayers.washPrayflags1,
                  prayers.washPrayAdd2, prayers.washPrayflags2, prayers.washPrayAdd3,
                  prayers.washPrayflags3, prayers.washPrayAdd4, prayers.washPrayflags4,
                  prayers.washPrayAdd5, prayers.washPrayflags5, prayers.washPrayAdd6,
                  prayers.washPrayflags6) +
           detail(Id::S_C_Info_Item_Spirit_Equip_Purify_Change_Ntfy,
                  piece.purifyData->purifyLevel) +
           BelongingsServer::listed(extras);
}

Bytes shownPieces(const Role& wearer)
{
    constexpr int32_t unused = 0;
    Bytes all;
    for (const auto& [position, piece] : wearer.state<Belongings>().items) {
        // Worn pieces have negative positions. The loop relies on ascending order: after -3804 and
        // -4, position 0 ends it.
        if (position >= 0)
            break;
        const item::BaseData& base = *piece->baseData;
        all = all + message(Id::cNotifyInfoItemChange, wearer.object(), position, piece->typeId,
                            base.durationMax, base.duration, base.itemFlags, base.addPower,
                            base.addDefence, unused, base.zipNum, base.ce);
        if (piece->strongData)
            all = all + shownDetails(wearer.object(), position, *piece);
    }
    return all;
}

}
