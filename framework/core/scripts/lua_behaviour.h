#pragma once

#include "core/helpers/small_records.h"
#include "core/scripts/lua_manager.h"

// Lets a script drive the scene object it sits on.
class LuaBehaviour : public Component {
public:
    LuaBehaviour();  // throws a Fault in a template that nobody vouches for

    Ref<TextAsset> luaAsset;
    Text chunkName;                       // how error messages call the script
    List<Ref<TextAsset>> protobufAssets;  // descriptions of the messages that the script reads
    List<StringToSceneNode> sceneNodes;   // scene objects that the script finds by name
    Ref<LuaTable> scriptTable;

    Ref<LuaFunction> GetAction(const Text& actionStr) const;
    void RegisterProtobuf();
    void InitSceneNode();

protected:
    void onCreate() override;
    void onStart() override;
    void onEnable() override;
    void onDisable() override;
    void onFrame() override;
    void onFixedFrame() override;
    void onLateFrame() override;
    void onDestroy() override;

private:
    void callScript(const Text& eventName);
};
