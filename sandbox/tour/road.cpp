/*
 * Plays the way that travel() of a derived road describes, by feeding touches and keys to the
 * client and watching what it shows. begin() starts run(), which turns an exception from travel()
 * into a failure, while hearLog gathers the client's errors in the same list. Most waiting goes
 * through expect(), which looks once a frame and throws when the time is up, so a step that comes
 * to nothing ends the whole road. The list of failures is complete only once hasEnded() is true.
 */
#include "sandbox/tour/road.h"

#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/platform/window.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "sandbox/world/map_server.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace sandbox {

void Road::begin(World* world, const Text& pathStart)
{
    world_ = world;
    pathStart_ = pathStart;
    Log::received().add({this, &Road::hearLog});
    startRoutine(run());
}

Routine Road::run()
{
    try {
        co_await travel();
    } catch (const std::exception& problem) {
        failures_.push_back(problem.what());
        // co_await isn't allowed in a catch block, so this saves the present frame without the
        // waiting that picture() does.
        guard("the picture of a failure", [&] { savePicture("failed"); });
    }
    // Brings the lines that still wait to hearLog before hasEnded_ is set, because the tour copies
    // the failures as soon as it sees the end.
    Log::deliver();
    hasEnded_ = true;
}

void Road::hearLog(const Text& line, const Text& place, LogType type)
{
    const Text whole = place.empty() ? line : line + " in " + place;
    const auto isMeant = [&](const Text& words) { return whole.find(words) != Text::npos; };
    // An error that repeats in every frame is listed once. Allowed words count only for lines
    // heard after allowError.
    if (type >= LogType::Error && std::ranges::none_of(allowedErrors_, isMeant) &&
        std::ranges::count(failures_, whole) == 0)
        failures_.push_back(whole);
}

void Road::allowError(const Text& words)
{
    allowedErrors_.push_back(words);
}

GameServer& Road::server() const
{
    // Needs a world in this program. Where world_ is null, player(), part() and goTo() can't be
    // used either.
    return *world_->game;
}

Session& Road::player() const
{
    const Ref<InterMsg::InterCharacter> self = Global::mInterClient->mMainCharacter;
    for (Session* session : server().players())
        if (self && session->role->id == self->roleID)
            return *session;
    throw Fault("the player isn't in the game");
}

Routine Road::enterAsVeteran(Text account)
{
    World::signInAs(account);
    co_await reachLogin();
    co_await start();
    co_await arrive();
}

Routine Road::enterAsBeginner()
{
    co_await reachLogin();
    co_await start();
    co_await createRole("云中客");
    co_await tap("create_btn");
    co_await arrive();
}

Routine Road::reachLogin()
{
    co_await tap("ok_btn");  // closes the bulletin
}

Routine Road::start()
{
    co_await tap("start_btn");
}

Routine Road::createRole(Text name)
{
    co_await tap("job101");
    co_await tap("_womanJob");
    co_await type("NameInput", name);
}

Routine Road::goTo(Text map, int32_t x, int32_t y)
{
    part<MapServer>().travel(player(), map, x, y);
    co_await expect(map, [&] { return Global::mInterClient->mMap->mMap_ID == map; });
    co_await arrive();
    co_await seconds(1);
}

Routine Road::arrive()
{
    co_await expect("the character on a map", [] {
        return Global::uiMsgReceive->isInGame && !Global::mInterClient->mMap->mMap_ID.empty();
    });
    co_await seconds(0.5);
    co_await expect("the end of the loading", [] { return !Global::uiMsgReceive->isLoading(); });
    co_await seconds(1);  // until the icons have come to rest
}

Routine Road::enter(Text map)
{
    co_await expect(map, [&] { return world::mapId() == map; });
    co_await arrive();
}

