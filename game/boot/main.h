#pragma once

#include "engine/names.h"

// Switches on the ResourceTracker, a tool for developers.
class Main : public Component {
protected:
    void onStart() override;
    void onFrame() override;
};

class RuntimeConfigReloader : public Object {};
