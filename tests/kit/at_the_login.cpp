/*
 * Brings the whole program up to the login panel against local servers, and follows it into the
 * game. The constructor sets up the game server and the web answers before arrive() launches the
 * program, and each request to the game server is copied into `requests`. The methods that wait
 * poll the program's state through until(), so a step that never comes ends in a failed result and
 * not in a hang.
 */
#include "tests/kit/at_the_login.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

AtTheLogin::AtTheLogin()
{
    keepOnReload(game->node());
    game->open(accounts);
    game->overhear = [this](const sandbox::Request& request) { requests.push_back(request); };
    web.setGamePort(game->port());
    web.answer("/notices", R"({"data": []})");
}

AtTheLogin::~AtTheLogin()
{
    // The server's callback writes to `requests` through `this`, so the server goes here, while
    // the members still exist.
    destroyNow(game->node());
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
        // The text comes without its outer braces, and its members win over the defaults. So
        // "\"port\": 1" replaces the port of `game`, and a member that is null is removed.
        server.merge_patch(nlohmann::json::parse("{" + members + "}"));
    }
    // Doubled braces stand for single ones in the format.
    web.changeInit(fmt::format(
        R"({{"server_info": [{{"plat_id": "1", "last_server": {}, "server_list": {}}}]}})",
        proposed, list.dump()));
}

bool AtTheLogin::opens(const Text& panel)
{
    // The character panel doesn't count as ready while its mask is shown.
    const auto isReady = [&] {
        return UIManager::IsPanelDisplay(panel) && !GameSdkManager::_instance()->LoginVerifying &&
               !(panel == "characterpanel" && shown("mask_go"));
    };
    const bool isOpen = until(isReady);
    pass(0.2);
    // The panel may become unready again shortly after it opens, so the condition must hold once
    // more after the pause.
    return isOpen && until(isReady);
}

bool AtTheLogin::entersTheGame()
{
    return until([] { return Global::uiMsgReceive->isInGame && !shown("mBg"); });
}

Text AtTheLogin::dialogText()
{
    return until([] { return bool(dialog()); }) ? read("content_lbl") : "(no dialog)";
}

int AtTheLogin::heard(int32_t request) const
{
    // Counts from the start of the fixture, so a caller that waits for a new request compares with
    // an earlier count, as answerTo() does.
    return int(std::ranges::count(requests, request, &sandbox::Request::id));
}
