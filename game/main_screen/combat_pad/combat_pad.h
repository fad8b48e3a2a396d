#pragma once

#include "core/time/slots.h"
#include "main_screen/combat_pad/rotary_button.h"
#include "ui/kit/effect_slot.h"

namespace GodsSystem {
struct BattleData;
}
namespace InterMsg {
struct InterGhost;
}
class GodBodyEffectTipsView;
struct jobskilldefDB;

// The combat pad: which skill lies on which of its thirteen buttons, and the gods that the hero can
// turn into.
class RotaryContrillers : public Component, public Listener {
public:
    enum class Dir { Left, Right };

    // Places in ButtonTrans; the job's four skills come first.
    static constexpr int32_t attackButton = 4, jumpButton = 5, godSkillButton = 6;
    static constexpr int32_t firstSoulButton = 8, soulButtons = 5;
    static constexpr int32_t COMMON_SKILL_BEGIN_POS = 0, COMMON_SKILL_END_POS = 6;

    // combat_pad.cpp: which skill lies on which button.
    void Init();  // called when the character has loaded
    Routine waitLoadSet();
    void loadSet();
    void cNotifyLevelChange();
    void ProcessSkillChange(const Value& param);
    void OnPetSkillsChange();  // the pets lend the hero other skills now
    void OnRotaryButtonChange();
    void BackLogin();
    void ResetGodSkillInfo();
    void LuaCall();

    int32_t GetEmptyButtonPos() const;                  // -1 if there is none
    int32_t GetTargetButtonPos(int32_t skillID) const;  // -1 if the skill lies on no button
    void ClearButton(int32_t position);

    // rotary_controls.cpp: the trial of the god skill, the soul skills' panel, targets, the mount.
    Routine DelayToAutoFight();
    void ClickExperienceSKill();
    void ClickSoulSkillCenter();
    Routine CheckSoulSkillCanPlay();
    void ResetSoulSkill();
    void TabClickPlayer();
    void TabClickMonster();
    void ClickMountUp();
    bool CheckMountButtonState();
    void ChangeJoyDir();

    // rotary_god_slots.cpp: the gods that the hero can turn into. GodSkillClick asks for the next
    // one that is ready, and returns false if there is none.
    bool GodSkillClick();
    void CheckGodsSkillOpen();
    void RightDownBtnSwitch(bool functionsShown);
    void InitGodSkillIcon();
    void InitGodsBattleData();
    void LoadGodSkill(int32_t godId);
    Routine CountGodsSkillCDTime();
    void ResBodyIdChange(const Value& param);
    void CheckBodyChangingEffect();
    void ShowBodyEffectTips(const Ref<InterMsg::InterGhost>& ghost);
    void OnResetGameData();

    static Ref<RotaryContrillers> _instance;
    static inline Dir JoyDir = Dir::Left;  // the side of the joystick
    static inline int32_t ExperienceSkillID = 1905, GodSkillID = 1904;

    List<Ref<RotaryButton>> ButtonTrans;
    List<Vec2> skillBtnPosList, godsSkillBtnPosList;
    List<Ref<Node>> needHideEffect;
    Ref<Node> go_GodSkill, go_ExperienceGodSKill, go_ExperienceTips;
    Ref<Widget> jobSkillPanelWidget;
    Ref<Node> soulSkillPanel, soulSkillBtn, soulSkillEffGo;
    Ref<Sprite> soulSkillCtrlBg;
    Ref<Node> godSkillPanel_go, godSkillBtn_go;
    Ref<Sprite> godSkillEffect_spr;
    Ref<Node> mountUp_go;

    bool showSoulSkill = false;
    // Called with true when the wheel opens, and with false when it closes.
    Callback<bool> soulWheelTurned;
    int32_t godSkillIndex = 0;  // the slot where the search for a ready god begins

protected:
    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    void onDisable() override;

private:
    static Ref<jobskilldefDB> jobRow();
    static List<int32_t> soulSkills();
    void placeButtons(const List<Vec2>& places);
    void setSkill(int32_t button, int32_t skillID, int32_t position, int32_t flag = 1);
    void fillForJob();
    void fillForGod(int32_t bodyId);
    void fillSoulButtons();
    void changeExperienceSkill(bool granted);
    void cancelAutoFight();
    void showSoulSkillsIfAny();
    void closeSoulSkillsOnPressOutside();
    void sweepSlot(int32_t index, const GodsSystem::BattleData& slot, int64_t now);

    bool isPCUIType = false;
    bool hasStartedAutoFight = false;  // for this trial of the god skill
    List<Vec3> originalButtonPos;
    RoutineSlot delayCor{this}, checkSoulSkillCor{this}, godsSkillCountTimeCor{this};
    List<Ref<Sprite>> godSkillIconList;
    List<Ref<Node>> godSkillEffectList;
    List<int32_t> hasLoadEffectIndexList;    // slots whose flame is loaded
    List<int32_t> godSkillEffectLoadedList;  // gods whose skills are loaded
    EffectSlot bodyFlame{this};
    Ref<GodBodyEffectTipsView> godBodyEffTips;
};

// A swipe over the pad chooses between players and monsters as targets.
class RotarySlider : public Component {
public:
    void onPress(bool isDown);

    Vec2 startPos2;  // where the swipe began, in pixels
};
