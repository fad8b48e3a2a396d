#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/any_node.h"

namespace engine {
class Label;
class Sprite;
}

// The tab of a page: `tab_pref: {template: pagetab}`. Derive from it for another look.
class PageTab : public CustomBehavior {
public:
    virtual void show(int32_t function, const Text& caption);
    virtual void showChosen(bool isChosen);
    int32_t function() const;

    Ref<Label> name_lbl;
    Ref<Sprite> ground_btn;  // takes the click
    Ref<Node> redPoint_go;

protected:
    void onCreate() override;

private:
    void freshRedPoint();

    int32_t function_ = 0;
};

// The pages of a hub, `KeptPages pages{this}`. Each page is made when it is first chosen, and lives
// as long as the hub: while it is hidden it keeps what it shows, hears its replies, and counts
// down. If a gained level opens a function, its tab appears at once.
//
//   pages.add(1103, "世界首领", worldBoss_pref, &WorldBossPanelData::SendPanelMsg);
//   pages.show(pages_tf, tab_grid, tab_pref, asked);
class KeptPages : public Listener {
public:
    explicit KeptPages(Component* owner);
    bool dead() const { return owner_->dead(); }

    // Adds the page of a function. The tabs stand in the order in which their pages were added.
    // `chosen` is a method of the page or a function of a `Page&`. It runs each time that the page
    // is chosen, to ask the server for what the page shows. Functions with the same blueprint share
    // a page. A function without a caption has no tab; its page must be asked for.
    template<class Page, class Chosen>
    void add(int32_t function, const Text& caption, const Ref<Page>& blueprint, Chosen chosen)
    {
        kinds_.push_back({function, caption, AnyNode(blueprint), [chosen](const Ref<Node>& page) {
                              std::invoke(chosen, *page->component<Page>());
                          }});
    }

    // Adds a page by the name of its template. The page's Init runs each time that the page is
    // chosen, without a parameter. A template that doesn't exist is left out.
    void add(int32_t function, const Text& caption, const char* page);
    // `isListed` says which functions have a tab. Without it, all open functions have one.
    void listBy(std::function<bool(int32_t function)> isListed);

    // Shows the tabs of all open functions, and the page of the function `asked`. If that isn't
    // open, the page that was chosen last is shown, or else the first.
    void show(const AnyNode& parent, const AnyNode& tabs, const Ref<PageTab>& tabBlueprint,
              int32_t asked = 0);
    void choose(int32_t function);  // does nothing if the function is already chosen
    int32_t chosen() const;         // 0: none yet
    void listTabs();                // to be called when a page was added later

private:
    struct Kind {
        int32_t function;
        Text caption;
        Ref<Node> blueprint;
        std::function<void(const Ref<Node>& page)> chosen;
    };

    bool isOpen(int32_t function) const;
    const Kind* find(int32_t function) const;
    Ref<Node> pageOf(const Ref<Node>& blueprint);

    Component* owner_;
    std::vector<Kind> kinds_;
    std::vector<std::pair<Ref<Node>, Ref<Node>>> pages_;  // each blueprint with its page
    Ref<Node> parent_, tabs_;
    Ref<PageTab> tabBlueprint_;
    std::function<bool(int32_t)> isListed_;
    int32_t chosen_ = 0;
};
