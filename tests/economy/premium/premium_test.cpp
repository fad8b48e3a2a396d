/*
 * Checks the pages where tokens buy goods, recharge packs, first recharges and privileges, all
 * against a silenced server. Each test opens a page, delivers the answer it needs through
 * replyToWindow, taps as a player would and reads the requests that went out. Purse and quota are
 * separate limits: the first lies in the hero's mGMPanelToken, the second in the static
 * AlreadyToKen of GMPanelLogic, which holds what is left. Fixtures build on each other, with
 * Premium for the common steps, TokenShop for a small set of shops and Privileges for the packs
 * and their daily awards.
 */
#include "economy/premium/gm_first_charge_panel_data.h"
#include "economy/premium/gm_money_buy_panel_data.h"
#include "economy/premium/gm_panel_logic.h"
#include "economy/premium/gm_privileged_panel_data.h"
#include "economy/premium/gm_shop_panel_data.h"
#include "economy/premium/partner_panel_data.h"
#include "economy/premium/privileged_item_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "guides/guide_manager_logic.h"
#include "messages/GMFirstRecharge.h"
#include "messages/GMPrivilege.h"
#include "messages/GMRecharge.h"
#include "messages/GMShop.h"
#include "sandbox/actors/bonus_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/GMFirstRechgDB.h"
#include "tables/GMPrivilegeCardDespDB.h"
#include "tables/GMPrivilegeDB.h"
#include "tables/RechargeGradeDB.h"
#include "tables/guide_configDB.h"
#include "tables/guide_step_configDB.h"
#include "tables/tokenShopDB.h"
#include "tables/tokenShop_itemDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using LogicLibrary::GMPanelLogic;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

struct Premium : Playing {
    static constexpr int32_t stone = 1170, pill = 4002, gift = 5001, shard = 5004;

    // Silences the server and drops the requests made so far, so that later counts belong to the
    // test. It runs before the constructors of the derived fixtures.
    Premium()
    {
        silenceServer();
        requests();
    }

    template<class View>
    static Ref<View> visit(int32_t page)
    {
        SystemOpenUtil::OpenPanel(page);
        frames(15);
        return shown<View>();
    }
    // Writes the purse directly on the client's hero, as no server will tell it.
    void haveTokens(int32_t tokens) const { hero().mGMPanelToken = tokens; }

    // Writes one offer into the table, replacing what the key held. A limit of 0 means that no
    // count is shown and that the purse alone bounds the number, as the goods 1170 show.
    static void sell(int32_t key, int32_t shop, int32_t item, int32_t price, int32_t kind,
                     int32_t limit)
    {
        tokenShop_itemDB& goods = row(JsonDB::tokenShop_itemDBDict, key);
        goods._shopid = shop;
        goods._itemId = item;
        goods._name = "goods " + std::to_string(item);
        goods._price = price;
        goods._type = kind;
        goods._buytimes = limit;
    }
    // Says how many pieces of an item were bought and whether more may be. Goods without a record
    // count as untouched: with a limit of 2 they read "2/2".
    static Ref<GMShop::SpeicalItem> record(int32_t item, int32_t bought, bool canBuy)
    {
        const auto record = make<GMShop::SpeicalItem>();
        record->nItemId = item;
        record->nBuyNum = bought;
        record->bCanBuy = canBuy;
        return record;
    }
    // Uses the same quota in every call, 120 of 500 spent, so 380 tokens may still be used. The
    // records are the part that a test varies.
    void tellShop(std::initializer_list<Ref<GMShop::SpeicalItem>> records) const
    {
        const auto shop = make<GMShop::S_C_OpenGmShopPanel>();
        shop->nMaxCost = 500;
        shop->nAlreadyCost = 120;
        shop->weekList = records;
        replyToWindow(2032, 1, shop);
        frames(10);
    }
    // Gives item id and count of each row in display order. Goods without a limit have an empty
    // count, which leaves a trailing space as in "1170 ".
    static Lines goodsInSight()
    {
        Lines goods;
        for (const auto& cell :
             shownRows<GMShopItemData>(shown<GMShopPanelData>()->shopItemGrid_grid))
            goods.push_back(
                fmt::format("{} {}", cell->goods()->_itemId, read(cell->itemNum_lbl->node())));
        return goods;
    }
    // Turns the purchases sent since the last look into lines such as "4002 x3". Reading them uses
    // them up, so a later empty list means that nothing new was ordered.
    Lines orders()
    {
        Lines orders;
        for (const sandbox::Request& order : requests("GMShop", 200)) {
            const auto message = order.message<GMShop::C_S_BuyItem>();
            orders.push_back(fmt::format("{} x{}", message->nItemId, message->nNum));
        }
        return orders;
    }
};

