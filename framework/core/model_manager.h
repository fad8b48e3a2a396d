#pragma once

#include "core/events/event_bus.h"

#include <typeindex>

// A feature's logic: its state as the server told it, its requests, its replies turned into events.
class ModelBase : public Object, public Listener {
public:
    virtual void Init();
    virtual void Dipsose();
};

// Keeps one logic object of each class, from its first use until the return to the login.
class ModelManager : public Object {
public:
    static ModelManager& Instance();

    template<std::derived_from<ModelBase> T>
    static Ref<T> Get()
    {
        const Ref<ModelBase>* model = models.find(typeid(T));
        return (model ? *model : keep(typeid(T), make<T>())).template as<T>();
    }
    // Finds the class by its full name, such as "LogicLibrary.GuideManagerLogic". Scripts also get
    // a page by the name of its former logic object, or none while the page is closed.
    static Ref<Object> Get(std::string_view className);

    static void Dispose();

private:
    static Ref<ModelBase> keep(std::type_index type, Ref<ModelBase> model);

    static inline Map<std::optional<std::type_index>, Ref<ModelBase>> models;
};

// The bases of the modules that the in-game controller makes by name, as ModulesNameConfigDB lists
// them.
class BaseManager : public Object, public Listener {
public:
    virtual void Init() = 0;
    virtual void RegisterListener();
    virtual void DisposeListener();
};

class BaseProxy : public Object, public Listener {
public:
    virtual void RegisterProxy() = 0;
    virtual void DisposeProxy() = 0;
};
