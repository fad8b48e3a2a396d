/*
 * Checks the rules of the god skills in their logic object and on their pages, with the server
 * silenced. Tests feed the logic through window 2004, where message 1 brings the whole state and
 * message 2 a single skill, and then ask the logic or a page what may be raised. A request waits
 * for its answer, and some tests pin down which news counts as one. Table rows are edited in place
 * where a test needs another cost, demand or number of stages.
 */
#include "engine/widgets/label.h"
#include "growth/god_skills/god_skill_holes_panel.h"
#include "growth/god_skills/god_skill_model_panel.h"
#include "growth/god_skills/god_skill_panel.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "messages/GodSkill.h"
#include "settings/functions/system_open_util.h"
#include "tables/GodSkillDB.h"
#include "tables/TargetAttriDB.h"
#include "tables/itemdefDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using SkillLogic = LogicLibrary::GodSkillPanelLogic;
using testing::IsEmpty;

namespace {

constexpr int32_t firstHole = 1, secondHole = 2, passive = 101;

struct GodSkills : Playing {
    GodSkills() { silenceServer(); }

    // The server names a skill by its row, which is the skill's number times 100, plus its level.
    static SkillLogic::Skill skill(int32_t id, int32_t level, bool needsBreak = false)
    {
        // Skill 1 at level 3 is row 103, and skill 101 at level 1 is row 10101. Level 0 has a row
        // too, such as 100 for the first hole, which holds the demand for beginning.
        const auto told = make<GodSkill::sGodSkillInfo>();
        told->nGodSkillID = id * 100 + level;
        told->nGodSkillLevel = level;
        told->nNeedBreak = needsBreak;
        return told;
    }
    // The logic can be asked right after this; tests that go on to tap a page pass some frames
    // first.
    void tell(const SkillLogic::Skill& changed) const
    {
        const auto one = make<GodSkill::Msg_S2C_God_Notify_UpGodSkillSingleInfo>();
        one->godSkillInfo = changed;
        replyToWindow(2004, 2, one);
    }
    // Sends the whole state with one look in it and an empty list of skills.
    void tellStage(int32_t look, int32_t stage) const
    {
        const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
        all->appearanceList.add(make<GodSkill::SingleAppearanceInfo>());
        all->appearanceList[0]->type = look;
        all->appearanceList[0]->level = stage;
        replyToWindow(2004, 1, all);
        frames(10);
    }
    const Ref<SkillLogic> logic = ModelManager::Get<SkillLogic>();
};

}

TEST_F(GodSkills, AskForOneAnotherWhateverTheOrderTheyArriveIn)
{
    const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
    // The second hole is told first, although it demands the first hole at level 3. Its demand
    // must therefore be checked when asked for, not when the skill arrives.
    all->godSkillInfo.add(skill(secondHole, 0));
    all->godSkillInfo.add(skill(firstHole, 2));
    replyToWindow(2004, 1, all);
    EXPECT_FALSE(logic->meets(*logic->rowOf(secondHole)));
    tell(skill(firstHole, 3));
    EXPECT_TRUE(logic->meets(*logic->rowOf(secondHole)));
    EXPECT_EQ(SkillLogic::nextOf(logic->rowOf(firstHole))->_level, 4);
    tell(skill(firstHole, 10));
    // The table's next row belongs to another skill.
    EXPECT_FALSE(SkillLogic::nextOf(logic->rowOf(firstHole)));
}

TEST_F(GodSkills, ASkillWithoutItsHoleOnlySaysWhatItWants)
{
    open<GodSkillPanelData>("godskillpanel");
    frames();
    requests();
    tap("godskillrow/炽羽");
    // He has no hole yet and this skill wants the first one at level 1, so the tap must send
    // nothing.
    tap("godskillpanel/up_btn");
    EXPECT_THAT(requests(), IsEmpty());
    tell(skill(firstHole, 1));
    frames(3);
    tap("godskillpanel/up_btn");
    tap("godskillpanel/up_btn");
    EXPECT_EQ(sent<GodSkill::Msg_C2S_God_Notify_LearnPassivekill>("GodSkill", 103)->nGodSkillID,
              passive);
}

