#include "pvp/match/match_panel_data.h"

#include "config/json_db.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "tables/activity_name_configDB.h"

void MatchPanelData::onCreate()
{
    static constexpr struct {
        int32_t function, activity;
        const char* page;
    } kinds[] = {
        {1010, 24, "arenapanel"},
        {1019, 9, "duoqipanel"},
        {1006, 7, "guildbosspanel"},
        {1017, 12, "unionwarpanel"},
    };
    for (const auto& [function, activity, page] : kinds)
        if (const auto row = JsonDB::activity_name_configDBDict.get(activity))
            pages.add(function, row->_activity_name, page);
}

void MatchPanelData::Init(const Value& param)
{
    pages.show(pages_tf, tabs_grid, tab_pref, BQUtil::ParseInt(textOf(param)));
}
