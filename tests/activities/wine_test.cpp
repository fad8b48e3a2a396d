/*
 * Clicks through the wine window and compares the words sent to the NPC and the text on the drink
 * button. Orders are read from the requests, while countdowns are followed by letting time pass.
 */
#include "activities/bonfire/wine.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;

namespace {

struct Wines : Playing {
    Wines()
    {
        silenceServer();
        tips({"W_11658"});
        defineItem(900)._name = "Red";
    }
    static Ref<Wine> show(const WineDetail& detail)
    {
        const auto wine = open<Wine>("wine");
        wine->setDetail(detail);
        return wine;
    }
    // Reduces each talk request to the NPC and the words, such as "5 3009".
    Lines said()
    {
        Lines lines;
        for (const sandbox::Request& request : requests(Id::cReqNPCTalk)) {
            const auto [npc, words, task, flag] = request.as<uint32_t, Text, int32_t, int32_t>();
            lines.push_back(std::to_string(npc) + " " + words);
        }
        return lines;
    }
};

TEST_F(Wines, AreOrderedByTheirPlaceInTheWholeList)
{
    // Page 2 with 6 to a page and order 3 gives place (2 - 1) * 6 + 3 = 9, sent as 3009 for a
    // drink and 4009 for a cube. The second click orders nothing.
    const auto wine = show({.name = "Red", .page = 2, .order = 3, .pageItemMaxNum = 6, .npcID = 5});
    wine->DrinkButtonClick();
    wine->DrinkButtonClick();
    EXPECT_THAT(said(), ElementsAre("5 3009"));
    wine->SetButtonTextAndCountDown("Drink,0");
    wine->CubeButtonClick();
    EXPECT_THAT(said(), ElementsAre("5 4009"));
}

TEST_F(Wines, CountDownToTheNextCup)
{
    const auto wine = show({.name = "Red", .btn_drink_text = "-90", .btn_drink_state = 1});
    EXPECT_EQ(wine->drinkButtonText->text(), "1:30");
    wine->SetButtonTextAndCountDown("3600,1?x");
    EXPECT_EQ(wine->drinkButtonText->text(), "1:0:0");
    pass(1.1);
    EXPECT_EQ(wine->drinkButtonText->text(), "59:59");
    // Text without a number ends the running countdown, so it must still stand three seconds
    // later.
    wine->SetButtonTextAndCountDown("Closed");
    pass(3);
    EXPECT_EQ(wine->drinkButtonText->text(), "Closed");
    wine->SetButtonTextAndCountDown("2,1");
    pass(2.5);
    EXPECT_EQ(wine->drinkButtonText->text(), "<W_11658>");
}

}
