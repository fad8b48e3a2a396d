/*
 * Tests the quiz in both its places, the answer panel and the side panel on the quiz map, along
 * with the reward panel at its end. With a silenced server the tests play a round by hand: ask()
 * puts a question, tellChoice() confirms the pick and tellResult() judges it. The longer tests let
 * the local server run the quiz and follow its counters, which are kept apart for panel and map.
 */
#include "activities/quiz/answer_panel_data.h"
#include "activities/quiz/quiz_map_panel.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "dungeons/results/activity_reward_data.h"
#include "messages/QuanMinDaTiSpace.h"
#include "sandbox/activities/quiz/quiz_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/map_server.h"
#include "tables/answer_configDB.h"
#include "tables/question_databaseDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using namespace QuanMinDaTiSpace;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The fixture writes a row for 900 only; 901 plays a question that the client's table doesn't
// have.
constexpr int32_t quizWindow = 68, known = 900, unknown = 901;

struct Quiz : Playing {
    Quiz()
    {
        auto& question = row(JsonDB::question_databaseDBDict, known);
        question._question_des = "Which?";
        question._result_A = "first";
        question._result_B = "second";
        question._result_C = "third";
        question._result_D = "fourth";
        // Counted from 1, so "second" is right; the expected marks below rest on this.
        question._right_point = 2;
    }
    void ask(int32_t id, int32_t seconds = 20) const
    {
        const auto question = make<LeftDisplay>();
        question->nQuestionId = id;
        question->nCountDown = seconds;
        question->nQuestionIndex = 3;
        question->nSurplusQuestion = 4;
        replyToWindow(quizWindow, 1, question);
    }
    // An answer counts from 1; 0 tells that nothing was chosen.
    void tellChoice(int32_t answer) const
    {
        const auto choice = make<dischoose>();
        choice->nChoose = answer;
        replyToWindow(quizWindow, 8, choice);
    }
    // A verdict of 1 means right and 2 means wrong.
    void tellResult(int32_t verdict) const
    {
        const auto result = make<DisResult>();
        result->nChooseResult = verdict;
        replyToWindow(quizWindow, 2, result);
    }
    // Gives one character per answer row: '-' without a mark, 'v' for the tick, 'x' for any other
    // sprite. Hidden marks are tested first, because a hidden sprite may still carry the name from
    // an earlier round.
    static Text marks(const Ref<AnswerPanelData>& panel)
    {
        Text marks;
        for (const auto& row : shownRows<AnswerSelectItemData>(panel->answerItem_grid))
            marks += !row->rightState_spr->node()->active()              ? '-'
                     : row->rightState_spr->spriteName() == "img_duihao" ? 'v'
                                                                         : 'x';
        return marks;
    }
};

TEST_F(Quiz, OneTapSendsOneAnswer)
{
    silenceServer();
    open<AnswerPanelData>("answerpanel");
    ask(known);
    tap("answerItem_grid/3/bg_spr");
    // Tapped before the server has confirmed the first pick, so it must send nothing. After
    // tellChoice() the same tap goes out, as a confirmed answer may still be changed.
    tap("answerItem_grid/4/bg_spr");
    EXPECT_EQ(sent<C_S_Select_Answer>("AnswerQuestion", 400)->select, 3);
    tellChoice(3);
    tap("answerItem_grid/4/bg_spr");
    EXPECT_EQ(sent<C_S_Select_Answer>("AnswerQuestion", 400)->select, 4);
}

TEST_F(Quiz, MarksTheRightAnswerAndHisOwn)
{
    silenceServer();
    const auto panel = open<AnswerPanelData>("answerpanel");
    // The right answer 2 is ticked in every case, also when nothing was chosen. His own mark
    // follows the server's verdict and not the table: a choice of 4 judged right gets a tick as
    // well.
    const struct {
        int32_t choice, verdict;
        const char* marks;
    } cases[] = {{3, 2, "-vx-"}, {2, 1, "-v--"}, {0, 2, "-v--"}, {4, 1, "-v-v"}};
    for (const auto& [choice, verdict, expected] : cases) {
        // All cases run in one panel, so each new question also has to wipe the marks of the case
        // before.
        ask(known);
        EXPECT_EQ(marks(panel), "----");
        tellChoice(choice);
        tellResult(verdict);
        EXPECT_EQ(marks(panel), expected) << choice;
    }
}

