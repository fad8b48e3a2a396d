/*
 * Lets scripts name the classes, events and messages that C++ code gives as types. Names are
 * resolved through the Registry, and an unknown class name throws instead of looking like an empty
 * result. The component searches share one filter, ofType, and differ in where they get their
 * candidates and whether they return the first match or all.
 */
#include "core/scripts/expansions.h"

#include "engine/reflection/bases.h"
#include "engine/reflection/registry.h"
#include "engine/widgets/events.h"
#include "protocol/model_serializer.h"

namespace {

using Components = List<Ref<Component>>;

const std::type_info& typeNamed(const Text& name)
{
    if (const Class* type = Registry::find(name))
        return *type->info;
    throw NameFault("no class " + name);
}

Components ofType(const Components& all, const Text& name)
{
    const std::type_info& wanted = typeNamed(name);
    all.removeIf([&](const Ref<Component>& component) {
        // Dereferencing gives the object's real class, so asking for a base class also finds the
        // components derived from it.
        const std::type_info& type = typeid(*component);
        return type != wanted && !derivesFrom(type, wanted);
    });
    return all;
}

Ref<Component> firstOf(const Components& found)
{
    return found.empty() ? nullptr : found[0];
}

}

Ref<Component> NodeExpand::component(const Ref<Node>& self, const Text& type)
{
    return firstOf(ofType(self->components(), type));
}

Ref<Component> NodeExpand::below(const Ref<Node>& self, const Text& type, bool hidden)
{
    return firstOf(allBelow(self, type, hidden));
}

List<Ref<Component>> NodeExpand::allBelow(const Ref<Node>& self, const Text& type, bool hidden)
{
    return ofType(self->allBelow<Component>(hidden), type);
}

void NodeExpand::listen(const Ref<Node>& self, const Text& event, const Ref<Callable>& listener)
{
    // Registry::set works on an object, so the events are boxed, the field called `event` is set
    // there, and the whole value is then assigned back to the node.
    const auto events = make<Boxed<NodeEvents>>(self->events());
    Registry::set(*events, event, listener);
    self->events() = events->value;
}

Ref<Object> StreamExpand::ProtoDeserialize(const Ref<Stream>& self, const Text& message)
{
    const ModelSerializer model;
    const int32_t key = model.GetKeyImpl(typeNamed(message));
    // A class can be registered without being a message; the serializer marks that by a negative
    // key.
    if (key < 0)
        throw KindFault(message + " is no message");
    // The reader is given all the bytes, whatever the stream's position is.
    protocol::Reader reader(self->bytes);
    return model.Deserialize(key, {}, reader).to<Ref<Object>>();
}
