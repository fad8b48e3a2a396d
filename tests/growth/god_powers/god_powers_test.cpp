/*
 * Checks the equipment, strengthening and shop pages of the god powers with a silent server. The
 * fixture strips the player bare and then plays the server itself: put() changes his belongings,
 * while tellState() and tellLevel() send messages to window 1010. A test sets up belongings and
 * state, opens a page, and compares its buttons, red points and requests with what the tables
 * allow.
 */
#include "economy/purchase/buy_sell_item_data.h"
#include "engine/widgets/label.h"
#include "growth/god_powers/god_power_equip_panel.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "growth/god_powers/god_power_equip_up_phase_panel.h"
#include "growth/god_powers/god_power_shop_panel.h"
#include "messages/GodPowerEquip.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "tables/GodPowerEquipConfigDB.h"
#include "tables/GodPowerShopDB.h"
#include "tables/GodPowerSubSystemDB.h"
#include "tables/itemdefDB.h"
#include "tests/kit/playing.h"

using LogicLibrary::GodPowerEquipPanelLogic;
using testing::IsEmpty;

namespace {

// The phases of a piece lie 100 apart, so the three staffs are one piece in three phases.
// firstPlace is the position where the first part is worn.
constexpr int32_t window = 1010, firstPlace = 18001, staff = 400001, betterStaff = 400101,
                  bestStaff = 400201, gem = 8891, marrow = 8892;

struct GodPowers : Playing {
    // The player wears nothing, owns nothing, and has the first god power.
    GodPowers()
    {
        silenceServer();
        sandbox::Belongings& own = session().role->state<sandbox::Belongings>();
        // The positions are gathered first, because put() may change the very map that the loop
        // walks over.
        std::vector<int32_t> positions;
        for (const auto& [position, item] : own.items)
            positions.push_back(position);
        for (const int32_t position : positions)
            put(position, 0);
        tellState(100);
        requests();
    }

    // Type 0 empties the position. Bag places and worn places such as 18001 are filled the same
    // way. The frames give the news time to arrive.
    void put(int32_t position, int32_t type, int32_t count = 1) const
    {
        server->part<sandbox::BelongingsServer>().put(
            session(), position, type ? sandbox::Belongings::makeItem(type, count) : nullptr);
        frames(8);
    }
    // Only god power 1 is open in this state, and it carries no strengthening levels.
    void tellState(int32_t power) const
    {
        const auto all = make<GodPowerEquip::S_C_EnterGameSendData>();
        all->nGodPowerValue = power;
        all->nOpenSystem = {1};
        replyToWindow(window, 1, all);
    }
    // The list replaces the former one as a whole: a later message with an empty list brings the
    // level back to 0.
    void tellLevel(int32_t level) const
    {
        const auto levels = make<GodPowerEquip::S_C_RefreshStrengthenData>();
        levels->Strengthenlist.add(make<GodPowerEquip::StrengthenNode>());
        levels->Strengthenlist[0]->nSystemId = 1;
        levels->Strengthenlist[0]->nPos = firstPlace;
        levels->Strengthenlist[0]->nLevel = level;
        replyToWindow(window, 3, levels);
    }
};

}

TEST_F(GodPowers, EachOpensWithTheSecondPhaseOfThoseBeforeIt)
{
    // The god power of the second-phase pieces counted so far. It is 0 at the start, so the first
    // god power must need none.
    int32_t reached = 0;
    for (int32_t power = 1; power <= 10; ++power) {
        EXPECT_LE(JsonDB::Get_GodPowerSubSystemDB(power)->_openNeedGodPowerVal, reached) << power;
        for (const GodPowerPart& part : GodPowerPart::all(power)) {
            // Numbers step by 1000 for each god power and by 1 for each part: power 2, part 3
            // gives 400001 + 1000 + 2 = 401003.
            const int32_t piece = staff + (power - 1) * 1000 + part.part - 1;
            const int32_t next = JsonDB::Get_GodPowerEquipConfigDB(piece)->_getEqpId;
            EXPECT_EQ(
                InterMsg::InterItemDef::GetGodPowerEquipPos(JsonDB::Get_itemdefDB(next)->_sub_type),
                part.position());
            EXPECT_TRUE(part.strength(0) && part.strength(10) && !part.strength(11));
            reached += JsonDB::Get_GodPowerEquipConfigDB(next)->_godPowerVal;
        }
    }
}

