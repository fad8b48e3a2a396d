/*
 * Plays through the god skills as a player would, by tapping, waiting for texts to appear and
 * taking pictures on the way. One road grows a skill and casts it, the other clears an announced
 * step. Each tap needs the window that the step before has opened, so the order matters.
 */
#include "sandbox/growth/god_skills/god_skill_roads.h"

#include "sandbox/actors/character_server.h"

namespace {

// Practice spends sand, the break a scroll and the look feathers. Each is given shortly before the
// tap that needs it, followed by a second for the client to catch up.
constexpr int32_t sand = 8811, scroll = 8812, feather = 8813;

}

Routine GodSkillsRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await tap("godSkill_btn");
    co_await tap("godskillrow/炽羽");
    co_await tap("godskillpanel/up_btn");
    co_await see("需要焰心达到1级");
    co_await picture("a-demand");

    co_await tap("operate_btn");
    co_await see("godskillupgradepanel");
    give(sand, 60);
    co_await seconds(1);
    co_await tap("auto_btn");
    co_await see("break_btn");
    co_await picture("the-wall");
    give(scroll, 4);
    co_await seconds(1);
    co_await tap("break_btn");
    co_await see("practise_btn");
    co_await tap("target_btn");
    co_await see("attrbutetip/神技修炼共5级");
    co_await picture("a-goal");
    co_await tap("attrbutetip/激活");
    co_await see("attrbutetip/神技修炼共20级");
    co_await tap("attrbutetip/close_btn");
    co_await tap("godskillupgradepanel/close_btn");

    co_await tap("godskillpanel/up_btn");
    co_await see("godskillpanel/提升");
    co_await picture("learnt");

    co_await tap("look_btn");
    give(feather, 20);
    co_await seconds(1);
    co_await tap("godskillmodelpanel/up_btn");
    co_await see("unlockpanel/赤霞巨刃");
    co_await picture("unlocked");
    co_await tap("unlockpanel/点击空白处继续");
    co_await see("godskillmodelpanel/升阶");
    co_await tap("godskillmodelpanel/wear_btn");
    co_await see("godskillmodelpanel/卸下");
    co_await picture("a-look");
    co_await tap("godskillmodelpanel/close_btn");
    co_await tap("godskillpanel/close_btn");

    co_await goTo("field", 24, 22);
    co_await tap("God");
    // Waits until the cast is under way, then saves at the end of the frame, when the image is
    // fully drawn.
    co_await seconds(0.6);
    co_await endOfFrame();
    savePicture("cast");
}

Routine GodSkillStepsRoad::travel()
{
    co_await enterAsBeginner();
    // Stays below the level 38 that the panel names, so the skills are still only announced.
    part<sandbox::CharacterServer>().setLevel(player(), 30);
    co_await tap("神技预告");
    co_await see("godskillnoticepanel/38级");
    co_await picture("the-steps");
    co_await tap("godskillstep/燃灯");
    co_await seeGone("godskillnoticepanel");
    co_await fight();
    co_await picture("the-first");
    co_await see("fubenwin(Clone)/buttonGrid_grid");
    co_await picture("won");
    co_await tap("leaveButton_btn");
    co_await goHome();
    co_await tap("神技预告");
    co_await see("godskillnoticepanel/已完成");
    co_await picture("one-done");
}
