/*
 * Runs a page that merges materials by formula. Init lists the types that are not for equipment,
 * opens one of them and puts its formulas under its heading; choosing a formula fills the costs,
 * the result and the count picker. Rows report taps through events, but the page calls the same
 * handlers itself to make its first choice. currentMatConfig and maxNum carry that choice to
 * MergeClick, which sends the request. Server answers and changes to items or money come back to
 * SetSelectItemInfo, which counts again how many merges are possible.
 */
#include "equipment/fusion/material_system_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "equipment/fusion/material_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/Fusionsystem.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/FusionSystemDB.h"
#include "tables/FusionTypeSystemDB.h"
#include "ui/kit/count_picker.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::MaterialSystemLogic;

namespace {

constexpr float headingHeight = 56, formulaHeight = 84, arrowStep = 200;

bool usesMaterial(const FusionSystemDB& formula, int32_t typeId)
{
    return std::ranges::count(formula._consume.view(), typeId, &DBVector2::_key) > 0;
}

// Division rounds down, so 7 in the bag with a need of 3 allow 2 merges. A need of zero or less
// gives 0, which avoids dividing by zero and also brings the formula's maximum down to 0.
int32_t mergesAllowedBy(const DBVector2& need)
{
    return need._value > 0 ? InterMsg::InterItemDef::GetItemNumInBag(need._key) / need._value : 0;
}

// Returns the formulas that the list shows for a type: the first one of each display group.
List<Ref<FusionSystemDB>> listedFormulas(int32_t type)
{
    // Only the first formula met for each _showItemID gets a row: show items 5, 5 and 8 give two
    // rows.
    const List<Ref<FusionSystemDB>> listed;
    const List<int32_t> groups;
    for (const auto& [id, formula, _] : JsonDB::FusionSystemDBDict)
        if (formula->_type == type && !groups.contains(formula->_showItemID)) {
            groups.add(formula->_showItemID);
            listed.add(formula);
        }
    return listed;
}

// Looks through all formulas, those for equipment included. With 0, or with a type that has no
// heading here, InitMatTypeItems finds no match and opens the first heading instead.
int32_t firstTypeThatUses(int32_t typeId)
{
    for (const auto& [id, formula, _] : JsonDB::FusionSystemDBDict)
        if (usesMaterial(*formula, typeId))
            return formula->_type;
    return 0;
}

}

void MaterialSystemPanelData::onCreate()
{
    using View = MaterialSystemPanelData;
    listen(MaterialSystemLogic::CLICK_MAT_TYPE_ITEM, &View::OnMatTypeItemSelect);
    listen(MaterialSystemLogic::CLICK_MAT_ITEM, &View::OnMatItemSelect);
    listen(MaterialSystemLogic::MEDICAL_RESULT, &View::UpdateMaterialResult);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &View::Process_Item_Change);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &View::countAgain);
}

void MaterialSystemPanelData::onStart()
{
    glow.show("material_effect", rbEffect_spr);
}

void MaterialSystemPanelData::Init(const Value& param)
{
    initItemId = numberIn(param, initItemId);
    InitMatTypeItems();
    // The marks belong to the rows in matTypeItemList, so that list has to be filled first.
    CheckRedPoint();
}

void MaterialSystemPanelData::MergeClick()
{
    if (!currentMatConfig)
        return Global::Alert("M_S_P_D_11544", true);
    // Tests for "not zero" because -1, a formula without materials, may be sent too. Only 0 goes
    // on to the loop below, which points the player to the first material that falls short.
    if (maxNum != 0) {
        // UpdateMaterialResult tells the same slot when the answer has come.
        if (merging.ask())
            Global::mInterClient->MaterialSynthesis(currentMatConfig->_type, currentMatConfig->_id,
                                                    mergeNum->chosen());
        return;
    }
    for (const DBVector2& need : currentMatConfig->_consume)
        if (mergesAllowedBy(need) < 1)
            return Global::ShowItemTips(need._key);
}

void MaterialSystemPanelData::UpArrowClick()
{
    item_sv->moveBy({0, -arrowStep});
    item_sv->confine(true);
}

void MaterialSystemPanelData::DownArrowClick()
{
    item_sv->moveBy({0, arrowStep});
    item_sv->confine(true);
}

void MaterialSystemPanelData::InitMatTypeItems()
{
    const List<Ref<FusionTypeSystemDB>> types;
    for (const auto& [id, type, _] : JsonDB::FusionTypeSystemDBDict)
        if (!ModelManager::Get<MaterialSystemLogic>()->IsEquipType(type->_id))
            types.add(type);
    showRows(typeItem_grid, materialTypeItem_pref, types, &MaterialTypeItemData::SetData);
    matTypeItemList = shownRows<MaterialTypeItemData>(typeItem_grid);

    const int32_t wanted = firstTypeThatUses(initItemId);
    for (const Ref<MaterialTypeItemData>& row : matTypeItemList)
        if (row->typeID == wanted)
            return OnMatTypeItemSelect(row);
    if (!matTypeItemList.empty())
        OnMatTypeItemSelect(matTypeItemList.front());
}

// A tap on the open heading closes it, since its status is flipped. For another heading the old
// one is switched off first, so just one is open. preMatTypeItem and currentMatTypeID must be set
// before ShowMaterialData, because listedFormulas and placeRows depend on them.
void MaterialSystemPanelData::OnMatTypeItemSelect(const Ref<MaterialTypeItemData>& row)
{
    if (preMatTypeItem && preMatTypeItem != row)
        preMatTypeItem->SetSelectStatus(false);
    preMatTypeItem = row;
    currentMatTypeID = row->typeID;
    row->SetSelectStatus(!row->selectStatus);
    ShowMaterialData(row->selectStatus);
}

