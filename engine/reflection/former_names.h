#pragma once

#include "engine/reflection/registry.h"

#include <unordered_map>

// Operators' scripts still use the former names of classes and members. A table leads from these
// names to those of today.
namespace engine {

struct FormerClass {
    std::string_view name, now;
};

struct FormerMember {
    std::string_view name,
        now;  // such as "LogicLibrary.RunePanelLogic.LogicOnCheck", "RunePanelData.OnCheck"
    // The message in the reply, if scripts expect that the method gets the reply undecoded.
    std::string_view message = {};
};

namespace FormerNames {

// Enters the tables, which must stay in memory. `views` are the fields in which logic objects had
// their view.
void enter(std::span<const FormerClass> classes, std::span<const FormerMember> members,
           std::span<const std::string_view> views);

// Returns today's name of a class, also of one within a renamed class, or an empty text if the name
// is still the same.
Text classNow(std::string_view name);
const FormerMember* member(std::string_view className, std::string_view name);
bool anyWithin(std::string_view scope);

// Some methods get a server's reply decoded today, while a script that replaces them still expects
// it undecoded. For such a method this returns the name of the message in the reply, otherwise an
// empty text. The code that knows the replies puts its function here.
inline Text (*messageOf)(const Class& type,
                         const Method& method) = [](const Class&, const Method&) { return Text(); };

const std::unordered_map<std::string_view, const FormerMember*>& members();  // by their old names
// Returns the former members whose work a member of this class does today.
std::vector<const FormerMember*> membersNowOf(std::string_view className);
bool isView(std::string_view field);
// Returns whether the class is a logic object and its view in one, and the field once held that
// view. The field then gives the object itself.
bool isOtherHalf(std::string_view className, std::string_view field);

}

}
