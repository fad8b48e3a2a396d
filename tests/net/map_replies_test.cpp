/*
 * Checks what the client keeps, clears and announces when the hero enters or leaves a map, when
 * others leave, and when camps change. The client's map and character records are reused from one
 * map to the next, so what is left over from the last one matters as much as what arrives. Some of
 * the state is static in DisplayMap and DisplayGround and outlives a single client.
 */
#include "core/events/event_ids.h"
#include "protocol/records/camp.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "tests/kit/client_test.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

using namespace InterMsg;
using testing::ElementsAre;

namespace {

struct MapReplies : ClientTest {
    // The references can be taken once, because entering and leaving change these records and
    // don't replace them.
    InterMap& map = *client->mMap;
    InterCharacter& self = *client->mMainCharacter;

    // The hero arrives at 30, 40. The 2 near the end is the number of fight modes that follow, 100
    // and 101.
    void enter(const char* id, const char* file, int32_t flags = 0)
    {
        receive(Id::cNotifyMapEnter, id, 30, 40, 5, 9, file, "Woods", flags, 2, 100, 101);
    }
    std::vector<int32_t> ids() const
    {
        std::vector<int32_t> ids;
        for (const Raised& event : raised)
            ids.push_back(event.id);
        return ids;
    }
    // The server id is static, so a value set by one test would reach the next.
    ~MapReplies() override { DisplayMap::mServerId.clear(); }
};

TEST_F(MapReplies, AMapBeginsEmptyButForWhatItsFileHolds)
{
    // A delayed message from before the map, which entering has to discard.
    client->mDelayMsg.add({{"srcid", 1u}});
    // The id is cut at the "#": "woods" is the map and 3 its line. The flags of 2 switch off
    // running through monsters but not through players.
    enter("woods#3#7", "woods.map", 2);
    EXPECT_EQ(map.mMap_ID, "woods");
    EXPECT_EQ(map.mLine, 3);
    EXPECT_EQ(self.mY, 40);
    EXPECT_EQ(DisplayMap::mEnterMapX, 30);
    EXPECT_THAT(map.pkMode.view(), ElementsAre(100, 101));
    EXPECT_FALSE(map.mRunMonster);
    EXPECT_TRUE(map.mRunPlayer);
    EXPECT_TRUE(client->mDelayMsg.empty());

    map.mSafeArea.set(1, make<InterMapSafeArea>());
    map.mMiniNpc.add(make<InterMapMiniNpc>());
    // A leading 1 adds the keys and a 0 removes them. The doubled 7 is kept once, and removing the
    // unknown 9 does nothing, so 7 alone is left.
    receive(Id::S_C_Map_DBlock_Key_Change, 1, 3, 7, 8, 7);
    receive(Id::S_C_Map_DBlock_Key_Change, 0, 2, 8, 9);
    EXPECT_THAT(DisplayGround::mBlockKeyList.view(), ElementsAre(7));
    receive(Id::cNotifyMapLeave);
    EXPECT_EQ(map.mMap_ID, "");
    EXPECT_EQ(map.mLastMap_ID, "woods");
    EXPECT_EQ(self.mX, 0);

    enter("woods", "woods.map");
    // An id without "#" says nothing about the line, so the earlier one stays.
    EXPECT_EQ(map.mLine, 3);
    // The safe areas belong to the file and survive because it is the same one. The small NPCs
    // came by message and are gone.
    EXPECT_EQ(map.mSafeArea.size(), 1);
    EXPECT_TRUE(map.mMiniNpc.empty());
    EXPECT_TRUE(DisplayGround::mBlockKeyList.empty());
    receive(Id::cNotifyMapLeave);
    enter("caves", "caves.map");
    // Another file empties the areas, but the map that holds them must still exist.
    EXPECT_TRUE(map.mSafeArea && map.mSafeArea.empty());
}

TEST_F(MapReplies, OnlyTheMapsOwnNpcsStandOnIt)
{
    enter("woods#3", "woods.map");
    // The line differs from the hero's, 1 against 3, and only the name before the "#" counts.
    receive(Id::cNotifyMapMiniNpc, "woods#1", "Smith", "", 1, 2, 3);
    receive(Id::cNotifyMapMiniNpc, "caves", "Monk", "", 1, 2, 3);
    ASSERT_EQ(map.mMiniNpc.size(), 1);
    EXPECT_EQ(map.mMiniNpc[0]->mNpcName, "Smith");
}

TEST_F(MapReplies, WhoeverLeavesIsToldEvenIfUnknown)
{
    client->ghostOrCreate(0xffffffff);
    // The largest id there is; it must come out unsigned and not as -1.
    receive(Id::cNotifyMapBye, 0xffffffffu);
    receive(Id::cNotifyMapBye, 8u);
    EXPECT_TRUE(map.mGhosts.empty());
    EXPECT_EQ(raised,
              (std::vector<Raised>{{Id::cNotifyMapBye, 0xffffffffu}, {Id::cNotifyMapBye, 8u}}));
}

TEST_F(MapReplies, TheOwnCampIsAnnounced)
{
    const Ref<InterGhost> me = client->ghostOrCreate(0x80000001);
    self.mID = me->mID;
    client->ghostOrCreate(2);
    // Returns the events that one change of camp raises, in their order.
    const auto join = [&](uint32_t id) {
        raised.clear();
        receive(Id::cNotifyTeamInfo, id, 4, "Red");
        return ids();
    };
    // No ghost has the id 3, so nothing is announced.
    EXPECT_THAT(join(3), ElementsAre());
    EXPECT_THAT(join(2), ElementsAre(Id::cNotifyTeamInfo));

    constexpr int32_t ownCamp = LocalMsgType::GUILD_WAR_ROLE_CAMP;
    DisplayMap::mServerId = "12";  // the hero's own server
    EXPECT_THAT(join(me->mID), ElementsAre(Id::cNotifyTeamInfo, ownCamp));
    EXPECT_EQ(me->mTeamName, "Red");
    // On the cross server the hero's camp is also shown, between the two other events.
    DisplayMap::mServerId = DisplayMap::mServerCrossId;
    EXPECT_THAT(join(me->mID),
                ElementsAre(Id::cNotifyTeamInfo, LocalMsgType::ZHENYING_SHOW, ownCamp));
    // On this map the additional event is left out, although the server is still the cross server.
    map.mMap_ID = "crossfightwar1";
    EXPECT_THAT(join(me->mID), ElementsAre(Id::cNotifyTeamInfo, ownCamp));
}

TEST_F(MapReplies, CampsComeWithTheirMembers)
{
    using Camps = Map<int32_t, List<Ref<InterCampMunber>>>;
    // Two camps: 5 with one member, Ann, and 6 with none. The empty camp still gets its entry.
    receive(Id::S_C_Team_Member_Info_Change_Packet, 2, 5, 1, 11, "Ann", 100, 80, 6, 0);
    const auto camps = raised.back().param.to<Camps>();
    EXPECT_EQ(camps.at(5)[0]->mName, "Ann");
    EXPECT_TRUE(camps.at(6).empty());
    receive(Id::S_C_Team_Member_Info_Change_Packet, 2, 5, 0, 5, 1, 12, "Bob", 100, 80);
    // The camp is listed twice, and the last list counts.
    EXPECT_EQ(raised.back().param.to<Camps>().at(5)[0]->mName, "Bob");
    receive(Id::S_C_Page_Team_Member, 5, 0);
    // A page without members doesn't create an entry for its camp.
    EXPECT_TRUE(raised.back().param.to<Camps>().empty());
}

}
