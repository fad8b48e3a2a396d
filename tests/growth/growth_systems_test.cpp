/*
 * Tests the pages of the growth systems: stars, grades, points, break-throughs, looks and the
 * blessing bar. The usual path is to open a page whose requests stay unanswered, tell it a state
 * with tell(), and compare what it shows or asks for next. The reason told with a state matters,
 * since the same numbers can mean an answer to a question, points, a star or a grade. Many buttons
 * wait for an answer before they ask again, so the order of taps and tells is part of each test.
 * The last test goes through the sandbox server instead.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/blessing_bar.h"
#include "growth/systems/growth_look.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/fashionsystemDB.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "tests/growth/growth_pages.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "world/scene/display_ground.h"

using namespace funcsystem;
using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(GrowthPages, EachAsksItsOwnSystemAndShowsOnlyThat)
{
    const struct {
        int32_t function, window, stage;
        const char *system, *name;
    } pages[] = {
        {Mount, 2, 20000204, "mount", "赤焰驹"},    {Array, 3, 30000102, "matrix", "两仪阵"},
        {1040, 4, 40000301, "totems", "紫雷图腾"},  {Step, 82, 40100200, "step", "踏雪印"},
        {Jade, 108, 40700105, "jade", "青玉璧"},    {1262, 109, 40800203, "cloak", "蓝霞披风"},
        {1265, 110, 40900301, "trump", "紫金葫芦"}, {Ring, 111, 41000201, "HunHuan", "碧魂环"},
        {Shield, 112, 41100102, "HuDun", "青铜盾"}, {Wing, 2, 10000205, "wing", "流火翼"},
    };
    // Keeps the sandbox server from answering, so each page shows nothing but the states sent
    // here.
    silenceServer();
    for (const auto& [function, window, stage, system, name] : pages) {
        SCOPED_TRACE(system);
        SystemOpenUtil::OpenPanel(function);
        frames();
        EXPECT_EQ(requests(system, 100).size(), 1);

        replyToWindow(window, 0, state(stage, 25, 50));
        // A stage of a foreign system on the same window. The page must go on showing 25/50 and
        // its own name. The mount and the wing share window 2, so the window alone can't tell
        // whose state it is.
        replyToWindow(window, 0, state(function == Mount ? 30000303 : 20000303, 1, 2));
        EXPECT_EQ(read("look/mName"), name);
        EXPECT_EQ(read("mPoint"), "25/50");
        tap("advance_btn");
        EXPECT_EQ(requests(system, 101).size(), 1);
    }
}

TEST_F(GrowthPages, AScriptThatReplacesAMethodOfOneReachesAll)
{
    // The method is replaced on the class of the mounts, but the page opened is that of the jade.
    const Ref<Calls> asked = replace("HorseSystemData", "HelpClick");
    openUnanswered(Jade);
    tap("help_btn");
    EXPECT_EQ(asked->made.size(), 1);
}

TEST_F(GrowthPages, AnAdvanceIsAskedForOnceUntilItsAnswer)
{
    openUnanswered(Mount);
    tell(20000100, 0, 30);
    tap("advance_btn");
    // No answer has come yet, so this tap must send nothing.
    tap("advance_btn");
    EXPECT_THAT(sent(), ElementsAre("mount 101 0"));
    tell(20000100, 10, 30, PointsWon);
    // The tick for money turns the last part of the request from 0 into 1.
    tap("UseMoney");
    tap("advance_btn");
    EXPECT_THAT(sent(), ElementsAre("mount 101 1"));
}

TEST_F(GrowthPages, AdvancingByItselfIsOneLoopAndEndsWithARefusalOrAStarForMoney)
{
    openUnanswered(Mount);
    tell(20000100, 0, 30);
    tap("UseMoney");
    // Three taps switch it on, off and on again, so it runs at the end. Loops left over from the
    // first start would ask more often than the limit below allows.
    for (int i = 0; i < 3; ++i)
        tap("automatic");
    requests();
    for (int i = 0; i < 4; ++i) {
        tell(20000100, i, 30, PointsWon);
        pass(0.3);
    }
    // Four rounds of 0.3 make 1.2 in all. One loop asks at most five times in that span.
    EXPECT_LE(requests("mount", 102).size(), 5);
    EXPECT_EQ(read("AutoJJFont"), "取消");
    // The star was won with money ticked, which ends the loop: the button offers to start again,
    // and a further second brings no request.
    tell(20000101, 0, 40, StarWon);
    EXPECT_EQ(read("AutoJJFont"), "自动进阶");
    requests();
    pass(1);
    EXPECT_THAT(requests("mount", 102), IsEmpty());

    tap("automatic");
    // The refusal, message 6 on window 2, has no content and ends the loop by its arrival alone.
    replyToWindow(2, 6);
    EXPECT_EQ(read("AutoJJFont"), "自动进阶");
    tap("automatic");
    // A single advance by hand ends the loop as well.
    tap("advance_btn");
    EXPECT_EQ(read("AutoJJFont"), "自动进阶");
}

TEST_F(GrowthPages, ABreakThroughTakesThePlaceOfAdvancing)
{
    const struct {
        int32_t function, stage;
        const char* system;
    } pages[] = {
        {Array, 30000104, "matrix"}, {Ring, 41000104, "HunHuan"}, {Shield, 41100104, "HuDun"}};
    for (const auto& [function, stage, system] : pages) {
        SCOPED_TRACE(system);
        openUnanswered(function);
        // Zero of zero points counts as full at the last star, so the break-through is due at
        // once.
        tell(stage, 0, 0, Asked, 1);
        EXPECT_FALSE(shown("advance_btn")) << "the last star needs no points";
        tell(stage, 69, 70, PointsWon, 1);
        EXPECT_TRUE(shown("advance_btn"));
        tap("automatic");
        // The points fill up while the loop runs. It has to stop by itself, as there is nothing
        // left to advance.
        tell(stage, 70, 70, PointsWon, 1);
        EXPECT_FALSE(shown("advance_btn"));
        EXPECT_FALSE(shown<GrowthSystemData>()->AutoJJ());
        // The progress told as 1 appears as the first number of 1/2.
        EXPECT_EQ(read("breakCondition_label"), "通关镇魔殿第2层（1/2）");

        requests();
        // With one layer of two the button leads to the palace. Once the progress is 2, the same
        // button sends the request, and a second tap before the answer adds none.
        tap("break_btn");
        frames();
        EXPECT_TRUE(shown("palacepanel")) << "layers are won there";
        tap("closeBtn");
        frames();
        requests();
        tell(stage, 70, 70, Asked, 2);
        tap("break_btn");
        tap("break_btn");
        EXPECT_EQ(requests(system, 107).size(), 1);
        // 30000104 + 96 is 30000200, the first star of the next grade. The same sum holds for the
        // other two systems.
        tell(stage + 96, 0, 60, GradeWon, 2);
        EXPECT_TRUE(shown("advance_btn"));
    }
}

TEST_F(GrowthPages, TheStepBeginsWithABreakThroughAndAsksBeforeItTakesMany)
{
    constexpr int32_t beginning = 40100000;
    openUnanswered(Step);  // the veteran holds fifty of the item that a break-through takes
    // Points and need are told as 0 and the progress as 10, yet the page shows 10/30. Here the
    // progress takes the place of the points.
    const auto answer = [this] { tell(beginning, 0, 0, PointsWon, 10); };
    // Returns how many break-throughs were asked for since the last look. The frames after each
    // tap give the dialog time to open or close.
    const auto press = [this](std::initializer_list<const char*> buttons) {
        for (const char* button : buttons) {
            tap(button);
            frames();
        }
        return requests("step", 109).size();
    };
    answer();
    EXPECT_EQ(read("mPoint"), "10/30");
    EXPECT_EQ(read("look/mName"), "凌波印");
    EXPECT_EQ(read("look/mLevel"), "1阶");

    EXPECT_EQ(press({"break_btn", "gouObj_go/box", "取消"}), 0);
    EXPECT_EQ(press({"break_btn", "确定"}), 1);
    answer();
    // An answer comes before each new attempt, because the page asks only once until it is
    // answered. This time the tick is confirmed, so the last press below needs no dialog.
    EXPECT_EQ(press({"break_btn", "gouObj_go/box", "确定"}), 1) << "the earlier tick was cancelled";
    answer();
    EXPECT_EQ(press({"break_btn"}), 1);
    tell(40100100, 0, 30, GradeWon);
    EXPECT_EQ(read("look/mLevel"), "1阶");
    EXPECT_EQ(read("mPoint"), "0/30");
    EXPECT_TRUE(shown("advance_btn"));
}

TEST_F(GrowthPages, AStarItemIsTheOneThatTheDialogShows)
{
    constexpr int32_t plain = 4001, better = 4002, both = 20000100;
    // Entries are divided by bars and their fields by semicolons, and the last entry is a field
    // short. The item expected from this list is 4001, although 4002 stands before it.
    row(JsonDB::playersystem_lua_jsonDBDict, both)._up_star_material =
        "9999;1;0|4002;3;0|4001;2;0|4001;5;0|5001;2;0|5002;1";
    row(JsonDB::playersystem_lua_jsonDBDict, 20000101)._up_star_material = "4002;1;0";
    openUnanswered(Mount);
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    tap("upOneStar_spr");
    EXPECT_TRUE(notices.empty()) << "nobody knows yet what wins the star";
    tell(both, 0, 30);
    tap("upOneStar_spr");
    frames();
    // The star changes while the dialog is open, and the new stage takes only 4002. The request
    // must still name 4001, the item on display.
    tell(20000101, 0, 40, StarWon);
    tap("batchuseitempanel/使用");
    const auto request = sent<C_S_ReqDirectUpOneStar>("mount", 110);
    EXPECT_EQ(request->nItemId, plain);
    EXPECT_EQ(request->nUseNum, 50);
    // Answers the request, so that the next tap opens a dialog for the new stage.
    tell(20000101, 0, 40, StarWon);
    tap("upOneStar_spr");
    frames();
    tap("batchuseitempanel/使用");
    EXPECT_EQ(sent<C_S_ReqDirectUpOneStar>("mount", 110)->nItemId, better);
}

TEST_F(GrowthPages, ShowTheServersValuesAndWhatTheNextStarAdds)
{
    // Size claims nine entries while only four follow. The power is three times the health, so 700
    // gives 2100.
    const auto notice = [](int32_t system, int64_t health) {
        const auto told = make<SystemAttNtfy>();
        told->SystemID = system;
        told->CE = health * 3;
        told->Size = 9;
        // Code 4 comes twice, which ends the reading. The 2 behind it is dropped, and only two
        // lines show 700.
        for (const int32_t code : {1, 4, 4, 2}) {
            told->SystemAttr.add(make<singleAttribe>());
            told->SystemAttr.back()->attribeCode = code;
            told->SystemAttr.back()->attribeValue = health;
        }
        return told;
    };
    const auto lines = [] {
        Lines texts;
        for (const auto& line : shownRows<AttributeRow>(shown<GrowthSystemData>()->attributes_grid))
            texts.push_back(line->value_lbl->text() + line->add_lbl->text());
        return texts;
    };
    openUnanswered(Mount);
    replyToWindow(2, 10, notice(200, 700));
    tell(20000103, 0, 60);
    // Values of another system with 90 each, which must not replace those of the mount.
    replyToWindow(3, 10, notice(300, 90));
    EXPECT_THAT(lines(), ElementsAre("700+200", "0+20", "0+10", "700+10", "0+10"))
        << "what stands behind a repeated code doesn't count";
    EXPECT_EQ(read("powerParent_tf/powerLabel"), "2100");
    // The top stage has no next star, so every addition disappears.
    tell(20000308, 0, 170);
    EXPECT_THAT(lines(), ElementsAre("700", "0", "0", "700", "0"));
    EXPECT_TRUE(shown("FullLevelObj"));
}

TEST_F(GrowthPages, CountDownUntilThePointsAreLostAndThenAskAnew)
{
    openUnanswered(Mount);
    const auto told = state(20000201, 10, 70);
    // Five seconds are told and the text begins with 6. After four seconds it reads 2, and three
    // more bring it past the end, where the page asks anew once.
    told->windowparam[4] = 5;
    tell(told);
    EXPECT_EQ(read("countDown_lbl"), "祝福值将在 00:00:06 后清空");
    pass(4);
    EXPECT_EQ(read("countDown_lbl"), "祝福值将在 00:00:02 后清空");
    EXPECT_THAT(requests("mount", 100), IsEmpty());
    pass(3);
    EXPECT_EQ(requests("mount", 100).size(), 1);
    tell(20000201, 0, 70);
    EXPECT_EQ(read("countDown_lbl"), "获得祝福值后，须在24小时内升星，否则祝福值清空");
    // The first grade keeps its points for good, so the text changes although the numbers told are
    // the same.
    tell(20000103, 0, 70);
    EXPECT_EQ(read("countDown_lbl"), "本阶的祝福值永久保留");
    openUnanswered(Wing);
    tell(10000208, 140, 140);
    EXPECT_EQ(read("countDown_lbl"), "获得祝福值后，须在24小时内升星，否则祝福值清空")
        << "also while a break-through is due";
}

TEST_F(GrowthPages, TakeWhatAShortMessageHas)
{
    openUnanswered(Array);
    const auto told = make<funcsystem::funcsystem>();
    // Only the stage is there, and the name must still follow from it.
    told->windowparam = {30000102};
    tell(told);
    EXPECT_EQ(read("look/mName"), "两仪阵");
    // A stage that no table knows leaves the last look in place.
    tell(39999999, 1, 2);
    EXPECT_EQ(read("look/mName"), "两仪阵");
    tell(make<funcsystem::funcsystem>());
    EXPECT_TRUE(shown("advance_btn"));
}

TEST_F(GrowthPages, WearAFashionUntilItIsTakenOff)
{
    fashionsystemDB& fashion = row(JsonDB::fashionsystemDBDict, 77);
    fashion._name = "火麒麟";
    fashion._avata = 36002;
    openUnanswered(Mount);
    const auto dressed = state(20000100, 0, 30);
    dressed->nDressFashion = 77;
    tell(dressed);
    EXPECT_EQ(read("look/mName"), "火麒麟");
    EXPECT_EQ(shown<GrowthLook>()->curModelId, 36002);
    // This state names no fashion, so the look of the grade itself returns.
    tell(20000300, 0, 90, GradeWon);
    EXPECT_EQ(read("look/mName"), "雪夜狮");
    EXPECT_EQ(shown<GrowthLook>()->curModelId, 36005);
}

TEST_F(GrowthPages, PreviewOnlyTheirOwnGrades)
{
    // A row that belongs to none of the jade's stages, to show that the preview doesn't stray into
    // it.
    row(JsonDB::playersystem_lua_jsonDBDict, 1);
    openUnanswered(Jade);
    replyToWindow(108, 0, state(40700100, 0, 30));
    const auto names = [this](std::initializer_list<const char*> taps) {
        Lines seen;
        for (const char* button : taps) {
            tap(button);
            seen.push_back(read("look/mName"));
        }
        return seen;
    };
    // Left of the first grade nothing changes, and right stops at the third. Four taps thus give
    // the first, second, third and third name.
    EXPECT_THAT(names({"left_btn", "right_btn", "right_btn", "right_btn"}),
                ElementsAre("青玉璧", "蓝玉璧", "紫玉璧", "紫玉璧"));
    // The same state again must not disturb the preview, while another star or newly won points
    // bring the page back to the real grade.
    replyToWindow(108, 0, state(40700100, 0, 30));
    EXPECT_EQ(read("look/mName"), "紫玉璧") << "nothing is new";
    replyToWindow(108, 0, state(40700101, 0, 40));
    EXPECT_EQ(read("look/mName"), "青玉璧") << "another star";
    tap("right_btn");
    replyToWindow(108, 0, state(40700101, 10, 40, PointsWon));
    EXPECT_EQ(read("look/mName"), "青玉璧");

    openUnanswered(Shield);
    tell(41100100, 0, 30);
    EXPECT_THAT(names({"right_btn", "right_btn"}), ElementsAre("玄水盾", "玄水盾"));
}

TEST_F(GrowthPages, AMarkThatRisesWhileThePageIsHiddenIsGoneAfterwards)
{
    openUnanswered(Mount);
    const auto doubled = state(20000100, 20, 30, PointsWon);
    doubled->nCrit = 2;
    tell(doubled);
    EXPECT_TRUE(shown("CritObj"));
    const Ref<Node> page = shown<GrowthSystemData>()->node();
    // The time in which the mark would fade passes while the page is inactive.
    page->setActive(false);
    pass(1);
    page->setActive(true);
    EXPECT_FALSE(shown("CritObj"));
}

TEST_F(GrowthPages, TheBarRunsToItsEndBeforeItFillsAnew)
{
    openUnanswered(Mount);
    tell(20000100, 15, 30);
    const auto bar = shown<BlessingBar>();
    const auto width = [&] { return bar->mBar->localScale().x; };
    EXPECT_FLOAT_EQ(width(), 0.5f);
    // From 15/30 to 10/40 with a star between: the bar runs from 0.5 to 1, starts again at 0 and
    // ends at 0.25. Halfway through the time it is above 0.8, and after nine tenths below 0.2.
    tell(20000101, 10, 40, StarWon);
    pass(bar->fillSeconds * 0.5);
    EXPECT_GT(width(), 0.8f);
    pass(bar->fillSeconds * 0.4);
    EXPECT_LT(width(), 0.2f);
    pass(bar->fillSeconds * 2);
    EXPECT_FLOAT_EQ(width(), 0.25f);
    EXPECT_FALSE(bar->BarEffect->active());
    // The same star with fewer points. The bar drops to 4/40 at once, without time passing.
    tell(20000101, 4, 40, PointsWon);
    EXPECT_FLOAT_EQ(width(), 0.1f);
}

TEST_F(GrowthPages, AStarThatNeedsNoPointsIsLit)
{
    // Counts the stars of the bar that carry the sprite of a lit one.
    const auto lit = [] {
        return std::ranges::count(shown<BlessingBar>()->mStars.view(), "img_hsexx",
                                  [](const Ref<Sprite>& star) { return star->spriteName(); });
    };
    openUnanswered(Mount);
    // The fourth star of its grade: three are lit as won, and the fourth joins them when it needs
    // no points.
    tell(20000103, 0, 0);
    EXPECT_EQ(lit(), 4);
    tell(20000103, 0, 30);
    EXPECT_EQ(lit(), 3);
    const auto brief = make<funcsystem::funcsystem>();
    // Three values without the need. A missing need must not be read as a need of zero.
    brief->windowparam = {20000103, 0, 0};
    tell(brief);
    EXPECT_EQ(lit(), 3) << "without any word of points";
    openUnanswered(Step);
    tell(40100104, 0, 0);
    EXPECT_EQ(lit(), 4) << "a break-through comes first";
}

TEST_F(GrowthPages, TheVeryLastStarFlashesToo)
{
    openUnanswered(Mount);
    tell(20000307, 0, 170);
    tell(20000308, 0, 170, StarWon);
    EXPECT_TRUE(shown("FullLevelObj"));
    EXPECT_TRUE(until([] { return bool(shown("starup_effect")); }, 0.5));
}

TEST_F(GrowthPages, TheStarThatWasWonFlashesThoughTheNextNeedsNoPoints)
{
    openUnanswered(Mount);
    tell(20000102, 0, 30);
    tell(20000103, 0, 0, StarWon);
    ASSERT_TRUE(until([] { return bool(shown("starup_effect")); }, 0.5));
    // The third star was won, but the fourth is lit as well because it needs nothing. The flash
    // must sit on index 2, not on the last lit star.
    EXPECT_EQ(shown("starup_effect")->parent(), shown<BlessingBar>()->mStars[2]->node());
}

TEST_F(GrowthPages, PointsAloneMakeOnlyAStarOfTheStepFlash)
{
    for (const auto& [function, stage] : {std::pair(Array, 30000102), {Step, 40100102}}) {
        openUnanswered(function);
        tell(stage, 40, 50);
        tell(stage, 50, 50, PointsWon);
        // Both bars become full at 50/50 by points alone, and only the step may flash for it.
        EXPECT_EQ(until([] { return bool(shown("starup_effect")); }, 0.4), function == Step);
    }
}

TEST_F(GrowthPages, AGradeOfSixStarsShowsThemAllAndBreaksThroughAtTheLast)
{
    constexpr int32_t fifth = 41100104, sixth = 41100105;
    // Copies the fifth star into a sixth and links it behind, so the fifth is no longer the last
    // of its grade. At 70/70 it advances, and the sixth breaks through instead.
    const auto last = make<PlayerSystemDef>(sixth);
    *last = *DisplayGround::playerSystemDefDic.at(fifth);
    last->id = sixth;
    last->star = 5;
    DisplayGround::playerSystemDefDic.at(fifth)->next_id = sixth;
    DisplayGround::playerSystemDefDic.set(sixth, last);
    openUnanswered(Shield);
    tell(fifth, 70, 70);
    EXPECT_EQ(sandbox::Finger::allShown("bar/mStars").size(), 6);
    EXPECT_TRUE(shown("advance_btn"));
    tell(sixth, 70, 70);
    EXPECT_TRUE(shown("break_btn"));
    // A grade without the extra star goes back to five.
    tell(41100200, 0, 60);
    EXPECT_EQ(sandbox::Finger::allShown("bar/mStars").size(), 5);
}

TEST_F(GrowthPages, TheFashionsOpenWhereverTheirButtonIsBright)
{
    DisplayGround::playerSystemDefDic.at(20000100)->grade = 0;
    openUnanswered(Mount);
    tell(20000100, 0, 30);
    tap("UseButtonBG");
    EXPECT_TRUE(until([] { return bool(shown("fashionsurfacepanel")); }, 2));
}

TEST_F(GrowthPages, TheTopHasNoPointsWhereTheServerNamesNone)
{
    openUnanswered(Mount);
    const auto told = make<funcsystem::funcsystem>();
    // Only the stage is told, so there are no numbers to show. With a need of 170 told, the top
    // reads as full even though the points are 0.
    told->windowparam = {20000308};
    tell(told);
    EXPECT_EQ(read("mPoint"), "");
    tell(20000308, 0, 170);
    EXPECT_EQ(read("mPoint"), "170/170");
}

TEST_F(GrowthPages, ElixirsOpenWithTheGradeInTheirPlace)
{
    // The second place in this list is that of the mounts. It is empty, so any grade will do.
    setting("Zhizi_open", "||9|2");
    openUnanswered(Mount);
    tell(20000100, 0, 30);
    // The stage told is still of the first grade, so only the empty place in the setting can have
    // made the button bright.
    EXPECT_FALSE(shown<GrowthSystemData>()->ZZButtonBG->grey());
}

TEST_F(GrowthPages, TheButtonToASoulSaysWhatItIs)
{
    openUnanswered(Mount);
    const auto told = state(20000100, 0, 30);
    told->soulState = 1;
    tell(told);
    EXPECT_EQ(read("soul_tf/name_lbl"), "器魂");
}

TEST_F(GrowthPages, TheLastGradeGivesItsAwardOnceWithItsLastStar)
{
    constexpr int32_t shield = 411, thirdGrade = 41100300, starPill = 8121, stone = 8109;
    // Sends a request for stars to the sandbox server and returns how many stones it brought, as
    // the difference in the bag before and after.
    const auto stonesWon = [&] {
        const auto& own = session().role->state<sandbox::Belongings>();
        const int64_t before = own.count(stone);
        const auto request = make<C_S_ReqDirectUpOneStar>();
        request->nItemId = starPill;
        request->nUseNum = 9;
        Global::SendLuaMsg("HuDun", 110, request);
        frames();
        return own.count(stone) - before;
    };
    give(starPill, 20);
    for (const int32_t star : {0, 3}) {
        // Sets the stage directly, so that the last star is reached once from the start of the
        // grade and once from its fourth star. The second call then finds the top reached and must
        // bring nothing.
        session().role->state<sandbox::Growth>().of(shield).stage = thirdGrade + star;
        EXPECT_EQ(stonesWon(), 30) << star;
        EXPECT_EQ(stonesWon(), 0) << star;
    }
}
