#pragma once

#include "engine/names.h"

// A method of a scene object, known by its name. Invoke calls it on every component of the object
// that has such a method, and does nothing once the object is gone.
class GameMethod : public Object {
public:
    GameMethod(Ref<Node> obj, Text method);

    void Invoke(const Value& param);
    void Invoke();  // with the last parameter again
    bool Equals(const Ref<GameMethod>& method) const;

private:
    Ref<Node> obj;
    Text method;
    Value param;
};

// Methods to call together, each once.
class MethodList : public Object {
public:
    void Add(const Ref<GameMethod>& method);
    void Remove(const Ref<GameMethod>& method);
    int GetCount() const;
    Ref<GameMethod> At(int index) const;  // none if the index is too high
    void Invoke(const Value& param);

private:
    List<Ref<GameMethod>> methods;
};

class MethodMap : public Object {
public:
    void Add(int32_t id, const Ref<GameMethod>& method);
    void Remove(int32_t id, const Ref<GameMethod>& method);
    bool Contains(int32_t id) const;
    void Excute(int32_t id, const Value& param);  // throws a KeyFault for an unknown id

private:
    Map<int32_t, Ref<MethodList>> msgFuns;
};
