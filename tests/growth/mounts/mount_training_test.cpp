/*
 * Plays through the pages on which a mount is trained: bloodlines, washing of rates, and skills
 * learned from books. The server is silent, so each test opens a page, tells the replies by their
 * talk number and checks the rows shown and the requests sent. Many tests turn on the time between
 * a request and its answer, when a further tap, a late reply or a button that has changed must not
 * cost the player anything. Fixture helpers build the nodes of the replies and read the rows back
 * as text.
 */
#include "engine/render/renderer.h"
#include "engine/widgets/label.h"
#include "growth/mounts/training/mount_bloodlines_data.h"
#include "growth/mounts/training/mount_skill_panel_data.h"
#include "growth/mounts/training/mount_wash_panel_data.h"
#include "growth/mounts/training/skill_book_panel_data.h"
#include "sandbox/tour/finger.h"
#include "tests/growth/impatient_finger.h"
#include "tests/growth/mounts/mount_pages.h"
#include "tests/kit/double_tap.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;

namespace {

struct MountTraining : MountPages {
    static constexpr int32_t shard = 8221, gem = 8222, potion = 8231, rushBook = 8241;
    static constexpr int32_t ironBook = 8243;

    MountTraining() : MountPages(Beginner) {}
    static Ref<Mount::BloodlineNode> bloodline(int32_t type, int32_t quality, int32_t experience)
    {
        const auto node = make<Mount::BloodlineNode>();
        node->nAttrType = type;
        node->nQuality = quality;
        node->nExp = experience;
        return node;
    }
    // The page opens first and gets its list by talk 15 afterwards. A main of 0 means that no
    // bloodline is the main one.
    void openBloodlines(std::initializer_list<Ref<Mount::BloodlineNode>> nodes, int32_t main = 0)
    {
        openPage(Bloodlines);
        const auto panel = make<Mount::S_C_BloodlinePanel>();
        panel->nMainId = main;
        panel->list = nodes;
        tell(15, panel);
    }
    // Gives each row as its type, quality and experience, with " <" after the row that is
    // selected.
    static Lines bloodlines()
    {
        Lines lines;
        for (const auto& row :
             shownRows<mountBloodItemData>(shown<MountBloodlinesData>()->bloodItem_tf))
            lines.push_back(read(row->bloodType_lbl->node()) + " " +
                            read(row->quality_lbl->node()) + " " + read(row->bloodLv_lbl->node()) +
                            (row->select_go->active() ? " <" : ""));
        return lines;
    }

    // Takes pairs of type and rate. Rates count hundredths of a percent: 1250 is shown as 12.50%,
    // and the limit of 3000 as 30.00%.
    static List<Ref<Mount::WashingMarrowNode>> rates(const std::vector<std::pair<int, int>>& rates)
    {
        const List<Ref<Mount::WashingMarrowNode>> list;
        for (const auto& [type, rate] : rates) {
            list.add(make<Mount::WashingMarrowNode>());
            list.back()->nAttrType = type;
            list.back()->nMax = 3000;
            list.back()->nExp = rate;
        }
        return list;
    }
    static Lines bars()
    {
        Lines lines;
        for (const auto& bar :
             shownRows<mountBarItemData>(shown<MountWashPanelData>()->barParent_tf))
            lines.push_back(read(bar->barNum_lbl->node()));
        return lines;
    }
};

}

TEST_F(MountTraining, BloodlinesAreListedWithWhatTheyNeed)
{
    // Told in the order 3, 9, 1 but shown as 1, 3, 9. The first row shown is selected, and as it
    // is complete, full_go appears until another row is chosen.
    openBloodlines({bloodline(3, 1, 200), bloodline(9, 1, 5), bloodline(1, 5, 0)});
    // An unknown bloodline shows only its quality.
    EXPECT_THAT(bloodlines(),
                ElementsAre("青龙血脉 传说 已圆满 <", "玄武血脉 普通 200/200", " 普通 "));
    EXPECT_NE(shown("full_go"), nullptr);
    shownRows<mountBloodItemData>(shown<MountBloodlinesData>()->bloodItem_tf)[1]->SelectClick();
    frames();
    EXPECT_EQ(shown("full_go"), nullptr);
    // Both taps come before any answer. The request must name type 3, the row selected above.
    tap("break_btn");
    tap("break_btn");
    EXPECT_EQ(sent<Mount::C_S_BloodlineBreak>("mount", 306)->nAttrType, 3);
    const auto result = make<Mount::S_C_BloodlineBreakResult>();
    // The broken bloodline comes back with quality 2 and no experience, so its row goes from
    // 200/200 to 0/300. It stays selected, and feeding is offered again in place of breaking.
    result->info = bloodline(3, 2, 0);
    tell(17, result);
    EXPECT_EQ(bloodlines()[1], "玄武血脉 精良 0/300 <");
    EXPECT_NE(shown("upBtn_go"), nullptr);
}

