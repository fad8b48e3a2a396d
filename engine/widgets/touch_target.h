#pragma once

#include "engine/base/math.h"
#include "engine/base/object.h"

namespace engine {

class Camera;
class Node;
class ScrollView;

// Whom a touch at that place of the screen reaches, and the camera that sees it there.
struct TouchTarget {
    Ref<Node> node;
    Ref<Camera> camera;
};
TouchTarget touchTargetAt(Vec2 pixel);

// Whether one of its components, its layout or its owner listens.
bool hearsClicks(const Ref<Node>& node);
bool hearsDrags(const Ref<Node>& node);
bool hearsDoubleClicks(const Ref<Node>& node);

// Which of the lists around a node moves that way: the innermost one that has more to show there,
// else any way, else the nearest.
Ref<ScrollView> listMovedAt(const Ref<Node>& node, Vec2 way);

}