struct TokenShop : Premium {
    TokenShop()
    {
        // Both tables are emptied first, so that no other shop or goods can turn up among the
        // expected rows.
        empty(JsonDB::tokenShopDBDict, JsonDB::tokenShop_itemDBDict);
        // Shops 4 and 9 have type 1 and a tab each; 7 and 8 have type 3 and none. The first pair
        // is shown one shop at a time, the second as one common list.
        for (const auto& [id, type, hasTab] :
             {std::tuple(4, 1, 1), {9, 1, 1}, {7, 3, 0}, {8, 3, 0}}) {
            tokenShopDB& shop = row(JsonDB::tokenShopDBDict, id);
            shop._shopid = id;
            shop._type = type;
            shop._IsDistribute = hasTab;
            shop._shopname = "shop " + std::to_string(id);
        }
        sell(1, 4, stone, 30, 1, 0);
        sell(2, 4, pill, 30, 2, 5);
        sell(3, 4, gift, 50, 4, 2);
        sell(4, 9, shard, 7, 3, 9);
        sell(5, 7, 5002, 7, 2, 1);
        sell(6, 8, 5003, 7, 2, 1);
    }
};

TEST_F(TokenShop, EachPageShowsTheGoodsOfItsShops)
{
    visit<GMShopPanelData>(133701);
    EXPECT_EQ(requests("GMShop", 100).size(), 1);
    // Two of five pills are bought, so the row reads "3/5"; the other goods have no record and
    // keep their full count.
    tellShop({record(pill, 2, true)});
    EXPECT_EQ(read("todaylimit_lbl"), "120/500");
    EXPECT_THAT(goodsInSight(), ElementsAre("1170 ", "4002 3/5", "5001 2/2"));
    tap("gmshoppanel/shop 9");
    frames();
    EXPECT_THAT(goodsInSight(), ElementsAre("5004 9/9"));

    const Ref<GMShopPanelData> weekly = visit<GMShopPanelData>(133707);
    tellShop({});
    EXPECT_THAT(goodsInSight(), ElementsAre("5002 1/1", "5003 1/1"));
    EXPECT_TRUE(weekly->upPanel_tex->node()->active());
    // A weekly piece that is used up stays in the list with "0/1" instead of vanishing.
    tellShop({record(5002, 1, false)});
    EXPECT_THAT(goodsInSight(), ElementsAre("5002 0/1", "5003 1/1"));
}

TEST_F(TokenShop, OneKeyBuysWhatIsMarkedAndLeftAtThePriceInSight)
{
    // Exactly what everything ticked costs: 3 pills left at 30 and 2 gifts at 50 make 90 + 100 =
    // 190. The stones have no limit and aren't part of the order.
    haveTokens(190);
    visit<GMShopPanelData>(133701);
    tellShop({record(pill, 2, true)});
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    tap("gmshoppanel/buy_btn");
    EXPECT_EQ(texts(notices), Lines{"没有可以购买的商品了"}) << "nothing is ticked";
    tap("all_btn");
    // One token short, so the whole order is held back and the player reads why; no part of it is
    // sent.
    haveTokens(189);
    tap("gmshoppanel/buy_btn");
    frames();
    EXPECT_EQ(read("commtip/content_lbl"), Global::GetTip("GMShopPanel_NOMoney"));
    EXPECT_THAT(orders(), IsEmpty());
    tap("commtip/取消");
    frames();

    haveTokens(190);
    tap("gmshoppanel/buy_btn");
    // The second tap comes while the orders are still unanswered and must not send them again.
    tap("gmshoppanel/buy_btn");
    frames();
    EXPECT_THAT(orders(), ElementsAre("4002 x3", "5001 x2"));
    // An empty answer stands for the refusal. It ends the wait, so the next tap sends both orders
    // once more.
    const auto bought = make<GMShop::S_C_BuyItem>();
    replyToWindow(2032, 2, bought);  // the server refuses the purchase
    tap("gmshoppanel/buy_btn");
    frames();
    EXPECT_THAT(orders(), ElementsAre("4002 x3", "5001 x2"));

    // The 3 pills for 90 raise the spent sum from 120 to 210, which leaves 500 - 210 = 290 of the
    // quota.
    bought->nAlreadyCost = 210;
    bought->itemNode = record(pill, 5, false);
    replyToWindow(2032, 2, bought);
    EXPECT_EQ(read("todaylimit_lbl"), "210/500");
    EXPECT_EQ(GMPanelLogic::AlreadyToKen, 290);
    tap("gmshoppanel/buy_btn");  // the answer about the other goods is still to come
    frames();
    EXPECT_THAT(orders(), IsEmpty());
    // After 11 seconds without the missing answer the button works again. The pills are used up by
    // now, so just the gifts are ordered.
    pass(11);
    tap("gmshoppanel/buy_btn");
    frames();
    EXPECT_THAT(orders(), ElementsAre("5001 x2"));
}

