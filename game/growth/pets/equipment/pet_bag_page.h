#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "items/chosen_piece.h"

namespace LogicLibrary {
struct PetData;
}
namespace engine {
class Grid;
}
class PetBagItemData;

// The page of the pets' bag, where the player puts equipment on the shown pet or locks it.
class PetBagPage : public BQBaseData {
public:
    using Piece = Ref<InterMsg::InterItem>;

    static List<Piece> places();  // the pieces in order, then empty places to the end of the page

    void show(const Ref<LogicLibrary::PetData>& shown);
    void WearButtonClick();
    void LockButtonClick();

    Ref<Grid> equipItem_grid;
    Ref<PetBagItemData> petBagItem_pref;
    Ref<Node> none_go, wear_btn, lock_btn;
    Ref<Label> lock_lbl;

protected:
    void onCreate() override;

private:
    void ShowPetBagData();
    void SelectBagItem(const Piece& piece);
    void OnBagItemSelect(const Piece& piece);
    void OnBagItemDoubleSelect(const Piece& piece);
    void redrawSoon();

    Ref<LogicLibrary::PetData> pet;
    ChosenPiece chosen;
    RefreshSlot redraw{this, &PetBagPage::ShowPetBagData};
};
