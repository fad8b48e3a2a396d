#pragma once

#include "engine/names.h"
#include "engine/platform/bridge.h"

namespace sandbox {

// Takes the place of the device's microphone. Whatever is said, it records a hum of one second.
class FileMicrophone : public HostClass {
public:
    static Ref<FileMicrophone> plugIn();
    static Bytes recording();
    Value call(const Text& method, const ValueList& arguments) override;

    bool isOn = false;
};

}
