/*
 * Checks how YAML layouts and view classes together become trees of nodes. Most tests pass a
 * layout as text to buildTemplate, which returns a source; instantiate then makes a copy whose
 * view fields and click handlers are its own. Other tests build with no layout at all, with
 * mistakes, or with layouts that would grow without end, and compare what the log received. The
 * last two build whole scenes. Nodes made here are mostly destroyed by hand, and one test counts
 * live objects to prove that nothing stays.
 */
#include "engine/templates/template.h"

#include "engine/base/log.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/scene/scene.h"
#include "engine/templates/binding.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/panel.h"
#include "tests/engine/shop_view.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace engine;
using namespace TemplateTest;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

ResourceFile layout(std::string_view text, Text name = "shop/shoppanel.yaml")
{
    return {std::move(name), Bytes(text.begin(), text.end())};
}

// Returns the lines that the log receives while `work` runs.
std::vector<Text> errorsOf(const std::function<void()>& work)
{
    std::vector<Text> lines;
    const Callback<Text, Text, LogType> listener = [&](const Text& line) { lines.push_back(line); };
    // Older lines are flushed before the listener joins, and those of the work before it leaves,
    // so the result holds just what was logged in between.
    Log::deliver();
    Log::received().add(listener);
    work();
    Log::deliver();
    // The listener writes to a local variable, so it has to be gone before this function returns.
    Log::received().remove(listener);
    return lines;
}

// Most keys are named after fields of the view and set up the widgets these fields refer to. The
// others, such as hint and Level/level_lbl, only add nodes. A click names a method of the panel's
// view, even below total, which has a view class of its own. The value none leaves a field empty.
constexpr std::string_view shop = R"(
shoppanel:
  view: TemplateTest.ShopPanelData
  size: [900, 560]
  columns: 3
  title_lbl: {at: [0, 250], text: 商店, fontSize: 28, color: "#ff8000", pivot: Top}
  close_btn: {at: [430, 260], size: [48, 40], click: Close_Click}
  offers_sv:
    size: [400, 300]
    movement: Horizontal
    offers_grid: {perLine: 2}
  offer: {template: offeritem}
  total: {price_lbl: {text: 100, click: Close_Click}}
  stars: {count: 5, sprite: star}
  Level/level_lbl: {type: Label, text: Lv}
  chosen: none
  panel: none
  hint: {text: hint, hidden: true, components: {Typewriter: {charsPerSecond: 30}}}

offeritem:
  view: TemplateTest.OfferItemData
  buy_btn: {text: 购买, click: Buy_Click}
)";

}

TEST(Template, IsBuiltAsItsLayoutAndItsViewSay)
{
    Ref<Node> source;
    EXPECT_THAT(errorsOf([&] { source = buildTemplate("shoppanel", {{layout(shop)}}); }),
                IsEmpty());
    ASSERT_TRUE(source);
    const auto panel = instantiate(source);
    const auto view = panel->component<ShopPanelData>();

    EXPECT_EQ(view->columns, 3);
    EXPECT_EQ(view->title_lbl->node()->localPosition(), Vec3(0, 250));
    EXPECT_EQ(view->title_lbl->text(), "商店");
    EXPECT_EQ(view->title_lbl->fontSize(), 28);
    EXPECT_EQ(view->title_lbl->color(), Color::fromHex(0xff8000));
    EXPECT_EQ(view->title_lbl->pivot(), Pivot::Top);
    EXPECT_EQ(view->offers_grid->node()->parent(), view->offers_sv->node());
    EXPECT_EQ(view->offers_grid->perLine, 2);
    // The clip region is a centre and a size, so the scroll view's size of 400 by 300 appears in
    // the last two numbers.
    EXPECT_EQ(view->offers_sv->node()->component<Panel>()->baseClipRegion(),
              (Vec4{0, 0, 400, 300}));
    EXPECT_EQ(view->offers_sv->movement, ScrollView::Movement::Horizontal);
    EXPECT_EQ(view->total->price_lbl->text(), "100");
    EXPECT_EQ(view->stars.size(), 5);
    EXPECT_EQ(view->stars[4]->spriteName(), "star");
    EXPECT_EQ(panel->find("Level/level_lbl")->component<Label>()->text(), "Lv");
    EXPECT_FALSE(panel->find("hint")->active());
    EXPECT_EQ(panel->find("hint")->component<Typewriter>()->charsPerSecond, 30);
    EXPECT_FALSE(view->chosen);
    EXPECT_FALSE(view->other);
    EXPECT_FALSE(view->panel);

    // The button itself is the argument, as Close_Click stores the name of the node it is given.
    EventBinding::tell(view->close_btn, "click", {{Value(view->close_btn)}});
    EXPECT_EQ(view->closedBy, "close_btn");
    // A click on the copy must reach the copy's view. If handlers still pointed at the source, the
    // name would turn up here and in each later copy.
    EXPECT_EQ(source->component<ShopPanelData>()->closedBy, "");
    const Ref<Node> price = view->total->price_lbl->node();
    EventBinding::tell(price, "click", {{Value(price)}});
    EXPECT_EQ(view->closedBy, "price_lbl");
    EXPECT_EQ(view->close_btn->component<BoxCollider>()->size, Vec3(48, 40, 1));

    // The row's template is no child of the panel. Its copies have their own widgets and no Panel.
    EXPECT_FALSE(panel->findBelow("offeritem"));
    // A row is made by copying the template that the field offer refers to, with the grid as
    // parent. The click below must count on the new row and leave the template at 0.
    const auto row = instantiate(view->offer->node(), view->offers_grid->node());
    const auto offer = row->component<OfferItemData>();
    EventBinding::tell(offer->buy_btn->node(), "click");
    EXPECT_EQ(offer->bought, 1);
    EXPECT_EQ(view->offer->bought, 0);
    EXPECT_FALSE(row->component<Panel>());
    destroyNow(panel);
    destroyNow(source);
}

