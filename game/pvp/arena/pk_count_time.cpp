/*
 * Plays the opening of a duel in two stages on the same node. The banner's slides take two seconds
 * together, and only when they end does the countdown start, which then drives show. At zero show
 * closes the panel, so nobody else has to.
 */
#include "pvp/arena/pk_count_time.h"

#include "core/global.h"
#include "engine/animation/tween.h"
#include "engine/widgets/panel.h"
#include "ui/panels/ui_manager.h"

static constexpr float beyondTheEdge = 100;

static float toTheEdge()
{
    return Global::mRTAnchor->node()->localPosition().x + beyondTheEdge;
}

void PKCOUNTTIME::onStart()
{
    constexpr int32_t seconds = 7;
    const auto slideTo = [this](float x, float duration) {
        return Tweens::moveLocalX(node(), x, duration)->ease(Ease::Linear);
    };
    node()->setLocalPosition({-toTheEdge(), 0, 0});
    Tweens::sequence()
        ->append(slideTo(-80, 0.5f))
        ->append(slideTo(80, 1))
        ->append(slideTo(toTheEdge(), 0.5f))
        ->call({this, [this] { count.start(seconds, {this, &PKCOUNTTIME::show}); }});
}

// Shows the last seconds. The 5 comes after a second, and after the 1 a closing picture slides out.
void PKCOUNTTIME::show(int32_t left)
{
    constexpr int32_t first = 5;
    if (left == 0)
        return UIManager::Close("pkcounttime");
    // The number shown is one behind the time left: 7 gives 6 and is skipped, 6 shows countdown5,
    // 2 shows countdown1, and 1 shows countdown0, which slides out.
    const int32_t digit = left - 1;
    if (digit > first)
        return;
    Tex->setSpriteName("countdown" + std::to_string(digit));
    Tex->fitToPixels();
    // The banner has ended beyond the right edge, so the node must return to the middle.
    node()->setLocalPosition({});
    if (digit == 0)
        Tweens::moveLocalX(node(), toTheEdge(), 0.7f)->ease(Ease::Linear);
    else {
        node()->setLocalScale(Vec3(10, 10, 1));
        Tweens::scale(node(), Vec3(1, 1, 1), 1)->ease(Ease::Linear);
    }
}
