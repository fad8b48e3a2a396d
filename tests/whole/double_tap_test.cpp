#include "engine/platform/input.h"
#include "engine/templates/binding.h"
#include "engine/widgets/events.h"
#include "engine/widgets/quick_taps.h"
#include "sandbox/tour/finger.h"
#include "tests/whole/opened.h"

using sandbox::Finger::middleOf, sandbox::Finger::reachable, sandbox::Request;

namespace {

// A player taps twice where once was meant.
struct DoubleTap : Opened, testing::WithParamInterface<int> {
    static inline int clicks = 0;  // that somebody has heard of

    DoubleTap()
    {
        Ui::setAfterClick([] { ++clicks; });
    }

    static void touch(Phase phase, Vec2 place)
    {
        Input::feed(Touch{0, phase, place});
        frames(1);
    }
    static void tapAt(Vec2 place)
    {
        touch(Phase::Began, place);
        touch(Phase::Ended, place);
    }
    static bool isForQuickTaps(const Ref<Node>& button)
    {
        return button->component<QuickTaps>() || EventBinding::has(*button, "doubleClick") ||
               (button->hasEvents() && button->events().doubleClick);
    }

    // What the hero does in the world meanwhile, and what two taps on a piece are for.
    static bool isHisOwn(const Request& request)
    {
        constexpr int32_t deeds[] = {Id::cReqSlowWalk,   Id::cReqTurn,       Id::cReqPickUp,
                                     Id::cReqUseSkill,   Id::cReqFreshHPMP,  Id::cReqCollectPlant,
                                     Id::cReqBagUseItem, Id::cReqUndressItem};
        return std::ranges::count(deeds, request.id);
    }
    static Text textOf(const Request& request)
    {
        return fmt::format("{} {} {} {}", request.id, request.system, request.number,
                           fmt::join(request.fields, " "));
    }

    // With an answer between the two.
    void tapTwice(const Text& place, const Ref<Node>& button)
    {
        if (isForQuickTaps(button))
            return;
        for (const Request& request : requests())
            questions.insert(textOf(request));
        const Vec2 pixel = middleOf(button);
        tapAt(pixel);
        frames(5);
        touch(Phase::Began, pixel);
        requests();
        clicks = 0;
        touch(Phase::Ended, pixel);
        for (const Request& request : requests())
            EXPECT_TRUE(clicks == 0 || isHisOwn(request) || questions.contains(textOf(request)))
                << "the second tap on " << place << " sends " << textOf(request);
        frames(20);
        requests();
    }

    std::set<Text> questions;  // of the windows, when they open
};

TEST_P(DoubleTap, IsOneTap)
{
    forEachButton(GetParam(), [this](const Text& place, const Ref<Node>& button) {
        tapTwice(place, button);
        if (const Ref<Node> sure = reachable("RButton_btn"))
            tapTwice("sure after " + place, sure);
    });
}

INSTANTIATE_TEST_SUITE_P(Part, DoubleTap, Opened::inParts(), testing::PrintToStringParamName());

}
