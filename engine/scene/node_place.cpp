#include "engine/scene/node.h"

namespace engine {

void Node::setLocalPosition(Vec3 position)
{
    localPosition_ = position;
    touch();
}

void Node::setLocalRotation(Quat rotation)
{
    localRotation_ = rotation;
    touch();
}

void Node::setLocalScale(Vec3 scale)
{
    localScale_ = scale;
    touch();
}

void Node::setPosition(Vec3 position)
{
    setLocalPosition(parent_ ? parent_->toLocal(position) : position);
}

Quat Node::rotation() const
{
    return parent_ ? parent_->rotation() * localRotation_ : localRotation_;
}

void Node::setRotation(Quat rotation)
{
    setLocalRotation(parent_ ? parent_->rotation().inverse() * rotation : rotation);
}

void Node::lookAt(Vec3 point)
{
    const Vec3 way = point - position();
    if (length(way) > 0)
        setRotation(Quat::looking(way));
}

const Transform& Node::world() const
{
    if (!placed_) {
        world_ = Transform::from(localPosition_, localRotation_, localScale_);
        if (parent_)
            world_ = parent_->world() * world_;
        placed_ = true;
    }
    return world_;
}

// If this node's place is already outdated, so are those of all nodes below it, and nothing is left
// to do. Reading the place of a node brings those of all nodes above it up to date first.
void Node::touch()
{
    if (!placed_)
        return;
    placed_ = false;
    for (const Ref<Node>& child : children_)
        child->touch();
}

}
