/*
 * Opens three loading screens with invented progress, so that they can be viewed without a real
 * load. Two of them are filled in by a callback that receives the opened panel.
 */
#include "sandbox/boot/loading_samples.h"

#include "assets/cache/assets_manager.h"
#include "boot/loading/loading_panel_data.h"
#include "boot/loading/progress_ui_panel.h"
#include "core/events/event_ids.h"
#include "core/text/preload_text.h"
#include "ui/panels/ui_manager.h"

void LoadingSamples::loadingpanel()
{
    UIManager::Open("loadingpanel", 0);
    // The sizes are fixed: 13 million of 48 million bytes, put after the same text that a real
    // update shows.
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_LOADING_TIP,
                         preloadText("Now_Loading_Res") +
                             AssetsManager::ConvertToFileSizeString(13'000'000, 48'000'000));
}

void LoadingSamples::progressuipanel()
{
    UIManager::Open("progressuipanel", {}, 0, {}, [](const Ref<Node>& panel) {
        const auto bar = panel->component<ProgressUIPanel>();
        bar->ShowProgressUI();
        bar->UpdateProgress(100);
    });
}

void LoadingSamples::reconnectbar()
{
    UIManager::Open("reconnectbar", {}, 0, {}, [](const Ref<Node>& panel) {
        panel->component<LoadingPanelData>()->StartLoadProcess(0, false);
    });
}
