#include "items/item_sprites.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "main_screen/controller/ui_msg_receive.h"

void itemSprites::useAtlas(const Ref<Sprite>& sprite)
{
    if (Global::uiMsgReceive && Global::uiMsgReceive->Res_ItemEffect)
        sprite->setAtlas(Global::uiMsgReceive->Res_ItemEffect);
}

Ref<Sprite> itemSprites::childOf(const Ref<Widget>& parent, const Text& name)
{
    if (const Ref<Node> present = parent->node()->find(name))
        return present->component<Sprite>();
    const Ref<Node> node = Node::create(name, parent->node());
    node->setLayer(parent->node()->layer());
    const auto sprite = node->add<Sprite>();
    useAtlas(sprite);
    return sprite;
}
