/*
 * Checks the rules for talismans and trigrams, and the pages on which they are worn, fused,
 * decomposed and fed. The fixture empties the bag, lets the local server tell of the trigrams and
 * silences it. A test then lays talismans with hold(), which goes through the server's belongings
 * to the client, and plays the remaining answers with tellLevel(), tellTransformed() or a message
 * of its own. Since nothing answers by itself, a test can look at the time between a request and
 * its answer, when a second tap must not ask again.
 */
#include "engine/widgets/widget.h"
#include "growth/talismans/refining_logic.h"
#include "growth/talismans/talisman.h"
#include "growth/talismans/talisman_fusion.h"
#include "growth/talismans/talisman_tip.h"
#include "growth/talismans/trigram_levels.h"
#include "growth/talismans/trigram_slot.h"
#include "growth/wings/wing_cost.h"
#include "messages/Wing.h"
#include "sandbox/growth/talismans/talisman_items.h"
#include "settings/functions/system_open_util.h"
#include "tables/GossipArrayDB.h"
#include "tables/SpiritSymbolDB.h"
#include "tests/growth/impatient_finger.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using sandbox::BelongingsServer;
using testing::ElementsAre;
using testing::IsEmpty;
namespace talismans = sandbox::talismans;

namespace {

constexpr int32_t dragon = 190103, tiger = 191103, bird = 192103;
// A trigram's id is at the same time the position at which its talisman hangs, so first and second
// serve as both.
constexpr int32_t bag = 11000, first = 21000, second = 21001;

// The pages of spirit refining, before a server that has told of the trigrams and then falls
// silent. All trigrams are open to the veteran, who holds only the talismans that a test gives him.
struct Talismans : Playing {
    using Logic = WingLianLingPanelLogic;

    Talismans()
    {
        // The checks of order, red points and chains depend on what lies in the bag, so the
        // veteran's own talismans have to go.
        for (int32_t position = bag; position < bag + 100; ++position)
            if (belongings().at(position))
                part<BelongingsServer>().put(session(), position, nullptr);
        // The trigrams must be asked for and told before the silence, or the pages would know none
        // of them.
        logic()->askPanel();
        frames();
        silenceServer();
        requests();
    }
    sandbox::Belongings& belongings() const { return session().role->state<sandbox::Belongings>(); }
    static Ref<Logic> logic() { return ModelManager::Get<Logic>(); }

    // Lays a talisman at a position, with an auxiliary attribute worth 60 for each trigram.
    void hold(int32_t position, int32_t type, std::initializer_list<int32_t> trigrams = {},
              int32_t pairedGua = 0, int32_t wantedType = 0) const
    {
        const auto item = sandbox::Belongings::makeItem(type);
        const auto talisman = talismans::read(position, item);
        // Every talisman gets the same basic attribute, so that the tests can make one stronger by
        // its auxiliary ones.
        talisman->basic.add({.code = 2, .value = 40});
        for (const int32_t trigram : trigrams)
            talisman->auxiliary.add({.code = 1, .value = 60, .gua = trigram});
        talisman->pairedGua = pairedGua;
        talisman->wantedType = wantedType;
        // The finished talisman is written into the item before the item is put down, so the
        // client never hears of a half-made one.
        talismans::write(item, *talisman);
        part<BelongingsServer>().put(session(), position, item);
        frames();
    }
    void openPage() const
    {
        SystemOpenUtil::OpenPanel(123402);
        frames();
    }
    // Kind 100 holds the yang experience and kind 200 the yin, in that order.
    Ref<Wing::gossipArrayData> trigram(int32_t id, int32_t level, int32_t yang, int32_t yin) const
    {
        const auto state = make<Wing::gossipArrayData>();
        state->nId = id;
        state->nLevel = level;
        for (const auto& [kind, experience] : {std::pair(100, yang), {200, yin}}) {
            state->expList.add(make<Wing::expData>());
            state->expList.back()->nId = kind;
            state->expList.back()->nExp = experience;
        }
        return state;
    }
    // A kind of 1 tells that the trigram was fed, 2 that it was raised.
    void tellLevel(int32_t id, int32_t level, int32_t yang, int32_t yin, int32_t kind) const
    {
        const auto result = make<Wing::S_C_GossipLevel>();
        result->gossipArray = trigram(id, level, yang, yin);
        result->nType = kind;
        replyToWindow(1, 3, result);
    }
    // A kind of 1 answers a fusion and 2 a remodelling; an outcome of 0 means that it was refused.
    void tellTransformed(int32_t kind, int32_t outcome = 1) const
    {
        const auto result = make<Wing::S_C_SpiritSymbolFusionTransform>();
        result->nType = kind;
        result->nResult = outcome;
        replyToWindow(1, 5, result);
    }
};

}

