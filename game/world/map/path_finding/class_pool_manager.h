#pragma once

#include "core/helpers/class_object_pool.h"
#include "world/map/path_finding/check.h"

// Makes the pools of plain objects when the world is made, so that nobody waits for them later.
class ClassPoolManager : public Object {
public:
    static Ref<ClassPoolManager> Instance();

    ClassPoolManager();

    static inline ClassObjectPool<Check> m_ToolsAStarPool{0};

private:
    static inline Ref<ClassPoolManager> instance;
};
