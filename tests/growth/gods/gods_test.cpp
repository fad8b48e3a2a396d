/*
 * Plays the pages of the gods, the slots from which a player turns into one, and the form he then
 * has. Most tests open a page with the server awake, so that it fills with real data, and silence
 * it afterwards to choose the answers themselves. What the pages show rests on the shared logic
 * model, which takes in the answers, and on tables and tips that a test may change before it makes
 * a page draw them. Window 1022 gets the answers: talk 1 lists the gods, 2 reports a deed done to
 * one of them, and 3 reports the slots.
 */
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "growth/gods/god_body_effect_tips_view.h"
#include "growth/gods/gods_battle_panels.h"
#include "growth/gods/gods_main_panel.h"
#include "growth/gods/gods_system_panel_logic.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "messages/GodsSystem.h"
#include "protocol/records/character.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/world/map_server.h"
#include "tables/GodsSystemDB.h"
#include "tables/GodsSystem_levelDB.h"
#include "tables/skilldefDB.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using Logic = LogicLibrary::GodsSystemPanelLogic;
using testing::ElementsAre;

namespace {

struct GodsOfThePlayer : Playing {
    // With the defaults this is a won god at the very beginning: no star, first phase, level 0.
    // Steps count from 0, so step 1 is the second phase.
    static Logic::God god(int32_t id, int32_t star = 0, int32_t step = 0, int32_t level = 0)
    {
        const auto told = make<GodsSystem::GodsData>();
        told->nId = id;
        told->nState = 1;
        told->nStar = star;
        told->nStep = step;
        told->nLevel = level;
        return told;
    }
    // Passes the god as he is after the deed, not the difference.
    void tellHandled(int32_t deed, const Logic::God& changed) const
    {
        const auto result = make<GodsSystem::S_C_GodsHandle>();
        result->nType = deed;
        result->singleData = changed;
        replyToWindow(1022, 2, result);
    }
    // Puts the god into slot 1 on the server directly and then asks for the form as the client
    // would. This works only while the slot is ready, so a second call may leave the player as he
    // is.
    void become()
    {
        session().role->state<sandbox::Gods>().slots[1].god = 1;
        const auto request = make<GodsSystem::C_S_ReqTransform>();
        request->nPosId = 1;
        Global::SendLuaMsg("GodsSystem", 103, request);
        pass(1);
    }
    const Ref<Logic> logic = ModelManager::Get<Logic>();
};

}

TEST_F(GodsOfThePlayer, RisesOnlyWithStarsAndBreaksAtTheEndOfAPhase)
{
    EXPECT_TRUE(Logic::GetUpPhaseBtnRpState(god(1)));
    // Level 5 is the end of a phase: no further rise, and without a star no break either. With one
    // star, the same god can break through to the next phase.
    EXPECT_FALSE(Logic::GetUpPhaseBtnRpState(god(1, 0, 0, 5)));
    EXPECT_TRUE(Logic::GetBreakBtnRpState(god(1, 1, 0, 5)));
    // The second phase asks for a god with one star.
    EXPECT_FALSE(Logic::GetUpPhaseBtnRpState(god(1, 0, 1, 0)));
    EXPECT_TRUE(Logic::IsMaxPhase(god(1, 5, 2, 5)));
    EXPECT_TRUE(Logic::IsMaxStar(god(1, 5)));
}

TEST_F(GodsOfThePlayer, LendTheirSkillToTheFirstButtonAsLongAsHeIsOneOfThem)
{
    constexpr int32_t skill = 7001;
    // Reads the button anew at each call, since its skill changes with the form.
    const auto first = [] { return RotaryContrillers::_instance->ButtonTrans[0]->ButtonID; };
    const int32_t ofHisJob = first();
    become();
    EXPECT_EQ(first(), skill);
    // Ends the form early on the server, without waiting for its full time.
    session().role->state<sandbox::Gods>().formLeft = 0;
    pass(1);
    EXPECT_EQ(first(), ofHisJob);
    // The skill is lent and not learnt, so nothing of it may stay with the role.
    EXPECT_FALSE(session().role->state<sandbox::Skills>().learnt(skill));
}

