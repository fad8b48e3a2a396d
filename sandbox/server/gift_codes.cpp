/*
 * Looks up gift codes in a fixed table and turns them into order texts and back.
 */
#include "sandbox/server/gift_codes.h"

#include <algorithm>

namespace sandbox {

static constexpr GiftCode codes[] = {
    {"VIP888", "贵宾礼包", "19009;888|1170;8|4001;8"},
    {"QINGYUN", "青云礼包", "19011;20000|5001;5|8101;10"},
    {"GAOSHOU", "高手礼包", "19009;500|5004;5|7501;3", 100},
};

const GiftCode* GiftCode::find(const Text& code)
{
    const auto* const found =
        std::ranges::find_if(codes, [&](const GiftCode& known) { return code == known.code; });
    return found == std::end(codes) ? nullptr : found;
}

const GiftCode* GiftCode::ofOrder(const Text& order)
{
    // The code ends at the first blank: "VIP888 1001" gives "VIP888". An order without a blank is
    // looked up whole.
    return find(order.substr(0, order.find(' ')));
}

Text GiftCode::orderFor(int64_t role) const
{
    return Text(code) + " " + std::to_string(role);
}

}