TEST_F(GodPowers, NewsBeforeTheStateChangeNothing)
{
    const auto logic = ModelManager::Get<GodPowerEquipPanelLogic>();
    // As if the state hadn't arrived yet. The 77 must leave no trace: power() stays 0 and then
    // takes the 12 of the state.
    logic->godPowerEquipData = nullptr;
    const ValueList heard = hear(GodPowerEquipPanelLogic::UPDATE_POWERVALUE_DATA);
    const auto value = make<GodPowerEquip::S_C_RefreshGodPowerValue>();
    value->nGodPowerValue = 77;
    replyToWindow(window, 8, value);
    tellLevel(3);
    EXPECT_EQ(heard.size(), 1);
    EXPECT_EQ(logic->power(), 0);
    tellState(12);
    EXPECT_EQ(logic->power(), 12);
    EXPECT_EQ((GodPowerPart{1, 1}.level()), 0);
    tellLevel(3);
    EXPECT_EQ((GodPowerPart{1, 1}.level()), 3);
    replyToWindow(window, 3, make<GodPowerEquip::S_C_RefreshStrengthenData>());
    EXPECT_EQ((GodPowerPart{1, 1}.level()), 0);
}

TEST_F(GodPowers, OfferTheBestPieceOnceForEachAnswer)
{
    put(3, staff);
    // Of two equal best pieces, the one in the lower position is taken, hence the 4 in the
    // request.
    put(4, betterStaff);
    put(5, betterStaff);
    open<GodPowerEquipPanelData>("godpowerequippanel");
    frames();
    tap("place1/dressBtn");
    tap("place1/dressBtn");
    const auto wish = sent<GodPowerEquip::C_S_DressEquip>("GodPowerEquip", 103);
    EXPECT_EQ(std::tuple(wish->nSystemId, wish->nEquipId, wish->nPos),
              std::tuple(1, betterStaff, 4));

    put(4, 0);
    // Position 5 still holds the same staff as the one now worn, and an equal piece is no offer.
    put(firstPlace, betterStaff);
    EXPECT_FALSE(shown("place1/betterBtn"));
    put(4, bestStaff);
    tap("place1/betterBtn");
    EXPECT_EQ(sent<GodPowerEquip::C_S_DressEquip>("GodPowerEquip", 103)->nEquipId, bestStaff);
}

TEST_F(GodPowers, ALateTotalOfAnotherPowerIsNotShown)
{
    open<GodPowerEquipPanelData>("godpowerequippanel");
    frames();
    EXPECT_EQ(sent<GodPowerEquip::C_S_GetGodPowerPanelData>("GodPowerEquip", 100)->nSystemId, 1);
    tap("godpowertab/烈焰");
    EXPECT_THAT(requests(), IsEmpty());  // this god power isn't open yet
    // The message is sent twice with just nSystemId changed, so the id alone decides whether 4711
    // appears. The refused tab leaves the page on god power 1.
    const auto totals = make<GodPowerEquip::S_C_GodPowerPanelData>();
    totals->attrList.add(make<GodPowerEquip::AttributeNode>());
    totals->attrList[0]->nAttrType = 1;
    totals->attrList[0]->nValue = 4711;
    totals->nSystemId = 2;
    replyToWindow(window, 2, totals);
    EXPECT_FALSE(shown("attrItem_grid/4711"));
    totals->nSystemId = 1;
    replyToWindow(window, 2, totals);
    EXPECT_TRUE(shown("attrItem_grid/4711"));
}

TEST_F(GodPowers, StrengtheningWaitsForItsPhaseAndItsGems)
{
    struct Case {
        int32_t worn, level, gems;
        bool hasButton, isRed;
    };
    open<GodPowerEquipUpPhasePanelData>("godpowerequipupphasepanel",
                                        ValueMap{{"systemID", 1}, {"tag", 1}});
    // The first staff stops at level 3 until the next phase is worn, the better one goes on from
    // there, and the best one ends at 10. Gems decide the red point, not the button.
    for (const auto& [worn, level, gems, hasButton, isRed] :
         std::vector<Case>{{staff, 0, 0, true, false},
                           {staff, 0, 1, true, true},
                           {staff, 3, 9, false, false},
                           {betterStaff, 3, 9, true, true},
                           {bestStaff, 10, 99, false, false}}) {
        put(firstPlace, worn);
        put(0, gems ? gem : 0, gems);
        tellLevel(level);
        EXPECT_EQ(bool(shown("strengthen_btn")), hasButton) << worn << " at " << level;
        EXPECT_EQ(bool(shown("strengthenRp_go")), isRed) << worn << " at " << level;
    }
    EXPECT_TRUE(shown("strengthen_go/已满"));
}

