/*
 * Plays the storyline windows against the sandbox server: the chapter map with its sections and
 * star chests, the jade pieces, meals, the letter and the story copies. A test usually sets the
 * role's state on the server, opens a window, taps, and compares the texts shown with the requests
 * sent. Reading requests takes them out of the record, so a later count covers only what came
 * since. After silenceServer() no answers come, and the test speaks for the server through
 * replyToWindow() where it needs one. That call has to follow the opening of a window that needs
 * data from the server.
 */
#include "dungeons/story_copies/story_copies_panel.h"
#include "messages/AchieveSystem.h"
#include "messages/Misc.h"
#include "messages/TaskInfoSpace.h"
#include "sandbox/dungeons/story_copies/story_copy_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tasks/story/story_server.h"
#include "sandbox/tasks/story/storyline_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/checkpoints_copyDB.h"
#include "tables/meal_configDB.h"
#include "tasks/list/mini_task_controller_data.h"
#include "tasks/storyline/chapters/storyline_panel.h"
#include "tasks/storyline/storyline_debris_panel_data.h"
#include "tasks/storyline/storyline_manager.h"
#include "tasks/storyline/storyline_proxy.h"
#include "tasks/storyline/storyline_strength_panel.h"
#include "tests/kit/guides.h"
#include "tests/kit/playing.h"
#include "ui/dialog/tip_param.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using namespace copy_checkpoint;
using sandbox::Finger::allShown;

namespace {

// Fixture for a hero whose next section is 1005. Section numbers are the chapter times 1000 plus
// the place in it.
struct Storyline : Playing {
    Storyline() { pass(1); }

