/*
 * Tests the window that refines elixirs from souls and pills and extracts their levels. The
 * fixture plays the server: it sends either the whole list of elixirs or a change of one elixir's
 * souls, and the tests read the labels and buttons, or catch the requests that taps send. Some
 * tests call the logic behind the window directly, to check when a new deed may be sent and how
 * much power an elixir gives. Table rows are changed before the list is told, so that the window
 * is filled from the changed rows.
 */
#include "engine/widgets/label.h"
#include "growth/alchemy/alchemy_panel_data.h"
#include "growth/alchemy/alchemy_rows.h"
#include "messages/alchemy.h"
#include "protocol/records/item.h"
#include "sandbox/items/belongings_server.h"
#include "tables/alchemy_attrDB.h"
#include "tables/alchemy_base_infoDB.h"
#include "tables/leach_attrDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Furnace = LogicLibrary::AlchemyPanelLogic;

// The furnace for elixirs, with an empty bag, before a server that says only what the test says.
struct AlchemyFurnace : Playing {
    static constexpr int32_t window = 2003, soul = 8911, pill = 8919, secondSoul = 8921;

    // The server is silenced first, so that opening the window brings no list of its own. The
    // frames let the client hear that its bag is empty before the window looks into it.
    AlchemyFurnace()
    {
        silenceServer();
        for (const int32_t position : client->BagItemDic.keys())
            part<sandbox::BelongingsServer>().put(session(), position, nullptr);
        frames();
        panel = open<AlchemyPanelData>("alchemypanel");
    }
    // Gives the counts to consecutive items. With 8911 and {3, 0} the list says 3 of item 8911 and
    // 0 of item 8912.
    static List<Ref<alchemy::ScheduleStruct>> taken(int32_t item, std::initializer_list<int> counts)
    {
        List<Ref<alchemy::ScheduleStruct>> list;
        for (const int count : counts) {
            list.add(make<alchemy::ScheduleStruct>());
            list.back()->nKey = item++;
            list.back()->nValue = count;
        }
        return list;
    }
    // The item numbers follow from the elixir's: elixir 2 takes souls from 8921 on and the pill
    // 8929. State 1 is an open elixir and 0 a locked one.
    static Furnace::Elixir elixir(int32_t id, int32_t state, std::initializer_list<int> souls,
                                  int32_t level = 0, int32_t pills = 0)
    {
        const auto told = make<alchemy::SingleElixirInfo>();
        told->nId = id;
        told->nState = state;
        told->nLeachLv = level;
        told->YaoHunInfo = taken(8900 + id * 10 + 1, souls);
        told->NeiDanInfo = taken(8900 + id * 10 + 9, {pills});
        return told;
    }
    void tell(const List<Furnace::Elixir>& elixirs) const
    {
        const auto all = make<alchemy::S_C_ElixirInfo>();
        all->list = elixirs;
        replyToWindow(window, 1, all);
    }
    // Changes one elixir and carries only souls; the pills in this message stay unset.
    void tellSouls(int32_t id, std::initializer_list<int> souls) const
    {
        const auto change = make<alchemy::S_C_UpdateAlchemyInfo>();
        change->nId = id;
        change->YaoHunInfo = taken(8900 + id * 10 + 1, souls);
        replyToWindow(window, 3, change);
    }

    Ref<AlchemyPanelData> panel;
};

}

TEST_F(AlchemyFurnace, BeginsWithTheFirstElixirThatCanTakeSomething)
{
    tell({elixir(1, 1, {3}), elixir(2, 0, {0}), elixir(3, 1, {0})});
    EXPECT_EQ(read("alchemypanel/elixir_lbl"), "洗髓丹") << "none can";
    // Gives one soul each for the elixirs 2 and 3. The second is locked, so the window must pass
    // over it and begin with the third.
    give(secondSoul, 1);
    give(8931, 1);
    tell({elixir(1, 1, {3}), elixir(2, 0, {0}), elixir(3, 1, {0})});
    EXPECT_EQ(read("alchemypanel/elixir_lbl"), "龙虎丹") << "the second one is locked";
    tap("alchemyelixir/凝神丹");
    EXPECT_TRUE(shown("notUnlockTip_spr"));
    EXPECT_EQ(read("alchemyExplan_lbl"), "角色达到1转20后解锁。");
    tell({elixir(1, 1, {3}), elixir(2, 0, {0}), elixir(3, 1, {0})});
    EXPECT_TRUE(shown("notUnlockTip_spr")) << "what he has chosen stays chosen";
}

TEST_F(AlchemyFurnace, MoreElixirsThanFitAreReachedByArrows)
{
    EXPECT_FALSE(shown("alchemypanel/right_btn")) << "five fit";
    // Adds three elixirs to the five of the table. The list has to be told again afterwards, so
    // that the row of elixirs is built anew.
    for (const int32_t id : {6, 7, 8})
        row(JsonDB::alchemy_base_infoDBDict, id)._id = id;
    tell({elixir(1, 1, {3})});
    frames();
    EXPECT_FALSE(shown("alchemypanel/left_btn"));
    const float before = shown("downPanel_grid")->position().x;
    tap("alchemypanel/right_btn");
    frames();
    EXPECT_LT(shown("downPanel_grid")->position().x, before);
    EXPECT_TRUE(shown("alchemypanel/left_btn"));
}

