/*
 * Fills a page with the players who want to join the own guild and passes the taps on its buttons
 * to the Applicants object it owns. Opening the page asks for the guild's record and then for the
 * applicants. The reply comes as an event, on which showApplicants takes the list from Applicants
 * and has the base class sort and draw it. The page closes when the player leaves the guild, the
 * map or the session.
 */
#include "guild/joining/union_req_list.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/player_widgets.h"
#include "ui/panels/ui_manager.h"
#include "world/map/own_guild.h"

using InterMsg::InterProtocol;
using LogicLibrary::UnionMemberInfo;

enum ReqColumn : size_t { ReqJob, ReqPower };  // in the order of their arrows

// Goes by job number from the lowest up, with the strongest first within a job: jobs 2, 1, 1 with
// powers 900, 300, 500 come out as 500, 300, 900. At least five rows are drawn.
static const PeopleList::Order reqOrder = {
    {
        {[](const UnionMemberInfo& person) -> int64_t { return person.mJob; }, true},
        {[](const UnionMemberInfo& person) -> int64_t { return person.mPower; }, false},
    },
    {ReqJob, ReqPower},
    5};

void UnionReqListData::onCreate()
{
    using Self = UnionReqListData;
    listen(InterProtocol::cResListGuildMember, &Self::showApplicants);
    listen(InterProtocol::cNotGuildStateChange, &Self::GuildStateChange);
    for (const int32_t end : {LocalMsgType::BACKLOGIN, LocalMsgType::BACKSELECTCHAR,
                              InterProtocol::cNotifySessionClosed, InterProtocol::cNotifyMapLeave})
        listen(end, &Self::ClosePanel);
    listen(InterProtocol::cResConnetSta, &Self::CloseWithConnection);
    showSmallFrame("m_8", mBG, {this, &Self::Close}, 840, 620, true);
}

void UnionReqListData::Init(const Value&)
{
    // The record tells how many places are left, which acceptStrongest needs.
    OwnGuild::ask();
    applicants.ask();
}

// Each new list begins in the usual order, however the player has sorted the last one.
void UnionReqListData::showApplicants()
{
    // None also stands for a list that was handled before, so the page and the player's sorting
    // stay as they are.
    const People people = applicants.latest();
    if (!people)
        return;
    arrange(reqOrder, reqBlueprint, SetMemberLabel);
    showPeople(people);
    none_go->setActive(people.empty());
}

void UnionReqListData::SetMemberLabel(const Ref<Node>& row, const UnionMemberInfo& person)
{
    row->findBelow("Title")->setActive(!person.isEmpty());
    if (person.isEmpty())
        return;
    showPortrait(rowSprite(row, "0_Photo"), rowSprite(row, "Pic"),
                 {person.mHeadIconID, person.mFrameID, person.mGender, person.mJob});
    rowLabel(row, "1_Name")->setText(person.mNickName);
    rowLabel(row, "2_Level")->setText(Global::GetTotalLevelString(person.mLevel, true));
    rowLabel(row, "3_Job")->setText(Global::GetJobString(person.mJob));
    rowLabel(row, "4_Power")->setText(std::to_string(person.mPower));
}

void UnionReqListData::Pass_Click(const Ref<Node>& button)
{
    applicants.accept(*this, rowOf(button));
}

void UnionReqListData::Refuse_Click(const Ref<Node>& button)
{
    applicants.refuse(*this, rowOf(button));
}

void UnionReqListData::OneKeyPass_Click()
{
    applicants.acceptStrongest(*this);
}

void UnionReqListData::ClearList_Click()
{
    applicants.refuseAll(*this);
}

void UnionReqListData::ReqSet_Click()
{
    Applicants::openRules();
}

void UnionReqListData::GuildStateChange(int32_t state)
{
    constexpr int32_t left = 0;
    if (state == left)
        Close();
}

void UnionReqListData::ClosePanel()
{
    SystemOpenUtil::ClosePanel(0);
}

void UnionReqListData::CloseWithConnection(int32_t reason)
{
    // A reason of zero leaves the page open.
    if (reason != 0)
        Close();
}

void UnionReqListData::Close()
{
    UIManager::Close("unionreqlistpanel");
}
