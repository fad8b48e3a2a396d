/*
 * Enters the game through the window samples, then opens a single panel with the flower chat type.
 */
#include "sandbox/marriage/hall/hall_samples.h"

#include "marriage/hall/marry_edit_chat_panel_data.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t single = 120;

void MarriageHallSamples::marryeditchatpanel()
{
    WindowSamples::enterAs(single);
    UIManager::Open("marryeditchatpanel", LogicLibrary::MarryChatType::Flower);
}
