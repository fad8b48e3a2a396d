#pragma once

#include "ui/kit/attribute_lines.h"

namespace MarriageRing {
struct S_C_Ring_Panel;
struct sRingSoul;
}

// One attribute of a marriage ring, and where it comes from.
struct RingAttribute {
    AttributeLine own;  // of its kind and level, with the gain of the next level
    int64_t love = 0;   // of the couple
    int64_t souls = 0;  // that it was fed
};

// None for a ring that the table doesn't know.
List<RingAttribute> ringAttributes(const MarriageRing::S_C_Ring_Panel& ring);
int64_t fightPowerOf(const List<RingAttribute>& attributes);

int64_t attributeOfItem(int32_t typeId, int32_t code);  // of the four basic ones; else 0

// None where the ring isn't known, or has no such soul.
Ref<MarriageRing::sRingSoul> soulOf(const Ref<MarriageRing::S_C_Ring_Panel>& ring, int32_t soul);
bool canFeed(const Ref<MarriageRing::sRingSoul>& soul);  // it takes one more, and the bag holds one
