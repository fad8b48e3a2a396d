/*
 * Offers short forms for changing a node's active state and parts of its local transform. The
 * setters take whole vectors, so a method that changes one axis first reads the old vector and
 * puts the other parts back. All changes end in one of three local functions, move, scale and
 * turn, which return the node so that calls can be nested. TransformUtil forwards to
 * TransformExpand and drops that result.
 */
#include "core/scene/transform_helpers.h"

void SceneNodeExpand::BQShow(const Ref<Node>& node)
{
    if (node)
        node->setActive(true);
}

void SceneNodeExpand::BQHide(const Ref<Node>& node)
{
    if (node)
        node->setActive(false);
}

void SceneNodeExpand::BQHideShow(const Ref<Node>& node)
{
    // The order matters: the node ends up shown, even if it was hidden before.
    BQHide(node);
    BQShow(node);
}

void SceneNodeExpand::BQSwitchActive(const Ref<Node>& node)
{
    // Two calls in a row restore the first state.
    if (node)
        node->setActive(!node->active());
}

// Unlike the show and hide methods, this and the two functions below don't check the node, so the
// caller must pass an existing one.
static Ref<Node> move(const Ref<Node>& node, Vec3 position)
{
    node->setLocalPosition(position);
    return node;
}

static Ref<Node> scale(const Ref<Node>& node, Vec3 scale)
{
    node->setLocalScale(scale);
    return node;
}

static Ref<Node> turn(const Ref<Node>& node, Vec3 angles)
{
    node->setLocalEuler(angles);
    return node;
}

Ref<Node> TransformExpand::BQSetX(const Ref<Node>& transform, float x)
{
    // At (1, 2, 3), setting x to 5 gives (5, 2, 3). Nested as BQSetY(BQSetX(node, 5), 6), the
    // second call reads the position that the first one left and gives (5, 6, 3).
    const Vec3 old = transform->localPosition();
    return move(transform, {x, old.y, old.z});
}

Ref<Node> TransformExpand::BQSetY(const Ref<Node>& transform, float y)
{
    const Vec3 old = transform->localPosition();
    return move(transform, {old.x, y, old.z});
}

Ref<Node> TransformExpand::BQSetZ(const Ref<Node>& transform, float z)
{
    const Vec3 old = transform->localPosition();
    return move(transform, {old.x, old.y, z});
}

Ref<Node> TransformExpand::BQSetXY(const Ref<Node>& transform, float x, float y)
{
    // Only z has to be read, since x and y are both replaced.
    return move(transform, {x, y, transform->localPosition().z});
}

Ref<Node> TransformExpand::BQSetXYZ(const Ref<Node>& transform, float x, float y, float z)
{
    return move(transform, {x, y, z});
}

Ref<Node> TransformExpand::BQSetScaleX(const Ref<Node>& transform, float x)
{
    // The scale is relative to the parent, as are the position and the angles in the other
    // methods.
    const Vec3 old = transform->localScale();
    return scale(transform, {x, old.y, old.z});
}

Ref<Node> TransformExpand::BQSetScaleZ(const Ref<Node>& transform, float z)
{
    const Vec3 old = transform->localScale();
    return scale(transform, {old.x, old.y, z});
}

Ref<Node> TransformExpand::BQSetScaleXY(const Ref<Node>& transform, float x, float y)
{
    return scale(transform, {x, y, transform->localScale().z});
}

Ref<Node> TransformExpand::BQSetScaleAll(const Ref<Node>& transform, float all)
{
    // Replaces the old proportions as well: a scale of (1, 2, 1) set to 3 becomes (3, 3, 3).
    return scale(transform, {all, all, all});
}

Ref<Node> TransformExpand::BQSetEulerAnglesX(const Ref<Node>& transform, float x)
{
    // Reads the angles back from the node before replacing one. The other two are written as
    // localEuler reports them.
    const Vec3 old = transform->localEuler();
    return turn(transform, {x, old.y, old.z});
}

Ref<Node> TransformExpand::BQSetEulerAnglesY(const Ref<Node>& transform, float y)
{
    const Vec3 old = transform->localEuler();
    return turn(transform, {old.x, y, old.z});
}

Ref<Node> TransformExpand::BQSetEulerAnglesZ(const Ref<Node>& transform, float z)
{
    const Vec3 old = transform->localEuler();
    return turn(transform, {old.x, old.y, z});
}

Ref<Node> TransformExpand::BQReset(const Ref<Node>& transform)
{
    // Runs from the inside out: scale, then position, then angles. The scale is given as ones
    // because a zero scale would make the node vanish.
    return turn(move(scale(transform, {1, 1, 1}), {}), {});
}

void TransformUtil::SetX(const Ref<Node>& transform, float x)
{
    TransformExpand::BQSetX(transform, x);
}

void TransformUtil::SetY(const Ref<Node>& transform, float y)
{
    TransformExpand::BQSetY(transform, y);
}

void TransformUtil::SetZ(const Ref<Node>& transform, float z)
{
    TransformExpand::BQSetZ(transform, z);
}

void TransformUtil::SetXY(const Ref<Node>& transform, float x, float y)
{
    TransformExpand::BQSetXY(transform, x, y);
}

void TransformUtil::SetScale(const Ref<Node>& transform, float scale)
{
    // Sets all three axes, while SetScaleX below keeps y and z.
    TransformExpand::BQSetScaleAll(transform, scale);
}

void TransformUtil::SetScaleX(const Ref<Node>& transform, float x)
{
    TransformExpand::BQSetScaleX(transform, x);
}

void TransformUtil::SetEulerAnglesY(const Ref<Node>& transform, float y)
{
    TransformExpand::BQSetEulerAnglesY(transform, y);
}

void TransformUtil::SetEulerAnglesZ(const Ref<Node>& transform, float z)
{
    TransformExpand::BQSetEulerAnglesZ(transform, z);
}
