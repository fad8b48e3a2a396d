#include "main_screen/controller/ui_msg_receive.h"

#include "boot/sdk/interface_pc_sdk.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "messages/BossTarget.h"
#include "messages/PushPanelNamespace.h"
#include "messages/RedPoint.h"
#include "messages/SendVersion.h"
#include "messages/TipsPanelSpace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "ui/assets/ui_effect_node.h"
#include "ui/panels/ui_manager.h"

Ref<UIMsgReceive> UIMsgReceive::instance;
List<Text> UIMsgReceive::mLocalEmail;

void UIMsgReceive::onCreate()
{
    instance = this;
    Global::uiMsgReceive = Ref(this);
    Global::mUIReceive = node();
    Global::mRTAnchor = righttopAnchor;
    GamePCSDK::InterfacePCsdk::InitSDK();
    listenToInterface();
    UIManager::SetFullShiledOpenImpl({this, &UIMsgReceive::FullShiledOpenImpl});
    UIManager::SetFullShiledCloseImpl({this, &UIMsgReceive::FullShiledCloseImpl});
    listen(InterMsg::InterProtocol::cNotifyCharacterLoad, &UIMsgReceive::cNotifyCharacterLoad);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &UIMsgReceive::CommonLuaMsg);
    listen(LocalMsgType::NUM_KEY_BOARD, &UIMsgReceive::NumKeyBoard);
    listen(LocalMsgType::SHOW_PUBBGBLUEPRINT, &UIMsgReceive::ShowPubBgBlueprint);
    listen(LocalMsgType::SHOW_PUBYYBGBLUEPRINT, &UIMsgReceive::ShowPubYYBgBlueprint);
    listen(LocalMsgType::QUITNEWPLAYERTIPS, &UIMsgReceive::CloseNewPlayerTip);
}

void UIMsgReceive::onStart() {}

void UIMsgReceive::onFixedFrame()
{
    fadeMainScreenIn();
}

void UIMsgReceive::onFrame() {}

void UIMsgReceive::onDestroy() {}

static void takeVersion(const Ref<SendVersion::S2C_SendVersion>& version)
{
    Global::mInterClient->nVersion = version->nVersion;
    MsgDispatch::SendMsg(LocalMsgType::NOTIFY_SYSTEM_VERSION, {}, true);
}

static void takeBossPoints(const Ref<BossTarget::S_C_BossTargetPoint>& points)
{
    constexpr int32_t currency = 19032;
    if (!Global::mInterClient)
        return;
    Global::mInterClient->mMainCharacter->mBossTreasureScore = points->nPoint;
    Global::mInterClient->CurrencyNumDic.set(currency, points->nPoint);
}

static void takeRedPoints(const Ref<RedPoint::RedPointMsg>& list)
{
    constexpr int32_t forecast = 1305;
    for (const Ref<RedPoint::RedPointInfo>& point : list->pointlist) {
        Global::mInterClient->mRedPointDic.set(point->windowid, point->redpointnum);
        if (point->windowid == forecast)
            MsgDispatch::SendMsg("FunctionOfForecast");
        MsgDispatch::SendMsg(LocalMsgType::HUODONG_RED_POINT, point->windowid, true);
    }
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, -1, true);
}

static void takeRedPoint(const Ref<RedPoint::RedPointInfo>& point)
{
    Global::mInterClient->mRedPointDic.set(point->windowid, point->redpointnum);
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, point->windowid, true);
}

static void pushPanel(const Ref<PushPanelNamespace::PushPanel>& push)
{
    UIManager::CloseAll();
    Global::uiMsgReceive->OpenLastPanel(push->nId, {});
}

static void pushTrial(const Ref<PushPanelNamespace::PushModel>& trial)
{
    constexpr int32_t trialPanel = 993;
    UIManager::CloseAll();
    Global::uiMsgReceive->OpenLastPanel(trialPanel, trial);
}

static void showTipsPanel(const Ref<TipsPanelSpace::TipsPanelInfo>& info)
{
    Global::uiMsgReceive->HandleTipsPanelInfo(info);
}

void UIMsgReceive::CommonLuaMsg(const ValueMap& reply)
{
    const auto route = [&]<class M>(int32_t window, int32_t talk, void (*take)(const Ref<M>&)) {
        if (reply.at("windowid") == Value(window) && reply.at("talkid") == Value(talk))
            if (const auto message = Global::ProtoDeserialize<M>(reply.at("msg").to<Ref<Stream>>()))
                take(message);
    };
    route(67, 1, pushPanel);
    route(67, 2, pushTrial);
    route(78, 1, takeVersion);
    route(999, 1, takeRedPoints);
    route(999, 2, takeRedPoint);
    route(1003, 1, showTipsPanel);
    route(1009, 6, takeBossPoints);
}

void UIMsgReceive::cNotifyCharacterLoad()
{
    Global::mInterClient->mRedPointDic.clear();
    Global::mInterClient->LuaMsg("redpoint", 100, "");
}
