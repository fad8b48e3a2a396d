/*
 * Answers questions about the player's character from its tables without changing them. Items are
 * handed out as clones, while mounts and training rows are the stored records themselves.
 */
#include "protocol/records/character.h"

#include "protocol/records/item.h"
#include "protocol/records/skill.h"

namespace InterMsg {

Map<int32_t, Ref<InterItem>> InterCharacter::CopyItems() const
{
    Map<int32_t, Ref<InterItem>> copies;
    for (const auto& [position, item, _] : mItems)
        copies.set(position, item->Clone());
    return copies;
}

bool InterCharacter::IsStatus(int32_t id) const
{
    const Ref<InterStatus> status = mStatus.get(id);
    return status && status->dura > 1;
}

Ref<InterMount> InterCharacter::GetActivatedMount() const
{
    const int32_t activated = mMountSystem->mActivatedMount;
    return activated ? mMountDic.get(activated) : nullptr;
}

// True for any mount in mMountDic, even while mActivatedMount names another.
bool InterCharacter::IsMountActivated(int32_t mountDefID) const
{
    return mMountDic.has(mountDefID);
}

Ref<MountTrainAttributeInfo> InterCharacter::GetMountTrainAttributeInfo(int32_t level) const
{
    // The character's own job goes first: with mJob 2, a row for job 2 wins over one for job 0
    // that stands earlier in the list.
    for (const int32_t job : {mJob, 0})
        for (const Ref<MountTrainAttributeInfo>& info : mMountTrainAttributeInfoList)
            if (info->mJob == job && info->mLevel == level)
                return info;
    return nullptr;
}

int32_t InterCharacter::GetMarriageStatus() const
{
    return mMarryState;
}

}
