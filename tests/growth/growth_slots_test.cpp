/*
 * Tests the equipment slots of growth pages, the panel that opens for them, and the elixirs. Slots
 * are set up by putting items into the sandbox server's bag and letting frames pass, while the
 * page is mostly driven by answers that the test sends itself. Checks read the marks on the slots,
 * the recorded calls that open panels, or the requests that went out. Requests are forgotten once
 * read, so the counts are those since the last look.
 */
#include "growth/systems/growth_slots.h"

#include "engine/widgets/label.h"
#include "messages/PlayerSystemIDSpace.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/growth/growth_pages.h"
#include "ui/kit/show_rows.h"

using testing::ElementsAre;

namespace {

struct GrowthWorn : GrowthPages {
    static constexpr int32_t arrayBag = 12000, plainRod = 320011, fineRod = 320001;

    // Type 0 empties the position. The frames carry the change to the client before the next step.
    void lay(int32_t position, int32_t type) const
    {
        part<sandbox::BelongingsServer>().put(session(), position,
                                              type ? sandbox::Belongings::makeItem(type) : nullptr);
        frames();
    }
    void emptyArrayBag() const
    {
        for (int32_t i = 0; i < 20; ++i)
            lay(arrayBag + i, 0);
    }
    // Gives one word for each slot. The order of the questions is the rule: a better piece hides
    // all else, then comes one that could be added, then a worn one, and an empty slot without any
    // offer gives its name.
    static Lines marks()
    {
        Lines texts;
        for (const auto& slot : shownRows<GrowthPageSlot>(shown<GrowthSlots>()->slot_grid))
            texts.push_back(slot->better_go->active() ? "better"
                            : slot->add_go->active()  ? "add"
                            : slot->mIt               ? "worn"
                                                      : read(slot->name_lbl->node()));
        return texts;
    }
};

}

TEST_F(GrowthWorn, FollowTheBagAndTheLevel)
{
    emptyArrayBag();
    // Worn pieces lie two apart, at -3802, -3804 and so on to -3812, and their types run from
    // 320011 to 320016.
    for (int32_t i = 0; i < 6; ++i)
        lay(-3802 - 2 * i, plainRod + i);
    openUnanswered(Array);
    EXPECT_THAT(marks(), ElementsAre("worn", "worn", "worn", "worn", "worn", "worn"));
    // The same type as the one worn in the second slot, so it is no improvement. The fine rod is
    // one for the first slot.
    lay(arrayBag, plainRod + 1);
    lay(arrayBag + 1, fineRod);
    EXPECT_THAT(marks(), ElementsAre("better", "worn", "worn", "worn", "worn", "worn"));
    // Both slots are now bare, but only the second has a piece waiting in the bag, so it says
    // "add" while the third shows its name.
    lay(-3804, 0);
    lay(-3806, 0);
    EXPECT_THAT(marks(), ElementsAre("better", "add", "阵盘", "worn", "worn", "worn"));

    const auto level = make<PlayerSystemIDSpace::PlayerSystemInfo>();
    // Only the system is filled in and the level stays at its default. The bag is unchanged, yet
    // both offers must vanish.
    level->nSystemID = 300;
    replyToWindow(79, 2, level);
    EXPECT_THAT(marks(), ElementsAre("worn", "阵旗", "阵盘", "worn", "worn", "worn"));
}

TEST_F(GrowthWorn, AreWornWithTheirOwnSystem)
{
    emptyArrayBag();
    lay(arrayBag + 3, fineRod);
    openUnanswered(Array);
    tap("slots/add_go");
    const auto asked = requests(Id::cReqBagUseItem);
    ASSERT_EQ(asked.size(), 1);
    // The request carries the position in the bag, the type, a count of 1 and the system 300.
    EXPECT_EQ((asked[0].as<int32_t, int32_t, int32_t, int32_t>()),
              std::tuple(arrayBag + 3, fineRod, 1, 300));
}

TEST_F(GrowthWorn, OpenOnceWithAPageThatWasAskedForThem)
{
    silenceServer();
    SystemOpenUtil::OpenPanel(Mount, Text("1"));
    frames();
    // Recording begins after the page itself was opened, so only the equipment is counted. The
    // first answer opens it, and the second must not do so again.
    const Ref<Calls> opened = replace("UIManager", "Open");
    tell(20000100, 0, 30);
    tell(20000100, 10, 30, PointsWon);
    EXPECT_THAT(opened->made, ElementsAre(testing::HasSubstr("foursystemequippanel")));
}

