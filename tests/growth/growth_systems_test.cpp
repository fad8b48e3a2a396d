#include "core/model_manager.h"
#include "engine/widgets/widget.h"
#include "growth/systems/growth_system_data.h"
#include "messages/PlayerSystemIDSpace.h"
#include "messages/funcsystem.h"
#include "sandbox/growth/growth_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "tests/kit/playing.h"

using namespace funcsystem;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// A page whose server says only what the test says.
struct GrowthPages : Playing {
    enum Reason { Asked, PointsWon, StarWon, GradeWon };
    static constexpr int32_t mountFood = 8101, starPill = 8121, breakStone = 8131, dew = 8132;

    void openPage(int32_t function)
    {
        silenceServer();
        SystemOpenUtil::OpenPanel(function);
        frames();
        requests();
    }
    static Ref<funcsystem::funcsystem> state(int32_t stage, int32_t points, int32_t needed,
                                             Reason reason = Asked, int32_t layers = 0)
    {
        const auto told = make<funcsystem::funcsystem>();
        told->windowparam = {stage, 0, points, needed, 0};
        told->nOpenType = reason;
        told->upgradeLvParam = {layers};
        return told;
    }
    void tell(int32_t stage, int32_t points, int32_t needed, Reason reason = Asked,
              int32_t layers = 0) const
    {
        constexpr int32_t windowOfAll = 3;
        replyToWindow(windowOfAll, 0, state(stage, points, needed, reason, layers));
    }
};

TEST_F(GrowthPages, EachAsksItsOwnSystemAndShowsOnlyThat)
{
    const struct {
        int32_t function, window, stage;
        const char *system, *name;
    } pages[] = {
        {1241, 2, 20000204, "mount", "赤焰驹"},     {1247, 3, 30000102, "matrix", "两仪阵"},
        {1040, 4, 40000301, "totems", "紫雷图腾"},  {1250, 82, 40100200, "step", "踏雪印"},
        {1259, 108, 40700105, "jade", "青玉璧"},    {1262, 109, 40800203, "cloak", "蓝霞披风"},
        {1265, 110, 40900301, "trump", "紫金葫芦"}, {1334, 111, 41000201, "HunHuan", "碧魂环"},
        {1335, 112, 41100102, "HuDun", "青铜盾"},
    };
    silenceServer();
    for (const auto& [function, window, stage, system, name] : pages) {
        SCOPED_TRACE(system);
        sent();
        SystemOpenUtil::OpenPanel(function);
        frames();
        EXPECT_THAT(sent(), testing::Contains(Text(system) + " 100 "));

        replyToWindow(window, 0, state(stage, 25, 50));
        const int32_t other = function == 1241 ? 30000303 : 20000303;
        replyToWindow(window, 0, state(other, 1, 2));
        EXPECT_EQ(read("look/mName"), name);
        EXPECT_EQ(read("mPoint"), "25/50");
        tap("advance_btn");
        EXPECT_EQ(requests(system, 101).size(), 1);
    }
}

TEST_F(GrowthPages, AnAdvanceIsAskedForOnceUntilItsAnswer)
{
    openPage(1241);
    tell(20000100, 0, 30);
    tap("advance_btn");
    tap("advance_btn");
    EXPECT_THAT(sent(), ElementsAre("mount 101 0"));
    tell(20000100, 10, 30, PointsWon);
    tap("UseMoney");
    tap("advance_btn");
    EXPECT_THAT(sent(), ElementsAre("mount 101 1"));
}

TEST_F(GrowthPages, AdvancingByItselfIsOneLoopAndEndsWithARefusalOrAStarForMoney)
{
    openPage(1241);
    tell(20000100, 0, 30);
    tap("UseMoney");
    for (int i = 0; i < 3; ++i)
        tap("automatic");
    sent();
    for (int i = 0; i < 4; ++i) {
        tell(20000100, i, 30, PointsWon);
        pass(0.3);
    }
    EXPECT_THAT(sent(), testing::SizeIs(testing::Le(5)));
    EXPECT_EQ(read("AutoJJFont"), "取消");
    tell(20000101, 0, 40, StarWon);
    EXPECT_EQ(read("AutoJJFont"), "自动进阶");
    sent();
    pass(1);
    EXPECT_THAT(sent(), IsEmpty());

    tap("automatic");
    EXPECT_EQ(read("AutoJJFont"), "取消");
    replyToWindow(2, 6);
    EXPECT_EQ(read("AutoJJFont"), "自动进阶");
}

}
