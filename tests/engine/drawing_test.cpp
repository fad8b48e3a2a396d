/*
 * Draws small scenes and checks both the order in which widgets reach the screen and the colours
 * that arrive there. A test builds panels and widgets, lets a frame run, then asks the widgets for
 * their draw calls or reads single pixels. The pixels come from a saved picture of the window that
 * the fixture keeps, so a test that draws again has to drop it first. The last test works on a
 * Canvas directly.
 */
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/window.h"
#include "engine/render/gl/canvas.h"
#include "engine/render/graphics.h"
#include "engine/render/pixels.h"
#include "engine/widgets/label.h"

#include "tests/engine/interface.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

class DrawingTest : public Interface {
protected:
    DrawingTest() { Device::setup().packagePath = package_; }  // the test's sprites come from there

    // Makes a square sprite with the picture "white", so that a pixel shows the sprite's own
    // colour unless a test changes the picture.
    static Ref<Sprite> makeSprite(const Ref<Node>& parent, Vec3 at, int size, int depth,
                                  Color color = {})
    {
        const Ref<Node> node = Node::create("sprite", parent);
        node->setLocalPosition(at);
        const Ref<Sprite> sprite = node->add<Sprite>();
        sprite->setSpriteName("white");
        sprite->setSize(size, size);
        sprite->setDepth(depth);
        sprite->setColor(color);
        return sprite;
    }

    // Returns the colour of a place on the screen, which is counted from its middle.
    uint32_t pixelAt(Vec2 place)
    {
        if (!picture_) {
            const Text path = folder_.path + "/screen.png";
            EXPECT_TRUE(Window::savePicture(path));
            Text problem;
            picture_ = decodePicture(readFile(path).value_or(Bytes()), problem);
        }
        // The middle is at column 640 and row 360, and rows count downwards while y counts
        // upwards: {-52, 0} is column 588 of row 360. The mask drops the alpha.
        return picture_->row(360 - int(place.y))[640 + int(place.x)] & 0xFFFFFF;
    }

    // Must stand before folder_, since members are initialised in this order: the path is read
    // before the temporary folder is set up, and the constructor then puts it back.
    const Text package_ = Device::packagePath();
    TemporaryFolder folder_;
    std::shared_ptr<Pixels> picture_;
};

}

TEST_F(DrawingTest, DrawCallsAreNumberedInDrawingOrder)
{
    const auto front = makePanel("front", 20), back = makePanel("back", 10);
    const auto first = makeSprite(front->node(), {}, 10, 1);
    const auto label = Node::create("label", front->node())->add<Label>();
    label->setText("between");
    label->setDepth(2);
    const auto last = makeSprite(front->node(), {}, 10, 3);
    // The sprites of the back panel have the same depth and picture, so the two visible ones can
    // share one draw call.
    const auto below = makeSprite(back->node(), {}, 10, 9),
               beside = makeSprite(back->node(), {}, 10, 9);
    const auto hidden = makeSprite(back->node(), {}, 10, 9);
    // A widget without any opacity, and below one whose sprite name finds no picture, must take no
    // draw call and hence no number.
    hidden->setAlpha(0);
    const auto nameless = makeSprite(back->node(), {}, 10, 9);
    nameless->setSpriteName("null");

    List<int> told;
    // The listener reads the number itself, so it also proves that the numbers are already given
    // out when the panel tells of them.
    front->refreshRenderQueue.add([&] { told.add(last->drawCall()->renderQueue()); });
    frames(1);
    EXPECT_EQ(below->drawCall()->renderQueue(), 3000);
    EXPECT_EQ(beside->drawCall(), below->drawCall());
    EXPECT_EQ(first->drawCall()->renderQueue(), 3001);
    // The label lies between two sprites that could otherwise be drawn together. It splits them,
    // which gives 3001, 3002 and 3003.
    EXPECT_EQ(label->drawCall()->renderQueue(), 3002);
    EXPECT_EQ(last->drawCall()->renderQueue(), 3003);
    EXPECT_THAT(std::vector(told.view().begin(), told.view().end()), ElementsAre(3003));
    EXPECT_LT(below->drawOrder(), beside->drawOrder());
    EXPECT_FALSE(hidden->drawCall());
    EXPECT_FALSE(nameless->drawCall());

    // In this mode the panel's numbers begin at its own start, not after those of the panels
    // behind it.
    front->setQueueMode(QueueMode::Explicit);
    front->setStartQueue(3100);
    // The sorting order outweighs the depth: the back panel, still at depth 10, now comes in front
    // of the one at 20.
    back->setSortingOrder(1);
    label->node()->setActive(false);
    frames(1);
    EXPECT_EQ(last->drawCall()->renderQueue(), 3100);
    // With the label gone nothing separates the two sprites, so they merge into one draw call.
    EXPECT_EQ(last->drawCall(), first->drawCall());
    EXPECT_FALSE(label->drawCall());
    EXPECT_GT(below->drawOrder(), last->drawOrder());
}

