#pragma once

#include "actors/skill_effects/skill_effect3d.h"

class SkillEffectBoneBase;

// The kinds of skill effects differ in where they put themselves and their parts. One whose caster
// has left plays where it is.

// It follows the caster, turned as he was when it began.
class SkillEffect3DOwner : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;
};

// It turns with the caster's body, and stays behind after a second.
class SkillEffect3DOwnerOut : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;

private:
    Routine stayBehind();
};

// It stays where the caster stood, for as long as the skill's row says.
class SkillEffect3DOwnerAngle : public SkillEffect3D {
public:
    void Init(const Ref<Eff>& cast) override;
    void Play() override;

    float baseAngle = 0;  // degrees, from his facing
};

// One part where the caster stood, and one at the target.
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

// Beside those two parts it has one that rides on the caster.
class SkillEffect3DOwnerAngleBone : public SkillEffect3D {
public:
    enum class BoneType {
        Default,  // on the actor, which doesn't turn
        headBone,
        weaponLPoint,
        weaponRPoint,
        wingPoint,
        waistPoint,
        followRotation,  // on the body
    };

    void Init(const Ref<Eff>& cast) override;
    void Play() override;
    void RecycleSelf() override;

    BoneType BindBoneType = BoneType::Default;
    Ref<SkillEffectBoneBase> _skillEffectBoneBase;
    float baseAngle = 0;
};

// One part stays at the take-off, the other follows the jumper for a moment.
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
