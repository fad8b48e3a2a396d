/*
 * Converts between Lua tables and protobuf's binary form for message types that are known only at
 * run time. registerFiles puts descriptions into a pool, and Messages::make creates empty messages
 * from it by name, so a type must be registered before it is used. encodeMessage fills such a
 * message from a table and serializes it; decodeMessage parses one and pushes it as a table. Both
 * go through the fields of the descriptor, choose the accessor by the field's C++ type and recurse
 * into nested messages. The module's functions share one Messages object as their upvalue.
 */
#include "engine/base/log.h"
#include "engine/script/lua_stack.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/dynamic_message.h>

// The module "protobuf.c": register(descriptions) takes the binary form of .proto files, then
// encode(name, table) and decode(name, payload) convert messages by their full names.
namespace reflect {
namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

const char schemaMetatable[] = "protobuf.messages";

// Holds the registered types and collects the pool's errors. The factory uses the pool, so it is
// declared after it and destroyed before it. Messages from make() depend on both and must not
// outlive this object.
struct Messages : google::protobuf::DescriptorPool::ErrorCollector {
    google::protobuf::DescriptorPool pool;
    google::protobuf::DynamicMessageFactory factory{&pool};
    std::string problem;

    void AddError(const std::string& file, const std::string& element, const Message*,
                  ErrorLocation, const std::string& message) override
    {
        // Each error overwrites the one before, so registerFiles reports the last.
        problem = file + ": " + element + ": " + message;
    }
    std::unique_ptr<Message> make(const std::string& name)
    {
        const auto* type = pool.FindMessageTypeByName(name);
        if (!type)
            throw engine::NameFault("no message " + name + " is registered");
        // The prototype belongs to the factory; New() makes a separate, empty message that the
        // caller owns.
        return std::unique_ptr<Message>(factory.GetPrototype(type)->New());
    }
};

Messages& messagesOf(lua_State* state)
{
    // Valid only in functions that openProtobuf registers, as it gives them the object as their
    // first upvalue.
    return *static_cast<Messages*>(lua_touserdata(state, lua_upvalueindex(1)));
}

int registerFiles(lua_State* state)
{
    Messages& messages = messagesOf(state);
    google::protobuf::FileDescriptorSet files;
    if (!files.ParseFromString(readText(state, 1)))
        throw engine::KindFault("these are no descriptions of messages");
    // The pool resolves imports while it builds a file, so a file must come after those it
    // imports. If one fails, the files before it stay registered.
    for (const auto& file : files.file())
        if (!messages.pool.BuildFileCollectingErrors(file, &messages))
            throw engine::NameFault(messages.problem);
    return 0;
}

// Needed early, as storeTop and fill call each other for nested messages.
void fill(Message& message, lua_State* state, int table);

// The common form of Reflection's setters and adders. T must be the field's own C++ type, since
// Reflection treats a mismatch as a fatal error.
template<class T>
using Store = void (Reflection::*)(Message*, const FieldDescriptor*, T) const;

template<class T>
void store(Message& message, const FieldDescriptor& field, const Value& value, Store<T> set,
           Store<T> add)
{
    (message.GetReflection()->*(field.is_repeated() ? add : set))(&message, &field, value.to<T>());
}

// Stores the value at the top of the stack in a field, or adds it to a repeated one.
void storeTop(Message& message, const FieldDescriptor& field, lua_State* state)
{
    const Reflection& reflection = *message.GetReflection();
    // T is deduced from both accessors at once, so a setter and an adder of different types don't
    // compile.
    const auto put = [&]<class T>(Store<T> set, Store<T> add) {
        store(message, field, read(state, -1), set, add);
    };
    switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32: return put(&Reflection::SetInt32, &Reflection::AddInt32);
    case FieldDescriptor::CPPTYPE_INT64: return put(&Reflection::SetInt64, &Reflection::AddInt64);
    case FieldDescriptor::CPPTYPE_UINT32:
        return put(&Reflection::SetUInt32, &Reflection::AddUInt32);
    case FieldDescriptor::CPPTYPE_UINT64:
        return put(&Reflection::SetUInt64, &Reflection::AddUInt64);
    case FieldDescriptor::CPPTYPE_DOUBLE:
        return put(&Reflection::SetDouble, &Reflection::AddDouble);
    case FieldDescriptor::CPPTYPE_FLOAT: return put(&Reflection::SetFloat, &Reflection::AddFloat);
    case FieldDescriptor::CPPTYPE_BOOL: return put(&Reflection::SetBool, &Reflection::AddBool);
    // Enums go through the int accessors here and in pushField, so decoded tables hold numbers and
    // not names.
    case FieldDescriptor::CPPTYPE_ENUM:
        return put(&Reflection::SetEnumValue, &Reflection::AddEnumValue);
    // This C++ type covers both string and bytes fields.
    case FieldDescriptor::CPPTYPE_STRING:
        return put(&Reflection::SetString, &Reflection::AddString);
    case FieldDescriptor::CPPTYPE_MESSAGE:
        // The nested message is created inside its parent, which owns it, and filled in place. So
        // even an empty table makes the field present. The table's index is passed as an absolute
        // one, because fill pushes more values.
        return fill(field.is_repeated() ? *reflection.AddMessage(&message, &field)
                                        : *reflection.MutableMessage(&message, &field),
                    state, lua_gettop(state));
    }
}

