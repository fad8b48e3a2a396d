#pragma once

#include "core/time/slots.h"

// One request at a time: a press sends, and more presses do nothing until its answer has come, a
// refusal too, or two seconds have passed. For questions, and for what nothing answers.
//
//   if (listing.ask())                                 // AnswerSlot listing;
//       Global::SendLuaMsg("mall", 101, request);
//   listing.answered();                                // first in the method that gets the reply
class AnswerSlot {
public:
    AnswerSlot() = default;

    bool ask();
    void answered();
    bool isAwaited() const;

    // The server has told this player that something can't be done, or the line has ended, or
    // another character plays: nobody waits any more.
    static void releaseAll();

protected:
    explicit AnswerSlot(double patience) : patience_(patience) {}
    double waited() const;  // for the answer, in seconds

private:
    static inline int32_t releases = 0;

    double patience_ = 2, patienceEnds_ = 0;
    int32_t releasesBefore_ = 0;
};

// The same for what pays, gives or decides: it waits for its own answer, ten seconds at most, since
// some get lost. No other reply frees it, and no redraw. A tap that finds it waiting is told so.
//
//   if (feeding.ask())                                 // DeedSlot feeding;
//       Global::SendLuaMsg("mount", 101, request);
//
// Where the changed item is the only answer, as after putting something on, the change at that
// place frees it: `wearing.ask(position)`.
class DeedSlot : public AnswerSlot {
public:
    DeedSlot() : AnswerSlot(10) {}

    bool ask();
    bool ask(int32_t position);
    bool isAwaited() const;

    static void noteItemChange(int32_t position);  // by the server

private:
    void tellToWait();

    static inline Map<int32_t, int32_t> changes;  // how often each place has changed

    int32_t position_ = 0, changesBefore_ = 0;  // 0: another answer comes
    bool hasTold_ = false;                      // the player, since it waits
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
