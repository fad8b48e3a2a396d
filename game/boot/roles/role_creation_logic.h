#pragma once

#include "boot/roles/role_creation.h"
#include "core/time/answer_slot.h"
#include "ui/panels/view_logic.h"

class UI3DModel;
class UIEffectNode;

namespace LogicLibrary {

// The making of a character: its job, its sex and its name, and the request for it.
class mCharacterLogic : public ViewLogic<mCharacterData> {
public:
    static constexpr int32_t male = 200, female = 201;

    mCharacterLogic();

    // role_creation_logic.cpp: what the player chooses.
    void CreatJob(int32_t job);
    void InitSettingSelectSexButtonsState(int32_t job);  // chooses the job, with its first sex
    void ChangeJob();
    void SetSexFun(int32_t sex);
    void Name_Input();
    void RandomName_Click();
    void CreatRole_Click();
    void Process_CREATE_CHARACTER(const ValueMap& reply);
    void Back_Click();

    // role_creation_scene.cpp: what the player sees of his choice.
    void LoadCreateModel(const Value& scene);
    Routine DelayHideMask();
    void ShowMode();
    void ModelLoadCallback();
    void LoadEffectSex(const Text& effectName, const Ref<Sprite>& button, int32_t type);

    // role_creation_extras.cpp: for scripts.
    void ShowSkillEffect();
    void LoadCreateRole();
    void Load3DMapModel(const Value& map);
    void LoadMapEffectDone(const Value& effect);
    void PlaySwitchJobBlendAlpha();
    void SetCamera();
    void LoadChatPanel();
    void ClearMap();

    int32_t mPreJob = 0, mSex = 0;  // 0 before a choice
    Text randomName;                // the last name that was proposed

private:
    // What differs from job to job. In each pair the first value is for men, the second for women.
    struct Job {
        int32_t id;
        const char *button, *icon;
        Vec2 iconPlace;
        std::array<int32_t, 2> sound, showEffect;
        const char* skillPreview;
    };
    static std::span<const Job> jobs();
    const Job* chosenJob() const;

    void bind() override;
    void Start();
    void OnDestroy();
    void showOfferedJobs();
    void chooseFirstJob();
    void showJobButtons();
    void showSexButtons();
    void proposeName();
    void onCreated(const ValueMap& reply);

    void loadScene();
    void loadDependencies();
    void onDependency(bool loaded);
    void Update();
    void playJobSound();
    void playJobEffect();
    void endJobEffects();
    void onSkillPreview(const Value& preview, const Value& suffix);

    int32_t soundIndex = 0;   // the sound that is playing
    int32_t loadModeNum = 0;  // how many dependencies have answered
    Ref<UI3DModel> ui3DModel;
    Ref<Node> manGo_eff, womanGo_eff;
    List<Ref<UIEffectNode>> uIEffectNodes;
    Map<Text, Ref<Node>> skillDic;  // previews of skills, by the suffix of their names
    DeedSlot creating;
};

}
