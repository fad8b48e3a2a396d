#pragma once

#include "core/custom_behavior.h"
#include "tables/DBVector2.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// The material that a step of the wing or a change of a talisman takes, and the price at which the
// shop sells what the player lacks.
class WingCost : public BQBaseData {
public:
    void show(const Text& material);  // "item;count"
    void AutoBuyClick();
    void setBuying(bool buysMissing);

    bool isKnown() const { return cost._key > 0; }
    bool isEnough() const;
    bool isForSale() const;
    bool buysMissing() const;
    void ShowSource() const;  // shows where the material comes from

    Ref<Node> item_tf;
    // The price in gold_go is shown while the tick for buying missing material is set.
    Ref<Node> tick_go, gold_go;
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
