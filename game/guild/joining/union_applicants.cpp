/*
 * Holds the part of UnionListLogic that serves the page of applicants; bind calls bindApplicants
 * to connect it. When a list arrives, ListApplicants gives the view an order, a blueprint and
 * fillApplicant, and then the people to show. Taps on the buttons go on to the Applicants object,
 * which does the accepting and refusing.
 */
#include "core/global.h"
#include "guild/joining/union_list.h"
#include "protocol/inter_protocol.h"
#include "social/player_card/player_widgets.h"

namespace LogicLibrary {

// These are positions in the list of columns below, so both must keep the same order.
enum ApplicantColumn : size_t { ApplicantLevel, ApplicantJob, ApplicantPower };

// The functions return int64_t whatever the field's own type is, so that the columns share one
// signature. The second list gives the usual order: job, then level, then power.
static const PeopleList::Order applicantOrder = {
    {
        {[](const UnionMemberInfo& person) -> int64_t { return person.totalLevel(); }, false},
        {[](const UnionMemberInfo& person) -> int64_t { return person.mJob; }, true},
        {[](const UnionMemberInfo& person) -> int64_t { return person.mPower; }, false},
    },
    {ApplicantJob, ApplicantLevel, ApplicantPower},
    7};

void UnionListLogic::bindApplicants()
{
    // Taps on a row carry that row, so they use listen; the buttons for the whole page carry
    // nothing and use listenToView.
    listen("UnionList_Pass_Click", &UnionListLogic::Pass_Click);
    listen("UnionList_Refuse_Click", &UnionListLogic::Refuse_Click);
    listenToView("UnionList_OneKeyPass_Click", &UnionListLogic::OneKeyPass_Click);
    listenToView("UnionList_ClearList_Click", &UnionListLogic::ClearList_Click);
    listenToView("UnionList_ReqSet_Click", &UnionListLogic::ReqSet_Click);
    listen(InterMsg::InterProtocol::cResListGuildMember, &UnionListLogic::ListApplicants);
}

// Each new list begins in the usual order, however the player has sorted the last one.
void UnionListLogic::ListApplicants()
{
    // The same reply can also bring the guild's members for another page. While this panel lists
    // guilds it is ignored.
    const Applicants::People people = listsApplicants ? applicants.latest() : nullptr;
    if (!people)
        return;
    // The view needs the order, blueprint and filler before it gets the people.
    Data->arrange(applicantOrder, Data->reqBlueprint, fillApplicant);
    Data->showPeople(people);
}

void UnionListLogic::fillApplicant(const Ref<Node>& row, const UnionMemberInfo& person)
{
    // An empty person stands for a blank row: its contents are hidden, so what the labels get
    // below is not seen.
    row->findBelow("Person")->setActive(!person.isEmpty());
    rowLabel(row, "1_Name")->setText(person.mNickName);
    rowLabel(row, "2_Level")->setText(Global::GetTotalLevelString(person.mLevel, true));
    rowLabel(row, "3_Job")->setText(Global::GetJobString(person.mJob));
    rowLabel(row, "4_Power")->setText(std::to_string(person.mPower));
}

// clang-format off
void UnionListLogic::Pass_Click(const Ref<Node>& row) { applicants.accept(*Data, row); }
void UnionListLogic::Refuse_Click(const Ref<Node>& row) { applicants.refuse(*Data, row); }
void UnionListLogic::OneKeyPass_Click() { applicants.acceptStrongest(*Data); }
void UnionListLogic::ClearList_Click() { applicants.refuseAll(*Data); }
void UnionListLogic::ReqSet_Click() { Applicants::openRules(); }
// clang-format on

}
