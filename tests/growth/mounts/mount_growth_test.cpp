/*
 * Exercises the mount's feeding and advancing pages, its renaming and equipment, and the page that
 * shows another player's mount. A test usually sets the mount's record or the tables first, opens
 * a page, and then alternates taps with server messages passed to tell. Checks read the labels or
 * the requests sent; several of them take the earlier requests away, so a later check sees just
 * what came after. Repeated taps matter here, since a page must wait for an answer before it asks
 * again.
 */
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "growth/mounts/mount_advance_panel_data.h"
#include "growth/mounts/mount_base_panel_data.h"
#include "growth/mounts/mount_sheet.h"
#include "growth/mounts/mount_worn_slot.h"
#include "growth/mounts/pub_mount_show_data.h"
#include "growth/mounts/viewing_mount_base_panel_data.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "tables/MountAdvancedCfgDB.h"
#include "tests/growth/mounts/mount_pages.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;

namespace {

struct MountGrowth : MountPages {
    static constexpr int32_t herb = 8201, grass = 8211, grain = 8212;

    MountGrowth() : MountPages(Beginner) {}
    // Joins the four labels of a row with blanks: name, value, growth and rate.
    static Lines attributeRows()
    {
        Lines rows;
        for (const auto& row : shownRows<MountAttributeRow>(shown<MountSheet>()->attribute_grid))
            rows.push_back(read(row->type_lbl->node()) + " " + read(row->attriNum_lbl->node()) +
                           " " + read(row->up_lbl->node()) + " " + read(row->rateNum_lbl->node()));
        return rows;
    }
    // Builds the answer to one attempt to advance; experience is what the bar holds afterwards.
    static Ref<Mount::S_C_CultivateResult> attempt(int32_t grade, int32_t experience, bool rises)
    {
        const auto result = make<Mount::S_C_CultivateResult>();
        result->nUpGradeSucc = rises;
        result->nGrade = grade;
        result->nExp = experience;
        return result;
    }
};

}

TEST_F(MountGrowth, AttributesShowWhatIsConverted)
{
    // The rows come out sorted by type, 1 before 2, whatever the order here. Type 59 goes to the
    // speed label instead of the grid. Rates are hundredths of a percent: 1250 reads 12.50% and 7
    // reads 0.07%, with the extra 300 appended as +3.00%. Type 2 has no growth value and shows 0.
    mount()->attrList = values({{2, 80}, {1, 500}, {59, 1250}});
    mount()->growthValList = values({{1, 40}});
    mount()->conversionRateList = values({{1, 1250}, {2, 7}});
    mount()->extraConversionRateList = values({{2, 300}});
    openPage(Feeding);
    EXPECT_THAT(attributeRows(), ElementsAre("生命 500 40 12.50%", "攻击 80 0 0.07% +3.00%"));
    EXPECT_EQ(read("speed_lbl"), "12.50%");
}

TEST_F(MountGrowth, TheSumOfTheRatesLightsStars)
{
    // Together 6500, which is 65.00% in the unit of the rows.
    mount()->conversionRateList = values({{1, 2900}, {2, 2900}, {3, 700}});
    openPage(Feeding);
    const auto lit = std::ranges::count(shown<MountSheet>()->rateStar_tf.view(), "img_hsexx",
                                        [](const Ref<Sprite>& star) { return star->spriteName(); });
    EXPECT_EQ(lit, 3);
}

TEST_F(MountGrowth, AGradeMayHaveSevenStars)
{
    // Has to be changed before the page is opened and lays out its stars.
    row(JsonDB::MountAdvancedCfgDBDict, 2)._starNum = 7;
    mount()->nGrade = 2;
    openPage(Feeding);
    Lines stars;
    for (const Ref<Node>& star : sandbox::Finger::allShown("growUpStar_tf"))
        stars.push_back(star->component<Sprite>()->spriteName());
    EXPECT_EQ(stars, Lines(7, "img_hsexx"));
}