TEST_F(Talismans, AStarIsLitAndCountsMoreInItsOwnTrigram)
{
    hold(first, dragon, {first, second});
    const auto talisman = Logic::GetLianLingItemData(first);
    EXPECT_THAT(talisman->haveGuaIds.view(), ElementsAre(first, second));
    // In its own trigram the attribute gets half of its 60 on top, which makes the +90 read from
    // the tip. The second one belongs to another trigram and gets nothing.
    EXPECT_EQ(talisman->auxiliary[0].bonus, 30);
    EXPECT_EQ(talisman->auxiliary[1].bonus, 0);

    // With false the tip comes without its buttons, as the last check confirms; the tests that go
    // on to wear the talisman pass true.
    LLingItemTipPanelData::open(talisman, false);
    frames();
    const auto tip = shown<LLingItemTipPanelData>();
    EXPECT_EQ(tip->stars[0]->spriteName(), "img_hsexx");
    EXPECT_EQ(tip->stars[1]->spriteName(), "img_heisexx1");
    EXPECT_EQ(read("fuJiaAttr_grid"), "生命 +90");
    EXPECT_FALSE(shown("mattipbutton"));
}

TEST_F(Talismans, TheTipOfOneWithSixteenAttributesStaysOnTheScreen)
{
    hold(first, dragon,
         {first, first, first, first, first, first, first, first,  //
          first, first, first, first, first, first, first, first});
    LLingItemTipPanelData::open(Logic::GetLianLingItemData(first), true);
    frames();
    const Ref<Node> sheet = shown<LLingItemTipPanelData>()->bg_spr->node();
    // The lowest edge of the sheet, measured from the UI node, may not lie below -360.
    EXPECT_GE(engine::widgetBounds(findNode("UI"), sheet).least.y, -360);
}

TEST_F(Talismans, AChainIsClosedByTheTalismanThatItWants)
{
    // The talisman is paired with the second trigram and wants type 2 there, which the tiger is
    // and the bird is not. A tiger in the bag makes the chain ready to be closed, but it is closed
    // only when the tiger hangs in the second trigram itself.
    hold(first, dragon, {}, second, 2);
    EXPECT_FALSE(Logic::GuaIsActive(Logic::GetLianLingItemData(first)));
    EXPECT_FALSE(Logic::GuaIsCanActive(Logic::GetLianLingItemData(first)));
    hold(bag, tiger);
    EXPECT_TRUE(Logic::GuaIsCanActive(Logic::GetLianLingItemData(first)));
    hold(second, bird);
    EXPECT_FALSE(Logic::GuaIsActive(Logic::GetLianLingItemData(first)));
    hold(second, tiger);
    EXPECT_TRUE(Logic::GuaIsActive(Logic::GetLianLingItemData(first)));
}

TEST_F(Talismans, TheStrongestComesFirst)
{
    // Laid down so that neither the order of the positions nor its reverse gives the expected one:
    // two auxiliary attributes, then one, then none.
    hold(bag, dragon);
    hold(bag + 1, tiger, {first, second});
    hold(bag + 2, bird, {first});
    std::vector<int32_t> positions;
    for (const auto& talisman : Logic::bagTalismans())
        positions.push_back(talisman->mPosition);
    EXPECT_THAT(positions, ElementsAre(bag + 1, bag + 2, bag));
}

