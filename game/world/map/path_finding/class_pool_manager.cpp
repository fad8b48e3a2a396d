/*
 * The first call of Instance() builds the manager, whose constructor stocks the pool that path
 * searches draw from.
 */
#include "world/map/path_finding/class_pool_manager.h"

Ref<ClassPoolManager> ClassPoolManager::Instance()
{
    if (!instance)
        instance = make<ClassPoolManager>();
    return instance;
}

ClassPoolManager::ClassPoolManager()
{
    m_ToolsAStarPool = ClassObjectPool<Check>(1024);
    m_ToolsAStarPool.PreCreate(512);
}
