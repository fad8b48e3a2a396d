/*
 * Checks how a skill's table row is found from its id and level, and how a skill is told to be an
 * attack. Tests put rows under keys of the form id_level_job, where job 0 stands for all jobs, and
 * then look them up through SkillUtil or InterSkill. The rows and soul levels live in static
 * tables, while learnt levels belong to the client's main character.
 */
#include "combat/skills/skill_util.h"

#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/skilldefDB.h"
#include "tests/kit/client_test.h"

using InterMsg::InterSkill;

namespace {

struct Skills : ClientTest {
    // The static tables outlive the fixture, so rows left here would be found by later tests.
    ~Skills() override
    {
        InterClient::skillDefDicString.clear();
        SkillUtil::playerSoulSkillDict.clear();
    }

    Ref<skilldefDB> define(const Text& skillLevelProfession, int32_t attackType = 1)
    {
        const auto row = make<skilldefDB>();
        row->_skill_attack_type = attackType;
        InterClient::skillDefDicString.set(skillLevelProfession, row);
        return row;
    }
    void learn(int32_t id, int32_t level)
    {
        const auto skill = make<InterSkill>();
        skill->mLevel = level;
        client->mMainCharacter->mSkills.set(id, skill);
    }
};

TEST_F(Skills, ARowForAllJobsComesBeforeThatOfAJob)
{
    const auto forTaoists = define("401_3_102");
    EXPECT_EQ(SkillUtil::GetDefByIDAndLevel(401, 3), forTaoists);
    // The job's own row stays in the table, so this shows that the row for all jobs wins and
    // doesn't just fill a gap.
    const auto forAll = define("401_3_0");
    EXPECT_EQ(SkillUtil::GetDefByIDAndLevel(401, 3), forAll);
    EXPECT_FALSE(SkillUtil::GetDefByIDAndLevel(401, 4));
}

TEST_F(Skills, AreFoundAtTheLevelThatWasLearnt)
{
    const auto first = define("401_1_0"), third = define("401_3_0"), soul = define("900_7_0");
    // Level -1 asks for the level the player has. A skill that isn't learnt is looked up at level
    // 1, and a soul skill takes its level from playerSoulSkillDict.
    EXPECT_EQ(SkillUtil::GetDefByIDAndLevel(401, -1), first);
    learn(401, 3);
    EXPECT_EQ(SkillUtil::GetDefByIDAndLevel(401, -1), third);
    SkillUtil::playerSoulSkillDict.set(900, 7);
    EXPECT_EQ(SkillUtil::GetDefByIDAndLevel(900, -1), soul);
}

TEST_F(Skills, ArePlayedAsAttacksByTheirFirstLevel)
{
    // Attack type 0 makes a skill an attack. The row of 401 at level 2 has that type too, but the
    // answer comes from level 1.
    define("100_1_0", 0);
    define("401_1_0", 1);
    define("401_2_0", 0);
    EXPECT_TRUE(InterSkill::IsAttack(100));
    EXPECT_FALSE(InterSkill::IsAttack(401));
    EXPECT_FALSE(InterSkill::IsAttack(402));  // this skill isn't in the table
    EXPECT_TRUE(InterSkill::IsAttack(6200));  // this is a skill of a god's form
    EXPECT_TRUE(InterSkill::IsAttack(6999));
    EXPECT_FALSE(InterSkill::IsAttack(7000));
}

}
