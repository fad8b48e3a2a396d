/*
 * Pays for a forge step with held material first and bound diamonds for the rest.
 */
#include "sandbox/equipment/forge_purchase.h"

#include "equipment/common/forge_page.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

bool takeOrBuy(BelongingsServer& belongings, Session& session, int32_t type, int32_t count,
               bool mayBuy)
{
    constexpr int32_t shop = 2;
    const int64_t held = std::min<int64_t>(count, session.role->state<Belongings>().count(type));
    // Needing 5, holding 2, at 10 each: 30 diamonds. A price of 0 can't be bought, and refusal
    // leaves the material untouched.
    const int64_t price = (count - held) * forgePage::shopPrice(shop, type);
    if (held < count &&
        !(mayBuy && price > 0 && belongings.subtract(session, ItemType::boundDiamonds, price)))
        return false;
    return belongings.subtract(session, type, held);
}

}
