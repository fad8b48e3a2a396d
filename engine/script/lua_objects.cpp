#include "engine/reflection/former_names.h"
#include "engine/script/lua_stack.h"

#include <charconv>

// Objects, lists, maps and callbacks of the client in the hands of a script. Fields are read and
// written with a dot, methods called with a colon; lists count from 1.
namespace reflect {
namespace {

using engine::AnyBoxed;
using engine::Boxed;
using engine::Type;
using engine::ValueList;
using engine::ValueMap;
namespace Registry = engine::Registry;

const char objectMetatable[] = "client.object";
const char knownObjects = 0;  // its address is the key of the table with each object's userdata

Ref<Object>& objectAt(lua_State* state, int index)
{
    return *static_cast<Ref<Object>*>(luaL_checkudata(state, index, objectMetatable));
}

// The object that a script uses. If it is a box, `value` is the list, map or callback in it.
struct Target {
    Ref<Object> object;
    void* value = nullptr;
    const Type* type = nullptr;

    explicit Target(lua_State* state) : object(objectAt(state, 1))
    {
        if (const auto box = object.as<AnyBoxed>()) {
            value = box->address();
            type = &box->type();
        }
    }
};

int callMethod(lua_State* state)
{
    const Text method = lua_tostring(state, lua_upvalueindex(1));
    if (!luaL_testudata(state, 1, objectMetatable))
        throw engine::KindFault("methods are called with a colon: object:" + method + "()");
    const Ref<Object>& object = objectAt(state, 1);
    std::vector<Value> arguments = readFrom(state, 2);
    if (endsWithPayload(arguments))
        arguments.back() = decodeFor(Registry::classOf(*object), method, arguments.back());
    push(state, Registry::call(*object, method, arguments));
    return 1;
}

// Returns the class whose static methods count as methods of this one, too: "LabelExpand" for a
// Label. They get the object as their first argument.
Text expansionOf(const engine::Class& type)
{
    const Text name = type.name;
    return name.substr(name.rfind('.') + 1) + "Expand";
}

int callExpansion(lua_State* state)
{
    const Text expansion = expansionOf(Registry::classOf(*objectAt(state, 1)));
    const Text method = lua_tostring(state, lua_upvalueindex(1));
    push(state, Registry::callStatic(expansion, method, readFrom(state, 1)));
    return 1;
}

int readMember(lua_State* state, Object& object)
{
    const Text name = readText(state, 2);
    const engine::Class& type = Registry::classOf(object);
    if (Registry::field(type, name))
        push(state, Registry::get(object, name));
    else if (!Registry::methods(type, name).empty()) {
        lua_pushvalue(state, 2);
        lua_pushcclosure(state, guarded<callMethod>, 1);
    } else if (Registry::has(expansionOf(type), name)) {
        lua_pushvalue(state, 2);
        lua_pushcclosure(state, guarded<callExpansion>, 1);
    } else if (engine::FormerNames::isView(name) && Registry::field(type, "Data"))
        push(state, Registry::get(object, "Data"));
    else if (engine::FormerNames::isOtherHalf(type.name, name))
        lua_pushvalue(state, 1);
    else
        throw engine::NameFault(Text(type.name) + " has no '" + name + "'");
    return 1;
}

// Returns the key of a map. If the keys are numbers, scripts may also write them as texts.
Value keyAt(lua_State* state, const Target& map)
{
    const Value key = read(state, 2);
    int64_t number = 0;
    if (!key.is<Text>())
        return key;
    const Text text = key.exact<Text>();
    const char* const end = text.data() + text.size();
    const auto [readTo, fault] = std::from_chars(text.data(), end, number);
    if (readTo != end || fault != std::errc())
        return key;
    try {
        map.type->map->has(map.value, key);
        return key;
    } catch (const engine::KindFault&) {
        return number;
    }
}

int readMember(lua_State* state)
{
    const Target target(state);
    if (target.type && target.type->list && lua_isnumber(state, 2)) {
        const int64_t index = luaL_checkinteger(state, 2);
        const bool inside = index >= 1 && index <= target.type->list->size(target.value);
        push(state, inside ? target.type->list->get(target.value, int(index - 1)) : Value());
    } else if (target.type && target.type->map)
        push(state, target.type->map->get(target.value, keyAt(state, target)));
    else
        return readMember(state, *target.object);
    return 1;
}

// Sets an item of a list. As in Lua's own tables, an item behind the last one makes the list
// longer, and nil in the last place makes it shorter.
void writeItem(const engine::ListType& type, void* list, int64_t index, const Value& value)
{
    const int size = type.size(list);
    if (index < 1 || index > size + 1)
        throw engine::RangeFault("a list of " + std::to_string(size) + " has no place " +
                                 std::to_string(index));
    if (!value && index == size)
        type.removeAt(list, size - 1);
    else if (index <= size)
        type.set(list, int(index - 1), value);
    else if (value)
        type.add(list, value);
}

int writeMember(lua_State* state)
{
    const Target target(state);
    const Value value = read(state, 3);
    if (target.type && target.type->list && lua_isnumber(state, 2))
        writeItem(*target.type->list, target.value, luaL_checkinteger(state, 2), value);
    else if (target.type && target.type->map) {
        if (value)
            target.type->map->set(target.value, keyAt(state, target), value);
        else
            target.type->map->remove(target.value, keyAt(state, target));
    } else
        Registry::set(*target.object, readText(state, 2), value);
    return 0;
}

int measure(lua_State* state)
{
    const Target target(state);
    if (!target.type || !(target.type->list || target.type->map))
        throw engine::KindFault("only lists and maps have a length");
    lua_pushinteger(state, target.type->list ? target.type->list->size(target.value)
                                             : target.type->map->size(target.value));
    return 1;
}

// Returns the next key of a map with its value, or nothing at the end. The loop takes the keys that
// were there at its start.
int nextEntry(lua_State* state)
{
    const Target map(state);
    const auto keys = objectAt(state, lua_upvalueindex(1)).as<Boxed<ValueList>>();
    int64_t at = lua_tointeger(state, lua_upvalueindex(2));
    while (at < keys->value.size() && !map.type->map->has(map.value, keys->value[int(at)]))
        ++at;
    lua_pushinteger(state, at + 1);
    lua_replace(state, lua_upvalueindex(2));
    if (at >= keys->value.size())
        return 0;
    push(state, keys->value[int(at)]);
    push(state, map.type->map->get(map.value, keys->value[int(at)]));
    return 2;
}

int walk(lua_State* state)
{
    const Target target(state);
    if (target.type && target.type->map) {
        push(state, target.type->map->keys(target.value));
        lua_pushinteger(state, 0);
        lua_pushcclosure(state, guarded<nextEntry>, 2);
        lua_pushvalue(state, 1);
        return 2;
    }
    lua_getglobal(state, "ipairs");
    lua_pushvalue(state, 1);
    lua_call(state, 1, 3);
    return 3;
}

int callValue(lua_State* state)
{
    const Target target(state);
    const std::vector<Value> arguments = readFrom(state, 2);
    if (const auto function = target.object.as<engine::Callable>())
        push(state, function->call(arguments));
    else if (target.type && target.type->call) {
        target.type->call(target.value, arguments);
        return 0;
    } else
        throw engine::KindFault("only functions can be called");
    return 1;
}

int describe(lua_State* state)
{
    const Ref<Object>& object = objectAt(state, 1);
    if (object)
        lua_pushfstring(state, "%s %d", Registry::classOf(*object).name, object->instanceId());
    else
        lua_pushliteral(state, "none");
    return 1;
}

int forget(lua_State* state)
{
    objectAt(state, 1) = nullptr;  // not destroyed, as another finalizer may still use it
    return 0;
}

int isAlive(lua_State* state)
{
    lua_pushboolean(state, !lua_isnoneornil(state, 1) && objectAt(state, 1));
    return 1;
}

}

void openObjects(lua_State* state)
{
    luaL_newmetatable(state, objectMetatable);
    const luaL_Reg functions[] = {{"__index", guarded<readMember>},
                                  {"__newindex", guarded<writeMember>},
                                  {"__len", guarded<measure>},
                                  {"__pairs", guarded<walk>},
                                  {"__call", guarded<callValue>},
                                  {"__tostring", guarded<describe>},
                                  {"__gc", forget},
                                  {nullptr, nullptr}};
    luaL_setfuncs(state, functions, 0);
    lua_pop(state, 1);

    lua_newtable(state);
    lua_newtable(state);
    lua_pushliteral(state, "v");
    lua_setfield(state, -2, "__mode");
    lua_setmetatable(state, -2);
    lua_rawsetp(state, LUA_REGISTRYINDEX, &knownObjects);

    lua_register(state, "alive", guarded<isAlive>);
}

// Pushes an object. There is only one userdata for each, so that scripts can compare objects and
// use them as keys.
void pushObject(lua_State* state, const Ref<Object>& object)
{
    if (!object)
        return lua_pushnil(state);
    // A function or table that came from these scripts goes back as it was.
    const auto isOwn = [&](const auto& part) {
        return part && part->reference.environment.get() == &environmentOf(state);
    };
    if (const auto function = object.as<LuaFunction>(); isOwn(function))
        return function->reference.push(state);
    if (const auto table = object.as<LuaTable>(); isOwn(table))
        return table->reference.push(state);

    lua_rawgetp(state, LUA_REGISTRYINDEX, &knownObjects);
    if (lua_rawgetp(state, -1, object.get()) == LUA_TNIL) {
        lua_pop(state, 1);
        new (lua_newuserdatauv(state, sizeof(Ref<Object>), 0)) Ref<Object>(object);
        luaL_setmetatable(state, objectMetatable);
        lua_pushvalue(state, -1);
        lua_rawsetp(state, -3, object.get());
    }
    lua_remove(state, -2);
}

Value readObject(lua_State* state, int index)
{
    const Ref<Object>& object = objectAt(state, index);
    if (const auto list = object.as<Boxed<ValueList>>())
        return list->value;
    if (const auto map = object.as<Boxed<ValueMap>>())
        return map->value;
    return object;
}

}
