/*
 * Tells whether the player is in a guild, and gives sub-tab buttons their chosen or unchosen look.
 */
#include "guild/guild_util.h"

#include "protocol/records/character.h"
#include "world/map/current_map.h"

bool GuildUtil::IsInGuild()
{
    constexpr int32_t applicant = 101;
    const Ref<InterMsg::InterCharacter> self = world::self();
    // A title of 101 still counts as outside, 102 as inside. Before the player's record exists,
    // the answer is false.
    return self && !self->mGuildName.empty() && self->mGuildTitle > applicant;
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
