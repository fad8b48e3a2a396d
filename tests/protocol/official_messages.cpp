/*
 * Makes test messages with the official protobuf library, straight from the schema files and
 * without generated classes. officialMessages loads a folder of schemas once and gives back a
 * function, which looks up a type by name and fills its fields from small sets of values. The same
 * name and seed give the same message, so tests can repeat their data.
 */
#include "tests/protocol/official_messages.h"

#include <google/protobuf/compiler/importer.h>
#include <google/protobuf/dynamic_message.h>

#include <filesystem>
#include <random>
#include <stdexcept>

namespace pb = google::protobuf;

namespace {

// The values cover varints of different lengths and the limits of both widths. In 32-bit fields
// only the low half is kept, so INT64_MAX becomes -1 and INT64_MIN becomes 0.
constexpr int64_t integers[] = {0,      1,         -1,        127,       300,
                                70'000, INT32_MAX, INT32_MIN, INT64_MAX, INT64_MIN};
constexpr double reals[] = {0, 1.5, -2.25, 1e30, 0.0009765625};
// The last text is longer than 127 bytes, so its length takes two bytes.
const std::string texts[] = {"", "a", "Night Wind", "\xE4\xB8\xAD\xE6\x96\x87",
                             std::string(200, 'x')};

class Schema {
public:
    explicit Schema(const std::string& folder)
    {
        // The paths are relative, so the tests have to run in the folder that holds schema. For an
        // import, the chosen folder is searched first, then the shared one, then the system's
        // headers.
        sources_.MapPath("", "schema/" + folder);
        sources_.MapPath("", "schema");
        sources_.MapPath("", "/usr/include");
        for (const auto& file : std::filesystem::directory_iterator("schema/" + folder))
            if (!importer_.Import(file.path().filename()))
                throw std::runtime_error(file.path().string() + " can't be read");
    }

    std::unique_ptr<pb::Message> filled(const std::string& name, uint32_t seed)
    {
        // Starting anew each time makes the result independent of earlier calls. The 1 is added
        // because this generator treats a seed of 0 like 1, which would make the first two seeds
        // give the same message.
        random_.seed(seed + 1);
        const pb::Descriptor* type = importer_.pool()->FindMessageTypeByName(name);
        if (!type)
            throw std::runtime_error("the schema has no " + name);
        // The new message belongs to the caller but uses types that the factory owns, so it must
        // be gone before the schema is.
        std::unique_ptr<pb::Message> message(factory_.GetPrototype(type)->New());
        fill(*message, 0);
        return message;
    }

private:
    void fill(pb::Message& message, int depth);
    void fillField(pb::Message& message, const pb::FieldDescriptor& field, int depth);

    // The order of these members matters: the importer keeps a pointer to the sources, and the
    // factory works with types from the importer's pool. Members are destroyed in reverse, so each
    // one goes before what it depends on.
    pb::compiler::DiskSourceTree sources_;
    pb::compiler::Importer importer_{&sources_, nullptr};
    pb::DynamicMessageFactory factory_;
    std::minstd_rand random_;
};

void Schema::fill(pb::Message& message, int depth)
{
    const pb::Descriptor& type = *message.GetDescriptor();
    for (int i = 0; i < type.field_count(); ++i) {
        const pb::FieldDescriptor& field = *type.field(i);
        // One entry, because the library writes maps in any order.
        const uint32_t most = field.is_map() ? 1 : 3;
        // A required field comes once, an optional one in about half of the cases, a list has 0 to
        // 3 entries and a map 0 or 1.
        uint32_t count = field.is_required() ? 1 : random_() % (field.is_repeated() ? most + 1 : 2);
        // The entry of a map always gets both its key and its value.
        if (type.options().map_entry())
            count = 1;
        else if (depth > 3 && field.message_type())
            count = 0;
        if (field.options().unknown_fields().field_count())
            // The client leaves out such a field while it is 0, which the library doesn't know.
            count = 0;
        while (count--)
            fillField(message, field, depth);
    }
}

void Schema::fillField(pb::Message& message, const pb::FieldDescriptor& field, int depth)
{
    const pb::Reflection& access = *message.GetReflection();
    // The library has separate calls for single and repeated fields. Both have the same signature,
    // so one of them can be picked here.
    const auto set = [&](auto setter, auto adder, auto value) {
        (access.*(field.is_repeated() ? adder : setter))(&message, &field, value);
    };
    // Both numbers are drawn for every field, whatever its type.
    const int64_t integer = integers[random_() % std::size(integers)];
    const double real = reals[random_() % std::size(reals)];
    switch (field.cpp_type()) {
    case pb::FieldDescriptor::CPPTYPE_INT32:
        return set(&pb::Reflection::SetInt32, &pb::Reflection::AddInt32, int32_t(integer));
    case pb::FieldDescriptor::CPPTYPE_INT64:
        return set(&pb::Reflection::SetInt64, &pb::Reflection::AddInt64, integer);
    case pb::FieldDescriptor::CPPTYPE_UINT32:
        return set(&pb::Reflection::SetUInt32, &pb::Reflection::AddUInt32, uint32_t(integer));
    case pb::FieldDescriptor::CPPTYPE_UINT64:
        return set(&pb::Reflection::SetUInt64, &pb::Reflection::AddUInt64, uint64_t(integer));
    case pb::FieldDescriptor::CPPTYPE_BOOL:
        // The remainder of -1 is -1, so the test is against 0 and not for 1.
        return set(&pb::Reflection::SetBool, &pb::Reflection::AddBool, integer % 2 != 0);
    case pb::FieldDescriptor::CPPTYPE_FLOAT:
        return set(&pb::Reflection::SetFloat, &pb::Reflection::AddFloat, float(real));
    case pb::FieldDescriptor::CPPTYPE_DOUBLE:
        return set(&pb::Reflection::SetDouble, &pb::Reflection::AddDouble, real);
    case pb::FieldDescriptor::CPPTYPE_ENUM:
        return set(&pb::Reflection::SetEnumValue, &pb::Reflection::AddEnumValue,
                   int(random_() % 4));
    case pb::FieldDescriptor::CPPTYPE_STRING:
        return set(&pb::Reflection::SetString, &pb::Reflection::AddString,
                   texts[random_() % std::size(texts)]);
    case pb::FieldDescriptor::CPPTYPE_MESSAGE:
        // The new message belongs to its parent and counts as present even if none of its own
        // fields are filled.
        return fill(field.is_repeated() ? *access.AddMessage(&message, &field)
                                        : *access.MutableMessage(&message, &field),
                    depth + 1);
    }
}

}

OfficialMessages officialMessages(const std::string& folder)
{
    // Copies of this function share one schema, which lives as long as the last of them. They also
    // share its random generator, so they shouldn't be called from several threads at once.
    return [schema = std::make_shared<Schema>(folder)](const std::string& name, uint32_t seed) {
        return schema->filled(name, seed);
    };
}
