/*
 * Makes the managers and proxies that the module table names, and starts those whose _needInit
 * equals the given phase. The managers are started before the proxies are even made.
 */
#include "config/json_db.h"
#include "core/model_manager.h"
#include "engine/reflection/registry.h"
#include "tables/ModulesNameConfigDB.h"
#include "main_screen/controller/ui_msg_receive.h"

namespace {

enum FileType { Manager, Proxy };

// Makes every listed class of one kind anew. Returns those that start in this phase.
template<class Base>
List<Ref<Base>> makeModules(const Map<Text, Ref<Base>>& modules, FileType type, int32_t phase)
{
    List<Ref<Base>> starting;
    // The map is a shared handle, so this empties the caller's map despite the const. Of rows with
    // the same name the first one counts.
    modules.clear();
    for (const Ref<ModulesNameConfigDB>& row : JsonDB::ModulesNameConfigDBDict.values()) {
        if (row->_fileType != type || modules.has(row->_name))
            continue;
        const Ref<Base> module = Registry::create(row->_name).template as<Base>();
        modules.add(row->_name, module);
        if (module && row->_needInit == phase)
            starting.add(module);
    }
    return starting;
}

}

void UIMsgReceive::InitManagersProxy(int32_t initType)
{
    // Init runs only after all managers have been made.
    for (const Ref<BaseManager>& manager : makeModules(allManagers, Manager, initType)) {
        manager->Init();
        manager->RegisterListener();
    }
    for (const Ref<BaseProxy>& proxy : makeModules(allProxys, Proxy, initType))
        proxy->RegisterProxy();
}
