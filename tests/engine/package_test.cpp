/*
 * Runs the real package_writer on a small source folder, then checks the files it leaves, the list
 * in unpack.json and the nodes that load from the result. The writer has to finish before anything
 * is read, and Device must point at the new package before builtin() is called.
 */
#include "engine/assets/bundle.h"
#include "engine/scene/node.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

using namespace engine;
using testing::ElementsAre;

namespace {

// Packs the folder's "source" into its "package", as the build does.
void pack(const TemporaryFolder& folder)
{
    // The writer is looked up beside the running test program, whatever the working directory is.
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    const Text command = program.string() + "/package_writer " + folder.path + "/source " +
                         folder.path + "/art " + folder.path + "/package";
    ASSERT_EQ(std::system(command.c_str()), 0);
}

}

TEST(Package, HoldsABundleForEachTemplateAndListsItsFiles)
{
    TemporaryFolder folder;
    // One file declares two templates, and shoprow gets a bundle of its own, which the list must
    // name.
    folder.write("source/economy/shop/shop.yaml", "shop:\n  row_lbl: {text: 5}\nshoprow:\n  a:\n");
    folder.write("source/framework/ui/styles.yaml", "styles: {row: {row_lbl: {text: 5}}}");
    // The gift has no row_lbl itself; it can only come from the style row in styles.yaml.
    folder.write("source/resources/and/ab/gift.assetbundle/gift.yaml", "gift: {style: row}");
    folder.write("source/tests/other.yaml", "other: {}");
    folder.write("source/resources/channelassets/assetsconfig.json", "[]");
    folder.write("source/resources/and/patch/patch_p1.lua.txt", "abc");
    folder.write("source/resources/and/ab/icons.assetbundle/Icons.atlas", "");
    // A bundle left by an earlier packing has no source any more, so the writer must remove it.
    folder.write("package/and/ab/gone.assetbundle", "old");
    pack(folder);

    EXPECT_EQ(folder.read("package/channelassets/assetsconfig.json"), "[]");
    EXPECT_EQ(folder.read("package/and/ab/gone.assetbundle"), "(no file)");
    EXPECT_EQ(folder.read("package/and/ab/other.assetbundle"), "(no file)");

    std::map<Text, nlohmann::json> files;
    for (const auto& file : nlohmann::json::parse(folder.read("package/and/unpack.json")))
        files[file["p"]] = file;
    ASSERT_TRUE(files.contains("ab/shoprow.assetbundle"));
    ASSERT_TRUE(files.contains("ab/icons.assetbundle"));
    const auto& patch = files["patch/patch_p1.lua.txt"];
    // This is the MD5 digest of the three bytes abc.
    EXPECT_EQ(patch["m"], "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(patch["s"], 3);
    EXPECT_EQ(patch["f"], 1);

    Device::setup().packagePath = folder.path + "/package";
    for (const char* name : {"shop", "gift"}) {
        const auto panel = builtin<Node>(name);
        ASSERT_TRUE(panel) << name;
        EXPECT_TRUE(panel->find("row_lbl")) << name;
    }
}
