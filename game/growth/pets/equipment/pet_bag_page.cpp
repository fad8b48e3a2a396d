/*
 * Lists the pieces of the pets' bag in a padded grid and passes on what the player does with the
 * chosen one. Item messages ask for a redraw, which sorts the bag again, settles the choice and
 * fills the cells. The cells report taps back, and these and the buttons go on to PetSystemLogic.
 * The page draws nothing until show has given it a pet.
 */
#include "growth/pets/equipment/pet_bag_page.h"

#include "core/global.h"
#include "engine/widgets/list.h"
#include "growth/pets/equipment/pet_bag_item_data.h"
#include "growth/pets/pet_system_logic.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/pet_baseDB.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::PetData;
using LogicLibrary::PetSystemLogic;

void PetBagPage::onCreate()
{
    using Id = InterMsg::InterProtocol;
    listen(Id::cNotifyItemChange, &PetBagPage::redrawSoon);
    listen(Id::S_C_Item_Extra_Param_Common_Change_Ntfy, &PetBagPage::redrawSoon);
}

void PetBagPage::show(const Ref<PetData>& shown)
{
    pet = shown;
    ShowPetBagData();
}

void PetBagPage::redrawSoon()
{
    redraw.request();
}

List<PetBagPage::Piece> PetBagPage::places()
{
    constexpr int32_t perLine = 6, page = 30;
    const List<Piece> pieces = Global::mInterClient->PetItemDic.values();
    pieces.sort([](const Piece& left, const Piece& right) {
        return PetSystemLogic::SortedPetBagFunc(left, right) < 0;
    });
    // Fills whole lines of 6 and at least 30 places: 7 pieces round up to 12 and get 30, 31 pieces
    // get 36. An empty bag stays empty, which is how the pages know to show their notice.
    if (!pieces.empty())
        pieces.resize(std::max(page, (pieces.size() + perLine - 1) / perLine * perLine));
    return pieces;
}

// Shows the bag. The chosen piece stays chosen as long as it lies in its place.
void PetBagPage::ShowPetBagData()
{
    constexpr int32_t perFrame = 18;
    if (!pet)
        return;
    const List<Piece> pieces = places();
    const Piece there = chosen.held();
    // When the chosen piece has left its place, the first in order takes over; an empty bag clears
    // the choice.
    SelectBagItem(there || pieces.empty() ? there : pieces[0]);
    none_go->setActive(pieces.empty());

    showRows(equipItem_grid, petBagItem_pref, pieces,
             [this, petID = pet->pet_baseDB->_id](PetBagItemData& cell, const Piece& piece) {
                 cell.tapped = {this, &PetBagPage::OnBagItemSelect};
                 cell.doubleTapped = {this, &PetBagPage::OnBagItemDoubleSelect};
                 cell.SetData(petID, piece);
                 // Must follow SetData, which clears the selection.
                 cell.SetSelectStatus(piece && piece == chosen.held());
             },
             {.perFrame = perFrame});
}

void PetBagPage::SelectBagItem(const Piece& piece)
{
    chosen = ChosenPiece(piece);
    wear_btn->setActive(bool(piece));
    lock_btn->setActive(bool(piece));
    if (piece)
        lock_lbl->setText(Global::GetTip(piece->mPetLockFlag ? "L_T_C_4" : "p_10170"));
}

void PetBagPage::OnBagItemSelect(const Piece& piece)
{
    Global::OpenCloseSound();
    SelectBagItem(piece);
    // Moves the frame among the cells already shown, without filling the grid again.
    for (const auto& cell : shownRows<PetBagItemData>(equipItem_grid))
        cell->SetSelectStatus(cell->BagItem() && cell->BagItem() == piece);
    ModelManager::Get<PetSystemLogic>()->ShowPetBagTip(piece, pet->pet_baseDB->_id);
}

void PetBagPage::OnBagItemDoubleSelect(const Piece& piece)
{
    ModelManager::Get<PetSystemLogic>()->SendDressCmd(pet->pet_baseDB->_id, piece);
}

void PetBagPage::WearButtonClick()
{
    Global::OpenCloseSound();
    if (const Piece piece = chosen.held())
        OnBagItemDoubleSelect(piece);
}

void PetBagPage::LockButtonClick()
{
    Global::OpenCloseSound();
    if (const Piece piece = chosen.held())
        ModelManager::Get<PetSystemLogic>()->SendLockCmd(piece);
}