void MaterialSystemPanelData::ShowMaterialData(bool open)
{
    // Closing a type shows an empty list, so no row is chosen below. currentMatConfig stays, and
    // with it the details and the count on display.
    const auto formulas = open ? listedFormulas(currentMatTypeID) : List<Ref<FusionSystemDB>>();
    showRows(item_grid, materialItem_pref, formulas, &MaterialItemData::SetData);
    placeRows();
    scroll.request();

    const auto rows = shownRows<MaterialItemData>(item_grid);
    // initItemId is kept after opening, so a formula that uses that item is preferred whenever a
    // type is opened.
    for (const Ref<MaterialItemData>& row : rows)
        if (usesMaterial(*row->fusionDB, initItemId))
            return OnMatItemSelect(row);
    if (!rows.empty())
        OnMatItemSelect(rows.front());
}

// The open type's formulas stand between its heading and the next one.
void MaterialSystemPanelData::placeRows()
{
    // Positions are the rows' middles, and y falls going down. If the first type is open with two
    // formulas, its heading stands at -28, the formulas at -98 and -182, and the next heading at
    // -252.
    float top = 0;
    const auto stack = [&top](const Ref<Node>& row, float height) {
        row->setLocalPosition({0, top - height / 2, 0});
        top -= height;
    };
    for (const Ref<MaterialTypeItemData>& heading : matTypeItemList) {
        stack(heading->node(), headingHeight);
        if (heading == preMatTypeItem)
            for (const Ref<Node>& formula : shownRows(item_grid))
                stack(formula, formulaHeight);
    }
}

void MaterialSystemPanelData::scrollToOpenType()
{
    item_sv->resetPosition();
    if (!preMatTypeItem->selectStatus)
        return;
    // Every heading above the open one is closed, so only heading heights count: the third
    // heading, at index 2, needs a move of 112.
    item_sv->moveBy({0, headingHeight * float(matTypeItemList.indexOf(preMatTypeItem))});
    item_sv->confine(true);
}

void MaterialSystemPanelData::OnMatItemSelect(const Ref<MaterialItemData>& row)
{
    if (!row->fusionDB)
        return;
    // The highlight is set before the check for the same formula, because reopening a type fills
    // the rows anew while currentMatConfig may still be the same. Returning after that keeps the
    // count that the player has chosen.
    for (const Ref<MaterialItemData>& listed : shownRows<MaterialItemData>(item_grid))
        listed->select_go->setActive(listed == row);
    if (row->fusionDB == currentMatConfig)
        return;
    currentMatConfig = row->fusionDB;
    ShowConsumeData();
    ShowTargetData();
    SetSelectItemInfo(1);
}

void MaterialSystemPanelData::ShowConsumeData()
{
    constexpr int32_t places = 5;
    // The cut to five works on a clone, as the formula's own list must stay whole:
    // SetSelectItemInfo and MergeClick go through every need, even one that has no slot.
    const List<DBVector2> materials = currentMatConfig->_consume.clone();
    materials.resize(std::min(materials.size(), places));
    showRows(cost_grid, costSlot_pref, materials, &MaterialCostSlot::show);
}

void MaterialSystemPanelData::ShowTargetData()
{
    showItem(targetItem_tf, currentMatConfig->_mergeID);
    targetItemName_lbl->setText(itemName(currentMatConfig->_mergeID));
}

void MaterialSystemPanelData::SetSelectItemInfo(int32_t count)
{
    // Here -1 means that no need has been looked at yet. The scarcest material decides: needs that
    // allow 7 and 3 merges give 3, and a count of 5 is then lowered to 3. The upper bound is at
    // least 1, so the clamp's range stays valid when maxNum is 0 or -1.
    maxNum = -1;
    for (const DBVector2& need : currentMatConfig->_consume)
        maxNum = maxNum == -1 ? mergesAllowedBy(need) : std::min(maxNum, mergesAllowedBy(need));
    mergeNum->offer(maxNum, std::clamp(count, 1, std::max(maxNum, 1)));
}

void MaterialSystemPanelData::CheckRedPoint()
{
    const auto logic = ModelManager::Get<MaterialSystemLogic>();
    for (const Ref<MaterialTypeItemData>& row : matTypeItemList) {
        // A type without an entry in the logic's map gets no mark.
        const auto* byMaterial = logic->mergeType_materialTypeIDNum.find(row->typeID);
        row->redPoint_go->setActive(byMaterial && MaterialSystemLogic::canMergeAny(*byMaterial));
    }
}

void MaterialSystemPanelData::UpdateMaterialResult(const Ref<Fusionsystem::Fusionsystem>& result)
{
    // The slot is told before the result is checked, so a failed merge also ends the wait.
    merging.answered();
    if (result->windowparam != 1)
        return;
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "materialsuccess", true);
    for (const Ref<MaterialCostSlot>& slot : shownRows<MaterialCostSlot>(cost_grid))
        slot->celebrate();
    if (currentMatConfig)
        SetSelectItemInfo(1);
}

// A stack that is used up may be told without its type, so such a change always counts.
void MaterialSystemPanelData::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    // Passing the chosen count keeps the player's choice as far as the materials still allow it.
    if (currentMatConfig && (change.typeId <= 0 || usesMaterial(*currentMatConfig, change.typeId)))
        SetSelectItemInfo(mergeNum->chosen());
    if (!InterMsg::InterItemDef::IsEquip(change.typeId))
        CheckRedPoint();
}

// Some formulas take silver too, so a change of the player's money comes here.
void MaterialSystemPanelData::countAgain()
{
    if (currentMatConfig)
        SetSelectItemInfo(mergeNum->chosen());
    CheckRedPoint();
}
