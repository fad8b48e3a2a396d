#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class Label;
}

// The invitation to become a VIP, in two pages. It also keeps how many seconds the player stays a
// VIP. Its logic object can be a script's.
class VIPData : public CustomBehavior {
public:
    static constexpr int32_t VIP_PRICE = 68;
    static int32_t timeLeft();  // how many of the granted seconds are left now

    static inline int32_t VIPTIME = 0;       // seconds left; 0 or less if he is no VIP
    static inline int32_t VIPTIMELIMIT = 0;  // seconds granted

    void Buy_Click();
    void Cancel_Click();
    void LQ_Click();
    void Page1_Click();
    void Page2_Click();
    void OnDragFinished();

    Ref<Node> TipPanel, VIPTip, Point1, Point2;
    Ref<Label> VIPTime, TipLabel, mButtonFont;

protected:
    void onCreate() override;
    void onDestroy() override;
    void onFrame() override;
    void onFixedFrame() override;
};

// Turns the pages of the invitation with a finger.
class VipDrag : public Component {
public:
    void OnDrag(Vec2 delta);

    Ref<VIPData> mVIP;

protected:
    void onStart() override;
};

// Tells the player that his time as a VIP is over.
class VIPAlertData : public CustomBehavior {
public:
    void xufei();   // renews the membership
    void quxiao();  // closes the panel

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class VIPLogic : public ViewLogic<VIPData> {
public:
    VIPLogic();

protected:
    void bind() override;

private:
    enum Page { Privileges = 1, Price };

    void OnDestroy();
    void buy();
    void close();
    void showTime();
    void showPrivileges() { show(Privileges); }
    void showPrice() { show(Price); }
    void show(Page page);
};

class VIPAlertLogic : public ViewLogic<VIPAlertData> {
public:
    VIPAlertLogic();

protected:
    void bind() override;

private:
    void OnDestroy();
    void renew();
    void close();
};

}
