/*
 * Runs the bench from the choice of a tier to the server's answer. A tier and a worn position
 * together pick the formula in currentEquipConfig; its places are then filled one by one through
 * the bag selector, or all at once, and EquipMergeClick sends the bag positions. The slots and
 * want2MixPosList describe the same placed pieces, so they must change together. Rows and slots
 * report clicks as broadcast messages, which is why the handlers first check that the sender
 * belongs to this page. Item changes are gathered for a moment before the bench and the red points
 * are worked out anew.
 */
#include "equipment/fusion/fusion_bench.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "equipment/common/forge_page.h"
#include "equipment/fusion/material_system_logic.h"
#include "equipment/fusion/selection_rows.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "messages/EquipFusion.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::MaterialSystemLogic;

// Returns the rank of a tier in the list. Tiers are sorted by phase, then by stars, then by
// quality. A tier is written "phase_quality_stars", or without the stars.
static std::array<int32_t, 3> rankOf(const Text& tier)
{
    // "8_5_1" is phase 8, quality 5 and one star, and gives {8, 1, 5}; "8_5" gives {8, 0, 5}. A
    // tier must have at least two numbers.
    const List<int32_t> parts = TableText::numbers(tier, '_');
    return {parts[0], parts.size() > 2 ? parts[2] : 0, parts[1]};
}

void FusionBenchData::onCreate()
{
    using View = FusionBenchData;
    fusion = ModelManager::Get<MaterialSystemLogic>();
    listen(MaterialSystemLogic::CLICK_PHASE_ITEM, &View::OnEquipPhaseItemSelect);
    listen(MaterialSystemLogic::CLICK_EQUIP_ITEM, &View::OnEquipMatItemSelect);
    listen(MaterialSystemLogic::CLICK_BAG_ITEM, &View::OnEquipBagItemSelect);
    listen(MaterialSystemLogic::EQUIP_RESULT, &View::UpdateEquipResult);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &View::Process_Item_Change);

    readFormulas();
    for (const Ref<Node>& place : equipMatItems_tf->children()) {
        const auto slot =
            Global::AddWidget<MaterialEquipMatItemData>(place, materialEquipMatItem_pref->node());
        // The slot remembers its index in the list, so that a click on it can set
        // currentEquipIndex.
        slot->hierarchyID = equipMatItemList.size();
        equipMatItemList.add(slot);
    }
    for (const Ref<Node>& anchor : posEquip_tf->children()) {
        const int32_t position = BQUtil::ParseInt(anchor->name());
        anchor->events().click = {Ref(this), [this, position] { ClickEquipPos(position); }};
    }
    showBench();
}

void FusionBenchData::enter(const Text& tier, int32_t position, const Formula& formula)
{
    if (!equipFusionSystemDBDic.has(tier))
        equipFusionSystemDBDic.set(tier, {});
    if (const auto& byPosition = equipFusionSystemDBDic.at(tier); !byPosition.has(position))
        byPosition.set(position, formula);
}

void FusionBenchData::Init(const Value& param)
{
    const Item piece = param.is<Item>() ? param.to<Item>() : nullptr;
    // Position 0 stands for no piece. No anchor may be named "0", because the code after the next
    // check uses the piece without testing it.
    const int32_t position = piece ? positionOf(piece->mTypeID) : 0;
    if (!posEquip_tf->find(std::to_string(position)))
        return showTiers({});
    // The position must be set first, as tierThatUses reads it.
    curSelectEquipPos = position;
    showTiers(tierThatUses(*piece));
}

// Finds the first tier whose formula at the chosen position has the phase and quality of the piece
// and accepts it by uses(). An item without a table row, or without a fitting formula, gives an
// empty name, which showTiers turns into the first tier.
Text FusionBenchData::tierThatUses(const InterMsg::InterItem& piece) const
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(piece.mTypeID);
    for (const auto& [tier, byPosition, _] : equipFusionSystemDBDic)
        if (const Formula formula = byPosition.get(curSelectEquipPos);
            row && formula && int32_t(formula->_condition.x) == row->_phase &&
            int32_t(formula->_condition.y) == row->_quality && uses(*formula, piece))
            return tier;
    return {};
}

