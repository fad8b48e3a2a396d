#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "ui/kit/kept_pages.h"

// Where players of one server measure themselves against one another: the arena, the war for the
// flags, and what guilds do against their boss and each other.
class MatchPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the function of the page that he wants to see

    Ref<Node> pages_tf;
    Ref<Grid> tabs_grid;
    Ref<PageTab> tab_pref;

protected:
    void onCreate() override;

private:
    KeptPages pages{this};
};
