/*
 * Plays the server's part for the pages of the boss privilege track, its targets and its treasure
 * ring. A test writes the table rows it needs, opens a page, sends it replies or taps it, and then
 * checks what the page shows or asks for. The rows have to be in place before the reply that draws
 * them, since the expected texts come from both. Reading the recorded requests also removes them,
 * so a check sees just what was sent since the last one. Where the server isn't silenced, the
 * local one answers instead.
 */
#include "actors/panel_models/ui_3d_model.h"
#include "bosses/targets/boss_privilege_new_panel.h"
#include "bosses/targets/boss_privilege_panel.h"
#include "bosses/targets/boss_privilege_target_panel.h"
#include "bosses/targets/boss_target_panel.h"
#include "bosses/targets/boss_target_treasure_panel.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "messages/BossPrivilege.h"
#include "messages/BossTarget.h"
#include "messages/DisItem.h"
#include "sandbox/bosses/boss_target_server.h"
#include "sandbox/economy/till_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/BossPrivilegeDB.h"
#include "tables/BossTargetPrivilegeDB.h"
#include "tables/BossTargetTaskDB.h"
#include "tables/BossTargetTaskPanelDB.h"
#include "tables/BossTargetTreasureDB.h"
#include "tables/bufftriggerDB.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

namespace {

using testing::ElementsAre;
using namespace BossTarget;

// The window that replies about the track, the targets and the treasure are sent to. The number
// after it tells them apart, but 7 serves two messages: the result of a draw and the progress of a
// target.
constexpr int32_t window = 1009;

// The awards of 40 levels. The free award of a level is as many potions as its number, and whoever
// has paid gets two things more.
struct BossPrivilegeAwards : Playing {
    BossPrivilegeAwards()
    {
        // A silenced server adds no replies of its own, so the page knows only what tell() sends.
        silenceServer();
        BossTargetPrivilegeDB& track = row(JsonDB::BossTargetPrivilegeDBDict, 7);
        Text free, paid;
        for (int32_t level = 1; level <= 40; ++level) {
            // Levels are joined by '#', so the first goes without one. Level 3 adds "#4001;3;0;0",
            // which is three potions.
            free += fmt::format("{}4001;{};0;0", level > 1 ? "#" : "", level);
            paid += fmt::format("{}5001;1;0;0|41;{};0;1", level > 1 ? "#" : "", level > 20 ? 2 : 1);
        }
        track._freeAwards = free;
        track._payAwards = paid;
        track._exp = "100;200;300";
        track._bigAwardLevel = "10;20;30";
        track._nRechargeType = 360;
        page = open<BossPrivilegePanelData>("bossprivilegepanel");
    }
    // Each state list holds words of 32 bits, one bit for a level: level 1 is bit 0 of the first
    // word and level 33 is bit 0 of the second. A list may be too short for the levels; what is
    // missing counts as unclaimed.
    void tell(int32_t level, const List<int64_t>& free, const List<int64_t>& paid = {},
              bool isBought = false)
    {
        const auto all = make<S_C_PrivilegeAwardsPanel>();
        all->nPrivilegeId = 7;
        all->nLevel = level;
        all->nBuyFlag = isBought;
        all->nFreeAwardState = free;
        all->nPayAwardState = paid;
        replyToWindow(window, 1, all);
        frames(12);
    }
    // Levels count from 1 and rows from 0, so level 33 is row 32. The list has to be filled by
    // tell() first, and claimed levels keep their rows.
    Ref<BossPrivilegeItemData> level(int32_t level) const
    {
        return shownRows<BossPrivilegeItemData>(page->level_grid)[level - 1];
    }
    // Returns a sign for a level's free award and one for its paid award: '+' can be claimed, 'v'
    // is claimed, '-' isn't open yet.
    Text stateOf(int32_t index) const
    {
        const auto row = level(index);
        const auto sign = [](const Ref<Node>& button, const Ref<Node>& mark) {
            // The button is asked first, so '+' wins if the mark is shown beside it.
            return button->active() ? '+' : mark->active() ? 'v' : '-';
        };
        return {sign(row->free_btn, row->freeGot_go), sign(row->pay_btn, row->payGot_go)};
    }
    static constexpr int64_t allOfWord = 0xffffffff;

