#include "sandbox/economy/vip_samples.h"

#include "config/json_db.h"
#include "economy/cards/privilege_card.h"
#include "economy/vip/buy_vip_panel.h"
#include "economy/vip/legend_panel.h"
#include "economy/vip/vip_level_types.h"
#include "economy/vip/vip_rows.h"
#include "economy/vip/vip_ui_def.h"
#include "messages/PrivilegeCard.h"
#include "messages/RechargePanelNamespace.h"
#include "messages/Vipwindow.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "tables/vip_levelDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using namespace Vipwindow;

namespace {

Ref<VipGradeInfo> secondGrade()
{
    const auto grade = make<VipGradeInfo>();
    grade->nGrade = 2;
    grade->nVipExp = 420;
    return grade;
}

}

void VipSamples::viplevelpanel()
{
    constexpr int32_t memberships = 1220;
    WindowSamples::enterAs(80);
    SystemOpenUtil::OpenPanel(memberships, 1);
    soon([] {
        const auto info = make<s_c_vip_level_info_res>();
        info->commonInfo = secondGrade();
        for (const auto& [kind, days] : {std::pair(1, -1), {2, 12}, {3, 0}}) {
            info->levelList.add(make<VipLevelInfo>());
            info->levelList.back()->nType = VipLevelType(kind);
            info->levelList.back()->nRemainDay = days;
            info->stateList.add(make<DailyAwardInfo>());
            info->stateList.back()->nType = VipLevelType(kind);
            info->stateList.back()->nState = kind == 2 ? 1 : 2;
        }
        tellReply(13, 1, info);
    });
}

void VipSamples::viplevelitem()
{
    WindowSamples::enterAs(80);
    open<VIPLevelItemData>("viplevelitem")->SetVipLvDB(JsonDB::Get_vip_levelDB(2));
}

void VipSamples::legendpanel()
{
    constexpr int32_t grades = 1222;
    WindowSamples::enterAs(80);
    SystemOpenUtil::OpenPanel(grades);
    soon([] {
        const auto awards = make<s_c_vip_grade_award_Info_res>();
        awards->commonInfo = secondGrade();
        for (const int32_t grade : {1, 2, 3}) {
            awards->stateList.add(make<GradeAwardInfo>());
            awards->stateList.back()->nGrade = grade;
            awards->stateList.back()->nState = grade == 3 ? 1 : 2;
            awards->stateList.back()->buyState = 1;
        }
        tellReply(13, 4, awards);
    });
}

void VipSamples::legenditem()
{
    WindowSamples::enterAs(80);
    open<LegendVIPItemData>("legenditem")->Init(2, "仓库再扩充20格");
}

void VipSamples::vipprivilegecardpanel()
{
    constexpr int32_t firstCard = 1008604;
    WindowSamples::enterAs(80);
    const auto card = make<PrivilegeCard::PrivilegeCardNode>();
    card->nId = 1;
    card->nActTime = 30;
    card->nActAwardsState = 2;
    card->nDailyAwardsState = 1;
    world::self()->privilegeCardDic.set(1, card);
    SystemOpenUtil::OpenPanel(firstCard);
}

void VipSamples::privilegecardline()
{
    WindowSamples::enterAs(80);
    open<VIPPrivilegeCardItemData>("privilegecardline")->Init(1, "商城购物享受9折优惠");
}

void VipSamples::yuekapanel()
{
    constexpr int32_t monthCards = 1128;
    WindowSamples::enterAs(80);
    SystemOpenUtil::OpenPanel(monthCards);
    soon([] {
        const auto cards = make<RechargePanelNamespace::NotifyYuekaInfo>();
        for (const int32_t id : {1011, 1012}) {
            cards->listYuKa.add(make<RechargePanelNamespace::NotifyYueKa>());
            cards->listYuKa.back()->nID = id;
            cards->listYuKa.back()->leftTime = id == 1011 ? 12 : 0;
            cards->listYuKa.back()->nState = id == 1011 ? 1 : 0;
        }
        tellReply(65, 2, cards);
    });
}

void VipSamples::vipgraderow()
{
    WindowSamples::enterAs(80);
    const auto grade = make<VIPUIDef>();
    grade->id = 1200;
    grade->name = "钻石VIP";
    grade->sprite_name = "function_premium";
    open<VIP3DDownItemData>("vipgraderow")->Init(grade);
}

void VipSamples::viprechargerow()
{
    WindowSamples::enterAs(80);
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
