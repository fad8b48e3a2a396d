/*
 * Checks the fusion of materials and pieces, through the windows as well as through the logic that
 * decides on red points and on which pieces may be used. Tests put items into the bag on the
 * server, let frames pass until the client knows of them, and then compare labels, red points and
 * the merge requests sent. Several rewrite a formula's table row first, so that the amounts and
 * levels that matter stand in the test itself.
 */
#include "config/json_db.h"
#include "equipment/fusion/material_system_logic.h"
#include "equipment/fusion/material_system_panel_data.h"
#include "equipment/fusion/selection_rows.h"
#include "equipment/fusion/up_equip_panel_data.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "tables/FusionSystemDB.h"
#include "tables/GuardEqpUpGradeDB.h"
#include "tables/itemdefDB.h"
#include "tables/ornament_fusionDB.h"
#include "tests/equipment/at_the_smith.h"
#include "ui/kit/show_rows.h"
#include "ui/windows/menu_info.h"

using LogicLibrary::MaterialSystemLogic;
using testing::ElementsAre;

namespace {

struct Fusion : Playing {
    static constexpr int32_t shard = 7611, crystal = 7612, xianStone = 7601;

    Fusion() : Playing(Beginner) {}

    // Gives back the piece as the hero's record holds it after the frames have brought it there.
    // Tests change its fields directly, which affects what the client sees without a message from
    // the server.
    Ref<InterMsg::InterItem> lay(int32_t position, int32_t type) const
    {
        part<sandbox::BelongingsServer>().put(session(), position,
                                              sandbox::Belongings::makeItem(type));
        frames();
        return hero().mItems.at(position);
    }
    // With job 0 the piece suits every hero.
    void defineGrade(int32_t type, int32_t phase, int32_t quality, int32_t job = 0) const
    {
        itemdefDB& item = defineItem(type);
        item._phase = phase;
        item._quality = quality;
        item._need_job = job;
        item._need_level = 200;  // else the hero would put the piece on
    }
    const Ref<MaterialSystemLogic> logic = ModelManager::Get<MaterialSystemLogic>();
};

using FusionTab = AtTheSmith;

TEST_F(FusionTab, IsRedUntilTheLastPossibleMerge)
{
    give(Fusion::shard, 5);
    visit(1047);
    // The point is kept from before the merge, so the second check shows that the same node goes
    // out, without the page being opened again.
    const Ref<Node> red = shown("1047")->component<MenuInfo>()->singleRedPoint;
    EXPECT_TRUE(red->active());
    press("merge_btn");
    EXPECT_FALSE(red->active());
}

TEST_F(Fusion, MergesAsOftenAsChosenAndThenNamesWhatIsLacking)
{
    // Four crystals last for two merges at two each, and the eleven shards would not allow fewer.
    give(shard, 11);
    give(crystal, 4);
    const ValueList tips = hear("MatItemTip_Show_Tip");
    open<MaterialSystemPanelData>("materialsystempanel", xianStone);
    EXPECT_EQ(read("targetItemName_lbl"), "神品石");
    tap("仙品石");
    frames();
    tap("add_btn");
    // The number starts at 1, the first tap makes it 2 and this one changes nothing.
    tap("add_btn");
    EXPECT_EQ(read("mergeNum/num_lbl"), "2") << "the scarcer material sets the limit";

    tap("merge_btn");
    frames();
    const auto merges = requests(Id::cReqGemStoneFusion);
    ASSERT_EQ(merges.size(), 1);
    // The request names the group, the formula and the number of merges.
    EXPECT_EQ((merges[0].as<int32_t, int32_t, int32_t>()), std::tuple(102, xianStone, 2));
    // After the merge the choice goes back to 1, even though not even one more merge can be paid.
    EXPECT_EQ(read("mergeNum/num_lbl"), "1");

    tap("merge_btn");
    frames();
    EXPECT_TRUE(requests(Id::cReqGemStoneFusion).empty());
    ASSERT_EQ(tips.size(), 1);
    // The tip names the crystal, the material that ran out, and not the shard, of which some are
    // left.
    EXPECT_EQ(tips[0].to<ValueMap>().at("typeid").to<int32_t>(), crystal);
}

TEST_F(Fusion, SilverThatComesMeanwhileLetsTheMergeGoOut)
{
    constexpr int32_t silver = 19011;
    row(JsonDB::FusionSystemDBDict, xianStone)._consume = {{shard, 1}, {silver, 500}};
    give(shard, 9);
    // Ten short of the 500 that one merge costs. With 1510 more there are 2000, enough for four,
    // so the number can be raised to 2.
    give(silver, 490);
    open<MaterialSystemPanelData>("materialsystempanel", xianStone);
    tap("仙品石");
    frames();
    give(silver, 1510);
    frames();
    tap("add_btn");
    // New items make the page reckon again, but they may not reset the number that was chosen.
    give(shard, 1);
    give(silver, 1);
    frames();
    EXPECT_EQ(read("mergeNum/num_lbl"), "2") << "loot leaves his choice alone";
    tap("merge_btn");
    frames();
    EXPECT_EQ(requests(Id::cReqGemStoneFusion).size(), 1);
}

TEST_F(Fusion, ASecondTapMergesNoMore)
{
    give(shard, 20);
    give(crystal, 20);
    open<MaterialSystemPanelData>("materialsystempanel");
    // No answer comes, so the second tap meets a merge that is still open.
    silenceServer();
    tap("merge_btn");
    tap("merge_btn");
    frames();
    EXPECT_EQ(requests(Id::cReqGemStoneFusion).size(), 1);
}

TEST_F(Fusion, AUsedUpStackIsCountedAgain)
{
    give(shard, 5);
    const auto panel = open<MaterialSystemPanelData>("materialsystempanel");
    const auto heading = shownRows<MaterialTypeItemData>(panel->typeItem_grid).front();
    EXPECT_TRUE(heading->redPoint_go->active());
    // The whole stack goes, so no item remains whose new count could be read. The page must take
    // the absence for zero.
    part<sandbox::BelongingsServer>().subtract(session(), shard, 5);
    frames();
    EXPECT_FALSE(heading->redPoint_go->active());
    EXPECT_EQ(read("makeNum_go/num_lbl"), "0");
    tap("merge_btn");
    frames();
    EXPECT_TRUE(requests(Id::cReqGemStoneFusion).empty());
}

TEST_F(Fusion, ListsOneFormulaOfAGroupBetweenTheHeadings)
{
    FusionSystemDB& twin = row(JsonDB::FusionSystemDBDict, 9);
    twin._type = 101;
    // The twin shows the same item as a formula that is already in the group, so the list stays at
    // two rows and does not grow to three.
    twin._showItemID = twin._mergeID = 1170;
    const auto panel = open<MaterialSystemPanelData>("materialsystempanel");
    const auto formulas = shownRows(panel->item_grid), headings = shownRows(panel->typeItem_grid);
    ASSERT_EQ(formulas.size(), 2);
    // Higher on the screen means a larger y: heading, its two formulas, then the next heading. An
    // open group pushes the later headings down.
    EXPECT_GT(headings[0]->position().y, formulas[0]->position().y);
    EXPECT_GT(formulas[1]->position().y, headings[1]->position().y);
    // Tapping the heading of the open group folds it up.
    tap("锻造材料");
    frames();
    EXPECT_TRUE(shownRows(panel->item_grid).empty());
}

TEST_F(Fusion, OffersOnlyUntouchedPiecesOfTheGrade)
{
    defineGrade(29001, 4, 3);
    defineGrade(29002, 4, 3, hero().mJob + 1);
    // Phase and quality are swapped against the grade asked for, 4 and 3, so this piece has to be
    // left out.
    defineGrade(29003, 3, 4);
    lay(0, 29001);
    lay(1, 29002);
    lay(2, 29003);
    // The next three each carry one thing that was spent on them: a level, a prayer value and a
    // spirit level. One of them is enough to keep a piece from being offered.
    lay(3, 29001)->mUpgradeCount = 1;
    lay(4, 29001)->mWashPrayAdd6 = 1;
    lay(5, 29001)->mSpiritLevel = 1;
    lay(6, 29001)->mExcellentStar = 2;
    const auto offered = [&](int32_t stars, bool ownJob, const List<int32_t>& chosen) {
        std::vector<int32_t> positions;
        for (const auto& item : logic->GetEquipBagItemList(4, 3, stars, ownJob, chosen))
            positions.push_back(item->mPosition);
        return positions;
    };
    // The arguments are the number of stars, whether only the hero's own job counts, and the
    // positions already taken. The piece with two stars is left out at 0 and is the only one at 2.
    EXPECT_THAT(offered(0, false, {}), ElementsAre(0, 1));
    EXPECT_THAT(offered(0, true, {}), ElementsAre(0));
    EXPECT_THAT(offered(0, false, {0}), ElementsAre(1));
    EXPECT_THAT(offered(2, false, {}), ElementsAre(6));
}

TEST_F(Fusion, PiecesFillThePlacesThatMaterialsLeave)
{
    defineGrade(29001, 4, 3);
    FusionSystemDB& formula = row(JsonDB::FusionSystemDBDict, 9);
    formula._type = 200;
    formula._consume = {{shard, 1}, {crystal, 1}};
    // Five places have to be filled. Shard and crystal take two of them, so the two pieces in the
    // bag leave one open and the third, laid at 9 below, closes it.
    formula._condition = {4.5f, 3, 0};
    lay(0, 29001);
    lay(1, 29001);
    give(shard, 1);
    give(crystal, 1);
    const auto host = open<UpEquipPanelData>("upequippanel");
    const auto group = open<MaterialPhaseItemData>("materialphaseitem");
    group->InitData("4_3", {{9, JsonDB::FusionSystemDBDict.at(9)}});
    group->RefreshRedPoint();
    pass(0.4);
    EXPECT_FALSE(host->equipTagRP_go->active());
    EXPECT_FALSE(group->redpoint_go->active());

    lay(9, 29001);
    group->RefreshRedPoint();
    // The red points are not up to date at once after the refresh, hence the pause before they are
    // read.
    pass(0.4);
    EXPECT_TRUE(host->equipTagRP_go->active());
    EXPECT_TRUE(group->redpoint_go->active());
}

TEST_F(Fusion, AWornJewelOrGuardStepsOnWithMaterialsLevelAndANextPiece)
{
    lay(-40, 200001);
    lay(-44, 220000);
    give(shard, 3);
    for (const int32_t kind : {1, 2}) {
        // The row's key is the worn type times ten plus the kind: 2000011 and 2000012 for the
        // jewel 200001.
        ornament_fusionDB& step = row(JsonDB::ornament_fusionDBDict, 2000010 + kind);
        step._need_item = {{shard, 3}};
        step._next_equip_id = 200002;
        // Kind 1 asks for level 1, which the hero has, and kind 2 for level 2. Everything else is
        // equal, so the level alone makes the difference.
        step._need_level = kind;
    }
    logic->CheckJewelryRp();
    EXPECT_TRUE(logic->jewelryRpDic.at(200001).at(1));
    EXPECT_FALSE(logic->jewelrySystemRpDic.at(2)) << "he is of level 1";
    // A next piece of 0 means the end of the line, and then neither materials nor level light the
    // point.
    row(JsonDB::ornament_fusionDBDict, 2000011)._next_equip_id = 0;
    logic->CheckJewelryRp();
    EXPECT_FALSE(logic->jewelrySystemRpDic.at(1));

    GuardEqpUpGradeDB& step = row(JsonDB::GuardEqpUpGradeDBDict, 220000);
    step._consume = {{shard, 3}};
    step._getEqpId = 229001;
    for (const int32_t needed : {1, 2}) {
        // For a guard the level is read from the piece it turns into, not from the step. The point
        // under key 1 was just seen dark, so it is the guard that lights it in the first pass.
        defineItem(229001)._need_level = needed;
        logic->CheckGuardRp();
        EXPECT_EQ(logic->jewelrySystemRpDic.at(1), needed == 1);
    }
}

}
