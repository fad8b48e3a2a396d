/*
 * Plays the fusion of pet pieces as a player would: three equal claws lie in the first places of
 * the pet bag, the page is opened for one of them, and taps place the material and ask for the
 * merge. The tests read the request that leaves the client and the lists of the open page. Pieces
 * also come and go on the sandbox server meanwhile, and the page has to follow.
 */
#include "engine/widgets/label.h"
#include "equipment/fusion/selection_rows.h"
#include "growth/pets/equipment/pet_equip_up_phase_panel_data.h"
#include "messages/EquipFusion.h"
#include "sandbox/growth/pets/pet_equipment_server.h"
#include "tables/FusionSystemDB.h"
#include "tables/itemdefDB.h"
#include "tests/growth/pets/pet_pages.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;

namespace {

struct PetFusion : PetPages {
    static constexpr int32_t claws = 150001, goldClaws = 150003, shiningCollar = 151005;
    static constexpr int32_t bag = sandbox::Belongings::petBag;

    PetFusion() : PetPages(Beginner) {}
    void SetUp() override
    {
        PetPages::SetUp();
        reachLevel(90);
        for (int32_t position = bag; position < bag + 3; ++position)
            put(position, claws);
    }
    void put(int32_t position, int32_t type, int32_t upgrades = 0, bool isLocked = false)
    {
        // Type 0 stands for no piece, so the same call also empties a place; upgrades and lock are
        // then ignored.
        const auto piece = type == 0 ? nullptr : sandbox::Belongings::makeItem(type);
        if (piece) {
            sandbox::PetPiece details(*piece);
            details.upgrades = upgrades;
            details.isLocked = isLocked;
            details.enter(*piece);
        }
        part<sandbox::BelongingsServer>().put(session(), position, piece);
        frames();
    }
    void openFusion(int32_t position = bag)
    {
        SystemOpenUtil::OpenPanel(1301, Global::mInterClient->PetItemDic.get(position));
        pass(1);
        requests();
    }
    static Ref<PetEquipUpPhasePanelData> page() { return shown<PetEquipUpPhasePanelData>(); }
};

}

TEST_F(PetFusion, ThreePiecesBecomeABetterOne)
{
    openFusion();
    EXPECT_EQ(page()->currentEquipConfig->_mergeID, goldClaws);
    tap("oneKeyAdd_btn");
    put(bag + 5, shiningCollar);
    pass(0.5);
    for (int i = 0; i < 2; ++i)
        tap("equipMerge_btn");
    const auto request = sent<EquipFusion::C_S_ReqEquipFusion>("EquipFusion", 100);
    EXPECT_EQ(request->iFormulaId, goldClaws);
    EXPECT_EQ(request->iPos.size(), 3) << "what was placed stays when something else comes";
}

TEST_F(PetFusion, TakesNothingThatWasSpentOn)
{
    // Of the three claws one is upgraded and one is locked, which leaves 1 to count. That is too
    // few for the merge, so the tap must send nothing.
    put(bag + 1, claws, 1);
    put(bag + 2, claws, 0, true);
    openFusion();
    EXPECT_TRUE(read("ownerMatNum_lbl").ends_with("1"));
    tap("oneKeyAdd_btn");
    tap("equipMerge_btn");
    EXPECT_TRUE(requests("EquipFusion", 100).empty());
    put(bag, 0);
    pass(0.5);
    EXPECT_TRUE(page()->want2MixPosList.empty()) << "it is gone";
}

TEST_F(PetFusion, OpensAtWhatThePieceCanBecomeInTheOrderOfGrades)
{
    // The pairs are chosen so that wrong orders show: quality first would begin with (10, 2), and
    // phases compared as text would put 10 before 2.
    for (const auto& [type, phase, quality] :
         {std::tuple(goldClaws, 10, 2), {claws, 2, 5}, {shiningCollar, 2, 3}}) {
        JsonDB::itemdefDBDict.at(type)->_phase = phase;
        JsonDB::itemdefDBDict.at(type)->_quality = quality;
    }
    JsonDB::FusionSystemDBDict.clear();
    for (const int32_t type : {goldClaws, claws, shiningCollar}) {
        FusionSystemDB& formula = row(JsonDB::FusionSystemDBDict, type);
        formula._type = 300;
        formula._mergeID = type;
        // Only goldClaws begins with 2 here. The page must open at it although it comes last in
        // the sorted list.
        formula._condition = {float(type == goldClaws ? 2 : 1), 5, 0};
    }
    openFusion();
    std::vector<std::pair<int32_t, int32_t>> grades;
    for (const auto& row : shownRows<MaterialPhaseItemData>(page()->item_grid))
        grades.emplace_back(row->phase, row->quality);
    EXPECT_THAT(grades, ElementsAre(std::pair(2, 3), std::pair(2, 5), std::pair(10, 2)));
    EXPECT_EQ(page()->currentEquipConfig->_mergeID, goldClaws);
}
