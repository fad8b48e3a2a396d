/*
 * Plays the page that raises a piece's quality, and its two further modes, which hand on strength
 * and prayers or change a piece's job. Choosing a piece asks the server for a preview, the answer
 * fills the piece shown as the result, and the button sends the real step. Requests are compared
 * as short texts of position, step and target, where 2147483647 stands for no target. The tests of
 * the further modes silence the server and play its previews by hand.
 */
#include "equipment/improve/improve_logic.h"
#include "messages/sjsp.h"
#include "protocol/records/item.h"
#include "tables/EquipImproveDB.h"
#include "tables/EquipTransferDB.h"
#include "tests/equipment/dressed.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::EquipTCQLogic;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Improving : Dressed {
    static constexpr int32_t improving = 1052, qualityStone = 5002;
    static constexpr int32_t orangeSword = 20304, redSword = 20405, purpleArmor = 30303;

    static Ref<EquipTCQData> page() { return shown<EquipTCQData>(); }
    static Ref<EquipTCQLogic> logic() { return page()->GetLogic<EquipTCQLogic>(); }
    static Ref<EquipSystemItemData> row(int index)
    {
        return shownRows<EquipSystemItemData>(page()->wornList->mGrid)[index];
    }
    static void choose(int index)
    {
        tap(row(index)->BG->node());
        frames();
    }
    // Returns the requests made since the last call. Tests therefore also call it just to discard
    // what a choice has asked for, so that the next check sees only its own requests.
    Lines steps() { return asked(Id::cReqSuperEquipComposite, 3); }
    // The meaning of the values depends on the window: for 16 they are the marks and the fighting
    // strength, for 14 the strength alone.
    void tellPreview(int32_t window, const List<int32_t>& values)
    {
        const auto preview = make<sjsp::Equipupgrade>();
        preview->windowparam = values;
        replyToWindow(window, 1, preview);
    }
};

TEST_F(Improving, OpensOnThePieceThatCanRiseAndRaisesItToTheTop)
{
    wear(orangeSword, 9);
    wear(purpleArmor, 4);
    put(0, qualityStone, 4);
    openFunction(improving);
    // Step 4 asks for a preview and step 3 raises the piece. The page opens on the armor at -6, as
    // the sword can't rise any further.
    EXPECT_THAT(steps(), ElementsAre("-6 4 2147483647"));
    EXPECT_EQ(read("mEquipType") + ' ' + read("pEquipType"), "紫绶仙衣 赤霄战甲");
    EXPECT_EQ(read("pEquipUpgradeLabel") + ' ' + read("equiptcq/CostNum"), "+4 4/3");
    // The result is reckoned with the old piece's four levels: 2800 + 4 * 280 = 3920.
    EXPECT_EQ(logic()->pEquip->mComat_effectiveness, 2800 + 4 * 280);
    EXPECT_EQ(logic()->pEquip->mStrongVitality, 0) << "those of the old piece would be wrong";
    EXPECT_TRUE(row(0)->MaxLv->active() && row(1)->RedPoint->active());

    // Two clicks in a row may raise the piece only once. The one step 3 is followed by a new
    // preview for the armor that came out of it.
    page()->Button_Click();
    page()->Button_Click();
    frames();
    EXPECT_THAT(steps(), ElementsAre("-6 3 2147483647", "-6 4 2147483647"));
    EXPECT_EQ(typeAt(-6), 30304);
    EXPECT_TRUE(logic()->couldClear && shown("MaxLable"));
    EXPECT_FALSE(shown("equiptcq/Button") || row(1)->RedPoint->active());
}

TEST_F(Improving, SaysWhyAPieceCanNotRise)
{
    wear(fineSword);
    wear(purpleArmor);
    wear(redSword);
    wear(helmet);
    JsonDB::EquipImproveDBDict.remove(redSword);
    // The fixture has a row of its own for the list, which hides the table helper of the same
    // name; hence the qualified call.
    KitTest::row(JsonDB::EquipImproveDBDict, helmet)._next_equip_id = 40202;
    openFunction(improving);
    const std::pair<int, Text> reasons[] = {{0, "该装备无法提升品质"},
                                            {1, Global::GetTip("E_dress_equip")}};
    for (const auto& [index, reason] : reasons) {
        // Moves the choice away first, so that choosing the tested row is a real change, then
        // discards whatever that asked for.
        choose(2);
        steps();
        choose(index);
        EXPECT_EQ(read("pEquipType"), reason);
        tap("equiptcq/Button");
        frames();
        EXPECT_THAT(steps(), IsEmpty());
    }
    // The reason shown for the previous choice must not linger on a row that has none.
    choose(5);
    EXPECT_EQ(read("pEquipType"), "");
}

