/*
 * Gives tests a manager and a proxy whose listeners raise static counters, which can be read
 * without an instance and carry over between tests in one process unless a test resets them.
 */
#pragma once

#include "core/model_manager.h"

// A manager and a proxy that count what they hear.
class CountingManager : public BaseManager {
public:
    void Init() override {}
    void RegisterListener() override { listen("Counting_Manager", &CountingManager::count); }
    void count() { ++heard; }

    static inline int32_t heard = 0;
};

class CountingProxy : public BaseProxy {
public:
    void RegisterProxy() override { listen("Counting_Proxy", &CountingProxy::count); }
    void DisposeProxy() override { ++disposed; }
    void count() { ++heard; }

    static inline int32_t heard = 0, disposed = 0;
};
