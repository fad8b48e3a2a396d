/*
 * Starts and stops the whole program inside a test process, against a local web server. launch()
 * clears the remains of an earlier run and loads the first scene; run() then steps frames until a
 * dialog or the login shows. Tests can answer the dialog and ask which files were requested and
 * which errors were logged.
 */
#include "tests/boot/program_start.h"

#include "assets/cache/assets_manager.h"
#include "assets/config.h"
#include "boot/update/game_http_manager.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/scripts/lua_manager.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "tests/ui/finger.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/panels/ui_manager.h"
#include "main_screen/controller/ui_msg_receive.h"

#include <thread>

ProgramStart::ProgramStart()
    : web(useRealPackage()), collectErrors_([this](const Text& line, const Text&, LogType type) {
          if (type >= LogType::Error)
              errors_.push_back(line);
      })
{
    Device::setup().channel.initUrl = web.url() + "/init";
    // Clears up before the collector is attached, so errors from the remains of another test are
    // not counted.
    kill();
    engine::Log::received().add(collectErrors_);
}

const sandbox::Accounts& ProgramStart::useRealPackage()
{
    Device::setup().packagePath = package;
    return accounts;
}

ProgramStart::~ProgramStart()
{
    engine::Log::received().remove(collectErrors_);
    kill();
}

void ProgramStart::kill()
{
    // Without uiMsgReceive no interface has been set up that could be closed.
    if (Global::uiMsgReceive)
        UIManager::CloseAll();
    App::useScene([] { return List<Ref<Node>>(); });
    reloadScene();
    // The old objects get their last frames before the static values are reset; afterwards they
    // could overwrite them again.
    App::step(0.02);
    App::step(0.02);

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

bool ProgramStart::runUntil(const std::function<bool()>& condition)
{
    using namespace std::chrono;
    // The limit is in real time. With at least 1 ms of sleep per frame, that allows 30000 frames
    // at most, or 600 seconds of game time.
    for (const auto end = steady_clock::now() + 30s; steady_clock::now() < end;) {
        App::step(0.02);
        if (condition())
            return true;
        std::this_thread::sleep_for(1ms);
    }
    return false;
}

Ref<CommTipData> ProgramStart::dialog()
{
    // Needs a launched program. The window exists all the time, and only its active state tells
    // whether it is on show.
    const auto dialog = Global::uiMsgReceive->longstandingWindow->below<CommTipData>();
    return dialog->mObj_go->active() ? dialog : nullptr;
}

Text ProgramStart::run()
{
    if (!runUntil([] { return dialog() || UIManager::IsPanelDisplay("login"); }))
        return "(the start hangs)";
    return dialog() ? Label::strip(dialog()->content_lbl->text()) : "login";
}

void ProgramStart::pressButton()
{
    App::step(0.02);
    tapWithFinger(dialog()->MButton_btn->node());
}

void ProgramStart::publish(const Text& path, const Text& content, bool isNeededAtStart)
{
    web.publish(path, Bytes(content.begin(), content.end()), isNeededAtStart);
}

std::vector<Text> ProgramStart::downloads()
{
    std::vector<Text> paths;
    // Works on one snapshot; requests that arrive meanwhile are left for the next call.
    const auto requests = web.requests();
    for (; requestsSeen_ < requests.size(); ++requestsSeen_)
        if (const Text& path = requests[requestsSeen_].path;
            path.starts_with("/files/") || path.starts_with("/mirror/"))
            paths.push_back(path);
    return paths;
}

std::vector<Text> ProgramStart::errors()
{
    // Hands over waiting log lines first, or the newest errors would be missed.
    engine::Log::deliver();
    return std::exchange(errors_, {});
}