TEST_F(Improving, SpendsOnlyOnThePieceThatIsShown)
{
    wear(purpleSword);
    wear(purpleArmor);
    put(0, qualityStone, 9);
    openFunction(improving);
    silenceServer();
    choose(1);
    EXPECT_EQ(read("mEquipType"), "紫绶仙衣") << "also while the answer is on its way";
    tap("equiptcq/Button");
    tap("equiptcq/Button");
    // Ten seconds end the wait for the lost answer. The tap before is swallowed and the one after
    // is sent, which makes two of three.
    pass(10);
    tap("equiptcq/Button");
    frames();
    EXPECT_THAT(steps(), Contains("-6 3 2147483647").Times(2)) << "a lost answer ends nothing";

    choose(0);
    steps();
    part<sandbox::BelongingsServer>().put(session(), -4,
                                          sandbox::Belongings::makeItem(orangeSword));
    // Leaves the loop in the frame in which the piece changes, so the click meets a page that
    // still showed the old sword. It must ask for a new preview and not spend stones on a piece
    // nobody has seen.
    while (typeAt(-4) != orangeSword)
        frames(1);
    page()->Button_Click();
    frames();
    EXPECT_THAT(steps(), ElementsAre("-4 4 2147483647")) << "no more than its preview";
    EXPECT_EQ(read("mEquipType"), "赤霄剑");
    put(-4, 0);
    EXPECT_EQ(read("mEquipType"), "");
}

// The page hands on strength and prayers, or turns a piece into one for the hero's job. Only
// scripts choose these modes, by an InitType of their own.
struct HandingOn : Improving {
    void openIn(EquipTCQLogic::Mode mode)
    {
        openFunction(improving);
        silenceServer();
        // Replaced only after the page has opened normally. From here on the real InitType would
        // put its own mode in place of the one set below.
        replace("LogicLibrary.EquipTCQLogic", "InitType");
        logic()->mUIType = mode;
        logic()->FirstOpen = true;
        logic()->SetUIPosition();
        frames();
        logic()->Requestor({{"data", page()}});
        frames();
        // Drops the requests made while opening, so each test starts from an empty list.
        steps();
    }
    static itemdefDB& definePiece(int32_t type)
    {
        itemdefDB& piece = defineItem(type);
        piece._icon_id = ironSword;
        return piece;
    }
    void pray(int32_t position, const std::vector<int32_t>& values) const
    {
        for (int32_t line = 1; const int32_t value : values) {
            PrayLine{value, line * 10000 + value % 10}.writeTo(*hero().mItems.at(position), line);
            ++line;
        }
    }
    std::vector<int32_t> previewed() const
    {
        std::vector<int32_t> values;
        for (int32_t line = 1; line <= 4; ++line)
            values.push_back(PrayLine::of(*logic()->pEquip, line).value);
        return values;
    }
};

TEST_F(HandingOn, ThePreviewKeepsWhatTheMarksSay)
{
    wear(redSword, 3);
    put(5, redSword);
    put(6, purpleSword);
    // Both targets get 8 levels against the 3 of the worn sword, so the number alone tells whose
    // strength the preview shows.
    hero().mItems.at(5)->mUpgradeCount = hero().mItems.at(6)->mUpgradeCount = 8;
    pray(-4, {11, 12, 13});
    pray(5, {21, 22, 23, 24});
    pray(6, {31, 32});
    openIn(EquipTCQLogic::Wash);
    EXPECT_EQ(read("select_grid/2/washInfo"), "防御 + 12(2阶)");
    EXPECT_EQ(read("select_grid/4/washInfo"), "");
    tap("equiptcq/Button");
    frames();
    EXPECT_THAT(steps(), IsEmpty()) << "no target";

    tap("选择目标");
    frames();
    // The ones digit of kept hands on the worn sword's strength, 3 in place of 8; the tens digit
    // hands on its prayers. The sword has only three, so the target's fourth, 24, stays. For the
    // purple sword neither side's numbers are shown: its own two lines read -1 and the rest 0.
    const struct {
        int target, kept, strength;
        std::vector<int32_t> prayers;
    } cases[] = {{0, 0, 8, {21, 22, 23, 24}},
                 {0, 1, 3, {21, 22, 23, 24}},
                 {0, 10, 8, {11, 12, 13, 24}},
                 {0, 11, 3, {11, 12, 13, 24}},
                 {1, 10, 8, {-1, -1, 0, 0}}};
    for (const auto& [target, kept, strength, prayers] : cases) {
        choose(target);
        EXPECT_THAT(steps(), ElementsAre("-4 7 " + std::to_string(5 + target)));
        tellPreview(16, {kept, 9000 + kept});
        EXPECT_EQ(logic()->pEquip->mUpgradeCount, strength) << kept;
        EXPECT_EQ(previewed(), prayers) << kept;
        EXPECT_EQ(logic()->pEquip->mComat_effectiveness, 9000 + kept);
        EXPECT_EQ(std::pair(bool(shown("Gou1")), bool(shown("Gou2"))),
                  std::pair(kept % 10 == 1, kept >= 10));
    }
    tap("strength_box");
    tap("prayers_box");
    tap("equiptcq/Button");
    frames();
    // After the last case only the prayers are marked. The first tap sets the strength mark with
    // 8, the second takes the prayers mark off with -9, and 10 carries out the handing on.
    EXPECT_THAT(steps(), ElementsAre("-4 8 6", "-4 -9 6", "-4 10 6"));
    part<sandbox::BelongingsServer>().put(
        session(), 6,
        sandbox::ForgeServer::strengthened(sandbox::Belongings::makeItem(purpleSword), 3));
    frames();
    EXPECT_EQ(read("tEquipUpgradeLabel"), "+3") << "and the server has done it";
}

