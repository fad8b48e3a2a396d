#pragma once

#include "engine/names.h"

namespace InterMsg {

// A skill slot of a pet.
struct InterSlaveSkill : Object {
    int32_t nSkillID = 0;  // 0 until a skill is learnt
    int32_t nSkillType = 0;
    int32_t nNeedGrowth = 0;  // how much growth opens the slot
};

struct InterSlaveFeedInfo : Object {
    int32_t nItemID = 0, nRemainCount = 0, nMinAddValue = 0, nMaxAddValue = 0;
};

// A pet, as links in the chat show it.
struct InterSlave : Object {
    int32_t nIndex = 0, nLockState = 0;
    Text strName;
    int32_t nType = 0, nScore = 0, nResID = 0, nLevel = 0, nFSCount = 0;
    bool bIsBattle = false;
    int32_t nAtkType = 0;
    int32_t nExp = 0, nMaxExp = 0, nGrowth = 0, nMaxGrowth = 0;
    int32_t nHp = 0, nMaxHp = 0, nAttackSpd = 0, nMaxAttackSpd = 0, nAttack = 0, nMaxAttack = 0;
    int32_t nDefence = 0, nMaxDefence = 0, nAccuracy = 0, nMaxAccuracy = 0;
    int32_t nDodge = 0, nMaxDodge = 0, nCrit = 0, nMaxCrit = 0, nAntiCrit = 0, nMaxAntiCrit = 0;
    int32_t nIconID = 0, nKey = 0;
    int32_t nAttrHp = 0, nAttrAttackSpd = 0, nAttrAttack = 0, nAttrDefence = 0;
    int32_t nAttrAccuracy = 0, nAttrDodge = 0, nAttrCrit = 0, nAttrAntiCrit = 0;
    int32_t nIgnoreDefenceRate = 0;
    List<Ref<InterSlaveSkill>> skillList;
    List<Ref<InterSlaveFeedInfo>> feedList;
    int32_t nPos = INT32_MAX;  // its place in its owner's list; INT32_MAX if unknown

    // The copy has its own lists, but shares the records in them.
    static Ref<InterSlave> CopySlave(const Ref<InterSlave>& slave);
};

}
