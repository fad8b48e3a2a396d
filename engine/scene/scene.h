#pragma once

#include "engine/scene/node.h"

namespace engine {

// The frame: time, input, handlers, routines, tweens, destruction, drawing, in this order.
namespace App {

void run();                     // frames until quit() or the window's end
void step(double realSeconds);  // one frame; tests call it on a clock that they hold
void quit();                    // asks quitRequests; one false keeps the program
bool quitting();                // until the end of the frame, which then ends the scene
void addQuitRequest(std::function<bool()> request);

void setFocus(bool focused);  // the window gains or loses it
void setPause(bool paused);   // the window is minimised or shown again

// What builds the scene's first nodes, as templates: they enter the scene together, in order.
void useScene(std::function<List<Ref<Node>>()> build);

// Parts of the engine enter themselves into the frame, each in its place.
enum class Stage {
    Input,   // finished requests, opened bundles, devices
    Events,  // pointer and key events to the widgets
    Tweens,
    Machines,  // animation machines
    Timelines,
    Layout,  // anchors, requested layouts, draw-call numbers
    Draw,
};
void addToFrame(Stage stage, std::function<void()> work);

}

// The live objects, for tests that look for leaks.
struct LiveObjects {
    int nodes = 0, components = 0, routines = 0, textures = 0;
    bool operator==(const LiveObjects&) const = default;
};
LiveObjects countLiveObjects();

}
