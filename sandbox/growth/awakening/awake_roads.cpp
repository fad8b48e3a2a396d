/*
 * Plays the third awakening through the client's windows, from a refused challenge to the title it
 * brings, while setting the player's level directly on the server.
 */
#include "sandbox/growth/awakening/awake_roads.h"

#include "protocol/records/character.h"
#include "sandbox/actors/character_server.h"
#include "world/map/current_map.h"

using namespace sandbox;

Routine AwakeningRoad::travel()
{
    co_await enterAsVeteran();
    // The button must refuse at 299 and accept at 300, so both levels depend on what the table
    // asks.
    part<CharacterServer>().setLevel(player(), 299);
    co_await openFunction("转生");
    co_await see("levelName_lbl", "二转");
    co_await picture("level-too-low");
    co_await tap("awake_btn");
    co_await see("等级不足，无法挑战守关首领");
    savePicture("refused");
    part<CharacterServer>().setLevel(player(), 300);
    co_await see("levelLimit_lbl", "已达成");
    co_await picture("ready");
    co_await tap("awake_btn");
    co_await tap("确定");
    co_await fight();
    co_await picture("the-guardian");
    co_await see("awakerewardpanel/获得称号");
    co_await picture("awakened");
    co_await tap("awakerewardpanel/离开");
    co_await goHome();
    // He started with two awakenings, so one victory must make three.
    co_await expect("his third rebirth", [] { return world::self()->mRebornLevel == 3; });
    co_await picture("home");
    co_await openFunction("转生");
    // This holds as long as the table has no fourth awakening.
    co_await see("已达最高转生");
    co_await picture("the-top");
    co_await tap("awakepanel/close_btn");
    co_await tap("背包");
    co_await tap("称号");
    co_await tap("titlepanel/我的称号");
    co_await see("titlerow/羽化登仙");
    co_await picture("his-titles");
}