TEST_F(Talismans, OneIsWornInTheFirstTrigramThatIsOpenAndFree)
{
    hold(first, dragon);
    // The opening level stands in the trigram's row for level 1, here 21001 * 1000 + 1 = 21001001.
    // With the first trigram taken and the second closed, the third is the one to find.
    row(JsonDB::GossipArrayDBDict, second * 1000 + 1)._open_level = 999;
    EXPECT_EQ(logic()->GetWearGuaItemPosition(), first + 2);

    hold(bag, tiger);
    LLingItemTipPanelData::open(Logic::GetLianLingItemData(bag), true);
    frames();
    tap("佩戴");
    frames();
    const auto wish = sent<Wing::C_S_SpiritSymbol>("wing", 202);
    EXPECT_EQ(wish->nType, 1);
    EXPECT_EQ(wish->nStarPos, bag);
    EXPECT_EQ(wish->nTargetPos, first + 2);
    // No answer has come, so the tip closes on the tap itself.
    EXPECT_FALSE(shown("llingitemtippanel"));
}

TEST_F(Talismans, ThePageShowsWhatHangsAndWhereSomethingCanBeDone)
{
    row(JsonDB::GossipArrayDBDict, second * 1000 + 1)._open_level = 999;
    hold(first, dragon);
    openPage();
    EXPECT_TRUE(shown("slot1/talisman"));
    EXPECT_FALSE(shown("slot1/add_btn"));
    EXPECT_TRUE(shown("slot2/lock_spr"));
    EXPECT_FALSE(shown("active_go"));
    EXPECT_TRUE(shown("slot3/add_btn"));
    EXPECT_FALSE(shown("slot3/redPoint_go"));
    // Arrives while the page is open: the red point of the free trigram has to appear without
    // opening the page again.
    hold(bag, tiger);
    EXPECT_TRUE(shown("slot3/redPoint_go"));

    tap("slot3/add_btn");
    frames();
    tap("选择");
    EXPECT_EQ(sent<Wing::C_S_SpiritSymbol>("wing", 202)->nTargetPos, first + 2);
    EXPECT_FALSE(shown("winglingfuselectpanel"));
}

TEST_F(Talismans, ATrigramIsFedUntilItCanBeRaised)
{
    openPage();
    UIManager::Open("gwuplvpanel", second);
    frames();
    EXPECT_EQ(read("guaTitle_lbl"), "兑卦　1级");
    tap("一键注入");
    // The first wish is still unanswered, so this tap must not send another.
    tap("一键注入");
    const auto food = sent<Wing::C_S_ClickGossipLevel>("wing", 201);
    EXPECT_EQ(food->nId, second);
    EXPECT_EQ(food->nType, 1);
    EXPECT_TRUE(food->bSelectAll);

    // Level 5 belongs to the first trigram, and the panel showing the second must keep its title.
    tellLevel(first, 5, 0, 0, 2);
    EXPECT_EQ(read("guaTitle_lbl"), "兑卦　1级") << "another trigram's news";
    // With 40 of both kinds the trigram is full: the button for feeding gives way to the one for
    // raising. At level 10, the top, both are gone.
    tellLevel(second, 1, 40, 40, 1);
    EXPECT_FALSE(shown("oneKeySelect_btn"));
    tap("upLv_btn");
    EXPECT_EQ(sent<Wing::C_S_ClickGossipLevel>("wing", 201)->nType, 2);
    tellLevel(second, 10, 0, 0, 2);
    EXPECT_EQ(read("guaTitle_lbl"), "兑卦　10级");
    EXPECT_TRUE(shown("maxIcon_spr"));
    EXPECT_FALSE(shown("upLv_btn"));
    EXPECT_FALSE(shown("oneKeySelect_btn"));
}

TEST_F(Talismans, ATrigramOpensInTheListWithItsLevel)
{
    row(JsonDB::GossipArrayDBDict, second * 1000 + 1)._open_level = hero().mLevel + 1;
    UIManager::Open("gwuplvpanel", first);
    frames();
    const auto trigram = findNode("UI")->allBelow<GuaWeiItemData>()[1];
    EXPECT_TRUE(trigram->bg_spr->grey());
    // The list stays open meanwhile, so the row must turn from grey by the news of the level
    // alone.
    reachLevel(hero().mLevel + 1);
    frames();
    EXPECT_FALSE(trigram->bg_spr->grey());
}

