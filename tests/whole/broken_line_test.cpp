/*
 * Closes the player's session at many points of a game and checks that pressing buttons alone
 * brings him back. cut() closes the newest session, and comeBack() presses what is on the screen
 * until the hero plays again, then looks at the sessions and the log. The first two tests vary the
 * moment of the break. The last two also compare what the screen shows at two times, so they must
 * wait equally long before each look.
 */
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/guides/guide_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "tests/kit/at_the_login.h"
#include "tests/whole/sight.h"

using Id = InterMsg::InterProtocol;
using sandbox::Role;
using testing::Each, testing::HasSubstr, testing::IsEmpty;

namespace {

// The connection breaks at any moment. A player who presses the buttons that the client then offers
// him must come back into the game, and the log may tell of nothing but the break.
struct BrokenLine : AtTheLogin {
    const Role veteran{
        .account = "player", .name = "沈听潮", .server = 5, .job = 100, .gender = 200};

    BrokenLine() { arrive(); }

    void start(const Role& role)
    {
        game->createVeteran(role);
        comeBack("the first entry");
    }
    void cut()
    {
        game->sessions.back().close();
        pass(3);
    }
    static void pressStart()
    {
        ASSERT_TRUE(until([] { return canPress("start_btn"); }));
        tap("start_btn");
    }
    // Tries again until the hero plays or the limit of 60 is reached. It also serves for a first
    // entry, since it needs no break before it. A log without errors passes too, because Each
    // accepts an empty list.
    void comeBack(const Text& moment)
    {
        const bool isBack = until(
            [this] {
                if (!isPlaying()) {
                    pressWhatIsOffered();
                    return false;
                }
                pass(1.5);  // another dialog may still open
                // Asks again after the pause, so a dialog that has opened meanwhile sends the loop
                // back to pressing buttons.
                return isPlaying();
            },
            60);
        ASSERT_TRUE(isBack) << moment;
        EXPECT_EQ(game->sessions.size(), 1) << moment;
        EXPECT_THAT(errors(), Each(HasSubstr("DisconnectInLogin"))) << moment;
    }

private:
    static bool canPress(const Text& button)
    {
        return shown(button) && sandbox::Finger::reachable(button);
    }
    // Looks at both ends: the client must be in the game with nothing in the way, and the server
    // must count exactly one player.
    bool isPlaying() const
    {
        return Global::uiMsgReceive->isInGame && !Global::uiMsgReceive->isLoading() &&
               !shown("mBg") && !dialog() && game->players().size() == 1;
    }
    static void pressWhatIsOffered()
    {
        // Presses at most one button a call, the first in this order that the finger can reach.
        // The screen may change after it, so the caller looks anew before the next press.
        for (const char* button : {"MButton_btn", "RButton_btn", "start_btn"})
            if (canPress(button)) {
                tap(button);
                return pass(0.5);
            }
    }
};

TEST_F(BrokenLine, AfterEachRequestOfTheEntry)
{
    start(veteran);
    // Takes the list out of the fixture, because the loop below clears and refills requests.
    const std::vector<sandbox::Request> entry = std::exchange(requests, {});
    // With five requests in the first entry, the breaks come after one, two, three and four of
    // them.
    for (size_t last = 1; last < entry.size(); ++last) {
        Global::uiMsgReceive->BackLogin(true);
        pass(2);
        requests.clear();
        pressStart();
        EXPECT_TRUE(until([&] { return requests.size() >= last; }));
        cut();
        comeBack("request " + std::to_string(entry[last - 1].id) + entry[last - 1].system);
    }
}

TEST_F(BrokenLine, OnTheWayToAnotherMap)
{
    start(veteran);
    for (int frame = 0; frame < 60; frame += 2) {
        // The remainder is 0 or 2 in turn, so the rounds alternate: frame 4 travels to the field,
        // frame 6 to the village. The same number is how many frames pass before the cut.
        game->part<sandbox::MapServer>().travel(game->sessions.back(),
                                                frame % 4 ? "village" : "field", 30, 30);
        frames(frame);
        cut();
        comeBack("frame " + std::to_string(frame));
    }
    game->sessions.back().reply(Id::cNotifyMapLeave);
    frames(2);
    cut();
    comeBack("between two maps");
}

// What opens at a level is there as soon as the hero reaches it, not only after his next entry.
TEST_F(BrokenLine, ShowsAGrownHeroWhatHeHasSeen)
{
    Role novice = *accounts.add(
        {.account = "player", .name = "新人", .server = 5, .job = 100, .gender = 200});
    // All guides count as finished, so none opens a window.
    game->part<sandbox::GuideServer>().makeVeteran(novice);
    // novice is a copy, so what makeVeteran changed in it has to be written back before he enters.
    accounts.update(novice);
    comeBack("the novice");
    for (const int32_t level : {5, 12, 20, 30, 40, 59}) {
        game->part<sandbox::CharacterServer>().setLevel(game->sessions.back(), level);
        pass(10);
    }
    pass(30);
    const Lines corners{"UI/outputPanel/mainpanel(Clone)/TopLeft",
                        "UI/outputPanel/mainpanel(Clone)/TopRight",
                        "UI/outputPanel/mainpanel(Clone)/BottomRight",
                        "UI/outputPanel/mainpanel(Clone)/Bottom/Slide/littlechat(Clone)/Notify"};
    const Sight grown = Sight::of(corners);
    cut();
    comeBack("the grown hero");
    pass(30);
    // Two empty sights wouldn't differ either, so the comparison below proves something only if
    // this one holds.
    EXPECT_FALSE(grown.empty());
    EXPECT_THAT(grown.differenceTo(Sight::of(corners)), IsEmpty());
}

TEST_F(BrokenLine, LeavesNothingToTheNextHero)
{
    const auto lookAround = [&] {
        const Role novice = *accounts.add({.account = "player",
                                           .name = "新人",
                                           .server = 5,
                                           .job = 100,
                                           .gender = 200,
                                           .level = 200});
        comeBack("the novice");
        pass(30);
        const Sight sight = Sight::of({"UI"});
        // The account goes before the cut, so that the next entry can't be his.
        accounts.remove(novice.account, novice.name);
        cut();
        return sight;
    };

    // Must come before the veteran's entry, as it shows the screen that no other hero of this test
    // has used.
    const Sight before = lookAround();
    start(veteran);
    for (const int32_t function : JsonDB::system_openDBDict.keys()) {
        SystemOpenUtil::OpenPanel(function);
        pass(0.7);
        // Breaks right after functions such as 20 or 130, before the loop opens another one.
        if (function % 10 == 0) {
            cut();
            comeBack("function " + std::to_string(function));
        }
    }
    accounts.remove(veteran.account, veteran.name);
    cut();
    EXPECT_THAT(before.differenceTo(lookAround()), IsEmpty());
}

}
