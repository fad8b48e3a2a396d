#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

struct shop_itemDB;

// Opens when a guard's time is over and it has gone. The panel offers to buy the same guard again.
class GuardExpirePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the item type of the guard

    void BuyClick();
    void CloseClick();
    void SetUI();  // empty, for scripts

    Ref<TextureWidget> title_tex;
    Ref<Sprite> model_spr, priceIcon_spr;
    Ref<Label> content_lbl, desc_lbl, price_lbl;
    Ref<Node> buy_btn;

private:
    void SetPrice();
    void showModel(int32_t model);

    int32_t itemId = 0;
    Ref<shop_itemDB> offer;  // none if no shop sells the guard
};
