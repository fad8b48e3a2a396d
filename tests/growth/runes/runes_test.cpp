/*
 * Checks the page where a rune is chosen from a ring of five and raised with stones. Choosing and
 * raising are separate requests, and the raise names only a place in the ring, so the page must
 * know which rune the server means before it sends one. Most of the care goes to taps that come
 * between a request and its answer. Some tests play the answers as bare lists of numbers; others
 * wake the sandbox server to check the real sums.
 */
#include "engine/widgets/label.h"
#include "growth/runes/rune_panel_data.h"
#include "messages/TalentSystem.h"
#include "settings/functions/system_open_util.h"
#include "tables/talentsystemattriDB.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/playing.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The ring of runes before a server that says only what the test says.
struct RuneRing : Playing {
    static constexpr int32_t runes = 1027, window = 11, stone = 8791;

    RuneRing()
    {
        silenceServer();
        SystemOpenUtil::OpenPanel(runes);
        frames(20);
        // Drops what the opening sent, so that the tests see only their own taps.
        sent();
    }
    // Talk 1 brings the five runes of the ring, a negative one being locked, and then the chosen
    // one. Talk 3 answers a choice and talk 5 a raise; both begin with the rune and the one after
    // it.
    void tell(int32_t talk, const List<int32_t>& numbers) const
    {
        const auto state = make<TalentSystem::Talentsystem>();
        state->windowparam = numbers;
        replyToWindow(window, talk, state);
    }
};

}

TEST_F(RuneRing, ShowsTheChosenRuneAndWhyOthersAreLocked)
{
    const auto attack = JsonDB::talentsystemattriDBDict.at(201);
    attack->_attributecolumn = "2;15";
    JsonDB::talentsystemattriDBDict.remove(attack->_id);
    // A lookup by the key 201 would now find nothing, so the 15 shows only if the row is found by
    // its id.
    JsonDB::talentsystemattriDBDict.set(9001, attack);  // a row's key needn't be its id
    tell(1, {101, 201, 301, -401, -501, 0});
    EXPECT_TRUE(shown("labelNoOpenTip"));
    EXPECT_TRUE(shown("runeitem/350级解锁"));
    tap("runeitem/攻击符文");
    EXPECT_THAT(sent(), ElementsAre("talent 102 201"));
    tell(3, {201, 202, stone, 0, 2});
    EXPECT_FALSE(shown("labelNoOpenTip"));
    EXPECT_TRUE(shown("levelup_btn"));
    EXPECT_TRUE(shown("attr_grid/15"));
    // 0 as the next rune means that there is none.
    tell(3, {201, 0});
    EXPECT_TRUE(shown("已满"));
    EXPECT_FALSE(shown("levelup_btn"));
}

TEST_F(RuneRing, RaisesOnceWhatItShows)
{
    tell(1, {101, 201, 301, -401, -501, 101, 102, stone, 0, 2});
    tap("levelup_btn");
    tap("levelup_btn");
    EXPECT_THAT(sent(), ElementsAre("talent 104 1"));
    tell(5, {102, 103, stone, 0, 4});
    EXPECT_THAT(shownRows(findNode("itemParent")).size(), 5);
    tap("check_btn");
    tap("runeitem/攻击符文");
    // The page still shows the first rune, but the choice of the second is on its way. A raise now
    // could be spent on the wrong one, so it is held back.
    tap("levelup_btn");
    EXPECT_THAT(sent(), ElementsAre("talent 102 201")) << "the server already means another";
    pass(5);
    sent();
    tap("levelup_btn");
    EXPECT_THAT(sent(), IsEmpty()) << "however long its answer takes";
    // This names rune 101 while 201 was chosen, so it must not end the wait.
    tell(3, {101, 102, stone, 0, 2});
    tap("levelup_btn");
    EXPECT_THAT(sent(), IsEmpty()) << "that was the answer to an earlier tap";
    tell(3, {201, 202, stone, 0, 2});
    tap("levelup_btn");
    EXPECT_THAT(sent(), ElementsAre("talent 104 2"));
}

