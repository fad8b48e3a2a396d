#pragma once

#include "engine/names.h"

class Player3D;
struct SkillBuffFlyPicture;

// The numbers and words that rise over an actor.
class Player3DTextManager : public Object {
public:
    void Init(const Ref<Player3D>& owner);

    void AddHPChangeText(int64_t num);
    void AddInjuryTextList(int64_t num, uint32_t attacker, bool die, int32_t flags,
                           int32_t AttackerType);
    void AddExpText(int64_t num, int32_t multiple, const Text& addType);  // multiple: 1000 is once
    void AddQuillSkillFlyPicture(const SkillBuffFlyPicture& picture);
    void AddCombatUISkillFlyPicture(const SkillBuffFlyPicture& picture);

private:
    Ref<Player3D> player;
};
