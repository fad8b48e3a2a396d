#pragma once

#include "engine/names.h"

namespace LogicLibrary {
struct PetData;
}
struct pet_baseDB;

// The rules of pets that several of their pages need.
namespace petRules {

// What a pet needs for its next level or its next star.
struct Step {
    int32_t points = 0, needed = 0;
    int32_t item = 0, count = 0;  // the price of a few points, or of the break-through
    bool isBreakDue = false;      // the pet has all points and needs a break-through
    bool isTop = false;

    float share() const;
    bool canPay(int32_t times = 1) const;
};

// Both return none if the table has no row.
std::optional<Step> levelStep(const LogicLibrary::PetData& pet);
std::optional<Step> starStep(const LogicLibrary::PetData& pet);

// Whether the pet can gain enough for a red point. One gift brings few points towards a level, so
// the player must have many.
bool canLevel(const LogicLibrary::PetData& pet);
bool canWinStar(const LogicLibrary::PetData& pet);

bool isHeld(int32_t type, int32_t count);  // whether the player has as much of this item or money
bool hasEggs(const pet_baseDB& pet);
bool canHatch(const LogicLibrary::PetData& pet);
// Whether there is something to do for the pet.
bool hasRedPoint(const Ref<LogicLibrary::PetData>& pet);

}