TEST_F(GodsOfThePlayer, AreListedOnceTheServerHasToldWhoIsWon)
{
    silenceServer();
    const auto panel = open<GodsSystemMainPanelView>("godssystemmainpanel");
    frames();
    // The page doesn't guess from its tables: before the list has come, there are no cells.
    EXPECT_FALSE(shown("godcell"));
    const auto list = make<GodsSystem::S_C_OpenGodsPanel>();
    list->godsList.add(god(2));
    // Puts code 2 with the value 200 before code 1 with 100, so the order on the page can't simply
    // be that of the message.
    for (const int32_t code : {2, 1}) {
        list->godsList[0]->attr.add(make<GodsSystem::KeyVal>());
        list->godsList[0]->attr.back()->nKey = code;
        list->godsList[0]->attr.back()->nVal = 100 * code;
    }
    replyToWindow(1022, 1, list);
    tap("godcell/澜君");
    std::vector<Text> attributes;
    for (const auto& row : shownRows<AttributeRow>(panel->attr_grid))
        attributes.push_back(read(row->value_lbl->node()));
    // The attributes stand in the order of their table, not of the message.
    EXPECT_THAT(attributes, ElementsAre("100", "200"));
    EXPECT_EQ(read(panel->activeBtn_lbl->node()), "升星");
}

TEST_F(GodsOfThePlayer, ThePageBeginsWithTheFirstOfTheNewOrder)
{
    for (const int32_t id : {3, 1, 2})  // the order in which an earlier visit has left the gods
        logic->allGodsDataList.set(id, god(id));
    silenceServer();
    const auto list = make<GodsSystem::S_C_OpenGodsPanel>();
    const auto panel = open<GodsSystemMainPanelView>("godssystemmainpanel");
    const Text before = read(panel->name_lbl->node());
    // This answer names no gods, yet it puts the known ones into a new order. The page follows to
    // the new first one, as the player has chosen nobody so far.
    replyToWindow(1022, 1, list);
    // Has to be read after the answer, which is what changes the order.
    const int32_t first = logic->allGodsDataList.keys()[0];
    EXPECT_EQ(read(panel->name_lbl->node()), Logic::GetGodsSystemDB(first)->_name);
    EXPECT_NE(read(panel->name_lbl->node()), before);

    tap("godcell/" + before);
    // The same answer again, but now with a god chosen by hand, whom it must not replace.
    replyToWindow(1022, 1, list);
    EXPECT_EQ(read(panel->name_lbl->node()), before) << "he has chosen since";
}

TEST_F(GodsOfThePlayer, ALateReplyLeavesTheChosenGod)
{
    const auto panel = open<GodsSystemMainPanelView>("godssystemmainpanel");
    pass(1);
    silenceServer();
    tap("godcell/炎神");
    requests();
    tap("active_go");
    tap("active_go");
    EXPECT_EQ(sent<GodsSystem::C_S_GodsHandle>("GodsSystem", 101)->nType, Logic::RaiseStar);
    tap("godcell/曜尊");
    // The answer is about god 1, while the page now shows another. His new stars go into the
    // model, but the page stays with the later choice.
    tellHandled(Logic::RaiseStar, god(1, 3));
    EXPECT_EQ(read(panel->name_lbl->node()), "曜尊");
    EXPECT_EQ(logic->allGodsDataList.get(1)->nStar, 3);
}

