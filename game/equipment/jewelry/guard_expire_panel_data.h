#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

struct shop_itemDB;

// A guard's time is over, and it is gone: offers to buy the same one again.
class GuardExpirePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // with its item type

    void BuyClick();
    void CloseClick();
    void SetUI();  // for scripts

    Ref<TextureWidget> title_tex;
    Ref<Sprite> model_spr, priceIcon_spr;
    Ref<Label> content_lbl, desc_lbl, price_lbl;
    Ref<Node> buy_btn;

private:
    void SetPrice();
    void showModel(int32_t model);

    int32_t itemId = 0;
    Ref<shop_itemDB> offer;  // none where nobody sells it
};
