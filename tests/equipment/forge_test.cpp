/*
 * Drives the strengthening, goal and advancement windows of the client against a sandbox server
 * and checks what they show and what they ask for. A test dresses the hero, opens a page by its
 * function number, taps nodes by name, and then reads labels, list rows and request lines. Reading
 * the requests also empties them, so a call whose result is dropped marks the point from which the
 * next check counts. Where an answer has to be late, lost or made up, the test silences the server
 * or hands the reply to the window itself.
 */
#include "equipment/advance/equip_advance_logic.h"
#include "equipment/goals/equipment_goals.h"
#include "equipment/strengthen/equip_up_grade_logic.h"
#include "equipment/window/equip_system.h"
#include "messages/AllTargetSpace.h"
#include "messages/upgrade.h"
#include "protocol/records/item.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/prayer/prayer_server.h"
#include "sandbox/growth/dragon_gods/dragon_god_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/EquipAppendSpiritDB.h"
#include "tables/EquipUpgradeDB.h"
#include "tables/TargetAttriDB.h"
#include "tables/upgradesys_luaDB.h"
#include "tests/equipment/dressed.h"
#include "tests/kit/guides.h"
#include "ui/kit/show_rows.h"
#include "ui/windows/bq_window_mgr.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The helpers look up the page and its rows anew on each call, so a test does not go on with a row
// that was rebuilt after a change of the worn pieces.
struct Strengthening : Dressed {
    static Ref<EquipUpGradeData> page() { return shown<EquipUpGradeData>(); }
    // Rows follow the slots: with a sword and a robe worn, row 0 is the weapon in slot -4 and row
    // 1 the armour in slot -6. Slots with nothing in them come after these.
    static Ref<EquipSystemItemData> listRow(int index)
    {
        return shownRows<EquipSystemItemData>(shown<WornList>()->mGrid)[index];
    }
    void openPage()
    {
        openFunction(1075);
        steps();
    }
    // Each line is the slot and the kind of request. Kind 0 asks what the next level brings and 1
    // is a step paid from the bag. Once buying is switched on, a single step goes out as 2 and the
    // automatic series as 4.
    Lines steps() { return asked(Id::cReqUpgradeEquip, 2); }
    // Message 7/3 answers a step, while 7/1 brings the gains of the next level. To a running
    // series, outcome 1 means go on, and 2 or 4 means stop. A crit of 3 is shown as Bx3, one of 1
    // is not shown.
    void tellResult(int32_t outcome, int32_t crit = 0, int32_t failures = 0)
    {
        const auto result = make<upgrade::upgraderesult>();
        result->useflag = outcome;
        result->nCrit = crit;
        result->nFailedTimes = failures;
        replyToWindow(7, 3, result);
    }
    // Returns a letter for the colour of each star.
    static Text stars()
    {
        // The sprite named null is a star that is not lit, so a fresh piece at +1 reads
        // y---------.
        const Map<Text, char> letters{
            {"null", '-'},       {"img_hsexx", 'y'},    {"img_lansexx", 'b'},
            {"img_zisexx", 'p'}, {"img_hongsexx", 'r'},
        };
        Text row;
        for (const Ref<Sprite>& star : page()->Stars)
            row += letters.at(star->spriteName());
        return row;
    }
};

TEST_F(Strengthening, OpensOnThePieceThatCanBeWorkedOnAndListsEmptySlotsLast)
{
    // This sword is at its highest level with +10, so the page has to pass it over and select the
    // robe in row 1, although the weapon comes first in the list.
    wear(ironSword, 10);
    wear(robe, 1);
    put(0, stone, 3);
    openFunction(1048);
    EXPECT_THAT(steps(), ElementsAre("-4 0", "-6 0"));
    EXPECT_EQ(listRow(0)->ItemInfo->text(), "铁剑+10");
    EXPECT_TRUE(listRow(0)->MaxLv->active());
    EXPECT_TRUE(listRow(1)->SelectObj->active());
    EXPECT_FALSE(listRow(1)->RedPoint->active()) << "too few for five steps";
    EXPECT_EQ(listRow(2)->ItemInfo->text(), "未装备头盔");
    // The red point wants stones for five steps at once: three were too few, ten are enough.
    put(0, stone, 10);
    EXPECT_TRUE(listRow(1)->RedPoint->active());

    // The list was scrolled to the selected row, so it goes back to the top before row 0 is
    // tapped.
    shown<WornList>()->mScrollView->resetPosition();
    tap(listRow(0)->BG->node());
    frames();
    EXPECT_TRUE(shown("Manji"));
    EXPECT_FALSE(shown("QHButtonBG"));
    tap(listRow(2)->BG->node());
    frames();
    EXPECT_EQ(read("tips_lbl"), "请先穿戴合适的装备");
    // Only the sword was asked about. Choosing the empty slot shows a hint and sends nothing.
    EXPECT_THAT(steps(), ElementsAre("-4 0"));
}

