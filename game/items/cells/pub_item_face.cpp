/*
 * Draws the record mParam on the widgets of the icon. Create calls showEmpty or showFace, and
 * showFace goes through the parts one after another; showCount and showTag also run alone when the
 * bag, the purse or the level changes. The same icon is filled many times, so a part has to be
 * hidden or reset as carefully as it is shown. Two fields outlive a draw: IconId, which saves
 * loading the same picture again, and isAllGrey, which remembers that the whole icon is grey.
 */
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "items/cells/item_face.h"
#include "items/cells/pub_item_init_logic.h"
#include "items/equip_util.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"

#include <fmt/format.h>

using InterMsg::InterItem;
using InterMsg::InterItemDef;

static Text countText(const ItemParam& icon)
{
    // Takes precedence over ShowNumInBag. With mComparNum 3 and mZipNum 5 the text is "3/5" with a
    // red 3; with 5 and 5 the first number is green. The "[-]" ends the colour before the slash.
    if (icon.ShowComparNum) {
        const PanelColor color =
            icon.mComparNum < icon.mZipNum ? PanelColor::red_6 : PanelColor::green_dark_23;
        return fmt::format("[{}]{}[-]/{}", ColorFormatHelper::GetPanelColorStr(color),
                           icon.mComparNum, icon.mZipNum);
    }
    if (!icon.ShowNumInBag)
        return icon.shortNum ? StringHelper::ParseNumber(double(icon.mZipNum))
                             : std::to_string(icon.mZipNum);

    const int32_t held = InterItemDef::GetItemNumInBag(icon.mTypeID);
    const Text heldText = Global::mInterClient->CurrencyNumDic.has(icon.mTypeID)
                              ? StringHelper::GetMoneyShortNum(held)
                              : StringHelper::GetShortNum(held);
    // If 7 are held and 10 are needed, the text is "7/10", with the 7 in the colour for too few.
    // Without a need, only the held count is shown.
    if (icon.mZipNum < 1)
        return heldText;
    return fmt::format("{}{}[-]/{}", ColorFormatHelper::GetEnoughColorHex(held >= icon.mZipNum),
                       heldText, icon.mZipNum);
}