// Waits until the widget stands still, since a page that has just opened may still move.
Routine Road::tap(Text widget)
{
    Ref<Node> node;
    Vec2 place;
    co_await expect("\"" + widget + "\" within reach", [&] {
        // Compares node and place with those of the look before, so two equal looks in a row are
        // needed, and the first one never suffices. If a button is at 100, 104 and 104 in three
        // frames, it is tapped in the third.
        const Ref<Node> before = std::exchange(node, Finger::reachable(widget));
        return node && std::exchange(place, Finger::middleOf(node)) == place && node == before;
    });
    Input::feed(Touch{0, Phase::Began, place});
    co_await nextFrame();
    Input::feed(Touch{0, Phase::Ended, place});
    co_await realSeconds(0.3);
}

Routine Road::openFunction(Text caption)
{
    if (!Finger::reachable("downcontroller/" + caption))
        co_await tap("downcontroller/Switch");
    co_await seconds(1);
    co_await tap("downcontroller/" + caption);
}

Routine Road::type(Text input, Text text)
{
    co_await tap(input);
    // Works on whichever input has the keyboard, so the tap must come first.
    Finger::replaceTyped(text);
    co_await realSeconds(0.1);
}

Routine Road::drag(Text widget, Vec2 units, double heldSeconds)
{
    constexpr int moves = 10;
    co_await expect("\"" + widget + "\" within reach",
                    [&] { return bool(Finger::reachable(widget)); });
    const Ref<Node> held = Finger::reachable(widget);
    const Vec2 from = Finger::middleOf(held);
    // With 0.5 pixels to a unit, 200 units make 100 pixels, in ten moves of 10.
    const Vec2 way = units * Root::pixelsPerUnit();
    Input::feed(Touch{0, Phase::Began, from});
    for (int move = 1; move <= moves; ++move) {
        co_await nextFrame();
        Input::feed(Touch{0, Phase::Moved, from + way * (float(move) / moves)});
    }
    co_await realSeconds(heldSeconds);
    Input::feed(Touch{0, Phase::Ended, from + way});
    co_await realSeconds(0.3);
}

Routine Road::press(Key key, double heldSeconds)
{
    Input::feed(KeyChange{key, true});
    co_await realSeconds(heldSeconds);
    Input::feed(KeyChange{key, false});
    co_await realSeconds(0.1);
}

Routine Road::see(Text widget)
{
    co_await expect("\"" + widget + "\"", [&] { return bool(Finger::shown(widget)); });
}

Routine Road::see(Text label, Text words)
{
    co_await expect(fmt::format("\"{}\" in \"{}\"", words, label),
                    [&] { return Finger::read(label).find(words) != Text::npos; });
}

Routine Road::seeGone(Text widget)
{
    // Ends at once if the widget was never shown, so see() must come before it where that matters.
    co_await expect("the end of \"" + widget + "\"", [&] { return !Finger::shown(widget); });
}

Routine Road::expect(Text outcome, std::function<bool()> hasCome, double seconds)
{
    // With a lineDelay of 0.5 the factor is 2, so the usual 30 seconds become 60. The outcome is
    // checked before the deadline, so one that comes in the last frame still counts.
    const double slowness = 1 + 2 * World::lineDelay.value_or(0);
    const double deadline = Clock::realTime() + seconds * slowness;
    while (!hasCome()) {
        if (Clock::realTime() > deadline)
            throw Fault("waited in vain for " + outcome);
        co_await nextFrame();
    }
}

Routine Road::picture(Text name)
{
    co_await realSeconds(0.6);
    co_await endOfFrame();
    savePicture(name);
}

void Road::savePicture(const Text& name)
{
    // The third picture, "map", of a road begun with "out/fly-shoes" becomes
    // "out/fly-shoes-03-map.png".
    const Text path = fmt::format("{}-{:02}-{}.png", pathStart_, ++pictures_, name);
    if (!Window::savePicture(path))
        throw Fault("can't save " + path);
    fmt::print("{:5.1f} s  {}\n", Clock::realTime(), path);
    std::fflush(stdout);
}

}
