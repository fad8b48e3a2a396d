/*
 * Plays the tabs of the mines against answers written by hand: a test builds mines with mine(),
 * sends them with tellMines() or a bare result with tellFlag(), lets time pass, taps, and counts
 * the requests that follow. The server is silent unless a test sets isSilent to false, so a lost
 * or late answer is simply one that is not told. Many tests tap twice and expect one request,
 * since a button has to wait for its answer.
 */
#include "engine/widgets/label.h"
#include "growth/pets/mines/slave_change_panel.h"
#include "growth/pets/mines/slave_mine.h"
#include "growth/pets/mines/slave_mine_data.h"
#include "growth/pets/mines/slave_mine_player_data.h"
#include "messages/SlaveMine.h"
#include "sandbox/growth/pets/slave_mine_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/tour/finger.h"
#include "tables/HelpDB.h"
#include "tables/SlaveMine_configDB.h"
#include "tests/growth/pets/pet_pages.h"
#include "tests/kit/dragging_finger.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PetMines : PetPages {
    // The numbers run on from 1152 and go to OpenPanel() as they are, so the order of the names
    // matters.
    enum Tab { Opening = 1152, Joining, Plundering, Own };
    enum State { Gathering = 1, Digging, Finished };
    static constexpr int32_t silver = 19011;

    PetMines() : PetPages(Beginner) {}

    static Ref<SlaveMine::awardInfo> award(int32_t count)
    {
        const auto told = make<SlaveMine::awardInfo>();
        told->nItemID.add(silver);
        told->nCount.add(count);
        return told;
    }
    // Returns a mine in which a pet of the player digs, and one of a stranger.
    static Ref<SlaveMine::singleMineInfo> mine(int32_t id, int32_t state, int32_t found = 300)
    {
        const auto told = make<SlaveMine::singleMineInfo>();
        told->nMineID = id;
        told->nMineKey = 1;
        told->nState = state;
        // 3725 seconds are 1 * 3600 + 2 * 60 + 5, which the page shows as 01:02:05.
        told->nTime = 3725;
        // The lists run side by side: one index means the same digger in each of them, and index 0
        // is the player. A test that changes one list must keep this order.
        for (const Text& player : {Global::mInterClient->mMainCharacter->mName, Text("听雨")}) {
            told->strPlayerName.add(player);
            told->nSlaveID.add(11202);
            told->nScore.add(7);
            told->nDigSpeed.add(3);
            told->strEachAwards.add(award(20));
            told->strCurAwards.add(award(found));
        }
        // The whole is the sum of both diggers: with 300 found by each, the page reads 600.
        told->strAwards = award(found * 2);
        return told;
    }
    void tellMines(std::initializer_list<Ref<SlaveMine::singleMineInfo>> mines)
    {
        const auto told = make<SlaveMine::openMineList>();
        told->nRate = 2;
        for (const auto& one : mines)
            told->mineInfo.add(one);
        replyToWindow(slaveMine::window, 4, told);
    }
    void tellFlag(int32_t flag)
    {
        const auto told = make<SlaveMine::operateFlag>();
        told->nFlag = flag;
        replyToWindow(slaveMine::window, 7, told);
    }
    // Counting also takes the requests away, so a second call counts only what was sent since the
    // first.
    size_t asked(int32_t request) { return requests("SlaveMine", request).size(); }
    void openMines(Tab tab)
    {
        SystemOpenUtil::OpenPanel(tab);
        frames(5);
    }
};

}

TEST_F(PetMines, CountsAreShortened)
{
    EXPECT_EQ(slaveMine::inUnits(10000), "10000");
    // Whole units are cut and not rounded: 25000 is 2.5 times 10000 and gives 2. A limit itself
    // still belongs to the smaller unit; only one more than ten million changes to the larger one.
    EXPECT_EQ(slaveMine::inUnits(25000), "2万");
    EXPECT_EQ(slaveMine::inTenths(25000), "2.5万");
    EXPECT_EQ(slaveMine::inUnits(10'000'000), "1000万");
    EXPECT_EQ(slaveMine::inUnits(10'000'001), "1千万");
}

