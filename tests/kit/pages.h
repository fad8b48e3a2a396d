#pragma once

#include "engine/widgets/label.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

// Panels of functions, which get their answers from the test alone.
class Pages : public Playing {
protected:
    void openUnanswered(int32_t function, const Value& param = {})
    {
        silenceServer();
        SystemOpenUtil::OpenPanel(function, param);
        frames(10);
        requests();
    }
};

// Returns the texts on all of these widgets, without markup.
inline Lines readAll(std::string_view widgets)
{
    Lines texts;
    for (const Ref<Node>& widget : sandbox::Finger::allShown(widgets))
        texts.push_back(Label::strip(widget->below<Label>(true)->text()));
    return texts;
}
