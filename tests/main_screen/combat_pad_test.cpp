/*
 * Checks the pad of round skill buttons: which skill stands where, when a button casts, cools down
 * or refuses, and how gods, soul skills and keys change this. Skills are learnt through server
 * replies, and table rows are altered in place before the pad reads them. Casts mostly end in
 * recorders, so a test can count them without a fight. The pad, its first button and the notices
 * are shared, while the hero, the god slots and DisplayMap are changed directly. A change to the
 * hero's body shows only after loadSet.
 */
#include "actors/hero/player3d_main.h"
#include "combat/skills/skill_cd_manager.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/answer_slot.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "growth/gods/gods_system_panel_logic.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/hot_keys/vm_hotkey.h"
#include "messages/GodsSystem.h"
#include "protocol/records/character.h"
#include "sandbox/tour/finger.h"
#include "settings/hot_keys/hot_key_param.h"
#include "tables/GodsSystemDB.h"
#include "tables/jobskilldefDB.h"
#include "tables/skilldefDB.h"
#include "tests/kit/playing.h"
#include "world/map/display_map.h"

#include <gmock/gmock.h>

using testing::ElementsAre, testing::IsEmpty;

namespace {

struct CombatPad : Playing {
    // The members below are filled before this wait, so the pad has to exist once the base class
    // is built.
    explicit CombatPad(Player player = Veteran) : Playing(player) { pass(1.5); }

    // Gives the skill on each button of a range, with 0 for one that isn't shown. The range must
    // lie within the pad's list, as it is cut out without a check.
    std::vector<int32_t> skills(int from, int count) const
    {
        std::vector<int32_t> held;
        for (const Ref<RotaryButton>& button : pad->ButtonTrans.view().subspan(from, count))
            held.push_back(button->node()->active() ? button->ButtonID : 0);
        return held;
    }
    // Acts as the server's word on a skill. Level 0 makes the hero forget it.
    void learn(int32_t skill, int32_t level) const
    {
        reply(Id::cNotifySkillChange, skill, level, 0);
    }
    // Puts a god into a slot that is ready again after the given seconds. The slot keeps the
    // moment and not the duration: 15 becomes the present second plus 15, whereas 0 stays 0 and
    // means ready.
    static void fillSlot(int32_t position, int32_t god, int32_t wait)
    {
        const auto slot = make<GodsSystem::BattleData>();
        slot->nPosId = position;
        slot->nGodsId = god;
        slot->nCdTime = wait == 0 ? 0 : int32_t(Clock::unixSeconds()) + wait;
        ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->allBattleDataList.add(slot);
        MsgDispatch::SendMsg("GodsSystem_UpdateBattleData", {}, true);
    }