TEST_F(GrowthWorn, OnlyThePageInSightOpensItsEquipment)
{
    openUnanswered(Mount);
    const Ref<Node> hidden = shown<GrowthSystemData>()->node();
    // A second page that is hidden but could hear the same message. Without a check for sight the
    // panel would be opened twice.
    const Ref<Node> copy = instantiate(hidden, hidden->parent());
    copy->setActive(false);
    const Ref<Calls> opened = replace("UIManager", "Open");
    MsgDispatch::SendMsg("ShowFourSystemEquipPanel", ValueMap{{"tag", 1}, {"clickpos", -3602}},
                         true);
    ASSERT_EQ(opened->made.size(), 1);
    const ValueMap options = opened->arguments[1].to<ValueMap>();
    EXPECT_EQ(options.get("systemId").to<int32_t>(), 200);
    EXPECT_EQ(options.get("clickpos").to<int32_t>(), -3602);
}

TEST_F(GrowthPages, ElixirsSayWhatTheyGiveAndWhatTheyWouldAdd)
{
    const auto elixirs = [](int32_t kind, int32_t taken, int32_t allowed, int32_t more) {
        const auto info = make<funcsystem::SysMedicalInfo>();
        info->nMedicalType = kind;
        info->nNowUse = taken;
        info->nCanUse = allowed;
        info->nNextAdd = more;
        return info;
    };
    openUnanswered(Mount);
    tell(20000100, 0, 30);
    tap("ZZButtonBG");
    EXPECT_TRUE(requests("mount", 104).empty()) << "from the second grade on";
    tell(20000200, 0, 60);
    tap("ZZButtonBG");
    EXPECT_EQ(requests("mount", 104).size(), 1);
    // 17 taken are worth 1700, so 100 each. Of the fifty held only 20 - 17 = 3 may still be taken,
    // which makes +300.
    replyToWindow(2, 2, elixirs(1, 17, 20, 10));
    EXPECT_EQ(read("mUIGrid/value_lbl"), "1700");
    EXPECT_EQ(read("mUIGrid/add_lbl"), "+300") << "fifty are held, and three allowed";
    tap("Button2BG");
    tap("Button1BG");
    EXPECT_EQ(requests("mount", 105).size(), 1);
    EXPECT_TRUE(requests("mount", 104).empty()) << "it is shown already";

    // Five taken of five allowed: 2.5% in all, nothing left to add, and the mark of the full level
    // instead.
    replyToWindow(2, 2, elixirs(2, 5, 5, 0));
    EXPECT_EQ(read("mUIGrid/value_lbl"), "2.5%");
    EXPECT_FALSE(shown("mUIGrid/add_lbl"));
    EXPECT_TRUE(shown("fullLevelGo"));
    tap("UseButtonBG");
    // The second tap falls before the answer and must not eat another one.
    tap("UseButtonBG");
    EXPECT_THAT(sent(), testing::Contains("mount 106 2").Times(1));
    const auto eaten = make<funcsystem::SysMedicalResult>();
    eaten->nResult = 1;
    // A successful answer makes the open window ask for fresh values.
    replyToWindow(2, 3, eaten);
    EXPECT_EQ(requests("mount", 105).size(), 1);
    tap("zzdattribute/close_btn");
    replyToWindow(2, 2, elixirs(2, 5, 5, 0));
    EXPECT_FALSE(shown("fullLevelGo")) << "a late answer, or that of another system";
}

TEST_F(GrowthPages, ATouchBesideTheElixirsClosesThem)
{
    openUnanswered(Mount);
    tell(20000200, 0, 60);
    tap("ZZButtonBG");
    const auto info = make<funcsystem::SysMedicalInfo>();
    info->nMedicalType = 1;
    replyToWindow(2, 2, info);
    pass(0.5);
    EXPECT_TRUE(shown("zzdattribute/close_btn"));
    // The touch goes down and up near the corner in two separate frames, as a real tap would.
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{0, phase, {5, 5}});
        frames(1);
    }
    EXPECT_FALSE(shown("zzdattribute/close_btn"));
}
