#include "engine/names.h"
#include "engine/reflection/registry.h"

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
    const size_t dot = name.rfind('.');
    const Class* type = Registry::find(name.substr(0, dot));
    return type && hasMember(*type, name.substr(dot + 1));
}

// The client itself may have no use for some of them.
TEST(ScriptNames, AreAllThere)
{
    std::ifstream names("tests/script/names.txt");
    ASSERT_TRUE(names);
    for (Text name; std::getline(names, name);)
        EXPECT_TRUE(isThere(name)) << "Operators' scripts use " << name;
}

}