TEST(Template, FillsFieldsByThePathsOfOtherNodes)
{
    // A plain text in place of keys is a path to a node elsewhere in the layout. The paths come
    // before the nodes they name, so they can only be resolved once those exist.
    const ResourceFile file = layout(R"(
shoppanel:
  view: TemplateTest.ShopPanelData
  title_lbl: left/words
  stars: [right, left]
  left: {sprite: star, words: {text: 一}}
  right: {sprite: star, words: {text: 二}}
)");
    const Ref<Node> copy = instantiate(buildTemplate("shoppanel", {&file, 1}));
    const auto view = copy->component<ShopPanelData>();
    EXPECT_EQ(view->title_lbl->text(), "一");
    // The field points at left/words, so no node of its own name is made for it.
    EXPECT_FALSE(copy->find("title_lbl"));
    ASSERT_EQ(view->stars.size(), 2);
    // The list keeps the order of its paths, right before left, although left is the first of the
    // two nodes.
    EXPECT_EQ(view->stars[0]->node(), copy->find("right"));
    destroyNow(copy);
}

TEST(Template, DoesNotStackThePartsOfAnEffect)
{
    const ResourceFile file = layout(R"(
burst:
  placed: {at: [0, 70, 0], particles: {rate: 1}}
  free: {particles: {rate: 1}}
)");
    // A node without a place stays at the origin, even next to a sibling that has one, since the
    // parts of an effect belong on top of each other.
    EXPECT_EQ(buildTemplate("burst", {&file, 1})->find("free")->localPosition(), Vec3());
}

TEST(Template, LeavesNothingBehind)
{
    const auto openAndClose = [] {
        const auto source = buildTemplate("shoppanel", {{layout(shop)}});
        const auto panel = instantiate(source);
        destroyNow(panel);
        destroyNow(source);
    };
    // The templates of a panel's rows are freed a frame after the panel.
    const auto countLater = [] {
        App::step(0.01);
        App::step(0.01);
        return countLiveObjects();
    };
    // The first round comes before the count, so objects that are made once and then kept don't
    // look like a leak. Only what a second round adds would fail the test.
    openAndClose();
    const auto before = countLater();
    openAndClose();
    EXPECT_EQ(countLater(), before);
}

