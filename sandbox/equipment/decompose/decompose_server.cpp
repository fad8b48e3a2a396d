/*
 * Turns bag items into the materials that their table rows name, either on request or at once when
 * the player picks them up. Both ways ask yieldOfOne what a single item gives, and multiply that
 * by the number of items. A request for one item becomes a string of marks, so decomposeMarked
 * does the work for both kinds of request. The stored thresholds matter only for picking up.
 */
#include "sandbox/equipment/decompose/decompose_server.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "equipment/decompose/decompose_rule.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/bag_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "tables/DecomposeDB.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_purify_consumeDB.h"

namespace sandbox {

namespace {

using InterMsg::InterItemDef;

// Spirit equipment goes by its quality and purify level alone. Other items take their row's
// column, and normal equipment adds refunds for its stars and its spirit level. The same material
// can come from several of these sources and then has several entries, so a caller must not take
// the first one for the total.
List<DBVector2> yieldOfOne(const item::SingleItemData& item)
{
    const itemdefDB& row = *JsonDB::Get_itemdefDB(item.typeId);
    if (row._decompose == "-1")
        return {};
    if (InterItemDef::IsSpiritEquip(item.typeId)) {
        const auto level = JsonDB::spirit_equip_purify_consumeDBDict.get(
            TableKeys::spiritPurifyConsume(row._quality, item.purifyData->purifyLevel));
        return TableText::pairs(level ? level->_decompose : "");
    }
    const List<DBVector2> yield = TableText::pairs(row._decompose, ':');
    if (InterItemDef::IsNormalEquip(item.typeId))
        for (const int32_t refund :
             {TableKeys::decomposedStars(item.typeId, ItemDetail::stars.of(item)),
              TableKeys::decomposedSpirit(ItemDetail::spiritLevel.of(item),
                                          InterItemDef::GetEquipPosition(item.typeId))})
            if (const Ref<DecomposeDB> given = JsonDB::DecomposeDBDict.get(refund))
                for (const DBVector2& material : given->_decompose)
                    yield.add(material);
    return yield;
}

}

void DecomposeServer::onOpen()
{
    answer(Id::cReqAutoBrokenSetting, &DecomposeServer::tellThresholds);
    answer(Id::cReqAutoDecomQualitySet, &DecomposeServer::keepThresholds);
    answer(Id::cReqOneKeyDecomposeEquip, &DecomposeServer::decomposeMarked);
    answer(Id::cReqDecomposeEquip, &DecomposeServer::decomposeOne);
}

List<DBVector2> DecomposeServer::pickedUp(const Role& role, int32_t type, int32_t count) const
{
    const auto& thresholds = role.state<Thresholds>().byKey;
    const auto most = [&](EquipShopCategory category) {
        const auto found = thresholds.find(settingKeyOf(category));
        // A category that the player has never set has no entry in the map.
        return found == thresholds.end() ? noThreshold : found->second;
    };
    const auto isOn = thresholds.find(LogicLibrary::EquipShopLogic::automaticKey);
    const itemdefDB& row = *JsonDB::Get_itemdefDB(type);
    const List<DBVector2> gains;
    // The on/off switch lies in the same map as the thresholds, under its own key, and counts as
    // off until the client has stored a 1. Three items that give 2 of a material each make one
    // entry of 6.
    if (role.state<Character>().vipLevel > 0 && isOn != thresholds.end() && isOn->second == 1 &&
        row._quality < indestructibleQuality && isToDecompose(type, row, 0, most))
        for (const DBVector2& material : yieldOfOne(*Belongings::makeItem(type)))
            gains.add({material._key, material._value * count});
    // Also reached if the item was chosen but decomposes into nothing. The player then gets the
    // item itself, so the list is never empty.
    if (gains.empty())
        gains.add({type, count});
    return gains;
}

void DecomposeServer::tellThresholds(Session& session)
{
    const auto& thresholds = session.role->state<Thresholds>().byKey;
    InterMsg::ByteArray reply;
    reply.write(int16_t(Id::cNtyAutoBrokenSetting), int32_t(thresholds.size()));
    for (const auto& [key, value] : thresholds)
        reply.write(key, value);
    session.sendMessages(finish(reply));
}

void DecomposeServer::keepThresholds(Session& session, const Request& request)
{
    InterMsg::ByteArray fields(request.fields);
    for (int32_t left = fields.readCount(2 * sizeof(int32_t)); left > 0; --left) {
        // The key needs a statement of its own. An assignment evaluates its right side first, so
        // reading both in one line would take the value for the key.
        const auto key = fields.read<int32_t>();
        session.role->state<Thresholds>().byKey[key] = fields.read<int32_t>();
    }
}

// Gives the materials only after all marked items are gone. Otherwise a material might come to lie
// at a marked position.
void DecomposeServer::decomposeMarked(Session& session, int32_t, const Text& marks)
{
    const Belongings& belongings = session.role->state<Belongings>();
    std::vector<int32_t> marked;
    std::map<int32_t, int64_t> yield;
    // The shorter of the two lengths ends the loop: marks beyond the bag are ignored, and
    // positions without a mark stay as they are.
    for (int32_t position = 0; position < std::min<int32_t>(marks.size(), belongings.bagSize());
         ++position) {
        const Belongings::Item item = belongings.at(position);
        if (marks[size_t(position)] != '1' || !item)
            continue;
        const List<DBVector2> materials = yieldOfOne(*item);
        // An item that yields nothing is not marked for removal, so it stays in the bag.
        if (materials.empty())
            continue;
        marked.push_back(position);
        // Sums by material over all items, in 64 bits because stacks multiply the amounts. A stack
        // of 20 that gives 3 each adds 60.
        for (const DBVector2& material : materials)
            yield[material._key] += int64_t(material._value) * item->baseData->zipNum;
    }
    if (marked.empty())
        return NoticeServer::notice(session, "没有选中可以分解的物品");
    // The marked items' own slots count as free, since they are emptied first. With 2 free slots,
    // 3 marked items and materials for 4 slots, 1 remains. slotsFor knows only type and count, so
    // space in stacks that the bag already holds isn't considered.
    int32_t room = belongings.freeSlots(0, belongings.bagSize()) + int32_t(marked.size());
    for (const auto& [type, count] : yield)
        room -= Belongings::slotsFor(type, count);
    // Nothing has been changed up to here, so a refusal leaves the bag as it was.
    if (room < 0)
        return NoticeServer::notice(session, "背包空间不足，放不下分解所得");

    session.reply(Id::S_C_Sort_Item_Begin, int32_t(BagServer::AfterDecomposing));
    for (const int32_t position : marked)
        part<BelongingsServer>().put(session, position, nullptr);
    for (const auto& [type, count] : yield)
        give(session, type, count);
    session.reply(Id::S_C_Sort_Item_End, int32_t(BagServer::AfterDecomposing));
}

void DecomposeServer::decomposeOne(Session& session, int32_t position, int32_t type)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // The position must be checked first, because a negative one would become a huge length for
    // the string. The type must match too, in case the slot now holds something else. Position 3
    // gives "0001", which decomposes the whole stack there.
    if (belongings.isInBag(position) && belongings.at(position) &&
        belongings.at(position)->typeId == type)
        decomposeMarked(session, 0, Text(size_t(position), '0') + '1');
}

}
