/*
 * Walks simulated players through the auction by tapping the panels' named controls and waiting
 * for the texts that should follow. One walk sells goods and hands an item back, another filters
 * and follows goods, and the third needs two players at once. Each step relies on the screen that
 * the step before it left open, so the order of taps matters. In the shared walk the two players'
 * calls of meet pair up one to one, four on each side.
 */
#include "sandbox/economy/auction/auction_roads.h"

#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "settings/functions/system_open_util.h"

using namespace sandbox;

static constexpr int32_t sand = 7101, ironSword = 20101, fineSword = 20405;

// Expects the number pad to be open already. "2000" makes four taps on digits and a fifth on the
// key that confirms them.
Routine AuctionSellRoad::typeNumber(Text digits)
{
    for (const char digit : digits)
        co_await tap(Text("numkeyboard/") + digit);
    co_await tap("numkeyboard/确定");
}

Routine AuctionSellRoad::travel()
{
    co_await enterWithEmptyBag();
    // Nine pieces keep the later numbers apart: less_btn turns 9 into 8, typing replaces that with
    // 5, and 9 - 5 = 4 must stay in the bag.
    give(sand, 9);
    co_await tap("背包");
    co_await tapCell(sand);
    co_await tap("上架");
    co_await see("auctionshelvepanel/mTitleLab", "0/10");

    co_await tap("auctionshelvepanel/ground_btn");
    // No price has been typed yet, so this tap must bring the request for one.
    co_await tap("mShelvePanel/sell_btn");
    co_await see("请先输入价格");
    co_await tap("less_btn");
    co_await see("mItemNumLab", "8");
    co_await tap("mItemNumLab");
    co_await typeNumber("5");
    co_await tap("mMaxPriceLab");
    co_await typeNumber("2000");
    co_await picture("form");
    co_await tap("mShelvePanel/sell_btn");
    co_await see("auctionshelvepanel/mTitleLab", "1/10");
    co_await expectHeld(sand, 4);
    co_await picture("announced");

    co_await tap("down_btn");
    co_await tap("mUpBtn");
    co_await see("mShelvePanel/mMaxPriceLab", "2000");
    co_await tap("add_btn");
    co_await see("重新上架时不能改变数量");
    co_await tap("mShelvePanel/sell_btn");
    co_await seeGone("mUpBtn");
    co_await tap("出售记录");
    co_await see("还没有出售记录");

    give(ironSword, 1);
    co_await tap("mShowRetrieveBtn");
    co_await tap("auctionretrievepanel/ground_btn");
    co_await tap("放入回收栏");
    co_await picture("hand-back");
    co_await tap("hand_btn");
    co_await expectHeld(ironSword, 0);
}

Routine AuctionBrowseRoad::travel()
{
    co_await enterWithEmptyBag();
    // The sword isn't sold here. Its 上架 button is the way into the auction window, whose tabs lead
    // on to the market.
    give(ironSword, 1);
    co_await tap("背包");
    co_await tapCell(ironSword);
    co_await tap("上架");
    co_await tap("bqmenu/购买");
    co_await see("auctionbuypanel/mItemNameLab");
    co_await tap("auctionbuypanel/装备");
    co_await tap("auctionbuypanel/武器");
    co_await tap("quality/box");
    co_await picture("filter");
    co_await tap("quality/橙色");
    co_await tap("phase/box");
    co_await tap("phase/3阶");
    co_await see("auctionbuypanel/mItemNameLab", "赤霄剑");
    co_await tap("mHeartIcon");
    co_await picture("filtered");

    co_await tap("bqmenu/公示");
    co_await tap("auctionbuypanel/宝石");
    co_await see("auctionkind/mOnSaleNumLab");
    co_await picture("kinds");
    co_await tap("auctionkind/赤炎石");
    co_await tap("auctionbuypanel/mItemNameLab");
    co_await picture("announced-tip");
    co_await tap("matitemtip/close_btn");
    co_await tap("bqmenu/关注");
    co_await see("auctionbuypanel/mItemNameLab", "赤霄剑");
    co_await picture("followed");
}

Routine AuctionTwoRoad::search()
{
    constexpr int32_t market = 1274;
    SystemOpenUtil::OpenPanel(market);
    co_await see("auctionbuypanel/mItemNameLab");
    co_await type("mSearchInput", "焚天神剑");
    co_await tap("search_btn");
    co_await see("auctionbuypanel/mMaxPriceLab", "333");
}

// The first meeting tells the other player that the sword is on sale, the second that he is down
// to 5 diamonds, the third comes after his refusal, and the fourth tells him that he has 1000
// more.
Routine AuctionTwoRoad::lead()
{
    constexpr int32_t shelf = 1275;
    Belongings& own = player().role->state<Belongings>();
    part<BelongingsServer>().add(player(), fineSword, 1);
    for (const auto& [position, item] : own.items)
        if (own.isInBag(position) && item->typeId == fineSword) {
            SystemOpenUtil::OpenPanel(shelf, position);
            break;
        }
    co_await tap("mMaxPriceLab");
    for (int32_t i = 0; i < 3; ++i)
        co_await tap("numkeyboard/3");
    co_await tap("numkeyboard/确定");
    co_await tap("mShelvePanel/sell_btn");
    co_await see("mDownBtnLab", "撤回");
    // The label changes when the announcement ends, so this holds the first player back until the
    // sword can be bought.
    co_await see("mDownBtnLab", "下架");
    co_await meet();

    const int64_t purse = own.count(ItemType::diamonds);
    co_await search();
    co_await tap("auctionbuypanel/mMaxPriceLab");
    co_await see("不能购买自己的商品");
    co_await picture("own");
    // Leaves 5 diamonds, for example by taking 795 from 800, which is too few for the price of
    // 333.
    for (Session* other : world().game->players())
        if (other != &player())
            part<BelongingsServer>().subtract(
                *other, ItemType::diamonds,
                other->role->state<Belongings>().count(ItemType::diamonds) - 5);
    co_await meet();
    co_await meet();
    for (Session* other : world().game->players())
        if (other != &player())
            part<BelongingsServer>().add(*other, ItemType::diamonds, 1000);
    co_await meet();

    // No meeting follows the purchase. The payment itself shows that it has happened, measured
    // from the purse as it was before.
    co_await expect("the money", [&] { return own.count(ItemType::diamonds) == purse + 333; });
    co_await tap("bqmenu/上架");
    co_await see("mTitleLab", "0/10");
    co_await tap("出售记录");
    co_await see("auctionrecord/mMoneyLab", "333");
    co_await picture("sold");
}

Routine AuctionTwoRoad::accompany()
{
    co_await meet();
    co_await meet();
    co_await search();
    co_await picture("found");
    co_await tap("auctionbuypanel/mMaxPriceLab");
    co_await tap("mItemMsgPanel/buy_btn");
    co_await see("钻石不足");
    co_await meet();
    co_await meet();
    co_await tap("auctionbuypanel/mMaxPriceLab");
    co_await see("mItemMsgPrice", "333");
    co_await picture("offer");
    co_await tap("mItemMsgPanel/buy_btn");
    co_await expect("the sword to leave the list",
                    [] { return Finger::read("auctionbuypanel/mMaxPriceLab") != "333"; });
    co_await picture("bought");
}