void FusionBenchData::showTiers(const Text& first)
{
    constexpr int32_t perFrame = 10;
    const List<Text> tiers = equipFusionSystemDBDic.keys();
    tiers.sort([](const Text& one, const Text& other) { return rankOf(one) < rankOf(other); });
    const auto fill = [this](MaterialPhaseItemData& row, const Text& tier) {
        row.InitData(tier, equipFusionSystemDBDic.at(tier));
    };
    // The index is taken after the sort, because the rows are filled in that order. A tier that
    // isn't found gives -1, which becomes 0. The choice itself waits until the rows exist.
    const auto choose = [this, index = std::max(tiers.indexOf(first), 0)] {
        const auto rows = shownRows<MaterialPhaseItemData>(item_grid);
        if (rows.empty())
            return;
        OnEquipPhaseItemSelect(rows[index]);
        item_sv->setOffset({0, Global::GetScrollBarValue(item_grid, item_sv, rows[index]->node())});
        CheckRedPoint();
    };
    showRows(item_grid, materialPhaseItem_pref, tiers, fill,
             {.perFrame = perFrame, .done = {Ref(this), choose}});
}

void FusionBenchData::OnEquipPhaseItemSelect(const Ref<MaterialPhaseItemData>& row)
{
    if (row->node()->parent() != item_grid->node() || !node()->activeInTree())
        return;
    curSelectPhaseItem = row;
    forgePage::moveMarker(select_go, row->node());
    for (const auto& [position, formula, _] : row->fusionSysDBDic)
        if (const Ref<Node> anchor = posEquip_tf->find(std::to_string(position)))
            showItem(anchor, formula->_mergeID, 0, [](ItemParam& icon) { icon.CanClick = false; });
    CheckPosEquipRedPoint();
    // Tries the position chosen earlier on the new tier, so a change of tier keeps the position.
    ClickEquipPos(curSelectEquipPos);
}

// Chooses the position for which a piece is made. If the tier has no formula for it, the bench
// keeps the last one.
void FusionBenchData::ClickEquipPos(int32_t position)
{
    const Ref<Node> anchor = posEquip_tf->find(std::to_string(position));
    if (!anchor)
        return;
    // This is kept even if the tier has no formula for the position, so the next tier that is
    // chosen is tried with it.
    curSelectEquipPos = position;
    forgePage::moveMarker(posEquipSelect_go, anchor);
    const Formula formula =
        curSelectPhaseItem ? curSelectPhaseItem->fusionSysDBDic.get(position) : nullptr;
    if (!formula)
        return;
    currentEquipConfig = formula;
    showBench();
}

// Shows the formula with no pieces placed. The order matters: ShowEquipMatItemData clears
// want2MixPosList, and showPlaced then counts the candidates, which leave out whatever that list
// still holds.
void FusionBenchData::showBench()
{
    ShowEquipTargetData();
    ShowEquipMatItemData();
    showPlaced();
}

void FusionBenchData::showPlaced()
{
    ShowSuccessRate();
    ShowOwnerMatItemNum();
}

void FusionBenchData::ShowEquipTargetData()
{
    if (currentEquipConfig)
        showItem(targetEquipItem_tf, currentEquipConfig->_mergeID);
    else
        hideItem(targetEquipItem_tf);
}

// The materials of the formula take the first places of the bench, and pieces the others.
void FusionBenchData::ShowEquipMatItemData()
{
    equipMatItems_tf->setActive(bool(currentEquipConfig));
    const List<DBVector2> materials = this->materials();
    for (int32_t place = 0; place < equipMatItemList.size(); ++place) {
        // Places after the last material get null, and so does a material without a table row.
        // Both are emptied by SetData(-1).
        const Ref<itemdefDB> material =
            place < materials.size() ? JsonDB::Get_itemdefDB(materials[place]._key) : nullptr;
        if (material)
            equipMatItemList[place]->SetData(material, materials[place]._value);
        else
            equipMatItemList[place]->SetData(-1);
    }
    want2MixPosList.clear();
}

