/*
 * Walks a player through the window of innate skills. He is refused for lack of fruits, buys them,
 * is held back by another skill's level, and ends at a locked skill. Most steps wait for a text
 * that the step before brings about, so taps and gifts can't change places.
 */
#include "sandbox/growth/innate_skills/innate_skill_roads.h"

#include "dungeons/experience/experience_panel_logic.h"
#include "sandbox/dungeons/floor_server.h"

using namespace sandbox;

Routine InnateSkillsRoad::travel()
{
    constexpr int32_t fruit = 8471;
    co_await enterWithEmptyBag();
    // Five floors unlock the first five skills in levelOf, which start at level 1.
    player().role->state<FloorServer::Climbs>()[LogicLibrary::ExperiencePanelLogic::tower].ever = 5;
    co_await openFunction("角色");
    co_await tap("bqmenu/先天");
    co_await see("innateSkillName", "一阶剑心");
    co_await picture("tree");
    co_await tap("btn_upgrade");
    co_await see("悟道果不足");
    savePicture("no-fruits");
    // Ticked for one purchase and cleared again before the fruits are given, so that the later
    // upgrades use those.
    co_await tap("tick_btn");
    co_await tap("btn_upgrade");
    co_await see("innateSkillName", "二阶剑心");
    co_await tap("tick_btn");
    give(fruit, 40);
    // The first skill is at level 2 here and this one needs it at 3, so it can rise only after the
    // next upgrade of slot 1.
    co_await tap("slot5/frame");
    co_await see("restrictDesc", "需要剑心达到3阶");
    co_await picture("held-back");
    co_await tap("slot1/frame");
    co_await tap("btn_upgrade");
    co_await see("innateSkillName", "三阶剑心");
    co_await tap("slot5/frame");
    co_await tap("btn_upgrade");
    co_await see("innateSkillName", "二阶剑意");
    co_await picture("risen");
    co_await tap("slot8/frame");
    co_await see("unlockTip", "第8层");
    co_await picture("locked");
    co_await tap("前往挑战");
    co_await picture("the-tower");
}
