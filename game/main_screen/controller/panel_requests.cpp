/*
 * Opens, fills and closes panels, tips and banners at the request of other parts of the game.
 * Named panels go through UIManager, some of them through reopen so that a new parameter takes
 * effect. The fly shoe button and the VIP offer are built from templates on first use and found
 * again through their Instance pointers. Panels that must not appear during loading wait in
 * routines that poll isLoading, and openpanelcor holds the one pending wait of OpenLastPanel.
 */
#include "boot/loading/loading_panel_data.h"
#include "boot/loading/map_loading.h"
#include "boot/loading/progress_ui_panel.h"
#include "boot/login/login_controller.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "economy/vip/buy_vip_panel.h"
#include "engine/assets/resource.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/tips/activity_tips.h"
#include "net/features.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/friend_attribute_panel.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"
#include "ui/windows/menu.h"
#include "world/interact/fly_shoe_button.h"

namespace {

constexpr const char* equipTips = "equiptipspanel";

// Closes the panel first if it is open, as it would keep its old parameter.
void reopen(const Text& name, const Value& param, UILayerType layer = UILayerType::Default)
{
    if (UIManager::IsPanelDisplay(name))
        UIManager::Close(name);
    UIManager::Open(name, param, 0, {}, {}, false, layer);
}

// Returns none if there is no such template.
Ref<Node> placeResource(const Text& path, const Ref<Node>& parent, Vec3 position)
{
    const Ref<Node> blueprint = builtin<Node>(path);
    if (!blueprint)
        return nullptr;
    const Ref<Node> copy = Global::AddWidget(parent, blueprint);
    copy->setLocalPosition(position);
    return copy;
}

}

void UIMsgReceive::AddActivityTips(const ValueMap& tip)
{
    // A flag of 1 selects the banner for players, and other values select the one for the system.
    const bool isPlayers = tip.at("flag") == Value(1);
    // This must stay a reference, because OperateActivityTipsPanel stores a newly built node
    // through it in the member. With a copy, each message would build another banner.
    Ref<Node>& banner = isPlayers ? activityTipsPanelForPlayer : activityTipsPanelForSystem;
    OperateActivityTipsPanel(banner, tip.at("msg").to<Text>());
    if (isPlayers)
        banner->component<ActivityTips>()->SetContentY(-40);  // below the banner of the system
}

void UIMsgReceive::OperateActivityTipsPanel(Ref<Node>& activityTipsPanel, const Text& msg)
{
    // The member can still hold a node that is already being destroyed, so a set reference alone
    // doesn't prove that the banner is usable. Otherwise the banner is kept and just receives one
    // more message.
    if (!activityTipsPanel || activityTipsPanel->dying()) {
        activityTipsPanel = Global::AddWidget(Windows, activityTipBlueprint);
        activityTipsPanel->setActive(true);
        UIManager::ChangeSpecificLayer(activityTipsPanel, UILayerType::ForegroundTip);
    }
    if (const auto banner = activityTipsPanel->component<ActivityTips>())
        banner->AddAcitivityTips(msg);
}

void UIMsgReceive::AddActivateTips(const Value& param)
{
    UIManager::Open("activatetipspanel", param);
}

void UIMsgReceive::AddEquipTips(const Value& param)
{
    reopen(equipTips, param);
}

void UIMsgReceive::AddTaskTips(const Value& notice)
{
    reopen("tasktipspanel", notice, UILayerType::ForegroundTip);
}

void UIMsgReceive::AddChangeItemTips(const Value& param)
{
    UIManager::Open("changitemtipspanel", param);
}

void UIMsgReceive::ChangeMap()
{
    MsgDispatch::SendMsg(LocalMsgType::CLOSEACTIVITYTIPS);
    if (UIManager::IsPanelDisplay(equipTips))
        UIManager::Close(equipTips);
}

void UIMsgReceive::BuySellItem(const Value& param)
{
    reopen("buysellpanel", param);
}

void UIMsgReceive::NumKeyBoard(const Value& options)
{
    reopen("numkeyboard", options);
}

void UIMsgReceive::CHANGE_NAME(const Value& param)
{
    openFeaturePanel("renamepanel", param);
}

