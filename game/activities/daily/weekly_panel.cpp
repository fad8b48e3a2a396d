/*
 * Shows the week's calendar from a table and marks the current day in the heading and in each row.
 * The rows are filled a few per frame, so each one marks today itself in SetData, and the panel
 * marks them all again when a new day begins. A click on a cell becomes a column number, which
 * selects the help to show.
 */
#include "activities/daily/weekly_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "core/time/timers.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "tables/huodongzhouDB.h"
#include "ui/kit/show_rows.h"

int32_t WeeklyPanelData::today()
{
    constexpr int32_t sunday = 7;
    // The server counts Sunday as 0. It becomes 7 here, while Wednesday stays 3.
    const int32_t day = TimerManager::serverNowTime().weekDay;
    return day == 0 ? sunday : day;
}

void WeeklyPanelData::onCreate()
{
    constexpr int32_t rowsPerFrame = 4;
    label_despTip_lbl->setText(Global::GetTip("TIP_WEEKLYPANEL_DESP"));
    listen(NewDay::begins, &WeeklyPanelData::markToday);
    // This places the mark in the heading; rows made later mark themselves.
    markToday();
    showRows(grid_itemsParent_grid, Go_WeeklyItem, JsonDB::huodongzhouDBDict.values(),
             &WeeklyItemData::SetData,
             {.perFrame = rowsPerFrame, .done = {itenList_sv, &ScrollView::resetPosition}});
}

void WeeklyPanelData::markToday()
{
    // listDays has no column for the time, so Monday, day 1, is at index 0.
    sprite_now->setParent(listDays[today() - 1]->node());
    sprite_now->setLocalPosition({});
    for (const auto& row : shownRows<WeeklyItemData>(grid_itemsParent_grid))
        row->markToday();
}

void WeeklyItemData::SetData(const Ref<huodongzhouDB>& json, int32_t)
{
    jsons = json;
    const Text texts[] = {"[cc3634]" + json->_time,
                          json->_week1,
                          json->_week2,
                          json->_week3,
                          json->_week4,
                          json->_week5,
                          json->_week6,
                          json->_week7};
    for (int32_t column = 0; column < std::min(iconSpriteList.size(), 8); ++column)
        setCaption(iconSpriteList[column]->node(), texts[column]);
    markToday();
}

void WeeklyItemData::markToday()
{
    // Cell 0 holds the time, so the day is the index without subtracting one: Wednesday is cell 3.
    select->setParent(iconSpriteList[WeeklyPanelData::today()]->node());
    select->setLocalPosition({});
    select->setActive(true);
}

void WeeklyItemData::ClickCell(const Ref<Node>& cell)
{
    for (int32_t column = 0; column < iconSpriteList.size(); ++column)
        if (iconSpriteList[column]->node() == cell)
            ShowDesp(std::to_string(column));
}

void WeeklyItemData::ShowDesp(const Text& column)
{
    Global::OpenCloseSound();
    const List<Text> helps = TableText::entries(jsons->_despID, '#');
    // The entries are counted like the cells, from the time column on. A column without an entry,
    // or an empty list, shows nothing.
    if (const int32_t place = BQUtil::ParseInt(column); isWithin(place, 0, helps.size() - 1))
        Global::ShowHelp(BQUtil::ParseInt(helps[place]));
}
