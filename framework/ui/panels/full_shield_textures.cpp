/*
 * Applies one action to a panel's listed textures and sprites: moving them into the window's
 * background at a given depth, showing, hiding or destroying them.
 */
#include "ui/panels/full_shield_textures.h"

#include "ui/windows/bq_menu_content.h"
#include "ui/windows/bq_menu_controller.h"

FuBenSetTexturesUnderFullShield::FuBenSetTexturesUnderFullShield(
    const List<DepthWidgetPairs>& maskList, const Ref<Node>& dataObject)
    : needMaskList(maskList), panelDataTrans(dataObject)
{
}

// Returns the background of the tabbed window in which a panel stands.
static Ref<Node> backgroundAround(const Ref<Node>& panel)
{
    // The panel must already stand below a BqMenuContent, and the window must have a
    // BqMenuController with a "BG" node, as nothing here checks for them.
    const Ref<Node> window = panel->above<BqMenuContent>()->node()->parent();
    return window->below<BqMenuController>(true)->node()->find("BG");
}

void FuBenSetTexturesUnderFullShield::HandleNeedMaskList(HandleMaskListEnum handleType)
{
    if (needMaskList.empty())
        return;
    const auto handle = [&](const Ref<Widget>& widget, int32_t depth) {
        // A pair may have only a texture or only a sprite.
        if (!widget)
            return;
        switch (handleType) {
        case HandleMaskListEnum::SetDepth:
            widget->setDepth(depth);
            // The background is looked up only for SetDepth, so the other actions don't need the
            // window around the panel.
            widget->node()->setParent(backgroundAround(panelDataTrans), true);
            break;
        case HandleMaskListEnum::SetEnable: widget->node()->setActive(true); break;
        case HandleMaskListEnum::SetUnEnable: widget->node()->setActive(false); break;
        case HandleMaskListEnum::SetDestroy: destroy(widget->node()); break;
        }
    };
    for (const DepthWidgetPairs& pair : needMaskList) {
        handle(pair.texture, pair.texDepth);
        handle(pair.sprite, pair.sprDepth);
    }
}