    Ref<BossPrivilegePanelData> page;
};

TEST_F(BossPrivilegeAwards, AreOpenUpToTheReachedLevel)
{
    // The bits 0b101 claim levels 1 and 3, and the second word claims level 33. Nothing is bought,
    // so no paid award is open even at a reached level.
    tell(33, {0b101, 0b1});
    EXPECT_THAT((Lines{stateOf(1), stateOf(2), stateOf(33), stateOf(34)}),
                ElementsAre("v-", "+-", "v-", "--"));
    // The second word is missing, so nothing above level 32 is claimed.
    tell(33, {0b101}, {0b10}, true);
    EXPECT_THAT((Lines{stateOf(1), stateOf(2), stateOf(33), stateOf(34)}),
                ElementsAre("v+", "+v", "++", "--"));

    // The second tap comes before the answer to the first. A refusal ends the wait and leaves the
    // award to be claimed, so the next tap asks again. An nState of 1 is success.
    level(33)->GetNormalAwardClick();
    level(33)->GetNormalAwardClick();
    EXPECT_EQ(sent<C_S_GetPrivilegeAwards>("BossTarget", 101)->nLevel, 33);
    const auto result = make<S_C_GetPrivilegeAwardsResult>();
    result->nAwardsType = 1;
    result->nLevel = 33;
    replyToWindow(window, 2, result);  // the server refuses
    level(33)->GetNormalAwardClick();
    EXPECT_EQ(sent<C_S_GetPrivilegeAwards>("BossTarget", 101)->nLevel, 33);
    result->nState = 1;
    replyToWindow(window, 2, result);
    EXPECT_EQ(stateOf(33), "v+");
    level(34)->GetNormalAwardClick();
    EXPECT_TRUE(requests("BossTarget", 101).empty());
}

TEST_F(BossPrivilegeAwards, ArePaidForOnce)
{
    tell(1, {});
    tap("lock_btn");
    frames();
    ASSERT_TRUE(shown("commtip/content_lbl"));
    tell(1, {}, {}, true);  // an earlier payment is credited
    // The question was asked before the news of the payment came. Confirming it has to go by the
    // track as it is now, or he would pay twice.
    tap("commtip/确定");
    frames();
    EXPECT_TRUE(requests("CashPoint", 102).empty());
}

TEST_F(BossPrivilegeAwards, MakeRoomForWhatIsLeftToBuy)
{
    // Returns Text, so that the comparison below is by content and not by the address of a
    // literal.
    const auto overlay = [&] {
        return Text(page->allGot_go->active()  ? "nothing left"
                    : page->offer_go->active() ? "offer"
                                               : "levels");
    };
    // The first tuple names the types, and the braces after it convert to them. All 40 free awards
    // are claimed each time, 32 by the first word and 8 by 0xff. Unpaid, that brings the offer.
    // Once paid, the levels stay as long as one paid award is left: 0x7f makes 32 + 7 = 39.
    for (const auto& [paid, isBought, shown] :
         {std::tuple(List<int64_t>{}, false, "offer"),
          {List<int64_t>{}, true, "levels"},
          {List<int64_t>{allOfWord, 0x7f}, true, "levels"},
          {List<int64_t>{allOfWord, 0xff}, true, "nothing left"}}) {
        tell(40, {allOfWord, 0xff}, paid, isBought);
        EXPECT_EQ(overlay(), shown) << isBought;
    }
    // One free award is still to be had, so the offer mustn't cover the levels although nothing is
    // paid.
    tell(40, {allOfWord, 0x7f});
    EXPECT_EQ(overlay(), "levels");

    // The reply names only the track; the offer is worked out from the track's row in the table.
    const Rewards offer = PrivilegeTrack([] {
                              const auto told = make<S_C_PrivilegeAwardsPanel>();
                              told->nPrivilegeId = 7;
                              return told;
                          }())
                              .allPaid();
    ASSERT_EQ(offer.entries.size(), 2);
    // The 5001 of all levels are added up to 40. The 41 isn't, which would give 20 + 40 = 60: it
    // comes once, with the 2 of the upper levels and a negative type.
    EXPECT_EQ(fmt::format("{} {}", offer.entries[0].typeId, offer.entries[0].count), "-41 2");
    EXPECT_EQ(fmt::format("{} {}", offer.entries[1].typeId, offer.entries[1].count), "5001 40");
}

TEST_F(BossPrivilegeAwards, OfPayersAreShownBesideAFreeSkillThatNobodyKnows)
{
    BossTargetPrivilegeDB& track = *JsonDB::BossTargetPrivilegeDBDict.at(7);
    // The row changes after the page was opened and takes effect with the next reply. Level 1 has
    // a free entry that can't be found, which mustn't cost it the paid award. Level 2 has a free
    // entry of three fields instead of four, which leaves its paid side empty too.
    track._freeAwards = "9999;1;0;1#4001;1;0";
    track._payAwards = "5001;1;0;0#5001;1;0;0";
    tell(1, {});
    EXPECT_EQ(level(1)->pay_grid->node()->children().size(), 1);
    EXPECT_TRUE(level(2)->pay_grid->node()->children().empty()) << "its free entry is incomplete";
}

TEST_F(BossPrivilegeAwards, ShowTheNextMilestoneThatIsOutOfSight)
{
    tip("P&B_P_I&1", "level {0}");
    tell(3, {});
    // The milestones are 10, 20 and 30. With the list at its beginning, 10 is the first below the
    // rows in sight; in the second case 20 is already behind, which leaves 30.
    EXPECT_EQ(page->bigLevel_lbl->text(), "level 10");
    tell(25, {0xfffff});  // 20 levels are claimed, so the list begins at level 21
    EXPECT_EQ(page->bigLevel_lbl->text(), "level 30");
}

struct BossTargets : Playing {
    BossTargets()
    {
        silenceServer();
        // Other tasks would add rows of their own, so the table is emptied before these five are
        // written.
        empty(JsonDB::BossTargetTaskDBDict);
        for (const auto& [id, layer] : {std::pair(11, 1), {12, 1}, {13, 1}, {14, 1}, {21, 2}}) {
            BossTargetTaskDB& task = row(JsonDB::BossTargetTaskDBDict, id);
            task._belongType = layer;
            task._targetNum = 5;
            // Only task 11 gives 19031, which its row shows as a number in exp_lbl and not among
            // the items.
            task._awards = id == 11 ? "19031;50|4001;2|5001;3" : "4001;1";
            task._open_panel_uid = "1103;2";
            task._task_icon = "head_Boss_1";
        }
        page = open<BossTargetPanelData>("bosstargetpanel");
    }
    // State 0 is a task in progress, 1 one whose award can be claimed and 2 a claimed one. The
    // progress follows from it: state 1 gives 5, the full _targetNum.
    static List<Ref<BossTargetNode>> nodes(std::vector<std::pair<int32_t, int32_t>> states)
    {
        const List<Ref<BossTargetNode>> nodes;
        for (const auto& [id, state] : states) {
            nodes.add(make<BossTargetNode>());
            nodes.back()->nTaskId = id;
            nodes.back()->nState = state;
            nodes.back()->nSchedule = 5 * state;
        }
        return nodes;
    }
    void tell(std::vector<std::pair<int32_t, int32_t>> states) const
    {
        const auto all = make<S_C_BossTargetPanel>();
        all->nPrivilegeId = 7;
        all->list = nodes(std::move(states));
        replyToWindow(window, 3, all);
    }
    // Taps each task's button. Returns "claim" if that asks for the award, or else the progress.
    Lines tasks()
    {
        Lines shown;
        for (const auto& task : shownRows<BossTargetTaskItemData>(page->task_grid)) {
            task->GetClick();
            // Reading the requests removes them, so the claim of one row isn't taken for that of
            // the next.
            const auto claims = requests("BossTarget", 103);
            shown.push_back(claims.empty() ? task->progress_lbl->text() : "claim");
        }
        return shown;
    }

