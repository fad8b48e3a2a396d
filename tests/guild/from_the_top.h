#pragma once

#include "engine/widgets/label.h"
#include "sandbox/tour/finger.h"
#include "tests/kit/kit_test.h"

// Returns what the widgets of this name say, from the top of the screen down.
inline Lines readFromTheTop(std::string_view widgets)
{
    std::vector<Ref<Node>> shown;
    for (const Ref<Node>& widget : sandbox::Finger::allShown(widgets))
        shown.push_back(widget);
    std::ranges::sort(shown, std::greater(),
                      [](const Ref<Node>& widget) { return widget->position().y; });
    Lines lines;
    for (const Ref<Node>& widget : shown)
        lines.push_back(Label::strip(widget->below<Label>(true)->text()));
    return lines;
}
