/*
 * Tests how UITextureManager shares, counts and drops the pictures of texture widgets, and how
 * CommonTexture and PersonalTexture fill the widgets of a template. Most tests ask for pictures,
 * let the pending loads finish with load(), and then look at the widgets and the manager's tables.
 * The manager is a single instance that outlives a test, so the check after each one also keeps
 * leftover counts from reaching the next.
 */
#include "engine/platform/device.h"
#include "engine/widgets/widget.h"
#include "tests/kit/screen.h"
#include "ui/assets/template_textures.h"
#include "ui/assets/ui_texture_manager.h"

namespace {

const Text pill = "data/i/4001", coin = "data/i/19011", hills = "data/CommonTex/hills";

class Pictures : public Screen {
protected:
    // When the widgets of a test are gone, the manager must hold no picture any more.
    void TearDown() override
    {
        // Answers still under way must arrive before the tables are checked, so load() comes after
        // the panel is gone.
        destroy(panel);
        load();
        EXPECT_TRUE(manager.texDic.empty());
        EXPECT_TRUE(manager.texCount.empty());
        EXPECT_TRUE(manager.texCallCount.empty());
    }

    Ref<TextureWidget> asking(const Text& path)
    {
        const auto widget = add<TextureWidget>();
        manager.show(widget, path);
        return widget;
    }

    UITextureManager& manager = UITextureManager::Instance();
};

TEST_F(Pictures, AreSharedAndEndWithTheirLastUser)
{
    const auto first = asking(pill), together = asking(pill);
    load();
    const auto later = asking(pill);  // this picture is there at once, without another frame
    const Ref<Texture> picture = first->mainTexture();
    ASSERT_TRUE(picture);
    EXPECT_EQ(together->mainTexture(), picture);
    EXPECT_EQ(later->mainTexture(), picture);

    // Three widgets share the picture here. The second call must not count again: if it did, the
    // end of "together" would be the third loss and would take the picture from "later".
    manager.ClearTexture(first);
    manager.ClearTexture(first);
    destroy(together->node());
    frames(1);
    EXPECT_FALSE(first->mainTexture());
    EXPECT_TRUE(picture);
    // This takes away the last user. The test's own Ref doesn't keep the texture alive; it tests
    // false once the texture is destroyed.
    manager.show(later, "");
    EXPECT_FALSE(picture);

    manager.show(later, pill);
    load();
    EXPECT_TRUE(later->mainTexture());
}

TEST_F(Pictures, LastRequestForAWidgetWins)
{
    const auto shown = asking(coin);
    load();
    // Both widgets change their mind before the answer for pill comes, so that answer finds no
    // taker and must not stay in texDic.
    const auto changed = asking(pill), cleared = asking(pill);
    manager.show(changed, coin);
    manager.ClearTexture(cleared);
    load();
    EXPECT_EQ(changed->mainTexture(), shown->mainTexture());
    EXPECT_FALSE(cleared->mainTexture());
    EXPECT_FALSE(manager.texDic.has(pill));
}

TEST_F(Pictures, AnswerThatNobodyWantsLeavesThoseOfOthers)
{
    const auto stays = asking(pill), goes = asking(pill);
    // Two requests wait for the same path when one widget dies, so the count must end at 1 and not
    // at 2.
    destroyNow(goes->node());
    load();
    EXPECT_TRUE(stays->mainTexture());
    EXPECT_EQ(manager.texCount.get(pill), 1);
}

TEST_F(Pictures, FailedLoadIsNotWaitedFor)
{
    allowError("data/i/nothing");
    const auto widget = asking("data/i/nothing");
    load();
    EXPECT_FALSE(widget->mainTexture());
    EXPECT_TRUE(manager.texCallCount.empty());
}

TEST_F(Pictures, AreCountedRightForHiddenCopiedAndLostWidgets)
{
    const auto original = asking(pill);
    const auto neverShown = add<TextureWidget>(), lost = add<TextureWidget>();
    neverShown->node()->setActive(false);
    manager.show(neverShown, coin);
    // This request goes to LoadTexture directly, without show(), and its widget dies before the
    // answer. TearDown finds out if hills is still held.
    const auto request = make<UITextureParam>(panel);
    request->texture = lost;
    request->texturePath = hills;
    manager.LoadTexture(request);
    destroyNow(lost->node());
    load();
    EXPECT_TRUE(neverShown->mainTexture());

    // The copy shows the picture without having asked for it, so its end must not use up the count
    // of the original.
    destroy(instantiate(original->node(), panel));
    frames(1);
    EXPECT_TRUE(original->mainTexture());
}

TEST_F(Pictures, TemplateFillsItsWidgets)
{
    const Ref<Node> blueprint = Node::createTemplate("banner");
    const auto common = blueprint->add<CommonTexture>();
    common->name = "hills";
    common->MakePixelPerfect = true;
    // The empty place in the list must be passed over.
    common->textures = {nullptr, blueprint->add<TextureWidget>()};

    // Both copies ask for hills, but this one goes before the answer, which leaves a count of 1.
    const Ref<Node> early = instantiate(blueprint, panel);
    const auto widget = instantiate(blueprint, panel)->component<TextureWidget>();
    destroyNow(early);
    load();
    ASSERT_TRUE(widget->mainTexture());
    EXPECT_EQ(widget->width(), 240);
    EXPECT_TRUE(widget->mainTexture()->clamp());
    EXPECT_EQ(manager.texCount.get(hills), 1);
}

TEST_F(Pictures, LogoIsThatOfTheProduct)
{
    allowError("Logo");
    const Ref<Node> blueprint = Node::createTemplate("logo");
    const auto common = blueprint->add<CommonTexture>();
    common->path = "Logo";
    common->name = "LOGO_1";
    instantiate(blueprint, panel);
    EXPECT_TRUE(manager.texCallCount.empty()) << "an unknown product has none";

    // The last part of the url comes from this entry and not from the name LOGO_1. The dictionary
    // is global, so it is cleared again at the end.
    Global::ProductName.set(Device::productName(), "ours");
    EXPECT_EQ(instantiate(blueprint, panel)->component<CommonTexture>()->url, "data/Logo/ours");
    Global::ProductName.clear();
}

TEST_F(Pictures, OwnOneOutlastsThePanelThatItsPanelReplaces)
{
    const Ref<Node> blueprint = Node::createTemplate("bird");
    const auto own = blueprint->add<PersonalTexture>();
    own->path = "Login";
    own->textureName = "bird";
    own->textures = {blueprint->add<TextureWidget>()};

    // The second round shows that the picture can be loaded anew after it was destroyed with its
    // widget.
    for (int round = 0; round < 2; ++round) {
        destroy(instantiate(blueprint, panel));
        const auto widget = instantiate(blueprint, panel)->component<TextureWidget>();
        frames(1);
        const Ref<Texture> picture = widget->mainTexture();
        EXPECT_TRUE(picture);
        destroyNow(widget->node());
        EXPECT_FALSE(picture);
    }
}

}
