/*
 * Opens the spritetower panel with a fixed srcid and message, after entering with enterAs(60).
 */
#include "sandbox/dungeons/team/team_page_samples.h"

#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

void TeamPageSamples::spritetower()
{
    WindowSamples::enterAs(60);
    UIManager::Open("spritetower", ValueMap{{"srcid", uint32_t(1)},
                                            {"msg", "ry_0_25_继续向上，更高处有更好的宝物?"}});
}
