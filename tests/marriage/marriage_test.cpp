/*
 * Checks that a marriage changes both partners, and that it does so without a new login or a
 * reopened window. The tests call MarriageServer directly, let some frames pass so that the news
 * reaches the client, and then read the hero from the client's record and the mate from the
 * server. The last test needs no game at all: it checks the order of the marriage hall's notices
 * on its own.
 */
#include "marriage/couple/marry_system_logic.h"
#include "messages/MarrySystem.h"
#include "protocol/records/character.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/people_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

using LogicLibrary::MarrySystemLogic;
using sandbox::MarriageServer;
using sandbox::PeopleServer;

namespace {

struct Marriages : Playing {
    // Reads the client's own record, not the server's role, so a check through it also proves that
    // the change was told to the client.
    const InterMsg::InterCharacter& hero() const { return *Global::mInterClient->mMainCharacter; }
};

// Always fills in the online state; a notice without one has to be made by hand, as in the test of
// the hall.
Ref<MarrySystem::SeekingInfo> notice(bool isOnline, int32_t payFlag, uint64_t time)
{
    const auto made = make<MarrySystem::SeekingInfo>();
    made->sOnlineState = make<MarrySystem::sOnlineState>();
    made->sOnlineState->bOnline = isOnline;
    made->nPayFlag = payFlag;
    made->nPostTime = time;
    return made;
}

}

TEST_F(Marriages, EndsForBothWithTheDivorceOfOne)
{
    auto& marriages = part<MarriageServer>();
    const sandbox::Role& mate = *part<PeopleServer>().find(PeopleServer::Dancer);
    marriages.marry(*session().role, mate, MarrySystemLogic::ringItemIDs[1]);
    frames();
    EXPECT_EQ(hero().mMarryRoleID, PeopleServer::Dancer);
    EXPECT_EQ(hero().GetMarriageStatus(), MarrySystemLogic::Married);

    // The divorce is started from the mate's side, yet the hero's record must change as well. He
    // ends as Divorced with partner 0, a status of its own next to Married.
    marriages.divorce(mate);
    frames();
    EXPECT_EQ(hero().mMarryRoleID, 0);
    EXPECT_EQ(hero().GetMarriageStatus(), MarrySystemLogic::Divorced);
}

TEST_F(Marriages, GiveBothThePowerOfTheirRingsAtOnce)
{
    using sandbox::CharacterServer;
    const sandbox::Role& mate = *part<PeopleServer>().find(PeopleServer::Dancer);
    const int64_t hers = CharacterServer::fightPower(mate), his = hero().mAllce;
    part<MarriageServer>().marry(*session().role, mate, MarrySystemLogic::ringItemIDs[1]);
    frames();
    // What the mate gains is measured on the server and has to be the hero's gain too, so no fixed
    // number from the ring tables is needed here.
    const int64_t gain = CharacterServer::fightPower(mate) - hers;
    EXPECT_GT(gain, 0) << "who isn't in the game";
    EXPECT_EQ(hero().mAllce, his + gain);
}

TEST_F(Marriages, LoveAndABetterRingMakeBothStrongerAtOnce)
{
    using sandbox::CharacterServer;
    constexpr int32_t muchLove = 100000;
    auto& marriages = part<MarriageServer>();
    const sandbox::Role &self = *session().role,
                        &mate = *part<PeopleServer>().find(PeopleServer::Dancer);
    marriages.marry(self, mate, MarrySystemLogic::ringItemIDs[0]);
    // The std::function around the first deed fixes the element type of the list; the second
    // lambda is converted to it.
    for (const auto& deed : {std::function([&] { marriages.addLove(self, muchLove); }), {[&] {
                                 marriages.changeRing(self, MarrySystemLogic::ringItemIDs[1]);
                             }}}) {
        // The marriage, or the deed before, has to reach the client first. Otherwise its gain
        // would be counted for the next deed.
        frames();
        const int64_t hers = CharacterServer::fightPower(mate), his = hero().mAllce;
        deed();
        frames();
        EXPECT_GT(CharacterServer::fightPower(mate), hers);
        EXPECT_GT(hero().mAllce, his);
    }
}

TEST_F(Marriages, TheFinerRingAndItsLevelOutlastDivorceAndTheNextMarriage)
{
    auto& marriages = part<MarriageServer>();
    const auto& people = part<PeopleServer>();
    const sandbox::Role& self = *session().role;
    const auto& rings = MarrySystemLogic::ringItemIDs;
    marriages.marry(self, *people.find(PeopleServer::Dancer), rings[1]);
    marriages.raiseRing(self);
    marriages.divorce(self);
    const sandbox::Role& next = *people.find(PeopleServer::Mage);
    // He marries with the plain rings[0] but still has rings[1] at level 2, and the new partner
    // gets rings[1] too.
    marriages.marry(self, next, rings[0]);
    EXPECT_EQ(self.state<sandbox::Marriage>().ringLevel, 2);
    EXPECT_EQ(self.state<sandbox::Marriage>().ring, rings[1]);
    EXPECT_EQ(next.state<sandbox::Marriage>().ring, rings[1]);
}

TEST_F(Marriages, BringTheRingIntoTheOpenWindow)
{
    constexpr int32_t hall = 1208;
    SystemOpenUtil::OpenPanel(hall);
    frames();
    // The hall is open before the wedding, so the tab for the ring has to appear in a window that
    // is already showing.
    EXPECT_FALSE(shown("bqmenu/婚戒"));
    part<MarriageServer>().marry(*session().role, *part<PeopleServer>().find(PeopleServer::Dancer),
                                 MarrySystemLogic::ringItemIDs[0]);
    frames();
    EXPECT_TRUE(shown("marryhallpanel"));
    tap("bqmenu/婚戒");
    frames();
    EXPECT_TRUE(shown("marryringpanel"));
}

TEST(MarriageHall, ShowsFirstWhoCanAnswerThenWhoPaidThenTheNewest)
{
    const auto away = make<MarrySystem::SeekingInfo>();
    away->nPayFlag = 9;  // nobody knows whether he is online
    // The expected order, best first: online before the rest, then the higher pay flag, then the
    // later time. The notice without an online state ranks as not online, so its 9 comes after the
    // online ones but before the 5.
    const Ref<MarrySystem::SeekingInfo> sorted[] = {
        notice(true, 2, 10), notice(true, 1, 30), notice(true, 1, 20), away, notice(false, 5, 40)};
    for (const auto& first : sorted)
        for (const auto& second : sorted)
            EXPECT_EQ(MarrySystemLogic::SortHallFunc(first, second) < 0, &first < &second);
}
