#include "sandbox/dungeons/dungeon_samples.h"

#include "dungeons/experience/dungeon_ranking.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/JinJieProto.h"
#include "messages/JingYanFuBen.h"
#include "messages/copy.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "world/map/current_map.h"

using Dungeons = LogicLibrary::ExperiencePanelLogic;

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

void showFloors(const char* panel, int32_t type)
{
    WindowSamples::enterAs(60);
    world::self()->mJob = 100;
    world::self()->mGender = 200;
    Sample::learnItems();
    Sample::openPanel(panel);
    const auto brief = make<copy::S_C_Brief_Info>();
    brief->nCopyTypeID = type;
    brief->nSweepParam = 1;
    brief->nFinishMaxLayer = 5;
    brief->nDailyFinishMaxLayer = 1;
    brief->rank.add(best());
    ModelManager::Get<Dungeons>()->UpdateBriefInfo(brief);
}

}

void DungeonSamples::selfexperiencepanel()
{
    showFloors("selfexperiencepanel", Dungeons::trial);
}

void DungeonSamples::trialpanel()
{
    showFloors("trialpanel", Dungeons::trial);
}

void DungeonSamples::towerpanel()
{
    showFloors("towerpanel", Dungeons::tower);
}

void DungeonSamples::palacepanel()
{
    showFloors("palacepanel", Dungeons::palace);
}

void DungeonSamples::jingyanpanel()
{
    WindowSamples::enterAs(60);
    learnItems();
    openPanel("jingyanpanel");
    const auto info = make<JingYanFuBen::Jyfb>();
    info->windowparam = {23, 0, 1};
    info->mRecode = make<JingYanFuBen::AwardRecode>();
    info->mRecode->recode = {2, 1, 0, 0, 0, 0};
    info->rank.add(best());
    tellReply(29, 1, info);
}

void DungeonSamples::jinjiepanel()
{
    WindowSamples::enterAs(60);
    learnItems();
    openPanel("jinjiepanel");
    const auto panel = make<JinJieProto::Panel_info>();
    panel->mConsume = {20};
    panel->mButton = {Text("再次挑战")};
    panel->strLable = {Text("还可挑战1次")};
    panel->mDouble = {3};
    panel->bNeedDisPrice = {true};
    tellReply(31, 1, panel);
}

void DungeonSamples::rankplayeritem()
{
    WindowSamples::enterAs(60);
    open<RankPlayerItemData>("rankplayeritem")->Init(best(), "层");
}
