/*
 * Drives the window where a player chooses, buys and wears a portrait, and checks how the sandbox
 * server hands portraits out. Some tests let that server answer; others silence it and send the
 * answers of window 95 themselves, to fix their order and content. The page needs the list of
 * owned portraits before it may ask to wear one. Cells are found by names made of their standing
 * and the portrait's id.
 */
#include "growth/portraits/attribute_head_icon.h"
#include "growth/portraits/head_icon_picker.h"
#include "messages/headIcon.h"
#include "sandbox/growth/portraits/portrait_server.h"
#include "sandbox/world/inhabitants.h"
#include "tables/headiconDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

namespace {

struct PortraitPicker : Playing {
    // The pause keeps two presses apart. Tests that want a hasty double tap call tap() directly.
    static void press(const Text& widget)
    {
        tap(widget);
        pass(0.3);
    }
    // Result 1 means bought and 3 means too few diamonds. The page must compare the id with the
    // portrait it asked for.
    void answerPurchase(int32_t result, int32_t portrait) const
    {
        const auto answer = make<headIcon::S_C_ActHeadIconResult>();
        answer->nResult = result;
        answer->headIconID = portrait;
        replyToWindow(95, 3, answer);
        frames();
    }
};

TEST_F(PortraitPicker, WearsNothingBeforeTheServerHasSaidWhatIsWorn)
{
    silenceServer();
    openPanel("headiconpicker");
    press("更换");
    EXPECT_TRUE(requests("headIcon", 200).empty());
    // Even an empty list is an answer: the same button now sends its request, with 0 for no
    // portrait, and closes the window.
    replyToWindow(95, 1, make<headIcon::S_C_HeadIconActivateList>());
    press("更换");
    EXPECT_EQ(sent<headIcon::C_S_DressHeadIcon>("headIcon", 200)->headIconID, 0);
    EXPECT_FALSE(shown("headiconpicker"));
}

TEST_F(PortraitPicker, BuysOnceAndWearsWhatItHasBought)
{
    openPanel("headiconpicker");
    pass(0.3);
    press("2_2/iconBg");
    // The window has its list by now, so only the purchase goes unanswered and the test can choose
    // the replies.
    silenceServer();
    tap("btnBuy_btn");
    tap("btnBuy_btn");
    EXPECT_EQ(sent<headIcon::C_S_ActHeadIcon>("headIcon", 300)->headIconID, 2);
    answerPurchase(1, 4);
    EXPECT_TRUE(shown("attributebuytippanel")) << "another portrait's answer";
    answerPurchase(3, 2);
    EXPECT_TRUE(shown("attributebuytippanel")) << "he may get the diamonds and come back";
    EXPECT_TRUE(shown("commtip/充值"));
    // Success goes on by itself: the portrait is worn without another tap, and both windows close.
    answerPurchase(1, 2);
    EXPECT_EQ(sent<headIcon::C_S_DressHeadIcon>("headIcon", 200)->headIconID, 2);
    EXPECT_FALSE(shown("attributebuytippanel") || shown("headiconpicker"));
}

TEST_F(PortraitPicker, KnowsWhatWasBoughtAfterTheOfferWasClosed)
{
    openPanel("headiconpicker");
    pass(0.3);
    press("2_2/iconBg");
    silenceServer();
    tap("btnBuy_btn");
    // The offer is gone before its answer comes, so the picker has to take the answer in. The cell
    // then changes from 2_2 to 1_2.
    press("btnCancel_btn");
    answerPurchase(1, 2);
    press("1_2/iconBg");
    press("更换");
    EXPECT_EQ(sent<headIcon::C_S_DressHeadIcon>("headIcon", 200)->headIconID, 2);
}

TEST_F(PortraitPicker, NoWordsLieOverAPrice)
{
    row(JsonDB::headiconDBDict, 2)._get_way = "花钻石#购买";
    openPanel("headiconpicker");
    pass(0.3);
    EXPECT_TRUE(shown("2_2/actProp"));
    EXPECT_FALSE(shown("2_2/getWayLabel"));
    EXPECT_EQ(read("2_1/getWayLabel"), "击败首领\n获得");
}

TEST_F(PortraitPicker, ListsThoseForSaleBelowHoweverManyThereAreToWin)
{
    // Nine more portraits to win make the upper grid grow, and the lower one has to move down with
    // it.
    for (int32_t id = 101; id < 110; ++id)
        row(JsonDB::headiconDBDict, id)._act_type = 1;
    const auto picker = open<HeadIconPicker>("headiconpicker");
    pass(0.3);
    const auto heightOf = [](const Ref<Node>& cell) { return cell->position().y; };
    // Heights grow upwards, so the lower cell has the smaller y.
    EXPECT_LT(heightOf(picker->bought_grid->cells()[0]),
              heightOf(picker->won_grid->cells().back()));
}

TEST_F(PortraitPicker, GetsTheWolfKingsWithTheFirstBossThatFalls)
{
    constexpr int32_t ofTheWolfKing = 1, isBoss = 1;
    // These are references into the role's state, so they show what each kill changes.
    auto& [owned, fresh] = session().role->state<sandbox::Portraits>();
    sandbox::Thing monster = sandbox::monsterAt(2501, 24, 24);
    monster.effects = 0;
    server->tellKill(session(), monster);
    EXPECT_FALSE(owned.contains(ofTheWolfKing));
    monster.effects = isBoss;
    server->tellKill(session(), monster);
    EXPECT_TRUE(owned.contains(ofTheWolfKing));
    // Emptied first, so that anything in it afterwards could only come from the third kill.
    fresh.clear();
    server->tellKill(session(), monster);
    EXPECT_TRUE(fresh.empty()) << "he has it already";
}

TEST_F(PortraitPicker, PutsTheWornOneFirstAndShowsOnlyPresentRedPoints)
{
    session().role->state<sandbox::Portraits>().owned = {2, 4};
    const auto picker = open<HeadIconPicker>("headiconpicker");
    pass(0.3);
    press("1_4/iconBg");
    press("更换");
    EXPECT_EQ(hero().GetHeadIcon(), 4);

    part<sandbox::PortraitServer>().own(session(), 2);
    const auto again = open<HeadIconPicker>("headiconpicker");
    pass(0.3);
    Lines names;
    for (const Ref<Node>& cell : again->bought_grid->cells())
        names.push_back(cell->name());
    // The first digit is 0 for the worn one, 1 for an owned one and 2 for one not owned; the
    // portrait's id follows.
    EXPECT_EQ(names, (Lines{"0_4", "1_2", "2_3"}));
    EXPECT_TRUE(again->bought_grid->cells()[1]->component<AttributeHeadIcon>()->redPoint->active());
    // This message has no body, and the open page must put out its red point on it without being
    // opened again.
    replyToWindow(95, 2);
    EXPECT_FALSE(
        again->bought_grid->cells()[1]->component<AttributeHeadIcon>()->redPoint->active());
}

}
