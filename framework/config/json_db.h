#pragma once

#include "config/client_config_db.h"

#define TABLE(Key, Row) struct Row;
ALL_TABLES(TABLE)
#undef TABLE

// The configuration tables: for each row class a dictionary, in the order of the asset, and a
// getter that gives none for a missing key. The rows are shared by all who read them.
class JsonDB {
public:
    // Adds the rows of an asset; where a key comes again, the later row takes its place.
    static void Init(const Ref<ClientConfigDB>& date);

    template<class K>
    using PassedKey = std::conditional_t<std::is_same_v<K, Text>, const Text&, K>;

#define TABLE(Key, Row)                                                                            \
    static Map<Key, Ref<Row>> Row##Dict;                                                           \
    static Ref<Row> Get_##Row(PassedKey<Key> key);
    ALL_TABLES(TABLE)
#undef TABLE

    static Map<Text, int32_t> newJsonKeys;  // the numbers of the text grids' columns, by name
    static ClientConfigDBDictSerializableDictionary newJson;
};

// The types through which scripts read the dictionaries.
#define TABLE(Key, Row)                                                                            \
    template<>                                                                                     \
    const Type& engine::typeOf<Map<Key, Ref<Row>>>();
ALL_TABLES(TABLE)
#undef TABLE
