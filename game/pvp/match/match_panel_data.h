#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "ui/kit/kept_pages.h"

// A window with a page for each battle of one sort.
class MatchHub : public CustomBehavior {
public:
    // Takes the function of the page that the player wants to see.
    void Init(const Value& param) override;

    // For scripts, which add pages of their own. The first hook runs once the window's own pages
    // are there. The second runs if the function that was asked for has no page here, or if no page
    // is open.
    void HotluaInitAllPanelAdd();
    void HotluaClick(int32_t function);
    void AddPage(int32_t function, const Text& caption, const Text& page);

    Ref<Node> pages_tf;
    Ref<Grid> tabs_grid;
    Ref<PageTab> tab_pref;

protected:
    struct Kind {
        int32_t function;
        // The activity names the page's tab. With 0 the page has no tab, and is shown only if asked
        // for.
        int32_t activity;
        const char* page;
    };
    virtual std::span<const Kind> kinds() const = 0;

    void onCreate() override;

    KeptPages pages{this};

private:
    void showPages(int32_t asked);

    int32_t asked_ = 0;  // kept because a script's page may come later
};

// The window of the battles between players of one server.
class MatchPanelData : public MatchHub {
protected:
    std::span<const Kind> kinds() const override;
};

// The window of the battles between players of several servers.
class CrossServerMatchPanelData : public MatchHub {
public:
    void Init(const Value& param) override;

protected:
    std::span<const Kind> kinds() const override;
};

// The window of the realm that several servers share, with all that happens there.
class InterServiceMainPanelData : public MatchHub {
protected:
    std::span<const Kind> kinds() const override;
};
