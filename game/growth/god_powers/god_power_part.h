#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}
struct GodPowerEquipConfigDB;
struct GodPowerEquipStrengthenDB;

// One of the ten parts of a god power: what is worn there, and what can be done with it.
struct GodPowerPart {
    using Piece = Ref<InterMsg::InterItem>;
    static constexpr int32_t count = 10;

    int32_t system = 0, part = 0;  // both from 1 on

    static Text nameOf(int32_t part);
    int32_t position() const;  // where it is worn
    Piece worn() const;
    int32_t phase() const;    // of what is worn; 0 for nothing
    Piece bestInBag() const;  // the first of the highest phase
    Piece better() const;     // than what is worn, or none

    // Its place is strengthened, and keeps that when another piece is worn.
    int32_t level() const;
    Ref<GodPowerEquipStrengthenDB> strength(int32_t level) const;
    Ref<GodPowerEquipStrengthenDB> nextMilestone() const;  // which adds to the basic attributes
    bool isGrownEnough() const;                            // to be strengthened further
    bool canStrengthen() const;

    // The piece itself becomes that of the next phase.
    Ref<GodPowerEquipConfigDB> nextPhase() const;  // what it takes; none where there is no way up
    bool canRaise() const;

    // Of one god power, by parts.
    static List<GodPowerPart> all(int32_t system);
};

// Asks the server to put on a piece of the bag.
void wearGodPower(const InterMsg::InterItem& piece);
