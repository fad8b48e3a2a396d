#include "assets/cache/package_only.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "sandbox/samples/number_row.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/windows/bq_menu_controller.h"
#include "ui/windows/bq_window_mgr.h"
#include "ui/windows/menu_info.h"

#include <benchmark/benchmark.h>
#include <fmt/format.h>

// Measures what panels cost the processor, in whole frames up to their draw calls.
namespace {

constexpr int32_t firstTab = 700'001;

void frame()
{
    App::step(0.02);
}

void enterGame()
{
    if (Global::mInterClient)
        return;
    usePackageOnly();
    usePackagedTables();
    addInterface();
    WindowSamples::enterAs(40);
    frame();
}

void openWindow()
{
    UIManager::Open("bqmenu", make<FullShieldWindowMsg>("menu_bench", "", ""));
    frame();
}

void closeWindow()
{
    BqWindowMgr::Instance->curWindow->bqMenuBg->Close();
    frame();
}

// Opens a window with so many tabs. Its resources are loaded when this returns.
void openFirstWindow(int rows)
{
    enterGame();
    std::vector<Text> tabs;
    for (int32_t uid = firstTab; uid < firstTab + rows; ++uid) {
        Global::mInterClient->serverSystemOpenDic.set(uid, 1);
        tabs.push_back(fmt::format(
            R"({{"UID": {}, "Name": "页签{}", "ShowCoinBar": true, "Path": "handbookpage.assetbundle"}})",
            uid, uid - firstTab));
    }
    BqWindow::cacheMenuDic.set(
        "menu_bench",
        BqWindow::CreateMenuNew(fmt::format(
            R"({{"title": "bench", "nolist": false, "menus": [{}]}})", fmt::join(tabs, ","))));
    openWindow();
    while (!BqWindowMgr::Instance->node()->below<MenuInfo>()->effect_go)
        frame();
}

// With 50 tabs, the frames that open and close the window should take at most 2 ms together.
void openAndCloseWindow(benchmark::State& state)
{
    openFirstWindow(int(state.range(0)));
    state.counters["rows"] = BqWindowMgr::Instance->curWindow->bqMenuBg->leftButtonList.size();
    closeWindow();
    for (auto _ : state) {
        openWindow();
        closeWindow();
    }
}
BENCHMARK(openAndCloseWindow)->Arg(5)->Arg(50)->Unit(benchmark::kMicrosecond);

// Scrolls a list of so many entries to its end and back, by one row in each frame.
void scrollList(benchmark::State& state)
{
    enterGame();
    const int entries = int(state.range(0));
    const Ref<Node> list = Node::create("list", Global::uiMsgReceive->Windows);
    const auto panel = list->add<Panel>();
    panel->setClipping(Clipping::Soft);
    panel->setBaseClipRegion({0, -280, 400, 600});
    const auto view = list->add<ScrollView>();
    const Ref<Node> row = Node::createTemplate("row"), rows = Node::create("rows", list);
    row->add<Label>();
    row->add<NumberRow>();
    for (const Ref<Node>& node : {list, row})
        node->setLayerBelow("Quill");
    const auto scroll = list->add<QuillInfiniteScroll>();
    scroll->ItemHight = 40;
    scroll->InitCellData(entries, row, rows, 0);

    const int way = entries - rows->childCount();
    int moves = 0;
    for (auto _ : state) {
        view->moveBy({0, moves++ / way % 2 ? -scroll->ItemHight : scroll->ItemHight});
        frame();
    }
    state.counters["rows"] = rows->childCount();
    destroyNow(list);
}
BENCHMARK(scrollList)->Arg(100)->Arg(10000)->Unit(benchmark::kMicrosecond);

// Measures a red point that goes on and off. It is a leaf below one of 50 tabs, each of which has
// so many leaves.
void changeRedPoint(benchmark::State& state)
{
    constexpr int tabs = 50;
    const auto leaves = int32_t(state.range(0));
    RedPointTipsData::subDic.clear();
    RedPointTipsData::mainDic.clear();
    RedPointTipsData::InitDic();
    for (int32_t tab = firstTab; tab < firstTab + tabs; ++tab)
        for (int32_t leaf = 0; leaf < leaves; ++leaf)
            RedPointTipsData::subDic[tab].add(tab * 1000 + leaf);
    openFirstWindow(tabs);

    const int32_t leaf = firstTab * 1000;
    for (auto _ : state) {
        Global::mInterClient->mRedPointDic[leaf] ^= 1;
        MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT, leaf, true);
    }
    closeWindow();
}
BENCHMARK(changeRedPoint)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);

}
