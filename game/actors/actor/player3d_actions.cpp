/*
 * Plays what a figure on the map does in a fight: blows, skills, dashes, jumps, flinching, death
 * and revival. A reported action arrives as an Eff; its handler copies it into a UseSkillParam and
 * picks an animator call by creature, god form or job. The animator is handed callbacks that start
 * the particles or move the figure. Die and QuickDie set isDie, which makes Injury do nothing
 * until Relive clears it and shows again what death hid.
 */
#include "actors/actor/player3d_data.h"
#include "actors/actor/player3d_move_util.h"
#include "actors/animation/player3d_animator.h"
#include "actors/effects/particle_effect_control.h"
#include "actors/hero/player3d_main.h"
#include "actors/models/player3d_model_util.h"
#include "actors/skill_effects/skill_cast.h"
#include "actors/skill_effects/skill_effect3d.h"
#include "assets/net_load_data.h"
#include "assets/pools/pool_manager.h"
#include "combat/skills/job_skill_def.h"
#include "combat/skills/skill_util.h"
#include "combat/skills/use_skill_param.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/helpers/small_records.h"
#include "core/scene/transform_helpers.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/buff_msgDB.h"
#include "tables/jobskilldefDB.h"
#include "tables/mondefDB.h"
#include "tables/skilldefDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/plant3d.h"

using InterMsg::InterGhost;

namespace {

constexpr int32_t dashSpeed = 1000, jumpSpeed = 800;
// A monster with this bit of mTeXiao bursts open when it dies. Bits are counted from 1.
constexpr int32_t burstsOpenFlag = 4;

// Logs an error and returns null for a job that isn't in the dictionary, so callers must test the
// result.
Ref<jobskilldefDB> skillsOfJob(int32_t job)
{
    if (const Ref<JobSkillDef> skills = InterClient::jobSkillDefDic.get(job))
        return skills->DB;
    LoggerHelper::Error("InterClient.jobSkillDefDic 找不到 " + std::to_string(job));
    return nullptr;
}

// Returns which blow of the job's combo a skill is, from 1, or 0 if it is none of them.
int32_t blowOfJob(int32_t job, int32_t skill)
{
    const Ref<jobskilldefDB> row = skillsOfJob(job);
    // indexOf counts from 0 and gives -1 for a skill that isn't listed, so adding 1 turns _attack2
    // (index 1) into blow 2 and an unlisted skill into 0.
    return row ? List{row->_attack1, row->_attack2, row->_attack3}.indexOf(skill) + 1 : 0;
}

void playActorSound(const Text& name)
{
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, name, true);
}

void hideModelOf(const Ref<Player3DAnimator>& part)
{
    if (part)
        part->node()->setActive(false);
}

}

void Player3D::ServerAttack(const Ref<Eff>& eff)
{
    HandleActionAttack(eff);
}

void Player3D::ServerMagic(const Ref<Eff>& eff)
{
    HandleActionMagic(eff);
}

void Player3D::ServerAutomaticMagic(const Ref<Eff>& eff)
{
    HandleAutomaticActionMagic(eff);
}

// The main figure is left out at once. For the others, dismounting and turning happen even when
// there is no animator to play the blow.
void Player3D::HandleActionAttack(const Ref<Eff>& eff)
{
    if (mIsMain)
        return;
    faceTarget(*eff);
    if (!playerAnimator)
        return;
    const Ref<UseSkillParam> usp = reportedCast(eff);
    // Clears only the copied target; the reported cell can still be read through usp->eff.
    usp->targetX = usp->targetY = 0;
    if (fightsAsCreature()) {
        // Creatures have no job, so the value that reportedCast copied from mGhostJob is replaced
        // before the animator sees it.
        usp->job = 0;
        return playerAnimator->Attack(usp, {this, &Player3D::OnMonsterAttackCallBack});
    }
    // A god form takes precedence over the job's combo. Any result other than 1, 2 or 3 plays
    // nothing.
    const int32_t blow = godForm() > 0 ? Global::GetGodsAttackType(godForm(), usp->skillType)
                                       : blowOfJob(mGhostJob, usp->skillType);
    if (blow == 1)
        playerAnimator->Attack(usp);
    else if (blow == 2)
        playerAnimator->Attack2(usp);
    else if (blow == 3)
        playerAnimator->Attack3(usp);
}

