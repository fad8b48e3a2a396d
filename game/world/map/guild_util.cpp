#include "world/map/guild_util.h"

#include "core/global.h"
#include "guild/hall/union_system_logic.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

using LogicLibrary::UnionSystemLogic;

bool GuildUtil::IsInGuild()
{
    const Ref<InterMsg::InterCharacter> self = world::self();
    return self && !self->mGuildName.empty() &&
           isWithin(self->mGuildTitle, UnionSystemLogic::Member, UnionSystemLogic::Leader);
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
