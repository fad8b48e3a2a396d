#pragma once

#include "engine/reflection/registry.h"

#include <unordered_map>

// Scripts know classes and members by the names of old. One table leads from them to where the work
// is done now.
namespace engine {

struct FormerClass {
    std::string_view name, now;
};

struct FormerMember {
    std::string_view name,
        now;  // "LogicLibrary.RunePanelLogic.LogicOnCheck", "RunePanelData.OnCheck"
    std::string_view message = {};  // of a method that took a reply undecoded: what is in it
};

namespace FormerNames {

// All three must stay. The views are names of fields in which logic objects had their view.
void enter(std::span<const FormerClass> classes, std::span<const FormerMember> members,
           std::span<const std::string_view> views);

// The class's name of today, also for one within it; empty where it never had another.
Text classNow(std::string_view name);
const FormerMember* member(std::string_view className, std::string_view name);
bool anyWithin(std::string_view scope);

// The message of a reply that the method gets decoded today, and a script's replacement undecoded.
// Who knows the replies sets it.
inline Text (*messageOf)(const Class& type,
                         const Method& method) = [](const Class&, const Method&) { return Text(); };

const std::unordered_map<std::string_view, const FormerMember*>& members();  // by their old names
// Those who lead to a member of the class.
std::vector<const FormerMember*> membersNowOf(std::string_view className);
bool isView(std::string_view field);
// Whether the class is a logic object and its view in one, and the field of that name had the view.
bool isOtherHalf(std::string_view className, std::string_view field);

}

}