void UIMsgReceive::OpenFULI(int32_t page)
{
    // Page 0 opens 1116 and page 2 opens 1120. Other pages, 1 included, open nothing.
    if (page == 0 || page == 2)
        SystemOpenUtil::OpenPanel(page == 0 ? 1116 : 1120);
}

// Opens the function that has waited until the player left a dungeon.
void UIMsgReceive::OpenFailedUI()
{
    // An ID of 0 means that no function is waiting.
    if (SystemOpenUtil::enterOpenUIID == 0)
        return;
    if (BqWindowMgr::Instance && BqWindowMgr::Instance->curWindow)
        UIManager::Close(BqWindowMgr::Instance->curWindow->curMenuItem->title);
    SystemOpenUtil::OpenPanel(SystemOpenUtil::enterOpenUIID);
    // Resetting the ID makes the request work once. Without it, the next call would open the same
    // function again.
    SystemOpenUtil::enterOpenUIID = 0;
}

void UIMsgReceive::processFlyShoeButton(int32_t state)
{
    // The button is built only when it is to be shown, so a request to hide it never creates one.
    // Instance is read again afterwards, since a missing template leaves nothing to show.
    if (state == 1 && !FlyShoeButton::Instance)
        if (const Ref<Node> button = placeResource("FlyShoe/FlyButton", Windows, {224, -130, 0}))
            button->setLocalScale({1.2f, 1.2f, 1});
    if (!FlyShoeButton::Instance)
        return;
    if (state == 1)
        FlyShoeButton::Instance->ShowFlyButton();
    else if (state == 0)
        FlyShoeButton::Instance->HideFlyButton();
}

void UIMsgReceive::processBuyVIPPanel(int32_t state)
{
    // State 0 destroys an open offer, while 1 and 2 show it and go on to Init. State 0 without an
    // offer passes this check and ends at the next one, so nothing is built just to be closed.
    Ref<BuyVIPPanel> offer = BuyVIPPanel::Instance;
    if (offer && state == 0)
        return destroy(offer->node());
    if (state != 1 && state != 2)
        return;
    if (!offer) {
        const Ref<Node> panel =
            placeResource("GameController/Blueprint/BuyVIPPanel/BuyVIP", Windows, {0, 63, 0});
        if (!panel)
            return;
        SetDepth(panel, 120, 0, true);
        offer = panel->component<BuyVIPPanel>();
    }
    // An offer that already exists takes this path too, so changing from state 1 to 2 reuses its
    // node and only runs Init again.
    offer->node()->setActive(true);
    offer->Init(state);
}

void UIMsgReceive::ShowPlayerAttribute(const Value& player)
{
    const Ref<FriendAttributePanelData> card = _PlayerAttributePanel;
    if (!card)
        return;
    card->node()->setActive(true);
    UIManager::AddOtherPanelLayer(card->node(), false, 1000);
    card->GetData(player.to<ValueMap>());
}

void UIMsgReceive::OpenLastPanel(int32_t uid, const Value& param)
{
    // Only the last request survives the loading. If 1113 and then 993 are asked for while the
    // game loads, the wait for 1113 is stopped and 993 alone opens.
    stopRoutine(openpanelcor);
    openpanelcor = startRoutine(DelayToOpenLastPanel(uid, param));
}

// The parameter is taken by value because the routine goes on after its caller has returned. A
// reference could then point to a value that is gone.
Routine UIMsgReceive::DelayToOpenLastPanel(int32_t uid, Value param)
{
    // The condition is checked before the first pause, so the panel opens without delay if nothing
    // is loading.
    while (isLoading())
        co_await realSeconds(0.1);
    SystemOpenUtil::OpenPanel(uid, param, true);
}

// Scripts replace this to open other windows after the loading.
Routine UIMsgReceive::WaitOpenPanel(int32_t window)
{
    constexpr int32_t guildWar = 9999;
    while (isLoading())
        co_await realSeconds(0.1);
    if (window == guildWar)
        UIManager::Open("guildwardesp");
}

bool UIMsgReceive::isLoading() const
{
    // The login controller may be absent, and then only the other two signs of loading count. One
    // sign is enough to keep the panels waiting.
    const Ref<ProgressUIPanel> progress =
        loginController ? loginController->progressUIPanel : nullptr;
    return LoadingPanelData::Instance || (progress && progress->ActiveSelf()) ||
           MapLoading::IsActiveLoading;
}
