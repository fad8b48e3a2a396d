/*
 * Checks what shows a player how to grow: the preview of coming functions with its rewards, the
 * guide to becoming stronger, a popup of hints and the countdown of an event. The tests change
 * table rows and the player's level, tap on the panels, let frames pass and then read the labels
 * or the requests that were sent. Rows and panels are often held across a change of level, so the
 * tests also notice when a panel fails to update what it already shows.
 */
#include "items/item_util.h"
#include "messages/BigEvent.h"
#include "messages/ChangeStronger.h"
#include "sandbox/settings/function_servers.h"
#include "settings/functions/system_open_util.h"
#include "settings/preview/function_preview_panel_data.h"
#include "settings/preview/preview_event_icon.h"
#include "settings/stronger/become_strong_data.h"
#include "settings/stronger/change_stronger_panel_data.h"
#include "tables/BecomeStrong_infoDB.h"
#include "tables/level_noticeDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Growing : Playing {
    Growing() : Playing(Nobody)
    {
        // Emptied before the character enters, so that nothing from this table is there when the
        // game begins for him.
        empty(JsonDB::guide_configDBDict);
        enterAs(createRole(Beginner));
    }

    void addWay(int32_t id, int32_t page, int32_t function, int32_t stars, int32_t most = 0)
    {
        BecomeStrong_infoDB& way = row(JsonDB::BecomeStrong_infoDBDict, id);
        way._id = id;
        way._name = std::to_string(id);
        way._page = way._showtype = page;
        way._panel_id = function;
        way._star = stars;
        // The entries hold a level and the maximum from that level on. At level 10 the first one
        // counts; with the second, the value 80 of way 5 would exceed its maximum of 1 and be
        // rated 高 instead of 中.
        way._maxconfig = {{1, most}, {500, 1}};
    }
    // Joins the name, the rating and the opening level of each row without a gap: "6低" is way 6
    // rated 低, and "220级开启" is way 2, which opens at level 20.
    static Lines ways()
    {
        Lines names;
        for (const auto& way :
             shownRows<ChangeStrongerItemData>(shown<ChangeStrongerPanelData>()->table_tb))
            names.push_back(way->name_lbl->text() + way->state_lbl->text() +
                            way->openlvl_lbl->text());
        return names;
    }
};

TEST_F(Growing, ThePreviewShowsTheNextFunctionAndPaysEachOnce)
{
    EXPECT_EQ(read("systemLabel") + read("objContent/labelTitle"), "灵宠5级开启");
    EXPECT_FALSE(shown("objContent/redPoint"));
    tap("objContent/Plate");
    frames();
    const auto rows =
        shownRows<FunctionPreviewItemData>(shown<FunctionPreviewPanelData>()->item_grid);
    // The function is not reached yet, so the tap must send no request.
    tap(rows[0]->btn_getAwards->node());
    frames();
    EXPECT_THAT(requests("misc", 106), IsEmpty());

    reachLevel(10);
    EXPECT_EQ(read("systemLabel"), "坐骑") << "a function of his very level is reached";
    EXPECT_TRUE(shown("objContent/redPoint"));
    FunctionPreviewProxy::RequestFunctionPreviewInfos();
    frames(10);
    // The first two rows look alike now because both functions are reached; the third stays grey.
    EXPECT_EQ(rows[1]->btn_getAwards->material(), rows[0]->btn_getAwards->material());
    EXPECT_FALSE(rows[1]->btn_getAwards->grey());
    EXPECT_TRUE(rows[2]->btn_getAwards->grey());
    tap(rows[1]->btn_getAwards->node());
    frames(10);
    EXPECT_EQ(sent<Misc::Msg_C_S_Get_SystemOpen_Award>("misc", 106)->id, 2);
    EXPECT_TRUE(rows[1]->hasGet_go->active() && !rows[1]->btn_getAwards->node()->active());
    // The button is hidden by now, so the second claim is sent directly. The 10 items counted
    // afterwards are to be those of one reward.
    FunctionPreviewProxy::RequestGetAwards(2);
    frames();
    EXPECT_EQ(ItemUtil::CountItemNumber(1170), 10);

    MsgDispatch::SendMsg(LocalMsgType::SET_FUNCTION_PREVIEW_ACTIVE, false);
    frames();
    EXPECT_FALSE(shown("systemLabel") || shown<FunctionPreviewPanelData>());
    // With every reward waiting the title speaks of rewards instead of a next function. Once all
    // of them are claimed, nothing is left to preview and the label goes.
    reachLevel(200);
    frames();
    EXPECT_EQ(read("objContent/labelTitle"), "有奖励可领");
    for (const int32_t key : JsonDB::level_noticeDBDict.keys())
        FunctionPreviewProxy::RequestGetAwards(key);
    frames(10);
    EXPECT_FALSE(shown("systemLabel"));
}

