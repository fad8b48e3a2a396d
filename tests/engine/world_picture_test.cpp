/*
 * Draws small scenes and compares single pixels with colours worked out by hand; a few tests check
 * draw counts instead. The fixture adds a camera for the world that draws before the one for the
 * interface, and splits the layers between them. square() and place() put things into the scene.
 * shows() steps a frame before it reads the picture, so a change made just before is already in
 * it.
 */
#include "engine/animation/clip.h"
#include "engine/platform/window.h"
#include "engine/render/pixels.h"
#include "engine/render/renderer.h"
#include "engine/render/shading.h"
#include "engine/widgets/label.h"
#include "tests/engine/stage.h"

#include <gmock/gmock.h>

namespace engine {

// A camera before a black background. At z 0, a unit of the world is a pixel.
class WorldPicture : public Stage {
protected:
    WorldPicture()
    {
        Window::close();  // the next window begins without the pictures of other tests
        const Ref<Camera> interface = Camera::all().front();
        interface->cullingMask = layerMask({"Quill"});
        // Reaches the nodes that exist now. Tests that add widgets later call it again before they
        // draw.
        root->setLayerBelow("Quill");
        eye = Node::create("eye");
        // With a field of view of 90 degrees the camera sees 360 units up and down at a distance
        // of 360, which are the 720 rows of the picture.
        eye->setPosition({0, 0, -360});
        const auto camera = eye->add<Camera>();
        camera->fieldOfView = 90;
        // The lower order draws the world first, so the interface lies on top of it.
        camera->order = interface->order - 1;
        camera->cullingMask = layerMask({"Default"});
        camera->background = {0, 0, 0, 1};
    }

    Ref<Node> square(const Text& look, const Text& keys = "at: [0, 0]")
    {
        // At z 0 the square reaches 100 pixels to each side of its place.
        return place("shape: quad, scale: 200, look: {" + look + "}, " + keys);
    }

    // Returns whether a place, counted from the middle of the screen, has about that colour.
    testing::AssertionResult shows(uint32_t wanted, Vec2 at = {})
    {
        frames(1);
        // Rows are counted from the top and y upwards, hence the minus. The mask drops the alpha.
        const uint32_t found = Window::picture()->row(360 - int(at.y))[640 + int(at.x)] & 0xFFFFFF;
        bool isNear = true;
        // Compares red, green and blue one by one and lets each differ by 3, so rounding doesn't
        // matter.
        for (const int shift : {0, 8, 16})
            isNear &= std::abs(int(found >> shift & 0xFF) - int(wanted >> shift & 0xFF)) <= 3;
        return testing::AssertionResult(isNear) << (testing::Message() << std::hex << found);
    }

