/*
 * Scripts walks through the wing panel, one for the stars and one for cultivation. Each road gives
 * the player items in small portions, so that the panel is also seen when material is lacking.
 * Progress that belongs to other features, such as won floors, is written straight into the role's
 * state. Both roads end a stage by waiting for a label, and look at the hero's back in the world
 * to see whether the wing has changed.
 */
#include "sandbox/growth/wings/wing_roads.h"

#include "actors/hero/player3d_main.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/growth/growth_server.h"
#include "world/map/display_map.h"

using namespace sandbox;

namespace {

constexpr int32_t wingFeather = 8110, wingStarPill = 8121, wingScroll = 8151;
constexpr int32_t plume = 8171, featherStone = 8172, wingElixir = 8271;

// Tells whether the hero has an active wing node whose name starts with the given model. An empty
// model matches every name, so it asks whether he shows wings at all.
bool heroFliesWith(const char* model)
{
    const Ref<Node> wing = DisplayMap::mTarget->objWing;
    return wing && wing->active() && wing->name().starts_with(model);
}

}

Routine WingStarsRoad::travel()
{
    co_await enterWithEmptyBag();
    player().role->state<Growth>().reach(100, 1);
    part<CharacterServer>().setLevel(player(), 90);
    // One floor is fewer than the break-through asks for, which the label 1/2 shows later.
    floorsWon() = 1;
    give(wingFeather, 3);
    co_await openFunction("羽翼");
    co_await see("look/mName", "青羽翼");
    co_await picture("wing");
    co_await tap("advance_btn");
    // One tap brings 10 of 30. The automatic mode goes on from there until the feathers run out,
    // which the message confirms.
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

// Returns a reference into the role's state, so an assignment to the call changes the number of
// floors.
int32_t& WingStarsRoad::floorsWon() const
{
    return player()
        .role->state<FloorServer::Climbs>()[LogicLibrary::ExperiencePanelLogic::trial]
        .ever;
}

Routine WingStarsRoad::breakThrough()
{
    co_await tap("突破");
    co_await see("仙门试炼");
    co_await picture("the-trial");
    // The second floor is set here instead of being played. The label must then read 2/2 before
    // the break-through is tapped again.
    floorsWon() = 2;
    co_await tap("closeBtnSprite");
    co_await see("breakCondition_label", "2/2");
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

Routine WingCultivationRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("羽翼");
    co_await tap("bqmenu/培养");
    co_await see("current/wingName_lbl", "桃夭翼");
    co_await picture("wing");
    co_await tap("peiyangBtn_btn");
    co_await see("培养材料不足");
    // This call isn't awaited, so the road takes no pause between the message and its picture.
    savePicture("no-material");
    // With the tick set, missing material is bought, so the same button now works without any in
    // the bag.
    co_await tap("peiYangEmpty_go/tick_btn");
    co_await tap("peiyangBtn_btn");
    co_await see("curExp_lbl", "20/40");
    co_await picture("bought");
    give(plume, 40);
    co_await tap("自动培养");
    // Cultivation goes on without further taps, so the road only waits; breakThrough then looks
    // for the button that appears at a full step.
    co_await seconds(4);
    co_await picture("by-itself");
    co_await breakThrough();
    co_await hide();
    co_await takeElixirs();
}

Routine WingCultivationRoad::breakThrough()
{
    co_await see("tuPoBtn_btn");
    co_await picture("step-is-full");
    co_await tap("tuPoBtn_btn");
    // Without the stone, the tap brings up the item's tip. It has to be closed before the second
    // try.
    co_await see("matitemtip");
    co_await picture("where-it-comes-from");
    co_await tap("matitemtip/close_btn");
    give(featherStone, 1);
    co_await tap("tuPoBtn_btn");
    co_await see("current/wingName_lbl", "星夜翼");
    co_await picture("next-step");
}

Routine WingCultivationRoad::hide()
{
    co_await tap("hideWing_btn");
    co_await tap("closeBtnSprite");
    co_await expect("a back without wings", [] { return !heroFliesWith(""); });
    co_await picture("hidden");
    co_await openFunction("羽翼");
    co_await tap("bqmenu/培养");
    // The reopened panel must show the tick, which proves that the choice was kept, before the
    // same button takes it back.
    co_await see("hideTick_go");
    co_await tap("hideWing_btn");
    co_await expect("the new wing on his back", [] { return heroFliesWith("37047"); });
}

Routine WingCultivationRoad::takeElixirs()
{
    co_await tap("属性丹");
    co_await see("mountelixirs");
    co_await picture("no-elixirs");
    give(wingElixir, 3);
    co_await tap("mountelixirs/去使用");
    co_await tapCell(wingElixir);
    co_await tap("matitemtip/使用");
    co_await picture("an-elixir");
}
