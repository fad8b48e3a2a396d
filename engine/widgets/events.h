#pragma once

#include "engine/base/callback.h"
#include "engine/base/math.h"

namespace engine {

class Camera;
class Node;
struct Touch;

// The callbacks by which a node's owner hears of the pointer.
struct NodeEvents {
    Callback<Ref<Node>> click, doubleClick, dragStart, dragEnd, dragOut;
    Callback<Ref<Node>, bool> press;  // true: pressed, false: released
    Callback<Ref<Node>, Vec2> drag;   // the way that the pointer has moved, in pixels
};

// How the pointer's events reach the widgets. An event goes to the topmost collider under the
// finger that its panel doesn't clip. There it is told to the methods of the node's components
// (onClick, onPress, onDrag and so on), then to what its template binds, and then to its
// NodeEvents.
namespace Ui {

const Touch& currentTouch();  // the touch of the event that is being handed out
// The camera that sees the node of this event. Before the first event it is that of the interface.
Ref<Camera> currentCamera();
int eventMask();  // the layers that hear of events
void setEventMask(int mask);

// The action runs after each click of which a node's template or owner hears, and gets the node.
void setAfterClick(void (*action)(const Ref<Node>& clicked));

Ref<Node> nodeAt(Vec2 pixel);  // the node that an event at this place would reach

}

}
