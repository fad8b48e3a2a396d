/*
 * Checks a book of sprites drawn from SVG files in a temporary folder. The files are written
 * before the book is made; then a test asks for pictures by name and tells them apart by one pixel
 * near either edge. The cases cover scales, aliases that rename or recolour, names that lead
 * nowhere, and faulty files.
 */
#include "engine/render/sprite_book.h"

#include "engine/base/log.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

#include <cmath>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Returns a drawing whose left half is red and whose right half is blue.
Text twoHalves(const Text& attributes)
{
    return R"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 20 10" )" + attributes +
           R"(><rect width="10" height="10" fill="#FF0000"/>)"
           R"(<rect x="10" width="10" height="10" fill="#0000FF"/></svg>)";
}

struct Sprites : testing::Test {
    Sprites()
    {
        folder.write("frames/flag.svg", twoHalves(R"(width="20" height="10" data-border="3")"));
    }

    // Samples the middle row one pixel in from either side, so a picture 20 pixels wide is read at
    // columns 1 and 18.
    static std::pair<uint32_t, uint32_t> ends(const SpritePicture& picture)
    {
        const uint32_t* row = picture.pixels->row(picture.pixels->height / 2);
        return {row[1], row[picture.pixels->width - 2]};
    }

    // Pixels hold alpha in the top byte, then red, green and blue.
    static constexpr uint32_t red = 0xFFFF0000, green = 0xFF00FF00, blue = 0xFF0000FF;
    TemporaryFolder folder;
};

TEST_F(Sprites, AreFilesDrawnAsSharpAsTheScreen)
{
    folder.write("bubble.svg", twoHalves(R"(width="40" height="20" data-border="1 2 3 4")"));
    SpriteBook book(folder.path);

    EXPECT_EQ(book.size("any", "flag"), Vec2(20, 10));
    EXPECT_EQ(book.picture({}, "flag", 1).borders, (Borders{3, 3, 3, 3}));
    EXPECT_EQ(book.picture({}, "bubble", 1).borders, (Borders{1, 2, 3, 4}));
    // Zero and NaN count as a scale of 1, while 1.5 is rounded up to a density of 2. A huge scale
    // stops at 4, which makes the flag 80 pixels wide.
    for (const auto& [scale, width] :
         {std::pair(0.f, 20), {1.f, 20}, {1.5f, 40}, {1e9f, 80}, {std::nanf(""), 20}}) {
        const SpritePicture picture = book.picture({}, "flag", scale);
        EXPECT_EQ(picture.pixels->width, width) << scale;
        EXPECT_EQ(picture.density * 20, float(width)) << scale;
        EXPECT_EQ(ends(picture), std::pair(red, blue)) << scale;
    }
}

TEST_F(Sprites, SharePicturesThroughAliasesOfAnyFile)
{
    // The names flag and swapped point at each other, which would be a loop if flag.svg didn't win
    // over the alias. The name early leads through late, in another folder's aliases, to flag with
    // the palette spring, which turns red into green.
    folder.write("aliases.yaml", "early: late\n"
                                 "swapped: [flag, {FF0000: 0000FF, 0000FF: FF0000}]\n"
                                 "flag: swapped\n"
                                 "Chat/7: flag\n"
                                 ".spring: {FF0000: 00FF00}");
    folder.write("more/aliases.yaml", "late: [flag, spring]\nsame: flag");
    SpriteBook book(folder.path);

    EXPECT_EQ(ends(book.picture({}, "flag", 1)), std::pair(red, blue)) << "the file goes first";
    EXPECT_EQ(book.picture({}, "same", 1).pixels, book.picture({}, "flag", 1).pixels);
    EXPECT_EQ(ends(book.picture({}, "early", 1)), std::pair(green, blue));
    EXPECT_EQ(ends(book.picture({}, "swapped", 1)), std::pair(blue, red));
    EXPECT_EQ(book.picture({}, "swapped", 1, true).pixels, book.picture({}, "late", 1, true).pixels)
        << "switched off, both are the same grey";
    EXPECT_TRUE(book.has("Chat", "7"));
    EXPECT_FALSE(book.has("Titles", "7"));
}

TEST_F(Sprites, AreNotGuessedButNamedWhenMissing)
{
    folder.write("aliases.yaml", "blank: ~");
    SpriteBook book(folder.path);

    // Only a demand puts a name on the missing list. A name that an alias leaves blank, and the
    // empty name, stay off it.
    EXPECT_FALSE(book.has({}, "only_asked_about"));
    for (const char* name : {"flag_red", "blank", ""})
        EXPECT_FALSE(book.demand({}, name)) << name;
    EXPECT_TRUE(book.demand({}, "flag"));
    EXPECT_THAT(book.missing(), ElementsAre("flag_red"));
}

TEST_F(Sprites, LoseOnlyWhatIsFaulty)
{
    folder.write("sizeless.svg", twoHalves(""));
    folder.write("huge.svg", twoHalves(R"(width="1e9" height="10")"));
    folder.write("broken/aliases.yaml", "{");
    folder.write("aliases.yaml", "hen: egg\negg: hen\npale: [flag, nocolor]\nsound: flag");
    const auto log = std::make_shared<Text>();
    // The listener isn't removed here, so it shares ownership of the text instead of pointing at a
    // local variable.
    Log::received().add([log](const Text& line, const Text&, LogType) { *log += line + "\n"; });
    const SpriteBook book(folder.path);

    for (const char* name : {"sizeless", "huge", "broken", "hen", "egg", "pale"}) {
        EXPECT_FALSE(book.has({}, name)) << name;
        Log::deliver();
        EXPECT_THAT(*log, HasSubstr(name));
    }
    EXPECT_TRUE(book.has({}, "sound"));
}

}
