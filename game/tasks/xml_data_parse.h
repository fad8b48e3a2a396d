#pragma once

#include "engine/names.h"

class TargetPointer;

// Follows tasks for the player, and runs the links of texts: "event:", a kind, and its arguments,
// each behind a "_".
class XmlDataParse : public Component {
public:
    void StartToDoTask(int32_t taskid);
    void ParseLinkText(const Text& link_text, const Text& label_text = {}, bool doingtask = false,
                       int32_t seed = 0, bool openfromdetect = false);
    void HotLuaParseLinkText(const List<Text>& parts);  // the kinds that only scripts know
    void ShowItemTask(const Text& content, int32_t item_id, int32_t seed);
    void GetTalkData(const Text& npc_name, const Text& content, uint32_t srcid);  // from afar
    // A task's line for the list; an empty one takes it off.
    void GetTaskData(const Text& desp, const Text& name, int32_t id, int32_t state, int32_t param_1,
                     int32_t param_2, int32_t param_3, int32_t param_4, int32_t flag);
    void GotoGPSPos();  // to mMapName, mX and mY
    void CleanData();
    void PlayFlyEffect();
    static Text FindTaskTargetName(const Text& p);  // of the last link in a task's text

    // world_taps.cpp
    void PointerHander(bool isMap, float x, float y,
                       uint32_t id);  // a tap at that pixel of the map
    void ClearTargetSelect(bool gc_clean);
    void TryPickupItem(int32_t x, int32_t y);  // all that lies around that cell
    bool CanPickUpItem(bool UnCheckSet);       // sends him to the nearest drop; false without one
    void PlayNpcSound(const Text& npc_name, Vec3 pos);  // for scripts

    static inline Ref<XmlDataParse> mInstance;
    static inline bool JoystickDown = false, BeginPickUp = false;

    int32_t followedTask = 0;
    Map<int32_t, Text> taskLines;  // by task id
    Text mGPSPosMsg;               // the last link to a place
    Text mMapName;
    int32_t mX = 0, mY = 0, mFlyLevel = 0;
    bool mIsSell = false;  // the player has asked an NPC to buy from him
    Text mTaskHtml, mDialogHtml;
    int32_t mItemID = 0, mSeed = 0;  // of the item that talks

protected:
    void onCreate() override;
    void onFrame() override;

private:
    bool mayWalkByTap();
    void markTap(int32_t cellX, int32_t cellY, float x, float y);

    Ref<TargetPointer> mTargetPointer;
    double clickGroundTime = 0;  // when a tap was last refused because he was busy
};
