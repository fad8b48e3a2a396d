/*
 * Checks what Global reads from the current map, from settings and tables, and from the answer to
 * a confirmation. The fixture supplies a client with a map and a player, and tests change or
 * remove these to reach each case. The last test follows a request from the question to the
 * message sent: an event opens the dialog, its callback confirms, and a patched method records
 * what would have gone out. Both the listener and the patch are shared state and have to be taken
 * off again.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/script/method_patch.h"
#include "tables/mondefDB.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;
using testing::Pair;

namespace {

struct Maps : ClientTest {};

TEST_F(Maps, WhatAMapShowsFollowsFromItsId)
{
    using G = Global;
    // What follows a # is cut off before the comparison, so dqz#3 counts as dqz.
    // IsShowSingleTaskTag compares the whole id instead, and kfrw#2 fails there.
    struct {
        const char* id;
        bool (*test)();
        bool answer;
    } const cases[] = {
        {"dqz#3", G::NeedHidePlayerHead, true},
        {"dqz#3", G::NeedHideMonsterLevel, true},
        {"lxmk6", G::NeedSetEnemyNameRedColorMaps, true},
        {"lxmk7", G::NeedSetEnemyNameRedColorMaps, false},
        {"crosswar", G::NeedShowCrossServerFlag, true},
        {"supremeboss6", G::NeedShowRelive, true},
        {"wjjjc", G::NeedShowEnemyNameMap, true},
        {"xianlingfb", G::NeedRotationMap, true},
        {"", G::NeedRotationMap, false},
        {"kfrw", G::IsShowSingleTaskTag, true},
        {"kfrw#2", G::IsShowSingleTaskTag, false},
    };
    for (const auto& [id, test, answer] : cases) {
        map->mMap_ID = id;
        EXPECT_EQ(test(), answer) << id;
    }
    map->mMap_ID = "dqz#3";
    EXPECT_EQ(Global::GetMapID(), "dqz");
    // The key is beyond the range of int32_t, so it has to come through the lookup as an unsigned
    // number.
    map->mMiniGhosts.set(0xFFFFFFF0u, self);
    EXPECT_EQ(Global::GetMiniPlayer(0xFFFFFFF0u), self);

    // The map goes first and the client after it, because the two are missed at different steps:
    // first a client without a map, then no client. The answers must then be plain defaults and
    // not a fault.
    client->mMap = nullptr;
    EXPECT_FALSE(Global::NeedHidePlayerHead());
    EXPECT_FALSE(Global::IsInMag(""));
    EXPECT_FALSE(Global::GetMiniPlayer(1));
    Global::mInterClient = nullptr;
    EXPECT_EQ(Global::GetMapID(), "");
    EXPECT_EQ(Global::GetTeamSetKey(), "group");
    EXPECT_FALSE(Global::IsMainPlayerInBodyChanging());
}

TEST_F(Maps, ServerAreasCountFromOne)
{
    // Two blocks of 300 areas each count from 1: 3301 to 3600 lose 3300, and 3601 to 3900 lose
    // 3600. Areas outside keep their number.
    const std::pair<int32_t, int32_t> cases[] = {
        {3300, 3300}, {3301, 1}, {3600, 300}, {3601, 1}, {3900, 300}, {3901, 3901},
    };
    for (const auto& [area, shown] : cases)
        EXPECT_EQ(Global::GetServerAreaChange(area), shown) << area;
}

TEST_F(Maps, SettingsAndTablesDecideWhatIsShown)
{
    setting("CURRENT_WING_TASK_ID", "101|none|103");
    // The part none is no number and must not be taken for task 0.
    EXPECT_TRUE(Global::NeedNowShowPanelTask(103));
    EXPECT_FALSE(Global::NeedNowShowPanelTask(0));

    row(JsonDB::mondefDBDict, 7)._tpeffect_type = 2;
    row(JsonDB::mondefDBDict, 8)._tpeffect_type = -1;
    // A negative type and a missing row both give 0.
    EXPECT_EQ(Global::GetPlantIDByName(7), 2);
    EXPECT_EQ(Global::GetPlantIDByName(8), 0);
    EXPECT_EQ(Global::GetPlantIDByName(9), 0);
}

// Takes the place of the method that sends requests, and writes them down.
struct Sent : Callable {
    std::vector<std::pair<Text, int32_t>> messages;  // system and number

    // Copies the two values out, because the test reads them after the call is over. The empty
    // result stands in for the method's own.
    Value call(std::span<const Value> arguments) override
    {
        messages.push_back({arguments[1].to<Text>(), arguments[2].to<int32_t>()});
        return {};
    }
};

TEST_F(Maps, RidingTogetherEndsOnceThePlayerConfirms)
{
    // This tip is a pattern: it takes the server's name in its brackets off the player's name. The
    // number in parentheses goes too, which leaves 李白.
    tip("S_H_10527", "【.*】");
    tip("G_10456", "with {0}");
    EXPECT_EQ(Global::GetDoubleMountModeName(1, "【一服】李白(12)"), "with 李白");

    tips({"TIP_CANCEL_DOUBLE_MOUNT", "TIP_CANCEL_DOUBLE_SAUAN"});
    const Class& client = *Registry::find("InterClient");
    const Method& request = *Registry::methods(client, "LuaMsg").front().entry;
    const auto sent = make<Sent>();
    // From here on, calls of the method end in sent, so nothing needs a connection. The patch
    // belongs to the method and not to this client, so it stays until it is removed.
    reflect::MethodPatch::install(client, request, sent);
    ValueMap dialog;
    // The handler is kept in a variable because the same one is needed to remove it. It writes to
    // the local dialog and must not outlive it.
    const EventHandler open =
        Callback<Value>([&](const Value& param) { dialog = param.to<ValueMap>(); });
    MsgDispatch::AddListener(LocalMsgType::PUBCONFIRMWINDOWS, open);

    struct {
        int32_t type;
        const char *question, *system;
        int32_t message;
    } const cases[] = {{0, "<TIP_CANCEL_DOUBLE_MOUNT>", "mount", 202},
                       {2, "<TIP_CANCEL_DOUBLE_SAUAN>", "sauna", 105}};
    for (const auto& [type, question, system, message] : cases) {
        // The dialog arrives within this call, without a frame. Nothing may be sent until its
        // RCallBack runs, and the exchange below empties the record so that the next row starts
        // with none.
        Global::CancelDoubleMountBox(type);
        EXPECT_EQ(dialog.at("Text"), Value(question));
        EXPECT_TRUE(sent->messages.empty());
        dialog.at("RCallBack").to<Callback<>>()();
        EXPECT_THAT(std::exchange(sent->messages, {}), ElementsAre(Pair(system, message)));
    }
    MsgDispatch::RemoveListener(LocalMsgType::PUBCONFIRMWINDOWS, open);
    reflect::MethodPatch::remove(request);
}

}
