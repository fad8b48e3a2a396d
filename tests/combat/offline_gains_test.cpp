/*
 * Feeds the client a made-up result of offline gains and reads back the panel that opens from it,
 * along with the copies kept in TimerManager and Global. The panel is reached through the reply
 * alone, so report() has to run before any label is read.
 */
#include "combat/offline/offline_hook_panel_data.h"
#include "core/time/timers.h"
#include "engine/widgets/list.h"
#include "messages/Plugin.h"
#include "sandbox/settings/offline_server.h"
#include "tests/combat/fighting.h"

namespace {

struct OfflineGains : Fighting {
    void report(int32_t items)
    {
        const auto gains = make<Plugin::Msg_S2C_Hook_Answer_Result>();
        gains->nCostTime = 7500;
        gains->nAddExp = 4321;
        gains->nPlayerAddLevel = 3;
        gains->nVipRate = 10;
        gains->nBuffRate = 50;
        while (items-- > 0) {
            gains->pickupList.add(make<Plugin::sHookItemInfo>());
            gains->pickupList.back()->nItemID = 1240;
        }
        replyToWindow(57, 1, gains);
        pass(0.5);
    }
};

TEST_F(OfflineGains, AreToldWithTheTimeThatIsLeft)
{
    session().role->state<sandbox::OfflineServer::Account>().seconds = 600;
    report(1);
    client->LuaMsg("plugin", 105, "");
    frames();
    // 7500 s is 2 h 5 min, and the 600 s set on the server's account are the 10 minutes left.
    EXPECT_EQ(read("offlineTime_lbl"), "2小时5分（剩余：0小时10分）");
    EXPECT_EQ(read("offlinehookpanel/level_lbl"), Global::GetTotalLevelString(12, true));
    // 3 levels gained separate the two labels: 12 + 3 = 15.
    EXPECT_EQ(read("level_up"), Global::GetTotalLevelString(15, true));
    EXPECT_EQ(read("offlinehookpanel/exp_lbl"), "4321  （VIP加成10%，药水加成50%）");
    EXPECT_EQ(TimerManager::LXGJTime, 7500);
    EXPECT_EQ(Global::LXGJExp, 4321);
}

TEST_F(OfflineGains, FillAtLeastEighteenCells)
{
    // 5 items are padded to 18 cells and 25 get one each, but 0 items leave the grid empty and
    // show the hint instead.
    for (const auto& [items, cells] : {std::pair(0, 0), {5, 18}, {25, 25}}) {
        report(items);
        EXPECT_EQ(shown<OfflineHookPanelData>()->item_grid->cells().size(), cells);
        EXPECT_EQ(bool(shown("noItemTips")), items == 0);
        tap("offlinehookpanel/confirm_btn");
        ASSERT_FALSE(shown("offlinehookpanel"));
    }
}

}
