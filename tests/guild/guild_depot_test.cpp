/*
 * These tests play a guild leader who gives things to the guild's depot, takes them out for
 * points, and destroys them or sets rules for it. The fixture founds the guild, empties the hero's
 * bag of the three test things and holds references to the server's own state. A test can
 * therefore change the depot directly and then check the page, or tap the page and then check the
 * server. Where the timing or content of an answer matters, the test sends that answer itself with
 * replyToWindow, sometimes after silencing the server.
 */
#include "guild/depot/union_depot_operate.h"
#include "guild/depot/union_depot_panel.h"
#include "guild/depot/union_depot_setting.h"
#include "guild/hall/union_system_logic.h"
#include "messages/guildpack.h"
#include "sandbox/guild/depot_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/global_configDB.h"
#include "tables/itemdefDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

using sandbox::Belongings;
using sandbox::Membership;

constexpr int32_t sword = 105002, pill = 4001, shard = 5004;  // worth 60, 1 and 20 points

// The veteran leads a guild. Of the three things above he has only what a test gives him.
struct GuildDepot : Playing {
    // The members are references into server state, so the guild has to be founded first. The
    // initialisers run in the order in which the fields are declared, with guild at the head.
    GuildDepot()
        : guild(part<sandbox::GuildServer>().found(hero().roleID, "【1服】白鹿书院")),
          depot(part<sandbox::GuildDepotServer>()),
          own(session().role->state<Belongings>()),
          standing(session().role->state<Membership>())
    {
        // Subtracting exactly what he holds brings each count to zero, so a test can compare
        // own.count with plain numbers.
        for (const int32_t type : {sword, pill, shard})
            part<sandbox::BelongingsServer>().subtract(session(), type, own.count(type));
        frames();
    }

    // This is the server's live state, not a copy: a test that writes to it changes what the depot
    // holds or which rules it has.
    sandbox::GuildDepotServer::Depot& stored()
    {
        return guild.state<sandbox::GuildDepotServer::Depot>();
    }
    void openDepot()
    {
        SystemOpenUtil::OpenPanel(1201);
        pass(0.5);
    }
    // Tapping the cell opens the operate panel, which gets 0.3 seconds to appear before its button
    // is tapped. The same steps serve both sides, because the grid of the cell decides whether the
    // thing is given or taken.
    void operate(const Text& cell)
    {
        tap(cell + "/mQua");
        pass(0.3);
        tap("uniondepotoperatepanel/operate_btn");
        frames(3);
    }

    sandbox::Guild& guild;
    sandbox::GuildDepotServer& depot;
    Belongings& own;
    Membership& standing;
};

// Giving earns the same points that taking costs. Three shards at 20 points bring 60, which is
// exactly the price of the sword that lies in the depot.
TEST_F(GuildDepot, ThingsCostWhatTheyHaveBrought)
{
    give(shard, 5);
    depot.store(guild, sword, 1);
    openDepot();
    tap("bag_grid/5004/mQua");
    pass(0.3);
    // The panel starts at one piece, so two taps make three: 3 * 20 = 60 in the price, and 5 - 3 =
    // 2 shards left in the bag.
    tap("uniondepotoperatepanel/add_btn");
    tap("uniondepotoperatepanel/add_btn");
    EXPECT_NE(read("price_lbl").find("60"), Text::npos);
    tap("uniondepotoperatepanel/operate_btn");
    frames(3);
    EXPECT_EQ(own.count(shard), 2);
    EXPECT_EQ(standing.depotPoints, 60);
    EXPECT_TRUE(shown("depot_grid/5004"));

    // The sword costs 60 and he has 60, so a purchase that uses up the last point must still go
    // through.
    operate("depot_grid/105002");
    EXPECT_EQ(own.count(sword), 1);
    EXPECT_EQ(standing.depotPoints, 0);
    EXPECT_FALSE(shown("depot_grid/105002"));
    operate("depot_grid/5004");  // he has no points left to pay with
    EXPECT_EQ(own.count(shard), 2);
}

