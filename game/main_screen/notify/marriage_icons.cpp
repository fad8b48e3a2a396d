/*
 * Queues marriage proposals until each is answered, lapses or is ended by the server, and drives
 * the icons for proposals, weddings and mounts. takeProposal puts a proposal at the front of the
 * list, and a single countdown serves whichever one ends first. An answer, a lapse and the
 * server's word all lead to endProposal, which sets the countdown, the stored arrival time and the
 * icon anew. Each answer or lapse also leaves an entry in confirmations, so that the server's next
 * word is not taken for the end of another proposal.
 */
#include "core/global.h"
#include "core/text/date_text.h"
#include "engine/base/clock.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "main_screen/notify/proposal_time.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "settings/functions/open_feature.h"
#include "ui/panels/ui_manager.h"

#include <cmath>

struct MainPanelIconNotify::Proposal : Object {
    Ref<MarrySystem::ProposeInfo> info;
    bool isOwn = false;
    // Local time as text, which ProposalTime stores for the panel; end is measured on
    // Clock::realTime instead.
    Text came;
    double end = 0;  // when it ends without an answer; 0 for never
};

// Each proposal waits for an answer of its own. One that the server tells again begins anew.
void MainPanelIconNotify::takeProposal(const Ref<MarrySystem::ProposeInfo>& info, bool isOwn)
{
    // The player has at most one proposal of his own in the list, so a new one replaces it. Those
    // of others are told apart by role ID.
    proposals.removeIf([&](const Ref<Proposal>& known) {
        return known->isOwn == isOwn &&
               (isOwn || known->info->PlayerInfo->strRoleID == info->PlayerInfo->strRoleID);
    });
    const auto proposal = make<Proposal>();
    proposal->info = info;
    proposal->isOwn = isOwn;
    proposal->came = momentText(Clock::local());
    // Without a positive countdown end stays 0, and awaitNextLapse passes the proposal over.
    if (info->nCountDown > 0)
        proposal->end = Clock::realTime() + info->nCountDown;
    proposals.insert(0, proposal);
    // While a proposal is opened, the stored time must stay that one's, since its panel counts
    // from it.
    if (!openedProposal)
        ProposalTime::begin(proposal->came);
    awaitNextLapse();
    UpdateMarryProposeNotifyIconStatus(true);
}

void MainPanelIconNotify::awaitNextLapse()
{
    Ref<Proposal> next;
    for (const Ref<Proposal>& proposal : proposals)
        if (proposal->end > 0 && (!next || proposal->end < next->end))
            next = proposal;
    // The countdown may belong to a proposal that is gone or no longer the soonest, so it is
    // stopped even if none follows.
    proposeCo.stop();
    // Rounded to whole seconds and never negative: 29.6 seconds left start a countdown of 30, and
    // an end already past gives 0.
    if (next)
        proposeCo.start(int32_t(std::lround(std::max(next->end - Clock::realTime(), 0.))),
                        Callback<int32_t>(), [this, next] { letLapse(next); });
}

void MainPanelIconNotify::letLapse(const Ref<Proposal>& proposal)
{
    if (proposal->isOwn)
        Global::SendLuaMsg("marrySystem", 116, nullptr);
    else {
        const auto refusal = make<MarrySystem::C_S_ProposeResult>();
        refusal->strTargetRoleID = proposal->info->PlayerInfo->strRoleID;
        refusal->nResult = 0;
        Global::SendLuaMsg("marrySystem", 104, refusal);
    }
    // A lapse is an answer too, so the server's word on it must be expected before the proposal
    // goes.
    awaitConfirmation();
    endProposal(proposal);
}

void MainPanelIconNotify::awaitConfirmation()
{
    constexpr double patience = 10;
    confirmations.add(Clock::realTime() + patience);
}