TEST_F(PetMines, ExplainThemselvesInLines)
{
    // The sign # parts the lines of a help text, and both tabs have to turn it into a line break.
    row(JsonDB::HelpDBDict, 85)._content = "一#二";
    openMines(Opening);
    replyToWindow(slaveMine::window, 1, make<SlaveMine::mineList>());
    EXPECT_EQ(read("slavemineopenpanel/tips_lbl"), "一\n二");
    openMines(Joining);
    EXPECT_EQ(read("tips_lbl"), "一\n二");
}

TEST_F(PetMines, AMineIsOpenedOnceAfterItsRewardWasSeen)
{
    openMines(Opening);
    const auto list = make<SlaveMine::mineList>();
    // Key 2 stands first, so the first price on the page is that of row 2, 25000 at a rate of 1.
    list->nMineKey = {2, 1};
    list->nRate = 1;
    row(JsonDB::SlaveMine_configDBDict, 2)._t_Consume = 25000;
    replyToWindow(slaveMine::window, 1, list);
    EXPECT_EQ(read("slavemineopenpanel/cost_lbl"), "25000");
    give(silver, 100000);
    frames(5);
    requests();
    for (int i = 0; i < 2; ++i)
        tap("slavemineopenpanel/开启");
    // The button sends 102 only. Request 101 must wait until the player has taken the reward out
    // of the envelope, which flag 4 brings up.
    EXPECT_EQ(asked(102), 1);
    tellFlag(4);
    pass(0.3);  // the envelope with the reward opens
    tap("redpacketctrl/take_btn");
    EXPECT_EQ(asked(101), 1);
    EXPECT_FALSE(shown("redpacketctrl/take_btn"));
}

TEST_F(PetMines, CanBeOpenedAgainOnTheNextDay)
{
    // A reference into the state of the role, so it shows what beginDay() writes there without
    // being fetched again.
    int32_t& opened = session().role->state<sandbox::SlaveMineServer::Today>().opened;
    opened = 3;
    part<sandbox::CalendarServer>().beginDay(session());
    EXPECT_EQ(opened, 0);
}

TEST_F(PetMines, HisOwnMinesYieldAndAreCollectedOnce)
{
    openMines(Own);
    tellMines({mine(5, Digging)});
    frames(3);
    EXPECT_EQ(read("yield_lbl"), "600/8万");
    EXPECT_EQ(read("time_lbl"), "剩余 01:02:05");
    // A second answer for the same mine has to replace the first: 2 * 400 are 800, not 600 and 800
    // together.
    tellMines({mine(5, Digging, 400)});
    EXPECT_EQ(read("yield_lbl"), "800/8万");
    EXPECT_FALSE(shown("receive_btn"));

    // Two mines fit on a page, so three make two pages. The finished ones come first, which puts a
    // receive button on the page in sight.
    tellMines({mine(6, Finished), mine(7, Finished), mine(8, Digging)});
    frames(3);
    EXPECT_EQ(read("page_lbl"), "1/2");
    requests();
    for (int i = 0; i < 2; ++i)
        tap("receive_btn");
    EXPECT_EQ(asked(401), 1);
    const Vec2 pet = sandbox::Finger::middleOf(shown("slaveminepanel/model_spr"));
    // The finger comes down on the model of a pet and leaves 150 higher. The frame between the
    // touches lets the page see them one after the other.
    Input::feed(Touch{0, Phase::Began, pet});
    frames();
    Input::feed(Touch{0, Phase::Ended, pet + Vec2(0, 150)});
    pass(0.5);
    EXPECT_EQ(read("page_lbl"), "2/2") << "a swipe may begin on a pet";
    tap("up_btn");
    pass(0.5);
    EXPECT_EQ(read("page_lbl"), "1/2");
    // No digger in this mine is the player, so it cannot belong to the tab of his own mines, and
    // the pages must stay as they were.
    const auto strangers = mine(9, Finished);
    strangers->strPlayerName = {"山中客", "听雨"};
    tellMines({strangers});
    EXPECT_EQ(read("page_lbl"), "1/2") << "late for another tab";
    // An answer without a message means that there are no mines, and the page must say so instead
    // of keeping the old ones.
    replyToWindow(slaveMine::window, 4, Ref<Object>());
    EXPECT_TRUE(shown("noneTips_lbl"));
}

