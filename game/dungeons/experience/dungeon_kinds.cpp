/*
 * Decides which kinds of dungeons the window lists and what they are called. A global setting
 * picks the types for each tab, and the fixed table of kinds supplies the function and page for
 * each. A name comes from the activity table for the older kinds and from the first floor for the
 * others.
 */
#include "dungeons/experience/dungeon_kinds.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "tables/activity_name_configDB.h"
#include "tables/copy_common_configDB.h"

using LogicLibrary::ExperiencePanelLogic;
using Dungeons = ExperiencePanelLogic;

// clang-format off
static constexpr DungeonKind kinds[] = {
    {Dungeons::trial,     1169, "trialpanel"},
    {Dungeons::tower,     1170, "towerpanel"},
    {Dungeons::dream,     1004, "jingyanpanel"},
    {Dungeons::palace,    1171, "palacepanel"},
    {Dungeons::materials, 1002, "jinjiepanel"},
    {Dungeons::immortal,  1172, "immortalpanel"},
    {Dungeons::swordPool, 1015, "jixianbosspanel"},
    {Dungeons::teamCopy,  1003, "zuduipanel"},
    {Dungeons::couple,    1174, "marrypanel"},
};

// These kinds have no row in the table of floors, so their names come from elsewhere.
static constexpr struct {
    // The activity is a key in the table of activity names, and nameKey is the tip used when that
    // table has no such row.
    int32_t typeId, activity;
    const char* nameKey;
} olderKinds[] = {
    {Dungeons::dream,     30, "E_P_L_11343"},
    {Dungeons::materials, 28, "E_P_L_11345"},
    {Dungeons::swordPool, 32, "E_P_L_11346"},
    {Dungeons::teamCopy,  31, "E_P_L_11347"},
};
// clang-format on

// Returns the kinds on a tab, which is 0 for one player and 1 for teams. The setting lists their
// types as "100;101|1000;1001".
static std::vector<DungeonKind> listed(int32_t tab)
{
    // A malformed setting is logged and leaves the tab without kinds, so callers must cope with an
    // empty list.
    const auto refuse = [](const char* reason) {
        LoggerHelper::Error(reason);
        return std::vector<DungeonKind>();
    };
    const Text setting = Global::GetGlobalConfig("FUBEN_TYPE_OPEN_CONTROL");
    if (setting.empty())
        return refuse("全局杂项表缺少FUBEN_TYPE_OPEN_CONTROL配置用于控制显示副本入口");
    const List<Text> tabs = TableText::entries(setting);
    if (tabs.size() < 2)
        return refuse("全局杂项表FUBEN_TYPE_OPEN_CONTROL格式错误，缺少|");
    if (tabs.size() > 2)
        return refuse("全局杂项表FUBEN_TYPE_OPEN_CONTROL格式错误，单双人副本用|分割");
    // The tests above leave exactly two parts, so both tabs are valid indexes. Only the part for
    // the requested tab is checked here, so a fault in the other one doesn't empty this tab.
    const List<Text> types = TableText::entries(tabs[tab], ';');
    if (types.size() < 2)
        return refuse(
            "全局杂项表FUBEN_TYPE_OPEN_CONTROL格式错误，副本类型之间用;分割，至少填两种副本类型");

    std::vector<DungeonKind> found;
    // The loop runs over the table and not over the setting. The order in the setting therefore
    // has no effect, a type written twice appears once, and an unknown type is ignored.
    for (const DungeonKind& kind : kinds)
        if (int32_t(kind.typeId >= Dungeons::immortal) == tab &&
            types.contains(std::to_string(kind.typeId)))
            found.push_back(kind);
    return found;
}

std::vector<DungeonKind> DungeonKind::listedAlone()
{
    return listed(0);
}

std::vector<DungeonKind> DungeonKind::listedInTeam()
{
    return listed(1);
}

Text DungeonKind::name() const
{
    for (const auto& [type, activity, nameKey] : olderKinds)
        if (type == typeId) {
            const auto row = JsonDB::activity_name_configDBDict.get(activity);
            return row ? row->_activity_name : Global::GetTip(nameKey);
        }
    const auto firstFloor = ExperiencePanelLogic::GetCommonCopyConfigDb(typeId, 1);
    // The name is empty if the first floor has no row, so a caller that needs visible text must
    // replace it.
    return firstFloor ? firstFloor->_copy_name : "";
}
