/*
 * Follows routines and timed calls frame by frame through the story that a Witness writes. A
 * routine runs at once up to its first wait and then goes on during later frames, while its handle
 * tells whether it runs, what it yielded last and how it failed. The tests count in frames of 0.1
 * seconds unless they give another length, and look at what hiding, disabling or destroying the
 * host does to routines and to calls.
 */
#include "tests/engine/witness.h"

#include "engine/base/clock.h"

namespace engine {

class RoutineTest : public SceneTest {
protected:
    Ref<Witness> host = witness("host");

    // Notes how many frames the wait has taken.
    Routine waiting(Wait wait)
    {
        // This is read when the routine first runs, not when it is created, which matters for a
        // host that hasn't been shown yet.
        const int64_t begin = Clock::frame();
        co_await wait;
        host->note("waited " + std::to_string(Clock::frame() - begin));
    }
    Text storyAfter(int count)
    {
        // Throws away what was told before, so that the result covers only these frames.
        story();
        frames(count);
        return story();
    }
};

TEST_F(RoutineTest, EachWaitEndsOnALaterFrame)
{
    bool open = false;
    // Lets the host start first, or its start would appear in the story of the first case.
    frames(1);
    const struct {
        Wait wait;
        const char* story;
    } cases[] = {
        {nextFrame(), "host waited 1"},      {endOfFrame(), "host waited 1"},
        {seconds(0), "host waited 1"},       {seconds(0.3), "host waited 3"},
        {realSeconds(0.3), "host waited 3"}, {until([&] { return open; }), ""},
    };
    for (const auto& [wait, expected] : cases) {
        host->startRoutine(waiting(wait));
        EXPECT_EQ(storyAfter(4), expected);
    }
    open = true;
    // The condition was asked in vain for four frames, so the wait ends on the fifth.
    EXPECT_EQ(storyAfter(1), "host waited 5");
}

TEST_F(RoutineTest, GameTimeStandsStillWhileRealTimeGoesOn)
{
    Clock::setTimeScale(0);
    host->startRoutine(waiting(seconds(0.2)));
    host->callLater("ring", 0.2f);
    host->startRoutine(waiting(realSeconds(0.2)));
    // Only the real wait ends while game time stands still. Afterwards the game wait needs two
    // more frames, so it has taken 4 + 2 = 6.
    EXPECT_EQ(storyAfter(4), "host start, host waited 2");
    Clock::setTimeScale(1);
    EXPECT_EQ(storyAfter(4), "host ring, host waited 6");
}

static Routine failAfterAFrame()
{
    co_await nextFrame();
    throw KeyFault("no such thing");
}

static Routine catching(Ref<Witness> host)
{
    try {
        co_await failAfterAFrame();
    } catch (const KeyFault& problem) {
        host->note(problem.what());
    }
    // The second failure isn't caught here, so it ends this routine and is kept for the handle.
    co_await failAfterAFrame();
}

TEST_F(RoutineTest, AFailureReachesWhoAwaitsItAndThenTheHandle)
{
    const RoutineHandle routine = host->startRoutine(catching(host));
    EXPECT_EQ(storyAfter(1), "host start, host no such thing");
    EXPECT_TRUE(routine.running());
    frames(1);
    EXPECT_FALSE(routine.running());
    EXPECT_THROW(std::rethrow_exception(routine.failure()), KeyFault);
}

static Routine counting()
{
    co_yield 5;
    co_await nextFrame();
    co_yield 7;
}

TEST_F(RoutineTest, TheHandleKeepsTheLastValue)
{
    const RoutineHandle routine = host->startRoutine(counting());
    // The value is there before a frame has passed, since startRoutine() runs the routine up to
    // its first yield.
    EXPECT_EQ(routine.last(), Value(5));
    frames(3);
    EXPECT_EQ(routine.last(), Value(7));
    EXPECT_FALSE(routine.running());
}

TEST_F(RoutineTest, HidingTheHostStopsItsRoutinesAndNotItsCalls)
{
    frames(1);
    const RoutineHandle routine = host->startRoutine(waiting(seconds(0.1)));
    host->callEvery("ring", 0.1f, 0.1f);
    host->node()->setActive(false);
    EXPECT_FALSE(routine.running());
    // A hidden host that has been shown before doesn't take on new routines, either.
    EXPECT_FALSE(host->startRoutine(waiting(nextFrame())).running());
    EXPECT_EQ(storyAfter(2), "host ring, host ring");
    host->node()->setActive(true);
    EXPECT_EQ(storyAfter(1), "host ring");

    host->setEnabled(false);
    host->startRoutine(waiting(seconds(0.1)));
    // Disabling only the component, with its node still active, lets routines run on.
    EXPECT_EQ(storyAfter(1), "host ring, host waited 1");
    destroy(host);
    EXPECT_EQ(storyAfter(3), "host ring, host destroy");
}

TEST_F(RoutineTest, GoesOnNoMoreWhenItsHostIsDying)
{
    frames(1);
    host->startRoutine(waiting(nextFrame()));
    destroy(host->node());
    // The host lives to the end of the frame, yet its wait isn't continued in that frame, so
    // nothing is noted about it.
    EXPECT_EQ(storyAfter(2), "host disable, host destroy");
}

TEST_F(RoutineTest, AHostNeverShownKeepsItsRoutineForItsFirstTime)
{
    const auto parent = Node::create("parent");
    parent->setActive(false);
    host = witness("hidden", parent);
    const RoutineHandle routine = host->startRoutine(waiting(nextFrame()));
    EXPECT_TRUE(routine.running());
    // This start belongs to the host of the fixture, which is still in the scene.
    EXPECT_EQ(storyAfter(2), "host start");
    parent->setActive(true);
    // The routine begins only when the parent is shown, so the two hidden frames don't count.
    EXPECT_EQ(storyAfter(1), "hidden start, hidden waited 1");
}

// The number of references shows whether a routine has freed what it holds.
TEST_F(RoutineTest, StoppingFreesWhatTheRoutineHolds)
{
    const auto held = std::make_shared<int>();
    // What the routine needs is passed as parameters, because a coroutine keeps copies of these
    // but not of a lambda's captures.
    const auto holding = [](std::shared_ptr<int> held, Ref<Witness> host) -> Routine {
        co_await seconds(1);
        // A routine that stops itself still runs to its next wait, and is freed there.
        host->stopRoutines();
        host->note("runs on");
        co_await nextFrame();
        host->note("never");
    };
    const RoutineHandle stopped = host->startRoutine(holding(held, host));
    EXPECT_EQ(held.use_count(), 2);
    host->stopRoutine(stopped);
    EXPECT_EQ(held.use_count(), 1);

    host->startRoutine(holding(held, host));
    EXPECT_EQ(storyAfter(12), "host start, host runs on");
    EXPECT_EQ(held.use_count(), 1);

    // This routine is stopped by the very condition for which it waits.
    host->startRoutine(waiting(until([host = host] {
        // The condition is true, but its routine has just been stopped and must not be continued.
        host->stopRoutines();
        return true;
    })));
    EXPECT_EQ(storyAfter(2), "");
    EXPECT_EQ(countLiveObjects().routines, 1);  // `stopped` still refers to its routine
}

TEST_F(RoutineTest, RoutinesByName)
{
    const auto view = host->node()->add<View>();
    const RoutineHandle first = view->startRoutine("wait"), second = view->startRoutine("wait");
    EXPECT_TRUE(first.running() && second.running());
    // Stopping by name ends both routines of that name.
    view->stopRoutine("wait");
    EXPECT_FALSE(first.running() || second.running());
}

TEST_F(RoutineTest, TimedCalls)
{
    frames(1);
    host->callLater("ring", 0);
    EXPECT_EQ(story(), "host create, host enable, host start");
    // A delay of 0 still waits for the next frame, and the call comes just once.
    EXPECT_EQ(storyAfter(2), "host ring");

    host->callEvery("ring", 0.1f, 0.1f);
    host->callEvery("ring", 0.2f, 0);
    host->callLater("fail", 0.1f);
    // The first series rings at 0.1 and 0.2 seconds and the second at 0.2, which makes three. The
    // failing call doesn't hold them up.
    EXPECT_EQ(storyAfter(2), "host ring, host ring, host ring");
    story();
    frames(1, 0.3);  // a long frame makes up for all calls that were due in it
    // The first series makes up for three calls in 0.3 seconds. The one with interval 0 rings once
    // a frame, so there are 3 + 1 = 4.
    EXPECT_EQ(count("host ring"), 4);
    EXPECT_TRUE(host->isCallPending("ring"));
    host->cancelCalls("ring");
    EXPECT_FALSE(host->isCallPending("ring"));
    EXPECT_EQ(storyAfter(2), "");
}

TEST_F(RoutineTest, ACallMayCancelItself)
{
    // At an interval of 0.01 seconds, ten calls would be due in each further frame. Cancelling
    // from inside the call must drop them.
    host->react["ring"] = [&] { host->cancelCalls(); };
    host->callEvery("ring", 0.1f, 0.01f);
    EXPECT_EQ(storyAfter(3), "host start, host ring");
}

}