TEST_F(MountGrowth, ATapFeedsAllOfAKindOnce)
{
    // Four grass alone must not light the red point; the three grain added later tip the balance.
    give(grass, 4);
    openPage(Feeding);
    EXPECT_FALSE(shown<MountBasePanelData>()->redPoint_go->activeInTree());
    give(grain, 3);
    EXPECT_TRUE(shown<MountBasePanelData>()->redPoint_go->activeInTree());

    tap("mountbasepanel/up_btn");
    // Tapped twice, the food sends one request that carries the whole stack of 4.
    for (int i = 0; i < 2; ++i)
        tap("mountusetip/mountfood");
    frames();
    const auto food = sent<Mount::C_S_UpLevel>("mount", 300);
    EXPECT_EQ(food->nItemId, grass);
    EXPECT_EQ(food->nCount, 4);
    // The feeding is still unanswered, so this button must stay quiet. The result told next
    // releases it, and the same tap then sends 313.
    tap("mountusetip/use_btn");
    EXPECT_THAT(sent(), ElementsAre());
    tell(11, make<Mount::S_C_UpLevelResult>());
    tap("mountusetip/use_btn");
    EXPECT_THAT(sent(), ElementsAre("mount 313 "));
}

TEST_F(MountGrowth, TheTopLevelHasNoBar)
{
    mount()->nLevel = 30;
    openPage(Feeding);
    EXPECT_EQ(read("sheet/lv_lbl"), "30  (已满级)");
    EXPECT_EQ(shown("jindutiao_go"), nullptr);
    EXPECT_EQ(shown("mountbasepanel/up_btn"), nullptr);
}

TEST_F(MountGrowth, WhatItGainsRisesInWords)
{
    const auto fed = make<Mount::S_C_UpLevelResult>();
    fed->nAddExp = 600;
    tell(11, fed);
    EXPECT_TRUE(until([] { return bool(shown("坐骑经验+600")); }, 0.5));
}

TEST_F(MountGrowth, AFullGrownMountEatsNothing)
{
    give(grass, 4);
    // One level below the top, so the answer below reaches 30 and must close the feeding window.
    mount()->nLevel = 29;
    openPage(Feeding);
    tap("mountbasepanel/up_btn");
    const auto grown = make<Mount::S_C_UpLevelResult>();
    grown->nLevel = 30;
    tell(11, grown);
    EXPECT_EQ(shown("mountusetip"), nullptr);
}

TEST_F(MountGrowth, WithoutMaterialTheAutomaticAdvanceAsksOnce)
{
    give(herb, 1);
    openPage(Advancing);
    tap("auto_btn");
    pass(1);
    // With one herb and buying not yet ticked, a single request goes out and the button returns to
    // its resting label.
    EXPECT_EQ(requests("mount", 302).size(), 1);
    EXPECT_EQ(read("auto_lbl"), "自动进阶");
    tap("gou_btn");
    hero().mDiamond = 10;  // enough to buy the second herb
    tap("auto_btn");
    // A failed attempt leaves the automatic advance running, as the label "停止" shows. The
    // successful one after it ends the run, and the bar starts again from 0.
    tell(13, attempt(1, 10, false));
    pass(0.2);
    EXPECT_EQ(read("auto_lbl"), "停止");
    tell(13, attempt(2, 0, true));
    EXPECT_EQ(read("auto_lbl"), "自动进阶");
    EXPECT_EQ(read("stage/lv_lbl"), "2阶");
    EXPECT_EQ(read("barNum_lbl"), "0/120");
}

TEST_F(MountGrowth, NobodySellsWhatCostsNothing)
{
    // Without shop rows the herb has no price. Even 1000 diamonds must not buy it, so one request
    // is all that five seconds bring.
    empty(JsonDB::shop_itemDBDict);
    openPage(Advancing);
    tap("gou_btn");
    hero().mDiamond = 1000;
    tap("auto_btn");
    pass(5);
    EXPECT_EQ(requests("mount", 302).size(), 1);
}

TEST_F(MountGrowth, TheTopGradeIsFull)
{
    mount()->nGrade = 4;
    openPage(Advancing);
    const auto info = make<Mount::S_C_UpGradePanel>();
    // Both lists are the same object, so the value 70 has no increase to show beside it.
    info->beforeUpGradeAttrList = info->afterUpGradeAttrList = values({{1, 70}});
    tell(12, info);
    EXPECT_EQ(shown("upGo_go"), nullptr);
    EXPECT_EQ(read("mountadvancepanel/num_lbl"), "70");
    EXPECT_EQ(read("mountadvancepanel/add_lbl"), "");
}

TEST_F(MountGrowth, OtherGradesAreShownUpToTheNext)
{
    mount()->nGrade = 2;
    openPage(Feeding);
    // Listening starts before the taps. From grade 2 the first step to 3 is silent, and the
    // second, beyond the next grade, brings a notice.
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    tap("right_btn");
    EXPECT_EQ(notices.size(), 0);
    tap("right_btn");
    EXPECT_EQ(notices.size(), 1);
}

