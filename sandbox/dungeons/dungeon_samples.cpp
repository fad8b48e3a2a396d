/*
 * Shows a single row of a dungeon ranking, filled with an invented player. The role enters first,
 * and then the row opens with 层 as its unit.
 */
#include "sandbox/dungeons/dungeon_samples.h"

#include "dungeons/experience/dungeon_ranking.h"
#include "messages/copy.h"
#include "sandbox/samples/windows.h"

namespace {

Ref<copy::RankRoleInfo> best()
{
    const auto player = make<copy::RankRoleInfo>();
    player->sRoleName = Text("叶孤舟");
    player->nSex = 200;
    player->nCareer = 100;
    player->nLayer = 12;
    return player;
}

}

void DungeonSamples::rankplayeritem()
{
    WindowSamples::enterAs(60);
    open<RankPlayerItemData>("rankplayeritem")->Init(best(), "层");
}
