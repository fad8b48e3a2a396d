/*
 * Each step of a dotted name is a Lua table that holds its full name under a private key and
 * shares one metatable. Looking up a key that the table lacks ends in readIndex, which tries the
 * members of the class first and otherwise makes a table for the longer name and keeps it in the
 * parent. Writes and calls go to the registry under the stored name. Former names are translated
 * in memberAt, before the registry is asked.
 */
#include "engine/reflection/former_names.h"
#include "engine/script/lua_stack.h"

// `client` leads to every class by its name: client.LogicLibrary.GuideManagerLogic. A class gives
// its static fields, methods and constants, and makes an object when it is called.
namespace reflect {
namespace {

using engine::Class;
using engine::Field;
using engine::Member;
using engine::Method;
namespace FormerNames = engine::FormerNames;
namespace Registry = engine::Registry;

const char metatableName[] = "client.class";
const char nameKey = 0;  // its address is the key under which a class table keeps its full name

Text nameAt(lua_State* state, int index)
{
    // The read is raw because __index would lead back here through readIndex.
    if (lua_type(state, index) != LUA_TTABLE || lua_rawgetp(state, index, &nameKey) != LUA_TSTRING)
        throw engine::KindFault("this is no class, such as client.Global");
    const Text name = lua_tostring(state, -1);
    lua_pop(state, 1);
    return name;
}

// The name isn't checked here: readIndex does so first, and openClasses passes an empty one for
// the root.
void pushClass(lua_State* state, const Text& name)
{
    lua_newtable(state);
    lua_pushlstring(state, name.data(), name.size());
    lua_rawsetp(state, -2, &nameKey);
    luaL_setmetatable(state, metatableName);
}

int callStatic(lua_State* state)
{
    const Text type = lua_tostring(state, lua_upvalueindex(1));
    const Text method = lua_tostring(state, lua_upvalueindex(2));
    std::vector<Value> arguments = readFrom(state, 1);
    if (endsWithPayload(arguments))
        arguments.back() = decodeFor(*Registry::find(type), method, arguments.back());
    push(state, Registry::callStatic(type, method, arguments));
    return 1;
}

// Constants win over static fields, and these over methods. If it returns false, nothing was
// pushed, and readIndex goes on to look for a class.
bool pushMember(lua_State* state, const Class& type, const Text& name)
{
    for (const engine::Constant& constant : type.constants)
        if (name == constant.name) {
            lua_pushinteger(state, constant.value);
            return true;
        }
    if (const Member<Field>* field = Registry::field(type, name); field && field->entry->isStatic) {
        push(state, Registry::getStatic(type.name, name));
        return true;
    }
    if (Registry::methods(type, name).empty())
        return false;
    lua_pushstring(state, type.name);
    lua_pushlstring(state, name.data(), name.size());
    lua_pushcclosure(state, guarded<callStatic>, 2);
    return true;
}

bool isKnown(const Text& name)
{
    return Registry::find(name) || FormerNames::anyWithin(name) ||
           std::ranges::any_of(Registry::classes(), [&](const Class* type) {
               // The dot makes only whole parts match: "LogicLibrary" leads to
               // LogicLibrary.GuideManagerLogic, but "Logic" doesn't.
               return std::string_view(type->name).starts_with(name + ".");
           });
}

int readIndex(lua_State* state)
{
    const Text parent = nameAt(state, 1);
    const Text name = luaL_checkstring(state, 2);
    // Members aren't kept in the table, so a static field is read anew at each access.
    const NamedMember member = memberAt(state, 1, name);
    if (member.type && pushMember(state, *member.type, member.name))
        return 1;

    const Text full = parent.empty() ? name : parent + "." + name;
    if (!isKnown(full))
        throw engine::NameFault("the client has no " + full);
    pushClass(state, full);
    // The key and a second reference to the table are used up by the raw set, which leaves the new
    // table on top as the result. A normal set would call writeIndex.
    lua_pushvalue(state, 2);
    lua_pushvalue(state, -2);
    lua_rawset(state, 1);  // the next access finds it at once
    return 1;
}

int writeIndex(lua_State* state)
{
    const NamedMember member = memberAt(state, 1, luaL_checkstring(state, 2));
    Registry::setStatic(member.type ? member.type->name : nameAt(state, 1), member.name,
                        read(state, 3));
    return 0;
}

int create(lua_State* state)
{
    // __call passes the class table itself first, so the constructor's arguments start at 2.
    push(state, Registry::create(nameAt(state, 1), readFrom(state, 2)));
    return 1;
}

}

void openClasses(lua_State* state)
{
    luaL_newmetatable(state, metatableName);
    const luaL_Reg functions[] = {{"__index", guarded<readIndex>},
                                  {"__newindex", guarded<writeIndex>},
                                  {"__call", guarded<create>},
                                  {nullptr, nullptr}};
    luaL_setfuncs(state, functions, 0);
    lua_pop(state, 1);
    pushClass(state, "");
    lua_setglobal(state, "client");
}

NamedMember memberAt(lua_State* state, int classIndex, const Text& name)
{
    const Text className = nameAt(state, classIndex);
    const engine::FormerMember* former = FormerNames::member(className, name);
    if (!former)
        return {Registry::find(className), name, {}};
    // The last dot splits class from member, as class names have dots, too: "A.B.c" gives the
    // class "A.B" and the member "c".
    const size_t dot = former->now.rfind('.');
    return {Registry::find(former->now.substr(0, dot)), Text(former->now.substr(dot + 1)),
            Text(former->message)};
}

const Class& classAt(lua_State* state, int index)
{
    const Text name = nameAt(state, index);
    if (const Class* type = Registry::find(name))
        return *type;
    throw engine::NameFault("the client has no class " + name);
}

}
