/*
 * Checks that a map NPC and a player look up their display name and talisman item in the JsonDB
 * tables at the time of the call. The same two objects are asked before and after the rows exist,
 * so a result kept from the first call would be noticed.
 */
#include "config/json_db.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "tables/achieve_amuletDB.h"
#include "tables/npcdefDB.h"

#include <gtest/gtest.h>

namespace {

TEST(WorldRecords, ReadTheirTables)
{
    const auto npc = make<InterMsg::InterMapMiniNpc>();
    npc->mNpcName = "smith_1";
    npc->mNpcDefId = 7;
    const auto player = make<InterMsg::InterGhost>();
    player->mTalismanLevel = 3;
    // Without a row the answers are an empty text and 0; the NPC's own mNpcName is not used
    // instead.
    EXPECT_EQ(npc->DDNpcName(), "");
    EXPECT_EQ(player->GetTalismanItemID(), 0);

    JsonDB::npcdefDBDict = {{7, make<npcdefDB>()}};
    JsonDB::npcdefDBDict[7]->_t_name = "The smith";
    JsonDB::achieve_amuletDBDict = {{3, make<achieve_amuletDB>()}};
    JsonDB::achieve_amuletDBDict[3]->_itemID = 140003;
    EXPECT_EQ(npc->DDNpcName(), "The smith");
    EXPECT_EQ(player->GetTalismanItemID(), 140003);
    JsonDB::npcdefDBDict.clear();
    JsonDB::achieve_amuletDBDict.clear();
}

}