TEST_F(Quiz, AnUnknownQuestionLeavesNothingToAnswer)
{
    silenceServer();
    const auto panel = open<AnswerPanelData>("answerpanel");
    ask(known);
    ask(unknown);
    EXPECT_THAT(shownRows(panel->answerItem_grid).size(), 0);
    EXPECT_EQ(read(panel->titleDesc_lbl->node()), "");
    // A choice and a verdict for the unknown question find no rows. They must not be kept either,
    // or they would mark the next known question.
    tellChoice(2);
    tellResult(1);
    ask(known);
    EXPECT_EQ(marks(panel), "----");
}

TEST_F(Quiz, TheWeeksEndShowsTheRewardsOfBoth)
{
    silenceServer();
    open<AnswerPanelData>("answerpanel");
    // A template of the test's own, so the expected "place 7" doesn't depend on the real wording.
    tip("TIP_QUESTION_WEEK_RANK", "place {0}");
    const auto awards = make<AwardInfo>();
    awards->nRank = 7;
    awards->strRankCondition = Text("of the day");
    awards->listDAward.add(make<EverydayAward>());
    awards->listDAward[0]->nItemId = 8002;
    awards->listDAward[0]->nNum = 3;
    replyToWindow(quizWindow, 6, awards);
    frames(10);
    EXPECT_EQ(read(shown<ActivityRewardData>()->otherTip_lbl->node()), "of the day");

    pass(7);
    // The same message now carries a Sunday award beside the daily one. That switches the line
    // from the told condition to the rank, and the grid holds both awards.
    awards->listSAward.add(make<SundayAward>());
    awards->listSAward[0]->nItemId = 4002;
    awards->listSAward[0]->nNum = 5;
    replyToWindow(quizWindow, 6, awards);
    frames(10);
    EXPECT_EQ(read(shown<ActivityRewardData>()->otherTip_lbl->node()), "place 7");
    EXPECT_EQ(shown<ActivityRewardData>()->awardGrid_grid->node()->children().size(), 2);
}

TEST_F(Quiz, IsHeldOnceADayAndGoesOnWhereHeHasLeftIt)
{
    answer_configDB& settings = *JsonDB::answer_configDBDict.at(1);
    // One second per question and per pause keeps a whole quiz within the 20 seconds waited below.
    settings._question_time = settings._question_cache_time = 1;
    settings._dis_award = "8002;1";
    // A reference into the server's state, so it follows the quiz as it goes on and starts again
    // the next day.
    const auto& today = session().role->state<sandbox::QuizServer::Today>().inPanel;
    const auto awards = [&] { return session().role->state<sandbox::Belongings>().count(8002); };
    const int64_t before = awards();
    for (const int64_t day : {1, 2}) {
        UIManager::Open("answerpanel");
        ASSERT_TRUE(until([&] { return today.number == 2; }, 20));
        UIManager::Close("answerpanel");
        // The closed panel must halt the quiz: at one second per question, 5 seconds would
        // otherwise carry it past number 2.
        pass(5);
        EXPECT_EQ(today.number, 2);
        // The first visit plays to the last question and earns the award. The second finds the
        // quiz finished and must neither start it again nor pay twice, so the total gain equals
        // the number of days.
        for (int visit = 0; visit < 2; ++visit) {
            UIManager::Open("answerpanel");
            pass(20);
            EXPECT_EQ(today.number, settings._question_num);
            EXPECT_EQ(awards() - before, day);
            UIManager::Close("answerpanel");
        }
        passMidnight();
    }
}

TEST_F(Quiz, ALongQuestionLeavesItsAnswersInSight)
{
    // 150 characters make the text wrap over several lines, the case in which it could run into
    // the answers.
    row(JsonDB::question_databaseDBDict, known)._question_des = Text(150, 'x');
    const auto question = make<LeftDisplay>();
    question->nQuestionId = known;
    // Heights grow upwards and the text hangs down from its label, so its lower end is the
    // position less the printed height. That must stay at least 20 above the first answer.
    const auto panel = open<QuanMinDaTiData>("quanmindatipanel", question);
    const float end =
        panel->content_lbl->node()->localPosition().y - panel->content_lbl->printedSize().y;
    EXPECT_GE(end, panel->a_go->localPosition().y + 20);
}

