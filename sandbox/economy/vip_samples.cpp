/*
 * Opens rows and panels of the VIP windows one at a time, each filled with fixed data. Every
 * method first enters the game through WindowSamples and then opens its piece and initialises it.
 * Some rows come from the tables; others are built by hand.
 */
#include "sandbox/economy/vip_samples.h"

#include "config/json_db.h"
#include "economy/cards/privilege_card.h"
#include "economy/vip/buy_vip_panel.h"
#include "economy/vip/legend_panel.h"
#include "economy/vip/vip_level_types.h"
#include "economy/vip/vip_rows.h"
#include "economy/vip/vip_ui_def.h"
#include "messages/RechargePanelNamespace.h"
#include "sandbox/samples/windows.h"

void VipSamples::viplevelitem()
{
    WindowSamples::enterAs(80);
    open<VIPLevelItemData>("viplevelitem")->SetVipLvDB(JsonDB::Get_vip_levelDB(2));
}

void VipSamples::legenditem()
{
    WindowSamples::enterAs(80);
    open<LegendVIPItemData>("legenditem")->Init(2, "仓库再扩充20格");
}

void VipSamples::privilegecardline()
{
    WindowSamples::enterAs(80);
    open<VIPPrivilegeCardItemData>("privilegecardline")->Init(1, "钻石商店和元宝商店享受9折优惠");
}

void VipSamples::vipgraderow()
{
    WindowSamples::enterAs(80);
    // Built by hand, so the look of this row doesn't change with the tables.
    const auto grade = make<VIPUIDef>();
    grade->id = 1200;
    grade->name = "钻石VIP";
    grade->sprite_name = "function_premium";
    open<VIP3DDownItemData>("vipgraderow")->Init(grade);
}

void VipSamples::viprechargerow()
{
    WindowSamples::enterAs(80);
    // Stands in for the server's message about a month card, here with 12 days left.
    const auto card = make<RechargePanelNamespace::NotifyYueKa>();
    card->nID = 1011;
    card->nState = 1;
    card->leftTime = 12;
    open<VIP3DRechargeItemData>("viprechargerow")->InitYueKaInfo(card);
}

void VipSamples::paypanel()
{
    WindowSamples::enterAs(80);
    open<PayPanelData>("paypanel")->Init("1#3");
}

void VipSamples::buyvip()
{
    WindowSamples::enterAs(80);
    open<BuyVIPPanel>("buyvip")->Init(2);
}
