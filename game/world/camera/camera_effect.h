#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// The camera's side of a change of map: the cover between two maps of one terrain, the preload of
// the NPCs' models, and the moment at which the player has the world back.
class CameraEffect : public Component, public Listener {
public:
    struct LoadNpcParam : Object {
        List<int32_t> npcList;
        int32_t index = 0;  // of the next model to load
    };

    void CloseLoading();
    Routine DelayToCloseLoading();
    void Over();
    void DestroyMapLoading();  // ends the phase at once
    void StopShake();
    List<int32_t> GetMapNpcAvatarList(const Text& mapID);  // none for a map without models

    bool showLoading = false;
    // The greeting that waits for the end of the phase.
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
