/*
 * Checks that names used by scripts still lead to something in the client's registry. A name is
 * tried as a class, then as a former member name, then as a present member of the class before its
 * last dot. One test reads the names from a list, the other goes through the table of former
 * names.
 */
#include "engine/names.h"
#include "engine/reflection/former_names.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

bool hasMember(const Class& type, const Text& name)
{
    return Registry::field(type, name) || !Registry::methods(type, name).empty() ||
           std::ranges::any_of(type.constants, [&](const auto& one) { return one.name == name; });
}

bool isThere(const Text& name)
{
    if (Registry::find(name))
        return true;
    const Text className = name.substr(0, name.rfind('.'));
    const Text member = name.substr(className.size() + 1);
    // A former name counts only if its present name exists, so the search starts again with that
    // one.
    if (const auto* former = engine::FormerNames::member(className, member))
        return isThere(Text(former->now));
    const Class* type = Registry::find(className);
    return type && hasMember(*type, member);
}

// Operators' scripts use these names. The client itself may have no use for some of them.
TEST(ScriptNames, AreAllThere)
{
    std::ifstream names("tests/script/names.txt");
    // Without this check a missing list would give no lines and the test would pass. The path is
    // relative, so the tests have to run from the directory above "tests".
    ASSERT_TRUE(names);
    for (Text name; std::getline(names, name);)
        EXPECT_TRUE(isThere(name)) << "Operators' scripts use " << name;
}

TEST(ScriptNames, OfOldLeadToMembersThatExist)
{
    for (const auto& [name, former] : engine::FormerNames::members()) {
        EXPECT_TRUE(isThere(Text(former->now))) << name << " leads to no " << former->now;
        // A message is optional, but one that is named must be a known class.
        EXPECT_TRUE(former->message.empty() || Registry::find(former->message))
            << name << " gets no " << former->message;
    }
}

}
