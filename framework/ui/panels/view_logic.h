#pragma once

#include "core/custom_behavior.h"

// A call that a view leaves to its logic object: its start, its end, or the tap on a button.
using DataCallLogic = Callback<Ref<Object>>;

// The logic object of one view. The view makes it by name, so that scripts can replace it, keeps it
// in `typeObj`, and announces itself:
//
//   pairWith("PubBGLogic", "PubBG_Awake");
//
// The logic object serves only the view that has made it. It ends with that view, although a script
// may still hold it.
template<class View>
class ViewLogic : public Object, public Listener {
public:
    bool hasEnded() const override { return isPaired && !Data; }

protected:
    explicit ViewLogic(const char* awakeEvent) : awakeEvent(awakeEvent)
    {
        listen(EventId(awakeEvent), &ViewLogic::adopt);
    }

    virtual void bind() {}  // fills the calls that the view leaves to this object

    // Listens to an event, but only when the own view has sent it: then the parameter is that view,
    // or a map with the view as "this".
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
        if (!view->isPairedWith(this))
            return;
        unlisten(EventId(awakeEvent), &ViewLogic::adopt);
        Data = view;
        isPaired = true;
        bind();
    }

    const char* awakeEvent;
    bool isPaired = false;
};
