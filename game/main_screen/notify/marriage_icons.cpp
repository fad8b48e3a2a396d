#include "core/global.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "marriage/proposal/proposal_time.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "settings/functions/open_feature.h"

namespace {

void letProposalLapse(bool isOwn, const Text& suitor)
{
    ProposalTime::end();
    if (isOwn)
        return Global::SendLuaMsg("marrySystem", 116, nullptr);
    const auto refusal = make<MarrySystem::C_S_ProposeResult>();
    refusal->strTargetRoleID = suitor;
    refusal->nResult = 0;
    Global::SendLuaMsg("marrySystem", 104, refusal);
}

}

void MainPanelIconNotify::takeProposal(const Ref<MarrySystem::ProposeInfo>& proposal, bool isOwn)
{
    const Text suitor = isOwn ? Text() : Text(proposal->PlayerInfo->strRoleID);
    proposalSeconds = proposal->nCountDown;
    recProposeDic = {{"IsMain", isOwn}, {"Info", proposal}};
    ProposalTime::begin();
    RefuseCountDown(isOwn, suitor);
    UpdateMarryProposeNotifyIconStatus(true);
}

void MainPanelIconNotify::RefuseCountDown(bool isMain, const Text& roleId)
{
    CountdownSlot& timer = isMain ? ownProposeCo : proposeCo;
    timer.stop();
    if (proposalSeconds >= 1)
        timer.start(proposalSeconds, Callback<int32_t>(),
                    [=] { letProposalLapse(isMain, roleId); });
}

// It has its answer, which no refusal may follow.
void MainPanelIconNotify::onProposalAnswered(bool isOpen)
{
    if (!isOpen)
        (recProposeDic.get("IsMain") == Value(true) ? ownProposeCo : proposeCo).stop();
    UpdateMarryProposeNotifyIconStatus(isOpen);
}

void MainPanelIconNotify::UpdateMarryProposeNotifyIconStatus(bool shown)
{
    show(mMarryProposeNotify, shown);
}

void MainPanelIconNotify::OpenMarryProposeNotifyClick()
{
    openFeaturePanel("marryproposenotifypanel", recProposeDic);
}

void MainPanelIconNotify::takeWedding(int32_t duration)
{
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
