/*
 * Builds the texts that activity pages share: the time left, and a question before buying.
 */
#include "guild/activities/offers.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "ui/kit/questions.h"

Text timeLeftText(int32_t seconds)
{
    return "[FEF4E0FF]" +
           Global::GetTip("EXPER_TIME", "[-][2ECD2EFF]" + TimeFormatHelper::TimeToString(seconds));
}

void askToBuy(const Text& name, const PriceNow& price, const Callback<>& yes)
{
    // Holds copies of its inputs and calls price() each time it runs, so the question names the
    // price of that moment.
    const auto question = [=]() -> std::optional<Question> {
        const std::optional<int64_t> now = price();
        if (!now)
            return {};
        const Text money = Global::GetTip("VIP_TYPE", std::to_string(*now));
        return Question{Global::GetTip("TIP_MARRY_BUY_RING_ITEM", money, name), {*now}};
    };
    ask(question, yes);
}
