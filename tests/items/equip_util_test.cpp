/*
 * Checks the static helpers that sort positions, look up gems and draw the frame of an item cell.
 * Bag positions are positive and worn ones negative, and the gem lookup depends on that sign as
 * well.
 */
#include "engine/widgets/widget.h"
#include "items/equip_util.h"
#include "protocol/records/item.h"
#include "tests/kit/screen.h"
#include "world/map/display_map.h"

namespace {

struct Equipment : Screen {};

TEST_F(Equipment, OfGrowthSystemsLiesInBagsAndSlotsOfTheirOwn)
{
    // A block includes its last position: 10120 belongs and 10121 does not. Positions 11000 and
    // 17000 lie between blocks.
    for (const int32_t position : {10000, 10120, 12000, 16120, 22000, 22120})
        EXPECT_TRUE(EquipUtil::IsInFourSysEquipBag(position)) << position;
    for (const int32_t position : {9999, 10121, 11000, 17000, 22121})
        EXPECT_FALSE(EquipUtil::IsInFourSysEquipBag(position)) << position;
    for (const int32_t position : {-3602, -3712, -3906, -4812})
        EXPECT_TRUE(EquipUtil::IsDressInFourSystemEquipPos(position)) << position;
    for (const int32_t position : {-3600, -3603, -3614, -4002})
        EXPECT_FALSE(EquipUtil::IsDressInFourSystemEquipPos(position)) << position;
}

TEST_F(Equipment, HasTheGemsOfItsWearersJobAndPosition)
{
    // Gems are keyed by job times 100 plus the worn slot: 101 * 100 + 4 = 10104 for slot -4. Where
    // nothing fits, the lookup returns some other record and not null.
    const auto own = make<InterMsg::EquipGemInfo>(), other = make<InterMsg::EquipGemInfo>();
    hero().mJob = 101;
    hero().mEquipGemInfoDic.set(10104, own);
    client->mMap = make<InterMsg::InterMap>();
    const auto player = client->miniGhostOrCreate(77);
    player->mGhostJob = 102;
    player->mEquipGemInfoDic.set(10204, other);

    EXPECT_EQ(EquipUtil::GetEquipGemInfo(-4), own);
    EXPECT_EQ(EquipUtil::GetEquipGemInfo(-4, 77), other);
    for (const auto& [position, target] : {std::pair(4, -1), {-6, -1}, {-4, -2}, {-4, 78}}) {
        const auto gems = EquipUtil::GetEquipGemInfo(position, target);
        EXPECT_TRUE(gems && gems != own && gems != other) << position << " of " << target;
    }
}

TEST_F(Equipment, GlowsFromTheFourthQualityUnlessThatIsSwitchedOff)
{
    const auto frame = add<Sprite>();
    // The same frame is used throughout, so the 0 children at quality 3 show that the glow of
    // quality 5 was taken off again.
    const auto look = [&](int32_t quality) {
        EquipUtil::AddItemEffect(frame, quality);
        return frame->spriteName() + " " + std::to_string(frame->node()->childCount());
    };
    EXPECT_EQ(look(4), "head_kuang01 1");
    EXPECT_EQ(look(5), "head_kuang05 1");
    EXPECT_EQ(look(3), "head_kuang03 0");
    DisplayMap::mOrangeEffectFlag = false;
    EXPECT_EQ(look(4), "head_kuang04 0");
}

}
