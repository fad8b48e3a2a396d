/*
 * Carries values between Lua's stack and the client's Value. push chooses the Lua type by the kind
 * of the value, and read goes the other way, calling itself through readTable for nested tables.
 * What has no counterpart, such as a coroutine, ends in a KindFault.
 */
#include "engine/script/lua_stack.h"

namespace reflect {
namespace {

using engine::Kind;
using engine::ValueList;
using engine::ValueMap;

// Bounds the recursion of read and readTable, which a table that contains itself would never end.
// The outermost table is read at depth 0, so 50 nested tables pass and the 51st throws.
constexpr int deepestTable = 50;

Value readTable(lua_State* state, int table, int depth);

Value read(lua_State* state, int index, int depth)
{
    switch (lua_type(state, index)) {
    case LUA_TNIL:
    case LUA_TLIGHTUSERDATA:  // stands for null, such as that of JSON
        return {};
    case LUA_TBOOLEAN: return bool(lua_toboolean(state, index));
    case LUA_TNUMBER: {
        // This tests how Lua stores the number, not its value, so 3.0 stays a double.
        if (!lua_isinteger(state, index))
            return lua_tonumber(state, index);
        const int64_t number = lua_tointeger(state, index);
        // Takes the narrower kind if the number survives the cast: 2147483647 becomes an Int32,
        // while 2147483648 would wrap to a negative number and so stays an Int64.
        return number == int32_t(number) ? Value(int32_t(number)) : Value(number);
    }
    case LUA_TSTRING: return readText(state, index);
    case LUA_TFUNCTION: lua_pushvalue(state, index); return engine::make<LuaFunction>(state);
    case LUA_TTABLE:
        if (depth == deepestTable)
            throw engine::KindFault("a table inside itself can't leave the scripts");
        // The index must be absolute, because readTable pushes keys and values, which would shift
        // a negative one.
        return readTable(state, lua_absindex(state, index), depth + 1);
    case LUA_TUSERDATA: return readObject(state, index);
    default: throw engine::KindFault("a coroutine can't leave the scripts");
    }
}

// Returns a table with the keys 1 to n as a list, and any other as a map.
Value readTable(lua_State* state, int table, int depth)
{
    luaL_checkstack(state, LUA_MINSTACK, nullptr);
    // Also clears the key and value left on the stack when a nested read throws in the middle of a
    // loop.
    const StackScope scope(state);
    const int64_t size = int64_t(lua_rawlen(state, table));
    ValueList items;
    ValueMap entries;
    int64_t count = 0;
    for (lua_pushnil(state); lua_next(state, table); lua_pop(state, 1))
        ++count;
    // {10, 20, x = 1} has size 2 but 3 entries, so it becomes a map. An empty table has 0 of both
    // and becomes an empty list.
    if (count == size) {
        for (int64_t i = 1; i <= size; ++i, lua_pop(state, 1)) {
            lua_rawgeti(state, table, i);
            items.add(read(state, -1, depth));
        }
        return items;
    }
    for (lua_pushnil(state); lua_next(state, table); lua_pop(state, 1))
        entries.set(read(state, -2, depth), read(state, -1, depth));
    return entries;
}

}

void push(lua_State* state, const Value& value)
{
    switch (value.kind()) {
    case Kind::None: return lua_pushnil(state);
    case Kind::Bool: return lua_pushboolean(state, value.exact<bool>());
    case Kind::Int32:
    case Kind::UInt32:
    case Kind::Int64: return lua_pushinteger(state, value.to<int64_t>());
    // Lua's integers are signed, so the bits are kept but values from 2^63 on arrive negative:
    // 2^64 - 1 becomes -1.
    case Kind::UInt64: return lua_pushinteger(state, int64_t(value.exact<uint64_t>()));
    case Kind::Float:
    case Kind::Double: return lua_pushnumber(state, value.to<double>());
    case Kind::Text: {
        const Text text = value.exact<Text>();
        lua_pushlstring(state, text.data(), text.size());
        return;
    }
    // Lua has one string type for both, so bytes that a script hands back are read as Text.
    case Kind::Bytes: {
        const engine::Bytes bytes = value.exact<engine::Bytes>();
        lua_pushlstring(state, reinterpret_cast<const char*>(bytes.data()), bytes.size());
        return;
    }
    case Kind::List:
        return pushObject(state, engine::make<engine::Boxed<ValueList>>(value.exact<ValueList>()));
    case Kind::Map:
        return pushObject(state, engine::make<engine::Boxed<ValueMap>>(value.exact<ValueMap>()));
    case Kind::Stream:
    case Kind::Reference: return pushObject(state, value.to<Ref<Object>>());
    }
}

Value read(lua_State* state, int index)
{
    return read(state, index, 0);
}

Text readText(lua_State* state, int index)
{
    if (!lua_isstring(state, index))
        throw engine::KindFault(Text("expected a text, not a ") + luaL_typename(state, index));
    lua_pushvalue(state, index);  // a copy, as lua_tolstring turns a number on the stack into text
    size_t size;
    const char* const characters = lua_tolstring(state, -1, &size);
    const Text text(characters, size);
    // The pop comes last, because Lua may free the characters once their string is off the stack.
    lua_pop(state, 1);
    return text;
}

std::vector<Value> readFrom(lua_State* state, int first)
{
    std::vector<Value> values;
    for (int index = first; index <= lua_gettop(state); ++index)
        values.push_back(read(state, index));
    return values;
}

}
