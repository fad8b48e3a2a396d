/*
 * Opens, stacks and closes panels through the static UIManager and checks their depth, their z and
 * what the callbacks hear. Default panels form a stack that begins at depth 201 and z -1000, while
 * panels on fixed layers have set places and don't move it. Where a newer template is known for a
 * bundle, the panel has to wait for the loader, whose callback the tests call by hand. A panel's
 * name is its key: while it is open, a second opening gives nothing.
 */
#include "assets/net_load_data.h"
#include "engine/assets/resource.h"
#include "engine/scene/scene.h"
#include "engine/script/lua.h"
#include "engine/script/method_patch.h"
#include "engine/widgets/panel.h"
#include "tests/kit/screen.h"

namespace {

class Panels : public Screen {
protected:
    // Opens a panel by its name. The end of the test closes it.
    static Ref<Node> open(const Text& name, const Value& param = {}, int32_t modelZ = 0,
                          UILayerType layer = UILayerType::Default)
    {
        // Filled by the callback, which has to run before Open() returns, as it holds a reference
        // to this local. It stays empty if no panel opens. Tests whose panel comes later through
        // the loader call UIManager::Open() themselves.
        Ref<Node> opened;
        UIManager::Open(
            name, param, modelZ, nullptr, [&](const Ref<Node>& panel) { opened = panel; }, false,
            layer);
        return opened;
    }
    // Makes a panel that isn't opened by its name.
    Ref<Node> make(const Text& name) const
    {
        const Ref<Node> panel = Node::create(name, root);
        panel->add<Panel>();
        return panel;
    }
};

TEST_F(Panels, ViewKnowsWhatItWasOpenedWithBeforeTheOpenerHearsOfIt)
{
    Value seen;
    UIManager::Open("plainpanel", 7, 0, nullptr, [&](const Ref<Node>& panel, const Value& param) {
        const auto view = panel->component<PlainPanelData>();
        EXPECT_EQ(view->PanelInstanceId, panel->instanceId());
        EXPECT_EQ(view->openedWith, param);
        seen = param;
    });
    EXPECT_EQ(seen, Value(7));
    EXPECT_TRUE(UIManager::IsPanelDisplay("plainpanel"));
    // Refused by name, so the opener isn't called and the helper returns an empty Ref.
    EXPECT_FALSE(open("plainpanel")) << "one is open already";
    UIManager::Close("plainpanel");
    EXPECT_FALSE(UIManager::IsPanelDisplay("plainpanel"));
}

TEST_F(Panels, WindowsStandInFrontOfTheLastOne)
{
    const Ref<Node> first = open("plainpanel");
    EXPECT_EQ(depthOf(first), 201);
    EXPECT_EQ(first->localPosition().z, -1000);

    const Ref<Node> second = open("commtip", {}, 1000);
    EXPECT_EQ(second->localPosition().z, -2000);
    const int top = depthOf(second);
    EXPECT_GT(top, 300);

    // Closing the lower window doesn't free its place for the next one. The new window must stand
    // at least 100 above the one that is left, or it would open behind it.
    UIManager::Close("plainpanel");
    EXPECT_GT(depthOf(open("plainpanel")), top + 99);
}

TEST_F(Panels, OneThatHasEndedByItselfLeavesTheStack)
{
    // Closes the panel from within its own opening, while UIManager is still busy with it.
    UIManager::Open("plainpanel", {}, 1000, nullptr, [] { UIManager::Close("plainpanel"); });
    // Destroys the node without telling UIManager, which has to find out by itself. The next
    // window must then get the first place again, 201 and -1000.
    destroyNow(open("commtip"));
    EXPECT_EQ(UIManager::GetDisplayPanelCount(), 0);
    const Ref<Node> next = open("plainpanel");
    EXPECT_EQ(depthOf(next), 201);
    EXPECT_EQ(next->localPosition().z, -1000);
}

// An update has brought a newer template of a panel, which comes with finishDownload().
struct UpdatedPanels : Panels {
    UpdatedPanels()
    {
        // The namespace is needed because Panels::make() hides the engine's function of that name.
        const auto newer = engine::make<UnpackAssetsData>();
        newer->m = "another digest";
        // A digest that differs from the known one sends the opening of commtip to the loader
        // instead of the template at hand.
        AssetsManager::_instance()->ServerUnpackAssetsDataDic.set("ab/commtip.assetbundle", newer);
    }
    // The dictionary belongs to a single shared instance, so an entry left in it would reach later
    // tests.
    ~UpdatedPanels() override { AssetsManager::_instance()->ServerUnpackAssetsDataDic.clear(); }

