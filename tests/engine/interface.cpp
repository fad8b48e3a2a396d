/*
 * Builds a small scene for interface tests, with a camera, panels and buttons under one root, and
 * plays a finger on it. Touches are fed to the input and take effect in the frame stepped right
 * after, so each touch costs 0.02 seconds. A static log gathers a word for each event, and each
 * new fixture empties it.
 */
#include "tests/engine/interface.h"

namespace engine {

Interface::Interface() : root(Node::create("root"))
{
    const auto camera = Node::create("camera", root)->add<Camera>();
    camera->orthographic = true;
    // Half of the screen's 720 pixels, which makes one unit one pixel.
    camera->orthographicSize = 360;
    camera->node()->setLocalPosition({0, 0, -100});
    Listener::log.clear();
}

Interface::~Interface()
{
    destroyNow(root);
    // Lets the tweens of the widgets end, and the next test's first click count as a first one.
    frames(25);
}

Ref<Panel> Interface::makePanel(const Text& name, int depth)
{
    const auto panel = Node::create(name, root)->add<Panel>();
    panel->setDepth(depth);
    return panel;
}

Ref<Panel> Interface::makeClippedPanel(const Text& name, int depth, Vec2 size)
{
    const auto panel = makePanel(name, depth);
    panel->setClipping(Clipping::Soft);
    panel->setBaseClipRegion({0, 0, size.x, size.y});
    return panel;
}

Ref<Node> Interface::makeButton(const Ref<Node>& parent, const Text& name, Vec3 at, int width,
                                int height, int depth)
{
    const auto button = Node::create(name, parent);
    button->setLocalPosition(at);
    const auto widget = button->add<Sprite>();
    widget->setSize(width, height);
    widget->setDepth(depth);
    // The collider is as large as the sprite, so a touch hits just what is drawn.
    button->add<BoxCollider>()->size = {float(width), float(height)};
    return button;
}

void Interface::touch(Phase phase, Vec2 at)
{
    // Moves the origin from the middle to a corner: {0, 0} becomes pixel {640, 360}.
    Input::feed(Touch{0, phase, at + Vec2{640, 360}});
    App::step(0.02);
}

void Interface::click(Vec2 at)
{
    touch(Phase::Began, at);
    touch(Phase::Ended, at);
}

void Interface::drag(Vec2 from, Vec2 to, int frames)
{
    touch(Phase::Began, from);
    // Counts from 1, as the finger is already at `from`. From 0 to 100 in 5 frames it moves to 20,
    // 40, 60, 80 and 100.
    for (int frame = 1; frame <= frames; ++frame)
        touch(Phase::Moved, lerp(from, to, float(frame) / float(frames)));
    touch(Phase::Ended, to);
}

void Interface::frames(int count)
{
    while (count-- > 0)
        App::step(0.02);
}

Text Listener::log;

void Listener::onPress(bool down)
{
    log += down ? "press " : "release ";
}
void Listener::onDragStart()
{
    log += "start ";
}
void Listener::onDrag(Vec2)
{
    log += "drag ";
}
void Listener::onDragEnd()
{
    log += "end ";
}
void Listener::onClick()
{
    log += "click ";
}
void Listener::onDoubleClick()
{
    log += "double ";
}
void Listener::heard(Ref<Node> from)
{
    log += "template:" + from->name() + " ";
}

}
