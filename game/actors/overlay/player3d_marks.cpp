/*
 * Marks a figure with what happens to it: effects of buffs, a banner, the health bar, the effect
 * of a new monster and a gravestone. Buffs go to playerBuffManager, except the one shown as a
 * banner from a pool. The health bar isn't touched here: RefreshHpBar and SetHP send messages that
 * name the figure by mParam. The timed methods set a flag and send, then clear it and send again
 * when the time is up.
 */
#include "actors/actor/player3d.h"
#include "actors/animation/player3d_animator.h"
#include "actors/effects/auto_recycle_pool.h"
#include "actors/head_ui/hp_bar_color_selector.h"
#include "actors/models/model3d_loader.h"
#include "actors/models/player3d_model_util.h"
#include "actors/overlay/player3d_buff_manager.h"
#include "assets/pools/pool_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/scene/transform_helpers.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/buff_msgDB.h"
#include "tables/mapinfoDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

using InterMsg::InterGhost;

namespace {

constexpr int32_t bannerBuff = 100015;
constexpr const char* bannerPool = "BannerPool";

void showJumpButton(bool shown)
{
    if (DisplayMap::mGround && DisplayMap::mGround->mJunpButton)
        DisplayMap::mGround->mJunpButton->setActive(shown);
}

}

// Reads from the buffs what the player may do. Only those of his own character count, whichever
// figure is asked.
void Player3D::CheckMainBuffState()
{
    // Cleared first, so that nothing stays forbidden once a buff has ended or while the player has
    // no record.
    buffCanNotMove = buffCanNotSkill = buffCanNotAttack = buffCanNotJump = false;
    const Ref<InterMsg::InterCharacter> self = world::self();
    if (!self)
        return;
    for (const Ref<InterMsg::InterStatus>& status : self->mStatus.values())
        if (const auto row = status->dura >= 1 ? Global::Get_buff_msgDB(status->id) : nullptr) {
            // One buff is enough to forbid something. With _can_move 0 in one row and _can_skill 0
            // in another, both moving and using skills are barred.
            buffCanNotMove |= row->_can_move == 0;
            buffCanNotSkill |= row->_can_skill == 0;
            buffCanNotAttack |= row->_can_attack == 0;
            buffCanNotJump |= row->_can_jump == 0;
        }
}

void Player3D::AddBuffEffect(int32_t buffID)
{
    if (buffID == bannerBuff)
        DressBanner();
    else
        playerBuffManager->AddBuff(buffID);
}

void Player3D::RemoveBuffEffect(int32_t buffID)
{
    if (buffID == bannerBuff)
        ClearBanner();
    else
        playerBuffManager->RemoveBuff(buffID);
}

void Player3D::DressBanner()
{
    if (objBanner)
        return;
    objBanner = PoolManager::Instance()->Spawn(bannerPool, node());
    // The banner starts under the figure's own node and stays there if there is no wing point yet.
    // A later call of SetBannerPos can move it.
    SetBannerPos();
    if (mIsMain)
        showJumpButton(false);
}

void Player3D::ClearBanner()
{
    // The field is emptied before the node goes back, so a second call recycles nothing and
    // DressBanner can take a new banner.
    if (const Ref<Node> banner = std::exchange(objBanner, nullptr))
        PoolManager::Instance()->Recycle(bannerPool, banner);
    if (mIsMain)
        showJumpButton(true);
}

void Player3D::SetBannerPos()
{
    if (!objBanner || !playerAnimator || !playerAnimator->wingPoint)
        return;
    // The parent comes first, since the values below are local to it.
    objBanner->setParent(playerAnimator->wingPoint);
    objBanner->setLocalPosition({0, -20, -4});
    objBanner->setLocalEuler({0, 180, 0});
    TransformUtil::SetScale(objBanner, 0.6f);
}

void Player3D::PlayReflectionBuff()
{
    constexpr const char* pool = "BuffReflectionPool";
    // No field keeps this effect. AutoRecyclePool gets the name of the pool to return it to.
    if (const Ref<Node> effect = PoolManager::Instance()->Spawn(pool))
        if (const auto recycler =
                Player3DModelUtil::hang(effect, buffParent)->component<AutoRecyclePool>())
            recycler->SetAutoRecycle(pool, 1);
}

void Player3D::RefreshHpBar(bool autoChange)
{
    // Without autoChange the colour already in hpBarColor is sent again.
    if (autoChange)
        hpBarColor = make<HpBarColorSelector>(this)->Select();
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_SCENE_OBJECT_HP_COLOR,
                         ValueMap{{"userTempID", mParam}, {"hpBarColor", hpBarColor}});
}

