#pragma once

#include "engine/names.h"
#include "tables/DBVector2.h"

namespace InterMsg {
struct InterItem;
}
struct itemdefDB;
struct player_sys_eqp_strengthenDB;
struct player_sys_eqp_suitDB;

// The rules for the six pieces that each growth system wears. A piece of sub type 3602 is worn at
// the position -3602.
namespace growthEquipment {

using Item = Ref<InterMsg::InterItem>;

struct System {
    int32_t id;
    const char* titleKey;
    const List<int32_t>* positions;
    bool (*isInBag)(int32_t position);
    bool (*isPiece)(int32_t typeId);
    int32_t firstRedPoint;  // the first of three red points, one for each tab, or 0 for none
    int32_t source;         // its index in the setting that tells where pieces can be got
};
const System& system(int32_t id);  // for an unknown id, a system of id 0 that has nothing
int32_t levelOf(int32_t systemId);
int32_t levelForPiece(int32_t typeId);  // the highest level among the systems that wear the type

Item bestFor(int32_t position, int32_t level);  // the best piece in the systems' bags, or none

// Strengthening.
Ref<player_sys_eqp_strengthenDB> levelRow(const Item& piece, int32_t level);
bool isAtTop(const Item& piece);
int64_t experienceOf(const Item& food);
// Returns the level that is reached, but at least the next one.
int32_t levelReached(const Item& piece, int64_t experience);

// Suits.
enum Grade { Plain, Xianpin, Shenpin };
inline constexpr int32_t xianpinPhase = 3, shenpinPhase = 5;
Ref<player_sys_eqp_suitDB> suitRow(const Item& piece);
bool isSet(const Text& column);
// Returns what is still to pay for a grade, without what the piece's present grade has cost.
List<DBVector2> forgingCost(const Item& piece, Grade grade);
bool canForge(const Item& piece, Grade grade);
int32_t wornOfSuit(int32_t systemId, int32_t grade, int32_t phase);
int32_t fullSuit(const player_sys_eqp_suitDB& suit);

}
