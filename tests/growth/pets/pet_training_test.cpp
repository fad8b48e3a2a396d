/*
 * Trains a pet's worn piece by feeding it other pieces, first in PieceTraining's bare arithmetic
 * and then on the page, against the sandbox server. The page tests write pieces straight into the
 * role's sandbox belongings and let frames run before they look. Then they tap food cells and the
 * train button, and check either the labels or the positions named in the request. Gains are
 * played by writing the worn piece anew with more upgrades, since the page learns of them from the
 * belongings.
 */
#include "growth/pets/equipment/pet_bag_item_data.h"
#include "growth/pets/equipment/pet_train_panel_data.h"
#include "growth/pets/equipment/piece_training.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "tables/pet_equip_evolutionDB.h"
#include "tables/pet_equip_main_attrDB.h"
#include "tests/growth/pets/pet_pages.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The fox wears claws, which are trained. Tests lay other pieces into the pets' bag as food.
struct PetTraining : PetPages {
    // The first three are item types, while worn is a position: the one that the request must name
    // in nPos.
    static constexpr int32_t claws = 150001, collar = 151001, goldClaws = 150003, worn = 9001;
    static constexpr int32_t bag = sandbox::Belongings::petBag;

    PetTraining() : PetPages(Beginner) {}
    void SetUp() override
    {
        PetPages::SetUp();
        keep({{Fox, {20}}});
        put(worn, claws);
        give(19011, 100000);
    }
    // Lays a piece at a position, with so many attributes added by training. Type 0 empties it.
    void put(int32_t position, int32_t type, int32_t upgrades = 0, bool isLocked = false,
             int32_t added = 0)
    {
        // Type 0 leaves this null, and putting null at a position is what empties it.
        const auto piece = type == 0 ? nullptr : sandbox::Belongings::makeItem(type);
        if (piece) {
            sandbox::ItemDetail::petUpgrades.set(*piece, upgrades);
            // The lock is a parameter of the last list, so that list must exist by now. "1" is
            // locked, "0" is free.
            const auto& entries = piece->extData->paramInfoList.back()->kvList;
            entries.add(make<item::ParamKeyValue>());
            entries.back()->subKey = 101;
            entries.back()->value = isLocked ? "1" : "0";
            // Added attributes live under key 3. The entry is made even for none, and then its
            // list stays empty.
            piece->extAttr->attrInfoList.add(make<item::AttrInfo>());
            piece->extAttr->attrInfoList.back()->key = 3;
            for (int32_t i = 0; i < added; ++i) {
                const auto attribute = make<item::AttrKeyValue>();
                // Three added ones get the kinds 1, 1 and 2.
                attribute->subKey = 1 + i / 2;  // two attributes of each kind
                attribute->value = 20;
                piece->extAttr->attrInfoList.back()->kvList.add(attribute);
            }
        }
        part<sandbox::BelongingsServer>().put(session(), position, piece);
        frames();
    }
    void openTraining()
    {
        openPet(Fox);
        tap("swallow_btn");
        frames(20);
    }
    static Ref<PetBagItemData> food(int32_t position)
    {
        // A cell may hold no piece, so that is asked before its position is compared.
        for (const auto& cell : shown("food_grid")->allBelow<PetBagItemData>())
            if (cell->BagItem() && cell->BagItem()->mPosition == position)
                return cell;
        return nullptr;
    }
    // The position must be listed in the grid, as food() returns null for one that isn't.
    void mark(int32_t position)
    {
        tap(food(position)->iconBG_btn);
        pass(0.5);
    }
    Ref<Slave::C_S_SlaveEquipEvolution> request()
    {
        return sent<Slave::C_S_SlaveEquipEvolution>("slave", 104);
    }
};

}

TEST_F(PetTraining, FoodIsWorthAPartOfWhatWasFedToIt)
{
    EXPECT_EQ(PieceTraining({claws, 0, 0}).asFood(), 80);
    // Food is worth eight tenths of what went into it: 100 for the piece itself, 200 and 300 for
    // its two upgrades and 50 since then, so 650 * 8 / 10 = 520.
    EXPECT_EQ(PieceTraining({claws, 2, 50}).asFood(), (100 + 200 + 300 + 50) * 8 / 10);
    EXPECT_EQ(PieceTraining({1, 2, 50}).asFood(), 0);

    PieceTraining piece{claws, 0, 150};
    // 150 + 49 = 199, one short of the first upgrade. The next meal brings that one, pays 300 and
    // 400 for two more upgrades and leaves 30. What feed() returns is the number of attributes
    // gained, not of upgrades.
    EXPECT_EQ(piece.feed(49), 0);
    EXPECT_EQ(piece.upgrades, 0);
    EXPECT_EQ(piece.feed(1 + 300 + 400 + 30), 1) << "the third upgrade adds an attribute";
    EXPECT_EQ(std::pair(piece.upgrades, piece.experience), std::pair(3, int64_t(30)));
    piece.feed(1'000'000);
    EXPECT_TRUE(piece.isTop());
    EXPECT_EQ(piece.share(), 1);
}