TEST_F(Strengthening, AStepIsPaidAndLightsItsStar)
{
    wear(fineSword);
    put(0, stone, 2);
    openPage();
    // The label reads owned/needed. The step costs one of the two stones, and the next one needs
    // two, so the same label later turns red as 1/2.
    EXPECT_EQ(page()->CostNum->text(), "[00FF00]2[-]/1");
    tap("QHButtonBG");
    EXPECT_THAT(steps(), ElementsAre("-4 1"));
    // The request is out but the star waits: it is lit only after the second that passes next.
    EXPECT_EQ(stars(), "----------");
    pass(1);
    EXPECT_EQ(stars(), "y---------");
    EXPECT_EQ(read("NextLvLabel"), "+2");
    // Each level adds a tenth of the base power: 1600 + 160 = 1760 at +1, and 160 more for the
    // next step.
    EXPECT_EQ(read("zlLabel"), "1760");
    EXPECT_EQ(read("powerUp"), "160");
    EXPECT_THAT(read(page()->AttrLabelList[0]->node()), testing::EndsWith(": 15   15"));
    EXPECT_FALSE(page()->AttrObjList[1]->active());
    EXPECT_EQ(page()->CostNum->text(), "[FF0000]1[-]/2");
    EXPECT_EQ(read("xyPrice"), "16");
}

TEST_F(Strengthening, AnotherPieceShowsNothingOfTheFormerOne)
{
    // A rate of 10000 is 100%, so neither the sword's step from 3 nor the armour's from 12 depends
    // on chance.
    for (const int32_t level : {3, 12})
        row(JsonDB::upgradesys_luaDBDict, level)._upgrade_rate = 10000;
    wear(fineSword, 3);
    wear(30405, 12);
    put(0, stone, 99);
    server->latency = 1;
    pass(5);  // until the pings have told the client the delay
    openPage();
    pass(1.5);
    tap("QHButtonBG");
    // The armour is chosen while the answer to the sword's step is still on its way. From here on
    // nothing of the sword may appear on the page.
    tap(listRow(1)->BG->node());
    frames();
    EXPECT_EQ(read("NewLvLabel"), "+12");
    // Twelve is ten yellow stars with the first two painted over in blue.
    EXPECT_EQ(stars(), "bbyyyyyyyy");
    // Rate and power stay blank until the armour's own gains arrive, so the sword's numbers are
    // not left standing under another piece.
    EXPECT_EQ(read("PointLabel"), "");
    EXPECT_FALSE(shown("zlLabel"));

    const char* const success = "equipup_success_effect";
    // Two seconds in steps of a tenth cover the arrival of the sword's result at a latency of one
    // second. Looking at each step also catches an effect that would flash up only briefly.
    for (int tenths = 0; tenths < 20; ++tenths) {
        pass(0.1);
        EXPECT_EQ(read("NewLvLabel"), "+12");
        EXPECT_FALSE(shown(success)) << "the step was the sword's";
    }
    // The sword did rise from 3 to 4, so the quiet page above is not due to a step that failed.
    EXPECT_EQ(hero().mItems.at(-4)->mUpgradeCount, 4);
    EXPECT_EQ(read("PointLabel"), "100%");
    EXPECT_TRUE(shown("zlLabel"));
    // The counterpart: a step on the piece that is shown does play the effect, once its answer has
    // had time to come.
    tap("QHButtonBG");
    pass(1.2);
    EXPECT_TRUE(shown(success));
}

