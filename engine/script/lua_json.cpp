/*
 * Turns JSON text into Lua values and back. For decoding, the parser reports each piece of the
 * text to Reader, which pushes it on Lua's stack and moves it into the table that encloses it. For
 * encoding, toJson walks the Lua value recursively and builds a JSON value, which encode then
 * writes as text. Both directions share the metatable that marks lists, so an empty list that was
 * decoded is encoded as a list again.
 */
#include "engine/script/lua_stack.h"

#include <nlohmann/json.hpp>

// The module "rapidjson": encode(value), decode(text), array(table) and null. encode() writes an
// empty table as an object, unless array() has marked it as a list. decode() marks each list that
// it reads.
namespace reflect {
namespace {

using nlohmann::json;

const char arrayMetatable[] = "json.array";
// Depth counts from 0, so values at depths 0 to 99 are converted. The limit also ends the
// recursion for a table that contains itself.
constexpr int deepest = 100;

void markArray(lua_State* state)
{
    // Gives the same metatable at each call after the first, which the comparison in toJson relies
    // on.
    luaL_newmetatable(state, arrayMetatable);
    lua_setmetatable(state, -2);
}

// Builds Lua's tables while the JSON text is read. A key waits on Lua's stack for its value.
class Reader final : public json::json_sax_t {
public:
    explicit Reader(lua_State* state) : state_(state) {}

    bool null() override
    {
        // Not nil, since setting a key to nil would drop it from the table. It equals the module's
        // null, so scripts can compare the two.
        lua_pushlightuserdata(state_, nullptr);
        return store();
    }
    bool boolean(bool value) override
    {
        lua_pushboolean(state_, value);
        return store();
    }
    bool number_integer(int64_t value) override
    {
        lua_pushinteger(state_, value);
        return store();
    }
    bool number_unsigned(uint64_t value) override
    {
        // Lua's integers are signed: 9223372036854775807 stays an integer, while
        // 9223372036854775808 becomes a float and may stand for its neighbours, too.
        if (std::in_range<int64_t>(value))
            lua_pushinteger(state_, int64_t(value));
        else
            lua_pushnumber(state_, double(value));
        return store();
    }
    bool number_float(double value, const std::string&) override
    {
        lua_pushnumber(state_, value);
        return store();
    }
    bool string(std::string& value) override
    {
        lua_pushlstring(state_, value.data(), value.size());
        return store();
    }
    bool binary(json::binary_t&) override { return false; }
    bool start_object(size_t) override { return open(0); }
    bool start_array(size_t) override
    {
        open(1);
        markArray(state_);
        return true;
    }
    bool key(std::string& name) override
    {
        lua_pushlstring(state_, name.data(), name.size());
        return true;
    }
    bool end_object() override { return close(); }
    bool end_array() override { return close(); }
    bool parse_error(size_t, const std::string&, const json::exception& problem) override
    {
        error = problem.what();
        return false;
    }

    std::string error;

private:
    bool open(int64_t firstIndex)
    {
        // Each open level keeps its table on the stack, and in an object also the key that waits,
        // so the space needed grows with the depth.
        luaL_checkstack(state_, LUA_MINSTACK, "the JSON text is nested too deeply");
        lua_newtable(state_);
        places_.push_back(firstIndex);
        return true;
    }
    bool close()
    {
        // The finished table leaves places_ first, so that store() puts it into its parent and not
        // into itself.
        places_.pop_back();
        return store();
    }
    // Takes the value at the top of the stack. In an array the table lies right below it; in an
    // object the key is between them. For [7,8], open(1) sets the place to 1, 7 goes to index 1
    // and 8 to index 2. Without an open table the value is the whole result and stays on the
    // stack.
    bool store()
    {
        if (places_.empty())
            return true;
        if (int64_t& place = places_.back())
            lua_rawseti(state_, -2, place++);
        else
            lua_rawset(state_, -3);
        return true;
    }

    lua_State* state_;
    std::vector<int64_t> places_;  // for each open table, an array's next index, or 0 for an object
};

int decode(lua_State* state)
{
    Reader reader(state);
    if (json::sax_parse(readText(state, 1), &reader))
        return 1;
    // Tables begun before the error may still lie below, but Lua takes only the top two values as
    // results.
    lua_pushnil(state);
    lua_pushlstring(state, reader.error.data(), reader.error.size());
    return 2;
}

json toJson(lua_State* state, int index, int depth)
{
    if (depth == deepest)
        throw engine::KindFault("the table is nested too deeply for JSON");
    luaL_checkstack(state, LUA_MINSTACK, nullptr);
    const StackScope scope(state);
    // A relative index such as -1, which the recursive calls pass, would point elsewhere after the
    // next push.
    index = lua_absindex(state, index);
    switch (lua_type(state, index)) {
    case LUA_TNIL:
    case LUA_TLIGHTUSERDATA: return nullptr;
    case LUA_TBOOLEAN: return bool(lua_toboolean(state, index));
    case LUA_TNUMBER:
        // Keeps the two kinds of number apart: 1 is written as 1, and 1.0 as 1.0.
        return lua_isinteger(state, index) ? json(lua_tointeger(state, index))
                                           : json(lua_tonumber(state, index));
    case LUA_TSTRING: return readText(state, index);
    case LUA_TTABLE: break;
    default: throw engine::KindFault(std::string("JSON has no ") + luaL_typename(state, index));
    }

    const int64_t size = int64_t(lua_rawlen(state, index));
    // The comparison needs both metatables on the stack, and each step runs only if the one before
    // it pushed its own.
    const bool isMarked = lua_getmetatable(state, index) &&
                          luaL_getmetatable(state, arrayMetatable) == LUA_TTABLE &&
                          lua_rawequal(state, -1, -2);
    // A table with list items is written as a list, without its other keys: {7, a = 1} gives [7].
    if (size > 0 || isMarked) {
        json items = json::array();
        for (int64_t i = 1; i <= size; ++i) {
            lua_rawgeti(state, index, i);
            items.push_back(toJson(state, -1, depth + 1));
            lua_pop(state, 1);
        }
        return items;
    }
    json entries = json::object();
    // Only the value is popped, as lua_next needs the key to find the next entry.
    for (lua_pushnil(state); lua_next(state, index); lua_pop(state, 1))
        entries[readText(state, -2)] = toJson(state, -1, depth + 1);
    return entries;
}

int encode(lua_State* state)
{
    // An explicit nil passes and gives "null"; a call without an argument is an error.
    luaL_checkany(state, 1);
    const std::string text = toJson(state, 1, 0).dump();
    lua_pushlstring(state, text.data(), text.size());
    return 1;
}

int array(lua_State* state)
{
    if (lua_isnoneornil(state, 1))
        lua_newtable(state);
    else
        luaL_checktype(state, 1, LUA_TTABLE);
    markArray(state);
    return 1;
}

}

int openJson(lua_State* state)
{
    const luaL_Reg functions[] = {{"encode", guarded<encode>},
                                  {"decode", guarded<decode>},
                                  {"array", guarded<array>},
                                  {nullptr, nullptr}};
    luaL_newlib(state, functions);
    lua_pushlightuserdata(state, nullptr);
    lua_setfield(state, -2, "null");
    return 1;
}

}