void Player3D::HandleActionMagic(const Ref<Eff>& eff)
{
    if (mIsMain)
        return;
    faceTarget(*eff);
    if (!playerAnimator)
        return;
    const Ref<UseSkillParam> usp = reportedCast(eff);
    if (fightsAsCreature()) {
        usp->job = 0;
        return playerAnimator->Skill1(usp, {this, &Player3D::OnMonsterSkill1CallBack});
    }
    // A figure without a god form plays the skills of its job. In a god form the skills below are
    // played without a callback, so they never reach dash or OnJumpCallBack.
    if (godForm() <= 0)
        return playJobSkill(usp);
    const int32_t place = Global::GetGodsSkillType(godForm(), usp->skillType);
    if (place == 1)
        playerAnimator->Skill1(usp);
    else if (place == 2)
        playerAnimator->Skill2(usp);
    else if (place == 3)
        playerAnimator->Skill3(usp);
}

// Unlike the two handlers above, this one also plays for the main figure, doesn't turn toward the
// target, and uses OtherSkill whatever the figure's type, form or job. Only the main figure makes
// the sound, even if it has no animator.
void Player3D::HandleAutomaticActionMagic(const Ref<Eff>& eff)
{
    DownMount3D(false);
    if (playerAnimator)
        playerAnimator->OtherSkill(reportedCast(eff), {this, &Player3D::OnOtherSkill1CallBack});
    if (mIsMain)
        playActorSound("skill_" + std::to_string(eff->skill_type));
}

// Matches the skill against the job's row. One that isn't listed falls through to OtherSkill, but
// without a row nothing is played at all. Only _skill3 and _jump get callbacks that move the
// figure.
void Player3D::playJobSkill(const Ref<UseSkillParam>& usp)
{
    const Ref<jobskilldefDB> row = skillsOfJob(mGhostJob);
    if (!row)
        return;
    const int32_t skill = usp->skillType;
    if (skill == row->_skill1)
        playerAnimator->Skill1(usp);
    else if (skill == row->_skill2)
        playerAnimator->Skill2(usp);
    else if (skill == row->_skill3)
        playerAnimator->Skill3(usp, {this, &Player3D::OnSkill3CallBack});
    else if (skill == row->_skill4)
        playerAnimator->Skill4(usp);
    else if (skill == row->_jump)
        playerAnimator->Jump(usp, {this, &Player3D::OnJumpCallBack});
    else
        playerAnimator->OtherSkill(usp, {this, &Player3D::OnOtherSkill1CallBack});
}

void Player3D::faceTarget(const Eff& eff)
{
    DownMount3D(false);
    // A target in the figure's own cell gives no direction to turn to, so the figure just stops.
    if (isWithin(0, eff.paramX, eff.paramY))
        return StopMove();
    const Vec2 target = Player3DMoveUtil::centreOf(eff.paramX, eff.paramY);
    SkillForceAdjustAngle(target.x, target.y);
}

// Makes a new object for each call, so a handler may change the job or target without touching the
// Eff. The Eff itself goes along because the callbacks read their cells and effect data from it.
Ref<UseSkillParam> Player3D::reportedCast(const Ref<Eff>& eff) const
{
    const auto usp = make<UseSkillParam>();
    usp->isReq = false;
    usp->skillType = eff->skill_type;
    usp->job = mGhostJob;
    usp->gender = mGender;
    usp->targetX = eff->paramX;
    usp->targetY = eff->paramY;
    usp->eff = eff;
    return usp;
}

// Returns whether the figure fights like a monster or a pet. Robots are monsters that look and
// fight like players.
bool Player3D::fightsAsCreature() const
{
    if (mObjectType != InterGhost::GHOST_TYPE_MONSTER)
        return mObjectType == InterGhost::GHOST_TYPE_SLAVE;
    const Ref<InterGhost> ghost = record();
    // A monster whose record can't be found counts as a creature.
    return !ghost || !InterGhost::IsRobotMonster(ghost->mMonsterTypeID);
}

// Tests the type and the animator again instead of relying on what held when HandleActionAttack
// passed this callback on.
void Player3D::OnMonsterAttackCallBack(const Ref<UseSkillParam>&)
{
    if (fightsAsCreature() && playerAnimator && playerAnimator->particleEffectControl)
        playerAnimator->particleEffectControl->PlayAttack();
}

void Player3D::OnMonsterSkill1CallBack(const Ref<UseSkillParam>& usp)
{
    if (fightsAsCreature() && playerAnimator && playerAnimator->particleEffectControl)
        playerAnimator->particleEffectControl->PlaySkill(usp->eff);
}

void Player3D::OnOtherSkill1CallBack(const Value& ret, const Value& usp)
{
    const auto loaded = ret.to<Ref<Node>>();
    // Nothing is shown if the load gave no node, the cast is missing, or the node has no
    // SkillEffect3D. Init comes before Play so that the effect has its Eff when it starts.
    const auto effect = loaded && usp ? loaded->component<SkillEffect3D>() : nullptr;
    if (!effect)
        return;
    effect->Init(usp.to<Ref<UseSkillParam>>()->eff);
    effect->Play();
}

