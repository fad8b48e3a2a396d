/*
 * Loads the panel of a tab, places it in the window and starts it. SetWhichMenu has to come before
 * ShowPanel, because LoadDone and stackWindow read curMenuInfo. LoadDone may run within ShowPanel
 * or later, and an empty curContent marks that the content is still awaited.
 */
#include "ui/windows/bq_menu_content.h"

#include "core/custom_behavior.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/time/new_day.h"
#include "engine/base/letter_case.h"
#include "engine/widgets/panel.h"
#include "ui/panels/awaited_page.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window.h"

#include <fmt/format.h>

void BqMenuContent::SetWhichMenu(const Ref<FullShieldWindowMsg>& menu)
{
    curMenuInfo = menu;
}

void BqMenuContent::ShowPanel(const Text& nameAssetbundle, const Value& initParam)
{
    this->nameAssetbundle = nameAssetbundle;
    // "bag.assetbundle" becomes "bag". LoadDone compares this with a blueprint name in lower case,
    // so a capital letter here would keep the content from appearing.
    curPanelName = replaceAll(nameAssetbundle, ".assetbundle", "");
    // Emptied before the request, because LoadDone drops its result when it finds content in
    // place.
    destroy(std::exchange(curContent, nullptr));
    UIManager::loadTemplate(curPanelName, {this, &BqMenuContent::LoadDone}, initParam);

    // The window is put in front already, so that the player can close it however long its content
    // takes.
    if (!curContent)
        stackWindow();
}

void BqMenuContent::LoadDone(const Value& retval, const Value& param)
{
    if (!retval.is<Ref<Node>>())
        return LoggerHelper::Error(fmt::format("the tab {} of {} has no content '{}'",
                                               curMenuInfo->menuUid, curMenuInfo->assetKey,
                                               nameAssetbundle));
    const auto blueprint = retval.exact<Ref<Node>>();
    if (node()->dying() || curContent || lowerCase(blueprint->name()) != curPanelName)
        return;  // the player has gone to another tab, or closed the window
    curContent = instantiate(blueprint, node());
    curContent->setLocalScale({1, 1, 1});
    curContent->setLocalPosition({});
    AwaitedPage::begin(curContent);

    // Depths in the template are relative: a panel with 3 in a window at 40 gets 43, and so lies
    // above the frame.
    const int frameDepth = window()->component<Panel>()->depth();
    for (const Ref<Panel>& widgets : curContent->allBelow<Panel>(true))
        widgets->setDepth(frameDepth + widgets->depth());
    stackWindow();

    if (const auto view = curContent->component<CustomBehavior>()) {
        // The view gets its window and menu before Init, so Init can rely on both.
        view->PanelInstanceId = window()->instanceId();
        view->Requestor(curMenuInfo);
        view->Init(param);
    }
    MsgDispatch::SendMsg(LocalMsgType::REFRESH_GAME_FRAME);
    Global::UIOpenSound();
}

void BqMenuContent::stackWindow()
{
    UIManager::RemoveCacheUIPanel(window());
    UIManager::ChangeSortLayer(window(), curMenuInfo->modelZ, false);
}

Ref<Node> BqMenuContent::window() const
{
    return node()->above<BqWindow>()->node();
}

void BqMenuContent::ReActivePanel()
{
    if (!curContent)
        return;
    for (const Ref<DailyRequest>& request : curContent->allBelow<DailyRequest>())
        request->repeat();
    // OnStart runs again on each call, so a view's OnStart has to bear repetition.
    if (const auto view = curContent->component<CustomBehavior>())
        view->OnStart();
}

void BqMenuContent::onDestroy()
{
    Global::CloseButtonSound();
}
