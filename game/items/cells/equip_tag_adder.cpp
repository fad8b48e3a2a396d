/*
 * Gives an icon a tag sprite and lets EquipUtil fill it from an item or its definition. GetTag
 * sets the tag's place, depth and pivot anew on each call with an icon.
 */
#include "items/cells/equip_tag_adder.h"

#include "engine/widgets/widget.h"
#include "items/equip_util.h"
#include "items/item_sprites.h"
#include "net/client_state.h"

void EquipTagAdder::AddTag(const Ref<Widget>& widget, int32_t typeID)
{
    // A type without a definition leaves the icon untouched.
    if (const auto definition = ClientState::TryGetItemDesp(typeID))
        AddTag(widget, definition);
}

void EquipTagAdder::AddTag(const Ref<Widget>& widget, const Ref<InterMsg::InterItem>& it)
{
    EquipUtil::SetEquipTag(GetTag(widget), it);
}

void EquipTagAdder::AddTag(const Ref<Widget>& widget, const Ref<InterMsg::InterItemDef>& itemDef)
{
    EquipUtil::SetEquipTag(GetTag(widget), itemDef);
}

void EquipTagAdder::ClearTag(const Ref<Widget>& widget)
{
    // GetTag would return null without a widget, and the result is dereferenced here.
    if (widget)
        GetTag(widget)->node()->setActive(false);
}

Ref<Sprite> EquipTagAdder::GetTag(const Ref<Widget>& widget)
{
    if (!widget)
        return nullptr;
    const Ref<Sprite> tag = itemSprites::childOf(widget, "SpriteTag(Clone)");
    tag->node()->setLocalPosition({-44, 34});
    tag->setDepth(widget->depth() + 1);
    tag->setPivot(Pivot::Left);
    return tag;
}