void Player3D::OnSkill3CallBack(const Ref<UseSkillParam>& usp)
{
    dash(usp);
}

// If the figure is still in the air from a leap, the jump is left out. The figure lands first, and
// its next step brings it to the right place. The same holds for a dash.
void Player3D::OnJumpCallBack(const Ref<UseSkillParam>& usp)
{
    if (IsLeapStageCount != 0)
        return;
    quickMoveType = 0;
    QuickMoveToLogic(usp->eff->paramX, usp->eff->paramY, jumpSpeed);
}

void Player3D::dash(const Ref<UseSkillParam>& usp)
{
    if (IsLeapStageCount != 0)
        return;
    quickMoveType = 0;
    const Ref<skilldefDB> skill = SkillUtil::GetDefByIDAndLevel(usp->skillType, 1);
    // Only skills marked with _t_pos_change 1 move the figure; for others just the animation
    // plays.
    if (!skill || skill->_t_pos_change != 1)
        return;
    // A 0 in either coordinate means there is no target, so (0, 25) counts as none too. The dash
    // then goes to the empty cell given in the Eff.
    if (usp->targetX == 0 || usp->targetY == 0)
        return QuickMoveToLogic(usp->eff->emptyX, usp->eff->emptyY, dashSpeed);
    const bool isHero = this == DisplayMap::mTarget.get();
    const Vec2 end = isHero ? GetSkill3Point(usp->targetX, usp->targetY, usp->skillType)
                            : dashEnd(usp->targetX, usp->targetY, usp->skillType);
    QuickMoveToLogic(toInt(end.x), toInt(end.y), dashSpeed);
}

// Measures from the cell of DisplayMap::mTarget, not of the figure it is called on, so mTarget
// must be set. In dash it is, because the hero test has just matched it.
Vec2 Player3D::GetSkill3Point(int32_t targetX, int32_t targetY, int32_t skillType)
{
    return DisplayMap::mTarget->dashEnd(targetX, targetY, skillType);
}

// Returns the cell where a dash toward the target ends: where the skill's range ends, or at the
// first cell that isn't free.
Vec2 Player3D::dashEnd(int32_t targetX, int32_t targetY, int32_t skillType) const
{
    const Vec2 start{float(mLogicPositionX), float(mLogicPositionY)};
    const Vec2 target{float(targetX), float(targetY)};
    const Ref<skilldefDB> skill = SkillUtil::GetDefByIDAndLevel(skillType, mIsMain ? -1 : 1);
    const float whole = length(target - start);
    // Without a skill row the reach is 0 and the figure stays where it is. The same happens when
    // the target is the start cell, which also keeps the loop from dividing by a length of 0.
    const float reach = std::min(whole, skill ? float(skill->_t_range_limit) : 0);
    Vec2 cell = start;
    // Samples the line every whole step from 0.5. From (10, 10) toward (13, 14) the length is 5;
    // with a range of 2 the samples at 0.5 and 1.5 are (10.3, 10.4) and (10.9, 11.2), which round
    // to (10, 10) and (11, 11), so the dash ends at (11, 11).
    for (float gone = 0.5f; gone <= reach && cell != target; ++gone) {
        const Vec2 point = start + (target - start) / whole * gone;
        cell = {std::nearbyint(point.x), std::nearbyint(point.y)};
        const int32_t x = toInt(cell.x), y = toInt(cell.y);
        // The first sample can round back to the start, which the figure itself occupies, so that
        // cell isn't tested. IsValidLogic comes first so that GetBlockLogic is asked only about
        // valid cells.
        if (cell != start &&
            (!DisplayMap::IsValidLogic(x, y) || DisplayMap::GetBlockLogic(x, y) != 0))
            break;
    }
    return cell;
}

void Player3D::Injury()
{
    if (isDie)
        return;
    DownMount3D(false);
    if (!playerAnimator)
        return;
    // The buff holds back only the flinch; a monster still lights up below, with 100 when it has
    // no table row.
    if (!CheckBuffNoInjureAction())
        playerAnimator->Injure();
    if (mObjectType == InterGhost::GHOST_TYPE_MONSTER) {
        const Ref<mondefDB> row = monsterRow();
        playerAnimator->ToLight(row ? row->_Tietuffect_tp : 100);
    }
}

