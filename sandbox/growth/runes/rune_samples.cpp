/*
 * Shows the rune panel with a hand-made state, and a single rune item by itself.
 */
#include "sandbox/growth/runes/rune_samples.h"

#include "growth/runes/rune_item_data.h"
#include "growth/runes/rune_panel_data.h"
#include "messages/TalentSystem.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/full_shield_window_msg.h"

void RuneSamples::runepanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    open<RunePanelData>("runepanel")->Requestor(make<FullShieldWindowMsg>("", "", "1027", Value()));
    soon([] {
        const auto state = make<TalentSystem::Talentsystem>();
        // Laid out as RuneServer::show does it: five runes, the locked ones negative, then the
        // chosen talent 103, its next level 104, the material, 6 held and 4 needed.
        state->windowparam = {103, 201, 301, -401, -501, 103, 104, 8791, 6, 4};
        tellReply(11, 1, state);
    });
}

void RuneSamples::runeitem()
{
    open<RuneItemData>("runeitem")->show(103, true, true);
}
