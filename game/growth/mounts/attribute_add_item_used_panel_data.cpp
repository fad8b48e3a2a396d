/*
 * Lists how many elixirs were used against the limits of a phase, and which attributes they gave.
 * InitData stores the phase, learns the limits from the table of mounts or wings and asks the
 * server. The answer arrives as an event, and RefreshPanel builds both lists from it and from the
 * limits learned before. Both systems share this path through templates, as their tables and
 * messages have the same fields.
 */
#include "growth/mounts/attribute_add_item_used_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "messages/Mount.h"
#include "messages/Wing.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/MountAttrElixirDB.h"
#include "tables/WingAttrElixirDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/attribute_lines.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"

void AttributeAddItemUsedPanelData::onCreate()
{
    listen(MountBasePanelLogic::S_C_UpdateAttrElixirPanel,
           &AttributeAddItemUsedPanelData::showMounts);
    listen("Wing_S_C_AttrElixirPanel", &AttributeAddItemUsedPanelData::showWings);
}

void AttributeAddItemUsedPanelData::open(Ref<AttributeAddItemUsedPanelData>& panel,
                                         const Ref<Node>& holder,
                                         const Ref<AttributeAddItemUsedPanelData>& blueprint)
{
    constexpr int32_t aboveThePage = 10;
    // The reference belongs to the caller and is filled here, so a second call finds the panel and
    // skips both the making and the change of layer.
    if (!panel) {
        panel = Global::AddWidget<AttributeAddItemUsedPanelData>(holder, blueprint->node());
        UIManager::ChangeInternalLayer(panel->node(), aboveThePage, 0);
    }
    panel->node()->setActive(true);
}

void AttributeAddItemUsedPanelData::InitData(int32_t type, int32_t phase)
{
    // Set before the request goes out, because lineOf reads it when the answer comes.
    curPhase = phase;
    if (type == OfMount) {
        learnLimits(JsonDB::MountAttrElixirDBDict);
        Global::mInterClient->LuaMsg("mount", 314, "");
    } else if (type == OfWing) {
        learnLimits(JsonDB::WingAttrElixirDBDict);
        Global::mInterClient->LuaMsg("wing", 205, "");
    }
}

template<class Row>
void AttributeAddItemUsedPanelData::learnLimits(const Map<int32_t, Ref<Row>>& table) const
{
    // The dictionary serves both systems, so the limits of the one shown before have to go.
    phaseLimitNumDic.clear();
    for (const auto& [key, row, _] : table) {
        const Map<int32_t, int32_t> limits;
        for (const DBVector2& limit : row->_limit)
            limits.set(limit._key, limit._value);
        // A row for item 7 with the limits (1, 10) and (2, 15) is kept as 7 -> {1: 10, 2: 15}.
        phaseLimitNumDic.set(row->_itemId, limits);
    }
}

void AttributeAddItemUsedPanelData::showMounts(const Ref<Mount::S_C_AttrElixirPanel>& told)
{
    RefreshPanel(JsonDB::MountAttrElixirDBDict, told);
}

void AttributeAddItemUsedPanelData::showWings(const Ref<Wing::S_C_AttrElixirPanel>& told)
{
    RefreshPanel(JsonDB::WingAttrElixirDBDict, told);
}

// If the server answers without data, an empty message arrives here.
template<class Row, class Message>
void AttributeAddItemUsedPanelData::RefreshPanel(const Map<int32_t, Ref<Row>>& table,
                                                 const Ref<Message>& data) const
{
    // One filled list is enough to count as data.
    const bool hasData = data && !(data->elixirData.empty() && data->attrList.empty());
    std::map<int32_t, int32_t> used;
    if (hasData)
        for (const auto& elixir : data->elixirData)
            used[elixir->nItemId] = elixir->nCount;

    // Sorts the items by the key of their table row, so that the order of the lines doesn't depend
    // on how Map or the message orders them.
    std::map<int32_t, int32_t> inOrder;
    for (const auto& [key, row, _] : table)
        inOrder[key] = row->_itemId;
    Text lines;
    // An elixir that the server didn't mention gets a count of 0 from used[] and is still listed.
    // An item without a row gives an empty line, which is skipped without leaving a gap.
    for (const auto& [key, itemId] : inOrder)
        if (const Text line = lineOf(itemId, used[itemId]); !line.empty())
            lines += (lines.empty() ? "" : "\n") + line;
    desp_lbl->setText(lines);
    desp_sv->resetPosition();

    // The tip stays in none_tf once it has been added. The count of children below keeps further
    // empty answers from adding it again.
    none_tf->setActive(!hasData);
    attr_grid->node()->setActive(hasData);
    if (hasData) {
        showAttributes(attr_grid, CommonAttrItem_pref, attributeLines(data->attrList));
        attr_sv->resetPosition();
    } else if (none_tf->childCount() == 0)
        InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("P&A_A_I_U_P&5"), none_tf);
}

Text AttributeAddItemUsedPanelData::lineOf(int32_t itemId, int32_t used) const
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(itemId);
    if (!item)
        return {};
    const Map<int32_t, int32_t> limits = phaseLimitNumDic.get(itemId);
    // With the limits {1: 10, 2: 15} and phase 1, limit is 10 and rise is 5, so the line also
    // tells of the 5 more. A rise of 0 or less adds nothing.
    const int32_t limit = limits.get(curPhase), rise = limits.get(curPhase + 1) - limit;
    return Global::GetTip("P&A_A_I_U_P&4",
                          ColorFormatHelper::GetHexColorByQuality(item->_quality, true) +
                              item->_name + "[-]",
                          used, limit, rise > 0 ? Global::GetTip("P&A_A_I_U_P&6", rise) : Text());
}

void AttributeAddItemUsedPanelData::GotoUseClick()
{
    constexpr int32_t bag = 1071;
    Global::OpenCloseSound();
    // Closes the windows before the bag opens, so that this call can't reach the bag.
    UIManager::CloseAllBqwindow();
    SystemOpenUtil::OpenPanel(bag);
}

void AttributeAddItemUsedPanelData::CloseClick()
{
    Global::OpenCloseSound();
    MsgDispatch::SendMsg("AttributeAddItemUsedPanel_CloseClick", {}, true);
}
