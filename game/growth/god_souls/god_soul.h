#pragma once

#include "core/time/answer_slot.h"

namespace godhoodsystem {
struct posInfo;
}

// Souls are hunted and worn, and devour one another. Each lies at a position of one of four areas.
namespace godSouls {

using Soul = Ref<godhoodsystem::posInfo>;

enum Area { Ground = 1, Bag, Worn, Depot };
// Fighters are worn. Treasure can only be picked up, food can only be eaten. The remains of souls
// buy other souls.
enum Sort { Unknown, Fighter, Treasure, Food, Remains };

constexpr const char* server = "godhoodsystem";
constexpr int32_t window = 76, crystal = 1459;

Sort sortOf(const Soul& soul);
bool isSame(const Soul& soul, const Soul& other);   // they lie in the same place
bool isStill(const Soul& soul, const Soul& there);  // `soul` still lies there
bool isLocked(const Soul& place);
bool isFilled(const Soul& place);
// Souls of kind 1 are worn in the first eight places, those of kind 2 in the places after them.
int32_t kindOf(const Soul& soul);

// Lets the dragged soul meet the one below it. The lesser soul is eaten; if they are equal, the
// dragged one. If neither can be eaten, a notice says why. Each area has keys of its own for the
// notices.
struct Refusals {
    const char* treasureDragged;
    const char* treasureBelow;
    const char* bothFood;
};
void meet(DeedSlot& deed, const Soul& dragged, const Soul& below, const Refusals& refusals);

void send(int32_t request, std::initializer_list<int32_t> numbers = {});
// Sends a request that moves souls. Returns false while the answer to the last one is awaited.
bool act(DeedSlot& deed, int32_t request, std::initializer_list<int32_t> numbers = {});

}
