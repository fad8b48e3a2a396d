#include "engine/render/pixels.h"

#include "engine/base/files.h"
#include "engine/base/log.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Jpeg, IsDecodedWhenSomebodyLooksAtIt)
{
    Bytes file = readFile("resources/channelassets/login.jpg").value();
    Text problem;
    const auto errors = std::make_shared<Text>();
    Log::received().add([errors](const Text& line, const Text&, LogType) { *errors += line; });

    const std::shared_ptr<const Pixels> picture = decodePicture(file, problem);
    ASSERT_TRUE(picture) << problem;
    EXPECT_EQ(picture->colors().size(), size_t(picture->width) * size_t(picture->height));
    EXPECT_NE(picture->row(0)[0], picture->row(picture->height / 2)[picture->width / 2]);
    Log::deliver();
    EXPECT_EQ(*errors, "");

    const std::array<uint8_t, 2> scan{0xFF, 0xDA}, end{0xFF, 0xD9};
    file.erase(std::ranges::search(file, scan).begin(), file.end());
    file.insert(file.end(), end.begin(), end.end());
    const std::shared_ptr<const Pixels> withoutScan = decodePicture(file, problem);
    ASSERT_TRUE(withoutScan) << problem;
    EXPECT_THAT(withoutScan->colors(), testing::Each(0));
    Log::deliver();
    EXPECT_THAT(*errors, testing::HasSubstr("can't read the picture"));
}