TEST_F(Strengthening, APieceShowsItsOwnGainsThoughNoneFollowedTheLastStep)
{
    constexpr int32_t done = 1, fightPower = 777;
    wear(fineSword);
    wear(robe);
    put(0, stone, 99);
    openPage();
    silenceServer();
    tap("QHButtonBG");
    // The result arrives, but the gains that normally come after it do not. The page must not keep
    // waiting for them and take the next gains, which belong to the robe, for the sword's.
    tellResult(done);
    tap(listRow(1)->BG->node());
    frames();
    const auto gains = make<upgrade::upgradesystem>();
    // The ninth value, at index 8, is the one the power label shows. The others differ from it, so
    // a wrong index would be noticed.
    gains->attri = {1, 2, 3, 4, 5, 6, 7, 8, fightPower, 9};
    replyToWindow(7, 1, gains);
    EXPECT_EQ(read("zlLabel"), std::to_string(fightPower));
}

TEST_F(Strengthening, ALostAnswerSpoilsNoneThatIsAskedForLater)
{
    constexpr int32_t fightPower = 777;
    wear(fineSword);
    wear(robe);
    openPage();
    silenceServer();
    tap(listRow(1)->BG->node());
    // The question about the robe stays unanswered. After this wait it must no longer count as
    // open, or the single reply below would be used up for the robe and the sword would show
    // nothing.
    pass(2.5);
    tap(listRow(0)->BG->node());
    frames();
    const auto gains = make<upgrade::upgradesystem>();
    gains->attri = {1, 2, 3, 4, 5, 6, 7, 8, fightPower, 9};
    replyToWindow(7, 1, gains);
    EXPECT_EQ(read("zlLabel"), std::to_string(fightPower));
}

TEST_F(Strengthening, EveryTenLevelsPaintOverTheStars)
{
    // Without its row, level 47 has no further step in the table, and the page then shows ten red
    // stars.
    JsonDB::upgradesys_luaDBDict.remove(47);
    const std::pair<int32_t, Text> rows[] = {{9, "yyyyyyyyy-"},
                                             {10, "yyyyyyyyyy"},
                                             {15, "bbbbbyyyyy"},
                                             {32, "rrpppppppp"},
                                             {47, "rrrrrrrrrr"}};
    wear(20405);
    openPage();
    for (const auto& [level, expected] : rows) {
        // The piece is worn anew at each level and its row tapped again, so each pass reads a page
        // that was filled for that level.
        wear(20405, level);
        tap(listRow(0)->BG->node());
        frames();
        EXPECT_EQ(stars(), expected);
        // The base power is 7680 and a level adds a tenth of it, 768: at 15 that makes 7680 +
        // 11520 = 19200.
        EXPECT_EQ(read("zlLabel"), std::to_string(7680 + 768 * level));
    }
}

TEST_F(Strengthening, APieceForTheGodsRisesToItsSixtiethLevel)
{
    constexpr int32_t godlySword = 20505, place = -4, failuresThatMakeSure = 20;
    // Each pass sets level, stones and failure count again, so it does not rest on what the pass
    // before left behind. The last one goes from 59 to 60.
    for (int32_t level = 50; level < 60; ++level) {
        wear(godlySword, level);
        put(0, stone, 20);
        // Failures on record raise the rate of a step. Setting them on the server keeps chance out
        // of the ten steps.
        session().role->state<sandbox::ForgeServer::Failures>().byPosition[place] =
            failuresThatMakeSure;
        client->UpgradeEquip(place, 1);
        frames();
        EXPECT_EQ(hero().mItems.at(place)->mUpgradeCount, level + 1);
    }
}