TEST_F(GodSkills, PracticeEndsAtTheWall)
{
    const ValueList heard = hear("GodSkillPanelLogic_UpGradeGodSkill_Data");
    tell(skill(firstHole, 0));
    open<GodSkillUpGradePanelData>("godskillupgradepanel");
    frames();
    requests();
    tap("auto_btn");
    EXPECT_EQ(sent<GodSkill::Msg_C2S_God_Notify_practice>("GodSkill", 101)->nGodSkillID, firstHole);
    // Choosing the row of the hole in practice must not stop it, so the button still offers to
    // cancel.
    tap("godskillrow/焰心");
    EXPECT_EQ(read("auto_btn"), "取消") << "he practises that hole";
    // At level 5 a break-through is needed, which ends the automatic practice. The requests made
    // so far are dropped, and two more seconds must bring no new one.
    tell(skill(firstHole, 5, true));
    frames(3);
    requests();
    pass(2);
    EXPECT_THAT(requests(), IsEmpty());
    EXPECT_TRUE(shown("break_btn"));
    using Raised = Ref<GodSkill::Msg_S2C_God_Notify_UpGodSkillSingleInfo>;
    // The event hands on the message itself, so a listener can tell the wall from a plain raise.
    EXPECT_EQ(heard.back().to<Raised>()->godSkillInfo->nNeedBreak, 1);
}

TEST_F(GodSkills, TheOperatorWordsTheAutomaticButton)
{
    tip("P&G_S_U_G_P&2", "一键修炼");
    tell(skill(firstHole, 0));
    open<GodSkillUpGradePanelData>("godskillupgradepanel");
    frames();
    EXPECT_EQ(read("auto_btn"), "一键修炼");
}

TEST_F(GodSkills, TheHolesBeginWithTheFirstThatCanBeRaised)
{
    // Opened before any state is known, so the hole has to be chosen when the state arrives. The
    // first one is at its end by then, and the second is taken.
    const auto page = open<GodSkillUpGradePanelData>("godskillupgradepanel");
    frames();
    EXPECT_FALSE(shown("practise_btn"));
    const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
    all->godSkillInfo.add(skill(firstHole, 10));  // its highest level
    all->godSkillInfo.add(skill(secondHole, 2));
    replyToWindow(2004, 1, all);
    EXPECT_EQ(page->name_lbl->text(), "流风 2级");
    EXPECT_TRUE(shown("practise_btn"));
    tell(skill(secondHole, 5, true));
    EXPECT_TRUE(logic->canRaise(secondHole));
    // Row 205 is the second hole at level 5, where the cost of the break-through counts. The
    // answer flips without a new message, so canRaise() must go by the table as it now stands.
    row(JsonDB::GodSkillDBDict, 205)._break_consume = {{8812, 5000}};
    // He has enough material to practise, but not for the break-through.
    EXPECT_FALSE(logic->canRaise(secondHole));
}

TEST_F(GodSkills, TheirPagesOpenByTheirFunctions)
{
    for (const auto& [function, panel] :
         {std::pair(2001, "godskillupgradepanel"), std::pair(1303, "godskillmodelpanel")}) {
        SystemOpenUtil::OpenPanel(function);
        frames(10);
        EXPECT_TRUE(shown(panel)) << function;
        tap(Text(panel) + "/close_btn");
        EXPECT_FALSE(shown(panel)) << "in front of the page that leads there";
        // Clears the page behind the closed one too, before the next function is tried.
        UIManager::CloseAll();
        frames();
    }
}

TEST_F(GodSkills, ALookIsAnnouncedWhereItWasAskedFor)
{
    open<GodSkillModelPanelData>("godskillmodelpanel");
    tellStage(3, 1);  // a stage that the player hasn't asked for
    EXPECT_FALSE(shown("unlockpanel"));
    // Only with this request on its way is the next stage announced as something won.
    tap("godskillmodelpanel/up_btn");
    tellStage(2, 1);
    EXPECT_TRUE(shown("unlockpanel"));
}

