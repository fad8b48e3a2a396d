/*
 * Sends a friend request only if the slot of that role lets it through. The slot is dropped when a
 * change with the friendship title arrives for the role.
 */
#include "main_screen/controller/friend_requests.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"

void FriendRequests::Init()
{
    listen(InterMsg::InterProtocol::cResFriendChange, &FriendRequests::relationChanged);
}

void FriendRequests::send(int64_t role)
{
    if (awaited[role].ask())
        Global::mInterClient->FriendChange(role, friendship);
}

void FriendRequests::relationChanged(const ValueMap& contact)
{
    if (contact.get("title") == Value(friendship))
        awaited.erase(contact.at("ullRoleID").to<int64_t>());
}
