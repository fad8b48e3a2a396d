/*
 * Draws the parts of a spirit piece that several cells share: level, frame, name and picture. The
 * methods work only on the widgets passed in and also accept a missing piece, so a cell can call
 * them for an empty place.
 */
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/equip_util.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"

namespace LogicLibrary {

void SpiritEquipPanelLogic::ShowUpgrade(int32_t purify, const Ref<Label>& mUpgradeLabel)
{
    // Level 3 shows as +3, while 0 clears the label, which may still hold the text of an earlier
    // piece.
    if (mUpgradeLabel)
        mUpgradeLabel->setText(purify >= 1 ? "+" + std::to_string(purify) : "");
}

// Shows the frame and the name of a piece. The frame of a worn piece glows.
void SpiritEquipPanelLogic::SetItemQua(const Ref<InterItem>& mInterItem,
                                       const Ref<Sprite>& iconBgSpr,
                                       const Ref<Label>& iconNameLabel, SpiritEquipItemType type)
{
    // Using glows even without a piece, then with quality 0, but RefineUsing needs a piece to
    // glow.
    const bool isWorn = type == SpiritEquipItemType::Using ||
                        (mInterItem && type == SpiritEquipItemType::RefineUsing);
    const int32_t quality = mInterItem ? mInterItem->DB->_quality : 0;
    if (iconBgSpr && isWorn)
        EquipUtil::AddItemEffect(iconBgSpr, quality);
    else if (iconBgSpr)
        iconBgSpr->setSpriteName("head_kuang0" + EquipUtil::GetEffectColor(quality));
    if (iconNameLabel)
        iconNameLabel->setText(
            mInterItem ? EquipUtil::GetEffectLabelColor(quality) + mInterItem->DB->_name : "");
}

// An empty place shows the outline of what belongs there.
void SpiritEquipPanelLogic::SetIcon(const Ref<InterItemDef>& mInterItemDef,
                                    const Ref<TextureWidget>& icon_tex, int32_t pos)
{
    const Text picture = mInterItemDef ? std::to_string(mInterItemDef->DB->_icon_id)
                                       : Global::GetSpritPosDefaultTextureName(pos);
    // Set on each call, so the grey of an empty place goes away once a piece is shown.
    Global::SetGrey(icon_tex, !mInterItemDef);
    // Without a picture name the old texture is cleared, or it would stay visible.
    if (picture.empty())
        UITextureManager::Instance().ClearTexture(icon_tex);
    else
        showItemPicture(icon_tex, picture);
}

}
