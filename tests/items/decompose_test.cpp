/*
 * Drives the decomposing page the way a player does, then checks what the client asks of the
 * sandbox server and what the bag holds afterwards. A typical test sets the server's thresholds,
 * fills bag slots, opens function 1045, taps, and reads the recorded requests. Thresholds have to
 * be in place before the page opens, because its first marks come from them. A few tests go round
 * the page: one judges single items through CheckDecomposeCondition, one sends the request itself,
 * one picks up a drop, and one walks the item table.
 */
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "equipment/decompose/equip_shop_logic.h"
#include "items/cells/pub_item_init_data.h"
#include "protocol/records/item.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/drop_server.h"
#include "sandbox/equipment/decompose/decompose_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/DecomposeDB.h"
#include "tests/items/with_bag.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

namespace {

using LogicLibrary::EquipShopLogic;
using testing::ElementsAre;
using testing::IsEmpty;

struct Decomposition : WithBag {
    static constexpr int32_t pinkSword = 20999;

    // Hands out the role's live map, so a test can replace the thresholds as a whole although this
    // method is const.
    std::map<int32_t, int32_t>& keptByServer() const
    {
        return session().role->state<sandbox::DecomposeServer::Thresholds>().byKey;
    }
    // Reads the yield off the page itself: every item cell below the page's node gives one line of
    // type and count, such as 19011x430. The page has to be open.
    static Lines yield()
    {
        Lines lines;
        for (const auto& icon : shown<EquipShopData>()->node()->allBelow<PubItemInitData>())
            lines.push_back(std::to_string(icon->itemParam->mTypeID) + "x" +
                            std::to_string(icon->itemParam->mZipNum));
        return lines;
    }
    // Runs frames first, so that a request caused by the last tap has gone out. Reading also uses
    // the requests up: ASecondTapWaitsForTheAnswerButNotForGood expects a single entry at each of
    // its calls, not a growing list.
    Lines sentMarks()
    {
        frames();
        Lines lines;
        for (const sandbox::Request& request : requests(Id::cReqOneKeyDecomposeEquip))
            lines.push_back(std::get<1>(request.as<int32_t, Text>()));
        return lines;
    }
    int64_t held(int32_t type) const
    {
        return session().role->state<sandbox::Belongings>().count(type);
    }
    void putStarred(int32_t position, int32_t type, int32_t stars) const
    {
        const auto piece = sandbox::Belongings::makeItem(type);
        sandbox::ItemDetail::stars.set(*piece, stars);
        part<sandbox::BelongingsServer>().put(session(), position, piece);
        frames();
    }
    // Pads with zeros to the 50 characters of a request, one per bag slot counted from 0:
    // marks("0101") stands for slots 1 and 3, followed by 46 zeros. The text must not exceed 50
    // characters, because the difference is unsigned.
    static Text marks(Text first) { return first.append(50 - first.size(), '0'); }
};

TEST_F(Decomposition, ThresholdsChooseEachKindByItsOwn)
{
    // With 5 at key 2, phase 5 is chosen and phase 6 is not, and quality 4 or a single star also
    // saves the piece. With 2 at key 4, two stars pass and three do not. Keys 2 to 4 leave type
    // 130001 alone even at 9, since it answers to key 5.
    const struct {
        std::map<int32_t, int32_t> settings;
        int32_t type, phase, quality, stars;
        bool isChosen;
    } cases[] = {
        {{}, 20001, 1, 1, 0, false},
        {{{2, 5}}, 20001, 5, 3, 0, true},
        {{{2, 5}}, 20001, 6, 3, 0, false},
        {{{2, 5}}, 20001, 5, 4, 0, false},
        {{{2, 5}}, 20001, 5, 3, 1, false},
        {{{3, 4}}, 20001, 9, 4, 0, true},
        {{{4, 2}}, 20001, 9, 3, 2, true},
        {{{4, 2}}, 20001, 9, 3, 3, false},
        {{{2, 9}, {3, 9}, {4, 9}}, 130001, 1, 1, 0, false},
        {{{5, 2}}, 130001, 2, 5, 0, true},
        {{{6, 2}}, 11201, 9, 2, 0, true},
        {{{6, 2}}, 11201, 1, 3, 0, false},
        {{{7, 3}}, 160002, 3, 5, 0, true},
        {{{7, 3}}, 160002, 4, 1, 0, false},
    };
    for (const auto& one : cases) {
        // The settings outlive a case, so they are reset; otherwise a limit from an earlier row
        // could choose the item of a later one.
        EquipShopLogic::Reset();
        for (const auto& [key, value] : one.settings)
            EquipShopLogic::GetClientBrokenSetting(key)->v = value;
        const auto item = make<InterMsg::InterItem>();
        item->mTypeID = one.type;
        item->mExcellentStar = one.stars;
        item->DB = make<itemdefDB>();
        item->DB->_phase = one.phase;
        item->DB->_quality = one.quality;
        EXPECT_EQ(EquipShopData::CheckDecomposeCondition(item), one.isChosen) << &one - cases;
    }
}

TEST_F(Decomposition, SendsWhatIsMarkedAndShowsItsYield)
{
    keptByServer() = {{2, 2}};
    // With -1 the item gets no cell on the page, although it lies in slot 4.
    row(JsonDB::itemdefDBDict, 40101)._decompose = "-1";
    put(0, purpleSword);
    put(1, ironSword);
    put(2, robe);
    put(3, junk, 4);
    put(4, 40101);
    put(5, fineSword);
    openFunction(1045);
    // The marked pieces come in the page's order, not by slot: the sword of slot 5 stands before
    // the robe of slot 2.
    EXPECT_THAT(markedTypes(), ElementsAre(ironSword, fineSword, robe));
    EXPECT_FALSE(cellOf(40101));

    tapCell(robe);
    tapCell(junk);
    // Without the robe the two swords give 430 together, and four pieces of junk give one 5003
    // each. When the fine sword leaves slot 5, 180 remain, so it accounted for 250.
    EXPECT_THAT(yield(), ElementsAre("19011x430", "5003x4"));
    put(5, 0);
    EXPECT_THAT(yield(), ElementsAre("19011x180", "5003x4")) << "an item that has gone";

    tap("decompose_btn");
    // Slot 1 is the iron sword and slot 3 the junk; the robe in slot 2 stays 0.
    EXPECT_THAT(sentMarks(), ElementsAre(marks("0101")));
    pass(1);
    EXPECT_FALSE(cellOf(junk));
    EXPECT_THAT(markedTypes(), IsEmpty()) << "he has spared the robe";
    put(0, robe);
    EXPECT_THAT(markedTypes(), ElementsAre(robe)) << "a new one is judged";
    // Choosing a threshold judges the whole bag again, so the robe spared by hand is marked as
    // well.
    chooseThreshold(0, "2阶及以下");
    EXPECT_THAT(markedTypes(), ElementsAre(robe, robe));
}

TEST_F(Decomposition, AsksForValuablePiecesAndGivesWhatItHasShown)
{
    keptByServer() = {{4, 2}};
    row(JsonDB::DecomposeDBDict, ironSword * 10000 + 201)._decompose = {{5001, 3}};
    // What a sword of spirit level 1 yields besides.
    row(JsonDB::DecomposeDBDict, 4000102)._decompose = {{5002, 4}};
    // Two stars are within the limit of 2 at key 4, so the sword is marked, but it is valuable
    // enough for the page to ask before it sends.
    const auto sword = sandbox::Belongings::makeItem(ironSword);
    sandbox::ItemDetail::stars.set(*sword, 2);
    sandbox::ItemDetail::spiritLevel.set(*sword, 1);
    part<sandbox::BelongingsServer>().put(session(), 0, sword);
    put(1, robe);
    openFunction(1045);
    EXPECT_THAT(yield(), ElementsAre("5001x3", "5002x4", "19011x200"));
    tap("decompose_btn");
    frames();
    tap("取消");
    EXPECT_THAT(sentMarks(), IsEmpty());

    // The hero may own some 19011 already, so the gain is measured as a difference.
    const int64_t gold = held(19011);
    tap("decompose_btn");
    frames();
    tap("确定");
    EXPECT_THAT(sentMarks(), ElementsAre(marks("11")));
    EXPECT_EQ(held(5001), 3);
    EXPECT_EQ(held(5002), 4);
    EXPECT_EQ(held(19011) - gold, 200);
}

TEST_F(Decomposition, AsksAnewAboutAnotherValuablePieceThanTheOneSeen)
{
    keptByServer() = {{4, 2}};
    putStarred(0, ironSword, 2);
    put(1, robe);
    put(2, robe);
    openFunction(1045);
    tap("decompose_btn");
    // While the dialog is open, slot 1 gets a robe with two stars and slot 2 another sword. The
    // consent covers the old contents, so the first confirmation sends nothing and a second dialog
    // opens; confirming that one sends all three slots.
    putStarred(1, robe, 2);
    put(2, fineSword);
    tap("确定");
    EXPECT_THAT(sentMarks(), IsEmpty());
    tap("确定");
    EXPECT_THAT(sentMarks(), ElementsAre(marks("111"))) << "what he was asked about then";
}

TEST_F(Decomposition, ASecondTapWaitsForTheAnswerButNotForGood)
{
    keptByServer() = {{2, 5}};
    put(0, ironSword);
    openFunction(1045);
    // With the server silent the first request stays unanswered, and the second tap must not send
    // the same slot twice.
    silenceServer();
    tap("decompose_btn");
    tap("decompose_btn");
    EXPECT_THAT(sentMarks(), ElementsAre(marks("1")));
    // A fresh piece in the slot makes the next tap a new request, even though its type is the
    // same.
    put(0, ironSword);
    tap("decompose_btn");
    EXPECT_THAT(sentMarks(), ElementsAre(marks("1"))) << "another one lies there now";
    // By ten seconds the page has given up waiting, so a lost reply does not block the button for
    // good.
    pass(10);
    tap("decompose_btn");
    EXPECT_THAT(sentMarks(), ElementsAre(marks("1")));
}

TEST_F(Decomposition, NothingIsLostWhereNothingIsMarkedOrTheYieldHasNoRoom)
{
    // Quality 6 keeps the sword unmarked even when its cell is tapped, so the request carries 50
    // zeros.
    defineItem(pinkSword)._quality = 6;
    // A piece of junk now yields three kinds of item, one of each. Slots 1 to 19 are full of
    // boxes, so the server has to leave the junk in place instead of losing part of the yield.
    row(JsonDB::itemdefDBDict, junk)._decompose = "5001;1:5002;1:5003;1";
    for (int32_t slot = 1; slot < 20; ++slot)
        put(slot, box, 99);
    put(0, pinkSword);
    openFunction(1045);
    tapCell(pinkSword);
    tap("decompose_btn");
    EXPECT_THAT(sentMarks(), ElementsAre(marks(""))) << "the best quality is never decomposed";

    put(0, junk);
    pass(0.5);
    tapCell(junk);
    tap("decompose_btn");
    EXPECT_THAT(sentMarks(), ElementsAre(marks("1")));
    EXPECT_EQ(typeAt(0), junk);
}

TEST_F(Decomposition, TakesNothingThatYieldsNothing)
{
    row(JsonDB::itemdefDBDict, junk)._decompose = "";
    put(0, junk);
    put(1, ironSword);
    // Sends the marks without the page, so the server's own check is tested: it skips junk whose
    // yield is empty but still takes the sword beside it, which leaves 0 in slot 1.
    client->OneKeyDecomposeEquip(0, marks("11"));
    frames();
    EXPECT_EQ(std::pair(typeAt(0), typeAt(1)), std::pair(junk, 0));
}

TEST_F(Decomposition, BreaksWhatAVipPicksUpAsHeHasChosen)
{
    // The last two names are keys of the thresholds: 1 is the switch and 2 the phase limit. A
    // picked-up sword is broken when the hero is a VIP, key 1 is 1 and key 2 is set; the last
    // three rows each lack one of these.
    constexpr int32_t silver = 19011, isOn = 1, ofPhase = 2;
    const struct {
        int32_t grade;
        std::map<int32_t, int32_t> settings;
        bool isBroken;
    } cases[] = {
        {1, {{isOn, 1}, {ofPhase, 2}}, true},
        {1, {{isOn, 0}, {ofPhase, 2}}, false},
        {1, {{isOn, 1}}, false},
        {0, {{isOn, 1}, {ofPhase, 2}}, false},
    };
    const sandbox::Role& role = *session().role;
    auto& things = part<sandbox::MapServer>().landOf(session()).things;
    for (const auto& [grade, settings, isBroken] : cases) {
        role.state<sandbox::Character>().vipLevel = grade;
        keptByServer() = settings;
        const int64_t before = held(silver), swords = held(ironSword);
        part<sandbox::DropServer>().drop(session(), sandbox::monsterAt(2501, role.x, role.y),
                                         ironSword, 1);
        // The drop just made is taken to be the one with the highest key, which rbegin gives.
        client->PickUp(things.rbegin()->first, role.x, role.y);
        frames();
        // A broken sword raises the silver and leaves the sword count alone, while a kept one adds
        // a sword and no silver, so both halves equal isBroken. Differences are compared because
        // swords kept in earlier rows stay in the bag.
        EXPECT_EQ(std::pair(held(silver) > before, held(ironSword) == swords),
                  std::pair(isBroken, isBroken))
            << grade << " " << settings.size();
    }
}

TEST_F(Decomposition, IsSettledForAllThatLiesInABag)
{
    // Guards the table: an item that can take a bag slot needs some entry in _decompose. An entry
    // of -1 is enough, since it is not empty.
    for (const auto& [type, row, _] : JsonDB::itemdefDBDict)
        EXPECT_TRUE(sandbox::Belongings::slotsFor(type, 1) == 0 || !row->_decompose.empty())
            << type;
}

TEST_F(Decomposition, ThresholdsReachTheServerHoweverThePageCloses)
{
    hero().mVip = 1;
    // Key 9 is not among the eight keys that are sent back, so it drops out.
    keptByServer() = {{1, 1}, {6, 2}, {9, 7}};
    put(0, fineSword);
    openFunction(1045);
    chooseThreshold(0, "2阶及以下");
    EXPECT_THAT(markedTypes(), ElementsAre(fineSword));
    tap("automatic");
    UIManager::CloseAll();
    frames();
    // The first number counts the pairs of key and value after it, which makes 1 + 8 * 2 = 17
    // numbers. The tap on automatic turned key 1 from 1 to 0, key 2 has the chosen 2, key 6
    // returns as it was kept, and -1 means no threshold.
    EXPECT_THAT(sentNumbers(Id::cReqAutoDecomQualitySet, 17),
                ElementsAre("8 1 0 2 2 3 3 4 0 5 -1 6 2 7 -1 8 -1"));

    // Without VIP the same tap raises a dialog instead of setting the tick.
    hero().mVip = 0;
    openFunction(1045);
    tap("automatic");
    frames();
    tap("取消");
    EXPECT_FALSE(shown("autoBrokenTick")) << "only for a VIP";
    tap("closeShop_btn");
    frames();
    EXPECT_EQ(requests(Id::cReqAutoDecomQualitySet).size(), 1u);
    EXPECT_THAT(markedTypes(), IsEmpty());
}

TEST_F(Decomposition, WithoutAnyThresholdNothingIsMarkedOrStored)
{
    put(0, fineSword);
    openFunction(1045);
    chooseThreshold(0, "不选择");
    EXPECT_THAT(markedTypes(), IsEmpty());
    tap("closeShop_btn");
    frames();
    // Keys 2 to 4 go out as -1, while the switch at key 1 is 0 and not -1.
    EXPECT_THAT(sentNumbers(Id::cReqAutoDecomQualitySet, 17),
                ElementsAre("8 1 0 2 -1 3 -1 4 -1 5 -1 6 -1 7 -1 8 -1"));
}

TEST_F(Decomposition, TheYieldTurnsItsPagesWhereverAFingerDragsIt)
{
    // Nine kinds of yield, so that there is a second page to turn to.
    row(JsonDB::itemdefDBDict, junk)._decompose =
        "5001;1:5002;1:5003;1:5004;1:1170;1:4001;1:4002;1:19011;1:8001;1";
    put(0, junk);
    openFunction(1045);
    tapCell(junk);
    const Ref<EquipShopData> page = EquipShopData::Instantiate;
    const Vec2 from =
        sandbox::Finger::middleOf(page->node()->below<PubItemInitData>()->mCollider->node());
    // The drag starts on an item cell and goes 80 to the left. A frame runs after each touch so
    // that the page sees the moves one by one.
    for (const auto& [phase, way] : {std::pair(Phase::Began, 0), std::pair(Phase::Moved, 40),
                                     std::pair(Phase::Moved, 80), std::pair(Phase::Ended, 80)}) {
        Input::feed(Touch{0, phase, from - Vec2(float(way), 0)});
        frames(1);
    }
    pass(0.5);
    // A turn to the next page moves the strip to -540; the half second before lets the movement
    // finish.
    EXPECT_EQ(page->mPageAnim->localPosition().x, -540);
}

TEST_F(Decomposition, DefaultsNeverOverwriteThresholdsThatHaveNotCome)
{
    put(0, ironSword);
    // The page opens and closes before any thresholds have arrived. Sending its defaults then
    // would overwrite what the server holds, so neither this closing nor the later one may send.
    silenceServer();
    openFunction(1045);
    tap("closeShop_btn");
    reply(Id::cNtyAutoBrokenSetting, 1, 2, 5);
    UIManager::CloseAll();
    frames();
    EXPECT_THAT(requests(Id::cReqAutoDecomQualitySet), IsEmpty());
}

TEST_F(Decomposition, ThePageOfGoodsLeavesTheBagAsItIs)
{
    // The same threshold marks the iron sword under function 1045, so the empty list below is due
    // to the other page.
    keptByServer() = {{2, 5}};
    put(0, ironSword);
    put(1, moneyBag);
    openFunction(1044);
    EXPECT_THAT(markedTypes(), IsEmpty());
    EXPECT_TRUE(cellOf(moneyBag) && shown("box_tab"));
    EXPECT_FALSE(shown("decompose_btn"));
    EXPECT_FALSE(shown("BrokenItemTipsWord"));
}

}
