/*
 * Checks how the client picks, pays for, casts and cools down skills, with one hero whose job
 * lists skills for near and for far fights. The fixture fills the shared tables and the hero, and
 * each test then bends one condition and asks SkillUtil for its choice. SkillUtil and
 * SkillCDManager share state between calls: the place in a fight list and the running cool-downs
 * carry over, so the order of calls within a test matters.
 */
#include "combat/skills/job_skill_def.h"
#include "combat/skills/skill_cd_manager.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/GodsSystemDB.h"
#include "tables/jobskilldefDB.h"
#include "tables/skilldefDB.h"
#include "tests/kit/screen.h"

#include <gmock/gmock.h>

using testing::ElementsAre, testing::FieldsAre, testing::IsEmpty;

namespace {

struct SkillRules : Screen {
    SkillRules()
    {
        hero().mJob = 100;
        hero().mMp = hero().mMaxMp = 1999;
        const auto job = make<jobskilldefDB>();
        // The empty entry between 14 and 15 must be passed over, not returned as a skill.
        job->_fightlist_near = "13|14||15|16";
        job->_fightlist_far = "23|24";
        InterClient::jobSkillDefDic.set(100, make<JobSkillDef>(job));
        for (const int32_t skill : {13, 14, 15, 16, 23, 24}) {
            hero().mSkills.set(skill, make<InterMsg::InterSkill>());
            hero().mSkills.at(skill)->mLevel = 1;
        }
    }

    // The cost is in thousandths of the hero's greatest mana. The key names level 1, the level
    // that the constructor gives each skill, so a row under another level would have no effect
    // here.
    static void cost(int32_t skill, int32_t thousandths)
    {
        row(InterClient::skillDefDicString, fmt::format("{}_1_0", skill))._mp_cost = thousandths;
    }
    static std::vector<int32_t> choices(std::initializer_list<int32_t> distances)
    {
        std::vector<int32_t> chosen;
        for (const int32_t distance : distances)
            chosen.push_back(SkillUtil::GetBestSkill(distance));
        return chosen;
    }

    const Ref<SkillCDManager> coolDowns = add<SkillCDManager>();
};

TEST_F(SkillRules, AutoCombatGoesRoundTheListOfItsDistance)
{
    EXPECT_THAT(choices({3, 3, 3, 3, 3}), ElementsAre(13, 14, 15, 16, 13));
    // The near list goes on from where the five calls above left it, at 14, while the far list
    // starts at its own first entry. Distance 3 still counts as near and 4 as far.
    EXPECT_THAT(choices({3, 3, 4, 4, 4}), ElementsAre(14, 15, 23, 24, 23));
}

TEST_F(SkillRules, AutoCombatPassesOverWhatIsNotReady)
{
    coolDowns->BeginCD(13, 5);
    // 1001 thousandths of 1999 are 2000 after rounding down, one more than the hero has. With 13
    // cooling down and 15 not learnt, 16 is the one left, and it is chosen again and again.
    cost(14, 1001);
    hero().mSkills.remove(15);
    EXPECT_THAT(choices({1, 1}), ElementsAre(16, 16));
    coolDowns->BeginCD(16, 5);
    EXPECT_THAT(choices({1}), ElementsAre(0));

    allowError("jobSkillDefDic");
    InterClient::jobSkillDefDic.clear();
    hero().mJob = 103;
    // A job without a row falls back to skill 700 instead of to no skill.
    EXPECT_THAT(choices({1}), ElementsAre(700));
}

TEST_F(SkillRules, AGodUsesHisSkillsBeforeHisAttacks)
{
    // The ids are out of order on purpose: the choices go up by id within each group, and 55
    // belongs to neither group. The 62xx ids get their turn once both 70xx ids cool down.
    row(JsonDB::GodsSystemDBDict, 9)._initative_id = {7002, 6202, 7001, 6201, 55};
    hero().mBodyId = 9;
    EXPECT_THAT(choices({1, 1}), ElementsAre(7001, 7002));
    coolDowns->BeginCD(7001, 5);
    coolDowns->BeginCD(7002, 5);
    EXPECT_THAT(choices({1, 1}), ElementsAre(6201, 6202));
}

TEST_F(SkillRules, ManaIsAShareOfTheMostRoundedDown)
{
    // Half of 1999 is 999.5, which counts as 999, so 999 is enough and 998 is not.
    cost(13, 500);
    hero().mMp = 999;
    EXPECT_TRUE(SkillUtil::IsEnoughMp(13));
    hero().mMp = 998;
    EXPECT_FALSE(SkillUtil::IsEnoughMp(13));
}

TEST_F(SkillRules, ACastIsSentUnlessItCoolsDown)
{
    enterGame();
    const ValueList cooling = hear(LocalMsgType::SKILL_ENTER_CD);
    coolDowns->BeginCD(13, 0.5f);
    SkillUtil::UseSkill(13, 5, 6, 77, 90);
    // The cast made during the cool-down is dropped, not kept for later: nothing has been sent
    // even after the half second is over.
    pass(0.52);
    EXPECT_THAT(requests(Id::cReqUseSkill), IsEmpty());

    SkillUtil::UseSkill(13, 5, 6, 77, 90);
    frames();
    // The direction, given last as 90, goes out second and in thousandths. The extra parentheses
    // keep the commas of the template arguments from splitting the macro's arguments.
    EXPECT_THAT(
        (requests(Id::cReqUseSkill).at(0).as<int32_t, int32_t, int32_t, int32_t, uint32_t>()),
        FieldsAre(13, 90'000, 5, 6, 77u));
    EXPECT_THAT(taken<int32_t>(cooling), ElementsAre(13));
}

TEST_F(SkillRules, CoolDownsEndTogetherOrWithTheSession)
{
    coolDowns->BeginCD(13, 1);
    coolDowns->BeginCD(14, 9);
    // A second start replaces the first, so 14 ends after one second together with 13, not after
    // nine.
    coolDowns->BeginCD(14, 1);
    coolDowns->BeginCD(15, 9);
    frames(52);
    EXPECT_FALSE(coolDowns->IsCDIng(13) || coolDowns->IsCDIng(14));
    EXPECT_NEAR(coolDowns->GetCD(15), 8, 0.1);
    EXPECT_EQ(coolDowns->GetCDFullTime(15), 9);
    MsgDispatch::SendMsg(LocalMsgType::ResetGameData, {}, true);
    EXPECT_FALSE(coolDowns->IsCDIng(15));
}

TEST_F(SkillRules, KindsFollowFromRangeAndLastDigit)
{
    // 102 and 103 differ just in their last digit and yet are of different kinds. An id can also
    // be both, or neither.
    const struct {
        int32_t id;
        bool attack, skill;
    } cases[] = {
        {102, true, false}, {103, false, true}, {950, false, true},
        {6204, true, true}, {7002, true, true}, {1907, false, false},
    };
    for (const auto& [id, attack, skill] : cases) {
        EXPECT_EQ(SkillUtil::IsAttack(id), attack) << id;
        EXPECT_EQ(SkillUtil::IsSkill(id), skill) << id;
    }
}

}