TEST_F(HandingOn, TargetsAreOfTheSameSlotOrFamily)
{
    const auto listed = [] { return page()->wornList->AllEquip.keys(); };
    definePiece(305000);
    definePiece(305001);
    definePiece(315000);
    wear(redSword);
    put(1, purpleSword);
    put(2, purpleArmor);
    put(3, 305000);
    put(4, 305001);
    put(5, 315000);
    put(-60, 305001);
    // Only pieces in the bag with some strength to give are listed as sources, so positions 2 and
    // 5 stay out. A target needs none.
    for (const int32_t position : {1, 3, 4})
        hero().mItems.at(position)->mStrongPower = 1;
    openIn(EquipTCQLogic::Wash);
    page()->CheqType_Click();
    EXPECT_THAT(listed().view(), ElementsAre(3, 4));
    choose(0);
    page()->FreshtItem_Click();
    // 305001 is of the same family as the chosen 305000, whether worn or in the bag. 315000 is
    // not, and the chosen piece itself is left out.
    EXPECT_THAT(listed().view(), ElementsAre(-60, 4));
    page()->FreshmEquip_Click();
    page()->CheqType_Click();
    EXPECT_THAT(listed().view(), ElementsAre(1));
    choose(0);
    page()->FreshtItem_Click();
    EXPECT_THAT(listed().view(), ElementsAre(-4));
}

TEST_F(HandingOn, OneLineIsChosenForAWash)
{
    wear(redSword);
    pray(-4, {11, 12, 0, 14});
    openIn(EquipTCQLogic::Wash);
    for (const auto& [line, chosen] : {std::pair(1, 0), {4, 3}, {3, 3}, {5, 3}}) {
        tap("select_grid/" + std::to_string(line) + "/ground");
        frames();
        EXPECT_EQ(logic()->mKey, chosen);
        for (int32_t other = 1; other <= 4; ++other)
            EXPECT_EQ(bool(shown("select_grid/" + std::to_string(other) + "/teXiao")),
                      other == chosen + 1);
    }
}

TEST_F(HandingOn, AnothersPieceBecomesOneForTheHero)
{
    constexpr int32_t anothers = 29101, own = 29102;
    definePiece(anothers)._need_job = hero().mJob + 1;
    definePiece(own)._need_job = hero().mJob;
    // Only the result for the hero's own job is filled in. Jobs count from 100, so the pointers
    // must stand in the order of the job numbers.
    EquipTransferDB& step = KitTest::row(JsonDB::EquipTransferDBDict, anothers);
    int32_t* const results[] = {&step._warrior_id, &step._wizard_id, &step._archer_id,
                                &step._taoist_id};
    *results[hero().mJob - 100] = own;
    step._need_item = "5002;7";
    put(2, own);
    put(3, anothers);
    put(4, qualityStone, 2);
    openIn(EquipTCQLogic::Transfer);
    // Two of the seven stones are owned, yet the press below still sends step 5; the page shows
    // the shortage and leaves the refusal to the server.
    EXPECT_EQ(read("equiptcq/CostNum"), "2/7");
    tellPreview(14, {777});
    EXPECT_EQ(std::pair(logic()->pEquip->mTypeID, logic()->pEquip->mComat_effectiveness),
              std::pair(own, int64_t(777)));
    tap("equiptcq/Button");
    frames();
    EXPECT_THAT(steps(), ElementsAre("3 5 2147483647"));
    // Once the piece fits the hero's job nothing is left to change, and the page must let go of
    // the piece it had chosen.
    put(3, own);
    EXPECT_TRUE(page()->wornList->AllEquip.empty() && !logic()->mEquip);
}

}
