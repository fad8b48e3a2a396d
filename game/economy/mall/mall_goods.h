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
    Ref<TextureWidget> data_tex;  // for money that the atlas lacks
    Ref<Node> NormalData, XianGoudata;
    Ref<Label> data;                        // the price
    Ref<Label> yuanjiaLabel, xianjiaLabel;  // or what it was, and what it is

protected:
    void onCreate() override;
    virtual bool isReduced() const;
    virtual bool showsCount() const;
    virtual Text order() const;  // as the dialog reads it

    Ref<shop_itemDB> mJson;
    Ref<shopsystem::itemInfo> counts;

private:
    void ShowMoney();
    void GetItemDef();
    void OnItem(const ChangedItem& change);
};

// The same for goods that are exchanged, with a mark where a shirt is better than the worn one.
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
