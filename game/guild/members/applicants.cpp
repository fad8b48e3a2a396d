/*
 * Turns an officer's taps into requests to the server and keeps decided players off the page until
 * a fresh enough list has come. Each decision stores the number of the newest list that may
 * predate it, and latest numbers the lists as they arrive, so that undecided can compare the two.
 */
#include "guild/members/applicants.h"

#include "core/global.h"
#include "guild/members/officer.h"
#include "guild/members/union_member_info.h"
#include "net/inter_client.h"
#include "protocol/records/social.h"
#include "settings/functions/open_feature.h"
#include "world/map/own_guild.h"

static bool clickedAsOfficer()
{
    Global::OpenCloseSound();
    // decide uses the client unchecked and relies on this test.
    return isOfficerElseTold() && Global::mInterClient;
}

void Applicants::ask()
{
    ++asked;
    OwnGuild::askApplicants();
}

Applicants::People Applicants::latest()
{
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    // A list equal to the last one isn't counted again, because came must grow by one for each
    // list.
    if (!guild || !guild->mEnteringMembers || guild->mEnteringMembers == told)
        return nullptr;
    told = guild->mEnteringMembers;
    ++came;
    return undecided(LogicLibrary::UnionMemberInfo::of(told));
}

Applicants::People Applicants::undecided(const People& people) const
{
    // Copied, because removeIf would otherwise shorten the page's own list.
    const People waiting = people.clone();
    waiting.removeIf([this](const PeopleList::Person& person) {
        const auto tooOld = decided.find(person->RollID);
        return tooOld != decided.end() && came <= tooOld->second;
    });
    return waiting;
}

void Applicants::accept(PeopleList& page, const Ref<Node>& row)
{
    if (clickedAsOfficer())
        decide(page, {page.personOn(row)}, true);
}

void Applicants::refuse(PeopleList& page, const Ref<Node>& row)
{
    if (clickedAsOfficer())
        decide(page, {page.personOn(row)}, false);
}

void Applicants::acceptStrongest(PeopleList& page)
{
    if (!clickedAsOfficer())
        return;
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    const People strongest = page.memberInfos.clone();
    // With 50 places, 48 members and 5 applicants, the two strongest are accepted. A full guild
    // gives 0, and without a record all are accepted.
    const int32_t places = guild ? guild->Member_Max - guild->mMemberNumber : strongest.size();
    strongest.sort([](const auto& a, const auto& b) { return a->mPower > b->mPower; });
    strongest.resize(std::clamp(places, 0, strongest.size()));
    decide(page, strongest, true);
}

void Applicants::refuseAll(PeopleList& page)
{
    if (clickedAsOfficer())
        decide(page, page.memberInfos, false);
}

void Applicants::decide(PeopleList& page, const People& people, bool isAccepted)
{
    constexpr int32_t applicant = 200;
    if (people.empty() || !people[0])  // nobody, or the player has tapped an empty row
        return;
    for (const PeopleList::Person& person : people) {
        Global::mInterClient->ChangeGuildMemberTitle(OwnGuild::name(), person->RollID, isAccepted,
                                                     applicant);
        // If two lists were asked for and one has come, 2 is stored: the second list still hides
        // him, and the third, asked for below, may show him again.
        decided[person->RollID] = std::max(asked, came);  // some lists come without being asked for
    }
    page.showPeople(undecided(page.memberInfos));
    if (isAccepted)
        OwnGuild::ask();  // there are fewer places now
    ask();                // asked last, since the guild's new record drops its lists
}

void Applicants::openRules()
{
    if (clickedAsOfficer())
        openFeaturePanel("unionreqsetting");
}
