#pragma once

#include "engine/names.h"
#include "engine/scene/node.h"

class SceneHeadNameItemData;
class SceneHeadTalkItemData;

// Gives the objects of the map their name plates and speech bubbles, and takes them back.
class SceneUIManager {
public:
    static void Init();

    // `param` holds "userTempID", "modelTf", "objectType" and "show".
    static void UpdateScenePlayerHeadInfo(const ValueMap& param);
    static void InitSceneNpcTalk(uint32_t userTempID, const Ref<Node>& modelTf, const Text& npcName,
                                 const List<Text>& words, int32_t wordHeight, int32_t gap);
    // `param` holds "instanceID" and "show".
    static void ShowScenePlayerHeadInfo(const ValueMap& param);
    static void DestroySceneObjectHeadInfo(int32_t instanceID);
    static void DisposeSceneNpcTalk(int32_t instanceID);

    // Returns whether an NPC or a monster speaks, by these two columns of its row.
    static bool speaks(const Text& gap, const List<Text>& words);

    // The plates and bubbles by the instance id of their object's node.
    static Map<int32_t, Ref<SceneHeadNameItemData>> sceneObjHeadNames;
    static Map<int32_t, Ref<SceneHeadTalkItemData>> sceneNpcHeadsTalk;

private:
    static void giveBubble(uint32_t id, const Ref<Node>& modelTf, int32_t type);
};

// Moves all plates and bubbles, once the figures and the camera have moved.
class HeadWidgetMover : public Component {
protected:
    int frameOrder() const override { return 1000; }
    void onLateFrame() override;
};