TEST_F(DrawingTest, TheOrderFollowsWhateverChangesBetweenFrames)
{
    const auto panel = makePanel("panel", 1), list = makeClippedPanel("list", 2, {100, 100});
    const auto left = makeSprite(panel->node(), {}, 10, 1),
               right = makeSprite(panel->node(), {}, 10, 1);
    const auto grey = make<Material>();
    // Runs a frame before it compares, because the draw order is brought up to date there.
    const auto inFront = [&] {
        frames(1);
        return left->drawOrder() > right->drawOrder() ? left : right;
    };
    EXPECT_EQ(inFront(), right);
    // Depths are equal here, so the order among the siblings decides, and the last one is in
    // front.
    left->node()->moveLast();
    EXPECT_EQ(inFront(), left);
    right->setDepth(2);
    EXPECT_EQ(inFront(), right);
    // A panel's depth comes before that of its widgets: left has depth 1 against 2, but its new
    // panel has 2 against 1.
    left->node()->setParent(list->node());
    EXPECT_EQ(inFront(), left);
    panel->setDepth(3);
    EXPECT_EQ(inFront(), right);

    left->node()->setParent(panel->node());
    EXPECT_EQ(inFront(), right);
    EXPECT_EQ(left->drawCall(), right->drawCall());
    // Widgets share a draw call only if their materials agree.
    left->setMaterial(grey);
    frames(1);
    EXPECT_NE(left->drawCall(), right->drawCall());

    // Tells whether the left sprite has a draw call after the change. The changes add up, so each
    // check starts from the state that the one before has left.
    const auto isShownAfter = [&](const std::function<void()>& change) {
        change();
        frames(1);
        return bool(left->drawCall());
    };
    EXPECT_FALSE(isShownAfter([&] { panel->setAlpha(0); }));
    EXPECT_TRUE(isShownAfter([&] { panel->setAlpha(1); }));
    EXPECT_FALSE(isShownAfter([&] { left->setSpriteName("null"); }));
    EXPECT_TRUE(isShownAfter([&] { left->setSpriteName("white"); }));
    EXPECT_TRUE(isShownAfter([&] { left->node()->setParent(list->node()); }));
    // The clipped panel shows 50 to either side of its middle, so a sprite at 200 is outside until
    // the clip is moved there as well.
    EXPECT_FALSE(isShownAfter([&] { left->node()->setLocalPosition({0, 200}); }));
    EXPECT_TRUE(isShownAfter([&] { list->setClipOffset({0, 200}); }));
    const Ref<Camera> camera = Camera::all()[0];
    // Only layer 7 is left in the mask, so the sprite vanishes until its node is moved to that
    // layer.
    EXPECT_FALSE(isShownAfter([&] { camera->cullingMask = 1 << 7; }));
    EXPECT_TRUE(isShownAfter([&] { left->node()->setLayerBelow(7); }));
    EXPECT_FALSE(isShownAfter([&] { list->node()->setActive(false); }));
}

