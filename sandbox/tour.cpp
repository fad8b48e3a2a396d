/*
 * Drives the client from its first screen into the game by looking at what is shown and tapping
 * it. Once a frame, travel() asks the stations in order whether they are reached, takes a picture
 * of the first that is, and runs its action, which mostly taps a widget through Finger. The visits
 * it counts also steer later choices, such as whether a server has been chosen yet. The tour stops
 * through end(), which makes the frame loop in play() return; only arrive() marks it as a success.
 */
#include "sandbox/tour.h"

#include "boot/loading/auto_point_point_point.h"
#include "boot/loading/loading_panel.h"
#include "core/global.h"
#include "core/text/preload_text.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "engine/scene/scene.h"
#include "engine/platform/window.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/finger.h"
#include "sandbox/world.h"
#include "ui/dialog/comm_tip_data.h"
#include "main_screen/controller/ui_msg_receive.h"

#include <fmt/format.h>

#include <filesystem>

namespace sandbox {

static constexpr double patience = 60;  // seconds from one station to the next
static constexpr int mostVisits = 4;    // of one station: who comes there again and again is lost

// The first one that is reached is the present one, so what covers others stands before them.
std::span<const Tour::Station> Tour::stations()
{
    // clang-format off
    static constexpr Station all[] = {
        {"dialog",   &Tour::seesDialog,       &Tour::answerDialog,  0.5},
        {"update",   &Tour::seesUpdate,       &Tour::awaitUpdate,   0},
        {"bulletin", &Tour::seesBulletin,     &Tour::closeBulletin, 0.5},
        {"servers",  &Tour::seesServers,      &Tour::chooseServer,  0.5},
        {"login",    &Tour::seesLogin,        &Tour::leaveLogin,    0.5},
        {"role",     &Tour::seesRoleCreation, &Tour::createRole,    1},
        {"game",     &Tour::isInGame,         &Tour::arrive,        0.5},
    };
    // clang-format on
    return all;
}

// The routine is only started here; it advances while App::run() runs the frames. The call returns
// after some part of the tour, or something else, has quit the program.
bool Tour::play(const Text& pictureFolder)
{
    std::filesystem::create_directories(pictureFolder);
    const Ref<Tour> tour = Node::create("Tour")->add<Tour>();
    const Tour& outcome = *tour;  // the end of the scene would make the reference none
    tour->folder_ = pictureFolder;
    tour->startRoutine(tour->travel());
    App::run();
    return outcome.hasArrived_;
}

// Each round of the loop is one station: wait for it, let it settle, take its picture, count the
// visit, act. An action that ends the tour only asks the program to quit, and the loop condition
// then stops the next round.
Routine Tour::travel()
{
    co_await nextFrame();
    while (!App::quitting()) {
        // The limit is set anew in each round, so a long road is fine as long as some station
        // shows up within 60 seconds of the last one.
        const double deadline = Clock::realTime() + patience;
        co_await until([&] { return present() || Clock::realTime() > deadline; });
        const Station* station = present();
        if (!station) {
            record("stuck");
            co_return end("The tour is stuck: nothing happens.");
        }
        // A station with a rest must still be the present one afterwards; if a dialog has covered
        // it meanwhile, the round starts again without a picture or a visit. With a rest of 0 the
        // picture is taken at the end of this very frame, since such a screen may be gone soon.
        co_await (station->rest > 0 ? seconds(station->rest) : endOfFrame());
        if (station->rest > 0 && present() != station)
            continue;
        record(station->name);
        // The fifth visit ends the tour, after its picture has been taken, so the last picture
        // shows where it went round in circles. Visits need not follow one another.
        if (++visits_[station->name] > mostVisits)
            co_return end("The tour gives up: it comes here again and again.");
        co_await (this->*station->act)();
    }
}

// The order of the table decides between stations that are reached together. None is returned
// between screens, and travel() then keeps waiting.
const Tour::Station* Tour::present() const
{
    for (const Station& station : stations())
        if ((this->*station.isReached)())
            return &station;
    return nullptr;
}

static Ref<CommTipData> dialog()
{
    return Global::uiMsgReceive->longstandingWindow->below<CommTipData>();
}

// Pictures are numbered across the whole tour, so their names sort by time: the third one, at the
// login, is "03-login.png". A picture that can't be saved ends the tour.
void Tour::record(const Text& station)
{
    const Text path = fmt::format("{}/{:02}-{}.png", folder_, ++pictures_, station);
    if (!Window::savePicture(path))
        return end("The tour can't save " + path);
    // The words of an open dialog go into the line too, so an error message can be read without
    // the picture.
    const Text words = seesDialog() ? "  " + Label::strip(dialog()->content_lbl->text()) : "";
    fmt::print("{:5.1f} s  {:<9} {}{}\n", Clock::realTime(), station, path, words);
    // Output into a pipe is buffered in blocks; the flush lets a reader see each line at once.
    std::fflush(stdout);
}

void Tour::end(const Text& words)
{
    fmt::print("{}\n", words);
    App::quit();
}

// What there is to see.

bool Tour::seesDialog() const
{
    return dialog() && dialog()->mObj_go->active();
}

// True only until the first visit is counted. The action for this station does nothing, so without
// the check on visits the tour would come back here in every round and give up while files are
// still loading.
bool Tour::seesUpdate() const
{
    const Ref<LoadingPanel> panel = findNode("UI")->below<LoadingPanel>();
    return panel && !visits_.contains("update") &&
           panel->ProgressTextAutoPoint->label->text().starts_with(preloadText("Now_Loading_Res"));
}

bool Tour::seesBulletin() const
{
    return bool(Finger::reachable("ok_btn"));
}

bool Tour::seesLogin() const
{
    return bool(Finger::reachable("start_btn"));
}

bool Tour::seesServers() const
{
    return bool(Finger::reachable("server_btn"));
}

bool Tour::seesRoleCreation() const
{
    return bool(Finger::reachable("create_btn"));
}

// The flag alone is not enough, because arrive() also reads the map's name; the station waits
// until the map has an id.
bool Tour::isInGame() const
{
    return Global::uiMsgReceive->isInGame && !Global::mInterClient->mMap->mMap_ID.empty();
}

// What a player does there.

Routine Tour::answerDialog()
{
    co_await tap(Finger::reachable("MButton_btn") ? "MButton_btn" : "RButton_btn");
}

Routine Tour::awaitUpdate()
{
    co_return;
}

Routine Tour::closeBulletin()
{
    co_await tap("ok_btn");
}

// The login is passed twice. The first time the tour opens the choice of servers; once "servers"
// has been visited, it comes back and starts the game.
Routine Tour::leaveLogin()
{
    co_await tap(visits_.contains("servers") ? "start_btn" : "changeServer_tf");
}

Routine Tour::chooseServer()
{
    co_await tap("server_btn");
}

Routine Tour::createRole()
{
    // The name field is tapped last, so that the text fed next goes into it.
    for (const char* widget : {"job101", "_womanJob", "NameInput"})
        co_await tap(widget);
    Input::feed(TypedText{"云中客"});
    co_await seconds(1);
    // An extra picture of the filled form. It takes a number like the others but counts as no
    // visit.
    record("name");
    co_await tap("create_btn");
}

Routine Tour::arrive()
{
    const InterClient& client = *Global::mInterClient;
    hasArrived_ = true;
    co_return end(
        fmt::format("{} has entered {}.", client.mMainCharacter->mName, client.mMap->mName));
}

// Press and release are fed in different frames, as a real tap would be, and the short pause lets
// the client react before the next look. The widget is looked up just once, before the press.
Routine Tour::tap(Text widget)
{
    const Ref<Node> node = Finger::reachable(widget);
    if (!node)
        co_return end("The tour can't reach " + widget);
    Finger::touch(node, Phase::Began);
    co_await nextFrame();
    Finger::touch(node, Phase::Ended);
    co_await seconds(0.2);
}

// What can go wrong.

using Id = InterMsg::InterProtocol;
using Game = GameServer::Trouble;
using Web = WebService::Trouble;
static constexpr int always = 1000;

// clang-format off
static constexpr struct {
    // The causes capture nothing, so they turn into plain function pointers and the table can be a
    // constant. A new entry is at once known to both cause() and troubles().
    std::string_view name;
    void (*cause)(World&);
} allTroubles[] = {
    {"cut",        [](World& world) { world.game->spoil(Id::cReqListCharacter, Game::Cut); }},
    {"late",       [](World& world) { world.game->spoil(Id::cReqAuthenticate, Game::Late); }},
    {"damaged",    [](World& world) { world.game->spoil(Id::cReqEnterGame, Game::Damaged); }},
    {"fails",      [](World& world) { world.web.spoil("/init", Web::Fails); }},
    {"stalls",     [](World& world) { world.web.spoil("/init", Web::Stalls); }},
    {"wrong-file", [](World& world) { world.web.spoil("jsondb", Web::WrongFile, 5); }},
    {"down",       [](World& world) { world.web.spoil("/", Web::Fails, always); }},
};
// clang-format on

bool Tour::cause(const Text& trouble, World& world)
{
    for (const auto& [name, cause] : allTroubles)
        if (name == trouble) {
            cause(world);
            return true;
        }
    return false;
}

// Lists the names in the table's order with commas between them: "cut, late, damaged" and so on.
Text Tour::troubles()
{
    Text names;
    for (const auto& trouble : allTroubles)
        names += (names.empty() ? "" : ", ") + Text(trouble.name);
    return names;
}

}