TEST_F(TokenShop, OneGoodIsBoughtUpToItsLimitAndThePurse)
{
    // The purse decides here: 100 tokens pay for 3 stones at 30, while the 380 left of the quota
    // would allow 12.
    haveTokens(100);
    visit<GMShopPanelData>(133701);
    tellShop({record(pill, 1, true), record(gift, 2, false)});
    tap("gmshoppanel/goods 1170");
    frames();
    tap("max_btn");
    EXPECT_EQ(read("buysellpanel/mPrice"), "90");
    tap("BuyButton");
    frames();
    EXPECT_THAT(orders(), ElementsAre("1170 x3"));

    // Now the limit decides: one of five pills is bought, so 4 remain for 120, although the purse
    // would pay for far more.
    haveTokens(1000);
    tap("gmshoppanel/goods 4002");
    frames();
    tap("max_btn");
    EXPECT_EQ(read("buysellpanel/mPrice"), "120");
    UIManager::Close("buysellpanel");
    frames();
    // Both gifts are bought and the record forbids more, so the tap must not open a purchase
    // window.
    tap("gmshoppanel/goods 5001");
    frames();
    EXPECT_FALSE(shown("buysellpanel"));
}

TEST_F(Premium, APackIsPaidWithTokensWhileTheQuotaLasts)
{
    visit<GMMoneyBuyPanelData>(133711);
    // Type 2 belongs to this page. The answer's nType is compared with it, so a list for type 1
    // must leave the page empty.
    EXPECT_EQ(sent<GMRecharge::C_S_OpenGMRechargePanel>("GMRecharge", 200)->nType, 2);
    const auto packs = make<GMRecharge::S_C_OpenGMRechargePanel>();
    packs->nType = 1;
    packs->nMaxCost = 7;
    replyToWindow(2034, 2, packs);
    EXPECT_FALSE(shown("gmmoneybuypanel/10彩钻"));  // these packs are those of another page

    // The same message is sent again with the right type, and this time its pack appears.
    packs->nType = 2;
    packs->nMaxCost = 3000;
    packs->nAlreadyCost = 1000;
    packs->list.add(make<GMRecharge::RechargePanelNode>());
    packs->list[0]->iKey = 12;
    packs->list[0]->iRemainBuyTms = 2;
    replyToWindow(2034, 2, packs);
    tap("gmmoneybuypanel/10彩钻");
    frames();
    EXPECT_FALSE(shown("changZhi_btn"));  // the pack isn't sold for money
    tap("daiBi_btn");
    frames();
    // The order carries 11 although the answer named the pack by iKey 12: the two numbers are
    // different ids of one pack and mustn't be mixed up.
    EXPECT_EQ(sent<GMRecharge::C_S_BuyRecharge>("GMRecharge", 100)->nId, 11);
    EXPECT_FALSE(shown("gmbuyshoptipspanel"));

    const auto bought = make<GMRecharge::S_C_BuyRecharge>();
    bought->nAlreadyCost = 2000;
    bought->node = make<GMRecharge::RechargePanelNode>();
    bought->node->iKey = 12;
    bought->node->iRemainBuyTms = 0;
    // The answer renews both the spent quota and the pack's own count, from 2 left to "0/2".
    replyToWindow(2034, 1, bought);
    EXPECT_EQ(read("todaylimit_lbl"), "2000/3000");
    EXPECT_TRUE(shown("今日可购0/2"));
}

