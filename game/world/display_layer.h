#pragma once

#include "world/display_pixes_object.h"

// The objects of the map on show.
class DisplayLayer : public Object {
public:
    Ref<DisplayPixesObject> find_object(uint32_t param) const;

    Map<uint32_t, Ref<DisplayPixesObject>> mObjsDic;  // by the ids of their records
};
