/*
 * Connects two panels, the VIP invitation and the alert that the time is over, to the logic
 * objects that run them. The view classes pass their events on as named messages, and the logic
 * classes subscribe to names in bind, so a name has to be spelt alike on both sides. VipDrag turns
 * a horizontal drag into the same calls as the two page buttons. VIPTIME and VIPTIMELIMIT are
 * static, so they outlive the panels.
 */
#include "economy/vip/vip_data.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "core/time/timers.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "protocol/records/character.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

int32_t VIPData::timeLeft()
{
    // A tick is 100 nanoseconds, so ten million of them make a second.
    constexpr int64_t ticksPerSecond = 10'000'000;
    const int64_t played = (Clock::utcTicks() - TimerManager::LoginTime) / ticksPerSecond;
    // With 3600 seconds granted, 600 since login and an mLoadtime of 60, 2940 are left. The result
    // goes below zero once the time is used up. The sum is made in 64 bits and clamped, so the
    // cast cannot wrap.
    return int32_t(std::clamp<int64_t>(VIPTIMELIMIT - played - world::self()->mLoadtime, INT32_MIN,
                                       INT32_MAX));
}

// clang-format off
void VIPData::onCreate() { pairWith("VIPLogic", "vIP_Awake"); }
void VIPData::onDestroy() { tellLogic("vIP_OnDestroy"); }
void VIPData::onFrame() { tellLogic("vIP_Update"); }
void VIPData::onFixedFrame() { tellLogic("vIP_FixedUpdate"); }
void VIPData::Buy_Click() { tellLogic("vIP_Buy_Click"); }
void VIPData::Cancel_Click() { tellLogic("vIP_Cancel_Click"); }
void VIPData::LQ_Click() { tellLogic("vIP_LQ_Click"); }
void VIPData::Page1_Click() { tellLogic("vIP_Page1_Click"); }
void VIPData::Page2_Click() { tellLogic("vIP_Page2_Click"); }
void VIPData::OnDragFinished() { tellLogic("vIP_OnDragFinished"); }

void VIPAlertData::onCreate() { pairWith("VIPAlertLogic", "vIPAlert_Awake"); }
void VIPAlertData::onStart() { tellLogic("vIPAlert_Start"); }
void VIPAlertData::onDestroy() { tellLogic("vIPAlert_OnDestroy"); }
void VIPAlertData::xufei() { tellLogic("vIPAlert_xufei"); }
void VIPAlertData::quxiao() { tellLogic("vIPAlert_quxiao"); }
// clang-format on

void VipDrag::onStart()
{
    // Found before the handler is installed, because OnDrag uses mVIP without a check.
    mVIP = node()->above<VIPData>();
    node()->events().drag = {this, [this](const Ref<Node>&, Vec2 delta) { OnDrag(delta); }};
}

void VipDrag::OnDrag(Vec2 delta)
{
    // Movements from -0.5 to 0.5 are ignored, so a trembling finger turns no page. Each event is
    // judged alone: 2 shows the first page, -2 the second, and 0.3 does nothing.
    constexpr float clearly = 0.5f;
    if (delta.x > clearly)
        mVIP->Page1_Click();
    else if (delta.x < -clearly)
        mVIP->Page2_Click();
}

namespace LogicLibrary {

// The name must equal the one that VIPData::onCreate passes to pairWith.
VIPLogic::VIPLogic() : ViewLogic("vIP_Awake") {}

void VIPLogic::bind()
{
    listenToView("vIP_Update", &VIPLogic::showTime);
    listenToView("vIP_Buy_Click", &VIPLogic::buy);
    listenToView("vIP_LQ_Click", &VIPLogic::buy);
    listenToView("vIP_Cancel_Click", &VIPLogic::close);
    listenToView("vIP_Page1_Click", &VIPLogic::showPrivileges);
    listenToView("vIP_Page2_Click", &VIPLogic::showPrice);
    listenToView("vIP_OnDestroy", &VIPLogic::OnDestroy);
    // Chooses the first page and also fills the texts that both pages need.
    show(Privileges);
}

void VIPLogic::OnDestroy()
{
    unlistenAll();
}

// Runs on each vIP_Update, so the label follows VIPTIME. It reads that value as it is and does not
// count it down.
void VIPLogic::showTime()
{
    Data->VIPTime->setText(VIPData::VIPTIME < 1
                               ? Global::GetTip("VIPL_T_P_D_1")
                               : TimeFormatHelper::ConvertTime(VIPData::VIPTIME, false));
}

void VIPLogic::show(Page page)
{
    Data->VIPTip->setActive(page == Privileges);
    Data->TipPanel->setActive(page == Price);
    Data->Point1->setActive(page == Privileges);
    Data->Point2->setActive(page == Price);
    // The tip gets ten times the price: 68 * 10 = 680.
    Data->TipLabel->setText(Global::GetTip("B_VIPP_11418", VIPData::VIP_PRICE * 10));
    Data->mButtonFont->setText(Global::GetTip("VIPL_10987"));
}

void VIPLogic::buy()
{
    openRecharge();
    close();
}

void VIPLogic::close()
{
    destroy(Data->node());
}

VIPAlertLogic::VIPAlertLogic() : ViewLogic("vIPAlert_Awake") {}

void VIPAlertLogic::bind()
{
    listenToView("vIPAlert_xufei", &VIPAlertLogic::renew);
    listenToView("vIPAlert_quxiao", &VIPAlertLogic::close);
    listenToView("vIPAlert_OnDestroy", &VIPAlertLogic::OnDestroy);
}

void VIPAlertLogic::OnDestroy()
{
    unlistenAll();
}

void VIPAlertLogic::renew()
{
    // The alert goes first, so that it does not stay open beside the VIP panel.
    close();
    openVip();
}

void VIPAlertLogic::close()
{
    UIManager::Close("vipalertpanel");
}

}
