/*
 * Sends the replies about groups, friends, rankings and guilds and checks the lists that the
 * client builds from them. Each subject has a fixture on top of ClientTest that writes its long
 * messages, so the tests pass only the values that matter. Many checks hold on to a record or map
 * across replies, since records shared by several lists and events must be changed in place. News
 * of a removed friend travels over the event bus and needs a frame to arrive.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/model_manager.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "tests/kit/client_test.h"

using namespace InterMsg;
using testing::ElementsAre;

namespace {

struct Member {
    int64_t role;
    int32_t type, level;
    int64_t power = 0;

    // Returns the member's fields, with `before` in front of them.
    template<class... Before>
    Bytes after(const Before&... before) const
    {
        ByteArray fields;
        fields.write(before..., role, "name", type, 100, level, int64_t(1), int64_t(2), power, 3, 4,
                     5, 6, 7, 8, 9, "guild");
        // Cuts the buffer at the write position, so that only what was written is copied into the
        // message.
        fields.bytes.resize(size_t(fields.wpos));
        return fields.bytes;
    }
};

struct GroupReplies : ClientTest {
    // Does for fields that are already bytes what receive does for single values, with the id in
    // front as a short.
    void receiveBytes(int32_t id, const Bytes& fields)
    {
        ByteArray message;
        message.writeShort(id);
        message.writeBytes(fields);
        client->ParseMsg(message);
        // The client must have read the message to its very end; a field too few or too many in
        // the reader shows here.
        EXPECT_EQ(message.rpos, message.wpos);
    }
    void receiveList(std::vector<Member> members)
    {
        ByteArray fields;
        // The group's id, 12, and the number of members come before the members.
        fields.write(12, int32_t(members.size()));
        for (const Member& member : members)
            fields.writeBytes(member.after());
        fields.bytes.resize(size_t(fields.wpos));
        receiveBytes(Id::S_C_Get_Group_Member_List, fields.bytes);
    }
    std::vector<int64_t> roles() const
    {
        std::vector<int64_t> roles;
        for (const Ref<InterGroupMember>& member : client->mGroupMemberList)
            roles.push_back(member->rollid);
        return roles;
    }
};

TEST_F(GroupReplies, TheLeaderLeadsAndTheStrongestFollow)
{
    // Role 2 has type 1 and leads in spite of the lowest level. Then comes role 3 with level 60.
    // Roles 4 and 1 both have level 50, so their power decides, 9 before 5.
    receiveList({{1, 0, 50, 5}, {2, 1, 40}, {3, 0, 60}, {4, 0, 50, 9}});
    EXPECT_EQ(client->mMainCharacter->mGroupID, 12);
    EXPECT_THAT(roles(), ElementsAre(2, 3, 4, 1));

    // Keeps the record of role 1, the last in order, to see that the update changes this very
    // record and that the event carries it too.
    const Ref<InterGroupMember> last = client->mGroupMemberList[3];
    receiveBytes(Id::S_C_Update_Group_Member, Member{1, 0, 90}.after());
    EXPECT_EQ(last->level, 90);
    // The order changes only when somebody comes or goes.
    EXPECT_THAT(roles(), ElementsAre(2, 3, 4, 1));
    EXPECT_EQ(raised.back().param.to<Ref<InterGroupMember>>(), last);

    raised.clear();
    // Role 99 is in no list: its update is dropped without an event and adds no member.
    receiveBytes(Id::S_C_Update_Group_Member, Member{99, 0, 90}.after());
    EXPECT_TRUE(raised.empty());

    // Removing the unknown role 99 still raises the event and sorts the list again. Role 1, now of
    // level 90, moves ahead of role 3 with 60 but stays behind the leader.
    receive(Id::S_C_Del_Group_Member, int64_t(99));
    EXPECT_EQ(raised, (std::vector<Raised>{{Id::S_C_Del_Group_Member, int64_t(99)}}));
    EXPECT_THAT(roles(), ElementsAre(2, 1, 3, 4));

    // An empty list removes the members but not the group itself. The id goes back to 0 on the
    // reply about leaving.
    receiveList({});
    EXPECT_THAT(roles(), ElementsAre());
    EXPECT_EQ(client->mMainCharacter->mGroupID, 12);
    receive(Id::S_C_Leave_Group);
    EXPECT_EQ(client->mMainCharacter->mGroupID, 0);
}

TEST_F(GroupReplies, AnInvitationIsReadInItsOwnOrder)
{
    // The leading 1 is the number of groups. The checks take a text, a number from the later part
    // and the last value, so a shift or swap among the fields shows.
    receive(Id::S_C_Group_Get_Invite_List, 1, 5, 6, int64_t(7), "Ann", 100, 80, int64_t(9), 3, 10u,
            201, 11, 12);
    const auto groups = raised.back().param.to<List<Ref<InterGroupInvitor>>>();
    ASSERT_EQ(groups.size(), 1);
    EXPECT_EQ(groups[0]->leaderName, "Ann");
    EXPECT_EQ(groups[0]->sex, 201);
    EXPECT_EQ(groups[0]->frameID, 12);
}

TEST_F(GroupReplies, AListLongerThanItsMessageEndsIt)
{
    // The count promises more than two billion entries and none follows. Reading has to end with a
    // Fault rather than go through the whole count.
    EXPECT_THROW(receive(Id::S_C_Want_To_Join_List_Group, 0x7fffffff), Fault);
}

struct FriendReplies : ClientTest {
    // Both references are bound once, when the fixture is built, so they hold only while the
    // client keeps the same main character.
    const Map<int64_t, ValueMap>& friends = client->mMainCharacter->mFriends;
    const Map<int64_t, ValueMap>& partners = client->mMainCharacter->mListPrivate;

    // The relation decides what happens: -1 removes the player, while the other values used here
    // add or update him.
    void receiveRelation(int32_t relation, int32_t level = 1)
    {
        receive(Id::cResFriendChange, int64_t(5), "Ann", relation, 1, 100, level, 0, 201,
                int64_t(9), 0, 1, 2, "guild", "map", 3, 4, 5, 6, 7, 8, 9, 10);
    }
};

TEST_F(FriendReplies, UnreadWordsStayUnreadWhenTheirSenderChanges)
{
    receiveRelation(0);
    partners.set(5, {{"name", "Ann"}, {"isNew", true}});
    // The new level is written into the partner's map, but isNew isn't part of the reply and so
    // has to survive it.
    receiveRelation(100, 31);
    EXPECT_EQ(partners.at(5).at("level"), Value(31));
    EXPECT_EQ(partners.at(5).get("isNew"), Value(true));
}

// Remembers the role from the last DELETE_FRIEND event; 0 means that none has come.
struct Unfriended : ModelBase {
    int64_t role = 0;
    Unfriended() { listen(LocalMsgType::DELETE_FRIEND, &Unfriended::Hear); }
    void Hear(int64_t id) { role = id; }
};

TEST_F(FriendReplies, ARecordStaysTheSameWhileItsNewsCome)
{
    partners.set(5, {{"name", "old"}});
    receiveRelation(0, 30);
    // Copies the handle and not the entries, so the map held here shows level 31 after the next
    // reply without being fetched again. Replacing the friend's map would leave it at 30.
    const ValueMap held = friends.at(5);
    EXPECT_EQ(partners.at(5), held);
    receiveRelation(100, 31);
    EXPECT_EQ(held.at("level"), Value(31));
    EXPECT_EQ(held.at("loveValue"), Value(10));
    // The event hands out the same content, so its listeners see what the friend list holds.
    EXPECT_EQ(lastFields(), held);
}

TEST_F(FriendReplies, ARemovedFriendIsToldOnTheBusAndAStrangerNot)
{
    const auto listener = make<Unfriended>();
    // The player is only a partner in private talk and no friend, so his removal deletes the entry
    // without a word on the bus.
    partners.set(5, {{"name", "old"}});
    receiveRelation(-1);
    // Gives the bus a frame to deliver; without it, a role of 0 could just mean that the event is
    // still waiting.
    App::step(0.02);
    EXPECT_FALSE(partners.has(5));
    EXPECT_EQ(listener->role, 0);

    // Now he becomes a friend. The events of that are cleared, so that the check at the end sees
    // only what the removal raises, which is nothing beyond the bus event.
    receiveRelation(50);
    raised.clear();
    receiveRelation(-1);
    App::step(0.02);
    EXPECT_FALSE(friends.has(5));
    EXPECT_EQ(listener->role, 5);
    EXPECT_TRUE(raised.empty());
}

TEST_F(FriendReplies, EachRankedPlayerKnowsHisRanking)
{
    // Writes one page of the ranking: type 3, page 2, the number of players, two values about the
    // hero, then the players.
    const auto page = [&](int32_t count) {
        ByteArray fields;
        fields.write(int16_t(Id::cResGetChartInfo), 3, 2, count, 8, int64_t(1000));
        for (int32_t i = 0; i < count; ++i)
            fields.write(int64_t(i), "Ann", 80, 100, 1, 0, "guild", int64_t(9), 1, 2, "new", 201,
                         "param", 3, 4, 5, 6, 7, "wife", 200, int64_t(3), int64_t(4), int64_t(5),
                         int64_t(6));
        client->ParseMsg(fields);
        EXPECT_EQ(fields.rpos, fields.wpos);
    };
    page(2);
    ASSERT_EQ(client->mChartData.size(), 2);
    EXPECT_EQ(client->mChartMyParam, 1000);
    // Type and page stand once at the head of the reply but are copied into each player's map.
    // DDParam6 is the last value of an entry, so it proves that the whole entry was read in step.
    for (const ValueMap& player : client->mChartData) {
        EXPECT_EQ(player.at("DDType"), Value(3));
        EXPECT_EQ(player.at("DDPage"), Value(2));
        EXPECT_EQ(player.at("DDParam6"), Value(int64_t(6)));
    }
    // A page without players replaces the earlier one and leaves the list empty.
    page(0);
    EXPECT_TRUE(client->mChartData.empty());
}

struct GuildReplies : ClientTest {
    // The tests below need the guild in the list, so it is announced here, first the beginning of
    // the list and then the entry for Wolves.
    GuildReplies()
    {
        receive(Id::cNotifyListGuildBegin, 5);
        receive(Id::cNotifyListGuildItem, "Wolves", 7, 80, "Ann", 100, 3, 0, 50, 0u, int64_t(900),
                60, int64_t(70));
    }
    // Looks the guild up at each call, since a reply about its details may put another record in
    // the list. A reference kept from before could then be stale.
    const InterGuild& wolves() { return *client->mGuildList.at("Wolves"); }
};

TEST_F(GuildReplies, MembersAndApplicantsComeInOneForm)
{
    const auto members = [&](int32_t kind, const char* name) {
        // These fields are shorts on the wire. A plain 1 would be written as an int and shift all
        // that follows.
        const int16_t small = 1;
        receive(Id::cResListGuildMember, "Wolves", kind, 1, int64_t(5), name, small, small, small,
                small, small, 0, 0, 0, 0, int64_t(9), 0, 0, 0, 0, 0, 0, 0, 44);
    };
    // Kind 100 goes to the applicants and 101 to the real members. Kind 102 ends up in neither
    // list.
    members(100, "Bob");
    members(101, "Ann");
    members(102, "Eve");
    EXPECT_THAT(wolves().mEnteringMembers.keys().view(), ElementsAre("Bob"));
    EXPECT_THAT(wolves().mRealMembers.keys().view(), ElementsAre("Ann"));
    EXPECT_EQ(wolves().mRealMembers.at("Ann").at("sumCharm"), Value(44));
}

TEST_F(GuildReplies, DetailsReplaceTheEntryOfTheList)
{
    receive(Id::cResGetGuildInfo, "Wolves", 7, "about", "notice", 1, "Ann", 2, 80, 4, 0, 50,
            int64_t(900), 3, 0u, 5, 6, 7, 8, 1, "Ann", 1, 2, 3, 4, 5, 6, 7, 8, 201, 100);
    EXPECT_EQ(wolves().mNotice, "notice");
    EXPECT_EQ(wolves().mFacades.at("Ann").at("gender"), Value(201));
}

TEST_F(GuildReplies, EnemiesEndAsNoneAndFriendsAsAnEmptyList)
{
    receive(Id::cResListGuildEnemy, "Wolves", 2, "Bears", "Foxes");
    receive(Id::cResListGuildFriend, "Wolves", 1, "Owls");
    EXPECT_EQ(wolves().mEnemys.size(), 2);
    EXPECT_EQ(wolves().mFriends.at("Owls").at("guild_name"), Value("Owls"));
    receive(Id::cResListGuildEnemy, "Wolves", 0);
    receive(Id::cResListGuildFriend, "Wolves", 0);
    // No enemies leave a null map, while no friends leave an empty one that exists. Code that
    // reads mEnemys has to allow for null.
    EXPECT_TRUE(wolves().mEnemys == nullptr);
    EXPECT_TRUE(wolves().mFriends && wolves().mFriends.empty());
}

TEST_F(GuildReplies, ApplicationsAreKeptUntilTheyEnd)
{
    constexpr int32_t Ended = 0, Made = 1, All = 2;
    const auto applied = [&] { return client->applyGuildNameList.view(); };
    // Names are added behind those already there, and Bears, sent twice, is kept once.
    receive(Id::cNotApplyGuildChange, Made, 2, "Wolves", "Bears");
    receive(Id::cNotApplyGuildChange, Made, 2, "Bears", "Foxes");
    EXPECT_THAT(applied(), ElementsAre("Wolves", "Bears", "Foxes"));
    // Bears is taken out, and Owls, which was never applied to, is passed over. An end without
    // names, as in the next reply, clears the whole list.
    receive(Id::cNotApplyGuildChange, Ended, 2, "Bears", "Owls");
    EXPECT_THAT(applied(), ElementsAre("Wolves", "Foxes"));
    receive(Id::cNotApplyGuildChange, Ended, 0);
    EXPECT_THAT(applied(), ElementsAre());
    receive(Id::cNotApplyGuildChange, All, 1, "Owls");
    EXPECT_THAT(applied(), ElementsAre("Owls"));
}

TEST_F(GuildReplies, TheLastOfferOfAPlaceCounts)
{
    // Both offers are for place 3, first 4001 and then 4002. The map keeps one entry per place, so
    // the later offer remains.
    receive(Id::cResGuildShop, 0, 2, 3, 4001, 50, 1, 0, 0, 0, 3, 4002, 60, 1, 0, 0, 0);
    const auto goods = raised.back().param.to<Map<int32_t, Ref<InterGoods>>>();
    ASSERT_EQ(goods.size(), 1);
    EXPECT_EQ(goods.at(3)->type_id, 4002);
    // The event and the main character refer to the same record, not to equal copies.
    EXPECT_EQ(client->mMainCharacter->mGuildGoods.at(3), goods.at(3));
}

}
