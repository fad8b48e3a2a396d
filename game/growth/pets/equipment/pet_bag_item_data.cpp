/*
 * Draws one place of the bag and passes its taps on with the piece it holds. SetData fills the
 * place and clears both the selection and the mark, so a page sets these after it.
 */
#include "growth/pets/equipment/pet_bag_item_data.h"

#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "protocol/records/item.h"

void PetBagItemData::onCreate()
{
    taps.listen(iconBG_btn, {this, &PetBagItemData::tap}, {this, &PetBagItemData::doubleTap});
}

void PetBagItemData::SetData(int32_t petID, const Piece& piece)
{
    const int32_t type = piece ? piece->mTypeID : 0;
    // The same record can change its type, so both are compared; a tap begun on the old piece must
    // not join one on the new.
    if (piece != bagItem || type != shownType)
        taps.forget();
    bagItem = piece;
    shownType = type;
    SetSelectStatus(false);
    mark_go->setActive(false);
    iconBG_btn->setActive(bool(piece));
    lock_go->setActive(piece && piece->mPetLockFlag);
    grade_lbl->setText(piece && piece->mPetUpgradeCount > 0
                           ? "+" + std::to_string(piece->mPetUpgradeCount)
                           : Text());
    moreGrade_go->setActive(
        piece && ModelManager::Get<LogicLibrary::PetSystemLogic>()->CheckLowEquip(petID, piece));
    if (!piece)
        return hideItem(icon_tf);
    showItem(icon_tf, piece->mTypeID, 1, [&](ItemParam& icon) {
        icon.mItem = piece;
        icon.CanClick = false;
    });
}

void PetBagItemData::SetSelectStatus(bool isSelect)
{
    select_go->setActive(isSelect);
}

const PetBagItemData::Piece& PetBagItemData::BagItem() const
{
    return bagItem;
}
