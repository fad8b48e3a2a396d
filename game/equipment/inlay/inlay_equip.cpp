#include "equipment/inlay/inlay_equip.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/inlay/gem_replacing.h"
#include "items/equip_util.h"
#include "messages/StoneInlay.h"

void InlayEquipData::onCreate()
{
    pairWith("InlayEquipLogic", "InlayEquip_Awake");
}

void InlayEquipData::setUp(int32_t position)
{
    node()->setName(std::to_string(position));
    mPosBG->setSpriteName(Global::GetEquipPosDefaultSpriteName(position));
    GetLogic<LogicLibrary::InlayEquipLogic>()->mPos = position;
}

void InlayEquipData::EquipPos_Click()
{
    if (ModelManager::Get<LogicLibrary::GemReplacing>()->isGoingOn())
        Global::Alert(Global::GetTip("Gems_One_Keying"), false);
    else
        tellLogic("InlayEquip_EquipPos_Click");
}

namespace LogicLibrary {

InlayEquipLogic::InlayEquipLogic() : ViewLogic("InlayEquip_Awake") {}

void InlayEquipLogic::bind()
{
    listenToView("InlayEquip_EquipPos_Click", &InlayEquipLogic::EquipPos_Click);
    listen("EquipInlay_CommonLuaMsg", &InlayEquipLogic::CommonLuaMsg);
    listen("EquipInlay_Process_Item_Change", &InlayEquipLogic::Process_Item_Change);
}

void InlayEquipLogic::CommonLuaMsg(const Ref<gems::Record>& record)
{
    if (const Ref<gems::Piece> piece = gems::pieceAt(record, mPos)) {
        mEquipInfo = piece;
        showSummary();
    }
}

void InlayEquipLogic::Process_Item_Change(int32_t position)
{
    if (mEquipInfo && EquipUtil::IsItemInBag(position))
        showSummary();
}

void InlayEquipLogic::EquipPos_Click()
{
    MsgDispatch::SendMsg("Inlay_Equip_Click", mPos);
}

void InlayEquipLogic::showSummary()
{
    if (!Data)
        return;
    Data->EquipQua->setSpriteName("wupink_" + std::to_string(frameGrade()));
    Data->TipArrow->setActive(canImprove());
}

// Returns the grade of the frame, which rises with the levels of all gems. The tens of a gem's id
// tell its level: 5 to 9 are the levels 1 to 5, and 0 to 4 the levels 6 to 10.
int32_t InlayEquipLogic::frameGrade() const
{
    int32_t score = 0;
    for (const Ref<gems::Hole>& hole : mEquipInfo->stoneList)
        if (const int32_t tens = hole->nItemID % 100 / 10; hole->nItemID > 0)
            score += tens < 5 ? tens + 6 : tens - 4;
    return score >= 41 ? 5 : score >= 31 ? 4 : score >= 19 ? 3 : 2;
}

// Returns whether the gems here can be improved. If a hole is free, only a gem for that counts.
bool InlayEquipLogic::canImprove() const
{
    const auto holes = mEquipInfo->stoneList.view();
    if (std::ranges::any_of(holes, [](const auto& hole) { return gems::isFree(*hole); }))
        return GemStock::TypeNum.get(gems::familyOf(mEquipInfo->nStoneType)) > 0;
    return std::ranges::any_of(holes, [](const auto& hole) {
        return GemStock::canRaise(hole->nItemID) || GemStock::holdsBetterThan(hole->nItemID);
    });
}

}