// A misspelt field would go missing without a word.
void warnOfUnknownFields(const google::protobuf::Descriptor& type, lua_State* state, int table)
{
    const StackScope scope(state);
    // Level 1 is the code that called encode, so the warning names the script's line, for nested
    // messages as well.
    luaL_where(state, 1);
    const std::string place = lua_tostring(state, -1);
    // luaL_tolstring pushes a text of its own and leaves the key as it is; converting a number key
    // in place would confuse lua_next. The text and the value are popped, and the key stays for
    // the next step.
    for (lua_pushnil(state); lua_next(state, table); lua_pop(state, 2))
        if (const std::string name = luaL_tolstring(state, -2, nullptr);
            !type.FindFieldByName(name))
            engine::Log::warning(place + type.full_name() + " has no field '" + name + "'");
}

// Walks the fields of the type, not the keys of the table. A field that is nil in the table stays
// unset, and unknown keys only cause a warning.
void fill(Message& message, lua_State* state, int table)
{
    luaL_checktype(state, table, LUA_TTABLE);
    luaL_checkstack(state, LUA_MINSTACK, nullptr);
    const auto& type = *message.GetDescriptor();
    warnOfUnknownFields(type, state, table);
    for (int i = 0; i < type.field_count(); ++i) {
        const FieldDescriptor& field = *type.field(i);
        const StackScope scope(state);
        if (lua_getfield(state, table, field.name().c_str()) == LUA_TNIL)
            continue;
        if (!field.is_repeated()) {
            storeTop(message, field, state);
            continue;
        }
        luaL_checktype(state, -1, LUA_TTABLE);
        // The list ends at its first nil: of {1, nil, 3} only 1 is stored. The pop after each item
        // brings the list back to the top for the next lua_geti.
        for (lua_Integer item = 1; lua_geti(state, -1, item) != LUA_TNIL; ++item, lua_pop(state, 1))
            storeTop(message, field, state);
    }
}

void pushMessage(lua_State* state, const Message& message);

// The getters of single fields; LoadItem is the form for repeated ones, with the item's index from
// 0.
template<class T>
using Load = T (Reflection::*)(const Message&, const FieldDescriptor*) const;
template<class T>
using LoadItem = T (Reflection::*)(const Message&, const FieldDescriptor*, int) const;

// Pushes the value of a field, or one item of a repeated field.
void pushField(lua_State* state, const Message& message, const FieldDescriptor& field, int item)
{
    const Reflection& reflection = *message.GetReflection();
    const auto load = [&]<class T>(Load<T> get, LoadItem<T> getItem) {
        // For a single field the item is ignored, and pushMessage passes 0.
        push(state, field.is_repeated() ? (reflection.*getItem)(message, &field, item)
                                        : (reflection.*get)(message, &field));
    };
    switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32:
        return load(&Reflection::GetInt32, &Reflection::GetRepeatedInt32);
    case FieldDescriptor::CPPTYPE_INT64:
        return load(&Reflection::GetInt64, &Reflection::GetRepeatedInt64);
    case FieldDescriptor::CPPTYPE_UINT32:
        return load(&Reflection::GetUInt32, &Reflection::GetRepeatedUInt32);
    case FieldDescriptor::CPPTYPE_UINT64:
        return load(&Reflection::GetUInt64, &Reflection::GetRepeatedUInt64);
    case FieldDescriptor::CPPTYPE_DOUBLE:
        return load(&Reflection::GetDouble, &Reflection::GetRepeatedDouble);
    case FieldDescriptor::CPPTYPE_FLOAT:
        return load(&Reflection::GetFloat, &Reflection::GetRepeatedFloat);
    case FieldDescriptor::CPPTYPE_BOOL:
        return load(&Reflection::GetBool, &Reflection::GetRepeatedBool);
    case FieldDescriptor::CPPTYPE_ENUM:
        return load(&Reflection::GetEnumValue, &Reflection::GetRepeatedEnumValue);
    case FieldDescriptor::CPPTYPE_STRING:
        return load(&Reflection::GetString, &Reflection::GetRepeatedString);
    case FieldDescriptor::CPPTYPE_MESSAGE:
        return pushMessage(state, field.is_repeated()
                                      ? reflection.GetRepeatedMessage(message, &field, item)
                                      : reflection.GetMessage(message, &field));
    }
}