    Ref<Node> eye;
    const Text red = "shader: Unlit, color: [1, 0, 0]", blue = "shader: Unlit, color: [0, 0, 1]";
};

TEST_F(WorldPicture, WhatTheGameSetsOnAMaterialIsSeen)
{
    using Change = void (*)(Material&);
    // The red square lies before a blue one, so the blend can be worked out. With an alpha of
    // 0.25, a quarter of red gives 0x40 and three quarters of blue give 0xBF. Adding keeps both in
    // full, 0xFF00FF.
    const struct {
        const char* what;
        Change change;
        uint32_t seen;
    } cases[] = {
        {"nothing", [](Material&) {}, 0xFF0000},
        {"tint", [](Material& m) { m.setColor("_TintColor", {0.5f, 1, 1, 1}); }, 0x800000},
        {"fading", [](Material& m) { m.setColor("_Color", {1, 1, 1, 0.5f}); }, 0x800080},
        {"alpha", [](Material& m) { m.setNumber("_aphla", 0.25f); }, 0x4000BF},
        {"flash", [](Material& m) { m.setNumber("_Bright", 2); }, 0xFF8F8F},
        {"end of a flash", [](Material& m) { m.setNumber("_Bright", 0.2f); }, 0xFF0000},
        {"adding", [](Material& m) { m.setShader(Shader::named("Additive")); }, 0xFF00FF},
    };
    for (const auto& [what, change, seen] : cases) {
        // Both squares are made anew for each case, so a change to a material doesn't reach the
        // next one.
        const Ref<Node> front = square(red), back = square(blue, "at: [0, 0, 50]");
        change(*front->component<Renderer>()->material());
        EXPECT_TRUE(shows(seen)) << what;
        destroyNow(front);
        destroyNow(back);
    }
}

TEST_F(WorldPicture, ATextureStandsUprightAndMovesWithItsOffset)
{
    const Ref<Material> material = square("shader: Unlit")->component<Renderer>()->material();
    const auto redAboveBlue = std::make_shared<Pixels>(1, 4);
    // From top to bottom, two red rows and two blue ones, each 50 pixels high on the square. The
    // border is at y 0.
    redAboveBlue->colors() = {0xFFFF0000, 0xFFFF0000, 0xFF0000FF, 0xFF0000FF};
    material->setMainTexture(Texture::fromPixels(redAboveBlue));
    EXPECT_TRUE(shows(0xFF0000, {0, 50}));
    // A quarter of the height is 50 pixels, so the border moves down to y -50. The middle is then
    // red and y -80 still blue.
    material->setTextureOffset("_MainTex", {0, 0.25f});
    EXPECT_TRUE(shows(0xFF0000, {0, 0}));
    EXPECT_TRUE(shows(0x0000FF, {0, -80}));
}

TEST_F(WorldPicture, ASkinBendsWithItsBonesAndHasOnlyAFront)
{
    const Ref<Node> arm = place("model: arm.gltf, rotation: [0, 180, 0]");
    EXPECT_TRUE(shows(0xFFFFFF, {90, 0}));  // the side on which a modelling tool shows it
    EXPECT_TRUE(shows(0x000000, {150, 0}));
    // The loaded model has its x turned round, so "hand" rests at -100, and -200 doubles the
    // reach. The half turn of the arm brings that end to x 200 on the screen.
    arm->findBelow("hand")->setLocalPosition({-200, 0, 0});
    EXPECT_TRUE(shows(0xFFFFFF, {150, 0}));
    // Without the half turn the skin covers x -50 but shows its back, which isn't drawn.
    arm->setLocalEuler({});
    EXPECT_TRUE(shows(0x000000, {-50, 0}));
}

TEST_F(WorldPicture, SunFogAndLightmapColourASurface)
{
    const Ref<Node> wall = square("shader: Lit");
    const Ref<Node> air = place(R"(components: {Atmosphere: {sunDirection: [0, 0, 1],
        sunColor: [0.5, 0, 0], skyLight: [0, 0.5, 0], groundLight: [0, 0.5, 0], horizon: [0, 0, 1]}})");
    // The sun shines along +z, away from the camera and onto the wall. It gives half of red, and
    // the sky gives half of green.
    EXPECT_TRUE(shows(0x808000));
    // Now the sun shines on the back, and just the green of the sky is left.
    surroundings().sunDirection = {0, 0, -1};
    EXPECT_TRUE(shows(0x008000));

    const auto half = std::make_shared<Pixels>(1, 1);
    half->colors() = {0xFF808080};
    surroundings().lightmaps.add(Texture::fromPixels(half));
    wall->component<Renderer>()->lightmapIndex = 0;
    // The lightmap of about one half takes the green from 0x80 to 0x40.
    EXPECT_TRUE(shows(0x004000));
    surroundings().fog = true;
    // The wall is 360 away, half of this distance, so half of its colour gives way to the horizon:
    // 0x20 of green is left, and 0x80 of blue comes in.
    surroundings().fogEnd = 720;
    EXPECT_TRUE(shows(0x002080));

    destroyNow(air);
    // Beside the wall, the camera's own black has to be back once the Atmosphere is gone.
    EXPECT_TRUE(shows(0x000000, {300, -100}));
}

TEST_F(WorldPicture, OnlyAShapeWithItsPassOnShowsBehindAWall)
{
    // The wall is as near to the hero as a tree's crown is when he stands at the trunk.
    const Ref<Node> hero = square("shader: GameShaders/GameClothLineVisible", "at: [0, 0, 45]");
    const Ref<Node> wall = square(red);
    EXPECT_FALSE(shows(0xFF0000));
    // The hero is 405 from the camera, so his half width of 100 shrinks to 100 * 360 / 405, about
    // 89 pixels. At x 90 there is just the wall.
    EXPECT_TRUE(shows(0xFF0000, {90, 0}));
    hero->component<Renderer>()->material()->setPass("ForwardBase", false);
    EXPECT_TRUE(shows(0xFF0000));
}