TEST_F(GodsOfThePlayer, OnlyAnotherOnesListsBeginAtTheirStart)
{
    // Gives all gods three skills and all levels four, so the lists are of the same length for
    // both gods and a difference in their ways can't come from missing rows.
    for (const auto& god : JsonDB::GodsSystemDBDict)
        god.value->_initative_id = {7001, 7001, 7001};
    for (const auto& level : JsonDB::GodsSystem_levelDBDict)
        level.value->_skill_level = "8011;1|8011;1|8011;1|8011;1";
    const auto panel = open<GodsSystemMainPanelView>("godssystemmainpanel");
    pass(1);
    tap("godcell/炎神");
    const List<Ref<Grid>> lists{panel->leftSkill_grid, panel->rightSkill_grid, panel->attr_grid,
                                panel->rightAttrAdvance_grid};
    // Taken before the lists are moved, as the place to which another god's lists have to return.
    // Tapping the same god must keep the moved ones.
    const auto starts = waysOf(lists);
    moveLists(lists);
    const auto ways = waysOf(lists);
    tap("godcell/炎神");
    EXPECT_EQ(waysOf(lists), ways);
    tap("godcell/曜尊");
    EXPECT_EQ(waysOf(lists), starts);
}

TEST_F(GodsOfThePlayer, ALockedSlotAsksForItsPriceFirst)
{
    open<GodsSystemGoBattlePanelView>("godssystemgobattlepanel");
    frames();
    silenceServer();
    requests();
    tap("slot2/add1_go");
    // The tap opens a question and sends nothing; the slot is asked for after the player confirms.
    EXPECT_TRUE(requests().empty());
    tap("确定");
    EXPECT_EQ(sent<GodsSystem::C_S_ReqBattle>("GodsSystem", 102)->nPosId, 2);
}

TEST_F(GodsOfThePlayer, ASlotThatCostsNothingHasNoLock)
{
    silenceServer();
    const auto told = make<GodsSystem::S_C_OnEnterGodsState>();
    told->list.add(make<GodsSystem::BattleData>());
    told->list[0]->nPosId = 1;
    // A slot that is open but holds no god. It shows a plus, while slot 2, which the message
    // doesn't name, keeps its lock.
    told->list[0]->nGodsId = -1;
    logic->ReceiveOnEnterGodsState(told);
    open<GodsSystemGoBattlePanelView>("godssystemgobattlepanel");
    frames();
    const auto sign = [](const char* slot) {
        return shown(Text(slot) + "/add1_go")->component<Sprite>()->spriteName();
    };
    EXPECT_EQ(sign("slot1"), "plus");
    EXPECT_EQ(sign("slot2"), "lock");
}

TEST_F(GodsOfThePlayer, TheFormEndsWithItsTimeAndOnAnotherMap)
{
    become();
    EXPECT_EQ(world::self()->mBodyId, 1);
    EXPECT_EQ(logic->GetPosIndexBattleData(1)->nState, 1);
    EXPECT_GT(logic->GetPosIndexBattleData(1)->nCdTime, Clock::unixSeconds());
    // Together with the second inside become(), this is longer than the form lasts.
    pass(31);
    EXPECT_EQ(world::self()->mBodyId, 0);
    EXPECT_EQ(logic->GetPosIndexBattleData(1)->nState, 0);

    become();  // the slot isn't ready yet, so he stays as he is
    EXPECT_EQ(world::self()->mBodyId, 0);
    // Makes the slot ready at once; without it the request would be refused like the one above.
    session().role->state<sandbox::Gods>().slots[1].readyAt = 0;
    become();
    EXPECT_EQ(world::self()->mBodyId, 1);
    part<sandbox::MapServer>().travel(session(), "field", 24, 22);
    // Far less than the time waited above, so it is the change of map that ends the form here.
    pass(2);
    EXPECT_EQ(world::self()->mBodyId, 0);
}

