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
    Ref<Label> ZuanShiLab;                          // coloured diamonds (彩钻)

protected:
    void onCreate() override;

private:
    void GameMoneyChange();
};

// The same bar without the coloured diamonds. If the table names the sources of a money in a wrong
// form, it doesn't show them.
class ShowMoney : public MoneyInfoData {
public:
    void AddYinliang() override;
    void AddYuanbao() override;
};
