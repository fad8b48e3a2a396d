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

void UIMsgReceive::onCreate()
{
    Global::uiMsgReceive = Ref(this);
    Global::mUIReceive = node();
    Global::mRTAnchor = righttopAnchor;
    GamePCSDK::InterfacePCsdk::InitSDK();
    listenToLogin();
    UIManager::SetFullShiledOpenImpl({this, &UIMsgReceive::FullShiledOpenImpl});
    UIManager::SetFullShiledCloseImpl({this, &UIMsgReceive::FullShiledCloseImpl});
    listen(InterMsg::InterProtocol::cNotifyCharacterLoad, &UIMsgReceive::askForRedPoints);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &UIMsgReceive::CommonLuaMsg);
    listen(LocalMsgType::NUM_KEY_BOARD, &UIMsgReceive::NumKeyBoard);
    listen(LocalMsgType::SHOW_PUBBGBLUEPRINT, &UIMsgReceive::ShowPubBgBlueprint);
    listen(LocalMsgType::SHOW_PUBYYBGBLUEPRINT, &UIMsgReceive::ShowPubYYBgBlueprint);
    listen(LocalMsgType::QUITNEWPLAYERTIPS, &UIMsgReceive::CloseNewPlayerTip);
}

// What doesn't decode is dropped.
template<class Message>
static void deliver(UIMsgReceive& ui, void (UIMsgReceive::*method)(const Ref<Message>&),
                    const ValueMap& reply)
{
    if (const auto message = Global::ProtoDeserialize<Message>(reply.at("msg").to<Ref<Stream>>()))
        (ui.*method)(message);
}

void UIMsgReceive::CommonLuaMsg(const ValueMap& reply)
{
    const auto route = [&](int32_t window, int32_t talk, auto method) {
        if (reply.at("windowid") == Value(window) && reply.at("talkid") == Value(talk))
            deliver(*this, method, reply);
    };
    route(67, 1, &UIMsgReceive::pushPanel);
    route(67, 2, &UIMsgReceive::pushTrial);
    route(78, 1, &UIMsgReceive::takeVersion);
    route(999, 1, &UIMsgReceive::takeRedPoints);
    route(999, 2, &UIMsgReceive::takeRedPoint);
    route(1003, 1, &UIMsgReceive::HandleTipsPanelInfo);
    route(1009, 6, &UIMsgReceive::takeBossPoints);
}

void UIMsgReceive::takeVersion(const Ref<SendVersion::S2C_SendVersion>& version)
{
    Global::mInterClient->nVersion = version->nVersion;
    MsgDispatch::SendMsg(LocalMsgType::NOTIFY_SYSTEM_VERSION, {}, true);
}

void UIMsgReceive::takeBossPoints(const Ref<BossTarget::S_C_BossTargetPoint>& points)
{
    constexpr int32_t currency = 19032;
    if (!Global::mInterClient)
        return;
    Global::mInterClient->mMainCharacter->mBossTreasureScore = points->nPoint;
    Global::mInterClient->CurrencyNumDic.set(currency, points->nPoint);
}

void UIMsgReceive::endUIEffect()
{
    if (const auto effect = std::exchange(mUIEffectNode, nullptr))
        effect->DestroyNow();
}