TEST_F(Premium, AShortQuotaLeadsToThePackThatRaisesIt)
{
    const auto logic = ModelManager::Get<GMPanelLogic>();
    // Makes a set with the single pack 1, either bought or not; an empty set stands for packs of
    // which nothing is known.
    const auto pack = [](int32_t isBought) {
        const auto pack = make<GMPrivilege::PrivigeBuyDataStu>();
        pack->nBuyFlag = isBought;
        return GMPanelLogic::Packs{{1, pack}};
    };
    // An unknown and an unbought privilege pack lead to the same page. Once it is bought the
    // partner's pack is proposed, and with both bought there is no page left, just a tip.
    const struct {
        GMPanelLogic::Packs privileges, partner;
        const char* page;
    } cases[] = {{{}, {}, "gmprivilegedpanel"},
                 {pack(0), {}, "gmprivilegedpanel"},
                 {pack(1), {}, "partnerpanel"},
                 {pack(1), pack(1), nullptr}};
    // One less than the price of 100, so the quota alone blocks the purchase. The flag goes with
    // it because the silent server tells no quota.
    GMPanelLogic::AlreadyToKen = 99;
    GMPanelLogic::isQuotaTold = true;
    for (const auto& [privileges, partner, page] : cases) {
        logic->PrivilegeItem_Dic = privileges;
        logic->PartnerItem_Dic = partner;
        UIManager::Open("gmbuyshoptipspanel",
                        ValueMap{{"panelid", 133702}, {"daibiNum", 100}, {"buyId", 3}});
        frames();
        tap("daiBi_btn");
        frames();
        // The purchase must be held back in every case, whichever page is proposed instead.
        EXPECT_THAT(requests("GMFirstRecharge", 200), IsEmpty());
        if (page) {
            tap("commtip/前往查看");
            frames(10);
            EXPECT_TRUE(shown(page)) << page;
        } else
            EXPECT_EQ(read("commtip/content_lbl"), Global::GetTip("GMPanelTips_4"));
        SystemOpenUtil::ClosePanel(0);
        frames();
    }
}

TEST_F(Premium, AFirstRechargeIsBoughtOnceAndCountsWithItsOwnPrice)
{
    // The price is changed so that it differs from the gift's name. 1999 is shown as "￥19",
    // without the remainder, but counts in full against the quota.
    row(JsonDB::GMFirstRechgDBDict, 1)._cost = 1999;
    visit<GMFirstChargePanelData>(133702);
    const auto offers = make<GMFirstRecharge::S_C_OpenGMFirstRechargePanel>();
    offers->nMaxCost = 5000;
    offers->nAlreadyCost = 300;
    for (const int32_t id : {1, 2, 3}) {
        offers->list.add(make<GMFirstRecharge::RechargeInfo>());
        offers->list.back()->nId = id;
    }
    replyToWindow(2033, 1, offers);
    EXPECT_EQ(read("getBtn_go"), "￥19");
    tap("getBtn_go");
    frames();
    tap("daiBi_btn");
    frames();
    EXPECT_EQ(sent<GMFirstRecharge::C_S_BuyRecharge>("GMFirstRecharge", 200)->nId, 1);

    tap("gmfirstchargepanel/￥128礼包");  // he chooses another gift before the answer has come
    // The answer brings no new total, so the client has to add the price itself: 300 + 1999 =
    // 2299. It must use gift 1 from the answer and not the ￥128 gift chosen meanwhile.
    const auto bought = make<GMFirstRecharge::S_C_BuyRecharge>();
    bought->node = make<GMFirstRecharge::RechargeInfo>();
    bought->node->nId = 1;
    bought->node->bBuy = true;
    replyToWindow(2033, 2, bought);
    EXPECT_EQ(read("todaylimit_lbl"), "2299/5000");
    EXPECT_EQ(read("getBtn_go"), "￥128");
    // The tab still says ￥6 because only _cost was changed. Back on this gift, the button shows
    // that it is bought and no longer opens a purchase.
    tap("gmfirstchargepanel/￥6礼包");
    EXPECT_EQ(read("getBtn_go"), "已购买");
    tap("getBtn_go");
    frames();
    EXPECT_FALSE(shown("gmbuyshoptipspanel"));
}

