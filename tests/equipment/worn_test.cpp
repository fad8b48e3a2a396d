/*
 * Checks how worn pieces look and react: in the hero's own slots, in the display of another
 * player, in a single cell, in notices and in suit rows. The fixture finds a slot by its position
 * and builds a stranger with one weapon, so a test can put another player's piece into a slot of
 * the hero. Tests then tap or click, and compare the requests that went to the server and the tip
 * messages that were heard. Listening has to begin before the click, because the list collects
 * only what is sent later. Worn pieces have negative positions, and bag pieces count from 0.
 */
#include "equipment/cells/equip_item.h"
#include "equipment/suits/suit_add_attr_item_data.h"
#include "equipment/worn/other_equips_data.h"
#include "equipment/worn/role_equip_data.h"
#include "items/equip_util.h"
#include "protocol/records/item.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/social/people_server.h"
#include "tests/equipment/dressed.h"
#include "ui/dialog/tip_param.h"
#include "ui/panels/ui_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct WornSlots : Dressed {
    static constexpr int32_t bag = 1041;

    // Builds the node's name from the signed position, so -4 gives "Pos-4". The bag window must be
    // open, or there is no such node to find.
    static Ref<RoleEquipData> slot(int32_t position)
    {
        return shown("equip_grid/Pos" + std::to_string(position))->component<RoleEquipData>();
    }
    // The position is written twice, into the piece and as the key of the stranger's items, and
    // both must agree. The id 77 is what the tests later look for as "srcid".
    static Ref<InterMsg::InterGhost> strangerWith(int32_t type)
    {
        const auto stranger = make<InterMsg::InterGhost>();
        const auto piece = make<InterMsg::InterItem>();
        piece->mTypeID = type;
        piece->mPosition = -4;
        // The piece is made by hand instead of being received, so its table row has to be attached
        // here.
        piece->DB = JsonDB::Get_itemdefDB(type);
        stranger->mID = 77;
        stranger->mGhostJob = 100;
        stranger->mGhostGender = 200;
        stranger->mInfoItems.set(-4, piece);
        return stranger;
    }
    // Listens anew at each call, so element 0 is the tip of this click and not of an earlier one.
    Lines buttonsOf(int32_t position)
    {
        const ValueList tips = hear("MatItemTip_Show_Tip");
        slot(position)->On_Click();
        // The click needs this time before its tip is sent; reading the list at once would find it
        // empty.
        pass(0.3);
        Lines captions;
        for (const Ref<ButtonParam>& button :
             taken<ValueMap>(tips).at(0).get("buttons").to<List<Ref<ButtonParam>>>())
            captions.push_back(button->ButtonFont);
        return captions;
    }
};

TEST_F(WornSlots, ADoubleTapTakesOffAndOpensNoTip)
{
    wear(fineSword);
    openFunction(bag);
    const ValueList tips = hear("MatItemTip_Show_Tip");
    // Proves that the slot is filled first. Otherwise the empty look that is checked at the end
    // would say nothing.
    EXPECT_EQ(read(slot(-4)->mLevelLabel->node()), "二阶");

    doubleTap(slot(-4)->mQuaBG->node());
    // The request names the position of the piece, not its type.
    EXPECT_THAT(asked(Id::cReqUndressItem, 1), ElementsAre("-4"));
    EXPECT_TRUE(tips.empty());
    EXPECT_TRUE(slot(-4)->mQuaBG_Icon->node()->active());
    EXPECT_FALSE(slot(-4)->mIcon->mainTexture());
}

