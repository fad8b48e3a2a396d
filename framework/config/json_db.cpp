#include "config/json_db.h"

#include "core/diagnostics/log.h"

#include <fmt/format.h>

namespace {

// In memory a Ref looks the same whatever its class, and so does a dictionary of them. All
// dictionaries are treated here as if their rows were plain Objects, so that they share their code.
template<class Key>
using Rows = Map<Key, Ref<Object>>;

template<class Key, class Row>
const Rows<Key>& rowsOf(const Map<Key, Ref<Row>>& table)
{
    return reinterpret_cast<const Rows<Key>&>(table);
}

template<class Key>
void fill(const Rows<Key>& table, const PairList<Key>& pairs)
{
    for (const TablePair<Key>& pair : pairs.view())
        table.set(pair.Key, pair.Value);
}

// Returns none, with a debug line, for a missing key.
template<class Key>
const Ref<Object>& find(const Rows<Key>& table, const Key& key, const char* name)
{
    static const Ref<Object> none;
    if (const Ref<Object>* row = table.find(key))
        return *row;
    LoggerHelper::Debug(fmt::format("{}表没有key: {}", name, key));
    return none;
}

}

Map<Text, int32_t> JsonDB::newJsonKeys;
ClientConfigDBDictSerializableDictionary JsonDB::newJson;

#define TABLE(Key, Row)                                                                            \
    Map<Key, Ref<Row>> JsonDB::Row##Dict;                                                          \
    Ref<Row> JsonDB::Get_##Row(PassedKey<Key> key)                                                 \
    {                                                                                              \
        return reinterpret_cast<const Ref<Row>&>(find<Key>(rowsOf(Row##Dict), key, #Row));         \
    }
ALL_TABLES(TABLE)
#undef TABLE

void JsonDB::Init(const Ref<ClientConfigDB>& date)
{
    const ClientConfigDB& asset = *date;
#define TABLE(Key, Row) fill(rowsOf(Row##Dict), asset.Row##PairList);
    ALL_TABLES(TABLE)
#undef TABLE
    for (int number = 0; number < asset.newJsonKeysList.size(); ++number)
        newJsonKeys.set(asset.newJsonKeysList[number], number);
    newJson = asset.newJson;
}
