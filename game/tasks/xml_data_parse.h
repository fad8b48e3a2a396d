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
    static Text FindTaskTargetName(const Text& p);  // of the last link in a task's text

    // world_taps.cpp
    void PointerHander(bool isMap, float x, float y, uint32_t id);  // a tap at that pixel of the map
    void ClearTargetSelect(bool gc_clean);
    void TryPickupItem(int32_t x, int32_t y);             // all that lies around that cell
    void PlayNpcSound(const Text& npc_name, Vec3 pos);  // for scripts

    static inline Ref<XmlDataParse> mInstance;
    static inline bool JoystickDown = false, BeginPickUp = false;

    int32_t followedTask = 0;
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