TEST(Template, CanBeReadAndClickedWithoutALayout)
{
    const auto root = buildTemplate("shoppanel", {});
    ASSERT_TRUE(root);
    const auto view = root->component<ShopPanelData>();
    // With no layout, the fields of the view class alone decide which nodes exist, and a label
    // shows the name of its field.
    EXPECT_EQ(view->title_lbl->text(), "title_lbl");
    EXPECT_TRUE(view->close_btn->component<Sprite>());
    EXPECT_TRUE(view->close_btn->component<BoxCollider>());
    EXPECT_TRUE(view->search_input->label);
    EXPECT_TRUE(view->cheap_tgl->mark);
    EXPECT_TRUE(view->amount_sld->foreground);
    // Unlike in the shop layout, where the key says none, this field finds the Panel on the root
    // by itself.
    EXPECT_EQ(view->panel, root->component<Panel>());
    EXPECT_TRUE(view->stars.empty());
    EXPECT_FALSE(view->offer);

    const auto frame = root->find("background")->component<Widget>()->localRect();
    std::vector<std::pair<Text, Rect>> places;
    for (const auto& child : root->children()) {
        // The extent is relative to the child, so adding the child's position gives a rectangle
        // that can be compared with the frame and the siblings.
        const Rect extent = extentOf(child);
        const Vec3 at = child->localPosition();
        const Rect place{at.x + extent.x, at.y + extent.y, extent.width, extent.height};
        if (child->name() == "background" || extent.width <= 0)
            continue;
        EXPECT_TRUE(frame.contains({place.x, place.y})) << child->name();
        EXPECT_TRUE(frame.contains({place.x + place.width, place.y + place.height}));
        // Two rectangles are apart if one ends before the other starts, across or upwards.
        // Touching edges are allowed: one from 0 to 40 and one from 40 to 80 don't cover each
        // other.
        for (const auto& [name, other] : places)
            EXPECT_TRUE(place.x >= other.x + other.width || other.x >= place.x + place.width ||
                        place.y >= other.y + other.height || other.y >= place.y + place.height)
                << child->name() << " covers " << name;
        places.emplace_back(child->name(), place);
    }
    // Without this, the loop would also pass if it had skipped all the children.
    EXPECT_GE(places.size(), 5);
    destroyNow(root);
    EXPECT_FALSE(buildTemplate("nosuchpanel", {}));
}

TEST(Template, TellsMistakesWithFileAndLineAndGoesOn)
{
    const struct {
        const char* keys;
        const char* line;
    } mistakes[] = {
        {"  clsoe_btn: 5", "shop/shoppanel.yaml:3: 'shoppanel' has no clsoe_btn"},
        {"  title_lbl: {fontSize: big}", "shop/shoppanel.yaml:3: 'big' is no whole number"},
        {"  title_lbl: {pivot: Middle}",
         "shop/shoppanel.yaml:3: there is no engine.Pivot 'Middle'"},
        {"  title_lbl: {color: '#12345g'}", "shop/shoppanel.yaml:3: '#12345g' is no colour"},
        {"  title_lbl: {at: [1]}", "shop/shoppanel.yaml:3: '[1]' should be 2 numbers"},
        {"  close_btn:\n    click: Clsoe_Click",
         "shop/shoppanel.yaml:4: the view has no method Clsoe_Click"},
        {"  offer: {template: nosuchrow}", "shop/shoppanel.yaml:3: there is no template nosuchrow"},
        {"  offer: {template: shoppanel}",
         "shop/shoppanel.yaml:3: the template shoppanel contains itself"},
        {"  a: {type: Lable}", "shop/shoppanel.yaml:3: there is no widget Lable"},
        {"  a: {layer: Nowhere}", "shop/shoppanel.yaml:3: "},
        {"  offers_sv: {verticalBar: bar}",
         "shop/shoppanel.yaml:3: there is no engine.ScrollBar 'bar'"},
        {"  components: {Nothing: }", "shop/shoppanel.yaml:3: "},
    };
    for (const auto& [keys, line] : mistakes) {
        Ref<Node> root;
        const Text text = "shoppanel:\n  columns: 2\n" + Text(keys);
        // Exactly one line may be logged, so a mistake must neither go unnoticed nor cause further
        // messages.
        EXPECT_THAT(errorsOf([&] { root = buildTemplate("shoppanel", {{layout(text)}}); }),
                    ElementsAre(HasSubstr(line)));
        ASSERT_TRUE(root);
        // The good key before the mistake still counts, and a button exists even where its click
        // names an unknown method.
        EXPECT_EQ(root->component<ShopPanelData>()->columns, 2);
        EXPECT_TRUE(root->component<ShopPanelData>()->close_btn);
        destroyNow(root);
    }
    // Text that isn't valid YAML is reported with its line too, here the third, where a brace
    // closes an open bracket.
    EXPECT_THAT(errorsOf([] { buildTemplate("x", {{layout("shoppanel:\n  a: [1,\n  b: }")}}); }),
                ElementsAre(HasSubstr("shop/shoppanel.yaml:3: ")));
    EXPECT_THAT(errorsOf([] { buildTemplate("x", {{layout("shoppanel:\nx: cut of")}}); }),
                ElementsAre(HasSubstr("shop/shoppanel.yaml:2: a template needs keys")));
}

