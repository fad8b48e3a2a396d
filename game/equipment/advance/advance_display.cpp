/*
 * Draws the page on which a piece of equipment is advanced: the list of pieces, the chosen one, a
 * preview of the next step, the material and the final target. SetEquipDate is the centre: it
 * takes the server's answer and fills the boxes from mEquip and mAdvanceDate, which must be set by
 * then. The Clear methods empty a box together with the field behind it, so that later calls see
 * that nothing is chosen.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "equipment/advance/equip_advance_logic.h"
#include "equipment/common/piece_preview.h"
#include "messages/sjsp.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/itemdefDB.h"
#include "ui/red_points/red_point_tips_data.h"

namespace {

// The price of a step is written "type;count". Index 0 is the type, and index 1 the count.
int32_t neededPart(const EquipUpgradeDB& step, int32_t index)
{
    const List<Text> parts = TableText::entries(step._need_item, ';');
    // "1170;5" gives 1170 for index 0 and 5 for index 1. A missing part gives 0, which
    // showMaterial takes to mean that no material is needed.
    return index < parts.size() ? BQUtil::ParseInt(parts[index]) : 0;
}

Text nameOfPiece(const Ref<InterMsg::InterItem>& piece)
{
    return piece->DB ? piece->DB->_name : Text();
}

}

namespace LogicLibrary {

ItemBox EquipAdvanceLogic::materialBox() const
{
    return {Data->tItemQua, Data->tItemICON, Data->tItemLevelObj, Data->tItemLevelLabel};
}

ItemBox EquipAdvanceLogic::targetBox() const
{
    return {Data->tEquipQua, Data->tEquipICON, Data->tEquipLevelObj, Data->tEquipLevelLabel};
}

void EquipAdvanceLogic::freshLeft()
{
    constexpr int32_t advancedSlots = 8;
    Data->wornList->show(
        EquipPos::inTheForge(advancedSlots), [](EquipSystemItemData& row, const Item& item) {
            if (item->DB)
                row.showName(item->DB->_name, forgePage::withinBrackets(item->DB->_type_desp));
            const auto step = JsonDB::EquipUpgradeDBDict.get(item->mTypeID);
            // A next id below 1 marks the last step. A piece without a row in the table does not
            // get the mark.
            row.MaxLv->setActive(step && step->_next_equip_id < 1);
        });
    SetRedPoint();
}

void EquipAdvanceLogic::showChosen(const Item& piece)
{
    chosenBox(*Data).show(piece);
    Data->mEquipName->setText(nameOfPiece(piece));
}

void EquipAdvanceLogic::SetEquipDate(const Ref<sjsp::Equipupgrade>& next)
{
    // Done before the check below, so that the slot learns of the answer even if the piece was
    // cleared meanwhile and the answer is dropped.
    preview.answered();
    if (!mEquip || !mAdvanceDate)
        return;
    showChosen(mEquip);
    if (!next->windowparam.empty()) {
        showPreview(next->windowparam[0]);
        showMaterial();
        showTarget();
    }
    SetRedPoint();
    // The advance waits for this answer and is sent after the boxes are drawn. The exchange resets
    // the flag, so the next answer does not send it again.
    if (std::exchange(advancesNext, false))
        SendMsg(Advance);
}

void EquipAdvanceLogic::showPreview(int32_t power)
{
    pEquip = previewAs(*mEquip, mAdvanceDate->_next_equip_id);
    // The power comes from the server's answer. It has to be set before the box is shown, or the
    // preview would show the value it was made with.
    pEquip->mComat_effectiveness = pEquip->serverEquipCE = power;
    previewBox(*Data).show(pEquip);
    Data->pEquipName->setText(nameOfPiece(pEquip));
    previewGlow.show("advance_preview_effect", Data->pEquipEffect);
}

void EquipAdvanceLogic::showMaterial()
{
    // Stored first, because FreshNum returns early while NeedItemID is below 1.
    NeedItemID = neededPart(*mAdvanceDate, 0);
    Data->tItemObj->setActive(NeedItemID > 0);
    Data->tItemLock->setActive(NeedItemID < 1);
    if (NeedItemID < 1)
        return CleartItem();
    materialBox().show(NeedItemID);
    FreshNum();
    Data->tItemNumObj->setActive(true);
}

void EquipAdvanceLogic::showTarget()
{
    NeedEquipID = mAdvanceDate->_end_equip_id;
    if (!targetBox().show(NeedEquipID))
        targetBox().clear();
}

void EquipAdvanceLogic::FreshNum()
{
    if (!mEquip || !mAdvanceDate || NeedItemID < 1)
        return;
    // If the chosen piece is itself of the material's type and lies in the bag, it must not count
    // as its own material. With 3 held, one of them chosen, and a price of 2, the label shows 2
    // held of 2 needed. The bool is subtracted as 1 or 0.
    const bool isAmongThem = mEquip->mPosition >= 0 && mEquip->mTypeID == NeedItemID;
    Data->tItemCostNum->setText(
        forgePage::heldOf(InterMsg::InterItemDef::GetItemNumInBag(NeedItemID) - isAmongThem,
                          neededPart(*mAdvanceDate, 1)));
}

void EquipAdvanceLogic::SetRedPoint()
{
    Data->wornList->showRedPoints(
        [](const Item& item) { return RedPointTipsData::ShengJiePoint(item, 0); });
}

void EquipAdvanceLogic::PlayEffect()
{
    couldClear = true;
    Data->tItemLock->setActive(false);
    Data->tEquipLock->setActive(false);
    success.play("equipup_success_effect", Data->SuccessEffect);
}

// After this mEquip is null, so a late answer in SetEquipDate ends before it draws.
void EquipAdvanceLogic::clearBoxes()
{
    ClearmEquip();
    ClearpEquip();
    CleartItem();
    CleartEquip();
}

void EquipAdvanceLogic::ClearmEquip()
{
    mEquip = nullptr;
    chosenBox(*Data).clear();
    Data->mEquipName->setText({});
}

void EquipAdvanceLogic::ClearpEquip()
{
    pEquip = nullptr;
    previewBox(*Data).clear();
    Data->pEquipName->setText({});
    // The glow was started by showPreview and is not part of the box, so it is hidden separately.
    previewGlow.hide();
}

void EquipAdvanceLogic::CleartItem()
{
    // The reset makes later calls of FreshNum leave the emptied label alone. The lock is not
    // touched here, since showMaterial decides on it.
    NeedItemID = 0;
    materialBox().clear();
    Data->tItemCostNum->setText({});
    Data->tItemNumObj->setActive(false);
}

void EquipAdvanceLogic::CleartEquip()
{
    tEquip = nullptr;
    NeedEquipID = 0;
    targetBox().clear();
}

}
