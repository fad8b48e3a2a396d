/*
 * Fills a cell from the item at its position and chooses the corner mark that compares the item
 * with what the hero wears. InitPos stores the position and GetItemDate looks up the item and its
 * definition; if either is missing, InitDefault empties and hides the cell, otherwise the parts
 * are drawn one after another. row() dereferences the definition, so it may be called only after a
 * lookup that succeeded. OnDestroy drops the view, and the drawing methods can't run after that.
 */
#include "items/cells/held/eq_item_logic.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

namespace cornerMark {

static constexpr const char *none = "null", *better = "img_lsejt", *worse = "img_hsejt",
                            *forbidden = "img_jinzhi";

static Text of(std::strong_ordering ownToWorn)
{
    return ownToWorn > 0 ? better : ownToWorn < 0 ? worse : none;
}

static Text ofSpiritPiece(const Ref<InterItem>& item, const itemdefDB& row)
{
    const auto spirits = ModelManager::Get<LogicLibrary::SpiritEquipPanelLogic>();
    // Below the needed reborn level the piece isn't compared at all.
    if (Global::mInterClient->mMainCharacter->mRebornLevel < row._need_param)
        return none;
    const Ref<InterItem> worn =
        itemFace::heldAt(InterItemDef::GetSpiritEquipPosition(item->mTypeID));
    // An empty place makes the piece better. Otherwise it has to be strictly stronger than the
    // worn one; a tie is marked as worse.
    return !worn || spirits->GetSpiritEquipPower(worn, true) <
                        spirits->GetSpiritEquipPower(item, true)
               ? better
               : worse;
}

static std::pair<int64_t, int64_t> powerOf(const InterItem& item, const itemdefDB& row)
{
    // Pairs compare by the first number, and the second only breaks ties: {900, 50} beats {900,
    // 40} but loses to {901, 0}. The server's value goes first if it is above 0, else the table's
    // value stands in.
    return {item.serverEquipCE > 0 ? item.serverEquipCE : row._combat_effectiveness,
            item.mComat_effectiveness};
}

static Text ofPiece(const InterItem& item, const itemdefDB& row)
{
    const int32_t type = item.mTypeID;
    const bool isGodPower = InterItemDef::IsGodPowerEquip(type);
    // Each kind has its own way to find the position where it would be worn; the worn piece is
    // then looked up there.
    const Ref<InterItem> worn =
        itemFace::heldAt(InterItemDef::isAmulet(type) ? InterItemDef::GetHorseEquipPosition(type)
                         : isGodPower ? InterItemDef::GetGodPowerEquipPos(row._sub_type)
                                      : InterItemDef::GetEquipPosition(type));
    const auto wornDefinition = worn ? ClientState::TryGetItemDesp(worn->mTypeID) : nullptr;
    // Holds for a free place and also for a worn piece whose type has no definition, as there is
    // no row to compare with.
    if (!wornDefinition)
        return better;
    const itemdefDB& wornRow = *wornDefinition->DB;
    // God-power pieces are compared by phase alone, the others by power. Equal values give no
    // mark.
    return of(isGodPower ? row._phase <=> wornRow._phase
                         : powerOf(item, row) <=> powerOf(*worn, wornRow));
}

}

