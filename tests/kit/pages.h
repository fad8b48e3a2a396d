#pragma once

#include "engine/widgets/label.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"

// Panels of functions that get their answers from the test alone.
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

// What the labels of all these widgets say.
inline Lines readAll(std::string_view widgets)
{
    Lines texts;
    for (const Ref<Node>& widget : sandbox::Finger::allShown(widgets))
        texts.push_back(Label::strip(widget->below<Label>(true)->text()));
    return texts;
}
