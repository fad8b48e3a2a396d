#include "actors/hero/player3d_main.h"
#include "actors/sitting/sitting.h"
#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/templates/binding.h"
#include "engine/widgets/events.h"
#include "engine/widgets/quick_taps.h"
#include "growth/god_souls/soul_cell.h"
#include "items/cells/pub_item_init_data.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "tests/whole/opened.h"
#include "tests/whole/sight.h"
#include "ui/dialog/comm_tip_data.h"
#include "world/map/display_map.h"

using sandbox::Finger::middleOf, sandbox::Finger::reachable, sandbox::Request;

namespace {

// A player taps a button two or five times where one tap was meant.
struct DoubleTap : Opened, testing::WithParamInterface<int> {
    static inline int clicks = 0;  // those that a template or a node's owner listens to

    DoubleTap()
    {
        Ui::setAfterClick([](const Ref<Node>&) { ++clicks; });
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
    // Returns whether the button is made for quick taps, or does something else for two taps.
    static bool isForQuickTaps(const Ref<Node>& button)
    {
        const Ref<SoulCell> soul = button->above<SoulCell>();
        return button->component<QuickTaps>() || EventBinding::has(*button, "doubleClick") ||
               (button->hasEvents() && button->events().doubleClick) ||
               (soul && soul->doubleTapped);
    }

    // Returns whether the hero makes the request by himself, and not because of the tap.
    static bool isHisOwn(const Request& request)
    {
        constexpr int32_t deeds[] = {Id::cReqSlowWalk, Id::cReqTurn,      Id::cReqPickUp,
                                     Id::cReqUseSkill, Id::cReqFreshHPMP, Id::cReqCollectPlant};
        constexpr int32_t sitDown = 100;  // when he has nothing to do
        return std::ranges::count(deeds, request.id) ||
               (request.system == LogicLibrary::SittingLogic::protoFileName &&
                request.number == sitDown);
    }
    // Two taps on the cell of an item put the item on, or take it off.
    static bool wearsOrTakesOff(const Request& request)
    {
        return request.id == Id::cReqBagUseItem || request.id == Id::cReqUndressItem;
    }
    // Returns whether the request asks for the goods of a shop or for the list of teams. Both ask
    // each time they open, and many buttons lead there.
    static bool isList(const Request& request)
    {
        constexpr int32_t listGoods = 100;
        return (request.system == "shop" && request.number == listGoods) ||
               request.id == Id::C_S_Group_Get_Group_List_By_Type;
    }
    static Text textOf(const Request& request)
    {
        return fmt::format("{} {} {} {}", request.id, request.system, request.number,
                           fmt::join(request.fields, " "));
    }

    void noteQuestions()
    {
        for (const Request& request : requests())
            questions.insert(textOf(request));
    }

    // The first tap's frame takes half a second, and its answer comes before the second tap.
    void tapFiveTimes(const Text& place, const Ref<Node>& button)
    {
        if (isForQuickTaps(button))
            return;
        noteQuestions();
        const bool isItem = bool(button->above<PubItemInitData>());
        const Vec2 pixel = middleOf(button);
        const Ref<Node> tapped = Ui::nodeAt(pixel);
        const Ref<TipParam> question = CommTipData::current();
        tapAt(pixel);
        sandbox::HeldClock::step(0.5);
        frames(3);
        touch(Phase::Began, pixel);
        requests();
        clicks = 0;
        touch(Phase::Ended, pixel);
        for (const Request& request : requests())
            EXPECT_TRUE(clicks == 0 || isHisOwn(request) || (isItem && wearsOrTakesOff(request)) ||
                        questions.contains(textOf(request)))
                << "the second tap on " << place << " sends " << textOf(request);

        for (const double pause : {0.2, 0.29, 0.2}) {
            for (int third = 0; third < 3; ++third)
                sandbox::HeldClock::step(pause / 3);
            touch(Phase::Began, pixel);
            const bool stays = Ui::nodeAt(pixel) == tapped && CommTipData::current() == question;
            clicks = 0;
            touch(Phase::Ended, pixel);
            EXPECT_TRUE(clicks == 0 || stays)
                << "quick taps on " << place << " reach what has come up there";
        }
        settle(0.4);
        requests();
    }

    std::set<Text> questions;  // what the windows have asked the server when they opened
};

TEST_P(DoubleTap, IsOneTapAndSoAreFive)
{
    // Skips the turning of the diamond turntable. A wheel that still turns would refuse the first
    // tap and take the second.
    Settings::set("Xinayuzhuanpan_JumpAni", 1);
    constexpr int windowsBehind = 1;
    const Act act = [this](const Text& place, const Ref<Node>& button) {
        tapFiveTimes(place, button);
        if (const Ref<Node> sure = reachable("RButton_btn"))
            tapFiveTimes("sure after " + place, sure);
    };
    forEachButton(GetParam(), act, windowsBehind);
}

// On a slow line the answer to the first tap comes after the second tap.
struct LateAnswer : DoubleTap {
    static constexpr double lateness = 3;

