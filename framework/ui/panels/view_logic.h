#pragma once

#include "core/custom_behavior.h"

// What a view lets its logic object do: its start, its end, each of its buttons.
using DataCallLogic = Callback<Ref<Object>>;

// The logic object of one view. The view makes it by name, so that scripts can replace it, keeps it
// in `typeObj`, and announces itself:
//
//   LoadLogic("PubBGLogic");
//   MsgDispatch::SendMsg("PubBG_Awake", Ref(this), true);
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

    Ref<View> Data;

private:
    void adopt(const Ref<View>& view)
    {
        unlisten(EventId(awakeEvent), &ViewLogic::adopt);
        Data = view;
        bind();
    }

    const char* awakeEvent;
};
