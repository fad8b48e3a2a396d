/*
 * Sets up a window whose tabs lead to other panels, one for each function in a fixed list. Init
 * takes the tabs' titles from the activity table and leaves the switching to KeptPages, beginning
 * with the function given in the parameter.
 */
#include "pvp/realm/inter_service_main_panel_data.h"

#include "config/json_db.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/list.h"
#include "tables/activity_name_configDB.h"

void InterServiceMainPanelData::Init(const Value& param)
{
    constexpr struct {
        int32_t function, name;
        const char* page;
    } kinds[] = {{1189, 1, "interservicepanel"},
                 {1290, 11, "immortalworldcontendingpanel"},
                 {1291, 10, "immortalwarpanel"},
                 {1292, 27, "fairylandbosspanel"}};
    // An activity that isn't in the table gets no tab, and the others are still added. The pages
    // have to be added before show is called.
    for (const auto& [function, name, page] : kinds)
        if (const Ref<activity_name_configDB> row = JsonDB::Get_activity_name_configDB(name))
            pages.add(function, row->_activity_name, page);
    pages.show(pages_tf, top_grid, tab_pref, BQUtil::ParseInt(textOf(param)));
}