TEST_F(WorldPicture, TheGreyWorldSparesTheInterfaceAndWhatIsDrawnAfterIt)
{
    square(red);
    const Ref<Node> spared = square(blue, "at: [300, 0]");
    const auto commands = make<CommandList>();
    // Draws this square once more after the effect, which brings its colour back.
    commands->draws.add({spared->component<Renderer>()});
    eye->component<Camera>()->commandsAfterEffects.add(commands);
    square(blue, "at: [-100, 0], layer: Quill")->setParent(root);
    const auto effect = eye->add<GreyEffect>();
    // Red counts for 0.299 of the brightness, and 0.299 * 255 is 0x4C. The place is clear of the
    // blue square of the interface.
    EXPECT_TRUE(shows(0x4C4C4C, {50, 0}));
    EXPECT_TRUE(shows(0x0000FF, {300, 0}));
    EXPECT_TRUE(shows(0x0000FF, {-150, 0}));
    effect->setEnabled(false);
    EXPECT_TRUE(shows(0xFF0000, {50, 0}));
}

TEST_F(WorldPicture, AModelInAPanelLiesBetweenItsWidgetsAndIsClipped)
{
    const auto panel = makeClippedPanel("panel", 1, {160, 160}), above = makePanel("above", 2);
    const auto addSprite = [](const Ref<Panel>& parent, int size, Color color) {
        const auto sprite = Node::create("sprite", parent->node())->add<Sprite>();
        sprite->setSpriteName("white");
        sprite->setSize(size, size);
        sprite->setColor(color);
        return sprite;
    };
    const auto behind = addSprite(panel, 160, {0, 1, 0, 1});
    addSprite(above, 20, {0, 0, 1, 1});
    // The model reaches from x 0 to 200. The panel cuts it off at 80, so x 90 stays black, and at
    // x -50 the green sprite is seen beside it.
    const Ref<Node> model = square(red, "at: [100, 0, 450]");
    model->setParent(panel->node());
    root->setLayerBelow("Quill");
    // The sprite gets its draw call in a frame, so one has to pass before the queue can be read
    // from it.
    frames(1);
    model->component<Renderer>()->material()->setRenderQueue(behind->drawCall()->renderQueue());
    EXPECT_TRUE(shows(0x00FF00, {-50, 0}));
    EXPECT_TRUE(shows(0xFF0000, {50, 0}));
    EXPECT_TRUE(shows(0x0000FF, {5, 0}));
    EXPECT_TRUE(shows(0x000000, {90, 0}));

    // A page is made invisible like this until the server has answered.
    const auto veil = panel->node()->add<Widget>();
    // An alpha of 0 on the panel's node must hide the model together with the sprites, or red or
    // green would be left here.
    veil->setAlpha(0);
    EXPECT_TRUE(shows(0x000000, {50, 0}));
    veil->setAlpha(1);
    EXPECT_TRUE(shows(0xFF0000, {50, 0}));
}

TEST_F(WorldPicture, ParticlesTrailsAndShadowsAreSeenWhereTheyAre)
{
    place(R"(at: [-200, 0], particles: {burst: 1, rate: 0, startSpeed: 0, shapeRadius: 0,
        startSize: 100, startLifetime: 9, colors: ["#00ff00"]})");
    const Ref<Node> blade = place(R"(trail: {time: 9, width: 80, colors: ["#ff0000"]})");
    // The trail grows as the blade moves from frame to frame, so each place needs a frame of its
    // own. It ends at y 100, and y 120 stays black.
    for (const float y : {-100.f, 0.f, 100.f}) {
        blade->setPosition({200, y, 0});
        frames(1);
    }
    EXPECT_TRUE(shows(0x00FF00, {-200, 0}));
    EXPECT_TRUE(shows(0xFF0000, {200, 50}));
    EXPECT_TRUE(shows(0x000000, {200, 120}));

    place("shape: flat, scale: 600, at: [0, -200], look: {shader: Unlit}");
    place("at: [0, -200], shadow: 60");
    EXPECT_TRUE(shows(0x6C6E78, {0, -200}));
    EXPECT_TRUE(shows(0xFFFFFF, {100, -200}));
}

