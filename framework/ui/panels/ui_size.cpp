/*
 * Applies the interface zoom when enabled; AdjustScreen can be called to apply it again.
 */
#include "ui/panels/ui_size.h"

#include "core/ask_game.h"
#include "core/scene/transform_helpers.h"

void AutoAdjustScaleOnEnable::onEnable()
{
    AdjustScreen();
}

void AutoAdjustScaleOnEnable::AdjustScreen()
{
    TransformExpand::BQSetScaleAll(node(), Game::interfaceZoom());
}
