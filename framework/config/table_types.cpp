/*
 * Gives scripts read access to the dictionaries of JsonDB. The macro at the end defines a typeOf()
 * for each table, which returns its tableType. That one differs per row class, but its map points
 * to readRows, which exists just once per key type, because rowsIn() views the rows as plain
 * Objects. Attempts to set something end in refuseChange().
 */
#include "config/json_db.h"

// All dictionaries share the code through which scripts read them, because there are hundreds.
namespace {

template<class Key>
using Rows = Map<Key, Ref<Object>>;

// The pointer must lead to a map with this very Key; only the row class may differ, as the cast
// checks nothing.
template<class Key>
const Rows<Key>& rowsIn(const void* table)
{
    return *static_cast<const Rows<Key>*>(table);
}

// Holds the rows as plain Objects but carries the table's own type beside them, so that type()
// still names the real row class.
template<class Key>
struct BoxedRows final : AnyBoxed {
    Rows<Key> rows;
    const Type& tableType;

    BoxedRows(Rows<Key> rows, const Type& type) : rows(std::move(rows)), tableType(type) {}
    const Type& type() const override { return tableType; }
    void* address() override { return &rows; }
};

[[noreturn]] void refuseChange()
{
    throw Fault("the tables can't be changed");
}

// The functions are matched to the members of MapType by position, so their order must follow its
// declaration.
template<class Key>
constexpr MapType readRows = {
    [](const void* table) { return rowsIn<Key>(table).size(); },
    [](const void* table, const Value& key) { return rowsIn<Key>(table).has(key.to<Key>()); },
    [](const void* table, const Value& key) -> Value {
        return rowsIn<Key>(table).get(key.to<Key>());
    },
    [](const void*, const Value&, const Value&) { refuseChange(); },
    [](const void*, const Value&) -> bool { refuseChange(); },
    [](const void* table) {
        ValueList keys;
        for (const auto& entry : rowsIn<Key>(table))
            keys.add(entry.key);
        return keys;
    },
};

template<class Key, class Row>
constexpr Type tableType = {.info = typeid(Map<Key, Ref<Row>>),
                            .get = [](const void* table) -> Value {
                                return make<BoxedRows<Key>>(rowsIn<Key>(table),
                                                            tableType<Key, Row>);
                            },
                            .set = [](void*, const Value&) { refuseChange(); },
                            .copy = nullptr,
                            .clear = nullptr,
                            .map = &readRows<Key>};

}

#define TABLE(Key, Row)                                                                            \
    template<>                                                                                     \
    const Type& engine::typeOf<Map<Key, Ref<Row>>>()                                               \
    {                                                                                              \
        return tableType<Key, Row>;                                                                \
    }
ALL_TABLES(TABLE)
#undef TABLE
