/*
 * Each time the node is enabled, hides and shrinks its children, then lets a routine grow them in
 * order and finally hide them all together.
 */
#include "world/interact/create_rocks.h"

#include "engine/base/clock.h"

static constexpr float sizeArray[] = {3.0f, 2.3f, 2.3f, 3.5f, 2.2f, 3.0f, 2.0f, 2.0f, 2.1f, 1.5f,
                                      1.8f, 1.8f, 1.6f, 1.8f, 1.8f, 1.2f, 2.3f, 2.0f, 1.4f, 2.0f,
                                      1.0f, 1.8f, 1.5f, 2.3f, 1.2f, 2.0f, 1.7f, 2.5f, 2.3f, 3.6f};

void CreateRocks::onEnable()
{
    rocks = node()->children();
    for (const Ref<Node>& rock : rocks) {
        rock->setLocalScale({});
        rock->setActive(false);
    }
    startRoutine(Create());
}

Routine CreateRocks::Create()
{
    constexpr float growth = 170;  // how much of the missing size a rock gains in a second
    co_await seconds(0.1);
    // The sizes are matched by position. Children beyond the end of the table stay hidden.
    for (int i = 0; i < rocks.size() && i < std::ssize(sizeArray); ++i) {
        const Ref<Node> rock = rocks[i];
        const Vec3 size = Vec3{1, 1, 1} * sizeArray[i];
        rock->setActive(true);
        while (distance(rock->localScale(), size) > 0.01f) {
            // The fraction is capped at 1 so that a rock can't overshoot. At 60 frames a second,
            // 170 / 60 exceeds 1, and the rock is full-sized after one step.
            rock->setLocalScale(
                lerp(rock->localScale(), size, std::min(Clock::frameTime() * growth, 1.f)));
            co_await nextFrame();
        }
    }
    co_await seconds(0.2);
    for (const Ref<Node>& rock : rocks)
        rock->setActive(false);
}
