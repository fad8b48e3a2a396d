/*
 * Checks that red points appear when there is something to do and go when there is not, on the
 * forge's icon, a page's tab and its rows, and for a goal met by the worn pieces. The forge tests
 * change materials or the level and compare marks() after a pause. The goal test takes a piece off
 * and puts it on again through the client.
 */
#include "config/json_db.h"
#include "equipment/common/equip_pos.h"
#include "main_screen/bottom/down_center_button_data.h"
#include "main_screen/bottom/down_controller_data.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/windows/menu_info.h"

using namespace sandbox;

namespace {

struct ForgeMarks : Playing {
    ForgeMarks() : Playing(Beginner)
    {
        constexpr int32_t weapon = -4, fineSword = 20405;
        // The later test relies on exactly this level: it opens a page at 61.
        reachLevel(60);
        part<BelongingsServer>().put(session(), weapon, Belongings::makeItem(fineSword));
    }

    // Returns what has a red point: the forge's icon, the function's tab, a row of its page. With
    // all of them it is "icon tab row".
    static Text marks(int32_t function)
    {
        Text marks;
        // The icon is found by its UID among the buttons, so their order does not matter.
        for (const auto& button : shown<DownControllerData>()->buttonList)
            if (button->UID == "1048" && button->redPoint->active())
                marks += "icon ";
        if (shown(std::to_string(function))->component<MenuInfo>()->singleRedPoint->active())
            marks += "tab ";
        // Pages mark a row in one of two ways, with a point or an arrow, and either counts.
        return marks + (shown("RedPoint") || shown("TipArrow") ? "row" : "");
    }
};

TEST_F(ForgeMarks, IconTabAndRowAreRedTogetherWhileThereIsSomethingToDo)
{
    constexpr int32_t strengthening = 1075, prayer = 1053, gems = 1054, stone = 1170, gem = 7150;
    auto& belongings = part<BelongingsServer>();
    const int64_t purse = session().role->state<Belongings>().count(ItemType::gold);
    // Gold he already has would mark the prayer page before the test gives him any.
    belongings.subtract(session(), ItemType::gold, purse);
    // Each count is just enough, so taking one away clears the marks: 4 stones, 2499 gold or no
    // gem will not do. What is left over cannot mark the pages that follow either.
    for (const auto& [function, material, count] :
         {std::tuple(strengthening, stone, 5), {prayer, ItemType::gold, 2500}, {gems, gem, 1}}) {
        SystemOpenUtil::OpenPanel(function);
        pass(3);
        EXPECT_EQ(marks(function), "") << function;
        give(material, count);
        pass(3);
        EXPECT_EQ(marks(function), "icon tab row") << function;
        belongings.subtract(session(), material, 1);
        pass(3);
        EXPECT_EQ(marks(function), "") << function;
        UIManager::CloseAll();
    }
}

TEST_F(ForgeMarks, APageThatIsNotOpenYetIsNotRed)
{
    constexpr int32_t strengthening = 1075, appending = 1289, spiritStone = 7106;
    row(JsonDB::system_openDBDict, appending)._t_level_active = 61;
    SystemOpenUtil::OpenPanel(strengthening);
    give(spiritStone, 1);
    pass(3);
    EXPECT_EQ(marks(strengthening), "");
    reachLevel(61);
    pass(3);
    // The stone serves page 1289, yet the icon and tab 1075 turn red for it. The open page has no
    // row to mark, so "row" is missing.
    EXPECT_EQ(marks(strengthening), "icon tab ");
}

// The veteran, all of whose pieces are strengthened by one.
struct GoalMarks : Playing {
    GoalMarks() : Playing(Nobody)
    {
        const Role role = createRole(Veteran);
        // Done before he enters, so that the goal is already met in the first data the client
        // gets. Each of these positions must hold a piece.
        for (const int32_t position : EquipPos::inTheForge(8))
            ForgeServer::strengthened(role.state<Belongings>().at(position), 1);
        enterAs(role);
    }
};

TEST_F(GoalMarks, AreThereAtEntryAndFollowWhatHeWears)
{
    constexpr int32_t strengthGoal = 1256, weapon = EquipPos::EQUIP_WEAPON;
    const Belongings& own = session().role->state<Belongings>();
    EXPECT_TRUE(RedPointTipsData::HasRedPoint(strengthGoal));
    // The position is noted before undressing, because the weapon will go to the first free place
    // in the bag. The bag must have one, as the result is used unchecked.
    const int32_t free = *own.firstFree(0, own.bagSize());
    client->UndressItem(weapon);
    frames();
    // One missing piece is enough to lose the goal.
    EXPECT_FALSE(RedPointTipsData::HasRedPoint(strengthGoal));
    // own refers to the server's live state, so it now finds the weapon at that place. Using the
    // item puts it on again.
    client->BagUseItem(free, own.at(free)->typeId, 1, 0, 0);
    frames();
    EXPECT_TRUE(RedPointTipsData::HasRedPoint(strengthGoal));
}

}
