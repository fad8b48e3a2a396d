#pragma once

#include "equipment/gems/gem_craft.h"
#include "ui/kit/effect_slot.h"

// A hole on a page that raises inlaid gems. It shows its gem and the level that the craft has given
// it, or a gem that could be put in.
class GemHoleRow : public Component {
public:
    void SetInfo(const Ref<gems::Piece>& piece, const Ref<gems::Hole>& hole, int32_t selectPos);
    void FreshUI();
    void SetSelect(bool isSelected);
    Ref<gems::Hole> GetInfo() const;
    Ref<gems::Piece> GetEquipInfo() const;

    bool IsCanInlay() const;
    bool IsInlayGem() const;
    bool IsLockHole() const;
    bool isFit() const;     // whether the craft takes its gem
    bool canRaise() const;  // whether the bag holds what the next level takes

    void HoleClick();
    void InlayGem();
    void ShowInlayEffect();
    void ShowLvUpEffect(int32_t result);

    Ref<Node> hole_btn, lock_go;
    Ref<TextureWidget> icon_tex;
    Ref<Label> level_lbl, inlayTip_lbl, lock_lbl;
    Ref<Node> effect_go;  // shown while the hole is chosen
    Ref<Sprite> effectParent_tf;

protected:
    explicit GemHoleRow(const GemCraft& craft) : craft(craft) {}

private:
    void showIcon(int32_t typeId);

    const GemCraft& craft;
    Ref<gems::Piece> mEquipInfo;
    Ref<gems::Hole> mGemInfo;
    int32_t curPos = 0, mTypeID = 0;
    gems::Offer offer;
    GemArrival arrival;
    EffectSlot mInlayEffect{this}, mLvUpFailedEffect{this};
};

class EquipGemPolishHoleItemData : public GemHoleRow {
public:
    EquipGemPolishHoleItemData() : GemHoleRow(GemCraft::polishing) {}
};

class EquipGemEnchantHoleItemData : public GemHoleRow {
public:
    EquipGemEnchantHoleItemData() : GemHoleRow(GemCraft::enchanting) {}
};
