/*
 * Checks how a label measures, wraps, shrinks and cuts its text, and how it maps characters to
 * places and places to links. The tests set a font size and read sizes back at once, without a
 * frame in between. Chinese characters serve as rulers, since each is as wide as the font size.
 * The last two tests look at the fonts: one that can't be read, and the pictures of glyphs kept
 * for old sizes.
 */
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/render/glyphs.h"
#include "engine/render/graphics.h"
#include "engine/widgets/label.h"

#include "tests/engine/interface.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

class LabelTest : public Interface {
protected:
    Ref<Label> label = Node::create("label", root)->add<Label>();
};

}

TEST_F(LabelTest, MarkupTakesNoPlaceInPrint)
{
    // A colour left open still vanishes, and so does a [-] that closes nothing. Brackets that hold
    // no valid tag are printed as they stand.
    const struct {
        Text marked, plain;
    } cases[] = {
        {"[ff8800]gold[-] 100", "gold 100"},
        {"[ff880080]half[-]", "half"},
        {"[u]under[/u]line", "underline"},
        {"[url=shop:3]商店[/url]", "商店"},
        {"an open [00ff00]colour", "an open colour"},
        {"[12] [abcdeg] [", "[12] [abcdeg] ["},
        {"]][-][-]", "]]"},
    };
    for (const auto& [marked, plain] : cases) {
        EXPECT_EQ(Label::strip(marked), plain);
        EXPECT_EQ(label->measure(marked), label->measure(plain)) << marked;
    }
}

TEST_F(LabelTest, ItsSizeIsRightAsSoonAsTheTextIsSet)
{
    label->setFontSize(20);
    label->setSpacingY(4);
    label->setText("一二三四");
    // Four characters of 20 units; the line is 20 high plus 4 of spacing.
    EXPECT_EQ(label->width(), 80);
    EXPECT_EQ(label->height(), 24);
    label->setText("一二\n三");
    EXPECT_EQ(label->width(), 40);
    EXPECT_EQ(label->height(), 48);
    label->setText("");
    EXPECT_EQ(label->width(), 0);

    label->setOverflow(Overflow::GrowHeight);
    label->setWidth(60);
    label->setText("一二三四五六七");
    EXPECT_EQ(label->width(), 60);
    // A width of 60 holds three characters, so seven need three lines: 3, 3 and 1.
    EXPECT_EQ(label->height(), 3 * 24);
}

TEST_F(LabelTest, ShrinksOrCutsWhatDoesNotFit)
{
    label->setFontSize(40);
    label->setText("Strengthening");
    label->setOverflow(Overflow::Shrink);
    label->setSize(100, 40);
    EXPECT_LE(label->printedSize().x, 100);
    EXPECT_EQ(label->charBoxes().size(), 13);
    // All letters stand in one line.
    EXPECT_EQ(label->charBoxes().back().box.y, label->charBoxes().front().box.y);

    label->setOverflow(Overflow::Clamp);
    label->setText("一二三四五六七");
    // The size is still 100 x 40, which has room for two characters of 40 in a single line.
    EXPECT_EQ(label->charBoxes().size(), 2);
}

TEST_F(LabelTest, BreaksLinesAsAReaderExpects)
{
    label->setFontSize(20);
    label->setOverflow(Overflow::GrowHeight);
    const auto firstOfEachLine = [this](int width, const Text& text) {
        label->setWidth(width);
        label->setText(text);
        std::vector<int> starts;
        // Lower than any box, so the first character counts as the start of a line too.
        float y = -1e9f;
        for (const CharBox& box : label->charBoxes())
            if (std::exchange(y, box.box.y) != box.box.y)
                starts.push_back(box.index);
        return starts;
    };
    EXPECT_THAT(firstOfEachLine(120, "gain experience"), ElementsAre(0, 5));
    // Indices count bytes, and each of these characters takes three in UTF-8, so 9 is the fourth
    // character.
    EXPECT_THAT(firstOfEachLine(60, "一二三四五"), ElementsAre(0, 9));
    // Three characters would fit, but the third goes down with the full stop, at byte 6.
    EXPECT_THAT(firstOfEachLine(60, "一二三。四"), ElementsAre(0, 6));  // no line begins with 。
}

TEST_F(LabelTest, BoxesLeadFromCharactersToPlacesAndLinksBack)
{
    label->setFontSize(20);
    label->setPivot(Pivot::TopLeft);
    const Text text = "[ffffff]去[-] [url=panel:12]商店[/url]";
    label->setText(text);

    const List<CharBox> boxes = label->charBoxes();
    // The space counts as well, so the link's two characters are boxes 2 and 3.
    ASSERT_EQ(boxes.size(), 4);
    EXPECT_EQ(boxes[0].index, int(text.find("去")));
    // The top left corner is the origin and y grows upwards, so the box begins at -20.
    EXPECT_EQ(boxes[0].box, (Rect{0, -20, 20, 20}));
    EXPECT_EQ(boxes[3].index, int(text.find("店")));

    const Rect shop = boxes[2].box;
    EXPECT_EQ(label->urlAt({shop.x + 10, shop.y + 10}), "panel:12");
    EXPECT_EQ(label->urlAt({10, -10}), "");
    EXPECT_EQ(label->urlAt({shop.x + 10, 10}), "");
}

TEST_F(LabelTest, ADamagedFontIsToldOnce)
{
    List<Text> errors;
    // Hands out what earlier code has logged before the receiver is added, so that only errors
    // from here on are counted.
    Log::deliver();
    Log::received().add({root, [&](Text text, Text, LogType type) {
                             if (type == LogType::Error)
                                 errors.add(text);
                         }});
    label->setFont(make<Font>("/no/such/font.ttf"));
    label->setText("still here");
    EXPECT_GT(label->width(), 0);
    label->setFontSize(30);
    EXPECT_GT(label->width(), 0);
    Log::deliver();
    ASSERT_EQ(errors.size(), 1);
    EXPECT_THAT(errors[0], testing::HasSubstr("/no/such/font.ttf"));
}

TEST_F(LabelTest, WordsThatGrowLeaveNoPicturesOfTheirSizesBehind)
{
    Glyphs& glyphs = Font::standard()->glyphs();
    // Weak pointers don't keep a page alive, so those that haven't expired are the ones still held
    // elsewhere.
    std::map<const Pixels*, std::weak_ptr<const Pixels>> pages;
    for (int size = 20; size < 80; ++size) {
        // Time passes between sizes, so that glyphs of earlier sizes can grow old.
        Clock::advance(1);
        for (char32_t character = U'一'; character < U'一' + 40; ++character) {
            const std::shared_ptr<const Pixels>& page = glyphs.glyph(character, size).page;
            pages[page.get()] = page;
        }
    }
    EXPECT_LT(
        std::ranges::count_if(pages, [](const auto& entry) { return !entry.second.expired(); }),
        10);
}
