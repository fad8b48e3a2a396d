/*
 * Tests the page that raises a talisman with achievement points, lets the player browse its levels
 * and sells points. The fixture sends the level and the points as the server would, and the tests
 * look at the bar and the buttons and count the requests. Others compare the talisman's table with
 * the item table, and search the starting bag for talismans.
 */
#include "engine/widgets/label.h"
#include "growth/amulets/talisman_panel_data.h"
#include "messages/amulet.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/achieve_amuletDB.h"
#include "tables/itemdefDB.h"
#include "tests/kit/playing.h"

using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct TalismanPage : Playing {
    static constexpr int32_t window = 93;

    TalismanPage()
    {
        silenceServer();
        panel = open<TalismanPanelData>("talismanpanel");
        // Drops what the page has asked for while opening, so the tests count only their own
        // requests.
        requests();
    }
    void tell(int32_t level, int32_t points) const
    {
        const auto state = make<amulet::S_C_Amuletpreview>();
        state->achAmuletLvl = level;
        state->ownedAchPoint = points;
        replyToWindow(window, 1, state);
    }

    Ref<TalismanPanelData> panel;
};

}

// The first level costs 100 points, so 49 fill the bar to 0.49 and the button sends nothing. With
// 100 the first tap sends the request, and the second finds it still unanswered.
TEST_F(TalismanPage, RisesOnceWithEnoughPoints)
{
    tell(0, 49);
    EXPECT_TRUE(shown("tips_tf"));
    EXPECT_FLOAT_EQ(panel->progress_spr->fillAmount(), 0.49f);
    tap("upLevel_btn");
    EXPECT_THAT(requests("achieveAmulet", 200), IsEmpty());
    tell(0, 100);
    tap("upLevel_btn");
    tap("upLevel_btn");
    EXPECT_THAT(requests("achieveAmulet", 200), SizeIs(1));
    tell(1, 0);
    EXPECT_EQ(read("talismanName_lbl"), "平安护符");
}

TEST_F(TalismanPage, CountsPointsThatHeWinsMeanwhile)
{
    constexpr int32_t achievementPoints = 26;
    // Tells the new total, not the gain.
    const auto win = [&](int32_t held) {
        reply(Id::cNotifyGameMoneyChange, achievementPoints, held, 1, 0);
    };
    tell(0, 49);
    win(100);
    tap("upLevel_btn");
    // More points arrive while the request is open. If this counted as its answer, the next tap
    // would send a second one.
    win(101);
    tap("upLevel_btn");
    EXPECT_THAT(requests("achieveAmulet", 200), SizeIs(1)) << "the news are no answer";
}

TEST_F(TalismanPage, BrowsesAllLevels)
{
    // At level 1 the bar counts toward row 2. With a need of 0 the share would be 0 / 0, and the
    // page must show a full bar instead.
    row(JsonDB::achieve_amuletDBDict, 2)._need_ach_point = 0;
    tell(1, 0);
    EXPECT_EQ(panel->progress_spr->fillAmount(), 1) << "a level that needs nothing";
    EXPECT_FALSE(shown("left_btn"));
    tap("right_btn");
    EXPECT_EQ(read("talismanName_lbl"), "如意护符");
    tell(5, 900);
    EXPECT_FALSE(shown("right_btn"));
    EXPECT_FALSE(shown("upLevel_btn"));
    // A level beyond the table must still leave a way back to the lower ones.
    tell(99, 0);
    EXPECT_TRUE(shown("left_btn"));
}

TEST_F(TalismanPage, TheHeroKnowsHisLevel)
{
    const auto level = make<amulet::S_C_SendAmuletLevel>();
    level->achAmuletLvl = 4;
    replyToWindow(window, 2, level);
    EXPECT_EQ(hero().mTalismanLevel, 4);
}

// The tip is made from the item's row, while the level's gains stand in another table, so the two
// must agree for each level.
TEST_F(TalismanPage, TheTipOfATalismanTellsWhatItsLevelGives)
{
    for (const auto& level : JsonDB::achieve_amuletDBDict.values()) {
        const itemdefDB& item = *JsonDB::Get_itemdefDB(level->_itemID);
        enum { Life = 1, Attack, Defence };
        const Map<int32_t, int64_t> given;
        // Adds up, because a level may name the same attribute more than once.
        for (const DBVector2& gain : level->_attribute)
            given[gain._key] += gain._value;
        EXPECT_EQ(item._vitality, given.get(Life)) << level->_name;
        EXPECT_EQ(item._power, given.get(Attack)) << level->_name;
        EXPECT_EQ(item._defence, given.get(Defence)) << level->_name;
        EXPECT_EQ(item._combat_effectiveness, Global::ComputeFightByAttri(given)) << level->_name;
    }
}

// A talisman only shows its wearer's level. If the veteran had one in his bag, it would vanish when
// he puts it on.
TEST_F(TalismanPage, NobodyHoldsTalismans)
{
    // An empty bag would let the loop pass without checking anything.
    EXPECT_FALSE(Global::mInterClient->BagItemDic.empty());
    for (const auto& item : Global::mInterClient->BagItemDic.values())
        EXPECT_FALSE(InterMsg::InterItemDef::IsTalisman(item->mTypeID)) << item->mTypeID;
}

TEST_F(TalismanPage, AnOfferIsBoughtOnce)
{
    tell(1, 0);
    tap("buy_btn");
    tap("talismanoffer/购买");
    // The second tap must not buy again: one message with 100 points is expected.
    tap("talismanoffer/购买");
    EXPECT_EQ(sent<amulet::C_S_BuyAchievePoint>("achieveAmulet", 300)->num, 100);
}
