/*
 * Tests the panel of a bonfire with the server silenced. tell() hands it the state of a fire as
 * one text, and said() collects the words that the client sends back, each with the number of its
 * fire. Since said() takes them away, each check sees only what is new.
 */
#include "activities/bonfire/toast.h"
#include "tests/kit/playing.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Bonfire : Playing {
    Bonfire() { silenceServer(); }

    void tell(uint32_t fire, const Text& state) const
    {
        constexpr int32_t window = 3, open = 0;
        reply(Id::cResNPCTalkWindow, fire, window, open, state);
        frames(10);
    }
    std::vector<std::string> said()
    {
        std::vector<std::string> lines;
        for (const sandbox::Request& request : requests(Id::cReqNPCTalk)) {
            const auto [npc, words] = request.as<uint32_t, Text>();
            lines.push_back(std::to_string(npc) + " " + words);
        }
        return lines;
    }
};

TEST_F(Bonfire, ShowsWhatItSaysAlsoWhenPartsAreMissing)
{
    // The part after the question mark is hexadecimal, and its bit 400 chooses the button: 400 and
    // 7ff have it, 3ff and 0 don't, and a missing part counts as 0.
    const struct {
        const char *state, *time, *button;
    } cases[] = {{"12_30_500?400", "30", "guanbikaohuo"},
                 {"12_30_500?3ff", "30", "kaishikaohuo"},
                 {"12_30_500?7ff_1", "30", "guanbikaohuo"},
                 {"12_30_500?0", "30", "kaishikaohuo"},
                 {"12__500?400", "", "guanbikaohuo"},
                 {"12_0_500?400", "0", "guanbikaohuo"},
                 {"12", "", "kaishikaohuo"}};
    for (const auto& [state, time, button] : cases) {
        tell(77, state);
        const auto panel = shown<Toast>();
        ASSERT_TRUE(panel) << state;
        EXPECT_EQ(panel->POINT->text(), "12") << state;
        EXPECT_EQ(panel->TIME->text(), time) << state;
        EXPECT_EQ(panel->STARTButtonBG->spriteName(), button) << state;
    }
}

TEST_F(Bonfire, HearsEachWishOnce)
{
    tell(77, "1_30_5?0");
    said();
    tap("STARTButtonBG");
    // No answer has come yet, so the second tap says nothing.
    tap("STARTButtonBG");
    EXPECT_THAT(said(), ElementsAre("77 kaishi"));
    tell(77, "1_30_5?400");
    tap("STARTButtonBG");
    EXPECT_THAT(said(), ElementsAre("77 guanbi"));
}

TEST_F(Bonfire, TakesMoreCharcoalAndIsAskedHowItBurnsThoughItSaysNothing)
{
    tell(77, "1_30_5?0");
    tap("JIATANButtonBG");
    pass(9);
    said();
    tap("few_btn");
    tap("few_btn");
    EXPECT_THAT(said(), ElementsAre("77 jiaxt"));
    // This passes the tenth second since the fire spoke, so the regular question is sent, and
    // charcoal can be added again.
    pass(2.5);
    EXPECT_THAT(said(), ElementsAre("77 101"));
    tap("few_btn");
    EXPECT_THAT(said(), ElementsAre("77 jiaxt"));
}

TEST_F(Bonfire, IsAskedEveryTenSecondsHowItBurns)
{
    tell(77, "1_30_5?0");
    said();
    pass(9);
    EXPECT_THAT(said(), IsEmpty());
    // Nine and twelve seconds make 21, so questions fall due at 10 and 20.
    pass(12);
    EXPECT_THAT(said(), ElementsAre("77 101", "77 101"));
}

}
