#pragma once

#include "engine/names.h"

#include <optional>

// A contact is a map with "ullRoleID", "name", "title" (the relation) and "level", and whatever
// else his source knows. A key without a value counts as missing.
namespace Contacts {

inline constexpr int32_t stranger = 0, blacklist = 20, enemy = 50, friends = 100;
inline constexpr int32_t ended = -1;  // asked of the server in the place of a relation

int64_t roleOf(const ValueMap& contact);
std::optional<int32_t> number(const ValueMap& contact, const char* key);
Text iconOf(const ValueMap& contact);      // the sprite of his portrait; empty if that isn't known
int32_t frameOf(const ValueMap& contact);  // around it

// The own character's, by role id. One who is in both has the same record in both.
Map<int64_t, ValueMap> relations();
Map<int64_t, ValueMap> partners();  // of private chats

ValueMap of(int64_t role);           // of both; empty where nobody is
ValueMap named(const Value& name);   // the same
void meet(const ValueMap& contact);  // he is a partner from now on
void markRead(int64_t role);
void showDetails(int64_t role, const Text& name, int32_t relation = stranger);

}