TEST_F(MountTraining, TheListOfBloodlinesSaysWhichIsTheMainOne)
{
    // The main one is type 3, though type 1 stands first in the list, so the label can't simply
    // take the first row.
    openBloodlines({bloodline(1, 2, 0), bloodline(3, 1, 0)}, 3);
    EXPECT_EQ(read("mountbloodlinespanel/name_lbl"), "主血脉：普通·玄武血脉");
}

TEST_F(MountTraining, FeedingByItselfEndsWithTheFoodOrARefusal)
{
    give(shard, 2);
    openBloodlines({bloodline(1, 0, 0)});
    const auto fed = make<Mount::S_C_SmeltResult>();
    fed->info = bloodline(1, 0, 10);
    fed->nSucc = 1;
    tap("autoUp_btn");
    tell(16, fed);
    // The tap sends the first request. After the successful answer the page waits a moment and
    // sends the second by itself, which makes two.
    pass(0.4);
    EXPECT_EQ(requests("mount", 305).size(), 2);
    EXPECT_EQ(read("autobtn_lbl"), "停止");
    tell(16, make<Mount::S_C_SmeltResult>());  // a refusal: nothing was fed
    EXPECT_EQ(read("autobtn_lbl"), "自动培养");
    // The refusal carries no bloodline, so the row must keep the 10/100 of the last success.
    // Nothing more may be sent afterwards either, however long the page stays open.
    EXPECT_THAT(bloodlines(), ElementsAre("青龙血脉 未激活 10/100 <"));
    pass(2);
    EXPECT_EQ(requests("mount", 305).size(), 0);
}

TEST_F(MountTraining, WashedRatesGoWithTheirAttribute)
{
    openPage(Washing);
    const auto panel = make<Mount::S_C_WashingMarrowPanel>();
    // The two lists come in opposite orders, so old and new rates must be matched by type. Type 1
    // goes from 1250 to 1300, which is +0.50%, and type 2 from 700 to 650, which is -0.50%.
    // Matching by place would compare 700 with 1300.
    panel->list = rates({{2, 700}, {1, 1250}});
    panel->lastWashResult = rates({{1, 1300}, {2, 650}});
    tell(19, panel);
    EXPECT_THAT(bars(), ElementsAre("12.50% → 13.00%(+0.50%)", "7.00% → 6.50%(-0.50%)"));
    // While a result waits to be kept or dropped, no further wash is offered.
    EXPECT_EQ(shown("mountwashpanel/up_btn"), nullptr);

    const auto dropped = make<Mount::S_C_CancelWashingMarrowResult>();
    tap("cancel_btn");
    tell(23, dropped);  // the server refuses
    EXPECT_NE(shown("save_btn"), nullptr);
    // Only a reply with nSucc set drops the new rates. The bars then show the old rates against
    // their limit again.
    dropped->nSucc = 1;
    tell(23, dropped);
    EXPECT_THAT(bars(), ElementsAre("12.50% / 30.00%", "7.00% / 30.00%"));

    // This reply tells no fight power.
    const auto saved = make<Mount::S_C_SaveWashingMarrowResult>();
    saved->list = rates({{1, 1300}, {2, 650}});
    tell(21, saved);
    EXPECT_EQ(shown("addPower_go"), nullptr);
    // The saved rates must also reach the mount itself, not only the bars of the page.
    EXPECT_EQ(mount()->conversionRateList[0]->nValue, 1300);
}

