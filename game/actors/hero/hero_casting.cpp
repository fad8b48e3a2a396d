/*
 * Lets the hero fight by himself, with one decision for each call of autoSkill. A call first
 * considers turning into a god, then picks a skill by the distance to mAttackTarget, and at last
 * either walks towards the target or casts. The cast is described in a UseSkillParam and goes to
 * the hero's Player methods, by his job or by his changed body. As a call that finds the target
 * out of range only starts the walk, autoSkill has to be called again for the cast to follow.
 */
#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "actors/hero/hero_in_dungeon.h"
#include "actors/hero/player3d_main.h"
#include "actors/skill_effects/skill_cast.h"
#include "combat/skills/job_skill_def.h"
#include "combat/skills/skill_util.h"
#include "combat/skills/use_skill_param.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/blueprint_name.h"
#include "core/text/string_helper.h"
#include "engine/base/clock.h"
#include "growth/gods/gods_system_panel_logic.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/top_left/left_top_controller_data.h"
#include "messages/GodsSystem.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "tables/GodsSystemDB.h"
#include "tables/jobskilldefDB.h"
#include "tables/skilldefDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace {

void clearAction(const Player3DMain& hero)
{
    if (hero.playerAnimator)
        hero.playerAnimator->ClearAction();
}

void askForNewTarget()
{
    if (DisplayMap::mAutoFightState == DisplayMap::notFighting)
        return;
    // Takes back the flag that autoAttack sets when it has a target, and asks for a search
    // instead.
    DisplayMap::mStartAutoFight = false;
    DisplayMap::mStartFindTarget = true;
}

// True while the hero counts as changed but his figure still has another model than the god's. If
// the god has no row, there is nothing to compare and autoSkill doesn't wait.
bool awaitsGodsBody(const Player3DMain& hero)
{
    if (!Global::IsMainPlayerInBodyChanging() || !hero.playerAnimator)
        return false;
    const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(world::self()->mBodyId);
    return god && blueprintName(*hero.playerAnimator->node()) != fmt::to_string(god->_model_id);
}

bool isGodReady()
{
    constexpr int32_t transformed = 1;
    bool isReady = false;
    for (const auto& slot :
         ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->allBattleDataList) {
        if (slot->nGodsId < 1)
            continue;
        // One transformed god rules out another, whatever the remaining slots say. Otherwise a
        // single slot whose nCdTime has been reached is enough: 500 is ready when the clock shows
        // 600. Slots without a god don't count.
        if (slot->nState == transformed)
            return false;
        isReady |= int32_t(slot->nCdTime) <= Clock::unixSeconds();
    }
    return isReady;
}

// A skill that belongs to several kinds must pass the check of each, and one that belongs to none
// is allowed.
bool buffsAllow(const Player3DMain& hero, int32_t skill)
{
    return (!SkillUtil::IsSkill(skill) || hero.CanBuffSkill()) &&
           (!SkillUtil::IsAttack(skill) || hero.CanBuffAttack()) &&
           (!SkillUtil::IsJump(skill) || hero.CanBuffJump());
}

bool isOwnGuildStatue(const Player3D& target)
{
    const Ref<InterGhost> record = target.record();
    if (target.mObjectType != InterGhost::GHOST_TYPE_MONSTER || !record ||
        record->mTeamID != world::self()->mTeamID)
        return false;
    // Compares whole entries: in "1001|1002" the type 1001 is found, but 100 is not.
    return StringHelper::SplitString(Global::GetGlobalConfig("Guild_statue"), '|')
        .contains(std::to_string(record->mMonsterTypeID));
}

Ref<UseSkillParam> castOn(const Player3D& target, int32_t skill, const Player3DMain& hero)
{
    const auto usp = make<UseSkillParam>();
    usp->skillType = skill;
    usp->job = hero.mGhostJob;
    usp->gender = hero.mGender;
    usp->targetX = target.mLogicPositionX;
    usp->targetY = target.mLogicPositionY;
    usp->targetParam = target.mParam;
    // The angle is read from the hero at this moment, so he must have turned to the target before.
    usp->angle = hero.GetAngleForServer();
    usp->eff = make<Eff>();
    usp->eff->ownerID = hero.mParam;
    usp->eff->paramID = target.mParam;
    usp->eff->godSkillAppearType = Global::mInterClient->godSkillAppearanceType;
    return usp;
}

bool mayCastByItself(int32_t skill)
{
    const Ref<RotaryContrillers> pad = RotaryContrillers::_instance;
    // The second way covers the skill that is on the god skill button just now. Without a pad only
    // CheckCanAutoSkill decides.
    return SkillUtil::CheckCanAutoSkill(skill) ||
           (DisplayMap::mSoulSkill6 && pad &&
            pad->ButtonTrans[RotaryContrillers::godSkillButton]->ButtonID == skill);
}