    const Ref<RotaryContrillers> pad = RotaryContrillers::_instance;
    const Ref<RotaryButton> first = pad->ButtonTrans[0];
    const ValueList notices = hear(100052);
};

struct FirstSkills : CombatPad {
    FirstSkills() : CombatPad(Beginner) {}
};

TEST_F(FirstSkills, AreTheJobsAndALockedOneNamesItsLevel)
{
    EXPECT_THAT(skills(0, 6), ElementsAre(103, 104, 105, 106, 100, 1900));
    EXPECT_FALSE(first->objLock->active());
    // The fourth button is on view although its skill can't be used yet. At level 16 the same tap
    // casts.
    const Ref<RotaryButton> fourth = pad->ButtonTrans[3];
    EXPECT_EQ(read(fourth->labelLock->node()), "等级15");

    const Ref<Calls> cast = replace("Player3DMain", "PlayerSkill4");
    tap(fourth->node());
    EXPECT_THAT(cast->made, IsEmpty());
    reachLevel(16);
    tap(fourth->node());
    EXPECT_EQ(cast->made.size(), 1);
}

TEST_F(CombatPad, HasTheGodSkillReadyForTheVeteran)
{
    const Ref<RotaryButton> button = pad->ButtonTrans[pad->godSkillButton];
    ASSERT_TRUE(button->node()->activeInTree());
    EXPECT_FALSE(button->objLock->active());
    // Drops what was sent earlier, so that the single request counted below comes from this tap.
    requests();
    tap(button->node());
    ASSERT_EQ(requests(Id::cReqUseSkill).size(), 1);
    EXPECT_TRUE(button->IsCDIng());
}

TEST_F(CombatPad, ACastCoolsDownInWholeSecondsAndIsRefusedMeanwhile)
{
    const Ref<Calls> cast = replace("Player3DMain", "PlayerSkill1");
    skilldefDB& skill = *SkillUtil::GetDefByIDAndLevel(first->ButtonID, -1);
    // Only whole seconds count, so 4900 milliseconds make 4. After 1.5 of them 2.5 are left,
    // written as 3, and the cover stands at 2.5 / 4 = 0.625, a little less after three frames.
    // Another 2.5 seconds end it, where 4.9 would have left almost one.
    skill._t_cd = 4900;
    SkillUtil::UseSkill(first->ButtonID, 3, 4, 0, 90);
    pass(1.5);
    EXPECT_EQ(read(first->labelCountDown->node()), "3");
    // Sets the buttons again in the middle of the cool-down, which must neither start over nor be
    // lost.
    pad->loadSet();
    frames(3);
    EXPECT_NEAR(first->spriteCD->fillAmount(), 0.61, 0.03) << "a button set anew goes on";
    tap(first->node());
    frames();
    EXPECT_THAT(taken<Text>(notices), ElementsAre(Global::GetTip("R_B_11437")));

    pass(2.5);
    EXPECT_FALSE(first->IsCDIng());
    EXPECT_FALSE(first->labelCountDown->node()->active());
    // Now that the cool-down is over, the price alone stands in the way, and the notice is a
    // different one.
    skill._mp_cost = 1001;
    tap(first->node());
    frames();
    EXPECT_THAT(taken<Text>(notices), ElementsAre(Global::GetTip("R_B_11436")));
    EXPECT_THAT(cast->made, IsEmpty());
}

TEST_F(CombatPad, TheKeyOfThePotionCastsNothing)
{
    constexpr int32_t firstSkill = 1, potion = 6;
    const Ref<Calls> casts = replace("RotaryButton", "ClickHander");
    // More of the pad's buttons are in use now, so a potion key wrongly taken for a skill would
    // have something to hit.
    learn(JsonDB::jobskilldefDBDict.at(hero().mJob)->_skill5, 1);
    ASSERT_TRUE(pad->go_GodSkill->activeInTree());
    MsgDispatch::SendMsg(LocalMsgType::VMHotkey_Click, potion, true);
    EXPECT_THAT(casts->made, IsEmpty());
    MsgDispatch::SendMsg(LocalMsgType::VMHotkey_Click, firstSkill, true);
    EXPECT_EQ(casts->made.size(), 1);
}

TEST_F(CombatPad, TheHeldAttackRepeatsFiveTimesASecondUntilItIsHidden)
{
    const Ref<Calls> attacks = replace("Player3DMain", "PlayerAttack");
    const Ref<Node> attack = pad->ButtonTrans[4]->node();
    sandbox::Finger::touch(attack, Phase::Began);
    frames(25);
    EXPECT_THAT(attacks->made, ElementsAre("100", "100"));
    // The finger still rests on the button when it is hidden. Shown again, the button must wait
    // for a new press, so the count stays at 2.
    attack->setActive(false);
    attack->setActive(true);
    pass(0.5);
    EXPECT_EQ(attacks->made.size(), 2);
    // Lifts the finger, or the touch would outlast the test.
    sandbox::Finger::touch(attack, Phase::Canceled);
    frames(1);
}

TEST_F(CombatPad, ACastAwaitsOnlyTheWayThatItStarted)
{
    const Ref<Calls> casts = replace("RotaryButton", "ClickHander");
    const Ref<Player3DMain> hero = DisplayMap::mTarget;
    // Pretends that a cast waits for the hero to reach a cell the given number of cells away and
    // then reports the end of a walk. The result is the total of casts so far, not those of this
    // call.
    const auto arriveAt = [&](int32_t cellsAway) {
        first->prepareSkill = true;
        first->castingCell = {float(hero->mLogicPositionX + cellsAway),
                              float(hero->mLogicPositionY)};
        MsgDispatch::SendMsg(LocalMsgType::GOTOEND, false, true);
        return casts->made.size();
    };
    EXPECT_EQ(arriveAt(10), 0);
    // A walk that ended elsewhere also cancels the waiting cast, so a later arrival can't set it
    // off.
    EXPECT_FALSE(first->prepareSkill);
    EXPECT_EQ(arriveAt(0), 1);
}

TEST_F(CombatPad, ACastWithoutTargetGoesAheadUpToTheFirstBlock)
{
    // Fixes where the hero looks. At this angle each step goes one cell to the left and one row up
    // in number, so three steps lead to (x - 3, y + 3).
    replace("Player3DMain", "GetAngleForServer", 135);
    SkillUtil::GetDefByIDAndLevel(first->ButtonID, -1)->_t_range_limit = 3;
    const int32_t x = DisplayMap::mTarget->mLogicPositionX,
                  y = DisplayMap::mTarget->mLogicPositionY;
    EXPECT_EQ(first->GetEmptyPoint(), (Vec2{x - 3.f, y + 3.f}));
    // Blocks the second step. The search stops at the last free cell before it, although the third
    // would be free again.
    DisplayMap::SetBlockLogic(x - 2, y + 2);
    EXPECT_EQ(first->GetEmptyPoint(), (Vec2{x - 1.f, y + 1.f}));
}

TEST_F(CombatPad, SoulSkillsStandByIdOnAWheelThatClosesForAPressOutside)
{
    learn(901, 0);  // he forgets a skill that he has from his pets
    EXPECT_FALSE(pad->soulSkillBtn->active());
    const Ref<Calls> casts = replace("RotaryButton", "ClickHander");
    // Learnt in the opposite order, so the places can only come from the numbers. The wheel begins
    // at button 8, which puts 905 on button 9.
    learn(905, 1);
    learn(902, 3);
    EXPECT_THAT(skills(8, 5), ElementsAre(902, 905, 0, 0, 0));
    EXPECT_EQ(pad->GetTargetButtonPos(905), 9);
    // Holds back the second soul skill from automatic casting and leaves the first alone.
    DisplayMap::mSoulSkill2 = false;
    EXPECT_TRUE(SkillUtil::CheckCanAutoSkill(902));
    EXPECT_FALSE(SkillUtil::CheckCanAutoSkill(905));

    tap("soulSkillBtn");
    pass(0.6);
    EXPECT_TRUE(pad->soulSkillEffGo->active());
    EXPECT_FALSE(sandbox::Finger::reachable("Skill1"));
    tap(pad->ButtonTrans[8]->node());
    EXPECT_EQ(casts->made.size(), 1);
    // A cast from the wheel leaves it open, so that several can follow.
    EXPECT_TRUE(pad->showSoulSkill);
    for (const bool isOpen : {false, true}) {
        tap("soulSkillBtn");
        pass(0.6);
        // The open wheel covers the auto combat button, so that button can be reached exactly when
        // the wheel is closed.
        EXPECT_NE(bool(sandbox::Finger::reachable("objHookButton")), isOpen);
    }
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{0, phase, {640, 400}});
        frames(2);
    }
    EXPECT_TRUE(pad->showSoulSkill) << "the ground lies below the interface";
    tap("Jade");
    EXPECT_FALSE(pad->showSoulSkill);

    // The remaining skill moves up and leaves no gap.
    learn(902, 0);
    EXPECT_THAT(skills(8, 2), ElementsAre(905, 0));
}

