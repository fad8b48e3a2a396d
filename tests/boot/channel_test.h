#pragma once

#include "assets/config.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/deployment.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/model_manager.h"
#include "device/channel_agent.h"
#include "device/scheduler.h"
#include "engine/base/clock.h"
#include "engine/scene/scene.h"
#include "engine/script/method_patch.h"
#include "sandbox/server/web_service.h"
#include "tests/boot/device_spy.h"
#include "tests/boot/test_package.h"
#include "tests/kit/client_test.h"
#include "ui/dialog/tip_param.h"
#include "world/map/display_map.h"

#include <thread>

namespace {  // keeps the tests out of the registry, which can't make them by name

// Notes what the player sees, what would be sent to the game server, and what stands in the log.
struct Onlooker : Callable, Listener {
    std::vector<Ref<TipParam>> dialogs;
    std::vector<Text> notices, toServer;
    int returnsToLogin = 0;
    Text log;

    Onlooker()
    {
        listen(LocalMsgType::PUBCONFIRMWINDOWS, &Onlooker::seeDialog);
        listen(LocalMsgType::ADDTASKTIPS, &Onlooker::seeNotice);
        listen(LocalMsgType::BACKLOGIN, &Onlooker::seeReturn);
    }
    void seeDialog(const Ref<TipParam>& dialog) { dialogs.push_back(dialog); }
    void seeNotice(const Text& notice) { notices.push_back(notice); }
    void seeReturn() { ++returnsToLogin; }
    void seeLog(const Text& line) { log += line + "\n"; }

    // Replaces the two methods with which the client sends messages to the server's systems, and
    // notes each message as "misc 110 [8,1]".
    Value call(std::span<const Value> sent) override
    {
        toServer.push_back(textOf(sent[1]) + " " + textOf(sent[2]) + " " + textOf(sent[3]));
        return {};
    }
};

// The role (12)Hero of the account "ann" on server 12, a desktop's channel, and the operator's web
// service on loopback. The time stands at 1700000000. Each file derives a class of its own.
struct ChannelTest : ClientTest {
    using Trouble = sandbox::WebService::Trouble;

    const TestPackage package;
    sandbox::Accounts accounts;
    sandbox::WebService web{accounts};
    const DeviceSpy channel{"com.orvel.channel.ChannelAgent", true};
    const Ref<Onlooker> seen = make<Onlooker>();
    const Ref<Orvel::Scheduler> scheduler = Orvel::Scheduler::Instance();
    const Ref<GameSdkManager> sdk = fresh<GameSdkManager>();
    const Ref<GameHttpManager> start = fresh<GameHttpManager>();
    const Ref<GameHttpReportedManager> reports = fresh<GameHttpReportedManager>();

    ChannelTest()
    {
        Clock::use({[] { return 0.0; },
                    [] { return int64_t((1'700'000'000.5 - Clock::realTime()) * 1e6); }});
        Log::deliver();
        Log::received().add({seen, &Onlooker::seeLog});
        for (const Method* way : waysToServer())
            reflect::MethodPatch::install(*Registry::find("InterClient"), *way, seen);

        Device::Setup& device = Device::setup();
        device.id = "phone 1";
        device.version = "2.1.0";
        device.network = [] { return Network::Local; };
        device.channel = {"7", "3", web.url() + "/init",
                          R"({"user": "ann", "token": "t0ps3cret"})"};
        deployment().reportHost = deployment().payHost = "";
        deployment().roleRecordSalt = "the-salt";
        deployment().giftFetchKey = "the-gift-key";
        config::configDomainName = web.url().substr(Text("http://").size());
        config::useHttps = false;
        config::serverVerify = web.url() + "/verify";
        config::giftFetchUrl = web.url() + "/gift";
        config::serverThisID = 1012;

        DisplayMap::mServerId = "12";
        DisplayMap::mServerName = "青云";
        sdk->login_user->user_id = "ann";
        self->roleID = 1234567;
        self->mName = "(12)Hero";
        self->mLevel = 30;
        self->mDiamond = 50;
        tips({"G_S_M_10380", "G_S_M_10381", "p_10209"});
    }

    ~ChannelTest() override
    {
        for (const Ref<Node>& made :
             {sdk->node(), start->node(), reports->node(), scheduler->node()})
            destroyNow(made);
        for (const Method* way : waysToServer())
            reflect::MethodPatch::remove(*way);
        Log::received().remove({seen, &Onlooker::seeLog});
        MsgDispatch::instance()->ClearMsg();
        Clock::use(Clock::systemTime());
        GameConfigManager::SET_BQ_DEMO(false);
        deployment() = deploymentBefore_;
        config::configDomainName = config::serverVerify = config::giftFetchUrl = "";
        config::serverThisID = 1001;
        DisplayMap::mServerId = DisplayMap::mServerName = DisplayMap::mLoginName = "";
    }

    // Runs frames until the condition holds, and one more for the events that have come with it.
    // The game's time hardly moves meanwhile.
    void waitFor(const std::function<bool()>& holds)
    {
        for (int i = 0; i < 20'000 && !holds(); ++i) {
            App::step(0.0001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(holds());
        App::step(0.0001);
    }
    void waitForLog(const Text& line)
    {
        waitFor([&] { return seen->log.find(line) != Text::npos; });
    }
    // Returns the requests that have come to a service, with their queries.
    std::vector<Text> asked(const Text& path) const
    {
        std::vector<Text> targets;
        for (const auto& request : web.requests(path))
            targets.push_back(request.target);
        return targets;
    }

private:
    template<class Manager>
    static Ref<Manager> fresh()
    {
        destroyNow(Manager::_instance()->node());
        return Manager::_instance();
    }
    static std::array<const Method*, 2> waysToServer()
    {
        const Class& client = *Registry::find("InterClient");
        return {Registry::methods(client, "LuaMsg")[0].entry,
                Registry::methods(client, "ByteLuaMsg")[0].entry};
    }

    const Deployment deploymentBefore_ = deployment();
};

}