// A lamp at the left throws the shadows of the figures on one layer.
struct ThrownShadows : WorldPicture {
    ThrownShadows()
    {
        // With no sun and full light from sky and ground, the wall is plain white wherever no
        // shadow falls.
        place(R"(components: {Atmosphere: {sunColor: [0, 0, 0], skyLight: [1, 1, 1],
            groundLight: [1, 1, 1]}})");
        square("shader: Lit");
        eye->component<Camera>()->cullingMask |= layerMask({"Story"});

        // The lamp looks along the diagonal between +x and +z, so the middle of its view meets the
        // wall at x 0.
        const Ref<Node> lamp = place("at: [-300, 0, -300], rotation: [0, 45, 0]");
        const auto camera = lamp->add<Camera>();
        // Parallel rays keep a shadow as large as its figure at any distance.
        camera->orthographic = true;
        camera->orthographicSize = 200;
        // The lamp's camera sees the layer of the figures alone, so the wall throws no shadow.
        camera->cullingMask = layerMask({"Story"});
        camera->target = make<RenderTexture>();
        camera->target->pixelWidth = camera->target->pixelHeight = 400;
        projector = lamp->add<Projector>();
        projector->material = makeMaterial("Shadow");
    }

    Ref<Node> figure(const Text& keys)
    {
        return place("shape: quad, scale: 40, layer: Story, " + keys);
    }

    Ref<Projector> projector;
    const uint32_t light = 0xFFFFFF, dark = 0x6C6E78;
};

TEST_F(ThrownShadows, FallBehindAFigureAndOnNothingBeforeIt)
{
    // The ray through this place moves 80 in x and 80 in z and meets the wall in the middle. The
    // shadow is 40 wide and high, so x 50 and y 40 lie outside it.
    figure("at: [-80, 0, -80]");
    EXPECT_TRUE(shows(dark));
    EXPECT_TRUE(shows(light, {50, 0}));
    EXPECT_TRUE(shows(light, {0, 40}));
    // Stands on the same ray but nearer to the lamp than the figure. It is 180 from the camera, so
    // its x of -180 appears at -360.
    place("shape: quad, scale: 40, at: [-180, 0, -180], look: {shader: Lit}");
    EXPECT_TRUE(shows(light, {-360, 0}));

    // The wall is on this layer, so it no longer takes the shadow.
    projector->ignoredLayers = layerMask({"Default"});
    EXPECT_TRUE(shows(light));
}

TEST_F(ThrownShadows, SceneryBeforeTheFollowedLetsHimBeSeen)
{
    // Counts the pixels in which the sky is seen, through holes in the scenery.
    const auto holes = [&](int lowest, int aside = 0) {
        frames(1);
        const auto picture = Window::picture();
        int found = 0;
        // Looks at a block of 10 by 10 pixels, so 100 means that it is wholly open. The mask
        // ignores the low bits, so a nearly white pixel still counts as scenery.
        for (int y = lowest; y < lowest + 10; ++y)
            for (int x = 0; x < 10; ++x)
                found += (picture->row(360 - y)[640 + aside + x] & 0xF0F0F0) != 0xF0F0F0;
        return found;
    };
    // The wall ends at x and y 100, so the blocks at y 64 and at x 85 lie on it. Further out, the
    // black background would count as holes.
    constexpr int aboveHim = 64, ground = 30;
    EXPECT_EQ(holes(aboveHim), 0);
    // The wall is 360 from the camera, so 470 lies 110 behind it. The 400 below lies just 40
    // behind it and opens nothing.
    eye->component<Camera>()->followed = 470;  // the followed figure stands behind the square
    EXPECT_GT(holes(aboveHim), 60);
    EXPECT_GT(holes(aboveHim, 85), 60) << "and those around him";
    EXPECT_EQ(holes(ground), 0);
    eye->component<Camera>()->followed = 400;
    EXPECT_EQ(holes(aboveHim), 0) << "he stands beside it";
    eye->component<Camera>()->followed = 2000;
    EXPECT_EQ(holes(aboveHim, 85), 100) << "it would fill the picture";
}

TEST_F(ThrownShadows, StandInForTheRoundOnesOfThoseWhomTheLightReaches)
{
    // It stands one unit before the wall, so a shadow thrown by it would fall on nearly the same
    // place. Light there shows that it is neither drawn nor throws one.
    figure("at: [0, 60, -1], look: {shader: Shadow}");
    EXPECT_TRUE(shows(light, {0, 60}));
    projector->setEnabled(false);
    EXPECT_TRUE(shows(dark, {0, 60}));
}

