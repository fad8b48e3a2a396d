/*
 * Presses the buttons of the star veins' page and compares the requests they send with what the
 * page shows. The fixture lets the local server fill the page before it falls silent; from then on
 * answer() plays the server's part with two messages, the outcome of a press and the new state of
 * the pages. Lighting by itself runs on time, so those tests take turns between letting time pass
 * and looking at the requests.
 */
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "growth/star_veins/star_vein_panel_data.h"
#include "messages/StarPulse.h"
#include "protocol/records/character.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/StarPulseBreakConfigDB.h"
#include "tables/StarPulseDB.h"
#include "tests/kit/double_tap.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using testing::IsEmpty;

namespace {

constexpr int32_t sand = 7652;

// The page of the star veins. The veteran has lit all six stars of page 1, and four of page 2.
struct StarVeins : Playing {
    StarVeins()
    {
        // The page opens before the server falls silent, because it takes the veteran's stars from
        // it. The requests of the opening are then dropped, so that a test sees only its own.
        SystemOpenUtil::OpenPanel(1240);
        frames();
        silenceServer();
        requests();
    }
    // The outcome goes first and the state after it. Page 1 is told with six stars, beside the
    // page in question, whose row is its base row plus the number of lit stars: answer(true, true,
    // 5) names the fifth row after the base of page 2.
    void answer(bool isSuccess, bool mayGoOn, int32_t lit, int32_t page = 2) const
    {
        const auto outcome = make<StarPulse::S_C_ClickButton>();
        outcome->bSuccess = isSuccess;
        outcome->bContinue = mayGoOn;
        replyToWindow(107, 2, outcome);
        const auto state = make<StarPulse::S_C_OpenPanel>();
        state->nChapter = 1;
        state->nPage = page;
        for (const auto& [known, level] : {std::pair(1, 6), {page, lit}}) {
            const auto record = make<StarPulse::rPageInfo>();
            record->nChapterId = 1;
            record->nPageId = known;
            record->nAttriId = StarPlace{1, known}.baseRow() + level;
            record->nBreakId = 1;
            state->listActiveAttri.add(record);
        }
        replyToWindow(107, 1, state);
    }
};

}

TEST_F(StarVeins, AStarIsPaidOnceAndTheMaterialStaysChosen)
{
    tap("7652/choice");
    tap("up_btn");
    tap("up_btn");
    const auto press = sent<StarPulse::C_S_ClickButton>("StarPulse", 101);
    EXPECT_EQ(press->nPage, 2);
    EXPECT_EQ(press->nClickType, 1);
    EXPECT_EQ(press->nItemID, sand);
    answer(true, true, 5);
    EXPECT_TRUE(shown("starMobj/5/lighton"));
    EXPECT_FALSE(shown("starMobj/6/lighton"));
    // No material is tapped again, so the sand must have outlived the redrawing after the answer.
    tap("up_btn");
    EXPECT_EQ(sent<StarPulse::C_S_ClickButton>("StarPulse", 101)->nItemID, sand);
}

TEST_F(StarVeins, ABreakThroughStaysOnItsPage)
{
    row(JsonDB::StarPulseDBDict, 406010106)._need_item = "";
    tap("icon_grid/1/starspr");
    EXPECT_FALSE(shown("up_btn"));
    doubleTap("topo_btn");
    const auto press = sent<StarPulse::C_S_ClickButton>("StarPulse", 101);
    EXPECT_EQ(press->nPage, 1);
    EXPECT_EQ(press->nClickType, 2);
    EXPECT_EQ(press->nItemID, 7651) << "the first that its last star could take";
    // This state speaks of page 2, yet the page must stay at page 1, whose button is still there.
    answer(true, true, 4);
    EXPECT_TRUE(shown("topo_btn"));
}

