#pragma once

#include "engine/names.h"

// Shows a model or an effect of the resources below its node, on the node's layer. So the template
// of a marker, which the program needs from the start, can have a look that comes with an update.
class HeldBundle : public Component {
public:
    Text bundle;

protected:
    void onStart() override;

private:
    void show(const Value& asset);
};
