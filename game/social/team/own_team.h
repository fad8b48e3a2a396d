#pragma once

#include "engine/names.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/social.h"
#include "ui/dialog/tip_param.h"

// The list of the own team as its panels read it. Members are told apart by their role ids, since a
// name may change.
namespace OwnTeam {

using Member = Ref<InterMsg::InterGroupMember>;

inline constexpr int32_t places = 3;
inline constexpr int32_t leader = 1;                           // a member's type
inline constexpr int32_t offline = 1, following = 2, far = 3;  // his status
inline constexpr int32_t plainKind = 1, unlistedKind = 20;     // of team

// After each of these the list has changed.
inline constexpr int32_t changes[] = {
    InterMsg::InterProtocol::S_C_Leave_Group,
    InterMsg::InterProtocol::S_C_Get_Group_Member_List,
    InterMsg::InterProtocol::S_C_Add_Group_Member,
    InterMsg::InterProtocol::S_C_Update_Group_Member,
    InterMsg::InterProtocol::S_C_Del_Group_Member,
};

List<Member> members();           // empty without a connection
Member at(int32_t place);         // a copy, or none
int32_t placeOf(int64_t roleId);  // -1 for a stranger
Member self();                    // a copy, or none
bool isSelf(const Member& member);

// About the team as it is now. It goes with the team, and is asked anew about another one.
QuestionNow questionAboutIt(const Text& words);

// The player's stored choice to join whoever invites him.
bool joinsUnasked();
void setJoinsUnasked(bool joins);

}
