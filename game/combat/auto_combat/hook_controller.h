#pragma once

#include "combat/auto_combat/dungeon_route.h"
#include "core/events/event_handler.h"

class ItemUser;
class TimeInterval;
struct ChangedItem;

// Auto-combat: it has the hero look for targets and cast at them, and leads him back to where it
// was switched on. Also while it is off, it picks up what lies at his feet and drinks his potions.
// What it shares with the hero stands in DisplayMap.
class HookController : public Component, public Listener {
public:
    static constexpr const char* KEY_PRE = "Setting3DHookLogic";  // begins its settings' names

    // hook_controller.cpp: the switch, and the steps of each frame.
    void Hook(const Value& param = {});  // on, off, or the other way if no parameter is given
    void ForceSetFightState(int32_t state);
    void BeginHook();
    void StartAutoFight();
    void StopHook();
    void ReSetHookButton();
    void SetWait();  // waits on a map whose fight begins with a count-down

    // hook_settings.cpp
    void GetSettingData();
    void CloseHookUI();
    bool CheckHookFlag(int32_t index) const;
    void OnItemChange(const ChangedItem& change);

    // hook_scripts.cpp: only scripts call these.
    void CheckItemExist();
    void ResetPickItem();
    void AutoUseRandomItem();
    void AutoUseEscapeItem();
    Routine BeginRandomCD();
    Routine BeginEscapeCD();
    bool IsInMap(const Text& map) const;
    Text GetFormatStringNum(const Text& s) const;  // a stored percentage's two digits, or "70"
    Text GetFormatTimeString(const Text& s) const;

    static Ref<HookController> instance;
    static Ref<FubenNavigate> fubenNavigate;
    static List<int32_t> AllHPItemID, AllMPItemID;  // the best first

    uint32_t mNowTime = 0;                     // of this frame, in ms since the start
    int32_t UseHPItemID = 0, UseMPItemID = 0;  // the best of those that the bag holds
    // What auto-combat does, with 1 for yes: it picks up money, gems, equipment of four qualities,
    // potions and the rest, and it looks for targets.
    List<int32_t> mHookSelectedList{1, 1, 1, 1, 1, 1, 1, 1, 1};
    bool mIsHooking = false;  // whether the button shows that it is on
    bool isWaitingCountDown = false;
    Ref<ItemUser> itemUser;

    int32_t mRandomLowHPBP = 60, mEscapeLowHPBP = 20;
    uint32_t mLastPickUpItemID = 0;
    bool isRandomCDIng = false, isEscapeCDIng = false;

protected:
    void onCreate() override;
    void onStart() override;
    void onFrame() override;

private:
    void ChangeHookButtonEffect();
    void AutoHookAndCancel();
    void searchInTime();
    void FindMonster();
    bool findTarget();
    bool isAstray() const;
    bool IfReturnToHookPoint() const;
    bool CheckHookPointCanArrived(int32_t x, int32_t y) const;
    void ReturnToHookPoint();
    void pickUpInTime();
    void castInTime();
    void drinkInTime();
    void AutoCheckAndUseItem();

    static int32_t chosenRange();  // in cells
    Routine SetDefaultHPMP();
    void CheckHPMPItem();

    Ref<TimeInterval> mTimeInterval;                                            // between two casts
    float mFindMonTime = 0, mCheckPickItemTime = 0, mStartToCheckHPMPTime = 0;  // seconds waited
    int32_t mSkillID = 0;  // a target is only looked for while the hero has the mana for this skill
    bool waitForStartAutoFight = false;
    bool tryHp = true;  // health and mana are checked in turn
};
