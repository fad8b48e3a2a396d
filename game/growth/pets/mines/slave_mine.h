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

// What became of a deed; two of them are news for the main screen.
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

// 25000 is "2万", or "2.5万".
Text inUnits(int64_t count);
Text inTenths(int64_t count);

struct Yield {
    int32_t item = 0, count = 0;
};
Yield yieldOf(const Ref<SlaveMine::awardInfo>& award, int32_t pair = 0);  // 0 where it has none
Yield yieldOf(const Text& column);                                        // "19011;500"

Ref<pet_baseDB> petOf(int32_t egg);  // mines name pets by their eggs; or none

}