TEST_F(DrawingTest, PanelsClipAndAlphasMultiply)
{
    const auto list = makeClippedPanel("list", 1, {100, 100});
    const auto inner = Node::create("inner", list->node())->add<Panel>();
    inner->setDepth(2);
    // At a size of 300 it reaches far beyond the outer panel's 100. Its own panel has no clip, so
    // what cuts it off must come from the panel above.
    const auto wide = makeSprite(inner->node(), {}, 300, 1, {1, 0, 0, 1});
    const auto scrolledOut = makeSprite(list->node(), {0, 200}, 50, 2);
    frames(1);
    EXPECT_EQ(pixelAt({0, 0}), 0xFF0000u);
    // The clip ends at 50 from the middle: 49 is still red, and 52 shows the background.
    EXPECT_EQ(pixelAt({-49, 49}), 0xFF0000u);
    const uint32_t background = pixelAt({-52, 0});
    EXPECT_NE(background, 0xFF0000u);
    EXPECT_EQ(pixelAt({0, 52}), background);
    // It covers 175 to 225 in height, wholly outside the clip, so it isn't merely cut but gets no
    // draw call.
    EXPECT_FALSE(scrolledOut->drawCall());

    list->setClipOffset({0, 200});
    frames(1);
    EXPECT_TRUE(scrolledOut->drawCall());
    // The clip now runs from 150 to 250, and the wide sprite ends at 150.
    EXPECT_FALSE(wide->drawCall());

    list->setClipOffset({});
    list->setAlpha(0.5f);
    inner->setAlpha(0.5f);
    wide->setAlpha(0.8f);
    const auto child = makeSprite(wide->node(), {}, 20, 2, {0, 0, 1, 1});
    // The alphas of both panels and of the parent sprite multiply: 0.5 × 0.5 × 0.8 = 0.2.
    EXPECT_FLOAT_EQ(child->finalAlpha(), 0.2f);
    picture_ = nullptr;
    frames(1);
    // The small child reaches only 10 from the middle, so at -30 just the red sprite lies over the
    // background, a fifth of it against four fifths.
    EXPECT_NEAR(int(pixelAt({-30, 0}) >> 16), 0.2 * 255 + 0.8 * int(background >> 16), 2);
}

TEST_F(DrawingTest, ALongBarHasItsColourFromItsFirstBitOn)
{
    const auto panel = makePanel("panel", 1);
    for (const float y : {0.f, 100.f}) {
        const auto bar = makeSprite(panel->node(), {0, y}, 1, 1);
        bar->setSpriteName("bar");
        bar->setSize(1000, 14);
        // A twentieth of 1,000 is 50, so the lower bar covers -500 to -450. At -475 it must look
        // like the full bar above it, which fails if the whole picture is squeezed into the short
        // part.
        bar->setFillAmount(y == 0 ? 0.05f : 1);
    }
    frames(1);
    EXPECT_EQ(pixelAt({-475, 0}), pixelAt({-475, 100}));
}

TEST_F(DrawingTest, SpritesFillFlipAndTurnGrey)
{
    const auto panel = makePanel("panel", 1);
    const auto bar = makeSprite(panel->node(), {-200, 0}, 100, 1, {1, 0, 0, 1});
    // The bar starts at -250, and a quarter of 100 ends at -225, between the two places that are
    // read below.
    bar->setFillAmount(0.25f);
    const auto cooldown = makeSprite(panel->node(), {0, 0}, 100, 1, {1, 0, 0, 1});
    cooldown->setFillDirection(FillDirection::Clockwise);
    // Three quarters, clockwise from the top, leave only the upper left corner empty.
    cooldown->setFillAmount(0.75f);
    const auto redAboveBlue = std::make_shared<Pixels>(1, 2);
    // The first row is the upper one, so the vertical flip must bring blue to the top.
    redAboveBlue->colors() = {0xFFFF0000, 0xFF0000FF};
    const auto picture = Node::create("picture", panel->node())->add<TextureWidget>();
    picture->setMainTexture(Texture::fromPixels(redAboveBlue));
    picture->setSize(100, 100);
    picture->node()->setLocalPosition({200, 0});
    picture->setFlip(Flip::Vertical);
    frames(1);
    const uint32_t background = pixelAt({0, 300});
    EXPECT_EQ(pixelAt({-230, 0}), 0xFF0000u);
    EXPECT_EQ(pixelAt({-220, 0}), background);
    EXPECT_EQ(pixelAt({30, 30}), 0xFF0000u);
    EXPECT_EQ(pixelAt({-30, -30}), 0xFF0000u);
    EXPECT_EQ(pixelAt({-30, 30}), background);
    EXPECT_EQ(pixelAt({200, 40}), 0x0000FFu);
    EXPECT_EQ(pixelAt({200, -40}), 0xFF0000u);

    picture->setGrey(true);
    picture_ = nullptr;
    const uint32_t grey = pixelAt({200, 40});
    // In a grey, red and blue are equal, and the blue that was here before has none of the red.
    EXPECT_EQ(grey >> 16, grey & 0xFF);
}

