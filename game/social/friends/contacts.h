#pragma once

#include "engine/names.h"

#include <optional>

// A contact is a map with "ullRoleID", "name", "title" (the relation) and "level", and whatever
// else the contact's source knows. A key without a value counts as missing.
namespace Contacts {

inline constexpr int32_t stranger = 0, blacklist = 20, enemy = 50, friends = 100;
// Sent to the server in the place of a relation, to end the one that exists.
inline constexpr int32_t ended = -1;

int64_t roleOf(const ValueMap& contact);
std::optional<int32_t> number(const ValueMap& contact, const char* key);
Text iconOf(const ValueMap& contact);      // the contact's portrait; empty if it isn't known
int32_t frameOf(const ValueMap& contact);  // the frame around the portrait

// The player's relations and the partners of his private chats, by role id. Somebody may be in
// both, and then the relation's record tells more.
Map<int64_t, ValueMap> relations();
Map<int64_t, ValueMap> partners();

ValueMap of(int64_t role);           // from either list; empty if nobody has this id
ValueMap named(const Value& name);   // the same, by name
void meet(const ValueMap& contact);  // makes somebody a partner of private chats
void markRead(int64_t role);
void showDetails(int64_t role, const Text& name, int32_t relation = stranger);

}
