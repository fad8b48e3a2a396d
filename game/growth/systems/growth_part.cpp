/*
 * Looks up the node tree, so a part must stand inside its page.
 */
#include "growth/systems/growth_part.h"

#include "growth/systems/growth_system_data.h"

GrowthSystemData& GrowthPart::page() const
{
    return *node()->above<GrowthSystemData>();
}
