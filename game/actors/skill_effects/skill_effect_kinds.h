#pragma once

#include "actors/skill_effects/skill_effect3d.h"

class SkillEffectBoneBase;

// The kinds of skill effects differ in where they put themselves and their parts. If the caster has
// left, the effect plays where it is.

// An effect that follows the caster, but keeps the direction in which he looked at first.
class SkillEffect3DOwner : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;
};

// An effect that turns with the caster's body, and stays behind after a second.
class SkillEffect3DOwnerOut : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;

private:
    Routine stayBehind();
};

// An effect that stays where the caster stood, for as long as the skill's row says.
class SkillEffect3DOwnerAngle : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;

    float baseAngle = 0;  // degrees, added to the caster's direction
};

// An effect with one part where the caster stood, and one at the target.
class SkillEffect3DOwnerTarget : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;
};

class SkillEffect3DOwnerTargetAngle : public SkillEffect3DOwnerTarget {
public:
    void Init(const Ref<Eff>& cast) override;

    float baseAngle = 0;
};

// An effect with three parts: where the caster stood, at the target, and on a bone of the caster.
class SkillEffect3DOwnerAngleBone : public SkillEffect3D {
public:
    enum class BoneType {
        Default,  // on the caster's figure, which doesn't turn
        headBone,
        weaponLPoint,
        weaponRPoint,
        wingPoint,
        waistPoint,
        followRotation,  // on the caster's body, which turns
    };

    void Init(const Ref<Eff>& cast) override;
    void Play() override;
    void RecycleSelf() override;

    BoneType BindBoneType = BoneType::Default;
    Ref<SkillEffectBoneBase> _skillEffectBoneBase;
    float baseAngle = 0;
};

// An effect with two parts. One stays at the take-off, the other follows the jumper for a moment.
class SkillEffect3DJump : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;

private:
    Routine endTrail();
};

class SkillEffect3DLevelUp : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;
};

class SkillEffectBoneAutoReset : public Component {};
