#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "sandbox/tour/client_program.h"

#include <gmock/gmock.h>

namespace fs = std::filesystem;

namespace {

std::vector<Text> templates()
{
    std::vector<Text> names;
    for (const auto& file : fs::directory_iterator(Device::packagePath() + "/and/ab"))
        for (const auto bundle = Bundle::read(readFile(file).value(), file.path());
             const ResourceFile& part : bundle->files())
            if (part.name.ends_with(".template"))
                names.push_back(resourceName(part.name));
    return names;
}

TEST(LocalResources, EveryTemplateShowsWithoutAnError)
{
    const std::vector<Text> names = templates();
    ASSERT_THAT(names, testing::Contains("login"));
    sandbox::sideBySide(names, [](const Text& name) {
        const sandbox::ClientProgram run(
            {"--shot", Device::dataPath() + "/" + name + ".png", name});
        EXPECT_EQ(run.status, 0) << name << ":\n" << run.output;
    });
}

}
