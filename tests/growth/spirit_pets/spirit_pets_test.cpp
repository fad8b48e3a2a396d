/*
 * Checks the order, choice, buttons and remaining time on the pets' page, and the windows that
 * announce a new or an expired pet. With the server silent, tell() hands window 96 a list of pet
 * states under a given talk number: the tests begin with talk 1, and talk 3 is the one after which
 * an announcement is expected. A pet that a later list leaves out keeps its earlier state.
 */
#include "config/json_db.h"
#include "growth/spirit_pets/spirit_pets_panel.h"
#include "messages/spiritPet.h"
#include "settings/functions/system_open_util.h"
#include "tables/spirit_petDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The page of the veteran, who holds fifty of each card, before a silent server.
struct SpiritPetsPage : Playing {
    SpiritPetsPage() { silenceServer(); }
    void openPage(const Value& param = {})
    {
        SystemOpenUtil::OpenPanel(1175, param);
        frames();
    }
    // The map hands the pets over by rising id, so a different order on the page is the page's own
    // doing.
    void tell(int32_t talk, const std::map<int32_t, int32_t>& states, int32_t seconds = 0) const
    {
        const auto list = make<spiritPet::S_C_ActiveSpiritPetList>();
        for (const auto& [pet, state] : states) {
            list->spiritPetList.add(make<spiritPet::SpiritPetInfo>());
            list->spiritPetList.back()->typeID = pet;
            list->spiritPetList.back()->state = state;
            list->spiritPetList.back()->nTime = seconds;
        }
        replyToWindow(96, talk, list);
    }
    std::vector<int32_t> order()
    {
        std::vector<int32_t> ids;
        for (const auto& row : shownRows<LingChongItemData>(shown<LingChongPanelData>()->ItemPare))
            ids.push_back(row->mDB->_id);
        return ids;
    }
};

}

TEST_F(SpiritPetsPage, ThoseThatCanBeActivatedStandFirstThenTheWornOne)
{
    // With fifty cards against a price of 999, pet 1 can't be activated and sinks below the worn
    // pet 3 and the owned pet 2. Once it costs 3 it rises to the top, joined by pet 2, which the
    // second list locks again. Pet 777 must not show up.
    row(JsonDB::spirit_petDBDict, 1)._act_card_id._value = 999;
    openPage();
    tell(1, {{1, 0}, {2, 1}, {3, 2}});
    EXPECT_THAT(order(), ElementsAre(3, 2, 1));
    row(JsonDB::spirit_petDBDict, 1)._act_card_id._value = 3;
    tell(5, {{2, 0}, {777, 1}});
    EXPECT_THAT(order(), ElementsAre(1, 2, 3));
}

TEST_F(SpiritPetsPage, OpensAtThePetOrTheCardThatLedThere)
{
    for (const int32_t wanted : {3, 8463}) {
        openPage(wanted);
        // Pets 1 and 2 can be activated and so stand before pet 3; simply choosing the first row
        // would fail here. The wish is given before the list arrives and has to outlast the wait.
        tell(1, {{1, 0}, {2, 0}, {3, 1}});
        EXPECT_EQ(read("_CurrentLcTitle"), "霜月灵环");
        tap("closeBtnSprite");
        frames();
    }
}

TEST_F(SpiritPetsPage, AnAnswerLeavesTheChosenOneAndItsButtons)
{
    openPage();
    tell(1, {{1, 1}, {2, 1}, {3, 1}});
    tap("霜月灵环");
    tap("_HuanHuaButton");
    tap("_HuanHuaButton");
    const auto asked = requests("SpiritPet", 300);
    ASSERT_EQ(asked.size(), 1);
    EXPECT_EQ(asked[0].template message<spiritPet::C_S_ReqChangeSpiritPetAppearance>()->typeID, 3);
    tap("流萤灵环");
    // Pet 3 becomes the worn one while pet 1 is chosen. The redrawn page must neither jump to pet
    // 3 nor take the button from pet 1.
    tell(2, {{3, 2}});
    EXPECT_EQ(read("_CurrentLcTitle"), "流萤灵环");
    EXPECT_TRUE(shown("_HuanHuaButton"));
}

TEST_F(SpiritPetsPage, OnlyTheOneThatWasLockedIsAnnounced)
{
    openPage();
    tell(1, {{1, 1}, {2, 0}});
    tell(3, {{1, 1}, {2, 1}});
    EXPECT_TRUE(until([] { return bool(shown("unlockpanel/赤焰灵环")); }));
}

TEST_F(SpiritPetsPage, ItsTimeRunsOnWhileTheBagChanges)
{
    openPage();
    tell(1, {{1, 1}}, 125);
    tap("流萤灵环");
    EXPECT_EQ(read("lingchongpanel/time_lbl"), "剩余2分钟");
    pass(10);
    // After 10 of the 125 seconds 115 are left, which is one full minute. A redrawing that started
    // again from the told 125 would still say two.
    give(8461, 1);
    EXPECT_EQ(read("lingchongpanel/time_lbl"), "剩余1分钟");
}

TEST_F(SpiritPetsPage, OneThatTheListHasToldOfBeforeIsAnnouncedToo)
{
    openPage();
    tell(1, {{2, 1}});
    // The state is the same as before, so an announcement that waited for a change from locked to
    // active would stay away.
    tell(3, {{2, 1}});
    EXPECT_TRUE(until([] { return bool(shown("unlockpanel/赤焰灵环")); }));
}

TEST_F(SpiritPetsPage, APetThatTheServerDoesNotKnowHasNoButtons)
{
    openPage();
    tell(1, {{1, 2}});
    tap("赤焰灵环");
    EXPECT_FALSE(shown("_YingCangButton"));
    EXPECT_FALSE(shown("_JiHuoButton"));
}

TEST_F(SpiritPetsPage, TheLastOneToExpireIsToldAfterTheOneThatIsShown)
{
    const auto expire = [this](int32_t pet) {
        const auto expired = make<spiritPet::S_C_ExpireWindow>();
        expired->typeID = pet;
        replyToWindow(96, 4, expired);
    };
    // The first window stays for its countdown of 10 seconds, and 10.3 steps just past it. There
    // is room for one pet behind it: pet 3 takes the place of pet 2, which is never shown, and
    // then nothing is left.
    expire(1);
    expire(2);
    expire(3);
    EXPECT_EQ(read("lcexpiretip/ButtonFont"), "查看信息(10)");
    EXPECT_TRUE(shown("lcexpiretip/流萤灵环卡"));
    pass(10.3);
    EXPECT_TRUE(shown("lcexpiretip/霜月灵环卡"));
    pass(10.3);
    EXPECT_FALSE(shown("lcexpiretip/accept"));
}
