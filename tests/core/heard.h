#pragma once

#include "core/events/event_bus.h"
#include "engine/scene/scene.h"

namespace {  // the registry passes over it

// The parameters of an event, for as long as it lives.
class Heard {
public:
    explicit Heard(EventId id) : id_(id) { MsgDispatch::AddListener(id_, note_); }
    ~Heard() { MsgDispatch::RemoveListener(id_, note_); }

    // What has come since the last time; with the next frame, also what waited for it.
    template<class T>
    std::vector<T> atOnce()
    {
        std::vector<T> taken;
        for (const Value& param : std::exchange(params_, {}))
            taken.push_back(param.to<T>());
        return taken;
    }
    template<class T>
    std::vector<T> afterFrame()
    {
        App::step(0.02);
        return atOnce<T>();
    }

private:
    EventId id_;
    std::vector<Value> params_;
    EventHandler note_ = Callback<Value>([this](const Value& param) { params_.push_back(param); });
};

}
