/*
 * Plays several clients against one world of two servers and checks what one player's deeds do to
 * another, whichever server either is on and also while one is away. The fixture holds the clock,
 * builds the world and offers steps to log a hero in, take him off line and bring him to the other
 * server. A test prepares state directly through the parts of the home server, or sends requests
 * through a client, and then waits until the effect shows in a role, a message or a mail. Server
 * work and client news arrive with a delay, so a check that follows a request has to poll or wait
 * for a reply first.
 */
#include "assets/cache/package_only.h"
#include "engine/base/clock.h"
#include "messages/Arena.h"
#include "messages/CommonSpace.h"
#include "messages/Counterattack.h"
#include "messages/DanMu.h"
#include "messages/DeadHelpSysSpace.h"
#include "messages/DiamondTurnTable.h"
#include "messages/FlowerSystem.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GameActivity.h"
#include "messages/GameActivity2.h"
#include "messages/GrabFlagWar.h"
#include "messages/MarrySystem.h"
#include "messages/Misc.h"
#include "messages/RedPacket.h"
#include "messages/RedPoint.h"
#include "messages/ServerInfoProto.h"
#include "messages/SlaveMine.h"
#include "messages/TeamPickUp.h"
#include "messages/Zdfb.h"
#include "messages/guildpack.h"
#include "messages/itemRecycle.h"
#include "protocol/records/chat.h"
#include "protocol/records/social.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/feud_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/combat/rescue_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/dungeons/team/team_copy_server.h"
#include "sandbox/economy/auction/auction_server.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/growth/amulets/amulet_server.h"
#include "sandbox/growth/mounts/ride_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/pets/slave_mine_server.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/activities/bargain_server.h"
#include "sandbox/guild/activities/rebate_server.h"
#include "sandbox/guild/depot_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/guild/war_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/items/recycle_server.h"
#include "sandbox/main_screen/hud_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/pvp/battlegrounds/battleground_server.h"
#include "sandbox/pvp/camps/camp_server.h"
#include "sandbox/pvp/immortal_war/immortal_war_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/social/team_dungeon/team_dungeon_server.h"
#include "sandbox/tasks/ring_server.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/world.h"
#include "sandbox/world/map_server.h"
#include "tests/sandbox/player.h"
#include "world/scene/attack_mode.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace sandbox;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A world with its two servers, and players who come, go, and change from one server to the other.
struct Together : testing::Test {
    // Declared ahead of the world, so the clock is held before the world is built and is let go
    // after the world has been destroyed. Tests that need another time of day move it through the
    // static HeldClock::turnTo().
    const HeldClock clock;
    // Optional because a plain member would be built before the constructor's body runs. The
    // package and its tables have to be chosen first, and emplace() puts the world after both
    // calls.
    std::optional<World> world;

    Together()
    {
        usePackageOnly();
        usePackagedTables();
        world.emplace();
    }

    // The name and the id outlive the connection, so enter() can sign the same role in again after
    // leave(). The unique pointer makes a Hero movable but not copyable, which is why the helpers
    // take him by reference.
    struct Hero {
        Text name;
        int64_t id = 0;
        std::unique_ptr<Player> client = nullptr;  // none while he is away
    };
    // A new hero begins on the home server: the client connects to its port, and beginAs() then
    // makes the character and gives the id by which the parts find his role. The id can't be part
    // of the initializer, since it needs the connected client.
    Hero newHero(const Text& name)
    {
        Hero hero{.name = name, .client = std::make_unique<Player>(world->game->port())};
        hero.id = hero.client->beginAs(name);
        return hero;
    }
    // Ends the connection and then waits until the server has dropped his session too. Without the
    // wait, a login that follows could still meet the old session. A failed ASSERT leaves only
    // this helper, not the test that called it.
    void leave(Hero& hero) const
    {
        hero.client.reset();
        ASSERT_TRUE(until([&] { return !people().sessionAnywhere(hero.id); }));
    }
    // Logs an existing role in with a new connection. The name opens the account, the id picks the
    // character, and 100 is the answer that lets him in. Waiting for the map message means that
    // later requests come from a hero who already stands somewhere. Pointers and references to his
    // former client are no longer valid afterwards.
    static void enter(Hero& hero, const Ref<GameServer>& server)
    {
        hero.client = std::make_unique<Player>(server->port());
        hero.client->signIn(hero.name);
        ASSERT_EQ(hero.client->enter(hero.id), 100);
        hero.client->awaits(Id::cNotifyMapEnter);
    }
    // Leaves first and enters afterwards, so the two sessions don't overlap. The session he has
    // over there is a new one; look it up again with sessionAnywhere() and don't keep one from
    // before.
    void goOver(Hero& hero) const
    {
        leave(hero);
        enter(hero, world->sharedGame);
    }

    // Reaches the parts of the home server alone. For a deed that has to happen on the other one,
    // the tests write world->sharedGame->part<...>() instead.
    template<class Part>
    Part& part() const
    {
        return world->game->part<Part>();
    }
    // Level, pet and gold are written straight into his state before the client asks for mine "1".
    // The helper returns once the server counts one opened mine, so a passTime() that follows
    // finds it at work. He must be at home, as his session is looked up there and not checked for
    // null.
    void openMine(const Hero& owner) const
    {
        Session& atHome = *people().sessionOf(owner.id);
        atHome.role->level = 30;
        atHome.role->state<Kennel>().pets[1] = {.level = 5};
        part<BelongingsServer>().add(atHome, ItemType::gold, 5000);
        owner.client->client->LuaMsg("SlaveMine", 101, "1");
        ASSERT_TRUE(until([&] { return role(owner).state<SlaveMineServer::Today>().opened == 1; }));
    }
    const PeopleServer& people() const { return part<PeopleServer>(); }
    // Finds the role by its id and not through a session, so a test can go on reading his state
    // and mails after leave() or goOver(). The id must belong to a character that exists, because
    // the result is dereferenced at once.
    const Role& role(const Hero& hero) const { return *people().find(hero.id); }
    // Returns the key under which the first item of this type lies in his belongings; requests
    // name an item by that position. He must hold such an item, as the search result is used
    // without a check, so add it before the call.
    int32_t positionOf(const Hero& hero, int32_t type) const
    {
        const auto& items = role(hero).state<Belongings>().items;
        return std::ranges::find_if(
                   items, [type](const auto& held) { return held.second->typeId == type; })
            ->first;
    }
    // Waits for an alert that contains the words anywhere in its "msg". The events keep one value
    // for each message id, so the alert is erased before returning: a second call for the same
    // words then needs a new alert. It is erased after a failed wait as well.
    static bool hears(const Hero& hero, const Text& words)
    {
        std::map<int32_t, Value>& events = hero.client->events;
        const bool isTold = until([&] {
            return events.contains(Id::cNotifyAlert) &&
                   events[Id::cNotifyAlert].to<ValueMap>().at("msg").to<Text>().find(words) !=
                       Text::npos;
        });
        events.erase(Id::cNotifyAlert);
        return isTold;
    }
    // Returns the items of the mails with this title, each as "type;count".
    std::vector<Text> sentTo(const Hero& hero, const Text& title) const
    {
        // Items of several mails with the same title run together into one list, in the order of
        // the mailbox. A size therefore counts items and not mails: one mail with two items gives
        // 2.
        std::vector<Text> items;
        for (const auto& [index, mail] : role(hero).state<MailServer::Mailbox>().mails)
            if (mail.title == title)
                for (const auto& item : mail.items)
                    items.push_back(std::to_string(item.type) + ";" + std::to_string(item.count));
        return items;
    }
};

// The leader is on the other server while the guild object belongs to the home server. Five
// requests that would change the guild must each be answered with an offer to go home, and leave
// the guild as it was. A gift to the depot, however, is accepted from there. Back at home, one of
// the refused requests succeeds.
TEST_F(Together, AGuildIsTheSameOnBothServersAndChangesAtHome)
{
    constexpr int32_t stone = 5004, given = 3;
    Hero leader = newHero("阿青"), member = newHero("小白");
    Guild& guild = part<GuildServer>().found(leader.id, "归云阁");
    part<GuildServer>().admit(guild, member.id);
    goOver(leader);
    EXPECT_EQ(leader.client->hero().mGuildName, "归云阁");

    // This reference lasts until leave(leader) destroys the client. The request after his return
    // therefore goes through leader.client again.
    InterClient& client = *leader.client->client;
    // Pairs each request with the number that the offer must carry in iRequestEventID, by which
    // the five refusals can be told apart. The lambdas capture by reference and run while the
    // client and the member still exist.
    const struct {
        std::function<void()> ask;
        int32_t errand;
    } requests[] = {
        {[&] { client.JoinGuild("【1服】百草堂", 0); }, 1003},
        {[&] { client.LeaveGuild(); }, 1005},
        {[&] { client.SetGuildInfo("归云阁", "", "新的公告"); }, 1006},
        {[&] { client.ChangeGuildMemberTitle("归云阁", member.id, 0, 200); }, 1007},
        {[&] { client.ChangeGuildSet("归云阁", 1, 0, 0); }, 1008},
    };
    for (const auto& [ask, errand] : requests) {
        ask();
        const auto offer = leader.client->awaits<ServerInfoProto::ServerCrossRequest>(41, 100);
        ASSERT_TRUE(offer);
        EXPECT_EQ(std::tuple(offer->iToServerID, offer->iRequestEventID), std::tuple(1, errand));
    }
    // Had the request to join or the one to leave gone through, the leader would be missing here.
    // His title shows too that he still leads.
    EXPECT_THAT(guild.members, ElementsAre(leader.id, member.id));
    EXPECT_EQ(role(leader).state<Membership>().title, Membership::Leader);

    part<BelongingsServer>().add(*people().sessionAnywhere(leader.id), stone, given);
    const auto gift = make<guildpack::C_S_Depot_Deposit_Item_Req>();
    // The deposit names the position, the type and the number, so the stones must be in his bag
    // before the position is looked up.
    gift->nItemPos = positionOf(leader, stone);
    gift->nItemTypeID = stone;
    gift->nNum = given;
    leader.client->ask("guild", 112, gift);
    // Looks into the depot of the guild that was founded at home, so the size of 1 proves that a
    // gift from the other server landed in the same guild and not in a copy.
    const auto& things = guild.state<GuildDepotServer::Depot>().things;
    EXPECT_TRUE(until([&] { return things.size() == 1; }));

    leave(leader);
    enter(leader, world->game);
    leader.client->client->SetGuildInfo("归云阁", "", "新的公告");
    EXPECT_TRUE(until([&] { return guild.notice == "新的公告"; }));
}

// The hero's own choice is "everybody", while the maps force team, peace or camp on him. The test
// leaves such maps by walking home, by a lost connection, by way of another map and by changing
// servers, and expects his own choice back after each way out.
TEST_F(Together, AnAttackModeReturnsHoweverHeLeavesTheMapThatForbidsIt)
{
    Hero hero = newHero("阿青");
    const auto choose = [&](int32_t mode) { hero.client->client->ChangeAttackMode(mode); };
    const auto hasMode = [&](int32_t mode) {
        return until([&] { return hero.client->hero().mAttackMode == mode; });
    };
    // Looks the session up anew for each trip, because the hero logs out and in again in the
    // course of the test. It works only while he is on the home server.
    const auto goTo = [&](const Text& map) {
        part<DungeonServer>().enter(*people().sessionOf(hero.id), map);
    };
    choose(AttackMode::everybody);
    ASSERT_TRUE(hasMode(AttackMode::everybody));
    for (const char* const map : {"sauna", "ghcj", "wedding"}) {
        // Coming from a map that forces "team" to one that forces "peace" checks which mode is
        // remembered. If the mode of the moment were stored at the second step, he would come home
        // with "team" in place of "everybody".
        goTo("teamcopy");
        EXPECT_TRUE(hasMode(AttackMode::team));
        goTo(map);
        EXPECT_TRUE(hasMode(AttackMode::peace)) << map;
        part<DungeonServer>().goHome(*people().sessionOf(hero.id));
        EXPECT_TRUE(hasMode(AttackMode::everybody)) << map;
    }
    goTo("sauna");
    leave(hero);
    enter(hero, world->game);
    EXPECT_TRUE(hasMode(AttackMode::everybody)) << "after a lost line";
    // A second forcing place follows the sauna without a stop at home, this time one with camps.
    // He then changes servers from there, so both the lost map and the lost camp must be undone.
    goTo("sauna");
    part<CampServer>().lead(*people().sessionOf(hero.id), "flagwar", 1, 1, "仙");
    EXPECT_TRUE(hasMode(AttackMode::camp));
    goOver(hero);
    EXPECT_TRUE(hasMode(AttackMode::everybody)) << "on the other server";
}