namespace LogicLibrary {

void PubItemInitLogic::showEmpty()
{
    for (const Ref<Node>& part :
         {Data->mBind, Data->mNumObj, Data->mUpgradeObj, Data->mStarObj, Data->mLevelObj,
          Data->VIPobj, Data->Biaoqian, Data->ItemEffect->node(), Data->mTag->node(),
          Data->fashionstate_lbl->node(), Data->fashiontype_lbl->node()})
        part->setActive(false);
    UITextureManager::Instance().ClearTexture(Data->ItemTex);
    // Reset together with the texture. Otherwise the next fill with the same id would take the
    // shortcut in showPicture and leave the icon without a picture.
    IconId = 0;
    Data->itemName_lbl->setText({});
    // An earlier fill may have switched the collider off, through CanClick or IsFreshGrey.
    Data->mCollider->setEnabled(true);
    Data->mQua->setSpriteName("head_kuang04");
    Data->mQua->setAlpha(1);
    showGrey(false);
}

Ref<InterItem> PubItemInitLogic::shownItem() const
{
    // An item given in the record wins over the one that the hero has at mPos.
    return mParam->mItem ? mParam->mItem : itemFace::heldAt(mParam->mPos);
}

void PubItemInitLogic::showFace()
{
    const auto definition = ClientState::TryGetItemDesp(mParam->mTypeID);
    // The row is null for a type that isn't known, and the steps below that take it must allow for
    // that.
    const Ref<itemdefDB> row = definition ? definition->DB : nullptr;
    const Ref<InterItem> item = shownItem();

    // The ground belongs to a text such as "7/10", so it needs both the held count and a need
    // above 0, and showText rules it out.
    const bool isCost = !mParam->showText && mParam->ShowNumInBag && mParam->mZipNum > 0;
    Data->mNumObj->find("costGround")->setActive(isCost);
    if (mParam->showText) {
        Data->mNumObj->setActive(true);
        Data->mNumLabel->setText(*mParam->showText);
    } else
        showCount();
    // Comes after showCount, which may also set the collider. In a full draw CanClick therefore
    // decides, and showGrey at the end likewise overrides the grey of IsFreshGrey; that flag takes
    // effect when a later change of the count runs showCount alone.
    Data->mCollider->setEnabled(mParam->CanClick);
    showMarks(item);
    showFashion();
    if (mParam->ShowTag)
        showTag(item);
    else
        Data->mTag->node()->setActive(false);
    showName(row);
    showLevel(row);
    showQuality(row);
    showPicture(row);
    // Has to follow showFashion, which updates isAllGrey. Without that flag, the picture and the
    // frame would regain their colours in an icon that is grey as a whole.
    showGrey(mParam->IsSetGrey || isAllGrey);
}

void PubItemInitLogic::showCount()
{
    Data->mNumLabel->setText(countText(*mParam));
    // A plain count of 1 stays hidden: mZipNum 2 is shown, while 1 needs mAlwaysShowNum or
    // ShowNumInBag.
    Data->mNumObj->setActive(mParam->mZipNum > 1 || mParam->mAlwaysShowNum || mParam->ShowNumInBag);
    if (!mParam->IsFreshGrey)
        return;
    const bool isLacking = InterItemDef::GetItemNumInBag(mParam->mTypeID) < 1;
    showGrey(isLacking);
    Data->mCollider->setEnabled(isLacking);
}

void PubItemInitLogic::showMarks(const Ref<InterItem>& item)
{
    Data->mBind->setActive(item &&
                           InterItemDef::CheckItemFlag(item->mItemFlags, InterItemDef::Bind));
    const int32_t strength = item ? item->mUpgradeCount : 0;
    // The strength is shown for pieces of the four systems only, so an mUpgradeCount of 3 gives
    // "+3" there and nothing on other items.
    const bool showsStrength = strength > 0 && InterItemDef::IsFourSystemEquip(mParam->mTypeID);
    Data->mUpgradeObj->setActive(showsStrength);
    Data->mUpgradeLabel->setText(showsStrength ? fmt::format("+{}", strength) : Text());

    Data->mStarObj->setActive(bool(item));
    if (item)
        itemFace::showStars(Data->mStarObj, item->mExcellentStar);

    Data->Biaoqian->setActive(mParam->BiaoQian);
    Data->VIPobj->setActive(mParam->VipLevel > 0);
    Data->VIPLabel->setText(mParam->VipLevel > 0 ? fmt::format("V{}L", mParam->VipLevel) : Text());
}

void PubItemInitLogic::showFashion()
{
    itemFace::showSuitKind(Data->fashiontype_lbl, mParam->mTypeID);
    const bool isOwned = mParam->FashionState != 0;
    Data->fashionstate_lbl->node()->setActive(mParam->IsFashionState);
    if (mParam->IsFashionState)
        Data->fashionstate_lbl->setText(Global::GetTip(isOwned ? "S_E_S_T_P_1" : "R_P_10"));
    const bool isGrey = mParam->IsFashionState && !isOwned;
    // The exchange stores the new state and returns the old one, so the walk through the whole
    // icon happens only when the state changes.
    if (std::exchange(isAllGrey, isGrey) != isGrey)
        Global::SetGreyRecursively(Data->node(), isGrey);
}

void PubItemInitLogic::showTag(const Ref<InterItem>& item)
{
    using itemFace::Verdict;
    const Verdict verdict = itemFace::judge(mParam->mTypeID, mParam->TargetPos, item);
    const Ref<Sprite>& tag = Data->mTag;
    tag->node()->setActive(verdict != Verdict::None);
    tag->setSpriteName(verdict == Verdict::Better      ? "img_lsejt"
                       : verdict == Verdict::Worse     ? "img_hsejt"
                       : verdict == Verdict::Forbidden ? "img_jinzhi"
                                                       : "null");
    // Better and Worse are drawn with separate sprites, and Worse is flipped as well. The flip and
    // the size are set at each draw, because the same widget showed the previous verdict.
    tag->setFlip(verdict == Verdict::Worse ? Flip::Vertical : Flip::None);
    if (verdict == Verdict::Forbidden)
        tag->fitToPixels();
    else
        tag->setSize(20, 22);
}

void PubItemInitLogic::showName(const Ref<itemdefDB>& row)
{
    const Ref<Label>& name = Data->itemName_lbl;
    name->node()->setActive(row && mParam->ShowItemName);
    // Past this point the row can't be null, since the label is active only if there is a row.
    if (!name->node()->active())
        return;
    name->setText(EquipUtil::GetEffectLabelColor(row->_quality) + row->_name);
    name->setFontSize(mParam->mItemNameLabelFontSize);
    name->setPivot(mParam->mItemNameLabelPivot);
    name->node()->setLocalPosition(mParam->mItemNamePos);
}

void PubItemInitLogic::showLevel(const Ref<itemdefDB>& row)
{
    const int32_t type = mParam->mTypeID;
    // The phase of a god grain needs ShowItemLevel. Without that flag a god grain goes on to the
    // branches below like other items.
    if (row && mParam->ShowItemLevel && InterItemDef::IsGodGrain(type)) {
        Data->mLevelObj->setActive(true);
        Data->mLevelLabel->setText(Global::GetTip("G_S_M_L_I_D_2", row->_phase));
    } else if (!row || InterItemDef::IsGuardEquip(type))
        Data->mLevelObj->setActive(false);
    else
        EquipUtil::SetEquipType(Data->mLevelObj, Data->mLevelLabel, type);
}

// A frame that isn't to be seen keeps a trace of alpha, so that it still takes clicks.
void PubItemInitLogic::showQuality(const Ref<itemdefDB>& row)
{
    const int32_t quality = row ? row->_quality : mParam->otherQuality;
    Data->mQua->setColor({1, 1, 1, mParam->ShowQualityBg ? 1 : 1 / 255.f});
    if (mParam->ShowQualityBg)
        EquipUtil::SetItemQua(Data->mQua, quality, 68);
    EquipUtil::SetItemEffect(Data->ItemEffect, mParam->ShowQualityBg ? quality : 0);
}

void PubItemInitLogic::showPicture(const Ref<itemdefDB>& row)
{
    const bool isByName = !row && !mParam->IconName.empty();
    // The picture's id is the row's _icon_id, or the type itself if there is neither a row nor a
    // name: type 5001 then loads the picture "5001". Pictures given by name have the id 0.
    const int32_t id = isByName ? 0 : row ? row->_icon_id : mParam->mTypeID;
    // The same id needs no second load. 0 is left out because all named pictures share it, and two
    // different names must each be loaded.
    if (std::exchange(IconId, id) == id && id != 0)
        return;
    if (!isByName && id == 0)
        return UITextureManager::Instance().ClearTexture(Data->ItemTex);
    const Text name = isByName ? mParam->IconName : std::to_string(id);
    showItemPicture(Data->ItemTex, name);
}

void PubItemInitLogic::showGrey(bool isGrey)
{
    Global::SetGrey(Data->ItemTex, isGrey);
    Global::SetGrey(Data->mQua, isGrey);
}

}
