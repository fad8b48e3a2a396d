#pragma once

#include "sandbox/tour/road.h"

// The player makes an investment for money, which pays back from day to day, and two for diamonds.
struct InvestmentsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine investMoney();
    Routine investDiamonds();
};
