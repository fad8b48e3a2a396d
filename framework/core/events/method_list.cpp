/*
 * Calls methods of scene objects by name, grouped under numeric ids. A MethodMap finds the
 * MethodList of an id, the list passes the parameter to its entries in turn, and each entry sends
 * it to its node. Entries are compared by node and method name, so a freshly made GameMethod can
 * remove an equal one added earlier.
 */
#include "core/events/method_list.h"

GameMethod::GameMethod(Ref<Node> obj, Text method) : obj(std::move(obj)), method(std::move(method))
{
}

void GameMethod::Invoke(const Value& param)
{
    this->param = param;
    Invoke();
}

void GameMethod::Invoke()
{
    if (obj)
        obj->send(method, param);
}

bool GameMethod::Equals(const Ref<GameMethod>& method) const
{
    return method && obj == method->obj && this->method == method->method;
}

void MethodList::Add(const Ref<GameMethod>& method)
{
    if (method && std::ranges::none_of(
                      methods.view(), [&](const auto& present) { return present->Equals(method); }))
        methods.add(method);
}

void MethodList::Remove(const Ref<GameMethod>& method)
{
    methods.removeIf([&](const Ref<GameMethod>& present) { return present->Equals(method); });
}

int MethodList::GetCount() const
{
    return methods.size();
}

Ref<GameMethod> MethodList::At(int index) const
{
    return index < methods.size() ? methods[index] : nullptr;
}

void MethodList::Invoke(const Value& param)
{
    for (const Ref<GameMethod>& method : methods)
        method->Invoke(param);
}

void MethodMap::Add(int32_t id, const Ref<GameMethod>& method)
{
    // A new id gets an empty entry here; the reference lets the list made below land in the map
    // itself.
    Ref<MethodList>& methods = msgFuns[id];
    if (!methods)
        methods = make<MethodList>();
    methods->Add(method);
}

void MethodMap::Remove(int32_t id, const Ref<GameMethod>& method)
{
    const Ref<MethodList> methods = msgFuns.get(id);
    if (!methods)
        return;
    methods->Remove(method);
    // An emptied list goes together with its id, so that Contains turns false.
    if (methods->GetCount() == 0)
        msgFuns.remove(id);
}

bool MethodMap::Contains(int32_t id) const
{
    return msgFuns.has(id);
}

void MethodMap::Excute(int32_t id, const Value& param)
{
    const Ref<MethodList> methods = msgFuns.at(id);
    methods->Invoke(param);
}
