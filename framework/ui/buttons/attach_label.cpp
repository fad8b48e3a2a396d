#include "ui/buttons/attach_label.h"

#include "core/scene/transform_helpers.h"
#include "engine/widgets/label.h"

void BQAttachUILabel::onStart()
{
    callLater("Refresh", 0);
}

void BQAttachUILabel::Refresh()
{
    const float base = isChild ? 0 : labelTarget->node()->localPosition().x;
    // The part of the text that lies to the right of the pivot, from 0 to 1.
    const float room = 1 - pivotOffset(labelTarget->pivot()).x;
    const float way = room * labelTarget->printedSize().x;
    TransformExpand::BQSetX(node(), base + (isLeft ? -way : way) + offset.x);
}
