#pragma once

#include "core/custom_behavior.h"
#include "dungeons/experience/dungeon_kinds.h"
#include "engine/widgets/list.h"
#include "ui/kit/kept_pages.h"

// A tab of the dungeon window: the kinds of dungeons at the left, and the page of the chosen one.
class DungeonTab : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the function of the dungeon to show

    Ref<Grid> leftItemGrid_grid;
    Ref<PageTab> experienceLeftItem_pref;
    Ref<Node> pages_tf;

protected:
    void list(std::vector<DungeonKind> kinds);

    KeptPages pages{this};

private:
    int32_t firstFunction = 0;
};

class SelfExperiencePanelData : public DungeonTab {
public:
    void Init(const Value& param) override;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void showStoryCopies();
};

class TeamExperiencePanelData : public DungeonTab {
protected:
    void onCreate() override;
};
