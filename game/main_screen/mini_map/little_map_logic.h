#pragma once

#include "main_screen/mini_map/little_map_data.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

namespace InterMsg {
struct InterMap;
}
namespace JingYanFuBen {
struct Blessinfo;
}
namespace Misc {
struct FirstRechargePrompt;
}

namespace LogicLibrary {

// All that the upper right corner of the main screen does. The source that holds a group of methods
// stands above the group.
class LittleMapLogic : public ViewLogic<LittleMapData> {
public:
    // little_map_logic.cpp: where the hero is, and the lines of his map.
    LittleMapLogic();
    void Update();
    void Process_MAP_ENTER(const Ref<InterMsg::InterMap>& map);
    void processVDMOK();
    void ShowMapLine(const List<int32_t>& people);
    void ShowLineList();
    void closeLineList();
    void CheckIfShowTeamBtn();
    void BackLoginOrSelectCharacter();

    // leaving.cpp: a dungeon's time, and the ways out.
    void Process_FB_COUNT_DOWN(const ValueMap& countDown);
    void SetUpDate_DFTime(int32_t seconds);  // the time of a peak fight
    void endClock();
    void HideTime();
    int32_t GetLimitTime() const;  // as the server last told it
    int32_t GetDownTime() const;   // the seconds that have passed
    void CountDownEnd();
    void ClickLeaveButton(const Value& param);
    void HotluaClickLeaveButton(const Value& param);  // for questions that only scripts know
    void OpenTips(const Text& msg);
    void SureLeaveFB();
    void ClickLeaveGoToMainCityBtn();

    // arrangement.cpp: the icons or the way out. What isn't shown is parked far away.
    void CheckMapNeedShowLeave();
    void SwithcRightDown(bool showsButtons);
    void SetShowLeaveBtnPos();
    void SetHideLeaveBtnPos();
    void SetLeaveBtnTypeShow(int32_t type);
    void ChangeIconState(bool state);
    void ShowAllIcons();
    void PickUpAllIcons();
    void ShowBigNewEvent();
    void HideBigNewEvent();
    void ShowTop();
    void HideTop();
    void ShowHideAllIcon(bool show);
    void PickUpMapPanel();
    bool GetShowRightTop() const;  // whether the icons are unfolded
    void NewFunctionPreview();
    void OnBigNewChangeState(bool hasOne);
    void OnFunctionPreviewActiveHandle(bool isShown);
    void OnBigNewOrFunctionPreviewChange();

    // after_map_change.cpp: what had to wait for another server or map.
    void CheckCrossDo();
    void CheckLastMapNeedOpenPanel();

    // blessing.cpp: the blessing that the player can buy in the experience dungeon.
    void IsJingYan();
    void ClearZhufuEffect();
    void ZhuFuButton();
    void offerBlessing(const Ref<JingYanFuBen::Blessinfo>& blessing);
    void ZhuFuTips(const List<int32_t>& zhufuParam);
    void ZhuFuMe();

    // first_recharge.cpp: an offer for the first recharge.
    void FirstRechargeTips(const Ref<Misc::FirstRechargePrompt>& prompt);
    void FirstCountTime(int32_t seconds);
    void ChangeLevel();

private:
    void bind() override;
    void OnDestroy();
    void OnClickOpenMap();
    void showLinePanel(bool show);
    void arrange(bool showsLeave, bool showsBigEvents);
    void endSign();
    void startCountDown();
    Routine UpDate_FBTime();
    Routine FlyInterService();
    Routine FlyBoss();
    void showRechargeOffer(int32_t seconds);
    void endRechargeOffer();
    void interruptRechargeOffer();
    void forgetRechargeOffer();
    void endSession(const std::optional<Text>& reason);
    void hideRechargeOffer();

    float timeUpdatePosition = 0;  // seconds since the coordinates were shown
    List<int32_t> mLinePeopleList;
    bool isLineListOpen = false;

    // Seconds, counted from `historyTime` on the device's clock.
    int32_t limittime = 0, timeLeft = 0, lefttime = 0, downtime = 0;
    int64_t historyTime = 0;
    RoutineSlot CorUpDate_FBTime{this};

    bool needShowLeave = false, needShowBigNewEvent = true;  // whether this map has them
    bool ShowRightTop = true, hasBigNew = false;
    RoutineSlot bossHeadCor{this};

    bool mIsClickButton = false;  // the player has paid for a blessing
    EffectSlot fingerHint{this}, mZhufuEffect{this};

    Ref<FirstChargeTimerPanelData> FirstpanelData;
    Ref<FirstChargePopupPanelData> PopupPanelData;
    CountdownSlot rechargeOffer{this};
};

}