// Pushes a message as a table. All fields are in it, with their defaults if they aren't set, except
// for messages that are missing.
void pushMessage(lua_State* state, const Message& message)
{
    // Each nested message adds its table to the stack before its parent is finished, so every
    // level asks for its own space.
    luaL_checkstack(state, LUA_MINSTACK, nullptr);
    const Reflection& reflection = *message.GetReflection();
    const auto& type = *message.GetDescriptor();
    lua_newtable(state);
    for (int i = 0; i < type.field_count(); ++i) {
        const FieldDescriptor& field = *type.field(i);
        // A repeated field gives a table even when it is empty, so scripts can loop over it
        // without a check. A missing message is left out instead, since a type that contains
        // itself would otherwise be expanded without end.
        if (field.is_repeated()) {
            lua_newtable(state);
            for (int item = 0; item < reflection.FieldSize(message, &field); ++item) {
                pushField(state, message, field, item);
                // Protobuf counts items from 0 and Lua from 1.
                lua_rawseti(state, -2, item + 1);
            }
        } else if (!field.message_type() || reflection.HasField(message, &field))
            pushField(state, message, field, 0);
        else
            continue;
        lua_setfield(state, -2, field.name().c_str());
    }
}

int encodeMessage(lua_State* state)
{
    const std::string name = readText(state, 1);
    const auto message = messagesOf(state).make(name);
    fill(*message, state, 2);
    // Checks the required fields, including those of nested messages, as serializing expects them
    // to be set. The fault names the ones that are missing.
    if (!message->IsInitialized())
        throw engine::KeyFault(name + " lacks " + message->InitializationErrorString());
    const std::string payload = message->SerializeAsString();
    // The length is given because a payload may contain zero bytes.
    lua_pushlstring(state, payload.data(), payload.size());
    return 1;
}

// The payload is a text or the stream of a reply, which is read from its beginning, whatever its
// position is.
int decodeMessage(lua_State* state)
{
    const std::string name = readText(state, 1);
    const auto message = messagesOf(state).make(name);
    const Value payload = read(state, 2);
    const engine::Bytes bytes = payload.is<Ref<engine::Stream>>()
                                    ? payload.exact<Ref<engine::Stream>>()->bytes
                                    : payload.to<engine::Bytes>();
    // Parsing also fails if a required field is missing. Fields that the type doesn't know cause
    // no failure, but don't appear in the table.
    if (!message->ParseFromArray(bytes.data(), int(bytes.size())))
        throw engine::KindFault("the payload is no " + name);
    pushMessage(state, *message);
    return 1;
}

int close(lua_State* state)
{
    // Runs the destructor alone, as Lua frees the userdata's memory itself.
    static_cast<Messages*>(lua_touserdata(state, 1))->~Messages();
    return 0;
}

}

int openProtobuf(lua_State* state)
{
    const luaL_Reg functions[] = {{"register", guarded<registerFiles>},
                                  {"encode", guarded<encodeMessage>},
                                  {"decode", guarded<decodeMessage>},
                                  {nullptr, nullptr}};
    // Only makes the table; the functions follow below, once their shared upvalue is on the stack.
    luaL_newlibtable(state, functions);
    new (lua_newuserdatauv(state, sizeof(Messages), 0)) Messages;
    luaL_newmetatable(state, schemaMetatable);
    lua_pushcfunction(state, close);
    // Must be set before the metatable is attached: Lua marks an object for finalization only if
    // __gc is there at that moment.
    lua_setfield(state, -2, "__gc");
    lua_setmetatable(state, -2);
    // Takes the userdata off the stack as the upvalue of each function, which keeps it alive as
    // long as one of them is, and leaves the module's table as the result.
    luaL_setfuncs(state, functions, 1);
    return 1;
}

}
