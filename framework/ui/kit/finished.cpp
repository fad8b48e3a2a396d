/*
 * Switches between the finished look and the way to the next step, moving the piece to x 0 and
 * back.
 */
#include "ui/kit/finished.h"

#include "core/scene/transform_helpers.h"

void Finished::show(bool isFinished)
{
    node()->setActive(isFinished);
    for (const Ref<Node>& part : way)
        part->setActive(!isFinished);
    if (!piece)
        return;
    // Read once, before the first move. Later the piece may already stand at 0, and its own place
    // would be lost.
    if (!place_)
        place_ = piece->localPosition().x;
    TransformUtil::SetX(piece, isFinished ? 0 : *place_);
}

void showFinished(const Ref<Node>& mark, bool isFinished)
{
    mark->component<Finished>()->show(isFinished);
}
