#pragma once

#include "engine/names.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/social.h"
#include "ui/dialog/tip_param.h"

// The player's own team, as its panels read it. Members are told apart by their role ids, since a
// name may change.
namespace OwnTeam {

using Member = Ref<InterMsg::InterGroupMember>;

inline constexpr int32_t places = 3;
inline constexpr int32_t leader = 1;                           // a member's type
inline constexpr int32_t offline = 1, following = 2, far = 3;  // a member's status
inline constexpr int32_t plainKind = 1, unlistedKind = 20;     // kinds of team

// The events after which the list of members has changed.
inline constexpr int32_t changes[] = {
    InterMsg::InterProtocol::S_C_Leave_Group,
    InterMsg::InterProtocol::S_C_Get_Group_Member_List,
    InterMsg::InterProtocol::S_C_Add_Group_Member,
    InterMsg::InterProtocol::S_C_Update_Group_Member,
    InterMsg::InterProtocol::S_C_Del_Group_Member,
};

List<Member> members();           // empty without a connection
Member at(int32_t place);         // a copy of the member, or none
int32_t placeOf(int64_t roleId);  // -1 if the player isn't in the team
Member self();                    // a copy of the player's own record, or none
bool isSelf(const Member& member);

// Returns a question about the present team. If the player has lost this team by the time he
// answers, nothing happens. If he is in another team by then, he is asked again.
QuestionNow questionAboutIt(const Text& words);

// Whether the player joins any team that invites him, without being asked. The device keeps this
// choice.
bool joinsUnasked();
void setJoinsUnasked(bool joins);

}
