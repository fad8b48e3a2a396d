/*
 * Checks the lines that the message watch writes to the log, ">" for a request and "<" for a reply
 * with those who hear it. The fixture listens to the log while it exists and picks out these
 * lines.
 */
#include "net/message_watch.h"

#include "engine/base/log.h"
#include "tests/net/server_test.h"

using testing::ElementsAre;
using Id = InterMsg::InterProtocol;

namespace {

struct WatchedConnection : ServerTest {
    std::vector<Text> lines;
    Callback<Text, Text, LogType> collect = [this](const Text& line, const Text&, LogType) {
        if (line.starts_with("> ") || line.starts_with("< "))
            lines.push_back(line);
    };

    WatchedConnection() { engine::Log::received().add(collect); }
    ~WatchedConnection() override
    {
        // The callback points into this fixture, so it must leave the log before the fixture is
        // gone.
        engine::Log::received().remove(collect);
        MessageWatch::isOn = false;
    }
};

TEST_F(WatchedConnection, NamesRequestsAndWhoHearsReplies)
{
    WireServer server;
    socket->OnStartConnect_Click("127.0.0.1", server.port());
    ASSERT_TRUE(hears({"state 0", "connected"}));
    const Ref<Watcher> another = make<Watcher>();
    // Two hearers of the same class, yet the line below names the class once.
    for (const Ref<Watcher>& hearer : {watcher, another})
        hearer->listen(Id::cNotifyAlert, &Watcher::HearAgain);
    // Switched on only now, so that connecting adds no lines.
    MessageWatch::isOn = true;
    // The line shows the name and the number, but not the text behind them.
    client->LuaMsg("mall", 101, "what he buys");
    client->UpdateTicket();
    server.reply(Id::cResCommonLuaMsg, 2009, 1, 0);
    server.reply(Id::cNotifyAlert, 1, 0, "");
    EXPECT_TRUE(until([&] { return lines.size() == 4; }));
    EXPECT_THAT(lines,
                ElementsAre("> mall 101", "> cReqUpdateTicket",
                            "< 2009/1: CommonReplies.SetServerTime", "< cNotifyAlert: ModelBase"));
}

}
