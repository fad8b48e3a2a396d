/*
 * Runs the client's connection against a real server on this machine, and then the client alone
 * with messages handed to it directly. In the connection tests a watcher writes down what the
 * client announces, and the tests let time pass until its list matches. That list grows until it
 * is cleared, so each expectation repeats what came before. A test that connects more than once
 * clears the list and calls renew() between most of its attempts.
 */
#include "core/deployment.h"
#include "core/events/event_ids.h"
#include "core/model_manager.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "net/replies/reply.h"
#include "net/socket/bq_socket.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tests/kit/client_test.h"
#include "tests/net/server_test.h"

#include <thread>

using InterMsg::InterGhost;
using testing::ElementsAre;

namespace {

// The first two have an entry in the table below. The third has none, so the client can't know how
// long its message is.
constexpr int32_t plainNote = 2001, listNote = 2002, brokenNote = 2003;

// Nothing refers to this table by name; constructing it is what makes the ids known to the client.
const Replies replies = {
    {plainNote, Raise{Int}},
    {listNote, Raise{{"name", String}, {"level", Short}, {"power", Long}}},
};

struct Connection : ServerTest {
    // Each plain note then shows up in the watcher's list with its number, as in "note 7".
    Connection() { watcher->listen(plainNote, &Watcher::HearNote); }
};

TEST_F(Connection, CarriesRequestsAndReplies)
{
    // One full round over IPv4 and one over IPv6, each with a server of its own.
    for (const char* address : {"127.0.0.1", "::1"}) {
        WireServer server(address);
        socket->OnStartConnect_Click(address, server.port());
        ASSERT_TRUE(hears({"state 0", "connected"})) << address;

        client->Authenticate(3, "session", 4, 5, "uid", 6, "");
        std::optional<WireServer::Request> login;
        // The server never waits, so it is asked again and again. The assignment inside the
        // condition keeps the request that ends the waiting.
        ASSERT_TRUE(until([&] { return (login = server.next()).has_value(); }));
        EXPECT_EQ(login->id, Id::cReqAuthenticate);
        EXPECT_EQ(login->fields->readInt(), 3);
        EXPECT_EQ(login->fields->readText(), "session");
        EXPECT_EQ(login->fields->readInt(), 4);
        EXPECT_EQ(login->fields->readInt(), 5);
        // These two texts are no arguments of Authenticate; the client puts them between the
        // fourth and the fifth one.
        EXPECT_EQ(login->fields->readText(), "1");
        EXPECT_EQ(login->fields->readText(), "2");
        EXPECT_EQ(login->fields->readText(), "uid");
        EXPECT_EQ(login->fields->readInt(), 6);
        EXPECT_EQ(login->fields->readText(), "");

        server.reply(plainNote, 7);
        EXPECT_TRUE(hears({"state 0", "connected", "note 7"}));
        client->DestroyTheEnd();
        // Cleared only after the old client has been ended, so that the next round begins with an
        // empty list.
        watcher->heard.clear();
        renew();
    }
}

TEST_F(Connection, TriesTheAddressesOfAHostInTheirOrder)
{
    WireServer server;
    socket->InitSocket("game", server.port(), {"127.0.0.2", "::1", "127.0.0.1"});
    EXPECT_TRUE(hears({"state 0", "connected"}));
    EXPECT_TRUE(server.hasClient());

    watcher->heard.clear();
    renew();
    socket->InitSocket("game", server.port(), {"127.0.0.2", "127.0.0.3"});
    // Two failed addresses give one "state 1", not one each.
    EXPECT_TRUE(hears({"state 1"}));

    watcher->heard.clear();
    renew();
    // The server holds one client at a time. Without this, hasClient() below could still speak of
    // the first connection.
    server.disconnect();
    socket->OnStartConnect_Click("localhost", server.port());
    EXPECT_TRUE(hears({"state 0", "connected"}));
    EXPECT_TRUE(server.hasClient());

    watcher->heard.clear();
    renew();
    // No valid address, so it is taken for a name that nobody has.
    socket->OnStartConnect_Click("256.0.0.1", server.port());
    EXPECT_TRUE(hears({"state 1"}));
}

TEST_F(Connection, ResumesASessionThatTheServerHasClosed)
{
    const auto controller = Node::create("UIMsgReceive")->add<UIMsgReceive>();
    controller->mIsSessionClosed = true;
    controller->mSessionCloseDesp = "2#later";
    // This server lives just long enough to yield a port number on which nobody listens
    // afterwards.
    auto server = std::make_unique<WireServer>();
    const int port = server->port();
    server.reset();
    socket->InitSocket("127.0.0.1", port);
    // While the session counts as closed, a failed attempt brings the stored text instead of
    // "state 1".
    EXPECT_TRUE(hears({"closed: 2#later"}));

    watcher->heard.clear();
    WireServer back;
    socket->InitSocket("127.0.0.1", back.port());
    // Success is told as "again" in place of "state 0" and "connected", and it takes back the
    // closed flag.
    EXPECT_TRUE(hears({"again"}));
    EXPECT_FALSE(controller->mIsSessionClosed);
}

TEST_F(Connection, TellsWhenItIsCutOff)
{
    WireServer server;
    socket->InitSocket("127.0.0.1", server.port());
    // Both ends have to be ready: the client may be connected before the server has accepted it,
    // and then there would be nobody to disconnect.
    ASSERT_TRUE(until([&] { return socket->Connected() && server.hasClient(); }));
    server.disconnect();
    // Looks for the state anywhere in the list, since the events of connecting are in it too.
    EXPECT_TRUE(until([&] {
        client->Ping();
        return std::ranges::find(watcher->heard, "state 3") != watcher->heard.end();
    }));

    // One more frame lets events that are still under way arrive before the list is cleared.
    App::step(0.02);
    watcher->heard.clear();
    for (int frame = 0; frame < 5; ++frame)
        App::step(0.02);
    // The player would get a new dialog for each event.
    EXPECT_THAT(watcher->heard, testing::IsEmpty());
}

TEST_F(Connection, TheNextOneOutlivesTheEndOfTheLast)
{
    WireServer server;
    socket->InitSocket("127.0.0.1", server.port());
    ASSERT_TRUE(until([&] { return socket->Connected(); }));
    // Keeps hold of the old client, because renew() puts a new one into the fixture's own
    // reference.
    const Ref<InterClient> last = client;
    last->DestroyTheEnd();
    renew();
    socket->InitSocket("127.0.0.1", server.port());
    ASSERT_TRUE(until([&] { return socket->Connected(); }));
    // A reference to a destroyed component reads as false. The old client is gone by now, and its
    // end has not taken the new one along.
    EXPECT_FALSE(last);
    EXPECT_TRUE(client);
    // The new pair is all that is left on the holder.
    EXPECT_EQ(holder->components().size(), 2);

    client->DestroyTheEnd();
    destroyNow(socket);
    socket = holder->add<BQSocket>();  // this socket only tries whether the server is back
    // Frames in which the end of the client takes effect. The new socket is on the same holder but
    // doesn't belong to that client, so it must survive.
    App::step(0.02);
    App::step(0.02);
    EXPECT_TRUE(socket);
    EXPECT_FALSE(client);

    MsgDispatch::SendMsg(LocalMsgType::CLEARSOCKET);  // names no client, so every connection ends
    EXPECT_TRUE(until([&] { return !socket && !client; }));
}

// After a pause the system holds small packets back until the first ones are read. What the server
// sends in one frame must still arrive in one frame.
TEST_F(Connection, BringsManySmallMessagesAtOnce)
{
    TcpListener listener("127.0.0.1");
    TcpSocket line("127.0.0.1", listener.port());
    std::unique_ptr<TcpSocket> server;
    ASSERT_TRUE(until([&] { return bool(server = listener.accept()); }));
    // Some traffic in both directions comes first, so that the pause below falls into a connection
    // already in use.
    for (int talk = 0; talk < 3; ++talk) {
        line.send(Bytes(20));
        server->receive();
        server->send(Bytes(9000));
        line.receive();
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(300));
    for (int message = 0; message < 30; ++message)
        server->send(Bytes(100));
    // 30 messages of 100 bytes make 3000, and a single call has to bring them all.
    EXPECT_EQ(line.receive().size(), 3000);
}

TEST_F(Connection, LosesOnlyWhatADamagedFrameHolds)
{
    WireServer server;
    socket->InitSocket("127.0.0.1", server.port());
    ASSERT_TRUE(hears({"state 0", "connected"}));
    // Puts two messages into one frame, so that damage in the first can reach the second.
    const auto both = [](Bytes first, const Bytes& second) {
        first.insert(first.end(), second.begin(), second.end());
        return WireServer::frame(first);
    };
    watcher->heard.clear();
    server.send(both(sandbox::message(plainNote, 1), sandbox::message(plainNote, 2)));
    // Note 3 has a field too many. It is still delivered, but its end tag isn't where it should
    // be, and note 4 is lost.
    server.send(both(sandbox::message(plainNote, 3, 0), sandbox::message(plainNote, 4)));
    // The unknown id costs the rest of its frame, which is note 6.
    server.send(both(sandbox::message(brokenNote, 5), sandbox::message(plainNote, 6)));
    // The length claims far more bytes than the frame holds, so note 7 is lost with it.
    server.send(both(sandbox::message(Id::cResCommonLuaMsg, 1, 1, 0x7fffffff),
                     sandbox::message(plainNote, 7)));
    // A frame of its own: the connection has to go on after three damaged ones.
    server.reply(plainNote, 8);
    EXPECT_TRUE(hears({"note 1", "note 2", "note 3", "note 8"}));

    // The mask cancels itself out, which leaves 2 and 0 in the middle bytes. Unlike damage inside
    // a frame, this header ends the connection.
    server.send({0, uint8_t(2 ^ deployment().frameMasks.header),
                 uint8_t(deployment().frameMasks.header >> 8), 0});
    EXPECT_TRUE(hears({"note 1", "note 2", "note 3", "note 8", "state 2"}));
    EXPECT_FALSE(socket->Connected());
}

struct Client : ClientTest {
    // One test replaces the clock for the whole process. Without this, later tests would run on a
    // clock that stands still.
    ~Client() override { Clock::use(Clock::systemTime()); }
};

TEST_F(Client, AMessageBecomesItsEventWithItsFieldsByName)
{
    // The widths must match the table, Short and Long here, because the fields are read one behind
    // the other. 1 << 40 doesn't fit into 32 bits, so a shortened number would show.
    receive(listNote, Text("Ann"), int16_t(-5), int64_t(1) << 40);
    EXPECT_EQ(lastFields().at("name"), Value("Ann"));
    EXPECT_EQ(lastFields().at("level"), Value(-5));
    EXPECT_EQ(lastFields().at("power"), Value(int64_t(1) << 40));
    EXPECT_EQ(client->mLastCommand, listNote);
}

TEST_F(Client, HandsThePrivateChatsToTheNextSession)
{
    const auto controller = Node::create("UIMsgReceive")->add<UIMsgReceive>();
    client->mMainCharacter->roleID = 77;
    client->mMainCharacter->mListPrivate.set(5, {{"name", "Ann"}});
    // This entry has to vanish: the list is replaced by the client's, not merged with it.
    controller->mListPrivate.set(6, {{"name", "of an older session"}});
    client->DestroyTheEnd();
    EXPECT_EQ(controller->mPlayerRoleId, 77);
    EXPECT_THAT(controller->mListPrivate.keys().view(), ElementsAre(5));
    EXPECT_FALSE(client->mMap);

    const auto failed = make<InterClient>();  // this client never came into the game
    failed->DestroyTheEnd();
    // An end without a game before it must not overwrite the chats that are waiting for the next
    // session.
    EXPECT_THAT(controller->mListPrivate.keys().view(), ElementsAre(5));
    // The map went away with the session, and asking for a ghost must still work and yield none.
    EXPECT_FALSE(client->ghost(1));
    destroyNow(controller->node());
}

TEST_F(Client, CountsDownInALabel)
{
    const auto label = Node::create("label", node)->add<Label>();
    client->SetDownTime(2, label);
    // The first text is there at once, before any frame. For two seconds the label begins with
    // "1s", not "2s".
    std::vector<Text> shown = {label->text()};
    // 25 steps of 0.1 make 2.5 seconds, enough to see the label emptied after two. Only changes of
    // the text are recorded.
    for (int i = 0; i < 25; ++i) {
        App::step(0.1);
        if (label->text() != shown.back())
            shown.push_back(label->text());
    }
    EXPECT_THAT(shown, ElementsAre("1s", "0s", ""));
}

TEST_F(Client, ASilentServerIsNoticedAtTheSixteenthPing)
{
    // Nothing is received in between, so each ping adds to the silence. Fifteen are still
    // tolerated.
    for (int i = 0; i < 15; ++i)
        client->Ping();
    EXPECT_TRUE(raised.empty());
    client->Ping();
    EXPECT_EQ(raised, (std::vector<Raised>{{Id::cResConnetSta, 2}}));
    EXPECT_THAT(errors(), testing::ElementsAre(testing::HasSubstr("Ping16")));
}

TEST_F(Client, AHealthChangeWaitsForItsTimeAndYieldsToNewerOnes)
{
    Clock::use({[] { return 0.0; }, [] { return int64_t(0); }});  // time passes by frames alone
    App::step(0.02);  // the next step counts from the start of this frame
    const Ref<InterGhost> wolf = client->ghostOrCreate(0x80000001);
    wolf->mHp = 100;
    // Queues a change of the wolf's health that falls due the given delay after the current time.
    const auto hurt = [&](int64_t change, int64_t health, int32_t delay) {
        client->mDelayMsg.add({{"msgid", Id::cNotifyInjury},
                               {"srcid", wolf->mID},
                               {"change", change},
                               {"newhp", health},
                               {"tttime", int32_t(client->getcurtime()) + delay}});
    };
    hurt(-30, 70, 0);
    client->processDelayTimer();
    EXPECT_TRUE(raised.empty());  // a change is due only after its time, not at it

    hurt(-20, 90, 1);  // the server has sent this change before the first one
    hurt(-10, 40, 60000);
    // This goes past the delays of 0 and 1 but not past 60000, so two of the three changes are
    // handled.
    App::step(0.1);
    client->processDelayTimer();
    EXPECT_EQ(wolf->mHp, 70);
    ASSERT_EQ(raised.size(), 2u);
    // The late change claims 90, but its event carries 50, which is 70 less 20. The wolf's own
    // record stays at 70.
    EXPECT_EQ(lastFields().at("newhp"), Value(int64_t(50)));
    EXPECT_EQ(client->mDelayMsg.size(), 1);
    // Drops what still waits for this ghost, here the change of -10.
    client->dropDelayed(wolf->mID);
    EXPECT_TRUE(client->mDelayMsg.empty());
}

}