TEST_F(CombatPad, TheTrialSkillStartsAutoCombatOnceUnlessItIsLostFirst)
{
    replace("HookController", "Hook");
    const ValueList hooks = hear("hook");
    learn(1905, 1);
    // The start waits for 5 seconds. Losing the skill after 3 calls it off, and at 6 seconds
    // nothing has happened.
    pass(3);
    learn(1905, 0);
    pass(3);
    EXPECT_EQ(hooks.size(), 0);

    learn(1905, 1);
    pad->node()->setActive(false);
    pad->node()->setActive(true);
    // The hidden pad has dropped its wait, so the skill must be able to start a new one, and only
    // one start may come of both.
    learn(1905, 1);
    pass(5.1);
    EXPECT_EQ(hooks.size(), 1) << "the start that ended with the hidden pad is forgotten";
    // A higher level of a skill that he already has starts nothing.
    learn(1905, 2);
    pass(5.1);
    EXPECT_EQ(hooks.size(), 1);
}

TEST_F(CombatPad, AGodBringsHisLearntSkillsAndLowestAttack)
{
    row(JsonDB::GodsSystemDBDict, 9)._initative_id = {6300, 7002, 7003, 6201, 7001};
    learn(7002, 1);
    learn(7001, 1);
    hero().mBodyId = 9;
    pad->loadSet();
    // The god's learnt skills take the first places in the order of his row, and 7003 is left out
    // because it wasn't learnt. Of 6300 and 6201 the lower becomes the attack. The third place
    // keeps the hero's own 105.
    EXPECT_THAT(skills(0, 5), ElementsAre(7002, 7001, 105, 0, 6201));
    EXPECT_EQ(pad->ButtonTrans[4]->ButtonFlag, 2);
    hero().mBodyId = 0;
    pad->loadSet();
    EXPECT_THAT(skills(0, 5), ElementsAre(103, 104, 105, 106, 100));
}

