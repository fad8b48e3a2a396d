/*
 * Drives the dungeon pages from outside: a test changes settings or table rows, opens a page,
 * plays the server with replyToWindow and then checks widgets, alerts, questions and requests.
 * Dungeons gathers the alerts and questions for its tests; Tower, Dream and Materials add a tell()
 * that builds the news for their page. Pages opened with openUnanswered know nothing until that
 * news comes, so several tests also act before it. frames() gives the pages time to react, and
 * pass(11) lets an unanswered request lapse.
 */
#include "dungeons/experience/dungeon_tabs.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "dungeons/layers/tower_panel_data.h"
#include "dungeons/materials/advance_dungeons.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"
#include "messages/JinJieProto.h"
#include "messages/JingYanFuBen.h"
#include "messages/copy.h"
#include "settings/functions/system_open_util.h"
#include "tables/copy_common_configDB.h"
#include "tables/jinjie_fb_configDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/guides.h"
#include "tests/kit/pages.h"
#include "tests/kit/power.h"
#include "ui/dialog/tip_param.h"
#include "ui/kit/show_rows.h"
#include "ui/windows/bq_window_mgr.h"

namespace {

using LogicLibrary::ExperiencePanelLogic;
using testing::ElementsAre;
using testing::HasSubstr;

struct Dungeons : Pages {
    // Both lists fill while a test runs, so they have to listen before a page is opened.
    const ValueList questions = hear(LocalMsgType::PUBCONFIRMWINDOWS);
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);

    static Lines kinds()
    {
        Lines names;
        for (const auto& tab :
             shownRows<PageTab>(shown<SelfExperiencePanelData>()->leftItemGrid_grid))
            names.push_back(tab->name_lbl->text());
        return names;
    }
    // Counts on a question being there. taken() has to empty the list, as LeadToWhatIsLacking
    // reads the first entry anew for each case.
    Text question() { return taken<Ref<TipParam>>(questions).at(0)->Text; }
    // No frame runs between the taps, as with an impatient player; the tests that use this want a
    // single request.
    static void tapTwice(std::string_view widget)
    {
        tap(widget);
        tap(widget);
        frames();
    }
};

TEST_F(Dungeons, AreListedAsTheOperatorWantsByTheirLevels)
{
    setting("FUBEN_TYPE_OPEN_CONTROL", "100;101;103|1000;1001");
    // The trial, function 1169, opens at level 30 and the two others at 20, so its tab comes last
    // although its kind stands first in the setting.
    for (const auto& [function, level] : {std::pair(1169, 30), {1170, 20}, {1004, 20}})
        row(JsonDB::system_openDBDict, function)._t_level_active = level;
    SystemOpenUtil::OpenPanel(1169);
    frames(10);
    EXPECT_THAT(kinds(), ElementsAre("通天塔", "秘境历练", "仙门试炼"));
    EXPECT_TRUE(shown("trialpanel"));
    // 1187 is the window as a whole and names no dungeon, so the page of the first tab, the tower,
    // is shown.
    SystemOpenUtil::OpenPanel(1187);
    frames(10);
    EXPECT_TRUE(shown("towerpanel"));
}

TEST_F(Dungeons, HaveATabAlsoWithoutAName)
{
    setting("FUBEN_TYPE_OPEN_CONTROL", "101;103|1000;1001");
    // Without a name the tab shows a blank instead of being left out of the list.
    row(JsonDB::copy_common_configDBDict, 1010001)._copy_name = "";
    SystemOpenUtil::OpenPanel(1187);
    frames(10);
    EXPECT_THAT(kinds(), testing::UnorderedElementsAre(" ", "秘境历练"));
}

