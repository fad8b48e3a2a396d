#pragma once

#include "sandbox/tour/road.h"

// One investment for money, which pays back from day to day, and one for diamonds.
struct InvestmentsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine investMoney();
    Routine investDiamonds();
};
