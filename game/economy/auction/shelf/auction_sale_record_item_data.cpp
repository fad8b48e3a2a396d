/*
 * Turns one sale record into a line of text with an optional amount of money. The kind in iOptFlag
 * chooses the wording, iParam1 is the item type, iParam2 the count and iParam3 the money.
 */
#include "economy/auction/shelf/auction_sale_record_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "items/item_name.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

void AuctionSaleRecordItemData::InitData(const Ref<ConsignmentAuction::SCMsg_Event>& record)
{
    // The values count on from the given ones: Refunded is 1104 and Sold is 1202. A new name in
    // the middle would shift those behind it, and they would no longer match iOptFlag.
    enum Kind { Outbid = 1101, Withdrawn, Bought, Refunded, Unsold = 1201, Sold };
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(record->iParam1);
    // The line for Refunded reads the quality and the name from this row.
    if (!item)
        return;
    const Text name = itemName(record->iParam1), count = std::to_string(record->iParam2);
    struct {
        Text what, result;
        // A kind that gives only its two texts shows the money and the normal colour. Bought turns
        // the money off, and Unsold turns off both.
        bool hasMoney = true, isGood = true;
    } line;
    switch (record->iOptFlag) {
    case Outbid:
        line = {Global::GetTip("A_S_R_I_L_10574") + name, Global::GetTip("A_S_R_I_L_10575")};
        break;
    case Withdrawn:
        line = {Global::GetTip("A_S_R_I_L_10576") + name, Global::GetTip("A_S_R_I_L_10575")};
        break;
    case Bought: line = {Global::GetTip("Acquire_tip") + name + "*" + count, "", false}; break;
    case Refunded:
        line = {Global::GetTip("A_S_R_I_L_10577",
                               ColorFormatHelper::GetHexColorByQuality(item->_quality, false),
                               item->_name),
                Global::GetTip("A_S_R_I_L_10578")};
        break;
    case Unsold:
        line = {name + "*" + count, Global::GetTip("A_S_R_I_L_10579"), false, false};
        break;
    case Sold: line = {name + " x" + count, Global::GetTip("Acquire_tip")}; break;
    default: return;
    }
    mNameLab->setText(line.what);
    mResultLab->setText(line.result);
    mResultLab->setColor(ColorFormatHelper::NewGetPanelColor(
        line.isGood ? NewPanelColor::brown_dark_11 : NewPanelColor::red_light_4));
    mMoneyLab->setText(line.hasMoney ? std::to_string(record->iParam3) : "");
    // The icon follows the amount, so that it never stands beside an empty label.
    mMoneyIcon->setActive(line.hasMoney);
}