TEST_F(GodSkills, TheGoalOfAllHolesAddsToTheirPower)
{
    const auto one = make<GodSkill::Msg_S2C_God_Notify_UpGodSkillSingleInfo>();
    one->godSkillInfo = skill(firstHole, 5);
    row(JsonDB::GodSkillDBDict, 105)._t_attack_addition1.add({0, 8});  // 0 is no attribute
    replyToWindow(2004, 2, one);
    // Row 10101 is the passive skill at level 1. If it counted, attribute 1 would come to 2599
    // instead of 2500.
    row(JsonDB::GodSkillDBDict, 10101)._t_attack_addition1 = {{1, 99}};
    tell(skill(passive, 1));  // this skill belongs to no hole, so it doesn't count
    const int64_t before = logic->attributes()[1];
    EXPECT_EQ(before, 2500);
    EXPECT_FALSE(logic->attributes().has(0));
    EXPECT_EQ(logic->bonus(), 125);
    // The goal's row adds 777 of attribute 1 to the sum of the holes. The same message then goes
    // out again, now with the goal in it.
    row(JsonDB::TargetAttriDBDict, 501)._attributecolumn = "1;777";
    one->godSkillTargetAttrId = 501;
    replyToWindow(2004, 2, one);
    EXPECT_EQ(logic->attributes()[1], before + 777);
}

TEST_F(GodSkills, AHoleThatAsksForNothingIsPractised)
{
    EXPECT_TRUE(row(JsonDB::GodSkillDBDict, firstHole * 100)._uplevel.empty());
    // With its demand gone, nothing but its not being a hole can keep canRaise() from accepting
    // this skill.
    row(JsonDB::GodSkillDBDict, passive * 100)._uplevel = "";
    tell(skill(firstHole, 0));
    tell(skill(passive, 0));
    open<GodSkillUpGradePanelData>("godskillupgradepanel");
    frames();
    EXPECT_TRUE(shown("practise_btn"));
    EXPECT_TRUE(shown("godskillupgradepanel/redPoint_go"));
    EXPECT_FALSE(logic->canRaise(passive)) << "only holes";
    row(JsonDB::GodSkillDBDict, firstHole * 100)._uplevel = "0";
    EXPECT_TRUE(logic->canRaise(firstHole)) << "another way to say so";
}

TEST_F(GodSkills, TheOperatorWordsDemandsAndStages)
{
    // {0} takes the name and {1} the level. Holes and other skills have separate texts, so each is
    // checked with its own word in front.
    tip("CONDITION_TEXT", "炼孔：{0}{1}");
    tip("TIP_UPGODSKILL_TIP", "领悟：{0}{1}");
    tip("G_S_M_L_I_D_2", "第{0}重");
    EXPECT_EQ(logic->demandOf(*logic->rowOf(secondHole)), "炼孔：焰心3");
    EXPECT_EQ(logic->demandOf(*logic->rowOf(passive)), "领悟：焰心1");
    const auto panel = open<GodSkillPanelData>("godskillpanel");
    tap("godskillrow/炽羽");
    EXPECT_EQ(panel->demand_lbl->text(), "焰心1级");
    // Here the demand is a look at stage 3, not a skill, so it is worded with the operator's text
    // for stages. The row is tapped again to have the demand written anew.
    row(JsonDB::GodSkillDBDict, passive * 100)._uplevel = "1002;3";
    tap("godskillrow/炽羽");
    EXPECT_EQ(panel->demand_lbl->text(), "赤霞巨刃第3重");

    const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
    all->appearanceList.add(make<GodSkill::SingleAppearanceInfo>());
    all->appearanceList[0]->type = 2;
    all->appearanceList[0]->level = 1;
    replyToWindow(2004, 1, all);
    const auto page = open<GodSkillModelPanelData>("godskillmodelpanel", 2);
    frames(10);
    EXPECT_EQ(page->stage_lbl->text(), "第1重");
    EXPECT_TRUE(shown("look_grid/第1重"));
}