TEST_F(GuildDepot, OffersNoMoreThanThePointsPayAndNeverLessThanOne)
{
    // 45 points pay for two shards (40) but not for three (60), although five lie in the depot.
    standing.depotPoints = 45;
    depot.store(guild, shard, 5);
    openDepot();
    tap("depot_grid/5004/mQua");
    pass(0.3);
    tap("uniondepotoperatepanel/max_btn");
    EXPECT_EQ(read("uniondepotoperatepanel/num_lbl"), "2");
    const auto fewer = make<guildpack::S_C_Depot_Integral_Res>();
    // With 19 points not even one shard can be paid, since 19 / 20 is 0, yet the number falls to 1
    // and not to 0. The open panel has to follow the new points without another tap.
    fewer->nIntegral = 19;
    replyToWindow(97, 13, fewer);
    EXPECT_EQ(read("uniondepotoperatepanel/num_lbl"), "1");
    // Drops the requests recorded so far, so that the check below sees just what the operate
    // button causes.
    requests();
    tap("uniondepotoperatepanel/operate_btn");
    frames();
    EXPECT_EQ(sent(), Lines{}) << "the notice tells why";
}

TEST_F(GuildDepot, NeitherBoundThingsNorWorthlessOnesCanBeGiven)
{
    give(pill, 2);
    give(shard, 2);
    // A thing worth 0 points counts as worthless, so the shard must vanish from the bag side
    // although he owns two.
    row(JsonDB::itemdefDBDict, shard)._guild_depot_integral = 0;
    // Items are keyed by their position in the bag, so the pill has to be looked up by type. The
    // result is dereferenced at once, which relies on the pills given above.
    const int32_t position = std::ranges::find_if(own.items, [](const auto& it) {
                                 return it.second->typeId == pill;
                             })->first;
    own.at(position)->baseData->itemFlags = 1;
    // The flag was changed on the server alone. The client must be told of this position before
    // the page opens, or it would still take the pill for unbound.
    part<sandbox::BelongingsServer>().tellItem(session(), position);
    frames();
    openDepot();
    EXPECT_FALSE(shown("bag_grid/4001"));
    EXPECT_FALSE(shown("bag_grid/5004"));
}

TEST_F(GuildDepot, DestroysOnlyWhatAnOfficerHasPicked)
{
    // The three things come to lie at positions 0, 1 and 2 in this order; the erase and the
    // expected request below count on that.
    for (const int32_t type : {sword, pill, shard})
        depot.store(guild, type, 1);
    openDepot();
    tap("销毁物品");
    // The second tap on 4001 takes it out of the choice again.
    for (const char* cell : {"105002", "4001", "5004", "4001"})
        tap(Text("depot_grid/") + cell + "/mQua");
    // The choice must belong to the thing and not to its place: position 0 was picked with the old
    // sword, and the new one there must survive.
    stored().things.erase(0);  // somebody takes the sword, and another sword comes to lie there
    depot.store(guild, 105001, 1);
    frames(3);
    requests();
    tap("destroy_btn");
    frames(3);
    const auto request = sent<guildpack::C_S_Depot_Destroy_Item_Req>("guild", 114);
    // Sword and shard were still chosen, but the sword is gone, so position 2 alone remains. This
    // is an ASSERT because the next line reads the first entry.
    ASSERT_EQ(request->itemPosList.size(), 1);
    EXPECT_EQ(request->itemPosList[0], 2);
    EXPECT_FALSE(shown("depot_grid/5004"));
    // The first request used up the choice, so a second tap has nothing to send.
    tap("destroy_btn");
    frames();
    EXPECT_TRUE(requests("guild", 114).empty());
}

TEST_F(GuildDepot, MembersNeitherDestroyNorSetRules)
{
    part<sandbox::GuildServer>().setTitle(guild, hero().roleID, Membership::Elder);
    depot.store(guild, sword, 1);
    frames();
    openDepot();
    EXPECT_FALSE(shown("openDestroy_btn"));
    EXPECT_FALSE(shown("openSetting_btn"));
    // Sends the request past the page, whose button is hidden, to check that the server itself
    // refuses an elder.
    const auto request = make<guildpack::C_S_Depot_Destroy_Item_Req>();
    request->itemPosList.add(0);
    Global::SendLuaMsg("guild", 114, request);
    frames();
    EXPECT_EQ(stored().things.size(), 1);
}

