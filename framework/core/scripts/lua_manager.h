#pragma once

#include "engine/assets/resource.h"
#include "engine/names.h"
#include "engine/script/lua.h"

using reflect::LuaEnvironment;
using reflect::LuaFunction;
using reflect::LuaTable;

// The client's scripts: the entry script, the patch that came with the update, and the scripts that
// drive scene objects.
class NewLuaManager : public Component {
public:
    // The functions by which a script takes part in the life of its scene object.
    static constexpr int KILN_EVENT_SIZE = 9;
    static const std::array<Text, KILN_EVENT_SIZE> KILN_EVENT_ARRAY;

    static Ref<NewLuaManager> Instance();
    static bool Destroyed;

    // The SHA-256 of the patch that may run, in hexadecimal. Since a patch can do all that the
    // client can, the digest comes from the operator's service over HTTPS, or from the package.
    static Text trustedPatch;
    static Text DigestOf(const Text& luaCode);
    // Whether the list of resources is surely the operator's. If not, only templates of the package
    // may bring scripts.
    static inline bool trustsDownloads = false;
    // Ends the last patch and runs this one. If its digest isn't the trusted one, it only writes a
    // line to the log and returns false.
    bool PatchScript(const Text& luaCode, const Text& chunkName);

    // Runs a script for a scene object, and returns the table of the names that the script defines.
    Ref<LuaTable> LoadScriptSceneNode(const Text& luaCode, const Text& chunkName,
                                      const Ref<Node>& obj);
    Ref<LuaTable> NewTable();
    void InitializeKilnEvent(const Ref<Node>& obj, const Ref<LuaTable>& luaTable);
    void CallKilnEvent(const Ref<Node>& obj, const Text& eventName);
    void CallChildDestroyEvent();
    void RegisterProtobuf(const std::optional<Bytes>& protobufAssetBytes);

protected:
    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;

private:
    using Actions = Map<Text, Ref<LuaFunction>>;

    void endPatch();

    static Ref<NewLuaManager> _instance;
    Ref<LuaEnvironment> _luaEnv;
    Map<Ref<Node>, Actions> _kilnEventActions;
    Ref<LuaFunction> _entryPointAction;
    Ref<LuaFunction> _registerProtobufAction;
    Ref<LuaFunction> _patchDestroyAction;
};
