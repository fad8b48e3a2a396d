#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterItem;
}
struct pet_equip_evolutionDB;

// How far a piece of pets' equipment is trained, and what becomes of it when it is fed.
struct PieceTraining {
    int32_t type = 0, upgrades = 0;
    int64_t experience = 0;  // since the last upgrade

    static PieceTraining of(const InterMsg::InterItem& piece);

    // The row of the next upgrade; none for an unknown piece.
    Ref<pet_equip_evolutionDB> step() const;
    bool isTop() const;
    float share() const;  // how much of the next upgrade is done, from 0 to 1

    int32_t mostAttributes() const;  // how many attributes training can add
    int64_t asFood() const;
    int32_t feed(int64_t food);  // returns how many attributes the food adds
};