TEST_F(GodPowers, APieceIsRaisedWhereItHasANextPhase)
{
    GodPowerEquipConfigDB& way = row(JsonDB::GodPowerEquipConfigDBDict, staff);
    // More than the 100 he starts with. tellState(300) meets it exactly, so an equal value is
    // enough.
    way._upGradeNeedGodPowerVal = 300;
    put(firstPlace, staff);
    put(0, marrow, 9);
    open<GodPowerEquipUpPhasePanelData>("godpowerequipupphasepanel",
                                        ValueMap{{"systemID", 1}, {"tag", 2}});
    // No red point, as he has too little god power. The button asks the server all the same.
    EXPECT_FALSE(shown("upPhaseRp_go"));
    tap("upPhase_btn");
    tap("upPhase_btn");
    EXPECT_EQ(sent<GodPowerEquip::C_S_EquipUpGrage>("GodPowerEquip", 102)->nPos, firstPlace);
    tellState(300);
    put(1, marrow);
    EXPECT_TRUE(shown("upPhaseRp_go"));
    // In the table, -1 marks the last phase and 0 a piece that can't be raised at all. A change in
    // the bag follows each edit, and the page is read after that.
    way._getEqpId = -1;
    put(1, 0);
    EXPECT_TRUE(shown("upPhase_go/已满"));
    way._getEqpId = 0;
    put(1, marrow);
    EXPECT_TRUE(shown("upPhase_go/无法升阶"));
    EXPECT_FALSE(shown("upPhase_btn"));
}

TEST_F(GodPowers, TheShopSellsWhatHeCanPayAndMayStillBuy)
{
    // limit is the smaller of what he can pay and what is left: 35 marrow at 10 each pay for 3, so
    // 2 left give 2 and 9 left give 3. offered is the number still allowed. A total of 0 means no
    // limit, and then the row's own 20 is passed on.
    struct Case {
        int32_t total, left, limit, offered;
        const char* words;
    };
    GodPowerShopDB& goods = row(JsonDB::GodPowerShopDBDict, 101);
    goods._consumeItemId = marrow;
    goods._consumeNum = 10;
    goods._limitBuyType = 3;
    goods._limitNum = 20;
    put(0, marrow, 35);
    row(JsonDB::itemdefDBDict, marrow)._icon_id = 19009;
    const ValueList offers = hear(LocalMsgType::BUYSELLITEM);
    open<GodPowerShopPanelData>("godpowershoppanel");
    EXPECT_EQ(sent<GodPowerEquip::C_S_GodPowerShopPanel>("GodPowerEquip", 106)->nShopId, 1);
    const auto cell = shown<GodPowerShopItemData>();
    EXPECT_EQ(cell->money_spr->spriteName(), "19009") << "the picture of what is paid with";
    for (const auto& [total, left, limit, offered, words] : std::vector<Case>{
             {0, 0, 3, 20, "不限购"}, {5, 2, 2, 2, "本周可购 2/5"}, {9, 9, 3, 9, "本周可购 9/9"}}) {
        const auto records = make<GodPowerEquip::S_C_GodPowerShopPanel>();
        records->nShopId = 1;
        records->shopList.add(make<GodPowerEquip::ShopBuyRecordNode>());
        records->shopList[0]->nGoodsId = 101;
        records->shopList[0]->nTotalBuyCount = total;
        records->shopList[0]->nRemainBuyCount = left;
        replyToWindow(window, 9, records);
        EXPECT_EQ(cell->limit_lbl->text(), words);
        cell->ClickItemClick();
        // The list of offers grows with each round, so the last one belongs to this click.
        const auto offer = taken<Ref<LogicLibrary::BuySellItemData>>(offers).back();
        EXPECT_EQ(offer->limitNum, limit);
        EXPECT_EQ(offer->buyTimes, offered);
        EXPECT_EQ(offer->param[0], Value(101));
    }
    tap("godpowershoptab/神力宝阁");
    // This shop opens only with more god power than he has.
    EXPECT_THAT(requests("GodPowerEquip", 106), IsEmpty());
}

TEST_F(GodPowers, TheShopThatIsAskedForIsInView)
{
    constexpr int32_t last = 20;
    // The high value comes first, so that the shop asked for is open when the page appears.
    tellState(9999);
    openPanel("godpowershoppanel", last);
    frames();
    // Being shown isn't enough here: a tab can exist outside the visible part of its strip, so the
    // test asks whether a finger can reach it.
    EXPECT_TRUE(sandbox::Finger::reachable("godpowershoptab/混元神装"));
}
