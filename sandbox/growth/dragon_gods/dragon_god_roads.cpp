/*
 * Walks through the dragon god windows as a player would: a road taps widgets, waits until a text
 * or a state shows, and takes named pictures. The first road tries to awaken and to raise without
 * the material before it gives any, so that the refusals are seen too. The road for two players
 * runs as two routines that keep step through meet(), which both must call equally often, here
 * three times.
 */
#include "sandbox/growth/dragon_gods/dragon_god_roads.h"

#include "actors/actor/player3d.h"
#include "sandbox/items/belongings_server.h"

using namespace sandbox;

namespace dragonGoods {
constexpr int32_t horn = 8781, claw = 8782, scale = 8783, beard = 8784;
}

Routine DragonGodsRoad::travel()
{
    co_await enterWithEmptyBag();
    co_await openFunction("龙神");
    co_await tap("dragongodhead/沧澜龙神");
    co_await picture("asleep");
    co_await tap("active_btn");
    co_await see("点亮所有部位后才能觉醒");
    give(dragonGoods::scale, 5);
    give(dragonGoods::beard, 5);
    // Two parts are lit here, yet awakening calls for all of them. The other two must be lit from
    // the start, as makeVeteran does with parts 1 and 2 of god 2.
    co_await tap("dragongodpart/可点亮");
    co_await seconds(1);
    co_await tap("dragongodpart/可点亮");
    co_await seconds(1);
    co_await picture("all-parts-lit");
    co_await tap("active_btn");
    co_await see("unlockpanel/沧澜龙神");
    co_await picture("awake");
    co_await tap("unlockpanel/bg_btn");
    co_await tap("active_btn");
    co_await seconds(1);
    co_await picture("worn");

    co_await tap("dragongodbgpanel/升星");
    co_await tap("dragongodpanel/active_btn");
    co_await see("龙神材料不足");
    give(dragonGoods::horn, 9);
    co_await tap("dragongodpanel/active_btn");
    co_await see("part_lbl", "2星");
    co_await picture("a-star");
    co_await tap("dragongodbgpanel/close_btn");
    co_await picture("beside-the-player");
}

Routine TwoDragonGodsRoad::lead()
{
    co_await openFunction("龙神");
    co_await tap("dragongodhead/赤霄龙神");
    co_await tap("active_btn");
    co_await see("幻化中");
    co_await tap("dragongodbgpanel/close_btn");
    co_await press(Key::S, 0.6);  // so that no icon covers him on the other player's screen
    co_await picture("beside-him");
    // The first meeting lets the other player look; the second holds this one back until the
    // picture is taken, and only then is the god hidden.
    co_await meet();
    co_await meet();

    co_await openFunction("龙神");
    // changeLook takes a wish for the god already worn as a wish to hide him, so the button that
    // showed him now puts him away.
    co_await tap("active_btn");
    co_await meet();
}

Routine TwoDragonGodsRoad::accompany()
{
    // The other figure or its dragon may not be there yet, so each pointer is tested before the
    // next is followed.
    const auto sees = [this] {
        return otherFigure() && otherFigure()->objLongShen && otherFigure()->objLongShen->active();
    };
    co_await meet();
    co_await expect("his dragon god", sees);
    co_await picture("his-dragon-god");
    co_await meet();
    co_await expect("him alone", [&] { return !sees(); });
    co_await meet();
}

Routine DragonBallsRoad::travel()
{
    co_await enterAsVeteran();
    co_await openFunction("龙神");
    co_await tap("dragongodbgpanel/龙珠");
    co_await picture("balls");
    co_await tap("dragonballplace/佩戴");
    co_await seconds(1);
    co_await picture("put-on");
    co_await tap("dragonballpanel/套装");
    co_await picture("suit");
    co_await tap("dragongodsuitpanel/close_btn");
    co_await tap("dragonballpanel/一键分解");
    co_await tap("dragonballcell/gou_btn");
    co_await see("getGrade_lbl", "150");
    co_await picture("ticked");
}
