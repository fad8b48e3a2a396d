#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"

namespace RechargePanelNamespace {
struct NotifyYueKa;
struct NotifyYuekaInfo;
}
namespace engine {
class TextureWidget;
}

// One of the two month cards. The player buys it for money, and then claims its award each day.
class MonthCard : public CustomBehavior {
public:
    using Card = Ref<RechargePanelNamespace::NotifyYueKa>;

    void show(const Card& card, const char* daysKey);
    void Click();
    int32_t id() const;  // 0 before the server has told it

    Ref<TextureWidget> icon_tex;
    Ref<Label> desp_lbl, time_lbl, button_lbl, price_lbl, tip_lbl;
    Ref<Node> button_btn;

private:
    Card card_;
    PaidOffer offer{this};
    DeedSlot claiming;
};

// The panel with the two month cards (月卡).
class YueKaData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the id of the panel's function
    void Close_Click();

    Ref<MonthCard> yueka1, yueka2;  // the card with the smaller id comes first

protected:
    void onCreate() override;

private:
    void Ask();
    void takeCards(const Ref<RechargePanelNamespace::NotifyYuekaInfo>& cards);
    void takeCard(const MonthCard::Card& card);
    void cNotifyWindowIcon();

    int32_t mID = 0;
};
