#pragma once

#include "engine/names.h"

namespace LogicLibrary {

// A member of a guild, or somebody who asks to join, as the guild's lists show him.
struct UnionMemberInfo : Object {
    using People = List<Ref<UnionMemberInfo>>;

    static People of(const Map<Text, ValueMap>& list);  // reads a list of the guild's record

    bool isEmpty() const { return RollID < 1; }  // a row without anybody
    int32_t totalLevel() const { return mLevel + 100 * mRebornLevel; }

    int64_t RollID = 0;
    Text mName, mNickName;  // with and without the tag of the server
    int32_t mLevel = 0, mRebornLevel = 0, mJob = 0, mGender = 0, mVip = 0;
    int64_t mPower = 0;
    int32_t mFunction = 0;  // a UnionSystemLogic::UnionTitle
    int32_t mContribution = 0;
    int32_t mOnline = 0;
    int32_t mOffTime = 0;  // seconds since he was last seen; 0 while he is online
    int32_t mHeadIconID = 0, mFrameID = 0;
    int32_t mHookStatus = 0;  // not 0 while he fights by himself
};

}
