/*
 * Fills the bag list and the food list, which share one path. LoadBagItem filters the character's
 * items through isListed, sorts them and writes them into rows, while mBagItemParentDic records
 * which row shows which bag position. bagItemChanged uses that map to update a single row later,
 * so filling or clearing a row has to keep the map in step.
 */
#include "equipment/growth/four_system_equip_panel_data.h"

#include "core/global.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_face.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/pub_power.h"

using namespace growthEquipment;

// Returns the rank of an item in the bag. Pieces for which the system's level is high enough come
// first, and stronger pieces before weaker ones.
static auto growthBagOrder(const Item& item, int32_t level)
{
    const itemdefDB& row = *itemRow(item);
    // False sorts before true, and the powers are negated to put larger ones first. At level 5, a
    // piece that needs 3 with power 200 precedes one that needs 3 with 150, and both precede one
    // that needs 6 with 900.
    return std::tuple(row._need_param > level, -row._combat_effectiveness,
                      -item->mComat_effectiveness, row._sub_type);
}

void FourSystemEquipPanelData::SelectOnlyCanUse()
{
    // The node's active state is the filter itself and isListed reads it, so it has to flip before
    // the list is loaded.
    onlyCanUse_go->setActive(!onlyCanUse_go->active());
    LoadBagItem(BagTab);
}

void FourSystemEquipPanelData::GotoGetItem()
{
    constexpr int32_t modelDepth = 2000;
    Global::OpenSystemEquipSourceUI(growthEquipment::system(mSystemID).source, modelDepth);
}

void FourSystemEquipPanelData::ShowBagTag()
{
    LoadBagItem(BagTab);
    showWorn();
}

void FourSystemEquipPanelData::showWorn()
{
    int64_t power = 0;
    showRows(worn_grid, wornSlot_pref, mCurPos, [&](GrowthWornSlot& slot, int32_t position) {
        slot.Init(position, PubItemUIType::FourSysWear);
        power += slot.mIt ? slot.mIt->mComat_effectiveness : 0;
    });
    mEquipPowerData->SetPower(power, false);
}

void FourSystemEquipPanelData::LoadBagItem(Tab tag)
{
    const List<Item> items;
    for (const auto& [position, item, _] : Global::mInterClient->mMainCharacter->mItems)
        if (isListed(item, tag))
            items.add(item);
    items.sort([this](const Item& one, const Item& other) {
        return growthBagOrder(one, mLevel) < growthBagOrder(other, mLevel);
    });

    auto& rows = tag == BagTab ? mBagEmptyDataList : mStrongEmptyDataList;
    rows = showRows(tag == BagTab ? bag_grid : feed_grid, bagItem_pref, maxBagItem);
    // The map covers one list at a time. Entries left from the other tab would send later changes
    // to its rows.
    mBagItemParentDic.clear();
    for (int32_t i = 0; i < rows.size(); ++i) {
        if (i < items.size())
            fillBagRow(rows[i], items[i], tag);
        else
            rows[i]->Clear();
    }
    (tag == BagTab ? bag_sv : feed_sv)->resetPosition();
}

bool FourSystemEquipPanelData::isListed(const Item& item, Tab tag) const
{
    const int32_t quality = Global::uiMsgReceive->fourSysEquipSelectQuality;
    const Ref<itemdefDB> row = itemRow(item);
    if (!row || !growthEquipment::system(mSystemID).isInBag(item->mPosition))
        return false;
    // Quality 0 lets all food through, and 3 lets through qualities up to 3.
    if (tag == StrongTab)
        return quality == 0 || row->_quality <= quality;
    // With the filter on, a system at level 0 lists nothing, not even a piece that needs level 0.
    return !onlyCanUse_go->active() || (mLevel >= 1 && row->_need_param <= mLevel);
}

// Shows a change in the bag without moving any other row. A new item takes the first free row, and
// isn't ticked.
void FourSystemEquipPanelData::bagItemChanged(int32_t position)
{
    const Tab tab = openTab();
    if (tab == SuitTab)
        return;
    Ref<FourSystemBagItemData> row = mBagItemParentDic.get(position);
    if (row)
        row->Clear();
    mBagItemParentDic.remove(position);

    if (const Item item = itemFace::heldAt(position); isListed(item, tab)) {
        // A row already found for the position is kept, so a changed item stays in place.
        // Otherwise the first row with mPos 0 is taken, and with none free the item stays
        // unlisted.
        for (const auto& other : tab == BagTab ? mBagEmptyDataList : mStrongEmptyDataList)
            if (!row && other->mPos == 0)
                row = other;
        if (row)
            fillBagRow(row, item, tab);
    }
    if (tab == StrongTab && mLastLevel < 0)
        CheckStrongAddExp();
}

void FourSystemEquipPanelData::fillBagRow(const Ref<FourSystemBagItemData>& row, const Item& item,
                                          Tab tag)
{
    const bool isFood = tag == StrongTab;
    mBagItemParentDic.set(item->mPosition, row);
    row->Init(item, isFood ? PubItemUIType::FourSysEqpStr : PubItemUIType::FourSysEqpBag, isFood);
}
