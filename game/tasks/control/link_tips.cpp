/*
 * Shows the tip for an item or pet link and turns the server's description of a piece into the
 * records that a tip takes. newShowItemTips looks up the link's key in ChatShowDic and hands the
 * entry to BuildInterItem or BuildInterSlave, according to the entry's own type. Both builders
 * copy field by field into a new record, and the pet's skills are then put in order with
 * SortSkill. The two ShowItemTips overloads do nothing.
 */
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "items/tips/item_tip.h"
#include "messages/CommonSpace.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/slave.h"
#include "tables/itemdefDB.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"

using InterMsg::InterItemDef;
using InterMsg::InterSlaveSkill;

// Shows the tip of an item or a pet for the link "local_goodsTips_TYPE". A link that ends in "_KEY"
// shows the very piece that the server has described to the chat under that key.
void XmlDataParse::newShowItemTips(const ParsedLink& link)
{
    // These values are compared with the nType of the server's entry, not with the type in the
    // link.
    enum { Item = 1, Pet = 2 };
    const int32_t type = link.number(2), key = link.number(3);
    // A part that is missing or isn't a number reads as 0, so such a link shows nothing.
    if (type <= 0)
        return;
    ItemTip tip{.type = type, .godHood = ItemTip::GodHood::firstLevelOf(type)};
    // Key 0 means that the link has no key: "local_goodsTips_19067" gives type 19067 and key 0. An
    // entry stored under 0 is therefore not used.
    if (const auto shown = Global::mInterClient->ChatShowDic.get(key); shown && key != 0) {
        // The record is tested together with the type, because the builders read their argument
        // without a check for null.
        if (shown->nType == Item && shown->tabItemInfo)
            tip.item = BuildInterItem(shown->tabItemInfo);
        else if (shown->nType == Pet && shown->tabSlave)
            tip.pet = BuildInterSlave(shown->tabSlave);
    }
    // This also runs if the key is unknown. The tip then has only the type and what is derived
    // from it.
    tip.show();
}

Ref<InterMsg::InterItem> XmlDataParse::BuildInterItem(const Ref<CommonSpace::ItemDespInfo>& info)
{
    const auto item = make<InterMsg::InterItem>();
    item->mTypeID = info->nItemID;
    item->mPosition = info->nPos;
    item->mUpgradeCount = info->nUpGrade;
    item->mStrongPower = info->nUpPower;
    item->mStrongVitality = info->nUpVitality;
    item->mStrongDef = info->nUpDef;
    item->mStrongMDef = info->nUpMagicDef;
    item->mWashPrayAdd1 = info->nWashAdd1;
    item->mWashPrayflags1 = info->nWashFlag1;
    item->mWashPrayAdd2 = info->nWashAdd2;
    item->mWashPrayflags2 = info->nWashFlag2;
    item->mWashPrayAdd3 = info->nWashAdd3;
    item->mWashPrayflags3 = info->nWashFlag3;
    item->mWashPrayAdd4 = info->nWashAdd4;
    item->mWashPrayflags4 = info->nWashFlag4;
    item->mWashPrayAdd5 = info->nWashAdd5;
    item->mWashPrayflags5 = info->nWashFlag5;
    item->mWashPrayAdd6 = info->nWashAdd6;
    item->mWashPrayflags6 = info->nWashFlag6;
    return item;
}

Ref<InterMsg::InterSlave> XmlDataParse::BuildInterSlave(const Ref<CommonSpace::sSlaveInfo>& info)
{
    const auto pet = make<InterMsg::InterSlave>();
    pet->nIndex = info->nIndex;
    pet->nLockState = info->nLockState;
    pet->strName = info->strName;
    pet->nType = info->nType;
    pet->nScore = info->nScore;
    pet->nResID = info->nResID;
    pet->nLevel = info->nLevel;
    pet->nFSCount = info->nFSCount;
    pet->bIsBattle = info->bIsBattle;
    pet->nAtkType = info->nAtkType;
    pet->nExp = info->nExp;
    pet->nMaxExp = info->nMaxExp;
    pet->nGrowth = info->nGrowth;
    pet->nMaxGrowth = info->nMaxGrowth;
    pet->nHp = info->nHp;
    pet->nMaxHp = info->nMaxHp;
    pet->nAttackSpd = info->nAttackSpd;
    pet->nMaxAttackSpd = info->nMaxAttackSpd;
    pet->nAttack = info->nAttack;
    pet->nMaxAttack = info->nMaxAttack;
    pet->nDefence = info->nDefence;
    pet->nMaxDefence = info->nMaxDefence;
    pet->nAccuracy = info->nAccuracy;
    pet->nMaxAccuracy = info->nMaxAccuracy;
    pet->nDodge = info->nDodge;
    pet->nMaxDodge = info->nMaxDodge;
    pet->nCrit = info->nCrit;
    pet->nMaxCrit = info->nMaxCrit;
    pet->nAntiCrit = info->nAntiCrit;
    pet->nMaxAntiCrit = info->nMaxAntiCrit;
    pet->nIconID = info->nIconID;
    pet->nKey = info->nKey;
    pet->nAttrHp = info->nAttrHp;
    pet->nAttrAttackSpd = info->nAttrAttackSpd;
    pet->nAttrAttack = info->nAttrAttack;
    pet->nAttrDefence = info->nAttrDefence;
    pet->nAttrAccuracy = info->nAttrAccuracy;
    pet->nAttrDodge = info->nAttrDodge;
    pet->nAttrCrit = info->nAttrCrit;
    pet->nAttrAntiCrit = info->nAttrAntiCrit;
    pet->nIgnoreDefenceRate = info->nIgnoreDefenceRate;
    // Each skill is copied into a new object, so sorting the pet's list leaves the server's record
    // as it was.
    for (const auto& told : info->skillList) {
        const auto skill = make<InterSlaveSkill>();
        skill->nSkillID = told->nSkillID;
        skill->nSkillType = told->nSkillType;
        skill->nNeedGrowth = told->nNeedGrowth;
        pet->skillList.add(skill);
    }
    // The sort wants to know whether left comes before right, while SortSkill returns -1, 0 or 1.
    // Equal skills must give false both ways, hence "< 0".
    pet->skillList.sort(
        [](const auto& left, const auto& right) { return SortSkill(left, right) < 0; });
    return pet;
}

// Sorts a pet's skills: the learnt ones by their type, then the empty slots in the order in which
// they open.
int32_t XmlDataParse::SortSkill(const Ref<InterSlaveSkill>& left, const Ref<InterSlaveSkill>& right)
{
    // Pairs compare their first member first, and false comes before true. A learnt skill of type
    // 3 becomes (false, 3) and precedes an empty slot that needs growth 50, which is (true, 50).
    const auto place = [](const InterSlaveSkill& skill) {
        const bool isEmpty = skill.nSkillID == 0;
        return std::pair(isEmpty, isEmpty ? skill.nNeedGrowth : skill.nSkillType);
    };
    const auto order = place(*left) <=> place(*right);
    return (order > 0) - (order < 0);
}

void XmlDataParse::ShowItemTips(const Text&) {}

void XmlDataParse::ShowItemTips(int32_t) {}