// Guild mode needs a guild: without one the request is answered by an alert and the mode stays
// "peace". Once he is admitted the choice holds, even on the other server. The dismissal then
// happens at home while he is over there, and must still reach him and turn his mode back to
// peace.
TEST_F(Together, WhoLeavesHisGuildNoLongerFightsInItsMode)
{
    Hero leader = newHero("阿青"), mate = newHero("小白");
    const auto choose = [&] { mate.client->client->ChangeAttackMode(AttackMode::guild); };
    const auto hasMode = [&](int32_t mode) {
        return until([&] { return mate.client->hero().mAttackMode == mode; });
    };
    choose();
    EXPECT_TRUE(hears(mate, "加入帮会"));
    EXPECT_TRUE(hasMode(AttackMode::peace));
    Guild& guild = part<GuildServer>().found(leader.id, "归云阁");
    part<GuildServer>().admit(guild, mate.id);
    choose();
    EXPECT_TRUE(hasMode(AttackMode::guild));
    goOver(mate);
    EXPECT_TRUE(hasMode(AttackMode::guild));
    part<GuildServer>().dismiss(guild, mate.id);
    EXPECT_TRUE(hasMode(AttackMode::peace));
}

// He takes team mode along to a map where nobody fights, and leaves his team there. His earlier
// choice would come back on the way home, but the team it was meant for is gone, so he must end in
// peace.
TEST_F(Together, WhoLeavesHisTeamWhereNobodyFightsComesBackInPeace)
{
    Hero leader = newHero("阿青"), mate = newHero("小白");
    Session& session = *people().sessionOf(mate.id);
    // Bound to the server's own record and not to what the client shows, so the last check needs
    // no wait after goHome(). The role stays connected throughout, which keeps the session and
    // this reference usable.
    const int32_t& mode = session.role->state<HudServer::Stance>().attackMode;
    part<TeamServer>().admit(part<TeamServer>().found(leader.id, 1), mate.id);
    mate.client->client->ChangeAttackMode(AttackMode::team);
    ASSERT_TRUE(until([&] { return mode == AttackMode::team; }));
    part<DungeonServer>().enter(session, "ghcj");
    mate.client->client->LeaveGroup();
    ASSERT_TRUE(until([&] { return !part<TeamServer>().teamOf(mate.id); }));
    part<DungeonServer>().goHome(session);
    EXPECT_EQ(mode, AttackMode::peace);
}

// Team mode is put aside on the other server and comes back at home. This is tried from a map that
// already forces peace and from one that doesn't. In the last part he chooses another mode over
// there, and that choice must win over the one put aside.
TEST_F(Together, TheModeOfATeamWaitsWhileItsMemberIsOnTheOtherServer)
{
    Hero leader = newHero("阿青"), mate = newHero("小白");
    const auto choose = [&](int32_t mode) { mate.client->client->ChangeAttackMode(mode); };
    const auto hasMode = [&](int32_t mode) {
        return until([&] { return mate.client->hero().mAttackMode == mode; });
    };
    // Enters the peaceful map first, so he changes servers while his shown mode differs from the
    // one he chose. What must be kept is the choice: after a first choice of "team", comeBack()
    // has to show "team" and not "peace".
    const auto goOverFromPeace = [&] {
        part<DungeonServer>().enter(*people().sessionOf(mate.id), "ghcj");
        goOver(mate);
        EXPECT_TRUE(hasMode(AttackMode::peace));
    };
    const auto comeBack = [&] {
        leave(mate);
        enter(mate, world->game);
    };
    part<TeamServer>().admit(part<TeamServer>().found(leader.id, 1), mate.id);
    choose(AttackMode::team);
    ASSERT_TRUE(hasMode(AttackMode::team));
    goOverFromPeace();
    comeBack();
    EXPECT_TRUE(hasMode(AttackMode::team));
    goOver(mate);
    EXPECT_TRUE(hasMode(AttackMode::peace)) << "from a map that allows it";
    comeBack();
    EXPECT_TRUE(hasMode(AttackMode::team));

    goOverFromPeace();
    choose(AttackMode::everybody);
    ASSERT_TRUE(hasMode(AttackMode::everybody));
    comeBack();
    EXPECT_TRUE(hasMode(AttackMode::everybody)) << "his latest choice";
}

// The dungeon needs two, and the mate agrees to it both times. Before the leader's own answer
// completes the vote, the mate first gets busy in another dungeon and then, in the second round,
// leaves the game. Both times the leader must stay in the village.
TEST_F(Together, ADungeonForTwoIsCalledOffIfOnlyOneCanEnter)
{
    constexpr int32_t forOne = 1;
    constexpr const char* forTwo = "2";
    Hero leader = newHero("阿青"), mate = newHero("小白");
    Session &first = *people().sessionOf(leader.id), &second = *people().sessionOf(mate.id);
    part<TeamServer>().admit(part<TeamServer>().found(leader.id, 1), mate.id);
    first.role->level = 60;
    first.role->state<TeamCopyServer::Record>().passed = {forOne};
    // The value 2 is the consent. Waiting for the reply makes sure that the server has counted
    // this vote before the next step changes where somebody is.
    const auto agree = [](const Hero& voter) {
        const auto answer = make<Zdfb::C2SMemberAnswer>();
        answer->nAnswer = 2;
        voter.client->ask("zdfb", 800, answer);
        voter.client->awaits<Zdfb::S2CMemberAnswer>(28, 200);
    };
    // Brings the vote to the point where the leader's answer alone is open: he proposes, the mate
    // receives the question, and the mate agrees. Asking the leader is left to the test, which
    // first changes the mate's situation.
    const auto propose = [&] {
        leader.client->client->LuaMsg("zdfb", 400, forTwo);
        mate.client->awaits<Zdfb::S2CLeaderWantEnter>(28, 100);
        agree(mate);
    };
    propose();
    // He goes in after his vote and before the leader's. So his whereabouts have to be looked at
    // again when the vote is complete, not just when the dungeon is proposed.
    part<DungeonServer>().enter(second, "trial");
    part<DungeonServer>().hold(second);
    agree(leader);
    EXPECT_TRUE(hears(leader, "[name]小白[#]还在别的副本中"));
    EXPECT_TRUE(hears(mate, "请先离开当前的副本"));
    EXPECT_EQ(first.role->state<Whereabouts>().map, "village");

    part<DungeonServer>().goHome(second);
    propose();
    // His session ends here, so the reference to it from the start of the test must not be used
    // below. The vote he gave remains, yet the team is one short for a dungeon of two.
    leave(mate);
    agree(leader);
    EXPECT_TRUE(hears(leader, "至少需要2人组队"));
    EXPECT_EQ(first.role->state<Whereabouts>().map, "village");
}

// An invitation alerts a guild mate on the other server once for each offer. For offer 1 the first
// call alerts him and the repeated one doesn't, while offer 2 alerts him again.
TEST_F(Together, GuildMatesAreInvitedToBargainOnceForEachOffer)
{
    Hero seeker = newHero("阿青"), mate = newHero("小白");
    Guild& guild = part<GuildServer>().found(seeker.id, "归云阁");
    part<GuildServer>().admit(guild, mate.id);
    goOver(mate);
    // Clears the old alert, sends the invitation and waits for the mate's list of bargains. The
    // list comes whether or not there is an alert, so it marks the moment to look. An absent alert
    // can be told that way without waiting for a timeout.
    const auto isInvited = [&](int32_t offer) {
        mate.client->events.erase(Id::cNotifyAlert);
        const auto request = make<GameActivity2::c_s_guildAssist_invite>();
        request->itemNo = offer;
        seeker.client->ask("GameActivity", 981, request);
        mate.client->awaits<GameActivity2::s_c_guildAssist_bargain_list>(61, 92);
        return mate.client->events.contains(Id::cNotifyAlert);
    };
    EXPECT_TRUE(isInvited(1));
    EXPECT_THAT(mate.client->awaits(Id::cNotifyAlert, "msg").to<Text>(),
                testing::AllOf(testing::HasSubstr("阿青"), testing::HasSubstr("openui_201342")));
    EXPECT_FALSE(isInvited(1));
    EXPECT_TRUE(isInvited(2));
}

// The applicant is on the other server while the leader answers at home. He must hear of a
// refusal, of an acceptance, and of being let in because the guild starts to take everybody.
TEST_F(Together, WhoHasAskedAGuildHearsItsAnswer)
{
    Hero leader = newHero("阿青"), seeker = newHero("小白");
    Guild& guild = part<GuildServer>().found(leader.id, "【1服】归云阁");
    goOver(seeker);
    // The number is what the leader's request carries: 0 refuses and 1 accepts. The refusal has to
    // come first, since the acceptance makes him a member; each round applies anew. The guild's
    // name has a server prefix that the expected words lack, which hears() allows because it looks
    // for a part of the text.
    for (const auto& [isWelcome, answer] :
         {std::pair(0, "归云阁谢绝了你的申请"), {1, "归云阁接受了你的申请"}}) {
        part<GuildServer>().apply(guild, seeker.id);
        leader.client->client->ChangeGuildMemberTitle(guild.name, seeker.id, isWelcome,
                                                      Membership::Member);
        EXPECT_TRUE(hears(seeker, answer));
    }
    part<GuildServer>().dismiss(guild, seeker.id);
    // He is dismissed first so that he can apply again. The application is already waiting when
    // the setting changes, so the change itself must admit him, not just those who ask later.
    part<GuildServer>().apply(guild, seeker.id);
    leader.client->client->ChangeGuildSet(guild.name, 1, 0, 0);
    EXPECT_TRUE(hears(seeker, "归云阁接受了你的申请")) << "from now on it takes everybody";
}

// He asks at home and is on the other server when the answer comes. The answer names him by his
// role's id, written as text, and the alert has to find him across the servers.
TEST_F(Together, WhoHasAskedForAFriendshipHearsThatItIsGranted)
{
    Hero asker = newHero("阿青"), asked = newHero("小白");
    part<FriendServer>().askFriendship(asker.id, asked.id);
    goOver(asker);
    const auto answer = make<FriendProto::C_S_HandleRequest>();
    answer->strTargetRoleID = std::to_string(asker.id);
    answer->nAgree = 1;
    asked.client->ask("FriendSystem", 100, answer);
    EXPECT_TRUE(hears(asker, "[name]小白[#]同意了你的好友申请"));
}

