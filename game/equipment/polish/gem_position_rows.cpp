/*
 * Draws the worn positions on the pages for polishing and enchanting gems and decides when a red
 * point is due. SetInfo stores a piece and draws it at once through FreshUI. The subclasses differ
 * in the level they hand to EquipGemLogic and in the message their click sends, which carries the
 * row so that a listener can read its position and piece.
 */
#include "equipment/polish/gem_position_rows.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "equipment/polish/equip_gem_logic.h"
#include "messages/StoneInlay.h"

using LogicLibrary::EquipGemLogic;

void GemPositionRow::SetPos(int32_t pos)
{
    mPos = pos;
    node()->setName(std::to_string(pos));
    icon_spr->setSpriteName(Global::GetEquipPosDefaultSpriteName(pos));
}

int32_t GemPositionRow::GetPos() const
{
    return mPos;
}

void GemPositionRow::SetInfo(const Ref<gems::Piece>& info)
{
    mInfo = info;
    FreshUI();
}

Ref<gems::Piece> GemPositionRow::GetInfo() const
{
    return mInfo;
}

void GemPositionRow::FreshUI()
{
    if (!mInfo)
        return;
    const auto isImprovable = [this](const Ref<gems::Hole>& hole) {
        // Empty holes are left out before canImprove is asked, since they have no gem to improve.
        return hole->nItemID != 0 && canImprove(*hole, mInfo->nStoneType);
    };
    // One reason is enough: either the piece reports that a gem can be inlaid, or a single filled
    // hole can be improved. The search stops at the first such hole.
    redPoint_go->setActive(mInfo->bCanInlay ||
                           std::ranges::any_of(mInfo->stoneList.view(), isImprovable));
}

void GemPositionRow::PlaySound()
{
    Global::OpenCloseSound();
}

void EquipGemPolishPosItemData::BgClick()
{
    MsgDispatch::SendMsg("EquipGemPolishPosItemData_BgClick", Ref(this));
}

bool EquipGemPolishPosItemData::canImprove(const gems::Hole& hole, int32_t stoneType) const
{
    // Polishing is judged by the burnish level, independent of how far the gem is enchanted.
    return ModelManager::Get<EquipGemLogic>()->CanPolish(hole.nItemID, hole.nBurnishLevel,
                                                         stoneType);
}

void EquipGemEnchantPosItemData::BgClick()
{
    MsgDispatch::SendMsg("EquipGemEnchantPosItemData_BgClick", Ref(this));
}

bool EquipGemEnchantPosItemData::canImprove(const gems::Hole& hole, int32_t stoneType) const
{
    // The same question as for polishing, but asked with the enchant level of the gem.
    return ModelManager::Get<EquipGemLogic>()->CanEnchant(hole.nItemID, hole.nEnchantLevel,
                                                          stoneType);
}
