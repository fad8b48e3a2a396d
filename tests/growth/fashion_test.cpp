/*
 * Drives the fashion pages as a player would and checks widgets, the hero and the requests that go
 * out. A test runs against the sandbox server, which answers by itself, or calls silenceServer()
 * and supplies the answers on window 21 by hand. Tables are edited before the page that reads them
 * is opened. press(), visit() and update() let time pass, so that the page has settled before its
 * widgets are read.
 */
#include "config/table_text.h"
#include "engine/widgets/widget.h"
#include "growth/fashion/fashion_all_attr_panel_data.h"
#include "growth/fashion/fashion_attr_rows.h"
#include "growth/fashion/fashion_rows.h"
#include "growth/fashion/fashion_surface_panel_data.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/fashion/suits/fashion_suit_panel_data.h"
#include "messages/fashion.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/fashionpartDB.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/fashionsystem_all_attrDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

namespace {

using LogicLibrary::FashionSystemPanelLogic;

// The veteran with an empty bag. He owns the robe 2001 and the frame 20002.
struct Fashions : Playing {
    static constexpr int32_t clothes = 2, frames = 20;
    static constexpr int32_t ownRobe = 2001, starryRobe = 2002, soldRobe = 2004;
    static constexpr int32_t starryItem = 12102, soldItem = 12104;

    // The bag is emptied before the role enters, so a test must give() the materials it needs.
    Fashions() : Playing(Nobody)
    {
        const sandbox::Role role = createRole(Veteran);
        role.state<sandbox::Belongings>().items.clear();
        enterAs(role);
    }

