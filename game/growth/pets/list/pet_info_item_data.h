#pragma once

#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

namespace LogicLibrary {
struct PetData;
}

// The card of a pet. It shows the level of a pet that the player has, or the eggs for one that he
// hasn't.
class PetInfoItemData : public Component {
public:
    using Chosen = Callback<Ref<LogicLibrary::PetData>>;

    void SetData(const Ref<LogicLibrary::PetData>& petData);
    void SetSelectStatus(bool isSelect);

    void BgClick();   // the button: opens a pet that the player has, or hatches one
    void BgClick2();  // the picture: chooses the pet, and opens it if the player has it

    Ref<LogicLibrary::PetData> pet;
    Chosen selected, opened;

    Ref<Sprite> bg_spr, petInfoItemEffect_spr, tagBG_spr, needNum_spr, selectObj_spr;
    Ref<Sprite> button_btn;
    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, level_lbl, power_lbl, needNum_lbl, button_lbl;
    Ref<Node> eggs_go, infoFightStatus_go, redPoint_go;
    List<Ref<Sprite>> starList;

private:
    void showOwned();
    void showEggs();
    void CheckUseItem();
    void tellWhereToWinIt();

    EffectSlot ready{this};
};
