#include "engine/reflection/registry.h"
#include "protocol/message_type.h"
#include "tables/DBTfData.h"
#include "tables/DBVector2.h"
#include "tables/DBVector2S.h"
#include "tables/DBVector3.h"
#include "tables/DBVectorL2.h"

#include <deque>

using engine::List;
using engine::Map;
using engine::Text;
using engine::Type;
using engine::typeOf;

// These enter the enumerations into the registry. The build writes them.
void register_messages_enums();
void register_tables_enums();

namespace protocol {

namespace {

using TypeGetter = const Type& (*)();

template<class T>
TypeGetter typeIn(Shape shape)
{
    switch (shape) {
    case Shape::Plain:
    case Shape::NonZero: return typeOf<T>;
    case Shape::Optional: return typeOf<Optional<T>>;
    case Shape::List: return typeOf<List<T>>;
    default: return nullptr;
    }
}

TypeGetter typeOfField(const Field& field)
{
    switch (field.kind) {
    case Kind::Int32:
    case Kind::Enum: return typeIn<int32_t>(field.shape);
    case Kind::Int64: return typeIn<int64_t>(field.shape);
    case Kind::UInt32: return typeIn<uint32_t>(field.shape);
    case Kind::UInt64: return typeIn<uint64_t>(field.shape);
    case Kind::Bool: return typeIn<bool>(field.shape);
    case Kind::Float: return typeIn<float>(field.shape);
    case Kind::Double: return typeIn<double>(field.shape);
    case Kind::Text:
        return field.shape == Shape::Map ? typeOf<Map<int32_t, Text>> : typeIn<Text>(field.shape);
    case Kind::Message:
    case Kind::Record: return field.type;
    }
    return nullptr;
}

// Returns a function that makes an object of the type `info`, in a box. If the type isn't among
// `Values`, it returns null.
template<class... Values>
engine::Ref<engine::Object> (*makerOf(const std::type_info& info))()
{
    engine::Ref<engine::Object> (*maker)() = nullptr;
    const auto take = [&]<class T>(std::type_identity<T>) {
        if (info == typeid(T))
            maker = [] { return engine::Ref<engine::Object>(engine::make<engine::Boxed<T>>(T())); };
    };
    (take(std::type_identity<Values>()), ...);
    return maker;
}

// The registry's entries for all messages, rows and records. They are made once and kept.
struct Entries {
    std::deque<std::vector<engine::Field>> fields;
    std::deque<Text> names;
    std::vector<engine::Class> classes;

    void add(const MessageType& type)
    {
        std::vector<engine::Field>& own = fields.emplace_back();
        for (const Field& field : type.fields) {
            if (const TypeGetter getter = typeOfField(field)) {
                own.push_back({field.name, getter, ptrdiff_t(field.offset)});
                if (*field.name == '_')  // scripts also know a column without its "_"
                    own.push_back({field.name + 1, getter, ptrdiff_t(field.offset)});
            }
            if (field.shape == Shape::Optional && field.type)
                own.push_back({names.emplace_back(Text(field.name) + "Specified").c_str(),
                               field.type, ptrdiff_t(field.offset)});
        }
        const auto create =
            type.create
                ? type.create
                : makerOf<DBVector2, DBVectorL2, DBVector2S, DBVector3, DBTfData>(type.info);
        classes.push_back({type.name, &type.info, create, type.size, own, {}, {}});
    }
};

}

}

// Enters all messages, rows and enumerations into the registry. It is called together with the
// functions that enter the classes of the headers.
void registerMessages()
{
    static protocol::Entries entries;
    for (const auto files : {protocol::messagesFiles(), protocol::tablesFiles()})
        for (const protocol::MessageFile* file : files)
            for (const protocol::MessageType* type : *file)
                entries.add(*type);
    engine::Registry::add(entries.classes);
    register_messages_enums();
    register_tables_enums();
}
