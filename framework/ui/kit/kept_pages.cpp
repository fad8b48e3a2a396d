/*
 * Ties the tabs of a hub to pages that are made on first choice and afterwards only hidden or
 * shown. add() collects the kinds, show() stores where pages and tabs belong, and listTabs() makes
 * a tab for each listed function that has a caption. Taps, show() and listTabs() all lead to
 * choose(), which finds or makes the page, hides the others, marks the tab and runs `chosen`. A
 * level change lists the tabs again.
 */
#include "ui/kit/kept_pages.h"

#include "core/ask_game.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/awaited_page.h"
#include "ui/red_points/red_point_tips_data.h"

void PageTab::onCreate()
{
    listen(LocalMsgType::FRESH_RED_POINT, &PageTab::freshRedPoint);
}

void PageTab::show(int32_t function, const Text& caption)
{
    function_ = function;
    name_lbl->setText(caption);
    freshRedPoint();
}

void PageTab::showChosen(bool isChosen)
{
    markTab(ground_btn, isChosen);
}

int32_t PageTab::function() const
{
    return function_;
}

void PageTab::freshRedPoint()
{
    // With function 0, as showChoices() passes it, the red point stays as it is.
    if (function_ > 0)
        redPoint_go->setActive(RedPointTipsData::HasRedPoint(function_));
}

KeptPages::KeptPages(Component* owner) : owner_(owner), isListed_(Game::isFunctionOpen)
{
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &KeptPages::listTabs);
}

void KeptPages::listBy(std::function<bool(int32_t)> isListed)
{
    isListed_ = std::move(isListed);
}

void KeptPages::add(int32_t function, const Text& caption, const char* page)
{
    if (const auto blueprint = builtin<Node>(page))
        add(function, caption, blueprint->component<CustomBehavior>(),
            [](CustomBehavior& view) { view.Init({}); });
}

void KeptPages::show(const AnyNode& parent, const AnyNode& tabs, const Ref<PageTab>& tabBlueprint,
                     int32_t asked)
{
    parent_ = parent;
    tabs_ = tabs;
    tabBlueprint_ = tabBlueprint;
    // Chosen before the tabs are listed, so that listTabs() marks the right one and doesn't open
    // the first page on the way.
    if (isOpen(asked))
        choose(asked);
    listTabs();
    for (const Ref<PageTab>& tab : shownRows<PageTab>(tabs_))
        if (tab->function() == chosen_)
            Global::CenterOnScrollView(tab->node()->above<ScrollView>(), tab->node());
}

void KeptPages::listTabs()
{
    // A level change may be heard before show() has said where the tabs belong.
    if (!tabs_)
        return;
    List<int32_t> listed;
    for (const Kind& kind : kinds_)
        if (!kind.caption.empty() && isOpen(kind.function))
            listed.add(kind.function);
    showRows(tabs_, tabBlueprint_, listed, [this](PageTab& tab, int32_t function) {
        tab.show(function, find(function)->caption);
        tab.showChosen(function == chosen_);
        tab.ground_btn->node()->events().click = {Ref(owner_),
                                                  [this, function] { choose(function); }};
    });
    // Covers the first showing, when `chosen_` is 0, and a chosen function that is no longer
    // listed. A page without a tab stays as long as its function is open. The rows must exist by
    // now, because choose() marks them.
    if (!listed.empty() && !isOpen(chosen_))
        choose(listed.front());
}

void KeptPages::choose(int32_t function)
{
    const Kind* kind = find(function);
    // Choosing the same function again doesn't run `chosen` a second time, so no new request goes
    // out.
    if (!kind || function == chosen_)
        return;
    chosen_ = function;
    // Functions that share a blueprint get the same node here, so switching between them leaves
    // the page active and only runs the other `chosen`.
    const Ref<Node> shown = pageOf(kind->blueprint);
    for (const auto& [_, page] : pages_)
        page->setActive(page == shown);
    for (const Ref<PageTab>& tab : shownRows<PageTab>(tabs_))
        tab->showChosen(tab->function() == function);
    AwaitedPage::begin(shown);
    kind->chosen(shown);
}

bool KeptPages::isOpen(int32_t function) const
{
    return find(function) && isListed_(function);
}

int32_t KeptPages::chosen() const
{
    return chosen_;
}

// The pointer holds only until the next add(), which may move the elements of the vector.
const KeptPages::Kind* KeptPages::find(int32_t function) const
{
    const auto kind = std::ranges::find(kinds_, function, &Kind::function);
    return kind == kinds_.end() ? nullptr : &*kind;
}

// Returns the page of a blueprint, and makes it if there is none yet. All parts of a new page, also
// the hidden ones, are put above the hub's own widgets.
Ref<Node> KeptPages::pageOf(const Ref<Node>& blueprint)
{
    // Pages are looked up by blueprint and not by function, which is how several functions share
    // one.
    for (const auto& [of, page] : pages_)
        if (of == blueprint)
            return page;
    const Ref<Node> page = Global::AddWidget(parent_, blueprint);
    // In a hub of depth 10, the panels of the page get 11, 12, 13 and so on, in the order in which
    // allBelow() lists them.
    if (const auto hub = owner_->node()->above<Panel>())
        for (int depth = hub->depth(); const Ref<Panel>& part : page->allBelow<Panel>(true))
            part->setDepth(++depth);
    pages_.emplace_back(blueprint, page);
    return page;
}
