/*
 * Checks what the client derives about items from their type ids, their positions, the tables and
 * the counts it keeps. The first three tests call the rules without any game state. The others use
 * OwnItems, where define fills the shared tables and hold puts items among the main character's; a
 * type must be defined before it is held if the item is to carry its row.
 */
#include "config/json_db.h"
#include "items/item_util.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/bag_slotDB.h"
#include "tables/itemdefDB.h"
#include "tests/kit/client_test.h"

using namespace InterMsg;

namespace {

// Most rows pair an id at the edge of a range with its neighbour outside, where an off-by-one
// would show. 599999 is a gap within the god equipment.
TEST(ItemKinds, EndWhereTheNextOneBegins)
{
    struct Case {
        bool (*isKind)(int32_t);
        int32_t inside, outside;
    };
    constexpr Case cases[] = {
        {InterItemDef::IsEquip, 20000, 19999},
        {InterItemDef::IsEquip, 5009999, 5010000},
        {InterItemDef::IsGodEquip, 599998, 599999},
        {InterItemDef::IsGodEquip, 600000, 700000},
        {InterItemDef::IsHorseEquip, 309999, 310000},
        {InterItemDef::IsHunHuanEquip, 309998, 309999},
        {InterItemDef::IsFourSystemEquip, 365999, 366000},
        {InterItemDef::IsResourcesItem, 19018, 19017},
        {InterItemDef::IsResourcesItem, 19007, 19006},
        {InterItemDef::IsPosOnLoad, -2, -1},
    };
    for (const Case& kind : cases) {
        EXPECT_TRUE(kind.isKind(kind.inside)) << kind.inside;
        EXPECT_FALSE(kind.isKind(kind.outside)) << kind.outside;
    }
}

TEST(ItemPositions, FollowFromTheType)
{
    EXPECT_EQ(InterItemDef::GetEquipPosition(20001), -4);
    EXPECT_EQ(InterItemDef::GetEquipPosition(99999), -18);
    // The hundreds tell the system, with 58 for the first, and the rest tells the part. Each
    // system has 20 places from 18001 on, so 5905 is part 5 of the second: 18001 + 20 + 4 = 18025.
    EXPECT_EQ(InterItemDef::GetGodPowerEquipPos(5801), 18001);
    EXPECT_EQ(InterItemDef::GetGodPowerEquipPos(5905), 18025);
    EXPECT_EQ(InterItemDef::GetGodPowerEquipSystem(6799), 10);
}

TEST(ItemAttributes, HaveExactNames)
{
    const auto plus = make<InterItemPlusDef>();
    plus->mMAC = 5;
    EXPECT_EQ(plus->GetAttr("mMAC"), 5);
    EXPECT_EQ(plus->GetAttr("mac"), 0);
    EXPECT_EQ(plus->GetAttr(""), 0);
}

struct OwnItems : ClientTest {
    // The tables outlive the fixture, so rows left in them would reach later tests.
    ~OwnItems() override
    {
        JsonDB::itemdefDBDict.clear();
        JsonDB::bag_slotDBDict.clear();
        InterClient::mItemDesp2.clear();
    }

    Ref<itemdefDB> define(int32_t typeId, int32_t subType)
    {
        const auto row = make<itemdefDB>();
        row->_item_id = typeId;
        row->_sub_type = subType;
        JsonDB::itemdefDBDict.set(typeId, row);
        InterClient::mItemDesp2.set(typeId, make<InterItemDef>(typeId, row));
        return row;
    }
    // Enters the item in mItems only. Tests that need BagItemDic or the count dictionaries fill
    // those themselves.
    Ref<InterItem> hold(int32_t position, int32_t typeId, int32_t count = 1)
    {
        const auto item = make<InterItem>();
        item->DB = JsonDB::itemdefDBDict.get(typeId);
        item->mPosition = position;
        item->mTypeID = typeId;
        item->mZipNum = count;
        item->mIsNewGet = true;
        client->mMainCharacter->mItems.set(position, item);
        return item;
    }
};

TEST_F(OwnItems, TheBagEndsBehindAllSlotsThatCanBeOpened)
{
    client->mMainCharacter->mBagBasicSize = 40;
    client->mMainCharacter->mBagSlotAdd = 5;
    for (const int32_t row : {1, 2}) {
        const auto slots = make<bag_slotDB>();
        slots->_slotcount = 10;
        JsonDB::bag_slotDBDict.set(row, slots);
    }
    // 40 + 5 slots are open, but positions count as bag up to 40 plus two table rows of 10, so 59
    // is the last.
    EXPECT_EQ(InterItemDef::GetBagSlotNum(), 45);
    EXPECT_TRUE(InterItemDef::IsPosInBag(59));
    EXPECT_FALSE(InterItemDef::IsPosInBag(60));
    EXPECT_FALSE(InterItemDef::IsPosInBag(-1));
    client->BagItemDic.set(0, hold(0, 1001));
    EXPECT_EQ(InterItemDef::GetBagRemainCount(), 44);
}

TEST_F(OwnItems, AreCountedInTheBagOrElseAsMoneyOrEverywhere)
{
    client->BagItemNumDic.set(1001, 3);
    client->CurrencyNumDic = {{1001, 9}, {19011, 500}};
    // The bag's 3 wins over the 9 under currency, which serves for types that the bag lacks.
    EXPECT_EQ(InterItemDef::GetItemNumInBag(1001), 3);
    EXPECT_EQ(InterItemDef::GetItemNumInBag(19011), 500);
    EXPECT_EQ(InterItemDef::GetItemNumInBag(1002), 0);

    define(1001, 0);
    hold(2, 1001, 3);
    hold(1005, 1001, 5);
    hold(3, 1002, 7);  // not in the table
    EXPECT_EQ(InterItemDef::GetItemNum(1001), 8);
    EXPECT_EQ(InterItemDef::GetItemNum(1002), 0);
}

TEST_F(OwnItems, AreFoundInTheBagOnly)
{
    client->mMainCharacter->mBagBasicSize = 100;
    hold(1000, 1001);
    EXPECT_FALSE(ItemUtil::GetItemInBag(1001));
    const auto item = hold(99, 1001);
    EXPECT_EQ(ItemUtil::GetItemInBag(1001), item);
}

TEST_F(OwnItems, AreNewUntilTheirPlaceWasLookedAt)
{
    const auto inBag = hold(99, 1001), behind = hold(100, 1001), inDepot = hold(1000, 1001);
    ItemUtil::ClearAllNewTipBag();
    EXPECT_FALSE(inBag->mIsNewGet);
    EXPECT_TRUE(behind->mIsNewGet);
    ItemUtil::ClearAllNewTipStorage();
    EXPECT_FALSE(inDepot->mIsNewGet);
}

TEST_F(OwnItems, WearSpiritEquipmentByItsSubType)
{
    define(130005, 3205);
    define(20001, 3205);
    // The sub type isn't enough: 20001 has the same one, but its id doesn't belong to spirit
    // equipment.
    EXPECT_EQ(InterItemDef::GetSpiritEquipPosition(130005), 6005);
    EXPECT_EQ(InterItemDef::GetSpiritEquipPosition(20001), 0);
    EXPECT_EQ(InterItemDef::GetSpiritEquipPosition(130006), 0);  // not in the table
}

}
