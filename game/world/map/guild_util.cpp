/*
 * Tells how the player stands with a guild, from the player's own record and the client's list of
 * applications, and restyles sub-tab buttons.
 */
#include "world/map/guild_util.h"

#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

bool GuildUtil::IsInGuild()
{
    constexpr int32_t member = 201, leader = 204;
    const Ref<InterMsg::InterCharacter> self = world::self();
    // Both tests are needed: an applicant's title, 101, fails the range even if a guild name is
    // set, and without a record the answer is false.
    return self && !self->mGuildName.empty() && isWithin(self->mGuildTitle, member, leader);
}

bool GuildUtil::IsInReqGuild()
{
    constexpr int32_t applicant = 101;
    const Ref<InterMsg::InterCharacter> self = world::self();
    return self && self->mGuildTitle == applicant;
}

bool GuildUtil::IsApplyingGuild(const Text& guildName)
{
    return Global::mInterClient && Global::mInterClient->applyGuildNameList.contains(guildName);
}

void GuildUtil::SelectButtonSprite(const Ref<Sprite>& sprite)
{
    sprite->setSpriteName("shangan_hong");
    sprite->setHeight(94);
}

void GuildUtil::UnSelectButtonSprite(const Ref<Sprite>& sprite)
{
    sprite->setSpriteName("shangan_hei");
    sprite->setHeight(46);
}
