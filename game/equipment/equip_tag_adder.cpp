/*
 * Marks an item's icon with a small tag chosen by the mTeXiao value of its definition. AddTag may
 * be called again on the same widget for another item, because GetTag finds the tag made before,
 * and AddTag hides it if the new item has none.
 */
#include "equipment/equip_tag_adder.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "net/client_state.h"
#include "protocol/records/item_def.h"
#include "main_screen/controller/ui_msg_receive.h"

static const Map<int32_t, Text> tagSprites{
    {1, "1jie"},     {2, "2jie"},     {3, "3jie"},      {4, "4jie"},
    {5, "5jie"},     {6, "6jie"},     {10, "yuanshen"}, {100, "zuoqi"},
    {1000, "jipin"}, {1003, "3tian"}, {1007, "7tian"},  {1030, "30tian"},
};

void EquipTagAdder::AddTag(const Ref<Widget>& widget, int32_t typeID)
{
    const auto definition = ClientState::TryGetItemDesp(typeID);
    if (!widget || !definition)
        return;
    const Ref<Sprite> tag = GetTag(widget);
    // A value that tagSprites doesn't hold gives an empty name, which hides the tag below.
    tag->setSpriteName(tagSprites.get(definition->mTeXiao));
    tag->fitToPixels();
    tag->node()->setActive(!tag->spriteName().empty());
}

Ref<Sprite> EquipTagAdder::GetTag(const Ref<Widget>& widget)
{
    // A later call finds the tag by this name, so the search and the creation must share it.
    constexpr const char* name = "SpriteTag(Clone)";
    if (const Ref<Node> present = widget->node()->find(name))
        return present->component<Sprite>();
    const Ref<Node> node = Node::create(name, widget->node());
    node->setLayer(widget->node()->layer());
    node->setLocalPosition({-44, 34});
    const auto tag = node->add<Sprite>();
    tag->setAtlas(Global::uiMsgReceive->Res_ItemEffect);
    tag->setDepth(widget->depth() + 1);
    tag->setPivot(Pivot::Left);
    return tag;
}