TEST_F(Strengthening, AWornPieceHandsOnWhatTheNewOneLacks)
{
    constexpr int32_t threeLines = 20304;
    using Spent = std::array<int32_t, 3>;  // strength, and the levels of prayer and spirit
    // Strength and spirit go by the higher value: worn 9 beats 4 and stays at 9. Prayer only fills
    // a gap: a worn 5 passes to a piece with 0, but does not replace a 2. The last case shows that
    // the iron sword takes over the spirit level but not the prayer.
    const struct {
        int32_t worn, type;
        Spent onWorn, onNew, after;
    } cases[] = {
        {purpleSword, purpleSword, {20, 5, 3}, {0, 0, 0}, {20, 5, 3}},
        {purpleSword, purpleSword, {1, 5, 1}, {20, 2, 3}, {20, 2, 3}},
        {purpleSword, purpleSword, {9, 0, 2}, {4, 3, 0}, {9, 3, 2}},
        {purpleSword, threeLines, {0, 5, 0}, {0, 0, 0}, {0, 5, 0}},
        {purpleSword, ironSword, {0, 5, 1}, {0, 0, 0}, {0, 0, 1}},
    };
    const auto makePiece = [](int32_t type, const Spent& spent) {
        const auto& [strength, prayer, spirit] = spent;
        const auto piece =
            sandbox::ForgeServer::strengthened(sandbox::Belongings::makeItem(type), strength);
        // A line that was washed is there even if its prayer level is 0.
        sandbox::PrayerServer::setLine(piece, 1, 3, true, prayer);
        sandbox::ItemDetail::spiritLevel.set(*piece, spirit);
        // The spirit level's power comes from the table row 40000 + level and is added by hand, so
        // that the power of the built piece agrees with its levels when it is compared below.
        sandbox::Belongings::addPower(piece,
                                      JsonDB::Get_EquipAppendSpiritDB(40000 + spirit)->_power);
        return piece;
    };
    for (const auto& [wornType, type, onWorn, onNew, after] : cases) {
        const auto worn = makePiece(wornType, onWorn), piece = makePiece(type, onNew);
        // Taken before the swap, because both pieces change in it.
        const int64_t power = worn->baseData->ce + piece->baseData->ce;
        part<sandbox::BelongingsServer>().put(session(), -4, worn);
        part<sandbox::BelongingsServer>().put(session(), 0, piece);
        client->BagUseItem(0, type, 1, 0, 1);
        frames();
        const InterMsg::InterItem& sword = *hero().mItems.at(-4);
        // The prayer level is the last three digits of the flag value, hence the remainder by
        // 1000.
        EXPECT_EQ((Spent{sword.mUpgradeCount, sword.mWashPrayflags1 % 1000, sword.mSpiritLevel}),
                  after);
        EXPECT_EQ(sword.mComat_effectiveness, makePiece(type, after)->baseData->ce);
        // What the new piece gains the old one gives up, so the sum of both powers stays the same
        // and the exchange creates or destroys nothing.
        EXPECT_EQ(worn->baseData->ce + piece->baseData->ce, power);
    }
}

TEST_F(Strengthening, FailuresRaiseTheRateAndACharmMakesItSure)
{
    upgradesys_luaDB& step = row(JsonDB::upgradesys_luaDBDict, 0);
    // With 1000 as 10% and 125 more per failure, two failures make 1250, shown as 12.5%. The
    // second material is two pieces of item 5002, which make the step sure.
    step._upgrade_rate = 1000;
    step._failed_add_rate = 125;
    step._consume_item_2 = "5002;2";
    wear(fineSword);
    put(0, 5002, 1);
    openPage();
    tellResult(0, 3, 2);
    EXPECT_EQ(read("PointLabel"), "12.5%");
    EXPECT_THAT(read("upgradeFailLabel"), testing::HasSubstr("1.25%"));
    EXPECT_EQ(read("mCrit1"), "Bx3");
    // The mark for the crit goes away by itself within half a second.
    pass(0.5);
    EXPECT_FALSE(shown("mCrit1"));

    // The rate follows the bag at once: two charms lift it to 100%, and with one left it falls
    // back to the rate of the failures.
    put(0, 5002, 2);
    EXPECT_EQ(read("PointLabel"), "100%");
    put(0, 5002, 1);
    EXPECT_EQ(read("PointLabel"), "12.5%");
    put(0, 5002, 2);
    // A third failure would make 13.75%, but the charms in the bag still decide what is shown.
    tellResult(0, 1, 3);
    EXPECT_EQ(read("PointLabel"), "100%");
    EXPECT_FALSE(shown("mCrit1"));
}

