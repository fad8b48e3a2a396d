#include "growth/mounts/mount_worn_slot.h"

#include "core/global.h"
#include "growth/mounts/mount_rules.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"

void MountWornSlot::show(int32_t position, int32_t mountLevel)
{
    Init(position, PubItemUIType::HorseSystem);
    offered = mountRules::strongerPiece(position, mountLevel);
    ShowAdd(offered && !mIt);
    red_go->setActive(offered && !mIt);
    better_go->setActive(offered && mIt);
}

void MountWornSlot::WearOffered()
{
    constexpr int32_t mounts = 200;
    if (offered && wearing.ask(mPos))
        Global::mInterClient->BagUseItem(offered->mPosition, offered->mTypeID, 1, mounts, 0);
}

void MountWornSlot::FindSource()
{
    constexpr int32_t piecesOfMounts = 0, modelDepth = 1000;
    if (!mIt)
        Global::OpenSystemEquipSourceUI(piecesOfMounts, modelDepth);
}