TEST_F(Premium, AGuideLeadsThroughAPurchaseAndOutOfTheWindow)
{
    constexpr int32_t guide = 701;
    using Step = GuideIdentify;
    row(JsonDB::guide_configDBDict, guide)._step = "13370201|13370202|13370203|13370204|";
    // Each step gets a plain tip with a button of 60 by 60. The first one is changed below, which
    // has to happen after this loop because the loop would overwrite it.
    for (const Step id : {Step::GuideFirstRecharge, Step::GuideFirstRechargeClick,
                          Step::GuideFirstRechargeGetAward, Step::GuideFirstRechargeClose}) {
        guide_step_configDB& step = row(JsonDB::guide_step_configDBDict, int32_t(id));
        step._id = int32_t(id);
        step._guide_type = int32_t(GuideType::Tip);
        step._guide_tip_type = 1;
        step._guide_tip_btn_size = {60, 60};
    }
    guide_step_configDB& opening =
        row(JsonDB::guide_step_configDBDict, int32_t(Step::GuideFirstRecharge));
    opening._guide_type = int32_t(GuideType::OpenPanel);
    opening._guide_open_panel = int32_t(Step::GuideFirstRechargePanel);
    // Enough quota for the gift; a smaller one could lead the purchase to the question about
    // raising it, and the guide would lose its way.
    GMPanelLogic::AlreadyToKen = 5000;

    const auto guides = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    // Sets the guide's state to 0 and queues it by hand; the time that passes next lets its first
    // step open the window.
    guides->guideStateDic.set(guide, 0);
    guides->guideQueue.add(guide);
    pass(2);
    ASSERT_TRUE(shown("gmfirstchargepanel"));
    // The opening step is done, so three steps are left and each waits for one button. The guide
    // must still be running before every tap and have ended after the last.
    for (const char* button : {"getBtn_go", "daiBi_btn", "closeBtnSprite"}) {
        EXPECT_TRUE(guides->isGuiding) << button;
        tap(shown(button));
        pass(1.5);
    }
    EXPECT_EQ(requests("GMFirstRecharge", 200).size(), 1);
    EXPECT_FALSE(shown("gmfirstchargepanel"));
    EXPECT_FALSE(guides->isGuiding);
}

struct Privileges : Premium {
    // State 1 is an award that can be claimed and 2 one that has been. The countdown is in seconds
    // until the pack activates itself.
    static Ref<GMPrivilege::PrivigeDailyAwardsDataStu> awards(int32_t id, int32_t state,
                                                              int32_t countdown)
    {
        const auto awards = make<GMPrivilege::PrivigeDailyAwardsDataStu>();
        awards->nId = id;
        awards->nDailyAwardState = state;
        awards->nAutoActCountdown = countdown;
        return awards;
    }
    void tellPacks(std::initializer_list<Ref<GMPrivilege::PrivigeDailyAwardsDataStu>> packs) const
    {
        const auto panel = make<GMPrivilege::S_C_GMPrivilegePanel>();
        panel->list = packs;
        // The page shows the spent part: 300 - 50 = 250, thus "250/300".
        panel->nTokenQuota = 300;
        panel->nRemainTokenQuota = 50;
        replyToWindow(1013, 1, panel);
    }
    // Reports a single pack as bought under talk 5, apart from the list of daily awards that
    // tellPacks sends.
    void tellBought(int32_t id) const
    {
        const auto told = make<GMPrivilege::S_C_EnterGameSendPrivilegeData>();
        told->list.add(make<GMPrivilege::PrivigeBuyDataStu>());
        told->list[0]->nId = id;
        told->list[0]->nBuyFlag = 1;
        replyToWindow(1013, 5, told);
    }
};