TEST_F(WornSlots, TheTipHasTheButtonsOfItsSlot)
{
    // The second number is the strengthening. At 9 the sword still offers 锻造, while the robe at 10
    // offers only 脱下.
    wear(ironSword, 9);
    wear(robe, 10);
    wear(200001);
    wear(220000);
    wear(100001);
    row(JsonDB::itemdefDBDict, 100001)._strengthen = 5;
    row(JsonDB::itemdefDBDict, 200001)._strengthen = 0;
    openFunction(bag);
    EXPECT_THAT(buttonsOf(-4), ElementsAre("锻造", "脱下"));
    EXPECT_THAT(buttonsOf(-6), ElementsAre("脱下")) << "at its top level";
    EXPECT_THAT(buttonsOf(-20), ElementsAre("脱下"));
    EXPECT_THAT(buttonsOf(-40), ElementsAre("进阶", "脱下"));
    EXPECT_THAT(buttonsOf(-44), ElementsAre("进阶", "脱下"));

    const ValueList tips = hear("MatItemTip_Show_Tip");
    // Nothing was put on at -46, so there is no piece to describe, and the tip of the add button
    // names only a type.
    slot(-46)->OnClickAddBtn();
    EXPECT_EQ(taken<ValueMap>(tips).at(0).get("typeid").to<int32_t>(), 230000);
}

TEST_F(WornSlots, TellTheTipWhosePieceItIs)
{
    openFunction(bag);
    const Ref<RoleEquipData> weapon = slot(-4);
    // Fills a slot of the hero's own window with the stranger's weapon. The tip must then carry
    // the stranger's id, or it would be taken for a piece of the hero.
    weapon->InitPos(-4, strangerWith(fineSword));
    const ValueList tips = hear("MatItemTip_Show_Tip");
    weapon->On_Click();
    pass(0.3);
    EXPECT_EQ(taken<ValueMap>(tips).at(0).get("srcid").to<int32_t>(), 77);
}

TEST_F(WornSlots, MarkABetterPieceThatTheHeroCanWear)
{
    wear(fineSword);
    openFunction(bag);
    // Each of these two rows misses by one step: one asks for the job after the hero's, the other
    // for one level more than he has.
    row(JsonDB::itemdefDBDict, 20304)._need_job = hero().mJob + 1;
    row(JsonDB::itemdefDBDict, 20405)._need_level = hero().mLevel + 1;
    // Each candidate replaces the last one at bag position 0, so the mark is judged for one piece
    // at a time. The list includes the very type that is worn, since an equal piece is no better.
    for (const int32_t noBetter : {ironSword, fineSword, 20304, 20405, 30405}) {
        put(0, noBetter);
        EXPECT_FALSE(slot(-4)->stateTag->active()) << noBetter;
    }
    // Shows that the mark can appear at all; without this the loop above would also pass if it
    // never did.
    put(0, purpleSword);
    EXPECT_TRUE(slot(-4)->stateTag->active());
}

TEST_F(WornSlots, OfAnotherPlayerLeaveTheOwnThingsAlone)
{
    wear(fineSword);
    put(0, purpleSword);
    openFunction(bag);
    // The purple sword in the bag would earn a mark beside the hero's own fine sword. Here the
    // weaker iron sword belongs to someone else, so neither the mark nor the double tap may work.
    slot(-4)->InitPos(-4, strangerWith(ironSword));
    EXPECT_EQ(slot(-4)->mInterItem->mTypeID, ironSword);
    EXPECT_FALSE(slot(-4)->stateTag->active());
    doubleTap(slot(-4)->mQuaBG->node());
    EXPECT_THAT(asked(Id::cReqUndressItem, 1), IsEmpty());
}

TEST_F(WornSlots, OfAnotherPlayerAreTold)
{
    using namespace sandbox;
    constexpr int32_t gem = 7150;
    const Role& mage = *part<PeopleServer>().find(PeopleServer::Mage);
    mage.state<Belongings>().put(-4, ForgeServer::strengthened(Belongings::makeItem(ironSword), 3));
    ItemDetail::spiritLevel.set(*mage.state<Belongings>().at(-4), 2);
    // Position 0 is in the bag. The check for -4 as the only key shows that the bag of another
    // player isn't told.
    mage.state<Belongings>().put(0, Belongings::makeItem(robe));
    mage.state<Gems>().holes[-4][0].gem = gem;
    client->InfoPlayer(mage.id, mage.name);
    frames(10);

    // This local name hides the helper that finds nodes for the rest of the test.
    const Ref<InterMsg::InterGhost> shown = client->miniGhost(mage.object());
    EXPECT_THAT(shown->mInfoItems.keys().view(), ElementsAre(-4));
    const Ref<InterMsg::InterItem> sword = shown->mInfoItems.get(-4);
    EXPECT_EQ(sword->mTypeID, ironSword);
    EXPECT_EQ(sword->mUpgradeCount, 3);
    EXPECT_EQ(sword->mSpiritLevel, 2);
    EXPECT_EQ(EquipUtil::GetEquipGemInfo(-4, int32_t(mage.id))->mHoldItemId1, gem);

    // The second answer must overwrite the gem kept from the first one, so an emptied hole has to
    // arrive as 0 and not be skipped.
    mage.state<Gems>().holes[-4][0].gem = 0;
    client->InfoPlayer(mage.id, mage.name);
    frames(10);
    EXPECT_EQ(EquipUtil::GetEquipGemInfo(-4, int32_t(mage.id))->mHoldItemId1, 0);

    client->InfoPlayer(PeopleServer::Novice, "");
    frames(10);
    const auto novices = client->miniGhost(PeopleServer::Novice)->mInfoItems.get(-4);
    EXPECT_LE(novices->DB->_need_level, 24);
}

