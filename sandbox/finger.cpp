/*
 * Presses a widget at the screen pixel in its middle, and finds one by name that lies on top at
 * that pixel.
 */
#include "sandbox/finger.h"

#include "engine/scene/camera.h"
#include "engine/widgets/events.h"
#include "engine/widgets/widget.h"

namespace sandbox::Finger {

static Vec2 middleOf(const Ref<Node>& widget)
{
    const Rect area = widget->component<Widget>()->localRect();
    // Goes through world space, because the layer's camera decides the pixel.
    const Vec3 middle = widget->toWorld({area.x + area.width / 2, area.y + area.height / 2});
    const Vec3 pixel = Camera::forLayer(widget->layer())->worldToScreen(middle);
    return {pixel.x, pixel.y};
}

void touch(const Ref<Node>& widget, Phase phase)
{
    Input::feed(Touch{0, phase, middleOf(widget)});
}

Ref<Node> reachable(std::string_view name)
{
    for (const Ref<Widget>& widget : findNode("UI")->allBelow<Widget>()) {
        const Ref<Node> node = widget->node();
        // Several widgets may share the name, so the search goes on past covered ones.
        if (node->name() == name && Ui::nodeAt(middleOf(node)) == node)
            return node;
    }
    return nullptr;
}

}
