/*
 * Plays the server by hand for two windows, the pavilion of limited goods and the chain of gifts,
 * and reads back what they show and which requests they send. Each fixture silences the server,
 * fills the tables with a few rows of its own and then opens its panel, so the rows are in place
 * when the first message arrives. The tests push messages through replyToWindow, tap widgets, let
 * frames pass and compare texts or requests. The pavilion's test ends by crossing into the gift
 * window, where news of a gift makes the pavilion ask for its data again.
 */
#include "economy/support/infinite_gifts.h"
#include "economy/support/support_pavilion.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "messages/InfiniteResourse.h"
#include "messages/SupporResPavilion.h"
#include "tables/InfiniteResourseDB.h"
#include "tables/RechargeGradeDB.h"
#include "tables/supporResPavilionDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct SupportPavilion : Playing {
    SupportPavilion()
    {
        silenceServer();
        empty(JsonDB::supporResPavilionDBDict);
        // The three goods cover three cases for a player of star 2: 7 is within reach, 3 asks for
        // star 31, and 5 is within reach but will be reported as bought 4 times out of 4. Types 1
        // and 3 lead to the daily and the lifetime wording of the limit.
        for (const auto& [id, star, type] : {std::tuple(7, 2, 1), {3, 31, 0}, {5, 2, 3}}) {
            supporResPavilionDB& goods = row(JsonDB::supporResPavilionDBDict, id);
            goods._id = id;
            goods._itemid = 1170;
            goods._type = type;
            goods._buytimes = 4;
            goods._price = 2;
            goods._moneyid = 19008;
            goods._star = star;
        }
        panel = open<SupportResourceGePanelData>("supportresourcegepanel");
        const auto pavilion = make<SupporResPavilion::S_C_OpenPanel>();
        pavilion->nPlayerStar = 2;
        // The records come as 5, 3, 7, yet the rows are expected as 7, 3, 5, the order in which
        // the table was filled. The panel must therefore match records to goods by id and not by
        // position.
        pavilion->tLimitItem = {record(5, 4), record(3, 1), record(7, 1)};
        replyToWindow(1019, 1, pavilion);
    }

    static Ref<SupporResPavilion::ItemNode> record(int32_t goods, int32_t bought)
    {
        const auto record = make<SupporResPavilion::ItemNode>();
        record->nId = goods;
        record->nBuyTimes = bought;
        return record;
    }
    // Reads the limit text of each row from top to bottom, so one comparison checks the order, the
    // wording and the counts together. A locked row gives an empty string.
    Lines purchases() const
    {
        Lines purchases;
        for (const auto& cell : shownRows<SupportResourceGeItemData>(panel->item_grid))
            purchases.push_back(read(cell->buyTimes_lbl->node()));
        return purchases;
    }

    Ref<SupportResourceGePanelData> panel;
};

TEST_F(SupportPavilion, SellsWhatTheStarsAndTheLimitAllow)
{
    EXPECT_THAT(purchases(), ElementsAre("每日限购，已购1/4", "", "终身限购，已购4/4"));
    EXPECT_EQ(read("3/title_lbl"), "31星级可购");

    // Goods 5 has reached its limit, so the tap must not open the window that asks for a number.
    tap("supportresourcegepanel/5/buy_btn");
    frames();
    EXPECT_FALSE(shown("buysellpanel"));
    tap("supportresourcegepanel/7/buy_btn");
    frames();
    // One of four has been bought already, so the greatest number on offer is 4 - 1 = 3, which the
    // order below must carry.
    tap("max_btn");
    tap("BuyButton");
    frames();
    const auto order = sent<SupporResPavilion::C_S_BuyItem>("SupporResPavilion", 200);
    EXPECT_EQ(order->nId, 7);
    EXPECT_EQ(order->nNum, 3);
    const auto bought = make<SupporResPavilion::S_C_BuyItem>();
    // The answer carries the new total, 1 + 3 = 4, and not the number just bought.
    bought->node = record(7, 4);
    replyToWindow(1019, 2, bought);
    EXPECT_THAT(purchases(), ElementsAre("每日限购，已购4/4", "", "终身限购，已购4/4"));

    // The result is dropped on purpose: the count at the end is meant to take in just the requests
    // that follow from here.
    requests();
    // Goods 3 needs star 31. Its button leads to a question, and agreeing opens the gift window
    // instead of a purchase.
    tap("supportresourcegepanel/3/buy_btn");
    frames();
    tap("commtip/确定");
    frames();
    EXPECT_TRUE(shown("infiniteresoursepanel"));
    const auto gift = make<InfiniteResourse::UpdateSiglePanel>();
    gift->node = make<InfiniteResourse::PanelInfo>();
    replyToWindow(1020, 2, gift);
    EXPECT_EQ(requests("SupporResPavilion", 100).size(), 1);  // the gift may have brought a star
}