TEST_F(Privileges, TheDaysAwardBelongsToThePackThatIsShown)
{
    // Told before the page opens, so the page has to take it from what the client remembers.
    tellBought(2);
    visit<GMPrivilegedPanelData>(133704);
    tellPacks({awards(1, 0, 0), awards(2, 1, 0), awards(3, 0, 0)});
    EXPECT_EQ(read("todaylimit_lbl"), "250/300");
    EXPECT_TRUE(shown("buyBtn_go"));
    EXPECT_TRUE(shown("gmprivilegedpanel/redPoint_go"));  // the second pack has an award to claim
    tap("gmprivilegedpanel/紫金特权");
    frames();
    EXPECT_FALSE(shown("buyBtn_go"));
    tap("GetDayAwardBtn_go");
    tap("GetDayAwardBtn_go");
    frames();
    EXPECT_EQ(sent<GMPrivilege::C_S_GetDailyAwards>("GMPrivilege", 101)->nId, 2);

    // Returns to the first pack before the claim is answered. The answer concerns pack 2, so it
    // must clear the red point and leave the first pack's purchase button alone.
    tap("gmprivilegedpanel/青玉特权");
    const auto claimed = make<GMPrivilege::S_C_GetDailyAwardsSucc>();
    claimed->nId = 2;
    claimed->nDailyAwardState = 2;
    replyToWindow(1013, 2, claimed);
    EXPECT_TRUE(shown("buyBtn_go"));
    EXPECT_FALSE(shown("gmprivilegedpanel/redPoint_go"));
}

TEST_F(Privileges, APackNamesThePriceThatIsPaidAndStaysInSightAfterwards)
{
    // An unusual price in the recharge table proves that the label is read from there.
    row(JsonDB::RechargeGradeDBDict, 381)._rechargePrice = 88;
    const Ref<GMPrivilegedPanelData> page = visit<GMPrivilegedPanelData>(133704);
    tellPacks({awards(1, 0, 0)});
    EXPECT_EQ(read(page->privilegedItemData->price_lbl->node()), "￥88购买");
    // The payment is followed by a notice about the partner's page. Its state isn't set to 0
    // beforehand as in the next test, so nothing newly opens and the player stays on this page.
    replyToWindow(65, 4);
    reply(Id::cNotifyWindowIcon, 1, 133705, 1);
    frames(10);
    EXPECT_TRUE(shown<GMPrivilegedPanelData>());
}

TEST_F(Privileges, APackLeadsToThePartnersPageThatItOpensUnlessAnotherWindowCoversThem)
{
    constexpr int32_t partner = 133705;
    const auto& states = Global::mInterClient->serverSystemOpenDic;
    for (const bool isCovered : {true, false}) {
        // Each round begins with the partner's page closed, so that the change to 1 below counts
        // as a real opening.
        states.set(partner, 0);
        const Ref<Node> page = visit<GMPrivilegedPanelData>(133704)->node();
        replyToWindow(65, 4);
        // An inactive page stands for one that another window covers.
        page->setActive(!isCovered);
        states.set(partner, 1);
        reply(Id::cNotifyWindowIcon, 1, partner, 1);
        frames(10);
        // Shows the page again and repeats the notice. The state was 1 already, so the jump that
        // was missed must not be made up for later.
        if (isCovered) {
            page->setActive(true);
            reply(Id::cNotifyWindowIcon, 1, partner, 1);
            frames(10);
        }
        EXPECT_EQ(bool(shown<PartnerPanelData>()), !isCovered);
    }
}

TEST_F(Privileges, TwoOfThePacksHelpAgainstBosses)
{
    const auto help = [&] {
        return part<sandbox::BonusServer>().of(*session().role, sandbox::Bonus::DamageToBosses);
    };
    // The bonus before any payment is subtracted below, so that other sources of it don't matter.
    const int32_t before = help();
    // The payments add up within one session: the first two packs give nothing, the third 5, and
    // the fourth raises the sum to 10.
    for (const auto& [grade, more] : {std::pair(381, 0), {382, 0}, {383, 5}, {384, 10}}) {
        server->tellPayment(session(), grade);
        EXPECT_EQ(help() - before, more) << grade;
    }
}

TEST_F(Privileges, APackThatActivatesItselfCountsOnWhileAnotherIsShown)
{
    visit<GMPrivilegedPanelData>(133704);
    tellPacks({awards(1, 0, 100), awards(2, 0, 0), awards(3, 0, 20)});
    EXPECT_FALSE(shown("countTime_lbl"));  // the first pack never activates itself
    tap("gmprivilegedpanel/赤霄特权");
    frames();
    EXPECT_EQ(read("countTime_lbl"), "00:20");
    tap("gmprivilegedpanel/青玉特权");
    // The countdown has to run on while its pack is out of sight: 20 - 5 = 15 when the player
    // returns.
    pass(5);
    EXPECT_FALSE(shown("countTime_lbl"));
    tap("gmprivilegedpanel/赤霄特权");
    frames();
    EXPECT_EQ(read("countTime_lbl"), "00:15");
    requests();
    // One second more than the 15 that are left, so the countdown runs out and the page asks the
    // server once.
    pass(16);
    EXPECT_EQ(requests("GMPrivilege", 100).size(), 1);
}

