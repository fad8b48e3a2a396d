/*
 * Fills the two soul windows with made-up replies. A panel is opened first, and the reply follows
 * under the same number that the server uses: 1 for the ground, 2 for the house.
 */
#include "sandbox/growth/god_souls/god_soul_samples.h"

#include "growth/god_souls/god_soul.h"
#include "messages/godhoodsystem.h"
#include "sandbox/samples/windows.h"

// Level 3 and 300 agree with the server's rule of 100 experience per level.
static godSouls::Soul soulAt(int32_t area, int32_t position, int32_t item)
{
    const auto soul = make<godhoodsystem::posInfo>();
    soul->type = area;
    soul->pos = position;
    soul->itemid = item;
    soul->level = 3;
    soul->maxexp = 300;
    return soul;
}

void GodSoulSamples::soulhuntpanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    openPanel("soulhuntpanel");
    soon([] {
        const auto ground = make<godhoodsystem::panelInfo_liehun>();
        for (int32_t i = 0; i < 9; ++i)
            ground->info.add(soulAt(godSouls::Ground, i + 1, 8851 + i));
        tellReply(godSouls::window, 1, ground);
    });
}

void GodSoulSamples::soulhousepanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    openPanel("soulhousepanel");
    soon([] {
        const auto house = make<godhoodsystem::panelInfo_shehun>();
        for (int32_t slot = 1; slot <= 11; ++slot) {
            // Slots 1 to 3 hold items 8851 to 8853, the others are empty, and 9 to 11 are locked
            // besides, which shows three states of a slot.
            house->info.add(soulAt(godSouls::Worn, slot, slot < 4 ? 8850 + slot : 0));
            if (slot > 8)
                house->info.back()->locklevel = 320;
        }
        for (int32_t i = 0; i < 6; ++i)
            house->info.add(soulAt(godSouls::Bag, i + 1, 8855 + i));
        house->ce = 12800;
        tellReply(godSouls::window, 2, house);
    });
}
