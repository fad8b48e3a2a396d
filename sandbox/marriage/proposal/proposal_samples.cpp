/*
 * Opens the two proposal panels with made-up content, as a player of level 120. One shows the
 * suitor's empty form, the other a proposal that has been received, without any server having sent
 * it.
 */
#include "sandbox/marriage/proposal/proposal_samples.h"

#include "core/text/date_text.h"
#include "engine/base/clock.h"
#include "main_screen/notify/proposal_time.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "sandbox/samples/windows.h"
#include "social/player_card/marry_propose_param.h"
#include "ui/panels/ui_manager.h"

void ProposalSamples::marryproposepanel()
{
    WindowSamples::enterAs(120);
    UIManager::Open("marryproposepanel", make<LogicLibrary::MarryProposeParam>());
}

void ProposalSamples::marryproposenotifypanel()
{
    constexpr int32_t ring = 2081;
    WindowSamples::enterAs(120);
    learnItems();
    const auto proposal = make<MarrySystem::ProposeInfo>();
    proposal->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
    proposal->PlayerInfo->strRoleName = "叶孤舟";
    proposal->PlayerInfo->nGender = 200;
    proposal->PlayerInfo->nJob = 100;
    proposal->PlayerInfo->nLevel = 120;
    proposal->strLable = "执子之手，与子偕老。你愿意与我共度此生吗？";
    proposal->nRingID = ring;
    proposal->nIntimacy = 520;
    proposal->nCountDown = 60;
    // The time is set before the panel opens. The countdown of 60 above equals
    // ProposalServer::patience.
    ProposalTime::begin(momentText(Clock::local()));
    UIManager::Open("marryproposenotifypanel", ValueMap{{"IsMain", false}, {"Info", proposal}});
}
