#pragma once

#include "engine/names.h"

namespace engine {
class Panel;
}

// Takes a target in another panel along with its own node: place, visibility and end.
class TransformConnect : public Component {
public:
    Ref<Node> target;
    Ref<Panel> toPanel;
    bool copyAngles = false;

protected:
    void onCreate() override;
    void onEnable() override;
    void onFrame() override;
    void onDisable() override;
    void onDestroy() override;
};

// Fastens one child of its parent to another, both found by name.
class AttachTransform : public Component {
public:
    Text selfName;
    Ref<Node> self;
    Text followTargetName;
    Ref<Node> followTarget;
    Vec3 rotateOffset;

protected:
    void onEnable() override;
    void onLateFrame() override;
};
