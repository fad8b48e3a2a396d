/*
 * Passes a selection on to child nodes as messages, and runs the picture cycle of a selection
 * frame.
 */
#include "ui/widgets/selection.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "ui/panels/interface_root.h"
#include "ui/widgets/step_timer.h"

void SelectChild::Select(const Ref<Node>& go)
{
    // The chosen child gets its message even while it is hidden.
    for (const Ref<Node>& child : node()->children())
        if (child == go)
            child->send("Select");
        else if (child->active())
            child->send("UnSelect");
}

void SelectItemEffect::onCreate()
{
    SelectedEffect->setAtlas(InterfaceRoot::current()->SelectedEffect);
}

void SelectItemEffect::onFrame()
{
    if (!SelectedEffect->atlas() || !stepIsOver(mTime, Clock::frameTime(), 0.2f))
        return;
    // Runs 1, 2, 3, 4 and back to 1, as 4 % 4 + 1 is 1, which gives the sprites "0001" to "0004".
    SelectedState = SelectedState % 4 + 1;
    SelectedEffect->setSpriteName("000" + std::to_string(SelectedState));
}
