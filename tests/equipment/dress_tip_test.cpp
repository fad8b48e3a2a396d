/*
 * Checks the prompt that offers new items: which ones it picks, how long it waits before it wears
 * a piece, and when it drops an offer. Tests hand out items, let time pass, and read the prompt's
 * name and button or the use requests that were sent. Waiting is part of the behaviour, since
 * offered() itself takes 1.5 seconds of any countdown. A beginner's pieces are worn at once and
 * shown dropping into slots instead.
 */
#include "equipment/dress_tip/dress_equip_tip_data.h"
#include "main_screen/notify/little_chat.h"
#include "protocol/records/item.h"
#include "tests/equipment/dressed.h"
#include "ui/tips/tips_label.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Prompt : Dressed {
    using Dressed::Dressed;
    static constexpr int32_t moneyBag = 8001, box = 8011;

    static Text offered()
    {
        pass(1.5);
        return read("dressequiptip/mName");
    }
    static void dismiss()
    {
        tap("dressequiptip/dismiss");
        pass(0.3);
    }
    // Each line begins with bag position, type and count. The fifth number is 1 when the worn
    // piece's strength is to pass to the new one, as in "0 20202 1 0 1".
    Lines used() { return asked(Id::cReqBagUseItem, 5); }
    const Text nothing = "(not shown)";
};

TEST_F(Prompt, WearsTheBetterPieceAfterTenSecondsAndHandsItsStrengthOn)
{
    wear(ironSword, 2);
    give(fineSword, 1);
    // Waiting for the full count fixes the start. After 9.5 seconds the button shows 1 and nothing
    // is sent; one more second takes it past ten.
    ASSERT_TRUE(until([] { return read("dressequiptip/ButtonFont") == "装备(10)"; }));
    pass(9.5);
    EXPECT_EQ(read("dressequiptip/ButtonFont"), "装备(1)");
    EXPECT_THAT(used(), IsEmpty());
    pass(1);
    EXPECT_THAT(used(), ElementsAre("0 20202 1 0 1"));
    EXPECT_EQ(typeAt(-4), fineSword);
    EXPECT_EQ(hero().mItems.at(-4)->mUpgradeCount, 2);
    EXPECT_EQ(offered(), nothing);
}

TEST_F(Prompt, OffersOnlyTheBestPieceThatTheHeroCanWear)
{
    wear(fineSword);
    // Type 20405 now needs another job. The loop thus tries a weaker sword, an equal one and one
    // that he cannot wear.
    row(JsonDB::itemdefDBDict, 20405)._need_job = hero().mJob + 1;
    for (const int32_t noBetter : {ironSword, fineSword, 20405}) {
        give(noBetter, 1);
        EXPECT_EQ(offered(), nothing) << noBetter;
    }
    give(20304, 1);
    give(purpleSword, 1);
    EXPECT_EQ(offered(), "赤霄剑");
    // Two better swords are in the bag, but dismissing the offer must not bring up the other one.
    dismiss();
    EXPECT_EQ(offered(), nothing);
    EXPECT_THAT(used(), IsEmpty());
}

TEST_F(Prompt, OffersAPieceFromTheLevelOnThatItNeeds)
{
    row(JsonDB::itemdefDBDict, fineSword)._need_level = hero().mLevel + 1;
    give(ironSword, 1);
    EXPECT_EQ(offered(), "铁剑");
    dismiss();
    give(fineSword, 1);
    EXPECT_EQ(offered(), nothing);
    // The level is written straight into the hero, so the message that makes the prompt look again
    // has to be sent by hand.
    ++hero().mLevel;
    MsgDispatch::SendMsg(LocalMsgType::LEVELUP);
    EXPECT_EQ(offered(), "青锋剑");
    dismiss();
    // Another look through the bag must remember the dismissed sword, although it is still there
    // and still better.
    MsgDispatch::SendMsg(LocalMsgType::LEVELUP);
    EXPECT_EQ(offered(), nothing) << "he has dismissed it";
}

TEST_F(Prompt, WearsAStrongerPieceThoughAWeakerOneOfItsTypeWaits)
{
    constexpr int32_t position = 5;
    give(fineSword, 1);
    EXPECT_EQ(offered(), "青锋剑");
    // Stored directly and then announced, because the piece needs a strength of 3 that give()
    // cannot set.
    session().role->state<sandbox::Belongings>().put(
        position, sandbox::ForgeServer::strengthened(sandbox::Belongings::makeItem(fineSword), 3));
    part<sandbox::BelongingsServer>().tellItem(session(), position, 1);
    // Leaves time for two countdowns of ten seconds, whichever sword is worn first.
    pass(25);
    EXPECT_EQ(hero().mItems.at(-4)->mUpgradeCount, 3);
}

TEST_F(Prompt, NeverTakesOffABetterPieceThatWasPutOnMeanwhile)
{
    wear(ironSword);
    give(fineSword, 1);
    give(20304, 1);
    give(robe, 1);
    EXPECT_EQ(offered(), "青锋剑");
    wear(20304);
    // Long enough for three countdowns. Both waiting swords are no longer better than the worn
    // one, so just the robe is used, from position 2 behind the two swords.
    pass(35);
    EXPECT_THAT(used(), ElementsAre("2 30101 1 0 0"));
    EXPECT_EQ(typeAt(-4), 20304);
}

