#pragma once

#include "world/map/map_object.h"

class Player3D;

// The objects of the current map.
class DisplayLayer : public Object {
public:
    void TheInit();
    void add_object(const Ref<DisplayPixesObject>& obj);
    void remove_object(const Ref<DisplayPixesObject>& obj, uint32_t param);
    Ref<DisplayPixesObject> find_object(uint32_t param) const;
    // Returns the first object in that cell.
    Ref<DisplayPixesObject> find_object_position(int32_t x, int32_t y) const;

    // In the order in which they came. A destroyed object is none.
    List<Ref<DisplayPixesObject>> mObjs;
    Map<uint32_t, Ref<DisplayPixesObject>> mObjsDic;  // by the ids of their records
    List<Ref<DisplayPixesObject>> mUpdateObjs, mPostRenderObjs;
    Map<uint32_t, Ref<Player3D>> showPlayer3D;  // the other players who are not hidden
};
