/*
 * Runs one handler on the components that override it, in ascending order of turn_. join() and
 * leave() only take notes, and tidy() applies them before a run, so neither disturbs the loop over
 * the members.
 */
#include "engine/scene/lifecycle.h"

namespace engine {

TurnList::TurnList(Handler handler, const char* name, uint8_t bit)
    : handler_(handler), name_(name), bit_(bit)
{
}

// Returns the address of the function that runs when the handler is called.
static void* codeOf(const Component& component, TurnList::Handler handler)
{
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wpmf-conversions"
    return reinterpret_cast<void*>(const_cast<Component&>(component).*handler);
#pragma GCC diagnostic pop
}

void TurnList::join(Component& component)
{
    static const Component plain;
    // The address comes from the virtual table, so a component that doesn't override the handler
    // has the same one as a plain Component and is left out.
    if (component.listed_ & bit_ || codeOf(component, handler_) == codeOf(plain, handler_))
        return;
    component.listed_ |= bit_;
    joining_.push_back(&component);
}

// The entry stays until the next tidy(), which still reads the component, so it must live until
// then.
void TurnList::leave(const Component& component)
{
    anyLeft_ |= (component.listed_ & bit_) != 0;
}

void TurnList::run()
{
    tidy();
    for (Component* component : members_)
        if (component->running_)
            Lifecycle::call(*component, name_, [&] { (component->*handler_)(); });
}

void TurnList::tidy()
{
    const auto hasLeft = [&](Component* component) {
        if (component->running_)
            return false;
        component->listed_ &= uint8_t(~bit_);
        return true;
    };
    const auto byTurn = [](const Component* a, const Component* b) { return a->turn_ < b->turn_; };

    if (std::exchange(anyLeft_, false))
        std::erase_if(members_, hasLeft);
    if (joining_.empty())
        return;
    std::erase_if(joining_, hasLeft);
    std::ranges::sort(joining_, byTurn);
    const auto middle = members_.insert(members_.end(), joining_.begin(), joining_.end());
    // Both halves are sorted already: turns 1, 4 followed by 2, 3 become 1, 2, 3, 4.
    std::inplace_merge(members_.begin(), middle, members_.end(), byTurn);
    joining_.clear();
}

}
