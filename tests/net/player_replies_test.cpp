/*
 * Feeds messages about players to a test client and compares the records they change and the
 * events they raise. Each test sends its replies with receive, then looks the player up with ghost
 * or miniGhost and reads raised or lastFields. Whether a ghost is already known decides much of
 * the outcome, so several tests create one first with ghostOrCreate. Some replies also reach state
 * outside the client, such as static settings, the map layer and the UIMsgReceive controller; the
 * tests that touch the layer or the controller put them away again.
 */
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/skill.h"
#include "settings/setting3d_static.h"
#include "tests/kit/client_test.h"
#include "tests/net/refreshed_figure.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;
using InterMsg::InterStatus;
using testing::ElementsAre;

namespace {

// The top bit is set, so the same id turns negative as an int32_t. Some replies below carry it
// signed and some unsigned, and the two forms give different Values in an event.
constexpr uint32_t mei = 0x80000003;
constexpr int32_t worldLevel = 260002, titled = 100023;

struct PlayerReplies : ClientTest {
    void change(uint32_t id)
    {
        receive(Id::cNotifyPlayerChange, id, 1, 2, 1, 3, 4, 5, 6, 7, 8, 9, 10);
    }
    // Writes the parameters behind their number, so a call without any sends a 0 there. The cast
    // is needed because sizeof... gives a size_t, while the count goes out as an int32_t.
    template<class... Parameters>
    void setStatus(int32_t status, int32_t duration, const Parameters&... parameters)
    {
        receive(Id::cNotifyStatusChange, mei, status, duration, 0, 1, 2, "Lin",
                int32_t(sizeof...(parameters)), parameters...);
    }
};

TEST_F(PlayerReplies, ThoseNotMetYetAreKeptWithoutAWord)
{
    // The first change creates the ghost and fills it but raises nothing. The same change sent
    // again finds the ghost and raises the event.
    change(mei);
    EXPECT_TRUE(raised.empty());
    EXPECT_EQ(client->ghost(mei)->mGodWeapon, 10);
    change(mei);
    EXPECT_THAT(raised, ElementsAre(Raised{Id::cNotifyPlayerChange, mei}));
    EXPECT_EQ(InterClient::mOldCloth, 1);

    raised.clear();
    // The hero has the id 5 but isn't among the map's ghosts yet, so the reply raises nothing and,
    // unlike a player change, creates no ghost. Once he is entered under 5, the same reply writes
    // his mJob and mMp.
    client->mMainCharacter->mID = 5;
    receive(Id::cNotifyPlayerAddInfo, 5u, 1, 2, 3, 4L, 5L, 6L, 7L);
    EXPECT_TRUE(raised.empty());
    EXPECT_FALSE(client->ghost(5));
    client->mMap->mGhosts.set(5, client->mMainCharacter);
    receive(Id::cNotifyPlayerAddInfo, 5u, 1, 2, 3, 4L, 5L, 6L, 7L);
    EXPECT_EQ(client->mMainCharacter->mJob, 2);
    EXPECT_EQ(client->mMainCharacter->mMp, 7);
}

TEST_F(PlayerReplies, DetailsFillTheRecordAndTheEvent)
{
    // The numbers mostly count upwards, so a field read from the wrong place shows a neighbour's
    // value. 11402 stands where 38 would, as the first used title.
    receive(Id::cResInfoPlayer, mei, 70L, "Mei", "Kings", 101, "", 201, 1000, 1, 2, 3, 102, 4,   //
            5L, 6L, 7L, 8L, 9L,                                                                  //
            10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25, 26L,                 //
            27, 28, 29, 30, 31, 32, 33, 34, 35, 36, 37, 11402, 39, 40, 41, 42, 43, 44, 45, 71L,  //
            46, "Lin", 47, 48, 49, 50, 51, 52, 53);
    // The reply carries 64 values, the id included. A value left out of the event, or two under
    // one key, would lower this number.
    EXPECT_EQ(lastFields().size(), 64);
    EXPECT_EQ(lastFields().at("ullMateRoleId"), Value(int64_t(71)));
    const Ref<InterGhost> player = client->miniGhost(mei);
    EXPECT_EQ(player->mAllce, 26);
    EXPECT_EQ(player->mUsedTitles[0], 11402);
    EXPECT_EQ(player->mPlayerSystem.get(2000), 41);
    EXPECT_EQ(player->mPlayerSystem.get(2200), 42);
    EXPECT_EQ(player->mCoupleName, "Lin");
    EXPECT_EQ(player->mDragonGodId, 53);
    // The details go into the miniGhost alone; they must not make the player appear among the
    // ghosts.
    EXPECT_FALSE(client->ghost(mei));
}

TEST_F(PlayerReplies, AStatusKeepsItsRecord)
{
    setStatus(7, 5);
    EXPECT_TRUE(raised.empty());  // the client doesn't know this player yet
    client->ghostOrCreate(mei);
    setStatus(7, 5, 100, 200);
    // The record is held across the next reply on purpose: the check of dura further down passes
    // only if the client updates this record instead of putting a new one in its place.
    const Ref<InterStatus> status = client->ghost(mei)->mStatus.get(7);
    EXPECT_EQ(lastFields().at("ID"), Value(mei));
    EXPECT_THAT(status->paramList.view(), ElementsAre(100, 200));
    EXPECT_EQ(status->nowDura, 5);

    raised.clear();
    // One packet with two statuses, each laid out as in setStatus: status, duration, three
    // numbers, a name, the count of parameters and the parameters. Status 7 ends with duration 0,
    // and status 8 brings one parameter, 300.
    receive(Id::cNotifyStatusChangePacket, int32_t(mei), 2,  //
            7, 0, 0, 1, 2, "", 0,                            //
            8, 9, 0, 1, 2, "", 1, 300);
    EXPECT_EQ(status->dura, 0);
    ASSERT_EQ(raised.size(), 2u);
    EXPECT_EQ(raised[1].id, Id::cNotifyStatusChange);
    // The packet carries the id signed, and the event passes it on in that form, unlike the
    // unsigned one of the single status above.
    EXPECT_EQ(lastFields().at("ID"), Value(int32_t(mei)));
}

TEST_F(PlayerReplies, AStatusMayBringATitle)
{
    // This handle shares the ghost's list, so the steps below see each change without fetching it
    // again. The client therefore has to change the list in place.
    const List<int16_t> titles = client->ghostOrCreate(mei)->mUsedTitles;
    titles[0] = 7;
    const struct {
        int32_t duration;
        int16_t first, second;
    } steps[] = {{5, 11401, 7}, {5, 11401, 7}, {0, 7, 0}, {0, 7, 0}};
    // From 7, 0, 0 the status puts 11401 in front and moves 7 back. Its repeat adds no second
    // 11401. Duration 0 takes the title out and 7 moves up again, and a second end changes
    // nothing.
    for (const auto& [duration, first, second] : steps) {
        setStatus(titled, duration);
        EXPECT_THAT(titles.view(), ElementsAre(first, second, 0));
    }
}

TEST_F(PlayerReplies, TheWorldsLevelReachesTheController)
{
    const auto controller = Node::create("UIMsgReceive")->add<UIMsgReceive>();
    client->ghostOrCreate(mei);
    setStatus(worldLevel, 3, 250, 1500);
    EXPECT_EQ(controller->worldLevel, 0) << "what she gains is not his";
    // From here on mei is the hero, so the same status now counts for the controller.
    self->mID = mei;
    setStatus(worldLevel, 3, 250, 1500);
    // A status without parameters keeps the values of the one before: 250 stays as level 2 and
    // 1500 as 15, each a hundredth in whole numbers. Duration 0 then sets the level back to 0.
    setStatus(worldLevel, 3);
    EXPECT_EQ(controller->worldLevel, 2);
    EXPECT_EQ(controller->worldLevelExpAddPec, 15);
    setStatus(worldLevel, 0);
    EXPECT_EQ(controller->worldLevel, 0);
    // The controller sits on a node made by the test itself, so the test has to destroy it.
    destroyNow(controller->node());
}

TEST_F(PlayerReplies, SystemsChangeTheLooks)
{
    receive(Id::cNotifyPlayerSystemData, mei, 2, 100, 5, 200, 6);
    EXPECT_EQ(client->ghost(mei)->mPlayerSystem.get(200), 6);
    // Two systems arrive, 100 with 5 and 200 with 6, but three events are raised. The last one
    // tells of the changed looks.
    EXPECT_EQ(raised.size(), 3u);
    EXPECT_EQ(raised.back(), (Raised{Id::cNotifyPlayerChange, mei}));

    receive(Id::cNotifyPlayerSystemInfo, mei, 1, 100, 2, 3L, 4, 5, 6, 7, 8, 9, 10, 11, 12L, 13, 14,
            15, 16, 17, 18, 19, 20, 21, 22, 23, 24, 25);
    // The attributes lie in a map of their own, under the system's number as an int64_t although
    // it was sent as an int. The 25 is the last value of the reply, so it comes out right only if
    // the values before it were read in step.
    const auto attributes = lastFields().at(int64_t(100)).to<ValueMap>();
    EXPECT_EQ(attributes.at("pvp_dmg_reduce_rate"), Value(int64_t(25)));
}

TEST_F(PlayerReplies, ANewBodyReachesTheFigureOnTheMap)
{
    const auto figure = node->add<RefreshedFigure>();
    DisplayMap::mLayerMid = make<DisplayLayer>();
    DisplayMap::mLayerMid->mObjsDic.set(mei, figure);
    client->ghostOrCreate(mei);
    EXPECT_NO_THROW(receive(Id::cNotifyBodyChange, mei, 6));
    EXPECT_EQ(figure->refreshes, 1);
    // The layer is static and would otherwise keep the figure beyond this test.
    DisplayMap::mLayerMid = nullptr;
}

TEST_F(PlayerReplies, TheFirstVipLevelTurnsOnTheBreakingOfEquipment)
{
    receive(Id::cNotifyVipChange, 1, 0);
    EXPECT_EQ(Settings::getInt("Setting3DHookLogicbreakdown"), 1);
    // The exchange reads the flag and clears it in one step, since static settings outlast the
    // test.
    EXPECT_TRUE(std::exchange(Setting3DStatic::breakDownGreenBlue, false));
    // The test turns the setting off again, as a player may.
    EXPECT_TRUE(std::exchange(Setting3DStatic::autoBreakDown, false));
    receive(Id::cNotifyVipChange, 1, 1);
    EXPECT_FALSE(Setting3DStatic::autoBreakDown);
}

TEST_F(PlayerReplies, NamesTitlesAndCompany)
{
    client->mMainCharacter->mID = mei;
    // No ghost was created for mei here, so the rename has to leave the new name both on a ghost
    // and on the hero, who are separate records.
    receive(Id::S_C_ChangeName, mei, "Mei", "Mei Lin");
    EXPECT_EQ(client->ghost(mei)->mName, "Mei Lin");
    EXPECT_EQ(client->mMainCharacter->mName, "Mei Lin");
    receive(Id::cNotifyPlayerRoleID, mei, 70L);
    receive(Id::cNotifyGhostGuildInfo, mei, "Kings", 102);
    receive(Id::cNotifyTitleUsed, mei, int16_t(1), int16_t(2), int16_t(3), "a", "b", "c");
    receive(Id::S_C_Ntfy_Realm_Info, int32_t(mei), 4);
    receive(Id::S_C_UpdateShipInfo_Ntfy, int32_t(mei), 5);
    receive(Id::S_C_DoubleMount_State_Ntfy, int32_t(mei), 1, 2, 3, 4, "Bo", 5, 6, 7, 8, 9);
    receive(Id::cNotifyBodyChange, int32_t(mei), 6);
    const Ref<InterGhost> player = client->ghost(mei);
    EXPECT_EQ(player->roleID, 70);
    EXPECT_EQ(player->mGuildTitle, 102);
    EXPECT_EQ(player->mUsedTitlesNames[2], "c");
    EXPECT_EQ(player->mRealm, 4);
    EXPECT_EQ(player->mShipID, 5);
    EXPECT_EQ(player->mDoubleMountFollowInfo->nTWing, 9);
    EXPECT_EQ(client->mMainCharacter->mBodyId, 6);

    // The list has two entries, and both are for attribute 1. The later value, 20, replaces the
    // earlier 10.
    receive(Id::cNotifyTitleSysAttributeChange, 3, 900L, 2, 1, 10L, 1, 20L);
    EXPECT_EQ(client->mMainCharacter->mTitleAttributeDic.at("AttributeDatas").to<ValueMap>().at(1),
              Value(int64_t(20)));
    receive(Id::cNotifyVipChange, 3, 1);
    EXPECT_EQ(client->mMainCharacter->mVip, 3);
}

}
