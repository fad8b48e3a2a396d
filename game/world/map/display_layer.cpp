/*
 * Keeps the objects of the map in a list by arrival and in a map by id, with extra lists for those
 * that need updates or a late render step. Adding and removing change these together, so that they
 * agree.
 */
#include "world/map/display_layer.h"

static void addOnce(const List<Ref<DisplayPixesObject>>& list, const Ref<DisplayPixesObject>& obj)
{
    if (!list.contains(obj))
        list.add(obj);
}

void DisplayLayer::TheInit()
{
    mObjs.clear();
    mObjsDic.clear();
    mUpdateObjs.clear();
    mPostRenderObjs.clear();
}

void DisplayLayer::add_object(const Ref<DisplayPixesObject>& obj)
{
    // Another object under the same id has to leave first. It is passed as a copy because
    // remove_object() erases the entry that `before` points to.
    if (const Ref<DisplayPixesObject>* const before = mObjsDic.find(obj->mParam);
        before && *before != obj)
        remove_object(Ref(*before), obj->mParam);
    addOnce(mObjs, obj);
    mObjsDic.set(obj->mParam, obj);
    if (obj->mNeedUpdate)
        addOnce(mUpdateObjs, obj);
    if (obj->mNeedPostRender)
        addOnce(mPostRenderObjs, obj);
}

// Objects that were destroyed on their own leave the lists at the same time.
void DisplayLayer::remove_object(const Ref<DisplayPixesObject>& obj, uint32_t param)
{
    for (const auto* list : {&mObjs, &mUpdateObjs, &mPostRenderObjs})
        list->removeIf([&](const Ref<DisplayPixesObject>& one) { return !one || one == obj; });
    showPlayer3D.remove(obj ? obj->mParam : param);
    // Uses the id from the caller, since `obj` may already be none.
    mObjsDic.remove(param);
}

Ref<DisplayPixesObject> DisplayLayer::find_object(uint32_t param) const
{
    return mObjsDic.get(param);
}

Ref<DisplayPixesObject> DisplayLayer::find_object_position(int32_t x, int32_t y) const
{
    // Objects with the id 0 are passed over.
    for (const Ref<DisplayPixesObject>& obj : mObjs.view())
        if (obj && obj->mLogicPositionX == x && obj->mLogicPositionY == y && obj->mParam != 0)
            return obj;
    return nullptr;
}
