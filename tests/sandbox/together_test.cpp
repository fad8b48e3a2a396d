#include "assets/cache/package_only.h"
#include "messages/GameActivity.h"
#include "messages/GameActivity2.h"
#include "messages/ServerInfoProto.h"
#include "messages/TeamPickUp.h"
#include "messages/guildpack.h"
#include "sandbox/economy/auction/auction_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/pets/slave_mine_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/activities/rebate_server.h"
#include "sandbox/guild/depot_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/social/team_dungeon/team_dungeon_server.h"
#include "sandbox/world.h"
#include "tests/sandbox/player.h"

#include <gmock/gmock.h>

using namespace sandbox;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A world with both of its servers, and players who come, go and change over.
struct Together : testing::Test {
    std::optional<World> world;

    Together()
    {
        usePackageOnly();
        usePackagedTables();
        world.emplace();
    }

    struct Hero {
        Text name;
        int64_t id = 0;
        std::unique_ptr<Player> client = nullptr;  // none while he is away
    };
    Hero newHero(const Text& name)
    {
        Hero hero{.name = name, .client = std::make_unique<Player>(world->game->port())};
        hero.id = hero.client->beginAs(name);
        return hero;
    }
    void leave(Hero& hero) const
    {
        hero.client.reset();
        ASSERT_TRUE(until([&] { return !people().clientOf(hero.id); }));
    }
    static void enter(Hero& hero, const Ref<GameServer>& server)
    {
        hero.client = std::make_unique<Player>(server->port());
        hero.client->signIn(hero.name);
        ASSERT_EQ(hero.client->enter(hero.id), 100);
        hero.client->awaits(Id::cNotifyMapEnter);
    }
    void goOver(Hero& hero) const
    {
        leave(hero);
        enter(hero, world->sharedGame);
    }

    template<class Part>
    Part& part() const
    {
        return world->game->part<Part>();
    }
    const PeopleServer& people() const { return part<PeopleServer>(); }
    const Role& role(const Hero& hero) const { return *people().find(hero.id); }
    int32_t positionOf(const Hero& hero, int32_t type) const
    {
        const auto& items = role(hero).state<Belongings>().items;
        return std::ranges::find_if(
                   items, [type](const auto& held) { return held.second->typeId == type; })
            ->first;
    }
    // Of the mails with this title, as "type;count".
    std::vector<Text> sentTo(const Hero& hero, const Text& title) const
    {
        std::vector<Text> items;
        for (const auto& [index, mail] : role(hero).state<MailServer::Mailbox>().mails)
            if (mail.title == title)
                for (const auto& item : mail.items)
                    items.push_back(std::to_string(item.type) + ";" + std::to_string(item.count));
        return items;
    }
};

TEST_F(Together, AGuildIsTheSameOnBothServersAndChangesAtHome)
{
    constexpr int32_t stone = 5004, given = 3;
    Hero leader = newHero("阿青"), member = newHero("小白");
    Guild& guild = part<GuildServer>().found(leader.id, "归云阁");
    part<GuildServer>().admit(guild, member.id);
    goOver(leader);
    EXPECT_EQ(leader.client->hero().mGuildName, "归云阁");

    InterClient& client = *leader.client->client;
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
    EXPECT_THAT(guild.members, ElementsAre(leader.id, member.id));
    EXPECT_EQ(role(leader).state<Membership>().title, Membership::Leader);

    part<BelongingsServer>().add(*people().clientOf(leader.id), stone, given);
    const auto gift = make<guildpack::C_S_Depot_Deposit_Item_Req>();
    gift->nItemPos = positionOf(leader, stone);
    gift->nItemTypeID = stone;
    gift->nNum = given;
    leader.client->ask("guild", 112, gift);
    const auto& things = guild.state<GuildDepotServer::Depot>().things;
    EXPECT_TRUE(until([&] { return things.size() == 1; }));

    leave(leader);
    enter(leader, world->game);
    leader.client->client->SetGuildInfo("归云阁", "", "新的公告");
    EXPECT_TRUE(until([&] { return guild.notice == "新的公告"; }));
}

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
    founder.client->awaits(Id::cNotifySessionClosed);
    EXPECT_FALSE(part<GuildServer>().named("归云阁"));
    EXPECT_THAT(founder.client->replies, testing::Not(testing::Contains(testing::Truly(
                                             [](auto& reply) { return reply.is(41, 100); }))));
    leave(founder);
    enter(founder, world->game);
    found();
    EXPECT_TRUE(until([&] { return part<GuildServer>().guildOf(founder.id) != nullptr; }));
}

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
    party.hearRedPacket(*people().sessionOf(guest.id));
    leave(guest);
    goOver(wife);
    for (int32_t packets = 0; packets < 2; ++packets)
        party.hearRedPacket(*people().sessionOf(husband.id));
    EXPECT_THAT(sentTo(guest, "婚礼"), testing::SizeIs(testing::Gt(0))) << "the first chest";
    const size_t presents = sentTo(guest, "婚礼").size();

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
    wish->cKey = mate.client->awaits<TeamPickUp::sPickInfos>(54, 1)->sItemList[0]->sItemKey;
    wish->cType = 1;
    mate.client->ask("teampick", 100, wish);
    mate.client->awaits<TeamPickUp::sRemoveItem>(54, 2);
    leave(mate);

    const auto all = make<GameActivity2::C_S_GuildRebateAllocationGift>();
    all->sRoleId = Text("0");
    leader.client->ask("GameActivity", 990, all);
    EXPECT_TRUE(until([&] { return !sentTo(mate, "帮会礼包").empty(); }));
    part<TeamDungeonServer>().onTick(20);
    enter(mate, world->game);
    part<TeamDungeonServer>().onTick(20);
    EXPECT_THAT(sentTo(mate, "帮会礼包"), ElementsAre("19009;100"));
    EXPECT_THAT(sentTo(mate, "战利品"), ElementsAre("20304;1"));
    EXPECT_THAT(sentTo(leader, "帮会礼包"), IsEmpty());
    EXPECT_EQ(role(leader).state<Belongings>().count(ItemType::boundDiamonds), 100);
}

