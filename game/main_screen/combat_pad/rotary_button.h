#pragma once

#include "core/events/event_handler.h"
#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

class Player3D;
class RotaryContrillers;
struct UseSkillParam;
struct skilldefDB;

// A skill's button on the combat pad: its icon, its lock and its cool-down, and the way from a
// click to the cast.
class RotaryButton : public Component, public Listener {
public:
    static constexpr float repeatSeconds = 0.2f;  // between the clicks of a held button

    // rotary_button.cpp: the skill on the button. With a flag of -1 the button gets the next number
    // among those with the same skill.
    void SetButton(int32_t skillID, int32_t type, int32_t pos, int32_t IconID, int32_t flag,
                   bool isShow);
    void RefreshLock();
    void UnlockButton();
    void SetIcon(int32_t skillID);
    Text GetSkillIcon(int32_t skillID) const;
    void UpdateAppearType();
    void InitDefault();
    void OnLevelChange();
    void OnSkillChange();
    void OnWindownChange();

    // rotary_button_cool_down.cpp: the cool-down, which runs in real time.
    void OnSkillEnterCd(int32_t skillID);
    void EnterCD();
    void BeginCD(float cd, float fullTime);
    void SetCDFillAMount(float value, bool isCDOver);  // the share of the cool-down that has passed
    void HideCD();
    bool IsCDIng() const;
    void BackLogin();
    void PlayEffect();
    void HideEffect();
    void ShowParticleEffect(const Text& name, bool needHide);
    Routine countDownHide();
    void SetEffectPosition(Vec3 position);

    // rotary_button_cast.cpp: the way from a click to the cast.
    void onClick();
    void onPress(bool isDown);
    void PrivateOnPress(bool isDown);
    void OnVMHotkeyClick(int32_t kind);
    void OnGoToEnd();
    void ClickHander();
    void SkillToEmpty();
    Vec2 GetEmptyPoint() const;  // the farthest free cell ahead that the skill reaches
    void UseSkill(int32_t targetX, int32_t targetY, uint32_t targetParam);
    void PlayEffectAndAttack(const Ref<UseSkillParam>& cast);

    Ref<RotaryContrillers> _RotaryContrillers;
    // The icon, the frame behind it, and the shade of the cool-down.
    Ref<Sprite> Maskbg, Bg, spriteCD;
    Ref<Node> objLock;
    Ref<Label> labelLock, labelCountDown;
    Ref<Node> effect;                // shown when the button is pressed
    Ref<Node> particleEffectParent;  // shows that the god skill is ready
    Ref<Label> label_experienceTips;
    bool isRepeatButton = false, isGodSkill = false;
    int32_t skillTypeNumber = 0;  // 0 attack, 1 to 4 skills, 5 jump, from 6 on the god skill's cast
    int32_t uid = 0;              // the function that unlocks the button

    int32_t ButtonID = 0;  // the skill; 0 for none
    int32_t ButtonType = 0, ButtonPos = 0, ButtonIcon = 0, ButtonFlag = 0;
    bool mCDBegin = false;
    float mCDTime = 0, mCurCDTime = 0;
    bool prepareSkill = false;  // the hero walks into range, and will cast there
    // The cell where he will cast. If he stops elsewhere, another order has led him there.
    Vec2 castingCell;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onFrame() override;
    void onDisable() override;

private:
    static constexpr const char* godSkillReady = "effect_maingodskill";

    static int32_t godSkillLook();
    void showGodSkill(const Text& sweep);
    void showLock();
    void showEmpty(bool isShow);
    bool waitsForGuide() const;
    int32_t nextFlag() const;

    void tickCoolDown();
    void repeatWhileHeld();
    bool isKeyDown() const;
    bool heroMayCast() const;
    bool checkTarget() const;
    bool isReady() const;
    Ref<Player3D> chooseTarget(const skilldefDB& skill) const;
    void castAt(const Ref<Player3D>& target, int32_t range);

    bool Downing = false, DownMode = false;
    float _time = 0;  // seconds since the last click of a held button
    double time = 0;  // the real time when the cool-down was last moved on
    int32_t frameCount = 0;
    bool isPCType = false;
    EffectSlot readyEffect{this};
    RoutineSlot countDownCor{this};
};
