/*
 * Opens the windows for purchases and VIP grades with made-up values. Samples that fill a window
 * themselves first enter through WindowSamples::enterAs, then set the data that the window shows.
 */
#include "sandbox/economy/purchase_samples.h"

#include "core/global.h"
#include "economy/purchase/npc_purchase.h"
#include "economy/vip/vip_top_data.h"
#include "messages/Vipwindow.h"
#include "net/inter_client.h"
#include "protocol/records/social.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

namespace {

Ref<Vipwindow::VipGradeInfo> sampleGrade()
{
    const auto grade = make<Vipwindow::VipGradeInfo>();
    grade->nGrade = 1;
    grade->nVipExp = 180;
    return grade;
}

}

void PurchaseSamples::buysellpanel()
{
    WindowSamples::enterAs(80);
    // Set before the window opens, so that the amount is there from the start.
    Global::mInterClient->CurrencyNumDic.set(19008, 128);
    UIManager::Open("buysellpanel", "1170_1_9");
}

void PurchaseSamples::buypanel()
{
    constexpr int32_t potion = 2001;
    WindowSamples::enterAs(80);
    const auto dialog = open<BuyPlugs>("buypanel");
    // The same item id goes into this text, which becomes "2001,1", and into the goods below, so
    // that both describe one item.
    dialog->SetID(std::to_string(potion) + ",1");
    const auto goods = make<InterMsg::InterGoods>();
    goods->type_id = potion;
    goods->number = 99;
    goods->price = 100;
    dialog->SetData({{"srcid", 7}, {"data", List<Ref<InterMsg::InterGoods>>{goods}}});
}

void PurchaseSamples::talkbuypanel()
{
    WindowSamples::enterAs(80);
    const auto dialog = open<BuyPanel>("talkbuypanel");
    dialog->mname = "金创药";
    dialog->price = "100";
    dialog->moneyType = 3;
    // Comes last, because it takes no arguments and the name, price and currency must be in the
    // fields by then.
    dialog->InitializeBuy();
}

void PurchaseSamples::vipwelfareitem()
{
    show("vippanel3d");
}

void PurchaseSamples::viptop()
{
    WindowSamples::enterAs(80);
    open<VIPTopData>("viptop")->InitInfo(sampleGrade());
}
