#include "core/string_helper.h"

#include "tests/core/global_test.h"

using testing::ElementsAre;

namespace {

struct Strings : GlobalTest {};

TEST_F(Strings, SplitIntoWhatIsNotEmpty)
{
    EXPECT_THAT(StringHelper::SplitString(",a,,生 命,", ',').view(), ElementsAre("a", "生 命"));
    EXPECT_TRUE(StringHelper::SplitString("", ',').empty());
}

TEST_F(Strings, ShortNamesLoseTheirServer)
{
    tip("S_H_10527", "【.*】");
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},     {"【一服】李白", "李白"}, {"李白(12)", "李白"}, {"李白(a)", "李白(a)"},
        {"【】", ""}, {"】(", "】("},
    };
    for (const auto& [name, shortName] : cases)
        EXPECT_EQ(StringHelper::GetShortName(name), shortName);
}

TEST_F(Strings, AttributeNamesAreEquallyWide)
{
    const std::pair<const char*, const char*> cases[] = {
        {"生命", "生      命"}, {"攻击力", "攻  击 力"}, {"物理防御", "物理防御"}, {"力", "力"}};
    for (const auto& [name, wide] : cases)
        EXPECT_EQ(StringHelper::AddAttributeNameWithSpace(name), wide);
}

}
