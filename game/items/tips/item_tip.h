#pragma once

#include "engine/base/containers.h"
#include "engine/names.h"

#include <optional>

namespace InterMsg {
struct InterItem;
struct InterSlave;
}
struct ButtonParam;

// What the item tip is to show: a type, an item, or a pet.
//
//   ItemTip{.item = held, .buttons = List{tipButton("Use_tip", use)}}.show();
struct ItemTip {
    struct GodHood {
        int32_t type, level, experience, neededExperience;

        static std::optional<GodHood> firstLevelOf(int32_t type);  // nothing for another item
    };

    int32_t type = 0;
    Ref<InterMsg::InterItem> item = {};
    Ref<InterMsg::InterSlave> pet = {};
    std::optional<int32_t> wearer = {};                  // of the item, if that isn't the hero
    std::optional<List<Ref<ButtonParam>>> buttons = {};  // without them it tells the item's sources
    std::optional<Vec3> place = {};
    std::optional<bool> compares = {};  // with the worn piece
    int32_t petType = 0;                // whose worn piece that is
    bool hidesSources = false, hidesShade = false;
    bool countsHeld = false;  // of a material
    std::optional<GodHood> godHood = {}, godHoodBeside = {};

    void show() const;
    // In the next frame. A tip's own button needs that, since the tip closes after its action.
    void showNext() const;
    ValueMap toMap() const;  // as scripts send it, too
};
