/*
 * Creates the manager and proxy objects that the ModulesNameConfigDB table lists, starts those of
 * one phase, and ends them again. InitManagersProxy handles managers before proxies. For each
 * kind, the earlier modules of the phase are disposed, the map of that kind is refilled, and the
 * new modules of the phase are started. The lists kept per phase remember what was started, and
 * disposal goes by them, not by the maps.
 */
#include "config/json_db.h"
#include "core/model_manager.h"
#include "engine/base/guard.h"
#include "engine/reflection/registry.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tables/ModulesNameConfigDB.h"

namespace {

enum FileType { Manager, Proxy };

// Makes every listed class of one kind anew. Returns those that start in this phase.
template<class Base>
List<Ref<Base>> makeModules(const Map<Text, Ref<Base>>& modules, FileType type, int32_t phase)
{
    List<Ref<Base>> starting;
    modules.clear();
    for (const Ref<ModulesNameConfigDB>& row : JsonDB::ModulesNameConfigDBDict.values()) {
        // If a name is listed twice for one kind, the first row wins.
        if (row->_fileType != type || modules.has(row->_name))
            continue;
        guard(row->_name, [&] {
            const Ref<Base> module = Registry::create(row->_name).template as<Base>();
            modules.add(row->_name, module);
            // A class that yields no object of this kind keeps its name in the map with an empty
            // reference, but is not started.
            if (module && row->_needInit == phase)
                starting.add(module);
        });
    }
    return starting;
}

template<class Base>
void disposeModules(const List<Ref<Base>>& modules, void (Base::*dispose)())
{
    for (const Ref<Base>& module : modules) {
        ((*module).*dispose)();
        module->unlistenAll();
    }
}

}

void UIMsgReceive::InitManagersProxy(int32_t initType)
{
    InitManager(initType);
    InitProxy(initType);
}

void UIMsgReceive::InitManager(int32_t initType)
{
    // The old modules stop listening before their successors register, or one event could reach
    // both. On the first run of a phase there is nothing to dispose.
    disposeModules(startedManagers.get(initType, {}), &BaseManager::DisposeListener);
    startedManagers.set(initType, makeModules(allManagers, Manager, initType));
    for (const Ref<BaseManager>& manager : startedManagers.at(initType)) {
        manager->Init();
        manager->RegisterListener();
    }
}

void UIMsgReceive::InitProxy(int32_t initType)
{
    disposeModules(startedProxys.get(initType, {}), &BaseProxy::DisposeProxy);
    startedProxys.set(initType, makeModules(allProxys, Proxy, initType));
    for (const Ref<BaseProxy>& proxy : startedProxys.at(initType))
        proxy->RegisterProxy();
}

void UIMsgReceive::DisposeAllProxy()
{
    for (const List<Ref<BaseProxy>>& phase : startedProxys.values())
        disposeModules(phase, &BaseProxy::DisposeProxy);
    startedProxys.clear();
    allProxys.clear();
}

void UIMsgReceive::DisposeAllManagerListeners()
{
    for (const List<Ref<BaseManager>>& phase : startedManagers.values())
        disposeModules(phase, &BaseManager::DisposeListener);
    startedManagers.clear();
    allManagers.clear();
}
