#pragma once

#include "engine/names.h"

namespace engine {
class Sprite;
class Widget;
}
namespace InterMsg {
struct InterItem;
struct InterItemDef;
}

// Puts a small tag on an item's icon: its stage, or for how many days it lasts.
class EquipTagAdder {
public:
    static void AddTag(const Ref<Widget>& widget, int32_t typeID);
    static void AddTag(const Ref<Widget>& widget, const Ref<InterMsg::InterItem>& it);
    static void AddTag(const Ref<Widget>& widget, const Ref<InterMsg::InterItemDef>& itemDef);
    static void ClearTag(const Ref<Widget>& widget);
    static Ref<Sprite> GetTag(const Ref<Widget>& widget);  // makes the tag if there is none
};
