/*
 * Runs Lua scripts that patch hook methods of InterClient, then sends replies and checks when the
 * hooks are called and what they can hold back. A script notes what it saw in the global heard,
 * which the tests read from the shared table names. HotluaChangeTranslate can keep a reply by
 * returning true, HotluaTransLate gets windows the client doesn't know, and HotluaAddTransLate
 * comes last.
 */
#include "engine/script/lua.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "sandbox/server/session.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;

namespace {

// Scripts take part in the replies through methods that do nothing by themselves.
struct ScriptHooks : ClientTest {
    Ref<reflect::LuaEnvironment> lua =
        make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
    // Holds the globals of the scripts. As each run uses this same table, a value set by one run
    // is seen by the functions patched in by an earlier one.
    Ref<reflect::LuaTable> names = lua->newTable();

    void run(const Text& code)
    {
        // Client is a local and ends with its chunk, so it is declared anew in front of each
        // script.
        lua->run("local Client = client.InterClient\n" + code, "test", names);
    }
    std::vector<Text> heard()
    {
        std::vector<Text> lines;
        for (const Value& line : names->get("heard").to<ValueList>())
            lines.push_back(line.to<Text>());
        return lines;
    }
};

TEST_F(ScriptHooks, StandBeforeInPlaceOfAndBehindTheFeatures)
{
    run(R"(
        heard = {}
        patch(Client, 'HotluaChangeTranslate', function(_, window) return window == 13 end)
        patch(Client, 'HotluaTransLate', function(_, window) heard[#heard + 1] = 'new ' .. window end)
        patch(Client, 'HotluaAddTransLate', function(_, window) heard[#heard + 1] = 'after ' .. window end)
    )");
    // Kept by the script, unknown, known, and heard by a panel.
    for (const int window : {13, 6, 2, 22})
        client->TranslateMsg(window, 99, nullptr);
    // Window 13 leaves no line, because the first hook returned true and so kept it from the other
    // two.
    EXPECT_THAT(heard(), ElementsAre("new 6", "after 6", "after 2", "after 22"));
}

TEST_F(ScriptHooks, MayFailWithoutHarmToTheRestOfTheFrame)
{
    run("patch(Client, 'HotluaAddTransLate', function() error('broken') end)");
    // Two messages share one frame. The hook fails on the first, and the second must still be read
    // and raise its event.
    ByteArray frame(sandbox::windowMessage(6, 99));
    frame.writeBytes(sandbox::message(Id::cResFriendFresh));
    client->readFrame(frame);
    run("unpatch(Client, 'HotluaAddTransLate')");
    EXPECT_EQ(raised.back().id, Id::cResFriendFresh);
    EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("broken")));
}

TEST_F(ScriptHooks, KeepAPanelsReplyAndHandItOnLater)
{
    // The lists are set up before the replies and fill as the events come in.
    const ValueList titles = hear(EventId::ofReply(22, 1)), tips = hear(EventId::ofReply(36, 15)),
                    legend = hear(EventId::ofReply(13, 4)), flowers = hear(EventId::ofReply(99, 5)),
                    loan = hear(EventId::ofReply(13, 5));
    // The hook reads keeps at each call, so setting it to false later lets replies through without
    // a new patch.
    run(R"(
        keeps = true
        patch(Client, 'HotluaChangeTranslate', function(_, window, talk) return keeps end)
    )");
    for (const auto& [window, talk] : {std::pair(22, 1), {36, 15}, {13, 4}, {99, 5}, {13, 5}})
        receive(Id::cResCommonLuaMsg, window, talk, 0);
    // The replies are heard only after frames have run, so counting before this would prove
    // nothing.
    frames();
    EXPECT_EQ(titles.size() + legend.size() + flowers.size(), 0);
    EXPECT_EQ(tips.size(), 1) << "no feature's logic ever had these";
    EXPECT_EQ(loan.size(), 1) << "the main screen shows how long it lasts";

    names->set("network", client);
    // The script hands the kept reply on by calling TranslateMsg itself, with nil as its payload.
    // It passes the same hook again, so keeps has to be false first.
    run("keeps = false; network:TranslateMsg(22, 1, nil)");
    frames();
    EXPECT_EQ(titles.size(), 1);
}

TEST_F(ScriptHooks, ReadMessagesThatTheClientDoesNotKnow)
{
    run(R"(
        heard = {}
        patch(Client, 'GetNewMsgReceived', function(_, messages)
            heard[1] = messages[2100]:readText() .. messages[2100]:readInt()
        end)
    )");
    // The hook finds the message under its id and reads the fields in the order they were written:
    // the text, then the number.
    receive(2100, Text("Ann"), 5);
    EXPECT_THAT(heard(), ElementsAre("Ann5"));
}

}
