/*
 * Opens the service window with a notice that sets a recharge limit of 328.
 */
#include "sandbox/social/service/service_samples.h"

#include "messages/Misc.h"
#include "ui/panels/ui_manager.h"

void ServiceSamples::properservicepanel()
{
    learnItems();
    const auto notice = make<Misc::msg_s_c_gm_info_ntfy>();
    notice->rechargeLimit = 328;
    UIManager::Open("properservicepanel", notice);
}
