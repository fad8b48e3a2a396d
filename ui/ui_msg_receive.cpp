/*
 * Sets up the in-game controller: on creation it publishes itself and its anchor through Global,
 * gives UIManager its full-screen handlers and binds network and local events to its methods. It
 * also takes in the server's version and ends the running effect.
 */
#include "ui/ui_msg_receive.h"

#include "core/event_bus.h"
#include "core/event_ids.h"
#include "core/global.h"
#include "messages/RedPoint.h"
#include "messages/SendVersion.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "ui/assets/ui_effect_node.h"
#include "ui/framework/ui_manager.h"

void UIMsgReceive::onCreate()
{
    Global::uiMsgReceive = Ref(this);
    Global::mRTAnchor = righttopAnchor;
    UIManager::SetFullShiledOpenImpl({this, &UIMsgReceive::FullShiledOpenImpl});
    UIManager::SetFullShiledCloseImpl({this, &UIMsgReceive::FullShiledCloseImpl});
    listen(InterMsg::InterProtocol::cNotifyCharacterLoad, &UIMsgReceive::askForRedPoints);
    listen(InterMsg::InterProtocol::cResCommonLuaMsg, &UIMsgReceive::CommonLuaMsg);
    listen(LocalMsgType::NUM_KEY_BOARD, &UIMsgReceive::NumKeyBoard);
    listen(LocalMsgType::SHOW_PUBBGBLUEPRINT, &UIMsgReceive::ShowPubBgBlueprint);
    listen(LocalMsgType::SHOW_PUBYYBGBLUEPRINT, &UIMsgReceive::ShowPubYYBgBlueprint);
}

void UIMsgReceive::CommonLuaMsg(const ValueMap& reply)
{
    // This message is shared by many windows, so replies for others are passed over here.
    if (reply.at("windowid") != Value(78) || reply.at("talkid") != Value(1))
        return;
    const auto version =
        Global::ProtoDeserialize<SendVersion::S2C_SendVersion>(reply.at("msg").to<Ref<Stream>>());
    if (!version)
        return;
    // Stored before the event goes out, since the event itself carries no version.
    Global::mInterClient->nVersion = version->nVersion;
    MsgDispatch::SendMsg(LocalMsgType::NOTIFY_SYSTEM_VERSION, {}, true);
}

void UIMsgReceive::endUIEffect()
{
    // The field is emptied before DestroyNow, so a second call finds nothing to end.
    if (const auto effect = std::exchange(mUIEffectNode, nullptr))
        effect->DestroyNow();
}
