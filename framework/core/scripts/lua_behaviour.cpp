/*
 * Passes the life of a scene object on to its script. onCreate loads the script into scriptTable,
 * and each later engine event is forwarded by name through callScript. Those calls identify the
 * script by the node, while GetAction and InitSceneNode use the table, so these two need onCreate
 * to have run.
 */
#include "core/scripts/lua_behaviour.h"

#include "core/diagnostics/log.h"
#include "engine/assets/voucher.h"

LuaBehaviour::LuaBehaviour()
{
    if (!Voucher::isThere())
        throw Fault("nobody vouches for the script of a template");
}

void LuaBehaviour::onCreate()
{
    // Messages are registered before the script is loaded, and the scene nodes entered before
    // OnCreate, so that the script can use both there.
    RegisterProtobuf();
    scriptTable =
        NewLuaManager::Instance()->LoadScriptSceneNode(luaAsset->text(), chunkName, node());
    InitSceneNode();
    callScript("OnCreate");
}

void LuaBehaviour::RegisterProtobuf()
{
    // The try block stands inside the loop, so one bad asset is logged and the rest are still
    // registered.
    for (const Ref<TextAsset>& asset : protobufAssets)
        try {
            NewLuaManager::Instance()->RegisterProtobuf(asset->bytes());
        } catch (const std::exception& problem) {
            LoggerHelper::Error(problem.what());
            LoggerHelper::Error("register protobuf failed: " + (asset ? asset->name() : Text()));
        }
}

void LuaBehaviour::InitSceneNode()
{
    for (const StringToSceneNode& entry : sceneNodes)
        scriptTable->set(entry.name, entry.sceneNode);
}

Ref<LuaFunction> LuaBehaviour::GetAction(const Text& actionStr) const
{
    return scriptTable->function(actionStr);
}

void LuaBehaviour::callScript(const Text& eventName)
{
    NewLuaManager::Instance()->CallKilnEvent(node(), eventName);
}

void LuaBehaviour::onStart()
{
    callScript("OnStart");
}

void LuaBehaviour::onEnable()
{
    callScript("OnEnable");
}

void LuaBehaviour::onFrame()
{
    callScript("OnFrame");
}

void LuaBehaviour::onFixedFrame()
{
    callScript("OnFixedFrame");
}

void LuaBehaviour::onLateFrame()
{
    callScript("OnLateFrame");
}

void LuaBehaviour::onDisable()
{
    // While the game shuts down, the script manager may end before this object, and then there is
    // nothing to call.
    if (!NewLuaManager::Destroyed)
        callScript("OnDisable");
}

void LuaBehaviour::onDestroy()
{
    // Releases the table first; the call below goes by the node and doesn't use it. GetAction must
    // not be called from here on.
    scriptTable = nullptr;
    if (!NewLuaManager::Destroyed)
        callScript("OnDestroy");
}
