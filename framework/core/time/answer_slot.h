#pragma once

#include "core/time/slots.h"

// One request at a time: a press sends, and more presses do nothing until its answer has come, a
// refusal too, or two seconds have passed.
//
//   if (feeding.ask())                                 // AnswerSlot feeding;
//       Global::SendLuaMsg("mount", 101, request);
//   feeding.answered();                                // first in the method that gets the reply
class AnswerSlot {
public:
    bool ask();
    void answered();
    bool isAwaited() const;

private:
    double patienceEnds_ = 0;
};

// What goes on by itself: a step at once, then one at each interval, until a step gives false or
// the owner is hidden. However quickly it is tapped, it is one loop.
//
//   AutoSlot feedsByItself{this, &MountPage::FeedOnce, 0.5, &MountPage::ShowAuto};
//   feedsByItself.toggle();
class AutoSlot {
public:
    template<class Owner>
    AutoSlot(Owner* owner, bool (Owner::*step)(), double interval,
             void (Owner::*shown)(bool isOn) = nullptr)
        : step_([=] { return (owner->*step)(); }), interval_(interval), routine_(owner)
    {
        if (shown)
            shown_ = [=](bool isOn) { (owner->*shown)(isOn); };
    }

    void toggle();
    void start();
    void stop();
    bool isOn() const;

private:
    Routine go();
    void tell(bool isOn);

    std::function<bool()> step_;
    std::function<void(bool)> shown_;
    double interval_;
    RoutineSlot routine_;
};