// The player has answered the proposal that he had opened.
void MainPanelIconNotify::onProposalAnswered(bool isOpen)
{
    // An opened panel, or an answer when nothing waits, changes only the icon.
    if (isOpen || proposals.empty())
        return UpdateMarryProposeNotifyIconStatus(isOpen);
    awaitConfirmation();
    // Emptying openedProposal first keeps endProposal from closing the panel here. If none was
    // opened, the front one counts as answered.
    const Ref<Proposal> opened = std::exchange(openedProposal, nullptr);
    endProposal(opened ? opened : proposals.front());
}

// The server doesn't say which proposal is over. First it confirms what the player has answered
// himself. If several others wait, each stays until its time is up.
void MainPanelIconNotify::onProposalOver()
{
    // Entries are added in order of time, so the first is the oldest. An answer at second 100 is
    // good until 110: word at 105 uses it up, while word at 112 ends the proposal if just one
    // waits.
    confirmations.removeIf([](double end) { return end < Clock::realTime(); });
    if (!confirmations.empty())
        confirmations.removeAt(0);
    else if (proposals.size() == 1)
        endProposal(proposals.front());
}

// The parameter is a copy because callers pass proposals.front(), a reference into the list that
// the removal would spoil.
void MainPanelIconNotify::endProposal(Ref<Proposal> proposal)
{
    proposals.remove(proposal);
    if (proposals.empty())
        ProposalTime::end();
    // This happens when the opened proposal lapses or the server ends it: its panel has nothing
    // left to answer.
    if (proposal == openedProposal) {
        openedProposal = nullptr;
        if (UIManager::IsPanelDisplay("marryproposenotifypanel"))
            UIManager::Close("marryproposenotifypanel");
    }
    awaitNextLapse();
    UpdateMarryProposeNotifyIconStatus(!proposals.empty());
}

void MainPanelIconNotify::UpdateMarryProposeNotifyIconStatus(bool shown)
{
    show(mMarryProposeNotify, shown);
}

void MainPanelIconNotify::OpenMarryProposeNotifyClick()
{
    // The list turns with each tap: A, B, C becomes B, C, A with A opened. If nothing waits, the
    // panel gets the proposal that was opened last.
    if (!proposals.empty()) {
        openedProposal = proposals.front();
        proposals.removeAt(0);
        proposals.add(openedProposal);  // the next tap shows another one
        recProposeDic = {{"IsMain", openedProposal->isOwn}, {"Info", openedProposal->info}};
        ProposalTime::begin(openedProposal->came);
    }
    openFeaturePanel("marryproposenotifypanel", recProposeDic);
}

void MainPanelIconNotify::takeWedding(int32_t duration)
{
    // A duration of 0 means that there is no wedding to show.
    show(mMarryWeddingNotify, duration != 0);
    if (duration != 0)
        WaitForCloseMarryWeddingNotifyIcon(duration);
}

void MainPanelIconNotify::WaitForCloseMarryWeddingNotifyIcon(int32_t duration)
{
    hideAfter(marryWeddingNotifyTasklet, mMarryWeddingNotify, duration);
}

void MainPanelIconNotify::OpenMarryWeddingNotifyClick()
{
    openFeaturePanel("marryweddingnotifypanel");
}

void MainPanelIconNotify::ShowSingleBtnIcon(int32_t flag)
{
    show(mSingleBtn, flag == 1);
}

void MainPanelIconNotify::OnClickSingleBtn()
{
    openFeaturePanel("singlepopuppanel");
}

void MainPanelIconNotify::DoubleMountButton(bool isShow)
{
    show(mCancelDoubleMountBtn, isShow);
}

void MainPanelIconNotify::CancelDoubleMount()
{
    Global::CancelDoubleMountBox(0);
}

void MainPanelIconNotify::OpenMarryProposeNotifyClick_mine(const Ref<Node>&) {}
void MainPanelIconNotify::SET_PLAYER_PROPOSE_INFO_MINE(const Value&) {}
