/*
 * Fills one reward box from the server's node and the settings table, and decides what a tap on it
 * does. InitData has to run first, since RefreshState writes into the node that it stores;
 * BoxClick later reads the state from there.
 */
#include "activities/turntable/diamond_turntable.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "messages/DiamondTurnTable.h"
#include "tables/DiamondTurnTableDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

// Claimed is 2. With other values the box shows neither mark, and a tap shows the item's tips.
enum BoxState : int32_t { Claimable = 1, Claimed };

int32_t XyzpTimesAwardItemData::nId() const
{
    return nodeData ? nodeData->nId : 0;
}

void XyzpTimesAwardItemData::InitData(const Ref<DiamondTurnTable::BoxRewardNode>& box)
{
    nodeData = box;
    node()->setName(std::to_string(box->nId));
    RefreshState(box->nState);
    // Cleared before the table is read, so a box without a valid entry stays blank, and the zero
    // type makes BoxClick ignore taps.
    itemType = 0;
    times_lbl->setText("");
    itemName_lbl->setText("");
    hideItem(item_tf);
    const Ref<DiamondTurnTableDB> row = JsonDB::Get_DiamondTurnTableDB(1);
    const List<Text> boxes = TableText::entries(row ? row->_draw_reward : "");
    if (!isWithin(box->nId, 1, boxes.size()))
        return;
    // Box 2 reads entry 1. An entry "10;5001;3" would mean three of item 5001 after ten draws.
    const List<Text> reward = TableText::entries(boxes[box->nId - 1], ';');
    if (reward.size() < 3)
        return;
    itemType = BQUtil::ParseInt(reward[1]);
    times_lbl->setText(Global::GetTip("P&X_P&12", reward[0]));
    showItem(item_tf, itemType, BQUtil::ParseInt(reward[2]),
             [](ItemParam& icon) { icon.CanClick = false; });
    if (const auto item = JsonDB::itemdefDBDict.get(itemType))
        itemName_lbl->setText(ColorFormatHelper::GetHexColorByQuality(item->_quality) +
                              item->_name + "[-][4D2E21] x" +
                              StringHelper::GetShortNum(BQUtil::ParseInt(reward[2])));
}

void XyzpTimesAwardItemData::RefreshState(int32_t state)
{
    nodeData->nState = state;
    hasGet_go->setActive(state == Claimed);
    redPoint_go->setActive(state == Claimable);
}

void XyzpTimesAwardItemData::BoxClick()
{
    if (!nodeData || itemType == 0)
        return;
    if (nodeData->nState == Claimable)
        claimed(nodeData->nId);
    else
        Global::ShowItemTips(itemType);
}