    static void wait(int tenths)
    {
        for (; tenths > 0; --tenths)
            sandbox::HeldClock::step(0.1);
    }
    // Returns what the player owns: his money by its kind, and each item by its position.
    auto belongings() const
    {
        const auto& own = session().role->state<sandbox::Belongings>();
        std::map<int32_t, Bytes> pieces;
        for (const auto& [place, piece] : own.items)
            pieces[place] = sandbox::BelongingsServer::listed(piece);
        return std::pair(own.money, pieces);
    }
    static bool isAmong(const std::vector<Request>& others, const Request& request)
    {
        const auto kind = [](const Request& of) { return std::tie(of.id, of.system, of.number); };
        return std::ranges::any_of(others,
                                   [&](const Request& of) { return kind(of) == kind(request); });
    }

    void tapAgainTooSoon(const Text& place, const Ref<Node>& button)
    {
        if (isForQuickTaps(button))
            return;
        noteQuestions();
        if (DisplayMap::mTarget)
            DisplayMap::mTarget->StopAutoMove();  // ends auto-combat too, which would bring money
        const Vec2 pixel = middleOf(button);
        const Sight untouched = Sight::ofWindows();
        server->latency = lateness;
        tapAt(pixel);
        if (const std::vector<Request> first = requests(); !first.empty()) {
            const bool showsItself = !untouched.differenceTo(Sight::ofWindows()).empty();
            wait(25);
            requests();
            tapAt(pixel);
            std::vector<Request> again = requests();
            std::erase_if(again, [&](const Request& request) {
                return !isAmong(first, request) || isHisOwn(request) || isList(request) ||
                       questions.contains(textOf(request));
            });
            if (again.empty())
                wait(32);  // lets the answers arrive that are still on their way
            else if (changesSomething(showsItself))
                ADD_FAILURE() << place << " sends twice " << textOf(again.front());
        }
        server->latency = 0;
        settle(0.4);
        requests();
    }

    // Returns whether the two taps have changed something, and not only asked a question. A
    // question leaves purse and bag as they are, and its second answer shows what the first answer
    // has shown. If the first tap has changed the picture at once, as it sets a tick, the second
    // tap may take that back.
    bool changesSomething(bool showsItself)
    {
        wait(3);
        const auto before = belongings();
        frames(15);  // the first answer arrives
        const auto after = belongings();
        wait(10);
        frames(50);  // long lists fill frame by frame
        const Sight once = Sight::ofWindows();
        const auto then = belongings();
        frames(80);  // the second answer arrives
        return after != before || belongings() != then ||
               (!showsItself && !once.differenceTo(Sight::ofWindows()).empty());
    }
};

TEST_P(LateAnswer, LetsNothingBeDoneTwice)
{
    forEachButton(GetParam(), [this](const Text& place, const Ref<Node>& button) {
        tapAgainTooSoon(place, button);
        if (const Ref<Node> sure = reachable("RButton_btn"))
            tapAgainTooSoon("sure after " + place, sure);
    });
}

INSTANTIATE_TEST_SUITE_P(Part, DoubleTap, Opened::inParts(), testing::PrintToStringParamName());
INSTANTIATE_TEST_SUITE_P(Part, LateAnswer, Opened::inParts(), testing::PrintToStringParamName());

}