TEST_F(Dungeons, TellFromWhichLevelTheFirstIsOpen)
{
    setting("FUBEN_TYPE_OPEN_CONTROL", "100;101|1000;1001");
    // 20 is the lowest of these levels, one above the hero's 19, and therefore the one that the
    // alert names.
    for (const auto& [function, level] : {std::pair(1169, 30), {1170, 20}, {1001, 40}})
        row(JsonDB::system_openDBDict, function)._t_level_active = level;
    tip("S_M_O_I_P_3", "可入");
    hero().mLevel = 19;
    openPanel("selfexperiencepanel");
    frames();
    EXPECT_THAT(texts(alerts), ElementsAre("20级可入"));
}

TEST_F(Dungeons, ShowAtOnceThatHeHasGainedTheRecommendedPower)
{
    for (const auto& [function, label] : {std::pair(1170, "towerpanel/suggest_lbl"),
                                          {1171, "palacepanel/suggest_lbl"},
                                          {1002, "jinjieitem/power_lbl"},
                                          {1001, "juqingitem/power_lbl"}}) {
        SystemOpenUtil::OpenPanel(function);
        // The label is filled some time after the page opens. An ASSERT is needed here, as the
        // code below uses the label without asking again whether it is shown.
        ASSERT_TRUE(until([&] { return shown(label) && !read(label).empty(); }, 2)) << label;
        const auto markup = [&] { return shown(label)->component<Label>()->text(); };
        reachPower(hero(), 0);
        const Text lacking = markup();
        reachPower(hero(), 1'000'000'000);
        // Only a difference between too little and enough power is wanted, not a certain text, so
        // one check serves four pages.
        EXPECT_NE(markup(), lacking) << label;
    }
}

TEST_F(Dungeons, OpenByTheNumbersOfAnOlderWindowToo)
{
    SystemOpenUtil::OpenPanel(1002);
    frames(10);
    EXPECT_TRUE(shown("jinjiepanel"));
    SystemOpenUtil::OpenPanel(1001);
    frames(10);
    EXPECT_TRUE(shown("juqingpanel"));
    EXPECT_TRUE(BqWindowMgr::Instance->isOpen("1187", "剧情副本"));
    // The tab is found by the name of the function. Where no tab has that name, the page still has
    // to open, inside selfexperiencepanel.
    row(JsonDB::system_openDBDict, 1001)._t_system_name = "往事";
    SystemOpenUtil::OpenPanel(1001);
    frames(10);
    EXPECT_TRUE(shown("selfexperiencepanel/juqingpanel")) << "no tab has this name";
}

TEST_F(Dungeons, AreNotListedByADamagedSetting)
{
    // One fault in each value: nothing at all, no |, three groups instead of two, and a group with
    // a single kind where two are the least. Each lists no dungeon and reports one error.
    for (const auto& [value, reason] : {std::pair("", "缺少"),
                                        {"100;101", "缺少|"},
                                        {"1;2|3;4|5;6", "用|分割"},
                                        {"100|1000;1001", "至少填两种"}}) {
        setting("FUBEN_TYPE_OPEN_CONTROL", value);
        EXPECT_TRUE(DungeonKind::listedAlone().empty());
        EXPECT_THAT(errors(), ElementsAre(HasSubstr(reason)));
    }
}

TEST_F(Dungeons, SumUpWhatASweepGivesHoweverWildTheNumbers)
{
    constexpr int32_t tower = ExperiencePanelLogic::tower, wild = INT32_MAX;
    // What a single floor gives; dividing by it turns a sum of awards into a number of floors.
    const auto daily = ExperiencePanelLogic::GetSweepAwardList(tower, 1, 0).entries[0].count;
    const auto sumOf = [&](int32_t ever, int32_t today) {
        const Rewards sum = ExperiencePanelLogic::GetSweepAwardList(tower, ever, today);
        return sum.entries.empty() ? 0 : sum.entries[0].count / daily;
    };
    EXPECT_EQ(sumOf(7, 4), 3);
    EXPECT_EQ(sumOf(5, 5), 0);
    // The difference of these two doesn't fit in 32 bits. It has to end at the 15 floors of the
    // tower, without overflowing on the way.
    EXPECT_EQ(sumOf(wild, -wild), 15);
    EXPECT_EQ(sumOf(wild, wild), 0);
    // The next floor is 14 + 1 = 15, but after 15 there is none, so 15 stays. The largest number
    // must not be raised either, as it would overflow.
    EXPECT_EQ(ExperiencePanelLogic::GetChallengeLayer(14, tower), 15);
    EXPECT_EQ(ExperiencePanelLogic::GetChallengeLayer(15, tower), 15);
    EXPECT_EQ(ExperiencePanelLogic::GetChallengeLayer(wild, tower), wild);
    EXPECT_FALSE(ExperiencePanelLogic::GetCommonCopyConfigDb(wild, 1));
    // Floors come in groups of three, and 5 belongs to 4, 5 and 6.
    EXPECT_THAT(ExperiencePanelLogic::GetPalaceItemLayer(5, tower).view(), ElementsAre(4, 5, 6));
}

struct Tower : Dungeons {
    // `ever` and `today` are the highest floors cleared at all and today. Without `sweeps` the
    // field isn't set, and the page must take the dungeon for one that can't be swept.
    void tell(int32_t ever, int32_t today, std::optional<int32_t> sweeps = {})
    {
        const auto brief = make<copy::S_C_Brief_Info>();
        brief->nCopyTypeID = ExperiencePanelLogic::tower;
        brief->nFinishMaxLayer = ever;
        brief->nDailyFinishMaxLayer = today;
        if (sweeps)
            brief->nSweepParam = *sweeps;
        replyToWindow(2000, 0, brief);
        frames();
    }
};

TEST_F(Tower, TellsWhyItCannotBeSwept)
{
    openUnanswered(1170);
    // One reason each: no sweeps in the reply, no floors between 10 and 10, and no sweep left for
    // today.
    for (const auto& [ever, today, sweeps, reason] :
         {std::tuple(10, 3, std::optional<int32_t>(), "该副本不能扫荡"),
          {10, 10, 1, "没有可以扫荡的层数"},
          {10, 3, 0, "今日扫荡次数已用完"}}) {
        tell(ever, today, sweeps);
        tap("sweep_btn");
        EXPECT_THAT(texts(alerts), ElementsAre(reason));
        alerts.clear();
        tap("challenge_btn");
        // The way up begins anew each day, so the next floor follows from `today`, not from
        // `ever`: 4, 11 and 4.
        EXPECT_EQ(sent<copy::C_S_Enter_Copy>("copy", 101)->nLayer, today + 1);
        pass(11);
    }
}

TEST_F(Tower, IsNotEnteredBeforeItsNextFloorIsKnown)
{
    openUnanswered(1170);
    tap("challenge_btn");
    frames();
    // Without news the page can't tell the floor, and a guess must not reach the server.
    EXPECT_THAT(sent(), ElementsAre());
    EXPECT_FALSE(shown("sweep_btn"));
}

TEST_F(Tower, HasItsFloorsAlsoWhereTheTableDoesNotCountThem)
{
    // After 5 floors the sixth comes next, and its row now counts no floors; three must be listed
    // all the same.
    row(JsonDB::copy_common_configDBDict, 1010006)._max_layer = 0;
    openUnanswered(1170);
    tell(5, 5);
    EXPECT_EQ(shownRows(shown<TowerPanelData>()->floor_grid).size(), 3);
}

TEST_F(Tower, SellsASweepForEachFloorAndAsksFirst)
{
    // Rates are in tenths, and a price after the semicolon is for one floor: 10 - 5 = 5 floors at
    // 100 cost 500, and 20 means a double sweep.
    row(JsonDB::copy_common_configDBDict, 1010010)._sweep_param = "15|20;100";
    openUnanswered(1170);
    tell(10, 5, 1);
    tap("sweep_btn");
    EXPECT_FALSE(shown("sweepBuyFirst_btn"));  // the first rate, 15, has no price
    EXPECT_EQ(read("sweepBuySecond_btn/cost_lbl"), "500");
    tap("sweepBuySecond_btn");
    frames();
    EXPECT_EQ(question(), "是否花费500钻石进行2倍扫荡？");
    // Nothing may be sent, and so nothing spent, before he has agreed.
    EXPECT_THAT(sent(), ElementsAre());
    tap("确定");
    frames();
    EXPECT_EQ(sent<copy::C_S_Sweep_Copy_Req>("copy", 102)->nScale, 20);

    pass(11);  // the answer is lost
    tap("sweep_btn");
    tap("sweepFree_btn");
    frames();
    EXPECT_EQ(sent<copy::C_S_Sweep_Copy_Req>("copy", 102)->nScale, 10);
}

TEST_F(Tower, OffersASweepForTheFloorsOfTodayAlone)
{
    openUnanswered(1170);
    tell(10, 5, 1);
    tap("sweep_btn");
    // The same news again leaves the offer open, since its 5 floors are still right.
    tell(10, 5, 1);
    EXPECT_TRUE(shown("pubsweeppanel"));
    // Now 10 floors could be swept instead of 5, so the open offer no longer holds.
    tell(10, 0, 1);  // a new day has begun
    EXPECT_FALSE(shown("pubsweeppanel"));
}

TEST_F(Dungeons, ThePalaceShowsItsGroupOfFloorsWhateverIsMissing)
{
    openUnanswered(1171);
    EXPECT_FALSE(shown("palacepanel/right_btn"));  // nothing is known yet
    const auto brief = make<copy::S_C_Brief_Info>();
    brief->nCopyTypeID = ExperiencePanelLogic::palace;
    brief->nFinishMaxLayer = 8;
    brief->nDailyFinishMaxLayer = 4;
    replyToWindow(2000, 0, brief);
    frames();
    // The page starts at the first floor of the group 4 to 6, hence no button to the left.
    EXPECT_EQ(read("floorValue_lbl"), "第4层");
    EXPECT_FALSE(shown("left_btn"));

    // Row 1020005 is floor 5, now missing, and 1020006 is floor 6, now with a parameter that can't
    // be read. The first costs the model, the second only an error, and he can go on past both.
    JsonDB::copy_common_configDBDict.remove(1020005);
    row(JsonDB::copy_common_configDBDict, 1020006)._other_param = "123456";
    tap("right_btn");
    EXPECT_FALSE(shown("modelTrans_spr"));
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("缺少id: 1020005")));
    tap("right_btn");
    EXPECT_TRUE(shown("modelTrans_spr"));
    EXPECT_THAT(errors(), ElementsAre(HasSubstr("id = 1020006")));
    EXPECT_FALSE(shown("right_btn"));
}

