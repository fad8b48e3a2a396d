#pragma once

#include "core/custom_behavior.h"

struct huodongzhouDB;

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}

// What a week offers at one hour: a cell for the time, and one for each day from Monday on.
class WeeklyItemData : public CustomBehavior {
public:
    void SetData(const Ref<huodongzhouDB>& json);
    void markToday();
    void ShowDesp(const Ref<Node>& cell);  // the help about that day's activity

    List<Ref<Sprite>> iconSpriteList;
    Ref<Node> select;  // lies on today's cell

private:
    Ref<huodongzhouDB> jsons;
};

// The calendar of activities. Its today is the server's, and it asks for nothing else.
class WeeklyPanelData : public CustomBehavior {
public:
    static int32_t today();  // 1 to 7, from Monday on

    Ref<Label> label_despTip_lbl;
    List<Ref<Label>> listDays;
    Ref<Node> sprite_now;
    Ref<ScrollView> itenList_sv;
    Ref<Grid> grid_itemsParent_grid;
    Ref<WeeklyItemData> Go_WeeklyItem;

protected:
    void onCreate() override;

private:
    void markToday();
};
