#include "ui/panels/ui_size.h"

#include "core/scene/transform_helpers.h"
#include "world/map/display_map.h"

void AutoAdjustScaleOnEnable::onEnable()
{
    AdjustScreen();
}

void AutoAdjustScaleOnEnable::AdjustScreen()
{
    TransformExpand::BQSetScaleAll(node(), DisplayMap::UICameraSize());
}
