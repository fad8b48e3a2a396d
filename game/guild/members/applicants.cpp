#include "guild/members/applicants.h"

#include "core/global.h"
#include "guild/hall/own_guild.h"
#include "net/inter_client.h"
#include "protocol/records/social.h"
#include "settings/functions/open_feature.h"

using LogicLibrary::UnionMemberInfo;

static bool clickedAsOfficer()
{
    Global::OpenCloseSound();
    return OwnGuild::isOfficerElseTold() && Global::mInterClient;
}

static void decide(const Applicants::Person& person, bool isAccepted)
{
    constexpr int32_t applicant = 200;
    Global::mInterClient->ChangeGuildMemberTitle(OwnGuild::name(), person->RollID, isAccepted,
                                                 applicant);
}

static void askAfterAccepting()
{
    OwnGuild::askApplicants();
    OwnGuild::askMembers();
}

Applicants::People Applicants::latest()
{
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    if (!guild || !guild->mEnteringMembers || guild->mEnteringMembers == told)
        return nullptr;
    told = guild->mEnteringMembers;
    deciding.answered();
    return UnionMemberInfo::of(told);
}

void Applicants::accept(const Person& person)
{
    if (!clickedAsOfficer() || !person || !deciding.ask())
        return;
    decide(person, true);
    askAfterAccepting();
}

void Applicants::refuse(const Person& person)
{
    if (!clickedAsOfficer() || !person || !deciding.ask())
        return;
    decide(person, false);
    OwnGuild::askApplicants();
}

void Applicants::acceptStrongest(const People& people)
{
    if (!clickedAsOfficer())
        return;
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    const int32_t places = guild ? guild->Member_Max - guild->mMemberNumber : people.size();
    if (places < 1 || people.empty() || !deciding.ask())
        return;
    const People strongest = people.clone();
    strongest.sort([](const Person& a, const Person& b) { return a->mPower > b->mPower; });
    for (int32_t i = 0; i < std::min(places, strongest.size()); ++i)
        decide(strongest[i], true);
    askAfterAccepting();
}

void Applicants::refuseAll(const People& people)
{
    if (!clickedAsOfficer() || people.empty() || !deciding.ask())
        return;
    for (const Person& person : people)
        decide(person, false);
    OwnGuild::askApplicants();
}

void Applicants::openRules()
{
    if (clickedAsOfficer())
        openFeaturePanel("unionreqsetting");
}
