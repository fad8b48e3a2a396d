#pragma once

#include "core/time/answer_slot.h"
#include "guild/members/union_member_info.h"

// What an officer decides about those who ask to join the own guild. Others read that they can't.
// The request that refuses an applicant expels a member. So each decision waits for the list after
// the last one: until it has come, somebody who has just been accepted is still on it.
class Applicants {
public:
    using Person = Ref<LogicLibrary::UnionMemberInfo>;
    using People = List<Person>;

    People latest();  // as the last reply told them; none where it brought the members

    void accept(const Person& person);
    void refuse(const Person& person);
    void acceptStrongest(const People& people);  // as many as there are places
    void refuseAll(const People& people);
    static void openRules();  // for joining

private:
    AnswerSlot deciding;
    Map<Text, ValueMap> told = nullptr;
};
