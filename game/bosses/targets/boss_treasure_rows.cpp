/*
 * Turns table text and messages into what the treasure page shows: the tabs of the pools, the
 * cells of the ring and the lines of the log. A tab keeps its pool's row, and costsOf reads the
 * costs from it whenever the red point is checked. A ring cell stores no flag for its light; the
 * active state of the light node is the only record of it.
 */
#include "bosses/targets/boss_treasure_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "messages/BossTarget.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/BossTargetTreasureDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/tabs.h"

std::vector<TreasureCost> costsOf(const BossTargetTreasureDB& pool)
{
    std::vector<TreasureCost> costs;
    // Entries with fewer than three numbers or with an unknown item are left out, so the list may
    // be empty. "10;2001;9" becomes ten draws for nine of item 2001, if the table has that item.
    for (const Text& entry : TableText::entries(pool._consume))
        if (const List<int32_t> numbers = TableText::numbers(entry, ';');
            numbers.size() >= 3 && JsonDB::itemdefDBDict.has(numbers[1]))
            costs.push_back({numbers[0], numbers[1], numbers[2]});
    return costs;
}

void BossTargetTreasureTagItemData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange,
           &BossTargetTreasureTagItemData::CheckRedPoint);
}

void BossTargetTreasureTagItemData::InitData(const Ref<BossTargetTreasureDB>& pool)
{
    dbData = pool;
    name_lbl->setText(pool->_typeName);
    CheckRedPoint();
}

void BossTargetTreasureTagItemData::CheckRedPoint()
{
    // Item changes are heard from creation on, so this may run before InitData has set a pool.
    const auto costs = dbData ? costsOf(*dbData) : std::vector<TreasureCost>();
    // Only the first cost counts, even if the player could pay for a later one.
    redPoint_go->setActive(
        !costs.empty() && InterMsg::InterItemDef::GetItemNumInBag(costs[0].item) >= costs[0].count);
}

void BossTargetTreasureTagItemData::Select(bool isOn)
{
    markTab(ground_btn, isOn, name_lbl);
}

void BossTargetTreasureTagItemData::ItemClick()
{
    clicked();
}

const Ref<BossTargetTreasureDB>& BossTargetTreasureTagItemData::GetDB() const
{
    return dbData;
}

void BossTargetTreasureAwardItemData::InitData(const Text& entry)
{
    const List<Text> fields = TableText::entries(entry, ';');
    // An entry that is too short leaves the cell as it was, its light included.
    if (fields.size() < 5)
        return;
    showItem(item_tf, BQUtil::ParseInt(fields[0]), BQUtil::ParseInt(fields[1]));
    bigMark_go->setActive(BQUtil::ParseInt(fields[4]) == 1);
    SetSelectShow(false);
}

void BossTargetTreasureAwardItemData::SetSelectShow(bool isOn)
{
    light_go->setActive(isOn);
}

bool BossTargetTreasureAwardItemData::isLit() const
{
    return light_go->active();
}

void BossTargetTreasureLogItemData::InitDesc(const Ref<BossTarget::LotteryRecordNode>& record)
{
    if (const Ref<itemdefDB> item = JsonDB::Get_itemdefDB(record->nItemId))
        desc_lbl->setText(Global::GetTip("P&B_T_T_P&6", StringHelper::GetShortName(record->sName),
                                         ColorFormatHelper::GetHexColorByQuality(item->_quality),
                                         item->_name, record->nCount));
}
