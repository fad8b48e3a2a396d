/*
 * Looks the player's team up in the network client's member list on each call and keeps no copy
 * between calls, so nothing here goes stale when the team changes.
 */
#include "social/team/own_team.h"

#include "core/global.h"
#include "engine/platform/device.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"

namespace OwnTeam {

static int64_t ownRoleId()
{
    // Without a client or a main character the id is 0.
    const Ref<InterClient> client = Global::mInterClient;
    return client && client->mMainCharacter ? client->mMainCharacter->roleID : 0;
}

List<Member> members()
{
    return Global::mInterClient ? Global::mInterClient->mGroupMemberList : List<Member>();
}

Member at(int32_t place)
{
    const List<Member> all = members();
    if (place < 0 || place >= all.size())
        return nullptr;
    // Thanks to the copy, a caller can change its record, as the bar's row does with a new name,
    // without touching the shared list.
    return InterMsg::InterGroupMember::CopyTeamMember(all[place]);
}

int32_t placeOf(int64_t roleId)
{
    const List<Member> all = members();
    for (int32_t place = 0; place < all.size(); ++place)
        if (all[place]->rollid == roleId)
            return place;
    return -1;
}

Member self()
{
    // If the player isn't in the list, placeOf() gives -1, which at() turns into null.
    return at(placeOf(ownRoleId()));
}

bool isSelf(const Member& member)
{
    return member->rollid == ownRoleId();
}

QuestionNow questionAboutIt(const Text& words)
{
    // Reads the team when it is run, not when it is made; the group id tells one team from
    // another.
    return [=]() -> std::optional<Question> {
        if (members().empty())
            return {};
        return Question{words, {Global::mInterClient->mMainCharacter->mGroupID}};
    };
}

bool joinsUnasked()
{
    return Settings::getInt(Global::GetTeamSetKey()) == 1;
}

void setJoinsUnasked(bool joins)
{
    Settings::set(Global::GetTeamSetKey(), int32_t(joins));
}

}
