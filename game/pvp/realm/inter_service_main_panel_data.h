#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/kept_pages.h"

namespace engine {
class Grid;
}

// What several servers do together, a page each.
class InterServiceMainPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the function of the page to begin with

    Ref<Node> pages_tf;
    Ref<Grid> top_grid;
    Ref<PageTab> tab_pref;

private:
    KeptPages pages{this};
};
