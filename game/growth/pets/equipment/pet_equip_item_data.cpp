/*
 * Shows one equipment hole of a pet as locked, filled or empty. SetData looks up the worn piece,
 * switches the optional parts off and then turns on those that fit the state. Taps act on that
 * state: a locked hole tells what opens it, and a filled one opens the tip or hands its piece to
 * the training page. The better piece found while drawing is kept for the button that puts it on.
 */
#include "growth/pets/equipment/pet_equip_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/tips/item_tip.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/DBVector3.h"
#include "tables/pet_equip_hole_act_cfgDB.h"
#include "tables/system_openDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"

using LogicLibrary::PetSystemLogic;

void PetEquipItemData::onCreate()
{
    taps.listen(iconBG_btn, {this, &PetEquipItemData::IconBGClick},
                {this, &PetEquipItemData::tapTwice});
}

void PetEquipItemData::SetData(int32_t petID, const Ref<pet_equip_hole_act_cfgDB>& db, bool isLock)
{
    this->petID = petID;
    equipHoleDB = db;
    this->isLock = isLock;
    // A locked hole counts as empty even if a piece is recorded for it, so no tap can take that
    // piece off or train it.
    const Piece worn = equipHoleDB && !isLock ? PetSystemLogic::wornIn(equipHoleDB) : nullptr;
    if (worn != equipItem)
        taps.forget();
    equipItem = worn;
    betterEquipItem = nullptr;
    // Cells are filled again and again, so whatever the last state turned on goes off first;
    // showPiece and SetEmptyEquipStatus then turn on just their own parts.
    for (const Ref<Node>& part : {defaultIcon_tex->node(), quickGet_btn, gradeButton_btn,
                                  moreGradeStatus_go, lock_go, grade_lbl->node()})
        part->setActive(false);
    hole_go->setActive(isLock);
    lockCond_lbl->setText(isLock && equipHoleDB ? equipHoleDB->_conditionDesc : Text());
    if (equipItem)
        showPiece();
    else
        hideItem(icon_tf);
    if (equipHoleDB && !isLock && !equipItem)
        SetEmptyEquipStatus();
}

void PetEquipItemData::SetSelectStatus(bool isSelect)
{
    select_go->setActive(isSelect);
}

void PetEquipItemData::showPiece()
{
    showItem(icon_tf, equipItem->mTypeID, 1, [this](ItemParam& icon) {
        icon.mItem = equipItem;
        icon.CanClick = false;
    });
    grade_lbl->node()->setActive(equipItem->mPetUpgradeCount > 0);
    grade_lbl->setText("+" + std::to_string(equipItem->mPetUpgradeCount));
    lock_go->setActive(equipItem->mPetLockFlag);
    // Looks for a bag piece of the hole's kind that beats the worn one's power, and keeps it for
    // GradeButtonClick.
    betterEquipItem = ModelManager::Get<PetSystemLogic>()->CheckBetterEquip(
        PetSystemLogic::powerOf(equipItem), PetSystemLogic::subTypeOf(equipHoleDB));
    moreGradeStatus_go->setActive(bool(betterEquipItem));
}

// Offers the best piece of the bag for the empty hole, or else the way to win one.
void PetEquipItemData::SetEmptyEquipStatus()
{
    const int32_t subType = PetSystemLogic::subTypeOf(equipHoleDB);
    // An empty hole has no power to beat, so the search starts from 0.
    betterEquipItem = ModelManager::Get<PetSystemLogic>()->CheckBetterEquip(0, subType);
    gradeButton_btn->setActive(bool(betterEquipItem));
    quickGet_btn->setActive(!betterEquipItem);
    defaultIcon_tex->node()->setActive(!betterEquipItem);
    if (betterEquipItem)
        return;
    // Reached when the bag has nothing to offer: the hole shows the greyed picture of its kind of
    // piece.
    showItemPicture(defaultIcon_tex, Global::GetPetPosDefaultTextureName(subType));
    Global::SetGrey(defaultIcon_tex, true);
}

void PetEquipItemData::IconBGClick()
{
    if (isLock)
        tellHowItOpens();
    else if (equipItem && isTraining)
        OpenTrainUI();
    else if (equipItem)
        showTip();
}

void PetEquipItemData::tapTwice()
{
    // Off the training page a double tap sends the undress command; both ways do nothing on an
    // empty hole.
    isTraining ? OpenTrainUI() : UndressEquip();
}

void PetEquipItemData::showTip()
{
    Global::OpenCloseSound();
    const List<Ref<ButtonParam>> buttons{
        tipButton("F_I_P_2", {this, &PetEquipItemData::UndressEquip}),
        tipButton("P_T_P_3", {this, &PetEquipItemData::OpenTrainUI})};
    ItemTip{.item = equipItem, .buttons = buttons}.show();
}

// Tells the player what opens the hole: another function, or else a level.
void PetEquipItemData::tellHowItOpens()
{
    constexpr int32_t byLevel = 14;
    if (!equipHoleDB)
        return;
    // A function number wins over the conditions. The question keeps its own copy of the number,
    // as the answer may come later.
    if (const int32_t function = equipHoleDB->_uiID; function != 0) {
        const Ref<system_openDB> row = JsonDB::system_openDBDict.get(function);
        ask(Global::GetTip("ID_PET_EQUIP_UNLOCK_INFO1", row ? row->_t_system_name : Text()),
            [function] { SystemOpenUtil::OpenPanel(function); });
    } else if (const auto conditions = equipHoleDB->_condition;
               !conditions.empty() && conditions[0]._value_x == byLevel)
        Global::Alert("ID_PET_EQUIP_UNLOCK_INFO2", true, conditions[0]._value_z);
}

void PetEquipItemData::OpenTrainUI()
{
    if (equipItem)
        trained(equipItem);
}

void PetEquipItemData::UndressEquip()
{
    if (equipItem)
        ModelManager::Get<PetSystemLogic>()->SendUndressCmd(petID, equipItem);
}

void PetEquipItemData::GradeButtonClick()
{
    Global::OpenCloseSound();
    if (betterEquipItem)
        ModelManager::Get<PetSystemLogic>()->SendDressCmd(petID, betterEquipItem);
}

void PetEquipItemData::QuickGetClick()
{
    constexpr int32_t bossesThatDropIt = 1302;
    Global::OpenCloseSound();
    SystemOpenUtil::OpenPanel(bossesThatDropIt);
}

const PetEquipItemData::Piece& PetEquipItemData::EquipItem() const
{
    return equipItem;
}
