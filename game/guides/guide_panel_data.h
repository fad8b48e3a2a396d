#pragma once

#include "core/events/event_bus.h"

namespace InterMsg {
struct InterTask;
}
class GuideTipPanelData;
struct guide_step_configDB;

// Starts the beginner guides and performs their steps. Its only object lives as long as the client.
class GuidePanelData : public Component, public Listener {
public:
    static Ref<GuidePanelData> GetInstance();

    // These ask for a guide. Others that still wait are dropped, unless they announce a function.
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

    // main_screen/guide_targets.cpp: the buttons of the main screen that steps point at.
    void EnterMap();
    void SetGuideMap();
    void SetBtnDic();
    Ref<Node> GetTargetTrans(int32_t systemId);
    void Switch(int32_t id);  // brings the button of this step or function into sight

    // Scripts replace these methods for ids that the client doesn't know.
    Ref<Node> GetHotluaAddTargetTrans(int32_t systemId);
    // The type says where the button is: 1 function buttons, 2 combat pad, 3 top icons.
    int32_t HotluaGetSwitchType(int32_t id);
    void HotluaAddSwitch(int32_t id);
    void HotLuaGuideOpenPanel(const Ref<guide_step_configDB>& db);

    Ref<Node> guideTipPanel_pref;
    Ref<GuideTipPanelData> guideTipPanelData;  // exists from a guide's first tip to its end
    RoutineHandle unlockCountDownEffect;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    Routine performStep(Ref<guide_step_configDB> db);
    void addFixedTargets();

    static inline Ref<GuidePanelData> instance;
    int32_t reachedLevel = 0;  // the last level whose guide was asked for
};
