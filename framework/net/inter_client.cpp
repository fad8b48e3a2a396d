/*
 * Runs one connection to the game server. On each frame the socket is drained, and its frames are
 * cut into messages that ParseMsg reads into the client's state, while the request methods pack
 * their arguments and send them. Health changes that must wait lie in mDelayMsg until a repeating
 * timer, started once the connection is made, settles them and tells the event bus. DestroyTheEnd
 * takes this down again: it closes the socket, stops the timer, saves the private chats and drops
 * the map, after which the ghost lookups return null.
 */
#include "net/inter_client.h"

#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "net/answer_time.h"
#include "net/features.h"
#include "net/kept_session.h"
#include "net/socket/bq_socket.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"

#include <fmt/format.h>

using namespace InterMsg;

void InterClient::onEnable()
{
    listen(LocalMsgType::CONNECTCALLBACK, &InterClient::OnConnectHandler);
}

void InterClient::onDisable()
{
    unlisten(LocalMsgType::CONNECTCALLBACK, &InterClient::OnConnectHandler);
}

void InterClient::OnConnectHandler(const Value&)
{
    TimerBegin();
    callFeature("InterMsg.PromptString", "InitTipsColor");
}

void InterClient::onFrame()
{
    while (socket) {  // reading a message may end the connection
        const Ref<ByteArray> frame = socket->takeMessage();
        if (!frame)
            return;
        readFrame(*frame);
    }
}

void InterClient::readFrame(ByteArray& frame)
{
    constexpr int32_t endTag = 771;
    // A frame may hold several messages, one after the other. A rest of two bytes or fewer is not
    // read as a message.
    while (frame.wpos - frame.rpos > 2) {
        const int32_t start = frame.rpos;
        // ParseMsg may have stopped anywhere, so the id is read again from the start of the
        // message. This moves the read position, which no longer matters because a failed message
        // gives up the rest of the frame.
        const auto context = [&] {
            frame.rpos = start;
            return fmt::format("message {}", frame.readShort());
        };
        if (!guard(context, [&] { ParseMsg(frame); }))
            return;
        // The tag shows that the reader consumed exactly the fields that were sent. If it doesn't
        // match, the start of the next message is unknown, so the rest of this frame is dropped;
        // onFrame still goes on with the next frame.
        if (frame.readShort() != endTag) {
            LoggerHelper::Error(
                "endtag-----------------------------------------------------------------" +
                std::to_string(mLastCommand));
            return;
        }
    }
}

void InterClient::TimerBegin()
{
    startRoutine(DelayToProcessDelayTimerSafe());
}

Routine InterClient::DelayToProcessDelayTimerSafe()
{
    co_await nextFrame();
    // The timer is known by this name, and DestroyTheEnd cancels it with the same string, so the
    // two must stay equal.
    callEvery("processDelayTimerSafe", 0.02f, 0.02f);
}

void InterClient::processDelayTimerSafe()
{
    processDelayTimer();
}

void InterClient::processDelayTimer()
{
    const int64_t now = getcurtime();
    List<ValueMap> due;
    // Due messages are taken out before any of them is settled, because settling raises events
    // whose handlers may change mDelayMsg. A message whose time equals now waits for the next
    // pass.
    mDelayMsg.removeIf([&](const ValueMap& message) {
        const bool isDue = message.at("tttime").exact<int32_t>() < now;
        if (isDue)
            due.add(message);
        return isDue;
    });
    for (const ValueMap& message : due)
        if (message.at("msgid") == Value(InterProtocol::cNotifyInjury))
            settleInjury(message);
}

void InterClient::settleInjury(const ValueMap& injury)
{
    const uint32_t id = injury.at("srcid").exact<uint32_t>();
    const Ref<InterGhost> hurt = ghost(id);
    if (hurt) {
        const int64_t change = injury.at("change").exact<int64_t>();
        const int64_t health = injury.at("newhp").exact<int64_t>();
        // With a health of 500, a change of -30 and a newhp of 470, the health becomes 470. With a
        // newhp of 600 the health stays 500 and only the event's newhp is changed, to 470. A dead
        // object gets 0 in the other branch, whatever newhp says.
        if (change < 0 && health >= hurt->mHp)  // a later message has set the health already
            injury.set("newhp", hurt->mHp + change);
        else
            hurt->mHp = hurt->mDead ? 0 : health;
    }
    send(InterProtocol::cReqFreshHPMP);
    if (hurt && hurt->mHp < 0)
        hurt->mHp = 0;
    // The event goes out even if the object has left the map, so its handlers can't count on
    // finding a ghost for srcid.
    dispatchMsg(InterProtocol::cNotifyInjury, injury);
}

void InterClient::dropDelayed(uint32_t srcid)
{
    mDelayMsg.removeIf(
        [&](const ValueMap& message) { return message.at("srcid") == Value(srcid); });
}

void InterClient::Ping(const Value&, const Value&)
{
    mPingTick = getcurtime();
    AnswerTime::notePing();
    // With a limit of 15, the 16th ping without an answer reports the lost connection. The count
    // isn't reset here, so further pings report it again until something else sets it back.
    if (++mPingWatchDog > uint32_t(PintMaxTime)) {
        LoggerHelper::Error("DisconnectInLogin Ping" + std::to_string(mPingWatchDog));
        dispatchMsg(InterProtocol::cResConnetSta, 2, true);
    }
    send(InterProtocol::cReqPing);
}

