/*
 * Looks up a table row by a number in the record and returns one field of it, or 0 or an empty
 * text if there is no row.
 */
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "tables/achieve_amuletDB.h"
#include "tables/npcdefDB.h"

// The methods of the world's records that read tables.
namespace InterMsg {

int32_t InterGhost::GetTalismanItemID() const
{
    const Ref<achieve_amuletDB> row = JsonDB::Get_achieve_amuletDB(mTalismanLevel);
    return row ? row->_itemID : 0;
}

Text InterMapMiniNpc::DDNpcName() const
{
    if (const Ref<npcdefDB> row = JsonDB::Get_npcdefDB(mNpcDefId))
        return row->_t_name;
    // The getter has already logged the missing key; this adds the name from the record.
    LoggerHelper::Debug("npc配置表不包含:mNpcName" + mNpcName);
    return {};
}

}
