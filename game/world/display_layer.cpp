/*
 * Finds an object of the map by its record's id.
 */
#include "world/display_layer.h"

Ref<DisplayPixesObject> DisplayLayer::find_object(uint32_t param) const
{
    return mObjsDic.get(param);
}
