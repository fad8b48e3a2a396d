/*
 * Runs a window with a menu of buttons at one side and one page at a time. readMenu takes the
 * functions and captions from a setting, listButtons makes a button for those that are open, and
 * select puts up the page of a button. The three are tied together by the function number, which
 * is the key of both maps, the name of the button node and the id of the page. The menu must be
 * read before onStart, which lists the buttons and opens the first page.
 */
#include "equipment/window/paged_window.h"

#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/widgets/panel.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

void PagedWindow::readMenu(const Text& settingKey)
{
    listen(LocalMsgType::FRESH_RED_POINT, &PagedWindow::FreshRedPoint);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &PagedWindow::listButtons);
    for (const Text& entry : TableText::entries(Global::GetGlobalConfig(settingKey), '#')) {
        const List<Text> parts = TableText::entries(entry, '_');
        // An entry such as "12_Gems" gives the function 12 and the caption "Gems". Without the "_"
        // the function is 0, which counts as bad.
        const int32_t function = parts.size() > 1 ? BQUtil::ParseInt(parts[0]) : 0;
        // A bad or repeated entry ends the reading, and the entries before it stay in the menu.
        if (function == 0 || gemSystem_Uid_Name_Pairs.has(function))
            return LoggerHelper::Error("the menu " + settingKey + " has a bad entry: " + entry);
        gemSystem_Uid_Name_Pairs.set(function, parts[1]);
    }
}

void PagedWindow::Init(const Value& param)
{
    openPanelUID = numberIn(param);
}

void PagedWindow::onStart()
{
    // The buttons have to exist before a page is chosen, because a function without a button is
    // not opened.
    listButtons();
    menuBar->resetPosition();
    if (const int32_t first = openPanelUID != 0 ? openPanelUID : defaultUID;
        uid_menuBtnObj_Pairs.has(first))
        select(first);
}

// Lists the buttons of all open functions in the order of the menu. When a new level opens a
// function, its button comes in between.
void PagedWindow::listButtons()
{
    for (const auto& [function, caption, _] : gemSystem_Uid_Name_Pairs)
        if (SystemOpenUtil::CheckSystemOpen(function) && isFunctionOpen(function)) {
            if (!uid_menuBtnObj_Pairs.has(function))
                addButton(function, caption);
            // Moving each open button to the end in turn restores the menu's order. If 1 and 3 are
            // there and 2 opens, 2 is added last, and the moves then give 1, 2, 3.
            uid_menuBtnObj_Pairs.at(function)->moveLast();
        }
    menuBarGrid->reposition();
    FreshRedPoint();
}

void PagedWindow::addButton(int32_t function, const Text& caption)
{
    const Ref<Node> button = Global::AddWidget(menuBarGrid->node(), menuBtn);
    // OnClickMenuBtn reads the function back from this name, so it must stay a plain number.
    button->setName(std::to_string(function));
    button->setActive(true);
    button->below<Label>(true)->setText(caption);
    // The click keeps only the function number and looks the button up when it is tapped.
    button->events().click = {Ref(this), [this, function] {
                                  const Ref<Node> tapped = uid_menuBtnObj_Pairs.at(function);
                                  OnClickMenuBtn(tapped->component<Sprite>(),
                                                 tapped->below<Label>(true));
                              }};
    markTab(button->component<Sprite>(), false);
    uid_menuBtnObj_Pairs.set(function, button);
}

void PagedWindow::OnClickMenuBtn(const Ref<Sprite>& button, const Ref<Label>&)
{
    select(BQUtil::ParseInt(button->node()->name()));
}

void PagedWindow::select(int32_t function)
{
    Global::OpenCloseSound();
    if (function == selectedUID)
        return;
    FreshRedPoint();
    // If there is no page for the function, the old page and the marked button both stay.
    if (!showPage(function))
        return;
    selectedUID = function;
    for (const auto& [other, button, _] : uid_menuBtnObj_Pairs)
        markTab(button->component<Sprite>(), other == function);
}

bool PagedWindow::showPage(int32_t function)
{
    constexpr int32_t pageDepth = 10;
    int32_t index = pageIds.size() - 1;
    // The search runs from the end, so of two pages with the same id the later one wins. pageIds
    // and pageBlueprints share their index and must grow together.
    while (index >= 0 && pageIds[index] != function)
        --index;
    if (index < 0)
        return false;
    // The old page goes only now that a new one is certain, so a failed search does not leave the
    // window empty.
    for (const Ref<Node>& old : prefTrans->children())
        destroy(old);
    const Ref<Node> page = Global::AddWidget(prefTrans, pageBlueprints[index]);
    // A Panel is added only if the page brings none, before the layer of the page is set.
    if (!page->component<Panel>())
        page->add<Panel>();
    UIManager::ChangeInternalLayer(PanelInstanceId, page, pageDepth, 0);
    return true;
}

void PagedWindow::FreshRedPoint()
{
    // Every button needs a child with exactly this name, spelled as it is here.
    for (const auto& [function, button, _] : uid_menuBtnObj_Pairs)
        button->find("redPont")->setActive(RedPointTipsData::HasRedPoint(function));
}