namespace LogicLibrary {

EQItemLogic::EQItemLogic() : ViewLogic("EQItem_Awake") {}

void EQItemLogic::bind()
{
    Data->LogicInitPos = {this, &EQItemLogic::InitPos};
    Data->LogicOnDestroy = {this, &EQItemLogic::OnDestroy};
    Data->LogicOn_Click = {this, &EQItemLogic::On_Click};
    Data->LogicDouble_Click = {this, &EQItemLogic::Double_Click};
    Data->LogicOn_DragStart = {this, &EQItemLogic::On_DragStart};
    Data->LogicOn_DragEnd = {this, &EQItemLogic::On_DragEnd};
    Data->LogicOn_FreshTag = {this, &EQItemLogic::ShowTag};
    // A new cell stays hidden until InitPos finds an item for it.
    InitDefault();
}

void EQItemLogic::OnDestroy()
{
    // Needs the view's icon, so it comes before Data is dropped.
    UITextureManager::Instance().ClearTexture(Data->mIcon);
    Data = nullptr;
}

void EQItemLogic::InitDefault()
{
    mTypeID = Data->shownType = 0;
    // The position is forgotten as well, so filling the cell later takes a new InitPos.
    mPostion = noPosition;
    inDecompose = false;
    mInterItem = nullptr;
    mInterItemDef = nullptr;
    Data->mQuaBG->setSpriteName("wupink_0");
    Data->mTag->setSpriteName(cornerMark::none);
    Data->mNumLabel->setText({});
    Data->mLevelLabel->setText({});
    for (const Ref<Node>& part :
         {Data->node(), Data->mBind, Data->mNumObj, Data->mStarObj, Data->mLevelObj,
          Data->DecomposeSelect, Data->DecomposeEffect, Data->fashiontype_lbl->node()})
        part->setActive(false);
}

void EQItemLogic::InitPos(int32_t pos, bool isInDecompose)
{
    mPostion = pos;
    inDecompose = isInDecompose;
    GetItemDate();
}

void EQItemLogic::GetItemDate()
{
    mInterItem = itemFace::heldAt(mPostion);
    mInterItemDef = mInterItem ? ClientState::TryGetItemDesp(mInterItem->mTypeID) : nullptr;
    if (!mInterItemDef)
        return InitDefault();
    mTypeID = Data->shownType = mInterItem->mTypeID;
    // InitDefault may have hidden the cell, which is reused for other items.
    Data->node()->setActive(true);

    EquipUtil::SetItemQua(Data->mQuaBG, row()._quality, 68);
    EquipUtil::SetItemEffect(Data->mQuaEffect, row()._quality);
    Data->mBind->setActive(CheckIsBind());
    // exchange stores the new icon and returns the old one, so the picture is loaded only if the
    // two differ. InitDefault leaves mIconID alone, and a cell refilled with the same icon keeps
    // its picture.
    if (std::exchange(mIconID, row()._icon_id) != row()._icon_id)
        showItemPicture(Data->mIcon, std::to_string(mIconID));
    Data->mStarObj->setActive(true);
    itemFace::showStars(Data->mStarObj, mInterItem->mExcellentStar);
    if (InterItemDef::IsGuardEquip(mTypeID))
        Data->mLevelObj->setActive(false);
    else
        EquipUtil::SetEquipType(Data->mLevelObj, Data->mLevelLabel, mTypeID);
    ShowTag();
    SetNum();
    itemFace::showSuitKind(Data->fashiontype_lbl, mTypeID);

    // Only cells of the bag itself show the choice, and only while the decomposing panel is open.
    // isDecomposing also makes sure that Instantiate isn't null before it is used below.
    if (IsBagPos(mPostion) && !inDecompose && isDecomposing())
        Data->DecomposeSelect->setActive(
            EquipShopData::Instantiate->equipShopLogic->allCanBreakItems.has(mPostion));
}

void EQItemLogic::ShowTag()
{
    // ShowTag is also called through FreshTag, which may reach an empty cell.
    if (!mInterItemDef)
        return;
    const Text sprite = tagSprite();
    const bool isFlipped = sprite == cornerMark::worse || sprite == cornerMark::forbidden;
    Data->mTag->setSpriteName(sprite);
    // Set in both cases, because a reused cell may still be flipped from its last item.
    Data->mTag->setFlip(isFlipped ? Flip::Vertical : Flip::None);
    Data->mTag->fitToPixels();
    if (const Ref<Node> refined = Data->node()->find("RefineIcon"))
        refined->component<TextureWidget>()->setEnabled(false);
}

Text EQItemLogic::tagSprite() const
{
    const int32_t job = row()._need_job;
    // Being unable to wear the item outweighs the comparison, but only in the bag and the depots.
    // A `_need_job` of 0 is open to every job.
    if (isInStore() && ((job != 0 && job != Global::mInterClient->mMainCharacter->mJob) ||
                        !EquipUtil::IsEnoughLevelToEquip(mInterItemDef)))
        return cornerMark::forbidden;
    if (InterItemDef::IsSpiritEquip(mTypeID))
        return cornerMark::ofSpiritPiece(mInterItem, row());
    return InterItemDef::IsEquip(mTypeID) ? cornerMark::ofPiece(*mInterItem, row())
                                          : cornerMark::none;
}

void EQItemLogic::SetNum()
{
    // With mZipNum at 0 and mNum at 5 the count is 5. A count of 1 is not shown.
    const int32_t count = mInterItem->mZipNum > 0 ? mInterItem->mZipNum : mInterItem->mNum;
    const bool isStacked =
        InterItemDef::IsMaterial(mTypeID) || InterItemDef::IsSlaveAwakeEquip(mTypeID);
    Data->mNumObj->setActive(isStacked && isInStore() && count > 1);
    if (Data->mNumObj->active())
        Data->mNumLabel->setText(std::to_string(count));
}

void EQItemLogic::ChangeNumObjPos()
{
    // The number moves from the lower to the upper half of the cell while the selection mark is
    // visible.
    Data->mNumObj->setLocalPosition({27, Data->DecomposeSelect->active() ? 36.f : -36.f});
}

void EQItemLogic::LoadDone(const Ref<Object>& texture)
{
    Data->mIcon->setMainTexture(texture.as<Texture>());
}

bool EQItemLogic::CheckIsBind() const
{
    return mInterItem && mTypeID != InterItemDef::ITEM_ADD_SLOT &&
           InterItemDef::CheckItemFlag(mInterItem->mItemFlags, InterItemDef::ItemFlag::Bind);
}

bool EQItemLogic::IsBagPos(int32_t pos)
{
    return InterItemDef::IsPosInBag(pos);
}

bool EQItemLogic::IsDepotPos(int32_t pos)
{
    constexpr int32_t first = InterItemDef::ITEM_DEPOT_BEGIN;
    // The end is exclusive: with a size of 100, offsets 0 to 99 belong to the depot.
    return pos >= first && pos - first < InterItemDef::DepotSize();
}

bool EQItemLogic::IsTreasureDepotPos(int32_t pos)
{
    constexpr int32_t first = InterItemDef::TREASURE_DEPOT_BEGIN, size = 120;
    return pos >= first && pos < first + size;
}

bool EQItemLogic::isInStore() const
{
    return IsBagPos(mPostion) || IsDepotPos(mPostion) || IsTreasureDepotPos(mPostion);
}

bool EQItemLogic::isDecomposing()
{
    // The panel's instance may be null, so it is tested before its flag is read.
    return EquipShopData::Instantiate && EquipShopData::Instantiate->isDecomposeOpen;
}

const itemdefDB& EQItemLogic::row() const
{
    return *mInterItemDef->DB;
}

}
