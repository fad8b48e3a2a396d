/*
 * Drives the small button components by direct calls, by taps and by event messages, and checks
 * what they send or show. Buttons made by saying() call the shared Hearer, whose list `heard`
 * keeps the words in the order of their arrival. The other tests read the result from the scene
 * itself: scale, sprite name, position or number of children. Effects that take time are given
 * frames to run before they are read.
 */
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "main_screen/bottom/down_controller_logic.h"
#include "main_screen/bottom/quick_button.h"
#include "tests/kit/screen.h"
#include "tests/ui/hearer.h"
#include "ui/buttons/attach_label.h"
#include "ui/buttons/button_effect.h"
#include "ui/buttons/button_msg.h"
#include "ui/buttons/button_msg_data.h"
#include "ui/buttons/button_scale.h"
#include "ui/buttons/button_status.h"

using testing::ElementsAre;
using testing::StartsWith;

namespace {

class Buttons : public Screen {
protected:
    template<class Button>
    Ref<Button> saying(const Text& words, ButtonCall::Trigger trigger)
    {
        // The button finds its receiver by node and by the function name "Say", so what it sends
        // ends up in hearer->heard. Msg is the word that tells the buttons of one test apart.
        const auto button = add<Button>();
        button->target = hearer->node();
        button->functionName = "Say";
        button->Msg = words;
        button->trigger = trigger;
        return button;
    }
    static Text glowOf(const Ref<ButtonEffectData>& button)
    {
        const Ref<Node> glow = button->node()->findBelow("ButtonEffect");
        // An empty text stands for a hidden glow, so one comparison covers both the picture and
        // whether it is seen.
        return glow->active() ? glow->component<Sprite>()->spriteName() : "";
    }

