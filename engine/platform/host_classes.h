#pragma once

#include "engine/platform/bridge.h"

namespace engine {

// A class of the device as a table of its methods. A call of any other method writes a warning to
// the log.
class HostMethods final : public HostClass {
public:
    using Body = std::function<Value(const ValueList& arguments)>;

    explicit HostMethods(Text name, Map<Text, Body> methods = {})
        : name_(std::move(name)), methods_(std::move(methods))
    {
    }
    Value call(const Text& method, const ValueList& arguments) override;

private:
    Text name_;
    Map<Text, Body> methods_;
};

// Returns the stand-ins that a desktop has for the phone's classes, by their full names.
Map<Text, Ref<HostClass>> makeHostClasses();

Ref<HostClass> makeVoicePlayer();
Ref<HostClass> makeVoiceRecorder();

}
