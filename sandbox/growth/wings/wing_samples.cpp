/*
 * Opens the wing panel on its cultivation page without a server's answer. The sample makes that
 * answer itself and hands it to the panel's logic once the panel is open.
 */
#include "sandbox/growth/wings/wing_samples.h"

#include "core/model_manager.h"
#include "growth/wings/wing_panel_logic.h"
#include "messages/Wing.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"

void WingSamples::wingpanel()
{
    constexpr int32_t cultivation = 123401;
    WindowSamples::enterAs(200);
    SystemOpenUtil::OpenPanel(cultivation);
    const auto info = make<Wing::S_C_OpenPanel>();
    info->nAttriId = 203;
    info->nCe = 18600;
    info->curGrowthValue = 60;
    info->nWingAdd = 1200;
    ModelManager::Get<WinPanelLogic>()->UpdateWinPanelInfo(info);
}
