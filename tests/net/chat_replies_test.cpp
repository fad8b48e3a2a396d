/*
 * Chat messages are handed straight to a client without a server, and the tests look at what
 * becomes of them: the events raised, the client's history and the global list of horn lines. The
 * fixture fills the text table and names the player's own character first, because the expected
 * lines are built from both. What it puts into global state its destructor takes out again, so
 * that no test sees lines of another.
 */
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_handler.h"
#include "protocol/records/character.h"
#include "protocol/records/chat.h"
#include "tables/words_configDB.h"
#include "tests/kit/client_test.h"
#include "tests/net/horn_strip.h"

namespace {

struct ChatReplies : ClientTest {
    ChatReplies()
    {
        // The content is the key in angle brackets, so an expected "<C_word>" shows which row was
        // looked up.
        for (const char* key : {"P_S_10286", "C_word", "I_C_10273"}) {
            const auto row = make<words_configDB>();
            row->_content = Text("<") + key + ">";
            JsonDB::words_configDBDict.set(key, row);
        }
        client->mMainCharacter->roleID = 77;
        client->mMainCharacter->mName = "Ann";
    }
    ~ChatReplies() override
    {
        JsonDB::words_configDBDict.clear();
        Global::ShiJieChatList.clear();
        if (Global::uiMsgReceive)
            destroyNow(Global::uiMsgReceive->node());
    }

    void hearHorn(int32_t serverid, int32_t isSelfServer)
    {
        // The 5 is written as eight bytes and the plain numbers as four; another type here would
        // shift the fields behind it.
        receive(Id::S_C_Cross_Server_Horn_Chat_Ntfy, serverid, isSelfServer, int64_t(5), 3, 100, 0,
                60, "Bob", "hello", 1, 2, 3, 201);
    }
    const ChatItemParam& lastLine() { return *Global::ShiJieChatList.back(); }
};

TEST_F(ChatReplies, AnOwnLineComesBackWithItsSpeaker)
{
    receive(Id::cResGuildChat, 4, "hello");
    EXPECT_EQ(raised.back().id, Id::cResGuildChat);
    EXPECT_EQ(lastFields().at("ullRoleID"), Value(int64_t(77)));
    EXPECT_EQ(lastFields().at("msg"), Value("hello"));
}

TEST_F(ChatReplies, LinesOfOthersNameTheirChannelAndAreKept)
{
    receive(Id::cNotifyWorldChat, 9u, int64_t(5), 3, 100, 0, 60, "Bob", "hello", 1, 2, 3, 4, 201);
    EXPECT_EQ(lastFields().at("type"), Value("<C_word>"));
    EXPECT_EQ(lastFields().at("flag"), Value(1));
    EXPECT_EQ(lastFields().at("sex"), Value(201));

    int mostKept = 0;
    client->fdispatchmsg.add([&](int32_t, const Value&, bool) {
        mostKept = std::max(mostKept, client->mChatHistroy.size());
    });
    // With the world line from above, 300 map lines make 301. The world line is the one dropped,
    // so the history then begins with role 0.
    for (int i = 0; i < 300; ++i)
        receive(Id::cNotifyMapChat, 9u, int64_t(i), "Bob", "hello");
    EXPECT_EQ(mostKept, 301);  // listeners hear of a line before the oldest one is dropped
    EXPECT_EQ(client->mChatHistroy.size(), 300);
    EXPECT_EQ(client->mChatHistroy[0].at("ullRoleID"), Value(int64_t(0)));
}

TEST_F(ChatReplies, AHornLineTellsFromWhichServerItComes)
{
    receive(Id::S_C_Cross_Server_Horn_Chat, 1, 102, "hello");
    EXPECT_EQ(lastLine().name, "[00ff00]<I_C_10273>Ann");
    EXPECT_TRUE(lastLine().isRight);
    EXPECT_EQ(lastLine().roleid, 77);

    // The flag isSelfServer is 0 here, and the server id alone changes colour and prefix.
    const std::vector<std::pair<int32_t, Text>> names = {
        {2, "[ff0000]<I_C_10273>Bob"}, {4, "[ff0000]Bob"}, {5, "Bob"}, {100, "Bob"}, {-1, "Bob"}};
    for (const auto& [serverid, name] : names) {
        hearHorn(serverid, 0);
        EXPECT_EQ(lastLine().name, name) << serverid;
        EXPECT_FALSE(lastLine().isRight);
    }
    // Six lines are there already, one own and five of Bob's. These 200 make 206, and the list
    // keeps the last 200.
    for (int i = 0; i < 200; ++i)
        hearHorn(1, 1);
    EXPECT_EQ(Global::ShiJieChatList.size(), 200);
    EXPECT_EQ(Global::ShiJieChatList[0]->name, "[00ff00]Bob");  // the oldest lines are gone
}

TEST_F(ChatReplies, TheHornStripShowsALineAndTheNextOnesWait)
{
    const auto controller = Node::create("UIMsgReceive")->add<HornController>();
    hearHorn(1, 1);
    hearHorn(2, 1);
    ASSERT_EQ(controller->strip->shown.size(), 1);
    EXPECT_EQ(controller->strip->shown[0].at("playerName"),
              Value("[url=event:local_name_Bob]Bob[/url]"));
    const List<ValueMap> waiting = controller->_GamePanelController->mLabaDataTb;
    ASSERT_EQ(waiting.size(), 1);
    EXPECT_EQ(waiting[0].at("serverid"), Value(2));
}

}