TEST_F(GuildDepot, TheFilterLeavesWhatTheHeroCanUse)
{
    // A job number one above his own makes the sword unusable for him, whatever job the hero has.
    row(JsonDB::itemdefDBDict, sword)._need_job = hero().mJob + 1;
    depot.store(guild, sword, 1);
    depot.store(guild, pill, 1);
    openDepot();
    tap("box");
    frames();
    EXPECT_FALSE(shown("depot_grid/105002"));
    EXPECT_TRUE(shown("depot_grid/4001"));
    tap("销毁物品");
    frames();
    EXPECT_TRUE(shown("depot_grid/105002")) << "who destroys sees all";
}

TEST_F(GuildDepot, RulesKeepWhatTheServerToldUntilSomebodyChooses)
{
    stored().phase = 2;
    stored().quality = 3;
    // The first part, 2;5, names the stages that the page offers: of the wordings tried below, 5,
    // 2 and none appear. Stage 1 stands in the last part and is not offered.
    row(JsonDB::global_configDBDict, "GUILD_DEPOT_DESTROY_SETTING")._var = "2;5|3;4|1;1";
    silenceServer();
    UIManager::Open("uniondepotsettingpanel");
    pass(0.3);
    requests();
    tap("uniondepotsettingpanel/confirm_btn");
    frames();
    EXPECT_TRUE(requests("guild", 116).empty()) << "nothing is known yet";

    // This answer names a quality for type 1 but no stage, so the page shows that no stage is
    // chosen.
    const auto state = make<guildpack::S_C_Depot_Auto_Destroy_Set_Res>();
    state->setList.add(make<guildpack::ItemSet>());
    state->setList[0]->nType = 1;
    state->setList[0]->nQuality = 3;
    replyToWindow(97, 14, state);
    EXPECT_EQ(read("rolePhase/value_lbl"), "不选阶数");
    tap("rolePhase/box");
    frames();
    Lines offered;
    for (const char* words : {"6阶及以下", "5阶及以下", "2阶及以下", "1阶及以下", "无"})
        if (shown(words))
            offered.push_back(words);
    EXPECT_EQ(offered, (Lines{"5阶及以下", "2阶及以下", "无"}));
    tap("5阶及以下");
    tap("uniondepotsettingpanel/confirm_btn");
    frames();
    // The chosen stage 5 is joined with the quality 3 that the server told, which nobody touched.
    // Type 2 was never told and goes out with quality 0.
    const auto rules = sent<guildpack::C_S_Depot_Auto_Destroy_Set_Req>("guild", 116);
    EXPECT_EQ(rules->info[0]->nStage, 5);
    EXPECT_EQ(rules->info[0]->nQuality, 3);
    EXPECT_EQ(rules->info[1]->nType, 2);
    EXPECT_EQ(rules->info[1]->nQuality, 0);
}

TEST_F(GuildDepot, AnOfficerSetsTheFirstRules)
{
    row(JsonDB::global_configDBDict, "GUILD_DEPOT_DESTROY_SETTING")._var = "2;5|3;4|1;1";
    silenceServer();  // a server that has no rules yet tells of none
    UIManager::Open("uniondepotsettingpanel");
    pass(2.1);
    tap("rolePhase/box");
    frames();
    tap("5阶及以下");
    tap("uniondepotsettingpanel/confirm_btn");
    frames();
    EXPECT_TRUE(requests("guild", 116).empty()) << "others may hold, and be told late";
    // Silence alone comes to mean that there are no rules. After about two seconds the button
    // still holds back, and eight seconds later the same choice is sent.
    pass(8);
    tap("uniondepotsettingpanel/confirm_btn");
    frames();
    EXPECT_EQ(sent<guildpack::C_S_Depot_Auto_Destroy_Set_Req>("guild", 116)->info[0]->nStage, 5);
}

}