TEST_F(Dungeons, ThePalaceEndsWithItsLastFloor)
{
    openUnanswered(1171);
    const auto brief = make<copy::S_C_Brief_Info>();
    brief->nCopyTypeID = ExperiencePanelLogic::palace;
    brief->nFinishMaxLayer = brief->nDailyFinishMaxLayer = 5;
    replyToWindow(2000, 0, brief);
    frames();
    // Floor 6 is next, but the page starts at 4, the first of its group, so it takes two steps.
    tap("right_btn");
    tap("right_btn");
    EXPECT_EQ(read("floorValue_lbl"), "第6层");
    // After 9 the next floor is 10, which starts a new group. As the palace ends there, no button
    // leads on.
    brief->nFinishMaxLayer = brief->nDailyFinishMaxLayer = 9;
    replyToWindow(2000, 0, brief);
    frames();
    EXPECT_EQ(read("floorValue_lbl"), "第10层");
    EXPECT_FALSE(shown("right_btn"));
}

TEST_F(Dungeons, TheTrialGoesOnToTheNextFloor)
{
    openUnanswered(1169);
    for (const int32_t cleared : {0, 1, 11}) {
        const auto brief = make<copy::S_C_Brief_Info>();
        brief->nCopyTypeID = ExperiencePanelLogic::trial;
        // Today's number isn't set: the trial counts the floors cleared at all, unlike the tower.
        brief->nFinishMaxLayer = cleared;
        replyToWindow(2000, 0, brief);
        frames();
        EXPECT_EQ(read("award_lbl"), std::to_string(cleared + 1) + "层奖励");
        tapTwice("challengeBtn_btn");
        EXPECT_EQ(sent<copy::C_S_Enter_Copy>("copy", 101)->nLayer, cleared + 1);
        pass(11);
    }
    // Floor 11 is already cleared, so it shows its mark in place of the button.
    tap("trialfloor/11层");
    EXPECT_TRUE(shown("pass_go"));
    EXPECT_FALSE(shown("challengeBtn_btn"));
}

