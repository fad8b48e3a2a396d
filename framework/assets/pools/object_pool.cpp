/*
 * Hands out copies of one template and takes them back for reuse. The pool waits for the message
 * that the update check is complete, loads the template, makes its first copies, and only then
 * registers with PoolManager. From then on a node moves between two lists: New takes it from the
 * idle ones, or makes one, and Recycle puts it back or destroys it. Creating a node needs the
 * template, so New must not be called before it has arrived.
 */
#include "assets/pools/object_pool.h"

#include "assets/net_load_data.h"
#include "assets/pools/pool_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"

// Other code can destroy a node while the lists still refer to it, so a reference that isn't null
// doesn't prove that the node is usable.
static bool isGone(const Ref<Node>& node)
{
    return !node || node->dying();
}

void ObjectPool::onCreate()
{
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &ObjectPool::OnUpdateCheckComplete);
}

void ObjectPool::OnUpdateCheckComplete()
{
    const BrindleEngine::LoadCallback done{this, &ObjectPool::OnLoadGameAssetDone};
    // LoadGameAsset adds the folder and the suffix by itself, while LoadPanelAsset needs the whole
    // path.
    if (isEncrypt)
        Global::netload->LoadGameAsset(blueprintObjName, done, {}, "objectpool", false, true,
                                       InterSource::NetLoadData::SourceLoderType::POOL);
    else
        Global::netload->LoadPanelAsset(AssetsManager::ab_dir + blueprintObjName + ".assetbundle",
                                        done, {}, {}, false);
}

void ObjectPool::OnLoadGameAssetDone(const Value& blueprint)
{
    // The name must be settled before it is used, since it is the key in PoolManager, and
    // onDestroy looks the pool up by it again.
    if (PoolName.empty())
        PoolName = node()->name();
    if (!blueprint.is<Ref<Node>>()) {
        LoggerHelper::Error("the pool " + PoolName + " has no template " + blueprintObjName,
                            node());
        return;
    }
    mBlueprintobj = blueprint.to<Ref<Node>>();
    // Runs before AddPool, so that the first Spawn already finds idle objects.
    PreLoadObjects();
    PoolManager::Instance()->AddPool(PoolName, this);
}

void ObjectPool::PreLoadObjects()
{
    for (int32_t i = 0; i < mPreLoadCount && i <= mLimitCacheCount; ++i) {
        const Ref<Node> node = instantiate(mBlueprintobj, this->node());
        node->setLocalPosition({});
        node->setLocalScale({1, 1, 1});
        keep(node);
    }
}

Ref<Node> ObjectPool::New(const Ref<Node>& parent)
{
    return m_objectStack.empty() ? Create(parent) : Pop(parent);
}

// Needs at least one idle object, which New makes sure of. If the oldest has been destroyed
// meanwhile, a new one is made, and the other idle objects aren't tried.
Ref<Node> ObjectPool::Pop(const Ref<Node>& parent)
{
    const Ref<Node> oldest = m_objectStack.front();
    m_objectStack.removeAt(0);
    return isGone(oldest) ? Create(parent) : handOut(oldest, parent);
}

Ref<Node> ObjectPool::Create(const Ref<Node>& parent)
{
    return handOut(instantiate(mBlueprintobj, node()), parent);
}

Ref<Node> ObjectPool::handOut(const Ref<Node>& node, const Ref<Node>& parent)
{
    // The parent comes first, so that scale and position are set relative to it. The scale also
    // brings back an object that keep had shrunk to 0.
    node->setParent(parent ? parent : this->node());
    node->setLocalScale({1, 1, 1});
    node->setLocalPosition({});
    if (!UseScaleMode)
        node->setActive(true);
    // Drops objects that were destroyed elsewhere without being recycled. Otherwise they would
    // stay in the list and be counted by UsingCount.
    m_objectStackUsing.removeIf(isGone);
    if (!m_objectStackUsing.contains(node))
        m_objectStackUsing.add(node);
    return node;
}

void ObjectPool::Recycle(const Ref<Node>& node)
{
    // An object recycled twice would stand in the idle list twice, and could be handed to two
    // users at once.
    if (isGone(node) || m_objectStack.contains(node))
        return;
    m_objectStackUsing.remove(node);
    // With a limit of 1 and one object idle, the next one that comes back is destroyed.
    if (CacheCount() < mLimitCacheCount)
        keep(node);
    else
        destroy(node);
}

void ObjectPool::keep(const Ref<Node>& node)
{
    m_objectStack.add(node);
    if (UseScaleMode)
        node->setLocalScale({});
    else
        node->setActive(false);
    node->setParent(this->node());
}

void ObjectPool::RecycleAll()
{
    // Recycle removes nodes from m_objectStackUsing, so the loop runs over a list that was moved
    // out, and not over the one that changes.
    for (const Ref<Node>& node : std::exchange(m_objectStackUsing, {}))
        Recycle(node);
}

// Destroys the objects still in use as well. The template stays, so the pool can make new ones
// afterwards.
void ObjectPool::ReleaseAll()
{
    for (const Ref<Node>& node : std::exchange(m_objectStackUsing, {}))
        destroy(node);
    for (const Ref<Node>& node : std::exchange(m_objectStack, {}))
        destroy(node);
}

int32_t ObjectPool::CacheCount() const
{
    return m_objectStack.size();
}

int32_t ObjectPool::UsingCount() const
{
    return m_objectStackUsing.size();
}

void ObjectPool::onDestroy()
{
    ReleaseAll();
    // If another pool had the name first, that one is registered, and stays.
    if (PoolManager::Instance()->ObjectPools.get(PoolName) == this)
        PoolManager::Instance()->RemovePool(PoolName);
}