    // A reference into the role that the server holds, so writing to it changes what the server
    // answers. Set it before openMap(), which has the client load its progress anew.
    auto& progress() const { return session().role->state<sandbox::StorylineServer::Progress>(); }
    // With a section such as 2001 the map opens at that section's chapter; without one it chooses
    // the chapter itself.
    Ref<StorylinePanel> openMap(const Value& section = {})
    {
        StorylineManager::current()->Init();
        frames();
        // Drops what was sent so far, so that a test finds the requests of the map itself.
        requests();
        const auto map = open<StorylinePanel>("storylinepanel", section);
        // The sections move into place first.
        pass(3);
        return map;
    }
    // Opens a section of chapter 1 by its place in it: 5 stands for section 1005.
    void openSection(int32_t number)
    {
        openMap();
        openPanel("storylinsectiondetailpanel", StorylineManager::GetStorylineInfo(1, number));
        requests();
    }
    // Returns the chapters in the order asked and removes these requests from the record. A 0 asks
    // for the hero's own chapter.
    std::vector<int32_t> chaptersAsked()
    {
        std::vector<int32_t> chapters;
        for (const sandbox::Request& request : requests("copy_checkpoint", 100))
            chapters.push_back(request.message<C_S_Get_Chapter_Info>()->chapter);
        return chapters;
    }
};

TEST_F(Storyline, CountsFreeBoughtAndEatenChallengesAndHasOnePrice)
{
    progress().spent = 7;
    progress().bought = 1;
    progress().fromMeals = 5;
    replace("Global", "GetPrivilegeValue", 7600);
    openSection(5);
    // Ten free challenges a day, 1 bought and 5 from meals, less 7 spent, leave 9.
    EXPECT_EQ(read("leftChallengeTimes_label"), "9");
    // Section 1005 is still ahead of him, so there is nothing to sweep yet.
    EXPECT_FALSE(shown("sweep_btn"));
    tap("storylinsectiondetailpanel(Clone)/more_btn");
    EXPECT_EQ(read("tips1"), "花费16钻石购买1次挑战？");
    EXPECT_EQ(read("tips2"), "今日还可购买1次");
    EXPECT_EQ(read("tips3"), "成为白银VIP后，还可购买2次");
    tap("buy_btn");
    frames();
    // The purchase adds one to the 9 and uses up the last one allowed today.
    EXPECT_EQ(read("challengeTimesLeft_label"), "10");
    EXPECT_EQ(read("tips2"), "今日还可购买0次");
    tap("buy_btn");
    EXPECT_EQ(requests("copy_checkpoint", 102).size(), 1);
}

TEST_F(Storyline, MarksTheNextSectionAndKeepsThoseBehindItShut)
{
    const Ref<StorylinePanel> map = openMap();
    const auto sections = map->node()->allBelow<SectionItem>();
    ASSERT_EQ(sections.size(), 9);
    for (const Ref<SectionItem>& section : sections) {
        SCOPED_TRACE(section->GetSection());
        // The button marks the one section that is next; those already passed don't carry it
        // either.
        EXPECT_EQ(section->chanllengeBtn->node()->active(), section->GetSection() == 1005);
        // Shut sections are recognised by the material on their picture.
        EXPECT_EQ(bool(section->normalSection_tex->material()), section->GetSection() > 1005);
        // Called directly, because most sections show no button to tap. A shut section must
        // therefore refuse by itself.
        section->OnClickChallenge();
        EXPECT_EQ(UIManager::IsPanelDisplay("storylinsectiondetailpanel"),
                  section->GetSection() <= 1005);
        // Otherwise the window of an open section would still be there when a shut one is checked.
        UIManager::Close("storylinsectiondetailpanel");
    }
    EXPECT_EQ(sections[3]->allStarsList[0]->spriteName(), "star");
    EXPECT_EQ(sections[3]->allStarsList[1]->spriteName(), "star_empty");
}

TEST_F(Storyline, GoesOnBehindASectionThatIsGone)
{
    // 1004 is followed by 1005. After 1999, which isn't in the table, the next existing section is
    // 2001. Nothing comes after 9999, so the last section, 3009, is taken.
    for (const auto& [passed, ahead] : {std::pair(1004, 1005), {1999, 2001}, {9999, 3009}}) {
        const auto progress = make<S_C_Chapter_Info>();
        progress->chapter = 1;
        progress->passMaxCopyId = passed;
        StorylineManager::current()->OnStoryChapterInfoUpdate(progress);
        EXPECT_EQ(StorylineManager::sectionAhead()->_id, ahead) << passed;
    }
}

TEST_F(Storyline, GoesToTheFurthestSectionUnlessADayBeginsWhileHeReads)
{
    const Ref<ScrollBar> bar = openMap()->scrollBar;
    const float furthest = bar->value();
    ASSERT_GT(furthest, 0);
    // Scrolls away from the furthest section, as a reader would. The new day must leave the bar
    // there, while asking for the own chapter brings it back.
    bar->setValue(0);
    passMidnight();
    EXPECT_EQ(bar->value(), 0);
    StorylineProxy::RequestChapterInfo(0);
    pass(1);
    EXPECT_NEAR(bar->value(), furthest, 1e-4);
}

TEST_F(Storyline, GivesChaptersOfAnyLengthOneBoss)
{
    // Leaves chapter 2 with five sections, 2001 to 2004 and 2009: four banners and a boss. This
    // comes before the map is opened, so that it is built from the shortened table.
    for (const int32_t key : {2005, 2006, 2007, 2008})
        JsonDB::checkpoints_copyDBDict.remove(key);
    const Ref<StorylinePanel> map = openMap(2001);
    // Starting in chapter 2, the arrows lead to chapters 1, 2 and 3. The full chapters have nine
    // sections, which makes eight banners beside the boss.
    for (const auto& [turn, banners, boss] : {std::tuple("leftArrow_btn", 8, "赤目狼王"),
                                              {"rightArrow_btn", 4, "黑风寨主"},
                                              {"rightArrow_btn", 8, "镇谷石傀"}}) {
        tap(turn);
        pass(3);
        EXPECT_EQ(allShown("Items_grid/normalSection_tex").size(), banners);
        EXPECT_EQ(allShown("modelName_label").size(), 1);
        EXPECT_EQ(read("EndItem_grid/modelName_label"), boss);
    }
    // Chapter 3 is the last.
    EXPECT_FALSE(shown("rightArrow_btn"));
}

TEST_F(Storyline, AChapterWithoutABossEndsWithItsBannerInPlace)
{
    // Takes away the section that holds the boss of chapter 2, so an ordinary banner has to fill
    // the place at the end.
    JsonDB::checkpoints_copyDBDict.remove(2009);
    openMap(1001);
    tap("rightArrow_btn");
    pass(3);
    ASSERT_TRUE(shown("EndItem_grid/normalSection_tex"));
    // The banner must sit at the origin of its cell, without an offset from elsewhere.
    EXPECT_EQ(shown("EndItem_grid")->child(0)->localPosition(), Vec3());
}

TEST_F(Storyline, LeadsFromChestToChestAndThenToTheOwnChapter)
{
    // Nine stars each in chapters 1 and 2 fill a chest there. The single star in 3001 makes
    // chapter 3 his own without filling one.
    progress().stars = {{1001, 3}, {1002, 3}, {1003, 3}, {2001, 3},
                        {2002, 3}, {2003, 3}, {3001, 1}};
    openMap();
    EXPECT_TRUE(shown("rightArrow_redPoint"));
    for (const int32_t chapter : {1, 2}) {
        tap("img_cglb");
        frames();
        tap("btnGet");
        pass(1);
        const auto claim = sent<C_S_Get_Star_Award>("copy_checkpoint", 104);
        EXPECT_EQ(std::pair(claim->chapter, claim->index), std::pair(chapter, 1));
    }
    // The map opens at the first chest, moves to the second once the first is claimed, and then
    // asks for the own chapter with 0.
    EXPECT_EQ(chaptersAsked(), (std::vector{1, 2, 0}));
    // One star of 27: nine sections with three stars each.
    EXPECT_EQ(read("chapterRewardTitle_label"), "1/27");
}

TEST_F(Storyline, TheGuideThatLedToTheMapEndsWithItWhereItPointsAtNothing)
{
    // The guide opens the map here, not openMap(), so the manager has to be initialised first.
    StorylineManager::current()->Init();
    frames();
    for (const auto& [steps, readFor] :
         {std::pair("127|130001", 0.1),  // he closes the map while its sections still move
          {"127|130009", 5.}}) {         // this guide leads to a section that is shut
        const auto guide = beginGuide(steps, FunctionId::storyline);
        ASSERT_TRUE(until([] { return bool(shown<StorylinePanel>()); }));
        pass(readFor);
        // Still guiding before the map is closed, so it must be the closing that ends the guide.
        EXPECT_TRUE(guide->isGuiding);
        shown<StorylinePanel>()->OnClickClose();
        frames();
        EXPECT_FALSE(guide->isGuiding) << steps;
    }
}

TEST_F(Storyline, MovesNoGuideOnThatWaitsElsewhere)
{
    constexpr int32_t forge = 107501, inlay = 140001;
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    // Puts the guide at a step whose button lies outside the storyline windows. Whatever these do
    // afterwards must leave guideStep alone.
    const auto waitAtTheForge = [&] {
        guide->AddGuideAllBtnDic(forge, MiniTaskControllerData::Instance->node(), {}, false);
        guide->isGuiding = true;
        guide->guideStep = forge;
    };
    waitAtTheForge();
    openSection(2);
    frames();
    EXPECT_EQ(guide->guideStep, forge) << "a section";
    UIManager::CloseAll();
    // Clears the made-up guide before a real one begins.
    guide->ClearEndGuide();

    beginGuide("127|140001", FunctionId::debris);
    ASSERT_TRUE(until([&] { return guide->guideStep == inlay; }));
    // Runs what a tap on the step's button would. The guide is then moved elsewhere at once,
    // before the jade window has finished, so that its late end meets a guide that isn't its own.
    guide->allBtnDic.at(inlay)->clickFunc();
    waitAtTheForge();
    pass(1.5);
    EXPECT_FALSE(shown<StorylineDebrisPanelData>());
    EXPECT_EQ(guide->guideStep, forge) << "the jade";
}

TEST_F(Storyline, ItsButtonShowsNothingOfTheLastHero)
{
    // Nothing but the messages sent below may fill the button.
    silenceServer();
    const Ref<MiniTaskControllerData> button = MiniTaskControllerData::Instance;
    const auto goals = make<AchieveSystem::S_C_Achievepreview>();
    goals->List.add(make<AchieveSystem::achievePageInfo>());
    goals->List[0]->pageid = 7;
    const auto tellGoals = [&] {
        MsgDispatch::SendMsg("TargetPanelLogic_TotalPage_Data", goals, true);
    };
    tellGoals();
    // The text that these goals produce, kept for comparison after the change of hero.
    const Text page = button->achieveTitle->text();
    MsgDispatch::SendMsg("STORYLINE_BUY_CHALLENG_TIMES_UPDATE_PANEL", {}, true);
    ASSERT_NE(button->achieveDesc->text(), "");

    // Tells of a newly loaded character, at which the last hero's text must go.
    MsgDispatch::SendMsg(Id::cNotifyCharacterLoad, client->mMainCharacter, true);
    EXPECT_EQ(button->achieveDesc->text(), "");
    // The same goals are told again. A button that skipped them as already known would keep this
    // text.
    button->achieveTitle->setText("of the last hero");
    tellGoals();
    EXPECT_EQ(button->achieveTitle->text(), page);
}

TEST_F(Storyline, AsksBeforeItUsesTicketsUntilTheBoxIsTicked)
{
    // The free challenges are used up, so a sweep has to be paid with tickets.
    progress().spent = 10;
    give(StorylineManager::ticketItem, 20);
    openSection(2);
    silenceServer();
    const ValueList questions = hear(LocalMsgType::PUBCONFIRMWINDOWS);
    // This tick is left from another character's dialog.
    StorylineManager::dontTipsThisTime = true;
    // He is asked in both rounds: in the first despite the old tick, in the second because the box
    // is ticked only during that question.
    for (const bool ticks : {false, true}) {
        tap("sweepFiveTimes_btn");
        frames();
        // Nothing may be sent before he confirms.
        EXPECT_TRUE(requests("copy_checkpoint", 103).empty());
        const auto asked = taken<Ref<TipParam>>(questions);
        ASSERT_EQ(asked.size(), 1);
        // Does what ticking the box in the dialog does.
        if (ticks)
            asked[0]->GCallBack(true);
        tap("确定");
        frames();
        const auto sweep = sent<C_S_Sweep>("copy_checkpoint", 103);
        EXPECT_EQ(std::pair(sweep->copyId, sweep->num), std::pair(1002, 5));
        // Long enough that the unanswered sweep no longer blocks the next press.
        pass(11);  // no answer comes
    }
    // After the tick a sweep goes out without a question.
    for (int press = 0; press < 2; ++press)
        tap("sweep_btn");
    frames();
    EXPECT_TRUE(questions.empty());
    EXPECT_EQ(sent<C_S_Sweep>("copy_checkpoint", 103)->num, 1);
}

TEST_F(Storyline, ASweepUsesTicketsOnlyWhereNoChallengeIsLeft)
{
    constexpr int32_t section = 1001, challengesADay = 10;
    const auto& own = session().role->state<sandbox::Belongings>();
    const int64_t tickets = own.count(StorylineManager::ticketItem);
    // Leaves two challenges. The first sweep of five spends just these two and no ticket; the
    // second finds none left and takes five tickets.
    progress().spent = challengesADay - 2;
    for (const int32_t used : {0, 5}) {
        StorylineProxy::RequestSweepChapter(section, 5);
        frames();
        EXPECT_EQ(progress().spent, challengesADay);
        // Counted from the start, so `used` is the total after each sweep.
        EXPECT_EQ(tickets - own.count(StorylineManager::ticketItem), used);
    }
}

TEST_F(Storyline, AMealShowsTheDishesOfTheHerosLevel)
{
    // Rewrites the award in row 2 of the table and then serves meal 2, which makes the panel read
    // that row.
    const auto serve = [&](const Text& award) {
        row(JsonDB::meal_configDBDict, 2)._award = award;
        const auto meal = make<Misc::Msg_S_C_Send_Meal>();
        meal->index = 2;
        meal->state = 1;
        replyToWindow(2009, 10, meal);
    };
    const auto panel = open<StorylineStrengthPanel>("storylinestrengthpanel");
    // Dishes are separated by |, and choices by level within a dish by #, each with its range
    // before the *. The first text gives two dishes: the choice for his level and 1170. A text
    // without a single complete dish gives none and no complaint. Where a broken entry stands
    // beside a good one, the good one is shown and one error is logged.
    for (const auto& [award, dishes, complaints] :
         {std::tuple("1-299*4001;5;1#300-999*4002;2;1|1170;1;1", 2, 0),
          {"1-9*4001;5;1#10-999*4002;2;1", 1, 0},
          {"4001;5", 0, 0},
          {"4001;5;1|4002", 1, 1},
          {"1-999#1-999*4002;2;1", 1, 1}}) {
        SCOPED_TRACE(award);
        serve(award);
        EXPECT_EQ(panel->itemGrid->cells().size(), dishes);
        EXPECT_EQ(errors().size(), complaints);
    }
}

TEST_F(Storyline, AServedMealIsEatenRightAfterTheLast)
{
    openPanel("storylinestrengthpanel");
    silenceServer();
    for (const int32_t served : {1, 2}) {
        const auto meal = make<Misc::Msg_S_C_Send_Meal>();
        meal->index = served;
        meal->state = 1;
        replyToWindow(2009, 10, meal);
        // Only half a second lies between serving and eating, so the button must not stay blocked
        // from the meal before.
        pass(0.5);
        requests();
        tap("btnGet");
        frames();
        EXPECT_EQ(requests("misc", 107).size(), 1) << served;
    }
}

TEST_F(Storyline, TheJadeHoldsAutomaticTaskingOnlyWhileItIsOpen)
{
    // With pieces 1 and 2 inlaid, the third is the one that the button inlays, hence key 3 below.
    session().role->state<sandbox::StoryServer::Story>().piecesInlaid = {1, 2};
    DisplayMap::setIsAutoTask(true);
    SystemOpenUtil::OpenPanel(9527023);
    frames(10);
    // The window suspends automatic tasking while it is open and gives it back on closing.
    EXPECT_FALSE(DisplayMap::IsAutoTask());
    tap("gobtn_btn");
    frames();
    const auto inlay = sent<TaskInfoSpace::msg_c_s_task_systemOpen_inlay>("task", 112);
    EXPECT_EQ(std::pair(inlay->systemType, inlay->key), std::pair(1, 3));
    EXPECT_EQ(allShown("gobtn_btn").size(), 1);
    EXPECT_TRUE(shown("piece3"));
    EXPECT_FALSE(shown("piece4"));
    UIManager::CloseAll();
    frames();
    EXPECT_TRUE(DisplayMap::IsAutoTask());
}

TEST_F(Storyline, APieceThatIsStillLooseCanBeInlaidAgain)
{
    session().role->state<sandbox::StoryServer::Story>().piecesInlaid = {1, 2};
    SystemOpenUtil::OpenPanel(FunctionId::debris);
    frames(10);
    silenceServer();
    // The answer says that piece 3 is still merely found, as if the inlay hadn't worked. The
    // button must then send the request a second time.
    const auto progress = make<TaskInfoSpace::msg_s_c_task_systemOpen_info>();
    progress->systemType = 1;
    progress->stateList.add(make<TaskInfoSpace::SystemOpenTaskState>());
    progress->stateList[0]->key = 3;
    progress->stateList[0]->state = debrisItemData::Found;
    for (const char* time : {"first", "again"}) {
        tap("gobtn_btn");
        frames();
        EXPECT_EQ(requests("task", 112).size(), 1) << time;
        replyToWindow(1002, 22, progress);
        pass(0.5);
    }
}

TEST_F(Storyline, TheLetterIsReportedReadOnceByTapsOrByTime)
{
    setting("LETTER_CLOSE_TIME", "0");
    const Ref<Node> letter = openPanel("letterpanel");
    // The window is checked before each tap, so two taps must not be enough to close it.
    for (int32_t taps = 0; taps < 3; ++taps) {
        EXPECT_TRUE(UIManager::IsPanelDisplay("letterpanel"));
        tap(letter->find("shield"));
    }
    frames();
    // One report for three taps.
    EXPECT_EQ(requests("task", 110).size(), 1);

    openPanel("letterpanel");
    pass(6.3);  // sealed for 1 s, 0.8 s to unfold, 5 s to read
    EXPECT_TRUE(shown("text_lbl"));
    // It closes by itself after 1 + 0.8 + 5 = 6.8 s: still open at 6.3 s, gone at 7.3 s.
    pass(1);
    EXPECT_FALSE(UIManager::IsPanelDisplay("letterpanel"));
    EXPECT_EQ(requests("task", 110).size(), 1);

    openPanel("letterpanel");
    // Being closed from outside counts as read too, and is likewise reported once.
    UIManager::CloseAll();
    frames();
    EXPECT_EQ(requests("task", 110).size(), 1);
}

TEST_F(Storyline, ACopyOffersNothingBeforeItsOwnEntriesAreKnown)
{
    auto& copies = session().role->state<sandbox::StoryCopyServer::Copies>();
    // A best time makes the copies fit for sweeping, so that only the unknown entries can hold
    // back the free sweep.
    for (int32_t id = 1; id <= 6; ++id)
        copies[id] = {.bestSeconds = 9};
    openPanel("juqingpanel");
    frames(15);
    // From here the entries of the copy tapped next never arrive.
    silenceServer();
    tap("石傀苏醒");
    frames();
    tap("sweepButton_btn");
    frames();
    EXPECT_FALSE(shown("sweepFree_btn"));
}

TEST_F(Storyline, TheCopyThatHeChoseStaysChosenWhenTheListComesLate)
{
    constexpr int32_t golems = 4;
    // The list is still on its way when he taps after 15 frames. Its arrival must not move the
    // mark to another copy.
    server->latency = 1;
    openPanel("juqingpanel");
    frames(15);
    tap("石傀苏醒");
    pass(3);
    EXPECT_EQ(shown("selectrd_tf")->above<JuQingItemData>()->ID, golems);
    EXPECT_NE(read("restCount_lbl"), "");
}

TEST_F(Storyline, CopiesAreSweptOnBoughtEntriesOnlyByAVip)
{
    auto& copies = session().role->state<sandbox::StoryCopyServer::Copies>();
    // Two entries are already used in each copy, so a further one has to be bought.
    for (int32_t id = 1; id <= 6; ++id)
        copies[id] = {.bestSeconds = 9, .entries = 2};
    const ValueList questions = hear(LocalMsgType::PUBCONFIRMWINDOWS);
    openPanel("juqingpanel");
    frames(15);
    // The window starts with copy 6 and asks for its details by itself.
    EXPECT_EQ(sent<StoryCopy::Msg_C2S_GetCopyDetailInfo>("story_copy", 101)->copyId, 6);
    EXPECT_EQ(read("enterCost_lbl"), "20");
    tap("石傀苏醒");
    frames();
    tap("sweepButton_btn");
    frames();
    // Without VIP he is told what buying requires, and no purchase is offered.
    EXPECT_THAT(taken<Ref<TipParam>>(questions).at(0)->Text, testing::HasSubstr("才能购买"));
    tap("取消");

    // Set on the client's hero, whose window decides which sweeps to show: the first VIP level
    // gets the first offer but not the second.
    hero().mVip = 1;
    tap("sweepButton_btn");
    EXPECT_EQ(read("sweepBuyFirst_btn/scale_lbl"), "1.5倍扫荡");
    EXPECT_FALSE(shown("sweepBuySecond_btn"));
    tap("sweepBuyFirst_btn");
    frames();
    EXPECT_EQ(taken<Ref<TipParam>>(questions).at(0)->Text, "是否花费35钻石购买次数并扫荡？");
    tap("确定");
    frames(10);
    EXPECT_EQ(sent<StoryCopy::Msg_C2S_SweepCopy>("story_copy", 106)->copyId, 4);
    // The bought sweep counts as an entry: 2 becomes 3.
    EXPECT_EQ(copies[4].entries, 3);
}

}