TEST_F(CombatPad, ReadyGodsTakeTurnsAndAnUnknownOneStopsNoSweep)
{
    tap("Transform");
    frames();
    EXPECT_THAT(taken<Text>(notices), ElementsAre(Global::GetTip("GodsSystem_Tip_26")));

    ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->allBattleDataList.clear();
    row(JsonDB::GodsSystemDBDict, 8)._change_cd = 60;
    // A god without a waiting time must be drawn as full, without a division by this zero.
    row(JsonDB::GodsSystemDBDict, 9)._change_cd = 0;
    // No row is set up for god 404. His slot stays empty, and the slots behind him must still be
    // drawn.
    fillSlot(11, 404, 0);
    fillSlot(12, 8, 15);
    fillSlot(13, 9, 0);
    fillSlot(14, 8, 0);
    pass(0.2);
    const auto fill = [&](int slot) {
        return pad->godSkillBtn_go->child(slot)->component<Sprite>()->fillAmount();
    };
    EXPECT_EQ(fill(0), 0);
    // With 15 of 60 seconds to go, three quarters are filled.
    EXPECT_NEAR(fill(1), 0.75, 0.02);
    EXPECT_EQ(fill(2), 1);

    // The slot with the unknown god and the waiting one are passed over. After 14 the turn goes
    // back to 13, so the choice runs round in a circle.
    for (const int32_t expected : {13, 14, 13}) {
        tap("Transform");
        tap("Transform");  // only one request at a time goes out
        EXPECT_EQ(sent<GodsSystem::C_S_ReqTransform>("GodsSystem", 103)->nPosId, expected);
        // Frees the place of the open request, without which the next round couldn't send one.
        AnswerSlot::releaseAll();  // the server refuses
    }
}

TEST_F(CombatPad, ASwipeChoosesTheKindOfTarget)
{
    const ValueList kinds = hear(LocalMsgType::TAB_TARGET);
    const Vec2 gap = sandbox::Finger::middleOf(pad->ButtonTrans[4]->node()) + Vec2{-80, 50};
    // The second swipe has the direction of the first but only 60 pixels each way instead of 80,
    // about 85 instead of 113 in length. It is too short to choose, or the first kind would be
    // heard twice.
    for (const Vec2 swipe : {Vec2{80, 80}, {60, 60}, {-80, 80}, {-80, -80}})
        for (const Touch touch : {Touch{0, Phase::Began, gap}, {0, Phase::Ended, gap + swipe}}) {
            Input::feed(touch);
            frames(2);
        }
    EXPECT_THAT(taken<int32_t>(kinds), ElementsAre(501, 502));
}

TEST_F(CombatPad, AGodsSkillsHaveTheirPlacesInTheLayoutOfAComputerToo)
{
    setting("SceneUIType", "1");
    // The copy is made after the setting, so it comes up in the other layout, while the pad from
    // the start still supplies the places to compare with.
    const auto other =
        instantiate(pad->node(), pad->node()->parent())->component<RotaryContrillers>();
    row(JsonDB::GodsSystemDBDict, 9);
    hero().mBodyId = 9;
    other->loadSet();
    EXPECT_EQ(Vec2(other->ButtonTrans[0]->node()->localPosition()), pad->godsSkillBtnPosList[0]);
}

TEST_F(CombatPad, LeavesTheDigitsToAnOpenKeypadAndSoDoTheHotKeys)
{
    setting("SceneUIType", "1");  // the layout of a computer, where digits cast skills
    // A copy of the button made under the new setting is what listens to the digits.
    instantiate(first->node(), first->node()->parent());
    VMHotkey::mHotKey->背包界面 = int32_t(Key::Alpha9);
    MsgDispatch::SendMsg(LocalMsgType::HOTKEYSTATE, true, true);
    const Ref<Calls> casts = replace("RotaryButton", "ClickHander");
    const Ref<Calls> panels = replace("SystemOpenUtil", "OpenPanel");
    const ValueList counts = hear("Numkeyboard_CompleteEnter");
    // Keys given together go down before a frame runs and so fall into the same frame; they are
    // released together as well.
    const auto press = [](std::initializer_list<Key> keys) {
        for (const bool down : {true, false}) {
            for (const Key key : keys)
                Input::feed(KeyChange{key, down});
            frames();
        }
    };

    MsgDispatch::SendMsg(LocalMsgType::NUM_KEY_BOARD, ValueMap{{"max", 999}}, true);
    frames();
    press({Key::Alpha1});
    press({Key::Alpha9, Key::KeypadEnter});  // Enter closes the keypad in the same frame
    // The digits add up to 1 and then 1 * 10 + 9 = 19, and Enter reports 19 once more. Neither the
    // digit that came with Enter nor the first may reach the skills or the hot keys.
    EXPECT_THAT(taken<int32_t>(counts), ElementsAre(1, 19, 19));
    EXPECT_THAT(casts->made, IsEmpty());
    EXPECT_THAT(panels->made, IsEmpty());

    // With the keypad closed the same digits work again, which shows that the silence before was
    // due to the keypad and not to keys that do nothing.
    press({Key::Alpha1});
    press({Key::Alpha9});
    EXPECT_EQ(casts->made.size(), 1);
    EXPECT_EQ(panels->made.size(), 1);
}

}
