/*
 * Plays the sale page against a silent server: replies written by hand go to window 61, and the
 * widgets are read back. sale() builds a whole page, and a later update changes a single good on
 * it.
 */
#include "growth/fashion/fashion_snatch_panel_data.h"
#include "messages/GameActivity.h"
#include "tests/kit/playing.h"

using namespace GameActivity;

namespace {

struct FashionSale : Playing {
    // Goods get the ids 70, 71 and so on, since the list's size is read before each good is added.
    static Ref<NotifyPanelInfo> sale(int32_t layout, std::initializer_list<int32_t> left)
    {
        const auto page = make<NotifyPanelInfo>();
        page->nInfo = make<NotifyActivityInfo>();
        page->nInfo->nType = layout;
        // 86400 + 3600 + 60 + 1 seconds, so each unit of the countdown reads 1.
        page->nInfo->nLeftTime = 90061;
        page->goodInfo = make<NotifyGoodInfo>();
        for (const int32_t count : left) {
            const auto good = make<NotifyGoodCount>();
            good->nID = 70 + page->goodInfo->goodList.size();
            good->nItemID = 12102;
            good->nPrice = 680;
            good->nLeftCount = count;
            good->strFashion = "2002;3";
            good->nRealItemId = 19008;
            page->goodInfo->goodList.add(good);
        }
        return page;
    }
};

TEST_F(FashionSale, SellsByTheGoodsPlaceOnceUntilTheAnswer)
{
    silenceServer();
    openPanel("fashionsnatchpanel");
    EXPECT_THAT(sent(), testing::Contains("GameActivity 200 20065"));
    replyToWindow(61, 2, sale(12, {5}));
    frames();
    EXPECT_FALSE(shown("fashionsnatchitem")) << "another activity's page";

    replyToWindow(61, 2, sale(13, {4, 0}));
    frames();
    EXPECT_EQ(read("countDown_lbl"), "剩余时间：1天1小时1分1秒");
    EXPECT_EQ(read("fashionsnatchitem/name_lbl"), "星羽法衣 x3");
    // No answer comes between the two rounds. The request names place 1 in the list, not the
    // good's id 70.
    for (int i = 0; i < 2; ++i) {
        tap("fashionsnatchitem/btn_spr");
        pass(0.3);
        tap("确定");
        pass(0.3);
    }
    EXPECT_EQ(sent<Msg_C2S_Activity_Fashion_Buy_Item>("GameActivity", 520)->nID, 1);

    const auto bought = make<Msg_S2C_Activity_Update_Buy_Info>();
    // The id 70 picks the good, whose price goes from 680 to 700.
    bought->nID = 70;
    bought->nItemID = 12102;
    bought->nPrice = 700;
    bought->nLeftCount = 3;
    replyToWindow(61, 17, bought);
    EXPECT_EQ(read("fashionsnatchitem/buyNum_lbl"), "剩余3次");
    EXPECT_EQ(read("fashionsnatchitem/price_lbl"), "700");
}

}
