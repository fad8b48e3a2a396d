/*
 * Taps the buttons of the wing page and answers them in the server's place, to check what is sent
 * and what is shown. A test opens the page, tells it a row of the wing table with a growth value,
 * taps, and then collects the clicks. Changes to the table are made before the state that should
 * show them is told. Collecting also empties the list, so a check covers only what was sent since
 * the last one.
 */
#include "config/json_db.h"
#include "engine/widgets/label.h"
#include "growth/wings/wing_panel_data.h"
#include "growth/wings/wing_panel_logic.h"
#include "growth/wings/wing_step.h"
#include "messages/Wing.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/WingDB.h"
#include "tests/growth/impatient_finger.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The page on which wings are cultivated, before a server that says only what the test says. The
// veteran holds fifty of each material.
struct WingCultivation : Playing {
    void openPage()
    {
        // Silenced first, so that the request made by opening the page gets no answer of the
        // sandbox's own.
        silenceServer();
        SystemOpenUtil::OpenPanel(123401);
        frames();
    }
    static Ref<Wing::S_C_OpenPanel> state(int32_t row, int32_t growth)
    {
        const auto told = make<Wing::S_C_OpenPanel>();
        told->nAttriId = row;
        told->curGrowthValue = growth;
        return told;
    }
    void tell(int32_t row, int32_t growth) const { replyToWindow(1, 1, state(row, growth)); }
    // Answers a click, where tell only states where the wing is. The last flag says whether
    // automatic cultivation may continue.
    void tellResult(int32_t row, int32_t growth, bool succeeds, bool goesOn) const
    {
        const auto told = state(row, growth);
        told->gradeResult = make<Wing::clickResult>();
        told->gradeResult->bSuccess = succeeds;
        told->gradeResult->bContinue = goesOn;
        replyToWindow(1, 1, told);
    }
    // Pairs the kind of click, 1 to cultivate and 2 to break through, with 1 if missing material
    // is to be bought and 0 if not.
    std::vector<std::pair<int32_t, int32_t>> clicks()
    {
        std::vector<std::pair<int32_t, int32_t>> made;
        for (const auto& request : requests("wing", 101)) {
            const auto click = request.template message<Wing::C_S_ClickButton>();
            made.emplace_back(click->nClickType, click->bSelectBuy);
        }
        return made;
    }
};

}

TEST_F(WingCultivation, SendsOnceUntilItsAnswerAndSaysWhetherMissingMaterialIsBought)
{
    openPage();
    tell(102, 30);
    // The message carries only the 30; the 80 belongs to the row.
    EXPECT_EQ(read("curExp_lbl"), "30/80");
    tap("peiyangBtn_btn");
    tap("peiyangBtn_btn");
    EXPECT_THAT(clicks(), ElementsAre(std::pair(1, 0)));
    // The answer frees the button again. Without it the tap below would be swallowed like the
    // second one above.
    tellResult(102, 50, true, true);
    tap("peiYangEmpty_go/tick_btn");
    tap("peiyangBtn_btn");
    EXPECT_THAT(clicks(), ElementsAre(std::pair(1, 1)));
}

TEST_F(WingCultivation, GoesOnByItselfUntilTheServerEndsIt)
{
    openPage();
    tell(102, 0);
    tap("autoBtn_btn");
    for (int32_t i = 1; i <= 4; ++i) {
        tellResult(102, i, true, true);
        pass(0.5);
    }
    // The first tap and four answers account for five clicks, and one more is allowed for. A page
    // that sent on every frame would go far beyond that.
    EXPECT_LE(clicks().size(), 6);
    // Tapping the ordinary button doesn't end the automatic run; the answer with a false last flag
    // does.
    tap("peiyangBtn_btn");
    EXPECT_TRUE(shown("quxiaoBtn_btn"));
    tellResult(102, 9, true, false);
    EXPECT_FALSE(shown("quxiaoBtn_btn"));
    // Drops what the run has sent so far, so that the second that follows is judged alone.
    clicks();
    pass(1);
    EXPECT_THAT(clicks(), IsEmpty());
}

TEST_F(WingCultivation, AFullStepAsksForABreakThroughAndItsLevel)
{
    openPage();
    // No hero of this test reaches 999, so the page names the level in place of the button. With
    // 60 the button appears, once the state is told again.
    row(JsonDB::WingDBDict, 105)._break_need_level = 999;
    tell(105, 140);
    EXPECT_FALSE(shown("tuPoBtn_btn"));
    EXPECT_EQ(read("tuPoTips2_lbl"), "达到999级后可以突破");

    row(JsonDB::WingDBDict, 105)._break_need_level = 60;
    tell(105, 140);
    tap("tuPoBtn_btn");
    EXPECT_THAT(clicks(), ElementsAre(std::pair(2, 0)));
    tellResult(200, 0, true, false);
    EXPECT_TRUE(shown("peiyangBtn_btn"));
    EXPECT_EQ(read("current/wingName_lbl"), "星夜翼");

    // With nothing needed, a growth of 0 already counts as full.
    row(JsonDB::WingDBDict, 105)._need_value = 0;
    tell(105, 0);
    EXPECT_TRUE(shown("tuPoBtn_btn")) << "it needs nothing more";
}

