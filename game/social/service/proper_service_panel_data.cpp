#include "social/service/proper_service_panel_data.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

using Notice = Misc::msg_s_c_gm_info_ntfy;

void ProperServicePanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &ProperServicePanelData::CommonLuaMsg);
}

void ProperServicePanelData::Init(const Value& param)
{
    if (param.is<Ref<Notice>>())
        RefreshInfo(param.exact<Ref<Notice>>());
    else if (!param && Global::mInterClient)
        Global::mInterClient->LuaMsg("misc", 111, "");
}

void ProperServicePanelData::CommonLuaMsg(const ValueMap& reply)
{
    if (reply.at("windowid") != Value(2009) || reply.at("talkid") != Value(14))
        return;
    if (const auto info = Global::ProtoDeserialize<Notice>(reply.at("msg").to<Ref<Stream>>()))
        RefreshInfo(info);
}

void ProperServicePanelData::RefreshInfo(const Ref<Notice>& info)
{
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
    const bool isEarned = !threshold.empty() && recharged >= StringExpand::BQToInt(threshold);
    serviceContact_lbl->setText(Global::GetTip("ServiceContact", isEarned ? number : "******"));
    if (isEarned)
        money_lbl->setText({});
}

void ProperServicePanelData::GotoClick()
{
    constexpr int32_t recharge = 1108;
    SystemOpenUtil::OpenPanel(recharge);
    CloseClick();
}

void ProperServicePanelData::CloseClick()
{
    UIManager::Close("properservicepanel");
}

void ProperServicePanelData::PlaySound()
{
    Global::OpenCloseSound();
}
