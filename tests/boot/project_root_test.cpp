/*
 * Boots the program's first scene and checks which nodes, services and panels it leaves behind.
 * The fixture reads the scene with an init address where nothing answers and steps one frame, so
 * each test starts from a boot that waits for its update. The tests then send the messages that
 * end the update's stages themselves, load what these ask for, and compare the names and places of
 * nodes. The scene and the panels are shared by the process, so the destructor empties both.
 */
#include "boot/project_root.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "device/scheduler.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/features.h"
#include "tests/boot/test_package.h"
#include "ui/assets/ui_effect_node.h"
#include "ui/panels/ui_manager.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

std::vector<Text> childrenOf(const Ref<Node>& node)
{
    std::vector<Text> names;
    for (const Ref<Node>& child : node->children())
        names.push_back(child->name());
    return names;
}

// The program's first scene after one frame. No service answers, so the update gets nowhere.
struct StartUp : testing::Test {
    StartUp()
    {
        App::useScene(readScene);
        App::step(0.02);
    }
    ~StartUp() override
    {
        // The panels are closed while their scene still stands. The empty scene then takes its
        // place, and the frame after it lets the change take effect before the next test boots.
        UIManager::CloseAll();
        App::useScene([] { return List<Ref<Node>>(); });
        reloadScene();
        App::step(0.02);
        Device::setup().channel.initUrl = initUrl;
    }

    // A member's initializer runs before the constructor's body, so the scene already starts with
    // the replaced address. The exchange hands back the old one, which the destructor restores.
    const Text initUrl = std::exchange(Device::setup().channel.initUrl, "http://127.0.0.1:1/init");
};

TEST_F(StartUp, HasOneSchedulerHoweverOftenTheSceneIsLoaded)
{
    reloadScene();
    App::step(0.02);
    App::step(0.02);
    int calls = 0;
    const auto listener = Orvel::Scheduler::AddFrameListener([&] { ++calls; });
    App::step(0.02);
    Orvel::Scheduler::RemoveFrameListener(listener);
    // A scheduler left over from the first load would call the listener too, and the one step
    // would count 2.
    EXPECT_EQ(calls, 1);
}

TEST_F(StartUp, MakesTheServicesInTheirOrderAndThenShowsTheGame)
{
    // Sorted places mean that the nodes follow each other in the order of this list; other nodes
    // may stand between them.
    std::vector<int> places;
    for (const char* name : {"uiroot", "Dispatcher", "BQ_Recieve", "Notification",
                             "poolmanager(Clone)", "audiomanager(Clone)", "GameConfigManager",
                             "assetcache(Clone)", "GameHttpManager", "GameHttpReportedManager"}) {
        ASSERT_TRUE(findNode(name)) << name;
        places.push_back(findNode(name)->index());
    }
    EXPECT_EQ(places[0], 0) << "the interface's root comes first in the scene";
    EXPECT_TRUE(std::ranges::is_sorted(places));
    EXPECT_TRUE(findNode("GameRoot")->active());

    const UIMsgReceive& ui = *Global::uiMsgReceive;
    EXPECT_THAT(childrenOf(ui.outputPanel), ElementsAre("netloading", "voicecontroller"));
    EXPECT_THAT(childrenOf(ui.Login), ElementsAre("logincontroller"));
    EXPECT_EQ(ui.mNetLoadingIcon, ui.outputPanel->child(0));
    EXPECT_TRUE(ui.loginController);
}

TEST_F(StartUp, OpensThePoolsWhenTheUpdateCheckIsDone)
{
    usePackageOnly();
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_CHECK_COMPLETE, {}, true);
    TestPackage::load();
    const Ref<Object> pools = featureInstance("PoolManager", "Instance");
    const auto holder = callFeature(pools, "Spawn", "UIEffectPool", nullptr).to<Ref<Node>>();
    ASSERT_TRUE(holder);
    EXPECT_TRUE(holder->component<UIEffectNode>());
}

TEST_F(StartUp, PutsTheMainScreenBehindAllPanelsWhenTheUpdateHasFinished)
{
    const TestPackage package;
    // The message only starts the work, so the load has to follow it before the children are
    // compared.
    const auto finishUpdate = [] {
        MsgDispatch::SendMsg("GameHttpManager_UpdateFinish");
        TestPackage::load();
    };
    const UIMsgReceive& ui = *Global::uiMsgReceive;
    finishUpdate();
    EXPECT_THAT(childrenOf(ui.outputPanel), ElementsAre("netloading", "voicecontroller"))
        << "there is no main screen";

    package.addTemplate("mainpanel", "{components: {Panel: }}");
    finishUpdate();
    EXPECT_THAT(childrenOf(ui.outputPanel),
                ElementsAre("mainpanel(Clone)", "netloading", "voicecontroller"));
    EXPECT_EQ(ui.mMainPanel, ui.outputPanel->child(0)->component<Panel>());
}

TEST_F(StartUp, MakesTheStandingWindowsOnceWhenTheirResourcesAreThere)
{
    const auto window = [](const char* name) { return Node::createTemplate(name); };
    // The empty entry must be passed over without ending the round: "shop" comes after it and is
    // still expected.
    ProjectRoot::_instance()->dontDestroyWindow = {window("bag"), nullptr, window("shop")};
    const Ref<Node> parent = Global::uiMsgReceive->longstandingWindow;
    std::vector<Text> expected = childrenOf(parent);
    expected.insert(expected.end(), {"bag", "shop"});
    // The second message must add nothing, so both rounds compare with the same list.
    for (int i = 0; i < 2; ++i) {
        MsgDispatch::SendMsg(LocalMsgType::UPDATE_LOAD_DEP_COMPLETE, {}, true);
        EXPECT_EQ(childrenOf(parent), expected);
    }
}

}