struct Dream : Dungeons {
    // The first number is the highest floor passed, the third the sweeps that are left. `boxes`
    // has one state for each ten floors: 1 is ready to be taken, 2 is taken.
    void tell(const List<int32_t>& numbers, const List<int32_t>& boxes)
    {
        const auto info = make<JingYanFuBen::Jyfb>();
        info->windowparam = numbers;
        info->mRecode = recordOf(boxes);
        replyToWindow(29, 1, info);
    }
    static Ref<JingYanFuBen::AwardRecode> recordOf(const List<int32_t>& boxes)
    {
        const auto record = make<JingYanFuBen::AwardRecode>();
        record->recode = boxes;
        return record;
    }
    // Answers the request for a sweep. Each rate comes with the VIP level that it needs, and all
    // share one amount of experience.
    void offer(std::initializer_list<std::pair<int32_t, float>> rates, double experience)
    {
        const auto offers = make<JingYanFuBen::listSaoDangInfo>();
        for (const auto& [vip, rate] : rates) {
            offers->listInfo.add(make<JingYanFuBen::SaoDang>());
            offers->listInfo.back()->nVip = vip;
            offers->listInfo.back()->nRate = rate;
            offers->listInfo.back()->nExp = experience;
        }
        replyToWindow(29, 4, offers);
    }
};