TEST_F(GodsOfThePlayer, ABannerLastsAsLongOnASlowMachine)
{
    const auto banner = open<GodBodyEffectTipsView>("godbodyeffecttips");
    for (const double frame : {0.02, 0.1}) {
        // Starts the banner again in the second round, after the first has left it hidden.
        banner->InitBodyId(1);
        const auto wait = [&](double seconds) {
            // Steps the clock itself to choose the length of a frame. Two seconds are about 100
            // frames of 0.02 but about 20 of 0.1, so a banner that counted frames would still be
            // there long after its time at the slower rate.
            for (double passed = 0; passed < seconds; passed += frame)
                sandbox::HeldClock::step(frame);
        };
        wait(2);
        EXPECT_TRUE(banner->node()->active()) << frame;
        // By now it has reached its resting place; half a second later it is gone.
        EXPECT_EQ(banner->node()->localPosition(), Vec3()) << frame;
        wait(0.5);
        EXPECT_FALSE(banner->node()->active()) << frame;
    }
}

TEST_F(GodsOfThePlayer, AListThatIsOlderThanTheSlotsTakesNobodyOff)
{
    silenceServer();
    const auto list = make<GodsSystem::S_C_OpenGodsPanel>();
    // This list comes before the god is placed and is never sent again, so it says nothing of his
    // slot.
    list->godsList.add(god(1));
    replyToWindow(1022, 1, list);
    open<GodsSystemGoBattleSelectPanelView>("godssystemgobattleselectpanel", 1);
    frames();
    const auto placed = make<GodsSystem::S_C_ReqBattle>();
    placed->nType = Logic::Place;
    placed->battleNode.add(make<GodsSystem::BattleData>());
    placed->battleNode[0]->nPosId = placed->battleNode[0]->nGodsId = 1;
    replyToWindow(1022, 3, placed);
    // The button offers to take him off again, so it goes by the slots and not by the list.
    EXPECT_EQ(read("godchoice/battle_btn"), "休息");
}

TEST_F(GodsOfThePlayer, TheOperatorNamesTabsAndButtons)
{
    // Pairs of a tab's number and its name, in the order in which the tabs stand. The advanced tab
    // comes first here, so it must lie to the left of the base one.
    tip("GodsSystem_Tip_1", "134602;登阶|134601;化形");
    tip("P&G_S_M_P&3", "连续登阶");
    open<GodsSystemMainPanelView>("godssystemmainpanel");
    pass(1);
    silenceServer();
    EXPECT_EQ(read("base_spr"), "化形");
    EXPECT_EQ(read("advanced_spr"), "登阶");
    EXPECT_LT(shown("advanced_spr")->position().x, shown("base_spr")->position().x);
    EXPECT_EQ(read("oneKeyUpPhase_go"), "连续登阶");
    tap("oneKeyUpPhase_go");
    // The same button starts and stops the rise, and must return to the operator's words and not
    // to a fixed name.
    EXPECT_EQ(read("oneKeyUpPhase_go"), "停止");
    tap("oneKeyUpPhase_go");
    EXPECT_EQ(read("oneKeyUpPhase_go"), "连续登阶");
}

TEST_F(GodsOfThePlayer, OnlyTheChoiceOfAnotherEndsTheRise)
{
    open<GodsSystemMainPanelView>("godssystemmainpanel", int32_t(Logic::GodsSystemAdvanced));
    pass(1);
    silenceServer();
    tap("godcell/炎神");
    tap("oneKeyUpPhase_go");
    // Choosing the god who is already shown is no change and lets the rise go on.
    tap("godcell/炎神");
    EXPECT_EQ(read("oneKeyUpPhase_go"), "停止");
    tap("godcell/曜尊");
    EXPECT_NE(read("oneKeyUpPhase_go"), "停止");
}

TEST_F(GodsOfThePlayer, ARefusalEndsTheRise)
{
    open<GodsSystemMainPanelView>("godssystemmainpanel", int32_t(Logic::GodsSystemAdvanced));
    pass(1);
    silenceServer();
    tap("godcell/炎神");
    requests();
    for (int time = 0; time < 2; ++time) {
        tap("oneKeyUpPhase_go");
        // Ends the wait without a success, as a refusal does. The rise must stop there: one
        // request in the whole second and the button no longer says stop. The second round shows
        // that it can be started again.
        AnswerSlot::releaseAll();
        pass(1);
        EXPECT_EQ(requests("GodsSystem", 101).size(), 1);
        EXPECT_NE(read("oneKeyUpPhase_go"), "停止");
    }
}