TEST_F(Strengthening, TheListNamesALevelThatTheServerTellsByItself)
{
    wear(fineSword, 3);
    openPage();
    // The level comes as an ordinary item notice, without a step having been asked for. The list
    // must take it from there, since no step result will tell it.
    const auto raised = make<item::SingleItemData>();
    raised->bagType = sandbox::BelongingsServer::Own;
    raised->typeId = fineSword;
    raised->pos = -4;
    raised->strongData = make<item::StrongData>();
    raised->strongData->upgradeCount = 4;
    session().sendMessages(sandbox::BelongingsServer::listed(raised));
    replyToWindow(7, 1, make<upgrade::upgradesystem>());
    EXPECT_EQ(listRow(0)->ItemInfo->text(), "青锋剑+4");
}

TEST_F(Strengthening, BuysOnlyAfterTheQuestion)
{
    wear(fineSword);
    openPage();
    silenceServer();
    // With no stones and buying switched off, the button leads to a hint about the material
    // instead of a request.
    tap("自动强化");
    EXPECT_THAT(steps(), IsEmpty()) << "no stones";
    MsgDispatch::SendMsg("MatItemTip_Close_Tip");
    pass(0.5);
    tap("buy_box");
    pass(0.5);
    // The tick appears only after the question is confirmed, not with the tap on the box.
    EXPECT_FALSE(shown("SelectGou"));
    tap("确定");
    pass(0.5);
    // The second tap falls into the wait for the first answer and sends nothing, so only one line
    // of kind 2 is expected. The result then frees the page for the automatic series.
    tap("QHButtonBG");
    tap("QHButtonBG");
    tellResult(0);
    tap("自动强化");
    EXPECT_THAT(steps(), ElementsAre("-4 2", "-4 4"));
}

TEST_F(Strengthening, TheAutomaticSeriesIsOneAndEndsWheneverItShould)
{
    // Each entry is one event that has to stop a running series. Closing the window stands last
    // because the page is opened only once, before the loop.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"off, without stones", [&] { put(0, 0), tap("automatic"); }},
        {"a new star", [&] { tellResult(2); }},
        {"the server can't", [&] { tellResult(4); }},
        {"another piece is worn", [&] { wear(purpleSword); }},
        {"another one is chosen", [&] { tap(listRow(1)->BG->node()); }},
        {"the window closes", [&] { BqWindowMgr::Instance->Close(); }},
    };
    wear(fineSword);
    wear(robe);
    openPage();
    silenceServer();
    for (const auto& [reason, end] : ends) {
        put(0, stone, 50);
        // The button switches the series on and off, so three clicks leave it on. They must not
        // leave two series running side by side.
        for (int i = 0; i < 3; ++i)
            page()->AutoQH_Click();
        frames();
        steps();
        tellResult(1);
        pass(1.2);
        // About a second after an answer the series sends its next step, and just one, since the
        // step after that needs this one's answer.
        EXPECT_EQ(steps().size(), 1) << reason << "; its answer is awaited";
        end();
        frames();
        steps();
        // Longer than the pause between two steps, so a series that was still alive would show
        // itself here.
        pass(2);
        EXPECT_THAT(steps(), IsEmpty()) << reason;
    }
}

TEST_F(Strengthening, APieceThatIsTakenOffLeavesListAndBench)
{
    wear(fineSword);
    openPage();
    put(-4, 0);
    EXPECT_EQ(listRow(0)->ItemInfo->text(), "未装备武器");
    EXPECT_FALSE(listRow(0)->EquipICON->mainTexture());
    // The handler is called directly, so it must itself refuse an empty slot, whatever state the
    // button is in.
    page()->QH_Click();
    frames();
    EXPECT_THAT(steps(), IsEmpty());
}

