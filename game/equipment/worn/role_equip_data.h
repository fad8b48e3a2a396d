#pragma once

#include "core/time/slots.h"
#include "equipment/common/equip_pos.h"
#include "equipment/common/item_box.h"
#include "ui/kit/effect_slot.h"

namespace InterMsg {
struct InterGhost;
}

// One slot of what a player wears. A tap shows the piece's tip, a double tap takes it off.
class RoleEquipData : public Component {
public:
    // Shows the slot of another player, or of the hero if there is none.
    void InitPos(int32_t pos, const Ref<InterMsg::InterGhost>& ig = {});
    void CheckPos();  // shows the slot anew

    void On_Click();
    void Double_Click();
    void OnClickAddBtn();
    void Gem_Click();
    void UpIconClick();

    Ref<Sprite> qualityEffect_spr, mQuaBG, mFrameEffect, mQuaEffect;
    Ref<Sprite> mQuaBG_Icon;  // stands for the slot while it is empty
    Ref<TextureWidget> mIcon;
    Ref<Node> mLevelObj;
    Ref<Label> mLevelLabel;
    Ref<Sprite> effect_tf;
    Ref<Node> star_go;
    Ref<Node> stateTag;   // shown if the bag holds a better piece
    Ref<Node> addBtn_go;  // shown on an empty slot for a guard

    int32_t mPostion = EquipPos::none;
    Ref<InterMsg::InterItem> mInterItem;
    Ref<InterMsg::InterGhost> mIg;
    bool IsDoubleClicked = false;

protected:
    void onCreate() override;

private:
    ItemBox box() const;
    Ref<InterMsg::InterGhost> wearer() const;
    int32_t findPiece();  // returns the type of the piece, or 0
    void InitDefault();
    void CheckCE();
    int32_t GetInitGuardEquipType() const;

    Routine WaitCheckIsDoubleClick();
    void clickTalisman();
    void clickPiece();
    void clickEmptySlot();
    void UpGrade_Click();
    void Go_Jewelry();
    void Go_Guard();
    void ShengJie2_Click();
    void Resurrection();  // takes the piece off
    void Go_GetGuardEquip();

    RoutineSlot clickWait{this};
    EffectSlot spirit{this}, lightning{this};
};