void FusionBenchData::ShowOwnerMatItemNum()
{
    ownerMatNum_lbl->setText(currentEquipConfig ? Global::GetTip("M_S_P_D_11547") +
                                                      std::to_string(candidates().size())
                                                : "");
}

void FusionBenchData::OnEquipMatItemSelect(const Ref<MaterialEquipMatItemData>& slot)
{
    if (!equipMatItemList.contains(slot) || !node()->activeInTree())
        return;
    // Undress and OnEquipBagItemSelect act on this slot later, once the player has answered the
    // tip or the selector.
    currentEquipIndex = slot->hierarchyID;
    if (slot->IsEmpty()) {
        ShowBagSelector();
        return bagItem_sv->resetPosition();
    }
    // A slot that is filled but has no interItem holds a material of the formula, which can't be
    // taken down.
    if (!slot->interItem)
        return;
    const List<Ref<ButtonParam>> buttons{
        tipButton("Global_Take_Down", {this, &FusionBenchData::Undress})};
    ItemTip{.item = slot->interItem, .buttons = buttons}.showNext();
}

void FusionBenchData::Undress()
{
    const Ref<MaterialEquipMatItemData> slot = equipMatItemList[currentEquipIndex];
    if (!slot->interItem)
        return;
    // The position is read from the piece, so this must come before the slot is emptied.
    want2MixPosList.remove(slot->interItem->mPosition);
    slot->SetData(-1);
    showPlaced();
}

void FusionBenchData::ShowBagSelector()
{
    const List<Item> pieces = candidates();
    bagSelector_go->setActive(true);
    UIManager::ChangeInternalLayer(bagSelector_go, dialogDepth, 0);
    showRows(bagItem_grid, materialBagItem_pref, pieces, &MaterialBagItemData::SetData);
    // The reason is shown only if a formula is chosen and nothing fits it. Otherwise the label is
    // cleared, as it may still hold an earlier text.
    noBagItemTip_lbl->setText(pieces.empty() && currentEquipConfig ? lackOf(*currentEquipConfig)
                                                                   : Text());
}

void FusionBenchData::OnEquipBagItemSelect(const Ref<MaterialBagItemData>& row)
{
    const auto isOffered = [&](const Item& piece) { return piece->mPosition == row->itemPos; };
    if (!bagSelector_go->activeInTree() || row->node()->parent() != bagItem_grid->node())
        return;
    // The candidates are asked for again, because the bag may have changed since the rows were
    // shown. A piece that is no longer offered isn't placed, but the selector closes all the same.
    if (std::ranges::any_of(candidates().view(), isOffered))
        place(row->itemPos, equipMatItemList[currentEquipIndex]);
    CloseBagClick();
    showPlaced();
}

// Expects an empty slot. The position of a piece that was replaced here would stay in
// want2MixPosList.
void FusionBenchData::place(int32_t bagPosition, const Ref<MaterialEquipMatItemData>& slot)
{
    slot->SetData(bagPosition);
    want2MixPosList.add(bagPosition);
}

void FusionBenchData::CloseBagClick()
{
    bagSelector_go->setActive(false);
}

void FusionBenchData::OneKeyAddClick()
{
    if (!currentEquipConfig)
        return;
    const List<Item> pieces = candidates();
    // SortedBagFunc puts bound pieces first, so they are used up before the others.
    pieces.sort([this](const Item& one, const Item& other) {
        return fusion->SortedBagFunc(one, other) < 0;
    });
    int32_t next = 0;
    // Pieces that are already placed stay. With five slots, one material and three candidates, the
    // material keeps slot 0, the pieces take slots 1 to 3, and slot 4 stays empty.
    for (const Ref<MaterialEquipMatItemData>& slot : equipMatItemList)
        if (slot->IsEmpty() && next < pieces.size())
            place(pieces[next++]->mPosition, slot);
    showPlaced();
    // This tells only of a bench without any piece. Whether a partly filled one will do is decided
    // by isReady() when the player starts the fusion.
    if (want2MixPosList.empty())
        Global::Alert("ALERT_EQUIP_MERGE_MATERIAL_NOT_ENOUGH", true);
}

