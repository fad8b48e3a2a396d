/*
 * Checks static helpers that turn table rows, settings and tips into skill descriptions, skill
 * numbers, model ranges and privileges. Each test writes a few small rows and then runs a list of
 * cases with the expected results, mostly at the edges: missing rows, malformed text and the first
 * and last value of a range.
 */
#include "core/helpers/privilege_type.h"
#include "messages/PrivilegeCard.h"
#include "tables/GodsSystemDB.h"
#include "tables/buffdef_descDB.h"
#include "tables/skilldefDB.h"
#include "tests/kit/client_test.h"

namespace {

struct SkillHelpers : ClientTest {};

TEST_F(SkillHelpers, DescriptionsTakeTheValuesOfTheirLevel)
{
    tip("G_10444", "unknown");
    // The mark @10 tests that longer numbers go first. With ten values it gives the tenth, "j".
    // With the two values of the row below there is no tenth, so @1 is filled in and the 0 stays:
    // "300".
    InterClient::skillDescDic.set(1, "@1 @2 @10");
    row(InterClient::skillDefDicString, "1_3_101")._t_dec = "30,5";
    // Empty values are passed over, so "a,,c" has "c" as its second.
    row(JsonDB::buffdef_descDBDict, 2)._desc = "@2";
    const std::pair<Text, const char*> cases[] = {
        {Global::GetSkillDesc(1, "a,b,c,d,e,f,g,h,i,j"), "a b j"},
        {Global::GetSkillDesc(1, 3), "30 5 300"},
        {Global::GetSkillDesc(1, 4), "unknown"},
        {Global::GetSkillDesc(2, "a"), "unknown"},
        {Global::GetBuffDesc(2, "a,,c"), "c"},
        {Global::GetBuffDesc(1, "a"), ""},
    };
    for (const auto& [description, expected] : cases)
        EXPECT_EQ(description, expected);
    InterClient::skillDescDic.clear();
}

TEST_F(SkillHelpers, OfAGodFormAreNumberedByKind)
{
    // The order in the row is mixed on purpose: 6300 stands before 6201 but is still attack number
    // 2.
    row(JsonDB::GodsSystemDBDict, 5)._initative_id = {7001, 6300, 100, 6201, 7000};
    struct {
        int32_t body, skill, attack, active;
    } const cases[] = {
        {5, 6201, 1, 0}, {5, 6300, 2, 0}, {5, 7001, 0, 2}, {5, 100, 0, 0}, {6, 6201, 0, 0}};
    // Zero stands for a skill of another kind and for a body without a row, such as 6.
    for (const auto& [body, skill, attack, active] : cases) {
        EXPECT_EQ(Global::GetGodsAttackType(body, skill), attack) << skill;
        EXPECT_EQ(Global::GetGodsSkillType(body, skill), active) << skill;
    }
    // The index counts from 0 while the attack numbers count from 1. An index outside gives 0.
    for (const auto& [index, skill] : {std::pair(-1, 0), {0, 6201}, {1, 6300}, {2, 0}})
        EXPECT_EQ(Global::GetGodsAttackSkillID(5, index), skill);
}

TEST_F(SkillHelpers, DragonGodsHaveARangeOfModels)
{
    struct {
        const char* range;
        int32_t first, last;
    } const cases[] = {{"", 90001, 90005}, {"10;20", 10, 20}, {"10", 90001, 90005}};
    // A range needs two ends, so "" and "10" fall back to the usual one. Both ends belong to it,
    // and the models just outside do not.
    for (const auto& [range, first, last] : cases) {
        tip("DragonGodPanel_Tip_40", range);
        for (const int32_t model : {first - 1, first, last, last + 1})
            EXPECT_EQ(Global::IsDragonGodModelId(model), model >= first && model <= last) << model;
    }
}

TEST_F(SkillHelpers, TheFirstCardThatGrantsAPrivilegeDecides)
{
    JsonDB::newJsonKeys = {{"privilege", 0}};
    JsonDB::newJson = {
        {"PrivilegeCardDB", {{"1", {{0, "1;9000|2;50"}}}, {"2", {{0, "2|11;7|2;100|3;x"}}}}}};
    // The order of adding decides, not the id. Card 9 has no row and is skipped, and card 2 comes
    // before card 1, so Exp is 100 and not 50. In the row of card 2, the piece "2" has no value
    // and "11;7" must not be taken for privilege 1.
    for (const int32_t id : {9, 2, 1}) {
        self->privilegeCardDic.set(id, make<PrivilegeCard::PrivilegeCardNode>());
        self->privilegeCardDic.at(id)->nId = id;
    }
    using enum PrivilegeType;
    for (const auto& [privilege, value] :
         {std::pair(ShopDiscount, 9000), {Exp, 100}, {WorldBossTimes, 0}, {StoryLineTimes, 0}})
        EXPECT_EQ(Global::GetPrivilegeValue(privilege), value);
    JsonDB::newJsonKeys.clear();
    JsonDB::newJson.clear();

    self->mLevel = 80;
    // The level itself is enough at 80, and an empty setting keeps the privilege closed.
    for (const auto& [level, isOpen] : {std::pair("", false), {"80", true}, {"81", false}}) {
        setting("Boss_Privilege_OpenLevel", level);
        EXPECT_EQ(Global::BossPrivilegeIsOpen(), isOpen) << level;
    }
}

}
