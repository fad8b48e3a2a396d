#pragma once

#include "ui/kit/attribute_lines.h"

namespace MarriageRing {
struct S_C_Ring_Panel;
struct sRingSoul;
}

// One attribute of a marriage ring, and where it comes from.
struct RingAttribute {
    AttributeLine own;  // from the ring's kind and level, with the gain of the next level
    int64_t love = 0;   // what the couple's love adds
    int64_t souls = 0;  // what the souls add that the ring was fed
};

// Returns an empty list for a ring that the table doesn't know.
List<RingAttribute> ringAttributes(const MarriageRing::S_C_Ring_Panel& ring);
int64_t fightPowerOf(const List<RingAttribute>& attributes);

// Returns what the item adds to one of the four basic attributes, or 0 for other codes.
int64_t attributeOfItem(int32_t typeId, int32_t code);

// Returns none if the ring isn't known yet, or has no such soul.
Ref<MarriageRing::sRingSoul> soulOf(const Ref<MarriageRing::S_C_Ring_Panel>& ring, int32_t soul);
// Returns whether the soul takes one more item and the bag holds one.
bool canFeed(const Ref<MarriageRing::sRingSoul>& soul);
