#include "engine/base/clock.h"
#include "engine/scene/scene.h"

#include <gtest/gtest.h>

#include <csignal>
#include <thread>

namespace engine {

// Runs the real loop with the system's clock, on a machine so busy that the program often stands
// still for a moment before it reads the clock.
struct BusyMachine : testing::Test {
    const TimeSource system = Clock::systemTime();
    double steady = 0;
    int64_t unixTime = 0;
    int looks = 0;
    std::function<void()> end = App::quit;

    BusyMachine()
    {
        Clock::use({[this] { return steady = look(system.steadySeconds); },
                    [this] { return unixTime = look(system.unixMicroseconds); }});
    }
    ~BusyMachine() override { Clock::use(Clock::systemTime()); }

    template<class Time>
    Time look(const std::function<Time()>& time)
    {
        if (++looks % 5 == 0)  // delays each place of the loop that reads the clock in turn
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        if (looks == 100)
            end();
        return time();
    }
    // These return how far the game's clocks are ahead of the times that the system has just told.
    double steadyLead()
    {
        const double now = Clock::realTime();
        return now - steady;
    }
    int64_t unixLead()
    {
        const int64_t now = Clock::utcTicks() / 10;
        return now - unixTime;
    }
};

TEST_F(BusyMachine, ChangesNothingAboutTheTime)
{
    const double steadyBefore = steadyLead();
    const int64_t unixBefore = unixLead();
    App::run();
    EXPECT_NEAR(steadyLead() - steadyBefore, 0, 1e-6);
    EXPECT_NEAR(double(unixLead() - unixBefore), 0, 1);
}

TEST_F(BusyMachine, EndsTheGameWithItsTerminal)
{
    end = [] { std::raise(SIGHUP); };
    App::run();
    EXPECT_GE(looks, 100);
}

}
