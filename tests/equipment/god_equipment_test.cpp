/*
 * Plays the fusion page through its widgets: pieces go from the bag list into slots, the success
 * rate follows them, and a press sends one request that the sandbox server answers. Tests that
 * need a late, lost or odd answer silence that server first and reply by hand or let time pass.
 * The rest checks how formulas are grouped into tiers and where the page opens.
 */
#include "engine/widgets/label.h"
#include "equipment/fusion/selection_rows.h"
#include "equipment/god/god_equip_panel_data.h"
#include "messages/EquipFusion.h"
#include "tables/FusionSystemDB.h"
#include "tests/equipment/at_the_smith.h"
#include "tests/kit/moved_lists.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;

namespace {

struct GodEquipment : AtTheSmith {
    static constexpr int32_t godEquipment = 1301, shard = 5004;
    static constexpr int32_t armor = 30405, cap = 40405, ring = 50405;

    static Ref<GodEquipPanelData> page() { return shown<GodEquipPanelData>(); }
    static Lines tiers()
    {
        Lines names;
        for (const auto& row : shownRows<MaterialPhaseItemData>(page()->item_grid))
            names.push_back(read(row->name_lbl->node()));
        return names;
    }
    // Sets the flag on the sandbox's own piece and puts it again at the same position. The fusion
    // test relies on it to see a marked piece taken before an unmarked one.
    void bind(int32_t position) const
    {
        const sandbox::Belongings::Item piece = belongings().at(position);
        piece->baseData->itemFlags = 1;
        put(position, piece);
    }
    void tellResult(int32_t outcome)
    {
        const auto result = make<EquipFusion::S_C_EquipFusionResult>();
        result->iResult = outcome;
        replyToWindow(120, 1, result);
    }
    // Counts what was sent since the previous call, so a test can expect 2 and later 0 without
    // subtracting.
    size_t requestsToFuse() { return requests("EquipFusion", 100).size(); }
};

TEST_F(GodEquipment, TheOpenListOfPiecesStaysWhenOneMoreIsLooted)
{
    for (int32_t position = 0; position < 40; ++position)
        put(position, armor);
    visit(godEquipment);
    press("fifth/bg_btn");
    const List<Ref<Grid>> list{page()->bagItem_grid};
    const std::vector<Vec2> start = waysOf(list);
    moveLists(list);
    const std::vector<Vec2> moved = waysOf(list);
    // Without this check, a list that never moved would pass the comparison below.
    EXPECT_NE(moved, start);
    put(40, cap);
    pass(0.5);
    EXPECT_EQ(waysOf(list), moved);

    // The place is kept only while the list is open; opening it again starts from the top.
    page()->CloseBagClick();
    press("fifth/bg_btn");
    EXPECT_EQ(waysOf(list), start);
}

TEST_F(GodEquipment, PiecesAndShardsBecomeAPieceWithAStar)
{
    put(2, armor);
    put(4, cap);
    put(6, ring);
    // This piece is in the bag too but doesn't fit the fusion, so the page counts 3 and not 4.
    put(7, 20304);
    bind(6);
    give(shard, 12);
    visit(godEquipment);
    EXPECT_EQ(read("ownerMatNum_lbl"), "背包中可放入的装备：3");
    tap("fifth/bg_btn");
    pass(0.3);
    // The second row is the cap at position 4. Placing it by hand first is what puts 4 at the head
    // of the request.
    tap(shownRows(page()->bagItem_grid)[1]->find("ground"));
    frames();
    EXPECT_EQ(read("successRate_lbl"), "成功率：30%");
    EXPECT_EQ(read("ownerMatNum_lbl"), "背包中可放入的装备：2");
    press("一键放入");
    EXPECT_EQ(read("successRate_lbl"), "成功率：100%");

    // The second click comes before the answer and must not fuse again: 12 shards less one cost of
    // 10 leave the 2 checked below.
    page()->EquipMergeClick();
    page()->EquipMergeClick();
    frames();
    const auto request = sent<EquipFusion::C_S_ReqEquipFusion>("EquipFusion", 100);
    // The formula's id is the made type followed by its stars: 20505 and 1 give 205051.
    EXPECT_EQ(request->iFormulaId, 205051);
    EXPECT_THAT(request->iPos.view(), ElementsAre(4, 6, 2)) << "as placed, the bound one first";
    const Ref<InterMsg::InterItem> made = hero().mItems.at(1);
    EXPECT_EQ(std::tuple(made->mTypeID, made->mExcellentStar, made->mComat_effectiveness),
              std::tuple(20505, 1, int64_t(12672)));
    EXPECT_EQ(belongings().count(shard), 2);
    EXPECT_EQ(read("successRate_lbl"), "成功率：0%");
}

TEST_F(GodEquipment, ASlotIsEmptiedByTheTipOrByAnyResult)
{
    put(2, armor);
    visit(godEquipment);
    // With the server silent the armor is never used up, so it can be placed again for each result
    // in the loop.
    silenceServer();
    press("一键放入");
    tap("third/bg_btn");
    pass(0.5);
    press("取下");
    EXPECT_EQ(read("successRate_lbl"), "成功率：0%");
    press("equipMerge_btn");
    EXPECT_EQ(requestsToFuse(), 0);
    for (const int32_t result : {0, 1, 2}) {
        press("一键放入");
        EXPECT_EQ(read("successRate_lbl"), "成功率：30%");
        tellResult(result);
        EXPECT_EQ(read("successRate_lbl"), "成功率：0%") << result;
    }
}

TEST_F(GodEquipment, PlacedPiecesStayWhenSomethingElseIsUsedUp)
{
    put(2, armor);
    put(3, 4001);
    visit(godEquipment);
    press("一键放入");
    // Using up an item that isn't placed refreshes the bag but must leave the slots alone.
    put(3, nullptr);
    pass(0.5);
    EXPECT_EQ(read("successRate_lbl"), "成功率：30%");
    // Opens the list first, so that the change of pieces has to reach a list already on the
    // screen.
    tap("fourth/bg_btn");
    put(2, nullptr);
    put(4, cap);
    pass(0.5);
    EXPECT_EQ(read("successRate_lbl"), "成功率：0%");
    EXPECT_EQ(shownRows<MaterialBagItemData>(page()->bagItem_grid)[0]->itemPos, 4);
}

TEST_F(GodEquipment, UsesUpOnlyWhatIsShown)
{
    put(2, armor);
    visit(godEquipment);
    silenceServer();
    press("一键放入");
    press("equipMerge_btn");
    press("equipMerge_btn");
    // The second press is swallowed while the answer is awaited. After ten seconds the page stops
    // waiting, so the third press sends again: 2 requests from 3 presses.
    pass(10);
    press("equipMerge_btn");
    EXPECT_EQ(requestsToFuse(), 2) << "a lost answer ends nothing";

    pass(10);
    part<sandbox::BelongingsServer>().put(session(), 2, sandbox::Belongings::makeItem(cap));
    // Stops at the frame in which the new piece arrives, so that the click falls on a slot filled
    // with the armor that has just gone.
    while (hero().mItems.at(2)->mTypeID != cap)
        frames(1);
    page()->EquipMergeClick();
    frames();
    EXPECT_EQ(requestsToFuse(), 0);
    EXPECT_EQ(read("successRate_lbl"), "成功率：0%");
}

TEST_F(GodEquipment, TiersGoByPhaseStarsAndQuality)
{
    // Types 199 and 300 lie just outside the range that is listed, 200 to 299. The others stand in
    // the wrong order on purpose: phase decides first, 9 before 10, then stars, 4 before 5.
    const struct {
        int32_t type, phase, quality, stars;
    } groups[] = {{200, 10, 1, 1}, {299, 9, 5, 5}, {250, 9, 4, 4}, {199, 1, 1, 1}, {300, 1, 1, 1}};
    JsonDB::FusionSystemDBDict.clear();
    for (int32_t id = 1; const auto& group : groups) {
        FusionSystemDB& formula = row(JsonDB::FusionSystemDBDict, 100 + id);
        formula._mergeID = armor;
        formula._star = group.stars;
        formula._condition = {3, 4, 1};
        FusionSystemDB& head = row(JsonDB::FusionSystemDBDict, id++);
        head._type = group.type;
        head._quality = group.quality;
        // The id has already been raised by the row above, so 99 + id is this group's own formula:
        // for the first group 99 + 2 = 101.
        head._mergePhase = {{group.phase, 99 + id}};
    }
    visit(godEquipment);
    EXPECT_THAT(tiers(), ElementsAre("9阶4星橙色装备", "9阶5星红色装备", "10阶1星绿色装备"));
    EXPECT_FALSE(shown("equipMatItems_tf")) << "no weapon can be made";
    press("一键放入");
    press("equipMerge_btn");
    EXPECT_EQ(requestsToFuse(), 0);
    // Each formula makes the armor, so only this position has something to put on the bench.
    press("posEquip_tf/-6");
    EXPECT_TRUE(shown("equipMatItems_tf"));
    press("posEquip_tf/-4");
    EXPECT_TRUE(shown("equipMatItems_tf")) << "what can be made stays on the bench";
}

TEST_F(GodEquipment, OpensAtWhatAPieceCanBecome)
{
    const auto cape = make<InterMsg::InterItem>();
    cape->mTypeID = 40505;
    cape->mExcellentStar = 1;
    SystemOpenUtil::OpenPanel(godEquipment, cape);
    pass(0.6);
    // A cape of one star leads to the formula for the next star: 40505 and 2 give 405052.
    EXPECT_EQ(page()->currentEquipConfig->_id, 405052);
    EXPECT_EQ(page()->curSelectPhaseItem->star, 2);
}

}
