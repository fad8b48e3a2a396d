/*
 * Starts, stops and restarts the client within one process, against a local web service. launch()
 * clears away the previous run and loads the scene again, and run() steps on until there is a
 * dialog or the login to look at. pressButton() answers a dialog through real touch input, after
 * which run() can be called again. Files in the temporary folder outlast a kill, so a test can see
 * what a second start makes of them.
 */
#include "tests/kit/program_start.h"

#include "assets/cache/assets_manager.h"
#include "assets/config.h"
#include "boot/update/game_http_manager.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/scripts/lua_manager.h"
#include "engine/platform/input.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/tour/finger.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/panels/ui_manager.h"

ProgramStart::ProgramStart() : web(useRealPackage())
{
    Device::setup().channel.initUrl = web.url() + "/init";
    allowError();  // most of these tests are about what goes wrong, and look at errors()
}

sandbox::Accounts& ProgramStart::useRealPackage()
{
    // The temporary folder has already pointed the package path at itself. This sets it back to
    // the path saved in `package`, and does so while `web` is being initialised, so that the web
    // service is built with the real package in place.
    Device::setup().packagePath = package;
    return accounts;
}

ProgramStart::~ProgramStart()
{
    kill();
}

void ProgramStart::kill()
{
    // Before the first launch there is no interface, and so no panel to close.
    if (Global::uiMsgReceive)
        UIManager::CloseAll();
    // Reloading an empty scene removes the old program's nodes without starting a new one.
    App::useScene([] { return List<Ref<Node>>(); });
    reloadScene();
    App::step(0.02);
    App::step(0.02);

    // These globals belong to no node, so they survive the reload. They are reset by hand, or one
    // launch would hand its settings to the next. A global that the start newly fills needs a line
    // here too.
    config::assetsVersion = "0";
    config::assetsURL = config::assetsURL2 = config::serverVerify = config::noticeQueryUrl = "";
    config::configDomainName.clear();
    GameConfigManager::ASSET_CACHE_NAME_D = "cache/";
    GameHttpManager::ServerInfoList = {};
    AssetsManager::FinishUpdateProcess = false;
    NewLuaManager::trustedPatch.clear();
}

void ProgramStart::launch()
{
    kill();
    App::useScene(readScene);
    App::step(0.02);
}

Ref<CommTipData> ProgramStart::dialog()
{
    const auto dialog = Global::uiMsgReceive->longstandingWindow->below<CommTipData>();
    // The dialog's node stays in the scene while hidden, so being active is what counts as open.
    return dialog->mObj_go->active() ? dialog : nullptr;
}

Text ProgramStart::run()
{
    frames(1);  // a dialog is asked for by an event, and opens a frame later
    if (!until([] { return dialog() || UIManager::IsPanelDisplay("login"); }))
        return "(the start hangs)";
    // A dialog takes precedence if the login is open as well.
    return dialog() ? Label::strip(dialog()->content_lbl->text()) : "login";
}

void ProgramStart::pressButton()
{
    static int32_t finger = 100;
    ++finger;  // a quick second tap of one finger would count for the question before
    App::step(0.02);
    const Vec2 place = sandbox::Finger::middleOf(dialog()->MButton_btn->node());
    // Press and release go into separate frames, so the client sees a whole tap.
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        engine::Input::feed(engine::Touch{finger, phase, place});
        frames(1);
    }
}

void ProgramStart::publish(const Text& path, const Text& content, bool isNeededAtStart)
{
    web.publish(path, Bytes(content.begin(), content.end()), isNeededAtStart);
}

std::vector<Text> ProgramStart::downloads()
{
    std::vector<Text> paths;
    const auto requests = web.requests();
    // The index runs over every request, also those of other paths. With 3 seen and 5 made, this
    // call looks at numbers 3 and 4, and the next one starts at 5.
    for (; requestsSeen_ < requests.size(); ++requestsSeen_)
        if (const Text& path = requests[requestsSeen_].path;
            path.starts_with("/files/") || path.starts_with("/mirror/"))
            paths.push_back(path);
    return paths;
}
