/*
 * Keeps the list of the player's own group in step with the server and passes other group messages
 * on as events. The wireFields functions give the fields of a record in message order, and the
 * record readers and the update of a member work on that order. A full list sets the group id and
 * the members, single messages then add, change or remove one member, and leaving resets both.
 * Lists of other groups, players and requests are not stored here but travel in the event.
 */
#include "net/records.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"

// Players know groups as teams.
static const Replies groupReplies = {
    {Id::S_C_Create_Group, Raise{}},
    {Id::S_C_Group_Get_Group_List_By_Type, &InterClient::S_C_Group_Get_Group_List_By_Type},
    {Id::S_C_Group_Match, Raise{{"state", Int}, {"type", Int}}},
    {Id::S_C_Join_Group, Raise{Int}},
    {Id::S_C_Agree_Join_Group, Raise{Long}},
    {Id::S_C_Leave_Group, &InterClient::onGroupLeft},
    {Id::S_C_Get_Group_Member_List, &InterClient::S_C_Get_Group_Member_List},
    {Id::S_C_Add_Group_Member, &InterClient::S_C_Add_Group_Member},
    {Id::S_C_Update_Group_Member, &InterClient::S_C_Update_Group_Member},
    {Id::S_C_Del_Group_Member, &InterClient::S_C_Del_Group_Member},
    {Id::S_C_Group_Get_Can_Join_Player, &InterClient::S_C_Group_Get_Can_Join_Player},
    {Id::S_C_Invite_Group, Raise{Long}},
    {Id::S_C_Be_Invite_Group, &InterClient::S_C_Be_Invite_Group},
    {Id::S_C_Group_Get_Invite_List, &InterClient::S_C_Group_Get_Invite_List},
    {Id::S_C_Agree_Invite_Group, Raise{Int}},
    {Id::S_C_Group_GET_SET_INFO, &InterClient::S_C_Group_GET_SET_INFO},
    {Id::S_C_Group_SET, Raise{}},
    {Id::S_C_Group_Leader_Follow, Raise{}},
    {Id::S_C_Group_Update_Follow_OBJ_ID, Raise{UInt}},
    {Id::S_C_Someone_Want_To_Join_Group, &InterClient::S_C_Someone_Want_To_Join_Group},
    {Id::S_C_Want_To_Join_List_Group, &InterClient::S_C_Want_To_Join_List_Group},
    {Id::cNotifyGroupInfo, &InterClient::onGhostGroup},
};

namespace InterMsg {

// std::tie yields references, so the same list can be written to as well as read. The order is
// that of the message; a field moved here would receive another field's value.
static auto wireFields(InterGroupMember& member)
{
    return std::tie(member.rollid, member.name, member.type, member.job, member.level, member.curHp,
                    member.maxHp, member.compat, member.clothId, member.weaponId, member.status,
                    member.isFriend, member.sex, member.headIconID, member.frameID,
                    member.guildName);
}

static auto wireFields(InterGroup& group)
{
    return std::tie(group.m_groupId, group.m_groupType, group.m_leaderid, group.m_leaderName,
                    group.m_leaderLevel, group.m_memberCount, group.m_hadApply, group.createTime,
                    group.leaderIconID, group.leaderFrameID, group.leaderSex, group.leaderJob,
                    group.m_groupLv, group.m_gropupPower);
}

// An invitation has its own order, with the leader's job before his level, so the list for
// InterGroup cannot stand in for it.
static auto wireFields(InterGroupInvitor& group)
{
    return std::tie(group.groupId, group.groupType, group.leaderid, group.leaderName,
                    group.leaderJob, group.leaderLevel, group.compat, group.memberCount,
                    group.createTime, group.sex, group.headIconID, group.frameID);
}

static auto wireFields(InterOutGroupPlayer& player)
{
    return std::tie(player.rollid, player.name, player.m_compat, player.m_job, player.m_level);
}

// Same order as for InterOutGroupPlayer, with the time of the request at the end.
static auto wireFields(InterApplyGroupPlayerInfo& player)
{
    return std::tie(player.rollid, player.m_name, player.m_compat, player.m_job, player.m_level,
                    player.m_createTime);
}

}

using namespace InterMsg;

// The player's own group.

int32_t InterClient::TeamMemberCompared(const Ref<InterGroupMember>& a,
                                        const Ref<InterGroupMember>& b)
{
    // Tuples compare from the left: level counts only between members of equal type, and compat
    // only when the level is equal too.
    const auto rank = [](const Ref<InterGroupMember>& member) {
        return std::tuple(member->type, member->level, member->compat);
    };
    // Negative when a belongs before b, so higher ranks come first. With a = (2, 10, 500) and b =
    // (1, 99, 900) the result is 0 - 1 = -1: the higher type wins despite the lower level. Equal
    // ranks give 0.
    return (rank(a) < rank(b)) - (rank(a) > rank(b));
}

// Turns the three-way result into the "comes before" test that a sort needs; equal members give
// false both ways.
static void sort(const List<Ref<InterGroupMember>>& members)
{
    members.sort(
        [](const auto& a, const auto& b) { return InterClient::TeamMemberCompared(a, b) < 0; });
}

