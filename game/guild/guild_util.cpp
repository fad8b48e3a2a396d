#include "guild/guild_util.h"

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
