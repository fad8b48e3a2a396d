/*
 * Carries out three functions of Game with the world's own data and helpers: the zoom of the
 * interface, a menu text looked up by file name, and the look of a tab's button.
 */
#include "core/ask_game.h"
#include "world/map/display_map.h"
#include "world/map/guild_util.h"
#include "world/scene/display_ground.h"

float Game::interfaceZoom()
{
    return DisplayMap::UICameraSize();
}

const Text* Game::downloadedMenu(const Text& fileName)
{
    return DisplayGround::bqwindowPanelJsonDic.find(fileName);
}

void Game::showSubTab(const Ref<Sprite>& button, bool selected)
{
    if (selected)
        GuildUtil::SelectButtonSprite(button);
    else
        GuildUtil::UnSelectButtonSprite(button);
}
