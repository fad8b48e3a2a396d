/*
 * Checks the growth pages of wings, mounts and magic arrays in two ways. Tests that begin with
 * openUnanswered speak for the server themselves and look at the page and its requests. The others
 * write into the sandbox's state, let its server answer, and look at what the hero wears. A system
 * can rise by stars and by steps, and both share one look, so several tests watch which of the two
 * decides it.
 */
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "growth/systems/growth_system_data.h"
#include "messages/Wing.h"
#include "protocol/records/skill.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/wings/wing_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/playerSystemSkillDB.h"
#include "tests/growth/growth_pages.h"
#include "tests/growth/impatient_finger.h"
#include "world/map/display_map.h"

using testing::IsEmpty;

TEST_F(GrowthPages, TheWingWinsItsLayersInATrialAndThenBreaksThrough)
{
    constexpr int32_t eighthStar = 10000108;
    openUnanswered(Wing);
    // The points are full at 110 of 110, but only layer 1 of the 2 needed is won. The button
    // therefore leads to another panel and must not send 107.
    tell(eighthStar, 110, 110, Asked, 1);
    EXPECT_EQ(read("breakCondition_label"), "通关试炼第2层（1/2）");
    // Records the calls that open a panel, so that the tap can be counted.
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tap("break_btn");
    EXPECT_EQ(opened->made.size(), 1);
    EXPECT_THAT(requests("wing", 107), IsEmpty());

    tell(eighthStar, 110, 110, Asked, 2);
    tap("break_btn");
    // Sent twice before an answer, yet only one request may go out.
    tap("break_btn");
    EXPECT_EQ(requests("wing", 107).size(), 1);
    tell(10000200, 0, 60, GradeWon, 2);
    EXPECT_TRUE(shown("advance_btn"));
}

TEST_F(GrowthPages, WhoStillAdvancesOrStopsThatBreaksNothing)
{
    constexpr int32_t eighthStar = 10000108;
    openUnanswered(Wing);
    tell(eighthStar, 100, 110, Asked, 2);
    // Both buttons are taken while they are shown at 100 of 110. The next message fills the points
    // and brings up the break button, and late taps on the old ones must not break through.
    const ImpatientFinger advancing(shown("advance_btn")), stopping(shown("automatic"));
    tell(eighthStar, 110, 110, PointsWon, 2);
    EXPECT_TRUE(shown("break_btn"));
    advancing.tapOn();
    stopping.tapOn();
    EXPECT_THAT(requests("wing", 107), IsEmpty());
}

TEST_F(GrowthPages, ANewGradeOfTheWingIsSeenOnTheHero)
{
    SystemOpenUtil::OpenPanel(Wing);
    frames();
    // A reference into the server's own state, so the assignment below takes effect there at once;
    // fields that it doesn't name go back to their defaults.
    sandbox::Growth::System& wing = session().role->state<sandbox::Growth>().of(100);
    wing = {.stage = 10000108, .points = 110};
    // The wing may not be there yet, hence the check for null and the waiting with until. Only the
    // start of the name is compared.
    const auto wears = [](const char* model) {
        const Ref<Node> worn = DisplayMap::mTarget->objWing;
        return worn && worn->name().starts_with(model);
    };
    ASSERT_TRUE(until([&] { return wears("37043"); }));
    EXPECT_EQ(read("activeSkillItem_transform/phase_go"), "Lv.1");
    shown<GrowthSystemData>()->SendMsg(107, "0");
    EXPECT_TRUE(until([&] { return wears("37044"); }));
    frames();
    EXPECT_EQ(read("activeSkillItem_transform/phase_go"), "Lv.2");
}

