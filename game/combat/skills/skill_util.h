#pragma once

#include "engine/names.h"

struct skilldefDB;

// The rules of skills, and the one way from a cast to the server. Distances are logic cells.
class SkillUtil {
public:
    // Returns a skill's row for a level. The level -1 stands for the one that the player's
    // character has learnt.
    static Ref<skilldefDB> GetDefByIDAndLevel(int32_t skillID, int32_t level);
    static int32_t GetSkillLevelByID(int32_t skillID);  // 1 for a skill that isn't learnt
    static int32_t GetBestLevel(int32_t skillID);       // the skill's rank; 0 without a row
    static bool HaveSkill(int32_t skillID);
    static bool HaveUtimateSkill();
    static bool IsEnoughMp(int32_t skillID);

    // A range of 0 reaches everywhere; a skill without a row reaches nothing.
    static bool IsInDistanceRange(int32_t mX, int32_t mY, int32_t tX, int32_t tY, int32_t range);
    static bool IsInDistanceSkillID(int32_t mX, int32_t mY, int32_t tX, int32_t tY,
                                    int32_t skillID);

    // For auto-combat. Returns the next skill in turn that is ready, or 0.
    static int32_t GetBestSkill(int32_t distance);
    static int32_t GetDefaultSkill();
    static bool CheckCanAutoSkill(int32_t type);  // soul skills only where the settings allow them

    // Does nothing without the mana for the skill, or while it cools down.
    static void UseSkill(int32_t skill_type, int32_t paramX, int32_t paramY, uint32_t paramID,
                         int32_t iAngle);
    static void CheckShakeScreen(int32_t skillType);

    // These tell a skill's kind by its id. Some ids count both as an attack and as a skill, or as
    // neither.
    static bool IsAttack(int32_t skillType);
    static bool IsSkill(int32_t skillType);
    static bool IsJump(int32_t skillType);
    static bool IsSoulSkill(int32_t skillID);
    static bool IsPetSkill(int32_t id);  // another word for a soul skill
    static bool IsGodEquipSkill(int32_t skillID);

    static Map<int32_t, int32_t> playerSoulSkillDict;  // levels of the learnt soul skills
    static inline int32_t bestSkillIndex = -1;         // the index of auto-combat's last choice

private:
    static int32_t nextReady(const List<int32_t>& skills, bool mustBeLearnt);
    static int32_t bestGodSkill();
    static bool isReady(int32_t skill);
};
