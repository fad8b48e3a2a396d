#include "guild/activities/offers.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "ui/kit/questions.h"

Text timeLeftText(int32_t seconds)
{
    return "[FEF4E0FF]" +
           Global::GetTip("EXPER_TIME", "[-][2ECD2EFF]" + TimeFormatHelper::TimeToString(seconds));
}

void askToBuy(const Text& name, int64_t price, const Callback<>& yes)
{
    ask(Global::GetTip("TIP_MARRY_BUY_RING_ITEM", Global::GetTip("VIP_TYPE", std::to_string(price)),
                       name),
        yes);
}
