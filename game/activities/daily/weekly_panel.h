#pragma once

#include "core/custom_behavior.h"

struct huodongzhouDB;

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}

// A row of the calendar: a cell with the time, and one for the activity of each day from Monday on.
class WeeklyItemData : public CustomBehavior {
public:
    void SetData(const Ref<huodongzhouDB>& json, int32_t index);
    void markToday();
    void ClickCell(const Ref<Node>& cell);
    void ShowDesp(const Text& column);  // shows the help of this column, counted from 0

    List<Ref<Sprite>> iconSpriteList;
    Ref<Node> select;  // marks today's cell

private:
    Ref<huodongzhouDB> jsons;
};

// The calendar of the week's activities. Its rows come from the tables, and today is the server's
// day.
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
