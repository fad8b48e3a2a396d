/*
 * Checks what becomes of running times when the clock leaps. `sleep` moves the clock on at once,
 * as a sleeping computer would, while `pass` lets the time go by in play. The tests start
 * something with a time limit, leap or play on, and expect it to end, to stand still or to pay no
 * more than it should.
 */
#include "config/json_db.h"
#include "messages/copy_checkpoint.h"
#include "messages/fashion.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/sitting/meditation_server.h"
#include "sandbox/combat/fighter.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/economy/offers/offer_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/world/map_server.h"
#include "social/barrage/barrage_logic.h"
#include "tables/fashionsystemDB.h"
#include "tests/kit/playing.h"

namespace {

// In the local world time passes as on the clock, also while the player's computer sleeps.
struct PassingTime : Playing {
    // Lets the computer sleep for so long. The clock goes on, but no frame passes.
    static void sleep(double seconds)
    {
        // The frames come after the leap, so the world has noticed the new time when this returns.
        sandbox::HeldClock::step(seconds);
        frames();
    }
    static bool isMonster(const std::pair<const uint32_t, sandbox::Thing>& entry)
    {
        return entry.second.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER;
    }
    ptrdiff_t monsters() const
    {
        return std::ranges::count_if(part<sandbox::MapServer>().landOf(session()).things,
                                     isMonster);
    }
};

TEST_F(PassingTime, EndsAWedding)
{
    auto& party = part<sandbox::WeddingPartyServer>();
    const auto& mate = *part<sandbox::PeopleServer>().find(sandbox::PeopleServer::Mage);
    party.begin({.begins = 0, .kind = 1, .husband = *session().role, .wife = mate, .payer = 0});
    // Three naps make 288 seconds, just beyond the end. Each is long enough to leap over more than
    // one moment at which the world might have looked.
    for (int nap = 0; nap < 3; ++nap)
        sleep(96);
    EXPECT_EQ(party.wedding(), nullptr) << "its four stages last 286 seconds";
}

TEST_F(PassingTime, BringsTheSlainBackWhileAllPlayOnTheOtherServer)
{
    auto& monsters = part<sandbox::MonsterServer>();
    part<sandbox::MapServer>().travel(session(), "field", 10, 30);
    sandbox::Land& field = part<sandbox::MapServer>().landOf(session());
    sandbox::Thing& prey = std::ranges::find_if(field.things, isMonster)->second;
    // The kind is copied, because the blow below slays the prey and a reference into the land's
    // things must not be used after that.
    const auto untilReturn = [&, kind = prey.kind] {
        return monsters.secondsToReturn("field", kind);
    };
    monsters.hurt(field, prey, prey.health, sandbox::Fighter(session()));
    const double whole = untilReturn();
    // Three seconds are taken off below, so the wait has to be longer than that.
    ASSERT_GT(whole, 3);

    // A second server on the same node with the same accounts. The monsters' clock must stand
    // still while both are empty, and go on as soon as somebody plays on either of them.
    const auto shared = server->node()->add<sandbox::GameServer>();
    shared->open(accounts);
    const sandbox::Role role = *session().role;
    server->leave(session());
    pass(3);
    EXPECT_EQ(untilReturn(), whole) << "nobody plays";
    sandbox::Session wanderer(nullptr);
    shared->enter(wanderer, role);
    pass(3);
    EXPECT_NEAR(untilReturn(), whole - 3, 0.1);
}

TEST_F(PassingTime, EndsAHiredFashion)
{
    constexpr int32_t seal = 7002, sealItem = 12502;
    // Shortens the hire to a minute, which the sleep of 60 seconds and the second after it
    // outlast.
    row(JsonDB::fashionsystemDBDict, seal)._time = 1;
    give(sealItem, 1);
    const auto wish = make<fashion::C_S_ReqDressFashion>();
    wish->nFashionID = seal;
    Global::SendLuaMsg("fashion", 102, wish);
    frames();
    const auto& pieces = session().role->state<sandbox::Wardrobe>().pieces;
    // Without this the last check would also pass if the fashion had never been put on.
    ASSERT_TRUE(pieces.contains(seal));
    sleep(60);
    pass(1);
    EXPECT_FALSE(pieces.contains(seal));
}

TEST_F(PassingTime, EndsThePauseBetweenBarrages)
{
    // Hears from before the first barrage on, so both have to arrive for a count of 2.
    const ValueList flown = hear(Id::cNotifyAlert);
    const auto barrages = ModelManager::Get<LogicLibrary::BarrageLogic>();
    barrages->C_S_SendDanMu("good night", 1);
    frames();
    sleep(10);
    barrages->C_S_SendDanMu("good morning", 1);
    frames();
    EXPECT_EQ(flown.size(), 2);
}

TEST_F(PassingTime, PaysWhoMeditatesForNoneOfTheGainsThatItHasLeftOut)
{
    tap("sit_btn");
    pass(1);
    const auto& seat = session().role->state<sandbox::MeditationServer::Sitting>();
    ASSERT_TRUE(seat);
    // The first gain serves as the unit, so the checks below count gains and don't depend on the
    // player's level.
    const int32_t gain = seat->gained;
    const auto gainsWithin = [&](double seconds) {
        const int32_t before = seat->gained;
        pass(seconds);
        return (seat->gained - before) / gain;
    };
    // Twelve in a minute, one each five seconds. At that pace the day that follows would make
    // 17280.
    EXPECT_EQ(gainsWithin(60), 12);
    sleep(86400);
    EXPECT_LE(gainsWithin(4), 2);
    EXPECT_EQ(gainsWithin(60), 12);
}

TEST_F(PassingTime, ShortensAnOfferForWhoComesBack)
{
    sleep(60);
    // Stands for coming back: the offer has to be shown with the time that is left now.
    part<sandbox::OfferServer>().onEnter(session());
    frames();
    // Text is compared sign by sign, which puts times in the right order as long as each field has
    // two digits.
    EXPECT_LE(read("zsbjCountTimeLab"), "01:29:00");
}

TEST_F(PassingTime, TakesNothingFromWhatBeginsAfterwards)
{
    const auto wish = make<copy_checkpoint::C_S_Challenge>();
    wish->copyId = 1001;
    Global::SendLuaMsg("copy_checkpoint", 101, wish);
    // The request is still waiting when the clock leaps, so the dungeon begins after the leap. If
    // the ten seconds counted for it, its monsters would be there already.
    sleep(10);
    ASSERT_TRUE(part<sandbox::TrialServer>().isFighting(session()));
    EXPECT_EQ(monsters(), 0) << "they come after three seconds";
    pass(3);
    EXPECT_GT(monsters(), 0);
}

}
