/*
 * Draws the small marks on an item's icon: a tag for its special kind, a cross for a broken piece,
 * a caption, and a star with a colour for strengthening. A tag asked for by item goes through
 * GetDesp, which hands the definition and the sprite to AuToSetSpriteTag, and from there to the
 * overload that does the drawing. The star and its label colour both come from tierOf, so they
 * agree.
 */
#include "engine/widgets/label.h"
#include "items/equip_util.h"
#include "items/item_sprites.h"
#include "net/client_state.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"

namespace {

const Map<int32_t, Text> tagSprites{
    {1, "1jie"},     {2, "2jie"},     {3, "3jie"},      {4, "4jie"},
    {5, "5jie"},     {6, "6jie"},     {10, "yuanshen"}, {100, "zuoqi"},
    {1000, "jipin"}, {1003, "3tian"}, {1007, "7tian"},  {1030, "30tian"},
};

// The star and the colour of a level of strengthening. Every ten levels bring the next tier.
constexpr struct StrengthTier {
    const char *star, *color;
} strengthTiers[] = {
    {"xing2_huang", "[FFFF00]"}, {"xing2_lan", "[00B1FF]"},  {"xing2_zi", "[F100FF]"},
    {"xing2_cheng", "[FF8400]"}, {"xing2_hong", "[FF0000]"},
};

const StrengthTier& tierOf(int32_t upgrade)
{
    // Levels 1 to 10 give index 0, level 11 gives 1, and 41 or more stay at 4. Level 0 would wrap
    // round to a huge size_t and get the last tier, so callers must rule out levels below 1 first.
    return strengthTiers[std::min<size_t>(size_t(upgrade - 1) / 10, std::size(strengthTiers) - 1)];
}

}

void EquipUtil::SetEquipTag(const Ref<Sprite>& sprite, const Ref<InterItem>& item)
{
    if (item)
        GetDesp(item->mTypeID, &EquipUtil::AuToSetSpriteTag, sprite);
    else if (sprite)
        sprite->node()->setActive(false);
}

void EquipUtil::SetEquipTag(const Ref<Sprite>& sprite, const Ref<InterItemDef>& itemDef)
{
    if (!sprite)
        return;
    // The pointer is null if there is no definition or its mTeXiao has no tag, and a null pointer
    // hides the sprite.
    const Text* name = itemDef ? tagSprites.find(itemDef->mTeXiao) : nullptr;
    sprite->node()->setActive(name);
    if (!name)
        return;
    sprite->setSpriteName(*name);
    sprite->fitToPixels();
}

// Fits the signature of GetDesp's callback: the sprite travels as the Value and is unpacked here.
void EquipUtil::AuToSetSpriteTag(const Ref<InterItemDef>& itemDef, const Value& param)
{
    SetEquipTag(param.to<Ref<Sprite>>(), itemDef);
}

void EquipUtil::SetSpriteXActive(const Ref<Node>& go, const Ref<InterItem>& item)
{
    const auto canBreak = [](int32_t type) {
        return InterItemDef::IsGemStone(type) || InterItemDef::IsEquip(type) ||
               InterItemDef::isWindAmulet(type) || InterItemDef::Isshenqi(type);
    };
    if (go)
        go->setActive(item && item->mDuration < 1 && canBreak(item->mTypeID));
}

void EquipUtil::SetEquipType(const Ref<Node>& obj, const Ref<Label>& label, int32_t typeid_)
{
    // A type without a definition gets an empty caption, which hides the object and leaves the
    // label's text as it was. With a caption, `label` must not be none.
    const auto definition = ClientState::TryGetItemDesp(typeid_);
    const Text caption = definition ? GetEquipType(definition) : Text();
    if (obj)
        obj->setActive(!caption.empty());
    if (!caption.empty())
        label->setText(caption);
}

void EquipUtil::AddGradeStar(const Ref<Label>& label, int32_t upgrade)
{
    if (!label || upgrade < 1)
        return;
    label->node()->setLocalPosition({-24, -1});
    const Ref<Sprite> star = itemSprites::childOf(label, "(clone)star");
    star->setSpriteName(tierOf(upgrade).star);
    star->setPivot(Pivot::Left);
    star->fitToPixels();
    star->setDepth(label->depth());
    star->node()->setLocalPosition({0, 2});
}

Text EquipUtil::GetStarLabelColor(int32_t upgrade)
{
    return upgrade < 1 ? "" : tierOf(upgrade).color;
}

// The colour changes every three levels.
Color EquipUtil::LevelLabelColor(int32_t level)
{
    constexpr uint32_t colors[] = {0x00FF00, 0x00B1FF, 0xF100FF, 0xFF8400, 0xFF0000};
    // Levels 0 to 2 get the first colour, 3 to 5 the second, and 12 or more the last.
    return Color::fromHex(colors[std::clamp(level / 3, 0, 4)]);
}
