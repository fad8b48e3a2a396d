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

// A grade of the recharge window, with its price and its gifts. The first purchase brings more
// gifts.
class VIPWelfareItemData : public Component, public Listener {
public:
    void Init(const Ref<RechargePanelNamespace::MoneyInfo>& grade);
    // Takes none before the server has told the memberships.
    void FreshTitleTex(const Ref<Vipwindow::s_c_vip_level_info_res>& vip);

    void OnBuy();

    Ref<TextureWidget> textureZuan;  // the grade's picture
    Ref<Label> labelPrice, labelNumber;
    Ref<Label> oriPrice_lbl, discount_lbl;  // the former price and the discount of a reduced grade
    Ref<Node> objContentNormal;             // holds the gifts
    Ref<Grid> zeng_grid;
    Ref<Sprite> zengIcon_spr, yuanbaoZengIcon_spr;
    Ref<Label> labelGift, yuanbaoNum_lbl;
    Ref<Node> objFirstFlag;  // says how many times as much the first purchase gives
    Ref<Label> shouchong_lbl;
    Ref<TextureWidget> title_tex;  // names the membership that comes with the grade

private:
    void showPrice();
    void showGifts(int32_t diamonds);

    Ref<RechargePanelNamespace::MoneyInfo> info;
    Ref<rechargewindowDB> row;  // the table's row with the grade's pictures and gifts
    PaidOffer offer{this};
};