TEST_F(MountTraining, OnlyWhoSeesHisRatesWashesThemAndOnlyWhoSeesTheNewOnesDecides)
{
    openPage(Washing);
    // The page doesn't know yet whether the rates of the last wash still wait for his decision.
    tap("mountwashpanel/up_btn");
    EXPECT_THAT(sent(), ElementsAre());
    const auto panel = make<Mount::S_C_WashingMarrowPanel>();
    panel->list = rates({{1, 1250}});
    tell(19, panel);
    // Takes hold of the button while it is still offered. The tap on it after the reply stands for
    // a player who was just about to wash once more, and must send nothing, as the new rates wait
    // for his decision.
    const ImpatientFinger washing(shown("mountwashpanel/up_btn"));
    tap("mountwashpanel/up_btn");
    EXPECT_EQ(requests("mount", 309).size(), 1);
    const auto washed = make<Mount::S_C_WashingMarrow>();
    washed->list = rates({{1, 2900}});
    tell(20, washed);
    washing.tapOn();
    EXPECT_THAT(sent(), ElementsAre());

    const ImpatientFinger keeping(shown("save_btn"));
    tap("save_btn");
    EXPECT_THAT(sent(), ElementsAre("mount 310 "));
    keeping.tapOn();
    EXPECT_THAT(sent(), ElementsAre());
}

TEST_F(MountTraining, AMountWithoutRatesIsWashedForItsFirstOnes)
{
    openPage(Washing);
    // An empty answer is still an answer: it says that no old result is waiting, so washing is
    // allowed, unlike before any reply.
    tell(19, make<Mount::S_C_WashingMarrowPanel>());
    tap("mountwashpanel/up_btn");
    EXPECT_EQ(requests("mount", 309).size(), 1);
}

TEST_F(MountTraining, AFullBloodlineIsNotBrokenByWhoStillFeedsIt)
{
    give(shard, 9);
    openBloodlines({bloodline(1, 0, 90)});
    const ImpatientFinger feeding(shown("mountbloodlinespanel/up_btn"));
    const auto fed = make<Mount::S_C_SmeltResult>();
    // The reply fills the bloodline from 90 to 100, and the button for breaking appears. A finger
    // still aimed at feeding must not set off the break.
    fed->info = bloodline(1, 0, 100);
    fed->nSucc = 1;
    tell(16, fed);
    EXPECT_NE(shown("break_btn"), nullptr);
    feeding.tapOn();
    EXPECT_THAT(sent(), ElementsAre());
}

TEST_F(MountTraining, FourRatesCanBeLocked)
{
    openPage(Washing);
    const auto panel = make<Mount::S_C_WashingMarrowPanel>();
    panel->list = rates({{1, 10}, {2, 20}, {3, 30}, {4, 40}, {5, 50}});
    tell(19, panel);
    const auto lock = [](int32_t index) {
        shownRows<mountBarItemData>(shown<MountWashPanelData>()->barParent_tf)[index]->LockClick();
        frames();
    };
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    // The first four locks are accepted, and the fifth gives the one notice.
    for (int32_t i = 0; i < 5; ++i)
        lock(i);
    EXPECT_EQ(notices.size(), 1);
    EXPECT_EQ(read("price_lbl"), "100");
    // Unlocks type 2, which makes room for type 5, refused before. The request must therefore hold
    // 1, 3, 4 and 5.
    lock(1);
    lock(4);
    tap("mountwashpanel/up_btn");
    const auto wash = sent<Mount::C_S_WashingMarrow>("mount", 309);
    EXPECT_THAT(std::vector(wash->nLockId.view().begin(), wash->nLockId.view().end()),
                ElementsAre(1, 3, 4, 5));
    EXPECT_EQ(wash->nItemId, potion);
}

TEST_F(MountTraining, NoRateIsLockedBehindTheDialogForAName)
{
    openPage(Washing);
    const auto panel = make<Mount::S_C_WashingMarrowPanel>();
    panel->list = rates({{1, 10}, {2, 20}});
    tell(19, panel);
    // Reachable before the dialog opens, so that the later check proves that the dialog covers the
    // button.
    EXPECT_TRUE(sandbox::Finger::reachable("lock_btn"));
    tap("rename_btn");
    EXPECT_FALSE(sandbox::Finger::reachable("lock_btn"));
    EXPECT_TRUE(sandbox::Finger::reachable("change_btn"));
}

TEST_F(MountTraining, ASkillComesFromABookOrAfterAQuestion)
{
    give(rushBook, 2);
    give(ironBook, 1);  // this book is for mounts of level 5
    openPage(Skills);
    tap("book_btn");
    tap("skillbookpanel/bg_btn");
    frames();
    EXPECT_EQ(read("mountskillpanel/price_lbl"), "1000");
    tap("learm_btn");
    EXPECT_EQ(sent<Mount::C_S_LearnSkill>("mount", 303)->nSkillBookId, rushBook);
    const auto result = make<Mount::S_C_LearnSkillResutl>();
    // The answer uses up the choice of the book even without success, so the price changes from
    // 1000 with a book to 5000 without one.
    tell(14, result);
    EXPECT_EQ(read("mountskillpanel/price_lbl"), "5000");

    // Without a book the page asks first. Nothing is sent until he confirms, and then the request
    // carries 0 as its book.
    tap("learm_btn");
    frames();
    EXPECT_THAT(sent(), ElementsAre());
    tap("commtip/确定");
    EXPECT_EQ(sent<Mount::C_S_LearnSkill>("mount", 303)->nSkillBookId, 0);
}

