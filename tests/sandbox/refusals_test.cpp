/*
 * Sends requests that the local world has to refuse and expects exactly one line of notice for
 * each, with money and items untouched. The fixture enters as a veteran who owns nothing in purse
 * or bag, so prices and materials are lacking from the start. The first test runs through a table
 * of deeds with one and the same player, so what one deed leaves behind is there for those after
 * it. The second shows that one dungeon bars the way into another.
 */
#include "config/json_db.h"
#include "equipment/gems/gem_requests.h"
#include "messages/Mount.h"
#include "messages/NewGMShop.h"
#include "messages/Shenqi.h"
#include "messages/Slave.h"
#include "messages/StoryCopy.h"
#include "messages/TitleSystem.h"
#include "messages/copy_checkpoint.h"
#include "sandbox/activities/bonfire/bonfire_server.h"
#include "sandbox/bosses/boss_copy_server.h"
#include "sandbox/dungeons/story_copies/story_copy_server.h"
#include "sandbox/growth/artifacts/artifact_server.h"
#include "sandbox/growth/god_souls/god_soul_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/tasks/story/storyline_server.h"
#include "sandbox/world/map_server.h"
#include "tables/checkpoints_copyDB.h"
#include "tests/kit/playing.h"

using namespace sandbox;
using testing::ElementsAre;

namespace {

// The veteran with an empty purse and bag.
struct Refusals : Playing {
    // Nobody enters at first: the role has to be emptied before the world greets it and reads what
    // it owns.
    Refusals() : Playing(Nobody)
    {
        const Role veteran = createRole(Veteran);
        auto& own = veteran.state<Belongings>();
        // Just the bag is cleared; what the veteran wears stays on him.
        std::erase_if(own.items, [&](const auto& held) { return own.isInBag(held.first); });
        // The kinds of money stay in the map with an amount of zero.
        for (auto& [type, amount] : own.money)
            amount = 0;
        enterAs(veteran);
        notices_.clear();  // the notices that welcome him
    }
    template<class State>
    State& state() const
    {
        return session().role->state<State>();
    }
    // Sends a message with these fields, for example ask("title", 103,
    // &C_S_ActCustomTitle::nTitleId, 1009).
    template<class Message, class Field, class... Rest>
    static void ask(const Text& system, int32_t number, Field Message::* field, Rest... rest)
    {
        const auto request = make<Message>();
        fill(*request, field, rest...);
        Global::SendLuaMsg(system, number, request);
    }
    // Puts the item there without the checks of a request. The position may be negative, which is
    // a place where something is worn.
    void lay(int32_t position, int32_t type) const
    {
        part<BelongingsServer>().put(session(), position, Belongings::makeItem(type));
    }
    // Looks for the fire by its kind, as its id is given out by the map. Without a fire the result
    // is 0.
    uint32_t bonfire() const
    {
        for (const auto& [id, thing] : part<MapServer>().landOf(session()).things)
            if (thing.kind == BonfireServer::bonfire)
                return id;
        return 0;
    }

    Lines heard() const
    {
        Lines lines;
        for (const ValueMap& notice : taken<ValueMap>(notices_))
            lines.push_back(notice.at("msg").to<Text>());
        return lines;
    }
    // Returns the player's money by its kind, and his items by their positions.
    auto holdings() const
    {
        const auto& own = state<Belongings>();
        // Types and counts are copied out as plain numbers. Had the map kept the references to the
        // items, a pile that shrank would look the same before and after.
        std::map<int32_t, std::pair<int32_t, int32_t>> things;
        for (const auto& [position, item] : own.items)
            things[position] = {item->typeId, item->baseData->zipNum};
        return std::pair(own.money, things);
    }

private:
    // Sets one field and calls itself with the rest, which must again begin with a field and its
    // value. It ends when nothing is left.
    template<class Message, class Field, class Value, class... Rest>
    static void fill(Message& request, Field Message::* field, Value value, Rest... rest)
    {
        request.*field = value;
        if constexpr (sizeof...(rest) > 0)
            fill(request, rest...);
    }

