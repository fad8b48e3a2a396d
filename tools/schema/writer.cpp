/*
 * Turns protobuf descriptors into C++ text, returned by file name and not yet stored. A file with
 * a package becomes one header with its enumerations and structs; a file without one holds table
 * rows, and each row gets a header of its own. Every file with messages also gets a source with
 * field tables, and index.cpp lists these files and the enumerations. The struct members and the
 * field tables are written separately but describe the same memory, so cppType, shapeOf and
 * mayBeAbsent must keep agreeing on which fields are wrapped.
 */
#include "tools/schema/writer.h"

#include <fmt/format.h>
#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/unknown_field_set.h>

#include <set>

namespace schema {
namespace {

using namespace google::protobuf;

// Each kind of things has one option of its own, declared in schema/options.proto.
template<class Described>
bool hasOwnOption(const Described& described)
{
    // An option whose extension is not compiled into the program stays among the unknown fields
    // and is found by its number. The value must be a varint, as a bool is; an option that is not
    // given counts as false.
    const UnknownFieldSet& options = described.options().unknown_fields();
    for (int i = 0; i < options.field_count(); ++i)
        if (options.field(i).number() == 50000)
            return options.field(i).varint();
    return false;
}

// Such a message is a plain struct that its users hold directly; others derive from
// protocol::Message and are held through engine::Ref.
bool isByValue(const Descriptor& message)
{
    return hasOwnOption(message);
}

bool isOmittedWhileZero(const FieldDescriptor& field)
{
    // Checked on every query, so a misplaced option stops the run with the field's full name.
    if (hasOwnOption(field) && field.type() != FieldDescriptor::TYPE_INT32)
        throw std::runtime_error(field.full_name() + ": only an int32 is left out while it is 0");
    return hasOwnOption(field);
}

// A text of a row is there in any case; in a message, absent and empty differ.
bool isRow(const Descriptor& message)
{
    return message.file()->package().empty();
}

// Covers optional fields and, in messages, even required texts. A repeated text in a message also
// gives true, which is why cppType and shapeOf test for repetition first.
bool mayBeAbsent(const FieldDescriptor& field)
{
    return (field.is_optional() && !isOmittedWhileZero(field)) ||
           (field.type() == FieldDescriptor::TYPE_STRING && !isRow(*field.containing_type()));
}

std::string baseName(const FileDescriptor& file)
{
    // `items.proto` gives `items`; a name without a dot is kept whole, since substr then gets npos
    // as its length.
    return file.name().substr(0, file.name().rfind('.'));
}

// Whether the game asks if the field is given.
bool hasPresence(const FieldDescriptor& field)
{
    // Narrower than mayBeAbsent: a required text of a message is wrapped in protocol::Optional but
    // gets no Specified function, and a message field needs no wrapper at all.
    return field.is_optional() && !field.message_type() && !isOmittedWhileZero(field);
}

// The type's name as the fields of `user` write it: in full where the short name would mean one of
// the fields, or where a struct hides its namespace.
template<class Type>
std::string cppName(const Type& type, const Descriptor& user)
{
    // A field `Item` of type `Item` would change the meaning of the short name within the struct,
    // so the type is written `::a::Item` for package `a`, or `::Item` without a package.
    const bool hidden = user.FindFieldByName(type.name());
    const std::string& package = type.file()->package();
    if (package == user.file()->package() && !hidden)
        return type.name();
    return package.empty() ? "::" + type.name() : "::" + package + "::" + type.name();
}

// The field's own name, but for the words of C++.
std::string cppName(const FieldDescriptor& field)
{
    static const std::set<std::string> words = {
        "auto",     "bool",      "break",    "case",      "catch",    "char",  "class",    "const",
        "default",  "delete",    "do",       "double",    "else",     "enum",  "explicit", "export",
        "extern",   "false",     "float",    "for",       "friend",   "goto",  "if",       "inline",
        "int",      "long",      "mutable",  "namespace", "new",      "not",   "operator", "or",
        "private",  "protected", "public",   "register",  "return",   "short", "signed",   "sizeof",
        "static",   "struct",    "switch",   "template",  "this",     "throw", "true",     "try",
        "typedef",  "typeid",    "typename", "union",     "unsigned", "using", "virtual",  "void",
        "volatile", "while"};
    // `class` becomes `class_` for the member alone; the field table and the Specified functions
    // keep the name from the schema.
    return words.contains(field.name()) ? field.name() + '_' : field.name();
}

std::string cppItem(const FieldDescriptor& field)
{
    const Descriptor& user = *field.containing_type();
    switch (field.type()) {
    case FieldDescriptor::TYPE_INT32: return "int32_t";
    case FieldDescriptor::TYPE_INT64: return "int64_t";
    case FieldDescriptor::TYPE_UINT32: return "uint32_t";
    case FieldDescriptor::TYPE_UINT64: return "uint64_t";
    case FieldDescriptor::TYPE_BOOL: return "bool";
    case FieldDescriptor::TYPE_FLOAT: return "float";
    case FieldDescriptor::TYPE_DOUBLE: return "double";
    case FieldDescriptor::TYPE_STRING: return "engine::Text";
    case FieldDescriptor::TYPE_ENUM: return cppName(*field.enum_type(), user);
    case FieldDescriptor::TYPE_MESSAGE: {
        const std::string name = cppName(*field.message_type(), user);
        return isByValue(*field.message_type()) ? name : fmt::format("engine::Ref<{}>", name);
    }
    default: throw std::runtime_error(field.full_name() + ": messages have no fields of this type");
    }
}

std::string cppType(const FieldDescriptor& field)
{
    // protobuf treats a map as a repeated field of generated entry messages, so maps have to be
    // handled before lists.
    if (field.is_map()) {
        const Descriptor& entry = *field.message_type();
        return fmt::format("engine::Map<{}, {}>", cppItem(*entry.map_key()),
                           cppItem(*entry.map_value()));
    }
    const std::string item = cppItem(field);
    if (field.is_repeated())
        return fmt::format("engine::List<{}>", item);
    // Messages are not wrapped, whether optional or not; they stay an engine::Ref or the plain
    // struct.
    if (field.type() == FieldDescriptor::TYPE_MESSAGE || !mayBeAbsent(field))
        return item;
    // The default becomes a template argument: an optional int32 with default 5 has the type
    // `protocol::Optional<int32_t, 5>`. It is read as an int32, so only fields of that type may
    // declare one here.
    if (field.has_default_value())
        return fmt::format("protocol::Optional<{}, {}>", item, field.default_value_int32());
    return fmt::format("protocol::Optional<{}>", item);
}

template<class Described>
std::string commentAbove(const Described& described)
{
    SourceLocation location;
    if (!described.GetSourceLocation(&location) || location.leading_comments.empty())
        return {};
    // protobuf gives the text behind the slashes with its leading space and a final newline. The
    // last newline is dropped so that no empty comment line follows: ` First\n Second\n` becomes
    // `// First` and `// Second`.
    std::string result = "//";
    for (const char c : location.leading_comments.substr(0, location.leading_comments.size() - 1))
        result += c == '\n' ? "\n//" : std::string(1, c);
    return result + '\n';
}

std::string commentBehind(const FieldDescriptor& field)
{
    SourceLocation location;
    if (!field.GetSourceLocation(&location) || location.trailing_comments.empty())
        return {};
    std::string comment = location.trailing_comments;
    // Drops the final newline, which would otherwise split the member's line from the next.
    comment.pop_back();
    return "  //" + comment;
}

std::string_view initialValue(const FieldDescriptor& field)
{
    // Lists, maps, texts, wrapped values and messages start out by their own types. Bare numbers,
    // bools and enumerations would be indeterminate, so they get a zero; for a field left out
    // while 0, that zero also means that it is not given.
    if (field.is_repeated() || mayBeAbsent(field) || field.message_type() ||
        field.type() == FieldDescriptor::TYPE_STRING)
        return "";
    return field.enum_type()                            ? "{}"
           : field.type() == FieldDescriptor::TYPE_BOOL ? " = false"
                                                        : " = 0";
}

std::string structOf(const Descriptor& message)
{
    std::string result = commentAbove(message) + "struct " + message.name();
    // Members follow the order of the schema, while tableOf sorts by field number; the offsets in
    // the table connect the two.
    result += isByValue(message) ? " {\n" : " : protocol::Message {\n";
    for (int i = 0; i < message.field_count(); ++i) {
        const FieldDescriptor& field = *message.field(i);
        const std::string type = cppType(field);
        result += fmt::format("    {} {}{};{}\n", type, cppName(field), initialValue(field),
                              commentBehind(field));
    }
    for (int i = 0; i < message.field_count(); ++i)
        if (hasPresence(*message.field(i)))
            result += fmt::format("    bool {}Specified() const {{ return {}.specified(); }}\n",
                                  message.field(i)->name(), cppName(*message.field(i)));
    // Only declared here; the definition comes from tableOf, in the source of the same schema
    // file.
    result += "\n    static const protocol::MessageType messageType;\n";
    if (isByValue(message))
        result += fmt::format("    bool operator==(const {}&) const = default;\n", message.name());
    return result + "};\n\n";
}

std::string enumOf(const EnumDescriptor& type)
{
    std::string result = commentAbove(type) + fmt::format("enum {} : int32_t {{\n", type.name());
    for (int i = 0; i < type.value_count(); ++i) {
        // Later steps rely on this: the field tables and the index pass on just the number of
        // values, and enumEntries uses a value's position as its number.
        if (type.value(i)->number() != i)
            throw std::runtime_error(type.full_name() + ": an enum's values must count from 0");
        result += fmt::format("    {},\n", type.value(i)->name());
    }
    return result + "};\n\n";
}

// What a message's fields refer to; for the values of maps, a declaration is enough.
std::set<std::string> typesIn(const Descriptor& message, bool ofMaps)
{
    // The set drops duplicates and sorts, so a type used by three fields is included once and the
    // output stays stable.
    std::set<std::string> result;
    for (int i = 0; i < message.field_count(); ++i) {
        const FieldDescriptor& field = *message.field(i);
        // A map's own message type is the generated entry; the type that matters is that of its
        // value.
        const FieldDescriptor& item = field.is_map() ? *field.message_type()->map_value() : field;
        if (field.is_map() == ofMaps && item.message_type())
            result.insert(item.message_type()->name());
    }
    return result;
}

std::string inNamespace(const std::string& package, const std::string& content)
{
    return package.empty() ? content : fmt::format("namespace {} {{\n\n{}}}\n", package, content);
}

std::string messageHeader(const FileDescriptor& file, const std::string& folder)
{
    std::string result = "#pragma once\n\n#include \"protocol/message.h\"\n";
    // write makes no header for a file without messages, so an import of that kind must not be
    // included.
    for (int i = 0; i < file.dependency_count(); ++i)
        if (file.dependency(i)->message_type_count())
            result += fmt::format("#include \"{}/{}.h\"\n", folder, baseName(*file.dependency(i)));
    std::string content;
    // Enumerations come first because structs hold them by value. The declarations after them let
    // structs refer to each other in any order through engine::Ref, but a message held by value
    // must stand before its user in the schema, since a member needs a complete type.
    for (int i = 0; i < file.enum_type_count(); ++i)
        content += enumOf(*file.enum_type(i));
    for (int i = 0; i < file.message_type_count(); ++i)
        content += fmt::format("struct {};\n", file.message_type(i)->name());
    content += '\n';
    for (int i = 0; i < file.message_type_count(); ++i)
        content += structOf(*file.message_type(i));
    return result + '\n' + inNamespace(file.package(), content);
}

std::string rowHeader(const Descriptor& row, const std::string& folder)
{
    std::string result = "#pragma once\n\n#include \"protocol/message.h\"\n";
    // Rows have a header each, named after the message, so the type's name is also the name of the
    // file to include.
    for (const std::string& type : typesIn(row, false))
        result += fmt::format("#include \"{}/{}.h\"\n", folder, type);
    result += '\n';
    for (const std::string& type : typesIn(row, true))
        result += fmt::format("struct {};\n", type);
    return result + structOf(row);
}

std::string_view kindOf(const FieldDescriptor& field)
{
    switch (field.type()) {
    case FieldDescriptor::TYPE_INT32: return "Int32";
    case FieldDescriptor::TYPE_INT64: return "Int64";
    case FieldDescriptor::TYPE_UINT32: return "UInt32";
    case FieldDescriptor::TYPE_UINT64: return "UInt64";
    case FieldDescriptor::TYPE_BOOL: return "Bool";
    case FieldDescriptor::TYPE_FLOAT: return "Float";
    case FieldDescriptor::TYPE_DOUBLE: return "Double";
    case FieldDescriptor::TYPE_ENUM: return "Enum";
    case FieldDescriptor::TYPE_STRING: return "Text";
    default: return isByValue(*field.message_type()) ? "Record" : "Message";
    }
}

std::string_view shapeOf(const FieldDescriptor& field)
{
    // The order of the tests matters: a map is also repeated, and a field left out while 0 may
    // also be declared optional. The result must fit the type from cppType, so `Optional` is given
    // just where that wraps the value; an optional message is `Plain`.
    if (field.is_map())
        return field.message_type()->map_key()->type() == FieldDescriptor::TYPE_STRING ? "TextMap"
                                                                                       : "Map";
    if (field.is_repeated())
        return "List";
    if (isOmittedWhileZero(field))
        return "NonZero";
    return mayBeAbsent(field) && !field.message_type() ? "Optional" : "Plain";
}

// How scripts see a field that holds messages. Maps of them are the table store's business.
std::string scriptType(const FieldDescriptor& field)
{
    // Has to come before the lines below, which would take the generated entry type for the
    // message itself.
    if (field.is_map())
        return "nullptr";
    if (isByValue(*field.message_type()))
        return fmt::format("engine::typeOf<{}>", cppType(field));
    // A repeated field of `Item`, held by reference, gives `messageList<Item>`, a single one
    // `messageField<Item>`.
    return fmt::format("{}<{}>", field.is_repeated() ? "messageList" : "messageField",
                       cppName(*field.message_type(), *field.containing_type()));
}

std::string fieldEntry(const FieldDescriptor& field)
{
    const FieldDescriptor& item = field.is_map() ? *field.message_type()->map_value() : field;
    // Kind describes the element, shape the container around it. An optional int32 `count` with
    // number 3 in `Bag` ends up as `{"count", 3, Shape::Optional, Kind::Int32, offsetof(Bag,
    // count), nullptr, presenceOf<protocol::Optional<int32_t>>}`.
    std::string result = fmt::format("    {{\"{}\", {}, Shape::{}, Kind::{}, offsetof({}, {})",
                                     field.name(), field.number(), shapeOf(field), kindOf(item),
                                     field.containing_type()->name(), cppName(field));
    if (item.message_type())
        result +=
            fmt::format(", &{}::messageType, {}",
                        cppName(*item.message_type(), *field.containing_type()), scriptType(field));
    else if (hasPresence(field))
        result += fmt::format(", nullptr, presenceOf<{}>", cppType(field));
    else if (item.enum_type())
        result += ", nullptr, nullptr";
    // The number of values has the eighth place in the entry, so the two places before it must be
    // filled; without a message type or a presence function, the branch above puts in two nullptr.
    if (item.enum_type())
        result += fmt::format(", {}", item.enum_type()->value_count());
    return result + "},\n";
}

std::string tableOf(const Descriptor& message)
{
    // A message without fields gets no array, as C++ does not allow an empty one, and passes `{}`
    // to describe instead.
    const std::string table = message.field_count() ? message.name() + "_fields" : "{}";
    std::string result;
    if (message.field_count()) {
        // Fields declared with the numbers 5 and 2 come out as 2, 5.
        std::map<int, std::string> entries;  // by number, as the codec wants them
        for (int i = 0; i < message.field_count(); ++i)
            entries[message.field(i)->number()] = fieldEntry(*message.field(i));
        result = fmt::format("static constexpr Field {}[] = {{\n", table);
        for (const auto& [number, entry] : entries)
            result += entry;
        result += "};\n";
    }
    bool hasRequired = false;
    for (int i = 0; i < message.field_count(); ++i)
        hasRequired |= message.field(i)->is_required();
    return result +
           fmt::format("const MessageType {0}::messageType = describe<{0}>(\"{1}\", {2}, {3});\n\n",
                       message.name(), message.full_name(), table, hasRequired);
}

std::string source(const FileDescriptor& file, const std::string& folder)
{
    const bool hasRows = file.package().empty();
    std::string includes = "#include \"protocol/message_type.h\"\n", tables, types;
    if (!hasRows)
        includes += fmt::format("#include \"{}/{}.h\"\n", folder, baseName(file));
    for (int i = 0; i < file.message_type_count(); ++i) {
        const Descriptor& message = *file.message_type(i);
        if (hasRows) {
            includes += fmt::format("#include \"{}/{}.h\"\n", folder, message.name());
            // The row's header only declares the types of map values, but the field table takes
            // the address of their messageType and so needs the whole struct.
            for (const std::string& type : typesIn(message, true))
                includes += fmt::format("#include \"{}/{}.h\"\n", folder, type);
        }
        tables += tableOf(message);
        // This list stands outside the namespace, so names are written in full; for rows the empty
        // package leaves `&::Item::messageType`, which names the global struct.
        types += fmt::format("    &{}::{}::messageType,\n", file.package(), message.name());
    }
    // A const at namespace scope is private to its source unless declared extern; the index refers
    // to `messages_items` and the like from another file. Folder and base name must therefore fit
    // into a C++ name.
    return fmt::format("{0}\nusing namespace protocol;\n\n{1}\n"
                       "static const MessageType* const {2}_{3}_types[] = {{\n{4}}};\n"
                       "extern const MessageFile {2}_{3} = {2}_{3}_types;\n",
                       includes, inNamespace(file.package(), tables), folder, baseName(file),
                       types);
}

// A function that enters the enumerations of a folder in the registry.
std::string enumEntries(const std::vector<const FileDescriptor*>& files, const std::string& folder)
{
    std::string constants, classes;
    for (const FileDescriptor* file : files)
        for (int i = 0; i < file->enum_type_count(); ++i) {
            const EnumDescriptor& type = *file->enum_type(i);
            constants += fmt::format("static const engine::Constant {}_{}[] = {{", file->package(),
                                     type.name());
            // The position serves as the number, which enumOf has made sure of for the
            // enumerations it writes.
            for (int value = 0; value < type.value_count(); ++value)
                constants += fmt::format("{{\"{}\", {}}}, ", type.value(value)->name(), value);
            constants += "};\n";
            classes += fmt::format("        {{\"{0}.{1}\", &typeid({0}::{1}), nullptr, "
                                   "sizeof({0}::{1}), {{}}, {{}}, {0}_{1}}},\n",
                                   file->package(), type.name());
        }
    // Without enumerations the array is left out, but the register function is still written with
    // an empty body, so that callers link for every folder.
    if (!classes.empty())
        classes = fmt::format("    static const engine::Class enums[] = {{\n{}    }};\n"
                              "    engine::Registry::add(enums);\n",
                              classes);
    return fmt::format("\n{}\nvoid register_{}_enums()\n{{\n{}}}\n", constants, folder, classes);
}

// The list of all files and enumerations, for those who need every type.
std::string index(const std::vector<const FileDescriptor*>& files, const std::string& folder)
{
    std::string includes, declarations, entries, enums;
    for (const FileDescriptor* file : files) {
        // write makes no source for such a file, so an entry here would refer to a MessageFile
        // that is never defined.
        if (!file->message_type_count())
            continue;
        declarations += fmt::format("extern const MessageFile {}_{};\n", folder, baseName(*file));
        entries += fmt::format("    &{}_{},\n", folder, baseName(*file));
        // Headers are needed only for the enumerations named in typeid; for messages the extern
        // declarations are enough.
        if (file->enum_type_count())
            includes += fmt::format("#include \"{}/{}.h\"\n", folder, baseName(*file));
        for (int i = 0; i < file->enum_type_count(); ++i)
            enums +=
                fmt::format("        {{\"{0}.{1}\", typeid({0}::{1}), {2}}},\n", file->package(),
                            file->enum_type(i)->name(), file->enum_type(i)->value_count());
    }
    // The folder becomes part of the function names, such as `protocol::messagesFiles`. A
    // definition with a qualified name needs an earlier declaration, so another folder calls for
    // declarations of both functions in one of the included headers.
    std::string result =
        fmt::format("#include \"engine/reflection/registry.h\"\n"
                    "#include \"protocol/message_type.h\"\n{0}\nusing namespace protocol;\n\n{1}\n"
                    "std::span<const MessageFile* const> protocol::{2}Files()\n"
                    "{{\n    static const MessageFile* const files[] = {{\n{3}    }};\n    return "
                    "files;\n}}\n\n"
                    "std::span<const EnumType> protocol::{2}Enums()\n{{\n",
                    includes, declarations, folder, entries);
    // Again no empty array: the function returns an empty span instead.
    if (enums.empty())
        return result + "    return {};\n}\n";
    return result + fmt::format("    static const EnumType enums[] = {{\n{}    }};\n"
                                "    return enums;\n}}\n",
                                enums);
}

}

GeneratedFiles write(const std::vector<const FileDescriptor*>& files, const std::string& folder)
{
    // Both parts go into one file in this order, because the text of enumEntries has no includes
    // of its own and uses those that index writes at the top.
    GeneratedFiles result{{"index.cpp", index(files, folder) + enumEntries(files, folder)}};
    for (const FileDescriptor* file : files) {
        if (!file->message_type_count())
            continue;
        result[baseName(*file) + ".cpp"] = source(*file, folder);
        if (!file->package().empty())
            result[baseName(*file) + ".h"] = messageHeader(*file, folder);
        else
            for (int i = 0; i < file->message_type_count(); ++i) {
                // Rows are named after the message and not the file: `items.proto` with the rows
                // `Item` and `Price` yields `items.cpp`, `Item.h` and `Price.h`. The includes in
                // source and rowHeader count on these names.
                const Descriptor& row = *file->message_type(i);
                result[row.name() + ".h"] = rowHeader(row, folder);
            }
    }
    return result;
}

}