    // Piece 0 leaves the choice to the page. The closing requests() throws away what the opening
    // sent, so later counts start from zero.
    void visit(int32_t part, int32_t piece = 0)
    {
        open<FashionSurfacePanelData>("fashionsurfacepanel",
                                      FashionSystemPanelLogic::GetPartOpenParam(part, piece));
        pass(0.3);
        requests();
    }
    // Looks only at the rows of the open page. A piece that isn't listed gives null, which callers
    // don't check.
    static Ref<FashionRightItemData> piece(int32_t id)
    {
        for (const auto& row :
             shownRows<FashionRightItemData>(shown<FashionSurfacePanelData>()->rightItemTrans_grid))
            if (row->_id == id)
                return row;
        return nullptr;
    }
    static void press(const Text& widget)
    {
        tap(widget);
        pass(0.2);
    }
    // owned is 0 for a piece he lacks, 1 for one he has and 2 for one he wears. time is in
    // seconds; -1 means that the piece never runs out.
    static Ref<fashion::FashionData> state(int32_t id, int32_t owned, int32_t stars, int32_t time)
    {
        const auto data = make<fashion::FashionData>();
        data->nID = id;
        data->nState = owned;
        data->nStar = stars;
        data->nTime = time;
        return data;
    }
    void update(const Ref<fashion::FashionData>& data) const
    {
        const auto news = make<fashion::S_C_UpdateFashionInfo>();
        news->fashionList.add(data);
        replyToWindow(21, 4, news);
        pass(0.1);
    }
};

TEST_F(Fashions, OfferWhatCanBeDoneWithAPiece)
{
    visit(clothes, starryRobe);
    EXPECT_TRUE(shown("achieve_go")) << "neither material nor price";
    press("猎风轻装");
    press("绯月舞衣");
    EXPECT_EQ(read("buy_go/costNum_lbl"), "300");
    // The bag changes while the page is open, so the offer must switch from price to material
    // without another tap.
    give(soldItem, 1);
    EXPECT_TRUE(shown("active_go")) << "the material goes before the price";

    press("流云剑袍");
    EXPECT_TRUE(shown("upGrade_go"));
    EXPECT_EQ(read("dress_btn"), "穿戴");
    // State 2 turns the button from putting on to taking off, and seven stars leave nothing to
    // upgrade.
    update(state(ownRobe, 2, 7, -1));
    EXPECT_TRUE(shown("highest_go"));
    EXPECT_EQ(read("dress_btn"), "卸下");
    EXPECT_FALSE(shown("upGrade_go"));
}

TEST_F(Fashions, AreActivatedForTheirMaterialAndThenSeenOnTheHero)
{
    give(starryItem, 1);
    visit(clothes, starryRobe);
    const int64_t power = hero().mAllce;
    press("active_btn");
    // Activation uses the same request 102 as putting on. The look stays 61001 below, so gaining a
    // piece doesn't dress him in it.
    EXPECT_EQ(sent<fashion::C_S_ReqDressFashion>("fashion", 102)->nFashionID, starryRobe);
    EXPECT_GT(hero().mAllce, power);
    EXPECT_EQ(hero().mCloth, 61001);
    EXPECT_TRUE(shown("unlockpanel"));

    part<sandbox::FashionServer>().wear(session(), starryRobe);
    pass(0.3);
    EXPECT_EQ(hero().mCloth, 61002);
    EXPECT_TRUE(piece(starryRobe)->tag_spr->node()->active());
    part<sandbox::FashionServer>().wear(session(), starryRobe, false);
    pass(0.3);
    EXPECT_EQ(hero().mCloth, 61001) << "his own clothes again";
}

TEST_F(Fashions, ASuitsNewTiersCountAlsoAfterItsNewHalo)
{
    constexpr int32_t suit = 102, active = 5, halo = 6;
    silenceServer();
    open<FashionSuitPanelData>("fashionsuitpanel", suit);
    const auto points = make<fashion::S_C_ResRedPointInfo>();
    points->nRedPointType = FashionSystemPanelLogic::suitPage;
    fashionLogic()->ResRedPointInfo(points);
    const auto details = make<fashion::S_C_ResSuitInfo>();
    for (const int32_t piece : TableText::numbers(JsonDB::Get_fashionsuitDB(suit)->_param))
        details->fashionList.add(state(piece, 1, 0, -1));
    fashionLogic()->ResSuitInfo(details);
    pass(0.3);
    press("activeAttr_btn");

    // The order matters: if the halo news were taken for the whole answer, the tier count after it
    // would be ignored and the dress button wouldn't appear.
    replyToWindow(21, halo, make<fashion::S_C_UpdateHaloState>());
    const auto tiers = make<fashion::S_C_UpdateSuitActAttrNum>();
    tiers->nActNum = details->fashionList.size();
    replyToWindow(21, active, tiers);
    EXPECT_TRUE(shown("dressSuit_btn"));
}

TEST_F(Fashions, AskOnceUntilTheAnswerComes)
{
    visit(clothes, ownRobe);
    silenceServer();
    tap("dress_btn");
    tap("dress_btn");
    // requests() hands over the messages and forgets them. This 1 shows that the second tap was
    // held back; the 1 further down shows that the update released the button.
    EXPECT_EQ(requests("fashion", 102).size(), 1);
    update(state(ownRobe, 2, 2, -1));
    tap("dress_btn");
    EXPECT_EQ(requests("fashion", 102).size(), 1);
}

TEST_F(Fashions, KeepNothingOfThePartShownBefore)
{
    visit(clothes);
    press("流云剑袍");
    silenceServer();
    // The server is silent by now, so the page must clear the robe's details by itself, without
    // news of the new part.
    press("头像框");
    EXPECT_FALSE(shown("down_go"));
    EXPECT_EQ(shown<FashionSurfacePanelData>()->rightItemTrans_grid->cells().size(), 4);
    for (const auto& row :
         shownRows<FashionRightItemData>(shown<FashionSurfacePanelData>()->rightItemTrans_grid))
        EXPECT_FALSE(row->select_go->active() || row->star_go->active()) << row->_id;

    // This answer tells of a robe while the frames are shown, so it must not fill in the details.
    const auto late = make<fashion::S_C_ResHuanHuaZhuangBanInfo>();
    late->fashionList = {state(ownRobe, 1, 2, -1)};
    replyToWindow(21, 1, late);
    pass(0.1);
    EXPECT_FALSE(shown("down_go")) << "an answer for the former part";
}

TEST_F(Fashions, StayWhereThePlayerIsWhenRedPointsCome)
{
    visit(clothes);
    press("猎风轻装");
    const auto points = make<fashion::S_C_ResRedPointInfo>();
    points->nRedPointType = 2;
    points->redPointList = {make<fashion::RedPointData>()};
    // The red point belongs to the frames, not to the part in view, so the chosen piece must stay
    // chosen.
    points->redPointList[0]->nID = frames;
    points->redPointList[0]->nRPNum = 1;
    replyToWindow(21, 3, points);
    pass(0.1);
    EXPECT_EQ(read("itemName_lbl"), "猎风轻装");
}

TEST_F(Fashions, OfAnotherShapeAreListedBeforeAnyRedPointIsTold)
{
    silenceServer();
    openPanel("fashionillusionpanel");
    pass(0.1);
    const auto question = sent<fashion::C_S_ReqInterfaceInfo>("fashion", 100);
    EXPECT_EQ(question->nType, 1);
    EXPECT_EQ(question->nParam1, 4);
    // The list is there without any reply, so it can't depend on the red points.
    EXPECT_TRUE(shown("踏雪乌骓"));
}

TEST_F(Fashions, OfAClosedPartGiveWayToTheFirstOpenOne)
{
    JsonDB::fashionpartDBDict.at(clothes)->_openLevel = 9999;
    visit(clothes);
    EXPECT_FALSE(shown<FashionSurfacePanelData>()->rightItemTrans_grid->cells().empty());
    EXPECT_TRUE(shown("down_go"));
}

TEST_F(Fashions, LeaveOutWhatIsUnknownOrNotYetOpen)
{
    // Only 2001 survives: 2999, 0 and x give no piece, and the next two lines shut out 2002 and
    // 2003.
    JsonDB::fashionpartDBDict.at(clothes)->_param = "2001|2999|0|x|2002|2003";
    JsonDB::fashionsystemDBDict.at(2002)->_show = 0;
    JsonDB::fashionsystemDBDict.at(2003)->_open_date = 100000;
    visit(clothes);
    EXPECT_EQ(shown<FashionSurfacePanelData>()->rightItemTrans_grid->cells().size(), 1);
    EXPECT_EQ(read("itemName_lbl"), "流云剑袍");
}

TEST_F(Fashions, CountDownWhatIsLeftOfAPiece)
{
    visit(clothes, ownRobe);
    // For a piece he lacks, the time is how long it would last; for one he owns, it is what is
    // left.
    for (const auto& [owned, time, text] :
         {std::tuple(1, -1, "永久"), {0, 3600, "时效：1小时0分"}, {1, 0, "已过期"}}) {
        update(state(ownRobe, owned, 0, time));
        EXPECT_EQ(read("date_lbl"), text);
    }
    // 3700 s are 1 hour, 1 minute and 40 s. After 155 s about 3545 s are left, which make 59 full
    // minutes; the odd seconds are cut off.
    update(state(ownRobe, 1, 0, 3700));
    EXPECT_EQ(read("date_lbl"), "剩余：1小时1分");
    pass(155);
    EXPECT_EQ(read("date_lbl"), "剩余：0小时59分");
}

TEST_F(Fashions, TellTheStarsOfItemsThatBelongToOnePiece)
{
    empty(JsonDB::fashionsystemDBDict, JsonDB::fashionsystem_attri_csv_jsonDBDict);
    // Row id * 1000 is the piece without stars, so 1002000 tells what the first star of 1002
    // costs.
    const auto define = [](int32_t id, int32_t item, int32_t starItem) {
        row(JsonDB::fashionsystemDBDict, id)._material_id = {item, 1};
        row(JsonDB::fashionsystem_attri_csv_jsonDBDict, id * 1000)._add_star_consume = {starItem,
                                                                                        1};
    };
    define(1001, 50, 50);
    define(1002, 51, 52);
    define(1003, 53, 53);
    define(1004, 53, 54);
    const auto all = make<fashion::S_C_FashionInfo>();
    // 1001 is left out and so counts as not owned, while 9999 has no row in the table.
    for (const auto& [id, stars] : {std::pair(1002, 4), {1004, 2}, {9999, 1}}) {
        all->FashionList.add(make<fashion::FashionInfo>());
        all->FashionList.back()->nFashionID = id;
        all->FashionList.back()->nStar = stars;
    }
    replyToWindow(21, 8, all);
    const auto& stars = fashionLogic()->fashionInfoStarsTable;
    // 99 is the fallback for a missing item, so -1 proves that there is an entry. Items 51 and 52
    // both lead to the 4 stars of 1002. Item 53 belongs to 1003 and 1004, and one number can't
    // speak for both.
    EXPECT_EQ(stars.get(50, 99), -1);
    EXPECT_EQ(stars.get(51, 99), 4);
    EXPECT_EQ(stars.get(52, 99), 4);
    EXPECT_FALSE(stars.has(53)) << "two pieces use it";
}

TEST_F(Fashions, ListAttributesWithGainsAndRates)
{
    auto& level = row(JsonDB::fashionsystem_attri_csv_jsonDBDict, 2001000);
    // Given out of order, as the page must list 1, 3, 10. Attribute 10 is a rate in hundredths of
    // a percent: 150 reads 1.50%.
    level._attributecolumn = {{3, 30}, {1, 200}, {10, 150}};
    level._next_id = 2001001;
    // The entry x*3 names no attribute and drops out; 1*1250 reads 12.50%.
    level._sfeatures = "7;1*1250|x*3|2*99";
    // Gains come from this next row: attribute 3 goes from 30 to 45 and shows +15, attribute 1
    // stays and shows none. The rate's line carries no gain although it rises.
    row(JsonDB::fashionsystem_attri_csv_jsonDBDict, 2001001)._attributecolumn = {
        {3, 45}, {1, 200}, {10, 250}};
    visit(clothes, ownRobe);
    update(state(ownRobe, 1, 0, -1));
    Lines lines;
    for (const Ref<Node>& cell : shown<FashionSurfacePanelData>()->attribute_grid->cells()) {
        const auto line = cell->component<FashionAttrItemData>();
        lines.push_back(line->attrValue_lbl->text() + line->covRateAttr_lbl->text() +
                        (line->nextLvl_go->active() ? " +" + line->nextLvlAdd_lbl->text() : ""));
    }
    EXPECT_EQ(lines, (Lines{"200", "30 +15", "1.50%", "生命转化 12.50%", "攻击转化 0.99%"}));
}

TEST_F(Fashions, TheSumListsTheAttributesOfItsTableUnderWhateverKeys)
{
    constexpr int32_t accuracy = 5;
    JsonDB::fashionsystem_all_attrDBDict.clear();
    // The key 901 differs from the row's _id 5, and the attribute must be taken from _id.
    row(JsonDB::fashionsystem_all_attrDBDict, 901)._id = accuracy;
    silenceServer();
    const auto panel = open<FashionAllAttrPanelData>("fashionallattrpanel");
    replyToWindow(21, 7, make<fashion::S_C_ResFashionActAllAttr>());
    const auto rows = shownRows<FashionAllAttrItemData>(panel->allAttribute_grid);
    ASSERT_EQ(rows.size(), 1);
    EXPECT_EQ(rows[0]->node()->name(), Global::GetAttrSortName(accuracy));
}

}
