/*
 * Answers questions about skills from three sources: the skill table, the record of the hero in
 * world::self(), and the cooldown manager. The checks on mana, range and rank all go through
 * GetDefByIDAndLevel to find a row. Auto-combat calls GetBestSkill, which walks a list in turn and
 * keeps its place in bestSkillIndex; the lists of the jobs and of the gods share that index.
 * UseSkill tests readiness again before it asks the server, so a choice that has gone stale does
 * no harm.
 */
#include "combat/skills/skill_util.h"

#include "actors/actor/player3d.h"
#include "combat/skills/job.h"
#include "combat/skills/job_skill_def.h"
#include "combat/skills/skill_cd_manager.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/GodsSystemDB.h"
#include "tables/skilldefDB.h"
#include "world/camera/camera_shake.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterSkill;

Map<int32_t, int32_t> SkillUtil::playerSoulSkillDict;

Ref<skilldefDB> SkillUtil::GetDefByIDAndLevel(int32_t skillID, int32_t level)
{
    constexpr int32_t everyJob = 0;
    if (level == -1)
        level = GetSkillLevelByID(skillID);
    // The first hit wins, so a row for every job hides the rows of single jobs. Skill 705 at level
    // 2 is looked up as "705_2_0" before any key that ends in a job. The hero's own job plays no
    // part.
    for (const int32_t job :
         {everyJob, Job::ZHANSHI_INDEX, Job::FASHI_INDEX, Job::GONGJIAN_INDEX, Job::QIANG_INDEX})
        if (const auto* row =
                InterClient::skillDefDicString.find(fmt::format("{}_{}_{}", skillID, level, job)))
            return *row;
    return nullptr;
}

int32_t SkillUtil::GetSkillLevelByID(int32_t skillID)
{
    const Ref<InterSkill> learnt = world::self()->mSkills.get(skillID);
    // The default of 1 lets a skill that isn't learnt still find its first row, so its cost, range
    // and rank can be read. Ask HaveSkill, not this level, whether the hero has the skill.
    return learnt ? learnt->mLevel : playerSoulSkillDict.get(skillID, 1);
}

int32_t SkillUtil::GetBestLevel(int32_t skillID)
{
    const Ref<skilldefDB> row = GetDefByIDAndLevel(skillID, -1);
    return row ? row->_t_sort : 0;
}

bool SkillUtil::HaveSkill(int32_t skillID)
{
    if (IsSoulSkill(skillID))
        return playerSoulSkillDict.has(skillID);
    const Ref<InterSkill> learnt = world::self()->mSkills.get(skillID);
    // A record can be there with level 0, which doesn't count as learnt.
    return learnt && learnt->mLevel > 0;
}

bool SkillUtil::HaveUtimateSkill()
{
    const auto learnt = world::self()->mSkills;
    return learnt.has(InterSkill::SKILL_TYPE_LieHuoJianFa) ||
           learnt.has(InterSkill::SKILL_TYPE_BingPaoXiao) ||
           learnt.has(InterSkill::SKILL_TYPE_QunTiGuDuShu);
}

// A skill costs some thousandths of the hero's full mana. The cost is computed in single precision.
bool SkillUtil::IsEnoughMp(int32_t skillID)
{
    const Ref<skilldefDB> row = GetDefByIDAndLevel(skillID, -1);
    const Ref<InterMsg::InterCharacter> self = world::self();
    // With a full mana of 2000 and an _mp_cost of 15 the hero needs 2000 * 15 / 1000 = 30. The
    // product is taken in double, so it can't overflow an integer. A skill without a row costs
    // nothing, which leaves only the cooldown to hold it back.
    return !row || self->mMp >= toLong(float(double(self->mMaxMp) * row->_mp_cost) / 1000);
}

