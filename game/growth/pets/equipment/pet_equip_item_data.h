#pragma once

#include "engine/widgets/label.h"
#include "ui/kit/tap_slot.h"

namespace InterMsg {
struct InterItem;
}
struct pet_equip_hole_act_cfgDB;

// A hole for a pet's equipment. It shows the worn piece, the way to win one, or what opens the
// hole. A tap opens the piece's tip, and a double tap takes the piece off. On the page for
// training, either of them chooses the piece.
class PetEquipItemData : public Component {
public:
    using Piece = Ref<InterMsg::InterItem>;

    void SetData(int32_t petID, const Ref<pet_equip_hole_act_cfgDB>& db, bool isLock);
    void SetSelectStatus(bool isSelect);
    const Piece& EquipItem() const;
    void GradeButtonClick();  // puts on the best piece of the bag
    void QuickGetClick();     // opens the bosses that drop pieces
    void OpenTrainUI();

    Callback<Piece> trained;
    bool isTraining = false;

    Ref<Node> iconBG_btn, icon_tf;
    Ref<TextureWidget> defaultIcon_tex;
    Ref<Node> quickGet_btn, gradeButton_btn, moreGradeStatus_go, lock_go, hole_go, select_go;
    Ref<Label> lockCond_lbl, grade_lbl;

protected:
    void onCreate() override;

private:
    void showPiece();
    void SetEmptyEquipStatus();
    void IconBGClick();
    void tapTwice();
    void showTip();
    void tellHowItOpens();
    void UndressEquip();

    int32_t petID = 0;
    Ref<pet_equip_hole_act_cfgDB> equipHoleDB;
    Piece equipItem, betterEquipItem;
    bool isLock = true;
    TapSlot taps{this};
};
