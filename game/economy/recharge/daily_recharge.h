#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace FirstRecharge {
struct DisplayInfo;
struct FirstRechargeInfo;
}
namespace engine {
class Grid;
class Label;
}

// The button that chooses a sum.
class BtnItem : public Component {
public:
    void Init(int32_t id);
    void OnClick();

    Callback<> chosen;
    int32_t itemID = 0;

    Ref<Sprite> BG;
    Ref<Label> CL;
    Ref<Node> redPoint_go;
};

// The panel with a reward for each sum that the player recharges in a day.
class MRCZData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the sum to begin with, or nothing
    void LQ_Click();
    void Close_Click();
    void LoadBtnEffect();

    Ref<Grid> TButtonGrid, ItemsGrid;
    Ref<BtnItem> TButtonBlueprint;
    Ref<Node> LingQuButton;
    Ref<Label> get_lbl;
    Ref<Sprite> effect_spr;

protected:
    void onCreate() override;

private:
    using Tier = Ref<FirstRecharge::FirstRechargeInfo>;

    void Ask();
    void takeTiers(const Ref<FirstRecharge::DisplayInfo>& info);
    void choose(int32_t key);
    void FreshShow();
    void cNotifyWindowIcon();

    std::map<int32_t, Tier> InfoDic;
    int32_t mKey = 1;
    EffectSlot glow{this};
    std::map<int32_t, DeedSlot> claims;  // by sum
};
