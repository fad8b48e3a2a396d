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
    void freshRedPoint(const Value& changed);

    int32_t function_ = 0;
};

// The pages of a hub, `KeptPages pages{this}`. Each is made when it is first chosen, and lives as
// long as the hub: a hidden one keeps what it shows, hears its replies, and counts down. What a
// gained level opens gets its tab at once.
//
//   pages.add(1103, "世界首领", worldBoss_pref, &WorldBossPanelData::SendPanelMsg);
//   pages.show(pages_tf, tab_grid, tab_pref, asked);
class KeptPages : public Listener {
public:
    explicit KeptPages(Component* owner);
    bool dead() const { return owner_->dead(); }

    // By function id, in the order of the tabs. `chosen` is a method of the page or a function of a
    // `Page&`, and runs each time that the page is chosen: to ask for what it shows. Functions with
    // the same blueprint share a page. One without a caption has no tab, and must be asked for.
    template<class Page, class Chosen>
    void add(int32_t function, const Text& caption, const Ref<Page>& blueprint, Chosen chosen)
    {
        kinds_.push_back({function, caption, AnyNode(blueprint), [chosen](const Ref<Node>& page) {
                              std::invoke(chosen, *page->component<Page>());
                          }});
    }

    // By the template of the page, whose Init runs without a parameter. One that isn't there yet is
    // left out.
    void add(int32_t function, const Text& caption, const char* page);
    void listBy(std::function<bool(int32_t function)> isListed);  // other tabs than open functions

    // The tabs of all open functions, and the page that is asked for, or else the last one that was
    // chosen, or the first.
    void show(const AnyNode& parent, const AnyNode& tabs, const Ref<PageTab>& tabBlueprint,
              int32_t asked = 0);
    void choose(int32_t function);  // again does nothing
    int32_t chosen() const;         // 0: none
    void listTabs();                // anew, where a page has come later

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
    std::vector<std::pair<Ref<Node>, Ref<Node>>> pages_;  // with their blueprints
    Ref<Node> parent_, tabs_;
    Ref<PageTab> tabBlueprint_;
    std::function<bool(int32_t)> isListed_;
    int32_t chosen_ = 0;
};
