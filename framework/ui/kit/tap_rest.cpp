/*
 * Lays a large collider over the screen for 0.8 seconds.
 */
#include "ui/kit/tap_rest.h"

#include "engine/scene/collider.h"
#include "engine/widgets/panel.h"
#include "ui/panels/interface_root.h"

void restTaps()
{
    constexpr float secondsToNotice = 0.8f;
    constexpr int depth = 5900;  // above all windows, below the loading screens
    const Ref<Node> shield = Node::create("tapRest", InterfaceRoot::current()->uiEffectPanel);
    shield->setLayerBelow("Quill");
    shield->add<Panel>()->setDepth(depth);
    shield->add<BoxCollider>()->size = {4000, 2400, 1};
    // Each call makes its own shield, so after overlapping calls taps rest until the last shield
    // is gone.
    destroy(shield, secondsToNotice);
}
