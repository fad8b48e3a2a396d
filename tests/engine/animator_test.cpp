/*
 * Tests the state machine of the animator with behaviours that states name by their class, as in
 * "engine.NotingState". Entering and leaving a state is written into a journal shared by all
 * instances, which the tests take and empty through notices(), so each check sees what has
 * happened since the one before. Changes asked for by play or by parameters are noticed when a
 * frame passes, which is why frames() stands between most actions and checks.
 */
#include "tests/engine/animation_classes.h"
#include "tests/engine/witness.h"

namespace engine {

void NotingState::onEnter(Animator& animator)
{
    // The count belongs to this instance, unlike the journal. It tells whether one behaviour was
    // entered twice or two were entered once.
    ++entries;
    journal.push_back("in " + std::to_string(animator.getInt("combo")));
}

void NotingState::onExit(Animator&)
{
    journal.push_back("out");
}

void EndingState::onEnter(Animator&)
{
    // The static reference is emptied before the node is destroyed, so it doesn't keep hold of it
    // afterwards.
    destroyNow(std::exchange(victim, nullptr));
}

class AnimatorTest : public SceneTest {
protected:
    using Controller = AnimatorController;

    AnimatorTest()
    {
        // The parameter "run" leads from idle to run while true, and back once it is false. The
        // attack state has the tag "hit", which differs from its name, and returns to idle by
        // itself after a time, with no parameter to test.
        controller->states = {
            {"idle", "idle", 1, {{"run", {{"run"}}}}},
            {"run", "run", 1, {{"idle", {{"run", Controller::Test::IsNot}}}}},
            {"attack", "hit", 0.5f, {{"idle", {}, true}}, {"engine.NotingState"}},
        };
        // Makes the attack reachable from both idle and run, without a transition written into
        // each.
        controller->fromAnywhere = {{"attack", {{"attack"}}}};
        // "attack" is a trigger, reset by the transition that uses it. "combo" begins at 3, the
        // value to which the tests expect it to return.
        controller->parameters = {{"run"}, {"attack", 0, true}, {"combo", 3}};
        animator->setController(controller);
        NotingState::journal.clear();
    }
    static std::vector<Text> notices() { return std::exchange(NotingState::journal, {}); }

    Ref<Controller> controller = make<Controller>();
    Ref<Animator> animator = Node::create("model")->add<Animator>();
};

using Notices = std::vector<Text>;

TEST_F(AnimatorTest, ParametersLeadFromStateToState)
{
    EXPECT_EQ(animator->stateTag(), Animator::hash("idle"));
    animator->setBool("run", true);
    frames(1);
    EXPECT_EQ(animator->stateTag(), Animator::hash("run"));

    animator->setTrigger(Animator::hash("attack"));
    frames(1);
    EXPECT_EQ(animator->stateTag(), Animator::hash("hit"));
    EXPECT_FALSE(animator->getBool("attack"));  // the transition has used up the trigger
    EXPECT_EQ(notices(), Notices{"in 3"});
    // The attack lasts through four more frames in silence and is left in the fifth.
    frames(4);
    EXPECT_EQ(notices(), Notices{});
    frames(1);
    EXPECT_EQ(notices(), Notices{"out"});
}

TEST_F(AnimatorTest, AStateEnteredAgainIsLeftFirst)
{
    animator->play("attack");
    animator->play("attack");
    // An unknown name is ignored and doesn't cancel the two entries asked for before it, which
    // aren't merged into one either.
    animator->play("no such state");
    EXPECT_EQ(notices(), Notices{});
    frames(1);
    EXPECT_EQ(notices(), (Notices{"in 3", "out", "in 3"}));
    EXPECT_EQ(animator->behaviour<NotingState>()->entries, 2);
}

TEST_F(AnimatorTest, HidingRestartsAndCopiesHaveTheirOwnMachine)
{
    const auto behaviour = animator->behaviour<NotingState>();
    animator->setInt("combo", 5);
    animator->setInt("unknown", 5);
    EXPECT_EQ(animator->getInt("combo"), 5);
    EXPECT_EQ(animator->getInt("unknown"), 0);
    animator->play("attack");

    const auto copy = instantiate(animator->node())->component<Animator>();
    // The copy begins in the first state with combo at 3, though the original has 5 and is about
    // to attack: it takes over the controller but not the progress.
    EXPECT_EQ(copy->stateTag(), Animator::hash("idle"));
    EXPECT_EQ(copy->getInt("combo"), 3);
    EXPECT_NE(copy->behaviour<NotingState>(), behaviour);

    // Hiding goes back to the first state, resets combo from 5 to 3 and drops the attack that was
    // waiting, so the journal stays empty. The behaviour itself is kept.
    animator->node()->setActive(false);
    EXPECT_EQ(animator->stateTag(), Animator::hash("idle"));
    EXPECT_EQ(animator->getInt("combo"), 3);
    EXPECT_EQ(animator->behaviour<NotingState>(), behaviour);
    frames(1);
    EXPECT_EQ(notices(), Notices{});

    animator->setController(make<Controller>());
    EXPECT_FALSE(animator->behaviour<NotingState>());
    EXPECT_EQ(animator->stateTag(), 0);
}

TEST_F(AnimatorTest, OneThatABehaviourEndsHoldsUpNoOther)
{
    const auto clip = make<AnimationClip>();
    clip->length = 1;
    controller->clips = Node::createTemplate("clips");
    controller->clips->add<ClipPlayer>()->addClip(clip, "stand");
    controller->states[0].clip = "stand";
    const auto ending = make<Controller>();
    ending->states = {{"end", "", 1, {}, {"engine.EndingState"}}};

    animator->setController(ending);
    const auto victim = Node::create("victim")->add<Animator>();
    victim->setController(controller);
    // Set after the ending controller was given to the fixture's animator, as its first state is
    // entered with the next frame. The victim then vanishes while the animators are being updated,
    // and the other one must still enter its attack.
    EndingState::victim = victim->node();
    const auto other = Node::create("other")->add<Animator>();
    other->setController(controller);
    other->play("attack");
    frames(1);
    EXPECT_EQ(notices(), Notices{"in 3"});
}

}