TEST_F(StarVeins, WhatComesIntoTheBagCountsAtOnce)
{
    constexpr int32_t core = 7653;
    for (const int32_t position : client->BagItemDic.keys())
        part<sandbox::BelongingsServer>().put(session(), position, nullptr);
    frames();
    EXPECT_FALSE(shown("icon_grid/1/redpoint"));
    give(sand, 3);
    give(core, 1);
    EXPECT_TRUE(shown("icon_grid/1/redpoint")) << "it can be broken through";
    // Without a next stage there is nothing to break through to, whatever the bag holds. The old
    // id is kept to put the row back. Editing a row tells the page nothing, so a further core
    // gives it a change of the bag to react to.
    int32_t& next = row(JsonDB::StarPulseBreakConfigDBDict, 1)._next_id;
    const int32_t second = std::exchange(next, -1);
    give(core, 1);
    EXPECT_FALSE(shown("icon_grid/1/redpoint")) << "it was the last time";
    next = second;
    // Any bag would meet a need of 0 cores, so it must count as unknown and not as free.
    row(JsonDB::StarPulseBreakConfigDBDict, 1)._need_item = "7652;3|7653;0";
    give(core, 1);
    EXPECT_FALSE(shown("icon_grid/1/redpoint")) << "nobody knows how many it takes";
    EXPECT_TRUE(shown("up_btn/shengji_redpoint"));
    tap("up_btn");
    // Nothing was chosen here. The bag holds just sand and cores, and the press goes out with the
    // sand.
    EXPECT_EQ(sent<StarPulse::C_S_ClickButton>("StarPulse", 101)->nItemID, sand);
}

TEST_F(StarVeins, LightingByItselfTakesSilver)
{
    hero().mGold = 0;
    tap("auto_btn");
    pass(1);
    EXPECT_THAT(requests("StarPulse", 101), IsEmpty());
    // Silver is needed to start but not to stop: the second tap must end the lighting although the
    // purse is empty again.
    hero().mGold = 1;
    tap("auto_btn");
    hero().mGold = 0;
    tap("auto_btn");
    EXPECT_EQ(read("auto_btn/caption"), "自动提升") << "it can always be ended";
}

TEST_F(StarVeins, LightingByItselfEndsWhenTheServerSaysSo)
{
    tap("auto_btn");
    pass(1);
    EXPECT_EQ(read("auto_btn/caption"), "取消");
    sent<StarPulse::C_S_ClickButton>("StarPulse", 101);
    // A star that fails to light is no reason to stop while the server lets the page go on. The
    // next answer forbids that, and the two seconds after it leave room for a press that must not
    // come.
    answer(false, true, 4);
    pass(1);
    sent<StarPulse::C_S_ClickButton>("StarPulse", 101);
    answer(false, false, 4);
    pass(2);
    EXPECT_EQ(read("auto_btn/caption"), "自动提升");
    EXPECT_THAT(requests("StarPulse", 101), IsEmpty());
}

TEST_F(StarVeins, LightingByItselfEndsUnderAnotherWindow)
{
    tap("auto_btn");
    frames();
    SystemOpenUtil::OpenPanel(1234);
    frames();
    UIManager::Close("bqmenu");
    frames();
    EXPECT_EQ(read("auto_btn/caption"), "自动提升");
    // Drops the presses from before the other window opened; the three seconds below must bring no
    // new ones.
    requests();
    pass(3);
    EXPECT_THAT(requests("StarPulse", 101), IsEmpty());
    tap("auto_btn");
    UIManager::CloseAll();  // closing the page while it lights stars leaves no error
    frames();
}

TEST_F(StarVeins, TheOperatorWordsTheAutomaticButtonAndADarkPage)
{
    tip("S_V_P_5", "一键点亮");
    tip("R_P_10", "未点亮");
    // The fixture has already opened the page with the old words, so it is closed and opened again
    // to take up the new ones.
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(1240);
    frames();
    answer(true, true, 0);
    EXPECT_EQ(read("auto_btn/caption"), "一键点亮");
    EXPECT_EQ(read("attr_grid/value_lbl"), "未点亮");
}

TEST_F(StarVeins, OfEightPagesTheShownOneIsInSightAndATappedOneStays)
{
    // Gives pages 5 to 8 their rows for no star and for the first star. The row for no star is the
    // one that answer() names below, where page 8 is told with nothing lit.
    for (int32_t page = 5; page <= 8; ++page)
        for (const int32_t star : {0, 1}) {
            const int32_t id = StarPlace{1, page}.baseRow() + star;
            row(JsonDB::StarPulseDBDict, id)._id = id;
        }
    const auto panel = shown<StarVeinPanelData>();
    const auto view = panel->yuan_EffectParent->above<ScrollView>();
    const auto clip = view->node()->component<Panel>();
    answer(true, true, 0, 8);
    EXPECT_TRUE(clip->shows(panel->yuan_EffectParent->position()));

    view->moveBy({35, 0});  // so that a little of the second page's icon is in sight
    // Read after the shift, since this is the offset that the tap has to leave alone.
    const Vec2 way = clip->clipOffset();
    shownRows<StarVeinXingIconData>(panel->icon_grid)[1]->chosen(2);
    EXPECT_EQ(clip->clipOffset(), way);
}
