/*
 * Checks what a wedding ring is worth, how it is raised and fed with souls, and how a better one
 * is bought. The fixture writes small tables with round numbers, and the tests send ring states to
 * window 104 and compare the panels' texts and requests. The sums can be followed by hand from the
 * fixture: level, kind of ring and souls each add their part.
 */
#include "marriage/couple/marry_system_logic.h"
#include "marriage/ring/marriage_ring.h"
#include "marriage/ring/marry_ring_panel_data.h"
#include "messages/MarriageRing.h"
#include "messages/MarrySystem.h"
#include "messages/shopsystem.h"
#include "protocol/records/character.h"
#include "sandbox/tour/finger.h"
#include "tables/itemdefDB.h"
#include "tables/marriageDB.h"
#include "tables/marriage_ring_attri_csv_jsonDB.h"
#include "tests/kit/pages.h"

using namespace MarriageRing;
using LogicLibrary::MarryRingParam;
using LogicLibrary::MarrySystemLogic;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct MarriageRings : Playing {
    // The soul's power of 7, defence of 3 and magic defence of 2 return in the expected sums
    // below. Level 2001 is followed by 2002, the last one. Ring 2081 gets a vitality of 50, which
    // is added to the level's first attribute, and no power, so that the second consists of known
    // parts.
    MarriageRings() : Playing(Beginner)
    {
        silenceServer();
        defineItem(soul);
        JsonDB::itemdefDBDict[soul]->_power = 7;
        JsonDB::itemdefDBDict[soul]->_defence = 3;
        JsonDB::itemdefDBDict[soul]->_magic_defence = 2;
        level(2001, 2002, {{1, 100}, {2, 40}});
        level(2002, 0, {{1, 130}});
        JsonDB::itemdefDBDict[2081]->_vitality = 50;
        JsonDB::itemdefDBDict[2081]->_power = 0;
    }

    // A `next` of 0 marks the last level, which has nothing more to gain.
    static void level(int32_t id, int32_t next, std::initializer_list<DBVectorL2> attributes)
    {
        auto& level = row(JsonDB::marriage_ring_attri_csv_jsonDBDict, id);
        level._id = id;
        level._next_id = next;
        level._max_value = 20;
        level._attributecolumn = attributes;
    }
    // Three souls with the same numbers: `fed` are in use, `allowed` is the limit at this level,
    // and `more` is what the next level adds to it.
    static Ref<S_C_Ring_Panel> ring(int32_t id, int32_t fed = 4, int32_t allowed = 10,
                                    int32_t more = 5)
    {
        const auto ring = make<S_C_Ring_Panel>();
        ring->nRingID = id;
        ring->nLoveAdd = 30;
        for (int i = 0; i < 3; ++i) {
            ring->listSoulInfo.add(make<sRingSoul>());
            ring->listSoulInfo.back()->nSoulID = soul;
            ring->listSoulInfo.back()->nNowUse = fed;
            ring->listSoulInfo.back()->nCanUse = allowed;
            ring->listSoulInfo.back()->nNextLevelAdd = more;
        }
        return ring;
    }
    // A result of 1 lets the automatic rise go on, 0 ends it.
    void result(int32_t number) const
    {
        const auto result = make<S_C_Upgrade_Result>();
        result->nResult = number;
        replyToWindow(104, 2, result);
    }

    static constexpr int32_t soul = 2084;
};

TEST_F(MarriageRings, GrowByKindLevelLoveAndSouls)
{
    const auto attributes = ringAttributes(*ring(2001));
    ASSERT_EQ(attributes.size(), 2);
    // 100 of level 2001 and 50 of ring 2081 make 150, and the gain is 130 - 100 = 30. For the
    // second attribute, three souls fed 4 times with a power of 7 give 84.
    EXPECT_EQ(attributes[0].own.value, 150);
    EXPECT_EQ(attributes[0].own.gain, 30);
    EXPECT_EQ(attributes[0].love, 15);
    EXPECT_EQ(attributes[1].own.gain, std::nullopt) << "the next level has no such attribute";
    EXPECT_EQ(attributes[1].souls, 3 * 4 * 7);

    EXPECT_EQ(ringAttributes(*ring(2002))[0].own.gain, std::nullopt);
    level(2003, 2004, {{1, 100}});
    // Attribute 3 comes first here but isn't listed, because the list follows the attributes of
    // the present level.
    level(2004, 0, {{3, 5}, {1, 130}});
    EXPECT_THAT(ringAttributes(*ring(2003)), SizeIs(1)) << "the other comes with the next level";
    level(9001, 0, {{1, 100}});
    EXPECT_EQ(ringAttributes(*ring(9001))[0].own.value, 100) << "of no known kind";
    // No level 5 exists in the table, and the answer is an empty list, not an error.
    EXPECT_THAT(ringAttributes(*ring(5)), IsEmpty());
}

