#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class Widget;
}

// Puts a small tag on an item's icon: its stage, or for how many days it lasts.
class EquipTagAdder {
public:
    static void AddTag(const Ref<Widget>& widget, int32_t typeID);

private:
    static Ref<Sprite> GetTag(const Ref<Widget>& widget);
};
