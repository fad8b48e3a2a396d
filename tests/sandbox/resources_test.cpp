#include "engine/assets/resource.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "sandbox/tour/shot.h"
#include "tests/kit/kit_test.h"

namespace {

struct PackagedTemplate : KitTest, testing::WithParamInterface<Text> {};

TEST_P(PackagedTemplate, ShowsWithoutAnError)
{
    EXPECT_TRUE(sandbox::draw(GetParam(), Device::dataPath() + "/picture.png"));
}

INSTANTIATE_TEST_SUITE_P(Named, PackagedTemplate, testing::ValuesIn(sandbox::packagedTemplates()),
                         [](const auto& info) { return info.param; });

struct PackagedLabels : KitTest {};

// An outline is for light words on scenery; around dark ones on paper it fills the letters.
TEST_F(PackagedLabels, OutlineLightWordsOnly)
{
    std::set<Text> smeared;
    for (const Text& name : sandbox::packagedTemplates())
        for (const Ref<Label>& label : builtin<Node>(name)->allBelow<Label>(true))
            if (label->effectStyle() != engine::Effect::None &&
                engine::groundFor(label->color()) == engine::Ground::Paper)
                smeared.insert(name + "/" + label->node()->name());
    EXPECT_THAT(smeared, testing::IsEmpty());
}

}
