/*
 * Decodes the protobuf table asset into the lists of a ClientConfigDB and lets scripts append
 * further rows. read() walks the asset's fields: a low field number selects an element of tables,
 * whose member pointer gives the list and whose name leads rowOf() to the message type by which
 * protocol::Reader fills a new row. Two further fields hold the text grids, which are nested
 * dictionaries. AddToList() finds its table by name instead, and checks the class of the row
 * before it joins the same lists.
 */
#include "config/client_config_db.h"

#include "core/diagnostics/log.h"
#include "protocol/reader.h"

#include <fmt/format.h>
#include <protozero/pbf_reader.hpp>

#include <unordered_map>

using protocol::MessageType;
using protozero::data_view;
using protozero::pbf_reader;
using protozero::pbf_wire_type;

namespace {

// The key of a table is either an int32_t or a Text, so pairs holds one of two kinds of member
// pointer, and std::visit picks the code that fits.
struct Table {
    const char* name;
    std::variant<PairList<int32_t> ClientConfigDB::*, PairList<Text> ClientConfigDB::*> pairs;
};

// The tables in the order of their field numbers in the asset, which begin with 1.
constexpr Table tables[] = {
#define TABLE(Key, Row) {#Row, &ClientConfigDB::Row##PairList},
    ALL_TABLES(TABLE)
#undef TABLE
};

// The argument must be an element of tables itself and not a copy, as its distance from the start
// of the array is the index into rows.
const MessageType& rowOf(const Table& table)
{
    // Built once, at the first call. at() throws if no message type bears a table's name, so each
    // row class in ALL_TABLES needs one.
    static const std::vector<const MessageType*> rows = [] {
        std::unordered_map<std::string_view, const MessageType*> types;
        for (const protocol::MessageFile* file : protocol::tablesFiles())
            for (const MessageType* type : *file)
                types.emplace(type->name, type);
        std::vector<const MessageType*> result;
        for (const Table& table : tables)
            result.push_back(types.at(table.name));
        return result;
    }();
    return *rows[size_t(&table - tables)];
}

// Checks that a value has the expected form, because the library doesn't.
pbf_reader& expect(pbf_reader& field, pbf_wire_type form)
{
    if (field.wire_type() != form)
        throw Fault("a value has an unknown form");
    return field;
}

Text readText(pbf_reader& field)
{
    return expect(field, pbf_wire_type::length_delimited).get_string();
}

pbf_reader readMessage(pbf_reader& field)
{
    return expect(field, pbf_wire_type::length_delimited).get_message();
}

template<class Key>
Key readKey(pbf_reader& entry)
{
    if constexpr (std::is_same_v<Key, Text>)
        return readText(entry);
    else
        return expect(entry, pbf_wire_type::varint).get_int32();
}

// Reads an entry of a dictionary or a table, whose key is field 1 and whose value is field 2.
// Returns the key.
template<class Key, class ReadValue>
Key readEntry(pbf_reader entry, ReadValue readValue)
{
    // An entry without field 1 keeps this default, 0 or an empty text. Key and value may come in
    // either order.
    Key key{};
    while (entry.next())
        switch (entry.tag()) {
        case 1: key = readKey<Key>(entry); break;
        case 2: readValue(entry); break;
        default: entry.skip();
        }
    return key;
}

template<class Key>
TablePair<Key> readPair(pbf_reader entry, const MessageType& type)
{
    // Created before the entry is read, so an entry without a value still gives a row, unfilled,
    // rather than none.
    const Ref<Object> row = type.create();
    Key key = readEntry<Key>(entry, [&](pbf_reader& value) {
        const data_view bytes = expect(value, pbf_wire_type::length_delimited).get_view();
        protocol::Reader({reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size()})
            .read(row.get(), type);
    });
    return {std::move(key), row};
}

template<class Key, class Item, class ReadItem>
void readDictionary(pbf_reader dictionary, const Map<Key, Item>& result, ReadItem readItem)
{
    while (dictionary.next(1)) {
        Item item;
        Key key = readEntry<Key>(readMessage(dictionary),
                                 [&](pbf_reader& value) { readItem(value, item); });
        result.set(std::move(key), std::move(item));
    }
}

// Unpacks three levels of dictionaries: the table, the row, and the cell's text by its column
// number.
void readGrids(pbf_reader grids, const ClientConfigDBDictSerializableDictionary& result)
{
    readDictionary(grids, result, [](pbf_reader& grid, auto& rows) {
        readDictionary(readMessage(grid), rows, [](pbf_reader& row, auto& cells) {
            readDictionary(readMessage(row), cells,
                           [](pbf_reader& cell, Text& text) { text = readText(cell); });
        });
    });
}

}

void ClientConfigDB::read(const Bytes& content)
{
    std::string_view part = "the table asset";
    try {
        pbf_reader asset(reinterpret_cast<const char*>(content.data()), content.size());
        while (asset.next()) {
            // Field 5, say, is tables[4]. protozero throws on field number 0, so the subtraction
            // can't wrap. The number of tables must stay below 1000, or the grids' fields would be
            // taken for tables.
            if (asset.tag() <= std::size(tables)) {
                const Table& table = tables[asset.tag() - 1];
                part = table.name;
                std::visit(
                    [&]<class Key>(PairList<Key> ClientConfigDB::* pairs) {
                        (this->*pairs).add(readPair<Key>(readMessage(asset), rowOf(table)));
                    },
                    table.pairs);
            } else if (asset.tag() == 1000) {
                part = "newJsonKeysList";
                newJsonKeysList.add(readText(asset));
            } else if (asset.tag() == 1001) {
                part = "newJson";
                readGrids(readMessage(asset), newJson);
            } else
                asset.skip();
        }
    } catch (const std::exception& problem) {
        // Rows that were added before the fault stay in their lists.
        throw Fault(fmt::format("{} is damaged: {}", part, problem.what()));
    }
}

// Returns the pair of a key and its row. Scripts give it as a table with "Key" and "Value".
template<class Key>
static TablePair<Key> pairOf(const Value& param)
{
    if (!param.is<ValueMap>())
        return param.exact<TablePair<Key>>();
    const auto pair = param.exact<ValueMap>();
    return {pair.get("Key").to<Key>(), pair.get("Value").to<Ref<Object>>()};
}

void ClientConfigDB::AddToList(const Text& name, const Value& param)
{
    const Table* const table = std::ranges::find_if(
        tables, [&](const Table& table) { return name == Text(table.name) + "Pair"; });
    if (table == std::end(tables))
        return LoggerHelper::Error("找不到对应的类: " + name);
    std::visit(
        [&]<class Key>(PairList<Key> ClientConfigDB::* pairs) {
            auto pair = pairOf<Key>(param);
            // Asks for exactly the row class, so an object of a derived class is refused too.
            // JsonDB later casts the rows without a check and depends on this. A pair without a
            // row passes.
            if (pair.Value && typeid(*pair.Value) != rowOf(*table).info)
                throw KindFault("this is no " + name);
            (this->*pairs).add(std::move(pair));
        },
        table->pairs);
}
