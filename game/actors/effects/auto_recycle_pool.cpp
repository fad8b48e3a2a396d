/*
 * Recycles the node by a delayed call that a new request replaces.
 */
#include "actors/effects/auto_recycle_pool.h"

#include "assets/pools/pool_manager.h"

void AutoRecyclePool::SetAutoRecycle(const Text& pool, float delay, const Callback<>& recycled)
{
    poolName = pool;
    delayRecycleTime = delay;
    recyComepleCallback = recycled;
    cancelCalls("Recycle");
    callLater("Recycle", delay);
}

void AutoRecyclePool::Recycle()
{
    // Without a pool name the node stays, but the callback still runs.
    if (!poolName.empty())
        PoolManager::Instance()->Recycle(poolName, node());
    recyComepleCallback();
}

void AutoRecyclePool::onDisable()
{
    // A node disabled early must not be recycled later by the old call.
    cancelCalls("Recycle");
}
