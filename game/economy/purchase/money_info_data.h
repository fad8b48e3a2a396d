#pragma once

#include "core/events/event_bus.h"

namespace engine {
class Label;
}

// The player's money, as a part of a panel: `money: {type: MoneyInfoData, style: moneyInfo}`.
class MoneyInfoData : public Component, public Listener {
public:
    virtual void AddYinliang();
    virtual void AddYuanbao();
    void AddXianyu();
    void AddZuanShi();

    Ref<Label> YinliangLab, YuanbaoLab, XianyuLab;  // silver, bound diamonds, diamonds
    Ref<Label> ZuanShiLab;                          // the diamonds of the infinite resources

protected:
    void onCreate() override;

private:
    void GameMoneyChange();
};

// The same without the last. It shows no sources of money whose row names them wrongly.
class ShowMoney : public MoneyInfoData {
public:
    void AddYinliang() override;
    void AddYuanbao() override;
};
