#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/effect_slot.h"

namespace Vipwindow {
struct VipGradeInfo;
}

// The bar above the VIP pages: the grade, the way to the next one, the diamonds, and the shop.
class VIPTopData : public BQBaseData {
public:
    void InitInfo(const Ref<Vipwindow::VipGradeInfo>& info);
    void OnToWelfar();

    Ref<Sprite> effect_spr, nowExpSpr;
    Ref<Label> nowLevel_f, vipTypeName;  // the level within the tier, and the tier
    Ref<Label> descLab, nowExp_f;        // what is lacking, and "60/300"
    Ref<Label> nowHave_f;
    Ref<Node> objDownTitle;  // is there while there is a next grade
    bool isFirstSetExp = true;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Process_GameMoneyChange();
    void showProgress(float share);

    EffectSlot glow{this};
};
