/*
 * Hands out the object recycled last, or makes a new one when the stack is empty. The one-time
 * action runs at creation and the reset action at each Pop, so an object that New has just created
 * has not been reset.
 */
#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Keeps objects of one class for reuse. A reused object is as it was left, except for what
// resetAction changes.
template<class T>
class ClassObjectPool {
public:
    using Action = Callback<Ref<T>>;

    explicit ClassObjectPool(int32_t capacity, Action resetAction = {},
                             Action onetimeInitAction = {})
        : m_resetAction(std::move(resetAction)), m_onetimeInitAction(std::move(onetimeInitAction))
    {
        // Capacity only reserves room; the pool can grow past it.
        m_objectStack.reserve(size_t(capacity));
    }

    void PreCreate(int32_t count)
    {
        // Create is used because New would take back the object just recycled.
        for (int32_t i = 0; i < count; ++i)
            Recycle(Create());
    }
    Ref<T> New() { return m_objectStack.empty() ? Create() : Pop(); }
    Ref<T> Create()
    {
        const Ref<T> object = make<T>();
        m_onetimeInitAction(object);
        return object;
    }
    Ref<T> Pop()
    {
        if (m_objectStack.empty())
            throw RangeFault("the pool is empty");
        const Ref<T> object = std::move(m_objectStack.back());
        m_objectStack.pop_back();
        m_resetAction(object);
        return object;
    }
    // Hand each object back once, or two callers may share it.
    void Recycle(Ref<T> object) { m_objectStack.push_back(std::move(object)); }
    void ReleaseAll() { m_objectStack.clear(); }
    int32_t Count() const { return int32_t(m_objectStack.size()); }

private:
    std::vector<Ref<T>> m_objectStack;
    Action m_resetAction, m_onetimeInitAction;
};
