#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// Keeps scene objects of one kind for the next who needs one: labels over heads, hits, markers.
// Idle ones lie hidden below the pool.
class ObjectPool : public Component, public Listener {
public:
    // Parents are the pool's own node where none is given.
    Ref<Node> New(const Ref<Node>& parent = {});
    Ref<Node> Pop(const Ref<Node>& parent = {});
    Ref<Node> Create(const Ref<Node>& parent = {});
    void Recycle(const Ref<Node>& node);
    void RecycleAll();
    void ReleaseAll();
    void PreLoadObjects();
    int32_t CacheCount() const;
    int32_t UsingCount() const;

    Text PoolName;          // that of its node where it is empty
    Text blueprintObjName;  // the bundle of the template
    int32_t mPreLoadCount = 0;
    int32_t mLimitCacheCount = 1;  // so many idle ones are kept
    bool UseScaleMode = false;     // they are hidden by a scale of 0 and stay active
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
    List<Ref<Node>> m_objectStack;       // idle, the first in leaves first
    List<Ref<Node>> m_objectStackUsing;  // handed out
};