TEST_F(Growing, AClaimLeavesThePreviewWhereItIs)
{
    reachLevel(200);
    tap("objContent/Plate");
    pass(1);
    const Ref<Grid> grid = shown<FunctionPreviewPanelData>()->item_grid;
    // A row further down is chosen, so that a list that jumps back to its beginning after the
    // claim would be noticed.
    const auto lower = shownRows<FunctionPreviewItemData>(grid)[6];
    lower->BgClick();
    pass(1);
    const std::vector<Vec2> place = waysOf({grid});
    tap(lower->btn_getAwards->node());
    pass(1);
    EXPECT_TRUE(lower->hasGet_go->active());
    EXPECT_EQ(waysOf({grid}), place);
}

TEST_F(Growing, ATapBesideItsRewardsChoosesAFunctionOfThePreview)
{
    row(JsonDB::level_noticeDBDict, 2)._award_show_front = 0;  // makes room for the finger
    tap("objContent/Plate");
    frames(10);
    const auto rows =
        shownRows<FunctionPreviewItemData>(shown<FunctionPreviewPanelData>()->item_grid);
    const ValueList chosen = hear(FunctionPreviewItemData::selectEvent);
    // Hits the grid of the rewards itself, and the choice must still be reported, exactly once and
    // for this row.
    tap(rows[1]->awardGrid->node());
    frames();
    EXPECT_EQ(taken<Ref<FunctionPreviewItemData>>(chosen), std::vector{rows[1]});
}

TEST_F(Growing, TheGuidePutsOpenWaysFirstAndOfThoseTheMostRewarding)
{
    constexpr int32_t bag = 1071, mount = 1038, guild = 1058;  // open from level 1, 20 and 30
    reachLevel(10);
    empty(JsonDB::BecomeStrong_infoDBDict);
    addWay(1, 1, guild, 0, 100);
    addWay(2, 1, mount, 0, 100);
    addWay(3, 1, bag, 0, 100);
    addWay(4, 1, bag, 0, 100);
    addWay(5, 1, bag, 0, 200);
    addWay(6, 1, bag, 0, 0);
    addWay(7, 1, bag, 0, 100);
    addWay(11, 2, mount, 5);
    addWay(12, 2, bag, 2);
    addWay(13, 2, bag, 4);
    addWay(14, 2, bag, 2);
    // The limits are ten-thousandths of the maximum: way 5 has 80 of 200, which is 4000 and just
    // reaches 中.
    setting("BECOMESTRONG_COMMENT_CONFIG", "0;低|4000;中|10000;高");
    setting("BECOMESTRONG_POWER_CONFIG", "1;100|10;4000|11;9000");
    // The score is the player's power against the recommended one: 4000 of 4000 makes 10000, which
    // is S and not yet SS.
    setting("BECOMESTRONG_SCORE_CONFIG", "0;C|10000;S|10100;SS");
    hero().mAllce = 4000;

    // With the server silent, the list stays empty until the test itself sends the values.
    silenceServer();
    SystemOpenUtil::OpenPanel(1295);
    frames();
    EXPECT_EQ(read("score_lbl") + read("recommendPower_lbl"), "S10级推荐战力：4000");
    EXPECT_THAT(ways(), IsEmpty());
    const auto values = make<ChangeStronger::S_C_ChangeStrongeData>();
    for (const auto& [way, value] : {std::pair(3, 900), {4, 100}, {5, 80}, {6, 0}}) {
        values->list.add(make<ChangeStronger::ChangeStrongerInfo>());
        values->list.back()->nType = way;
        values->list.back()->nValue = value;
    }
    replyToWindow(1004, 1, values);
    // Open ways come first, those with the smallest share leading. Way 6 has a maximum of 0 and
    // counts as nothing reached, and way 7, which got no value, has no rating. The 900 of way 3
    // count as no more than full, so it ties with way 4 and stays ahead of it. The closed ways
    // follow, level 20 before level 30.
    EXPECT_THAT(ways(), ElementsAre("6低", "7", "5中", "3高", "4高", "220级开启", "130级开启"));
    tap("我要升级");
    frames();
    // This page is ordered by stars: 4 come before 2, equal ones keep their order, and way 11 is
    // last in spite of its 5 stars because it is closed.
    EXPECT_THAT(ways(), ElementsAre("13", "12", "14", "1120级开启"));

    tap("继续冒险");
    frames();
    SystemOpenUtil::OpenPanel(1295);
    frames();
    tap("我要升级");
    replyToWindow(1004, 1, make<ChangeStronger::S_C_ChangeStrongeData>());
    EXPECT_EQ(ways().size(), 4) << "stars need no values";
}

