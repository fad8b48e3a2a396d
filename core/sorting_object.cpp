#include "core/sorting_object.h"

#include "engine/renderer.h"

void PirrowSortingObject::onStart()
{
    if (!r)
        r = node()->component<Renderer>();
    if (r)
        r->sortingOrder = sortIndex;
}
