#include "actors/hero/player3d_main.h"
#include "growth/systems/growth_system_data.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/growth/growth_server.h"
#include "tests/growth/growth_pages.h"
#include "world/map/display_map.h"

using testing::IsEmpty;

TEST_F(GrowthPages, TheWingWinsItsLayersInATrialAndThenBreaksThrough)
{
    constexpr int32_t eighthStar = 10000108;
    openPage(Wing);
    tell(eighthStar, 110, 110, Asked, 1);
    EXPECT_EQ(read("breakCondition_label"), "通关试炼第2层（1/2）");
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    tap("break_btn");
    EXPECT_EQ(opened->made.size(), 1);
    EXPECT_THAT(requests("wing", 107), IsEmpty());

    tell(eighthStar, 110, 110, Asked, 2);
    tap("break_btn");
    tap("break_btn");
    EXPECT_EQ(requests("wing", 107).size(), 1);
    tell(10000200, 0, 60, GradeWon, 2);
    EXPECT_TRUE(shown("advance_btn"));
}

TEST_F(GrowthPages, ANewGradeOfTheWingIsSeenOnTheHero)
{
    SystemOpenUtil::OpenPanel(Wing);
    frames();
    sandbox::Growth::System& wing = session().role->state<sandbox::Growth>().of(100);
    wing = {.stage = 10000108, .points = 110};
    const auto wears = [](const char* model) {
        const Ref<Node> worn = DisplayMap::mTarget->objWing;
        return worn && worn->name().starts_with(model);
    };
    ASSERT_TRUE(until([&] { return wears("37043"); }));
    shown<GrowthSystemData>()->SendMsg(107, "0");
    EXPECT_TRUE(until([&] { return wears("37044"); }));
}

TEST_F(GrowthPages, WhoOpensAPageForTheFirstTimeKeepsTheLookThatHeHas)
{
    using sandbox::Looks;
    const sandbox::Looks& looks = session().role->state<Looks>();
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
