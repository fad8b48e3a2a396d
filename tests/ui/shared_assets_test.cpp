/*
 * Checks how atlases, fonts, first texts and textures reach the widgets of a panel and when they
 * are let go again. The tests build a template with lists of its own children, then instantiate it
 * and look at the copies. The last test opens a panel from the download cache in place of the
 * packaged one.
 */
#include "assets/cache/assets_cache_manager.h"
#include "assets/net_load_data.h"
#include "core/text/preload_text.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "tests/boot/test_package.h"
#include "tests/kit/screen.h"
#include "ui/assets/common_font.h"

namespace {

struct SharedAssets : Screen {
    // The dictionary is static. Taking its content away makes the test start without loaded
    // atlases, and the destructor brings it back.
    Map<Text, Ref<Atlas>> atlases = std::exchange(Global::AtlasDic, {});
    Ref<Node> blueprint = Node::createTemplate("panel");

    ~SharedAssets() override { Global::AtlasDic = atlases; }

    template<class T>
    Ref<T> child(const Text& name)
    {
        return Node::create(name, blueprint)->add<T>();
    }
};

TEST_F(SharedAssets, ReachTheSpritesOfAPanelWhenTheyArrive)
{
    const auto cache = Node::create("cache", root)->add<AssetsCacheManager>();
    blueprint->add<CommonAtlas>()->AtlasDataList = {
        {"PreHotFixAtlas", "", {child<Sprite>("early"), nullptr}},
        {"PreHotFixAtlas", "", {child<Sprite>("early too")}},
        {"ItemQuaA1", "", {child<Sprite>("late")}},
    };
    // A panel that ends before its atlas has come must take its callback out of the static list,
    // or the callback would later reach destroyed sprites.
    destroyNow(instantiate(blueprint, root));
    EXPECT_TRUE(AssetsCacheManager::onLoadAtlasAssetDone.empty());

    const Ref<Node> panel = instantiate(blueprint, root);
    const auto atlasOf = [&](const char* sprite) {
        return panel->find(sprite)->component<Sprite>()->atlas()->name();
    };
    EXPECT_EQ(atlasOf("early too"), "PreHotFixAtlas");
    EXPECT_EQ(atlasOf("late"), "");
    // The sprite that still has no atlas gets it from this call, through the callback that its
    // panel has left; afterwards the list is empty again.
    cache->LoadAtlas();
    App::step(0.02);
    EXPECT_EQ(atlasOf("late"), "ItemQuaA1");
    EXPECT_EQ(Global::AtlasDic.size(), 14);
    EXPECT_TRUE(AssetsCacheManager::onLoadAtlasAssetDone.empty());
}

TEST_F(SharedAssets, GiveLabelsTheirFontAndEmptyOnesTheirFirstText)
{
    const auto empty = child<Label>("empty"), filled = child<Label>("filled");
    // Both labels have the key, but only the empty one takes the text for it. The null entry in
    // the font list is passed over.
    empty->mAwakeTextKey = filled->mAwakeTextKey = "Sure_tip2";
    filled->setText("own");
    blueprint->add<CommonFont>()->FontDataList = {{"Title", "Fonts", {empty, nullptr, filled}}};
    const List<Ref<Label>> labels = instantiate(blueprint, root)->allBelow<Label>();
    EXPECT_EQ(labels[0]->text(), "确定");
    EXPECT_EQ(labels[1]->text(), "own");
    EXPECT_EQ(labels[1]->font(), Global::FontDic.at("Title"));
    Global::FontDic.remove("Title");
}

TEST_F(SharedAssets, GoWithTheirPanelUnlessToldToStay)
{
    for (const bool releases : {true, false}) {
        const auto texture = make<Texture>();
        const auto atlas = Node::create("panel", root)->add<CommonAtlas>();
        atlas->AutoRelease = releases;
        atlas->UnloadAsset = {{"", texture, nullptr}};
        destroyNow(atlas->node());
        // A Ref turns false once its object is destroyed, so the texture is gone exactly when
        // AutoRelease was set.
        EXPECT_EQ(!texture, releases);
    }
}

TEST_F(SharedAssets, IncludeTheTextsForTheScreensBeforeTheTables)
{
    EXPECT_EQ(preloadText("Retry"), "重试");
}

struct UpdatedPanel : Screen {};

TEST_F(UpdatedPanel, OpensAsTheDownloadCacheHasIt)
{
    const TestPackage package;
    package.addTemplate("plainpanel", "{news_lbl: {type: Label}}");
    // Moves the packaged files to where downloads are kept. Only this template has a news_lbl, so
    // finding that label proves which one was opened.
    std::filesystem::rename(package.folder.path + "/and", package.folder.path + "/cache");
    const auto update =
        UnpackAssetsData::ParseList(R"([{"p": "ab/plainpanel.assetbundle", "m": "2"}])");
    AssetsManager::_instance()->AddServerUnpackAssetsDic(update);
    AssetsManager::_instance()->AddLocalUnpackAssetsDic(update);

    UIManager::Open("plainpanel");
    App::step(0.02);
    EXPECT_TRUE(root->findBelow("news_lbl"));
}

}
