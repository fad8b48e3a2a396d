#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What C++ asks a node for by type, scripts ask for by name: node:component('Label').
class NodeExpand {
public:
    static Ref<Component> component(const Ref<Node>& self, const Text& type);
    static Ref<Component> below(const Ref<Node>& self, const Text& type, bool hidden = false);
    static List<Ref<Component>> allBelow(const Ref<Node>& self, const Text& type,
                                         bool hidden = false);
    // In the place of whoever heard of that event before; its names are those of NodeEvents.
    static void listen(const Ref<Node>& self, const Text& event, const Ref<Callable>& listener);
};

// Of a reply's payload: payload:ProtoDeserialize('Mail.S_C_List').
class StreamExpand {
public:
    static Ref<Object> ProtoDeserialize(const Ref<Stream>& self, const Text& message);
};
