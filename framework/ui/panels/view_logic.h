#pragma once

#include "core/custom_behavior.h"

// What a view lets its logic object do: its start, its end, each of its buttons.
using DataCallLogic = Callback<Ref<Object>>;

// The logic object of one view. The view makes it by name, so that scripts can replace it, keeps it
// in `typeObj`, and announces itself:
//
//   pairWith("PubBGLogic", "PubBG_Awake");
//
// The first one who announces itself is the view that made this object; others have their own.
template<class View>
class ViewLogic : public Object, public Listener {
protected:
    explicit ViewLogic(const char* awakeEvent) : awakeEvent(awakeEvent)
    {
        listen(EventId(awakeEvent), &ViewLogic::adopt);
    }

    virtual void bind() {}  // fills the view's calls; `Data` is set

    // Listens to what the own view says: the parameter is that view, or a map with it as "this".
    template<class Class, class Result, class... Parameter>
    void listenToView(EventId id, Result (Class::*method)(Parameter...))
    {
        MsgDispatch::AddListener(id, {static_cast<Class*>(this), method, OwnViewGate()});
    }

    Ref<View> Data;

private:
    struct OwnViewGate {
        static const Value* pass(ViewLogic& logic, const Value& parameter)
        {
            const Value sender =
                parameter.is<ValueMap>() ? parameter.exact<ValueMap>().get("this") : parameter;
            const bool isOwn =
                logic.Data && sender.is<Ref<View>>() && sender.exact<Ref<View>>() == logic.Data;
            return isOwn ? &parameter : nullptr;
        }
    };

    void adopt(const Ref<View>& view)
    {
        unlisten(EventId(awakeEvent), &ViewLogic::adopt);
        Data = view;
        bind();
    }

    const char* awakeEvent;
};
