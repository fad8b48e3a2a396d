/*
 * Converts the server's entries into UnionMemberInfo objects, one for each entry and in the order
 * of the list. The page of members and the page of applicants both get their people from here.
 */
#include "guild/members/union_member_info.h"

#include "core/text/string_helper.h"
#include "engine/base/clock.h"

namespace LogicLibrary {

UnionMemberInfo::People UnionMemberInfo::of(const Map<Text, ValueMap>& list)
{
    const People people;
    for (const auto& [name, entry, removed] : list) {
        // Reads the 32-bit fields; the role id and the power are read apart as 64-bit numbers.
        const auto number = [&entry](const char* key) { return entry.at(key).to<int32_t>(); };
        const auto person = make<UnionMemberInfo>();
        person->RollID = entry.at("rollid").to<int64_t>();
        person->mName = entry.at("nick_name").to<Text>();
        person->mNickName = StringHelper::GetShortName(person->mName);
        person->mLevel = number("level");
        person->mRebornLevel = number("rebornlevel");
        person->mJob = number("job");
        person->mGender = number("gender");
        person->mVip = number("vip");
        person->mPower = entry.at("power").to<int64_t>();
        person->mFunction = number("title");
        person->mContribution = number("donation");
        person->mOnline = number("online");
        // The sign is dropped, since the two clocks may disagree: a last time 5 seconds ahead of
        // this clock gives 5, not -5.
        if (person->mOnline == 0)
            person->mOffTime = int32_t(std::abs(Clock::unixSeconds() - number("lasttime")));
        person->mHeadIconID = number("headIconID");
        person->mFrameID = number("frameID");
        person->mHookStatus = number("hookStatus");
        people.add(person);
    }
    return people;
}

}