    const Ref<Hearer> hearer = add<Hearer>();
};

TEST_F(Buttons, SecondClickCountsOnlyAfterAWhile)
{
    const auto button = saying<ButtonMsg>("click", ButtonCall::OnClick);
    button->onClick();
    button->onClick();
    // A release is no click, so it adds nothing for a button with the OnClick trigger. Of the
    // three calls in this frame one is heard.
    button->onPress(false);
    EXPECT_EQ(hearer->heard.size(), 1);
    frames(20);
    button->onClick();
    EXPECT_EQ(hearer->heard.size(), 2);
}

TEST_F(Buttons, EachAnswersOnlyToItselfAndItsTrigger)
{
    const auto buttons = {saying<ButtonMsgData>("click", ButtonCall::OnClick),
                          saying<ButtonMsgData>("up", ButtonCall::OnPressUp),
                          saying<ButtonMsgData>("down", ButtonCall::OnPressDown)};
    // This one is destroyed before the others are used. "gone" in the list would mean that it
    // still answers.
    destroyNow(saying<ButtonMsgData>("gone", ButtonCall::OnClick)->node());
    for (const auto& button : buttons) {
        button->onPress(true);
        // The bar marks the moment between press and release. Thus "up" stands behind its bar and
        // "down" in front of its own.
        hearer->heard.add("|");
        button->onPress(false);
        button->onClick();
    }
    EXPECT_THAT(hearer->heard.view(), ElementsAre("|", "click", "|", "up", "down", "|"));
}

TEST_F(Buttons, SquashAndSpringBack)
{
    const auto button = add<BQButtonScale>();
    const auto scale = [&] { return button->node()->localScale().x; };
    button->onPress(true);
    frames(30);
    EXPECT_FLOAT_EQ(scale(), 0.9f);
    button->onPress(false);
    frames(10);
    EXPECT_FLOAT_EQ(scale(), 1);

    // Press and release fall into the same frame. The squash must be seen all the same: after 8
    // frames the scale is still below 0.92, and 10 frames later it is back at 1.
    button->onPress(true);  // a short tap
    button->onPress(false);
    frames(8);
    EXPECT_LT(scale(), 0.92f);
    frames(10);
    EXPECT_FLOAT_EQ(scale(), 1);

    button->onPress(true);
    frames(4);
    // The button is hidden in the middle of the squash and no release follows. It must find its
    // full size again without one.
    button->node()->setActive(false);
    button->node()->setActive(true);
    frames(10);
    EXPECT_FLOAT_EQ(scale(), 1);
}

TEST_F(Buttons, HaveOneGlowEachHoweverOftenTheyAreShown)
{
    const auto first = show<ButtonEffectData>("buttoneffect");
    const auto second = show<ButtonEffectData>("buttoneffect");
    first->ChangeColor(ButtonEffectData::ButtonColor::RED);
    // Showing the button again must use the glow it already has. A new one for each showing would
    // raise the child count above 1.
    for (int i = 0; i < 3; ++i) {
        first->node()->setActive(false);
        first->node()->setActive(true);
    }
    EXPECT_EQ(first->spriteTarget->node()->childCount(), 1);
    EXPECT_EQ(glowOf(first), "hongan0");
    frames(8);
    EXPECT_EQ(glowOf(second), "lvan1");

    // The effect's own switch has to outlast hiding and showing the node, and the colour message
    // as well. The second button, which is still switched on, takes the new colour.
    first->SetActive(false);
    first->node()->setActive(false);
    first->node()->setActive(true);
    MsgDispatch::SendMsg("buttonEffect_ChangeColor", ValueMap{{"param", 1}}, true);
    EXPECT_EQ(glowOf(first), "");
    EXPECT_THAT(glowOf(second), StartsWith("hongan"));
}

TEST_F(Buttons, ShortCutsReachTheirFeatures)
{
    const ValueList settings = hear("BQQuickButton_ClickSetting");
    const auto corner = show<DownControllerData>("downcontroller");
    frames(1);
    // The state is read beforehand, because the test is about the change and not about how the
    // corner starts.
    const bool wereShown = corner->GetLogic<LogicLibrary::DownControllerLogic>()->IsButtonShow();
    const auto handler = add<BQQuickButtonHandlerData>();
    frames(1);
    const auto button = add<BQQuickButton>();
    button->function = "SwitchDown";
    button->onClick();
    EXPECT_NE(corner->GetLogic<LogicLibrary::DownControllerLogic>()->IsButtonShow(), wereShown);

    // The method is called directly, because the event bus would catch its failure.
    const auto logic = handler->GetLogic<LogicLibrary::BQQuickButtonHandlerLogic>();
    // One function of the three raises the settings event. The other two, one of them a number
    // instead of a name, have to pass without an exception.
    for (const Value& function : ValueList{"OnSetting", "OnBag", 1278})
        logic->OnBQQuickButton(function);
    EXPECT_EQ(settings.size(), 1);
}

TEST_F(Buttons, PictureChangesUnderTheFinger)
{
    const auto sprite = add<Sprite>();
    const auto status = sprite->node()->add<ButtonStatus>();
    status->ChangeTarget = sprite;
    status->UpName = "btn_lan";
    status->DownName = "btn_hui";
    status->onPress(true);
    EXPECT_EQ(sprite->spriteName(), "btn_hui");
    sprite->setSize(140, 48);
    // The tap needs a collider to hit, and fitCollider gives it the sprite's size of 140 by 48.
    sprite->node()->add<BoxCollider>();
    sprite->fitCollider();
    tap(sprite->node());
    // The tap ends with a release, so the picture goes back to UpName.
    EXPECT_EQ(sprite->spriteName(), "btn_lan");
}

TEST_F(Buttons, MarkStandsAtTheEndOfItsText)
{
    const auto label = add<Label>();
    label->setText("一二三四五");
    label->node()->setLocalPosition({20, 0});
    const float width = label->printedSize().x;
    const auto mark = add<BQAttachUILabel>();
    mark->labelTarget = label;
    mark->offset = {5, 0};
    frames(3);
    // The label stands at 20 and the offset adds 5. The end of the text is half its width to the
    // right of the label's position, which gives 25 + width / 2.
    EXPECT_EQ(mark->node()->localPosition().x, 25 + width / 2);

    // `way` is the distance from the label's position to the mark, without the offset. With
    // TopLeft the text begins at the position, so its right end is a whole width away; with Bottom
    // the left end is half a width back.
    for (const auto& [pivot, isLeft, way] : {std::tuple(Pivot::TopLeft, false, width),
                                             {Pivot::Bottom, true, -width / 2},
                                             {Pivot::Right, true, 0.f}}) {
        label->setPivot(pivot);
        mark->isLeft = isLeft;
        mark->Refresh();
        EXPECT_EQ(mark->node()->localPosition().x, 25 + way);
    }
}

TEST_F(Buttons, ScriptsHearOfTheirViewsFromStartToEnd)
{
    // A row holds the view to copy, the prefix of its events, the node to tap and the ending of
    // its click event. The first row thus listens for "SDTButtonData_Button_Click".
    const std::array<Text, 4> views[] = {
        {"sdtbutton", "SDTButtonData", "mSprite", "_Button_Click"},
        {"sdtdragobj", "SDTDragObjData", "LQButton", "_LingQu_Click"},
    };
    for (const auto& [name, prefix, button, click] : views) {
        // The listeners are set up before the copy is made, so that the _Init event of the new
        // view is not missed.
        const ValueList starts = hear(prefix + "_Init"), clicks = hear(prefix + click),
                        ends = hear(prefix + "_OnDestroy");
        const Ref<Node> view = copyOf(name);
        tap(view->find(button));
        EXPECT_EQ(clicks.size(), 1) << name;
        EXPECT_EQ(starts.size(), 1) << name;
        destroyNow(view);
        EXPECT_EQ(ends.size(), 1) << name;
    }
}

}