    Ref<BossTargetPanelData> page;
};

TEST_F(BossTargets, ComeInTheOrderOfTheirUse)
{
    // Tasks 12 and 14 are the ones reported as unfinished below, so tasks() taps them with no
    // panel to open.
    JsonDB::BossTargetTaskDBDict.at(12)->_open_panel_uid = "";
    JsonDB::BossTargetTaskDBDict.at(14)->_open_panel_uid = "";
    // Task 99 isn't in the table and is dropped. Task 21 is claimed, so layer 2 has nothing to
    // show and isn't listed. What can be claimed comes first, and 11 leads although 13 was told
    // before it.
    tell({{12, 0}, {14, 0}, {13, 1}, {99, 1}, {11, 1}, {21, 2}});
    EXPECT_EQ(shownRows(page->layer_grid).size(), 1);
    EXPECT_THAT(tasks(), ElementsAre("claim", "claim", "0/5", "0/5"));
    const auto first = shownRows<BossTargetTaskItemData>(page->task_grid)[0];
    EXPECT_EQ(first->exp_lbl->text(), "50");
    EXPECT_EQ(first->item_grid->node()->children().size(), 2);

    const auto claimed = make<S_C_GetBossTargetAwardResult>();
    claimed->nPrivilegeId = 8;  // an award on another track
    claimed->list = nodes({{11, 2}});
    replyToWindow(window, 4, claimed);
    EXPECT_EQ(shownRows(page->task_grid).size(), 4);
    // Now the track is the shown one, so task 11 leaves the list. Its row passes to a task without
    // 19031 and has to hide that field instead of keeping the 50.
    claimed->nPrivilegeId = 7;
    replyToWindow(window, 4, claimed);
    EXPECT_EQ(shownRows(page->task_grid).size(), 3);
    // The row belongs to another task now.
    EXPECT_FALSE(first->exp_lbl->node()->parent()->active());
}

TEST_F(BossTargets, ShowTwelveAwardsBesideTheButtonThatClaimsThem)
{
    // Twelve entries join the one from the constructor, so the row has to be dragged to reach the
    // last.
    for (int32_t award = 0; award < 12; ++award)
        JsonDB::BossTargetTaskDBDict.at(12)->_awards += "|4001;1";
    tell({{12, 1}});
    EXPECT_TRUE(dragToLast("task_grid/mQua", {-100, 0}));
    // The button must still take a tap after the drag, and the drag itself mustn't have claimed:
    // one request in all.
    tap("task_grid/get_btn");
    EXPECT_EQ(requests("BossTarget", 103).size(), 1);
}

TEST_F(BossTargets, KeepTheChosenLayer)
{
    tell({{11, 1}, {21, 0}});
    tap(shownRows(page->layer_grid)[1]);
    // Layer 1 now has two tasks and layer 2 has one, so a single row proves that the tapped layer
    // is still shown.
    tell({{11, 1}, {12, 1}, {21, 0}});
    EXPECT_EQ(shownRows(page->task_grid).size(), 1);
    const auto progress = make<S_C_UpdateBossTargetTask>();
    progress->list = nodes({{21, 1}});
    // Progress that makes task 21 claimable has to light its layer's mark without a new list.
    replyToWindow(window, 7, progress);
    EXPECT_TRUE(shownRows<BossTargetLayerItemData>(page->layer_grid)[1]->redPoint_go->active());
}

TEST_F(BossTargets, BeginAtTheirTopWhateverHasChanged)
{
    std::vector<std::pair<int32_t, int32_t>> states;
    for (int32_t id = 31; id <= 42; ++id) {
        row(JsonDB::BossTargetTaskDBDict, id)._belongType = 1;
        states.emplace_back(id, 0);
    }
    tell(states);
    const auto place = [&] { return page->task_sv->node()->localPosition().y; };
    const float top = place();
    page->task_sv->setOffset({0, 1});
    // Stops the test if the list hasn't moved, since the last check would then prove nothing.
    ASSERT_GT(place(), top + 50);
    tell(states);
    EXPECT_NEAR(place(), top, 0.01f);
}

struct BossTreasure : Playing {
    BossTreasure()
    {
        silenceServer();
        empty(JsonDB::BossTargetTreasureDBDict);
        for (const int32_t id : {1, 2}) {
            BossTargetTreasureDB& pool = row(JsonDB::BossTargetTreasureDBDict, id);
            pool._id = id;
            Text prizes;
            // The count names the pool and the place: 104 is place 4 of pool 1, and 207 is place 7
            // of pool 2.
            for (int32_t place = 1; place <= 14; ++place)
                prizes += fmt::format("{}4001;{};0;0;0", place > 1 ? "|" : "", 100 * id + place);
            pool._pond = prizes;
            pool._consume = "1;5001;1|10;5001;9";
        }
        tips({"P&B_T_T_P&5"});
        page = open<BossTargetTreasurePanelData>("bosstargettreasurepanel");
    }
    void draw(const List<int32_t>& places) const
    {
        const auto result = make<S_C_LotteryResult>();
        result->nPos = places;
        replyToWindow(window, 7, result);
    }
    static Lines prizes(const ValueList& announced)
    {
        Lines shown;
        for (const Value& news : announced)
            for (const auto& item : news.to<Ref<DisItem::DisplayPanel>>()->listRealGet)
                shown.push_back(std::to_string(item->nCount));
        return shown;
    }
    Lines lit() const
    {
        Lines cells;
        const auto ring = shownRows<BossTargetTreasureAwardItemData>(page->award_tf);
        // Cells are named from 1, as places are in the reply.
        for (int32_t i = 0; i < ring.size(); ++i)
            if (ring[i]->isLit())
                cells.push_back(std::to_string(i + 1));
        return cells;
    }

