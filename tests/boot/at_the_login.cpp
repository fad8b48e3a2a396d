/*
 * Runs the client from its launch to the game against a game server and a web service inside the
 * same process, and works its screens as a player would, by taps, typing and reading labels.
 * Nothing moves between frames, so each wait and each gesture steps the app itself. Tests call
 * arrive first, which launches the client and waits for the login to be verified.
 */
#include "tests/boot/at_the_login.h"

#include "boot/login/login_controller.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/game_config.h"
#include "core/global.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tests/ui/finger.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

#include <thread>

AtTheLogin::AtTheLogin()
{
    keepOnReload(game->node());
    game->open(accounts);
    // The port is read once the server is open, and the web service passes it on to the client.
    web.setGamePort(game->port());
    web.answer("/notices", R"({"data": []})");
}

AtTheLogin::~AtTheLogin()
{
    // The server's node was kept through reloads, so it has to be destroyed by hand. The statics
    // below outlive the fixture too and would leak a chosen server or an automatic login into the
    // next test.
    destroyNow(game->node());
    GameConfigManager::SET_BQ_DEMO(false);
    LoginController::crossPlayName = DisplayMap::mServerId = DisplayMap::mServerName = {};
    LoginController::crossPlayiMasterCrossServerID = 0;
    LoginController::serverType = -1;
    DisplayMap::mIsAutoLogin = DisplayMap::mIsFirstInGame = false;
    Global::ShiJieChatList.clear();
}

void AtTheLogin::arrive()
{
    launch();
    ASSERT_EQ(run(), "login");
    ASSERT_TRUE(until([] { return GameSdkManager::_instance()->LoginVerifySucceed; }));
    pass(0.1);
}

int64_t AtTheLogin::addRole(const Text& name, int32_t server)
{
    return accounts
        .add({.account = "player", .name = name, .server = server, .job = 100, .gender = 200})
        ->id;
}

void AtTheLogin::listServers(const std::vector<Text>& servers, int proposed)
{
    auto list = nlohmann::json::array();
    for (const Text& members : servers) {
        auto& server =
            list.emplace_back(nlohmann::json{{"ip", "127.0.0.1"}, {"port", game->port()}});
        // Each text holds the members of an object without its braces: "id": 3 is added to the
        // address and port, while a "port" of its own replaces the one above.
        server.merge_patch(nlohmann::json::parse("{" + members + "}"));
    }
    web.changeInit(fmt::format(
        R"({{"server_info": [{{"plat_id": "1", "last_server": {}, "server_list": {}}}]}})",
        proposed, list.dump()));
}

// Gives up after 30 seconds of real time. While a login is verified the frames last 0 seconds, so
// the game's clock stands still however long the answer takes.
bool AtTheLogin::until(const std::function<bool()>& condition)
{
    using namespace std::chrono;
    for (const auto end = steady_clock::now() + 30s; !condition();
         std::this_thread::sleep_for(1ms)) {
        if (steady_clock::now() > end)
            return false;
        App::step(GameSdkManager::_instance()->LoginVerifying ? 0 : 0.05);
    }
    return true;
}

void AtTheLogin::pass(double seconds)
{
    // A remainder counts as a whole step: 0.25 seconds become three steps.
    for (; seconds > 0; seconds -= 0.1)
        App::step(0.1);
}

bool AtTheLogin::opens(const Text& panel)
{
    const auto isReady = [&] {
        return UIManager::IsPanelDisplay(panel) && !GameSdkManager::_instance()->LoginVerifying &&
               !(panel == "characterpanel" && shown("mask_go"));
    };
    const bool isOpen = until(isReady);
    // A panel may be covered or start a verification just after it opens, so it must be ready a
    // second time.
    pass(0.2);
    return isOpen && until(isReady);
}

bool AtTheLogin::entersTheGame()
{
    return until([] { return Global::uiMsgReceive->isInGame && !shown("mBg"); });
}

Ref<Node> AtTheLogin::shown(const Text& name)
{
    const auto search = [&](const auto& self, const Ref<Node>& node) -> Ref<Node> {
        // An inactive node ends the search in its branch, so hidden children are not found even if
        // they are active themselves.
        if (!node->active() || node->name() == name)
            return node->active() ? node : nullptr;
        for (const Ref<Node>& child : node->children())
            if (const Ref<Node> found = self(self, child))
                return found;
        return nullptr;
    };
    return search(search, Global::uiMsgReceive->node());
}

void AtTheLogin::tap(const Text& name)
{
    const Ref<Node> node = shown(name);
    ASSERT_TRUE(node) << name;
    tapWithFinger(node->below<Widget>()->node());
    App::step(0.02);
}

void AtTheLogin::type(const Text& input, const Text& text)
{
    tap(input);
    // Thirty backspaces clear the field first; a longer old text would keep its beginning.
    Input::feed(TypedText{Text(30, '\b') + text});
    App::step(0.02);
    App::step(0.02);
}

Text AtTheLogin::read(const Text& label)
{
    const Ref<Node> node = shown(label);
    return node ? Label::strip(node->below<Label>()->text()) : "(not shown)";
}

Text AtTheLogin::dialogText()
{
    return until([] { return bool(dialog()); }) ? read("content_lbl") : "(no dialog)";
}

int AtTheLogin::heard(int32_t request) const
{
    return int(std::ranges::count(game->heard, request));
}
