/*
 * Shows one hole of a worn piece: locked, with its gem, or empty with a gem from the bag that
 * could go in. FreshUI works out mTypeID and offer, and the query methods answer from these, so
 * they are only as current as its last run. A click just sends the row in an event; the page then
 * decides whether to select it or to call InlayGem.
 */
#include "equipment/gems/gem_hole_row.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/gems/equip_gem_logic.h"
#include "messages/StoneInlay.h"
#include "net/item_row.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"

void GemHoleRow::SetInfo(const Ref<gems::Piece>& piece, const Ref<gems::Hole>& hole,
                         int32_t selectPos)
{
    mEquipInfo = piece;
    mGemInfo = hole;
    curPos = selectPos;
    FreshUI();
}

void GemHoleRow::FreshUI()
{
    if (!mEquipInfo || !mGemInfo)
        return;
    const bool isLocked = mGemInfo->nNeedVipLevel != 0;
    lock_lbl->setText(Global::GetTip("TIP_SHEHUNPANEL_TARGETUNLOCKTIP", mGemInfo->nNeedVipLevel));
    lock_go->setActive(isLocked);
    hole_btn->setActive(!isLocked);

    // A locked hole counts as empty whatever item it names. This has to be set first, since
    // IsInlayGem and isFit read it below.
    mTypeID = isLocked ? 0 : mGemInfo->nItemID;
    // Only an open, empty hole looks for a gem in the bag, matched to the stone type of the piece.
    offer = isLocked || IsInlayGem() ? gems::Offer() : GemStock::offerFor(mEquipInfo->nStoneType);
    showIcon(IsInlayGem() ? mTypeID : offer.typeId);
    level_lbl->node()->setActive(IsInlayGem());
    level_lbl->setText(
        Global::GetTip(isFit() ? craft.holeLevel : craft.unfitHole, (*mGemInfo).*craft.level));
    inlayTip_lbl->node()->setActive(IsCanInlay());
    // The position is passed along with the gem, because the page reuses its rows for different
    // positions.
    if (arrival.hasGained(curPos, mTypeID))
        ShowInlayEffect();
}

void GemHoleRow::showIcon(int32_t typeId)
{
    const Ref<itemdefDB> gem = itemRow(typeId);
    // A gem that is merely offered is grey too, since isFit requires an inlaid one.
    Global::SetGrey(icon_tex, gem && !isFit());
    if (gem)
        showItemPicture(icon_tex, *gem);
    else
        UITextureManager::Instance().ClearTexture(icon_tex);
}

void GemHoleRow::SetSelect(bool isSelected)
{
    effect_go->setActive(isSelected);
}

Ref<gems::Hole> GemHoleRow::GetInfo() const
{
    return mGemInfo;
}

Ref<gems::Piece> GemHoleRow::GetEquipInfo() const
{
    return mEquipInfo;
}

bool GemHoleRow::IsCanInlay() const
{
    return offer.bagPosition != gems::nowhere;
}

bool GemHoleRow::IsInlayGem() const
{
    return mTypeID != 0;
}

bool GemHoleRow::IsLockHole() const
{
    return lock_go->active();
}

bool GemHoleRow::isFit() const
{
    return IsInlayGem() && craft.takes(mTypeID);
}

bool GemHoleRow::canRaise() const
{
    // The test for a gem also guards the pointers: FreshUI sets mTypeID only once it has found
    // both records.
    return IsInlayGem() && craft.canRaise(*mGemInfo, mEquipInfo->nStoneType);
}

void GemHoleRow::HoleClick()
{
    MsgDispatch::SendMsg(craft.holeClick, Ref(this));
}

void GemHoleRow::InlayGem()
{
    // Without an offer or a position there is nothing valid to name in the request, so none is
    // sent.
    if (IsCanInlay() && curPos != 0)
        ModelManager::Get<LogicLibrary::EquipGemLogic>()->Send_Msg_C2S_StoneInlay_Notify_Inlay(
            curPos, mGemInfo->nStonePos, offer.bagPosition);
}

void GemHoleRow::ShowInlayEffect()
{
    mInlayEffect.play("baoshitongyong_effect", effectParent_tf);
}

void GemHoleRow::ShowLvUpEffect(int32_t result)
{
    if (result == gems::raised)
        ShowInlayEffect();
    else if (craft.failureEffect)
        mLvUpFailedEffect.play(craft.failureEffect, effectParent_tf);
}
