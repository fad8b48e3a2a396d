/*
 * Shows one spirit piece, or a place where one is worn, and answers taps on it. InitPos sets up a
 * worn place and goes through Init, while a cell for another use is filled by Init directly. The
 * type given to Init decides later what a tap does. The visibility of the marks also serves as
 * state: ShowTipClick reads it to choose between equipping, the way to the bosses and the tip.
 */
#include "equipment/spirit/spirit_equip_item_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "items/equip_util.h"
#include "items/recycle/recycling.h"
#include "items/tips/item_tip.h"
#include "net/client_state.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_hole_openDB.h"
#include "ui/kit/questions.h"

using InterMsg::InterItemDef;
using LogicLibrary::SpiritEquipPanelLogic;

void SpiritEquipItemData::InitPos(int32_t mPosition)
{
    // Init reads the place for the cover and the outline, so it must be set before.
    equipPos = mPosition;
    Init(spiritEquipment()->GetInterItem(mPosition), SpiritEquipItemType::Using);
    // Comes after Init, which switches the mark off.
    SetUpIcon(spiritEquipment()->CheckHasBetter(mPosition));
}

void SpiritEquipItemData::Init(const Item& it, SpiritEquipItemType type)
{
    constexpr float faint = 159 / 255.f;
    mInterItem = it;
    itemType = type;
    // showWhetherOpen stands first so that it runs for every type. Behind the other conditions it
    // would be skipped, and a reused cell could keep its old cover.
    quickGet_btn->setActive(showWhetherOpen() && type == SpiritEquipItemType::Using && !it);
    SetRefineLock(false);
    SetUpIcon(false);
    SetSelect(false);

    const auto definition = it ? ClientState::TryGetItemDesp(it->mTypeID) : nullptr;
    spiritEquipment()->SetIcon(definition, spiritEquipIcon_tex, equipPos);
    spiritEquipIcon_tex->setAlpha(it ? 1 : faint);
    spiritEquipment()->SetItemQua(it, spiritEquipBg_spr, nullptr, type);
    spiritEquipment()->ShowUpgrade(it ? it->mPurifyLevel : 0, spiritEquipLvl_lbl);
    level_lbl->node()->setActive(bool(it));
    if (it)
        EquipUtil::SetEquipType(level_lbl->node(), level_lbl, it->mTypeID);
}

bool SpiritEquipItemData::showWhetherOpen()
{
    // Only a cell for a worn place can be closed, so bag pieces never get the cover.
    const bool isOpen =
        itemType != SpiritEquipItemType::Using || spiritEquipment()->CheckPosIsActived(equipPos);
    active_go->setActive(!isOpen);
    if (!isOpen) {
        const auto place = JsonDB::Get_spirit_equip_hole_openDB(equipPos);
        activeCondition_lbl->setText(place ? place->_describe : "");
    }
    return isOpen;
}

void SpiritEquipItemData::SetRefineLock(bool isLocked)
{
    lock_go->setActive(isLocked);
}

void SpiritEquipItemData::SetUpIcon(bool state)
{
    // A closed or locked cell shows no mark, so the cover and the lock must be set before this
    // call.
    upIcon_btn->setActive(state && !active_go->active() && !lock_go->active());
    // A better piece in the bag makes the way to the bosses needless, so the two marks don't show
    // together.
    if (state)
        quickGet_btn->setActive(false);
}

void SpiritEquipItemData::SetSelect(bool state)
{
    selectedEff_go->setActive(state);
}

void SpiritEquipItemData::ChangePurifyLevel(int32_t level)
{
    if (!mInterItem)
        return;
    // The record is shared through the Ref, so its other holders see the new level too.
    mInterItem->mPurifyLevel = level;
    spiritEquipment()->ShowUpgrade(level, spiritEquipLvl_lbl);
}

SpiritEquipItemData::Item SpiritEquipItemData::GetInterItem() const
{
    return mInterItem;
}

// Answers a tap on the cell. An empty place does what the mark in its corner offers.
void SpiritEquipItemData::ShowTipClick()
{
    // With a piece in the cell the tap opens its tip, even if the mark is on.
    if (upIcon_btn->active() && !mInterItem)
        return UpIconClick();
    if (quickGet_btn->active())
        return QuickGetClick();
    if (!mInterItem || itemType == SpiritEquipItemType::Refine)
        return;
    ItemTip tip{.item = mInterItem};
    if (itemType == SpiritEquipItemType::Using)
        tip.buttons = List{tipButton(
            "S_E_I_D_11703", {spiritEquipment(), &SpiritEquipPanelLogic::ClickRefineSpiritEquip})};
    else if (itemType == SpiritEquipItemType::InBag && InterItemDef::IsInBag(mInterItem->mPosition))
        tip.buttons = bagButtons();
    tip.show();
}

// Returns the buttons for the tip of a piece in the bag. They keep a copy of the piece, because the
// cell may show another one by the time that a button is pressed.
List<Ref<ButtonParam>> SpiritEquipItemData::bagButtons() const
{
    // Where recycling replaces decomposing, the old button isn't offered, even while recycling is
    // closed.
    if (recycling::replacesDecomposing()) {
        if (!recycling::isOpen())
            return {};
        return {tipButton("Retrieve_tip", [] { recycling::openAlone("Equip"); })};
    }
    // The value -1 marks a piece that can't be decomposed.
    if (mInterItem->DB->_decompose == "-1" || !isFunctionOpen(FunctionId::decomposition))
        return {};
    return {tipButton("E_dissolve", [piece = mInterItem->Clone()] {
        spiritEquipment()->DecomposeSpiritEquip(piece);
    })};
}

void SpiritEquipItemData::QuickGetClick()
{
    spiritEquipment()->openBosses();
}

void SpiritEquipItemData::UpIconClick()
{
    // A worn place only announces the tap with its number, while any other cell equips its own
    // piece.
    if (itemType == SpiritEquipItemType::Using)
        MsgDispatch::SendMsg(SpiritEquipPanelLogic::SpiritEquipPanelData_UpIconClick, equipPos,
                             true);
    else if (mInterItem)
        spiritEquipment()->UseSpiritEquip(mInterItem->mPosition, mInterItem->mTypeID);
}