TEST_F(GrowthPages, MountsAndWingsShowTheHigherOfTheirTwoGrades)
{
    using sandbox::Looks;
    // Kept as a reference, so the checks further down read the look of that moment.
    const Looks& looks = session().role->state<Looks>();
    sandbox::Growth& stars = session().role->state<sandbox::Growth>();
    part<sandbox::MountServer>().reach(session(), 4);
    ASSERT_EQ(looks.shown(Looks::Mount), 36401);
    stars.of(Looks::Mount) = {.stage = 20000108, .points = 100};
    Global::mInterClient->LuaMsg("mount", 101, "0");
    frames();
    // Makes sure that the stars really rose; otherwise an unchanged look would prove nothing.
    // Grade 2 is below the 4 reached before, so the look stays.
    ASSERT_EQ(stars.grade(Looks::Mount), 2);
    EXPECT_EQ(looks.shown(Looks::Mount), 36401);
    part<sandbox::MountServer>().reach(session(), 1);
    EXPECT_EQ(looks.shown(Looks::Mount), 36401);

    // Puts the wing at the full end of a step, 140 at row 105, and has the server break it, then
    // returns the look that results. It starts from the same state on both calls, so only the star
    // grade set before differs.
    const auto breakStep = [&] {
        session().role->state<sandbox::Plumage>() = {.key = 105, .growth = 140, .hasBegun = true};
        const auto click = make<::Wing::C_S_ClickButton>();
        click->nClickType = 2;
        Global::SendLuaMsg("wing", 101, click);
        frames();
        return looks.shown(Looks::Wing);
    };
    // Stars at 3 are above the step just reached, and the look stays 37043. With stars at 2 the
    // grades are equal, and the step's look 37047 is put on.
    stars.reach(Looks::Wing, 3);
    EXPECT_EQ(breakStep(), 37043);
    stars.reach(Looks::Wing, 2);
    EXPECT_EQ(breakStep(), 37047);
    stars.of(Looks::Wing) = {.stage = 10000108, .points = 110};
    // Now the other way round: the step is already at row 300 when the stars rise to 2, so their
    // new grade must not replace the look.
    session().role->state<sandbox::Plumage>().key = 300;
    Global::mInterClient->LuaMsg("wing", 107, "0");
    frames();
    ASSERT_EQ(stars.grade(Looks::Wing), 2);
    EXPECT_EQ(looks.shown(Looks::Wing), 37047);
}

TEST_F(GrowthPages, WhoOpensAPageForTheFirstTimeKeepsTheLookThatHeHas)
{
    using sandbox::Looks;
    const sandbox::Looks& looks = session().role->state<Looks>();
    // Forgets all systems, so that opening a page counts as the first time. The looks are set
    // before that: the wing keeps its own, while the array, which has none, receives 40001.
    session().role->state<sandbox::Growth>().systems.clear();
    part<sandbox::LooksServer>().show(session(), Looks::Wing, 37047);
    part<sandbox::LooksServer>().show(session(), Looks::MagicArray, 0);
    SystemOpenUtil::OpenPanel(Wing);
    frames();
    SystemOpenUtil::OpenPanel(Array);
    frames();
    EXPECT_EQ(looks.shown(Looks::Wing), 37047);
    EXPECT_EQ(looks.shown(Looks::MagicArray), 40001);
}

TEST_F(GrowthPages, ASkillNamesWhatItTakesAndIsRaisedOnceUntilTheAnswer)
{
    constexpr int32_t soaring = 51, armour = 52;
    // Brings news of a single skill, as the server would after raising it.
    const auto tellSkill = [this](int32_t skill, int32_t level) {
        const auto told = make<funcsystem::S_C_SystemSkillInfo>();
        told->Size = 1;
        told->skillList.add(make<funcsystem::S_C_SystemSkill>());
        told->skillList[0]->nSkillTypeID = skill;
        told->skillList[0]->nLevel = level;
        told->skillList[0]->nType = InterMsg::InterSkill::Buff;
        replyToWindow(2, 12, told);
    };
    // Removes the condition before the page opens, so that the tip has only the material to name:
    // 50 held, 1 needed.
    row(JsonDB::playerSystemSkillDBDict, 12)._active_condition.clear();
    openUnanswered(Wing);
    tell(10000100, 0, 30);
    tap("passiveSkillItem_grid/growthskillcell");
    EXPECT_FALSE(shown("condition1_label")) << "it takes no grade";
    EXPECT_EQ(read("condition2_label"), "悟道残卷（50/1）");
    tap("raise_btn");
    // The second tap falls before the answer and must not ask again.
    tap("raise_btn");
    EXPECT_EQ(sent<funcsystem::C_S_UpgradeSkill>("wing", 108)->nSkillTypeID, soaring);

    tellSkill(armour, 1);
    EXPECT_EQ(read("growthskilltip/skillLevel_label"), "未激活") << "another skill's news";
    tellSkill(soaring, 1);
    EXPECT_EQ(read("growthskilltip/skillLevel_label"), "Lv.1");
    // The next level needs grade 2, and the wing was told to be at the beginning of grade 1.
    EXPECT_EQ(read("condition1_label"), "羽翼达到2阶（未达成）");
    // Nothing follows level 3 here, so both the conditions and the button disappear.
    tellSkill(soaring, 3);
    EXPECT_FALSE(shown("conditionTitle_label"));
    EXPECT_FALSE(shown("raise_btn"));
}
