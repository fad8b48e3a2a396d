#pragma once

#include "engine/names.h"

class Player3D;

// The part of a skill's effect that rides on a bone of the caster.
class SkillEffectBoneBase : public Component {
public:
    void SetBone(const Ref<Node>& parent, const Ref<Player3D>& caster);
    void SetRotateBone(float angle);
    void ToShow();
    void ToHide();
    // Takes the part back from the bone. With `remove`, the caster forgets it too.
    void ResetBone(bool remove);

    Ref<Node> _Effect;

private:
    Ref<Node> _defaultParent;
    Ref<Player3D> _SkillPlayer3D;
};
