#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// Hears which page's dot was pressed.
class PageClick {
public:
    virtual ~PageClick() = default;
    virtual void OnPageClick(const Ref<Label>& index) = 0;
};

class GroupPage : public Component {
public:
    Ref<Grid> GetGrid() const;

    Ref<Grid> grid;
};

// The dot of a page, with its number.
class PageIcon : public Component {
public:
    void SetPageClick(const Ref<PageClick>& click);
    void PageClick();

    Ref<Label> index;

private:
    Ref<::PageClick> _pClick;
};

// Shows things on pages of five, with a dot for each page.
class Page : public Component, public PageClick {
public:
    void AddChild(const Ref<Node>& go);
    void Clear();
    void SetPageLen(int32_t length);
    void OnPageClick(const Ref<Label>& index) override;
    void ChangePageIcon(const Ref<Node>& centred);

    Ref<Node> pageParents;          // holds the pages, and centres one of them
    Ref<Node> groupPref, iconPref;  // the templates of a page and of a dot
    Ref<Grid> scrollIconGrid;

    static constexpr int32_t GROUP_COUNT = 5;

protected:
    void onStart() override;

private:
    void addPage();

    Ref<Grid> _currentPageGrid;  // the grid of the page that is being filled
    int32_t _pageCount = 0;
};
