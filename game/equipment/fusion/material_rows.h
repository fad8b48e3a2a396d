#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Label;
class TextureWidget;
}
struct ChangedItem;
struct DBVector2;
struct FusionSystemDB;
struct FusionTypeSystemDB;

// A heading of the fusion list, which opens to show its formulas.
class MaterialTypeItemData : public Component {
public:
    void SetData(const Ref<FusionTypeSystemDB>& type);
    void SetSelectStatus(bool isOpen);
    void BgClick();

    Ref<Node> bg_btn, redPoint_go;
    Ref<Label> name_lbl;
    Ref<Sprite> arrow_spr;
    int32_t typeID = 0;
    bool selectStatus = false;
};

// A formula in the fusion list. It shows what the formula makes, and how often the bag allows that.
class MaterialItemData : public BQBaseData {
public:
    void Reset();
    void SetData(const Ref<FusionSystemDB>& formula);
    void ComputeMergeNum();
    void BgClick();

    Ref<Node> bg_btn, select_go, makeNum_go, redPoint_go;
    Ref<Sprite> iconQuality_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, num_lbl;
    Ref<FusionSystemDB> fusionDB;

protected:
    void onCreate() override;

private:
    void Process_Item_Change(const ChangedItem& change);
    void countAgain();
};

// A material of the chosen formula.
class MaterialCostSlot : public Component {
public:
    void show(const DBVector2& material);
    void celebrate();

    Ref<Node> item_tf;
    Ref<Label> name_lbl;
    Ref<Sprite> effect_spr;

private:
    EffectSlot success{this};
};
