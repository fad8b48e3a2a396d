/*
 * Opens the windows for cultivating a beauty and for her fates, with a made-up beauty instead of
 * one told by the server.
 */
#include "sandbox/growth/beauties/beauty_samples.h"

#include "growth/beauties/beauty.h"
#include "messages/BeautySystem.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static BeautyInfo beautyAs(int32_t id, int32_t unlocking)
{
    const auto beauty = make<BeautySystem::beauty_info>();
    beauty->nBeautyId = id;
    beauty->bActivation = unlocking;
    // As in the server's own description, a beauty who is not unlocked carries no level,
    // experience, power or fates.
    if (unlocking == beauties::Unlocked) {
        beauty->level = 3;
        beauty->exp = 40;
        beauty->nCe = 2400;
        // Her first fate counts as already met.
        beauty->friendId.add(1);
    }
    return beauty;
}

void BeautySamples::beautycultivatepanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    UIManager::Open("beautycultivatepanel", beautyAs(1, beauties::Unlocked));
}

void BeautySamples::beautyfatepanel()
{
    WindowSamples::enterAs(200);
    learnItems();
    UIManager::Open("beautyfatepanel", beautyAs(1, beauties::Unlocked));
}
