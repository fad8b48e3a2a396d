/*
 * Checks the page that raises a worn piece's spirit level, from the rows and labels on screen to
 * the request sent and the piece that results. Each test dresses the veteran through put(), opens
 * the page with visit(), and then picks rows and pays. Row 0 is chosen on opening, so a test about
 * another piece has to call choose() first.
 */
#include "equipment/common/worn_list.h"
#include "messages/EquipAppendSpirit.h"
#include "sandbox/items/belongings_server.h"
#include "tables/EquipAppendSpiritDB.h"
#include "tests/equipment/at_the_smith.h"
#include "ui/kit/show_rows.h"

namespace {

using sandbox::ItemDetail;

struct AppendingSpirit : AtTheSmith {
    static constexpr int32_t appending = 1289, stone = 7106, boots = 80303, shoes = -16;

    static sandbox::Belongings::Item spirited(int32_t type, int32_t level)
    {
        const auto piece = sandbox::Belongings::makeItem(type);
        ItemDetail::spiritLevel.set(*piece, level);
        return piece;
    }
    static Ref<EquipSystemItemData> listRow(int index)
    {
        return shownRows<EquipSystemItemData>(shown<WornList>()->mGrid)[index];
    }
    static void choose(int index)
    {
        tap(listRow(index)->BG->node());
        pass(0.3);
    }
};

TEST_F(AppendingSpirit, RaisesTheChosenPieceForItsCostAndKeepsItsStars)
{
    const auto shod = spirited(boots, 1);
    ItemDetail::stars.set(*shod, 3);
    put(shoes, shod);
    give(stone, 3);
    visit(appending);
    // The sword in row 0 has no spirit yet, so the labels name levels 1 and 2 without the mark for
    // a level in force.
    EXPECT_EQ(read("currentStatus_lbl") + ' ' + read("nextStatus_lbl"), "初醒附灵 通灵附灵");
    EXPECT_EQ(listRow(0)->secondLine_lbl->text() + ' ' + listRow(1)->secondLine_lbl->text(),
              "未附灵 初醒");

    choose(1);
    EXPECT_EQ(read("currentStatus_lbl"), "初醒附灵 (已生效)");
    const int64_t power = hero().mItems.at(shoes)->mComat_effectiveness;
    press("merge_btn");
    EXPECT_EQ(sent<EquipAppendSpirit::C_S_ReqAppendSpirit>("EquipAppendSpirit", 100)->nPos, shoes);
    EXPECT_EQ(read("currentStatus_lbl") + ' ' + listRow(1)->secondLine_lbl->text(),
              "通灵附灵 (已生效) 通灵");
    EXPECT_EQ(hero().mItems.at(shoes)->mComat_effectiveness, power + 350);
    EXPECT_EQ(hero().mItems.at(shoes)->mExcellentStar, 3);
    EXPECT_EQ(belongings().count(stone), 1);

    // The first step took two of the three stones and the next needs three, so this press opens
    // the stone's tip instead. The server holds the very piece that shod points to, which is why
    // its level can be read here.
    press("merge_btn");
    EXPECT_TRUE(shown("matitemtip/灵魄石")) << "one of three is left";
    EXPECT_EQ(ItemDetail::spiritLevel.of(*shod), 2);
}

TEST_F(AppendingSpirit, TheTopLevelAndAMissingRowShowAsSuchAndSendNothing)
{
    // Level 3 is the last one, while 77 has no row in the table.
    put(weapon, spirited(fineSword, 3));
    put(shoes, spirited(boots, 77));
    visit(appending);
    EXPECT_EQ(read("currentStatus_lbl"), "归元附灵 (已满级)");
    EXPECT_TRUE(shown("FullLevelGo"));
    press("merge_btn");
    choose(1);
    EXPECT_EQ(read("currentStatus_lbl") + read("currentAttri_lbl"), "该功能暂未开放");
    EXPECT_FALSE(shown("FullLevelGo"));
    press("merge_btn");
    EXPECT_TRUE(requests("EquipAppendSpirit", 100).empty());
}

TEST_F(AppendingSpirit, FollowsWhatIsPutOnAndTakenOff)
{
    put(shoes, spirited(boots, 2));
    visit(appending);
    put(weapon, spirited(20304, 1));
    EXPECT_EQ(read("currentStatus_lbl"), "初醒附灵 (已生效)");
    put(weapon, nullptr);
    EXPECT_EQ(read("currentStatus_lbl"), "通灵附灵 (已生效)");
    // With the sword gone the boots have moved up to row 0 and row 1 is an empty slot. The new
    // stone must not move the choice back to the boots, which would show the button.
    choose(1);
    give(stone, 1);
    EXPECT_FALSE(shown("merge_btn")) << "the empty slot stays chosen";
    put(shoes, nullptr);
    EXPECT_EQ(read("tips_lbl"), "请先穿戴合适的装备");
    EXPECT_FALSE(shown("merge_btn"));
}

}
