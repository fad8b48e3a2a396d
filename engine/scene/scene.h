#pragma once

#include "engine/scene/node.h"

namespace engine {

// The program and its frames. Every frame goes through time, input, handlers, routines, tweens,
// destruction and drawing, in this order.
namespace App {

void run();                     // runs frames until quit() or until the window is closed
void step(double realSeconds);  // runs one frame; tests give it a time of their own
void quit();                    // ends the program, unless one of the quit requests returns false
bool quitting();  // true from quit() to the end of its frame, which then ends the scene
void addQuitRequest(std::function<bool()> request);

void setFocus(bool focused);  // the window gains or loses the focus
void setPause(bool paused);   // the window is minimised or shown again

// `build` makes the first nodes of the scene, as templates. They enter the scene together, in their
// order.
void useScene(std::function<List<Ref<Node>>()> build);

// Parts of the engine add their work to every frame, each at one of these stages.
enum class Stage {
    Input,   // finished requests, opened bundles, devices
    Events,  // events of the pointer, to the widgets
    Tweens,
    Machines,  // the states of Animators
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