TEST_F(Dream, ShowsWhatItCanOfAWildReply)
{
    openUnanswered(1004);
    tell({12, 0, 1}, {1, 0});
    EXPECT_EQ(read("highestSectionLabel"), "历史最高：12层");
    // Too few numbers and no boxes, then numbers that are too large, unknown states and more boxes
    // than usual. None may break the page, and the floor is shown as 9999 at most.
    tell({12, 0}, {});
    tell({INT32_MAX, 0, INT32_MAX}, {7, -3, 2, 2, 2, 2, 2, 2, 2});
    EXPECT_EQ(read("highestSectionLabel"), "历史最高：9999层");
    offer({}, 0);
    EXPECT_FALSE(shown("pubsweeppanel"));
    // 1e300 is more than any 64-bit integer holds, so turning it into a whole number needs a
    // limit. For the NaN below nothing is checked but that the page survives it.
    offer({{0, 1}}, 1e300);
    EXPECT_TRUE(shown("pubsweeppanel"));
    offer({{0, 1}}, std::nan(""));
}

TEST_F(Dream, CallsASweepSoAlsoWhenNoneIsLeft)
{
    openUnanswered(1004);
    tell({23, 0, 0}, {});
    EXPECT_EQ(read("sweepName_lbl"), "扫荡");
}

TEST_F(Dream, OpensAtTheFloorsThatComeNext)
{
    openUnanswered(1004);
    // A page has ten floors. After 9 the tenth comes next, still on the first page; after 10 the
    // eleventh opens the second, which has a way back to the left.
    for (const auto& [passed, isFirstPage] : {std::pair(9, true), {10, false}}) {
        tell({passed, 0, 0}, {});
        EXPECT_EQ(!shown("left_btn"), isFirstPage) << passed;
    }
}

