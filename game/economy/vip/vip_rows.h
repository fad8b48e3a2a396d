#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"

namespace RechargePanelNamespace {
struct MoneyInfo;
struct NotifyYueKa;
}
namespace engine {
class Sprite;
}
struct VIPUIDef;

// A VIP grade whose number is drawn with sprites.
class VIP3DDownItemData : public CustomBehavior {
public:
    void Init(const Ref<VIPUIDef>& def);
    void SetLevel(int32_t level);
    void SetSelectLight(bool active);

    List<Ref<Sprite>> spriteLevelList;  // the digits of its number, from left to right
    Ref<Label> labelName;
    Ref<Sprite> spritePic;
    Ref<Node> objSelectLight, objRedPoint;

protected:
    void onCreate() override;

private:
    void RefreshRedPoint();

    Ref<VIPUIDef> def;
};

// A row that sells diamonds for money, or a month card from which the player claims something each
// day.
class VIP3DRechargeItemData : public CustomBehavior {
public:
    void Init(const Ref<RechargePanelNamespace::MoneyInfo>& info);
    void InitYueKaInfo(const Ref<RechargePanelNamespace::NotifyYueKa>& card);
    void OnBuy();

    Ref<Sprite> spriteZuan, spriteMid;
    Ref<Node> objContentNormal, objSong, objContentYueKa, objXing2, objXing3;
    Ref<Label> labelNumber, labelGift, labelYueKaWord, labelYueKaDay, labelPrice;

protected:
    void onCreate() override;

private:
    void OnUpdateYueKaState();
    Text GetYueKaDay() const;
    Text GetYueKaButtonWord() const;

    Ref<RechargePanelNamespace::NotifyYueKa> yuekaInfo;
    PaidOffer offer{this};
    DeedSlot claiming;
};

// Buttons for three ways to pay. None of them works yet, since they wait for their channel.
class PayPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the buttons to show, as "1#3"
    void Boss1ButtonClick();
    void Boss2ButtonClick();
    void Boss3ButtonClick();
    Routine Pay(Text url, Text fromId, int32_t type);

    Ref<Node> Button1, Button2, Button3;
};