TEST_F(PetMines, AreStillHisWhenHeHasAnotherName)
{
    // Here the sandbox server has to answer, because the mine must really exist before the name
    // changes.
    server->isSilent = false;
    keep({{Fox, {}}});
    give(silver, 1'000'000);
    Global::SendLuaMsg("SlaveMine", 101, "1");
    frames();
    // Both the role on the server and the hero on the client are renamed after the mine was
    // opened, so the yield can only be shown if the mine is not tied to the old name.
    session().role->name = hero().mName = "【1服】白鹿";
    openMines(Own);
    EXPECT_TRUE(shown("slaveminepanel/yield_lbl"));
}

TEST_F(PetMines, NewOnesCanBeJoinedWhenTheOthersHaveClosed)
{
    server->isSilent = false;
    openMines(Joining);
    EXPECT_TRUE(shown("join_btn"));
    // One second more than an hour closes what was on offer. Going to another tab and back then
    // makes the page ask anew.
    part<sandbox::SlaveMineServer>().passTime(3601);
    openMines(Plundering);
    openMines(Joining);
    EXPECT_TRUE(shown("join_btn"));
}

TEST_F(PetMines, APetDigsOnAfterAScriptsError)
{
    openMines(Own);
    tellMines({mine(5, Digging)});
    int32_t ticks = 0;
    // The error is thrown on each find. Within seven seconds the pet finds something after three
    // and after six, so two ticks and two recorded errors prove that the first error did not stop
    // it.
    shown<SlaveMinePlayerData>()->ticked = [&] {
        ++ticks;
        throw std::runtime_error("a script's");
    };
    pass(7);  // the pet finds something every three seconds
    EXPECT_EQ(ticks, 2);
    EXPECT_EQ(errors().size(), 2);
}

TEST_F(PetMines, AreAskedForAgainThoughAnAnswerWasLost)
{
    openMines(Own);
    const auto due = mine(7, Digging);
    // Still told as digging, but with no time left.
    due->nTime = 0;
    // Others may plunder a finished one, and one that is due will be finished.
    for (const auto& told : {mine(5, Digging), mine(6, Finished), due}) {
        tellMines({told});
        requests();
        // Nothing is answered during these eleven seconds, so the second request must come without
        // waiting for a reply to the first.
        pass(11);
        EXPECT_EQ(asked(400), 2) << told->nMineID;
    }
}

TEST_F(PetMines, GoOnAfterAnotherWindowHasCoveredThem)
{
    openMines(Own);
    tellMines({mine(5, Digging)});
    openPage(Pets);
    pass(3);
    tap("closeBtnSprite");
    frames();
    // The count also covers the three seconds under the other window: the page must not ask while
    // it is covered, only once on its return.
    EXPECT_EQ(asked(400), 1);
    EXPECT_TRUE(until([] { return bool(shown("tick_go")); }, 3)) << "the pet digs";
}

TEST_F(PetMines, AskForHisPetsAgainAfterAnotherWindow)
{
    openMines(Own);
    tellMines({mine(5, Digging)});
    shown<SlaveMineData>()->slaveChange->InitData("5");
    openPage(Pets);  // on that page he may win another pet
    tap("closeBtnSprite");
    frames();
    EXPECT_EQ(asked(402), 1);
}

TEST_F(PetMines, APetThatHasFoundItsShareStops)
{
    openMines(Own);
    tellMines({mine(5, Digging)});
    EXPECT_TRUE(until([] { return bool(shown("tick_go")); }, 5));
    const auto done = mine(5, Digging);
    // The state remains Digging and only the speeds fall to 0, so it is the speed that has to stop
    // the pet. The wait of five seconds is longer than the three between two finds.
    done->nDigSpeed = {0, 0};
    tellMines({done});
    EXPECT_FALSE(until([] { return bool(shown("tick_go")); }, 5));
}

