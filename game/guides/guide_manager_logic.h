#pragma once

#include "core/model_manager.h"
#include "guides/guide_identify.h"

namespace TaskGuideDone {
struct S_C_GuideStateList;
}
struct guide_step_configDB;

enum class GuideType { None, Unlock, Tip, OpenPanel };

// The button that a step points at.
struct GuideTipParam : Object {
    int32_t step = 0;
    Ref<Node> target;
    Callback<> clickFunc;  // ends the step, and does what the button does
};

namespace LogicLibrary {

// The beginner guides: which are done, which wait, and where the running one stands. A panel that a
// guide leads through takes part by guide_to.h.
class GuideManagerLogic : public ModelBase {
public:
    // How a guide ended, as the server is told.
    enum EndState { BrokenOff = 1, Finished = 2 };

    // Until the server has told the states, every guide counts as done.
    void ReqGuideState();
    void UpdateGuideStateDic(const Ref<TaskGuideDone::S_C_GuideStateList>& states);
    bool CheckGuideIsDone(int32_t identify) const;
    bool CheckNeedAddGuide(int32_t identify) const;
    bool CheckAllGuideEnd() const;
    int32_t GetTaskGuideId(int32_t taskId, int32_t state) const;
    int32_t GetLevelGuideId() const;

    bool CheckMapCanGuide() const;
    bool CheckNextGuide() const;
    void DequeueGuide();
    void GiveUpWaiting(int32_t id);  // one that hasn't begun
    void StartGuide();               // tells the server
    bool CheckNextGuideStep() const;
    void DequeueGuideStep();
    void DoNextGuideStep();  // or the end, after the last one
    // Ends the current guide; an id above 0 is reported in its place.
    void EndGuide(int32_t state, int32_t id = 0, bool disconnected = false);
    void ClearEndGuide();
    void ClearGuideCache();

    // What guide_to.h is made of. Without needNext the guide waits for the panel that the button
    // opens.
    bool CheckIsGuideInPanel(GuideIdentify identify) const;
    bool CheckLastStepIsOpenPanel(int32_t panelId) const;
    void AddGuideAllBtnDic(int32_t step, const Ref<Node>& target, const Callback<>& clickFunc,
                           bool needNext);
    Ref<GuideTipParam> CheckAllBtnDicParam(int32_t step);  // none ends the guide
    bool CheckNeedEndGuide();  // a window closes: ends a guide that waits for a tap in it
    void StepBack();  // a panel has gone with its button: to the last one that is still there
    void CloseGuideTipPanel(bool needDestroy);

    // The announcement of a new function.
    void GuideUnlockFinish();
    Routine UnlockCountDownEffect();
    int32_t CheckIsUnlockSkill(int32_t targetId) const;  // its button on the combat pad, or -1

    // What waits for a guide: the bottom bar's return to the combat pad, and the next task.
    bool NeedLockRightDownSwitch() const;
    bool CheckGuideNeedStopAutoDoTask(int32_t taskId, int32_t state) const;

    bool isInit = false;  // the main screen's buttons and the maps of this login are known
    List<int32_t> guideQueue;
    List<int32_t> guideStepQueue;  // what remains of the running guide
    bool isGuiding = false;
    int32_t guideId = 0;
    GuideType guideType = GuideType::None;
    int32_t guideStep = 0;
    bool guideStepEnd = false;                   // the player has done what the step asks
    Map<int32_t, Ref<GuideTipParam>> allBtnDic;  // by step
    Map<int32_t, int32_t> guideStateDic;         // by guide; above 0: done
    List<Text> guideMapList;                     // ids of the maps where guides run

    static constexpr const char* GuidePanelData_DoGuideStep = "GuidePanelData_DoGuideStep";
    static constexpr const char* GuidePanelData_CloseGuideTip = "GuidePanelData_CloseGuideTip";
    static constexpr int32_t guidesPerLevel = 10000;  // that of level 5 is 50000
    static constexpr int32_t godSkillGuild = 99999999;
    static constexpr int32_t flyShoesGuide = 999999999;

private:
    void useTarget(const Callback<>& clickFunc, bool needNext);
    bool hasButton(int32_t step) const;
    Ref<guide_step_configDB> runningStep() const;
};

}