TEST_F(Together, AHeroPlaysOnOneServerAtATime)
{
    Hero hero = newHero("阿青");
    const auto isAlone = [&] { return world->game->everybody().size() == 1; };
    for (const Ref<GameServer>& next : {world->sharedGame, world->game}) {
        const std::unique_ptr<Player> before = std::move(hero.client);
        enter(hero, next);
        EXPECT_THAT(before->awaits(Id::cNotifySessionClosed).to<Text>(), testing::StartsWith("1#"));
        EXPECT_TRUE(isAlone());
    }
    const Hero another = newHero("小白");
    EXPECT_EQ(world->game->everybody().size(), 2);
}

TEST_F(Together, WhatIsSoldAbroadIsOnTheShelfAtHome)
{
    constexpr int32_t price = 777, fineSword = 20405;
    Hero seller = newHero("阿青");
    goOver(seller);
    part<BelongingsServer>().add(*people().clientOf(seller.id), fineSword, 1);
    const auto offer = make<ConsignmentAuction::CSMsg_Add_Good>();
    offer->iPos = positionOf(seller, fineSword);
    offer->iItemTypeID = fineSword;
    offer->iZipNum = 1;
    offer->iBPrice = price;
    seller.client->ask("consign", 300, offer);
    seller.client->awaits<ConsignmentAuction::SCMsg_Good>(86, 2);
    EXPECT_EQ(part<AuctionServer>().goods().countOf(seller.id), 1);
}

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

TEST_F(Together, APetThatWasSentOutAtHomeIsDoneAbroadToo)
{
    constexpr int32_t silver = 19011;
    Hero owner = newHero("阿青");
    Session& atHome = *people().sessionOf(owner.id);
    atHome.role->level = 30;
    atHome.role->state<Kennel>().pets[1] = {.level = 5};
    part<BelongingsServer>().add(atHome, silver, 5000);
    owner.client->client->LuaMsg("SlaveMine", 101, "1");
    ASSERT_TRUE(until([&] { return role(owner).state<SlaveMineServer::Today>().opened == 1; }));
    goOver(owner);
    part<SlaveMineServer>().passTime(10 + 60 + 1);
    const int64_t before = role(owner).state<Belongings>().count(silver);
    owner.client->client->LuaMsg("SlaveMine", 401, "1");
    EXPECT_TRUE(until([&] { return role(owner).state<Belongings>().count(silver) > before; }));
}

TEST_F(Together, AnExchangeWhoseLimitAllPlayersShareHasOneLimit)
{
    constexpr int32_t exchange = 20062, second = 20062 * 100 + 1, price = 100, limit = 20;
    Hero hero = newHero("阿青");
    part<BelongingsServer>().add(*people().clientOf(hero.id), ItemType::boundDiamonds,
                                 (limit + 5) * price);
    const auto click = make<GameActivity::C2S_ButtonClick>();
    click->nActType = exchange;
    click->nSubID = second;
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