// Checks only that enough is placed, and that the placed pieces still lie in their places. The
// server checks all else.
void FusionBenchData::EquipMergeClick()
{
    // While an answer is awaited, another click does nothing, so the same pieces aren't sent
    // twice.
    if (!currentEquipConfig || fusing.isAwaited())
        return;
    if (!isReady())
        return Global::Alert("ALERT_EQUIP_MERGE_MATERIAL_NOT_ENOUGH", true);
    // The request names pieces by bag position alone. If one has moved, its position may hold
    // something else, so the bench is emptied and nothing is sent.
    if (!isAsShown())
        return showBench();
    const auto request = make<EquipFusion::C_S_ReqEquipFusion>();
    request->iFormulaId = currentEquipConfig->_id;
    request->iPos = want2MixPosList;
    Global::SendLuaMsg("EquipFusion", 100, request);
    fusing.ask();
}

// Returns whether the placed pieces still lie in their places in the bag. This asks the bag itself,
// because the news of a change comes a frame later.
bool FusionBenchData::isAsShown() const
{
    return std::ranges::all_of(equipMatItemList.view(), [](const auto& slot) {
        return !slot->interItem || slot->piece.held();
    });
}

void FusionBenchData::UpdateEquipResult(const Ref<EquipFusion::S_C_EquipFusionResult>& result)
{
    constexpr float effectTime = 4;
    // This must come before the check below. Otherwise a page that was hidden when the answer came
    // would go on waiting and ignore the next click.
    fusing.answered();
    if (!node()->activeInTree())
        return;
    // 1 is a success and 0 a failure. Other results play no effect, but the pieces are cleared
    // from the bench after each answer.
    if (result->iResult == 0 || result->iResult == 1)
        outcome.play(result->iResult == 1 ? sucessEffName : failEffName, sucessEff, effectTime);
    ShowEquipMatItemData();
    showPlaced();
}

// An item that has gone may be told without its type. Then the bench is only shown anew if one of
// the placed pieces has gone.
void FusionBenchData::Process_Item_Change(const ChangedItem& change)
{
    constexpr double delay = 0.3;  // seconds; many changes at once are shown together
    const bool isOfThese = isPiece(change.typeId);
    if (!change.fromServer || (change.typeId > 0 && !isOfThese))
        return;
    // The count is renewed at once, while the red points and the bench wait for the delay.
    ShowOwnerMatItemNum();
    redPoints.request(delay);
    if (isOfThese || !isAsShown())
        refresh.request(delay);
}

// Placed pieces stay on the bench if they still lie where they did, so a change elsewhere in the
// bag doesn't undo the player's choice. An open selector is filled again in either case.
void FusionBenchData::RefreshTargetData()
{
    if (!isAsShown())
        showBench();
    if (bagSelector_go->active())
        ShowBagSelector();
}

void FusionBenchData::checkRedPoints()
{
    CheckRedPoint();
    CheckPosEquipRedPoint();
}

void FusionBenchData::CheckRedPoint()
{
    for (const Ref<MaterialPhaseItemData>& row : shownRows<MaterialPhaseItemData>(item_grid))
        row->RefreshRedPoint();
}

void FusionBenchData::CheckPosEquipRedPoint()
{
    if (!curSelectPhaseItem)
        return;
    // Each anchor that is found must have a child named "redPoint", as the result of the search is
    // used untested.
    for (const auto& [position, formula, _] : curSelectPhaseItem->fusionSysDBDic)
        if (const Ref<Node> anchor = posEquip_tf->find(std::to_string(position)))
            anchor->find("redPoint")->setActive(canFuse(*formula));
}