TEST_F(Together, AGuildHasItsTerritoryToItself)
{
    Hero leader = newHero("阿青"), mate = newHero("小白"), stranger = newHero("石头");
    Guild& guild = part<GuildServer>().found(leader.id, "归云阁");
    part<GuildServer>().admit(guild, mate.id);
    part<GuildServer>().found(stranger.id, "白鹿书院");
    // Enters the guild's map through the client and gives the number of the line that the server
    // put him on. Two heroes with the same number stand in the same copy of the map; the line is
    // read only after the map has changed.
    const auto lineOf = [this](const Hero& hero) {
        hero.client->client->LuaMsg("enterguildmap", 100, "");
        EXPECT_TRUE(until([&] { return role(hero).state<Whereabouts>().map == "ghcj"; }));
        return role(hero).state<Whereabouts>().line;
    };
    const int32_t line = lineOf(leader);
    EXPECT_EQ(lineOf(mate), line);
    // The stranger leads a guild of his own and comes from the other server, but must not land in
    // this guild's line. The mate who comes from there must: the line goes with the guild and not
    // with the server.
    goOver(stranger);
    EXPECT_NE(lineOf(stranger), line);
    goOver(mate);
    EXPECT_EQ(lineOf(mate), line);

    // Dismissed while he stands in the territory from the other server. The new map is checked
    // without a wait, so dismiss() has to move him before it returns.
    part<GuildServer>().dismiss(guild, mate.id);
    EXPECT_EQ(role(mate).state<Whereabouts>().map, "kfrw") << "he is led out";
}

// The guild of the role Archer already has two calls for help open when the newcomer joins.
// Helping with the first must take just that one from his list, and a repeated tap must be refused
// and not be passed to the second call.
TEST_F(Together, WhoHasHelpedWithABargainIsNotAskedAgain)
{
    const Hero friendly = newHero("阿青");
    part<GuildServer>().admit(*part<GuildServer>().guildOf(PeopleServer::Archer), friendly.id);
    // Asks for the list afresh and reduces each call to the name and the id, so that lists from
    // before and after can be compared by value.
    const auto calls = [&] {
        friendly.client->client->LuaMsg("GameActivity", 982, "");
        const auto list =
            friendly.client->awaits<GameActivity2::s_c_guildAssist_bargain_list>(61, 92);
        std::vector<std::pair<Text, int32_t>> askers;
        for (const auto& call : list->bargainList)
            askers.emplace_back(call->roleName, call->id);
        return askers;
    };
    const auto before = calls();
    ASSERT_EQ(before.size(), 2);
    const auto help = make<GameActivity2::c_s_guildAssist_bargain>();
    help->id = before[0].second;
    friendly.client->ask("GameActivity", 983, help);
    EXPECT_THAT(calls(), ElementsAre(before[1]));
    // The same message with the same id goes out once more. If the server merely took the next
    // open call, the other seeker would be helped by mistake.
    friendly.client->ask("GameActivity", 983, help);
    EXPECT_TRUE(hears(friendly, "你已经帮过他了")) << "a second tap helps nobody else";
}

// Two helps complete this bargain. After that a member who tries to help is told so, and somebody
// who joins the guild later gets the list but no alert.
TEST_F(Together, NobodyIsCalledToABargainThatIsComplete)
{
    constexpr int32_t pills = 4, helps = 2;
    const Hero seeker = newHero("阿青"), first = newHero("小白"), second = newHero("阿紫");
    Guild& guild = part<GuildServer>().found(seeker.id, "归云阁");
    for (const int64_t member : {first.id, second.id, int64_t(PeopleServer::Novice)})
        part<GuildServer>().admit(guild, member);
    const auto invite = [&] {
        const auto request = make<GameActivity2::c_s_guildAssist_invite>();
        request->itemNo = pills;
        seeker.client->ask("GameActivity", 981, request);
        seeker.client->awaits<GameActivity2::s_c_guildAssist_invite>(61, 91);
    };
    const auto help = [](const Hero& mate) {
        mate.client->ask("GameActivity", 983, make<GameActivity2::c_s_guildAssist_bargain>());
    };
    invite();
    EXPECT_TRUE(hears(first, "邀请你帮忙砍价"));
    EXPECT_TRUE(hears(second, "邀请你帮忙砍价"));
    help(first);
    // Two helpers are awaited although only one client has helped; the other client asks further
    // below. The missing one comes from Novice, a guild member whom no client plays here. The wait
    // matters, since a third help is refused only once the number is full.
    const auto& helpers = role(seeker).state<BargainServer::Bargains>().helpers[pills];
    ASSERT_TRUE(until([&] { return helpers.size() == helps; }));
    help(second);
    EXPECT_TRUE(hears(second, "价格已经砍到最低了"));

    const Hero late = newHero("小红");
    part<GuildServer>().admit(guild, late.id);
    // Old alerts are cleared, and the list serves again as the sign that the invitation has been
    // handled. An alert that isn't there by then was not sent.
    late.client->events.erase(Id::cNotifyAlert);
    invite();
    late.client->awaits<GameActivity2::s_c_guildAssist_bargain_list>(61, 92);
    EXPECT_FALSE(late.client->events.contains(Id::cNotifyAlert));
}

// Abroad, the client sends two guild requests in a row, and the founder must get one offer to go
// home and not two. Nothing may be founded over there. At home the same two requests succeed.
TEST_F(Together, AFounderIsLedHomeOnceAndFoundsThere)
{
    Hero founder = newHero("阿青");
    goOver(founder);
    const auto found = [&] {
        founder.client->client->CreateGuild("归云阁", 0);
        founder.client->client->ChangeGuildSet("归云阁", 1, 0, 0);
    };
    found();
    const auto offer = founder.client->awaits<ServerInfoProto::ServerCrossRequest>(41, 100);
    EXPECT_EQ(offer->iRequestEventID, 1002);
    founder.client->client->ReqCrossPlay(offer->iMasterServerID, offer->iToServerID);
    // The end of the session is awaited before the replies are searched, so that whatever the
    // server sent before it has arrived. The expectation can hold only if awaits() took the first
    // offer from the list; another (41, 100) would be a second offer.
    founder.client->awaits(Id::cNotifySessionClosed);
    EXPECT_FALSE(part<GuildServer>().named("归云阁"));
    EXPECT_THAT(founder.client->replies, testing::Not(testing::Contains(testing::Truly(
                                             [](auto& reply) { return reply.is(41, 100); }))));
    leave(founder);
    enter(founder, world->game);
    found();
    EXPECT_TRUE(until([&] { return part<GuildServer>().guildOf(founder.id) != nullptr; }));
}