TEST_F(PetTraining, SwallowsWhatWasMarkedAndNothingElse)
{
    for (const int32_t position : {bag, bag + 1, bag + 2})
        put(position, collar);
    put(bag + 3, collar, 0, true);
    openTraining();
    mark(bag);
    mark(bag + 2);
    mark(bag + 3);
    // Two free collars at 80 each make 160 of the 200 that the first upgrade takes.
    EXPECT_EQ(read("swallow/points_lbl"), "160/200") << "a locked one is no food";
    // These claws would be worth 80 as well, so a mark kept by position alone would still show
    // 160.
    put(bag + 2, claws);
    frames();
    EXPECT_EQ(read("swallow/points_lbl"), "80/200") << "another piece lies there now";
    tap("swallow/train_btn");
    tap("swallow/train_btn");
    const auto wish = request();
    EXPECT_EQ(wish->nPos, worn);
    // The second tap must not add a request, and the collar at bag + 1 was never marked.
    EXPECT_THAT(wish->eatPosKList.view(), ElementsAre(bag));
    EXPECT_EQ(read("swallow/points_lbl"), "0/200") << "what is sent is marked no more";
}

TEST_F(PetTraining, PromisesAnAttributeOnlyWhereThereIsRoomForOne)
{
    // At the claws' prices each is worth (100 + 200 + 300) * 8 / 10 = 480. One pays for the first
    // upgrade only; two make 960, enough for the 900 that three upgrades cost.
    for (const int32_t position : {bag, bag + 1})
        put(position, collar, 2);
    openTraining();
    mark(bag);
    EXPECT_FALSE(shown("newAttribute_go")) << "it comes with the third upgrade";
    mark(bag + 1);
    EXPECT_TRUE(shown("newAttribute_go"));
    // The marks survive the change of the worn piece, so the third upgrade is still promised, but
    // three added attributes leave no room for a fourth.
    put(worn, claws, 0, false, 3);
    EXPECT_EQ(read("swallow/nextGrade_lbl"), "→ 3");
    EXPECT_FALSE(shown("newAttribute_go"));
}

TEST_F(PetTraining, AnAttributeThatWasJustAddedHasGainedNothing)
{
    put(worn, claws, 0, false, 1);
    openTraining();
    tap("swallow/train_btn");
    put(worn, claws, 3, false, 3);
    Lines values;
    // Value and gain are joined, so a bare "20" proves that the gain label is empty.
    for (const auto& line : shownRows<PetPieceAttributeRow>(shown<PetTrainPanelData>()->attr_grid))
        values.push_back(read(line->value_lbl->node()) + read(line->add_lbl->node()));
    // Without three rows the iterators below would reach before the beginning.
    ASSERT_GE(values.size(), 3);
    EXPECT_EQ(Lines(values.end() - 3, values.end()), Lines(3, "20"));
}

TEST_F(PetTraining, ATapOnTheChosenPieceKeepsWhatIsMarked)
{
    put(bag, collar);
    openTraining();
    mark(bag);
    tap("petequippanel/petequipitem/iconBG_btn");
    pass(0.5);
    EXPECT_EQ(read("swallow/points_lbl"), "80/200");
}

TEST_F(PetTraining, TheTickMarksAllOfNoHigherQuality)
{
    put(bag, collar);
    put(bag + 1, goldClaws);
    put(bag + 2, claws, 0, true);
    openTraining();
    mark(bag + 1);
    // The tick decides anew: the gold claws marked by hand drop out for their quality, and the
    // plain claws stay out because they are locked.
    tap("swallow/low_btn");
    tap("swallow/train_btn");
    EXPECT_THAT(request()->eatPosKList.view(), ElementsAre(bag));
    EXPECT_FALSE(shown("low_go"));
}

TEST_F(PetTraining, TheBarRunsOnlyForGainsOfTheTrainedPiece)
{
    put(9002, collar);
    openTraining();
    tap("swallow/train_btn");
    request();
    // Another worn piece rises while the page waits, which must not pass for the answer.
    put(9002, collar, 4);
    pass(0.1);
    EXPECT_EQ(read("swallow/grade_lbl"), "强化等级 0");
    put(worn, claws, 2);
    // The grade follows the running bar, so it lags behind the belongings for a while.
    EXPECT_EQ(read("swallow/grade_lbl"), "强化等级 0");
    EXPECT_TRUE(until([] { return read("swallow/grade_lbl") == "强化等级 2"; }, 3));
    pass(1);
    tap("swallow/train_btn");
    EXPECT_EQ(request()->nPos, worn) << "the page is free again";
}

TEST_F(PetTraining, WithoutAWornPieceItSaysSo)
{
    put(worn, 0);
    openTraining();
    EXPECT_TRUE(shown("swallow/none_go"));
    tap("swallow/train_btn");
    EXPECT_THAT(sent(), IsEmpty());
}

TEST_F(PetTraining, LargeValuesStayWithTheirAttributes)
{
    // Each row gets the same values, so it doesn't matter which one the claws use. The first is
    // beyond 32 bits, and failing to read it must not move the 12 up into its row.
    for (const auto& [key, row, _] : JsonDB::pet_equip_main_attrDBDict)
        row->_attr_value = "9000000000;12";
    openTraining();
    Lines values;
    for (const auto& line : shownRows<PetPieceAttributeRow>(shown<PetTrainPanelData>()->attr_grid))
        values.push_back(read(line->value_lbl->node()));
    EXPECT_THAT(values, ElementsAre(testing::_, "12"));
}
