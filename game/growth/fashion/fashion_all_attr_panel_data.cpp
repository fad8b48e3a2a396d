/*
 * Asks the server for the combined attributes of the player's fashion when the dialog starts, and
 * fills the list and the power number from the reply. The listener is set in onCreate and the
 * question goes out in onStart, so no reply can come before the dialog hears it. Until then the
 * grid stays as it is.
 */
#include "growth/fashion/fashion_all_attr_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "growth/fashion/fashion_attr_rows.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "messages/fashion.h"
#include "tables/fashionsystem_all_attrDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::FashionSystemPanelLogic;

void FashionAllAttrPanelData::onCreate()
{
    listen(FashionSystemPanelLogic::FashionSystemPanel_ResFashionActAllAttr,
           &FashionAllAttrPanelData::ResFashionActAllAttr);
    pubPowerData = Global::AddWidget<PubPowerData>(allPower_tf, pubPower_pref);
}

void FashionAllAttrPanelData::onStart()
{
    fashionLogic()->ReqAllAttr();
}

// Lists every attribute of the table, also at 0, and whatever else the player has. The conversion
// rates come last.
void FashionAllAttrPanelData::ResFashionActAllAttr(
    const Ref<fashion::S_C_ResFashionActAllAttr>& sum)
{
    struct Line {
        int32_t key;
        int64_t value;
        bool isRate;
    };
    const Map<int32_t, int64_t> attributes;
    for (const auto& [key, row, _] : JsonDB::fashionsystem_all_attrDBDict)
        attributes.set(row->_id, 0);
    // Overwrites the 0 of a listed attribute, or adds one that the table lacks. With 1 and 2 in
    // the table and 2=50, 7=10 in the reply, the map holds 1=0, 2=50 and 7=10.
    for (const Ref<fashion::AttrData>& attribute : sum->attrList)
        attributes.set(attribute->nAttrCode, attribute->nAttrValue);

    const List<Line> lines;
    for (const auto& [key, value, _] : attributes)
        lines.add({key, value, false});
    // Rates skip the map because they use attribute codes too: a rate for code 2 would replace the
    // value of attribute 2.
    for (const Ref<fashion::AttrData>& rate : sum->mountConvRate)
        lines.add({rate->nAttrCode, rate->nAttrValue, true});
    showRows(allAttribute_grid, fashionAllAttrItem_pref, lines,
             [](FashionAllAttrItemData& row, const Line& line) {
                 row.node()->setName(line.isRate ? "9999_" : Global::GetAttrSortName(line.key));
                 row.Init(line.key, line.value, line.isRate);
             });
    allAttribute_sv->resetPosition();
    pubPowerData->SetPower(sum->CE, false);
}

void FashionAllAttrPanelData::Close()
{
    UIManager::Close("fashionallattrpanel");
}