TEST_F(WorldPicture, WhatIsOutOfSightCostsNoDrawing)
{
    // Reaches from x 600 to 800, and the picture ends at 640.
    const Ref<Node> seen = square(red, "at: [700, 0]");  // only its edge is in view
    // Each of these is left out for another reason: past the right edge, since 760 - 100 is 660,
    // below the picture, behind the camera, without size, 1060 away, on a layer the camera doesn't
    // draw, and hidden.
    for (const char* keys : {"at: [760, 0]", "at: [0, -480]", "at: [0, 0, -500]", "scale: 0",
                             "at: [0, 0, 700]", "layer: Story", "hidden: true"})
        place(Text("shape: quad, ") + (Text(keys).starts_with("scale") ? "" : "scale: 200, ") +
              keys);
    frames(1);
    EXPECT_EQ(Window::drawUnseen().calls, 1);
    EXPECT_TRUE(seen->component<Renderer>()->inView());
}

TEST_F(WorldPicture, APanelOfTwoHundredWidgetsIsOneDrawCall)
{
    const auto panel = makePanel("panel", 1);
    for (int i = 0; i < 100; ++i) {
        const auto sprite = Node::create("cell", panel->node())->add<Sprite>();
        sprite->setSpriteName(i % 2 ? "cell" : "button");
        sprite->setGrey(i % 3 == 0);
        // Sprites take the even depths and labels the odd ones, so pictures and text take turns.
        // One call is possible just when both, grey or not, can be drawn together.
        sprite->setDepth(i * 2);
        const auto label = Node::create("count", panel->node())->add<Label>();
        label->setText(std::to_string(i));
        label->setDepth(i * 2 + 1);
    }
    root->setLayerBelow("Quill");
    frames(1);
    const DrawCounts counts = Window::drawUnseen();
    EXPECT_EQ(counts.calls, 1);
    // Each of the 200 widgets needs at least one rectangle, which is two triangles.
    EXPECT_GE(counts.triangles, 400);
}

TEST_F(WorldPicture, MorePicturesThanTheSheetHoldsAreAllDrawnRight)
{
    const auto panel = makePanel("panel", 1);
    for (int i = 0; i < 60; ++i) {
        const auto pixels = std::make_shared<Pixels>(320, 320);
        // Neighbours differ by 4 in blue, more than the 3 that shows() lets pass, so a mix-up with
        // the next picture is noticed. The last one has 59 * 4 = 236, which still fits into a
        // byte.
        std::ranges::fill(pixels->colors(), 0xFF000000 | uint32_t(i * 4));
        const auto picture = Node::create("picture", panel->node())->add<TextureWidget>();
        picture->setMainTexture(Texture::fromPixels(pixels));
        picture->setSize(10, 10);
        picture->node()->setLocalPosition({float(i * 10), 0});
    }
    root->setLayerBelow("Quill");
    for (const int i : {3, 30, 59})
        EXPECT_TRUE(shows(uint32_t(i * 4), {float(i * 10), 0}));
}

TEST_F(WorldPicture, AHundredVisitsLeaveAsMuchAsOne)
{
    beside.push_back(textFile("ground.png", R"(<svg width="1" height="1"></svg>)"));
    const auto visit = [&] {
        const Ref<Node> map = place(R"(model: arm.gltf, look: {texture: ground.png},
            components: {Atmosphere: {lightmaps: [ground.png]}}, fire: {particles: {burst: 3}})");
        frames(1);
        const DrawCounts during = Window::drawUnseen();
        // The node goes in the frame that follows, so the counts are taken after it.
        destroy(map);
        frames(1);
        const DrawCounts after = Window::drawUnseen();
        // The map must have used textures and buffers of its own, or equal counts at the end would
        // prove nothing.
        EXPECT_GT(during.textures, after.textures);
        EXPECT_GT(during.buffers, after.buffers);
        return std::tuple(after.textures, after.buffers, countLiveObjects());
    };
    // The first visit may leave things behind that are kept for later ones, so its result is the
    // measure, and not the state before it.
    const auto once = visit();
    for (int i = 0; i < 98; ++i)
        visit();
    EXPECT_EQ(visit(), once);
}

}