void InterClient::S_C_Get_Group_Member_List(ByteArray& msg)
{
    const int32_t group = msg.readInt();
    // The whole message is read before anything is changed, so the old id and list stay together
    // until the new ones are there.
    const List<Ref<InterGroupMember>> members = readRecords<InterGroupMember>(msg);
    mMainCharacter->mGroupID = group;
    mGroupMemberList.clear();
    mGroupMemberList.addAll(members);
    sort(mGroupMemberList);
    // The event has no payload; listeners read mGroupMemberList, which must therefore be filled
    // and sorted by now.
    dispatchMsg(Id::S_C_Get_Group_Member_List);
}

void InterClient::S_C_Add_Group_Member(ByteArray& msg)
{
    const auto member = make<InterGroupMember>();
    readRecord(msg, *member);
    // Drops a record with the same role id first, so that a member announced twice is listed once,
    // with the later values.
    mGroupMemberList.removeIf(
        [&](const Ref<InterGroupMember>& known) { return known->rollid == member->rollid; });
    // Without a group, the news is about one that the player has left.
    if (mMainCharacter->mGroupID > 0)
        mGroupMemberList.add(member);
    sort(mGroupMemberList);
    // Goes out even when the member was not put in the list, so a listener cannot take the event
    // as proof that he is there.
    dispatchMsg(Id::S_C_Add_Group_Member, member);
}

// Writes into the member that is already listed instead of replacing him, so whoever holds that
// object sees the new values. News of a role that is not in the list changes nothing and raises no
// event.
void InterClient::S_C_Update_Group_Member(ByteArray& msg)
{
    InterGroupMember news;
    readRecord(msg, news);
    for (const Ref<InterGroupMember>& member : mGroupMemberList)
        if (member->rollid == news.rollid) {
            // Assigning one tuple of references to the other copies field by field. Anything in
            // the member that wireFields does not name keeps its value.
            wireFields(*member) = wireFields(news);
            dispatchMsg(Id::S_C_Update_Group_Member, member);
            return;
        }
}

// The event carries the role id because the record is gone by then. It is raised even if nobody in
// the list had that id.
void InterClient::S_C_Del_Group_Member(ByteArray& msg)
{
    const int64_t role = msg.readInt64();
    mGroupMemberList.removeIf(
        [&](const Ref<InterGroupMember>& member) { return member->rollid == role; });
    sort(mGroupMemberList);
    dispatchMsg(Id::S_C_Del_Group_Member, role);
}

void InterClient::onGroupLeft(ByteArray&)
{
    // Zero is what makes S_C_Add_Group_Member ignore members that are announced late, so it must
    // be set along with clearing the list.
    mMainCharacter->mGroupID = 0;
    mGroupMemberList.clear();
    dispatchMsg(Id::S_C_Leave_Group);
}

void InterClient::S_C_Group_GET_SET_INFO(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Group_GET_SET_INFO, readFields(msg, {{"groupId", Int},
                                                             {"groupType", Int},
                                                             {"limitLevel", Int},
                                                             {"limitCompat", Long},
                                                             {"autoAgree", Int}}));
}

// Groups that the player could join, players whom he could invite, and requests of both kinds.

void InterClient::S_C_Group_Get_Group_List_By_Type(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Group_Get_Group_List_By_Type, readRecords<InterGroup>(msg));
}

void InterClient::S_C_Group_Get_Can_Join_Player(ByteArray& msg)
{
    // The type precedes the list in the message, so it is taken out before the records are read.
    const int32_t type = msg.readInt();
    dispatchMsg(Id::S_C_Group_Get_Can_Join_Player,
                ValueMap{{"type", type}, {"list", readRecords<InterOutGroupPlayer>(msg)}});
}

void InterClient::S_C_Be_Invite_Group(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Be_Invite_Group, readFields(msg, {{"rollid", Long}, {"groupId", Int}}));
}

void InterClient::S_C_Group_Get_Invite_List(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Group_Get_Invite_List, readRecords<InterGroupInvitor>(msg));
}

void InterClient::S_C_Someone_Want_To_Join_Group(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Someone_Want_To_Join_Group, msg.readInt64());
}

void InterClient::S_C_Want_To_Join_List_Group(ByteArray& msg)
{
    dispatchMsg(Id::S_C_Want_To_Join_List_Group, readRecords<InterApplyGroupPlayerInfo>(msg));
}

// Keeps the group of any player on the map. A player may hear of the members of his own group
// before he knows that he is in one, so he then asks for them.
void InterClient::onGhostGroup(ByteArray& msg)
{
    uint32_t id;
    int32_t group;
    Text name;
    int64_t leader;
    const ValueMap news = readFields(
        msg, {{"id", &id}, {"group_id", &group}, {"group_name", &name}, {"group_leader", &leader}});
    // A player who is not among the known ghosts has nothing to update; the event below still
    // tells of his group.
    if (const Ref<InterGhost> member = ghost(id)) {
        member->mGroupID = group;
        member->mGroupName = name;
        member->mGroupLeader = leader;
    }
    // The id here is the one on the map, mID, not the role id that members are known by. A group
    // of 0 or less needs no members, and a list that already has some is not asked for again. The
    // answer arrives in S_C_Get_Group_Member_List.
    if (id == mMainCharacter->mID && group > 0 && mGroupMemberList.empty())
        ReqGroupMemberList();
    dispatchMsg(Id::cNotifyGroupInfo, news);
}
