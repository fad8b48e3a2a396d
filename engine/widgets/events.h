#pragma once

#include "engine/base/callback.h"
#include "engine/base/math.h"

namespace engine {

class Camera;
class Node;
struct Touch;

// What a node's owner wants to hear from the pointer.
struct NodeEvents {
    Callback<Ref<Node>> click, doubleClick, dragStart, dragEnd, dragOut;
    Callback<Ref<Node>, bool> press;  // true: pressed, false: released
    Callback<Ref<Node>, Vec2> drag;   // moved by pixels
};

// The pointer's way to the widgets. An event goes to the topmost collider under the finger that its
// panel doesn't clip: there to the methods of the node's components (onClick, onPress, onDrag and
// so on), to what its template binds, and to its NodeEvents, in this order.
namespace Ui {

const Touch& currentTouch();  // of the event that is being handed out
Ref<Camera> currentCamera();  // that sees its node; before the first one the interface's
int eventMask();              // the layers that hear of events
void setEventMask(int mask);

// Runs after each click that a node's template or owner hears of.
void setAfterClick(void (*action)());

Ref<Node> nodeAt(Vec2 pixel);  // whom an event there would reach

}

}
