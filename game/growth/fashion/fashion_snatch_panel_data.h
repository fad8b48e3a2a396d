#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
namespace GameActivity {
struct Msg_S2C_Activity_Update_Buy_Info;
struct NotifyGoodCount;
struct NotifyPanelInfo;
}
class FashionPreview;
class PubPowerData;

// One fashion of the sale, as it looks when worn.
class FashionSnatchItemData : public CustomBehavior {
public:
    void SetInfo(const Ref<GameActivity::NotifyGoodCount>& good, int32_t position);
    void FreshInfo(const GameActivity::Msg_S2C_Activity_Update_Buy_Info& bought);
    void ClickItemBuy();
    void ClickBg();  // shows the item's tip

    static constexpr const char* Buy = "FashionSnatchItemData_ClickItemBuy";

    Ref<GameActivity::NotifyGoodCount> mInfo;
    int32_t index = 0;  // the place in the sale, from 1, by which the server sells it

    Ref<TextureWidget> bg_tex;  // a scene of its own for each fashion
    Ref<FashionPreview> preview;
    Ref<Node> powerParent_tf, Go_PubPower;
    Ref<Label> name_lbl, buyNum_lbl, price_lbl;
    Ref<Sprite> btn_spr, moneyType_spr;

private:
    void FreshUIShow();

    Ref<PubPowerData> mPowerData;
};

// The window of the timed sale of fashions. Each fashion is sold in a limited number.
class FashionSnatchPanelData : public CustomBehavior {
public:
    void OnClickCloseBtn();

    Ref<FashionSnatchItemData> Go_Item;
    Ref<Grid> itemsParent_grid;
    Ref<Sprite> haveMoney_spr, effect_spr;
    Ref<Label> haveMoney_lbl, tip_lbl, countDown_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void UpdatePanelInfo(const Ref<GameActivity::NotifyPanelInfo>& panel);
    void UpdateSingleItemInfo(const Ref<GameActivity::Msg_S2C_Activity_Update_Buy_Info>& bought);
    void OnClickItemBuy(const Ref<FashionSnatchItemData>& row);
    void GameMoneyChange();

    int32_t showMoneyId = 0;
    DeedSlot purchase;
    CountdownSlot timeLeft{this};
    EffectSlot glow{this};
};