TEST_F(WingCultivation, AStepMayHaveEightStars)
{
    row(JsonDB::WingDBDict, 105)._starNum = 8;
    openPage();
    tell(105, 0);
    Lines stars;
    for (const Ref<Node>& star : sandbox::Finger::allShown("wingpanel/stars"))
        stars.push_back(star->component<Sprite>()->spriteName());
    EXPECT_EQ(stars, Lines(8, "img_hsexx"));
}

TEST_F(WingCultivation, AFullStepIsNotBrokenByWhoStillCultivatesIt)
{
    openPage();
    row(JsonDB::WingDBDict, 105)._break_need_level = 60;
    tell(105, 130);
    // Takes hold of both buttons while they are shown at 130. At 140 the break through replaces
    // them, and late taps on them must send neither kind of click.
    const ImpatientFinger cultivating(shown("peiyangBtn_btn")), automatic(shown("autoBtn_btn"));
    tell(105, 140);
    EXPECT_TRUE(shown("tuPoBtn_btn"));
    cultivating.tapOn();
    automatic.tapOn();
    EXPECT_THAT(clicks(), IsEmpty());
}

TEST_F(WingCultivation, GoesOnIntoABreakThroughUntilThePlayerStopsIt)
{
    openPage();
    row(JsonDB::WingDBDict, 105)._break_need_level = 60;
    tell(105, 130);
    tap("autoBtn_btn");
    tellResult(105, 140, true, true);
    pass(0.6);
    // The answer at 140 fills the step, so the automatic run turns from kind 1 to kind 2 without
    // another tap.
    EXPECT_THAT(clicks(), ElementsAre(std::pair(1, 0), std::pair(2, 0)));
    tap("quxiaoBtn_btn");
    // This answer would allow the run to go on, but the player's stop outweighs it.
    tellResult(105, 140, true, true);
    pass(1);
    EXPECT_THAT(clicks(), IsEmpty());
}

TEST_F(WingCultivation, ABreakThroughWithoutMaterialTellsWhereThatComesFrom)
{
    openPage();
    // Asks for 9999 of item 8172, far more than the fifty in the bag, so the tap opens the item's
    // tip and sends nothing.
    row(JsonDB::WingDBDict, 105)._break_item = "8172;9999";
    tell(105, 140);
    tap("tuPoBtn_btn");
    frames();
    EXPECT_THAT(clicks(), IsEmpty());
    EXPECT_TRUE(shown("matitemtip"));
}

TEST_F(WingCultivation, TheLastStepHasNoNextOneAndTheLastStarNoCultivation)
{
    openPage();
    // Row 302 is in the last step but can still grow, so the tip and the button appear together.
    // At 305 no star is left and the button goes.
    tellResult(302, 5, true, true);
    EXPECT_TRUE(shown("bestStepTip_go"));
    EXPECT_TRUE(shown("peiyangBtn_btn"));
    tell(305, 0);
    EXPECT_FALSE(shown("peiyangBtn_btn"));
    tell(9999, 5);
    EXPECT_EQ(read("current/wingName_lbl"), "赤霄翼") << "an unknown row changes nothing";
}

TEST_F(WingCultivation, ShowsAttributesWithWhatSpiritRefiningAdds)
{
    row(JsonDB::WingDBDict, 101)._attributecolumn = "1;100";
    row(JsonDB::WingDBDict, 102)._attributecolumn = "1;200";
    openPage();
    const auto told = state(101, 0);
    // Counts in ten-thousandths: 2500 adds a quarter, so 100 becomes 125 and the next row's 200
    // becomes 250.
    told->nWingAdd = 2500;
    replyToWindow(1, 1, told);
    const auto rows = shownRows<WingAttrItemData>(shown<WingPanelData>()->attrItem_grid);
    ASSERT_EQ(rows.size(), 1);
    EXPECT_EQ(rows[0]->attrValueCur_lbl->text(), "125");
    EXPECT_EQ(rows[0]->attrValueNext_lbl->text(), "250");
}

TEST_F(WingCultivation, WhatIsNoNumberIsNotSent)
{
    silenceServer();
    const auto logic = ModelManager::Get<WinPanelLogic>();
    // Clears earlier requests, since the check below expects none at all.
    requests();
    logic->SendMsg(WinPanelLogic::ClickHide, Text("x"));
    // A lone 2 is not enough for this message, and nothing goes out. The hide button accepts the
    // text "1" and sends it as a number.
    logic->SendMsg(WinPanelLogic::ClickButton, 2);
    EXPECT_THAT(requests(), IsEmpty());
    logic->SendMsg(WinPanelLogic::ClickHide, Text("1"));
    EXPECT_EQ(sent<Wing::C_S_ClickHideButton>("wing", 102)->nClickResult, 1);
}
