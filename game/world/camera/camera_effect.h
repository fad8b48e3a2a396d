#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// The camera's part in a change of map: it shows the cover between two maps of one terrain,
// preloads the NPCs' models, and tells when the player has the world back.
class CameraEffect : public Component, public Listener {
public:
    struct LoadNpcParam : Object {
        List<int32_t> npcList;
        int32_t index = 0;  // of the next model to load
    };

    void CloseLoading();
    Routine DelayToCloseLoading();
    void Over();
    void DestroyMapLoading();  // ends the change of map at once
    void StopShake();
    List<int32_t> GetMapNpcAvatarList(const Text& mapID);  // none for a map without models

    bool showLoading = false;
    // An NPC's greeting that waits until the change of map has ended.
    bool DelyPlayNpcSound = false;
    Text NpcName;
    Vec3 NpcPos;
    Ref<Node> storyLoading;

protected:
    void onCreate() override;

private:
    void OpenMapLoading(int32_t isSameMapData);
    Routine showStoryLoading();
    void PreLoadOnLoading();
    void LoadNextNpc(const List<int32_t>& list, int32_t index);
    void OnLoadOneNpcOk(const Ref<Node>& model, const Value& param);
    Routine closeSoon();
    void QuitMapLoading();
    Routine MoveIn();

    RoutineHandle OverTasklet, delayCloseTasklet;
    Map<Text, List<int32_t>> mapID2NpcAvatarList = nullptr;
    bool stopPreLoad = false;
};
