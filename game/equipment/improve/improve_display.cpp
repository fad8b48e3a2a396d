/*
 * Fills the page's three boxes with the chosen piece, its preview and the material, and empties
 * them again. GetEquipDate sets the piece and its table row, then showStep shows the piece, the
 * result or an empty preview, and last the cost. showCost keeps the material's type in CostTypeID,
 * which FreshNum needs when the bag changes later. The Clear methods drop a piece or type together
 * with its display, so that later clicks and counts don't work with something that has left its
 * box.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "equipment/common/piece_preview.h"
#include "equipment/improve/improve_logic.h"
#include "messages/sjsp.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/EquipImproveDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/finished.h"
#include "ui/red_points/red_point_tips_data.h"

namespace {

Text nameOfType(int32_t typeId)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(typeId);
    return row ? row->_name : Text();
}

DBVector2 costOf(const Text& pair)
{
    // A cost may list several pairs, but only the first one counts here.
    const List<DBVector2> costs = TableText::pairs(pair);
    return costs.empty() ? DBVector2() : costs[0];
}

}

namespace LogicLibrary {

ItemBox EquipTCQLogic::materialBox() const
{
    return {Data->tItemQua, Data->tItemICON,        Data->tEquipLevelObj,    Data->tEquipLevelLabel,
            nullptr,        Data->tEquipUpgradeObj, Data->tEquipUpgradeLabel};
}

void EquipTCQLogic::freshLeft()
{
    constexpr int32_t improvedSlots = 8;
    list(Pieces, EquipPos::inTheForge(improvedSlots));
}

void EquipTCQLogic::list(Choice kind, const List<int32_t>& positions)
{
    ShowEquipType = kind;
    Data->wornList->show(positions, [](EquipSystemItemData& row, const Item& item) {
        if (item->DB)
            row.showName(item->DB->_name, forgePage::kindLine(*item->DB));
        // The mark needs a row without a next type. A piece that has no row at all isn't marked as
        // finished.
        const auto step = JsonDB::EquipImproveDBDict.get(item->mTypeID);
        row.MaxLv->setActive(step && step->_next_equip_id < 1);
    });
    SetRedPoint();
}

void EquipTCQLogic::showChosen()
{
    chosenBox(*Data).show(mEquip);
    Data->mEquipType->setText(nameOfType(chosenType));
}

// Needs mEquip, chosenType and the table row of the current mode, because step() reads that row.
void EquipTCQLogic::showStep()
{
    const int32_t next = step().next;
    // A missing next type means the top only in Improvement. In Transfer the button stays, and
    // just the preview is emptied.
    const bool isAtTheTop = mUIType == Improvement && next < 1;
    showChosen();
    Data->Button->setActive(!isAtTheTop);
    showFinished(Data->MaxLable, isAtTheTop);
    if (next > 0)
        showPreview(previewAs(*mEquip, next));
    else {
        ClearpEquip();
        previewBox(*Data).clear("null");
    }
    if (isAtTheTop)
        Global::Alert(Global::GetTip("E_TCQL_10657"), false);
    showCost();
}

void EquipTCQLogic::showPreview(const Item& preview)
{
    pEquip = preview;
    // The definition is looked up by the type of the result, so that name and box match the new
    // piece and not the chosen one.
    pEquip->DB = JsonDB::Get_itemdefDB(pEquip->mTypeID);
    previewBox(*Data).show(pEquip);
    Data->pEquipType->setText(nameOfType(pEquip->mTypeID));
    previewGlow.show("advance_preview_effect", Data->pEquipEffect);
}

void EquipTCQLogic::showCost()
{
    // With a cost of "300;5", CostTypeID becomes 300, and FreshNum shows the number held in the
    // bag against 5.
    CostTypeID = costOf(step().cost)._key;
    const bool costsSomething = materialBox().show(CostTypeID);
    Data->tItemType->node()->setActive(costsSomething);
    Data->NumObj->setActive(costsSomething);
    if (costsSomething)
        return FreshNum();
    CleartItem();
    materialBox().clear("null");
}

void EquipTCQLogic::FreshNum()
{
    if (CostTypeID > 0)
        Data->CostNum->setText(forgePage::heldOf(
            InterMsg::InterItemDef::GetItemNumInBag(CostTypeID), costOf(step().cost)._value));
}

// Takes the fight power of the previewed piece from the server's answer.
void EquipTCQLogic::SetEquipDate(const Ref<sjsp::Equipupgrade>& preview)
{
    // The preview may have been cleared before the answer comes, and the answer may hold no
    // numbers. In both cases the power stays as it is.
    if (pEquip && !preview->windowparam.empty())
        pEquip->mComat_effectiveness = pEquip->serverEquipCE = preview->windowparam[0];
    SetRedPoint();
}

void EquipTCQLogic::SetRedPoint()
{
    Data->wornList->showRedPoints(&RedPointTipsData::ShengPinPoint);
}

void EquipTCQLogic::PlayEffect()
{
    // Lets WaitClearpEquip empty the preview.
    couldClear = true;
    success.play("equiptcq_effect", Data->effectParent);
}

void EquipTCQLogic::clearBoxes()
{
    ClearmEquip();
    ClearpEquip();
    CleartItem();
}

void EquipTCQLogic::ClearmEquip()
{
    mEquip = nullptr;
    chosenBox(*Data).clear();
    Data->mEquipType->setText({});
}

void EquipTCQLogic::ClearpEquip()
{
    pEquip = nullptr;
    previewBox(*Data).clear();
    Data->pEquipType->setText({});
    previewGlow.hide();
}

void EquipTCQLogic::CleartItem()
{
    tEquip = nullptr;
    CostTypeID = 0;
    materialBox().clear();
    Data->CostNum->setText({});
    Data->NumObj->setActive(false);
}

}