    // Answers the latest request. It hands over the template of plainpanel in place of commtip, so
    // that the tests can tell a loaded panel by its PlainPanelData.
    void finishDownload() const
    {
        const ValueList& asked = downloads->arguments;  // four more arguments follow the callback
        // Counted from the end: a request has seven arguments, so 7 - 5 = 2, the place of the
        // callback after the path at 1.
        asked[asked.size() - 5].to<Callback<Value, Value>>()(builtin<Node>("plainpanel"), {});
    }

    // Stands in for the loader and records its arguments, so nothing is loaded until a test
    // answers.
    const Ref<Calls> downloads = replace("InterSource.NetLoadData", "LoadPanelAsset");
};

TEST_F(UpdatedPanels, ComeThroughTheLoader)
{
    UIManager::Open("commtip");
    EXPECT_EQ(downloads->arguments[1], Value("ab/commtip.assetbundle"));
    EXPECT_FALSE(UIManager::IsPanelDisplay("commtip"));
    finishDownload();
    finishDownload();
    EXPECT_TRUE(UIManager::IsPanelDisplay("commtip"));
    EXPECT_EQ(root->allBelow<PlainPanelData>().size(), 1) << "a second answer is dropped";
}

TEST_F(UpdatedPanels, ShowWhatWasAskedForLast)
{
    UIManager::Open("commtip", "the first box");
    // Kept before the second request, so that the older answer can still be given once it is out
    // of date.
    const auto first = downloads->arguments[2].to<Callback<Value, Value>>();
    UIManager::Open("commtip", "the second box");
    first(builtin<Node>("plainpanel"), {});
    finishDownload();
    frames();
    const auto shownPanels = root->allBelow<PlainPanelData>();
    ASSERT_EQ(shownPanels.size(), 1);
    EXPECT_EQ(shownPanels[0]->openedWith, Value("the second box"));
}

TEST_F(UpdatedPanels, DontOpenOverTheLoginWhenTheGameHasEndedMeanwhile)
{
    UIManager::Open("commtip");
    // Taken away between request and answer: a panel asked for during a game is dropped if the
    // game has gone by then. The other way round, a game that begins while the panel loads doesn't
    // stop it.
    const Ref<InterClient> game = std::exchange(Global::mInterClient, nullptr);
    finishDownload();
    EXPECT_FALSE(UIManager::IsPanelDisplay("commtip"));

    UIManager::Open("commtip");  // the login asks a question, before there is a game
    Global::mInterClient = game;
    finishDownload();
    EXPECT_TRUE(UIManager::IsPanelDisplay("commtip"));
}

TEST_F(Panels, AScriptMayServeAnyOfThem)
{
    const auto scripts = engine::make<reflect::LuaEnvironment>(nullptr);
    // By returning true the patched function takes the opening over, so UIManager shows nothing
    // itself. The script leaves the path in a global for the test to read, and takes its patch off
    // again.
    scripts->run(R"(
        patch(client.InterSource.NetLoadData, "UseInsideUI", function(_, url) asked = url return true end)
        client.UIManager.Open("plainpanel")
        unpatch(client.InterSource.NetLoadData, "UseInsideUI"))",
                 "script", scripts->globals());
    EXPECT_EQ(scripts->globals()->get("asked"), Value("ab/plainpanel.assetbundle"));
    EXPECT_FALSE(UIManager::IsPanelDisplay("plainpanel"));
}

TEST_F(Panels, FixedLayersLeaveTheStackAlone)
{
    const struct {
        UILayerType layer;
        int depth;
        float z;
    } cases[] = {
        {UILayerType::Background, 11, 0},        {UILayerType::BackgroundTip, 21, 100},
        {UILayerType::Foreground, 5001, -28000}, {UILayerType::ForegroundTip, 5101, -29000},
        {UILayerType::ItemTips, 5151, -29500},   {UILayerType::ForegroundPanel, 5201, -30000},
        {UILayerType::Chapter, 5251, 0},         {UILayerType::Loading, 6001, -31000},
        {UILayerType::SystemTip, 6101, -32000},
    };
    for (const auto& [layer, depth, z] : cases) {
        const Ref<Node> panel = open("plainpanel", {}, 0, layer);
        EXPECT_EQ(depthOf(panel), depth);
        EXPECT_EQ(panel->localPosition().z, z);
        // The rows share one name, so the next opening would be refused without this.
        UIManager::Close("plainpanel");
    }
    // After nine fixed layers the first default window still gets 201.
    EXPECT_EQ(depthOf(open("plainpanel")), 201);
}

