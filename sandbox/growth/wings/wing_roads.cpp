#include "sandbox/growth/wings/wing_roads.h"

#include "actors/hero/player3d_main.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/growth_server.h"
#include "world/map/display_map.h"

using namespace sandbox;

namespace {

constexpr int32_t wingFeather = 8110, wingStarPill = 8121, wingScroll = 8151;

bool heroFliesWith(const char* model)
{
    const Ref<Node> wing = DisplayMap::mTarget->objWing;
    return wing && wing->name().starts_with(model);
}

}

Routine WingStarsRoad::travel()
{
    co_await enterWithEmptyBag();
    player().role->state<Growth>().reach(100, 1);
    part<CharacterServer>().setLevel(player(), 50);
    give(wingFeather, 3);
    co_await openFunction("羽翼");
    co_await see("look/mName", "青羽翼");
    co_await picture("wing");
    co_await tap("advance_btn");
    co_await see("mPoint", "10/30");
    co_await tap("automatic");
    co_await see("进阶材料不足");
    co_await picture("a-star");
    give(wingStarPill, 8);
    co_await tap("直升一星");
    co_await tap("batchuseitempanel/使用");
    co_await see("breakCondition_label", "1/2");
    co_await picture("too-few-layers");
    co_await breakThrough();
    co_await learn();
}

Routine WingStarsRoad::breakThrough()
{
    co_await tap("突破");
    co_await see("仙门试炼");
    co_await picture("the-trial");
    part<CharacterServer>().setLevel(player(), 90);
    co_await tap("closeBtnSprite");
    co_await see("breakCondition_label", "3/2");
    co_await tap("突破");
    co_await see("look/mName", "流火翼");
    co_await picture("next-grade");
}

Routine WingStarsRoad::learn()
{
    give(wingScroll, 1);
    co_await tap("passiveSkillItem_grid/growthskillcell");
    co_await tap("growthskilltip/raise_btn");
    co_await see("growthskilltip/skillLevel_label", "Lv.1");
    co_await picture("learned");
    co_await tap("growthskilltip/close_btn");
    co_await tap("closeBtnSprite");
    co_await expect("the new wing on his back", [] { return heroFliesWith("37044"); });
    co_await picture("in-the-world");
}