TEST_F(Dream, StaysAtThePageThatHeReadsWhenADayBeginsOrHisLevelRises)
{
    openUnanswered(1004);
    const auto page = [] {
        return Lines{shown("left_btn") ? "<" : "", shown("right_btn") ? ">" : ""};
    };
    tell({23, 23, 0}, {2, 2, 0, 0});
    EXPECT_THAT(page(), ElementsAre("<", ">"));
    tap("left_btn");
    tap("left_btn");
    EXPECT_THAT(page(), ElementsAre("", ">"));
    passMidnight();
    reachLevel(hero().mLevel + 1);
    reachLevel(hero().mLevel + 1);
    // The new day and the two levels have each asked for news. ASSERT, because the loop below
    // counts on three answers being due.
    ASSERT_EQ(requests("jyfb", 100).size(), 3);
    for (int answers = 0; answers < 3; ++answers) {
        tell({23, 0, 1}, {2, 2, 0, 0});
        EXPECT_THAT(page(), ElementsAre("", ">")) << answers;
    }
    // No request is left for this answer, so the page may move again, from the floors he was
    // reading.
    tell({23, 0, 1}, {2, 2, 0, 0});
    EXPECT_THAT(page(), ElementsAre("<", ">")) << "to his highest floor";
}

TEST_F(Dream, GivesABoxOnce)
{
    openUnanswered(1004);
    // The second box belongs to floor 20 and is the only one with state 1; 23 floors have been
    // passed, so he has reached it.
    tell({23, 0, 1}, {2, 1, 0, 0, 0, 0});
    tap("第20层");
    frames();
    tapTwice("receive_btn");
    EXPECT_THAT(sent(), ElementsAre("jyfb 500 20"));
    // The server answers with the states alone. The box is now 2, and the mark for a taken one
    // replaces the button.
    replyToWindow(29, 3, recordOf({2, 2, 0, 0, 0, 0}));
    EXPECT_FALSE(shown("receive_btn"));
    EXPECT_TRUE(shown("yilingqu_go"));
}

TEST_F(Dream, IsSweptAtTheBestRateOfHisVipLevel)
{
    hero().mVip = 2;
    openUnanswered(1004);
    tell({23, 0, 1}, {});
    tap("sweep_btn");
    frames();
    EXPECT_THAT(sent(), ElementsAre("jyfb 800 "));
    // At VIP level 2 he may have the rates for 0, 1 and 2, and the best of them, 1.5, is the free
    // one. The rate 2 needs level 3 and moves to the button for buying; there is none for a
    // second.
    offer({{0, 1}, {1, 1.2f}, {2, 1.5f}, {3, 2}}, 100);
    EXPECT_EQ(read("sweepFree_btn/scale_lbl"), "1.5倍扫荡");
    EXPECT_EQ(read("sweepBuyFirst_btn/scale_lbl"), "2倍扫荡");
    EXPECT_FALSE(shown("sweepBuySecond_btn"));
    tap("sweepFree_btn");
    frames();
    // After the sweep the page asks for fresh news, the same request that a new day causes.
    EXPECT_THAT(sent(), ElementsAre("jyfb 400 2", "jyfb 100 "));
}

TEST_F(Dream, OffersNoSweepToWhomHasGoneToAnotherPage)
{
    openUnanswered(1004);
    tell({23, 0, 1}, {});
    tap("sweep_btn");
    // He leaves while the request is under way, so the offer reaches a page that he no longer
    // sees. It must not open there, nor wait for his return.
    tap("selfexperiencepanel/通天塔");
    offer({{0, 1}}, 100);
    tap("selfexperiencepanel/秘境历练");
    frames();
    EXPECT_FALSE(shown("pubsweeppanel"));
}

struct Materials : Dungeons {
    // Each list has its entries in the order of the dungeons: the costs are 20 for the first and
    // 30 for the second, which tells the tests which one is chosen.
    void tell(const List<Text>& buttons, const List<int32_t>& kinds)
    {
        const auto panel = make<JinJieProto::Panel_info>();
        panel->mButton = buttons;
        panel->mTipWindId = kinds;
        panel->mConsume = {20, 30};
        panel->strLable = {"今日免费1次"};
        replyToWindow(31, 1, panel);
    }
};

