#pragma once

#include "engine/reflection/registry.h"

// Scripts know classes and members by the names of old. One table leads from them to where the work
// is done now.
namespace engine {

struct FormerClass {
    std::string_view name, now;
    std::string_view view = "mData";  // the field that held the object which is both today
};

struct FormerMember {
    std::string_view name,
        now;  // "LogicLibrary.RunePanelLogic.LogicOnCheck", "RunePanelData.OnCheck"
    std::string_view message = {};  // of a method that took a reply undecoded: what is in it
};

namespace FormerNames {

// Both tables must stay.
void enter(std::span<const FormerClass> classes, std::span<const FormerMember> members);

// The class's name of today, also for one within it; empty where it never had another.
Text classNow(std::string_view name);
const FormerMember* member(std::string_view className, std::string_view name);
bool anyWithin(std::string_view scope);

// The message of a reply that the method gets decoded today, and a script's replacement undecoded.
// Who knows the replies sets it.
inline Text (*messageOf)(const Class& type,
                         const Method& method) = [](const Class&, const Method&) { return Text(); };

// Those who lead to a member of the class.
std::vector<const FormerMember*> membersNowOf(std::string_view className);
// Whether the field of that name was where one half of the class had the other.
bool isOtherHalf(std::string_view className, std::string_view field);

}

}
