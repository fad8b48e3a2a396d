#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Keeps scene objects of one kind for reuse, such as names over heads, effects and marks on the
// map. Idle objects are hidden below the pool's node.
class ObjectPool : public Component, public Listener {
public:
    // Without a parent, an object goes below the pool's own node.
    Ref<Node> New(const Ref<Node>& parent = {});
    Ref<Node> Pop(const Ref<Node>& parent = {});
    Ref<Node> Create(const Ref<Node>& parent = {});
    void Recycle(const Ref<Node>& node);
    void RecycleAll();
    void ReleaseAll();
    void PreLoadObjects();
    int32_t CacheCount() const;
    int32_t UsingCount() const;

    Text PoolName;          // if empty, the name of the pool's node
    Text blueprintObjName;  // the bundle that holds the template
    int32_t mPreLoadCount = 0;
    int32_t mLimitCacheCount = 1;  // how many idle objects are kept
    bool UseScaleMode = false;     // idle objects stay active, with a scale of 0
    bool isEncrypt = true;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void OnUpdateCheckComplete();
    void OnLoadGameAssetDone(const Value& blueprint);
    Ref<Node> handOut(const Ref<Node>& node, const Ref<Node>& parent);
    void keep(const Ref<Node>& node);

    Ref<Node> mBlueprintobj;
    List<Ref<Node>> m_objectStack;       // idle objects, the oldest first
    List<Ref<Node>> m_objectStackUsing;  // objects handed out
};