    // Begins to hear before the body of the constructor lets the veteran in, which is why the
    // greetings are in the list and have to be cleared.
    ValueList notices_ = hear(Id::cNotifyAlert);
};

TEST_F(Refusals, AreOneLineEachAndTakeNothing)
{
    constexpr int32_t gem = 7150, inscription = 8411, sword = 500000, swordPlace = -100;
    constexpr int32_t potion = 10045, dew = 10051, titleToken = 1291, ownTitle = 1009;
    constexpr int32_t ring = 2080, finerRing = 2081;
    constexpr int32_t reins = 300101, reinsPlace = -3602;
    constexpr int32_t soul = 8851, remains = 1457;
    using Naming = TitleSystem::C_S_ActCustomTitle;
    const Text guild = "【1服】归云阁";
    // A reference into the veteran's state, so the deeds can set the number of entries for
    // themselves.
    auto& copy = state<StoryCopyServer::Copies>()[1];

    // Each deed brings about the situation first, and sends the request that is refused last.
    const struct {
        const char* words;
        std::function<void()> deed;
    } refusals[] = {
        {"钻石不足",
         [&] {
             // After two entries another is still allowed but has to be paid for; after four, in
             // the next deed, even payment doesn't help.
             copy.entries = 2;
             ask("story_copy", 102, &StoryCopy::Msg_C2S_EnterCopy::copyId, 1);
         }},
        {"今日的挑战次数已用完",
         [&] {
             copy.entries = 4;
             ask("story_copy", 104, &StoryCopy::Msg_C2S_SweepCopy::copyId, 1);
         }},
        {"钻石不足", [] { Global::SendLuaMsg("GodPowerEquip", 105); }},
        {"钻石不足", [] { Global::SendLuaMsg("WeekSignIn", 300, "2"); }},
        {"一级赤炎石不足", [] { gemRequests::compose(gem); }},
        {"初刻·锋不足",
         [&] {
             // The request names a place, not an item, so a strengthened sword with an inscription
             // must lie there. What is missing then is the material alone.
             lay(swordPlace, sword);
             state<GodSoldiers>().strength[swordPlace] = 1;
             state<GodSoldiers>().inscriptions[swordPlace][0] = inscription;
             ask("GodEquip", 606, &Shenqi::C_S_InscriptionUpLevel::nEquipPos, swordPlace);
         }},
        {"需要达到301级",
         [] {
             // Raises the limit in the table instead of lowering the veteran's level; the last of
             // the three numbers is the level.
             row(JsonDB::checkpoints_copyDBDict, 1005)._limit = "0;0;301";
             ask("copy_checkpoint", 101, &copy_checkpoint::C_S_Challenge::copyId, 1005);
         }},
        {"挑战次数不足",
         [&] {
             state<StorylineServer::Progress>().spent = 10;
             ask("copy_checkpoint", 101, &copy_checkpoint::C_S_Challenge::copyId, 1004);
         }},
        {"元宝不足，没有买下全部商品",
         [] {
             using Order = NewGMShop::C_S_OneKeyBuy;
             ask("NewGMShop", 103, &Order::nShopId, 1, &Order::nGoodsType, 2);
         }},
        {"今日不能再召唤这个首领",
         [&] {
             state<BossCopyServer::Fights>().count[5001] = 4;
             Global::SendLuaMsg("bosswindow", 200, "5001");
         }},
        {"钻石不足，无法创建帮会",
         [&] {
             state<Membership>().freeFoundings = 1;
             client->CreateGuild(guild, 0);
             client->ChangeGuildSet(guild, 1, 0, 0);
         }},
        {"银两不足", [&] { client->NpcTalk(bonfire(), "jiaxt", 0, 0); }},
        {"炭火已熄，请先加炭",
         [&] {
             client->NpcTalk(bonfire(), "jiaods", 0, 0);
             client->NpcTalk(bonfire(), "kaishi", 0, 0);
         }},
        {"生命已满",
         [&] {
             // The potion has to be in the bag, or the refusal would be about the item and not
             // about his health. It must still be there afterwards.
             lay(0, potion);
             client->BagUseItem(0, potion, 1, 0, 0);
         }},
        {"法力已满",
         [&] {
             lay(0, dew);
             client->BagUseItem(0, dew, 1, 0, 0);
         }},
        {"请输入新的称号",
         [&] {
             // He owns the title already, and the request leaves the name out. The next deed sends
             // a name that is no change, with the same token still in the bag.
             lay(0, titleToken);
             state<Titles>().owned[ownTitle] = {};
             ask("title", 103, &Naming::nTitleId, ownTitle);
         }},
        {"请输入新的称号",
         [] {
             const Text asBefore = "无名侠客";
             ask("title", 103, &Naming::nTitleId, ownTitle, &Naming::sCustomName, asBefore);
         }},
        {"结为仙侣后才能佩戴婚戒",
         [&] {
             lay(0, ring);
             client->BagUseItem(0, ring, 1, 0, 0);
         }},
        {"你们的婚戒不比这枚逊色",
         [&] {
             // Makes the marriage that was lacking a moment ago, but with the finer ring. The
             // plain one still lies at position 0 from the deed before.
             part<MarriageServer>().marry(
                 *session().role, *part<PeopleServer>().find(PeopleServer::Dancer), finerRing);
             client->BagUseItem(0, ring, 1, 0, 0);
         }},
        {"队伍已满",
         [&] {
             // He and the two who are admitted fill the team, so the fourth can't be invited.
             auto& teams = part<TeamServer>();
             Team& own = teams.found(session().role->id, 1);
             teams.admit(own, PeopleServer::Mage);
             teams.admit(own, PeopleServer::Archer);
             client->InviteGroup(PeopleServer::Novice);
         }},
        {"每只灵宠需要达到3星",
         [&] {
             // One pet has the three stars and the other has two, so the condition fails by a
             // single pet.
             state<Kennel>().pets = {{1, {.stars = 3}}, {3, {.stars = 2}}};
             ask("slave", 110, &Slave::C_S_Fetter_Upgrade::nRaceType, 1,
                 &Slave::C_S_Fetter_Upgrade::nStar, 2);
         }},
        {"背包空间不足",
         [&] {
             // Fills each free place, so the reins that are worn have nowhere to go. The bag stays
             // full for the deeds that follow.
             lay(reinsPlace, reins);
             while (const auto free = state<Belongings>().firstFree(10000, 120))
                 lay(*free, reins);
             client->UndressItem(reinsPlace);
         }},
        {"它们不能互相吞噬",
         [&] {
             state<GodSouls>().all = {{{1, 1}, {soul}}, {{1, 2}, {remains}}};
             Global::SendLuaMsg("godhoodsystem", 203, "2_1_1_1");
         }},
        {"改名所需的元宝不足",
         [] { ask("mount", 311, &Mount::C_S_MountRename::sName, Text("踏雪")); }},
        {"锁定属性所需的元宝不足",
         [] {
             using Washing = Mount::C_S_WashingMarrow;
             ask("mount", 309, &Washing::nItemId, 8231, &Washing::nLockId, List<int32_t>{1});
         }},
        {"领悟技能所需的银两不足",
         [] { ask("mount", 303, &Mount::C_S_LearnSkill::nSkillBookId, 0); }},
        {"钻石不足，喇叭没有发出", [&] { client->SendHornChat("喂"); }},
    };
    for (const auto& [words, deed] : refusals) {
        SCOPED_TRACE(words);
        deed();
        // Read between the deed and the frames: the deed has already laid out its items, while the
        // request is still to be handled. So the comparison shows what the refusal itself took.
        const auto before = holdings();
        frames();
        // Exactly one line: a second notice, or one left over from the deed before, would fail
        // here.
        EXPECT_THAT(heard(), ElementsAre(words));
        EXPECT_EQ(holdings(), before);
    }
}

TEST_F(Refusals, WhoIsInADungeonMustLeaveItFirst)
{
    // This one is granted, and the frames after it let him arrive before he asks for the other
    // dungeon. It must give no notice, as a single line is expected at the end.
    ask("copy_checkpoint", 101, &copy_checkpoint::C_S_Challenge::copyId, 1001);
    frames();
    ask("story_copy", 102, &StoryCopy::Msg_C2S_EnterCopy::copyId, 1);
    frames();
    EXPECT_THAT(heard(), ElementsAre("请先离开当前的副本"));
}

}
