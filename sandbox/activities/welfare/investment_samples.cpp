/*
 * Fills the seven-day investment window and a single row of it with made-up messages, so that they
 * can be shown without a purchase.
 */
#include "sandbox/activities/welfare/investment_samples.h"

#include "activities/welfare/investment/seven_day_investment.h"
#include "messages/GameActivity.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

namespace {

using namespace GameActivity;

// The reward grows with the day: step 3 gives 300.
Ref<NotifyRewardInfo> sampleStep(int32_t number, int32_t state)
{
    const auto step = make<NotifyRewardInfo>();
    step->despText = "第" + std::to_string(number) + "天,返还钻石";
    step->rewardList.add(make<NotifyItemInfo>());
    step->rewardList.back()->nTypeid = 19008;
    step->rewardList.back()->zipNum = number * 100;
    step->changeInfo = make<NotifyActivityChange>();
    step->changeInfo->nSubID = number;
    step->changeInfo->nState = state;
    return step;
}

Ref<NotifyPanelInfo> samplePage(int32_t activity)
{
    const auto page = make<NotifyPanelInfo>();
    page->nInfo = make<NotifyActivityInfo>();
    page->nInfo->nID = activity;
    page->nInfo->coinString = "￥68投资";
    // The comparison becomes a number, so days 1 and 2 get state 2, day 3 gets 1, and days 4 to 7
    // get 0.
    for (int32_t number = 1; number <= 7; ++number)
        page->rewardInfo.add(sampleStep(number, number < 3 ? 2 : number == 3));
    // An eighth entry with number 0 follows the seven days.
    page->rewardInfo.add(sampleStep(0, 15));
    return page;
}

}

void InvestmentSamples::sevendayinvestpanel()
{
    // The role and the items are set up before the window opens with data that refers to an item.
    WindowSamples::enterAs(80);
    learnItems();
    UIManager::Open("sevendayinvestpanel", samplePage(20132));
}

void InvestmentSamples::investitem()
{
    WindowSamples::enterAs(80);
    learnItems();
    // Day 3 with state 1, the same step as on the full page.
    open<InvestItemData>("investitem")->SetData(sampleStep(3, 1));
}
