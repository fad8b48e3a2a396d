#pragma once

#include "engine/base/containers.h"
#include "engine/names.h"

#include <optional>

namespace InterMsg {
struct InterItem;
struct InterSlave;
}
struct ButtonParam;

// What the item tip shows: a type, an item, or a pet.
//
//   ItemTip{.item = held, .buttons = List{tipButton("Use_tip", use)}}.show();
struct ItemTip {
    struct GodHood {
        int32_t type, level, experience, neededExperience;

        // Returns none if the type is no god-hood.
        static std::optional<GodHood> firstLevelOf(int32_t type);
    };

    int32_t type = 0;
    Ref<InterMsg::InterItem> item = {};
    Ref<InterMsg::InterSlave> pet = {};
    std::optional<int32_t> wearer = {};  // the player who wears the item, if that isn't the hero
    // Without them the tip tells the item's sources.
    std::optional<List<Ref<ButtonParam>>> buttons = {};
    std::optional<Vec3> place = {};
    std::optional<bool> compares = {};  // whether to compare with the worn piece
    int32_t petType = 0;                // the pet whose worn piece is compared
    bool hidesSources = false, hidesShade = false;
    bool countsHeld = false;  // a material tells how many are held
    std::optional<GodHood> godHood = {}, godHoodBeside = {};

    void show() const;
    // Opens the tip in the next frame. The button of an open tip needs that, since that tip closes
    // after the button's action.
    void showNext() const;
    ValueMap toMap() const;  // the form in which scripts send it too
};
