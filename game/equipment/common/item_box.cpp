/*
 * Draws an item into widgets that belong to a panel, and empties them again. The show methods look
 * up the definition first and return false before touching a widget if there is none. They then
 * draw the frame in their own way and leave the icon, caption, stars and upgrade mark to showFace.
 * What showWorn lights up has to be put out by clearWorn, because clear knows nothing of the glow
 * and sheen.
 */
#include "equipment/common/item_box.h"

#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "net/client_state.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"

using InterMsg::InterItem;

bool ItemBox::show(int32_t typeId) const
{
    const auto definition = ClientState::TryGetItemDesp(typeId);
    if (!definition)
        return false;
    EquipUtil::AddItemEffect(frame, definition->DB->_quality);
    // A bare type has no record, so showFace hides the stars and the upgrade mark.
    showFace(typeId, definition->DB->_icon_id, nullptr);
    return true;
}

bool ItemBox::show(const Ref<InterItem>& item) const
{
    // A null item is treated like an unknown type.
    const auto definition = item ? ClientState::TryGetItemDesp(item->mTypeID) : nullptr;
    if (!definition)
        return false;
    EquipUtil::AddItemEffect(frame, definition->DB->_quality);
    showFace(item->mTypeID, definition->DB->_icon_id, item);
    return true;
}

void ItemBox::clear(const Text& emptyFrame) const
{
    // Destroys whatever hangs below the frame, so a panel can't keep nodes of its own there.
    for (const Ref<Node>& glow : frame->node()->children())
        destroy(glow);
    frame->setSpriteName(emptyFrame);
    UITextureManager::Instance().ClearTexture(icon);
    for (const Ref<Node>& mark : {typeObj, stars, upgradeObj})
        if (mark)
            mark->setActive(false);
    for (const Ref<Label>& label : {typeLabel, upgradeLabel})
        if (label)
            label->setText({});
}

// Takes the type apart from the item, so a piece can be drawn from its type alone, with a null
// item.
bool ItemBox::showWorn(int32_t typeId, const Ref<InterItem>& item, const Ref<Sprite>& glow,
                       const Ref<Sprite>& sheen) const
{
    constexpr int32_t frameSize = 68;
    const auto definition = ClientState::TryGetItemDesp(typeId);
    if (!definition)
        return false;
    const int32_t quality = definition->DB->_quality;
    EquipUtil::SetItemQua(frame, quality, frameSize);
    EquipUtil::SetItemEffect(glow, quality);
    sheen->setSpriteName("effect_" + std::to_string(quality));
    sheen->node()->setActive(true);
    showFace(typeId, definition->DB->_icon_id, item);
    return true;
}

void ItemBox::clearWorn(const Ref<Sprite>& glow, const Ref<Sprite>& sheen) const
{
    clear();
    for (const Ref<Sprite>& light : {glow, sheen}) {
        light->setSpriteName("effect_0");
        light->node()->setActive(false);
    }
}

void ItemBox::showFace(int32_t typeId, int32_t iconId, const Ref<InterItem>& item) const
{
    showItemPicture(icon, std::to_string(iconId));
    if (typeLabel)
        EquipUtil::SetEquipType(typeObj, typeLabel, typeId);
    if (stars) {
        // The row of stars is active for a piece without stars too, and showStars gets 0 for it.
        stars->setActive(bool(item));
        itemFace::showStars(stars, item ? item->mExcellentStar : 0);
    }
    if (upgradeObj)
        upgradeObj->setActive(item && item->mUpgradeCount > 0);
    // Level 7 gives "+7". Without an item the label keeps its former text, and hiding upgradeObj
    // is what takes the mark away.
    if (upgradeLabel && item)
        upgradeLabel->setText("+" + std::to_string(item->mUpgradeCount));
}
