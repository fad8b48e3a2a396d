/*
 * Draws the cells of the jewelry page and reports clicks on them as messages that carry the cell
 * itself. A jewelry row looks up what is worn at its position, while a consume cell shows either a
 * type with a count or one actual piece. Both keep what they show in public fields that the page
 * reads, so they have to be filled again after items change.
 */
#include "equipment/jewelry/jewelry_rows.h"

#include "core/global.h"
#include "items/cells/item_cells.h"
#include "items/cells/item_face.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

void jewelryItemData::InitPos(int32_t pos)
{
    node()->setName(std::to_string(pos));
    mPosition = pos;
    mInterItem = itemFace::heldAt(pos);
    itemId = mInterItem ? mInterItem->mTypeID : 0;
    undress_go->setActive(!mInterItem);
    item_tf->setActive(bool(mInterItem));
    if (mInterItem) {
        showItem(item_tf, itemId, 1, [this](ItemParam& icon) {
            icon.mItem = mInterItem;
            // The icon takes no clicks of its own, since the row reports them through BgClick.
            icon.CanClick = false;
        });
        name_lbl->setText(ColorFormatHelper::GetHexColorByQuality(mInterItem->DB->_quality) +
                          mInterItem->DB->_name);
        return;
    }
    // Reached only for an empty position, which shows the greyed default icon and the name of the
    // slot.
    icon_spr->setSpriteName(Global::GetEquipPosDefaultSpriteName(pos));
    Global::SetGrey(icon_spr, true);
    Global::SetGrey(iconBg_spr, true);
    name_lbl->setText(Global::GetTip("F_S_E_I_D_11551") + Global::GetEquipPosDefaultLabelName(pos));
}

void jewelryItemData::SetRp(bool showRp)
{
    rp_go->setActive(showRp);
}

void jewelryItemData::BgClick()
{
    MsgDispatch::SendMsg("CLICK_LEWELRY_ITEM", Ref(this));
}

void jewelryConsumeItemData::SetInfo(const DBVector2& info)
{
    itemID = info._key;
    showFilled(itemID != 0);
    // Equipment is drawn as an item, and any other type as a cost with its count.
    if (itemID != 0 && InterMsg::InterItemDef::IsEquip(itemID))
        showItem(item_tf, itemID, info._value);
    else if (itemID != 0)
        showCost(item_tf, itemID, info._value);
}

void jewelryConsumeItemData::SetPos(int32_t Pos)
{
    const Ref<InterMsg::InterItem> piece = itemFace::heldAt(Pos);
    mPos = Pos;
    showFilled(bool(piece));
    if (piece)
        showItem(item_tf, piece->mTypeID, 0, [&](ItemParam& icon) { icon.mItem = piece; });
}

void jewelryConsumeItemData::showFilled(bool isFilled)
{
    item_tf->setActive(isFilled);
    lock_go->setActive(!isFilled);
    // Every fill turns the add sign off, so a caller that wants it must turn it on after SetInfo
    // or SetPos.
    add_go->setActive(false);
}

void jewelryConsumeItemData::BgClick()
{
    // Without the add sign there is nothing to choose, and the click is ignored.
    if (add_go->active())
        MsgDispatch::SendMsg("MaterialSystemLogic_CLICK_EQUIP_ITEM", Ref(this));
}
