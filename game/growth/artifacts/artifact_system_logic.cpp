/*
 * Takes in the server's replies about artifacts, stores the strengths and inscriptions, and works
 * out type ids, positions and whether an artifact can be raised. A reply first closes its request
 * slot where it has one, then updates the stored maps, and is sent on as an event last, so
 * listeners find the new state. The static functions read the hero's items and the bag directly
 * and keep nothing.
 */
#include "growth/artifacts/artifact_system_logic.h"

#include "core/events/event_bus.h"
#include "core/global.h"
#include "growth/artifacts/artifact.h"
#include "messages/Shenqi.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/hjwq_update_configDB.h"
#include "tables/itemdefDB.h"

using InterMsg::InterItem;
using InterMsg::InterItemDef;

namespace LogicLibrary {

void ArtifactSystemLogic::UpdateArtifactBuildLogData(const Ref<Shenqi::hjwq>& log)
{
    MsgDispatch::SendMsg(ArtifactBuildLog_Data, log, true);
}

void ArtifactSystemLogic::UpdateGetNewArtifactData(const Ref<Shenqi::new_item>& made)
{
    making.answered();
    MsgDispatch::SendMsg(GetNewArtifact_Data, made, true);
}

// Only the positions named in the reply are replaced; the others keep their strength.
void ArtifactSystemLogic::UpdateGodSoldierStrongData(const Ref<Shenqi::S_C_StrongData>& changed)
{
    strengthening.answered();
    for (const Ref<Shenqi::StrongStruct>& strength : changed->data)
        godSoldierStrongStructDic.set(strength->nEquipPos, strength);
    MsgDispatch::SendMsg(GodSoldierStrong_Data, changed, true);
}

void ArtifactSystemLogic::UpdateInscriptionStrongData(const Ref<Shenqi::S_C_InscriptionData>& all)
{
    inscribing.answered();
    // This reply is the whole list, so positions missing from it must not keep old inscriptions.
    godSoldierInscriptionStructDic.clear();
    for (const Ref<Shenqi::InscriptionStruct>& inscriptions : all->list)
        godSoldierInscriptionStructDic.set(inscriptions->nEquipPos, inscriptions);
    MsgDispatch::SendMsg(Inscription_Data, all, true);
}

void ArtifactSystemLogic::UpdateInlayInscriptionResult(
    const Ref<Shenqi::S_C_InlayInscriptionResult>& result)
{
    inscribing.answered();
    // A result may come without data. The map then stays as it is, but listeners still hear the
    // result.
    if (const Ref<Shenqi::InscriptionStruct> changed = result->data)
        godSoldierInscriptionStructDic.set(changed->nEquipPos, changed);
    MsgDispatch::SendMsg(InlayInscriptionResult, result, true);
}

void ArtifactSystemLogic::UpdateTreasureBoxPanelData(const Ref<Shenqi::S_C_BoxPanel>& boxes)
{
    changingBoxes.answered();
    MsgDispatch::SendMsg(TreasureBoxPanel_Data, boxes, true);
}

// Levels count from 1, so level 1 is the first id of its type: type 3 gives 530000 at level 1 and
// 530003 at level 4.
int32_t ArtifactSystemLogic::GetArtifactItemID(int32_t itemType, int32_t level)
{
    return itemType * 10000 + 499999 + level;
}

int32_t ArtifactSystemLogic::GetHolyDeviceItemID(int32_t itemType, int32_t level)
{
    return itemType * 10000 + 599999 + level;
}

// Types lie two positions apart, going down: from -100, type 0 is at -100, type 3 at -106 and type
// 9 at -118.
static List<int32_t> tenPositions(int32_t first)
{
    const List<int32_t> positions;
    for (int32_t type = 0; type < 10; ++type)
        positions.add(first - 2 * type);
    return positions;
}

List<int32_t> ArtifactSystemLogic::GetGodSoldierPos()
{
    return tenPositions(-100);
}

List<int32_t> ArtifactSystemLogic::GetHolyPos()
{
    return tenPositions(-120);
}

Ref<InterItem> ArtifactSystemLogic::CheckhasItem(int32_t pos)
{
    return Global::mInterClient->mMainCharacter->mItems.get(pos);
}

int32_t ArtifactSystemLogic::GetEquipNum(int32_t selfPos, int32_t typeId)
{
    constexpr int32_t wornOfOld[] = {-20, -22};
    int32_t count = 0;
    // The artifact at selfPos is left out, as it can't be used up to raise itself. Each entry
    // counts as one.
    for (const auto& [position, item, _] : Global::mInterClient->BagItemDic)
        count += item->mTypeID == typeId && item->mPosition != selfPos;
    for (const int32_t position : wornOfOld)
        if (const Ref<InterItem> worn = CheckhasItem(position); worn && position != selfPos)
            count += worn->mTypeID == typeId;
    return count;
}

bool ArtifactSystemLogic::canUpLevel(const EquipDate& date)
{
    const std::optional<DBVector2> cost = artifacts::costOf(date._updateDB->_cousume);
    // The cost names only the other artifacts. Without a cost there is nothing to raise to, and
    // the answer is false.
    return cost && GetEquipNum(date._it->mPosition, cost->_key) >= cost->_value;
}

bool ArtifactSystemLogic::ComparePower(const EquipDate& date)
{
    // Worn items have negative positions, and a worn artifact isn't compared with itself.
    if (date._it->mPosition < 0)
        return false;
    const Ref<InterItem> worn = CheckhasItem(InterItemDef::GetEquipPosition(date._it->mTypeID));
    const Ref<itemdefDB> mine = itemRow(date._it->mTypeID);
    const Ref<itemdefDB> other = itemRow(worn);
    // Both rows are needed, and an equal phase isn't better: phase 5 against a worn 3 gives true,
    // 3 against 3 false.
    return mine && other && other->_phase < mine->_phase;
}

int32_t ArtifactSystemLogic::GetHundredsNum(int32_t num)
{
    // This works for both kinds, since the leading digit drops out: 530003 and 630003 both give 3.
    return num / 10000 % 10;
}

bool ArtifactSystemLogic::IsGodSoldier(int32_t itemID)
{
    return itemID >= 500000 && itemID <= 599999;
}

bool ArtifactSystemLogic::IsHolyDevice(int32_t itemID)
{
    return itemID >= 600000 && itemID <= 699999;
}

}
