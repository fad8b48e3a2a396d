/*
 * Offers the rows of the recharge window and books their payments. Both sides depend on Purchases:
 * `list` uses it to choose the grade and price of each row, and onPayment adds to it. A row can be
 * sold under two grades, its own and a discounted one, but purchases are always noted under the
 * row's id.
 */
#include "sandbox/economy/recharge_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/RechargePanelNamespace.h"
#include "sandbox/items/belongings_server.h"
#include "tables/RechargeGradeDB.h"
#include "tables/rechargewindowDB.h"

namespace sandbox {

namespace {

int32_t priceOf(int32_t grade)
{
    return JsonDB::Get_RechargeGradeDB(grade)->_rechargePrice;
}

// Returns the grade that a row of the recharge window sells. A row with a discount sells a cheaper
// grade until the player has bought it once.
int32_t onSale(const rechargewindowDB& row, const RechargeServer::Purchases& purchases)
{
    // If row 5 has the discount 12, it sells grade 12 until 5 is among the purchases, and grade 5
    // from then on.
    const bool isDiscounted = row._discount_id > 0 && !purchases.grades.contains(row._id);
    return isDiscounted ? row._discount_id : row._id;
}

// Finds the row by either of its grades, so a payment at a discount leads back to the same row.
Ref<rechargewindowDB> rowThatSells(int32_t grade)
{
    for (const auto& [id, row, _] : JsonDB::rechargewindowDBDict)
        if (id == grade || row->_discount_id == grade)
            return row;
    return nullptr;
}

}

void RechargeServer::onOpen()
{
    answer("vip", 200, &RechargeServer::list);
}

void RechargeServer::list(Session& session)
{
    const Purchases& purchases = session.role->state<Purchases>();
    const auto panel = make<RechargePanelNamespace::RechargePanel>();
    for (const auto& [id, row, _] : JsonDB::rechargewindowDBDict) {
        const auto offer = make<RechargePanelNamespace::MoneyInfo>();
        offer->nID = onSale(*row, purchases);
        offer->nMoney = priceOf(offer->nID);
        offer->strPic = row->_jpg;
        offer->nFirstFlag = !purchases.grades.contains(id);
        // A differing id means that the discount applies. nMoney then holds the reduced price, and
        // nDiscountMoney the price of the row's own grade.
        if (offer->nID != id) {
            offer->nDiscountFlag = 1;
            offer->nDiscountMoney = priceOf(id);
        }
        panel->listDisplayInfo.add(offer);
    }
    session.replyToWindow(65, 1, panel);
}

void RechargeServer::onPayment(Session& session, int32_t grade)
{
    constexpr int32_t tokens = 19035, tokensForYuan = 100;
    const Ref<rechargewindowDB> row = rowThatSells(grade);
    // Grades without a row, such as those of privileges, are left to other parts that get the same
    // payment.
    if (!row)
        return;
    // Stores the row's id, not the paid grade, which also ends the discount. `second` is true only
    // for the first purchase.
    const bool isFirst = session.role->state<Purchases>().grades.insert(row->_id).second;
    give(session, ItemType::diamonds, diamondsOf(grade));
    give(session, isFirst ? row->_addExtra : row->_backExtra);
    give(session, tokens, tokensForYuan * priceOf(grade));
}

int32_t RechargeServer::diamondsOf(int32_t grade)
{
    const Ref<rechargewindowDB> row = rowThatSells(grade);
    const int32_t ratio = BQUtil::ParseInt(Global::GetGlobalConfig("RECHARGE_PROPORTION"));
    // Counts by the row's own price even if less was paid. If a row costs 30, its discount 6 and
    // the ratio is 10, the player gets 300 diamonds, but only 600 tokens, which follow the paid
    // price.
    return row ? priceOf(row->_id) * ratio : 0;
}

}
