/*
 * Carries the messages that share one common id and are told apart by their contents. A request
 * names a system and a message number, followed by the length and the bytes of its payload. A
 * reply carries a window id, a talk id and a payload; it goes out as events and then through
 * TranslateMsg to the script hooks and the routes of its window. The functions of Global prepare
 * payloads and send nothing while there is no client.
 */
#include "core/events/event_bus.h"
#include "core/global.h"
#include "engine/reflection/registry.h"
#include "net/features.h"
#include "net/message_watch.h"
#include "net/replies/reply.h"
#include "net/window_routes.h"
#include "protocol/model_serializer.h"
#include "ui/panels/ui_manager.h"

static const Replies luaMessageReplies = {
    {Id::cResCommonLuaMsg, &InterClient::netResCommonLuaMsg},
    {Id::cResCommonItem, &InterClient::netcResCommonItemMsg},
};

void InterClient::LuaMsg(const Text& sysname, int32_t msgid, const Text& data)
{
    if (sysname.empty())
        return;
    const Ref<ByteArray> message = BuildBA(Id::cReqCommonLuaMsg);
    message->write(sysname, msgid, int32_t(data.size()));
    message->writeBytes(Bytes(data.begin(), data.end()));
    SendMsg(message);
}

// The closing zero byte isn't part of the length: a payload of 3 bytes is announced as 3 and
// followed by 4 bytes. LuaMsg sends no such byte.
void InterClient::ByteLuaMsg(const Text& sysname, int32_t msgid, const Bytes& array)
{
    if (sysname.empty())
        return;
    const Ref<ByteArray> message = BuildBA(Id::cReqCommonLuaMsg);
    message->write(sysname, msgid, int32_t(array.size()));
    message->writeBytes(array);
    message->writeByte(0);
    SendMsg(message);
}

void InterClient::netResCommonLuaMsg(ByteArray& mMsg)
{
    const auto windowid = mMsg.read<int32_t>();
    const auto talkid = mMsg.read<int32_t>();
    const Ref<Stream> payload = mMsg.readPayload();
    if (MessageWatch::isOn)
        MessageWatch::tellReply(windowid, talkid);
    dispatchMsg(Id::cResCommonLuaMsg,
                ValueMap{{"windowid", windowid}, {"talkid", talkid}, {"msg", payload}});
    // A reply for a view is held back here, because TranslateMsg sends the same event once the
    // script hook has had its chance to take the reply. So the event isn't sent twice.
    if (!WindowRoute::isForView(windowid, talkid))
        MsgDispatch::SendMsg(EventId::ofReply(windowid, talkid), payload);
    // An error here doesn't stop the messages that follow.
    guard("a reply", [&] { TranslateMsg(windowid, talkid, payload); });
}

void InterClient::netcResCommonItemMsg(ByteArray& mMsg)
{
    const Ref<Stream> payload = mMsg.readPayload();
    // An error here doesn't stop the messages that follow.
    guard("changes of items", [&] { UpdateItemSystemDate(payload); });
}

// Returns whether the reply sends the hero to a treasure while he isn't on a map, so that he can't
// go there.
static bool isTreasureOutOfReach(int32_t windowid, int32_t talkid)
{
    return windowid == 62 && talkid == 1 && !Registry::getStatic("DisplayMap", "mTarget");
}

// The order decides who gets the reply. The first hook can take it, which ends everything here; if
// that hook fails, isTaken stays false and the reply goes on. HotluaTransLate serves only windows
// without routes, and HotluaAddTransLate comes after the routes.
void InterClient::TranslateMsg(int32_t windowid, int32_t talkid, const Ref<Stream>& msg)
{
    bool isTaken = false;
    guard("a script's HotluaChangeTranslate",
          [&] { isTaken = HotluaChangeTranslate(windowid, talkid, msg); });
    if (isTaken || isTreasureOutOfReach(windowid, talkid))
        return;
    if (WindowRoute::isForView(windowid, talkid))
        MsgDispatch::SendMsg(EventId::ofReply(windowid, talkid), msg);
    if (!WindowRoute::knows(windowid))
        HotluaTransLate(windowid, talkid, msg);
    for (const WindowRoute& route : WindowRoute::of(windowid, talkid))
        route.deliver(msg);
    HotluaAddTransLate(windowid, talkid, msg);
}

// Takes no reply as it stands, so TranslateMsg goes on to the routes.
bool InterClient::HotluaChangeTranslate(int32_t, int32_t, const Ref<Stream>&)
{
    return false;
}

void InterClient::HotluaTransLate(int32_t, int32_t, const Ref<Stream>&) {}

void InterClient::HotluaAddTransLate(int32_t, int32_t, const Ref<Stream>&) {}

void InterClient::ShowZhuanshufuliPanel(int32_t show)
{
    if (show == 1)
        UIManager::Open("zhuanshufulipanel");
}

void Global::SendLuaMsg(const Text& lua, int32_t msgid, const Value& t)
{
    const Bytes payload = ModelSerializer().write(t ? t : Value(""));
    if (mInterClient)
        mInterClient->ByteLuaMsg(lua, msgid, payload);
}

void Global::sendText(const Text& lua, int32_t msgid, const Text& text)
{
    if (mInterClient)
        mInterClient->LuaMsg(lua, msgid, text);
}

// The position is left at the end, as after writing. To read the bytes from the start, set it back
// to 0 first.
Ref<Stream> Global::ProtoSerialize(const Ref<Object>& t)
{
    const Ref<Stream> stream = make<Stream>(ModelSerializer().write(t));
    stream->position = stream->bytes.size();
    return stream;
}
