/*
 * Keeps the tables of renamed classes and members and looks names up in them. `enter` fills three
 * tables shared by the whole program, and the other functions only read them. The keys are views
 * into the names entered, and the values point at the entries themselves. A name entered twice
 * keeps its first meaning.
 */
#include "engine/reflection/former_names.h"

#include <algorithm>
#include <unordered_set>

namespace engine {
namespace {

struct Tables {
    std::unordered_map<std::string_view, const FormerClass*> classes;
    std::unordered_map<std::string_view, const FormerMember*> members;
    std::unordered_set<std::string_view> views;
};

Tables& tables()
{
    static Tables tables;
    return tables;
}

std::string_view scopeOf(std::string_view name)
{
    const size_t dot = name.rfind('.');
    return dot == std::string_view::npos ? std::string_view() : name.substr(0, dot);
}

}

void FormerNames::enter(std::span<const FormerClass> classes, std::span<const FormerMember> members,
                        std::span<const std::string_view> views)
{
    for (const FormerClass& one : classes)
        tables().classes.emplace(one.name, &one);
    for (const FormerMember& one : members)
        tables().members.emplace(one.name, &one);
    tables().views.insert(views.begin(), views.end());
}

Text FormerNames::classNow(std::string_view name)
{
    if (const auto found = tables().classes.find(name); found != tables().classes.end())
        return Text(found->second->now);
    // An unlisted name is looked up by its enclosing scope, one level at a time. If "A.B" is now
    // "X", then "A.B.C" gives "X.C", for the rest is taken with its dot.
    const std::string_view scope = scopeOf(name);
    const Text now = scope.empty() ? Text() : classNow(scope);
    return now.empty() ? now : now + Text(name.substr(scope.size()));
}

const FormerMember* FormerNames::member(std::string_view className, std::string_view name)
{
    const auto found = tables().members.find(Text(className) + "." + Text(name));
    return found == tables().members.end() ? nullptr : found->second;
}

bool FormerNames::anyWithin(std::string_view scope)
{
    const auto isWithin = [&](const auto& entry) {
        // The dot must follow directly: "Shop.Item" is within "Shop", but "Shopping" and "Shop"
        // itself are not.
        return entry.first.starts_with(scope) && entry.first.substr(scope.size()).starts_with('.');
    };
    return std::ranges::any_of(tables().classes, isWithin) ||
           std::ranges::any_of(tables().members, isWithin);
}

const std::unordered_map<std::string_view, const FormerMember*>& FormerNames::members()
{
    return tables().members;
}

std::vector<const FormerMember*> FormerNames::membersNowOf(std::string_view className)
{
    std::vector<const FormerMember*> found;
    // The table is keyed by old names, so this goes through all of it. The order of the result is
    // not fixed.
    for (const auto& [name, one] : tables().members)
        if (scopeOf(one->now) == className)
            found.push_back(one);
    return found;
}

bool FormerNames::isView(std::string_view field)
{
    return tables().views.contains(field);
}

bool FormerNames::isOtherHalf(std::string_view className, std::string_view field)
{
    return isView(field) && std::ranges::any_of(tables().classes, [&](const auto& entry) {
               return entry.second->now == className;
           });
}

}
