/*
 * Controls when the portrait appears and disappears as the hero's target changes. ShowBossHead
 * keeps the record in m_Ig and starts a short wait, after which BossHeadActive checks the choice
 * again and passes the record to InitData; CloseBossHead cancels the wait and hides the portrait.
 * keepBossHead has to come first, because the others use m_bossHeadController without testing it.
 */
#include "actors/hero/player3d_main.h"
#include "bosses/boss_head/boss_head_controller_data.h"
#include "main_screen/top_left/left_top_controller_logic.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterGhost;

namespace LogicLibrary {

void LeftTopControllerLogic::keepBossHead(const Ref<Node>& head)
{
    m_bossHeadController = head->component<BossHeadControllerData>();
}

void LeftTopControllerLogic::ShowBossHead(const Value& target)
{
    const Ref<DisplayPixesObject> chosen = herosTarget();
    const bool hasPortrait = chosen && (chosen->mObjectType != InterGhost::GHOST_TYPE_PLAYER ||
                                        world::map()->mIsShowPlayerHead);
    m_Ig = hasPortrait && target.is<Ref<InterGhost>>() ? target.exact<Ref<InterGhost>>() : nullptr;
    if (!m_Ig)
        return CloseBossHead();
    // A new choice restarts the wait, so quick changes bring up just the last target.
    DelayShowBossHeadCor.stop();
    if (Data->node()->activeInTree())
        DelayShowBossHeadCor.start(delayBossHead());
}

Routine LeftTopControllerLogic::delayBossHead()
{
    co_await realSeconds(0.3);
    MsgDispatch::SendMsg("littleMap_ShowHideAllIcon", false, true);
    BossHeadActive();
}

// Shows the portrait, unless the hero has chosen somebody without one meanwhile.
void LeftTopControllerLogic::BossHeadActive()
{
    DelayShowBossHeadCor.stop();
    // The record is looked up again by its id, as it may have changed or gone during the wait.
    m_Ig = m_Ig ? world::record(m_Ig->mID) : nullptr;
    const Ref<DisplayPixesObject> target = herosTarget();
    if (!m_Ig || !target || target->mParam != m_Ig->mID)
        return;
    m_bossHeadController->node()->setActive(true);
    m_bossHeadController->InitData(m_Ig);
}

void LeftTopControllerLogic::CloseBossHead()
{
    DelayShowBossHeadCor.stop();
    m_bossHeadController->node()->setActive(false);
    if (!herosTarget())
        m_Ig = nullptr;
}

}
