#pragma once

#include "engine/widgets/label.h"
#include "ui/kit/tap_slot.h"

namespace InterMsg {
struct InterItem;
}
struct pet_equip_hole_act_cfgDB;

// A hole of a pet with the piece that it wears there, with the way to one, or with what opens it.
// A tap describes the piece, two take it off; while pieces are trained, both choose it.
class PetEquipItemData : public Component {
public:
    using Piece = Ref<InterMsg::InterItem>;

    void SetData(int32_t petID, int32_t hole);
    void SetSelectStatus(bool isSelect);
    const Piece& EquipItem() const;
    void GradeButtonClick();  // wears the best piece of the bag
    void QuickGetClick();     // where to win one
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
    void showTip();
    void tellHowItOpens();
    void UndressEquip();

    int32_t petID = 0;
    Ref<pet_equip_hole_act_cfgDB> equipHoleDB;
    Piece equipItem, betterEquipItem;
    bool isLock = true;
    TapSlot taps{this};
};
