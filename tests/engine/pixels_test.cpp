/*
 * Decodes pictures from bytes and checks when the decoding happens, which size is found and which
 * forms are refused. decodePicture() either returns a picture or fills problem, while damage in a
 * JPEG's image data shows only once the colors are asked for, as a line in the log. Drawings and
 * photos are built or altered in memory, so that each case differs from a good file in one known
 * respect.
 */
#include "engine/render/pixels.h"

#include "engine/assets/voucher.h"
#include "engine/base/files.h"
#include "engine/base/log.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Jpeg, IsDecodedWhenSomebodyLooksAtIt)
{
    Bytes file = readFile("resources/channelassets/login.jpg").value();
    Text problem;
    const auto errors = std::make_shared<Text>();
    // Lines still waiting from earlier are handed out first, so that the new listener doesn't take
    // them for errors of this picture.
    Log::deliver();
    // The listener isn't removed here, so it shares ownership of the text instead of referring to
    // a local variable.
    Log::received().add([errors](const Text& line, const Text&, LogType) { *errors += line; });

    const std::shared_ptr<const Pixels> picture = decodePicture(file, problem);
    ASSERT_TRUE(picture) << problem;
    EXPECT_EQ(picture->colors().size(), size_t(picture->width) * size_t(picture->height));
    EXPECT_NE(picture->row(0)[0], picture->row(picture->height / 2)[picture->width / 2]);
    Log::deliver();
    EXPECT_EQ(*errors, "");

    const std::array<uint8_t, 2> scan{0xFF, 0xDA}, end{0xFF, 0xD9};
    // The headers before the first scan stay, so the size is still known and the picture opens.
    // What is missing are the coded colors, which leaves every pixel 0 and brings the error into
    // the log.
    file.erase(std::ranges::search(file, scan).begin(), file.end());
    file.insert(file.end(), end.begin(), end.end());
    const std::shared_ptr<const Pixels> withoutScan = decodePicture(file, problem);
    ASSERT_TRUE(withoutScan) << problem;
    EXPECT_THAT(withoutScan->colors(), testing::Each(0));
    Log::deliver();
    EXPECT_THAT(*errors, testing::HasSubstr("can't read the picture"));
}

// Drawing programs write declarations and remarks before a picture's size, and photo programs
// filling bytes.
TEST(Picture, OpensWhateverStandsBeforeItsSize)
{
    const Text red = "<rect width=\"9\" height=\"7\" fill=\"#ff0000\"/></svg>\n",
               drawing = "<svg\n   width=\"9\"\n   height=\"7\">\n" + red,
               declaration = "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n",
               remark = "<!-- <svg width=\"400\" height=\"300\" -->\n",
               type = "<!DOCTYPE svg PUBLIC \"-//W3C//DTD SVG 1.1//EN\" \"svg11.dtd\" [\n"
                      "<!ENTITY ns_svg \"http://www.w3.org/2000/svg\">\n]>\n",
               inner =
                   "<svg width=\"2\" height=\"2\"><svg width=\"9\" height=\"7\">" + red + "</svg>";
    for (const Text& file :
         {drawing, "\xEF\xBB\xBF" + declaration + remark + type + drawing, inner}) {
        Text problem;
        const auto picture = decodePicture(Bytes(file.begin(), file.end()), problem);
        ASSERT_TRUE(picture) << file << problem;
        EXPECT_EQ(std::pair(picture->width, picture->height), std::pair(9, 7)) << file;
        // Row 3 and column 4 are the middle of 9 by 7 pixels. The value is opaque red, with alpha
        // in the highest byte.
        EXPECT_EQ(picture->row(3)[4], 0xFFFF0000) << file;
    }

    Bytes photo = readFile("resources/channelassets/login.jpg").value();
    Text problem;
    const int width = decodePicture(photo, problem)->width;
    // JPEG allows extra 0xFF bytes before a marker. These three go behind the two bytes that start
    // the file.
    photo.insert(photo.begin() + 2, 3, 0xFF);
    const auto filled = decodePicture(photo, problem);
    ASSERT_TRUE(filled) << problem;
    EXPECT_EQ(filled->width, width);
}

// In a form that doesn't begin with the picture's size, a hostile file of a few bytes could fill
// the memory. A drawing could do so even if it tells its size.
TEST(Picture, FromTheNetworkIsDecodedOnlyWhereItTellsItsSize)
{
    const auto number = [](int value) {
        return Text{char(value), char(value >> 8), char(value >> 16), char(value >> 24)};
    };
    // The length is given because the text contains zero bytes, at which it would otherwise end.
    const Text none(8, '\0'), oneByteAPixel("\1\0\x08\0", 4), repeated = number(1);
    // These 58 bytes announce a run-length coded bitmap of 2000 by 2000 pixels, so four million
    // pixels stand against no pixel data.
    const Text bitmap = "BM" + number(60) + number(0) + number(54) + number(40) + number(2000) +
                        number(2000) + oneByteAPixel + repeated + number(0) + none + number(1) +
                        none;
    const Text drawing = R"(<svg width="9" height="9"></svg>)";
    // Behind 0xFFD0, the decoder might read on at another place than the check of the size.
    const Text hidden = "\xFF\xD8\xFF\xD0\xFF\xC0";
    const auto opens = [](const Text& file) {
        Text problem;
        return decodePicture(Bytes(file.begin(), file.end()), problem) != nullptr;
    };
    EXPECT_FALSE(opens(bitmap));
    EXPECT_FALSE(opens(hidden));
    EXPECT_TRUE(opens(drawing)) << "the package may bring it";
    // The voucher counts from here to the end of the test, so the same drawing has to be tried
    // before it as well.
    const Voucher nobody(false);
    EXPECT_FALSE(opens(drawing));
}
