/*
 * Opening and closing share one movement: the card scales and fades while the button fades the
 * opposite way, and the one that has become faint is deactivated at the end.
 */
#include "growth/fashion/growing_card.h"

#include "core/global.h"
#include "engine/widgets/events.h"
#include "engine/widgets/tweener.h"

void GrowingCard::onCreate()
{
    node()->events().click = [this](const Ref<Node>&) { Open(); };
    outside->events().click = [this](const Ref<Node>&) { Close(); };
    card->setActive(false);
    card->setLocalScale({0.2f, 0.2f, 1});
}

void GrowingCard::Open()
{
    move(true);
}

void GrowingCard::Close()
{
    move(false);
}

void GrowingCard::move(bool opens)
{
    constexpr float duration = 0.3f, faint = 0.01f;
    // A tap during a running movement is dropped, or two opposite tweens would work on the same
    // nodes.
    if (movement.running())
        return;
    Global::OpenCloseSound();
    card->setActive(true);
    node()->setActive(true);
    const float scale = opens ? 1 : 0.2f;
    ScaleTween::begin(card, duration, {scale, scale, 1});
    AlphaTween::begin(card, duration, opens ? 1 : faint);
    AlphaTween::begin(node(), duration, opens ? faint : 1);
    movement.after(duration, [this, opens] { (opens ? node() : card)->setActive(false); });
}