// Each of these layouts is short, but describes endless nodes, or more than memory could hold.
TEST(Template, FromTheNetworkCannotFillTheMemory)
{
    // Fills in the numbers 1 to 39, so the first line of k0's family reads "k1: &a1 {x: *a0, y:
    // *a0}". The last one stands for 2 to the power of 39 copies of a0, about 550 billion, from a
    // text of 40 short lines.
    const auto doubled = [](const char* line) {  // each line holds the one before it twice
        Text text;
        for (int i = 1; i < 40; ++i)
            text += fmt::format(fmt::runtime(line), i, i - 1);
        return text;
    };
    // Both maps and lists are doubled by aliases, then an alias and a style each contain
    // themselves, and styles are doubled as well. The count at the end still fits into 32 bits, so
    // it is a valid number that only its size rules out.
    for (const Text& keys : {
             "k0: &a0 {x: 1}\n" + doubled("k{0}: &a{0} {{x: *a{1}, y: *a{1}}}\n") +
                 "shoppanel: {x: *a39}",
             "k0: &a0 {x: [1]}\n" + doubled("k{0}: &a{0} {{x: [*a{1}, *a{1}]}}\n") +
                 "shoppanel: {x: *a39}",
             Text("shoppanel: &a {x: *a}"),
             Text("shoppanel: &a {x: [*a]}"),
             Text("styles: {s: {x: {style: s}}}\nshoppanel: {style: s}"),
             "styles:\n  s0: {x: {}}\n" +
                 doubled("  s{0}: {{x: {{style: s{1}}}, y: {{style: s{1}}}}}\n") +
                 "shoppanel: {style: s39}",
             Text("shoppanel: {x: {count: 2000000000}}"),
         }) {
        const ResourceFile files[] = {{"shoppanel.template", {}}, layout(keys)};
        Ref<Node> panel;
        // Other messages may come along, so it is enough that one of them says the layout is too
        // large.
        EXPECT_THAT(errorsOf([&] { panel = makeResource(files[0], files).as<Node>(); }),
                    testing::Contains(HasSubstr("too large")))
            << keys;
        destroyNow(panel);
    }
}

TEST(Template, OfASceneHasItsNodesInOrder)
{
    // The layout lists View first, but the nodes must come in the order of the template files: UI,
    // Main, View. Main names a component that doesn't exist and must still get its node.
    const ResourceFile files[] = {
        {"UI.template", {}}, {"Main.template", {}}, {"View.template", {}}, layout(R"(
View: {tag: MainCamera, rotation: [30, 0, 0]}
UI:
  components: {Root: {manualHeight: 640}}
  Camera: {at: [0, 0, -10], components: {Camera: {orthographic: true, orthographicSize: 150}}}
  Window: {layer: Quill}
Main:
  components: {NotYetThere: }
)")};
    const auto nodes = buildScene(files);
    ASSERT_EQ(nodes.size(), 3);
    EXPECT_EQ(nodes[0]->component<Root>()->manualHeight, 640);
    EXPECT_EQ(nodes[0]->child(0)->name(), "Camera");
    EXPECT_EQ(nodes[0]->find("Camera")->localPosition(), Vec3(0, 0, -10));
    EXPECT_EQ(nodes[0]->find("Window")->layer(), layerNumber("Quill"));
    EXPECT_EQ(nodes[1]->name(), "Main");
    EXPECT_EQ(nodes[2]->tag(), "MainCamera");
}

TEST(Scene, OfThePackageHasWhatPanelsStandOn)
{
    const auto nodes = readScene();
    ASSERT_FALSE(nodes.empty());
    EXPECT_EQ(nodes[0]->name(), "UI");
    EXPECT_TRUE(nodes[0]->component<Root>());
    // Panels on the layer Quill would stay invisible if the scene's camera left that layer out.
    EXPECT_TRUE(nodes[0]->find("Camera")->component<Camera>()->sees(layerNumber("Quill")));
}
