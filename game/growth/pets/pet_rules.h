#pragma once

#include "engine/names.h"

namespace LogicLibrary {
struct PetData;
}
struct pet_baseDB;

// What the pages of pets ask of their tables.
namespace petRules {

// The way of a pet to its next level, or to its next star.
struct Step {
    int32_t points = 0, needed = 0;
    int32_t item = 0, count = 0;  // the price: of some points, or of the break-through
    bool isBreakDue = false;      // it has all points, and only a break-through leads on
    bool isTop = false;

    float share() const;
    bool canPay(int32_t times = 1) const;
};

// None where the table has no row.
std::optional<Step> levelStep(const LogicLibrary::PetData& pet);
std::optional<Step> starStep(const LogicLibrary::PetData& pet);

// Whether it is worth a look: points for a level are many small gifts.
bool canLevel(const LogicLibrary::PetData& pet);
bool canWinStar(const LogicLibrary::PetData& pet);

bool isHeld(int32_t type, int32_t count);  // in the bag, or in the purse
bool hasEggs(const pet_baseDB& pet);
bool canHatch(const LogicLibrary::PetData& pet);
bool hasRedPoint(const Ref<LogicLibrary::PetData>& pet);  // something can be done with it

}
