#pragma once

#include "guild/members/people_list.h"

#include <map>

// What an officer decides about those who ask to join the own guild. Others read that they can't.
// The request that refuses an applicant expels a member. So who has been decided on leaves the page
// at once, and comes back only with a list that was asked for afterwards.
class Applicants {
public:
    using People = PeopleList::People;

    void ask();
    People latest();  // as the last reply told them; none where it brought the members

    void accept(PeopleList& page, const Ref<Node>& row);
    void refuse(PeopleList& page, const Ref<Node>& row);
    void acceptStrongest(PeopleList& page);  // as many as there are places
    void refuseAll(PeopleList& page);
    static void openRules();  // for joining

private:
    void decide(PeopleList& page, const People& people, bool isAccepted);
    People undecided(const People& people) const;

    int32_t asked = 0, came = 0;         // lists, which come in the order of their requests
    std::map<int64_t, int32_t> decided;  // role ids, and the lists that are too old for them
    Map<Text, ValueMap> told = nullptr;
};
