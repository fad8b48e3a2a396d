#pragma once

#include "equipment/gems/gem_stock.h"
#include "ui/kit/effect_slot.h"

// One hole of the polish page: its gem and that one's polish, or the gem that could go there.
class EquipGemPolishHoleItemData : public Component {
public:
    void SetInfo(const Ref<gems::Piece>& piece, const Ref<gems::Hole>& hole, int32_t selectPos);
    void FreshUI();
    void SetSelect(bool isSelected);
    Ref<gems::Hole> GetInfo() const;
    Ref<gems::Piece> GetEquipInfo() const;

    bool IsCanInlay() const;
    bool IsInlayGem() const;
    bool IsLockHole() const;
    bool IsCanPolish() const;

    void HoleClick();
    void InlayGem();
    void ShowInlayEffect();
    void ShowLvUpEffect();
    void PlaySound();

    Ref<Node> hole_btn, lock_go;
    Ref<TextureWidget> icon_tex;
    Ref<Label> polishLvl_lbl, inlayTip_lbl, lock_lbl;
    Ref<Node> effect_go;  // it is chosen
    Ref<Sprite> effectParent_tf;

private:
    void showIcon(int32_t typeId);

    Ref<gems::Piece> mEquipInfo;
    Ref<gems::Hole> mGemInfo;
    int32_t curPos = 0, mTypeID = 0;
    gems::Offer offer;
    GemArrival arrival;
    EffectSlot mInlayEffect{this};
};
