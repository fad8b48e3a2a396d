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
    const float room = 1 - pivotOffset(labelTarget->pivot()).x;  // of the text, right of the pivot
    const float way = room * labelTarget->printedSize().x;
    TransformExpand::BQSetX(node(), base + (isLeft ? -way : way) + offset.x);
}
