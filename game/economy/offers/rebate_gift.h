/*
 * Declares the panel of the bundle, which joins a PaidOffer for the payment with a DeedSlot for
 * the claim that follows.
 */
#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"
#include "ui/kit/effect_slot.h"

class PubPowerData;
class UI3DModel;
namespace engine {
class Grid;
class Sprite;
}
namespace tehui {
struct TeHuiInfo;
}

// A bundle that is paid for first and then claimed. Its first two items stand as models.
class FanLiData : public CustomBehavior {
public:
    void LQ_Click();
    void Close_Click();

    Ref<Grid> ItemsGrid;
    Ref<Label> crost, btn_text;
    Ref<Sprite> creatLeft, creatRight, effect_tf, btnEffectParent;
    Ref<Node> leftPower, rightPower, get_btn;
    Ref<PubPowerData> pubPower;

protected:
    void onCreate() override;

private:
    void Ask();
    void takeOffer(const Ref<tehui::TeHuiInfo>& info);
    void showModel(int32_t item, const Ref<Sprite>& place, const Ref<Node>& power);
    void cNotifyWindowIcon();

    // Null until the first answer. LQ_Click ignores taps until then, and takeOffer uses it to tell
    // the first answer from later ones.
    Ref<tehui::TeHuiInfo> msgInfo;
    // After a credited payment this runs Ask, whose answer brings the new button state.
    PaidOffer bundle{this, &FanLiData::Ask};
    DeedSlot claiming;
    EffectSlot glow{this}, rays{this};
};