TEST_F(Talismans, WhoIsQuickerThanTheServerMissesNothingAndIsNotFollowed)
{
    // Makes the client forget what the fixture had it told, as if the page were opened before the
    // first answer. There is nothing to feed until the trigrams are told, and then the first one
    // is chosen.
    logic()->guaZhengData = {};
    openPage();
    tap("卦位升级");
    frames();
    EXPECT_FALSE(shown("oneKeySelect_btn"));
    const auto told = make<Wing::S_C_RefineSpiritPanel>();
    told->gossipArrayList = {trigram(first, 1, 0, 0), trigram(second, 1, 0, 0)};
    replyToWindow(1, 2, told);
    tap("一键注入");
    EXPECT_EQ(sent<Wing::C_S_ClickGossipLevel>("wing", 201)->nId, first);
    tap("gwuplvpanel/close_btn");
    frames();

    tap("总属性");
    tap("closeBtnSprite");
    frames();
    // The window that asked for this is already closed, and its late answer must not open it
    // again.
    replyToWindow(1, 6, make<Wing::S_C_RefineSpiritAllAttr>());
    EXPECT_FALSE(shown("winglianlingtippanel"));
}

TEST_F(Talismans, ATrigramGrowsOnlyWithEnoughOfBothKinds)
{
    for (const int32_t material : {8181, 8182, 8183, 8184})
        part<BelongingsServer>().subtract(session(), material, belongings().count(material));
    give(8181, 3);
    // Three of 8181 fall short of the 40 that the yang needs, and 10 fed earlier make up the
    // difference. Four of 8183 are enough for the yin, so the missing yang alone decides the first
    // two checks.
    give(8183, 4);
    EXPECT_FALSE(Logic::GuaItemIsCanUpExp(trigram(first, 1, 0, 0)));
    EXPECT_TRUE(Logic::GuaItemIsCanUpExp(trigram(first, 1, 10, 0)));
    EXPECT_FALSE(Logic::GuaItemIsCanUpExp(trigram(first, 10, 0, 0))) << "at the top";
    EXPECT_FALSE(Logic::GuaItemIsCanUpLevel(trigram(first, 1, 40, 39)));
    EXPECT_TRUE(Logic::GuaItemIsCanUpLevel(trigram(first, 1, 40, 40)));
    // Experience is not the whole price: with a cost that he can't pay, the full trigram can't be
    // raised either.
    row(JsonDB::GossipArrayDBDict, first * 1000 + 1)._level_cost = "19011;2000000000";
    EXPECT_FALSE(Logic::GuaItemIsCanUpLevel(trigram(first, 1, 40, 40)));
}

TEST_F(Talismans, TheWayToTheTrigramsIsRedOnlyForAnOpenOneThatCanGrow)
{
    for (const int32_t material : {8181, 8182, 8183, 8184})
        part<BelongingsServer>().subtract(session(), material, belongings().count(material));
    give(8181, 3);
    give(8183, 4);
    row(JsonDB::GossipArrayDBDict, second * 1000 + 1)._open_level = 999;
    for (const int32_t experience : {0, 10}) {
        // The second trigram is full but closed, so it may not redden the way. The answer hangs on
        // the first one, which lacks yang at 0 and can grow at 10.
        logic()->guaZhengData = {trigram(first, 1, experience, 0), trigram(second, 1, 40, 40)};
        EXPECT_EQ(logic()->MainGoToGuaUpLvPanelBtnRpState(), experience > 0);
    }
}

