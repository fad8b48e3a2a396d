#pragma once

#include "core/custom_behavior.h"

namespace GodPowerEquip {
struct S_C_GodPowerShopPanel;
struct ShopBuyRecordNode;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class TextureWidget;
}
struct GodPowerShopDB;

// The tab of a shop. The shop opens when the player's god power is high enough.
class GodPowerShopTagItemData : public BQBaseData {
public:
    void InitData(int32_t shop, int32_t neededPower, const Text& name);
    void refresh(int32_t chosenShop);
    void ItemClick();
    void LockClick();  // says that the shop isn't open yet
    int32_t ShopId() const;

    Ref<Sprite> ground_spr;
    Ref<Label> name_lbl, need_lbl;
    Ref<Node> lock_go;
    Callback<int32_t> choose;

private:
    bool isOpen() const;

    int32_t shopId = 0, needPowerScore = 0;
};

// An offer of the chosen shop.
class GodPowerShopItemData : public BQBaseData {
public:
    void InitData(const Ref<GodPowerShopDB>& goods);
    void InitServerData(const Ref<GodPowerEquip::ShopBuyRecordNode>& record);
    void ClickItemClick();
    const Ref<GodPowerShopDB>& ShopItemDB() const;

    Ref<Node> item_tf, soldOut_go;
    Ref<Label> name_lbl, limit_lbl, price_lbl;
    Ref<Sprite> money_spr;
    Ref<TextureWidget> money_tex;

private:
    int32_t payable() const;
    bool hasToldLimit() const;  // the server limits how many the player may buy

    Ref<GodPowerShopDB> shopItemDB;
    // How many the player may still buy. None until the server has told it.
    Ref<GodPowerEquip::ShopBuyRecordNode> serverNode;
};

// The shops where the player buys what his god powers grow by, for points and for diamonds.
class GodPowerShopPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the shop to begin with, if any
    void ShenliIconClick();
    void DiamondIconClick();
    void HelpClick();
    void CloseClick();

    Ref<Grid> tag_grid, goods_grid;
    Ref<GodPowerShopTagItemData> tag_pref;
    Ref<GodPowerShopItemData> goods_pref;
    Ref<ScrollView> goods_sv;
    Ref<Label> shenli_lbl, diamond_lbl;

protected:
    void onCreate() override;

private:
    void choose(int32_t shop);
    void powerChanged();
    void UpdateShopPanelData(const Ref<GodPowerEquip::S_C_GodPowerShopPanel>& records);
    void SetMoneyNum();

    int32_t shop_ = 0;  // the chosen shop, or 0 while none is open
};