void castAsJob(Player3DMain& hero, const Ref<UseSkillParam>& usp)
{
    const Ref<JobSkillDef> skills = InterClient::jobSkillDefDic.get(world::self()->mJob);
    if (!skills)
        return LoggerHelper::Debug(fmt::format("没有职业技能表job:{}", world::self()->mJob));
    const jobskilldefDB& job = *skills->DB;
    const int32_t skill = usp->skillType;
    if (skill == job._attack1)
        hero.PlayerAttack(skill, usp);
    else if (skill == job._skill1)
        hero.PlayerSkill1(usp);
    else if (skill == job._skill2)
        hero.PlayerSkill2(usp);
    else if (skill == job._skill3)
        hero.PlayerSkill3(usp);
    else if (skill == job._skill4)
        hero.PlayerSkill4(usp);
    else if (mayCastByItself(skill))
        hero.PlayerSkill5(usp);
}

void castAsGod(Player3DMain& hero, const Ref<UseSkillParam>& usp)
{
    if (Global::IsGodsSystemAttackSkill(usp->skillType))
        return hero.PlayerAttack(usp->skillType, usp);
    // A type other than 1 to 3 casts nothing.
    switch (Global::GetGodsSkillType(world::self()->mBodyId, usp->skillType)) {
    case 1: return hero.PlayerSkill1(usp);
    case 2: return hero.PlayerSkill2(usp);
    case 3: return hero.PlayerSkill3(usp);
    }
}

void approachAndCast(const Ref<Player3DMain>& hero, const Ref<Player3D>& target, int32_t skill)
{
    const Ref<skilldefDB> row = SkillUtil::GetDefByIDAndLevel(skill, -1);
    if (!row)
        return;
    const int32_t x = target->mLogicPositionX, y = target->mLogicPositionY;
    const int32_t range = row->_t_range_limit;
    // At a range of 5, a target 12 cells away only makes the hero walk to a place from which he
    // can reach it. The cast is left to a later call.
    if (!SkillUtil::IsInDistanceRange(hero->mLogicPositionX, hero->mLogicPositionY, x, y, range)) {
        const Vec2 stand =
            Player3DMoveUtil::LongDistanceAttackPointHandle(x, y, hero, range, range);
        return hero->AutoGotoLogic(toInt(stand.x), toInt(stand.y), 0);
    }
    // The walk ends first, and the turn comes before castOn, which reads the hero's angle.
    hero->StopAutoGotoLogic();
    hero->TurnLookPlayer(target);
    (Global::IsMainPlayerInBodyChanging() ? castAsGod : castAsJob)(*hero,
                                                                   castOn(*target, skill, *hero));
}

}

void Player3DMain::autoSkill()
{
    const auto target = mAttackTarget.as<Player3D>();
    // A missing target doesn't end the call yet, because the hero may turn into a god without one.
    if (!target)
        clearAction(*this);
    // A figure that can't move now gets past this only during a combo skill.
    if (awaitsGodsBody(*this) || (!CanAnimatorMove() && !IsComboSkill()) ||
        DisplayMap::IsMapLimitUseSkill(false))
        return;
    // If a god is ready but the figure can't move, the call ends here, which holds back other
    // skills until he can transform. If he can move but GodSkillClick returns false, the call goes
    // on to an ordinary skill.
    if (DisplayMap::mAutoGodsSkill && CanBuffSkill() && CanAutoUseSkill() && isGodReady() &&
        (!CanAnimatorMove() || RotaryContrillers::_instance->GodSkillClick()))
        return;
    if (!target)
        return askForNewTarget();

    const int32_t skill =
        SkillUtil::GetBestSkill(toInt(Player3DMoveUtil::CalLogicDistance(this, target)));
    // 0 means that no skill suits this distance.
    if (skill == 0 || !buffsAllow(*this, skill))
        return;
    if (!CanAutoUseSkill())
        return clearAction(*this);
    if (target->mObjectType == InterGhost::GHOST_TYPE_PLAYER && LeftTopControllerData::Instance)
        LeftTopControllerData::Instance->AttackModePrompt(skill);
    // Both cases give up the target: with auto-combat on, a new one is asked for, and the action
    // is cleared.
    if (target->isDie || isOwnGuildStatue(*target)) {
        askForNewTarget();
        return clearAction(*this);
    }
    approachAndCast(this, target, skill);
}

bool Player3DMain::CanAutoUseSkill() const
{
    return DisplayMap::mAutoFightState != DisplayMap::notFighting;
}

// Needs a navigator whose Init has been called, since this check uses its hero without testing for
// null.
void Player3DMain::FubenNavigateIndexCheck()
{
    fbNavigate->FubenNavigateIndexCheck();
}

void Player3DMain::FubenNavigateWithSpan()
{
    fbNavigate->FubenNavigateWithSpan();
}
