#include "growth/souls/soul_item_data.h"

#include "messages/funcsystem.h"

void SoulItemData::SetDiscountData(const Ref<funcsystem::SoulDiscountNode>& discount)
{
    discount_lbl->setText(fmt::format("{}折", discount->discount));
    timeLeft.start(discount->countdown, time_lbl, [this] { node()->setActive(false); });
}
