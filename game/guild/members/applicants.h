#pragma once

#include "core/time/answer_slot.h"
#include "guild/members/union_member_info.h"

// What an officer decides about those who ask to join the own guild. Others read that they can't.
namespace Applicants {

using People = LogicLibrary::UnionMemberInfo::People;

// The request that refuses an applicant expels a member. So a list lends its slot, and calls it
// answered when it has been told anew: until then it may show somebody who has just been accepted.
void accept(const Ref<LogicLibrary::UnionMemberInfo>& person, AnswerSlot& deciding);
void refuse(const Ref<LogicLibrary::UnionMemberInfo>& person, AnswerSlot& deciding);
void acceptStrongest(const People& people, AnswerSlot& deciding);  // as many as there are places
void refuseAll(const People& people, AnswerSlot& deciding);
void openRules();  // for joining

}
