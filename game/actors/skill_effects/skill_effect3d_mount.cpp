/*
 * Hangs a pooled effect on the actor who cast it, shows it for playTime and returns it to its
 * pool. Init comes before Play and needs a cast.
 */
#include "actors/skill_effects/skill_effect3d_mount.h"

#include "actors/actor/player3d.h"
#include "actors/models/player3d_model_util.h"
#include "actors/skill_effects/skill_cast.h"
#include "assets/pools/pool_manager.h"
#include "core/scene/transform_helpers.h"
#include "world/map/current_map.h"

void SkillEffect3DMount::Init(const Ref<Eff>& eff)
{
    player = world::model(eff->ownerID);
    if (player)
        Player3DModelUtil::hang(node(), player->node());
}

void SkillEffect3DMount::Play()
{
    SceneNodeExpand::BQShow(objEffect);
    // A timer left from an earlier Play would end this one too soon.
    cancelCalls("RecycleSelf");
    callLater("RecycleSelf", playTime);
}

void SkillEffect3DMount::RecycleSelf()
{
    SceneNodeExpand::BQHide(objEffect);
    cancelCalls("RecycleSelf");
    // The reference is cleared first, so the pooled effect keeps no rider.
    if (const Ref<Player3D> rider = std::exchange(player, nullptr))
        rider->RemovUpMountSkillCache(this);
    PoolManager::Instance()->Recycle(pool, node());
}
