/*
 * Fills the official message with random rows by reflection, serializes it once, and opens these
 * bytes again and again with each of the two readers. Only the opening is timed; old tables are
 * dropped while the clock is paused. Memory is the growth of the heap since before the first pass,
 * so just one set of tables may be alive when it is read. For our tables this is also set against
 * the bytes that the rows themselves need.
 */
#include "config/json_db.h"
#include "protocol/message_type.h"

#include <benchmark/benchmark.h>
#include <google/protobuf/message.h>
#include <malloc.h>

#include <random>

// Compares how the tables are opened by our code and by the code that the official library
// generates. Both get the same bytes: 339 tables of 295 rows, 100,005 in all.
namespace {

using google::protobuf::FieldDescriptor;

// Fills a message of a type known only at run time. fill goes through the fields and fillField
// calls it again for nested messages, so a type that holds itself as a single field would never
// end.
class RowFiller {
public:
    void fill(google::protobuf::Message& message)
    {
        const auto& type = *message.GetDescriptor();
        for (int i = 0; i < type.field_count(); ++i) {
            const FieldDescriptor& field = *type.field(i);
            // A list gets zero to four items, as the remainder of five is at most 4. The count is
            // drawn once, before the first item.
            if (!field.is_repeated())
                fillField(message, field);
            else
                for (uint32_t count = random_() % 5; count > 0; --count)
                    fillField(message, field);
        }
    }

private:
    void fillField(google::protobuf::Message& message, const FieldDescriptor& field)
    {
        const auto& access = *message.GetReflection();
        const bool isList = field.is_repeated();
        // Two of three numbers are below 100 and take one byte as a varint. The others go up to
        // 199,999, which takes three.
        const int32_t number =
            random_() % 3 ? int32_t(random_() % 100) : int32_t(random_() % 200'000);
        switch (field.cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32:
            return isList ? access.AddInt32(&message, &field, number)
                          : access.SetInt32(&message, &field, number);
        case FieldDescriptor::CPPTYPE_INT64:
            return isList ? access.AddInt64(&message, &field, number)
                          : access.SetInt64(&message, &field, number);
        case FieldDescriptor::CPPTYPE_FLOAT:
            return isList ? access.AddFloat(&message, &field, float(number))
                          : access.SetFloat(&message, &field, float(number));
        case FieldDescriptor::CPPTYPE_DOUBLE:
            return isList ? access.AddDouble(&message, &field, number)
                          : access.SetDouble(&message, &field, number);
        case FieldDescriptor::CPPTYPE_STRING:
            return isList ? access.AddString(&message, &field, text())
                          : access.SetString(&message, &field, text());
        // Whatever has no case above is taken for a message, so the tables must not have fields of
        // bool, enum or unsigned types.
        default:
            return fill(isList ? *access.AddMessage(&message, &field)
                               : *access.MutableMessage(&message, &field));
        }
    }

    // A number, a name, a cost or a sentence.
    std::string text()
    {
        // Only the sentence, 51 bytes in UTF-8, is longer than the 15 bytes that ownSize takes to
        // fit into a text itself.
        static const std::string texts[] = {"0", "10452", "青铜剑", "4001;3|4002;1",
                                            "使用后获得大量经验，可在背包中打开"};
        return texts[random_() % std::size(texts)];
    }

    // The default seed is fixed, so every run of the program measures the same bytes.
    std::minstd_rand random_;
};

// Makes the official library's message for all tables. It is found by its name, because its header
// would take the compiler half a minute.
std::unique_ptr<google::protobuf::Message> officialTables()
{
    // The pool knows the type only if its generated code is linked into the program.
    const auto* type = google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(
        "official.ClientConfigDB");
    const auto* sample = google::protobuf::MessageFactory::generated_factory()->GetPrototype(type);
    // The sample belongs to the factory and is shared; New makes an empty message that the caller
    // owns.
    return std::unique_ptr<google::protobuf::Message>(sample->New());
}

std::string writeAsset()
{
    const auto tables = officialTables();
    RowFiller filler;
    for (int i = 0; i < tables->GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor& table = *tables->GetDescriptor()->field(i);
        // Only the fields with this ending are tables, each a list of pairs.
        if (!table.name().ends_with("PairList"))
            continue;
        for (int key = 1; key <= 295; ++key) {
            auto& pair = *tables->GetReflection()->AddMessage(tables.get(), &table);
            const auto& access = *pair.GetReflection();
            // Field 0 of a pair is the key and field 1 the row. Keys are 1 to 295, or the same
            // numbers as text, so none occurs twice in a table.
            const FieldDescriptor& keyField = *pair.GetDescriptor()->field(0);
            if (keyField.cpp_type() == FieldDescriptor::CPPTYPE_INT32)
                access.SetInt32(&pair, &keyField, key);
            else
                access.SetString(&pair, &keyField, std::to_string(key));
            filler.fill(*access.MutableMessage(&pair, pair.GetDescriptor()->field(1)));
        }
    }
    return tables->SerializeAsString();
}

const std::string& asset()
{
    // Made at the first call, which both benchmarks do before they read the heap's size.
    static const std::string bytes = writeAsset();
    return bytes;
}

void clearTables()
{
// ALL_TABLES expands this once for each table, and the name of the row gives the name of its
// dictionary.
#define TABLE(Key, Row) JsonDB::Row##Dict.clear();
    ALL_TABLES(TABLE)
#undef TABLE
}

void openTables(const std::string& bytes)
{
    const auto tables = make<ClientConfigDB>();
    tables->read({bytes.begin(), bytes.end()});
    JsonDB::Init(tables);
}

// Returns the bytes that a record holds, without what the allocator needs for itself.
size_t ownSize(const void* record, const protocol::MessageType& type);

// Returns only what a field holds outside its record, because the field's own place is already
// part of the record's size.
size_t ownSize(const void* place, const protocol::Field& field)
{
    using protocol::Kind;
    // A longer text has a block of its own with a byte for the final zero: 51 bytes need 52.
    const auto heapOf = [](const Text& text) { return text.size() > 15 ? text.size() + 1 : 0; };
    size_t size = 0;
    if (field.shape != protocol::Shape::List) {
        if (field.kind == Kind::Text)
            return heapOf(*static_cast<const Text*>(place));
        // A nested record lies inside the outer one, so its fixed size is taken off again. If it
        // has 40 bytes and a text of 52 on the heap, 92 - 40 leaves 52.
        if (field.kind == Kind::Record)
            return ownSize(place, *field.message) - field.message->size;
        return 0;
    }
    switch (field.kind) {
    case Kind::Text:
        for (const Text& text : static_cast<const List<Text>*>(place)->view())
            size += sizeof text + heapOf(text);
        return size;
    case Kind::Record: return field.message->itemsOf(place).size();
    case Kind::Message:
        // Each item costs the reference in the list and the whole object behind it, including the
        // object's fixed size.
        for (const auto& item : static_cast<const List<Ref<Object>>*>(place)->view())
            size += sizeof item + ownSize(item.get(), *field.message);
        return size;
    default: return size_t(static_cast<const List<int32_t>*>(place)->size()) * 4;
    }
}

size_t ownSize(const void* record, const protocol::MessageType& type)
{
    size_t size = type.size;
    for (const protocol::Field& field : type.fields)
        size += ownSize(static_cast<const std::byte*>(record) + field.offset, field);
    return size;
}

size_t ownSizeOfAllRows()
{
    // Finds the description of a row by the name of its class. Each name in ALL_TABLES must be
    // among these types, because a lookup of an unknown one gives a null pointer, which is
    // dereferenced below.
    std::map<Text, const protocol::MessageType*> types;
    for (const protocol::MessageFile* file : protocol::tablesFiles())
        for (const protocol::MessageType* type : *file)
            types[type->name] = type;
    size_t size = 0;
#define TABLE(Key, Row)                                                                            \
    for (const auto& entry : JsonDB::Row##Dict)                                                    \
        size += ownSize(reinterpret_cast<const Ref<Object>&>(entry.value).get(), *types[#Row]);
    ALL_TABLES(TABLE)
#undef TABLE
    return size;
}

void openOurs(benchmark::State& state)
{
    const std::string& bytes = asset();
    // Large blocks are mapped separately and are missing from uordblks, so hblkhd is added.
    const size_t before = mallinfo2().uordblks + mallinfo2().hblkhd;
    for (auto _ : state) {
        state.PauseTiming();
        // Without this the new tables would be opened while the last ones still take memory.
        clearTables();
        state.ResumeTiming();
        openTables(bytes);
    }
    const size_t used = mallinfo2().uordblks + mallinfo2().hblkhd - before;
    state.counters["MB"] = double(used) / 1e6;
    // 1 would mean that nothing but the rows takes memory. The rows are counted in the
    // dictionaries, so this must come before they are cleared.
    state.counters["times_the_rows"] = double(used) / double(ownSizeOfAllRows());
    clearTables();
}

void openOfficial(benchmark::State& state)
{
    const std::string& bytes = asset();
    // Lives outside the loop, so that the last tables still exist when the heap is measured.
    std::unique_ptr<google::protobuf::Message> tables;
    const size_t before = mallinfo2().uordblks + mallinfo2().hblkhd;
    for (auto _ : state) {
        state.PauseTiming();
        // The assignment also frees the tables of the last pass, outside the measured time.
        tables = officialTables();
        state.ResumeTiming();
        tables->ParseFromString(bytes);
    }
    state.counters["MB"] = double(mallinfo2().uordblks + mallinfo2().hblkhd - before) / 1e6;
}

BENCHMARK(openOurs)->Unit(benchmark::kMillisecond);
BENCHMARK(openOfficial)->Unit(benchmark::kMillisecond);

}
