/*
 * Opens the title tip panel with fixed arguments, without any taps leading to it.
 */
#include "sandbox/growth/titles/title_samples.h"

#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

void TitleSamples::titletippanel()
{
    WindowSamples::enterAs(200);
    UIManager::Open("titletippanel", ValueMap{{"clickType", 1}, {"titleId", 1009}});
}