TEST_F(MountGrowth, ANameIsShortAndNew)
{
    openPage(Feeding);
    tap("rename_btn");
    // Seven characters are typed and the field keeps six.
    type("inputName_btn", "一二三四五六七");
    EXPECT_EQ(shown<PubMountShowData>()->inputName_btn->value(), "一二三四五六");
    tap("change_btn");
    frames();
    tap("commtip/确定");
    EXPECT_EQ(sent<Mount::C_S_MountRename>("mount", 311)->sName, "一二三四五六");
    const auto result = make<Mount::S_C_MountRenameResult>();
    result->sName = "一二三四五六";
    tell(22, result);
    EXPECT_EQ(read("stage/name_lbl"), "一二三四五六");
    // The field now holds the name the mount already has, so confirming closes the box without a
    // request.
    tap("rename_btn");
    tap("change_btn");
    EXPECT_EQ(shown("changeName_go"), nullptr);
    EXPECT_THAT(sent(), ElementsAre());
}

TEST_F(MountGrowth, AStrongerPieceOfTheBagIsOffered)
{
    constexpr int32_t bag = 10000, firstPlace = -3602, weak = 300101, strong = 300102;
    const auto lay = [&](int32_t position, int32_t type) {
        part<sandbox::BelongingsServer>().put(session(), position,
                                              sandbox::Belongings::makeItem(type));
        frames();
    };
    openPage(Feeding);
    // Fetches the slot anew for each check instead of holding on to a row from before a redraw.
    const auto first = [] {
        return shownRows<MountWornSlot>(shown<PubMountShowData>()->equip_tf)[0];
    };
    EXPECT_FALSE(first()->add_go->active());
    lay(bag, weak);
    EXPECT_TRUE(first()->add_go->active());
    // The same weak piece is now both worn and in the bag: the slot is no longer empty, and an
    // equal piece does not count as better.
    lay(firstPlace, weak);
    EXPECT_FALSE(first()->add_go->active());
    EXPECT_FALSE(first()->better_go->active());
    lay(bag + 5, strong);
    EXPECT_FALSE(first()->better_go->active()) << "the mount's grade forbids it";
    hero().mPlayerSystemLevelDic.set(200, row(JsonDB::itemdefDBDict, strong)._need_param);
    // Writing to the hero's dictionary sends no news by itself; laying the piece again gives the
    // page a reason to compare anew.
    lay(bag + 5, strong);
    EXPECT_TRUE(first()->better_go->active());
    // One level above the mount blocks the piece. Growing by that level must bring the offer back
    // without another change in the bag.
    row(JsonDB::itemdefDBDict, strong)._need_level = mount()->nLevel + 1;
    lay(bag + 5, strong);
    EXPECT_FALSE(first()->better_go->active());
    const auto grown = make<Mount::S_C_UpLevelResult>();
    grown->nLevel = mount()->nLevel + 1;
    tell(11, grown);
    EXPECT_TRUE(first()->better_go->active()) << "it has just grown up to it";
    for (int i = 0; i < 2; ++i)  // a second request would put the first piece on again
        first()->WearOffered();
    frames();
    const auto worn = requests(Id::cReqBagUseItem);
    ASSERT_EQ(worn.size(), 1);
    // The request names place 10005 and the strong piece, not the weak one at 10000.
    EXPECT_EQ((worn[0].as<int32_t, int32_t, int32_t, int32_t>()),
              std::tuple(bag + 5, strong, 1, 200));
}

TEST_F(MountGrowth, AnotherPlayersPageKnowsWhomItShows)
{
    const auto other = make<Mount::S_C_MountData>();
    other->nTargetUIID = 77;
    other->nLevel = 14;
    other->nGrade = 3;
    // Names the player whose page is awaited; it is set before the data with target 77 arrives.
    logic()->TempId = 77;
    tell(10, other);
    open<ViewingMountBasePanelData>("viewingmountbasepanel");
    EXPECT_EQ(read("sheet/lv_lbl"), "14");
    EXPECT_EQ(read("stage/name_lbl"), "金角灵鹿");
    const auto third = make<Mount::S_C_MountData>();
    // Target 78 is not the one shown, so its level 2 must not replace the 14.
    third->nTargetUIID = 78;
    third->nLevel = 2;
    tell(10, third);
    EXPECT_EQ(read("sheet/lv_lbl"), "14");
}
