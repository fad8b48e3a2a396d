#pragma once

#include "engine/base/math.h"
#include "engine/base/object.h"

namespace engine {

class Camera;
class Node;
class ScrollView;

// The node that a touch at a place of the screen reaches, and the camera that sees it there.
struct TouchTarget {
    Ref<Node> node;
    Ref<Camera> camera;
};
TouchTarget touchTargetAt(Vec2 pixel);

// These return whether a component of the node, its template or its owner listens.
bool hearsClicks(const Ref<Node>& node);
bool hearsDrags(const Ref<Node>& node);
bool hearsDoubleClicks(const Ref<Node>& node);

// Returns which of the lists around a node a drag in that direction moves. It is the innermost one
// that has more to show there, or else in any direction, or else the nearest list.
Ref<ScrollView> listMovedAt(const Ref<Node>& node, Vec2 way);

}