void InterClient::Closed()
{
    if (socket)
        socket->Close();
    // The loop in onFrame tests this pointer, so clearing it also stops the reading when a message
    // handler closes the connection.
    socket = nullptr;
}

// Keeps the player's private chats for the next connection. If the connection ends before the
// character is loaded, there are none, and those kept from the last one stay as they are.
static void keepPrivateChats(const InterMsg::InterCharacter& self)
{
    const Ref<KeptSession> session = KeptSession::current();
    if (!session || self.roleID == 0)
        return;
    // The exchange stores the new role and returns the former one. Chats of another role are
    // thrown away; for the same role the new entries are laid over the old ones, partner by
    // partner.
    if (std::exchange(session->mPlayerRoleId, self.roleID) != self.roleID)
        session->mListPrivate = {};
    for (const auto& [role, partner, _] : self.mListPrivate)
        session->mListPrivate.set(role, partner);
}

// Needs mMainCharacter to be set. The chats are saved before CLEARSOCKET is sent, so its listeners
// find them already in the kept session.
void InterClient::DestroyTheEnd()
{
    Closed();
    cancelCalls("processDelayTimerSafe");
    keepPrivateChats(*mMainCharacter);
    mMap = nullptr;
    MsgDispatch::SendMsg(LocalMsgType::CLEARSOCKET, Ref(this));
}

Text InterClient::SessionID() const
{
    return mSessionID;
}

void InterClient::processIOError() {}
void InterClient::processSecurityError() {}

void InterClient::Authenticate(int32_t authType, const Text& session_id, int32_t authseed,
                               int32_t authid, const Text& uid, int32_t authTime,
                               const Text& plat_id)
{
    mSessionID = session_id;
    // The two codes are used only as a pair: if either is empty, both fall back to the fixed
    // values.
    const bool isKnownChannel = !Global::qdcode1.empty() && !Global::qdcode2.empty();
    send(InterProtocol::cReqAuthenticate, authType, session_id, authseed, authid,
         isKnownChannel ? Global::qdcode1 : "1", isKnownChannel ? Global::qdcode2 : "2", uid,
         authTime, plat_id);
}

void InterClient::EnterGame(const Text& character_name, int64_t charcter_uid)
{
    send(InterProtocol::cReqEnterGame, charcter_uid, character_name, channelName(), Device::id());
}

void InterClient::UpdateTicket()
{
    send(InterProtocol::cReqUpdateTicket);
}

void InterClient::InfoPlayer(int64_t roleid, const Text& player_name)
{
    if (const auto* windows = mTargetEquipWindow.find(0))
        windows->clear();
    // Old details are cleared before the request, so that the reply doesn't mix with those of an
    // earlier look. The record with id 0 is cleared whoever is asked for. The map must exist here.
    for (const auto& [id, player, _] : mMap->mMiniGhosts)
        if (player->roleID == roleid || id == 0) {
            player->mInfoItems.clear();
            player->mEquipGemInfoDic.clear();
        }
    send(InterProtocol::cReqInfoPlayer, roleid, player_name);
}

void InterClient::GetGuildInfo(const Text& guild_name, int32_t flags)
{
    send(InterProtocol::cReqGetGuildInfo, guild_name, flags);
}

void InterClient::SetGuildInfo(const Text& guild_name, const Text& desp, const Text& notice)
{
    send(InterProtocol::cReqSetGuildInfo, guild_name, desp, notice);
}

RoutineHandle InterClient::SetDownTime(int32_t seconds, const Ref<Label>& label)
{
    return startRoutine(DownTime(seconds, label));
}

void InterClient::StopDownTime(const RoutineHandle& countDown)
{
    stopRoutine(countDown);
}

Routine InterClient::DownTime(int32_t seconds, Ref<Label> label)
{
    // A start value of 3 shows "2s", "1s" and "0s" for a second each and then empties the label.
    // Zero or less leaves the label untouched.
    while (seconds >= 1) {
        label->setText(std::to_string(--seconds) + "s");
        co_await realSeconds(1);
        if (seconds == 0)
            label->setText({});
    }
}

static Ref<InterGhost> findOrCreate(const Map<uint32_t, Ref<InterGhost>>& ghosts, uint32_t id)
{
    // A missing id gets an empty slot, which is filled through this reference, so the record is
    // already in the map when it is returned and later calls find the same one.
    Ref<InterGhost>& ghost = ghosts[id];
    if (!ghost) {
        ghost = make<InterGhost>();
        ghost->mID = id;
    }
    return ghost;
}

Ref<InterGhost> InterClient::ghost(uint32_t id) const
{
    return mMap ? mMap->mGhosts.get(id) : nullptr;
}

// Needs a map, unlike ghost, which returns null without one.
Ref<InterGhost> InterClient::ghostOrCreate(uint32_t id)
{
    return findOrCreate(mMap->mGhosts, id);
}

Ref<InterGhost> InterClient::miniGhost(uint32_t id) const
{
    return mMap ? mMap->mMiniGhosts.get(id) : nullptr;
}

Ref<InterGhost> InterClient::miniGhostOrCreate(uint32_t id)
{
    return findOrCreate(mMap->mMiniGhosts, id);
}
