/*
 * Opens a real game server on a loopback address and talks to it through players, each with a
 * connection of its own. Since the answers come over sockets, the tests wait with awaits() or
 * until() for a message before they check what it should have changed. They cover a role that
 * survives a lost connection, what players see of each other, and requests that must be refused.
 */
#include "assets/cache/package_only.h"
#include "core/deployment.h"
#include "protocol/records/map.h"
#include "sandbox/server/game_server.h"
#include "tests/sandbox/player.h"

#include <gmock/gmock.h>

using sandbox::GameServer;

namespace {

struct LocalServer : testing::TestWithParam<const char*> {
    sandbox::Accounts accounts;
    Ref<GameServer> server = Node::create("LocalWorld")->add<GameServer>();

    LocalServer()
    {
        usePackageOnly();
        usePackagedTables();
        // Port 0 lets the system pick a free one, which the tests then read from port().
        server->open(accounts, 0, GetParam());
    }
    // The server was opened with the accounts, so it is destroyed here, while that member still
    // lives.
    ~LocalServer() override { destroyNow(server->node()); }
};
// Each test runs twice, once over IPv4 and once over IPv6.
INSTANTIATE_TEST_SUITE_P(OnLoopback, LocalServer, testing::Values("127.0.0.1", "::1"));

TEST_P(LocalServer, KeepsARoleAndItsPlaceOverACutConnection)
{
    Player first(server->port());
    const int64_t role = first.beginAs("阿青");
    EXPECT_EQ(first.hero().mName, "阿青");
    first.client->SlowWalk(2, 31, 32);
    EXPECT_EQ(first.awaits(Id::cResRun, "moveStep"), Value(1));
    first.client->WorldChat("你好", 0);
    EXPECT_EQ(first.awaits(Id::cResWorldChat, "msg"), Value("你好"));

    server->spoil(Id::cReqPing, GameServer::Trouble::Cut);
    // The ping is sent anew in each round until the client has noticed that its connection is
    // gone.
    EXPECT_TRUE(until([&] {
        first.client->send(Id::cReqPing);
        return first.events.contains(Id::cResConnetSta);
    }));

    Player again(server->port());
    ASSERT_EQ(again.signIn("阿青", accounts.signature("阿青", 7)), 100);
    again.client->ListCharacter(1);
    ASSERT_EQ(again.awaits(Id::cResListCharacter), Value(1));
    EXPECT_EQ(again.client->mCharList[0]->mName, "阿青");
    ASSERT_EQ(again.enter(role), 100);
    again.awaits(Id::cNotifyMapEnter);
    // These are the numbers of the walk above, where the direction 2 came first. The place must
    // therefore have been kept by the server, as this player is a new client.
    EXPECT_EQ(std::tuple(again.hero().mX, again.hero().mY, again.hero().mDir),
              std::tuple(31, 32, 2));
}

TEST_P(LocalServer, RefusesNamesThatLookLikeMarksOrFields)
{
    constexpr int32_t unfit = 103;
    Player player(server->port());
    player.signIn("阿青");
    for (const char* name : {"", "[阿青", "阿青]", "阿#青"})
        EXPECT_EQ(player.create(name).at("result"), Value(unfit)) << name;
    // After four refusals the same connection must still be able to create a role with a proper
    // name.
    EXPECT_EQ(player.create("阿青").at("result"), Value(100));
}

TEST_P(LocalServer, TellsTwoPlayersOfEachOther)
{
    Player host(server->port());
    host.beginAs("阿青");
    // Held by pointer, so that the guest can be taken away in the middle of the test and the host
    // be told of it.
    auto guest = std::make_unique<Player>(server->port());
    guest->beginAs("小白");
    // Kept apart, because the id is still needed after the guest is gone.
    const uint32_t guestId = guest->hero().mID;

    host.awaits(Id::cNotifyPlayerAddInfo);
    guest->awaits(Id::cNotifyPlayerAddInfo);
    EXPECT_EQ(host.client->ghost(guestId)->mName, "小白");
    EXPECT_EQ(guest->client->ghost(host.hero().mID)->mName, "阿青");

    const int32_t x = guest->hero().mX, y = guest->hero().mY + 1;
    guest->client->SlowWalk(4, x, y);
    host.awaits(Id::cNotifyWalk);
    EXPECT_EQ(host.client->ghost(guestId)->mX, x);
    EXPECT_EQ(host.client->ghost(guestId)->mY, y);

    guest->client->NormalChat("你好", 0);
    const auto line = host.awaits(Id::cNotifyNoramlChat).to<ValueMap>();
    EXPECT_EQ(line.at("name"), Value("小白"));
    EXPECT_EQ(line.at("msg"), Value("你好"));
    host.client->WorldChat("欢迎", 0);
    EXPECT_EQ(guest->awaits(Id::cNotifyWorldChat, "msg"), Value("欢迎"));

    guest.reset();
    EXPECT_EQ(host.awaits(Id::cNotifyMapBye), Value(guestId));
    EXPECT_FALSE(host.client->ghost(guestId));
}

TEST_P(LocalServer, RefusesWhatIsNotThePlayersOwn)
{
    Player owner(server->port()), stranger(server->port()), twin(server->port());
    const int64_t role = owner.beginAs("阿青");

    EXPECT_EQ(stranger.signIn("阿青", "forged"), 101);
    ASSERT_EQ(stranger.signIn("小白"), 100);
    // Another account already has a role of this name, so the answer is 102. Entering with that
    // account's role is refused on the next line.
    EXPECT_EQ(stranger.create("阿青").at("result"), Value(102));
    EXPECT_EQ(stranger.enter(role), 101);

    // The twin signs in properly to the same account, so he may enter, and the owner's session is
    // closed in his favour.
    twin.signIn("阿青");
    EXPECT_EQ(twin.enter(role), 100);
    EXPECT_THAT(owner.awaits(Id::cNotifySessionClosed).to<Text>(), testing::StartsWith("1#"));
}

// Any web page in the player's browser can post to this port without asking him. The server once
// took the first letters of such a post for the head of a frame, and obeyed the requests that the
// page had put behind that frame.
TEST_P(LocalServer, HangsUpOnAWebPage)
{
    Player player(server->port());
    player.beginAs("阿青");

    Text post = "POST / HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Length: 65535\r\n\r\n";
    // Makes the post just as long as its own letters would say if they were read as a frame's
    // head. "O" and "S", low byte first, give 0x534f or 21327, which is then combined with the low
    // 16 bits of the header's mask. The frames added next thus start where such a frame would end.
    post.resize(size_t(post[1] | post[2] << 8) ^ (deployment().frameMasks.header & 0xffff));
    Bytes sent(post.begin(), post.end());
    const auto add = [&](int32_t id, const auto&... fields) {
        InterMsg::ByteArray request;
        request.write(int16_t(id), fields...);
        // Only the bytes up to wpos have been written, so only these are packed.
        const Bytes frame = frames::pack(std::span(request.bytes).first(size_t(request.wpos)));
        sent.insert(sent.end(), frame.begin(), frame.end());
    };
    // The sign-in comes first, because deleting a role only makes sense for a connection that has
    // an account.
    add(Id::cReqAuthenticate, 101, Text(), 1999, 0, Text(), Text(), Text("阿青"), 7);
    add(Id::cReqDeleteCharacter, Text("阿青"));
    TcpSocket page(GetParam(), server->port());
    ASSERT_TRUE(until([&] { return page.isConnected(); }));
    page.send(sent);

    // receive() is called in each round so that the end of the connection is noticed. Only then
    // are the roles counted; the one role left shows that the deletion was not carried out.
    EXPECT_TRUE(until([&] {
        page.receive();
        return page.isEnded();
    }));
    EXPECT_EQ(accounts.rolesOf("阿青").size(), 1);
}

}