TEST_F(PetMines, ARefusedPlunderCanBeTriedAgainAtOnce)
{
    openMines(Plundering);
    tellMines({mine(5, Finished)});
    requests();
    for (int i = 0; i < 2; ++i) {
        tap("plunder_btn");
        EXPECT_EQ(asked(301), 1);
        // The refusal has to free the button. If it stayed blocked, the second round would count 0
        // requests.
        tellFlag(slaveMine::MineIsGone);
        pass(0.5);
    }
}

TEST_F(PetMines, WhoComesTooLateForOneAsksForTheOthers)
{
    openMines(Joining);
    const auto ending = mine(5, Digging);
    // The second runs out without a word from the server. The page must notice this itself and
    // send 200 for a new list, not 201 for a mine that is over.
    ending->nTime = 1;
    tellMines({ending});
    pass(2);
    requests();
    tap("join_btn");
    EXPECT_THAT(sent(), ElementsAre("SlaveMine 200 "));
}

TEST_F(PetMines, CanStillBeJoinedOnceTheyHaveBegun)
{
    openMines(Joining);
    // When the time of gathering is over the digging begins, so this mine can still be joined,
    // unlike one whose digging has ended. The two others are there to give a second page to turn
    // to.
    const auto beginning = mine(5, Gathering);
    beginning->nTime = 1;
    tellMines({beginning, mine(6, Digging), mine(7, Digging)});
    pass(2);
    requests();
    tap("join_btn");
    EXPECT_THAT(sent(), ElementsAre("SlaveMine 201 5"));
    tellFlag(slaveMine::NoPetIsFree);
    tap("down_btn");
    pass(0.5);
    tap("up_btn");
    pass(0.5);
    requests();
    tap("join_btn");
    EXPECT_THAT(sent(), ElementsAre("SlaveMine 201 5")) << "after a look at the next mines";
}

TEST_F(PetMines, AnUnknownKindIsLeftOutAndMissingAwardsAreNone)
{
    openMines(Joining);
    const auto strange = mine(1, Digging), poor = mine(2, Gathering);
    // No kind has the key 99, so this mine must vanish. The other has empty lists where the page
    // looks up a digger by index; it counts as 0 and, being alone, needs no page number.
    strange->nMineKey = 99;
    poor->strEachAwards.clear();
    poor->nScore.clear();
    poor->strAwards = make<SlaveMine::awardInfo>();
    tellMines({strange, poor});
    frames(3);
    EXPECT_EQ(read("yield_lbl"), "0/8万");
    EXPECT_EQ(read("page_lbl"), "");
    requests();
    for (int i = 0; i < 2; ++i)
        tap("join_btn");
    EXPECT_EQ(asked(201), 1);
}

TEST_F(PetMines, TheTwelfthKindIsDraggedIntoSightAndOpened)
{
    openMines(Opening);
    const auto list = make<SlaveMine::mineList>();
    list->nRate = 1;
    // Eleven kinds have key 1 and only the last has 2, so a request with 2 can come from no other
    // button.
    list->nMineKey.resize(12, 1);
    list->nMineKey.back() = 2;
    replyToWindow(slaveMine::window, 1, list);
    give(silver, 100000);
    requests();
    const Ref<Node> last = dragToLast("slavemineopenitem/open_btn", {-250, 0});
    ASSERT_TRUE(last);
    tap(last);
    EXPECT_THAT(sent(), Contains("SlaveMine 102 2"));
    tap("slavemineopenpanel/help_btn");
}

TEST_F(PetMines, ShowPicturesOfTheFolderOfIcons)
{
    constexpr const char* onlyThere = "4001";
    row(JsonDB::SlaveMine_configDBDict, 1)._t_DisplayIcon = onlyThere;
    openMines(Joining);
    tellMines({mine(5, Digging)});
    openMines(Opening);
    const auto list = make<SlaveMine::mineList>();
    list->nMineKey = {1};
    replyToWindow(slaveMine::window, 1, list);
    // Gives the pictures of both tabs time to load, so that one that cannot be found is among the
    // errors.
    frames(10);
    EXPECT_THAT(errors(), IsEmpty());
}