TEST_F(Strengthening, TheMenuHasOpenFunctionsUpToItsFirstBadEntry)
{
    // Function 4711 gets no button but does not stop the reading, as 1075 after it shows. The
    // second 1051 is an error and ends it, so 1127 is not reached.
    setting("EquipSystem", "1051_乙#4711_关#1075_甲#1051_又#1127_丙");
    openFunction(1075);
    EXPECT_EQ(errors().size(), 1);
    const List<int32_t> buttons = shown<EquipSystem>()->uid_menuBtnObj_Pairs.keys();
    EXPECT_THAT(buttons.view(), ElementsAre(1051, 1075));
    const Ref<EquipUpGradeData> first = page();
    tap("甲");
    // Tapping the entry of the page that is already open keeps the page and does not build it
    // again.
    EXPECT_TRUE(first && page() == first);
}

TEST_F(Strengthening, TheSpiritPointFollowsTheBagAndIsToldOnce)
{
    constexpr int32_t spiritStone = 7106;
    // No window is opened here. Fetching the logic brings it to life, so that it can watch the
    // bag.
    ModelManager::Get<LogicLibrary::EquipSystemLogic>();
    wear(fineSword);
    const ValueList changes = hear(LocalMsgType::FRESH_RED_POINT);
    put(0, spiritStone, 1);
    EXPECT_EQ(client->mRedPointDic.get(1289), 1);
    put(0, spiritStone, 2);
    // The second stone leaves the point as it was, so no further notice goes out.
    EXPECT_EQ(changes.size(), 1);
    hero().mItems.at(-4)->mSpiritLevel = 3;  // the last level
    put(0, spiritStone, 9);
    EXPECT_EQ(client->mRedPointDic.get(1289), 0);
}

using Goals = Strengthening;

TEST_F(Goals, CountPiecesAndAreActivatedByTheServer)
{
    // Five pieces at +1 and one at +0 give 5/8 for the goal that asks for +1 on eight pieces.
    for (const int32_t piece : {20101, 30101, 40101, 50101, 60101})
        wear(piece, 1);
    wear(70101);
    openPage();
    tap("goal_btn");
    frames();
    EXPECT_THAT(sent(), testing::Contains("AllTarget 101 3"));
    EXPECT_EQ(shown<AttrButeTipData>()->leftState->text(), "[633a14](5/8)");
    EXPECT_FALSE(shown("btnRedPoint_go"));
    tap("attrbutetip/close_btn");

    // Now all eight reach +1, so the first goal can be activated. Three of them have +5, which is
    // the 3/8 of the goal after it.
    for (const int32_t piece : {70101, 80101, 90101})
        wear(piece, 5);
    tap("goal_btn");
    frames();
    EXPECT_TRUE(shown("btnRedPoint_go"));
    tap("mBtn");
    frames();
    EXPECT_EQ(read("lefTitle"), "全身强化+1");
    EXPECT_EQ(read("leftState"), "已激活");
    EXPECT_EQ(read("RighTitle"), "全身强化+5");
    EXPECT_EQ(read("RighState"), "(3/8)");
}

