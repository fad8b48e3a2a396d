#pragma once

#include "engine/names.h"

// Shows and hides scene objects. A missing or destroyed one is ignored.
class SceneNodeExpand {
public:
    static void BQShow(const Ref<Node>& node);
    static void BQHide(const Ref<Node>& node);
    static void BQHideShow(const Ref<Node>& node);  // starts its effects and animations again
    static void BQSwitchActive(const Ref<Node>& node);
};

// Each method changes a part of a node's local position, scale or rotation, and returns the node
// for the next change.
class TransformExpand {
public:
    static Ref<Node> BQSetX(const Ref<Node>& transform, float x);
    static Ref<Node> BQSetY(const Ref<Node>& transform, float y);
    static Ref<Node> BQSetZ(const Ref<Node>& transform, float z);
    static Ref<Node> BQSetXY(const Ref<Node>& transform, float x, float y);
    static Ref<Node> BQSetXYZ(const Ref<Node>& transform, float x, float y, float z);

    static Ref<Node> BQSetScaleX(const Ref<Node>& transform, float x);
    static Ref<Node> BQSetScaleZ(const Ref<Node>& transform, float z);
    static Ref<Node> BQSetScaleXY(const Ref<Node>& transform, float x, float y);
    static Ref<Node> BQSetScaleAll(const Ref<Node>& transform, float scale);

    static Ref<Node> BQSetEulerAnglesX(const Ref<Node>& transform, float x);
    static Ref<Node> BQSetEulerAnglesY(const Ref<Node>& transform, float y);
    static Ref<Node> BQSetEulerAnglesZ(const Ref<Node>& transform, float z);

    static Ref<Node> BQReset(const Ref<Node>& transform);
};

class TransformUtil {
public:
    static void SetX(const Ref<Node>& transform, float x);
    static void SetY(const Ref<Node>& transform, float y);
    static void SetZ(const Ref<Node>& transform, float z);
    static void SetXY(const Ref<Node>& transform, float x, float y);
    static void SetScale(const Ref<Node>& transform, float scale);
    static void SetScaleX(const Ref<Node>& transform, float x);
    static void SetEulerAnglesY(const Ref<Node>& transform, float y);
    static void SetEulerAnglesZ(const Ref<Node>& transform, float z);
};
