#include "engine/platform/device.h"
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

}