// The wife is off line while her husband books a wedding and then divorces her. Both pieces of
// news must reach her mailbox, in this order, with the day and the hour he booked.
TEST_F(Together, AMateWhoIsAwayReadsOfTheBookedWeddingAndOfTheDivorce)
{
    constexpr int32_t simple = 1, tenOClock = 120, day = 24 * 60 * 60;
    Hero husband = newHero("阿青"), wife = newHero("小白");
    part<MarriageServer>().marry(role(husband), role(wife), 2081);
    for (const int32_t money : {ItemType::gold, ItemType::diamonds})
        part<BelongingsServer>().add(*people().sessionOf(husband.id), money, 100'000);
    leave(wife);

    // The booking is for the day after the held clock's present one. The date is padded with
    // zeros, so month 3 becomes "03", and the same text is then expected in the mail. The time
    // index 120 must come back there as 10:00.
    const LocalTime tomorrow = Clock::toLocal(Clock::unixSeconds() + day);
    const Text date = fmt::format("{:04}-{:02}-{:02}", tomorrow.year, tomorrow.month, tomorrow.day);
    const auto wish = make<MarrySystem::C_S_ClickBook>();
    wish->nWeddingType = simple;
    wish->strDate = date;
    wish->nTimeIndex = tenOClock;
    husband.client->ask("marrySystem", 106, wish);
    husband.client->ask("marrySystem", 112, make<MarrySystem::C_S_Divorce>());
    ASSERT_TRUE(until([&] { return !role(wife).state<Marriage>().isMarried(); }));
    // The mails are sorted by key and the newest stands last. So rbegin() is the divorce and the
    // one before it the booking. Title and content are joined to compare both with one string.
    const auto& mails = role(wife).state<MailServer::Mailbox>().mails;
    const auto& news = mails.rbegin()->second;
    const auto& earlier = std::next(mails.rbegin())->second;
    EXPECT_EQ(earlier.title + earlier.content,
              "婚礼预约阿青预约了你们的婚礼，时间是" + date + " 10:00。");
    EXPECT_EQ(news.title + news.content, "离婚通知阿青已经与你离婚，你们不再是仙侣。");
}

// Three people share a wedding and drop out of it differently: the guest logs out, the wife is on
// the other server and the husband stays. Those who are away must get their part by mail, and the
// one who is there must get his in his bag and no mail.
TEST_F(Together, WhoIsAwayFromAWeddingGetsHisPartByMailOnce)
{
    constexpr int32_t simple = 1, itsTitle = 1013;
    Hero husband = newHero("阿青"), wife = newHero("小白"), guest = newHero("石头");
    part<MarriageServer>().marry(role(husband), role(wife), 2081);
    auto& party = part<WeddingPartyServer>();
    party.begin({.begins = 0,
                 .kind = simple,
                 .husband = role(husband),
                 .wife = role(wife),
                 .payer = husband.id});
    for (const Hero* one : {&husband, &guest}) {
        people().sessionOf(one->id)->role->level = 60;
        one->client->ask("WeddingParty", 100, nullptr);
        ASSERT_TRUE(until([&] { return role(*one).state<Whereabouts>().map == "wedding"; }));
    }
    // The guest has one packet when he leaves and the husband gets two afterwards, which makes the
    // guest second in the ranking. With the third packet a chest is due to him, which must come by
    // mail because he has gone.
    party.hearRedPacket(*people().sessionOf(guest.id));
    leave(guest);
    goOver(wife);
    for (int32_t packets = 0; packets < 2; ++packets)
        party.hearRedPacket(*people().sessionOf(husband.id));
    EXPECT_THAT(sentTo(guest, "婚礼"), testing::SizeIs(testing::Gt(0))) << "the first chest";
    // Counts the items mailed so far, so that the end of the wedding can be judged by its own
    // share: exactly two more for the second place. A chest paid again would make the number
    // larger.
    const size_t presents = sentTo(guest, "婚礼").size();

    // Moves the party on from stage to stage until there is no wedding left, with a step of the
    // application after each so that what was sent can be handled.
    while (party.wedding()) {
        party.goOn();
        App::step(1);
    }
    EXPECT_EQ(sentTo(guest, "婚礼").size(), presents + 2) << "the second place";
    EXPECT_THAT(sentTo(wife, "婚礼"), ElementsAre("7901;9", "8002;5"));
    EXPECT_TRUE(role(wife).state<Titles>().owned.contains(itsTitle));
    EXPECT_THAT(sentTo(husband, "婚礼"), IsEmpty()) << "he was there";
    EXPECT_TRUE(role(husband).state<Titles>().owned.contains(itsTitle));
    EXPECT_GE(role(husband).state<Belongings>().count(7901), 9);
}

// Somebody who came by a link still needs a way home. When the wedding ends the guest is taken to
// the village, and the hunter gets there from the boss's map by flying to "any". In the village
// itself, "any" must not move him.
TEST_F(Together, WhoHasFlownToAWeddingOrABossGetsHome)
{
    Hero guest = newHero("阿青"), hunter = newHero("小白");
    const auto fly = [&](const Hero& hero, const Text& map, const Text& arrival) {
        constexpr int32_t byLink = 1;
        hero.client->client->Fly(map, 0, 0, 0, "", byLink);
        return until([&] { return role(hero).state<Whereabouts>().map == arrival; });
    };
    auto& party = part<WeddingPartyServer>();
    party.begin({.begins = 0,
                 .kind = 1,
                 .husband = *people().find(PeopleServer::Swordsman),
                 .wife = *people().find(PeopleServer::Mage),
                 .payer = 0});
    ASSERT_TRUE(fly(guest, "wedding", "wedding"));
    while (party.wedding())
        party.goOn();
    EXPECT_EQ(role(guest).state<Whereabouts>().map, "village");

    constexpr int32_t aside = 40;
    Session& session = *people().sessionOf(hunter.id);
    session.role->level = 60;
    ASSERT_TRUE(fly(hunter, "shijie1", "shijie1"));
    EXPECT_TRUE(fly(hunter, "any", "village"));
    // Puts him at x = 40, away from where an arrival would place him, since flying to the village
    // again would otherwise look the same as staying.
    part<MapServer>().place(session, aside, session.role->y);
    hunter.client->client->Fly("any", 0, 0, 0, "", 1);
    // The condition counts its own calls and comes true at the 51st. That lets the game run on for
    // a while where no message can be awaited, because the point is that nothing happens.
    until([frames = 0]() mutable { return ++frames > 50; });
    EXPECT_EQ(std::tuple(role(hunter).state<Whereabouts>().map, session.role->x),
              std::tuple("village", aside));
}

// Tries a link and a call for help to each of six places. Two are open to everybody, and these
// must work both ways; the other four must work in neither. Helping there earns one gift each
// time, up to five times a day.
TEST_F(Together, LinksAndCallsForHelpLeadOnlyWhereAllMayGo)
{
    constexpr int32_t gift = 1240;
    Hero caller = newHero("阿青"), reader = newHero("小白");
    // Sends the link and, right after it, a second request whose reply (998, 3) is certain. When
    // that one has come, the link has been handled too, so a missing (998, 4) means a refusal and
    // not a delay.
    const auto isLedTo = [&](const Text& map) {
        reader.client->replies.clear();
        reader.client->client->LuaMsg("ClientOperThroughServer", 400, map + "#20#20");
        reader.client->client->LuaMsg("ClientOperThroughServer", 301, "");
        const auto hears = [&](int32_t talk) {
            return std::ranges::any_of(reader.client->replies,
                                       [=](const auto& reply) { return reply.is(998, talk); });
        };
        EXPECT_TRUE(until([&] { return hears(3); }));
        return hears(4);
    };
    const struct {
        Text map;
        bool isOpen;
    } places[] = {{"field", true},  {"shijie1", true}, {"mijing1", false},
                  {"sauna", false}, {"ghcj", false},   {"teamcopy", false}};
    for (const auto& [map, isOpen] : places) {
        part<MapServer>().travel(*people().sessionOf(caller.id), map, 20, 20);
        EXPECT_EQ(isLedTo(map), isOpen) << map;
        part<RescueServer>().passOn(role(caller));
        reader.client->client->LuaMsg("DeadHelpSys", 101, std::to_string(role(caller).object()));
        EXPECT_EQ(reader.client->awaits<DeadHelpSysSpace::ToHelpResult>(81, 3)->nSucess, isOpen);
        // For the closed places he must still be where the second call took him, on "shijie1", so
        // the comparison is false there.
        EXPECT_EQ(role(reader).state<Whereabouts>().map == map, isOpen) << map;
    }
    // Two of the six places are open and each gave one gift, which makes 2. With the count of
    // thanks then set to its limit of 5, the next call still takes him there, but the number of
    // gifts stays 2.
    EXPECT_EQ(role(reader).state<Belongings>().count(gift), 2);
    role(reader).state<RescueServer::Helper>().thanked = 5;
    part<MapServer>().travel(*people().sessionOf(caller.id), "field", 20, 20);
    part<RescueServer>().passOn(role(caller));
    reader.client->client->LuaMsg("DeadHelpSys", 101, std::to_string(role(caller).object()));
    EXPECT_EQ(reader.client->awaits<DeadHelpSysSpace::ToHelpResult>(81, 3)->nSucess, 1);
    EXPECT_EQ(role(reader).state<Belongings>().count(gift), 2) << "five times a day";
    part<MapServer>().travel(*people().sessionOf(reader.id), "teamcopy", 20, 20);
    EXPECT_TRUE(isLedTo("teamcopy")) << "he is there himself";
}

// This dungeon can be entered alone. The mate agrees and then begins a fight of his own before the
// leader's vote completes the matter. The leader goes in, and the mate stays where he is and is
// told why.
TEST_F(Together, AVoteTakesNobodyOutOfAFightThatHeHasBegunMeanwhile)
{
    Hero leader = newHero("阿青"), mate = newHero("小白");
    for (const Hero* one : {&leader, &mate})
        people().sessionOf(one->id)->role->level = 200;
    part<TeamServer>().admit(part<TeamServer>().found(leader.id, 1), mate.id);
    const auto agree = [](const Hero& one) {
        const auto consent = make<Zdfb::C2SMemberAnswer>();
        consent->nAnswer = 2;
        one.client->ask("zdfb", 800, consent);
    };
    leader.client->client->LuaMsg("zdfb", 400, "1");
    mate.client->awaits<Zdfb::S2CLeaderWantEnter>(28, 100);
    agree(mate);
    mate.client->client->LuaMsg("jinjiefb", 200, "1");
    // His arrival is awaited before the leader agrees. Without it the vote could be complete while
    // he is still free, and he would be taken along.
    ASSERT_TRUE(until([&] { return role(mate).state<Whereabouts>().map == "materials"; }));
    agree(leader);
    EXPECT_TRUE(until([&] { return role(leader).state<Whereabouts>().map == "teamcopy"; }));
    EXPECT_EQ(role(mate).state<Whereabouts>().map, "materials");
    EXPECT_TRUE(hears(mate, "请先离开当前的副本"));
}

// A guild's gift and the loot of a team are shared out after the mate has logged out. Each must
// reach him by mail, and his return must not bring them a second time. The leader is there, so his
// share of the gift goes to his bag.
TEST_F(Together, WhatIsSharedOutReachesWhoHasLeft)
{
    constexpr int32_t sword = 20304;
    Hero leader = newHero("阿青"), mate = newHero("小白");
    Guild& guild = part<GuildServer>().found(leader.id, "归云阁");
    part<GuildServer>().admit(guild, mate.id);
    part<GuildRebateServer>().noteSpending(*people().sessionOf(leader.id), 1000);
    Team& team = part<TeamServer>().found(leader.id, 1);
    part<TeamServer>().admit(team, mate.id);
    part<TeamDungeonServer>().offerLoot(*people().sessionOf(leader.id), sword);
    const auto wish = make<TeamPickUp::cItemOperation>();
    // The key of the loot comes from the message that offered it. The reply to his wish is awaited
    // before he leaves, so the server knows that he wants the sword.
    wish->cKey = mate.client->awaits<TeamPickUp::sPickInfos>(54, 1)->sItemList[0]->sItemKey;
    wish->cType = 1;
    mate.client->ask("teampick", 100, wish);
    mate.client->awaits<TeamPickUp::sRemoveItem>(54, 2);
    leave(mate);

    const auto all = make<GameActivity2::C_S_GuildRebateAllocationGift>();
    // The text "0" stands here for everybody instead of one role's id, so a single request serves
    // both leader and mate.
    all->sRoleId = Text("0");
    leader.client->ask("GameActivity", 990, all);
    EXPECT_TRUE(until([&] { return !sentTo(mate, "帮会礼包").empty(); }));
    part<TeamDungeonServer>().onTick(20);
    enter(mate, world->game);
    // Ticks again after his return. The loot was already given out while he was away, and the
    // single sword in the mails shows that it isn't handed out twice.
    part<TeamDungeonServer>().onTick(20);
    EXPECT_THAT(sentTo(mate, "帮会礼包"), ElementsAre("19009;100"));
    EXPECT_THAT(sentTo(mate, "战利品"), ElementsAre("20304;1"));
    EXPECT_THAT(sentTo(leader, "帮会礼包"), IsEmpty());
    EXPECT_EQ(role(leader).state<Belongings>().count(ItemType::boundDiamonds), 100);
}

// Begins a shared ride, takes one point of health from one of the riders and looks whether they
// are still partners. A ride on a mount must end whichever of them is struck. The boat is tried
// last, as that trip goes on after the blow.
TEST_F(Together, ABlowAtEitherRiderEndsTheRideButNoBoatTrip)
{
    const Hero one = newHero("阿青"), other = newHero("阿紫");
    Session &driver = *people().sessionOf(one.id), &guest = *people().sessionOf(other.id);
    const auto stillTogether = [&](SharedRide::Kind kind, Session& struck) {
        part<RideServer>().begin(driver, guest, kind, {});
        part<HealthServer>().hurt(struck, 1, "狼王");
        return role(one).state<SharedRide>().partner == other.id;
    };
    EXPECT_FALSE(stillTogether(SharedRide::OnMount, guest));
    EXPECT_FALSE(stillTogether(SharedRide::OnMount, driver));
    EXPECT_TRUE(stillTogether(SharedRide::InBoat, guest));
}

// Logs in twice without logging out, first on the other server and then at home. Each time the
// older connection must be closed with a reason that starts with "1#".
TEST_F(Together, AHeroPlaysOnOneServerAtATime)
{
    Hero hero = newHero("阿青");
    const auto isAlone = [&] { return world->game->everybody().size() == 1; };
    for (const Ref<GameServer>& next : {world->sharedGame, world->game}) {
        // Moved out of the hero because enter() assigns a new client to him, which would destroy
        // the old one. It has to live on to receive the message that its session is closed.
        const std::unique_ptr<Player> before = std::move(hero.client);
        enter(hero, next);
        EXPECT_THAT(before->awaits(Id::cNotifySessionClosed).to<Text>(), testing::StartsWith("1#"));
        EXPECT_TRUE(isAlone());
    }
    const Hero another = newHero("小白");
    // A second hero raises the number to 2. This shows that the 1 checked before came from
    // counting one hero once, though he was on the other server in one of the rounds.
    EXPECT_EQ(world->game->everybody().size(), 2);
}

// The lead passes on only after a long unbroken absence, and only to a player who is there. Away
// for 50 and back for 50 changes nothing. With leader and mate both away for 100 nobody takes
// over, though Novice is still a member. When the mate returns, one more tick makes him leader,
// and the old leader doesn't get the lead back.
TEST_F(Together, ATeamWhoseLeaderStaysAwayIsLedByTheNext)
{
    constexpr int32_t leads = 1;
    Hero leader = newHero("阿青"), mate = newHero("小白");
    Team& team = part<TeamServer>().found(leader.id, 1);
    for (const int64_t member : {int64_t(PeopleServer::Novice), mate.id})
        part<TeamServer>().admit(team, member);
    // Reads the member list as this reader's client shows it, so it also proves that the change
    // was sent and not merely made on the server.
    const auto isLed = [&](const Hero& reader, const Hero& by) {
        return std::ranges::any_of(
            reader.client->client->mGroupMemberList.view(),
            [&](const auto& member) { return member->rollid == by.id && member->type == leads; });
    };
    // Ticks in single steps, as the server would, and not with one large one, so that each step
    // can decide about the lead with the people who are there at that moment.
    const auto pass = [&](int seconds) {
        while (seconds-- > 0)
            part<TeamServer>().onTick(1);
    };
    leave(leader);
    pass(50);
    enter(leader, world->game);
    pass(50);
    EXPECT_EQ(team.leader(), leader.id) << "he was back soon";

    leave(leader);
    leave(mate);
    pass(100);
    EXPECT_EQ(team.leader(), leader.id) << "nobody is there who could lead";
    enter(mate, world->game);
    pass(1);
    EXPECT_TRUE(until([&] { return isLed(mate, mate); }));
    enter(leader, world->game);
    EXPECT_TRUE(until([&] { return isLed(leader, mate); }));
}

// Goes through the ways into and out of a team and the words that the mate hears of each. The
// order matters: he must be outside to be refused, inside to be told to leave first, and inside
// again before he is removed, goes by himself or sees the team end.
TEST_F(Together, ATeamTellsWhomItCallsRefusesAndSendsAway)
{
    Hero leader = newHero("阿青"), mate = newHero("小白");
    InterClient &leading = *leader.client->client, &asking = *mate.client->client;
    Team& team = part<TeamServer>().found(leader.id, 1);
    // Waits until the server lists him as an applicant, because the leader's answer that follows
    // goes over another connection and could otherwise overtake the request.
    const auto ask = [&] {
        asking.LuaMsg("chatgroup", 100, std::to_string(team.id));
        ASSERT_TRUE(until([&] { return team.applicants.contains(mate.id); }));
    };
    const auto join = [&] {
        ask();
        leading.AgreeJoinGroup(mate.id, 0);
        ASSERT_TRUE(until([&] { return team.members.size() == 2; }));
    };

    leading.OneKeyGroupTalk(0);
    EXPECT_TRUE(hears(mate, "[url=event:join_group_" + std::to_string(team.id) + "]"));
    ask();
    // With 1 the leader refuses, and with 0, as in join(), he accepts. Clearing the whole list
    // below counts as a refusal too. Since hears() erases the alert, the same words must then come
    // a second time.
    leading.AgreeJoinGroup(mate.id, 1);
    EXPECT_TRUE(hears(mate, "对方谢绝了你的申请"));
    ask();
    leading.ClearReqList();
    EXPECT_TRUE(hears(mate, "对方谢绝了你的申请"));
    join();
    asking.LuaMsg("chatgroup", 100, std::to_string(team.id));
    EXPECT_TRUE(hears(mate, "请先退出现在的队伍"));
    leading.GroupKickMember(mate.id);
    EXPECT_TRUE(hears(mate, "你被请离了队伍"));
    join();
    // The same request has two meanings: from a member it takes him alone out of the team, from
    // the leader it ends the team for those who are in it.
    asking.GroupDisband();
    EXPECT_TRUE(until([&] { return team.members == std::vector{leader.id}; }));
    join();
    leading.GroupDisband();
    EXPECT_TRUE(hears(mate, "队伍已解散"));
}

// A team shows in the public list as long as one of its players is on line, be it the leader or
// not. With both away it vanishes from the list but isn't dissolved: the leader's return lists the
// same id again.
TEST_F(Together, ATeamIsListedWhileSomebodyIsThere)
{
    Hero leader = newHero("阿青"), mate = newHero("小白"), reader = newHero("石头");
    Team& team = part<TeamServer>().found(leader.id, 1);
    part<TeamServer>().admit(team, mate.id);
    const auto isListed = [&] {
        reader.client->client->ReqGroupList(1);
        const auto teams = reader.client->awaits(Id::S_C_Group_Get_Group_List_By_Type)
                               .to<List<Ref<InterMsg::InterGroup>>>();
        return std::ranges::any_of(
            teams.view(), [&](const auto& listed) { return listed->m_groupId == team.id; });
    };
    leave(leader);
    EXPECT_TRUE(isListed());
    leave(mate);
    EXPECT_FALSE(isListed());
    enter(leader, world->game);
    EXPECT_TRUE(isListed());
}

// Novice joins before the heir and is even second in rank in the guild, so both order and title
// speak for him. The heir must become leader all the same, as he is a player. In the second half
// the team of Dancer and the guild of Veteran keep their leaders although players have joined.
TEST_F(Together, APlayerFollowsALeaderWhoLeavesBeforeAnyStandIn)
{
    using enum PeopleServer::StandIn;
    Hero leader = newHero("阿青"), heir = newHero("小白"), newcomer = newHero("石头");
    auto& teams = part<TeamServer>();
    auto& guilds = part<GuildServer>();
    Team& team = teams.found(leader.id, 1);
    Guild& guild = guilds.found(leader.id, "归云阁");
    for (const int64_t member : {int64_t(Novice), heir.id}) {
        teams.admit(team, member);
        guilds.admit(guild, member);
    }
    guilds.setTitle(guild, Novice, Membership::SecondLeader);
    leader.client->client->LeaveGroup();
    leader.client->client->LeaveGuild();
    // Both changes are awaited before the former leader is admitted elsewhere. By then he has left
    // the old team and guild, so he is free to join others.
    EXPECT_TRUE(until([&] { return team.leader() == heir.id; }));
    EXPECT_TRUE(until([&] { return role(heir).state<Membership>().title == Membership::Leader; }));

    Team& herTeam = *teams.teamOf(Dancer);
    Guild& hisGuild = *guilds.guildOf(Veteran);
    for (const int64_t member : {leader.id, newcomer.id})
        teams.admit(herTeam, member);
    guilds.admit(hisGuild, leader.id);
    guilds.apply(hisGuild, newcomer.id);
    newcomer.client->client->LeaveGroup();
    EXPECT_TRUE(until([&] { return guilds.guildOf(newcomer.id) == &hisGuild; })) << "he decides";
    EXPECT_THAT(herTeam.members, ElementsAre(Dancer, leader.id)) << "she goes on leading";
}

// One of them is at home and the other on the other server, and the guild is led by a role without
// a client. Admission must give both the guild's task, and their clients must hear of it. The
// check beforehand rules out that they had it from their level.
TEST_F(Together, WhoIsAdmittedToAGuildHasItsTasksWhereverHeIs)
{
    Hero here = newHero("阿青"), there = newHero("小白");
    Guild& guild = part<GuildServer>().found(PeopleServer::Novice, "归云阁");
    goOver(there);
    for (const Hero* hero : {&here, &there}) {
        people().sessionAnywhere(hero->id)->role->level = 30;
        EXPECT_FALSE(role(*hero).state<Tasks>().held.contains(RingServer::guildTask));
        part<GuildServer>().admit(guild, hero->id);
        EXPECT_TRUE(until([&] { return hero->client->hero().mTasks.has(RingServer::guildTask); }));
    }
}

// Gives a hero one of each thing that the window about a player shows, and lets a third player
// open it. What that reader is told is compared with what the hero's own client says of him.
TEST_F(Together, APlayersDetailsSayWhatHeIs)
{
    constexpr int32_t title = 1013;
    Hero hero = newHero("阿青"), mate = newHero("小白"), reader = newHero("石头");
    Session& session = *people().sessionOf(hero.id);
    session.role->state<Character>().vipLevel = 5;
    session.role->state<Titles>().owned[title] = {};
    session.role->state<Titles>().worn = title;
    session.role->state<Cultivation>().level = 9;
    session.role->state<Amulet>().level = 2;
    part<MarriageServer>().marry(role(hero), role(mate), 2081);
    part<CharacterServer>().setLevel(session, 60);
    const InterMsg::InterCharacter& own = hero.client->hero();
    // The hero's client has to know his new level and strength before it can serve as the measure.
    // Without the wait, the comparison could set new values against old ones.
    ASSERT_TRUE(until([&] { return own.mLevel == 60 && own.power > 0; }));

    reader.client->client->InfoPlayer(hero.id, hero.name);
    reader.client->awaits(Id::cResInfoPlayer);
    const InterMsg::InterGhost& told = *reader.client->client->miniGhost(role(hero).object());
    const auto attributes = [](const InterMsg::InterGhost& one) {
        return std::tuple(one.vitality, one.power, one.denfence, one.magic_defence, one.mAccuracy,
                          one.mDodge, one.mCritRate, one.mVip, one.mVipLevel);
    };
    EXPECT_EQ(attributes(told), attributes(own));
    // Checked against the number itself, because the comparison above would hold as well if both
    // sides had said 0.
    EXPECT_EQ(told.mVip, 5);
    EXPECT_EQ(told.mUsedTitles[0], title);
    EXPECT_EQ(told.mRealm, CultivationServer::realmOf(role(hero)));
    EXPECT_EQ(told.mTalismanLevel, 2);
    EXPECT_EQ(told.mCoupleName, "小白");
}

// Each asks the other, which makes them friends while both are at home. Then one changes servers:
// each must see the other on line, a private line must arrive, and logging out over there must
// show at home.
TEST_F(Together, FriendsOnTheOtherServerAreOnlineAndHearEachOther)
{
    Hero here = newHero("阿青"), there = newHero("小白");
    part<FriendServer>().askFriendship(here.id, there.id);
    part<FriendServer>().askFriendship(there.id, here.id);
    const auto isOnline = [](const Hero& reader, const Hero& other) {
        const auto& friends = reader.client->hero().mFriends;
        return friends.has(other.id) && friends.at(other.id).at("online_state") == Value(1);
    };
    goOver(there);
    EXPECT_TRUE(until([&] { return isOnline(here, there) && isOnline(there, here); }));
    there.client->client->PrivateChat(here.id, "仙域真美", 0);
    EXPECT_TRUE(here.client->awaits(Id::cNotifyPrivateChat));
    leave(there);
    EXPECT_TRUE(until([&] { return !isOnline(here, there); }));
}

// Checks who hears a guild's line, a barrage and a horn, and that vip tier and guild title go with
// the words. One hearer is a guild mate, one has the speaker on his blacklist, and one stands on
// another map and later on the other server.
TEST_F(Together, WordsReachWhomTheyAreMeantForWithTheSpeakersRank)
{
    constexpr int32_t tier = 5;
    Hero speaker = newHero("阿青"), mate = newHero("小白"), blocker = newHero("石头"),
         abroad = newHero("远客");
    Session& session = *people().sessionOf(speaker.id);
    session.role->state<Character>().vipLevel = tier;
    part<BelongingsServer>().add(session, ItemType::diamonds, 10'000);
    role(blocker).state<Relations>().kinds[speaker.id] = Relations::Blacklist;
    Guild& guild = part<GuildServer>().found(speaker.id, "归云阁");
    part<GuildServer>().admit(guild, mate.id);
    InterClient& client = *speaker.client->client;

    client.GuildChat("集合", INT32_MAX);
    const auto line = mate.client->awaits(Id::cNotifyGuildChat).to<ValueMap>();
    const auto echo = speaker.client->awaits(Id::cResGuildChat).to<ValueMap>();
    EXPECT_EQ(line.at("vipflag"), Value(tier));
    for (const ValueMap& heard : {line, echo})
        EXPECT_EQ(heard.at("title"), Value(int32_t(Membership::Leader)));

    part<MapServer>().travel(*people().sessionOf(abroad.id), "field", 15, 30);
    abroad.client->awaits(Id::cNotifyMapEnter);
    // Earlier alerts are dropped for the two who must hear nothing, so that one found later can
    // only have come after the barrage.
    for (const Hero* one : {&blocker, &abroad})
        one->client->events.erase(Id::cNotifyAlert);
    const auto barrage = make<DanMu::C_S_SendDanMu>();
    barrage->strLable = "百年好合";
    barrage->nDanMuType = 1;
    speaker.client->ask("DanMu", 100, barrage);
    for (const Hero* one : {&speaker, &mate})
        EXPECT_TRUE(hears(*one, "百年好合"));
    // The two who should hear it have heard it by now. The others get some fifty polls more, as a
    // wrongly sent alert might arrive later.
    until([frames = 0]() mutable { return ++frames > 50; });
    for (const Hero* one : {&blocker, &abroad})
        EXPECT_FALSE(one->client->events.contains(Id::cNotifyAlert)) << one->name;

    goOver(blocker);
    goOver(abroad);
    // All clients of the test write into this list.
    const List<Ref<ChatItemParam>>& heard = Global::ShiJieChatList;
    client.SendHornChat("有人吗");
    // Waits for the three lines that are due and then polls on for a fourth. Stopping at three
    // would miss a line that reached the blocker, who is connected over there too. The count works
    // because the list is common to the clients.
    until([&] { return heard.size() >= 3; });
    until([frames = 0]() mutable { return ++frames > 50; });
    EXPECT_EQ(heard.size(), 3) << "the speaker, his mate and the one abroad";
    EXPECT_EQ(heard.back()->vipLv, tier);
}

// Hero and witness stand together on the other server while his friend and wedded mate is at home.
// A new level must reach both of them. Love added at home raises his full health, and this too
// must be seen by the witness over there.
TEST_F(Together, ANewLevelAndFullHealthReachWhoStandsBesideHimAndTheLevelHisFriends)
{
    constexpr int32_t level = 40, love = 100'000;
    Hero hero = newHero("阿青"), witness = newHero("小白"), mate = newHero("石头");
    part<FriendServer>().askFriendship(hero.id, mate.id);
    part<FriendServer>().askFriendship(mate.id, hero.id);
    part<MarriageServer>().marry(role(hero), role(mate), 2081);
    goOver(hero);
    goOver(witness);
    // Compares the figure in the witness's client with the role's values at the moment of each
    // poll, so it holds only after the latest change has been sent.
    const auto isSeen = [&] {
        return until([&] {
            const auto figure = witness.client->client->ghost(role(hero).object());
            return figure && figure->mLevel == role(hero).level &&
                   figure->mMaxHp == Strength::fullHealth(role(hero));
        });
    };
    ASSERT_TRUE(isSeen());
    world->sharedGame->part<CharacterServer>().setLevel(*people().sessionAnywhere(hero.id), level);
    EXPECT_TRUE(isSeen());
    EXPECT_TRUE(until(
        [&] { return mate.client->hero().mFriends.at(hero.id).at("level") == Value(level); }));

    // The check that health has grown is what gives the last expectation its meaning. With an
    // unchanged value isSeen() would be true without any message.
    const int64_t before = Strength::fullHealth(role(hero));
    part<MarriageServer>().addLove(role(mate), love);
    ASSERT_GT(Strength::fullHealth(role(hero)), before);
    EXPECT_TRUE(isSeen()) << "his mate's love came from the other server";
}

// A link in a chat line names a place in the speaker's bag, which means nothing to the listener.
// The server must replace it by the id of a stored description and send that along. Both
// directions are tried, so the ids come from both servers.
TEST_F(Together, ASwordShownInAPrivateLineIsThatVerySword)
{
    constexpr int32_t sword = 20304, strength = 20, prayer = 18, itsKind = 10002;
    Hero here = newHero("阿青"), there = newHero("小白");
    goOver(there);
    std::set<int32_t> shown;
    for (const auto& [speaker, listener] : {std::pair(&here, &there), std::pair(&there, &here)}) {
        // The strength and the washed attribute set this piece apart from a plain sword of its
        // type. The details that arrive must show these values, or the listener sees just any
        // sword.
        const auto piece = ForgeServer::strengthened(Belongings::makeItem(sword), strength);
        piece->wpData->washPrayAdd1 = prayer;
        piece->wpData->washPrayflags1 = itsKind;
        const Belongings& bag = role(*speaker).state<Belongings>();
        const int32_t position = *bag.firstFree(0, bag.bagSize());
        part<BelongingsServer>().put(*people().sessionAnywhere(speaker->id), position, piece);
        // Both links contain %d, but the position belongs to the sword. If its description has the
        // id 7, the line must arrive with "_20304_7]", while the link for 11202 keeps its %d.
        speaker->client->client->PrivateChat(listener->id,
                                             "[url=event:local_goodsTips_20304_%d]看看[/url]"
                                             "[url=event:local_goodsTips_11202_%d]灵狐[/url]",
                                             position);
        const auto line = listener->client->awaits(Id::cNotifyPrivateChat, "msg").to<Text>();
        const auto details = listener->client->awaits<CommonSpace::ChatItemInfo>(69, 1);
        ASSERT_TRUE(details);
        const CommonSpace::ItemDespInfo& seen = *details->tabItemInfo;
        EXPECT_EQ(std::tuple(seen.nUpGrade, seen.nWashAdd1, seen.nWashFlag1),
                  std::tuple(strength, prayer, itsKind));
        EXPECT_THAT(line,
                    testing::AllOf(testing::HasSubstr(fmt::format("_20304_{}]", details->nID)),
                                   testing::HasSubstr("_11202_%d]")));
        shown.insert(details->nID);
    }
    // Each description needs an id of its own, although the lines were spoken on different
    // servers. Equal ids would make the set hold one entry.
    EXPECT_EQ(shown.size(), 2) << "else one takes the other's place";
}

// The first guild refuses a novice and the second takes everybody. Alone, the first must let him
// hear the refusal. Asked together, and the first one first, its refusal must be held back until
// the other has answered, and then be dropped.
TEST_F(Together, WhoAsksAllGuildsHearsNoRefusalOnceOneHasTakenHim)
{
    constexpr const char *forMasters = "【1服】听雨楼", *forAll = "【1服】百草堂";
    Hero novice = newHero("阿青");
    const auto isRefused = [&](std::initializer_list<const char*> guilds) {
        novice.client->events.erase(Id::cNotifyAlert);
        for (const char* guild : guilds)
            novice.client->client->JoinGuild(guild, 0);
        // Polls on for a fixed while in both cases, since an alert is expected in one and must be
        // absent in the other. A plain wait for it would not prove the second.
        until([frames = 0]() mutable { return ++frames > 50; });
        return novice.client->events.contains(Id::cNotifyAlert);
    };
    EXPECT_TRUE(isRefused({forMasters}));
    EXPECT_FALSE(isRefused({forMasters, forAll}));
    EXPECT_EQ(part<GuildServer>().guildOf(novice.id)->name, forAll);
}

// In the first round nobody is invited, and after a tick of 4 the six places are filled. In the
// second an invitation is out, and after 10 the mate can still sign up. Both must then be among
// the players and enter the same line.
TEST_F(Together, WhoSignsUpForABattleWaitsForThoseWhomHeInvites)
{
    constexpr int32_t window = 43;
    const auto ask = [](const Hero& hero, int32_t request) {
        hero.client->client->LuaMsg("grab_flag_war", request, "");
    };
    const auto foes = [](const Hero& hero) {
        const auto found = hero.client->awaits<GrabFlagWar::Msg_S2C_GetSignUpPlayerInfo>(window, 0);
        std::vector<Text> names;
        for (const auto& player : found->lstSignUpPlayerInfo)
            names.push_back(player->strName);
        return names;
    };
    auto& battles = part<BattlegroundServer>();
    Hero caller = newHero("阿青"), mate = newHero("小白");
    people().sessionOf(caller.id)->role->level = 60;
    ask(caller, 101);
    caller.client->awaits<GrabFlagWar::Msg_S2C_SignUpStatus>(window, 1);
    battles.onTick(4);
    EXPECT_THAT(foes(caller), testing::SizeIs(6)) << "a novice can't come along";
    // Lets the first round's time run out without the caller going in, so that he can sign up
    // afresh for the second.
    battles.onTick(30);

    people().sessionOf(mate.id)->role->level = 60;
    ask(caller, 101);
    ask(caller, 106);
    EXPECT_TRUE(hears(mate, "邀请你参加三界对决！[url=event:join_grabflag]"));
    battles.onTick(10);
    ask(mate, 101);
    for (const Hero* one : {&caller, &mate}) {
        EXPECT_THAT(foes(*one), testing::IsSupersetOf({"阿青", "小白"}));
        ask(*one, 103);
        ASSERT_TRUE(until([&] { return role(*one).state<Whereabouts>().map == "flagwar"; }));
    }
    EXPECT_EQ(role(caller).state<Whereabouts>().line, role(mate).state<Whereabouts>().line);
}

TEST_F(Together, TheStandInsOfABattleHaveAllPointsOfTheirCamps)
{
    constexpr int32_t window = 43;
    auto& battles = part<BattlegroundServer>();
    const Hero red = newHero("阿青"), blue = newHero("小白");
    for (const Hero* one : {&red, &blue}) {
        people().sessionOf(one->id)->role->level = 60;
        one->client->client->LuaMsg("grab_flag_war", 101, "");
        one->client->awaits<GrabFlagWar::Msg_S2C_SignUpStatus>(window, 1);
    }
    battles.onTick(30);
    for (const Hero* one : {&red, &blue}) {
        one->client->client->LuaMsg("grab_flag_war", 103, "");
        ASSERT_TRUE(until([&] { return role(*one).state<Whereabouts>().map == "flagwar"; }));
    }
    // By then the stand-ins have won 12 points for the blue camp, and 8 for the yellow.
    battles.onTick(120);
    const auto end = red.client->awaits<GrabFlagWar::Msg_S2C_EndInfo>(window, 6);
    std::vector<int32_t> points;
    for (const auto& line : end->rankList)
        points.push_back(line->nCredit);
    EXPECT_THAT(points, ElementsAre(12, 4, 4, 0, 0, 0));
}

TEST_F(Together, ACampWithoutStandInsWinsNoPointsByThem)
{
    constexpr int32_t window = 43;
    auto& battles = part<BattlegroundServer>();
    std::vector<Hero> heroes;
    for (const char* name : {"阿青", "小白", "石头", "小红", "阿木"}) {
        // This reference is used within its own round of the loop, since the next emplace_back()
        // may move the heroes. The one kept for later is taken after the vector is complete.
        const Hero& one = heroes.emplace_back(newHero(name));
        people().sessionOf(one.id)->role->level = 60;
        one.client->client->LuaMsg("grab_flag_war", 101, "");
        one.client->awaits<GrabFlagWar::Msg_S2C_SignUpStatus>(window, 1);
    }
    battles.onTick(30);
    const Hero& red = heroes.front();
    red.client->client->LuaMsg("grab_flag_war", 103, "");
    ASSERT_TRUE(until([&] { return role(red).state<Whereabouts>().map == "flagwar"; }));
    battles.onTick(6);
    const auto teams = red.client->awaits<GrabFlagWar::Msg_S2C_UpdateTeamInfo>(window, 4);
    // Two players make up the blue camp. The last place in the yellow one is a stand-in's.
    EXPECT_EQ(std::tuple(teams->nRedCredit, teams->nBlueCredit, teams->nYellowCredit),
              std::tuple(0, 0, 8));
}

// Two enter a battle, but one of them alone brings somebody down; then both log out. When it ends,
// the fighter must be paid by mail and the onlooker must get nothing. The second half does the
// same with two guild wars.
TEST_F(Together, WhoHasFoughtAndLeftIsPaidByMailOnce)
{
    Hero fighter = newHero("阿青"), witness = newHero("小白"), onlooker = newHero("石头");
    auto& battles = part<BattlegroundServer>();
    for (const Hero* one : {&fighter, &onlooker}) {
        one->client->client->LuaMsg("peakedness_fight", 103, "");
        ASSERT_TRUE(until([&] { return role(*one).state<Whereabouts>().map == "peakfight"; }));
    }
    battles.onKill(*people().sessionOf(fighter.id), Thing());
    leave(fighter);
    leave(onlooker);
    // Goes well past the end of the battle. The number of items checked below would grow if a
    // later tick paid him again.
    for (int i = 0; i < 3; ++i)
        battles.onTick(100);
    EXPECT_THAT(sentTo(fighter, "战场奖励"), testing::Contains("8141;1"));
    EXPECT_THAT(sentTo(fighter, "战场奖励"), testing::Contains("19009;200")) << "the first place";
    EXPECT_THAT(sentTo(fighter, "战场奖励"), testing::SizeIs(7));
    EXPECT_THAT(sentTo(onlooker, "战场奖励"), IsEmpty());

    enter(fighter, world->game);
    part<GuildServer>().found(fighter.id, "归云阁");
    auto& war = part<GuildWarServer>();
    for (int wars = 0; wars < 2; ++wars) {
        war.enter(*people().sessionOf(fighter.id));
        // He stays in the war for sixty single ticks, so his presence counts step by step. Then he
        // leaves, and one large tick takes the war to its end without him.
        for (int second = 0; second < 60; ++second)
            war.onTick(1);
        leave(fighter);
        war.onTick(200);
        enter(fighter, world->game);
    }
    // Counts items over both wars, because the mails of the first are still in the box when the
    // second is over.
    EXPECT_THAT(sentTo(fighter, "帮会争霸"), testing::SizeIs(3));
}

// The news of his death (2009, 3) must come at login until he has opened the list that names his
// killer. The first login therefore brings it and the second doesn't.
TEST_F(Together, WhoWasKilledIsToldAtEachLoginUntilHeHasReadByWhom)
{
    Hero victim = newHero("阿青"), attacker = newHero("小白");
    part<FeudServer>().noteBlow(*people().sessionOf(victim.id), role(attacker), true);
    const auto foes = make<Misc::Msg_C_S_Player_Kill_Record>();
    foes->nType = 2;
    // Logs in anew, then opens the list, whose reply (2009, 2) marks the moment to look whether
    // the news came before it. Opening the list also counts as reading, so a call changes what the
    // next one returns.
    const auto isTold = [&] {
        leave(victim);
        enter(victim, world->game);
        victim.client->ask("misc", 100, foes);
        const auto hasCome = [&](int32_t talk) {
            return std::ranges::any_of(victim.client->replies, [talk](const WindowReply& reply) {
                return reply.is(2009, talk);
            });
        };
        EXPECT_TRUE(until([&] { return hasCome(2); }));
        return hasCome(3);
    };
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
}

// One killer brings down two victims in turn. Killer and victim must both be told each time, and
// the killer's list must name the second victim first.
TEST_F(Together, BothSidesHearOfAKillAndReadOfTheLatestFirst)
{
    Hero killer = newHero("小白"), first = newHero("阿青"), second = newHero("石头");
    const auto hasNews = [](const Hero& hero) {
        return until([&] {
            return std::ranges::any_of(hero.client->replies,
                                       [](const WindowReply& reply) { return reply.is(2009, 3); });
        });
    };
    for (const Hero* const victim : {&first, &second}) {
        // The killer's replies are cleared for each victim. Otherwise the news of the first would
        // pass for that of the second.
        killer.client->replies.clear();
        part<FeudServer>().noteBlow(*people().sessionOf(victim->id), role(killer), true);
        EXPECT_TRUE(hasNews(killer) && hasNews(*victim)) << victim->name;
    }
    const auto kills = make<Misc::Msg_C_S_Player_Kill_Record>();
    kills->nType = 1;
    killer.client->ask("misc", 100, kills);
    const auto told = killer.client->awaits<Misc::Msg_S_C_Player_Kill_Record>(2009, 2);
    ASSERT_EQ(told->dataList.size(), 2);
    EXPECT_EQ(told->dataList[0]->strName, role(second).name);
}

// The time runs from the latest blow and not from the first. After 40, a new blow and 40 more, 80
// have passed since the first but 40 since the last, so he may still strike back. Another 20 make
// it 60, and the feud is over.
TEST_F(Together, AFeudEndsAMinuteAfterTheLastBlow)
{
    Hero victim = newHero("阿青"), attacker = newHero("小白");
    auto& feuds = part<FeudServer>();
    const auto strike = [&] {
        feuds.noteBlow(*people().sessionOf(victim.id), role(attacker), false);
    };
    const auto heads = [&] {
        return victim.client->awaits<Counterattack::S_C_AttackerData>(1005, 2)->iNum;
    };
    const auto mayStrikeBack = [&] {
        return FeudServer::strikesBack(role(victim), role(attacker).object());
    };
    strike();
    EXPECT_EQ(heads(), 1);
    const auto choice = make<Counterattack::C_S_ChooseAttacker>();
    choice->iId = int32_t(role(attacker).object());
    victim.client->ask("Counterattack", 100, choice);
    EXPECT_TRUE(until(mayStrikeBack));

    feuds.onTick(40);
    strike();
    feuds.onTick(40);
    EXPECT_TRUE(mayStrikeBack());
    feuds.onTick(20);
    EXPECT_FALSE(mayStrikeBack());
    EXPECT_EQ(heads(), 0);
}

// The right to strike back is suspended in the sauna and not lost. There it can't be used or
// chosen, and the request is answered with an alert. Back outside it holds again without a new
// choice.
TEST_F(Together, NobodyStrikesBackInTheHotSpring)
{
    Hero victim = newHero("阿青"), attacker = newHero("小白");
    Session& struck = *people().sessionOf(victim.id);
    part<FeudServer>().noteBlow(struck, role(attacker), false);
    const auto mayStrikeBack = [&] {
        return FeudServer::strikesBack(*struck.role, role(attacker).object());
    };
    const auto choice = make<Counterattack::C_S_ChooseAttacker>();
    choice->iId = int32_t(role(attacker).object());
    victim.client->ask("Counterattack", 100, choice);
    ASSERT_TRUE(until(mayStrikeBack));
    part<DungeonServer>().enter(struck, "sauna");
    EXPECT_FALSE(mayStrikeBack());
    victim.client->ask("Counterattack", 100, choice);
    EXPECT_TRUE(hears(victim, "这里不能攻击其他玩家"));
    part<DungeonServer>().goHome(struck);
    EXPECT_TRUE(mayStrikeBack());
}

// The level is raised at home and must be announced on the other server, where the fortress shows
// the same level when its window is opened.
TEST_F(Together, TheFortressHasOneLevelForThePlayersOfBothServers)
{
    constexpr int32_t prestige = 5000;
    Hero raiser = newHero("阿青"), abroad = newHero("小白");
    goOver(abroad);
    part<BelongingsServer>().add(*people().sessionOf(raiser.id), ItemType::prestige, prestige);
    const auto wish = make<ServerInfoProto::CS_GuardLevelUp>();
    wish->iIndex = 2;
    raiser.client->ask("cross_play", 300, wish);
    EXPECT_EQ(abroad.client->awaits<ServerInfoProto::SC_GuardLevelChange>(41, 10)->iGuardLevel, 1);
    abroad.client->client->LuaMsg("cross_play", 200, "");
    const auto fortress = abroad.client->awaits<ServerInfoProto::SC_GuardLevelUpInfo>(41, 1);
    // The request counts the guards from 1 and the list from 0, so the guard with index 2 is read
    // at [1].
    EXPECT_EQ(fortress->aGuardInfos[1]->iLevel, 1);
}

// Camps are ranked by the victories from both servers, 50 points for each. First has 1 and second
// 2, which gives 50 and 100. The one from abroad joins the first camp with 2 more, so it has 50 +
// 100 = 150. After midnight the points are back at 0 and each fighter is paid once by mail.
TEST_F(Together, TheImmortalWarRanksItsCampsUntilMidnightAndPaysAllWhoFought)
{
    constexpr int32_t war = 9001, third = 100000003;
    Hero first = newHero("阿青"), second = newHero("小白"), abroad = newHero("石头");
    const auto fight = [this](const Hero& hero, const Ref<GameServer>& server, int32_t victories) {
        hero.client->client->ReqCrossPlay(war, war);
        ASSERT_TRUE(until([&] { return role(hero).state<Whereabouts>().map == "crossfightwar"; }));
        while (victories-- > 0)
            server->part<ImmortalWarServer>().noteFall(*people().sessionAnywhere(hero.id));
    };
    const auto ranking = [](const Hero& reader) {
        reader.client->replies.clear();
        reader.client->client->LuaMsg("crossfightwar", 200, "");
        std::vector<Text> camps;
        until([&] {
            // Taking the replies out of the client means that each is looked at once, and those
            // that come later are left for the next poll. Key 9 in the first entry picks the
            // ranking from other tips with the same numbers. A newer ranking replaces an older
            // one.
            for (const WindowReply& reply : std::exchange(reader.client->replies, {}))
                if (const auto tips = reply.as<FuBenDisplayInfo::VecLeftTipsInfo>(36, 15);
                    tips && tips->VecInfo[0]->nKey == 9) {
                    camps.clear();
                    for (const auto& camp : tips->VecInfo)
                        camps.push_back(camp->strParam3.substr(8) + ": " + camp->strParam4);
                }
            return !camps.empty();
        });
        return camps;
    };
    fight(first, world->game, 1);
    fight(second, world->game, 2);
    EXPECT_THAT(ranking(first), ElementsAre("2: 100", "1: 50", "3: 0"));
    leave(first);

    goOver(abroad);
    fight(abroad, world->sharedGame, 2);
    EXPECT_THAT(ranking(abroad), ElementsAre("1: 150", "2: 100", "3: 0"));
    Session& changing = *people().sessionAnywhere(abroad.id);
    // He changes to the third camp and wins once more there. The mail below still pays him like
    // the first camp, 300 and 3, and not a second time for the other.
    world->sharedGame->part<CampServer>().lead(changing, "crossfightwar", 1, third, "朱雀国");
    world->sharedGame->part<ImmortalWarServer>().noteFall(changing);

    // One second past midnight is when the day's ranking is closed. The player who has left gets
    // his mail as well.
    HeldClock::turnTo(0, 0, 1);
    EXPECT_TRUE(until([&] { return !sentTo(first, "决战仙域").empty(); }));
    EXPECT_THAT(ranking(second), ElementsAre("1: 0", "2: 0", "3: 0"));
    EXPECT_THAT(sentTo(first, "决战仙域"), ElementsAre("19009;300", "8142;3"));
    EXPECT_THAT(sentTo(second, "决战仙域"), ElementsAre("19009;200", "8142;2"));
    EXPECT_THAT(sentTo(abroad, "决战仙域"), ElementsAre("19009;300", "8142;3"));
}

// Draws once at the wheel and recycles a stack at home, then reads the pool, the history, the
// diamonds given out and the latest name. The same four values must come back after he has changed
// servers.
TEST_F(Together, WhatIsWonIsToldOnBothServers)
{
    constexpr int32_t stone = 5004, diamonds = 10'000;
    Hero hero = newHero("阿青");
    part<BelongingsServer>().add(*people().sessionAnywhere(hero.id), ItemType::diamonds, diamonds);
    part<BelongingsServer>().add(*people().sessionAnywhere(hero.id), stone, 10);
    const auto draw = make<DiamondTurnTable::C_S_ReqDrawReward>();
    draw->nType = 1;
    hero.client->ask("DiamondTurnTable", 200, draw);
    const auto sale = make<itemRecycle::C_S_Recycle>();
    sale->nPosition.add(positionOf(hero, stone));
    hero.client->ask("ItemRecycle", 104, sale);

    const auto told = [&] {
        hero.client->client->LuaMsg("DiamondTurnTable", 100, "");
        const auto wheel = hero.client->awaits<DiamondTurnTable::OpenPanel>(1021, 1);
        hero.client->client->LuaMsg("ItemRecycle", 100, "");
        const auto home = hero.client->awaits<itemRecycle::S_C_HomePageData>(1011, 1);
        return std::tuple(wheel->nPoolNum, wheel->history.size(), home->nGivenDia,
                          Text(home->recordList[0]->roleName));
    };
    // The sale must be through before the first reading, or the values from home would lack it and
    // the comparison would fail for the wrong reason.
    hero.client->awaits<itemRecycle::S_C_RecycleSucc>(1011, 5);
    const auto atHome = told();
    EXPECT_EQ(std::get<Text>(atHome), "阿青");
    goOver(hero);
    EXPECT_EQ(told(), atHome);
}

// The offer is made on the other server and looked for in the auction at home. One entry there
// shows that the two servers sell from the same shelf. The reply is awaited so that the offer has
// been accepted by then.
TEST_F(Together, WhatIsSoldAbroadIsOnTheShelfAtHome)
{
    constexpr int32_t price = 777, fineSword = 20405;
    Hero seller = newHero("阿青");
    goOver(seller);
    part<BelongingsServer>().add(*people().sessionAnywhere(seller.id), fineSword, 1);
    const auto offer = make<ConsignmentAuction::CSMsg_Add_Good>();
    offer->iPos = positionOf(seller, fineSword);
    offer->iItemTypeID = fineSword;
    offer->iZipNum = 1;
    offer->iBPrice = price;
    seller.client->ask("consign", 300, offer);
    seller.client->awaits<ConsignmentAuction::SCMsg_Good>(86, 2);
    EXPECT_EQ(part<AuctionServer>().goods().countOf(seller.id), 1);
}

// A client keeps the sales it has been told of, so a second request in the same session must bring
// none. After he enters the other server with a new client, which knows nothing yet, the sale must
// be told again.
TEST_F(Together, SalesAreListedAgainAfterEachEntry)
{
    Hero seller = newHero("阿青");
    const auto told = [&] {
        seller.client->ask("consign", 800, make<ConsignmentAuction::CSMsg_Get_Rec_Info>());
        return seller.client->awaits<ConsignmentAuction::SCMsg_Events_Ntfy>(86, 20)->Events.size();
    };
    part<AuctionServer>().goods().add({.seller = seller.id, .type = 5004, .price = 900});
    part<AuctionServer>().onTick(1);  // the offer's time is over
    EXPECT_EQ(told(), 1);
    EXPECT_EQ(told(), 0) << "his client adds them to those that it knows";
    goOver(seller);
    EXPECT_EQ(told(), 1);
}

// A sale by one is announced to the other. The week's totals are then set directly, 200,000
// against 100,000, and the ranking must pay both by mail, the second while he is away.
TEST_F(Together, RecyclersHearOfOneAnotherAndShareARanking)
{
    constexpr int32_t stone = 5004;
    Hero first = newHero("阿青"), second = newHero("小白");
    part<BelongingsServer>().add(*people().sessionOf(first.id), stone, 1);
    const auto sale = make<itemRecycle::C_S_Recycle>();
    sale->nPosition.add(positionOf(first, stone));
    first.client->ask("ItemRecycle", 104, sale);
    const auto log = second.client->awaits<itemRecycle::S_C_NotifyRecordUpdate>(1011, 101);
    EXPECT_EQ(log->recordList[0]->roleName, "阿青");

    role(first).state<RecycleServer::Account>().diamondsThisWeek = 200'000;
    role(second).state<RecycleServer::Account>().diamondsThisWeek = 100'000;
    leave(second);
    // Eight midnights include the end of a week on whatever day the clock starts. The three items
    // expected of each show that the ranking was paid once in that time.
    for (int day = 0; day < 8; ++day) {
        HeldClock::turnTo(0, 0, 1);
        App::step(1);
    }
    EXPECT_THAT(sentTo(first, "回收排行"), ElementsAre("8013;10", "8012;3", "19009;2000"));
    EXPECT_THAT(sentTo(second, "回收排行"), ElementsAre("8013;5", "8012;1", "19009;1000"));
}

// The giver puts the packet down on the other server, and his mate draws from it at home with the
// same number. The guild chat message is awaited first, as that is how the mate learns of it.
TEST_F(Together, ARedPacketFromAbroadIsSharedAtHome)
{
    Hero giver = newHero("阿青"), mate = newHero("小白");
    Guild& guild = part<GuildServer>().found(giver.id, "归云阁");
    part<GuildServer>().admit(guild, mate.id);
    goOver(giver);
    const int32_t packet = world->sharedGame->part<LuckyPacketServer>().put(
        LuckyPacketServer::OfGuild, 100, 2, "同乐", &role(giver));
    mate.client->awaits(Id::cNotifyGuildChat);
    EXPECT_GT(part<LuckyPacketServer>().draw(packet, role(mate)), 0);
}

// The packet has a single share, so one draw empties it. A player who took nothing must then be
// told that the number of packets has fallen to 0, which removes the icon.
TEST_F(Together, APacketsIconGoesWithItsLastShare)
{
    Hero giver = newHero("阿青"), taker = newHero("小白"), late = newHero("石头");
    for (const Hero* one : {&taker, &late})
        people().sessionOf(one->id)->role->level = 60;
    const auto isOffered = [&](int32_t packets) {
        // The last number heard is kept in the lambda from one poll to the next, as the replies
        // are taken out each time. It starts at -1, so a wait for 0 needs a message that says 0
        // and isn't met by silence.
        return until([&, offered = -1]() mutable {
            for (const WindowReply& reply : std::exchange(late.client->replies, {}))
                if (const auto icon = reply.as<RedPacket::Msg_S2C_RedPacket_Have>(48, 6);
                    icon && icon->nPacketType == LuckyPacketServer::OfActivity)
                    offered = icon->nNum;
            return offered == packets;
        });
    };
    auto& packets = part<LuckyPacketServer>();
    const int32_t packet = packets.put(LuckyPacketServer::OfActivity, 100, 1, "同乐", &role(giver));
    EXPECT_TRUE(isOffered(1));
    packets.draw(packet, role(taker));
    EXPECT_TRUE(isOffered(0));
}

// Leaves the hero's old name in many records: ladder, fight report, death, flowers and red packet.
// He then changes it on the other server and logs out. What the reader opens afterwards must show
// the new name in eight places.
TEST_F(Together, AfterAChangeOfNameAllListsTellTheNewOne)
{
    constexpr int32_t nameCard = 1013, rose = 1, deaths = 2;
    constexpr const char* newName = "青莲";
    Hero hero = newHero("阿青"), reader = newHero("小白");
    const auto ladderOf = [](const Hero& one) {
        one.client->client->LuaMsg("arena", 100, "");
        return one.client->awaits<Arena::Msg_S_C_Arena_Answer_Main>(39, 1)->playerList;
    };
    ladderOf(hero);
    ladderOf(reader);
    const auto challenge = make<Arena::Msg_C_S_Arena_Notify_Fight>();
    challenge->strTargetRoleID = std::to_string(reader.id);
    hero.client->ask("arena", 102, challenge);
    ASSERT_TRUE(until([&] { return role(hero).state<Whereabouts>().map == "jjc"; }));
    // One second more than a fight may last, so it ends by time. The reader, who was challenged,
    // counts as the winner; the hero's name therefore stands in the report as attacker and as
    // loser.
    part<ArenaServer>().onTick(ArenaServer::fightSeconds + 1);
    part<FeudServer>().noteBlow(*people().sessionOf(reader.id), role(hero), true);
    part<FlowerServer>().giveFrom(role(hero), role(reader), rose, 1);
    const int32_t packet =
        part<LuckyPacketServer>().put(LuckyPacketServer::OfActivity, 100, 2, "同乐", &role(hero));
    part<LuckyPacketServer>().draw(packet, role(hero));

    goOver(hero);
    part<BelongingsServer>().add(*people().sessionAnywhere(hero.id), nameCard, 1);
    hero.client->client->LuaMsg("change_name", 100, newName);
    // The new name has to be in his role before he leaves. Otherwise the connection could end
    // before the request is handled.
    ASSERT_TRUE(until([&] { return role(hero).name == newName; }));
    leave(hero);

    Player& client = *reader.client;
    const Text neighbour = ladderOf(reader)[0]->strName;
    client.client->LuaMsg("arena", 104, "");
    const auto report = client.awaits<Arena::Msg_S_C_Arena_Answer_History>(39, 4)->hisList[0];
    EXPECT_EQ(report->strWinerName, reader.name);
    const auto ofDeaths = make<Misc::Msg_C_S_Player_Kill_Record>();
    ofDeaths->nType = deaths;
    client.ask("misc", 100, ofDeaths);
    const auto death = client.awaits<Misc::Msg_S_C_Player_Kill_Record>(2009, 2)->dataList[0];
    client.ask("flower", 102, nullptr);
    const auto got = client.awaits<FlowerSystem::S_C_ReceiveFlowerPanel>(99, 3)->listReceInfo[0];
    client.ask("flower", 100, nullptr);
    const auto given = client.awaits<FlowerSystem::S_C_SendFlowerPanel>(99, 1)->listSendInfo[0];
    const auto thatPacket = make<RedPacket::Msg_C2S_RedPacket_Notify_History>();
    thatPacket->nPacketID = packet;
    client.ask("red_packet", 104, thatPacket);
    const auto shares = client.awaits<RedPacket::Msg_S2C_RedPacket_Answer_History>(48, 4);
    EXPECT_THAT(
        (std::vector<Text>{neighbour, report->strAttackName, report->strLoserName, death->strName,
                           got->strPlayerName, given->strPlayerName, shares->strSenderName,
                           shares->subList[0]->playerInfo[0]->strPlayerName}),
        testing::Each(newName));
}

// The pet is sent out at home and its time passes there while the owner is on the other server.
// His request from abroad must still bring in the gold, which is read from the one role that both
// servers use.
TEST_F(Together, APetThatWasSentOutAtHomeIsDoneAbroadToo)
{
    Hero owner = newHero("阿青");
    openMine(owner);
    goOver(owner);
    part<SlaveMineServer>().passTime(10 + 60 + 1);
    const int64_t before = role(owner).state<Belongings>().count(ItemType::gold);
    owner.client->client->LuaMsg("SlaveMine", 401, "1");
    EXPECT_TRUE(
        until([&] { return role(owner).state<Belongings>().count(ItemType::gold) > before; }));
}

// The thief comes when the mine is done and its owner is off line. On his return a red point must
// draw him to the window, the list must name the thief, and he must still get what remains.
TEST_F(Together, WhoIsPlunderedWhileHeIsAwayReadsByWhom)
{
    constexpr int32_t mines = 80, itsPoint = 114302;
    Hero owner = newHero("阿青"), thief = newHero("小白");
    openMine(owner);
    leave(owner);
    part<SlaveMineServer>().passTime(10 + 60 + 1);
    thief.client->client->LuaMsg("SlaveMine", 301, "1");
    thief.client->awaits<SlaveMine::openMineList>(mines, 3);
    enter(owner, world->game);
    owner.client->client->LuaMsg("redpoint", 100, "");
    const auto points = owner.client->awaits<RedPoint::RedPointMsg>(999, 1);
    EXPECT_TRUE(std::ranges::any_of(points->pointlist.view(), [](const auto& point) {
        return point->windowid == itsPoint && point->redpointnum == 1;
    }));
    owner.client->client->LuaMsg("SlaveMine", 404, "");
    const auto losses = owner.client->awaits<SlaveMine::stolenRecode>(mines, 6);
    EXPECT_THAT(losses->strPlayerName.view(), ElementsAre(thief.name));

    owner.client->client->LuaMsg("SlaveMine", 404, "");
    const auto own = owner.client->awaits<SlaveMine::openMineList>(mines, 4);
    ASSERT_TRUE(own);
    const int64_t before = role(owner).state<Belongings>().count(ItemType::gold);
    owner.client->client->LuaMsg("SlaveMine", 401, "1");
    EXPECT_TRUE(until([&] {
        // Compares with the exact amount that his own list showed before he collected. A list that
        // ignored the theft would promise more than he receives.
        return role(owner).state<Belongings>().count(ItemType::gold) ==
               before + own->mineInfo[0]->strAwards->nCount[0];
    })) << "he still gets what he reads there";
}

// The limit of 20 holds for both servers together. He has money for 25 and buys 15 at home, then
// presses ten times on the other server, where 5 are left. So 500 of his 2500 remain. If each
// server had a limit of its own, all ten would succeed and he would have nothing.
TEST_F(Together, AnExchangeWhoseLimitAllPlayersShareHasOneLimit)
{
    constexpr int32_t exchange = 20062, second = 20062 * 100 + 1, price = 100, limit = 20;
    Hero hero = newHero("阿青");
    part<BelongingsServer>().add(*people().sessionAnywhere(hero.id), ItemType::boundDiamonds,
                                 (limit + 5) * price);
    const auto click = make<GameActivity::C2S_ButtonClick>();
    click->nActType = exchange;
    click->nSubID = second;
    // Waits for the panel after each click, also when the limit is reached, so the purchases are
    // counted one after another and the last is settled before the money is checked.
    const auto press = [&](int32_t times) {
        for (int32_t i = 0; i < times; ++i) {
            hero.client->ask("GameActivity", 300, click);
            hero.client->awaits<GameActivity::NotifyPanelInfo>(61, 2);
        }
    };
    press(limit - 5);
    goOver(hero);
    press(10);
    EXPECT_EQ(role(hero).state<Belongings>().count(ItemType::boundDiamonds), 5 * price);
}

}
