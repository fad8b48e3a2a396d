#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "ui/kit/kept_pages.h"

// Battles of one sort, a page each.
class MatchHub : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the function of the page that he wants to see

    // For scripts, which add pages: at first, or when none is open or another function is asked
    // for.
    void HotluaInitAllPanelAdd();
    void HotluaClick(int32_t function);
    void AddPage(int32_t function, const Text& caption, const Text& page);

    Ref<Node> pages_tf;
    Ref<Grid> tabs_grid;
    Ref<PageTab> tab_pref;

protected:
    struct Kind {
        int32_t function;
        int32_t activity;  // that names its tab; 0: it has none, and must be asked for
        const char* page;
    };
    virtual std::span<const Kind> kinds() const = 0;

    void onCreate() override;

    KeptPages pages{this};

private:
    void showPages(int32_t asked);

    int32_t asked_ = 0;  // a script's page may come later
};

// Where players of one server measure themselves against one another.
class MatchPanelData : public MatchHub {
protected:
    std::span<const Kind> kinds() const override;
};

// The same across servers.
class CrossServerMatchPanelData : public MatchHub {
public:
    void Init(const Value& param) override;

protected:
    std::span<const Kind> kinds() const override;
};

// The realm that servers share, with all that happens there.
class InterServiceMainPanelData : public MatchHub {
protected:
    std::span<const Kind> kinds() const override;
};
