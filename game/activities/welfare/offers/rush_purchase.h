#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/effect_slot.h"

namespace GameActivity {
struct NotifyGoodCount;
struct NotifyPanelInfo;
}
namespace engine {
class Label;
class Sprite;
}

// Goods at a lower price. Each player can buy only a limited number.
class xsqgItemData : public CustomBehavior {
public:
    void InitData(const Ref<GameActivity::NotifyGoodCount>& good);
    void FreshNum(const Ref<GameActivity::NotifyGoodCount>& good);
    void ClickItem();
    void CreateItem(int32_t type, const Ref<Node>& parent);  // shows the goods' icon

    Ref<GameActivity::NotifyGoodCount> goodCount;

    Ref<Label> title_lbl, discount_lbl, xiangou_lbl, oldPrice_lbl, nowPric_lbl;
    Ref<Sprite> oldPrice_spr, nowPrice_spr;
    Ref<Node> itemParent_go, discount_go;
};

// The panel 限时抢购, which sells cheap goods for a limited time.
class xsqgpanelData : public CustomBehavior {
public:
    void ClosePanel();

    Ref<xsqgItemData> item_pref;
    Ref<Node> item_grid;
    Ref<Label> timer_lbl, des_lbl, xianbi;
    Ref<Sprite> xianbi_spr, effect_tf;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void InitInfo(const Ref<GameActivity::NotifyPanelInfo>& page);
    void FreshGood(const Ref<GameActivity::NotifyGoodCount>& good);
    void GameMoneyChange();

    int32_t showMoneyId = 0;
    CountdownSlot timeLeft{this};
    EffectSlot glitter{this};
};
