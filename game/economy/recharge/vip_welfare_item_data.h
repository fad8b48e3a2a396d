#pragma once

#include "economy/payment/paid_offer.h"

namespace engine {
class Grid;
class Sprite;
class TextureWidget;
}
namespace RechargePanelNamespace {
struct MoneyInfo;
}
namespace Vipwindow {
struct s_c_vip_level_info_res;
}
struct rechargewindowDB;

// A grade of the recharge window: what it costs and gives, more so the first time.
class VIPWelfareItemData : public Component, public Listener {
public:
    void Init(const Ref<RechargePanelNamespace::MoneyInfo>& grade);
    void FreshTitleTex(const Ref<Vipwindow::s_c_vip_level_info_res>& vip);  // none before it came

    void OnBuy();

    Ref<TextureWidget> textureZuan;  // the grade's picture
    Ref<Label> labelPrice, labelNumber;
    Ref<Label> oriPrice_lbl, discount_lbl;  // of a discounted grade
    Ref<Node> objContentNormal;             // the gifts
    Ref<Grid> zeng_grid;
    Ref<Sprite> zengIcon_spr, yuanbaoZengIcon_spr;
    Ref<Label> labelGift, yuanbaoNum_lbl;
    Ref<Node> objFirstFlag;  // "twice as many, the first time"
    Ref<Label> shouchong_lbl;
    Ref<TextureWidget> title_tex;  // of the membership that comes with it

private:
    void showPrice();
    void showGifts(int32_t diamonds);

    Ref<RechargePanelNamespace::MoneyInfo> info;
    Ref<rechargewindowDB> row;  // what dresses the grade
    PaidOffer offer{this};
};
