#pragma once

#include "engine/names.h"

class ObjectPool;

// The pools of scene objects by name. A pool is there once its template has been loaded.
class PoolManager : public Object {
public:
    static Ref<PoolManager> Instance();

    void AddPool(const Text& name, const Ref<ObjectPool>& pool);
    void RemovePool(const Text& name);
    int32_t Count() const;
    bool ContainsKey(const Text& name) const;

    // Returns none if there is no such pool.
    Ref<Node> Spawn(const Text& poolName, const Ref<Node>& parent = {});
    void Recycle(const Text& poolName, const Ref<Node>& node);
    void RecycleAll(const Text& poolName);

    Map<Text, Ref<ObjectPool>> ObjectPools;
};