TEST_F(Goals, EachKindHasItsOwnMeasure)
{
    wear(20303);
    wear(30405);
    hero().mItems.at(-6)->mExcellentStar = 2;
    // Tens and units are separate bars: both pieces meet 33, but only one meets 43 and only one
    // 34. The thousands ask for stars as well, so 2033 leaves just the piece with two stars, and
    // 3033 asks for one more than it has.
    for (const auto& [requirement, pieces] :
         {std::pair(33, 2), {43, 1}, {34, 1}, {2033, 1}, {3033, 0}})
        EXPECT_EQ(AttrButeTipData::countMeeting(AttrButeTipData::Advance, requirement), pieces)
            << requirement;

    defineItem(9901)._phase = 3;
    const auto gems = make<InterMsg::EquipGemInfo>();
    gems->mHoldItemId1 = gems->mHoldItemId2 = gems->mHoldItemId3 = 9901;
    // The key is the job times 100 plus the slot without its sign, here 4 for the weapon.
    hero().mEquipGemInfoDic.set(hero().mJob * 100 + 4, gems);
    // Three gems do not count yet, even for level 1. With the fourth in place the piece counts up
    // to the level of its gems, 3.
    EXPECT_EQ(AttrButeTipData::countMeeting(AttrButeTipData::Gems, 1), 0);
    gems->mHoldItemId4 = 9901;
    EXPECT_EQ(AttrButeTipData::countMeeting(AttrButeTipData::Gems, 3), 1);
    EXPECT_EQ(AttrButeTipData::countMeeting(AttrButeTipData::Gems, 4), 0);

    silenceServer();
    open<AttrButeTipData>("attrbutetip")->Init(AttrButeTipData::GodSkills, false);
    const auto tell = [this](int32_t level) {
        const auto goals = make<AllTargetSpace::AllTargetInfo>();
        // The reply holds two kinds with different progress, 3/5 for kind 5 and 1/5 for kind 3.
        // Only the first may be shown, although it is not the last in the list.
        for (const int32_t kind : {5, 3}) {
            const auto goal = make<AllTargetSpace::TargetInfo>();
            goal->nType = kind;
            goal->nLv = 1;
            goal->nActLv = 1;
            goal->nID = level;
            goal->sActState = std::to_string(kind - 2) + "/5";
            goals->vecInfo.add(goal);
        }
        replyToWindow(87, 2, goals);
    };
    tell(301);
    EXPECT_EQ(read("RighState"), "(3/5)");
    tell(304);
    EXPECT_FALSE(shown("mBtn") || shown("rightPanel")) << "the last level";
}

struct Advancing : Strengthening {
    // Each line is slot, kind and bag position. Kind 2 asks what the piece will become, 1 advances
    // it. The position names a piece to be used up, and 2147483647 says that there is none.
    Lines advances() { return asked(Id::cReqSuperEquipComposite, 3); }
    static Ref<LogicLibrary::EquipAdvanceLogic> logic()
    {
        return shown<EquipAdvanceData>()->GetLogic<LogicLibrary::EquipAdvanceLogic>();
    }
};

TEST_F(Advancing, GoesAlongTheChainToItsEnd)
{
    wear(20304, 2);
    put(0, advanceStone, 21);
    openFunction(1051);
    EXPECT_THAT(advances(), ElementsAre("-4 2 2147483647"));
    EXPECT_EQ(read("pEquipName"), "焚天神剑");
    EXPECT_EQ(read("pEquipUpgradeLabel"), "+2");
    // The preview keeps the +2 but reckons it on the next piece's base: 7680 + 1536 = 9216.
    EXPECT_EQ(logic()->pEquip->mComat_effectiveness, 7680 + 2 * 768);
    EXPECT_EQ(read("tItemCostNum"), "21/20");
    EXPECT_TRUE(listRow(0)->RedPoint->active());

    // The piece in the slot changes its level but not its type, which must not be taken for a
    // finished advance. Only the tap below brings one.
    wear(20304, 3);
    EXPECT_FALSE(logic()->couldClear) << "a change that is no advance";
    advances();
    tap("sjButton");
    frames();
    EXPECT_THAT(advances(), testing::Contains("-4 1 2147483647").Times(1));
    EXPECT_TRUE(logic()->couldClear);
    EXPECT_EQ(listRow(0)->ItemInfo->text(), "焚天神剑");
    EXPECT_TRUE(shown("isMax") && listRow(0)->MaxLv->active());
    EXPECT_FALSE(shown("sjButton"));
    wear(20405, 4);
    EXPECT_EQ(read("mEquipUpgradeLabel"), "+4");
}

TEST_F(Advancing, NoGuidePointsAtAPieceOfTheLastGrade)
{
    for (const int32_t piece : {20405, 20304}) {
        wear(piece);
        const auto guide = beginGuide("1051|105101", 1051);
        pass(2);
        // The guide may run only if there is a button to point at: not for 20405, the end of the
        // chain, but for 20304.
        EXPECT_EQ(guide->isGuiding, bool(shown("sjButton"))) << piece;
        SystemOpenUtil::ClosePanel(0);
        frames();
    }
}

