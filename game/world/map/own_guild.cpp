/*
 * Finds the player's own guild and asks the server about it. The requests go by guild name, so a
 * player without one sends none; record gives null while there is no client.
 */
#include "world/map/own_guild.h"

#include "config/json_db.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "tables/Guild_levelDB.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

namespace OwnGuild {

// Chooses the list that ListGuildMember asks for; Members follows Applicants and so is 101.
enum ListOfPeople : int32_t { Applicants = 100, Members };

Text name()
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    return self ? self->mGuildName : "";
}

Ref<InterMsg::InterGuild> record()
{
    return Global::mInterClient ? Global::mInterClient->mGuildList.get(name()) : nullptr;
}

void ask()
{
    if (!name().empty())
        Global::mInterClient->GetGuildInfo(name(), 0);
    askMembers();
}

void askMembers()
{
    if (!name().empty())
        Global::mInterClient->ListGuildMember(name(), Members);
}

void askApplicants()
{
    if (!name().empty())
        Global::mInterClient->ListGuildMember(name(), Applicants);
}

bool isAwayElseTold()
{
    const bool isAway = world::mapId() != "ghcj";
    // On this map the answer is false and the player also sees an alert, so call it only in
    // response to an action.
    if (!isAway)
        Global::Alert("P_U_H_P_9", true);
    return isAway;
}

Growth growth(int32_t level, int32_t construction)
{
    // The row of the next level holds the cost. Without such a row the level is the highest, and
    // the share is full.
    const Ref<Guild_levelDB> next = JsonDB::Guild_levelDBDict.get(level + 1);
    if (!next)
        return {Global::GetTip("P_U_H_P_8"), 1};
    const int32_t needed = next->_upgrade_construction;
    return {fmt::format("{}/{}", construction, needed),
            needed > 0 ? float(construction) / float(needed) : 1};
}

}