    Ref<BossTargetTreasurePanelData> page;
    // Members are initialised before the constructor's body, so listening begins before the page
    // opens. The list goes on filling as events arrive, and a test clears it between draws.
    ValueList announced = hear("GetItemEffect_ShowAward");
};

TEST_F(BossTreasure, IsAnnouncedWhereTheLightStops)
{
    // The reply decides how many prizes there are, not the button: a single draw may bring three.
    // {5, 5} has to be announced as two prizes although they share a cell.
    for (const List<int32_t>& places : {List<int32_t>{10}, {3}, {1}, {14}, {2, 9, 13}, {5, 5}}) {
        page->SingleClick();
        EXPECT_EQ(sent<C_S_Lottery>("BossTarget", 104)->nType, 1);
        draw(places);
        // While the light runs, no other draw may be asked for and the prize mustn't be given
        // away.
        page->TenClick();
        EXPECT_TRUE(requests("BossTarget", 104).empty());
        EXPECT_TRUE(prizes(announced).empty());
        pass(12);
        EXPECT_EQ(prizes(announced).size(), places.size());
        EXPECT_THAT(lit(), testing::Contains(std::to_string(places.back())));
        announced.clear();
    }
}

TEST_F(BossTreasure, IsAnnouncedOnceAsItWasDrawn)
{
    draw({8, 101, 16, 2, 24, 0});  // the progress of a target comes by the same reply
    EXPECT_TRUE(lit().empty());
    // A step of the light may be due just as he leaves.
    for (int moment = 0; moment < 4; ++moment) {
        page->SingleClick();
        draw({4});
        pass(1);
        frames(moment);
        // Leaving during the run has to announce the prize at once, and just once.
        tap("change_btn");
        frames();
        EXPECT_THAT(prizes(announced), ElementsAre("104"));
        announced.clear();
        page = open<BossTargetTreasurePanelData>("bosstargettreasurepanel");
    }

    page->SingleClick();
    pass(11);  // the answer is late, and he has turned to another page
    tap(shownRows(page->tag_grid)[1]);
    // He asked on the page of pool 1, so place 4 is 104 and not 204. The ring has the places 1 to
    // 14, so 15 and 0 are left out.
    draw({4, 15, 0});  // places that the ring doesn't have
    frames();
    EXPECT_THAT(prizes(announced), ElementsAre("104"));

    announced.clear();
    // Without the run there is no need to wait for the light: both cells are lit together, and
    // both prizes are announced in the order drawn.
    page->JumpAnimClick();
    page->TenClick();
    draw({2, 7});
    frames();
    EXPECT_THAT(lit(), ElementsAre("2", "7"));
    EXPECT_THAT(prizes(announced), ElementsAre("202", "207"));
}

TEST_F(BossTreasure, AnEmptyDrawIsAnAnswerButATargetsProgressIsNone)
{
    page->SingleClick();
    // This is no answer to the draw, so the second tap sends nothing and two taps make one
    // request. An empty list does end the wait, and the third tap asks again.
    draw({8, 101, 16, 2, 24, 0});
    page->SingleClick();
    EXPECT_EQ(requests("BossTarget", 104).size(), 1);
    draw({});
    page->SingleClick();
    EXPECT_EQ(requests("BossTarget", 104).size(), 1);
}

TEST_F(BossTreasure, ShowsEachPrizeWhateverItsNotesSayAndAGreatOneAsHeWouldWearIt)
{
    BossTargetTreasureDB& pool = *JsonDB::BossTargetTreasureDBDict.at(2);
    // The fields between the count and the last one hold words and gaps here, which mustn't cost a
    // prize its cell. The first prize has 1 at its end and is the one marked as great.
    pool._pond = "4001;7;red;;1|4001;8;;blue;0";
    pool._bigAward = "2;61002";
    tap(shownRows(page->tag_grid)[1]);
    pass(0.5);
    Lines cells;
    for (const auto& cell : shownRows<BossTargetTreasureAwardItemData>(page->award_tf)) {
        const auto icon = cell->item_tf->below<PubItemInitData>();
        cells.push_back(icon ? fmt::format("{}{}", icon->itemParam->mZipNum,
                                           cell->bigMark_go->active() ? "!" : "")
                             : "empty");
    }
    EXPECT_THAT(cells, ElementsAre("7!", "8"));
    EXPECT_TRUE(page->model_spr->node()->component<UI3DModel>()->modelInstance);
}

struct BossPrivileges : Playing {};

TEST_F(BossPrivileges, CostNothingWithoutATap)
{
    silenceServer();
    empty(JsonDB::BossPrivilegeDBDict);
    for (const int32_t id : {1, 2, 3})
        row(JsonDB::BossPrivilegeDBDict, id)._desp = std::to_string(id);
    const auto page = open<BossPrivilegeNewPanelData>("bossprivilegenewpanel");
    const auto all = make<BossPrivilege::S_C_OpenPanel>();
    // Number 9 isn't in the table and is left out; the others are told out of order and have to be
    // sorted.
    for (const int32_t id : {3, 9, 1, 2}) {
        all->list.add(make<BossPrivilege::PanelData>());
        all->list.back()->nId = id;
        all->list.back()->nActive = id == 1;
    }
    replyToWindow(2035, 1, all);
    Lines rows;
    for (const auto& row : shownRows<BossPrivilegeNewItemData>(page->row_grid))
        rows.push_back(row->desc_lbl->text() + (row->active_go->active() ? "!" : ""));
    EXPECT_THAT(rows, ElementsAre("1!", "2", "3"));

    const auto next = make<BossPrivilege::S_C_RisePrivilege>();
    next->bCanRise = true;
    next->nId = 351;
    // He hasn't tapped yet, so permission to rise mustn't open the question of payment.
    replyToWindow(2035, 2, next);
    frames();
    EXPECT_FALSE(shown("commtip/content_lbl"));
    tap("levelUp_btn");
    // This refusal has to leave his tap waiting, or the reply after it would be taken for one he
    // never asked for.
    session().refuse("背包已经满了");  // a refusal of something else
    frames();
    replyToWindow(2035, 2, next);
    frames();
    EXPECT_TRUE(shown("commtip/content_lbl"));
}

TEST_F(BossPrivileges, BringFurtherFightsToTheOpenPage)
{
    constexpr struct {
        int32_t grade;
        const char *page, *list, *label, *before, *after;
    } privileges[] = {
        {351, "personalbosspanel", "7000", "fresh_lbl", "次数 2/2", "次数 3/3"},
        {352, "vipbosspanel", "5000", "label_VipCanCallNum_lbl", "今日还可召唤3次",
         "今日还可召唤5次"},
    };
    // The texts before the payment are those of a hero without any privilege.
    session().role->state<sandbox::BossTargetServer::Privilege>().active.clear();
    for (const auto& [grade, page, list, label, before, after] : privileges) {
        openPanel(page);
        Global::SendLuaMsg("bosswindow", 100, list);
        frames();
        EXPECT_EQ(read(label), before);
        // The page stays open while the payment is credited, so its label has to change by itself:
        // from 2 fights to 3, and from 3 calls left today to 5.
        part<sandbox::TillServer>().credit(session(), grade);
        frames();
        EXPECT_EQ(read(label), after);
    }
}

TEST_F(BossPrivileges, ShareAWindowWithTheirTargets)
{
    silenceServer();
    BossTargetPrivilegeDB& track = row(JsonDB::BossTargetPrivilegeDBDict, 7);
    track._exp = "100;200;300";
    const auto page = open<BossPrivilegeTargetPanelData>("bossprivilegetargetpanel");
    // Opening with 3 leads straight to the treasure and hides the top bar. After an empty Init,
    // the click on the privileges has to close the treasure again.
    page->Init(3);
    frames();
    EXPECT_TRUE(shown("bosstargettreasurepanel"));
    EXPECT_FALSE(page->topBar_go->active());
    page->Init({});
    page->PrivilegeClick();
    frames();
    EXPECT_FALSE(shown("bosstargettreasurepanel"));

    const auto told = make<S_C_PrivilegeAwardsPanel>();
    told->nPrivilegeId = 7;
    // The entry of _exp for the next level is counted from 0 by the present one: level 2 takes the
    // third, 300. Level 3 finds none left, so the text for the top appears and the button for more
    // experience goes.
    for (const auto& [level, text] : {std::pair(2, "50/300"), {3, "top"}}) {
        tip("P&B_P_T_P&6", "top");
        told->nLevel = level;
        told->nExp = 50;
        replyToWindow(window, 1, told);
        EXPECT_EQ(page->exp_lbl->text(), text);
        EXPECT_EQ(page->getExp_btn->active(), level == 2);
    }
}

struct LocalTreasure : Playing {};

TEST_F(LocalTreasure, BringsThePointsThatItsShopTakes)
{
    constexpr int32_t points = 19013;
    // The purse is a reference to his things, so each count is the present one, while the number
    // he had is kept as a copy.
    const auto& purse = session().role->state<sandbox::Belongings>();
    const int64_t had = purse.count(points);
    openPanel("bosstargettreasurepanel");
    // The local server answers this draw. It brings 10 points, and the label has to agree with the
    // purse.
    tap("抽1次");
    frames();
    EXPECT_EQ(purse.count(points), had + 10);
    EXPECT_EQ(read("point_lbl"), fmt::format("寻宝积分：{}", had + 10));
}

}