TEST_F(RuneRing, RaisesWhatItShowsWhereTheAnswerToATapIsLost)
{
    tell(1, {101, 201, 301, -401, -501, 101, 102, stone, 0, 2});
    tap("runeitem/攻击符文");
    sent();
    // Ends the wait as if the answer had been lost. The page still shows 101 while the server may
    // mean 201, so the next raise first chooses 101 again.
    AnswerSlot::releaseAll();
    tap("levelup_btn");
    EXPECT_THAT(sent(), ElementsAre("talent 102 101", "talent 104 1"));
    tell(5, {102, 103, stone, 0, 4});
    pass(1);
    tap("levelup_btn");
    // Both sides mean the same rune again, so the choice isn't repeated.
    EXPECT_THAT(sent(), ElementsAre("talent 104 1"));
}

TEST_F(RuneRing, FiveQuickTapsGoOnRaising)
{
    server->isSilent = false;
    give(stone, 99);
    // Opened again because the first opening met a silent server.
    SystemOpenUtil::OpenPanel(runes);
    frames(20);
    tap("runeitem/生命符文");
    frames(10);
    requests();
    // The taps come 0.18 seconds apart. The wait for each answer may swallow some of them, but not
    // all after the first.
    tapFiveTimes(shown("levelup_btn"), 0.18);
    EXPECT_GT(requests("talent", 104).size(), 1u);
}

TEST_F(RuneRing, TheFirstStonesBringWhatThePageSays)
{
    server->isSilent = false;
    give(stone, 2);
    SystemOpenUtil::OpenPanel(runes);
    frames(20);
    tap("runeitem/攻击符文");
    frames(10);
    const Text promised = read("attr_grid/add_lbl");
    const int64_t before = hero().mAllce;
    tap("levelup_btn");
    frames(10);
    EXPECT_EQ(promised, "+30");
    // The promise is compared with the real gain: 30 of attribute 2, turned into power.
    EXPECT_EQ(hero().mAllce - before, Attributes("2;30").fightPower());
}

TEST_F(RuneRing, ALockedRuneAndShortListsRaiseNothing)
{
    // Too short for the five places of the ring; the page must bear it, as it must the empty lists
    // below.
    tell(1, {101, 201});
    tell(1, {101, 201, 301, -401, -501, -401, 402, stone});
    tap("levelup_btn");
    tell(3, {});
    tell(5, {});
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(RuneRing, ALockedRuneSaysSoHoweverTheServerAnswersTheTap)
{
    tell(1, {101, 201, 301, -401, -501, 101, 102, stone, 0, 2});
    // The list goes on growing with each notice, so its size can be checked after each tap.
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    tap("runeitem/350级解锁");
    tap("levelup_btn");
    EXPECT_EQ(notices.size(), 1) << "without an answer";
    // The answer says 401 without the minus, so the page must remember the lock from the ring.
    tell(3, {401, 402, stone, 0, 2});
    tap("levelup_btn");
    EXPECT_EQ(notices.size(), 2) << "its sign isn't repeated there";
    tap("runeitem/攻击符文");
    // The new choice is unanswered, so this tap neither raises anything nor complains of a lock.
    tap("levelup_btn");
    EXPECT_EQ(notices.size(), 2);
    EXPECT_THAT(requests("talent", 104), IsEmpty());
}

TEST_F(RuneRing, ARuneFlashesInTheRingWhereItRises)
{
    tell(1, {101, 201, 301, -401, -501, 201, 202, stone, 0, 2});
    tell(5, {202, 203, stone, 0, 4});
    EXPECT_TRUE(until([] { return bool(shown("selectRightItem/upskill_effect")); }, 1));
    EXPECT_TRUE(until([] { return bool(shown("itemParent/upskill_effect")); }, 1));
}
