/*
 * Finds pools by name, so that callers can take and return nodes without holding the pool itself.
 * An ObjectPool adds itself once its template is there, and removes itself when it is destroyed.
 */
#include "assets/pools/pool_manager.h"

#include "assets/pools/object_pool.h"
#include "core/diagnostics/log.h"

Ref<PoolManager> PoolManager::Instance()
{
    static const auto instance = make<PoolManager>();
    return instance;
}

void PoolManager::AddPool(const Text& name, const Ref<ObjectPool>& pool)
{
    // The first pool keeps the name. A later one isn't registered, so Spawn and Recycle don't
    // reach it.
    if (ContainsKey(name)) {
        LoggerHelper::Error("已经包含一个名字为" + name + "的对象池!", pool->node());
        return;
    }
    LoggerHelper::Debug("已经成功添加名字为" + name + "的对象池!", pool->node());
    ObjectPools.set(name, pool);
}

void PoolManager::RemovePool(const Text& name)
{
    if (ObjectPools.remove(name))
        LoggerHelper::Debug("已经成功移除名字为" + name + "的对象池!");
    else
        LoggerHelper::Error("已经没有名字为" + name + "的对象池!");
}

int32_t PoolManager::Count() const
{
    return ObjectPools.size();
}

bool PoolManager::ContainsKey(const Text& name) const
{
    return ObjectPools.has(name);
}

static void warnOfMissing(const Text& poolName)
{
    LoggerHelper::Warning("A Pool with the name '" + poolName + "' not found. \nPools=PoolManager");
}

// Gives null, without a warning, for a name that isn't registered, for instance while the pool's
// template is still loading. Callers must test the result.
Ref<Node> PoolManager::Spawn(const Text& poolName, const Ref<Node>& parent)
{
    const Ref<ObjectPool> pool = ObjectPools.get(poolName);
    return pool ? pool->New(parent) : nullptr;
}

void PoolManager::Recycle(const Text& poolName, const Ref<Node>& node)
{
    if (const Ref<ObjectPool> pool = ObjectPools.get(poolName)) {
        pool->Recycle(node);
        return;
    }
    warnOfMissing(poolName);
    // Without a pool to take the node back, it would stay in the scene, so it is destroyed.
    destroy(node);
}

void PoolManager::RecycleAll(const Text& poolName)
{
    if (const Ref<ObjectPool> pool = ObjectPools.get(poolName))
        pool->RecycleAll();
    else
        warnOfMissing(poolName);
}
