/*
 * Decomposes bag items by the column `_decompose` of their rows, and stores the thresholds that
 * the client sends. decomposeMarked goes through the bag once, removing items while it sums their
 * materials, and hands out the sums afterwards. A request for a single item is turned into marks
 * and takes the same path.
 */
#include "sandbox/equipment/decompose_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "sandbox/items/bag_server.h"
#include "tables/itemdefDB.h"

namespace sandbox {

void DecomposeServer::onOpen()
{
    answer(Id::cReqAutoBrokenSetting, &DecomposeServer::tellThresholds);
    answer(Id::cReqAutoDecomQualitySet, &DecomposeServer::keepThresholds);
    answer(Id::cReqOneKeyDecomposeEquip, &DecomposeServer::decomposeMarked);
    answer(Id::cReqDecomposeEquip, &DecomposeServer::decomposeOne);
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
        // Read ahead of the assignment below, whose right side is evaluated first; otherwise key
        // and value would change places. A key sent twice keeps its last value.
        const auto key = fields.read<int32_t>();
        session.role->state<Thresholds>().byKey[key] = fields.read<int32_t>();
    }
}

// What it yields comes only when all is gone, or it might lie on a marked position.
void DecomposeServer::decomposeMarked(Session& session, int32_t, const Text& marks)
{
    const Belongings& belongings = session.role->state<Belongings>();
    std::map<int32_t, int64_t> yield;
    // Begin and End enclose all changes to the bag and carry the same reason. They are sent even
    // if no item turns out to be marked.
    session.reply(Id::S_C_Sort_Item_Begin, int32_t(BagServer::AfterDecomposing));
    for (int32_t position = 0; position < std::min<int32_t>(marks.size(), belongings.bagSize());
         ++position) {
        const Belongings::Item item = belongings.at(position);
        if (marks[size_t(position)] != '1' || !item)
            continue;
        const Text& materials = JsonDB::Get_itemdefDB(item->typeId)->_decompose;
        if (materials == "-1")
            continue;
        // An item that gives 2 of a material, in a stack of 10, adds 20 to that material's sum.
        for (const DBVector2& material : TableText::pairs(materials, ':'))
            yield[material._key] += int64_t(material._value) * item->baseData->zipNum;
        part<BelongingsServer>().put(session, position, nullptr);
    }
    for (const auto& [type, count] : yield)
        give(session, type, count);
    session.reply(Id::S_C_Sort_Item_End, int32_t(BagServer::AfterDecomposing));
}

void DecomposeServer::decomposeOne(Session& session, int32_t position, int32_t type)
{
    const Belongings& belongings = session.role->state<Belongings>();
    // The type is compared so that a slot whose content has changed is left alone. For position 2
    // the marks are "001".
    if (belongings.isInBag(position) && belongings.at(position) &&
        belongings.at(position)->typeId == type)
        decomposeMarked(session, 0, Text(size_t(position), '0') + '1');
}

}