TEST_F(AlchemyFurnace, AskOnceAndAnswersGoToTheirElixir)
{
    tell({elixir(1, 1, {3, 0}), elixir(2, 1, {0})});
    requests();
    tap("onekey_btn");
    // This tap comes before any answer, so it must send nothing.
    tap("onekey_btn");
    const auto wish = sent<alchemy::C_S_ReqAlchemyOrLeach>("alchemy", 200);
    EXPECT_EQ(wish->OperateType, 1);
    EXPECT_EQ(wish->id, 1);
    tap("alchemyelixir/凝神丹");
    // Answers for elixir 1 while elixir 2 is on display. The labels must not change now, but the
    // counts have to be there when the hero goes back: 20 of 20 is full, and the second soul has
    // 4.
    tellSouls(1, {20, 4});
    EXPECT_EQ(read("alchemypanel/first/num_lbl"), "0/20") << "of the second elixir";
    tap("extraction_btn");
    EXPECT_EQ(sent<alchemy::C_S_ReqAlchemyOrLeach>("alchemy", 200)->OperateType, 2);
    tap("alchemyelixir/洗髓丹");
    EXPECT_EQ(read("alchemypanel/first/num_lbl"), "已满");
    EXPECT_EQ(read("alchemypanel/second/num_lbl"), "4/20");
    // The list named only two souls for this elixir, so the third place stays hidden.
    EXPECT_FALSE(shown("alchemypanel/third"));
}

TEST_F(AlchemyFurnace, AListThatNobodyHasAskedForAnswersTheDeed)
{
    const auto furnace = ModelManager::Get<Furnace>();
    tell({elixir(1, 1, {3})});
    furnace->operate(Furnace::Refine, 1);
    // Nobody asked for this list, so it counts as the answer to the refining and frees the next
    // one.
    tell({elixir(1, 1, {4})});
    furnace->operate(Furnace::Refine, 1);
    EXPECT_EQ(requests("alchemy", 200).size(), 2);
    // The next list now answers this question and not the deed. The second refining therefore
    // stays open, and the third may not be sent.
    furnace->ask();
    tell({elixir(1, 1, {4})});
    furnace->operate(Furnace::Refine, 1);
    EXPECT_THAT(requests("alchemy", 200), IsEmpty()) << "the second is still awaited";
}

TEST_F(AlchemyFurnace, ALevelRaisesThePowerByItsShare)
{
    // A rate of 1550 is 15.5 percent, cut to 15: the power 600 becomes 690, where the exact share
    // would give 693.
    row(JsonDB::leach_attrDBDict, 10002)._rate = 1550;
    const auto low = elixir(1, 1, {10}), high = elixir(1, 1, {10}, 2);
    EXPECT_EQ(Furnace::powerOf(low), 600);
    EXPECT_EQ(Furnace::powerOf(high), 690) << "15 percent, without the fraction";
    tell({high});
    // 20 souls, level 5 and 10 pills are all at their limits, so nothing is left to refine.
    tell({elixir(1, 1, {20}, 5, 10)});
    EXPECT_TRUE(shown("已满"));
    EXPECT_FALSE(shown("onekey_btn"));
}

TEST_F(AlchemyFurnace, WhatTheTablesLackIsLeftOut)
{
    // The tables have neither the level 77 nor the elixir 99. The first hides only the part for
    // pills, and the second must not disturb elixir 1, whose count is read at the end.
    tell({elixir(1, 1, {1}, 77), elixir(99, 1, {1})});
    EXPECT_FALSE(shown("innerDanParent_tf"));
    tellSouls(98, {1});
    EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("98")));
    EXPECT_EQ(read("alchemypanel/first/num_lbl"), "1/20");
}

TEST_F(AlchemyFurnace, AnElixirIsFinishedOnlyWithItsLastCapsAndLevel)
{
    struct Case {
        std::initializer_list<int> souls;
        int32_t level, pills;
        bool isRefined, isExtracted;
    };
    // The caps grow in steps and the last one decides: 20 souls fill the first step, but only 40
    // finish this soul.
    row(JsonDB::alchemy_attrDBDict, soul)._alchemy_max_new = "20|40";
    // Of this soul the elixir takes 30, so 20 aren't enough.
    row(JsonDB::alchemy_attrDBDict, soul + 2)._alchemy_max = 30;
    // Refining is finished when every soul that was told has its last cap, and extraction at level
    // 5 with 10 pills. With {40, 20, 20} the third soul lacks 10, so refining goes on, while {40}
    // alone is enough.
    const Case cases[] = {
        {{20}, 2, 6, false, false},    {{40}, 4, 10, true, false},
        {{}, 5, 9, false, false},      {{39}, 5, 10, false, true},
        {{40, 20}, 5, 10, true, true}, {{40, 20, 20}, 5, 10, false, true},
    };
    for (const auto& [souls, level, pills, isRefined, isExtracted] : cases) {
        tell({elixir(1, 1, souls, level, pills)});
        EXPECT_EQ(!shown("onekey_btn"), isRefined) << level << ", " << pills;
        EXPECT_EQ(!shown("extraction_btn"), isExtracted) << level << ", " << pills;
        EXPECT_EQ(bool(shown("yimanjie_go")), isRefined && isExtracted) << level << ", " << pills;
    }
}
