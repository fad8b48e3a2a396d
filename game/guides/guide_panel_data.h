#pragma once

#include "core/events/event_bus.h"

namespace InterMsg {
struct InterTask;
}
class GuideTipPanelData;
struct guide_step_configDB;

// Sets the beginner guides going and performs their steps. There is one, from the start to the end.
class GuidePanelData : public Component, public Listener {
public:
    static Ref<GuidePanelData> GetInstance();

    // What asks for a guide. Others that wait are given up for it, unless they announce a function.
    void UpdateTask(const Ref<InterMsg::InterTask>& task);
    void UpdateLevel();
    void EnququeGodSkillNoticeGuide();
    void EnqueueFlyShoesGuide();
    void EnqueueGuide(int32_t id);

    void DoGuide();
    void StartGuide();
    void SetSteps(const Text& _step);
    void StopPlayer();

    void DoGuideStep(const Ref<guide_step_configDB>& db);
    void GuideUnlock(const Ref<guide_step_configDB>& db);
    void GuideTip(const Ref<guide_step_configDB>& db);
    void ShowGuideTip(const Ref<guide_step_configDB>& db);
    void CloseGuideTip(bool needDestroy);
    void GuideOpenPanel(const Ref<guide_step_configDB>& db);
    void GuideDefault(const Ref<guide_step_configDB>& db);

    void BackLogin();
    void DisConnect(int32_t reason);
    void ClearGuide(bool disconnected);

    // guide_targets.cpp: the buttons of the main screen that steps point at.
    void EnterMap();
    void SetGuideMap();
    void SetBtnDic();
    Ref<Node> GetTargetTrans(int32_t systemId);
    void Switch(int32_t id);  // brings the target into sight

    // For scripts, with the ids that the client doesn't know.
    Ref<Node> GetHotluaAddTargetTrans(int32_t systemId);
    int32_t HotluaGetSwitchType(int32_t id);  // 1 function buttons, 2 combat pad, 3 top icons
    void HotluaAddSwitch(int32_t id);
    void HotLuaGuideOpenPanel(const Ref<guide_step_configDB>& db);

    Ref<Node> guideTipPanel_pref;
    Ref<GuideTipPanelData> guideTipPanelData;  // from a guide's first tip to its end
    RoutineHandle unlockCountDownEffect;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    Routine performStep(Ref<guide_step_configDB> db);
    void addFixedTargets();

    static inline Ref<GuidePanelData> instance;
    int32_t reachedLevel = 0;  // the last whose guide was asked for
};