TEST_F(DrawingTest, TextIsPrintedSoThatItCanBeReadOnItsGround)
{
    const auto label = Node::create("label", makePanel("panel", 1)->node())->add<Label>();
    label->setFontSize(100);
    // Prints the same colour twice, once as the label's own and once through a tag in the text
    // over a neutral label colour. Both ways must give the same ink, which is returned.
    const auto printed = [&](Ground ground, uint32_t color) {
        label->setGround(ground);
        label->setColor(Color::fromHex(color));
        // The solid block covers the middle of the screen, so the pixel there is pure ink without
        // a smoothed edge.
        label->setText("■");
        frames(1);
        picture_ = nullptr;
        const uint32_t own = pixelAt({0, 0});
        label->setColor({0.5f, 0.5f, 0.5f});
        label->setText(fmt::format("[{:06X}]■", color));
        frames(1);
        picture_ = nullptr;
        EXPECT_EQ(pixelAt({0, 0}), own);
        return own;
    };
    struct {
        uint32_t color, onPaper, onDark;
    } const cases[] = {
        // White and brown are plain text, which gets the ground's own ink.
        {0xFFFFFF, 0x633A14, 0xFFFFFF},
        {0x381414, 0x381414, 0xFFF3D6},
        {0x00FF00, 0x007100, 0x00FF00},  // other colours keep their hue
        {0x0000B0, 0x0000B0, 0x7171D3},
    };
    for (const auto& [color, onPaper, onDark] : cases) {
        // Without a known ground the colour is printed just as it was asked for.
        EXPECT_EQ(printed(Ground::Any, color), color);
        EXPECT_EQ(printed(Ground::Paper, color), onPaper);
        EXPECT_EQ(printed(Ground::Dark, color), onDark);
    }
}

TEST_F(DrawingTest, TextTurnsWithItsNode)
{
    const auto label = Node::create("label", makePanel("panel", 1)->node())->add<Label>();
    label->setFontSize(100);
    label->setColor(Color::fromHex(0xFF0000));
    label->setText("■[00FF00]■");
    // Turns the label and reads the two places where the red and the green block should then be.
    const auto colorsAt = [&](float angle, Vec2 first, Vec2 second) {
        label->node()->setLocalEuler({0, 0, angle});
        frames(1);
        picture_ = nullptr;
        return std::pair(pixelAt(first), pixelAt(second));
    };
    const std::pair<uint32_t, uint32_t> redAndGreen(0xFF0000, 0x00FF00);
    EXPECT_EQ(colorsAt(0, {-50, 0}, {50, 0}), redAndGreen);
    // A positive angle turns against the clock: the red block on the left moves to the bottom and
    // the green one to the top.
    EXPECT_EQ(colorsAt(90, {0, -50}, {0, 50}), redAndGreen);
    EXPECT_EQ(colorsAt(180, {50, 0}, {-50, 0}), redAndGreen);
}

TEST_F(DrawingTest, TextThatIsShrunkToNothingLeavesNoSpeck)
{
    const auto label = Node::create("label", makePanel("panel", 1)->node())->add<Label>();
    label->setFontSize(100);
    label->setColor(Color::fromHex(0xFF0000));
    label->setText("■");
    // A scale of zero in all directions leaves the text no area at all.
    label->node()->setLocalScale({});
    frames(1);
    // Compares the 49 places around the middle with one that the label can't reach.
    for (int x = -3; x <= 3; ++x)
        for (int y = -3; y <= 3; ++y)
            EXPECT_EQ(pixelAt({float(x), float(y)}), pixelAt({100, 100})) << x << " " << y;
}