TEST_F(Prompt, NeverUsesWhatHasTakenAPiecesPlace)
{
    row(JsonDB::itemdefDBDict, moneyBag)._use_type = 4;
    give(fineSword, 1);
    give(robe, 1);
    EXPECT_EQ(offered(), "青锋剑");
    // The helmet replaces the robe at position 1 while the robe still waits its turn. An offer
    // that went by position alone would now put on the helmet.
    put(1, helmet);
    dismiss();
    EXPECT_EQ(offered(), nothing) << "the robe has left";

    // Position 0 is emptied so that the money bags land there. They have no countdown: after 15
    // seconds nothing is used, and a tap uses all three at once.
    put(0, 0);
    give(moneyBag, 3);
    pass(15);
    EXPECT_EQ(read("dressequiptip/ButtonFont"), "使用");
    EXPECT_THAT(used(), IsEmpty());
    tap("dressequiptip/accept");
    pass(0.3);
    EXPECT_THAT(used(), ElementsAre("0 8001 3 0 0"));
}

TEST_F(Prompt, SomeItemsAreOfferedOnceALoginOrOnceADay)
{
    row(JsonDB::itemdefDBDict, moneyBag)._use_type = 7;
    row(JsonDB::itemdefDBDict, box)._use_type = 8;
    const auto isOffered = [this](int32_t type) {
        give(type, 1);
        const bool isShown = offered() != nothing;
        if (isShown)
            dismiss();
        return isShown;
    };
    EXPECT_TRUE(isOffered(moneyBag) && isOffered(box));
    // Both are asked again, since || goes on to the box when the first is not offered.
    EXPECT_FALSE(isOffered(moneyBag) || isOffered(box));

    give(fineSword, 1);
    // Logging out drops the waiting sword. It also lets the box, with use type 8, be offered
    // again, while the money bag's type 7 stays used up for the day.
    shown<DressEquipTipData>()->node()->send("BackLogin");
    EXPECT_EQ(offered(), nothing) << "the queue ends with the character";
    EXPECT_FALSE(isOffered(moneyBag));
    EXPECT_TRUE(isOffered(box));
}

TEST_F(Prompt, OffersGoodsForSaleOnlyAfterItsFirstTenSeconds)
{
    itemdefDB& goods = row(JsonDB::itemdefDBDict, stone);
    goods._business_task_price = goods._tag_items_type = 1;
    give(stone, 2);
    EXPECT_EQ(offered(), nothing);
    pass(10);
    // By now the first ten seconds are over. The prompt counts the whole stack: 2 stones from
    // before and 3 new ones make 5.
    give(stone, 3);
    EXPECT_EQ(offered(), "强化石");
    EXPECT_EQ(read("dressequiptip/ButtonFont"), "上架");
    EXPECT_EQ(read("dressequiptip/NumLabel"), "5");
}

using VeteransPrompt = Playing;

TEST_F(VeteransPrompt, ComesOnlyWhenHeGetsABetterPieceThanHeWears)
{
    const auto isShown = [] { return bool(shown("dressequiptip/accept")); };
    // He keeps his own equipment here, and what he carries at entry must not raise a prompt for 8
    // seconds.
    EXPECT_FALSE(until(isShown, 8)) << read("dressequiptip/mName");
    give(20505, 1);
    EXPECT_TRUE(until(isShown, 2));
}

struct BeginnersPrompt : Prompt {
    BeginnersPrompt() : Prompt(Beginner) {}
};

TEST_F(BeginnersPrompt, WearsAtOnceAndDropsThePiecesOneAfterTheOther)
{
    give(ironSword, 1);
    give(robe, 1);
    frames();
    EXPECT_EQ(typeAt(-4), ironSword);
    EXPECT_EQ(typeAt(-6), robe);
    EXPECT_TRUE(until([] { return bool(shown("changeTrans/Pos-4")); }, 2));
    ASSERT_TRUE(until([] { return bool(shown<TipsLabel>()); }, 2));
    EXPECT_GE(shown<TipsLabel>()->node()->position().y,
              shown("autoUseObj/ground")->component<Sprite>()->worldCorners()[2].y)
        << "what he gains rises above the slots";
    EXPECT_TRUE(until([] { return bool(shown("changeTrans/Pos-6")); }, 3));
    EXPECT_EQ(read("dressequiptip/mName"), nothing);
    EXPECT_TRUE(until([] { return !shown("autoUseObj"); }, 3));

    // This piece does not come through the prompt, so no slots may appear.
    wear(helmet);
    EXPECT_FALSE(until([] { return bool(shown("autoUseObj")); }, 2)) << "worn by hand";
}

TEST_F(BeginnersPrompt, ShowsTheSlotsOverTheChatBoxWhenATalkHasEnded)
{
    // The talk is under way when the sword comes, so its slot has to wait for the end of the talk
    // and then find the chat box in its usual place.
    MsgDispatch::SendMsg(LocalMsgType::NPCTALK_SLIDE_OUT);
    give(ironSword, 1);
    pass(2);
    MsgDispatch::SendMsg(LocalMsgType::NPCTALK_SLIDE_IN);
    ASSERT_TRUE(until([] { return bool(shown("changeTrans/Pos-4")); }, 4));
    pass(0.6);
    const Vec3 slots = shown("autoUseObj")->position();
    const Vec3 box = LittleChatPanelData::Instance->autoUseTargetTrans->position();
    // Only x and y are compared; depth does not matter for where the slots appear.
    EXPECT_LT(length(Vec2{slots.x, slots.y} - Vec2{box.x, box.y}), 1);
}

}
