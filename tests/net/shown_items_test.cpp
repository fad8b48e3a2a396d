/*
 * Checks what the client keeps about items shown by others: those worn by another player, those
 * offered in a trade and those on the market. Each item is announced first, and later replies add
 * details such as refinement or purity. These details name the item's type, and the tests send a
 * wrong one to see that the record stays as it was.
 */
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "tests/kit/client_test.h"

using InterMsg::InterItem;
using testing::ElementsAre;

namespace {

constexpr uint32_t player = 0x80000007;
constexpr int32_t wornSword = 20001, wornShield = 20002;

struct ShownItems : ClientTest {
    // A typeId of 0 takes the item at this position away.
    void show(int32_t position, int32_t typeId)
    {
        receive(Id::cNotifyInfoItemChange, player, position, typeId, 1, 2, 3, 4, 5, 0, 1, 900L);
    }
    Ref<InterItem> worn(int32_t position)
    {
        return client->miniGhost(player)->mInfoItems.get(position);
    }
};

TEST_F(ShownItems, OfAPlayerComeAndGo)
{
    show(-4, wornSword);
    EXPECT_EQ(worn(-4)->mTypeID, wornSword);
    EXPECT_EQ(worn(-4)->mComat_effectiveness, 900);
    show(-4, 0);
    EXPECT_FALSE(worn(-4));
    // Nothing was ever worn at -6, so taking it away must do no harm and leave no empty record
    // behind.
    show(-6, 0);
    EXPECT_FALSE(worn(-6));
}

TEST_F(ShownItems, TakeOnlyDetailsOfTheirType)
{
    show(-4, wornSword);
    // The wrong type comes first, while the details are still 0, so a value written by mistake
    // would show before the right type sets it.
    for (const int32_t type : {wornShield, wornSword}) {
        receive(Id::cNotifyInfoItemStrongChange, player, type, -4, 9, 0, 1L, 2, 3, 4, 5, 6, 7, 8);
        receive(Id::cNotifyInfoItemTalismanChange, player, type, -4, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10,
                11, 12);
        receive(Id::S_C_Info_Item_Spirit_Equip_Purify_Change_Ntfy, player, type, -4, 3);
        const bool isOfType = type == wornSword;
        EXPECT_EQ(worn(-4)->mUpgradeCount, isOfType ? 9 : 0);
        EXPECT_EQ(worn(-4)->mWashPrayflags6, isOfType ? 12 : 0);
        EXPECT_EQ(worn(-4)->mPurifyLevel, isOfType ? 3 : 0);
    }
    // Of the replies so far only the purity sent with the right type raises an event. Showing the
    // item, its strength and its talisman are all silent.
    EXPECT_THAT(raised,
                ElementsAre(Raised{Id::S_C_Info_Item_Spirit_Equip_Purify_Change_Ntfy, player}));

    receive(Id::S_C_Info_Item_Refine_Change_Ntfy, player, wornSword, -4, 2, 7, 9);
    // The second reply brings one id, 8, and replaces 7 and 9 instead of adding to them.
    receive(Id::S_C_Info_Item_Refine_Change_Ntfy, player, wornSword, -4, 1, 8);
    EXPECT_THAT(client->mOtherPlayerEquipRefineDataTb.get(player).get(-4).view(), ElementsAre(8));
}

TEST_F(ShownItems, OfATradeEndWithIt)
{
    const auto offered = make<InterItem>();
    offered->mTypeID = wornSword;
    client->mMainCharacter->mDesTradeItems.set(2, offered);
    // The side is sent as the purity level as well, so the level tells which reply was taken. 101
    // matches the offered item; 100 and 102 neither change it nor raise an event.
    for (const int32_t side : {100, 102, 101})
        receive(Id::S_C_Trade_Item_Spirit_Equip_Purify_Change_Ntfy, side, wornSword, 2, side);
    EXPECT_EQ(offered->mPurifyLevel, 101);
    EXPECT_EQ(raised.size(), 1u);

    receive(Id::cNotifyTradeInfo, 1, 2, 3, "Lin", 4, 5, 6, 7);
    EXPECT_EQ(client->mMainCharacter->mDesTradeItems.size(), 1);
    EXPECT_EQ(client->mMainCharacter->mTradeDesLevel, 7);
    // A trade info of zeros ends the trade and clears the partner's items, while the one before it
    // left them alone.
    receive(Id::cNotifyTradeInfo, 0, 0, 0, "", 0, 0, 0, 0);
    EXPECT_TRUE(client->mMainCharacter->mDesTradeItems.empty());

    // Filling the hero's own side must not bring items back on the partner's side, so the two
    // lists have to stay separate after the clearing.
    client->mMainCharacter->mThisTradeItems.set(2, offered);  // the next trade has begun
    EXPECT_TRUE(client->mMainCharacter->mDesTradeItems.empty());
}

TEST_F(ShownItems, OfTheMarketAreKnownByTheirNumber)
{
    // Looks the record up at each call, because a new offer may put another record under the
    // number.
    const auto consigned = [&] { return client->mConsignEquipInfoMsgTb.get(70L); };
    const auto offer = [&] {
        receive(Id::S_C_Consign_Item_Change_Ntfy, 70L, wornSword, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10L);
    };
    offer();
    EXPECT_EQ(consigned()->addMDefence, 8);
    // This value is set by hand, as the strength reply has none for it. It must still be 55
    // afterwards, which shows that the reply adds to the record and doesn't start a new one.
    consigned()->mStrongMDef = 55;
    receive(Id::S_C_Consign_Item_Strong_Change_Ntfy, 70L, wornSword, 1, 2, 3L, 4, 5, 6, 7, 8, 9);
    receive(Id::S_C_Consign_Item_WashPray_Change_Ntfy, 70L, wornSword, 1, 2, 3, 4, 5, 6, 7, 8, 9,
            10, 11, 12);
    receive(Id::S_C_Consign_Item_Refine_Change_Ntfy, 70L, wornSword, 2, 7, 9);
    EXPECT_EQ(consigned()->mStrongMDef, 55);
    EXPECT_EQ(consigned()->mStrongPower, 5);
    EXPECT_EQ(consigned()->mStrongAntiCritRate, 9);
    EXPECT_EQ(consigned()->mWashPrayAdd2, 3);
    EXPECT_THAT(consigned()->mRefineIds.view(), ElementsAre(7, 9));

    // The number 70 is right but the type isn't, so there is no event. The replies before it
    // raised none either.
    receive(Id::S_C_Consign_Item_Spirit_Equip_Purify_Change_Ntfy, 70L, wornShield, 5);
    EXPECT_TRUE(raised.empty());
    receive(Id::S_C_Consign_Item_Spirit_Equip_Purify_Change_Ntfy, 70L, wornSword, 5);
    EXPECT_EQ(raised.size(), 1u);

    offer();  // another offer gets the old number
    // The purity of 5 belonged to the earlier item and must not pass to the new one.
    EXPECT_EQ(consigned()->mPurifyLevel, 0);
    // Nothing was offered under 71. Details alone don't create a record.
    receive(Id::S_C_Consign_Item_WashPray_Change_Ntfy, 71L, wornSword, 1, 2, 3, 4, 5, 6, 7, 8, 9,
            10, 11, 12);
    EXPECT_FALSE(client->mConsignEquipInfoMsgTb.has(71));
}

}
