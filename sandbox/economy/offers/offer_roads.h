#pragma once

#include "sandbox/items/item_roads.h"

// The player gets nothing before his first recharge. After it he claims the first day's award, and
// the extra award while there is time.
struct FirstRechargeRoad : CellRoad {
    Routine travel() override;
};

// A player who hasn't paid enough today is led to the recharge window. Once he has, he claims the
// reward.
struct DailyRechargeRoad : CellRoad {
    Routine travel() override;
};

// The player finds offers whose icons come and go: the package 直升豪礼, a bundle, and a suit of
// fashion. Then he takes out the cash points that he has earned by tasks.
struct TimedOffersRoad : CellRoad {
    Routine travel() override;
};
