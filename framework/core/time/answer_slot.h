#pragma once

#include "core/time/slots.h"

// Lets one request go at a time. After a tap has sent it, further taps do nothing until the answer
// or a refusal has come, or two seconds have passed. It is for questions, and for requests that get
// no answer.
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

    // Ends all waiting. This happens when the server tells the player that something can't be done,
    // and when a new connection begins, since the answers of the last one are lost.
    static void releaseAll();

protected:
    explicit AnswerSlot(double patience) : patience_(patience) {}
    double waited() const;  // seconds since the request

private:
    static inline int32_t releases = 0;

    double patience_ = 2, patienceEnds_ = 0;
    int32_t releasesBefore_ = 0;
};

// The same for requests that pay, give or decide something. Only their own answer or a refusal ends
// the wait, or ten seconds, since some answers get lost. A player who taps meanwhile is told to
// wait.
//
//   if (feeding.ask())                                 // DeedSlot feeding;
//       Global::SendLuaMsg("mount", 101, request);
//
// Some requests, such as to put something on, are only answered by a changed item. With
// `wearing.ask(position)` a change at that position ends the wait.
class DeedSlot : public AnswerSlot {
public:
    DeedSlot() : AnswerSlot(10) {}

    bool ask();
    bool ask(int32_t position);
    bool isAwaited() const;

    static void noteItemChange(int32_t position);  // the server has changed the item there

private:
    void tellToWait();

    static inline Map<int32_t, int32_t> changes;  // how often the item at each position has changed

    int32_t position_ = 0, changesBefore_ = 0;  // changesBefore_ is 0 unless an item is awaited
    bool hasTold_ = false;                      // whether this wait was told to the player
};

// Repeats a step by itself: once at once, then after each interval, until the step returns false or
// the owner is hidden. However quickly its button is tapped, there is only one loop.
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
