/*
 * Fires an event whose second listener destroys the event itself, and expects one count, as the
 * first listener's node is already gone.
 */
#include "engine/base/callback.h"

#include "engine/scene/scene.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Event, AListenerMayEndTheOneWhoHasTheEvent)
{
    const Ref<Node> gone = Node::create("gone");
    auto event = std::make_unique<Event<>>();
    int calls = 0;
    event->add({gone, [&] { ++calls; }});
    event->add([&] { event.reset(); });
    event->add([&] { ++calls; });
    destroyNow(gone);
    (*event)();
    EXPECT_FALSE(event);
    EXPECT_EQ(calls, 1);
}
