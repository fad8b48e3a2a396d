#pragma once

#include "core/time/slots.h"
#include "main_screen/bottom/down_controller_data.h"

namespace CashPoint {
struct S_C_OnlineCountdown;
}
class BecomeStrongData;

namespace LogicLibrary {

// Turns the lower right corner from one face to the other, and keeps its buttons up to date.
class DownControllerLogic : public ViewLogic<DownControllerData> {
public:
    static constexpr int32_t buttonId[] = {103600, 1071, 1034, 1087, 1038, 1336, 1048, 1058,
                                           1137,   1109, 1138, 1029, 1167, 1035, 1055, 1278,
                                           1177,   1205, 1234, 1235, 1344, 2217, 1346};

    // down_controller_logic.cpp: the function buttons.
    DownControllerLogic();
    void Start();
    void HotluaAddButton();
    void InitButton();
    void FreshAllButtons();
    void LogicOnRightDownBtn(const Value& uid);
    void RefreshRedPoint(const ValueMap& change);  // "id" and "state" of a red point
    void Process_CHARACTER_LOAD();
    void OnBackLogin();
    void OnEnable();
    void OnDisable();
    void OnDestroy();

    // down_controller_faces.cpp: the change between the function buttons and the combat pad.
    bool IsButtonShow() const;
    void SwitchButtons();
    void LogicShowButtons(bool isShow);
    void KeepShowingButtons();  // the function buttons stay until somebody switches
    void Update();
    void ShowSkillButton();
    void HideSkillButton();
    Routine DelayHideSkillButton();  // scripts use this and the next two
    void MoveIn(const Ref<Node>& part, Vec3 place);
    void MoveOut(const Ref<Node>& part, Vec3 place);

    // down_controller_extras.cpp: what would make the hero stronger, and the cash points.
    void ShowBecomeStrBtn(bool flag);
    void OnSetBecomeStrongButtonActive(bool active);
    void LogicOnBecomeStrong();
    Map<int32_t, Text> GetBecomeStrongItemData();
    void SetStrongDicState(int32_t systemId, const Text& systemName);
    void SetBecomeStrongButtonRedPoint(const Map<int32_t, Text>& entries);
    void AddChangeStrongBtn();
    void HotluaAddSetStrongDicState();
    void startCashPoints(const Ref<CashPoint::S_C_OnlineCountdown>& online);
    void CashPointCountTime(int32_t seconds);
    void ClickCashPoint();

    static Ref<DownControllerLogic> _instance;

    Map<int32_t, Ref<Node>> ALLButtons;  // by function id
    List<Text> buttonName;
    Ref<BecomeStrongData> becomeStrongPanel;
    Map<int32_t, Text> strongDic;

private:
    // The function buttons stay for so long after their last use.
    static constexpr float openSeconds = 30;

    void bind() override;
    void NewBecomeStrongPanel();
    void makeCombatPad();
    void makeRoomForWheel(bool isOpen);
    void placeButton(int32_t index);
    void returnToSkills();

    void showFunctions();
    void showSkills();
    void resetUnseen();
    void showPadEffects(bool shown);
    void turnArrow(float angle);
    Routine endSwitch();
    Routine showPadAgain();

    Routine holdOffRefresh();
    void refreshBecomeStrong();
    void offerStrength(int32_t systemId, const Text& name, bool offered);
    void offerItem();
    void showCashPointButton();

    bool isSwitching = false, nowShowButton = false, inFight = false;
    float closeTime = 0;  // seconds until the function buttons give way
    List<int32_t> redPointIdList;
    bool needRefresh = false;
    RoutineSlot switchCor{this}, DelayToReset{this}, timeCountCor{this};
    CountdownSlot cashPointTimeCor{this};
};

}
