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
    Callback<> clickFunc;  // ends the step, and does what a tap on the button does
};

namespace LogicLibrary {

// The beginner guides: which are done, which wait, and where the running one stands. A panel that a
// guide leads through uses the functions of guide_to.h.
class GuideManagerLogic : public ModelBase {
public:
    // How a guide ended, as the server is told.
    enum EndState { BrokenOff = 1, Finished = 2 };

    // Until the server has told the states of the guides, every guide counts as done.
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
    void GiveUpWaiting(int32_t id);  // drops a guide that still waits in the queue
    void StartGuide();               // tells the server that the guide begins
    bool CheckNextGuideStep() const;
    void DequeueGuideStep();
    void DoNextGuideStep();  // after the last step, ends the guide
    // Ends the running guide. If an id above 0 is given, the server is told that this guide has
    // ended, instead of the running one.
    void EndGuide(int32_t state, int32_t id = 0, bool disconnected = false);
    void ClearEndGuide();
    void ClearGuideCache();

    // The functions that guide_to.h uses. Without needNext, a tap on the button doesn't start the
    // next step: that is left to the panel that the button opens.
    bool CheckIsGuideInPanel(GuideIdentify identify) const;
    bool CheckLastStepIsOpenPanel(int32_t panelId) const;
    void AddGuideAllBtnDic(int32_t step, const Ref<Node>& target, const Callback<>& clickFunc,
                           bool needNext);
    // Ends the guide if the step has no button.
    Ref<GuideTipParam> CheckAllBtnDicParam(int32_t step);
    // Called when a window closes: ends the guide if the button that it waits for is gone.
    bool CheckNeedEndGuide();
    // Goes back to the last step whose button is still there.
    void StepBack();
    void CloseGuideTipPanel(bool needDestroy);

    // The announcement of a new function.
    void GuideUnlockFinish();
    Routine UnlockCountDownEffect();
    // Returns the place of the skill's button on the combat pad, or -1 if it isn't a skill.
    int32_t CheckIsUnlockSkill(int32_t targetId) const;

    // These tell whether a guide keeps the combat pad from coming back in place of the function
    // buttons, and the next task from starting by itself.
    bool NeedLockRightDownSwitch() const;
    bool CheckGuideNeedStopAutoDoTask(int32_t taskId, int32_t state) const;

    bool isInit = false;  // the buttons and the maps for guides are known for this login
    List<int32_t> guideQueue;
    List<int32_t> guideStepQueue;  // the steps that remain of the running guide
    bool isGuiding = false;
    int32_t guideId = 0;
    GuideType guideType = GuideType::None;
    int32_t guideStep = 0;
    bool guideStepEnd = false;                   // the player has done what the step asks
    Map<int32_t, Ref<GuideTipParam>> allBtnDic;  // by the step's id
    Map<int32_t, int32_t> guideStateDic;         // by the guide's id; above 0 it is done
    List<Text> guideMapList;                     // ids of the maps where guides run

    static constexpr const char* GuidePanelData_DoGuideStep = "GuidePanelData_DoGuideStep";
    static constexpr const char* GuidePanelData_CloseGuideTip = "GuidePanelData_CloseGuideTip";
    static constexpr int32_t guidesPerLevel = 10000;  // the guide of level 5 has the id 50000
    static constexpr int32_t godSkillGuild = 99999999;
    static constexpr int32_t flyShoesGuide = 999999999;

private:
    void useTarget(const Callback<>& clickFunc, bool needNext);
    bool hasButton(int32_t step) const;
    Ref<guide_step_configDB> runningStep() const;
};

}
