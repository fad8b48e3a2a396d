#pragma once

#include "engine/names.h"

// For developers: in a scene that holds it, the key Q opens the page of custom titles.
class MyTest : public Component {
protected:
    void onFrame() override;
};
