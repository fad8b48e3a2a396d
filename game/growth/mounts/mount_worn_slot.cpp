/*
 * Finds a stronger piece in the bag for one place of the mount and wears it on request. show()
 * looks the piece up and stores it, and WearOffered() works with that stored piece, so the offer
 * is as fresh as the last show().
 */
#include "growth/mounts/mount_worn_slot.h"

#include "core/global.h"
#include "growth/mounts/mount_rules.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "ui/kit/questions.h"

void MountWornSlot::show(int32_t position, int32_t mountLevel)
{
    Init(position, PubItemUIType::HorseSystem);
    offered = mountRules::strongerPiece(position, mountLevel);
    ShowAdd(offered && !mIt);
    red_go->setActive(offered && !mIt);
    better_go->setActive(offered && mIt);
}

// If the worn piece counts for a suit, the player is asked before another one takes its place, as
// in the bag.
void MountWornSlot::WearOffered()
{
    // The slot can be redrawn while the question is open, so a yes counts only if the offer is
    // still the piece the question was about.
    const auto wearIfOffered = [this, piece = offered] {
        if (offered == piece)
            wear();
    };
    if (offered && mIt && mIt->mSuitFlag > 0)
        ask(Global::GetTip("TIP_TAOZHUANG"), {Ref(this), wearIfOffered})->isSystemTip = true;
    else
        wear();
}

void MountWornSlot::wear()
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
