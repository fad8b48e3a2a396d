/*
 * Gives the advance page a second set of operations: finding the piece that an advance uses up,
 * adding rows to the piece list, and switching that list between worn and bag pieces and between
 * equipment and amulets. The two switches live in ShowEquipPos and ShowEquipType, which
 * CheckShowEquipType turns into visible and hidden rows. The routines wait a fixed time and then
 * change the effects or the preview.
 */
#include "core/global.h"
#include "equipment/advance/equip_advance_logic.h"
#include "items/cells/item_face.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"

#include <fmt/format.h>

namespace LogicLibrary {

// Chooses the piece in the bag that the advance uses up. It is the one with the least to lose: a
// plain piece, else one with attributes from prayer, else a strengthened one, else one with both.
void EquipAdvanceLogic::TryGettEquip(int32_t tequipid)
{
    // The two flags add up to 0 for a plain piece, 1 for prayer, 2 for strengthening and 3 for
    // both, so the smaller sum is the smaller loss.
    const auto loss = [](const Item& item) { return 2 * hasUpgradeAttr(item) + hasPrayAttr(item); };
    tEquip = nullptr;
    // The chosen piece is left out by its position, so it is not used up for its own advance. Of
    // two pieces with equal loss the first one met stays, and without a match tEquip stays null.
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        if (item->mTypeID == tequipid && (!mEquip || item->mPosition != mEquip->mPosition) &&
            (!tEquip || loss(item) < loss(tEquip)))
            tEquip = item;
}

void EquipAdvanceLogic::InstantiateEquip(const Item& equip)
{
    WornList& list = *Data->wornList;
    const auto row =
        Global::AddWidget<EquipSystemItemData>(list.mGrid->node(), list.rowBlueprint->node());
    row->node()->setName(fmt::format("{}_{}", equip->mPosition, equip->mTypeID));
    row->InitPos(equip->mPosition);
    list.AllEquip.set(equip->mPosition, row);
    if (!mEquip)
        GetEquipDate(equip);
}

void EquipAdvanceLogic::Role_Click()
{
    chooseSource(0);
}

void EquipAdvanceLogic::Bag_Click()
{
    chooseSource(1);
}

void EquipAdvanceLogic::chooseSource(int32_t source)
{
    Global::OpenCloseSound();
    // The exchange stores the new source and yields the old one, so a click on the source already
    // shown ends after the sound.
    if (std::exchange(ShowEquipPos, source) == source)
        return;
    ChangeTypeButton();
    FreshShowEquip();
}

void EquipAdvanceLogic::CheqType_Click()
{
    Global::OpenCloseSound();
    ShowEquipType = ShowEquipType == 0;
}

void EquipAdvanceLogic::ChangeTypeButton()
{
    const auto paint = [](const Ref<Sprite>& button, const Ref<Label>& caption, bool isChosen) {
        button->setSpriteName(isChosen ? "anniu2_a" : "anniu2_b");
        caption->setColor(Color::fromHex(isChosen ? 0xFFFFFF : 0x9198A8));
    };
    paint(Data->inRoleButtonBG, Data->inRoleButtonFont, ShowEquipPos == 0);
    paint(Data->inBagButtonBG, Data->inBagButtonFont, ShowEquipPos == 1);
}

void EquipAdvanceLogic::FreshShowEquip()
{
    CheckShowEquipType();
    Data->wornList->mScrollView->resetPosition();
}

void EquipAdvanceLogic::CheckShowEquipType()
{
    WornList& list = *Data->wornList;
    // The loop runs over a clone because it removes rows whose piece is gone. Bag positions are 0
    // or more and worn ones negative: with ShowEquipPos 1, a piece at 5 can show and one at -5 is
    // hidden.
    for (const auto& [position, row, _] : list.AllEquip.clone()) {
        const Item item = itemFace::heldAt(position);
        row->node()->setActive(item && item->DB && (position >= 0) == (ShowEquipPos == 1) &&
                               isAmulet(item->mTypeID) == (ShowEquipType == 1));
        if (!item || !item->DB)
            list.AllEquip.remove(position);
    }
    list.mGrid->reposition();
}

void EquipAdvanceLogic::FRESH_RED_POINT()
{
    using InterMsg::InterItemDef;
    bool isWorn = false, isInBag = false, isOfTheOtherKind = false;
    for (const auto& [position, item, _] : Global::mInterClient->ShengJieDic)
        if (InterItemDef::isAmulet(item->mTypeID) != (ShowEquipType == 1))
            isOfTheOtherKind = true;
        else
            (InterItemDef::IsPosInBag(position) ? isInBag : isWorn) = true;
    Data->RedPoint1->setActive(isWorn);
    Data->RedPoint2->setActive(isInBag);
    Data->RedPoint3->setActive(isOfTheOtherKind);
    Data->RedPoint->setActive(isWorn || isInBag || isOfTheOtherKind);
}

void EquipAdvanceLogic::PlayAnim()
{
    slide.play(Data->EquipPanel, Data->EquipKuangBG);
}

Routine EquipAdvanceLogic::PlayFontEffect()
{
    co_await seconds(1.2);
    Data->EffectFont->setActive(true);
}

Routine EquipAdvanceLogic::HideEffect()
{
    co_await seconds(2);
    OnDisable();
}

Routine EquipAdvanceLogic::WaitClearpEquip()
{
    co_await seconds(7);
    // The flag is read after the wait, so a change during the seven seconds still counts.
    if (couldClear)
        ClearpEquip();
}

bool EquipAdvanceLogic::isShenqi(int32_t typeId)
{
    return typeId >= 100000 && typeId <= 299999;
}

bool EquipAdvanceLogic::suitAbleJob(int32_t typeId)
{
    // A _need_job of 0 suits every job, while a type without a definition suits none.
    const auto definition = ClientState::TryGetItemDesp(typeId);
    return definition && (definition->DB->_need_job == 0 ||
                          definition->DB->_need_job == Global::mInterClient->mMainCharacter->mJob);
}

}