TEST_F(MountTraining, TheSlotLightsUpThatHasLearned)
{
    openPage(Skills);
    const auto page = shown<MountSkillPanelData>();
    for (int32_t slot = 1; slot <= 5; ++slot) {
        const Text effect = "zuoqi_jinenglingwu_effect" + std::to_string(slot);
        const auto result = make<Mount::S_C_LearnSkillResutl>();
        result->nResult = 1;
        result->nPos = slot;
        tell(14, result);
        ASSERT_TRUE(until([&] { return bool(shown(effect)); }, 0.5)) << slot;
        // Measures where the effect is really drawn, in the slot's own space. It must lie within
        // one unit of the slot's origin, so an effect played at a neighbour's slot fails.
        const Vec3 light = shown(effect)->below<engine::Renderer>()->node()->position();
        const Vec3 aside = page->skillItem_tf[slot - 1]->toLocal(light);
        EXPECT_NEAR(aside.x, 0, 1) << slot;
        EXPECT_NEAR(aside.y, 0, 1) << slot;
    }
}

TEST_F(MountTraining, ASecondTapAfterABookBuysNoOtherSkill)
{
    give(rushBook, 1);
    openPage(Skills);
    tap("book_btn");
    tap("skillbookpanel/bg_btn");
    frames();
    // With the question switched off, learning without a book is sent at once. No dialog could
    // then catch the second tap, so it must be ignored because the first is unanswered.
    MountBasePanelLogic::IsShowSkillTip = false;
    doubleTap("learm_btn");
    EXPECT_EQ(sent<Mount::C_S_LearnSkill>("mount", 303)->nSkillBookId, rushBook);
    const auto learned = make<Mount::S_C_LearnSkillResutl>();
    learned->nResult = learned->nPos = 1;
    tell(14, learned);
    tap("learm_btn");
    EXPECT_EQ(sent<Mount::C_S_LearnSkill>("mount", 303)->nSkillBookId, 0);
    // The flag is static and outlives the test, so it is set back for those that follow.
    MountBasePanelLogic::IsShowSkillTip = true;
}

TEST_F(MountTraining, ALateAnswerLeavesTheBookThatWasChosenMeanwhile)
{
    // The second book needs level 5, and this test chooses between both.
    mount()->nLevel = 5;
    give(rushBook, 2);
    give(ironBook, 1);
    openPage(Skills);
    tap("book_btn");
    tap("skillbookpanel/bg_btn");
    frames();
    tap("learm_btn");
    EXPECT_EQ(sent<Mount::C_S_LearnSkill>("mount", 303)->nSkillBookId, rushBook);
    shown<MountSkillPanelData>()->OpenBooks();
    ASSERT_TRUE(until([] { return bool(shown("skillbookpanel")); }, 2));
    shownRows<BookItemData>(shown<SkillBookPanelData>()->item_grid)[1]->BgClick();
    frames();
    // This answers the request for the first book, while the second is already chosen. If it
    // cleared the choice, the next tap would learn without a book.
    tell(14, make<Mount::S_C_LearnSkillResutl>());
    tap("learm_btn");
    EXPECT_EQ(sent<Mount::C_S_LearnSkill>("mount", 303)->nSkillBookId, ironBook);
}

TEST_F(MountTraining, FullSlotsOnlyCareForRareBooks)
{
    for (int32_t slot = 1; slot <= 5; ++slot) {
        mount()->skillList.add(make<Mount::skillNode>());
        mount()->skillList.back()->nPos = slot;
        mount()->skillList.back()->nSkillId = slot;
    }
    // High enough for the second book, so that the level is no reason for a missing red point.
    mount()->nLevel = 5;
    give(rushBook, 1);
    openPage(Skills);
    EXPECT_FALSE(shown<MountSkillPanelData>()->redPoint_go->active());
    // The point must light up on the open page, as soon as the rarer book arrives.
    give(ironBook, 1);
    EXPECT_TRUE(shown<MountSkillPanelData>()->redPoint_go->active());
}
