#pragma once

#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/scene/scene.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

#include <gtest/gtest.h>

namespace engine {

// A screen of 1280 x 720 pixels, on which a unit is a pixel, and a finger that touches it. Places
// are counted from the middle of the screen.
class Interface : public testing::Test {
protected:
    Interface();
    ~Interface() override;

    Ref<Panel> makePanel(const Text& name, int depth);
    Ref<Panel> makeClippedPanel(const Text& name, int depth, Vec2 size);
    static Ref<Node> makeButton(const Ref<Node>& parent, const Text& name, Vec3 at, int width,
                                int height, int depth = 0);

    void touch(Phase phase, Vec2 at);  // also lets a frame pass
    void click(Vec2 at);
    void drag(Vec2 from, Vec2 to, int frames = 5);
    static void frames(int count);

    Ref<Node> root;
};

// Writes the events that it hears into `log`.
class Listener : public Component {
public:
    void onPress(bool down);
    void onDragStart();
    void onDrag(Vec2 way);
    void onDragEnd();
    void onClick();
    void onDoubleClick();
    void heard(Ref<Node> from);

    static Text log;
};

}
