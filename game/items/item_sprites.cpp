/*
 * Finds or makes named sprites under a widget, each new one with the shared item effect atlas.
 */
#include "items/item_sprites.h"

#include "engine/widgets/widget.h"
#include "ui/panels/interface_root.h"

void itemSprites::useAtlas(const Ref<Sprite>& sprite)
{
    const Ref<InterfaceRoot> interface = InterfaceRoot::current();
    // Without an interface or its atlas, the sprite stays as it is.
    if (interface && interface->Res_ItemEffect)
        sprite->setAtlas(interface->Res_ItemEffect);
}

Ref<Sprite> itemSprites::childOf(const Ref<Widget>& parent, const Text& name)
{
    if (const Ref<Node> present = parent->node()->find(name))
        return present->component<Sprite>();
    const Ref<Node> node = Node::create(name, parent->node());
    // The new node takes over its parent's layer.
    node->setLayer(parent->node()->layer());
    const auto sprite = node->add<Sprite>();
    useAtlas(sprite);
    return sprite;
}
