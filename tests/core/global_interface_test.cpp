/*
 * Builds small trees of nodes and widgets, calls Global's methods on them and reads the outcome
 * back from the widgets. Animations and scrolling advance through App::step in frames of 0.02
 * seconds, so these tests depend on the number of steps and not on real time. The nodes hang below
 * the fixture's root and go away with it. The screen size belongs to a shared setup, which the
 * fixture copies at its start and puts back at its end.
 */
#include "engine/animation/animator.h"
#include "engine/assets/resource.h"
#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tests/kit/client_test.h"

using testing::ElementsAre;

namespace {

struct Interface : testing::Test {
    Ref<Node> root = Node::create("root");
    const Device::Setup device = Device::setup();

    ~Interface() override
    {
        Device::setup() = device;
        destroyNow(root);
    }
    // Each widget gets a node of its own, below root unless a parent is given. Callers hold the
    // component and reach its node through node().
    template<class T>
    Ref<T> widget(const Text& name, const Ref<Node>& parent = {})
    {
        return Node::create(name, parent ? parent : root)->add<T>();
    }
    void screen(int width, int height)
    {
        Device::setup().screenWidth = width;
        Device::setup().screenHeight = height;
    }
};

TEST_F(Interface, StarsAreColouredInRounds)
{
    // Every five points begin a new round of colour. 7 is 5 + 2, so two stars have the next colour
    // and three still look plain; 16 is 15 + 1. Beyond 20 the row stays as it is. With grey, the
    // stars that would be hidden or plain take the grey sprite instead.
    struct {
        int32_t value;
        bool grey;
        // How each star looks: '-' hidden, '.' plain, or the first letter of its colour.
        const char* row;
    } const cases[] = {
        {0, false, "-----"}, {0, true, "hhhhh"},   {3, false, "...--"},  {7, false, "ll..."},
        {7, true, "llhhh"},  {12, false, "zzlll"}, {21, false, "HHHHH"}, {16, false, "Hzzzz"},
    };
    for (const auto& [value, grey, wanted] : cases) {
        List<Ref<Sprite>> stars;
        for (int i = 0; i < 5; ++i)
            stars.add(widget<Sprite>("star"));
        Global::SetStar(value, stars, grey);
        Text row;
        for (const Ref<Sprite>& star : stars) {
            // The colours differ in the fifth character of the name. Only img_hongsexx shares its
            // letter with the grey sprite, hence the capital.
            const Text& name = star->spriteName();
            row += !star->node()->active()  ? '-'
                   : name.empty()           ? '.'
                   : name == "img_hongsexx" ? 'H'
                                            : name[4];
        }
        EXPECT_EQ(row, wanted) << value;
    }
}

TEST_F(Interface, GreyGoesAllTheWayDownAndBack)
{
    const auto sprite = widget<Sprite>("sprite");
    const auto label = widget<Label>("label", sprite->node());
    const auto texture = widget<TextureWidget>("texture", label->node());
    label->setEffectStyle(Effect::Shadow);
    Global::SetGreyRecursively(root, true);
    EXPECT_TRUE(isGreying(sprite->material()));
    EXPECT_TRUE(sprite->grey() && texture->grey());
    EXPECT_TRUE(isGreying(label->material()));
    // Sprites and textures share one grey material; of the label it is only asked that its
    // material is a greying one.
    EXPECT_EQ(texture->material(), sprite->material());
    EXPECT_EQ(label->effectStyle(), Effect::Shadow);
    Global::SetGreyRecursively(root, false);
    EXPECT_FALSE(sprite->material() || label->material() || texture->material());
    EXPECT_FALSE(sprite->grey() || texture->grey());

    // A missing sprite is passed over. Here greying takes the label's effect away, and the way
    // back sets the effect passed in, not the Shadow it had before.
    Global::SetGrey(nullptr, label, true, true, Effect::Outline);
    EXPECT_EQ(label->effectStyle(), Effect::None);
    Global::SetGrey(nullptr, label, false, true, Effect::Outline);
    EXPECT_EQ(label->effectStyle(), Effect::Outline);
}

TEST_F(Interface, PanelsFitScreensOfOtherShapes)
{
    struct {
        int width, height;
        bool isHeightPriority, isIpad;
        float scale;
    } const cases[] = {
        {1920, 1080, true, false, 1},      {1920, 1080, false, false, 1},
        {2000, 1000, true, false, 1},      {2000, 1000, false, false, 1.125f},
        {2048, 1536, true, true, 4 / 3.f}, {2048, 1536, false, true, 1},
        {2560, 1600, false, true, 1},
    };
    // The wanted shape is 1280 / 720, or 16:9. A screen of 2000 x 1000 is 1.125 times as wide for
    // its height, and one of 2048 x 1536 is 4 / 3 times too narrow. The flag chooses which of the
    // two deviations enlarges the root; the other leaves the scale at 1, so it doesn't shrink
    // below that.
    for (const auto& [width, height, isHeightPriority, isIpad, scale] : cases) {
        screen(width, height);
        EXPECT_FLOAT_EQ(Global::ComputeAndSetUIScale(root, isHeightPriority, 1280, 720), scale);
        EXPECT_FLOAT_EQ(root->localScale().x, scale);
        EXPECT_EQ(Global::IsIpadScreen(), isIpad) << width << "x" << height;
    }
    EXPECT_EQ(Global::ComputeAndSetUIScale(nullptr, true, 1280, 720), 0);
}

TEST_F(Interface, AListScrollsToAnItem)
{
    const auto view = widget<Panel>("view")->node()->add<ScrollView>();
    const auto panel = view->node()->component<Panel>();
    panel->setClipping(Clipping::Soft);
    panel->setBaseClipRegion({0, 0, 300, 200});
    const auto grid = widget<Grid>("grid", view->node());
    grid->cellHeight = 100;
    grid->perLine = 2;
    for (int i = 0; i < 10; ++i) {
        const auto cell = widget<Sprite>("cell", grid->node());
        cell->setWidth(100);
        cell->setHeight(100);
    }
    grid->reposition();

    // The list has five lines, and two of them are in view.
    const std::pair<int, float> cases[] = {{0, 0}, {1, 0}, {2, 1 / 3.f}, {5, 2 / 3.f}, {9, 1}};
    for (const auto& [index, position] : cases)
        EXPECT_FLOAT_EQ(Global::GetScrollBarValue(grid, view, grid->node()->child(index)),
                        position);
    EXPECT_EQ(Global::GetScrollBarValue(nullptr, view, root), 0);

    const auto place = [&](int index) {
        Global::CenterOnScrollView(view, grid->node()->child(index));
        for (int frame = 0; frame < 200; ++frame)
            App::step(0.02);
        return std::round(view->node()->localPosition().y);
    };
    // The item's line comes to the middle of the view. Only near an end of the list it doesn't,
    // because the view shows no more beyond the content than the 4 units of its soft edge.
    EXPECT_THAT((std::array{place(0), place(2), place(4), place(9)}),
                ElementsAre(46, 100, 200, 354));

    // destroyNow takes a child out at once, so the count falls in each round and the loop ends
    // with a single cell, which is shorter than the view.
    while (grid->node()->childCount() > 1)
        destroyNow(grid->node()->child(1));
    EXPECT_EQ(place(0), 50) << "content that fits stands at its start, where a drag would put it";
}

TEST_F(Interface, TurntablesStopAtTheirPrizeAfterFullTurns)
{
    // After a fiftieth of its time, the arrow has made 3.14 % of its way of 810 or -990 degrees.
    struct {
        bool clockwise;
        float early;
    } const cases[] = {{false, 25.44f}, {true, 360 - 31.1f}};
    for (const auto& [clockwise, early] : cases) {
        const Ref<Node> arrow = Node::create("arrow", root);
        int stops = 0;
        // Two full turns and 90 degrees make 810. Clockwise, the same place lies at -270, and two
        // turns more make -990.
        Global::DoTurntableAnim(arrow, 90, 2, 2, clockwise, [&] { ++stops; });
        // Two frames are 0.04 of the 2 seconds. The angle is read between 0 and 360, so -31.1
        // appears as 328.9.
        App::step(0.02);
        App::step(0.02);
        EXPECT_NEAR(arrow->localEuler().z, early, 0.1);
        // These frames go past the end, which shows that the arrow stays there and that the
        // callback doesn't come a second time.
        for (int frame = 0; frame < 100; ++frame)
            App::step(0.02);
        EXPECT_NEAR(arrow->localEuler().z, 90, 0.01);
        EXPECT_EQ(stops, 1);
    }
}

TEST_F(Interface, ShakesAsOftenAsWanted)
{
    const auto controller = widget<UIMsgReceive>("controller");
    for (int time = 0; time < 2; ++time) {
        // A new clip for each round proves that the second shake plays the current clip, while the
        // count below proves that it uses the player already there.
        controller->mShakeAnimClip = make<AnimationClip>();
        Global::DoShake(root);
        EXPECT_EQ(root->component<ClipPlayer>()->playing(), controller->mShakeAnimClip);
    }
    EXPECT_EQ(root->components<ClipPlayer>().size(), 1);
}

TEST_F(Interface, ASelectedThingFadesInAndOutWithoutEnd)
{
    const auto sprite = widget<Sprite>("sprite");
    Global::AddSelectTween(sprite->node());
    App::step(0.02);
    // Each window of 71 frames, or 1.42 seconds, must hold both a low and a high point. If the
    // fading ended after one round, a later window would show just one value.
    for (int round = 0; round < 3; ++round) {
        float least = 1, most = 0;
        for (int frame = 0; frame < 71; ++frame) {
            App::step(0.02);
            least = std::min(least, sprite->alpha());
            most = std::max(most, sprite->alpha());
        }
        EXPECT_NEAR(least, 0.3f, 0.03f);
        EXPECT_NEAR(most, 1, 0.03f);
    }
}

TEST_F(Interface, NodesAreFoundDeepFirst)
{
    const Ref<Node> first = Node::create("first", root), second = Node::create("second", root);
    // This one lies three levels down and the other only two, yet it wins, because the whole
    // branch of the first child is searched before the second child's. A direct child of the
    // starting node goes before both, even when it is the last.
    const Ref<Node> deep = Node::create("wanted", Node::create("deeper", first));
    Node::create("wanted", second);
    EXPECT_EQ(Global::FindChild(root, "wanted"), deep);
    EXPECT_FALSE(Global::FindChild(root, "missing"));
    const Ref<Node> direct = Node::create("wanted", root);
    EXPECT_EQ(Global::FindChild(root, "wanted"), direct);

    const auto hidden = widget<Label>("name", second);
    // The search by name must also reach nodes that are switched off.
    hidden->node()->setActive(false);
    EXPECT_EQ(Global::GetComponentInChild<Label>(root, "name"), hidden);
    EXPECT_FALSE(Global::GetComponentInChild<Sprite>(root, "name"));

    const auto copy = Global::AddWidget<Label>(first, hidden->node());
    EXPECT_EQ(copy->node()->parent(), first);

    // The layer goes down the whole tree: it is read two levels below root, on an inactive node.
    Global::SetLayer(root, "Quill");
    Global::SetLayer(root, "no such layer");  // changes no layer, and is only logged
    EXPECT_EQ(hidden->node()->layer(), layerNumber("Quill"));
}

TEST_F(Interface, WhiteTextTakesAnotherColour)
{
    // Only the spellings listed here count as white, so the mixed one stays. An empty colour falls
    // back to a fixed brown.
    EXPECT_EQ(Global::ChangeWhiteToMyColor("[FFFFFF]a[ffffff]b[F2F2F2]c[fFfFfF]", "[123456]"),
              "[123456]a[123456]b[123456]c[fFfFfF]");
    EXPECT_EQ(Global::ChangeWhiteToMyColor("[FFFFFF]a", ""), "[633a14]a");
}

}
