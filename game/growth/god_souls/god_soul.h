#pragma once

#include "core/time/answer_slot.h"

namespace godhoodsystem {
struct posInfo;
}

// Souls are hunted, worn, and devour one another. Each lies at a position of one of four areas.
namespace godSouls {

using Soul = Ref<godhoodsystem::posInfo>;

enum Area { Ground = 1, Bag, Worn, Depot };
// Treasure is only picked up, food only eaten. Remains of souls buy others.
enum Sort { Unknown, Fighter, Treasure, Food, Remains };

constexpr const char* server = "godhoodsystem";
constexpr int32_t window = 76, crystal = 1459;

Sort sortOf(const Soul& soul);
bool isSame(const Soul& soul, const Soul& other);   // the same place
bool isStill(const Soul& soul, const Soul& there);  // nothing else has come there
bool isLocked(const Soul& place);
bool isFilled(const Soul& place);
int32_t
kindOf(const Soul& soul);  // 1 for the first eight places where it can be worn, 2 for others

// Lets the dragged soul and the one below meet: the lesser one is eaten, the dragged one if they
// are equal. A notice tells why nothing happens; the keys are those of the area where they meet.
struct Refusals {
    const char* treasureDragged;
    const char* treasureBelow;
    const char* bothFood;
};
void meet(DeedSlot& deed, const Soul& dragged, const Soul& below, const Refusals& refusals);

void send(int32_t request, std::initializer_list<int32_t> numbers = {});
// What moves souls waits for the answer to the last such deed; false while that is awaited.
bool act(DeedSlot& deed, int32_t request, std::initializer_list<int32_t> numbers = {});

}
