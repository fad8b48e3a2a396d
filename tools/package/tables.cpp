/*
 * Turns a folder of YAML files into one protobuf asset held in memory. The files are grouped by
 * table name, and each key of a table becomes one entry whose columns are encoded after the
 * MessageType of its row. Source reads a file, expands ranges of keys and reports faults by
 * position; RowWriter asks it for texts and numbers, so both depend on the place in the range that
 * Source keeps while a range is expanded. Grids collect in a buffer of their own, which goes into
 * the asset after the tables. Nested writers close when their scope ends, so the scopes here
 * decide what the bytes contain.
 */
#include "tools/package/tables.h"

#include "engine/base/fault.h"
#include "protocol/message_type.h"
#include "tables/all_tables.h"

#include <fmt/format.h>
#include <protozero/pbf_writer.hpp>
#include <yaml-cpp/yaml.h>

#include <charconv>
#include <cmath>
#include <map>
#include <regex>
#include <set>

using engine::Fault;
using engine::Text;
using protocol::Field;
using protocol::Kind;
using protocol::MessageType;
using protocol::Shape;
using protozero::pbf_writer;
namespace fs = std::filesystem;

namespace {

struct Table {
    uint32_t number;  // in the asset
    bool hasTextKeys;
};

const std::map<Text, Table>& tables()
{
    // Built at the first call and kept from then on.
    static const std::map<Text, Table> all = [] {
        std::map<Text, Table> result;
// Numbers count from 1 in the order of ALL_TABLES: the first row class gets 1, the second 2. A
// table put in the middle shifts the numbers of those after it, and with them the format of the
// asset.
#define TABLE(Key, Row)                                                                            \
    result.emplace(#Row, Table{uint32_t(result.size() + 1), std::is_same_v<Key, Text>});
        ALL_TABLES(TABLE)
#undef TABLE
        return result;
    }();
    return all;
}

// The first type with this name wins. The reference points into the protocol's own descriptions,
// so nothing is copied here.
const MessageType& rowType(const Text& table)
{
    for (const protocol::MessageFile* file : protocol::tablesFiles())
        for (const MessageType* type : *file)
            if (type->name == table)
                return *type;
    throw Fault(table + " has no rows");
}

// In a range of rows, "200+40" is 200 in the first and 40 more in each that follows.
Text grown(const Text& said, int32_t place)
{
    // A sign isn't part of the match. "-5+2" in place 1 becomes "-7", since the minus is copied
    // and 5 grows to 7.
    static const std::regex growing(R"((\d+)\+(\d+))");
    Text result;
    auto rest = said.begin();
    for (std::smatch found; std::regex_search(rest, said.end(), found, growing);
         rest = found[0].second) {
        // What lies between two matches is copied as it is. "a200+40b" in place 2 becomes "a280b":
        // "a", then 200 + 2 * 40, then the tail.
        result.append(rest, found[0].first);
        result += std::to_string(std::stoll(found[1]) + place * std::stoll(found[2]));
    }
    return result.append(rest, said.end());
}

// One text file with the rows of a table.
class Source {
public:
    explicit Source(const fs::path& path) : path_(path)
    {
        try {
            rows_ = YAML::LoadFile(path);
        } catch (const YAML::Exception& problem) {
            fail(problem.mark, problem.msg);
        }
        // An empty file loads as null and counts as a table without rows.
        if (!rows_.IsNull() && !rows_.IsMap())
            fail(rows_, "a table lists its rows by their keys");
    }

    const YAML::Node& rows() const { return rows_; }

    // Calls it with each name and its value. No name may come twice.
    template<class Function>
    void forEach(const YAML::Node& map, Function function) const
    {
        // The parser hands on a key that is written twice, so doubles have to be found here.
        std::set<Text> names;
        for (const std::pair<YAML::Node, YAML::Node>& entry : map) {
            if (!names.insert(text(entry.first)).second)
                fail(entry.first, entry.first.Scalar() + " is there already");
            function(entry.first, entry.second);
        }
    }

    // Calls it with each key that the entry stands for: one, all numbers of "first..last", or every
    // hundredth of them for "first..last+100".
    template<class Function>
    void forKeys(const YAML::Node& entry, bool areTexts, Function function)
    {
        // Text keys are never ranges, so ".." in them is plain text.
        const size_t dots = areTexts ? Text::npos : entry.Scalar().find("..");
        if (dots == Text::npos)
            return function(areTexts ? text(entry) : std::to_string(number<int32_t>(entry)));
        // "100..300+100" splits into first 100, last 300 and step 100, and gives the keys 100, 200
        // and 300 in places 0, 1 and 2.
        const Text rest = entry.Scalar().substr(dots + 2);
        const size_t plus = rest.find('+');
        // In 64 bits, so that the sum in the loop can pass a last key of 2147483647 and end it.
        const auto first = number<int64_t>(YAML::Node(entry.Scalar().substr(0, dots)));
        const auto last = number<int32_t>(YAML::Node(rest.substr(0, plus)));
        const auto step =
            plus == Text::npos ? 1 : number<int32_t>(YAML::Node(rest.substr(plus + 1)));
        // A step of 0 would repeat the first key without end.
        if (step < 1)
            fail(entry, "its keys don't grow");
        // While place_ is set, text() and number() grow what they read, so the function must read
        // its row during the call. If last is below first, there are no keys.
        for (place_ = 0; first + *place_ * step <= last; ++*place_)
            function(std::to_string(first + *place_ * step));
        // Otherwise the rows after the range would grow too.
        place_.reset();
    }

    Text text(const YAML::Node& value) const
    {
        // Null is an empty text, but no number: number() finds no digits in it and fails.
        if (value.IsNull())
            return {};
        if (!value.IsScalar())
            fail(value, "this is no text");
        return place_ ? grown(value.Scalar(), *place_) : value.Scalar();
    }
    // In decimal only: the library would take 010 for 8.
    template<class T>
    T number(const YAML::Node& value) const
    {
        // A list or map becomes an empty text here, which from_chars refuses, so it gets the same
        // message as a wrong number.
        const Text digits = value.IsScalar() ? text(value) : Text();
        const char* const end = digits.data() + digits.size();
        T result{};
        const auto [stop, error] = std::from_chars(digits.data(), end, result);
        // Digits must reach to the end: "12a" fails, and so does "200+40" outside a range. The
        // last check is for "inf" and "nan", which from_chars takes as floating-point numbers.
        if (error != std::errc() || stop != end || !std::isfinite(result))
            fail(value, std::is_floating_point_v<T> ? "this is no number"
                                                    : "this is no whole number that fits");
        return result;
    }

    [[noreturn]] void fail(const YAML::Node& node, const Text& problem) const
    {
        fail(node.Mark(), problem);
    }

private:
    [[noreturn]] void fail(const YAML::Mark& mark, const Text& problem) const
    {
        // The parser counts lines and columns from 0, editors from 1.
        throw Fault(
            fmt::format("{}:{}:{}: {}", path_.string(), mark.line + 1, mark.column + 1, problem));
    }

    fs::path path_;
    YAML::Node rows_;
    // Counts rows, not keys: in "100..300+100" the key 300 has place 2.
    std::optional<int32_t> place_;  // in the range of rows that is being read
};

// Encodes a row by walking its nodes and its MessageType side by side. It keeps a reference to the
// Source and must not outlive it.
class RowWriter {
public:
    explicit RowWriter(const Source& source) : source_(source) {}

    void row(pbf_writer& out, const YAML::Node& row, const MessageType& type) const
    {
        // If the single column is a list, [1, 2] is that list and not two columns.
        if (!row.IsMap() && type.fields.size() == 1)
            return field(out, row, type.fields[0]);
        columns(out, row, type);
    }

private:
    // Values by the names of their columns, or in the order of the columns.
    void columns(pbf_writer& out, const YAML::Node& row, const MessageType& type) const
    {
        // By order nothing may be left out, as a missing value would move the rest into the wrong
        // columns.
        if (row.IsSequence()) {
            if (row.size() != type.fields.size())
                source_.fail(row, fmt::format("{} has {} values", type.name, type.fields.size()));
            for (size_t i = 0; i < row.size(); ++i)
                field(out, row[i], type.fields[i]);
            return;
        }
        if (!row.IsMap())
            source_.fail(row, fmt::format("{} lists its columns by name", type.name));
        // Sorting by number makes the bytes independent of the order in which the columns were
        // typed.
        std::map<uint32_t, std::pair<const Field*, YAML::Node>> given;  // in the order of the asset
        source_.forEach(row, [&](const YAML::Node& name, const YAML::Node& value) {
            const auto column = std::ranges::find(type.fields, name.Scalar(), &Field::name);
            if (column == type.fields.end())
                source_.fail(name, fmt::format("{} has no column {}", type.name, name.Scalar()));
            given.emplace(column->number, std::pair(&*column, value));
        });
        for (const auto& [number, column] : given)
            field(out, column.second, *column.first);
    }

    void field(pbf_writer& out, const YAML::Node& node, const Field& field) const
    {
        // A list is its items one after another under the same number, so an empty list writes
        // nothing.
        if (field.shape != Shape::List)
            return value(out, node, field);
        if (!node.IsSequence())
            source_.fail(node, fmt::format("{} is a list", field.name));
        for (const YAML::Node& item : node)
            value(out, item, field);
    }

    void value(pbf_writer& out, const YAML::Node& node, const Field& field) const
    {
        switch (field.kind) {
        case Kind::Int32: return out.add_int32(field.number, source_.number<int32_t>(node));
        case Kind::Int64: return out.add_int64(field.number, source_.number<int64_t>(node));
        case Kind::Float: return out.add_float(field.number, source_.number<float>(node));
        case Kind::Double: return out.add_double(field.number, source_.number<double>(node));
        case Kind::Text: return out.add_string(field.number, source_.text(node));
        case Kind::Message:
        case Kind::Record: {
            std::string content;  // a nested writer would drop a record that is empty
            pbf_writer record(content);
            // Records go to columns() and not to row(), so a record with one column still needs
            // its brackets or its name. In a list, an empty record must keep its place, or the
            // items after it would move up.
            columns(record, node, *field.message);
            return out.add_message(field.number, content);
        }
        default: source_.fail(node, fmt::format("{} has a type that no table has", field.name));
        }
    }

    const Source& source_;
};

std::set<fs::path> filesIn(const fs::path& folder)
{
    // The set sorts the paths. A directory is listed in no fixed order, and the asset would change
    // with it.
    std::set<fs::path> files;
    if (fs::exists(folder))
        for (const auto& entry : fs::directory_iterator(folder))
            if (entry.path().extension() == ".yaml")
                files.insert(entry.path());
    return files;
}

// A table is a file of its name, or all files in a folder of its name.
std::map<Text, std::set<fs::path>> tableFilesIn(const fs::path& folder)
{
    // A file and a folder of the same name add to the same table. A name gets in here together
    // with its first file, so no set is empty; packTable relies on that.
    std::map<Text, std::set<fs::path>> files;
    for (const fs::path& path : filesIn(folder))
        files[path.stem()].insert(path);
    if (fs::exists(folder))
        for (const auto& entry : fs::directory_iterator(folder))
            if (entry.is_directory() && entry.path().filename() != "grids")
                for (const fs::path& path : filesIn(entry))
                    files[entry.path().filename()].insert(path);
    return files;
}

void packTable(pbf_writer& asset, const Text& name, const std::set<fs::path>& files)
{
    const auto table = tables().find(name);
    if (table == tables().end())
        throw Fault(fmt::format("{}: there is no table {}", files.begin()->string(), name));
    const MessageType& type = rowType(name);
    // The file in which each key was first seen, for all files of the table. It also finds keys
    // that differ as text: 010 and 10 are both "10" here, and "1..5" collides with 3.
    std::map<Text, fs::path> origins;
    for (const fs::path& path : files) {
        Source source(path);
        source.forEach(source.rows(), [&](const YAML::Node& entry, const YAML::Node& row) {
            const bool areTexts = table->second.hasTextKeys;
            source.forKeys(entry, areTexts, [&](const Text& key) {
                if (const auto [origin, isNew] = origins.emplace(key, path); !isNew)
                    source.fail(entry, entry.Scalar() + " is in " +
                                           origin->second.filename().string() + " already");
                // Key in 1 and value in 2 is how protobuf lays out an entry of a map.
                pbf_writer pair(asset, table->second.number);
                if (areTexts)
                    pair.add_string(1, key);
                else
                    pair.add_int32(1, std::stoi(key));
                // Declared after pair and so closed before it, as nested writers require. If the
                // row writes nothing, this part is dropped and the key stands alone.
                pbf_writer columns(pair, 2);
                RowWriter(source).row(columns, row, type);
            });
        });
    }
}

// The columns of all text grids share their numbers.
class GridPacker {
public:
    void add(const fs::path& path)
    {
        // Grids have no ranges: forKeys isn't called, so "1..3" is an ordinary key and "200+40"
        // stays as written.
        const Source source(path);
        pbf_writer grid(grids_, 1);
        grid.add_string(1, path.stem().string() + "DB");
        pbf_writer rows(grid, 2);
        source.forEach(source.rows(), [&](const YAML::Node& key, const YAML::Node& row) {
            if (!row.IsMap())
                source.fail(row, "a row lists its columns by name");
            pbf_writer entry(rows, 1);
            // The key comes before the cells, because a writer can't be used while one nested in
            // it is open.
            entry.add_string(1, source.text(key));
            pbf_writer cells(entry, 2);
            source.forEach(row, [&](const YAML::Node& column, const YAML::Node& value) {
                pbf_writer cell(cells, 1);
                cell.add_int32(1, numberOf(column.Scalar()));
                cell.add_string(2, source.text(value));
            });
        });
    }

    // Call it after the last add(). A column's number is its position among the names written
    // here, counted from 0.
    void writeTo(pbf_writer& asset) const
    {
        for (const Text& column : columns_)
            asset.add_string(1000, column);
        asset.add_message(1001, content_);
    }

private:
    int32_t numberOf(const Text& column)
    {
        const auto found = std::ranges::find(columns_, column);
        // Taken before push_back, which may invalidate the iterator. For a new name the distance
        // is the old size, which is just the index it gets.
        const auto number = int32_t(found - columns_.begin());
        if (found == columns_.end())
            columns_.push_back(column);
        return number;
    }

    std::vector<Text> columns_;
    std::string content_;
    // Points to content_, so a GridPacker has to stay where it was made.
    pbf_writer grids_{content_};
};

}

engine::Bytes packTables(const fs::path& folder)
{
    std::string content;
    pbf_writer asset(content);
    for (const auto& [name, files] : tableFilesIn(folder))
        packTable(asset, name, files);
    GridPacker grids;
    // The sorted paths also fix the column numbers, which go by first appearance.
    for (const fs::path& path : filesIn(folder / "grids"))
        grids.add(path);
    grids.writeTo(asset);
    return {content.begin(), content.end()};
}
