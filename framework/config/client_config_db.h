#pragma once

#include "core/helpers/small_records.h"
#include "engine/assets/resource.h"
#include "tables/all_tables.h"

using ClientConfigDBDictSerializableDictionary = Map<Text, ItemDBDictSerializableDictionary>;
using ClientConfigDictSerializableDictionary = Map<Text, ItemDictSerializableDictionary>;

// A row of a table and its key.
template<class K>
struct TablePair {
    K Key{};
    Ref<Object> Value;
};
template<class K>
using PairList = List<TablePair<K>>;

// The asset that holds every configuration table, as schema/client_config.proto declares it.
class ClientConfigDB : public DataAsset {
public:
    void read(const Bytes& content) override;

    // Appends a TablePair to a table; the name is that of the row's class with "Pair" appended.
    void AddToList(const Text& name, const Value& param);

#define TABLE(Key, Row) PairList<Key> Row##PairList;
    ALL_TABLES(TABLE)
#undef TABLE

    // The text grids, which are tables of plain texts: the cells by table, row and number of the
    // column. In the asset they are fields 1000 and 1001, and all other tables are numbered from 1.
    List<Text> newJsonKeysList;  // names of the columns, by their numbers
    ClientConfigDBDictSerializableDictionary newJson;
};

// The text grids with the names of their columns in the place of the numbers.
struct ClientConfigData : Object {
    ClientConfigDictSerializableDictionary data = nullptr;
};
