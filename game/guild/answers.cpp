/*
 * Draws a sub-tab's button as selected or unselected by way of GuildUtil.
 */
#include "core/ask_game.h"
#include "world/map/guild_util.h"

void Game::showSubTab(const Ref<Sprite>& button, bool selected)
{
    if (selected)
        GuildUtil::SelectButtonSprite(button);
    else
        GuildUtil::UnSelectButtonSprite(button);
}
