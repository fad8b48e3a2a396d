#pragma once

#include "engine/names.h"

namespace SlaveMine {
struct awardInfo;
}
struct pet_baseDB;

// What all pages of the mines share.
namespace slaveMine {

inline constexpr int32_t window = 80;

enum State { Gathering = 1, Digging, Finished };

// What the server tells about the mines. Most of it answers a request, but MineIsFull and
// NothingToCollect are news for the main screen.
enum Flag {
    ListChanged,
    HasJoined,
    MineIsFull,
    NothingToCollect,
    MayOpen,
    MineIsGone,
    NoPetIsFree
};
constexpr bool isNews(int32_t flag)
{
    return flag == MineIsFull || flag == NothingToCollect;
}

void send(int32_t request, const Text& what = {});

// 25000 is "2万" in units, and "2.5万" in tenths.
Text inUnits(int64_t count);
Text inTenths(int64_t count);

struct Yield {
    int32_t item = 0, count = 0;
};
// Returns 0 if the award has no such pair.
Yield yieldOf(const Ref<SlaveMine::awardInfo>& award, int32_t pair = 0);
Yield yieldOf(const Text& column);  // of a column such as "19011;500"

Ref<pet_baseDB> petOf(int32_t egg);  // mines name a pet by its egg; none if it is unknown

}
