/*
 * Opens the page of the ordinary suits and the panel of the best kind, presses their buttons and
 * looks at tiers, pieces, notices and requests. The local server goes on answering, except in the
 * test that sends a late reply of its own. Several tests edit the tables first and open the panel
 * afterwards, so that it is built from the changed rows. Both panels have widgets of the same
 * names, which is why some paths begin with the panel's name.
 */
#include "actors/panel_models/ui_3d_model.h"
#include "engine/widgets/widget.h"
#include "equipment/suits/suit_add_attr_item_data.h"
#include "growth/fashion/fashion_preview.h"
#include "growth/fashion/suits/best_suits_panel.h"
#include "growth/fashion/suits/fashion_suit_panel_data.h"
#include "growth/fashion/suits/fashion_suit_rows.h"
#include "messages/fashion.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

namespace {

// The veteran owns both pieces of the suit 101, and none of 102.
struct Suits : Playing {
    // The pause gives the effects of the tap, such as an answer from the server, time to arrive
    // before the test looks.
    static void press(const Text& widget)
    {
        tap(widget);
        pass(0.3);
    }
};

TEST_F(Suits, AreWornOnceAllTheirTiersAreActiveHoweverMany)
{
    fashionsuitDB& suit = *JsonDB::fashionsuitDBDict.at(101);
    // Five tiers, the last of which takes two pieces, as many as the veteran owns. One press must
    // therefore ask for 2 and make the whole suit ready to wear.
    suit._count = "1|1|1|1|2";
    suit._attribute = {{1, 1}, {1, 2}, {1, 3}, {1, 4}, {1, 10}};
    open<FashionSuitPanelData>("fashionsuitpanel", 101);
    pass(0.5);
    EXPECT_EQ(read("downtitle_lbl"), "10");
    EXPECT_FALSE(shown("dressSuit_btn"));
    requests();
    press("activeAttr_btn");
    EXPECT_EQ(sent<fashion::C_S_ReqActSuitAttr>("fashion", 107)->nActNum, 2);
    press("dressSuit_btn");
    EXPECT_EQ(hero().mCloth, 61001);
    EXPECT_TRUE(session().role->state<sandbox::Wardrobe>().isWorn(3001));
}

TEST_F(Suits, TakeNoAnswerThatWasForAnotherOne)
{
    const auto panel = open<FashionSuitPanelData>("fashionsuitpanel", 101);
    pass(0.5);
    // Silenced before the press, so that no true answer for the second suit arrives and the late
    // one is the first that its page gets.
    silenceServer();
    press("桃夭套装");
    const auto late = make<fashion::S_C_ResSuitInfo>();
    late->nActNum = 3;
    // As filled here the answer names no suit, just one piece, and by that the page must see that
    // it is not meant. Taken by mistake, the count of 3 would light tiers.
    late->fashionList = {make<fashion::FashionData>()};
    late->fashionList[0]->nID = 2001;
    replyToWindow(21, 2, late);
    frames();
    for (const auto& tier : shownRows<SuitAddAttrItemData>(panel->tier_grid))
        EXPECT_EQ(tier->type, 0);
    EXPECT_TRUE(shown("activeAttr_btn"));
}

TEST_F(Suits, KeepTheirTiersWhenAnotherPagesSuitGetsOne)
{
    const auto page = open<FashionSuitPanelData>("fashionsuitpanel", 101);
    openPanel("fashionperfectestpanel", 202);
    pass(0.5);
    press("fashionperfectestpanel/activeAttr_btn");
    // The first page has stayed open under the panel. Its first tier must still be dark, while
    // that of the panel's suit is lit.
    const auto tiers = shownRows<SuitAddAttrItemData>(page->tier_grid);
    EXPECT_EQ(tiers[0]->type, 0);
    const auto best = findNode("UI")->below<FashionPerfectestPanelData>()->tier_grid;
    EXPECT_EQ(shownRows<SuitAddAttrItemData>(best)[0]->type, 1);
}

TEST_F(Suits, SayInTheOperatorsWordsWhatATierGives)
{
    // The places stand for the number of pieces, the attribute's name and its value, as the line
    // expected below shows: 1, 物理攻击 and 80.
    tip("F_S_P_D_11369", "集齐{0}件，{1}+{2}");
    open<FashionSuitPanelData>("fashionsuitpanel", 101);
    pass(0.5);
    EXPECT_EQ(read("suittier/desp_lbl"), "集齐1件，物理攻击+80");
    EXPECT_FALSE(shown("suittier/title_lbl"));
}

TEST_F(Suits, APieceOfTheBestKindTellsWhereItComesFrom)
{
    open<FashionSuitPanelData>("fashionsuitpanel", 102);
    pass(0.5);
    press("pieces/桃夭华服");
    EXPECT_TRUE(shown("matitemtip/查看信息"));
    EXPECT_FALSE(shown("matitemtip/获取途径"));
    // The first tip has to go before the same piece is pressed in the other panel, or the checks
    // could look at the old one.
    press("matitemtip/close_btn");
    openPanel("fashionperfectestpanel", 201);
    pass(0.5);
    press("fashionperfectestpanel/桃夭华服");
    EXPECT_TRUE(shown("matitemtip/获取途径"));
    EXPECT_FALSE(shown("matitemtip/查看信息"));
}

TEST_F(Suits, OfTheBestKindSayWhyTheyCantBeWorn)
{
    openPanel("fashionperfectestpanel", 201);
    pass(0.5);
    requests();
    // Listening starts before the presses. Both buttons can be pressed, and each must answer with
    // its reason, in this order, without sending anything.
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    press("dressSuit_btn");
    press("activeAttr_btn");
    EXPECT_EQ(texts(notices), (Lines{"激活全部套装属性后才能穿戴", "没有可以激活的套装属性"}));
    EXPECT_TRUE(requests("fashion", 103).empty() && requests("fashion", 107).empty());
}

TEST_F(Suits, ShowTheMountThatStandsAmongFrames)
{
    JsonDB::fashionsuitDBDict.at(104)->_param = "4001|20002";
    const auto panel = open<FashionSuitPanelData>("fashionsuitpanel", 104);
    pass(0.5);
    const auto stage = panel->preview->modelTrans_spr->node()->component<UI3DModel>();
    EXPECT_EQ(stage->cacheUIModelData->instanceID, 36006);
}

TEST_F(Suits, OfTheBestKindAlsoListPiecesThatNoPageOffersAlone)
{
    // The same hidden piece is looked for in both panels: the ordinary page leaves it out, the
    // best kind still lists it.
    JsonDB::fashionsystemDBDict.at(2005)->_show = 0;
    open<FashionSuitPanelData>("fashionsuitpanel", 102);
    pass(0.5);
    EXPECT_FALSE(shown("pieces/桃夭华服"));
    openPanel("fashionperfectestpanel", 201);
    pass(0.5);
    EXPECT_TRUE(shown("fashionperfectestpanel/桃夭华服"));
}

TEST_F(Suits, OfTheBestKindAddUpTheHighestStarsFromTheFirstOn)
{
    for (const int32_t piece : JsonDB::fashionsystemDBDict.keys())
        JsonDB::fashionsystem_attri_csv_jsonDBDict.remove(piece * 1000);
    openPanel("fashionperfectestpanel", 201);
    pass(0.5);
    press("full_btn");
    EXPECT_NE(read("fullAttr_lbl"), "");
}

}