bool SkillUtil::IsInDistanceRange(int32_t mX, int32_t mY, int32_t tX, int32_t tY, int32_t range)
{
    // The range is a square, as each axis is tested alone: from (10, 10) a range of 3 reaches (13,
    // 13) but not (14, 10). The 64-bit difference can't overflow, even for cells at opposite ends
    // of int32_t.
    return range == 0 ||
           (std::abs(int64_t(mX) - tX) <= range && std::abs(int64_t(mY) - tY) <= range);
}

bool SkillUtil::IsInDistanceSkillID(int32_t mX, int32_t mY, int32_t tX, int32_t tY, int32_t skillID)
{
    const Ref<skilldefDB> row = GetDefByIDAndLevel(skillID, -1);
    return row && IsInDistanceRange(mX, mY, tX, tY, row->_t_range_limit);
}

int32_t SkillUtil::GetBestSkill(int32_t distance)
{
    constexpr int32_t nearCells = 3;
    // While the hero's body is changed, only the skills of that god are candidates, and the
    // distance doesn't matter.
    if (Global::IsMainPlayerInBodyChanging())
        return bestGodSkill();
    const int32_t job = world::self()->mJob;
    const Ref<JobSkillDef> skills = InterClient::jobSkillDefDic.get(job);
    if (!skills) {
        LoggerHelper::Error(fmt::format("获取职业优先技能错误:jobSkillDefDic没有key:Job:{}", job));
        // The fallback is returned as it is, without a look at mana or cooldown; UseSkill makes
        // that check.
        return GetDefaultSkill();
    }
    const List<int32_t> rotation =
        distance > nearCells ? skills->fightlist_far : skills->fightlist_near;
    // Starting over at -1 makes nextReady begin with the first skill. An index that fits is kept,
    // even if it was set while the other list was in use.
    if (bestSkillIndex >= rotation.size())  // the index belongs to a longer list
        bestSkillIndex = -1;
    return nextReady(rotation, true);
}

int32_t SkillUtil::bestGodSkill()
{
    const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(world::self()->mBodyId);
    if (!god)
        return 0;
    // Active skills come before attack skills, so an attack is chosen only when no active skill is
    // ready.
    for (const auto isOfKind : {Global::IsGodsSystemActiveSkill, Global::IsGodsSystemAttackSkill}) {
        // The copy is filtered and sorted, so the list in the table row stays whole for the second
        // round and for later calls.
        const List<int32_t> skills = god->_initative_id.clone();
        skills.removeIf(std::not_fn(isOfKind));
        skills.sort();
        // These skills come from the god's row and not from what the hero has learnt, so HaveSkill
        // isn't asked.
        if (const int32_t skill = nextReady(skills, false))
            return skill;
    }
    return 0;
}

int32_t SkillUtil::nextReady(const List<int32_t>& skills, bool mustBeLearnt)
{
    // The search begins after the last choice and comes to that choice last. With 4 skills and an
    // index of 2 it tries 3, 0, 1, 2; with -1 it tries 0, 1, 2, 3. An empty list skips the loop,
    // so there is no division by zero, and the index moves only when a skill is found.
    for (int step = 1; step <= skills.size(); ++step) {
        const int index = (bestSkillIndex + step) % skills.size();
        const int32_t skill = skills[index];
        if (isReady(skill) && (!mustBeLearnt || HaveSkill(skill))) {
            bestSkillIndex = index;
            return skill;
        }
    }
    return 0;
}

bool SkillUtil::isReady(int32_t skill)
{
    return IsEnoughMp(skill) && !SkillCDManager::Instance->IsCDIng(skill);
}

int32_t SkillUtil::GetDefaultSkill()
{
    const int32_t job = world::self()->mJob;
    if (job < Job::ZHANSHI_INDEX || job > Job::QIANG_INDEX)
        return 0;
    // The basic attacks of neighbouring jobs lie 200 ids apart, so the job after ZHANSHI_INDEX
    // gets the first id plus 200. The test above keeps other jobs from producing an id that
    // belongs to no job.
    return InterSkill::SKILL_TYPE_YiBanGongJi + (job - Job::ZHANSHI_INDEX) * 200;
}

