#pragma once

#include "core/custom_behavior.h"
#include "tables/DBVector2.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// What a step of the wing takes, and the price at which the shop makes up for missing material.
class WingCost : public BQBaseData {
public:
    void show(const Text& material);  // "item;count"
    void AutoBuyClick();
    void setBuying(bool buysMissing);

    bool isKnown() const { return cost._key > 0; }
    bool isEnough() const;
    bool isForSale() const;
    bool buysMissing() const;
    void ShowSource() const;  // where the material comes from

    Ref<Node> item_tf;
    Ref<Node> tick_go, gold_go;  // the price is shown while missing material is bought
    Ref<Sprite> goldIcon_spr;
    Ref<TextureWidget> goldIcon_tex;
    Ref<Label> costGold_lbl;
    List<Ref<Node>> redPoints;

protected:
    void onCreate() override;

private:
    void showPrice();

    DBVector2 cost;
};
