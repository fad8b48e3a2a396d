#pragma once

#include "engine/names.h"
#include "engine/platform/bridge.h"

namespace sandbox {

// In the place of the device's microphone: whatever is said, the recording is a hum of one second.
class FileMicrophone : public HostClass {
public:
    static Ref<FileMicrophone> plugIn();
    static Bytes recording();
    Value call(const Text& method, const ValueList& arguments) override;

    bool isOn = false;
};

}
