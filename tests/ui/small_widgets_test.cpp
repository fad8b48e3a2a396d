/*
 * Runs small interface parts one at a time: the question window, pages of things, the flash of a
 * tab, word tips and the bobbing hint. Most are instantiated straight from their built-in template
 * under the root, without the panel manager, and then driven by steps, taps and their own calls.
 * Checks on motion depend on the time that these steps add up to.
 */
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "tests/kit/screen.h"
#include "ui/dialog/confirm_window.h"
#include "ui/tips/small_tips.h"
#include "ui/widgets/page.h"
#include "ui/widgets/tab_effect.h"

using testing::ElementsAre;

namespace {

class Widgets : public Screen {
protected:
    template<class T>
    Ref<T> show(const Text& name)
    {
        return instantiate(builtin<Node>(name), root)->template component<T>();
    }
};

TEST_F(Widgets, QuestionHasItsUsualWords)
{
    const auto window = show<ConfirmWindow>("confirmwindow");
    App::step(0.02);
    EXPECT_FALSE(Ui::nodeAt({100, 100})) << "until it asks, it keeps no touch from the game";
    std::vector<bool> answers;
    const auto answer = [&](bool ok) { answers.push_back(ok); };
    // Empty words stand for the usual ones. Further down, "好" replaces the word of the first
    // button only.
    ConfirmWindow::Instance->Init("", answer, nullptr, "", "", "");
    EXPECT_EQ(window->mEnterTitleLabel->text(), "确定");
    EXPECT_EQ(window->mCloseTitleLabel->text(), "取消");
    tap(window->mContent->find("cancel_btn"));
    EXPECT_FALSE(window->mContent->active());
    window->Init("再来一次？", answer, nullptr, "", "好", "");
    EXPECT_EQ(window->mEnterTitleLabel->text(), "好");
    tap(window->mContent->find("ok_btn"));
    EXPECT_THAT(answers, ElementsAre(false, true));
}

TEST_F(Widgets, AnswerMayAskTheNextQuestion)
{
    const auto window = show<ConfirmWindow>("confirmwindow");
    App::step(0.02);
    // The answer calls Init on the window whose button is being handled. The window must therefore
    // hide before it calls the answer; hiding afterwards would take the new question away.
    const auto askAgain = [&] { window->Init("再来一次？", {}, nullptr, "", "", ""); };
    window->Init("", askAgain, nullptr, "", "", "");
    tap(window->mContent->find("ok_btn"));
    EXPECT_TRUE(window->mContent->active());
}

TEST_F(Widgets, PageTakesFiveThings)
{
    const auto page = show<Page>("page");
    App::step(0.02);
    // Eleven things fill pages of 5, 5 and 1, with one dot for each page. Tapping the third dot
    // lights it and leaves the other two plain.
    for (int i = 0; i < 11; ++i)
        page->AddChild(Node::create("thing"));
    std::vector<int> things;
    for (const Ref<Node>& group : page->pageParents->children())
        things.push_back(group->component<GroupPage>()->grid->node()->childCount());
    EXPECT_THAT(things, ElementsAre(5, 5, 1));

    const Ref<Node> dots = page->scrollIconGrid->node();
    tap(dots->child(2));
    std::vector<Text> look;
    for (const Ref<Node>& dot : dots->children())
        look.push_back(dot->component<Sprite>()->spriteName());
    EXPECT_THAT(look, ElementsAre("quan_a", "quan_a", "quan_l"));

    // Clear also starts the numbering again: the next thing makes a first page whose dot says 1.
    page->Clear();
    EXPECT_EQ(dots->childCount(), 0);
    page->AddChild(Node::create("thing"));
    EXPECT_EQ(dots->child(0)->component<PageIcon>()->index->text(), "1");
}

TEST_F(Widgets, FlashGoesAndComesAlsoWhileTheGameIsPaused)
{
    const Ref<Node> node = Node::create("flash", root), quad = Node::create("quad", node);
    quad->add<Renderer>()->setSharedMaterial(make<Material>());
    const auto effect = node->add<TabEffect>();
    effect->childQuad = quad;
    effect->effectMateral = quad->component<Renderer>()->material();
    // With a scale of 0, game time stands still while the steps go on, so the effect has to run on
    // unscaled time. The scale is static and is set back to 1 before the checks.
    Clock::setTimeScale(0);
    effect->PlayEffect();
    pass(0.5);
    EXPECT_GT(effect->effectMateral->color("_MainColor").a, 0);
    pass(2);
    Clock::setTimeScale(1);
    EXPECT_FALSE(node->active());
    EXPECT_EQ(effect->effectMateral->color("_MainColor").a, 0);
}

TEST_F(Widgets, WordsHaveRoom)
{
    const auto tip = show<WordsTipsPanelData>("wordstipspanel");
    tip->Init("点击这里", {0, 10}, 1, 300);
    App::step(0.02);
    App::step(0.02);
    // The background follows the width of the text, with 45 units to spare.
    EXPECT_EQ(tip->bg_spr->width(), tip->tips_lbl->width() + 45);
    EXPECT_EQ(depthOf(tip->node()), 300);
    EXPECT_GT(tip->tween_tf->localPosition().y, 0);
}

TEST_F(Widgets, HintBobsUntilItIsClosed)
{
    const auto hint = show<FlyShowTipAnim>("flyshowtip");
    float lowest = 100, highest = 0;
    // 200 frames of 0.02 make 4 seconds, enough for the hint to reach both ends of its way, 5
    // units below and above 80.
    for (int frame = 0; frame < 200; ++frame) {
        App::step(0.02);
        const float y = hint->node()->localPosition().y;
        lowest = std::min(lowest, y);
        highest = std::max(highest, y);
    }
    EXPECT_NEAR(lowest, 75, 0.5);
    EXPECT_NEAR(highest, 85, 0.5);
    tap(hint->close);
    EXPECT_FALSE(hint->node()->active());
}

}