TEST_F(Talismans, AFusionTakesOneAttributeAndLocksAtMostOne)
{
    hold(first, dragon, {first, second});
    hold(bag, tiger, {first, second});
    const auto panel = open<WingLingFuRhPanelData>("winglingfurhpanel", first);
    frames();
    // Without a material the tap must send nothing and leave the request for one standing.
    tap("rongHe_btn");
    EXPECT_EQ(read("nameItem2_lbl"), "请放入作为材料的灵符");
    EXPECT_THAT(requests("wing", 203), IsEmpty());
    EXPECT_EQ(read("nameItem2_lbl"), "请放入作为材料的灵符");

    panel->SelectLingFuRefreshShow(bag);
    // Two locks are tapped in turn, and the later one replaces the earlier, so the wish names 2.
    // The places in the wish count from 1, while panel->own counts from 0.
    tap("own1/mark_btn");
    tap("own2/mark_btn");
    tap("offered2/mark_btn");
    tap("rongHe_btn");
    tap("rongHe_btn");
    const auto wish = sent<Wing::C_S_SpiritSymbolFusionTransform>("wing", 203);
    EXPECT_EQ(wish->nTargetPos, first);
    EXPECT_EQ(wish->nAssistPos, bag);
    EXPECT_EQ(wish->nAssistSelectAttr, 2);
    EXPECT_EQ(wish->nLockAttr, 2);

    // Neither of the next two answers may take the material away: one is about a remodelling, the
    // other a refusal. Only the fusion that succeeds uses it up, and the lock remains for the next
    // one.
    tellTransformed(2);
    EXPECT_TRUE(shown("item2")) << "another one was remodelled";
    tellTransformed(1, 0);
    EXPECT_TRUE(shown("item2")) << "the fusion was refused";
    tellTransformed(1);
    EXPECT_FALSE(shown("item2"));
    EXPECT_EQ(panel->own[1]->mark_btn->spriteName(), "img_suo3") << "the lock stays";
}

TEST_F(Talismans, ASealIsTakenOnlyWhereThereIsSomethingToLock)
{
    constexpr int32_t seal = 8187;
    // The fusions have to take place here, so the server answers again.
    server->isSilent = false;
    // Counted once before both rounds, so the expected numbers are totals: none after the first
    // fusion, one after the second, although both wishes ask for the lock. The material is used up
    // each time, which is why the loop lays down a new tiger.
    const int64_t seals = belongings().count(seal);
    hold(first, dragon, {first});
    for (const int32_t used : {0, 1}) {
        hold(bag, tiger, {second});
        const auto wish = make<Wing::C_S_SpiritSymbolFusionTransform>();
        wish->nType = 1;
        wish->nTargetPos = first;
        wish->nAssistPos = bag;
        wish->nAssistSelectAttr = 1;
        wish->nLockAttr = 1;
        Global::SendLuaMsg("wing", 203, wish);
        frames();
        EXPECT_FALSE(belongings().at(bag));
        EXPECT_EQ(seals - belongings().count(seal), used);
    }
}

TEST_F(Talismans, AllOfTheTickedQualitiesAreDecomposed)
{
    UIManager::Open("winglianlingonekeyfjpanel");
    frames();
    tap("confirm_btn");
    EXPECT_THAT(requests("wing", 202), IsEmpty());
    // Ticked in the order 4 and 2, but the wish lists them by rising quality.
    tap("quality4");
    tap("quality2");
    tap("confirm_btn");
    const auto wish = sent<Wing::C_S_SpiritSymbol>("wing", 202);
    EXPECT_EQ(wish->nType, 3);
    EXPECT_THAT(wish->nDecomType.view(), ElementsAre(2, 4));
}

TEST_F(Talismans, ATalismanOfAnUnknownKindIsListedToo)
{
    // The three types used elsewhere begin with 190, 191 and 192. This one fits none of them, and
    // the list and the two windows must cope with it.
    defineItem(193998)._name = "无名符";
    hold(bag, 193998);
    openPage();
    EXPECT_TRUE(shown("talismanrow/无名符"));
    UIManager::Open("winglingfugzpanel", bag);
    UIManager::Open("wingfenjiepanel", bag);
    frames();
    EXPECT_TRUE(shown("wingfenjiepanel"));
}

TEST_F(Talismans, WhatIsFusedOrDecomposedIsWhatThePlayerSaw)
{
    hold(first, dragon, {first, second});
    hold(bag, tiger, {first, second});
    const auto panel = open<WingLingFuRhPanelData>("winglingfurhpanel", first);
    panel->SelectLingFuRefreshShow(bag);
    EXPECT_TRUE(shown("item2"));
    UIManager::Open("wingfenjiepanel", bag);
    frames();
    // A different talisman at the same position, which both windows know by its number. They must
    // notice the exchange: the place for the material empties, the window for decomposing closes,
    // and a tap on fusion sends nothing.
    hold(bag, dragon, {first, second});
    frames();
    EXPECT_FALSE(shown("item2")) << "another one lies there now";
    EXPECT_FALSE(shown("wingfenjiepanel"));
    tap("rongHe_btn");
    EXPECT_THAT(requests("wing", 203), IsEmpty());
}

