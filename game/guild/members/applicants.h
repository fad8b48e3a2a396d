#pragma once

#include "guild/members/people_list.h"

#include <map>

// Lets an officer decide about the players who ask to join the own guild. Other members are told
// that they can't.
//
// The request that refuses an applicant would expel him if he is a member by now. So a player who
// has been decided on leaves the page at once, and comes back only with a list that was asked for
// afterwards.
class Applicants {
public:
    using People = PeopleList::People;

    void ask();
    People latest();  // the applicants of the last reply; none if it brought the members

    void accept(PeopleList& page, const Ref<Node>& row);
    void refuse(PeopleList& page, const Ref<Node>& row);
    void acceptStrongest(PeopleList& page);  // accepts as many as there are places
    void refuseAll(PeopleList& page);
    static void openRules();  // opens the rules for joining

private:
    void decide(PeopleList& page, const People& people, bool isAccepted);
    People undecided(const People& people) const;

    // How many lists were asked for, and how many have come. They come in the order of the
    // requests.
    int32_t asked = 0, came = 0;
    std::map<int64_t, int32_t> decided;  // by role id, the last list that is too old to show him
    Map<Text, ValueMap> told = nullptr;
};
