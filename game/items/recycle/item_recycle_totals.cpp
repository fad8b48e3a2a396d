/*
 * Works out what the chosen items pay, shows the totals and sends the request to recycle them. The
 * shares come from a table and the allowances from the server's answer, kept in terms;
 * RefreshMoney combines them with the price of each chosen item and leaves the counted positions
 * in selectList. OneKeyRecycleClick sends that list, and CallBackSucc takes over the new
 * allowances and rebuilds the bag.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "items/cells/held/eq_item_data.h"
#include "items/recycle/item_recycle_panel_data.h"
#include "items/recycle/recycling.h"
#include "messages/itemRecycle.h"
#include "protocol/records/item.h"
#include "tables/itemRecyclePriceDB.h"
#include "tables/itemRecyclePublicDB.h"

#include <fmt/format.h>

namespace {

// Rates are given in ten-thousandths, so 2500 is a quarter.
constexpr int32_t wholeRate = 10000;

struct RecyclePrice {
    bool isInDiamonds;  // otherwise in bound diamonds
    int32_t amount;
};

// Returns what recycling pays for one item. The table has "currency;amount", or for each number of
// stars "stars;currency;amount".
std::optional<RecyclePrice> priceOf(const InterMsg::InterItem& item)
{
    const Ref<itemRecyclePriceDB> row = JsonDB::Get_itemRecyclePriceDB(item.mTypeID);
    if (!row)
        return {};
    // Stars matter only if the row has prices for them; otherwise the plain price holds. Two stars
    // take the second entry, by its place in the list and not by its first field. More stars than
    // entries mean no price.
    const bool goesByStars = item.mExcellentStar > 0 && !row->_otherRecyclePrice.empty();
    const List<Text> byStars = TableText::entries(row->_otherRecyclePrice);
    if (goesByStars && item.mExcellentStar > byStars.size())
        return {};
    const List<Text> fields = TableText::entries(
        goesByStars ? byStars[item.mExcellentStar - 1] : row->_recyclePrice, ';');
    // A star entry has the currency in field 1 and the amount in field 2, a plain one in 0 and 1.
    // An entry that is too short gives no price.
    const int32_t currency = goesByStars ? 1 : 0;
    if (fields.size() < currency + 2)
        return {};
    return RecyclePrice{fields[currency] == "19008", BQUtil::ParseInt(fields[currency + 1])};
}

int32_t wholeNumber(float number)
{
    // Converting a float beyond the range of int32_t is undefined, so it is clamped first, and as
    // a double, since a float can't hold 2147483647 exactly. Negative numbers become 0.
    return int32_t(std::clamp<double>(number, 0, std::numeric_limits<int32_t>::max()));
}

// Shows a total in diamonds or bound diamonds. Returns what is left of the allowance.
int64_t showTotal(Label& label, double sum, int32_t extraRate, float allowanceShare,
                  int64_t allowance)
{
    // With a sum of 200, an extra rate of 5000, a share of 0.25 and an allowance of 30, the label
    // shows 300 and an addition of 30 instead of 50, and nothing is left.
    const int32_t worth = wholeNumber((float(extraRate) / wholeRate + 1) * float(sum));
    const int64_t added = std::min<int64_t>(wholeNumber(allowanceShare * float(sum)), allowance);
    label.setText(fmt::format("[8C7053]{}{}", worth,
                              added > 0 ? Global::GetTip("RECYCLE_ADDNUM", added) : ""));
    return allowance - added;
}

}

void ItemRecyclePanelData::SetInfo(const Ref<itemRecycle::S_C_RecyclePanel>& info)
{
    if (const Ref<itemRecyclePublicDB> row = JsonDB::Get_itemRecyclePublicDB(1))
        if (const List<Text> rates = TableText::entries(row->_fixedRecycleRate, ';');
            rates.size() >= 2) {
            xianyuScale = BQUtil::ParseFloat(rates[0]) / wholeRate;
            yuanbaoScale = BQUtil::ParseFloat(rates[1]) / wholeRate;
        }
    terms = info;
    showPeriod(info->nMult, info->nMultCountDown);
    OnRedPointFresh();
    // Only the first answer after Init chooses by the thresholds, so later ones don't overwrite
    // what the player has chosen since.
    if (!std::exchange(isInitDefaultSetting, true))
        CheckAllItem();
    RefreshMoney();
}

void ItemRecyclePanelData::SetCountDown(const Ref<itemRecycle::S_C_NotifyMultRecycle>& info)
{
    showPeriod(info->nMult, info->nMultCountDown);
}

void ItemRecyclePanelData::showPeriod(int32_t multiple, int32_t seconds)
{
    if (seconds < 1)
        return endPeriod();
    multiple_go->setActive(true);
    // A multiple of 20000 is shown as 2; the division keeps whole numbers only.
    multiple_lbl->setText(std::to_string(multiple / wholeRate) + Global::GetTip("J_J_11631"));
    timeDes_lbl->setText(Global::GetTip("MULTIPLE_TIME_TXT", multiple / wholeRate));
    period.start(
        seconds, countDown_lbl, {this, &ItemRecyclePanelData::endPeriod},
        [](int32_t left) { return TimeFormatHelper::Second2Display(left, true, true, true); });
}

void ItemRecyclePanelData::endPeriod()
{
    period.stop();
    multiple_go->setActive(false);
}

// Counts only items that the player sees marked and that still lie in their places.
void ItemRecyclePanelData::RefreshMoney()
{
    selectList = {};
    double diamonds = 0, boundDiamonds = 0;
    for (const auto& [position, chosen, removed] : selectDic) {
        const Ref<EQItemData> cell = AllItemDataInBag.get(position);
        const Ref<InterMsg::InterItem> item = chosen.held();
        if (!cell || !cell->node()->activeInTree() || !item)
            continue;
        // An item without a price may stay marked, but it is neither counted nor sent.
        if (const std::optional<RecyclePrice> price = priceOf(*item)) {
            selectList.add(position);
            (price->isInDiamonds ? diamonds : boundDiamonds) +=
                double(price->amount) * item->mZipNum;
        }
    }
    // Init already draws the totals, and terms can still be null then.
    const auto offer = terms ? terms : make<itemRecycle::S_C_RecyclePanel>();
    const int64_t diamondsLeft =
        showTotal(*sum_lbl, diamonds, offer->nExtraRate, xianyuScale, offer->nDiaRemainAmount);
    const int64_t boundLeft = showTotal(*sum2_lbl, boundDiamonds, offer->nExtraRate, yuanbaoScale,
                                        offer->nBindDiaRemainAmount);
    downTip_lbl->setText(Global::GetTip("RECYCLE_CARDNUM", diamondsLeft, boundLeft));
}

void ItemRecyclePanelData::OneKeyRecycleClick()
{
    // The marks ask for their totals through lateTotals, so the list may be behind them and is
    // brought up to date before it is sent.
    RefreshMoney();
    if (!selectList.empty() && !selling.ask())
        return;
    const auto sale = make<itemRecycle::C_S_Recycle>();
    sale->nPosition = selectList;
    Global::SendLuaMsg(recycling::serverSystem, 104, sale);
}

void ItemRecyclePanelData::CallBackSucc(const Ref<itemRecycle::S_C_RecycleSucc>& info)
{
    selling.answered();
    // The allowances go in first, because RefreshBag ends with RefreshMoney, which shows them.
    if (terms) {
        terms->nDiaRemainAmount = info->nDiaRemainAmount;
        terms->nBindDiaRemainAmount = info->nBindDiaRemainAmount;
    }
    RefreshBag();
}
