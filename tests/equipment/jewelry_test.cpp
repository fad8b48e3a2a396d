/*
 * Drives the jewelry and guard upgrade pages through their buttons, then checks the request a
 * press sends and what the page shows next. The order of presses matters, since an upgrade applies
 * to the piece and step chosen before it.
 */
#include "core/global.h"
#include "messages/EquipFusion.h"
#include "messages/Misc.h"
#include "tests/equipment/at_the_smith.h"

namespace {

struct Jewelry : AtTheSmith {
    static constexpr int32_t jewelry = 1342, guards = 1345, neck = -40, wrist = -42, guard = -46;
    static constexpr int32_t necklace = 200001, bangle = 210001, sand = 7101, jade = 7102;
};

TEST_F(Jewelry, TheChosenPieceTakesTheChosenStepUntilItsChainEnds)
{
    put(neck, necklace);
    put(wrist, bangle);
    put(4, necklace);
    put(5, bangle);
    give(jade, 30);
    give(sand, 2);
    visit(jewelry);
    press("更换");
    press("bagItem_grid/ground");
    // The third sand arrives with the page open and the piece chosen, so a count taken on opening
    // would be one short.
    give(sand, 1);
    press("up_btn");
    auto request = sent<EquipFusion::C_S_ReqOrnamentFusion>("EquipFusion", 200);
    // The worn necklace has the same type, so only position 4 tells that the one in the bag was
    // meant.
    EXPECT_EQ(std::pair(request->nPos, request->nType), std::pair(4, 1));

    // Step 2 is picked before the bangle, so that choice has to survive a change of piece.
    press("quality_btn");
    press("-42/bg_btn");
    press("up_btn");
    request = sent<EquipFusion::C_S_ReqOrnamentFusion>("EquipFusion", 200);
    EXPECT_EQ(std::pair(request->nPos, request->nType), std::pair(wrist, 2));
    EXPECT_EQ(read("-42/name_lbl"), "赤玉手镯");
    EXPECT_FALSE(shown("up_btn"));
}

TEST_F(Jewelry, AGuardNeedsTheLevelOfWhatItBecomes)
{
    put(guard, 230000);
    give(jade, 30);
    // The limit is set on 230001, the type the guard turns into, not on the worn 230000. At 301
    // nothing is sent, at 300 the request goes out.
    row(JsonDB::itemdefDBDict, 230001)._need_level = 301;
    visit(guards);
    EXPECT_FALSE(shown("up_btn") || shown("quality_btn"));
    EXPECT_EQ(read("limi_lbl"), "未穿戴" + Global::GetEquipPosDefaultLabelName(-44));
    press("-46/bg_btn");
    press("up_btn");
    EXPECT_TRUE(requests("misc", 120).empty());

    row(JsonDB::itemdefDBDict, 230001)._need_level = 300;
    press("up_btn");
    EXPECT_EQ(sent<Misc::C_S_GuardEquipUpGrade>("misc", 120)->nPos, guard);
    EXPECT_EQ(belongings().at(guard)->typeId, 230001);
}

}
