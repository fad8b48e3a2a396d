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

    Ref<pet_equip_evolutionDB> step() const;  // to the next upgrade; none for an unknown piece
    bool isTop() const;
    float share() const;  // of that step

    int32_t mostAttributes() const;  // that training can add
    int64_t asFood() const;
    int32_t feed(int64_t food);  // gives how many attributes that adds
};
