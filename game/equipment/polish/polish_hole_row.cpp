/*
 * Fills one hole of the polish page and forwards its clicks. SetInfo stores the piece, the hole
 * and the position, then FreshUI derives the state the other methods read: mTypeID for the inlaid
 * gem, offer for a gem that could go in. At most one of the two is filled in for a hole, so the
 * queries and InlayGem rely on the last FreshUI.
 */
#include "equipment/polish/polish_hole_row.h"

#include "assets/cache/assets_manager.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/polish/equip_gem_logic.h"
#include "messages/StoneInlay.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"

using LogicLibrary::EquipGemLogic;

void EquipGemPolishHoleItemData::SetInfo(const Ref<gems::Piece>& piece, const Ref<gems::Hole>& hole,
                                         int32_t selectPos)
{
    mEquipInfo = piece;
    mGemInfo = hole;
    curPos = selectPos;
    FreshUI();
}

void EquipGemPolishHoleItemData::FreshUI()
{
    // Without a piece or a hole nothing is touched, and the row keeps what it showed.
    if (!mEquipInfo || !mGemInfo)
        return;
    const bool isLocked = mGemInfo->nNeedVipLevel != 0;
    lock_lbl->setText(Global::GetTip("TIP_SHEHUNPANEL_TARGETUNLOCKTIP", mGemInfo->nNeedVipLevel));
    lock_go->setActive(isLocked);
    hole_btn->setActive(!isLocked);

    // mTypeID comes first, because IsInlayGem reads it in the lines below. A locked hole counts as
    // empty, whatever nItemID says.
    mTypeID = isLocked ? 0 : mGemInfo->nItemID;
    // Only an open, empty hole asks the stock for a gem. The offer must be set before showIcon and
    // IsCanInlay use it.
    offer = isLocked || IsInlayGem() ? gems::Offer() : GemStock::offerFor(mEquipInfo->nStoneType);
    showIcon(IsInlayGem() ? mTypeID : offer.typeId);
    polishLvl_lbl->node()->setActive(IsInlayGem());
    polishLvl_lbl->setText(Global::GetTip("TIP_EQUIPGEMPOLISH_HOLELVL", mGemInfo->nBurnishLevel));
    inlayTip_lbl->node()->setActive(IsCanInlay());
    if (arrival.hasGained(curPos, mTypeID))
        ShowInlayEffect();
}

void EquipGemPolishHoleItemData::showIcon(int32_t typeId)
{
    const Ref<itemdefDB> gem = gems::definitionOf(typeId);
    // A gem that is merely offered is grey, as its type differs from mTypeID, which is 0 then. An
    // inlaid gem matches and keeps its colours.
    Global::SetGrey(icon_tex, gem && typeId != mTypeID);
    if (gem)
        UITextureManager::Instance().show(icon_tex, AssetsManager::data_GoodIconPath +
                                                        std::to_string(gem->_icon_id));
    else
        UITextureManager::Instance().ClearTexture(icon_tex);
}

void EquipGemPolishHoleItemData::SetSelect(bool isSelected)
{
    effect_go->setActive(isSelected);
}

Ref<gems::Hole> EquipGemPolishHoleItemData::GetInfo() const
{
    return mGemInfo;
}

Ref<gems::Piece> EquipGemPolishHoleItemData::GetEquipInfo() const
{
    return mEquipInfo;
}

bool EquipGemPolishHoleItemData::IsCanInlay() const
{
    return offer.bagPosition != gems::nowhere;
}

bool EquipGemPolishHoleItemData::IsInlayGem() const
{
    return mTypeID != 0;
}

bool EquipGemPolishHoleItemData::IsLockHole() const
{
    return lock_go->active();
}

bool EquipGemPolishHoleItemData::IsCanPolish() const
{
    // The inlaid test comes first, so an empty or locked hole answers false without asking the
    // logic.
    return IsInlayGem() && ModelManager::Get<EquipGemLogic>()->CanPolish(
                               mTypeID, mGemInfo->nBurnishLevel, mEquipInfo->nStoneType);
}

void EquipGemPolishHoleItemData::HoleClick()
{
    MsgDispatch::SendMsg("EquipGemPolishHoleItemData_HoleClick", Ref(this));
}

void EquipGemPolishHoleItemData::InlayGem()
{
    // Position 0 stands for no chosen place here, so nothing is sent for it.
    if (IsCanInlay() && curPos != 0)
        ModelManager::Get<EquipGemLogic>()->Send_Msg_C2S_StoneInlay_Notify_Inlay(
            curPos, mGemInfo->nStonePos, offer.bagPosition);
}

void EquipGemPolishHoleItemData::ShowInlayEffect()
{
    mInlayEffect.play("baoshitongyong_effect", effectParent_tf);
}

void EquipGemPolishHoleItemData::ShowLvUpEffect()
{
    ShowInlayEffect();
}

void EquipGemPolishHoleItemData::PlaySound()
{
    Global::OpenCloseSound();
}
