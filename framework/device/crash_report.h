#pragma once

#include "engine/names.h"

namespace Orvel {

// The service that collects the exceptions which nobody has handled.
class CrashReport {
public:
    static void Start(const Text& appId, const Text& channel);
    static void SetUserId(const Text& userId);
};

}
