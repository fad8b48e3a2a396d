/*
 * Packs a few files into the bytes of a bundle, opens it again and checks what it gives by name,
 * how long that lives and which damaged bundles are refused. A resource is built when it is asked
 * for, under its file name without the extension, and is shared by later requests. The last test
 * looks resources up through builtin, which searches a folder and the bundles in it.
 */
#include "engine/assets/bundle.h"

#include "engine/platform/device.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "tests/engine/shop_view.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

Bytes bytes(std::string_view text)
{
    return {text.begin(), text.end()};
}

// The extension decides what a file becomes: a node, a text, a table, a picture or an atlas. The
// picture holds bytes that can't be read as one, to show that a single bad file doesn't spoil the
// others.
const std::vector<ResourceFile> files{
    {"shoppanel.template", {}},          {"shop/shoppanel.yaml", bytes("shoppanel: {columns: 4}")},
    {"notes.txt", bytes("你好")},        {"prices.TemplateTest.PriceTable", {7}},
    {"broken.png", bytes("no picture")}, {"Shared.atlas", {}},
};

std::vector<Text> namesOf(const Bundle& bundle)
{
    std::vector<Text> names;
    for (const Text& name : bundle.names())
        names.push_back(name);
    return names;
}

}

TEST(Bundle, GivesItsResourcesByTheirNames)
{
    const auto bundle = Bundle::read(Bundle::write(files), "shop");
    // Six files give five names: the yaml isn't a resource of its own but supplies the panel's
    // data, such as the 4 columns checked below.
    EXPECT_THAT(namesOf(*bundle), ElementsAre("shoppanel", "notes", "prices", "broken", "Shared"));

    const auto panel = bundle->get("shoppanel").as<Node>();
    EXPECT_EQ(panel->component<TemplateTest::ShopPanelData>()->columns, 4);
    const auto notes = bundle->get("notes").as<TextAsset>();
    EXPECT_EQ(notes->text(), "你好");
    // Asking again gives the same object, not a second copy.
    EXPECT_EQ(bundle->get("notes"), notes);
    EXPECT_EQ(bundle->get("prices").as<TemplateTest::PriceTable>()->count, 7);
    EXPECT_TRUE(bundle->get("Shared").as<Atlas>());
    EXPECT_FALSE(bundle->get("broken"));
    EXPECT_FALSE(bundle->get("nothing"));
    bundle->unload(false);
}

TEST(Bundle, TakesAwayWhatItGaveUnlessToldToKeepIt)
{
    for (const bool keep : {true, false}) {
        const auto bundle = Bundle::read(Bundle::write(files), "shop");
        const auto notes = bundle->get("notes"), panel = bundle->get("shoppanel");
        const auto view = panel.as<Node>()->component<TemplateTest::ShopPanelData>();
        bundle->unload(keep);
        // The reference is still held here, yet it tests false once unload(false) has destroyed
        // its object. With true the object outlives the bundle.
        EXPECT_EQ(bool(notes), keep);
        EXPECT_EQ(bool(view), keep);
        EXPECT_FALSE(bundle->get("notes") && !keep);
    }
}

TEST(Bundle, LetsGoOfWhatNobodyUses)
{
    // Clears away what earlier tests have left, so the count taken next is a fair base for the
    // comparison at the end.
    unloadUnused();
    App::step(0.01);
    const auto before = countLiveObjects();
    const auto bundle = Bundle::read(Bundle::write(files), "shop");
    Ref<Object> panel = bundle->get("shoppanel");
    bundle->unload(true);
    unloadUnused();
    // The panel is still referenced, so its parts must survive as well, although just the panel
    // itself is held from here.
    EXPECT_TRUE(panel.as<Node>()->component<TemplateTest::ShopPanelData>()->title_lbl);
    panel = nullptr;
    unloadUnused();
    App::step(0.01);
    EXPECT_EQ(countLiveObjects(), before);
}

TEST(Bundle, OpensNoDamagedOne)
{
    const Bytes whole = Bundle::write({{{"a.txt", bytes("abc")}, {"b.txt", bytes("defg")}}});
    ASSERT_TRUE(Bundle::read(whole, "whole"));
    // Tries every shorter length, from no bytes at all to one byte less than the whole, so a cut
    // in the header, in the names or in the contents must be noticed alike.
    for (size_t length = 0; length < whole.size(); ++length)
        EXPECT_FALSE(Bundle::read(Bytes(whole.begin(), whole.begin() + int(length)), "cut"));
    Bytes scrambled = whole;
    // Flips one bit of the first byte and leaves the length as it was.
    scrambled[0] ^= 1;
    EXPECT_FALSE(Bundle::read(scrambled, "scrambled"));
}

TEST(Builtin, FindsFilesByTheirPathAndTemplatesByTheirName)
{
    TemporaryFolder folder;
    folder.write("builtin/Json/name_library.json", "{}");
    folder.write("secret.txt", "x");
    // The first two files are the panel's template and its data, which is enough to build it.
    const Bytes bundle = Bundle::write(std::span(files).first(2));
    folder.write("and/ab/shoppanel.assetbundle",
                 {reinterpret_cast<const char*>(bundle.data()), bundle.size()});

    const auto library = builtin<TextAsset>("Json/name_library");
    ASSERT_TRUE(library);
    EXPECT_EQ(library->text(), "{}");
    EXPECT_EQ(builtin<TextAsset>("Json/name_library"), library);
    // The file exists, but as a text: asking for another type gives nothing.
    EXPECT_FALSE(builtin<Texture>("Json/name_library"));
    // The file secret.txt lies beside the builtin folder, so both paths with ".." would reach it
    // if they were simply followed. They must give nothing, like the missing, the empty and the
    // absolute path.
    for (const char* path : {"Json/missing", "", "/etc/passwd", "../secret", "Json/../../secret"})
        EXPECT_FALSE(builtin<TextAsset>(path)) << path;

    // The bundle was written in small letters under another directory, so the panel is found by
    // the last part of the path, regardless of case.
    EXPECT_TRUE(builtin<Node>("Shop/ShopPanel"));
    EXPECT_FALSE(builtin<Node>("Shop/NoPanel"));
    // No file in the folder stands behind the atlas or the font. Both are given all the same and
    // bear the last part of the path as their name.
    EXPECT_EQ(builtin<Atlas>("CommonAtlas/PreHotFixAtlas")->name(), "PreHotFixAtlas");
    EXPECT_EQ(builtin<Font>("Font/FZZY")->name(), "FZZY");
}
