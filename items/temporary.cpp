/*
 * Works out anew at each call how many slots bag and depot have: the slot counts of all table rows
 * plus the main character's basic size.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/bag_slotDB.h"
#include "tables/depot_slotDB.h"
namespace InterMsg {
template<class Rows> static int32_t countSlots(const Rows& rows) { int32_t n = 0; for (const auto& row : rows) n += row.value->_slotcount; return n; }
// With 30 slots from the table and a basic size of 50, positions 0 to 79 pass.
bool InterItemDef::IsPosInBag(int32_t pos) { return pos >= 0 && pos < BagSize(); }
int32_t InterItemDef::BagSize() { return countSlots(JsonDB::bag_slotDBDict) + Global::mInterClient->mMainCharacter->mBagBasicSize; }
int32_t InterItemDef::DepotSize() { return countSlots(JsonDB::depot_slotDBDict) + Global::mInterClient->mMainCharacter->mDepotBasicSize; }
}
