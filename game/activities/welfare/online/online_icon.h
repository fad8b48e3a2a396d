#pragma once

#include "core/time/answer_slot.h"
#include "ui/panels/view_logic.h"

namespace OnLineReward {
struct Msg_S2C_OnLine_SendOnLineRewardAllInfo;
}
namespace engine {
class Grid;
class Label;
class Sprite;
class Widget;
}

// The icon on the main screen that counts down to the next gift for time online, and its small
// panel.
class ZaiXianJiangLiData : public BQBaseData {
public:
    void ICON_Click();
    void Button_Click();
    void Close_Click();

    Ref<Node> ICONObj, PanelObj;
    Ref<Widget> ICONWidget;
    Ref<Label> TimeLabel, DespLabel;
    Ref<Grid> ItemGrid;
    Ref<Sprite> ButtonBG, ButtonFont;

protected:
    void onCreate() override;
};

// Chooses what the icon shows: the first gift that is ready, else the next one to come. Once all
// are claimed, the icon is hidden.
class OnlineRewardWatch : public Component, public Listener {
public:
    Ref<ZaiXianJiangLiData> icon;

protected:
    void onCreate() override;

private:
    void ask();
    void TellAll(const Ref<OnLineReward::Msg_S2C_OnLine_SendOnLineRewardAllInfo>& states);
    void showIcon();

    bool hasGift = false;  // there is a gift that isn't claimed yet
};

namespace LogicLibrary {

// Shows the gift and the time that OnlineRewardWatch chooses. Scripts may also set them, by the
// properties `mTime` and `mID`.
class ZaiXianJiangLiLogic : public ViewLogic<ZaiXianJiangLiData> {
public:
    enum ButtonState : int32_t { Ready = 1, Claimed, Counting };

    ZaiXianJiangLiLogic();
    int32_t mTime() const;
    void setMTime(int32_t seconds);  // 0: the gift is ready, and the icon pulses
    int32_t mID() const;
    void setMID(int32_t id);  // a row of online_rewardDB
    void SetButton(int32_t state);

    // These hide the icon when a new character enters the game, and fade it in after the greeting.
    void Process_ENTER_GAME(const Value& param);
    void CloseNewPlayerTip();

protected:
    void bind() override;

private:
    void ICON_Click();
    void Button_Click();
    void WindowIcon();
    void Close();
    void ClosePanel();
    void DisConnect(int32_t reason);
    void ShowTime(int32_t seconds);
    void Pulse(bool isReady);

    int32_t shownTime = 0, shownReward = 0;
    CountdownSlot timeLeft{this};
    std::map<int32_t, DeedSlot> claims;  // by gift
};

}
