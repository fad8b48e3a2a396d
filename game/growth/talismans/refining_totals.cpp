/*
 * Fills the window of refining totals from the server's message, which Init receives as its
 * parameter: two bonuses as percentages, then the sorted attributes.
 */
#include "growth/talismans/refining_totals.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/talismans/refining_logic.h"
#include "messages/Wing.h"
#include "ui/kit/attribute_lines.h"
#include "ui/panels/ui_manager.h"

using Logic = WingLianLingPanelLogic;

void WingLianLingTipPanelData::Init(const Value& param)
{
    const auto totals = param.to<Ref<Wing::S_C_RefineSpiritAllAttr>>();
    // Without a message the labels and the grid are left untouched.
    if (!totals)
        return;
    attr1_lbl->setText(Logic::AttrValueGetPercent(totals->nGossipArrayAdd));
    attr2_lbl->setText(Logic::AttrValueGetPercent(totals->nSoulChainAdd));
    const List<AttributeLine> lines = attributeLines(totals->attributeList);
    // The sort is stable, so attributes with an equal sort value keep the order in which
    // attributeLines returned them.
    std::ranges::stable_sort(lines.view(), {}, [](const AttributeLine& line) {
        return Global::GetAttrSortName(line.code);
    });
    showAttributes(attr3_grid, attrItem, lines);
}

void WingLianLingTipPanelData::MaskCloseClick()
{
    UIManager::Close("winglianlingtippanel");
}