void Player3D::OnResChangeAttacMode()
{
    if (!mIsMain)
        RefreshHpBar(true);
}

void Player3D::MarkMainAttacker()
{
    isMainAttacker = true;
    RefreshHpBar(true);
    // A new mark restarts the four seconds: marked at 0 s and at 3 s, the figure loses the mark at
    // 7 s. Without the stop, the first routine would end it at 4 s.
    stopRoutine("DelayResetMainAttacker");
    startRoutine(DelayResetMainAttacker(), "DelayResetMainAttacker");
}

Routine Player3D::DelayResetMainAttacker()
{
    co_await seconds(4);
    isMainAttacker = false;
    RefreshHpBar(true);
}

void Player3D::ShowHpInTime(int32_t second)
{
    stopRoutine("DelayResetShowHpInTime");
    startRoutine(DelayResetShowHpInTime(second), "DelayResetShowHpInTime");
    isTempShowHp = true;
    // The values are the old ones. The call serves to send the message, now that isTempShowHp has
    // changed.
    SetHP(mCurHp, mMaxHp);
}

Routine Player3D::DelayResetShowHpInTime(int32_t second)
{
    co_await seconds(second);
    isTempShowHp = ShowName_Hp = false;
    SetHP(mCurHp, mMaxHp);
}

void Player3D::SetHP(int64_t cur_hp, int64_t max_hp)
{
    mCurHp = cur_hp;
    mMaxHp = max_hp;
    MsgDispatch::SendMsg(LocalMsgType::UPDATE_SCENE_OBJECT_HP_BY_ATTACK,
                         ValueMap{{"userTempID", mParam}, {"cur_hp", cur_hp}, {"max_hp", max_hp}});
}

bool Player3D::CheckNeedShowHPBar() const
{
    // These two kinds get no bar, even while isTempShowHp is set.
    if (mObjectType == InterGhost::GHOST_TYPE_PLANT ||
        mObjectType == InterGhost::GHOST_TYPE_GHOST_ITEM)
        return false;
    const Ref<InterGhost> ghost = record();
    const bool isLivingBoss = mObjectType == InterGhost::GHOST_TYPE_MONSTER && !isDie && ghost &&
                              CheckFuncHelper::CheckBinary(ghost->mTeXiao, 1);
    return isTempShowHp || isLivingBoss ||
           (world::map() && Global::mapNeedShowHPBar.contains(world::mapId()));
}

void Player3D::PlayRefreshMonsterEffect()
{
    // Runs before the checks, so also when no new effect follows.
    RelycleRefershMonsterEff();
    const Ref<mapinfoDB> map = world::mapRow();
    if (IsBoss() || !map || map->_refresh_monster_efffect_id.empty())
        return;
    refreshMonsterPoolName = map->_refresh_monster_efffect_id;
    refreshMonsterEffect = PoolManager::Instance()->Spawn(refreshMonsterPoolName, node());
    if (!refreshMonsterEffect)
        return;
    refreshMonsterEffect->setLocalPosition({20, -16, 4});
    if (const auto recycler = refreshMonsterEffect->component<AutoRecyclePool>())
        recycler->SetAutoRecycle(refreshMonsterPoolName, 2,
                                 {this, &Player3D::RelycleRefMonCallback});
}

void Player3D::RelycleRefMonCallback()
{
    // SetAutoRecycle gets this method as its callback. A reference kept after the node is back in
    // the pool could point to an effect that another figure has since taken.
    refreshMonsterEffect = nullptr;
}

void Player3D::OnLoadObjGravestoneDone(const Value& asset)
{
    if (!asset)
        return;
    isGravestoneLoading = false;
    // A hidden body counts as dead. A figure that is alive and visible by the time the asset
    // arrives gets no gravestone.
    const bool isBodyHidden = playerAnimator && !playerAnimator->node()->active();
    if (isDie || isBodyHidden)  // the server may tell of the boss's death later
        objGravestone = Player3DModelUtil::hang(
            Model3DLoader::Clone(asset.to<Ref<Node>>(), ModelLayer::Game), playerRoot);
}

void Player3D::SetBossEffectShow(bool show)
{
    if (bossEffect)
        bossEffect->setActive(show);
}

int32_t Player3D::mPetQuality() const
{
    return _mPetQuality;
}

void Player3D::setMPetQuality(int32_t quality)
{
    _mPetQuality = quality;
}