TEST_F(WornSlots, AnotherPlayersDisplayNamesEmptySlotsAndTellsTheTipWhoseItIs)
{
    const auto display = open<OtherEquipsBlueprintData>("otherequipsblueprint");
    display->Init(strangerWith(fineSword));
    const ValueList tips = hear("MatItemTip_Show_Tip");
    // Clicks all 12 cells. The 11 empty ones must stay silent, which leaves exactly one tip.
    for (const auto& [position, cell, _] : display->cacheEquips) {
        EXPECT_EQ(cell->name_lbl->node()->active(), position != -4) << position;
        cell->ClickItem();
    }
    frames();
    EXPECT_EQ(display->cacheEquips.size(), 12);
    // Stops the test here if there is no tip, because the next line reads the first one.
    ASSERT_EQ(tips.size(), 1);
    EXPECT_EQ(tips[0].to<ValueMap>().get("srcid").to<int32_t>(), 77);
}

TEST_F(WornSlots, ACellForgetsItsPieceWhenItGetsAType)
{
    wear(fineSword, 12);
    const auto cell = open<EquipItem>("equipitem");
    cell->SetEquipInfo(hero().mItems.at(-4));
    cell->ShowUpgrade();
    EXPECT_EQ(cell->mUpgradeLabel->text(), "[00B1FF]12");
    EXPECT_EQ(cell->mUpgradeLabel->node()->childCount(), 1) << "one star";

    const ValueList tips = hear("MatItemTip_Show_Tip");
    // The cell takes a piece or a bare type. If it still held the sword after getting the type,
    // the next call would ask the server to take off -4.
    cell->SetEquipInfo(robe);
    cell->Xiexiahandler();
    cell->ClickHandler();
    frames();
    EXPECT_THAT(asked(Id::cReqUndressItem, 1), IsEmpty());
    EXPECT_EQ(taken<ValueMap>(tips).at(0).get("typeid").to<int32_t>(), robe);
}

// The first notice would end at 30 seconds and the second, sent at 20, at 50. At 49 the second
// must still be there, so the first one's timer may not close it; at 51 the panel is gone.
TEST_F(WornSlots, ASecondNoticeHasItsOwnHalfMinute)
{
    MsgDispatch::SendMsg(LocalMsgType::ADDEQUIPTIPS, "first");
    pass(20);
    MsgDispatch::SendMsg(LocalMsgType::ADDEQUIPTIPS, "second");
    pass(29);
    EXPECT_EQ(read("EquipTipLabel"), "second");
    pass(2);
    EXPECT_FALSE(UIManager::IsPanelDisplay("equiptipspanel"));
}

TEST_F(WornSlots, ASuitRowKeepsItsWordsWhenItsStateChanges)
{
    const auto stage = open<SuitAddAttrItemData>("suitaddattritem");
    stage->Init(3, "攻击", 7);
    EXPECT_EQ(stage->title_lbl->text(), "[10D210](3件)[-]");
    // Passes only the new state, so the description must come from what Init was given.
    stage->ChangeType(0);
    EXPECT_EQ(stage->desp_lbl->text(), "[fef4e0]攻击");
    EXPECT_EQ(stage->type_lbl->text(), "未激活");
}

}
