#pragma once

#include "engine/names.h"

// Switches the tools for developers on.
class Main : public Component {
protected:
    void onStart() override;
    void onFrame() override;
};

class RuntimeConfigReloader : public Object {};