TEST_F(DrawingTest, ADamagedPictureIsNoneAndTold)
{
    List<Text> errors;
    // Hands out messages that are still waiting from before, so that the listener gets just those
    // of this test.
    Log::deliver();
    Log::received().add({root, [&](Text text, Text, LogType) { errors.add(text); }});
    // The ending says nothing about the content, and the picture must be loaded all the same.
    savePicture(Pixels(1, 1), folder_.path + "/good.bin");
    // Begins like a PNG but stops before any picture data.
    folder_.write("cut.png", "\x89PNG\r\n\x1a\n\0\0\0\rIHDR");
    EXPECT_EQ(Texture::fromFile(folder_.path + "/good.bin")->width(), 1);
    EXPECT_FALSE(Texture::fromFile(folder_.path + "/cut.png"));
    EXPECT_FALSE(Texture::fromFile(folder_.path + "/missing.png"));
    // No bytes at all are a failure too and make the third message, which has no file to name.
    EXPECT_FALSE(Texture::fromImage({}));
    // Messages wait until they are delivered, so the list would still be empty without this.
    Log::deliver();
    ASSERT_EQ(errors.size(), 3);
    EXPECT_THAT(errors[0], testing::HasSubstr("cut.png"));
    EXPECT_THAT(errors[1], testing::HasSubstr("missing.png"));
}

TEST_F(DrawingTest, ArrowPointsWhereItsNodeIsTurnedOrMirrored)
{
    const auto panel = makePanel("arrows", 1);
    std::vector<Ref<Node>> arrows;
    for (const float mirrored : {1.f, -1.f})
        for (const float angle : {0.f, 90.f, 180.f, 270.f}) {
            // The four angles land at x = -270, -90, 90 and 270, so the arrows, each 100 wide,
            // don't overlap. The mirrored row is at -100.
            const auto arrow = makeSprite(panel->node(), {angle * 2 - 270, mirrored * 100}, 100, 1);
            arrow->setSpriteName("arrow");
            arrow->node()->setLocalEuler({0, 0, angle});
            arrow->node()->setLocalScale({1, mirrored, 1});
            arrows.push_back(arrow->node());
        }
    App::step(0.02);
    const uint32_t ground = pixelAt({0, 300});
    for (const Ref<Node>& arrow : arrows) {
        // The node's right() follows its turn, so 18 along it meets the arrow, while the same
        // distance the other way finds bare ground.
        const Vec3 toTip = arrow->right() * 18;
        EXPECT_NE(pixelAt(Vec2(arrow->localPosition() + toTip)), ground);
        EXPECT_EQ(pixelAt(Vec2(arrow->localPosition() - toTip)), ground);
    }
}

TEST_F(DrawingTest, APictureThatIsStillBeingDecodedLeavesItsNeighboursAsTheyAre)
{
    Window::drawUnseen();  // opens the graphics context that the canvas needs
    Text problem;
    const auto large =
        decodePicture(readFile("resources/channelassets/login.jpg").value(), problem);
    const auto small = std::make_shared<Pixels>(4, 4);
    Canvas canvas;
    canvas.begin(64, 64, Canvas::Target::Window, {});
    canvas.painter().setClip({0, 0, 64, 64});
    // All three go to the same place, with the large picture between the two uses of the small
    // one, while it may not yet be ready to draw.
    for (const std::shared_ptr<const Pixels>& picture :
         {std::shared_ptr<const Pixels>(small), std::shared_ptr<const Pixels>(large),
          std::shared_ptr<const Pixels>(small)})
        canvas.painter().picture(picture, {0, 0, 4, 4}, {0, 0, 9, 9}, {});
    canvas.end();
    // The small picture's two uses must stay apart as two calls, even though nothing is drawn for
    // the large one.
    EXPECT_EQ(canvas.counts().calls, 2) << "one would draw the triangles between them";
}
