/*
 * Gives the recharge window and the memberships one place that knows how to open them.
 */
#include "economy/recharge/open_recharge.h"

#include "settings/functions/system_open_util.h"

void openRecharge()
{
    constexpr int32_t gradesTab = 2;
    SystemOpenUtil::OpenPanel(FunctionId::recharge, gradesTab);
}

void openVip()
{
    constexpr int32_t memberships = 1220;
    SystemOpenUtil::OpenPanel(memberships);
}