// Returns whether a buff keeps a figure from flinching when it is hit. Only the buffs of the
// player's own character count, whoever was hit.
bool Player3D::CheckBuffNoInjureAction()
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    if (!self)
        return false;
    // A status with a duration below 1 is passed over, and so is one without a table row.
    for (const Ref<InterMsg::InterStatus>& status : self->mStatus.values())
        if (const auto row = status->dura >= 1 ? Global::Get_buff_msgDB(status->id) : nullptr;
            row && row->_no_injure_action == 1)
            return true;
    return false;
}

// Sets isDie first, so a hit reported later no longer makes the figure flinch. The steps after
// ClearWhenDie are for monsters only.
void Player3D::Die()
{
    isDie = true;
    DownMount3D(true);
    if (playerAnimator) {
        playerAnimator->Die();
        if (const auto dying = playerAnimator->node()->component<Player3DDieEffect>())
            SceneNodeExpand::BQShow(dying->dieEffect);
    }
    hideModelOf(wingAnimator);
    hideModelOf(mountAnimator);
    if (plant3D)
        plant3D->Die();
    if (const auto hero = Ref(this).as<Player3DMain>()) {
        hero->CancelFly();
        // The sound depends on the gender; any other value dies silently.
        if (mGender == Sex::NAN || mGender == Sex::NV)
            playActorSound(mGender == Sex::NAN ? "die1" : "die2");
    }
    ClearWhenDie();
    if (mObjectType != InterGhost::GHOST_TYPE_MONSTER)
        return;
    if (CheckFuncHelper::CheckBinary(mTeXiao(), burstsOpenFlag)) {
        SceneNodeExpand::BQHide(playerModelTransform);
        // Gives back an earlier burst effect before the member is overwritten, or the reference to
        // it would be lost. Relive gives back the new one.
        RelycleBaokaiEffect();
        if ((baokaiEffect = PoolManager::Instance()->Spawn("BaoKaiEffPool")))
            Player3DModelUtil::hang(baokaiEffect, node());
    }
    if (IsBoss()) {
        SceneNodeExpand::BQHide(bossEffect);
        playActorSound("bossdie");
    }
}

// A shorter death than Die: it doesn't dismount, burst the monster open or touch the plant. A boss
// can get a gravestone here, which Die doesn't show.
void Player3D::QuickDie()
{
    isDie = true;
    if (playerAnimator) {
        playerAnimator->QuickDie();
        playerAnimator->Die();
    }
    hideModelOf(wingAnimator);
    ClearWhenDie();
    if (mObjectType != InterGhost::GHOST_TYPE_MONSTER || !IsBoss())
        return;
    SceneNodeExpand::BQHide(bossEffect);
    // The gravestone stands only while there is countdown left; at 0 the boss's model isn't hidden
    // here.
    if (mBossDieCountDown > 0)
        ShowBossGravestone();
    playActorSound("bossdie");
}

// Shared by both ways of dying. Only a monster's shadow is shrunk away; other figures keep theirs.
void Player3D::ClearWhenDie()
{
    if (mObjectType == InterGhost::GHOST_TYPE_MONSTER && ShadowFlat)
        ShadowFlat->setLocalScale({});
}

void Player3D::ShowBossGravestone()
{
    hideModelOf(playerAnimator);
    // The exchange sets the loading flag and returns its old value in one step, so a second call
    // during the load doesn't ask for another gravestone. The model is hidden before this test, so
    // it goes even when a gravestone already stands.
    if (objGravestone || std::exchange(isGravestoneLoading, true))
        return;
    Global::netload->LoadGameAsset("boss_gravestone", {this, &Player3D::OnLoadObjGravestoneDone},
                                   {}, "model3dpre");
}

void Player3D::Relive()
{
    isDie = false;
    // Clears the member as the gravestone is destroyed, so that ShowBossGravestone doesn't take it
    // for one still standing at the next death.
    destroy(std::exchange(objGravestone, nullptr));
    // A cutscene or the bursting has hidden the monster.
    if (mObjectType == InterGhost::GHOST_TYPE_MONSTER) {
        SceneNodeExpand::BQShow(playerRoot);
        SceneNodeExpand::BQShow(playerModelTransform);
        RelycleBaokaiEffect();
    }
    if (playerAnimator) {
        playerAnimator->node()->setActive(true);  // the model is hidden while a gravestone stands
        playerAnimator->Relive();
    }
    if (IsBoss())
        SetBossEffectShow(true);
    // Both deaths hide the wings, but they come back only if a wing is still worn.
    if (wingAnimator && dressingWingId > 0)
        wingAnimator->node()->setActive(true);
    OnSettingWeaponActive();
    UpMount3D();
}
