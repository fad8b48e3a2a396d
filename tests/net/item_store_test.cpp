/*
 * Sends the client item messages and checks where each item ends up. An item of the hero is kept
 * by position in one map, and the same record also stands in the dictionary of its place, while
 * the bag has counts by type as well. A message carries separate parts, such as base data,
 * strengthening, refining or extra parameters, and a test sets just the parts it is about. Most
 * tests first put an item somewhere and then send a change for that position.
 */
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "messages/item.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "tests/kit/client_test.h"

using InterMsg::InterItem;
using testing::ElementsAre;

namespace {

// The bag type says whose item it is. The same position can occur under several of them without
// meaning the same item.
constexpr int32_t own = 1, guildDepot = 2, consigned = 3, foreign = 4;
// The type decides the kind: at the same position the potion goes to the items and the sword to
// the equipment.
constexpr int32_t potion = 1234, sword = 20001, shield = 20002;

struct ItemStore : ClientTest {
    ItemStore()
    {
        receive(Id::cNotifySlotAdd, 0, 0, 50, 100);  // 50 places in the depot, 100 in the bag
        // The tests count events, so the one from the setup must not be among them.
        raised.clear();
    }

    // A change without any part. The caller adds the parts that the client is to see.
    Ref<item::SingleItemData> change(int32_t position, int32_t typeId, int32_t bagType = own)
    {
        const auto change = make<item::SingleItemData>();
        change->bagType = bagType;
        change->typeId = typeId;
        change->pos = position;
        return change;
    }
    // Packs the change as the server would: id, length of the payload, then the payload itself,
    // and has the client parse it at once.
    void receiveItem(const Ref<item::SingleItemData>& change)
    {
        const auto message = make<item::s_c_item_list_res>();
        message->itemList.add(change);
        const Bytes payload = Global::ProtoSerialize(message)->bytes;
        ByteArray reply;
        reply.write(int16_t(Id::cResCommonItem), int32_t(payload.size()));
        reply.writeBytes(payload);
        client->ParseMsg(reply);
    }
    // Sets the type and the number at a position. Type 0 with number 0 empties it.
    void put(int32_t position, int32_t typeId, int32_t count, int32_t bagType = own)
    {
        const auto item = change(position, typeId, bagType);
        item->baseData = make<item::BaseData>();
        item->baseData->zipNum = count;
        receiveItem(item);
    }
    // Looks into the map that spans all the hero's places; items of the guild's depot are not in
    // it.
    Ref<InterItem> at(int32_t position) { return client->mMainCharacter->mItems.get(position); }
};

TEST_F(ItemStore, CountsWhatLiesInTheBag)
{
    put(3, potion, 3);
    put(4, potion, 2);
    EXPECT_EQ(client->BagItemNumDic.get(potion), 5);

    const Ref<InterItem> record = at(3);
    // The potion's count falls from 5 to 2, because the three at this position are replaced by
    // another type.
    put(3, potion + 1, 7);
    EXPECT_EQ(at(3), record);  // the record stays the same, because panels hold it
    EXPECT_EQ(client->BagItemNumDic.get(potion), 2);
    EXPECT_EQ(client->BagItemNumDic.get(potion + 1), 7);

    put(4, 0, 0);
    // The last potion is gone, so its entry has to go too and not stay behind with a zero.
    EXPECT_FALSE(client->BagItemNumDic.has(potion));
    EXPECT_FALSE(client->BagItemDic.has(4));
    EXPECT_EQ(lastFields().at("typeID"), Value(0));

    raised.clear();
    put(4, 0, 0);  // the place was empty already
    ASSERT_EQ(raised.size(), 1u);
    EXPECT_EQ(raised[0].id, Id::cNotifyItemChange);
    EXPECT_EQ(lastFields().at("bagType"), Value(own));
}

TEST_F(ItemStore, CountsRightWhenAllIsSentAgain)
{
    const auto load = [&] {
        // Loading the character has to reset the counts. Otherwise the second round would add to
        // the first and give 10.
        receive(Id::cNotifyCharacterLoad, 7L, "Ann", 1u, 0, 0, 0, 0, 0, 0, 0L, 0, 0L, 0L, 0L, 0L, 0,
                0, 0, 0, 0, 0, 0, 0, 0u, 0);
        put(3, potion, 3);
        put(4, potion, 2);
    };
    load();
    load();
    EXPECT_EQ(client->BagItemNumDic.get(potion), 5);
}

TEST_F(ItemStore, KnowsThePlaceOfEachPosition)
{
    // The cases include edges: 99 is the last of 100 places in the bag, and 1000 to 1049 are the
    // 50 of the depot. Negative positions are worn equipment.
    const struct {
        int32_t position, typeId;
        ItemsByPosition InterClient::* place;
    } cases[] = {
        {0, potion, &InterClient::BagItemDic},
        {99, sword, &InterClient::EquipInBag},
        {1000, potion, &InterClient::DepotItemDic},
        {1049, potion, &InterClient::DepotItemDic},
        {2199, potion, &InterClient::TreasureHuntWarehouseItemDic},
        {3000, potion, &InterClient::DragonWarehouseItemDic},
        {8200, potion, &InterClient::PetItemDic},
        {10120, sword, &InterClient::FourSysEquipInBag},
        {11000, potion, &InterClient::LingFuBagItemDic},
        {21999, potion, &InterClient::BaGuaItemDic},
        {23000, potion, &InterClient::DragonGodDressBagItemDic},
        {24200, potion, &InterClient::DragonGodBagItemDic},
        {-4, sword, &InterClient::EquipInRole},
    };
    for (const auto& [position, typeId, place] : cases) {
        put(position, typeId, 1);
        // The place and the common map have to hold the very same record, not two equal ones.
        EXPECT_EQ(((*client).*place).get(position), at(position)) << position;
        // A pack with one record that empties the position. It also cleans up for the next case,
        // which may use the same place.
        receive(Id::cNotifyItemChangePack, 0, 1, typeId, position);
        EXPECT_TRUE(((*client).*place).empty()) << position;
        EXPECT_FALSE(at(position)) << position;
        EXPECT_EQ(lastFields().at("show_flags"), Value(-1));
        EXPECT_EQ(lastFields().get("bagType"), Value(own));
    }
    put(100, potion, 1);  // the bag ends before this position
    EXPECT_TRUE(client->BagItemDic.empty());
    // With 101 places the last position is 100, so the same item is now accepted.
    receive(Id::cNotifySlotAdd, 0, 0, 50, 101);
    put(100, potion, 1);
    EXPECT_TRUE(client->BagItemDic.has(100));
}

TEST_F(ItemStore, AnotherTypeAtAPositionLeavesTheOldKind)
{
    put(3, sword, 1);
    // The position stays and the kind changes, so the item moves to another dictionary and the old
    // one has to let go of it.
    put(3, potion, 1);
    EXPECT_TRUE(client->EquipInBag.empty());
    put(-4, sword, 1);
    put(-4, potion, 1);
    EXPECT_TRUE(client->EquipInRole.empty());
}

TEST_F(ItemStore, PutsOnEquipmentWithASoundAtOnce)
{
    // Static, because a handler made from a plain function pointer can't capture a local list.
    static std::vector<Text> sounds;
    const EventHandler hear = +[](const Text& sound) { sounds.push_back(sound); };
    MsgDispatch::AddListener(LocalMsgType::PLAY_SOUND, hear);
    // The first three positions are worn ones and make a sound. Position 5 lies in the bag and
    // makes none.
    for (const int32_t position : {-4, 6003, 18001, 5})
        put(position, sword, 1);
    MsgDispatch::RemoveListener(LocalMsgType::PLAY_SOUND, hear);
    // Empties the static list as well, so that a repeated run starts from nothing.
    EXPECT_EQ(std::exchange(sounds, {}).size(), 3u);
}

TEST_F(ItemStore, KeepsTheGuildsDepotApart)
{
    // The position is also a valid one in the hero's bag, so a mix-up would show in the counts or
    // in at(3).
    put(3, potion, 5, guildDepot);
    EXPECT_EQ(client->UnionDepotItemDic.get(3)->mZipNum, 5);
    EXPECT_TRUE(client->BagItemNumDic.empty());
    EXPECT_FALSE(at(3));
    raised.clear();
    put(3, potion, 5, consigned);
    // A consigned item is no concern of this store and doesn't even raise an event.
    EXPECT_TRUE(raised.empty());
}

TEST_F(ItemStore, StrengtheningReachesOnlyItsItem)
{
    put(3, sword, 1);
    raised.clear();
    // A shield, while a sword lies at this position. The types differ, so the change must be
    // ignored.
    const auto stronger = change(3, shield);
    stronger->strongData = make<item::StrongData>();
    stronger->strongData->upgradeCount = 9;
    stronger->strongData->strongAntiCritRate = 4;
    receiveItem(stronger);
    EXPECT_EQ(at(3)->mUpgradeCount, 0);
    EXPECT_TRUE(raised.empty());

    stronger->typeId = sword;
    receiveItem(stronger);
    EXPECT_EQ(at(3)->mUpgradeCount, 9);
    EXPECT_EQ(at(3)->mStrongAntiCritRate, 4);
    // One event, and its parameter is the record itself.
    EXPECT_THAT(raised, ElementsAre(Raised{Id::cNotifyItemStrongChange, at(3)}));
}

TEST_F(ItemStore, RefineIdsBelongToThePosition)
{
    const auto refined = change(-4, sword);
    refined->refineData = make<item::RefineData>();
    refined->refineData->refineIdList = {7, 9};
    receiveItem(refined);
    EXPECT_THAT(client->mEquipRefineDataDic.get(-4).view(), ElementsAre(7, 9));
    // An empty list removes the entry instead of storing a list without ids.
    refined->refineData->refineIdList = {};
    receiveItem(refined);
    EXPECT_FALSE(client->mEquipRefineDataDic.has(-4));

    refined->refineData->refineIdList = {7};
    receiveItem(refined);
    receive(Id::cNotifyItemChangePack, 0, 1, sword, -4);
    EXPECT_FALSE(client->mEquipRefineDataDic.has(-4)) << "the piece is gone";
}

TEST_F(ItemStore, RefineIdsOfTheGuildsDepotLeaveTheHerosAlone)
{
    // Each bag's number serves as its refine id, so the expectations below tell whose list was
    // written where.
    for (const int32_t bag : {own, guildDepot}) {
        put(3, sword, 1, bag);
        const auto refined = change(3, sword, bag);
        refined->refineData = make<item::RefineData>();
        refined->refineData->refineIdList = {bag};
        receiveItem(refined);
    }
    EXPECT_THAT(client->mEquipRefineDataDic.get(3).view(), ElementsAre(own));
    EXPECT_THAT(at(3)->mRefineIds.view(), ElementsAre(own));
    EXPECT_THAT(client->UnionDepotItemDic.get(3)->mRefineIds.view(), ElementsAre(guildDepot));
}

// Builds one group of parameters. The meaning of a key depends on its group: 101 is the spirit
// level in group 2 and the pet's lock in group 3.
Ref<item::ParamInfo> parameters(int32_t group,
                                std::initializer_list<std::pair<int32_t, Text>> pairs)
{
    const auto info = make<item::ParamInfo>();
    info->key = group;
    for (const auto& [key, value] : pairs) {
        const auto pair = make<item::ParamKeyValue>();
        pair->subKey = key;
        pair->value = value;
        info->kvList.add(pair);
    }
    return info;
}

TEST_F(ItemStore, ExtraParametersReplaceAllEarlierOnes)
{
    put(3, sword, 1);
    const auto extra = change(3, sword);
    extra->extData = make<item::ExtraData>();
    extra->extData->paramInfoList = {parameters(2, {{101, "6"}}),
                                     parameters(3, {{101, "1"}, {104, "50"}}),
                                     parameters(5, {{100, "x"}}), parameters(7, {{201, "4"}})};
    receiveItem(extra);
    EXPECT_EQ(at(3)->mSpiritLevel, 6);
    EXPECT_TRUE(at(3)->mPetLockFlag);
    EXPECT_EQ(at(3)->mPetExp, 50);
    // The "x" is no number and reads as 0.
    EXPECT_EQ(at(3)->mSuitFlag, 0);
    EXPECT_EQ(at(3)->mExcellentStar, 4);

    // Group 3 comes twice and the second one counts, so the "2" under key 102 is lost. Group 2 is
    // missing, which sets the spirit level back to 0.
    extra->extData->paramInfoList = {parameters(3, {{102, "2"}}), parameters(3, {{103, "8"}})};
    receiveItem(extra);
    EXPECT_EQ(at(3)->mSpiritLevel, 0);
    EXPECT_FALSE(at(3)->mPetLockFlag);
    EXPECT_EQ(at(3)->mPetUpgradeCount, 0);  // the second group has no such value
    EXPECT_EQ(at(3)->mPetMainAttributeKey, 8);

    // Both groups come first with a value and then empty. The suit flag falls from 3 to 0, but the
    // star keeps its 4.
    extra->extData->paramInfoList = {parameters(5, {{100, "3"}}), parameters(7, {{201, "4"}}),
                                     parameters(5, {}), parameters(7, {})};
    receiveItem(extra);
    EXPECT_EQ(at(3)->mSuitFlag, 0);  // only this value is reset by an empty group
    EXPECT_EQ(at(3)->mExcellentStar, 4);
}

TEST_F(ItemStore, OfSeveralListsOfAttributesTheLastHolds)
{
    // The attributes go to an item that is already known at this ghost, so one is placed there
    // first.
    client->miniGhostOrCreate(0x80000005)->mInfoItems.set(-4, make<InterItem>());
    const auto attributes = [](int32_t attribute, int64_t value) {
        const auto pair = make<item::AttrKeyValue>();
        pair->subKey = attribute;
        pair->value = value;
        const auto info = make<item::AttrInfo>();
        info->key = 7;
        info->kvList = {pair};
        return info;
    };
    const auto extra = change(-4, sword, foreign);
    extra->extAttr = make<item::ExtraAttr>();
    // Names the ghost whose item is meant, since the position alone would point to the hero's own.
    extra->extAttr->srcId = 0x80000005;
    // Both lists have the group key 7, so the second replaces the first. Its value needs more than
    // 32 bits.
    extra->extAttr->attrInfoList = {attributes(1, 100), attributes(2, 5'000'000'000)};
    receiveItem(extra);
    const Ref<InterItem> item = client->miniGhost(0x80000005)->mInfoItems.get(-4);
    EXPECT_THAT(item->mExcellentAttriKeyList.view(), ElementsAre(2));
    EXPECT_THAT(item->mExcellentAttriValList.view(), ElementsAre(5'000'000'000));
}

TEST_F(ItemStore, GemsAndPowerOfEquipment)
{
    put(-4, sword, 1);
    // Two records of position and power. Nothing is worn at -6, and that record must do no harm.
    receive(Id::S_C_Equip_CE_Change, 2, -4, 5'000'000'000, -6, 1L);
    EXPECT_EQ(at(-4)->serverEquipCE, 5'000'000'000);

    // The gem message names its player by id, so the hero needs one to be recognised.
    client->mMainCharacter->mID = 0x80000001;
    const auto gems = [&](uint32_t id) {
        raised.clear();
        receive(Id::cNotifyGemStonePosChange, id, 104, 77L, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10);
    };
    gems(0x80000001);
    // The last field sent is 10, so this also shows that all fields before it were read in their
    // places.
    EXPECT_EQ(client->mMainCharacter->mEquipGemInfoDic.get(104)->mHoldNeedVip5, 10);
    EXPECT_EQ(raised.size(), 1u);
    gems(6);  // a player whom the client doesn't know
    EXPECT_TRUE(raised.empty());
}

}