TEST_F(MarriageRings, RiseStepByStepUntilTheServerEndsIt)
{
    openPanel("marryringpanel");
    replyToWindow(104, 1, ring(2001));
    // Drops what opening the panel has sent, so that the counts below belong to the rise.
    requests();
    tap("自动提升");
    pass(1);
    EXPECT_THAT(requests("MarriageRing", 101), SizeIs(1)) << "no answer yet";
    // A new ring state alone isn't the answer that the rise waits for; the next request goes out
    // after result().
    replyToWindow(104, 1, ring(2001));
    pass(0.5);
    EXPECT_THAT(requests("MarriageRing", 101), SizeIs(1));
    result(1);
    pass(0.5);
    EXPECT_THAT(requests("MarriageRing", 101), SizeIs(1));
    result(0);
    pass(3);
    EXPECT_THAT(requests("MarriageRing", 101), IsEmpty());
    EXPECT_TRUE(shown("自动提升"));

    tap("自动提升");
    const Ref<Node> page = shown<MarryRingPanelData>()->node();
    // Hiding the page ends the rise, so the button offers to start it again.
    page->setActive(false);  // another window covers it
    page->setActive(true);
    EXPECT_TRUE(shown("自动提升"));
}

TEST_F(MarriageRings, LeaveTheRingOfAProposalAlone)
{
    openPanel("marryringpanel");
    replyToWindow(104, 1, ring(2001));
    give(2082, 1);
    requests();
    const auto choose = [] {
        MsgDispatch::SendMsg(MarrySystemLogic::CLICK_RING_ITEM, 2082);
        frames();
    };
    choose();
    EXPECT_THAT(requests(Id::cReqBagUseItem), SizeIs(1));
    // The replaced IsPanelDisplay answers true for every panel, so the ring page believes that a
    // proposal is being made and leaves the chosen ring in the bag.
    replace("UIManager", "IsPanelDisplay", true);  // the panel of a proposal is open
    choose();
    EXPECT_THAT(requests(Id::cReqBagUseItem), IsEmpty());
}

TEST_F(MarriageRings, TellWhatTheHeldSoulsWouldAdd)
{
    const auto param = make<MarryRingParam>();
    param->typeID = MarryRingParam::Defence;
    param->S_C_Ring_Panel = ring(2001);
    openPanel("marryringfosterpanel", param);
    const auto gains = [] { return readAll("attribute_grid/add_lbl"); };
    EXPECT_THAT(gains(), ElementsAre("+3", "+2")) << "of one";
    // Of the 9 souls held, 10 - 4 = 6 fit in, which gives 6 * 3 = 18 and 6 * 2 = 12. With none
    // held, or with 12 fed where 10 are allowed, the gain of a single soul is shown.
    give(soul, 9);
    EXPECT_THAT(gains(), ElementsAre("+18", "+12")) << "it takes six more";
    replyToWindow(104, 1, ring(2001, 12, 10));
    EXPECT_THAT(gains(), ElementsAre("+3", "+2")) << "more than allowed";

    tap("注入");
    tap("注入");
    EXPECT_EQ(sent<C_S_Use_Soul_Item>("MarriageRing", 102)->nItemId, soul);
    // At the limit, with nothing added by the next level, the button gives way to the word for
    // full.
    replyToWindow(104, 1, ring(2001, 10, 10, 0));
    EXPECT_FALSE(shown("注入"));
    EXPECT_TRUE(shown("已满"));
}

TEST_F(MarriageRings, AreBoughtOnlyIfTheyAreBetter)
{
    hero().mMarryState = MarrySystemLogic::Married;
    openPanel("marryselectringpanel");
    EXPECT_THAT(requests("marrySystem", 100), SizeIs(1));
    const auto couple = make<MarrySystem::S_C_MarriagePanel>();
    couple->nWingId = 2081;
    replyToWindow(102, 1, couple);
    // The repeated answer must not double the rows: two buttons remain for the rings that he
    // doesn't wear.
    replyToWindow(102, 1, couple);
    const auto buttons = sandbox::Finger::allShown("marryselectringpanel/buy_btn");
    ASSERT_THAT(buttons, SizeIs(2)) << "one is worn";

    // Turns off the question before buying, which the next test has to confirm. The first button
    // is for a lesser ring than the worn 2081 and sends nothing; the second, tapped twice, buys
    // 2082 once.
    ModelManager::Get<MarrySystemLogic>()->isPopWindow = false;
    tap(buttons[0]);
    tap(buttons[1]);
    tap(buttons[1]);
    EXPECT_EQ(sent<shopsystem::C2S_ReqBuyItem>("shop", 101)->nitemid, 2082);

    give(2080, 1);
    const ValueList chosen = hear(MarrySystemLogic::CLICK_RING_ITEM);
    tap("marryselectringpanel/选择");
    frames();
    EXPECT_THAT(taken<int32_t>(chosen), ElementsAre(2080));
    EXPECT_FALSE(shown("marryselectringpanel"));
}

TEST_F(MarriageRings, ASecondOneIsNotPaidForWhenTheFirstHasComeMeanwhile)
{
    give(19008, 100000);
    openPanel("marryselectringpanel");
    tap(sandbox::Finger::allShown("marryselectringpanel/buy_btn")[0]);
    pass(0.3);
    // The ring arrives while the question is still open. Confirming then closes the window without
    // paying for a second one.
    give(2080, 1);
    tap("确定");
    EXPECT_FALSE(shown("确定"));
    EXPECT_THAT(requests("shop", 101), IsEmpty());
}

}
