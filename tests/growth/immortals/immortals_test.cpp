/*
 * Drives the panel "xianyuanpanel" and checks its labels, buttons and requests. The fixture alters
 * row 1 of the table, opens the panel before a silenced server, and then speaks in the server's
 * place: hole builds an info, tell wraps it in a message, and the panel is read or tapped after
 * that. The first test uses plain Playing instead and the last lifts the silence, so there the
 * answers come from the local server.
 */
#include "config/json_db.h"
#include "messages/Immortal.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/immortalDB.h"
#include "tests/kit/playing.h"

using testing::IsEmpty;

namespace {

struct Holes : Playing {
    Holes()
    {
        silenceServer();
        row(JsonDB::immortalDBDict, 1)._opening = "2;50;1";
        row(JsonDB::immortalDBDict, 1)._toplevel = 4;
        open<Component>("xianyuanpanel");
    }
    static Ref<Immortal::sImmortalInfo> hole(int32_t system, int32_t target, int32_t rebirths,
                                             int32_t level = 0)
    {
        const auto info = make<Immortal::sImmortalInfo>();
        info->nImmortalID = 1;
        info->nFeaturesLevel = system;
        info->nCanAchievement = target;
        info->nRebornLevel = rebirths;
        // Derived from the other arguments so that the cases stay consistent: hole(2, 1, 0) cannot
        // be unlocked, hole(2, 1, 1) can.
        info->nCanUnlock = system > 1 && target > 0 && rebirths > 0;
        info->nImmortalLevel = level;
        info->nPercentage = 15;
        return info;
    }
    void tell(const Ref<Immortal::sImmortalInfo>& info, int32_t vip = 0) const
    {
        const auto one = make<Immortal::Msg_S2C_Immortal_SendSingleImmortalInfo>();
        one->immortalInfo = info;
        one->nCurVipLevel = vip;
        // Entries for VIP 1 to 3 make 3 the last level: vip 2 leaves one to offer, vip 3 leaves
        // none.
        for (const int32_t level : {1, 2, 3}) {
            one->FindBackInfo.add(make<Immortal::sFindBackInfo>());
            one->FindBackInfo.back()->nVipLevel = level;
        }
        replyToWindow(2010, 2, one);
    }
};

}

TEST_F(Playing, TheFirstHoleCountsTheGradeThatTheMountHasReachedInItsOwnWindow)
{
    const sandbox::Role& role = *session().role;
    role.state<sandbox::Growth>().systems.clear();
    role.state<sandbox::Stable>().grade = 2;
    open<Component>("xianyuanpanel");
    frames();
    EXPECT_NE(read("xianyuanitem/operate_lbl"), "升级");
}

TEST_F(Holes, SayFirstWhatTheirSystemLacksThenTheTargetThenTheRebirths)
{
    // Each case removes the obstacle named by the one before; the last reaches level 4, which the
    // fixture set as _toplevel.
    for (const auto& [info, deed] : {std::pair{hole(1, 0, 0), "升级"},
                                     {hole(2, 0, 0), "前往目标"},
                                     {hole(2, 1, 0), "前往转生"},
                                     {hole(2, 1, 1), "提升"},
                                     {hole(2, 1, 1, 4), "已满级"}}) {
        tell(info);
        EXPECT_EQ(read("xianyuanitem/operate_lbl"), deed);
    }
}

TEST_F(Holes, RiseOnceForEachAnswerUpToTheirTop)
{
    tell(hole(2, 1, 1));
    tap("xianyuanitem/operate_btn");
    tap("xianyuanitem/operate_btn");
    // The second tap comes before any answer, so it must send nothing. This call also takes the
    // request away, which lets the later check expect none.
    EXPECT_EQ(requests("Immortal", 101).size(), 1);
    tell(hole(2, 1, 1, 4));
    tap("xianyuanitem/operate_btn");
    EXPECT_THAT(requests("Immortal", 101), IsEmpty());
}

TEST_F(Holes, AreAskedForAgainWhenTheLastMaterialIsGone)
{
    constexpr int32_t jade = 8481;
    give(jade, 1);
    frames();
    // Drops what opening and receiving the jade have sent, so a request 100 found below stems from
    // the loss.
    requests();
    part<sandbox::BelongingsServer>().subtract(
        session(), jade, session().role->state<sandbox::Belongings>().count(jade));
    frames();
    EXPECT_FALSE(requests("Immortal", 100).empty());
}

TEST_F(Holes, VipIsOfferedUpToItsLastLevel)
{
    tell(hole(2, 1, 1), 2);
    EXPECT_TRUE(shown("unlock_btn"));
    EXPECT_EQ(read("vip2/state"), "已解锁");
    tell(hole(2, 1, 1), 3);
    EXPECT_FALSE(shown("unlock_btn"));
}

TEST_F(Holes, PromiseVipsOnlyWhatTheServerTellsOf)
{
    server->isSilent = false;
    Global::SendLuaMsg("Immortal", 100, nullptr);
    frames();
    // Guards the checks below, which an unanswered panel would pass as well.
    EXPECT_NE(read("xianyuanitem/state_lbl"), "") << "the local world has answered";
    EXPECT_EQ(read("vip1/value"), "");
    EXPECT_FALSE(shown("unlock_btn"));
}