TEST_F(Quiz, ItsSidePanelBelongsToItsMap)
{
    // Away from the quiz map a question must open no side panel.
    ask(known);
    frames(10);
    EXPECT_EQ(shown<QuanMinDaTiData>(), nullptr);

    auto& dungeons = part<sandbox::DungeonServer>();
    // The hero enters through the server, so the map really changes; the client needs a while to
    // follow, hence the waiting.
    dungeons.enter(session(), JsonDB::Get_answer_configDB(1)->_sence_id);
    ASSERT_TRUE(until([] { return world::mapId() == "dati"; }));
    pass(2);
    ask(known);
    ASSERT_TRUE(until([] { return shown<QuanMinDaTiData>() != nullptr; }));
    frames(10);
    EXPECT_EQ(read("content_lbl"), "Which?");
    // Answer 1 is judged wrong. The side panel marks only that one and leaves the mark of answer 2
    // hidden, although 2 is the right one.
    tellChoice(1);
    tellResult(2);
    EXPECT_EQ(shown<QuanMinDaTiData>()->optionA_spr->spriteName(), "btn_jujue");
    EXPECT_FALSE(shown<QuanMinDaTiData>()->optionB_spr->node()->active());

    dungeons.goHome(session());
    ASSERT_TRUE(until([] { return world::mapId() == "village"; }));
    EXPECT_TRUE(until([] { return !shown<QuanMinDaTiData>(); }));
    EXPECT_FALSE(findNode("questionLeft_tf"));
}

TEST_F(Quiz, TellsWhatItBringsAndHowLongHeWaits)
{
    silenceServer();
    // Empties the record, so that the one chart request counted below comes from opening the
    // panel.
    requests();
    open<AnswerPanelData>("answerpanel");
    EXPECT_EQ(requests(Id::cReqGetChartInfo).size(), 1);
    EXPECT_EQ(read("money_lbl"), "3000") << "at his level";
    const auto wait = make<LeftDisplay>();
    // 2 hours and 5 minutes. Only "02:0" is compared, since the clock may already have gone down
    // to 02:04:59.
    wait->readyCountDown = 2 * 3600 + 5 * 60;
    replyToWindow(quizWindow, 1, wait);
    frames();
    EXPECT_THAT(read("beforeBegin_go/tips_lbl"), testing::HasSubstr("02:0"));
}

TEST_F(Quiz, OnItsSquareGoesOnWhileHeLooksIntoThePanel)
{
    answer_configDB& settings = *JsonDB::answer_configDBDict.at(1);
    settings._question_time = settings._question_cache_time = 2;
    const auto& today = session().role->state<sandbox::QuizServer::Today>();
    // Starts the round on the square, which counts in onMap and leaves inPanel alone.
    Global::SendLuaMsg("AnswerQuestion", 200);
    ASSERT_TRUE(until([&] { return today.onMap.number == 1; }));
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS),
                    rings = hear(LocalMsgType::SHOW_DATI_QUAN);
    // This place lies in the ring of answer A, and standing there is how he answers. The later one
    // lies in none, which the client reports as "N".
    part<sandbox::MapServer>().place(session(), 18, 24);
    ASSERT_TRUE(until([&] { return !rings.empty(); }, 3));
    EXPECT_THAT(texts(rings), ElementsAre("A"));
    UIManager::Open("answerpanel");
    frames();
    EXPECT_THAT(texts(notices), testing::Contains("请先答完广场上的题目"));
    UIManager::Close("answerpanel");
    pass(2);  // until his answer is judged
    part<sandbox::MapServer>().place(session(), 24, 30);
    ASSERT_TRUE(until([&] { return today.onMap.number == 2; }, 5));
    frames();
    EXPECT_EQ(texts(rings).back(), "N") << "he has left the ring";
    // Looking into the panel gave a notice only; it must not have begun the panel's own quiz.
    EXPECT_EQ(today.inPanel.number, 0);
}

}
