#pragma once

#include "engine/callback.h"
#include "engine/math.h"

namespace engine {

class Camera;
class Node;
struct Touch;

// What a node's owner wants to hear from pointer and keys.
struct NodeEvents {
    Callback<Ref<Node>> click, doubleClick, dragStart, dragEnd, dragOut;
    Callback<Ref<Node>, bool> press;  // true: pressed, false: released
    Callback<Ref<Node>, Vec2> drag;   // moved by pixels
};

// The event that is being handed out, and what can be hit at all.
namespace Ui {

const Touch& currentTouch();
Ref<Camera> currentCamera();
int eventMask();  // layers
void setEventMask(int mask);
float dragThreshold();  // pixels: beyond it a press is no click
void setDragThreshold(float pixels);

}

}
