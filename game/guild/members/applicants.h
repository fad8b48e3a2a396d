#pragma once

#include "guild/members/union_member_info.h"

// What an officer decides about those who ask to join the own guild. Others read that they can't.
namespace Applicants {

using People = LogicLibrary::UnionMemberInfo::People;

void accept(const Ref<LogicLibrary::UnionMemberInfo>& person);  // or nobody, for an empty row
void refuse(const Ref<LogicLibrary::UnionMemberInfo>& person);
void acceptStrongest(const People& people);  // as many as the guild has places for
void refuseAll(const People& people);
void openRules();  // for joining

}