TEST_F(Panels, SubPanelStandsInsideItsWindow)
{
    const Ref<Node> part = make("part");
    UIManager::ChangeInternalLayer(part, 10, 0);
    EXPECT_EQ(depthOf(part), 0) << "there is no window";

    const Ref<Node> window = open("plainpanel");
    const Ref<Node> above = make("above");
    UIManager::AddOtherPanelLayer(above, false, 0);
    // A panel not opened by name also takes a place in the stack, here above the window at 201.
    EXPECT_EQ(depthOf(above), 302);

    // With a window given, the depth counts from that window even if another panel is in front:
    // 201 + 1 + 20 = 222.
    UIManager::ChangeInternalLayer(window->instanceId(), part, 20, -500);
    EXPECT_EQ(depthOf(part), 222);
    EXPECT_EQ(part->localPosition().z, -500);

    // With no window given, it counts from the frontmost panel, above: 302 + 1 + 10 = 313. The
    // next panel clears the part too, at 313 + 100 = 413.
    UIManager::ChangeInternalLayer(part, 10, 0);
    EXPECT_EQ(depthOf(part), 313);
    const Ref<Node> next = make("next");
    UIManager::AddOtherPanelLayer(next, false, 0);
    EXPECT_EQ(depthOf(next), 413);
    UIManager::RemoveOtherPanelLayer(next);
    UIManager::RemoveOtherPanelLayer(above);
}

TEST_F(Panels, TabbedWindowsAreLeftToTheirManager)
{
    std::vector<Text> heard;
    UIManager::SetFullShiledOpenImpl(
        [&](const Value& param) { heard.push_back(param.to<Text>()); });
    UIManager::SetFullShiledCloseImpl([&](bool all) { heard.push_back(all ? "all" : "one"); });
    open("plainpanel");
    open("commtip");
    // The last argument hands the opening to the handler set above, which gets the parameter
    // "shop" and not the panel's name.
    UIManager::Open("bqmenu", "shop", 0, nullptr, {}, true);
    UIManager::Close("bqmenu");
    // The name given is the one panel to keep; the tabbed windows are told to close as well.
    UIManager::CloseAll("commtip");
    EXPECT_THAT(heard, testing::ElementsAre("shop", "one", "all"));
    EXPECT_FALSE(UIManager::IsPanelDisplay("plainpanel"));
    EXPECT_TRUE(UIManager::IsPanelDisplay("commtip"));
    // Both handlers hold a reference to the local heard and would outlive it in the static
    // UIManager, so they are emptied here.
    UIManager::SetFullShiledOpenImpl({});
    UIManager::SetFullShiledCloseImpl({});
}

TEST_F(Panels, HiddenPanelStopsNobody)
{
    EXPECT_FALSE(UIManager::HasStopTaskPanel());
    const Ref<Node> panel = open("plainpanel");
    EXPECT_TRUE(UIManager::HasStopTaskPanel());
    panel->setActive(false);
    EXPECT_FALSE(UIManager::HasStopTaskPanel());
}

TEST_F(Panels, ThousandOpeningsLeaveNoMoreThanOne)
{
    const auto openAndClose = [] {
        open("commtip");
        open("plainpanel");
        App::step(0.02);
        UIManager::CloseAll();
        App::step(0.02);
        return countLiveObjects();
    };
    // Whatever one round leaves behind, such as things kept for reuse, is allowed. The count after
    // 1000 more rounds may not exceed it.
    const LiveObjects once = openAndClose();
    for (int i = 1; i < 1000; ++i)
        openAndClose();
    const LiveObjects now = openAndClose();
    EXPECT_LE(now.nodes, once.nodes);
    EXPECT_LE(now.components, once.components);
    EXPECT_LE(now.routines, once.routines);
}

}
