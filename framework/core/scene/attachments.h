#pragma once

#include "engine/names.h"

namespace engine {
class Panel;
}

// Moves the target into another panel and lets it follow this component's node: its position, its
// visibility and its end.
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

// Hangs one sibling of its node below another. Both are found by their names.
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
