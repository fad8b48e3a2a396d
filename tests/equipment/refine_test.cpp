/*
 * Exercises refining, where a stone from the bag puts one of its attributes into a slot of the
 * worn piece. A press sends request 100, the result comes back as message 89/0, and a marker runs
 * along the stone's attributes until it stops on the drawn one. If the slot was full, the player
 * then keeps the new attribute with request 102 or takes back the old one with 101; an empty slot
 * is kept at once. Tests that silence the server send the result themselves and so choose its
 * moment.
 */
#include "engine/widgets/list.h"
#include "equipment/refine/refine_panel_data.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/refine/refine_server.h"
#include "tests/equipment/at_the_smith.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using namespace AllTargetSpace;

namespace {

struct Refining : AtTheSmith {
    static constexpr int32_t refining = 1202, weaponStone = 7412, robeStone = 7413;

    void holdStone(int32_t position, const List<int32_t>& attributes, int32_t type = weaponStone)
    {
        put(position, sandbox::RefineServer::makeMaterial(type, attributes));
    }
    // Changes the fixture's sword in place and puts it on again so that the page hears of it.
    // Slots count from 0, so a list of three leaves slot 3 as the first empty one.
    void refineSword(const List<int32_t>& attributes)
    {
        sword->refineData->refineIdList = attributes;
        put(weapon, sword);
    }
    // Plays the server's part: it names the drawn attribute and the record by which an undo refers
    // to this draw.
    void answer(int32_t attribute, uint32_t record)
    {
        const auto result = make<SCMsg_Refine_Wash_Result>();
        result->iNewAttrID = attribute;
        result->uiRecID = record;
        replyToWindow(89, 0, result);
    }
};

TEST_F(Refining, FillsAnEmptySlotAtOnceButAsksBeforeAnAttributeIsLost)
{
    refineSword({1, 1, 1});
    // The robe's stone lies first in the bag but does not suit a weapon, so the draw has to take
    // the stone at 6.
    holdStone(2, {2}, robeStone);
    holdStone(6, {4});
    holdStone(7, {5});
    visit(refining);
    EXPECT_EQ(read("leftGrid/4/attrLab"), "更高品质的装备开启");
    // Slot 4 is closed at this quality, so the tap changes nothing and the draw goes to slot 3.
    press("leftGrid/4/ground");
    press("开始炼化");
    const auto wash = sent<CSMsg_Refine_Wash>("refine", 100);
    EXPECT_EQ(std::tuple(wash->iDestPos, wash->iDestItemTypeID, wash->iDestRefineAttrIndex,
                         wash->iSrcPos, wash->iSrcItemTypeID),
              std::tuple(weapon, fineSword, 3, 6, weaponStone));
    EXPECT_EQ(requests("refine", 102).size(), 1);
    EXPECT_EQ(read("leftGrid/3/attrLab"), "防御 +24 (2级)");

    const int64_t power = hero().mAllce;
    // Slot 3 is full now, so this draw only proposes attribute 5 beside the old 4. The hero's
    // power must not move before he decides.
    press("开始炼化");
    EXPECT_EQ(read("mResultLastAttrLab"), "防御 +24 (2级)");
    EXPECT_EQ(read("mResultNewAttrLab"), "破甲 +60 (6级)");
    EXPECT_EQ(hero().mAllce, power) << "nothing is decided yet";
    press("还原");
    EXPECT_EQ(read("leftGrid/3/attrLab"), "防御 +24 (2级)");
    // Both weapon stones are spent and the robe's stone does not count, so the page offers to get
    // more.
    EXPECT_TRUE(shown("获取材料"));
}

TEST_F(Refining, FillsTheTappedSlotAndLeavesThoseBeforeItEmpty)
{
    refineSword({1});
    holdStone(0, {4});
    holdStone(1, {5});
    visit(refining);
    press("leftGrid/3/ground");
    press("开始炼化");
    EXPECT_EQ(sent<CSMsg_Refine_Wash>("refine", 100)->iDestRefineAttrIndex, 3);
    EXPECT_EQ(read("leftGrid/3/attrLab"), "防御 +24 (2级)");
    EXPECT_EQ(read("leftGrid/1/attrLab"), Global::GetTip("R_P_D_11335"));
    // After the fill the choice falls back to slot 1, the first one still empty.
    press("开始炼化");
    EXPECT_EQ(sent<CSMsg_Refine_Wash>("refine", 100)->iDestRefineAttrIndex, 1);
}

TEST_F(Refining, TheChosenSlotStaysWhileThePieceOnlyWearsOut)
{
    refineSword({1});
    holdStone(0, {2, 3});
    visit(refining);
    press("leftGrid/0/ground");
    // The same sword is sent again, as happens when it loses durability. A choice made afresh
    // would move to slot 1, the first empty one, so index 0 shows that the tap was remembered.
    put(weapon, sword);
    press("开始炼化");
    EXPECT_EQ(sent<CSMsg_Refine_Wash>("refine", 100)->iDestRefineAttrIndex, 0);
}

TEST_F(Refining, APieceWithoutSlotsIsRefusedOnce)
{
    row(JsonDB::itemdefDBDict, fineSword)._refine_cnt = 0;
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    visit(refining);
    // Each round lowers the durability and sends the piece again. The visit and both updates
    // together may give one notice.
    for (const int32_t wear : {1, 2}) {
        sword->baseData->duration -= wear;
        put(weapon, sword);
    }
    EXPECT_EQ(texts(notices), Lines{Global::GetTip("R_P_D_11334")});
}

TEST_F(Refining, ADrawIsUndoneOnlyOnItsOwnPiece)
{
    refineSword({1, 1, 1, 1});
    holdStone(0, {5});
    visit(refining);
    press("leftGrid/0/ground");
    press("开始炼化");
    ASSERT_TRUE(shown("还原"));
    put(weapon, fineSword);  // automatic dressing may put on another sword
    press("还原");
    // An undo that went by the place alone would write the old attribute into this new sword,
    // which has none.
    EXPECT_TRUE(belongings().at(weapon)->refineData->refineIdList.empty());
}

TEST_F(Refining, TheMarkerStopsOnTheResultWhateverIsTappedMeanwhile)
{
    refineSword({1});
    holdStone(0, {2, 3, 4, 5});
    visit(refining);
    silenceServer();
    press("leftGrid/0/ground");
    press("开始炼化");
    // Attribute 4 is third on the stone, so the marker must stop at child 2. Read as a signed
    // 32-bit number, 0x80000001 is INT32_MIN + 1, and the undo must return exactly these bits.
    answer(4, 0x80000001);
    // Neither the tap on another slot nor the second press may count while the marker runs: one
    // request goes out, and the result still shows the old attribute of slot 0.
    press("leftGrid/1/ground");
    press("开始炼化");
    EXPECT_EQ(requests("refine", 100).size(), 1);
    EXPECT_FALSE(shown("保留"));

    ASSERT_TRUE(until([] { return bool(shown("保留")); }, 5));
    EXPECT_NEAR(shown("rightSelect")->position().y, shown("rightGrid")->child(2)->position().y,
                1e-4);
    EXPECT_EQ(read("mResultLastAttrLab"), "攻击 +36 (3级)");
    press("还原");
    EXPECT_EQ(sent<CSMsg_Refine_Wash_Recover>("refine", 101)->uiRecID, INT32_MIN + 1);
}

TEST_F(Refining, WhoeverLeavesIsStillAskedAboutTheOldAttribute)
{
    // The page is closed before the answer, right after it, or once the choice is on screen. In
    // each case the choice must come up again and still know record 7.
    const std::function<void()> untilClosed[] = {
        [this] {
            UIManager::CloseAll();
            frames();
            answer(4, 7);
        },
        [this] {
            answer(4, 7);
            UIManager::CloseAll();
        },
        [this] {
            answer(4, 7);
            EXPECT_TRUE(until([] { return bool(shown("keep_btn")); }, 9));
            UIManager::CloseAll();
        },
    };
    refineSword({1});
    holdStone(0, {2, 3, 4});
    for (const auto& close : untilClosed) {
        // The server answers while the page is opened and falls silent just before the draw, so
        // the only result is the one that the closing step sends.
        server->isSilent = false;
        visit(refining);
        press("leftGrid/0/ground");
        silenceServer();
        press("开始炼化");
        close();
        pass(0.5);
        press("还原");
        EXPECT_EQ(sent<CSMsg_Refine_Wash_Recover>("refine", 101)->uiRecID, 7);
        EXPECT_TRUE(requests("refine", 102).empty());
    }
}

TEST_F(Refining, WhoCannotPayForTheOldAttributeMayChooseAgain)
{
    refineSword({1});
    holdStone(0, {5});
    visit(refining);
    press("leftGrid/0/ground");
    silenceServer();
    press("开始炼化");
    answer(5, 1);
    // The price is raised after the draw, beyond what he can pay. Restoring then sends nothing and
    // leaves the choice open, even after everything was closed, until he keeps the new attribute.
    setting("LIANHUA_RES_MONEY", "2000000000");
    press("还原");
    EXPECT_TRUE(shown("keep_btn"));
    UIManager::CloseAll();
    pass(0.5);
    press("还原");
    EXPECT_TRUE(requests("refine", 101).empty());
    press("保留");
    EXPECT_EQ(requests("refine", 102).size(), 1);
}

TEST_F(Refining, TheChosenMaterialStaysUntilItIsUsedUp)
{
    const auto two = sandbox::RefineServer::makeMaterial(weaponStone, {2});
    two->baseData->zipNum = 2;
    put(3, two);
    holdStone(1, {5});
    visit(refining);
    press("更换材料");
    for (const auto& cell : shownRows<RefineCaiLiaoItemData>(shown<RefinePanelData>()->caiLiaoGrid))
        if (cell->BagItem() && cell->BagItem()->mPosition == 3)
            cell->IconBGClick();
    frames();
    press("确定");
    // The stack of two at 3 was chosen by hand and serves two draws, although position 1 comes
    // earlier in the bag. The third draw falls back to 1.
    for (const int32_t position : {3, 3, 1}) {
        press("开始炼化");
        pass(1);
        EXPECT_EQ(sent<CSMsg_Refine_Wash>("refine", 100)->iSrcPos, position);
    }
}

TEST_F(Refining, ADrawThatHeLeavesCountsAllTheSame)
{
    refineSword({1});
    holdStone(0, {2, 3, 4, 5});
    visit(refining);
    const int64_t power = hero().mAllce;
    press("leftGrid/0/ground");
    press("开始炼化");
    UIManager::CloseAll();
    EXPECT_EQ(hero().mAllce, power);
    // The new power may show only when the marker would have stopped, and six seconds cover that.
    // The stone does not offer the old attribute 1, so the draw is bound to change something.
    pass(6);
    EXPECT_EQ(hero().mAllce, sandbox::CharacterServer::fightPower(*session().role));
    EXPECT_NE(hero().mAllce, power);
}

TEST_F(Refining, NoAnswerBlocksTheButtonForGood)
{
    holdStone(0, {2, 3});
    visit(refining);
    silenceServer();
    // A refusal, ten seconds of silence and a result each have to free the button. The result
    // names attribute 5, which this stone with 2 and 3 does not offer, and must free it all the
    // same.
    const std::function<void()> answers[] = {[this] { replyToWindow(89, 1); }, [] { pass(10); },
                                             [this] { answer(5, 1); }};
    press("开始炼化");
    for (const auto& give : answers) {
        // The request of the previous press is dropped first, so the one counted below comes from
        // the press after the ending.
        requests();
        give();
        press("开始炼化");
        EXPECT_EQ(requests("refine", 100).size(), 1);
    }
}

TEST_F(Refining, ThePageFollowsThePieceThatIsWorn)
{
    refineSword({1});
    holdStone(0, {2, 3});
    visit(refining);
    put(weapon, fineSword);
    EXPECT_NE(read("leftGrid/0/attrLab"), "攻击 +36 (3级)");
    put(weapon, nullptr);
    press("开始炼化");
    EXPECT_TRUE(requests("refine", 100).empty());
}

TEST_F(Refining, ALateAnswerKeepsItsMaterialUntilTheMarkerHasStopped)
{
    refineSword({1, 1, 1, 1});
    holdStone(0, {2, 3, 4});
    holdStone(1, {5});
    const auto panel = open<RefinePanelData>("refinepanel");
    silenceServer();
    press("leftGrid/0/ground");
    press("开始炼化");
    pass(10);
    press("更换材料");
    // The answer comes after the wait has been given up and while the list of materials is open.
    // If the stone picked next took over at once, the marker would have no 4 to stop on, since
    // that stone offers only 5.
    answer(4, 1);
    panel->caiLiaoGrid->node()->child(1)->component<RefineCaiLiaoItemData>()->IconBGClick();
    frames();
    panel->CaiLiaoOk();
    EXPECT_TRUE(until([&] { return panel->resultPanel->active(); }, 6));
}

TEST_F(Refining, AStoneAsShopsGiveItOffersThreeAttributes)
{
    refineSword({1, 1, 1});
    give(weaponStone, 1);
    const auto stone = std::ranges::find(belongings().items, weaponStone,
                                         [](const auto& held) { return held.second->typeId; });
    ASSERT_NE(stone, belongings().items.end());
    // Noted before the draw, which uses the stone up.
    const List<int32_t> offered = stone->second->refineData->refineIdList;
    EXPECT_EQ(std::set(offered.view().begin(), offered.view().end()).size(), 3);
    visit(refining);
    // Slot 4 is closed, so the draw goes to slot 3 and the list grows from three entries to four.
    press("leftGrid/4/ground");
    press("开始炼化");
    const List<int32_t>& refined = belongings().at(weapon)->refineData->refineIdList;
    ASSERT_EQ(refined.size(), 4);
    EXPECT_TRUE(offered.contains(refined[3]));
}

}
