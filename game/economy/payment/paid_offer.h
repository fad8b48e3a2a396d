#pragma once

#include "core/events/event_bus.h"
#include "core/time/answer_slot.h"

#include <functional>

namespace engine {
class Label;
}

// What costs money, as a field of its panel or row: `PaidOffer gift{this, &GiftPanel::Ask};`
class PaidOffer {
public:
    // `askAgain` asks the server for what the panel shows. From the first price on it runs whenever
    // a payment was credited, for this offer or another.
    template<class Owner>
    explicit PaidOffer(Owner* owner, void (Owner::*askAgain)() = nullptr) : owner_(owner)
    {
        if (askAgain)
            askAgain_ = {owner, askAgain};
    }

    // A key of RechargeGradeDB, or 0 once it is bought: then no "yes" to a question that is still
    // open pays again.
    void show(int32_t grade, const Ref<Label>& price = {});
    float price() const;                     // what he will pay, in money
    void pay(const Text& productName = {});  // only for a tap of the player
    void ask(const Text& question);          // first, and then he pays

private:
    std::function<bool()> isStillOffered() const;

    Object* owner_;
    int32_t grade_ = 0;
    EventHandler askAgain_;
    AnswerSlot payment_;  // the channel's dialog takes a moment to cover the button
};
