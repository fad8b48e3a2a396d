#pragma once

#include "core/custom_behavior.h"

struct ChangedItem;
namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace shopsystem {
struct itemInfo;
}
struct shop_itemDB;

// An offer of a shop: the item, its price, and how often it can still be bought. A tap leads to the
// dialog in which it is bought.
class MallPanelItemData : public CustomBehavior {
public:
    void SetJsonData(const Ref<shopsystem::itemInfo>& offer);
    void ShowBuyTimes();
    void ShowBuyPanel();

    Ref<Label> nameLab, discount_lbl, buyTimes;
    Ref<Node> IconParent, Tip, shuLiangBg;
    Ref<Sprite> data_Icon;
    Ref<TextureWidget> data_tex;  // shows the money if the atlas has no sprite for it
    Ref<Node> NormalData, XianGoudata;
    Ref<Label> data;  // the price
    // The former price and the present one, if the price is reduced.
    Ref<Label> yuanjiaLabel, xianjiaLabel;

protected:
    void onCreate() override;
    virtual bool isReduced() const;
    virtual bool showsCount() const;
    virtual Text order() const;  // the offer as a text that GoodsOffer reads

    Ref<shop_itemDB> mJson;
    Ref<shopsystem::itemInfo> counts;

private:
    void ShowMoney();
    void GetItemDef();
    void OnItem(const ChangedItem& change);
};

// An offer of an exchange shop. A shirt that is better than the one that the player wears has a
// mark.
class MallDuiHuanItemData : public MallPanelItemData {
public:
    void SetJsonData(const Ref<shopsystem::itemInfo>& offer);

    Ref<Node> upTag;

protected:
    bool isReduced() const override;
    bool showsCount() const override;
    Text order() const override;

private:
    bool isUpgrade() const;
};
