/*
 * Two requests bring the memberships and the grades in separate replies, and the code copes with
 * either order. The last membership reply is kept, so showGrades can title its new rows from it,
 * and showVip titles the rows that are already there. The same pair is asked for again on message
 * 65, 4. One configured flag decides whether icon and balance are those of diamonds or of the
 * other money.
 */
#include "economy/recharge/vip_panel3d_data.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "economy/recharge/vip_welfare_item_data.h"
#include "economy/vip/vip_top_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "messages/RechargePanelNamespace.h"
#include "messages/Vipwindow.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using RechargePanelNamespace::MoneyInfo;

static bool sellsOtherMoney()
{
    return Global::GetGlobalConfig("OpenOtherMoneyFlag") == "1";
}

void VIPPanel3DData::onCreate()
{
    constexpr const char* otherMoney = "19034";
    listen(13, 1, &VIPPanel3DData::showVip);
    listen(65, 1, &VIPPanel3DData::showGrades);
    listen(65, 4, &VIPPanel3DData::Ask);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange,
           &VIPPanel3DData::Process_GameMoneyChange);
    icon_spr->node()->setActive(!sellsOtherMoney());
    icon_tex->node()->setActive(sellsOtherMoney());
    if (sellsOtherMoney())
        showItemPicture(icon_tex, otherMoney);
}

void VIPPanel3DData::onStart()
{
    topData = Global::AddWidget<VIPTopData>(creatVIPTop, VipTop->node());
    // A reply may have come before the top part existed. showVip then only kept it, and it is
    // shown here.
    if (vip)
        topData->InitInfo(vip->commonInfo);
    Process_GameMoneyChange();
    Ask();
}

void VIPPanel3DData::Ask()
{
    Global::mInterClient->LuaMsg("vip", 100, "");
    Global::mInterClient->LuaMsg("vip", 200, "");
}

void VIPPanel3DData::showGrades(const Ref<RechargePanelNamespace::RechargePanel>& panel)
{
    // The sort works on a copy, so the order in the message is left alone.
    const List<Ref<MoneyInfo>> grades = panel->listDisplayInfo.clone();
    grades.sort(
        [](const Ref<MoneyInfo>& a, const Ref<MoneyInfo>& b) { return a->nMoney < b->nMoney; });
    showRows(welfareItemGrid, welfareItemBlueprint, grades,
             [this](VIPWelfareItemData& row, const Ref<MoneyInfo>& grade) {
                 row.Init(grade);
                 row.FreshTitleTex(vip);
             });
}

void VIPPanel3DData::showVip(const Ref<Vipwindow::s_c_vip_level_info_res>& info)
{
    vip = info;
    if (topData)
        topData->InitInfo(info->commonInfo);
    // Of the rows, only the titles depend on the memberships, so they are not built anew.
    for (const auto& row : shownRows<VIPWelfareItemData>(welfareItemGrid))
        row->FreshTitleTex(vip);
}

void VIPPanel3DData::Process_GameMoneyChange()
{
    const InterMsg::InterCharacter& hero = *world::self();
    money_lbl->setText(
        StringHelper::GetMoneyShortNum(sellsOtherMoney() ? hero.mThirtPartyCoin : hero.mDiamond));
}
