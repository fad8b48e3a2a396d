/*
 * Runs the client's Lua through one component that owns a single Lua environment. onCreate makes
 * the environment, runs the entry script and keeps two of its global functions; running scripts or
 * making tables depends on that having happened. Scripts for scene objects each get a table for
 * their names, from which the functions with known event names are stored per object and later
 * called by name. A patch runs only if its digest matches trustedPatch, and its OnDestroy is held
 * until the next accepted patch or the end of the component.
 */
#include "core/scripts/lua_manager.h"

#include "core/diagnostics/log.h"
#include "engine/script/method_patch.h"

#include <fmt/format.h>
#include <openssl/evp.h>

// InitializeKilnEvent collects just these names from a script, and events are looked up by the
// same spelling. KILN_EVENT_SIZE has to match the list: if it is too large, the array ends in
// empty names.
const std::array<Text, NewLuaManager::KILN_EVENT_SIZE> NewLuaManager::KILN_EVENT_ARRAY = {
    "OnCreate",     "OnStart",     "OnEnable",  "OnDisable", "OnFrame",
    "OnFixedFrame", "OnLateFrame", "OnDestroy", "OnQuit"};
bool NewLuaManager::Destroyed = false;
Text NewLuaManager::trustedPatch;
Ref<NewLuaManager> NewLuaManager::_instance;

namespace {

std::optional<Text> findScript(const Text& module)
{
    const auto script = builtin<TextAsset>("lua/" + module);
    return script ? std::optional(script->text()) : std::nullopt;
}

void call(const Ref<LuaFunction>& function)
{
    if (function)
        function->call({});
}

}

Ref<NewLuaManager> NewLuaManager::Instance()
{
    if (!_instance) {
        Destroyed = false;
        // The result isn't used, because onCreate sets _instance. The return below relies on
        // onCreate having run by then.
        Node::create("NewLuaManager")->add<NewLuaManager>();
    }
    return _instance;
}

void NewLuaManager::onCreate()
{
    _instance = this;  // set before the entry script runs, which may ask for it
    _luaEnv = make<LuaEnvironment>(findScript);
    const Ref<LuaTable> globals = _luaEnv->globals();
    _luaEnv->run("require 'new_lua_manager_main'", "chunk", globals);
    _entryPointAction = globals->function("EntryPoint");
    _registerProtobufAction = globals->function("RegisterProtobuf");
    // The top level of the entry script has already run, so it finds no "this" from here;
    // EntryPoint, called next, does.
    globals->set("this", _instance);
    call(_entryPointAction);
}

void NewLuaManager::onFrame()
{
    _luaEnv->tick();
}

Ref<LuaTable> NewLuaManager::NewTable()
{
    return _luaEnv->newTable();
}

Text NewLuaManager::DigestOf(const Text& luaCode)
{
    std::array<uint8_t, 32> digest;
    EVP_Digest(luaCode.data(), luaCode.size(), digest.data(), nullptr, EVP_sha256(), nullptr);
    return fmt::format("{:02x}", fmt::join(digest, ""));
}

bool NewLuaManager::PatchScript(const Text& luaCode, const Text& chunkName)
{
    // DigestOf writes 64 lowercase digits and the comparison is exact, so a trusted digest in
    // capitals matches nothing.
    if (DigestOf(luaCode) != trustedPatch) {
        LoggerHelper::Error(
            "The patch " + chunkName +
            (trustedPatch.empty()
                 ? " can't run: the service must announce its patch_sha256 over HTTPS"
                 : " isn't the one that the service announced by patch_sha256"));
        return false;
    }
    // Comes after the check, so a refused patch leaves the current one in place.
    endPatch();
    const Ref<LuaTable> names = NewTable();
    reflect::MethodPatch::allOrNothing([&] { _luaEnv->run(luaCode, chunkName, names); });
    _patchDestroyAction = names->function("OnDestroy");
    return true;
}

void NewLuaManager::endPatch()
{
    // The field is emptied before the call, so the function can't run twice, even if it leads back
    // here.
    const Ref<LuaFunction> last = std::exchange(_patchDestroyAction, nullptr);
    guard("the end of the patch", [&] { call(last); });
}

Ref<LuaTable> NewLuaManager::LoadScriptSceneNode(const Text& luaCode, const Text& chunkName,
                                                 const Ref<Node>& obj)
{
    const Ref<LuaTable> names = NewTable();
    _luaEnv->run(luaCode, chunkName, names);
    InitializeKilnEvent(obj, names);
    names->set("this", obj);
    return names;
}

void NewLuaManager::InitializeKilnEvent(const Ref<Node>& obj, const Ref<LuaTable>& luaTable)
{
    Actions actions;
    for (const Text& name : KILN_EVENT_ARRAY)
        if (const Ref<LuaFunction> action = luaTable->function(name))
            actions.add(name, action);
    // An object whose script defines none of the events gets no entry, and CallKilnEvent returns
    // early for it.
    if (!actions.empty())
        _kilnEventActions.add(obj, actions);
}

void NewLuaManager::CallKilnEvent(const Ref<Node>& obj, const Text& eventName)
{
    const Actions* actions = _kilnEventActions.find(obj);
    if (!actions)
        return;
    // `actions` points into the map, so the function is taken out before the entry is removed.
    // Since the removal comes before the call, a script that raises OnDestroy again for the same
    // object finds nothing.
    const Ref<LuaFunction> action = actions->get(eventName);
    if (eventName == "OnDestroy")
        _kilnEventActions.remove(obj);
    call(action);
}

void NewLuaManager::CallChildDestroyEvent()
{
    for (const auto& [obj, actions, removed] : _kilnEventActions) {
        if (!obj || obj == node())
            continue;
        // Both functions are held before either runs, so OnDestroy is still at hand if OnDisable
        // leads to the removal of this entry.
        const Ref<LuaFunction> disable = actions.get("OnDisable"),
                               destroy = actions.get("OnDestroy");
        if (obj->activeInTree())
            guard("the end of a script", [&] { call(disable); });
        guard("the end of a script", [&] { call(destroy); });
    }
}

void NewLuaManager::RegisterProtobuf(const std::optional<Bytes>& protobufAssetBytes)
{
    if (protobufAssetBytes && _registerProtobufAction)
        _registerProtobufAction->call(std::array{Value(*protobufAssetBytes)});
}

void NewLuaManager::onDestroy()
{
    // Set before the end functions run, so code that they reach already sees it. The map is
    // cleared last because CallChildDestroyEvent reads it.
    Destroyed = true;
    endPatch();
    CallChildDestroyEvent();
    _entryPointAction = nullptr;
    _registerProtobufAction = nullptr;
    _kilnEventActions.clear();
}
