#include "core/events/event_ids.h"
#include "core/global.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "items/moving_items.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"

namespace LogicLibrary {

List<Ref<InterMsg::InterItem>> SpiritEquipPanelLogic::piecesInBag()
{
    List<Ref<InterItem>> pieces;
    const Ref<InterClient>& client = Global::mInterClient;
    // The main screen asks for red points before there is a character.
    if (client && client->mMainCharacter)
        for (const auto& [position, item, _] : client->mMainCharacter->mItems)
            if (InterItemDef::IsPosInBag(position) && InterItemDef::IsSpiritEquip(item->mTypeID))
                pieces.add(item);
    return pieces;
}

void SpiritEquipPanelLogic::InitBestSpiritEquip()
{
    bagBestDic.clear();
    for (const Ref<InterItem>& piece : piecesInBag())
        RefreshBagBestDic(piece);
    for (const int32_t position : spiritEquipPos)
        CheckHasBetter(position);
    MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT);
}

// Notes the piece if it is the best one in the bag for its place. Of two equals the first stays.
bool SpiritEquipPanelLogic::RefreshBagBestDic(const Ref<InterItem>& changeItem)
{
    const int32_t place = InterItemDef::GetSpiritEquipPosition(changeItem->mTypeID);
    if (!CheckPosIsActived(place) || !CheckCanEquip(changeItem->mTypeID) ||
        Global::mInterClient->mMainCharacter->mLevel < changeItem->DB->_need_level)
        return false;
    const Ref<InterItem> best = bagBestDic.get(place);
    if (best && GetSortValue(best) >= GetSortValue(changeItem))
        return false;
    bagBestDic.set(place, changeItem);
    return true;
}

bool SpiritEquipPanelLogic::CheckHasBetter(int32_t pos)
{
    const bool hasBetter = beatsWorn(bagBestDic.get(pos));
    equipUpDic.set(pos, hasBetter);
    return hasBetter;
}

bool SpiritEquipPanelLogic::beatsWorn(const Ref<InterItem>& piece)
{
    if (!piece || !CheckCanEquip(piece->mTypeID))
        return false;
    return CheckPosIsActived(InterItemDef::GetSpiritEquipPosition(piece->mTypeID)) &&
           isWorthMoreThanWorn(piece);
}

bool SpiritEquipPanelLogic::isWorthMoreThanWorn(const Ref<InterItem>& piece)
{
    const int32_t place = InterItemDef::GetSpiritEquipPosition(piece->mTypeID);
    return GetSortValue(GetInterItem(place)) < GetSortValue(piece);
}

// Looks for the best pieces again when something has changed. A change of an ordinary worn piece
// counts too, because a spirit piece adds a share of it. If a piece that was the best has changed,
// all are compared anew, because its record may now be another item.
void SpiritEquipPanelLogic::RefreshEquipItem(const ChangedItem& change)
{
    const bool isSharedFrom = std::ranges::any_of(spiritEquipPos.view(), [&](int32_t place) {
        return ChangeSpiritEquipPos(place) == change.position;
    });
    if (isSharedFrom || CheckSpiritEquipPos(change.position) >= 0 || isCandidateAt(change.position))
        return InitBestSpiritEquip();
    if (!InterItemDef::IsPosInBag(change.position))
        return;
    const bool isSpiritPiece = InterItemDef::IsSpiritEquip(change.typeId);
    const Ref<InterItem> item = isSpiritPiece ? GetInterItem(change.position) : nullptr;
    if (item && RefreshBagBestDic(item))
        CheckHasBetter(InterItemDef::GetSpiritEquipPosition(item->mTypeID));
    if (isSpiritPiece || change.typeId < 1 || refineMaterialList.contains(change.typeId))
        MsgDispatch::SendMsg(LocalMsgType::FRESH_RED_POINT);
}

bool SpiritEquipPanelLogic::isCandidateAt(int32_t bagPosition)
{
    return std::ranges::any_of(bagBestDic.values().view(), [&](const Ref<InterItem>& best) {
        return best->mPosition == bagPosition;
    });
}

void SpiritEquipPanelLogic::UseSpiritEquip(int32_t pos, int32_t typeId)
{
    if (MovingItems::ask(pos))
        Global::mInterClient->BagUseItem(pos, typeId, 1, 0, 0);
}

bool SpiritEquipPanelLogic::CheckCanRefine()
{
    return std::ranges::any_of(spiritEquipPos.view(), [this](int32_t position) {
        return canRefine(GetInterItem(position));
    });
}

bool SpiritEquipPanelLogic::CheckCanUseRedPoint()
{
    return equipUpDic.values().contains(true);
}

// Returns whether the bag holds enough pieces that aren't worth more than the worn ones. The page
// for purifying can decompose them with one tap.
bool SpiritEquipPanelLogic::CheckHasEnoughDecompose()
{
    constexpr int32_t enough = 5;
    return std::ranges::count_if(piecesInBag().view(), [this](const Ref<InterItem>& piece) {
               return !isWorthMoreThanWorn(piece);
           }) >= enough;
}

}