TEST_F(GodSkills, ASkillCanBeRaisedBelowTwelveSourcesOfItsMaterial)
{
    constexpr int32_t material = 8812;
    Text& sources = row(JsonDB::itemdefDBDict, material)._button_name;
    // The loop adds eleven sources to the table's own text, which must be complete before the page
    // builds its list.
    for (int source = 1; source < 12; ++source)
        sources += "|1227";
    tell(skill(firstHole, 1));
    open<GodSkillPanelData>("godskillpanel");
    tap("godskillrow/炽羽");
    // Scrolls to the last source and keeps its node for the tap further down. The raise button is
    // tried in between, so the long list must not cover it.
    const Ref<Node> last = dragToLast("mattipgotoitem/row", {0, 40});
    ASSERT_TRUE(last);
    requests();
    tap("godskillpanel/up_btn");
    EXPECT_EQ(requests("GodSkill", 103).size(), 1);
    tap(last);
    EXPECT_FALSE(shown("godskillpanel")) << "it makes room for what the source opens";
}

TEST_F(GodSkills, TheWholeStateAnswersAPracticeThatHasDoneSomething)
{
    const auto tellAll = [&](int32_t level, int32_t experience, bool needsBreak) {
        const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
        all->godSkillInfo.add(skill(firstHole, level, needsBreak));
        all->godSkillInfo[0]->nGodSkillExp = experience;
        replyToWindow(2004, 1, all);
    };
    tellAll(0, 0, false);
    EXPECT_TRUE(logic->Send_Msg_C2S_God_Notify_practice(firstHole));
    // The same state again shows no effect of the practice, so the request keeps waiting and
    // another is refused. More experience, a break-through newly needed or a higher level each end
    // the wait, as the calls below show in turn.
    tellAll(0, 0, false);
    EXPECT_FALSE(logic->Send_Msg_C2S_God_Notify_practice(firstHole)) << "that was another question";
    tellAll(0, 50, false);
    EXPECT_TRUE(logic->Send_Msg_C2S_God_Notify_practice(firstHole));
    tellAll(0, 50, true);
    EXPECT_TRUE(logic->Send_Msg_C2S_God_Notify_Break(firstHole));
    tellAll(1, 50, true);
    EXPECT_TRUE(logic->Send_Msg_C2S_God_Notify_practice(firstHole));
}

TEST_F(GodSkills, TheWholeStateAnswersAChangeOfLook)
{
    const auto tellWorn = [&](int32_t look) {
        const auto all = make<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>();
        all->appearType = look;
        replyToWindow(2004, 1, all);
    };
    tellWorn(1);
    EXPECT_TRUE(logic->Send_Msg_C2S_GodSkill_Appearance_Wear(2));
    // He still wears look 1, so the wish for 2 stays open until a state shows 2.
    tellWorn(1);
    EXPECT_FALSE(logic->Send_Msg_C2S_GodSkill_Appearance_Wear(2)) << "that was another question";
    tellWorn(2);
    EXPECT_TRUE(logic->Send_Msg_C2S_GodSkill_Appearance_Wear(1));
}

TEST_F(GodSkills, ALookOfOneStageCanBeWon)
{
    JsonDB::godSkill_appearanceDBDict.remove(4);  // the second stage of look 2
    open<GodSkillModelPanelData>("godskillmodelpanel", 2);
    frames(10);
    // The only stage is also the highest, but he hasn't won it yet, so the sign for the top must
    // stay away.
    EXPECT_FALSE(shown("godskillmodelpanel/top_go"));
    tap("godskillmodelpanel/up_btn");
    EXPECT_EQ(sent<GodSkill::C2S_GodSkill_Appearance_Upgrade>("GodSkill", 107)->type, 2);
    // With stage 1 reached there is no further one, and the button goes.
    tellStage(2, 1);
    EXPECT_FALSE(shown("godskillmodelpanel/up_btn"));
}
