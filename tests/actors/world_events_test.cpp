/*
 * Plays the server for the world scene: each test sends messages about monsters, players, items
 * and the hero, lets frames run, and then looks at the models, the events heard or the calls
 * recorded. Messages given to session().reply stay together until the next frames or the next
 * reply, which is how tests make several arrive at once; after a plain reply the effect is often
 * checked straight away. Models and animators load over several frames, so tests wait for them
 * before touching them. The hero stands on cell 30, 30, and a cell is 48 units wide, with y
 * counted downwards as negative.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/events/game_msg_receive.h"
#include "actors/parts/player3d_weapon.h"
#include "actors/skill_effects/skill_cast.h"
#include "tables/GodsSystemDB.h"
#include "tables/client_configDB.h"
#include "tables/mapinfoDB.h"
#include "tables/mondefDB.h"
#include "tests/kit/on_the_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_object_item.h"

#include <fmt/format.h>

namespace {

struct WorldEvents : OnTheMap {
    WorldEvents() { silenceServer(); }

    static int32_t figures() { return Global::mGameMsgReceive->otherPlayerParent->childCount(); }
    // The message has the id between x and y, so the two coordinates must not be put side by side
    // here.
    void walk(uint32_t id, int32_t x, int32_t y) { reply(Id::cNotifyWalk, x, 2, id, y, 0, 200); }
    // The victim is left with 61 health and the blow counts 39; the 7 is a second amount, shown
    // when flag 1 is set. The three soul amounts are multiples of one value, so that the numbers
    // on the screen tell which field each came from.
    void injure(uint32_t id, uint32_t attacker, int32_t flags, int32_t attackerType = 0,
                int64_t soul = 0)
    {
        reply(Id::cNotifyInjury, id, int64_t(61), int64_t(39), 0, attacker, flags, int64_t(7),
              attackerType, soul, 2 * soul, 3 * soul);
    }
    void kill(uint32_t id, uint32_t attacker) { reply(Id::cNotifyDie, id, 0, attacker); }
};

// Id 2 is announced twice and id 3 leaves before its turn, so five announcements make three
// objects: 1, 2 and 4.
TEST_F(WorldEvents, BuildOneObjectAFrameAndNoneThatHasLeft)
{
    const int32_t before = figures();
    const ValueList plates = hear(LocalMsgType::UPDATE_SCENE_PLAYER_HEAD_INFO);
    for (const uint32_t id : {1, 2, 2, 3, 4})
        announce(id, Ghost::GHOST_TYPE_MONSTER, 31 + id, 33);
    session().reply(Id::cNotifyMapBye, 3);
    // Stops at the first frame that adds anything, so the next check fails if one frame builds two
    // objects.
    ASSERT_TRUE(until([&] { return figures() > before; }));
    EXPECT_EQ(figures(), before + 1);
    frames();
    // Id 1 already stands on the map by now; telling of it again must not give it a second name
    // plate.
    announce(1, Ghost::GHOST_TYPE_MONSTER, 40, 40);
    frames();

    std::vector<uint32_t> announced;
    for (const ValueMap& plate : taken<ValueMap>(plates))
        announced.push_back(plate.at("userTempID").to<uint32_t>());
    EXPECT_EQ(announced, (std::vector<uint32_t>{1, 2, 4}));
    const Player3D& wolf = *world::model(4);
    EXPECT_EQ(std::tuple(wolf.mUniqueID, wolf.mLevel, wolf.Direction(), wolf.mMaxHp),
              std::tuple("2001", 9, 3, 100));
    // The loop placed id 4 at column 31 + 4 = 35 and row 33.
    EXPECT_EQ(Vec2(wolf.GetRealX(), wolf.GetRealY()), Vec2(35 * 48, -33 * 48));
}

// The type 508 is one the client has no object for: world::object finds nothing, yet a node is
// counted for it, and that node has to go as well when the id leaves.
TEST_F(WorldEvents, RemoveWhatLeavesAndACorpseALittleLater)
{
    constexpr int32_t unknownType = 508;
    const int32_t before = figures();
    meet(1, unknownType, 31, 31);
    body().setAttackTarget(meet(2, Ghost::GHOST_TYPE_MONSTER, 32, 31));
    announce(3, Ghost::GHOST_TYPE_PLAYER, 33, 31, 0);
    frames();
    EXPECT_FALSE(world::object(1));
    EXPECT_EQ(figures(), before + 3);

    // The server tells of the wolf again, just before it leaves.
    announce(2, Ghost::GHOST_TYPE_MONSTER, 32, 31);
    for (const uint32_t id : {2, 1, 3})
        session().reply(Id::cNotifyMapBye, id);
    frames();
    EXPECT_FALSE(body().AttackTarget());
    // One of the three nodes outlasts its farewell and is gone within the next second. A wolf
    // built again from the repeated announcement would still be counted at the end.
    EXPECT_EQ(figures(), before + 1);
    pass(1);
    EXPECT_EQ(figures(), before);
}

// Each part sends knowledge about somebody in an awkward order: the pet comes before its master,
// and the meditation before the sitter.
TEST_F(WorldEvents, ShowWhoComesIntoSightAsHeIsByThen)
{
    constexpr int32_t god = 77, godsBody = 30004, ofPet = 2300, ring = 90005;
    row(JsonDB::GodsSystemDBDict, god)._model_id = godsBody;
    session().reply(Id::cNotifySlaveAddInfo, 2, Text("0"), 1, 3);
    const Ref<Player3D> pet = meet(2, Ghost::GHOST_TYPE_SLAVE, 33, 30);
    const auto looks = make<Ghost>();
    looks->mBodyId = god;
    looks->mPlayerSystem.set(ofPet, ring);
    // The pet has been built already, so it can get its ring only afterwards, when its master is
    // met or later.
    client->mMap->mGhosts.set(1, looks);
    EXPECT_EQ(meet(1, Ghost::GHOST_TYPE_PLAYER, 32, 30)->dressingClothId, godsBody);
    // The ring stands in the master's entry for 2300 and not in any message about the pet.
    EXPECT_EQ(pet->dressingLingHuanId, ring);

    reply(Id::S_C_OnLineMeditationStatusChange, 3, 1);
    const Ref<Player3D> sitter = meet(3, Ghost::GHOST_TYPE_PLAYER, 31, 30);
    sitter->Dress(Player3D::PLAYER_TYPE_CLOTH, -1);
    sitter->Dress(Player3D::PLAYER_TYPE_WEAPON, 50002);
    // The weapon is put on after the meditation was announced, so the state must be remembered
    // until the weapon has loaded, and its right hand then hidden.
    ASSERT_TRUE(until([&] { return sitter->playerAnimator && sitter->playerWeapon; }));
    EXPECT_FALSE(sitter->playerWeapon->_RHand->activeInTree());
    reply(Id::S_C_OnLineMeditationStatusChange, 3, 0);
    EXPECT_TRUE(sitter->playerWeapon->_RHand->activeInTree());
}

TEST_F(WorldEvents, GiveAPlayerHisBodyWhenHisSexIsToldLater)
{
    // The arrival names a robe but no sex, and a robe alone does not lead to a body. Once the
    // later message tells job and sex, the same model must load one without being announced again.
    constexpr int32_t robe = 61002, swordsman = 100, male = 200;
    const int64_t health = 100;
    session().reply(Id::cNotifyMapMeet, 1, Ghost::GHOST_TYPE_PLAYER, "路人", robe, 0, 0, 0, 32, 30,
                    3, health, health, 0, 0, 0, 150);
    pass(0.5);
    const Ref<Player3D> player = world::model(1);
    ASSERT_TRUE(player);
    EXPECT_FALSE(player->playerAnimator);
    errors();  // the loader has found no body for him
    reply(Id::cNotifyPlayerAddInfo, 1, 9, swordsman, male, health, health, health, health);
    EXPECT_TRUE(until([&] { return bool(player->playerAnimator); }, 2));
}

TEST_F(WorldEvents, ShowTheBuffsWithWhichAMonsterComes)
{
    constexpr int32_t frost = 77, dura = 60, none = 0;
    const Ref<Calls> shown = replace("Player3D", "AddBuffEffect");
    announce(1, Ghost::GHOST_TYPE_MONSTER, 32, 30);
    // Sent together with the arrival, before the monster has been built. The buff has to wait for
    // its model and then be shown once.
    session().reply(Id::cNotifyStatusChange, 1, frost, dura, none, none, none, Text(), none);
    frames();
    ASSERT_TRUE(world::model(1));
    EXPECT_EQ(shown->made, Lines{"77"});
}

// Impossible cells and unknown ids must leave no trace: nobody moves, no object appears and no
// arrival is told.
TEST_F(WorldEvents, DropWhatMakesNoSense)
{
    const Ref<Player3D> walker = meet(1, Ghost::GHOST_TYPE_PLAYER, 32, 32);
    const ValueList arrivals = hear(LocalMsgType::GOTOEND);
    // The pairs lie beyond the right edge, beyond the lower edge, left of the map, and at the ends
    // of the integer range, where multiplying by the cell size would overflow.
    for (const auto& [x, y] : {std::pair{72, 5}, {5, 60}, {-1, 5}, {INT32_MAX, INT32_MIN}}) {
        EXPECT_FALSE(meet(2, Ghost::GHOST_TYPE_MONSTER, x, y));
        walk(1, x, y);
        reply(Id::cNotifyForceMove, hero().mID, x, y, 0, 0);
        reply(Id::cResWalk, client->mMoveStep, 0, y, x, 200);
        reply(Id::S_C_TriggerJump, 0, 1, 32, 32, x, y, 1);
    }
    // Id 2 is a stranger too, because each attempt to place it above was refused.
    for (const uint32_t stranger : {2u, 77u, UINT32_MAX}) {
        walk(stranger, 33, 33);
        injure(stranger, 1, 0);
        kill(stranger, hero().mID);
        reply(Id::cNotifyRelive, stranger, 0);
        reply(Id::cNotifyTurn, stranger, 2);
        reply(Id::cResPlayerStatusCollecting, stranger, 5);
        reply(Id::cNotifyMapBye, stranger);
    }
    pass(1);
    EXPECT_TRUE(walker->isWithin(0, 32, 32));
    EXPECT_TRUE(body().isWithin(0, 30, 30));
    EXPECT_TRUE(arrivals.empty());

    // A good step still works, so the walker stood still because the bad ones were dropped and not
    // because he was stuck.
    walk(1, 33, 32);
    pass(1);
    EXPECT_TRUE(walker->isWithin(0, 33, 32));
}

// The last value of the message chooses the way: with 0 the hero is on the new cell at once, with
// 1 he is still on the old one and slides there within a second. Both ways end in one arrival
// event.
TEST_F(WorldEvents, PlaceOrPushTheHero)
{
    const ValueList arrivals = hear(LocalMsgType::GOTOEND);
    reply(Id::cNotifyForceMove, hero().mID, 33, 27, 6, 0);
    EXPECT_TRUE(body().isWithin(0, 33, 27));
    reply(Id::cNotifyForceMove, hero().mID, 29, 31, 6, 1);
    EXPECT_TRUE(body().isWithin(0, 33, 27));
    pass(1);
    EXPECT_TRUE(body().isWithin(0, 29, 31));
    EXPECT_EQ(arrivals.size(), 2);
}

TEST_F(WorldEvents, ShowTheNumbersOfTheHerosOwnFights)
{
    const Ref<Player3D> wolf = meet(1, Ghost::GHOST_TYPE_MONSTER, 32, 32);
    meet(2, Ghost::GHOST_TYPE_PLAYER, 33, 32);
    const Ref<Calls> numbers = replace("Player3DTextManager", "AddInjuryTextList");
    // A fight between two others: the wolf's health follows the message, but no number rises.
    injure(1, 2, 0);
    EXPECT_EQ(wolf->mCurHp, 61);
    EXPECT_THAT(numbers->made, testing::IsEmpty());

    // Flags choose the kinds of number. Flag 1 adds the second amount, 7, before the plain 39;
    // flags 2 and 8 together show 39 twice, once as each kind. With flag 32, flag 2 and the soul
    // amounts are left out, and attacker type 504 turns everything into one plain 39. Without
    // flags, soul 5 gives 5, 10 and 15 before the blow itself.
    const struct {
        int32_t flags, attackerType;
        int64_t soul;
        std::vector<std::pair<int, int>> amountsAndKinds;
    } cases[] = {
        {0, 0, 0, {{39, 0}}},
        {1, 0, 0, {{7, 1}, {39, 0}}},
        {2 | 8, 0, 0, {{39, 2}, {39, 8}}},
        {32 | 2, 0, 5, {{39, 32}}},
        {2, 504, 5, {{39, 0}}},
        {0, 0, 5, {{5, 23}, {10, 21}, {15, 22}, {39, 0}}},
    };
    for (const auto& one : cases) {
        injure(hero().mID, 1, one.flags, one.attackerType, one.soul);
        Lines wanted;
        for (const auto& [amount, kind] : one.amountsAndKinds)
            wanted.push_back(fmt::format("{} 1 False {} {}", amount, kind, one.attackerType));
        // The exchange empties the record, so each case is compared with its own numbers only.
        EXPECT_EQ(std::exchange(numbers->made, {}), wanted) << one.flags;
    }
}

TEST_F(WorldEvents, CallOutAStreakOfKilledPlayers)
{
    row(JsonDB::client_configDBDict, 1)._continuous_kill_map = "arena|village";
    const ValueList calls = hear(LocalMsgType::KILLING_SOUND);
    uint32_t victim = 0;
    // A pause of 4.5 seconds keeps the streak and one of 5 ends it. The fourth kill therefore
    // starts anew without a call, since the first-kill call is made once, and the fifth is a
    // double again: five kills, four calls.
    for (const double pause : {5.0, 4.5, 1.0, 5.0, 1.0}) {
        pass(pause);
        meet(++victim, Ghost::GHOST_TYPE_PLAYER, 32, 32);
        kill(victim, hero().mID);
    }
    EXPECT_EQ(texts(calls), (Lines{"一血", "双杀", "三杀", "双杀"}));
}

TEST_F(WorldEvents, LetTheHeroLookForTheNextTargetOnlyWhenHisOwnDies)
{
    body().setAttackTarget(meet(1, Ghost::GHOST_TYPE_MONSTER, 32, 30));
    meet(2, Ghost::GHOST_TYPE_MONSTER, 30, 32);
    // The wolf on cell 32, 30 stands at 32 * 48 = 1536 and -30 * 48 = -1440. The hero is to its
    // left, so it flies to 1536 + 200 = 1736.
    const Ref<Calls> knocks = replace("Player3D", "QuickMoveToPixel");
    DisplayMap::mLastFindTargetID = 1;
    // Neither the hero's target nor his kill, so target and last found id stay as they are.
    kill(2, 99);
    EXPECT_TRUE(body().AttackTarget());
    EXPECT_THAT(knocks->made, testing::IsEmpty());
    kill(1, hero().mID);
    EXPECT_FALSE(body().AttackTarget());
    EXPECT_EQ(DisplayMap::mLastFindTargetID, 0);
    // The wolf is knocked 200 units away from the hero.
    EXPECT_EQ(knocks->made, Lines{"1736 -1440 1000"});
}

TEST_F(WorldEvents, OfferRevivalToADeadHero)
{
    const ValueList offers = hear(LocalMsgType::SHOWRELIVEPANEL),
                    keys = hear(LocalMsgType::HOTKEYSTATE);
    replace("UIMsgReceive", "OpenRevivalPanel");
    kill(hero().mID, 99);
    EXPECT_EQ(offers.size(), 1);
    reply(Id::cNotifyRelive, hero().mID, 0);
    // With this option on, the second death brings no offer, but the hot keys are still locked,
    // which is why the list of key states ends with false.
    client->mMap->mOptionAutoAlive = 1;
    kill(hero().mID, 99);
    EXPECT_EQ(offers.size(), 1);
    EXPECT_EQ(taken<bool>(keys), (std::vector{false, true, false}));
}

TEST_F(WorldEvents, PutARevivedBossInThePlaceOfItsGravestone)
{
    constexpr int32_t boss = 1;
    const Ref<Player3D> king = meet(1, Ghost::GHOST_TYPE_MONSTER, 32, 30, boss);
    ASSERT_TRUE(until([&] { return bool(king->playerAnimator); }));
    kill(1, 99);
    reply(Id::cNotifyBossDie, 1, 30, 0);
    ASSERT_TRUE(until([&] { return bool(king->objGravestone); }));
    // The model is only hidden under the gravestone, not destroyed, so that the revival can show
    // it again.
    EXPECT_FALSE(king->playerAnimator->node()->activeInTree());
    reply(Id::cNotifyRelive, 1, 0);
    frames();
    EXPECT_FALSE(king->isDie || king->objGravestone);
    EXPECT_TRUE(king->playerAnimator->node()->activeInTree());
}

TEST_F(WorldEvents, PlaceTheGravestoneThatComesBeforeTheDeath)
{
    constexpr int32_t boss = 1;
    const Ref<Player3D> king = meet(1, Ghost::GHOST_TYPE_MONSTER, 32, 30, boss);
    ASSERT_TRUE(until([&] { return bool(king->playerAnimator); }));
    // The gravestone is told a second before the death and must not get lost in between; it stands
    // as soon as the death has been handled.
    reply(Id::cNotifyBossDie, 1, 30, 0);
    pass(1);
    kill(1, 99);
    EXPECT_TRUE(king->objGravestone);
    reply(Id::cNotifyRelive, 1, 0);
    EXPECT_FALSE(king->objGravestone);
}

TEST_F(WorldEvents, ShowARevivedMonsterHoweverItHasDied)
{
    constexpr int32_t wolf = 2001, bursts = 8;
    uint32_t id = 0;
    // Three ways to die: plainly, bursting apart, and as a cutscene monster. The table row has to
    // be changed before the monster is met.
    for (const auto& [effects, inCutscene] : {std::pair(0, 0), {bursts, 0}, {0, 1}}) {
        row(JsonDB::mondefDBDict, wolf)._cutscene_type = inCutscene;
        const Ref<Player3D> monster = meet(++id, Ghost::GHOST_TYPE_MONSTER, 32, 30, effects);
        ASSERT_TRUE(until([&] { return bool(monster->playerAnimator); }));
        // Death and revival arrive together, so what a death starts may finish only after the
        // revival. The second that follows gives such a late effect time to hide the monster
        // wrongly.
        session().reply(Id::cNotifyDie, id, 0, 99u);
        reply(Id::cNotifyRelive, id, 0);
        pass(1);
        EXPECT_FALSE(monster->isDie || monster->IsState(Player3DAnimator::STATE_DIE)) << id;
        EXPECT_TRUE(monster->playerAnimator->node()->activeInTree()) << id;
        EXPECT_FALSE(monster->baokaiEffect) << id;
    }
}

TEST_F(WorldEvents, TellACastWithoutTargetItsCell)
{
    constexpr int32_t skill = 101, nobody = 0;
    meet(1, Ghost::GHOST_TYPE_PLAYER, 32, 32);
    const Ref<Calls> attacks = replace("Player3D", "ServerAttack"),
                     magic = replace("Player3D", "ServerMagic");
    reply(Id::cNotifyUseSkill, 1, skill, 35, 31, nobody, skill, 1);
    // Whether the skill becomes an attack or magic does not matter here, so whichever was called
    // is looked at.
    const ValueList casts = magic->arguments.empty() ? attacks->arguments : magic->arguments;
    ASSERT_FALSE(casts.empty());
    const auto cast = casts.back().to<Ref<Eff>>();
    EXPECT_EQ(std::pair(cast->emptyX, cast->emptyY), std::pair(35, 31));
}

TEST_F(WorldEvents, RaiseAShieldOnce)
{
    meet(1, Ghost::GHOST_TYPE_PLAYER, 32, 32);
    const Ref<Calls> magic = replace("Player3D", "ServerMagic"),
                     attacks = replace("Player3D", "ServerAttack");
    // The same message comes twice, and both methods are counted together, so one call in all is
    // right.
    for (int twice = 0; twice < 2; ++twice)
        reply(Id::cNotifyPlayEffect, 9, 412, 3, 4, 5, 1, 6);
    EXPECT_EQ(magic->made.size() + attacks->made.size(), 1);
}

TEST_F(WorldEvents, LetAnItemPickItselfUpWhereTheMapAllowsIt)
{
    const auto drop = [&](uint32_t id) {
        reply(Id::cNotifyMapMeet, id, Ghost::GHOST_TYPE_MAP_ITEM, "铜钱", 19011, 0, 0, 0, 35, 27, 0,
              int64_t(0), int64_t(0), 0, 0, 0, 0);
        pass(1.2);
        EXPECT_TRUE(world::object(id).as<DisplayObjectItem>()->isWithin(0, 35, 27));
        return requests(Id::cReqPickUp);
    };
    EXPECT_TRUE(drop(1).empty());
    row(JsonDB::mapinfoDBDict, "village")._special = "cannotgroup|autopickup";
    // The first item still lies on the same cell, but the single request names the second.
    const auto asked = drop(2);
    ASSERT_EQ(asked.size(), 1);
    EXPECT_EQ((asked[0].as<uint32_t, int32_t, int32_t>()), std::tuple(2, 35, 27));
}

TEST_F(WorldEvents, TellWhoStandsNextToTheHero)
{
    const ValueList near = hear(LocalMsgType::NOTIFY_NEARBY_NPC_STATUS);
    meet(1, Ghost::GHOST_TYPE_NPC, 33, 30);
    pass(1.1);
    meet(2, Ghost::GHOST_TYPE_NPC, 32, 32);
    pass(2.1);
    reply(Id::cNotifyMapBye, 2);
    pass(1.1);
    // The first NPC, three cells away, is never reported, not even after the second has left; the
    // second, two cells away on each axis, is reported once although two seconds pass. 0 means
    // that nobody is near any more.
    EXPECT_EQ(taken<uint32_t>(near), (std::vector<uint32_t>{2, 0}));
}

}
