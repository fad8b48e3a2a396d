#include "sandbox/dungeons/team/team_page_samples.h"

#include "dungeons/experience/experience_panel_logic.h"
#include "messages/Bosswindow.h"
#include "messages/Zdfb.h"
#include "messages/copy.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

using Dungeons = LogicLibrary::ExperiencePanelLogic;

namespace {

void openTeamPage(const char* panel)
{
    WindowSamples::enterAs(60);
    Sample::learnItems();
    Sample::openPanel(panel);
}

void showTeamDungeons(const char* panel)
{
    openTeamPage(panel);
    const auto news = make<Zdfb::Teamfuben>();
    news->windowparam = {60, 3};
    news->mFree = {2, 1, 0};
    news->bPass = {true, false, false};
    Sample::tellReply(28, 1, news);
}

void showBrief(const char* panel, int32_t type)
{
    openTeamPage(panel);
    const auto brief = make<copy::S_C_Brief_Info>();
    brief->nCopyTypeID = type;
    brief->nRemainEnterCount = 2;
    brief->nRemainAssistCount = 0;
    brief->nMateState = copy::MateState::enOnline;
    brief->bBuyGainScale = true;
    ModelManager::Get<Dungeons>()->UpdateBriefInfo(brief);
}

}

void TeamPageSamples::teamexperiencepanel()
{
    showTeamDungeons("teamexperiencepanel");
}

void TeamPageSamples::zuduipanel()
{
    showTeamDungeons("zuduipanel");
}

void TeamPageSamples::jixianbosspanel()
{
    openTeamPage("jixianbosspanel");
    const auto news = make<Bosswindow::JiXian>();
    news->nRemainEnterNum = 4;
    news->nRemainAssistNum = 1;
    news->name = make<Bosswindow::Killer>();
    news->nBossId = make<Bosswindow::BossIndex>();
    news->nBossId->bossId = {4001, 4002, 4003};
    news->nBossId->bPass = {true, false, false};
    tellReply(14, 4, news);
}

void TeamPageSamples::immortalpanel()
{
    showBrief("immortalpanel", Dungeons::immortal);
}

void TeamPageSamples::marrypanel()
{
    showBrief("marrypanel", Dungeons::couple);
}

void TeamPageSamples::spritetower()
{
    WindowSamples::enterAs(60);
    UIManager::Open("spritetower", ValueMap{{"srcid", uint32_t(1)},
                                            {"msg", "ry_0_25_继续向上，更高处有更好的宝物?"}});
}
