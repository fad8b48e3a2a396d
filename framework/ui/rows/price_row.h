#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// A row with a name and a price; a click tells both to the components of its target.
class Item : public Component {
public:
    Ref<Label> NAME, PRICE;
    Ref<Node> target;

    void onClick();
};
