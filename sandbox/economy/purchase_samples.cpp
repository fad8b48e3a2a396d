#include "sandbox/economy/purchase_samples.h"

#include "core/global.h"
#include "economy/purchase/npc_purchase.h"
#include "economy/vip/vip_top_data.h"
#include "messages/RechargePanelNamespace.h"
#include "messages/Vipwindow.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/social.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

using RechargePanelNamespace::MoneyInfo;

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
    Global::mInterClient->CurrencyNumDic.set(19008, 128);
    UIManager::Open("buysellpanel", "1170_1_9");
}

void PurchaseSamples::buypanel()
{
    constexpr int32_t potion = 2001;
    WindowSamples::enterAs(80);
    const auto dialog = open<BuyPlugs>("buypanel");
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
    dialog->InitializeBuy();
}

void PurchaseSamples::moneyinfo()
{
    WindowSamples::enterAs(80);
    openPanel("moneyinfo");
}

void PurchaseSamples::showmoney()
{
    WindowSamples::enterAs(80);
    openPanel("showmoney");
}

void PurchaseSamples::vippanel3d()
{
    constexpr struct {
        int32_t grade, price, before;
    } grades[] = {{1, 6, 0}, {2, 30, 0}, {3, 98, 0}, {14, 128, 198}, {5, 328, 0}, {6, 648, 0}};
    WindowSamples::enterAs(80);
    SystemOpenUtil::OpenPanel(1108);
    const auto vip = make<Vipwindow::s_c_vip_level_info_res>();
    vip->commonInfo = sampleGrade();
    vip->levelList.add(make<Vipwindow::VipLevelInfo>());
    vip->levelList[0]->nType = Vipwindow::enNormal;
    const auto panel = make<RechargePanelNamespace::RechargePanel>();
    for (const auto& [grade, price, before] : grades) {
        const auto info = make<MoneyInfo>();
        info->nID = grade;
        info->nMoney = price;
        info->nFirstFlag = grade != 1;
        info->nDiscountFlag = before > 0;
        info->nDiscountMoney = before;
        info->strPic = "zuan" + std::to_string(panel->listDisplayInfo.size() + 1);
        panel->listDisplayInfo.add(info);
    }
    tellReply(13, 1, vip);
    tellReply(65, 1, panel);
}

void PurchaseSamples::vipwelfareitem()
{
    vippanel3d();
}

void PurchaseSamples::viptop()
{
    WindowSamples::enterAs(80);
    open<VIPTopData>("viptop")->InitInfo(sampleGrade());
}
