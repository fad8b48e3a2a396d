/*
 * Applies sortIndex once, at the start; later changes to it have no effect here.
 */
#include "core/scene/sorting_object.h"

#include "engine/render/renderer.h"

void PirrowSortingObject::onStart()
{
    if (!r)
        r = node()->component<Renderer>();
    if (r)
        r->sortingOrder = sortIndex;
}
