#pragma once

#include "core/time/answer_slot.h"
#include "messages/shopsystem.h"
#include "ui/kit/kept_pages.h"

class MallPanelItemData;
namespace engine {
class Grid;
class ScrollView;
class TextureWidget;
}
struct shopDB;

// The button that chooses a shop.
class MallTagItemData : public PageTab {
public:
    void InitData(const Ref<shopDB>& shop);

    Ref<shopDB> shopDBData;
};

// A tab of the mall or the exchange. It lists the shops of one kind and their goods. Each tab has
// another kind.
class MallPanelData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Init(const Value& param) override;  // takes the id of the shop to begin with

    // Does what the shop's table row says: opens another feature, or gets fresh goods for a fee.
    void ChongZhi();
    void ShowDespPanel();
    // Lights the button at the place `type` and darkens the others. Only layouts of scripts have
    // such buttons.
    void ChangeButtonSprite(const List<Ref<Sprite>>& sprites, const List<Ref<Label>>& labels,
                            int32_t type);

    Ref<Grid> tagItem_grid, ItemGrid;
    Ref<MallTagItemData> MallTagItem_pref;
    Ref<ScrollView> ItemSV;
    Ref<MallPanelItemData> Item;
    Ref<Label> mMoneyType, mVCoinData, buttonLabel;
    Ref<Sprite> data_Icon;
    Ref<TextureWidget> data_tex;  // shows the money if the atlas has no sprite for it
    Ref<Node> ShowData, Button, despButton;

protected:
    void onCreate() override;

private:
    void choose(const Ref<shopDB>& shop);
    void showMoney();
    void askFor(int32_t request) const;
    void refresh();
    void ShowGoods(const Ref<shopsystem::shopitem>& reply);
    void ShowCounts(const Ref<shopsystem::shopitem>& reply);
    bool isShown(const shopsystem::shopitem& reply) const;

    int32_t shopKind = 0;
    Ref<shopDB> shop;  // the shop whose goods are shown
    List<Ref<shopsystem::itemInfo>> goods;
    std::optional<int32_t> resetmoney;  // the fee for fresh goods, once the shop has told it
    DeedSlot refreshing;
};