TEST_F(Privileges, AShorterPackPromisesNothingOfTheLongerOne)
{
    empty(JsonDB::GMPrivilegeCardDespDBDict);
    for (const int32_t id : {1, 3, 7})
        row(JsonDB::GMPrivilegeCardDespDBDict, id)._desp = "line " + std::to_string(id);
    setting("GMPrivilegeType_1", "3|1|7");
    setting("GMPrivilegeType_2", "7");
    // Two awards for pack 1 and one for pack 2, separated by |, so going to the second pack has to
    // take away a cell as well as two lines.
    row(JsonDB::GMPrivilegeDBDict, 1)._actAwards = "1170;1|4002;2";
    row(JsonDB::GMPrivilegeDBDict, 2)._actAwards = "1170;1";
    const Ref<GMPrivilegedPanelData> page = visit<GMPrivilegedPanelData>(133704);
    tellPacks({awards(1, 0, 0), awards(2, 0, 0)});
    const auto lines = [&] {
        Lines lines;
        for (const auto& line :
             shownRows<PartnerItemData>(page->privilegedItemData->TeQuanGrid_grid))
            lines.push_back(read(line->title_lbl->node()) + " " + read(line->desp_lbl->node()));
        return lines;
    };
    // Counts the active cells alone, since cells of a longer list may stay in the grid, hidden for
    // later use.
    const auto awardsGiven = [&] {
        return std::ranges::count_if(
            page->privilegedItemData->upItemGrid_grid->node()->children().view(),
            [](const Ref<Node>& cell) { return cell->active(); });
    };
    EXPECT_THAT(lines(), ElementsAre("1 line 3", "2 line 1", "3 line 7"));
    EXPECT_EQ(awardsGiven(), 2);
    tap("gmprivilegedpanel/紫金特权");
    frames();
    EXPECT_THAT(lines(), ElementsAre("1 line 7"));
    EXPECT_EQ(awardsGiven(), 1);
}

TEST_F(Privileges, ThePartnersPackIsAskedForAgainOnceItIsPaid)
{
    visit<PartnerPanelData>(133705);
    EXPECT_FALSE(shown("buyBtn_go") || shown("GetDayAwardBtn_go")) << "it may be bought already";
    requests();
    const auto claimed = make<GMPrivilege::S_C_GetExclusiveDailyAwardsSucc>();
    replyToWindow(1013, 4, claimed);  // an award is told as claimed before any pack is known

    const auto panel = make<GMPrivilege::S_C_GMExclusivePrivilegePanel>();
    // The remaining quota isn't filled in, so the whole 900 counts as spent and the label reads
    // "900/900".
    panel->nTokenQuota = 900;
    panel->list = {awards(1, 0, 0)};
    replyToWindow(1013, 3, panel);
    EXPECT_EQ(read("todaylimit_lbl"), "900/900");
    EXPECT_TRUE(shown("buyBtn_go"));

    const auto told = make<GMPrivilege::S_C_EnterGameSendExclusivePrivilegeData>();
    told->list = {make<GMPrivilege::PrivigeBuyDataStu>()};
    told->list[0]->nId = 1;
    told->list[0]->nBuyFlag = 1;
    // The pack is reported as bought and then a payment message follows; together they must make
    // the page ask for its data exactly once.
    replyToWindow(1013, 6, told);
    replyToWindow(65, 4);
    EXPECT_EQ(requests("GMPrivilege", 102).size(), 1);
    // The renewed answer has a claimable award, so the claim button appears and its tap sends the
    // request.
    panel->list = {awards(1, 1, 0)};
    replyToWindow(1013, 3, panel);
    tap("GetDayAwardBtn_go");
    frames();
    EXPECT_EQ(requests("GMPrivilege", 103).size(), 1);
}

}
