#include "config/client_config_db.h"

#include "core/log.h"
#include "protocol/reader.h"

#include <fmt/format.h>
#include <protozero/pbf_reader.hpp>

#include <unordered_map>

using protocol::MessageType;
using protozero::data_view;
using protozero::pbf_reader;

namespace {

struct Table {
    const char* name;
    std::variant<PairList<int32_t> ClientConfigDB::*, PairList<Text> ClientConfigDB::*> pairs;
};

// In the order of their numbers in the asset, which begin with 1.
constexpr Table tables[] = {
#define TABLE(Key, Row) {#Row, &ClientConfigDB::Row##PairList},
    ALL_TABLES(TABLE)
#undef TABLE
};

const MessageType& rowOf(const Table& table)
{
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

template<class Key>
Key readKey(pbf_reader& entry)
{
    if constexpr (std::is_same_v<Key, Text>)
        return entry.get_string();
    else
        return entry.get_int32();
}

template<class Key>
TablePair<Key> readPair(pbf_reader entry, const MessageType& type)
{
    TablePair<Key> pair{{}, type.create()};
    while (entry.next())
        switch (entry.tag()) {
        case 1: pair.Key = readKey<Key>(entry); break;
        case 2: {
            const data_view row = entry.get_view();
            protocol::Reader({reinterpret_cast<const uint8_t*>(row.data()), row.size()})
                .read(pair.Value.get(), type);
            break;
        }
        default: entry.skip();
        }
    return pair;
}

// The entries of a dictionary lie in field 1; those of its values do so in their turn.
template<class Key, class Item, class ReadItem>
void readEntries(pbf_reader dictionary, const Map<Key, Item>& result, ReadItem readItem)
{
    while (dictionary.next(1)) {
        Key key{};
        Item item;
        for (pbf_reader entry = dictionary.get_message(); entry.next();)
            switch (entry.tag()) {
            case 1: key = readKey<Key>(entry); break;
            case 2: readItem(entry, item); break;
            default: entry.skip();
            }
        result.set(std::move(key), std::move(item));
    }
}

void readGrids(pbf_reader grids, const ClientConfigDBDictSerializableDictionary& result)
{
    readEntries(grids, result, [](pbf_reader& grid, ItemDBDictSerializableDictionary& rows) {
        readEntries(grid.get_message(), rows, [](pbf_reader& row, auto& cells) {
            readEntries(row.get_message(), cells,
                        [](pbf_reader& cell, Text& text) { text = cell.get_string(); });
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
            const size_t number = asset.tag();
            if (number <= std::size(tables)) {
                const Table& table = tables[number - 1];
                part = table.name;
                std::visit(
                    [&]<class Key>(PairList<Key> ClientConfigDB::* pairs) {
                        (this->*pairs).add(readPair<Key>(asset.get_message(), rowOf(table)));
                    },
                    table.pairs);
            } else if (number == std::size(tables) + 1) {
                part = "newJsonKeysList";
                newJsonKeysList.add(asset.get_string());
            } else if (number == std::size(tables) + 2) {
                part = "newJson";
                readGrids(asset.get_message(), newJson);
            } else
                asset.skip();
        }
    } catch (const std::exception& problem) {
        throw Fault(fmt::format("{} is damaged: {}", part, problem.what()));
    }
}

void ClientConfigDB::AddToList(const Text& name, const Value& param)
{
    const Table* const table = std::ranges::find_if(
        tables, [&](const Table& table) { return name == Text(table.name) + "Pair"; });
    if (table == std::end(tables))
        return LoggerHelper::Error("找不到对应的类: " + name);
    std::visit(
        [&]<class Key>(PairList<Key> ClientConfigDB::* pairs) {
            auto pair = param.exact<TablePair<Key>>();
            if (pair.Value && typeid(*pair.Value) != rowOf(*table).info)
                throw KindFault("this is no " + name);
            (this->*pairs).add(std::move(pair));
        },
        table->pairs);
}
