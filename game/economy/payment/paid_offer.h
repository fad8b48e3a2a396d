#pragma once

#include "core/events/event_bus.h"
#include "core/time/answer_slot.h"

#include <functional>

namespace engine {
class Label;
}

// Something that costs real money. The panel or row that sells it has it as a field:
// `PaidOffer gift{this, &GiftPanel::Ask};`
class PaidOffer {
public:
    // `askAgain` asks the server for what the panel shows. After the first call of show() it runs
    // whenever a payment was credited, for this offer or another.
    template<class Owner>
    explicit PaidOffer(Owner* owner, void (Owner::*askAgain)() = nullptr) : owner_(owner)
    {
        if (askAgain)
            askAgain_ = {owner, askAgain};
    }

    // Sets the grade that is on sale, a key of RechargeGradeDB, and shows its price. Set 0 once the
    // offer is sold, so that a "yes" to a question that is still open pays nothing.
    void show(int32_t grade, const Ref<Label>& price = {});
    float price() const;                     // what the player will pay, in real money
    void pay(const Text& productName = {});  // call this only when the player taps
    void ask(const Text& question);          // asks the player, and pays if he says yes

private:
    std::function<bool()> isStillOffered() const;

    Object* owner_;
    int32_t grade_ = 0;
    EventHandler askAgain_;
    // Keeps a second tap from paying before the channel's dialog covers the button.
    AnswerSlot payment_;
};