TEST_F(Materials, EnterTheDungeonThatIsShownOnce)
{
    // The captions below use this word too: the page must take 出战 for an open challenge, as it
    // takes 挑战 in the other tests.
    tip("Challenge_tip", "出战");
    openUnanswered(1002);
    tell({"出战", "出战"}, {});
    EXPECT_EQ(read("TiaoZhan_Button/caption"), "出战");
    EXPECT_FALSE(shown("CostTip"));
    tap("御兽林");
    EXPECT_EQ(read("mNum"), "30");
    tapTwice("TiaoZhan_Button");
    EXPECT_THAT(sent(), ElementsAre("jinjiefb 200 2"));
    tell({"出战", "出战"}, {});  // the server refuses, and he still sees the dungeon that he wanted
    EXPECT_EQ(read("mNum"), "30");
    const auto entered = make<JinJieProto::CloseWindowFlag>();
    // 1 says that he has been let in, and only now does the page close; the tap alone leaves it
    // open.
    entered->mCloseFlag = 1;
    replyToWindow(31, 2, entered);
    frames();
    EXPECT_FALSE(shown("jinjiepanel"));
}

TEST_F(Materials, StayWhereHeHasScrolledWhenADayBegins)
{
    openUnanswered(1002);
    tell({"挑战", "挑战"}, {});
    const Ref<ScrollView> list = shown<JinJiePanelData>()->mListList;
    list->moveBy({0, 50});
    list->confine(true);
    const Vec3 place = list->node()->localPosition();
    // A new day makes the page ask for news. The answer to that must leave the list where it is.
    passMidnight();
    tell({"挑战", "挑战"}, {});
    frames(2);
    EXPECT_EQ(list->node()->localPosition(), place);
    tell({"挑战", "挑战"}, {});  // an answer for which the page hasn't asked
    frames(2);
    EXPECT_NE(list->node()->localPosition(), place);
}

TEST_F(Materials, KeepHisChoiceWhenTheNewsComeLate)
{
    openUnanswered(1002);
    tap("御兽林");
    frames();
    // The first dungeon is free, but he has already chosen the second.
    tell({"挑战", "挑战"}, {});
    EXPECT_EQ(read("mNum"), "30");
    tap("TiaoZhan_Button");
    frames();
    EXPECT_THAT(sent(), ElementsAre("jinjiefb 200 2"));
}

TEST_F(Materials, GuideABeginnerOnlyToAnOpenChallenge)
{
    // Keeps other answers away, so that tell() alone decides what the page knows.
    silenceServer();
    for (const char* button : {"再次挑战", "挑战"}) {
        const auto guide = beginGuide("100202|100203", 1002);
        pass(1);
        tell({button}, {3});
        pass(5);
        // The guide must go on exactly where there is a button to point at, whichever caption the
        // server sent.
        EXPECT_EQ(guide->isGuiding, bool(shown("TiaoZhan_Button"))) << button;
        SystemOpenUtil::ClosePanel(0);
        frames();
    }
}

TEST_F(Materials, LeadToWhatIsLacking)
{
    openUnanswered(1002);
    // Each kind leads to its own question. The 20 diamonds of kind 3 are the first entry of
    // mConsume in tell().
    for (const auto& [kind, words] : {std::pair(1, "成为黄金VIP后"),
                                      {2, "充值后"},
                                      {3, "花费20钻石"},
                                      {4, "成为白银VIP后"},
                                      {5, "成为钻石VIP后"}}) {
        tell({"再次挑战"}, {kind});
        tap("ChongZhi_Panel");
        frames();
        EXPECT_THAT(question(), HasSubstr(words));
        // Declining ends the question without a request, as the check after the loop wants.
        tap("取消");
        frames();
    }
    EXPECT_THAT(sent(), ElementsAre());
    // A kind that the page doesn't know must not lead to a request.
    tell({"再次挑战"}, {9});
    tap("ChongZhi_Panel");
    frames();
    EXPECT_THAT(sent(), ElementsAre());
}

}
