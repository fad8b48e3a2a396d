/*
 * Plays by random deeds such as opening functions, tapping and swiping. playOn draws the deeds,
 * and each one first draws its target and then goes through attempt, which prints it, sets the
 * alarm and runs it guarded. Targets are drawn beforehand so that the printed line can name them.
 */
#include "tests/whole/random_play.h"

#include "engine/platform/device.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

#include <unistd.h>

int fromEnvironment(const char* name, int otherwise)
{
    // A variable that is set but holds no number gives 0, not the other value.
    return std::getenv(name) ? std::atoi(std::getenv(name)) : otherwise;
}

RandomPlay::RandomPlay(Player player) : Playing(player)
{
    Device::setup().openExternal = [](const Text&) { return true; };
    // The request may be asked after this object is gone, so it holds only a weak pointer. It
    // returns false while the object lives and true afterwards.
    App::addQuitRequest([isOn = std::weak_ptr(isOn_)] { return isOn.expired(); });
}

RandomPlay::~RandomPlay()
{
    // Cancels the pending alarm, which would otherwise end the program during a later test.
    alarm(0);
}

void RandomPlay::attempt(const Text& deed, const Deed& act)
{
    constexpr unsigned longestSeconds = 120;
    fmt::print(stderr, "random play: {}\n", deed);
    // A new alarm replaces the pending one, so each deed has 120 seconds for itself.
    alarm(longestSeconds);
    guard(deed, act);
    frames(3);
}

void RandomPlay::playOn(std::span<const Deed> deeds)
{
    // There must be at least one deed, since below() divides by their number.
    for (int left = fromEnvironment("PLAY_DEEDS", 300); left > 0 && isInGame(); --left)
        deeds[random.below(deeds.size())]();
}

bool RandomPlay::isInGame() const
{
    return Global::uiMsgReceive->isInGame && !server->players().empty();
}

void RandomPlay::openFunction()
{
    const int32_t uid = anyOf(JsonDB::system_openDBDict.keys().view());
    attempt(fmt::format("opens function {}", uid), [&] { SystemOpenUtil::OpenPanel(uid); });
}

static Text pathOf(const Ref<Node>& node)
{
    const Ref<Node> above = node->parent();
    return above ? pathOf(above) + "/" + node->name() : node->name();
}

void RandomPlay::tapWidget(int times)
{
    std::vector<Ref<Node>> reached;
    // The finger must hit the collider's own node here. One that is covered, even by its own
    // child, isn't chosen.
    for (const Ref<Collider>& collider : root->allBelow<Collider>())
        if (Ui::nodeAt(sandbox::Finger::middleOf(collider->node())) == collider->node())
            reached.push_back(collider->node());
    if (reached.empty())
        return;
    const Ref<Node> widget = anyOf(reached);
    attempt(fmt::format("taps {} x{}", pathOf(widget), times), [&] {
        // The place is found once, so further taps hit whatever the first one has brought there.
        const Vec2 place = sandbox::Finger::middleOf(widget);
        for (int tap = 0; tap < times; ++tap)
            swipe(place, place);
    });
}

void RandomPlay::swipeAnywhere()
{
    // About half of the swipes end where they began, which makes them taps.
    const Vec2 from = anyPixel(), to = random.below(2) ? from : anyPixel();
    attempt(fmt::format("swipes at {}, {}", from.x, from.y), [&] { swipe(from, to); });
}

void RandomPlay::closeAll()
{
    attempt("closes all", [] { UIManager::CloseAll(); });
}

void RandomPlay::wait()
{
    attempt("waits", [] { pass(2); });
}

Vec2 RandomPlay::anyPixel()
{
    // Braces fix the order of the draws, x before y, so a seed leads to the same pixels.
    return {float(random.below(size_t(Device::screenWidth()))),
            float(random.below(size_t(Device::screenHeight())))};
}

void RandomPlay::swipe(Vec2 from, Vec2 to)
{
    for (const Touch& touch :
         {Touch{0, Phase::Began, from}, Touch{0, Phase::Moved, to}, Touch{0, Phase::Ended, to}}) {
        Input::feed(touch);
        // Each phase gets a frame of its own, so the game sees the touch begin, move and end one
        // after the other.
        frames(1);
    }
}
