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
    // What the next grade still needs, and the experience, as "60/300".
    Ref<Label> descLab, nowExp_f;
    Ref<Label> nowHave_f;
    Ref<Node> objDownTitle;  // hidden at the highest grade
    bool isFirstSetExp = true;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Process_GameMoneyChange();
    void showProgress(float share);

    EffectSlot glow{this};
};
