/*
 * Answers questions about skills, buffs, god forms, privileges and slaves from the config tables
 * and the hero's record. Descriptions are made by putting values into a template, and a Fault on
 * the way to a skill's description yields a fallback tip instead of reaching the caller. The
 * functions for god skills share one sorted list, so the numbers and ids they give agree with each
 * other.
 */
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "messages/PrivilegeCard.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/GodsSystemDB.h"
#include "tables/buff_msgDB.h"
#include "tables/buffdef_descDB.h"
#include "tables/skilldefDB.h"
#include "tables/slave_awakeDB.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

// Puts values into a description, where "@1" and "@2" stand for those of "30,5".
static Text filledIn(const Text& description, const Text& values)
{
    return StringHelper::ReplaceDesc(description, StringHelper::SplitString(values, ','));
}

static Text noDescription(const Fault& problem)
{
    LoggerHelper::Debug(Text("技能描述生成失败 e:") + problem.what());
    return Global::GetTip("G_10444");
}

Text Global::GetSkillDesc(int32_t skillID, const Text& desc)
try {
    return filledIn(InterClient::skillDescDic.at(skillID), desc);
} catch (const Fault& problem) {
    return noDescription(problem);
}

Text Global::GetSkillDesc(int32_t skillTypeID, int32_t level)
try {
    // The row for this type and level supplies the values, and the other overload supplies the
    // template. That overload handles its own faults, so the handler here serves the search for
    // the row.
    return GetSkillDesc(skillTypeID, SkillUtil::GetDefByIDAndLevel(skillTypeID, level)->_t_dec);
} catch (const Fault& problem) {
    return noDescription(problem);
}

Text Global::GetBuffDesc(int32_t buffTypeID, const Text& desc)
{
    const Ref<buffdef_descDB> row = JsonDB::Get_buffdef_descDB(buffTypeID);
    // Unlike a skill, a buff without a row gets an empty text and no fallback tip.
    return row ? filledIn(row->_desc, desc) : Text();
}

Ref<buff_msgDB> Global::Get_buff_msgDB(int32_t buffID)
{
    static constexpr int32_t neverAnnounced = 250003;
    // This one buff yields none even if the table has a message for it.
    return buffID == neverAnnounced ? nullptr : JsonDB::Get_buff_msgDB(buffID);
}

void Global::OpenSkillTips(int32_t _skillId, int32_t _type, int32_t _count, int32_t _lv,
                           const List<Text>& _value, const Text& skillName, const Text& desc)
{
    LoggerHelper::Debug("技能Tips==Count-->" + std::to_string(_count));
    // The id and level travel as text, but the type and count as numbers. Whatever reads these
    // keys has to expect the same types.
    UIManager::Open("skilltips", ValueMap{{"SkillID", std::to_string(_skillId)},
                                          {"SkillLv", std::to_string(_lv)},
                                          {"SkillValue", _value},
                                          {"SkillType", _type},
                                          {"SkillCount", _count},
                                          {"SkillName", skillName},
                                          {"SkillDesc", desc}});
}

bool Global::IsGodsSystemAttackSkill(int32_t skill_id)
{
    // Both ends belong to the range. It doesn't overlap the range of the active skills, so an id
    // is of one kind at most.
    return skill_id >= 6200 && skill_id <= 6999;
}

bool Global::IsGodsSystemActiveSkill(int32_t skill_id)
{
    return skill_id >= 7000 && skill_id <= 7999;
}

// Returns the skills of one kind that a god form has, the lowest id first.
static List<int32_t> godSkills(int32_t bodyId, bool (*isOfKind)(int32_t))
{
    List<int32_t> skills;
    if (const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(bodyId))
        for (const int32_t skill : god->_initative_id)
            if (isOfKind(skill))
                skills.add(skill);
    // Sorting makes a skill's number depend on its id alone and not on the order in the table. A
    // form without a row gives an empty list.
    skills.sort();
    return skills;
}

int32_t Global::GetGodsAttackType(int32_t body_id, int32_t skill_id)
{
    // Numbers start at 1, and 0 means that the form has no such attack. If its attacks are 6203
    // and 6201, then 6201 is number 1 and 6203 number 2.
    return godSkills(body_id, IsGodsSystemAttackSkill).indexOf(skill_id) + 1;
}

int32_t Global::GetGodsSkillType(int32_t body_id, int32_t skill_id)
{
    return godSkills(body_id, IsGodsSystemActiveSkill).indexOf(skill_id) + 1;
}

int32_t Global::GetGodsAttackSkillID(int32_t body_id, int32_t index)
{
    const List<int32_t> attacks = godSkills(body_id, IsGodsSystemAttackSkill);
    // The index starts at 0, unlike the number from GetGodsAttackType: index 1 is the attack with
    // number 2. An index outside the list gives 0.
    return index >= 0 && index < attacks.size() ? attacks[index] : 0;
}

bool Global::IsDragonGodModelId(int32_t modelId)
{
    const List<Text> range = StringHelper::SplitString(GetTip("DragonGodPanel_Tip_40"), ';');
    // The tip holds the first and last id, as in "90001;90010", and both belong to the range. With
    // fewer than two parts the built-in range is used.
    if (range.size() < 2)
        return modelId >= 90001 && modelId <= 90005;
    return modelId >= BQUtil::ParseInt64(range[0]) && modelId <= BQUtil::ParseInt64(range[1]);
}

int32_t Global::GetPrivilegeValue(PrivilegeType privilege_id)
{
    if (!mInterClient || !mInterClient->mMainCharacter)
        return 0;
    // The first matching grant wins, and values of several cards aren't added up. A config of
    // "3;10|5;20" gives 20 for privilege 5. Grants with fewer than two fields are skipped, and a
    // card without a config grants nothing.
    for (const auto& card : mInterClient->mMainCharacter->privilegeCardDic) {
        const auto grants = Get_newJsondb_value_byConfigName(
            "PrivilegeCard", std::to_string(card.value->nId), "privilege");
        for (const Text& grant : StringHelper::SplitString(grants.value_or(""), '|')) {
            const List<Text> fields = StringHelper::SplitString(grant, ';');
            if (fields.size() >= 2 && fields[0] == std::to_string(int32_t(privilege_id)))
                return StringExpand::BQToInt(fields[1]);
        }
    }
    return 0;
}

bool Global::BossPrivilegeIsOpen()
{
    const Text level = GetGlobalConfig("Boss_Privilege_OpenLevel");
    // Without a configured level the privilege stays closed. With "60" it opens at level 60
    // itself.
    return !level.empty() && mInterClient->mMainCharacter->mLevel >= BQUtil::ParseInt64(level);
}

Ref<slave_awakeDB> Global::GetSlaveAwakeDBBySlaveIdAndLv(int32_t slave_id, int32_t level)
{
    // The key must have the form under which the dictionary was filled. The underscore keeps slave
    // 1 at level 23, "1_23", apart from slave 12 at level 3, "12_3".
    return InterClient::slaveAwakeDataByIdAndLvDic.get(fmt::format("{}_{}", slave_id, level));
}
