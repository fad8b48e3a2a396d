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
    int32_t position() const;  // where its piece is worn
    Piece worn() const;
    int32_t phase() const;    // of the worn piece; 0 if there is none
    Piece bestInBag() const;  // the first piece of the highest phase
    Piece better() const;     // the best one in the bag, if it is better than the worn one

    // Strengthening belongs to the part, so it stays when another piece is worn.
    int32_t level() const;
    Ref<GodPowerEquipStrengthenDB> strength(int32_t level) const;
    // Returns the next level that adds to the basic attributes.
    Ref<GodPowerEquipStrengthenDB> nextMilestone() const;
    bool isGrownEnough() const;  // the piece's phase allows the next level
    bool canStrengthen() const;

    // Raising turns the worn piece into the one of the next phase. nextPhase() says what that
    // takes, and returns none if the piece can't be raised.
    Ref<GodPowerEquipConfigDB> nextPhase() const;
    bool canRaise() const;

    // Returns the ten parts of a god power, in their order.
    static List<GodPowerPart> all(int32_t system);
};

// Asks the server to put on a piece of the bag.
void wearGodPower(const InterMsg::InterItem& piece);