TEST_F(Growing, AGainedLevelLeavesTheReaderOfTheGuideWhereHeIs)
{
    reachLevel(10);
    SystemOpenUtil::OpenPanel(1295);
    pass(0.6);
    const auto panel = shown<ChangeStrongerPanelData>();
    const auto unfolded = [&] {
        Lines names;
        for (const auto& way : shownRows<ChangeStrongerItemData>(panel->table_tb))
            if (way->subItemParent_grid->node()->active())
                names.push_back(way->name_lbl->text());
        return names;
    };
    const auto place = [&] {
        return panel->itemScrollView_sv->node()->component<Panel>()->clipOffset();
    };
    for (const auto& way : shownRows<ChangeStrongerItemData>(panel->table_tb))
        if (way->arrow_btn->node()->active())
            way->ArrowClick();
    pass(0.5);
    // Stops the test here if nothing is unfolded, since the comparison after the new level would
    // then prove nothing.
    ASSERT_THAT(unfolded(), ElementsAre("装备锻造"));
    // Leaves the beginning of the list, so that a scroll position that is reset can be told from
    // one that is kept.
    panel->itemScrollView_sv->moveBy({0, 50});
    const Vec2 before = place();
    reachLevel(12);
    pass(0.5);
    EXPECT_EQ(place(), before);
    EXPECT_THAT(unfolded(), ElementsAre("装备锻造"));
}

TEST_F(Growing, ThePopupListsEachWayOnceAndHidesAfterItsTime)
{
    const auto popup = root->below<BecomeStrongData>(true);
    popup->node()->setActive(true);
    popup->InitData({{1048, "锻造"}, {1087, "灵宠"}});
    pass(popup->m_autoHideTime - 1);
    // The new list must start the time again. Two seconds later the first list's time has been
    // over for one second, yet the popup is still expected to show.
    popup->InitData({{1295, "攻略"}, {1278, "调校"}});
    pass(2);
    EXPECT_EQ(shownRows(popup->m_itemGrid).size(), 1);
    pass(popup->m_autoHideTime);
    EXPECT_FALSE(popup->node()->active());
}

TEST_F(Growing, TheEventIconCountsDownAndHides)
{
    const auto icon = Node::create("icon", root)->add<PreviewEventIcon>();
    icon->timeLabel = icon->node()->add<Label>();
    const auto event = make<BigEvent::BigEventCountDown>();
    // One icon takes all the countdowns in turn, so each `Init` must replace the one before. 3725
    // seconds are 1 hour, 2 minutes and 5 seconds; below an hour, as with 3599, the hours are left
    // out.
    for (const auto& [seconds, text] :
         {std::pair(36000, "10:00:00"), {3725, "01:02:05"}, {3599, "59:59"}, {2, "00:02"}}) {
        event->nCountDown = seconds;
        icon->Init(event);
        EXPECT_EQ(icon->timeLabel->text(), text);
    }
    // The last countdown had 2 seconds, which have run out now.
    pass(2.1);
    EXPECT_FALSE(icon->node()->active());
}

}