bool SkillUtil::CheckCanAutoSkill(int32_t type)
{
    if (!IsPetSkill(type))
        return true;
    const Ref<RotaryContrillers> pad = RotaryContrillers::_instance;
    int32_t button = RotaryContrillers::firstSoulButton;
    // The five settings pair with five buttons in a row, starting at firstSoulButton. The button
    // must advance for a forbidden setting too, or the later pairs would shift. Without a pad no
    // soul skill passes.
    for (const bool allowed :
         {DisplayMap::mSoulSkill1, DisplayMap::mSoulSkill2, DisplayMap::mSoulSkill3,
          DisplayMap::mSoulSkill4, DisplayMap::mSoulSkill5}) {
        if (allowed && pad && pad->ButtonTrans[button]->ButtonID == type)
            return true;
        ++button;
    }
    return false;
}

void SkillUtil::UseSkill(int32_t skill_type, int32_t paramX, int32_t paramY, uint32_t paramID,
                         int32_t iAngle)
{
    constexpr int32_t warriorDash = InterSkill::SKILL_TYPE_YeManChongZhuang, spearmanDash = 705;
    // Only mana and cooldown are tested here. Whether the skill is learnt and the target is in
    // range is up to the caller.
    if (!isReady(skill_type))
        return;
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, fmt::format("skill_{}", skill_type), true);

    int32_t changeX = paramX, changeY = paramY;
    // A dash sends the server a second point, worked out by GetSkill3Point, beside the one aimed
    // at. For other skills both points are the same.
    if (skill_type == warriorDash || skill_type == spearmanDash) {
        const Vec2 end = Player3D::GetSkill3Point(paramX, paramY, skill_type);
        changeX = toInt(end.x);
        changeY = toInt(end.y);
    }
    Global::mInterClient->UseSkill(skill_type, paramX, paramY, paramID, changeX, changeY, iAngle);
    MsgDispatch::SendMsg(LocalMsgType::SKILL_ENTER_CD, skill_type, true);
    CheckShakeScreen(skill_type);
}

void SkillUtil::CheckShakeScreen(int32_t skillType)
{
    CameraShakeEffectManager::Instance().DoShake(skillType, "MainGame");
}

bool SkillUtil::IsAttack(int32_t skillType)
{
    // The last digit tells the kind: 0 to 2 is an attack, and 3 to 6 is a skill in IsSkill, so 705
    // is a skill and an id that ends in 7 is neither. Soul skills are ruled out first, as 901
    // would otherwise pass for an attack.
    const int32_t digit = skillType % 10;
    return !IsSoulSkill(skillType) &&
           (Global::IsGodsSystemAttackSkill(skillType) || (digit >= 0 && digit <= 2));
}

bool SkillUtil::IsSkill(int32_t skillType)
{
    const int32_t digit = skillType % 10;
    return IsSoulSkill(skillType) || Global::IsGodsSystemActiveSkill(skillType) ||
           (digit >= 3 && digit <= 6);
}

bool SkillUtil::IsJump(int32_t skillType)
{
    // The id ends in 0, so IsAttack accepts a jump as well. Code that must tell them apart has to
    // ask for the jump too.
    return skillType == 1900;
}

bool SkillUtil::IsSoulSkill(int32_t skillID)
{
    return skillID >= 900 && skillID <= 999;
}

bool SkillUtil::IsPetSkill(int32_t id)
{
    return IsSoulSkill(id);
}

bool SkillUtil::IsGodEquipSkill(int32_t skillID)
{
    return skillID == 1906 || skillID == 1907;
}

bool InterSkill::IsAttack(int32_t skill_type)
{
    if (Global::IsGodsSystemAttackSkill(skill_type))
        return true;
    // This goes by the table and not by the last digit, so it can differ from SkillUtil::IsAttack.
    // The fixed level 1 makes the answer independent of what the hero has learnt.
    const Ref<skilldefDB> row = SkillUtil::GetDefByIDAndLevel(skill_type, 1);
    return row && row->_skill_attack_type == 0;
}