// After each item that comes into the bag, the page asks the server anew what the piece becomes. A
// press meanwhile is kept until that answer.
TEST_F(Advancing, APressWhileTheNextPieceIsShownAnewIsServedOnce)
{
    wear(20304, 2);
    openFunction(1051);
    server->latency = 0.5;
    put(0, advanceStone, 20);
    tap("sjButton");
    EXPECT_THAT(advances(), testing::Not(testing::Contains("-4 1 2147483647")));
    // Still less than the latency of 0.5, so this second press also falls into the wait. Both
    // together must lead to one advance.
    pass(0.3);
    tap("sjButton");
    pass(3);
    EXPECT_THAT(advances(), testing::Contains("-4 1 2147483647").Times(1));
    EXPECT_EQ(hero().mItems.at(-4)->mTypeID, 20405);
}

TEST_F(Advancing, ThePieceKeepsWhatWasSpentOnIt)
{
    const auto piece = sandbox::ForgeServer::strengthened(sandbox::Belongings::makeItem(20304), 2);
    sandbox::PrayerServer::setLine(piece, 1, 3, false, 2);
    // Dragon gods are taken away and the attributes told again, so that the hero's total changes
    // below through the piece alone.
    session().role->state<sandbox::DragonGods>().byGod.clear();
    part<sandbox::BelongingsServer>().put(session(), -4, piece);
    part<sandbox::CharacterServer>().tellAttributes(session());
    put(0, advanceStone, 20);
    openFunction(1051);
    const int64_t promised = logic()->pEquip->mComat_effectiveness, before = hero().mAllce;
    tap("sjButton");
    frames();
    const InterMsg::InterItem& advanced = *hero().mItems.at(-4);
    EXPECT_EQ(std::tuple(advanced.mTypeID, advanced.mUpgradeCount, advanced.mWashPrayAdd1),
              std::tuple(20405, 2, 24));
    EXPECT_EQ(advanced.mComat_effectiveness, 7680 + 2 * 768 + 240);
    EXPECT_EQ(advanced.mComat_effectiveness, promised);
    // The base grows by 3200 and each of the two levels by 320, 3840 in all. The prayer's 240 is
    // on the piece before and after and drops out of the difference.
    EXPECT_EQ(hero().mAllce - before, 7680 - 4480 + 2 * (768 - 448));
}

TEST_F(Advancing, SendsNothingForAPieceThatIsGoneOrInNoChain)
{
    wear(fineSword);
    wear(robe);
    // The robe is now worn but has no next piece, while the sword has one and is about to be taken
    // off.
    JsonDB::EquipUpgradeDBDict.remove(robe);
    openFunction(1051);
    advances();
    put(-4, 0);
    tap("sjButton");
    tap(listRow(0)->BG->node());
    tap("sjButton");
    frames();
    EXPECT_THAT(advances(), IsEmpty());
    EXPECT_EQ(read("mEquipName"), "");
}

TEST_F(Advancing, AsksBeforeAnImprovedPieceIsUsedUpUnlessMutedToday)
{
    wear(fineSword);
    put(3, ironSword);
    put(5, ironSword);
    // Both swords in the bag carry something that would be lost, one a level and the other a
    // prayer value, so neither can be used up without a question.
    hero().mItems.at(3)->mUpgradeCount = 1;
    hero().mItems.at(5)->mWashPrayAdd6 = 1;
    openFunction(1051);
    advances();
    silenceServer();
    logic()->TryGettEquip(ironSword);
    tap("sjButton");
    pass(0.5);
    EXPECT_THAT(advances(), IsEmpty());
    // Muting does not answer the question that is already open. It still has to be confirmed, and
    // that sends the request.
    logic()->DontShowTipToday(true);
    tap("确定");
    pass(0.5);
    tap("sjButton");
    // The piece at 5 is used up and the strengthened one at 3 is spared. The tap after the
    // confirmation adds no second request.
    EXPECT_THAT(advances(), ElementsAre("-4 1 5")) << "its answer is awaited";
    // After ten seconds the lost answer is given up. The next tap sends again, this time without a
    // question.
    pass(10);
    tap("sjButton");
    frames();
    EXPECT_THAT(advances(), ElementsAre("-4 1 5"));
}

}
