/*
 * Runs the small display widgets frame by frame and compares what they show with the expected
 * pictures, positions and texts. Displays adds two helpers: animation() builds a sprite that
 * changes its picture every 0.1 s, and film() writes down what a sprite shows after each group of
 * frames. Many expectations depend on exact frame counts, so a changed frame length or duration
 * moves them. Two tests stop the game's time to tell widgets that run on real time from those that
 * do not.
 */
#include "config/json_db.h"
#include "engine/animation/animator.h"
#include "engine/base/clock.h"
#include "engine/scene/collider.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/panel.h"
#include "tables/client_configDB.h"
#include "tests/kit/screen.h"
#include "tests/ui/hearer.h"
#include "ui/widgets/click_area.h"
#include "ui/widgets/count_down.h"
#include "ui/widgets/frame_animation.h"
#include "ui/widgets/loading_spinner.h"
#include "ui/widgets/make_number.h"
#include "ui/widgets/one_key_result.h"
#include "ui/widgets/review_mode.h"
#include "ui/widgets/selection.h"
#include "ui/widgets/slider_shower.h"
#include "ui/widgets/small_animators.h"
#include "ui/widgets/time_wheel.h"

using testing::ElementsAre;

namespace {

class Displays : public Screen {
protected:
    // Returns the sprite's pictures after each of so many steps, with "-" where it is hidden.
    static Text film(const Ref<Sprite>& sprite, int steps, int framesEach)
    {
        Text names;
        while (steps-- > 0) {
            // The frames run before the picture is read, so the first name is the one after a step
            // and not the one at the start.
            frames(framesEach);
            names += (sprite->node()->active() ? sprite->spriteName() : "-") + " ";
        }
        return names;
    }
    Ref<BQFrameAnimation> animation(const Text& prefix, int first, int last)
    {
        const auto sprite = add<Sprite>();
        const auto frames = sprite->node()->add<BQFrameAnimation>();
        frames->spriteList = {sprite};
        // With 0.1 s for each picture, five frames move the animation on by one.
        frames->ChangeAnimation(prefix, first, last, 0.1f);
        return frames;
    }
};

TEST_F(Displays, FramesGoRoundPauseOrEnd)
{
    const auto pink = animation("7_", 9, 15);
    EXPECT_EQ(film(pink->spriteList[0], 4, 5), "6_10 6_11 6_9 6_10 ");

    const auto pausing = animation("a", 0, 1);
    pausing->delayTime = 0.19f;
    // The pause is added to the first picture: a0 lasts 0.1 + 0.19 = 0.29 s. It is therefore seen
    // at 0.2, 0.3 and 0.4 s, and a1 is back at 0.5 s.
    EXPECT_EQ(film(pausing->spriteList[0], 5, 5), "a1 a0 a0 a0 a1 ");

    const auto once = animation("b", 0, 1);
    once->playOnceOnEnable = true;
    EXPECT_EQ(film(once->spriteList[0], 3, 5), "b1 - - ");
    // The sprite was hidden when its round ended, so PlayOnce has to show it again. Steps of 4
    // frames catch b0 at 0.08 s and b1 at 0.16 s; at 0.24 s the round is over.
    once->PlayOnce();
    EXPECT_EQ(film(once->spriteList[0], 3, 4), "b0 b1 - ");
}

TEST_F(Displays, SelectionFlickersAndMovesOn)
{
    const auto frame = show<SelectItemEffect>("selectitemeffect");
    EXPECT_EQ(film(frame->SelectedEffect, 4, 10), "0002 0003 0004 0001 ");

    const auto list = add<SelectChild>();
    const auto child = [&] { return addNode(list->node())->add<Hearer>(); };
    const auto chosen = child(), other = child(), hidden = child();
    // A hidden child gets neither call, while the visible ones learn whether they were chosen.
    hidden->node()->setActive(false);
    list->Select(chosen->node());
    EXPECT_THAT(chosen->heard.view(), ElementsAre("Select"));
    EXPECT_THAT(other->heard.view(), ElementsAre("UnSelect"));
    EXPECT_TRUE(hidden->heard.empty());
}

TEST_F(Displays, WhatThePlayerWaitsForMovesWhileTheGameIsPaused)
{
    const auto bar = show<SliderShower>("slidershower");
    const auto spinner = add<BQLoading>();
    const auto wheel = add<SelfRotate>();
    // The wheel has a speed, so its standing still below is due to the stopped time. The spinner
    // has turned 80 degrees backwards meanwhile.
    wheel->z = 90;
    Clock::setTimeScale(0);
    bar->Restart();
    frames(10);
    // A restart in mid-run has to begin anew: the label is back at an alpha of 0.4, and 26 frames
    // later the bar is full.
    bar->Restart();
    EXPECT_NEAR(spinner->node()->localEuler().z, 360 - 80, 0.1);
    EXPECT_EQ(wheel->node()->localEuler().z, 0);
    EXPECT_EQ(bar->mSpriteLabel->alpha(), 0.4f);
    frames(26);
    EXPECT_EQ(bar->mUISlider->value(), 1);
    EXPECT_EQ(bar->mSpriteLabel->alpha(), 1);
}

TEST_F(Displays, NumberFillsItsSlots)
{
    using Padding = UIMakeNumber::PaddingType;
    const auto number = show<UIMakeNumber>("makenumber");
    // There are six slots. One digit in the middle leaves five free, so the whole number moves by
    // 5 / 2 = 2.5 slots of 34 each. A number with eight digits keeps its first six and does not
    // move.
    const struct {
        int number;
        Padding padding;
        bool zeros;
        Text shown;
        float slotsMoved = 0;
    } cases[] = {{42, Padding::Right, true, "000042"},
                 {42, Padding::Left, false, "42...."},
                 {7, Padding::Middle, false, "7.....", 2.5},
                 {12345678, Padding::Middle, false, "123456"}};
    for (const auto& one : cases) {
        number->m_padding = one.padding;
        number->m_showFullBits = one.zeros;
        number->MakeNumber(one.number);
        Text shown;
        // A picture's name ends with its digit, so its last character is enough; a dot stands for
        // a hidden slot.
        for (const Ref<Sprite>& slot : number->m_numberSprites)
            shown += slot->node()->active() ? slot->spriteName().back() : '.';
        EXPECT_EQ(shown, one.shown);
        EXPECT_EQ(number->node()->localPosition().x, one.slotsMoved * 34);
    }
}

TEST_F(Displays, ResultListsWhatWasGained)
{
    const auto box = show<OneKeyResult>("onekeyresult");
    // The amount stands before "#" and loses its minus sign. Behind it, ";" separates the entries
    // and "_" the name from the count. Entries with a count of 0 are left out, as is what follows
    // "?". If no entry of a list has a count, the box closes.
    const std::pair<Text, Text> cases[] = {
        {"1#odd;a_1;b_1;c_1;d_1;e_1;f_1", "1: a x 1, b x 1, c x 1, d x 1, e x 1,"},
        {"-500#a_2;b_0;c_1?d_1", "500: a x 2, c x 1,"},
        {"7#a_2", "7:"},
        {"3#a_0;b_none", "closed"},
        {"nothing", ":"},
    };
    for (const auto& [message, expected] : cases) {
        // The same box takes the messages in turn. It must drop the rows of the last one and open
        // again after it was closed.
        box->ShowResuilt(message);
        Text shown = box->mYBCount->text() + ":";
        for (const Ref<ResultObj>& row : box->node()->allBelow<ResultObj>())
            shown += " " + row->mCount->text() + " " + row->mNum->text() + ",";
        EXPECT_EQ(box->node()->active() ? shown : "closed", expected);
    }
}

TEST_F(Displays, OnlyTheLastCountDownCallsBack)
{
    CountDownManager& manager = CountDownManager::Instance();
    Text ended;
    manager.PlayCountDownAni([&] { ended += "first"; }, 1);
    frames(25);
    manager.PlayCountDownAni([&] { ended += "second"; }, 1);
    // By now 70 frames have passed since the first count began. It would have ended already, so
    // its silence shows that the second replaced it.
    frames(45);
    EXPECT_EQ(root->allBelow<CountDownData>().size(), 1);
    frames(10);
    EXPECT_EQ(ended, "second");
    EXPECT_FALSE(root->below<CountDownData>());

    manager.PlayCountDownAni([&] { ended += ", closed"; }, 1);
    // Closing early still calls back, and the 60 frames after it show that this happens once.
    manager.CloseCountDownAni();
    frames(60);
    EXPECT_EQ(ended, "second, closed");
}

TEST_F(Displays, WheelTellsEachNewHourOnce)
{
    const ValueList hours = hear("HuntSetTime_ChangeHour");
    const auto wheel = show<CenterTimeCtrl>("timewheel");
    frames(100);
    // The second 8 moves nothing and must stay silent. The hours heard are therefore 8 and 0.
    for (const int hour : {8, 8, 0}) {
        wheel->centreOn(wheel->node()->child(hour));
        frames(100);
    }
    EXPECT_THAT(hours.view(), ElementsAre(Value(8), Value(0)));
}

TEST_F(Displays, ClickAreaCoversTheLargestChild)
{
    const auto box = add<BoxCollider>();
    for (const int height : {51, 30}) {
        const auto sprite = addNode(box->node())->add<Sprite>();
        sprite->setSize(101, height);
        sprite->setPivot(Pivot::TopLeft);
        sprite->node()->setLocalPosition({10, 0});
    }
    BoxColliderExpand::BQAdjustToMatchQuillWidget(box);
    EXPECT_EQ(box->size, Vec3(101, 51, 0));
    // The larger sprite starts at x = 10 and is 101 by 51, hanging down from its top left corner.
    // Its halves are cut to whole numbers: 10 + 50 = 60 and -25.
    EXPECT_EQ(box->centre, Vec3(60, -25, 0));
}

TEST_F(Displays, RowKnowsThePanelThatClipsIt)
{
    const auto list = add<Panel>();
    // The row is two levels below the panel, so the search must go on past its direct parent.
    EXPECT_EQ(addNode(addNode(list->node()))->add<RaycastHitCheck>()->mParentUIPanel, list);
}

TEST_F(Displays, ArrowSwingsOnWhileItsTipComesAndGoes)
{
    // The arrow is set up on a template and then copied, so its fields are filled before the copy
    // starts.
    const Ref<Node> blueprint = Node::createTemplate("arrow");
    const auto plan = blueprint->add<TweenArrow>();
    plan->x = 30;
    plan->TipsKuang = Node::create("tip", blueprint);
    const auto arrow = instantiate(blueprint, panel)->component<TweenArrow>();
    EXPECT_FALSE(arrow->TipsKuang->active());
    arrow->BG_Click();
    frames(10);
    EXPECT_TRUE(arrow->TipsKuang->active());
    frames(5);
    EXPECT_FALSE(arrow->TipsKuang->active());
    // The arrow needs 15 frames for each way. It is near 30 now, near 0 after 15 more and near 30
    // again, so the click and the tip have not disturbed it.
    for (const float end : {30.f, 0.f, 30.f}) {
        EXPECT_NEAR(arrow->node()->localPosition().x, end, 2.5);
        frames(15);
    }
}

TEST_F(Displays, ResultPlaysAfterAMomentOfRealTime)
{
    // The game's time stands still, yet the clip must start between the third and the seventh
    // frame. A delay counted in game time would not end.
    Clock::setTimeScale(0);
    const auto player = add<ClipPlayer>();
    player->addClip(make<AnimationClip>(), "won");
    player->node()->add<ResultAnimation>();
    frames(3);
    EXPECT_FALSE(player->playing());
    frames(4);
    EXPECT_TRUE(player->playing());
}

TEST_F(Displays, ReviewersSeeOtherThings)
{
    const Ref<Node> blueprint = Node::createTemplate("buff");
    const auto plan = blueprint->add<BuffSongShen>();
    const Ref<Node> both = Node::create("both", blueprint);
    // This node is in both lists and shows which one has the last word: it follows
    // objSongShenList.
    plan->objNormalList = {Node::create("game", blueprint), both};
    plan->objSongShenList = {Node::create("review", blueprint), both};
    for (const bool isReviewed : {true, false}) {
        // The flag is set before the copy is made, because the copy chooses its nodes when it
        // starts. The last round leaves it false in the shared table.
        JsonDB::Get_client_configDB(1)->_is_songshen = isReviewed;
        const Ref<Node> made = instantiate(blueprint, panel);
        EXPECT_EQ(made->find("game")->active(), !isReviewed);
        EXPECT_EQ(made->find("review")->active(), isReviewed);
        EXPECT_EQ(made->find("both")->active(), isReviewed);
    }
}

}
