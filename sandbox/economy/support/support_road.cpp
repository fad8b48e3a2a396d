/*
 * Plays through the support pavilion as a player would, and stops at each step until the window or
 * the bag shows what is expected. It starts with an empty bag, so the expected amounts are exact
 * totals. The steps build on each other: the free gift brings the star that the third good asks
 * for, and the stones from the paid gift count in the last check.
 */
#include "sandbox/economy/support/support_road.h"

#include "sandbox/items/belongings_server.h"

using namespace sandbox;

Routine SupportPavilionRoad::travel()
{
    constexpr int32_t stone = 1170, pill = 4002, advanceStone = 5001;
    co_await enterWithEmptyBag();
    co_await tap("iconsmanager/至尊");
    co_await tap("bqmenu/扶持资源阁");
    co_await see("supportresourcegepanel/中级经验丹");
    co_await picture("pavilion");
    co_await tap("supportresourcegepanel/2/buy_btn");
    co_await tap("buysellpanel/BuyButton");
    co_await expectHeld(pill, 1);
    co_await see("supportresourcegepanel/2/buyTimes_lbl", "1/1");
    // The one purchase allowed is used up, so a second try must be refused.
    co_await tap("supportresourcegepanel/2/buy_btn");
    co_await see("购买次数已用完");

    co_await tap("supportresourcegepanel/3/buy_btn");
    co_await see("content_lbl", "达到一星级才能购买");
    co_await picture("star");
    co_await tap("commtip/确定");
    co_await see("infiniteresoursepanel/freeActive_btn", "免费激活");
    co_await picture("free-gift");
    co_await tap("infiniteresoursepanel/freeActive_btn");
    co_await tap("infiniteresoursepanel/everyAward_btn");
    co_await expectHeld(stone, 5);
    co_await tap("infiniteresoursepanel/previewAward_btn");
    co_await picture("preview");
    co_await tap("infiniteresoursepreviewawardpanel/close_btn");
    co_await tap("infiniteresoursepanel/right_btn");
    co_await see("infiniteresoursepanel/title_lbl", "聚宝之礼");
    co_await tap("infiniteresoursepanel/freeActive_btn");
    co_await tap("直接充值");
    // Paying only activates the gift. Its award arrives when it is claimed below.
    co_await expectHeld(advanceStone, 0);
    co_await tap("infiniteresoursepanel/everyAward_btn");
    co_await expectHeld(advanceStone, 5);
    co_await picture("paid-gift");
    co_await tap("infiniteresoursepanel/close_btn");

    co_await tap("supportresourcegepanel/3/buy_btn");
    co_await tap("buysellpanel/BuyButton");
    // 5 from the paid gift and 1 just bought.
    co_await expectHeld(advanceStone, 6);
}