struct InfiniteGifts : Playing {
    InfiniteGifts()
    {
        silenceServer();
        empty(JsonDB::InfiniteResourseDBDict, JsonDB::RechargeGradeDBDict);
        for (const int32_t id : {1, 2, 3, 4}) {
            InfiniteResourseDB& gift = row(JsonDB::InfiniteResourseDBDict, id);
            gift._id = id;
            // Links the gifts as 1, 2, 3, 4, with 0 after the last. The window turns its pages
            // along these links, whatever order the messages have.
            gift._next_id = id < 4 ? id + 1 : 0;
            gift._title = "gift " + std::to_string(id);
            gift._lock_star = 1;
            gift._iconName = "zuan1";
        }
        // The single price in the table, which the third gift's button shows as ￥30激活.
        row(JsonDB::RechargeGradeDBDict, 3)._rechargePrice = 30;
        open<InfiniteResoursePanelData>("infiniteresoursepanel");
    }

    static Ref<InfiniteResourse::PanelInfo> gift(int32_t id, bool isActive, int32_t state)
    {
        const auto gift = make<InfiniteResourse::PanelInfo>();
        gift->nId = id;
        gift->bActive = isActive;
        gift->nGiftState = state;
        return gift;
    }
    void tell(std::initializer_list<Ref<InfiniteResourse::PanelInfo>> gifts) const
    {
        const auto told = make<InfiniteResourse::OpenPanel>();
        told->list = gifts;
        replyToWindow(1020, 1, told);
    }
    void tellChange(const Ref<InfiniteResourse::PanelInfo>& gift) const
    {
        const auto told = make<InfiniteResourse::UpdateSiglePanel>();
        told->node = gift;
        replyToWindow(1020, 2, told);
    }
    // Draws the page as text, with an arrow on each side to which he can turn: "< gift 2" has a
    // page before it and none after it.
    static Text page()
    {
        return Text(shown("left_btn") ? "< " : "") + read("infiniteresoursepanel/title_lbl") +
               (shown("right_btn") ? " >" : "");
    }
};

TEST_F(InfiniteGifts, FollowOneAnother)
{
    // With no gifts told, neither button has anything to act on, and the claim must not be sent.
    tell({});
    tap("freeActive_btn");
    tap("everyAward_btn");
    frames();
    EXPECT_THAT(requests("InfiniteResourse", 200), IsEmpty());

    // Gift 3 is left out, so the chain breaks after 2. Gift 4 has an award but can't be reached,
    // and gift 2 isn't active, so its state of 1 doesn't count and the window begins at gift 1.
    tell({gift(4, true, 1), gift(2, false, 1), gift(1, true, 0)});
    EXPECT_EQ(page(), "gift 1 >");
    tap("right_btn");
    EXPECT_EQ(page(), "< gift 2");  // the fourth gift doesn't follow the second
    EXPECT_EQ(read("freeActive_btn"), "免费激活");
    tap("freeActive_btn");
    // The second tap comes before any answer and must not send a second request.
    tap("freeActive_btn");
    frames();
    EXPECT_EQ(requests("InfiniteResourse", 300).size(), 1);

    tellChange(gift(2, true, 1));
    // Activating gift 2 brings the third into sight, though no message has told of it: it is found
    // through the link in the table.
    EXPECT_EQ(page(), "< gift 2 >");
    EXPECT_TRUE(shown("everyAwardRp_spr"));
    tap("everyAward_btn");
    frames();
    EXPECT_EQ(sent<InfiniteResourse::ReceiveDailyReward>("InfiniteResourse", 200)->nId, 2);
    tap("right_btn");
    EXPECT_EQ(page(), "< gift 3");
    EXPECT_EQ(read("freeActive_btn"), "￥30激活");
    tellChange(gift(2, true, 0));  // the news of the second gift comes late, so the third stays
    EXPECT_EQ(page(), "< gift 3");
}

TEST_F(InfiniteGifts, BeginWithTheFirstAwardToClaim)
{
    tell({gift(1, true, 0), gift(2, true, 1), gift(3, false, 0)});
    EXPECT_EQ(page(), "< gift 2 >");
}

TEST_F(InfiniteGifts, StayAtTheOneThatHeReadsWhenADayBegins)
{
    tell({gift(1, true, 0), gift(2, true, 0), gift(3, false, 0)});
    tap("right_btn");
    passMidnight();
    // Gift 1 can be claimed now too, but this is the first list since midnight, and it must not
    // take him away from page 2. The same list sent once more does move him to page 1, so the stay
    // holds for one answer.
    tell({gift(1, true, 1), gift(2, true, 1), gift(3, false, 0)});
    EXPECT_EQ(page(), "< gift 2 >");
    EXPECT_TRUE(shown("everyAwardRp_spr"));
    tell({gift(1, true, 1), gift(2, true, 1), gift(3, false, 0)});
    EXPECT_EQ(page(), "gift 1 >") << "an unasked answer shows the first award to claim";
}

}