TEST_F(Talismans, WhoTapsOnAfterFeedingPaysForNoLevel)
{
    openPage();
    UIManager::Open("gwuplvpanel", second);
    frames();
    // Set up while the button for feeding is still there. The answer then puts the button for
    // raising in front of the player, and a finger that taps on a second later must not buy a
    // level.
    const ImpatientFinger feeding(shown("oneKeySelect_btn"));
    tellLevel(second, 1, 40, 40, 1);
    EXPECT_TRUE(shown("upLv_btn"));
    pass(1);
    feeding.tapOn();
    EXPECT_THAT(requests("wing", 201), IsEmpty());
}

TEST_F(Talismans, ADecompositionThatMustWaitKeepsItsWindow)
{
    hold(bag, dragon);
    hold(bag + 1, tiger);
    for (const int32_t position : {bag, bag + 1}) {
        UIManager::Open("wingfenjiepanel", position);
        frames();
        tap("wingfenjiepanel/confirm_btn");
        pass(1);
        // The first window closes as its wish goes out. That wish is unanswered when the second is
        // confirmed, so the second one sends nothing and stays open.
        EXPECT_EQ(bool(shown("wingfenjiepanel")), position != bag);
    }
    EXPECT_EQ(sent<Wing::C_S_SpiritSymbol>("wing", 202)->nStarPos, bag);
    // The answer frees the way, and the same window can now be confirmed without being opened
    // again.
    replyToWindow(1, 4, make<Wing::S_C_RetOperate>());
    tap("wingfenjiepanel/confirm_btn");
    EXPECT_EQ(sent<Wing::C_S_SpiritSymbol>("wing", 202)->nStarPos, bag + 1);
    EXPECT_FALSE(shown("wingfenjiepanel"));
}

TEST_F(Talismans, AFusionWithOnePriceShowsIt)
{
    // The row names one price where the panel looks for two, so the fusion has its cost and the
    // lock has none.
    row(JsonDB::SpiritSymbolDBDict, dragon)._costInfo4 = "8186;1";
    hold(first, dragon);
    const auto panel = open<WingLingFuRhPanelData>("winglingfurhpanel", first);
    frames();
    EXPECT_TRUE(panel->fusionCost->isKnown());
    EXPECT_FALSE(panel->lockCost->isKnown());
}

TEST_F(Talismans, TheFinestGlowInTheirTrigram)
{
    constexpr int32_t orangeDragon = 190104;
    hold(first, orangeDragon);
    openPage();
    // The glow may take a while to appear, so the test waits for it, up to 1.
    EXPECT_TRUE(until([] { return bool(shown("slot1/lianling_orange_effect")); }, 1));
}

TEST_F(Talismans, ATrigramsPictureIsThatOfItsLevel)
{
    // Three pictures for closed, open and lit. The row is that of level 3, and the level is told
    // before a page is open, so the pages must find it in what the client remembers.
    row(JsonDB::GossipArrayDBDict, second * 1000 + 3)._stateIcon = "closed3;open3;lit3";
    tellLevel(second, 3, 0, 0, 2);
    openPage();
    EXPECT_EQ(findNode("UI")->allBelow<TrigramSlot>()[1]->icon_btn->spriteName(), "open3");
    UIManager::Open("gwuplvpanel", second);
    frames();
    EXPECT_EQ(findNode("UI")->allBelow<GuaWeiItemData>()[1]->guaIcon_spr->spriteName(), "lit3");
    // Level 99 has no row to name a picture, so the trigram falls back to its general lit one; 2
    // asks for the third picture, counted from 0.
    EXPECT_EQ(Logic::guaSprite(second, 2, 99), "gua2_lit") << "there is no such level";
}