TEST_F(GodsOfThePlayer, HaveTheTabsThatTheOperatorLists)
{
    // One entry gives one tab; the other isn't shown at all.
    tip("GodsSystem_Tip_1", "1346;神祇");
    open<GodsSystemMainPanelView>("godssystemmainpanel");
    pass(1);
    EXPECT_EQ(read("base_spr"), "神祇");
    EXPECT_FALSE(shown("advanced_spr"));
}

TEST_F(GodsOfThePlayer, TheOperatorWordsTheirAttributes)
{
    tip("GodsSystem_Tip_3", "加{0}");
    open<GodsSystemMainPanelView>("godssystemmainpanel");
    pass(1);
    tap("godcell/炎神");
    for (const char* page : {"base_spr", "advanced_spr"}) {
        tap(page);
        // Position 0 means that the words begin the text, not just that they occur in it.
        EXPECT_EQ(read("attributeline/value_lbl").find("加"), 0) << page;
        EXPECT_EQ(read("attributeline/add_lbl").find("加"), 0) << page;
    }
    for (const char* words : {"{0}", "+{0}"}) {
        tip("GodsSystem_Tip_3", words);
        tap("base_spr");
        // An addition has one plus, whether or not the words bring their own: an addition of 5
        // reads +5 for both, never ++5.
        EXPECT_THAT(read("attributeline/add_lbl"), testing::ContainsRegex("^[+][0-9]")) << words;
    }
}

TEST_F(GodsOfThePlayer, LargeConstellationsStayInTheirStrip)
{
    const auto panel =
        open<GodsSystemMainPanelView>("godssystemmainpanel", int32_t(Logic::GodsSystemAdvanced));
    pass(1);
    // The first figure is too large both ways: its half height of 500 has to shrink to 30, a
    // factor of 0.06, and its half width of 900 to 105. The second is small in height but lies far
    // to the right, around 1200;42, so it also has to be moved to the middle.
    for (const char* figure : {"-900;-500|0;0|900;500", "1000;40|1400;44|1200;42"}) {
        row(JsonDB::GodsSystemDBDict, 1)._pointPos = figure;
        // The tap comes after the change of the table, for the page to draw the figure from it.
        tap("godcell/炎神");
        const auto stars = shownRows(panel->advancePoints_tf);
        EXPECT_EQ(stars.size(), 3);
        for (const Ref<Node>& star : stars) {
            EXPECT_LE(std::abs(star->localPosition().x), 105) << figure;
            EXPECT_LE(std::abs(star->localPosition().y), 30) << figure;
        }
    }
}

TEST_F(GodsOfThePlayer, HaveSpritesOrPicturesAsTheTablesSay)
{
    constexpr const char* picture = "mine1";  // there is a picture of this name, but no sprite
    row(JsonDB::GodsSystemDBDict, 1)._headIconName = picture;
    // A skill can have several rows, so all with this number get the picture, whichever of them
    // the page reads.
    for (const auto& [key, skill, _] : JsonDB::skilldefDBDict)
        if (skill->_skill_id == 7001)
            skill->_t_icon = picture;
    open<GodsSystemMainPanelView>("godssystemmainpanel");
    pass(1);
    tap("godcell/炎神");
    // The chosen name has no sprite, so the head and the skill appear as pictures, while gods
    // whose rows are unchanged keep their sprites in the same list.
    EXPECT_TRUE(shown("godcell/headIcon_tex"));
    EXPECT_TRUE(shown("godcell/headIcon_spr")) << "the others'";
    EXPECT_TRUE(shown("godskill/skillIcon_tex"));
}
