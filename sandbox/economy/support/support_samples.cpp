/*
 * Opens single pieces of the support windows with made-up data, so that they can be looked at
 * without playing up to them.
 */
#include "sandbox/economy/support/support_samples.h"

#include "economy/support/support_pavilion.h"
#include "messages/SupporResPavilion.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

static Ref<SupporResPavilion::ItemNode> sampleRecord(int32_t goods)
{
    const auto record = make<SupporResPavilion::ItemNode>();
    record->nId = goods;
    // Odd ids count as bought once, even ones as not bought.
    record->nBuyTimes = goods % 2;
    return record;
}

void SupportSamples::pavilionitem()
{
    constexpr int32_t goods = 1;
    WindowSamples::enterAs(80);
    open<SupportResourceGeItemData>("pavilionitem")->InitShowInfo(goods, sampleRecord(goods));
}

void SupportSamples::infiniteresoursepreviewawardpanel()
{
    WindowSamples::enterAs(80);
    UIManager::Open("infiniteresoursepreviewawardpanel", 9402);
}
