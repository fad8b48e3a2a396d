#include "economy/recharge/open_recharge.h"

#include "settings/functions/system_open_util.h"

void openRecharge()
{
    constexpr int32_t recharge = 1108, gradesTab = 2;
    SystemOpenUtil::OpenPanel(recharge, gradesTab);
}

void openVip()
{
    constexpr int32_t memberships = 1220;
    SystemOpenUtil::OpenPanel(memberships);
}
