#include "core/model_manager.h"

#include "core/scripts/expansions.h"
#include "engine/reflection/bases.h"
#include "engine/reflection/registry.h"

void ModelBase::Init() {}

void ModelBase::Dipsose() {}

ModelManager& ModelManager::Instance()
{
    static ModelManager instance;
    return instance;
}

static Ref<Object> openPage(const Class& type)
{
    const Ref<Node> ui = findNode("UI");
    return ui ? NodeExpand::below(ui, type.name, true) : nullptr;
}

Ref<Object> ModelManager::Get(std::string_view className)
{
    const Class* type = Registry::find(className);
    if (!type)
        throw NameFault("no logic class " + Text(className));
    if (const Ref<ModelBase>* model = models.find(*type->info))
        return *model;
    if (derivesFrom(*type->info, typeid(Component)))
        return openPage(*type);
    return keep(*type->info, Registry::create(className).as<ModelBase>());
}

Ref<ModelBase> ModelManager::keep(std::type_index type, Ref<ModelBase> model)
{
    // Entered first, since a method that Init calls may ask for this object.
    models.set(type, model);
    try {
        model->Init();
    } catch (...) {
        models.remove(type);
        throw;
    }
    return model;
}

void ModelManager::Dispose()
{
    const List<Ref<ModelBase>> disposed = std::exchange(models, {}).values();
    for (const Ref<ModelBase>& model : disposed) {
        // If one logic object fails here, the others must still end, or the next account would see
        // the data of this player.
        guard("a logic object's end", [&] { model->Dipsose(); });
        model->unlistenAll();
    }
    // The caller may be one of these objects, so the event keeps them alive until it is delivered.
    MsgDispatch::SendMsg("ModelManager_Dispose", disposed);
}

void BaseManager::RegisterListener() {}

void BaseManager::DisposeListener() {}
