/*
 * Spreads added nodes over pages and keeps a row of numbered dots in step with them. AddChild
 * fills the newest page, and addPage appends a page and its dot together when that one is full or
 * there is none. OnPageClick leads from a dot's number to a page, while ChangePageIcon leads from
 * the centred page to the dot at the same index.
 */
#include "ui/widgets/page.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/scroll.h"

Ref<Grid> GroupPage::GetGrid() const
{
    return grid;
}

void PageIcon::SetPageClick(const Ref<::PageClick>& click)
{
    _pClick = click;
}

void PageIcon::PageClick()
{
    _pClick->OnPageClick(index);
}

void Page::onStart()
{
    pageParents->component<CentreOnChild>()->centring.add({this, &Page::ChangePageIcon});
}

void Page::AddChild(const Ref<Node>& go)
{
    if (!_currentPageGrid || _currentPageGrid->node()->childCount() >= GROUP_COUNT)
        addPage();
    go->setParent(_currentPageGrid->node());
    go->setLocalScale({1, 1, 1});
    _currentPageGrid->reposition();
}

void Page::addPage()
{
    _currentPageGrid = Global::AddWidget<GroupPage>(pageParents, groupPref)->GetGrid();
    pageParents->component<Grid>()->reposition();

    const auto dot = Global::AddWidget<PageIcon>(scrollIconGrid->node(), iconPref);
    dot->SetPageClick(Ref(this));
    dot->index->setText(std::to_string(++_pageCount));
    scrollIconGrid->reposition();
}

void Page::OnPageClick(const Ref<Label>& index)
{
    // Dots count from 1 and children from 0, so the dot "3" centres child 2. A number without a
    // page is ignored.
    const int32_t number = BQUtil::ParseInt(index->text());
    if (number >= 1 && number <= pageParents->childCount())
        pageParents->component<CentreOnChild>()->centreOn(pageParents->child(number - 1));
}

void Page::ChangePageIcon(const Ref<Node>& centred)
{
    // A node that isn't among the pages counts as the first page.
    const int32_t shown = std::max(pageParents->children().indexOf(centred), 0);
    const bool isFilled = _currentPageGrid && _currentPageGrid->node()->childCount() > 0;
    for (const Ref<Node>& dot : scrollIconGrid->node()->children())
        dot->component<Sprite>()->setSpriteName(isFilled && dot->index() == shown ? "quan_l"
                                                                                  : "quan_a");
}

void Page::Clear()
{
    _pageCount = 0;
    // Without a current grid the next AddChild begins a new page, whose dot is numbered 1 again.
    _currentPageGrid = nullptr;
    for (const Ref<Node>& dot : scrollIconGrid->node()->children())
        destroy(dot);
}

void Page::SetPageLen(int32_t) {}
