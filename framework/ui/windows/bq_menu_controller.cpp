/*
 * Runs the frame around tabbed content: its title, its events and its closing. onCreate subscribes
 * to changes of money, level and open functions, and onStart publishes the frame as Instance,
 * which InstanceSetTitle uses. Both SetTitle overloads end in SetTitleSp, which shows a title
 * either as a picture or as text.
 */
#include "ui/windows/bq_menu_controller.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/panels/interface_root.h"
#include "ui/windows/bq_window_mgr.h"

void BqMenuController::onCreate()
{
    type0ItemGrid->repositioned.add({this, &BqMenuController::fitMenuBarLine});
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &BqMenuController::GameMoneyChange);
    listen(functionsChanged, &BqMenuController::refreshTabs);
    listen(InterMsg::InterProtocol::cNotifyWindowIcon, &BqMenuController::refreshTabs);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &BqMenuController::refreshTabs);
    bgTex->setMainTexture(BqWindowMgr::Instance->FullShieldBgTex());
    initOtherCoin();
}

void BqMenuController::onStart()
{
    Instance = Ref(this);
}

void BqMenuController::onEnable()
{
    GameMoneyChange();
}

void BqMenuController::SetTitle(const Ref<BqMenuItem>& item)
{
    // Takes the first name that isn't empty, in this order. If the atlas has no such picture,
    // titleDisplayName is used instead.
    Text picture;
    for (const Text& name :
         {item->DisplayName, item->UID, item->titleDisplayName, item->title, item->Name})
        if (picture.empty())
            picture = name;
    SetTitle(titleSprite->atlas()->has(picture) ? picture : item->titleDisplayName);
}

void BqMenuController::SetTitle(const Text& title)
{
    SetTitleSp(title);
}

void BqMenuController::SetTitleSp(const Text& title)
{
    const bool isPicture = titleSprite->atlas()->has(title);
    // One of the two is emptied each time, so an earlier title can't remain beside the new one.
    titleSprite->setSpriteName(isPicture ? title : "");
    titleSprite->fitToPixels();
    titleLabel->setText(isPicture ? "" : title);
}

void BqMenuController::InstanceSetTitle(const Text& title)
{
    if (Instance)
        Instance->SetTitle(title);
}

bool BqMenuController::CheckTitle(const Text& title)
{
    // Bytes from 128 up belong to multi-byte characters and are skipped, so a purely Chinese title
    // gives false and "VIP" gives true. The unsigned type matters, as std::isalnum must not get a
    // negative value.
    return std::ranges::any_of(title, [](uint8_t c) { return c < 128 && std::isalnum(c); });
}

void BqMenuController::ShowBaiDiBG(bool show)
{
    baiDiBG->setActive(show);
}

void BqMenuController::Reshape()
{
    // A width of 1280 gives (1280 - 20) / 2 - 30 = 600.
    TransformUtil::SetX(closeBtn, float((int(bqFullShield->size.x) - 20) / 2 - 30));
}

void BqMenuController::Close()
{
    Global::CloseButtonSound();
    clearRows();
    node()->setActive(false);
    bqFullShield->Close(true);
    BqWindowCacheMgr::GetInstance().ClearCache();
    MsgDispatch::SendMsg(LocalMsgType::BQMENU_CLOSE, bqFullShield);
    if (Global::mInterClient)
        Global::mInterClient->mReqAuctionDataPanelState.clear();
    InterfaceRoot::current()->endUIEffect();
}

void BqMenuController::DestroyPanel(const Ref<Node>& panel)
{
    SceneNodeExpand::BQHide(panel);
    destroy(panel);
}
