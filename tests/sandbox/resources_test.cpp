#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "sandbox/tour/shot.h"
#include "tests/kit/kit_test.h"

#include <gmock/gmock.h>

namespace {

struct PackagedTemplate : KitTest, testing::WithParamInterface<Text> {};

// What stands in where neither the layout nor the code gives any words.
Lines namesShownAsWords(const Ref<Node>& node)
{
    Lines names;
    for (const Ref<Label>& label : node->allBelow<Label>()) {
        const Text& own = label->node()->name();
        const Text& words = label->text();
        if (!words.empty() && label->finalAlpha() > 0 &&
            (words == own || (own == "caption" && words == label->node()->parent()->name())))
            names.push_back(words);
    }
    return names;
}

TEST_P(PackagedTemplate, ShowsWithoutAnError)
{
    EXPECT_TRUE(sandbox::draw(GetParam(), Device::dataPath() + "/picture.png"));
    if (const Ref<Node> interface = findNode("UI"))
        EXPECT_THAT(namesShownAsWords(interface), testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(Named, PackagedTemplate, testing::ValuesIn(sandbox::packagedTemplates()),
                         [](const auto& info) { return info.param; });

}
