/*
 * Shows how much the player has recharged, a contact and the gifts from the global config. A
 * notice arrives as the parameter of Init or later by message 2009, 14, and RefreshInfo handles
 * both.
 */
#include "social/service/proper_service_panel_data.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "economy/recharge/open_recharge.h"
#include "items/cells/item_cells.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "ui/panels/ui_manager.h"

using Notice = Misc::msg_s_c_gm_info_ntfy;

void ProperServicePanelData::onCreate()
{
    listen(2009, 14, &ProperServicePanelData::RefreshInfo);
    CreateReward(Global::GetGlobalConfig("VipServiceAward"));
}

void ProperServicePanelData::Init(const Value& param)
{
    // A parameter of another kind is ignored, and without mInterClient nothing is asked.
    if (param.is<Ref<Notice>>())
        RefreshInfo(param.exact<Ref<Notice>>());
    else if (!param && Global::mInterClient)
        Global::SendLuaMsg("misc", 111);
}

void ProperServicePanelData::RefreshInfo(const Ref<Notice>& info)
{
    // This order matters: SetServiceContact empties money_lbl once the contact is earned, and
    // RefreshMoney would fill it again.
    RefreshMoney(info->rechargeLimit);
    SetServiceContact(info->contactNo, info->rechargeLimit);
}

void ProperServicePanelData::RefreshMoney(int32_t recharged)
{
    money_lbl->setText(Global::GetTip("TOPUPTXT", recharged));
}

void ProperServicePanelData::SetServiceContact(const Text& number, int32_t recharged)
{
    const Text threshold = Global::GetGlobalConfig("VipServiceTopUpAmount");
    // With a threshold of "1000", 1000 shows the number and 999 the asterisks. An empty setting
    // hides the number from everyone.
    const bool isEarned = !threshold.empty() && recharged >= StringExpand::BQToInt(threshold);
    const Text told = isEarned ? number : "******";
    const Text contact = Global::GetTip("ServiceContact", told);  // not every table has this text
    serviceContact_lbl->setText(contact.empty() ? told : contact);
    if (isEarned)
        money_lbl->setText({});
}

void ProperServicePanelData::CreateReward(const Text& rewards)
{
    Rewards gifts;
    // A piece without exactly two parts is skipped, so "1001;5|1002" gives one gift.
    for (const Text& gift : StringHelper::SplitString(rewards, '|'))
        if (const List<Text> pair = StringHelper::SplitString(gift, ';'); pair.size() == 2)
            gifts.entries.push_back({BQUtil::ParseInt(pair[0]), BQUtil::ParseInt(pair[1])});
    showRewards(gift_grid, gifts);
}

void ProperServicePanelData::GotoClick()
{
    openRecharge();
    CloseClick();
}

void ProperServicePanelData::CloseClick()
{
    UIManager::Close("properservicepanel");
}
