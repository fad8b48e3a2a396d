/*
 * Starts animations on interface nodes and asks for visual effects. Shaking, blinking and turning
 * act directly on the node that is handed in and return at once, while the motion goes on over
 * later frames. Effects take one of two ways: a node from a pool that is returned to the caller,
 * or a request to the effect manager that answers through a callback.
 */
#include "assets/pools/pool_manager.h"
#include "core/global.h"
#include "engine/animation/animator.h"
#include "engine/widgets/tweener.h"
#include "engine/widgets/widget.h"
#include "ui/assets/ui_effect_manager.h"
#include "ui/assets/ui_effect_node.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"

#include <numbers>

// Turns the node to and fro twice in 0.4 seconds while the swing dies away. At an eighth of the
// time the sine is 1 and the angle 16 * 0.875 = 14 degrees. At the end the factor is 0, so the
// node stops upright whatever its angle was before.
static void wobble(const Ref<Node>& node)
{
    constexpr float degrees = 16, swings = 4 * std::numbers::pi_v<float>, seconds = 0.4f;
    const auto turn = [node](float share) {
        node->setLocalEuler({0, 0, degrees * std::sin(share * swings) * (1 - share)});
    };
    Tweens::number([] { return 0.f; }, turn, 1, seconds, node)->ease(Ease::Linear);
}

void Global::DoShake(const Ref<Node>& node)
{
    // The clip is the preferred way to shake. Without it the motion is computed, so the node needs
    // no player.
    if (!InterfaceRoot::current()->mShakeAnimClip)
        return wobble(node);
    Ref<ClipPlayer> player = node->component<ClipPlayer>();
    // The player stays on the node, and later shakes use it again.
    if (!player)
        player = node->add<ClipPlayer>();
    player->addClip(InterfaceRoot::current()->mShakeAnimClip, "shake");
    player->play("shake");
}

void Global::AddSelectTween(const Ref<Node>& node)
{
    const Ref<AlphaTween> tween = AlphaTween::begin(node, 0.7f, 1);
    tween->from = 0.3f;
    // The opacity runs back and forth between 0.3 and 1, and nothing here ends it.
    tween->style = Tweener::Style::PingPong;
}

void Global::DoTurntableAnim(const Ref<Node>& arrow_tf, float end_rat_z, int32_t loop_count,
                             float duration, bool clockwise, const Callback<>& completed)
{
    const float turns = 360.f * float(loop_count);
    // Both ways stop at the same direction. For an end of 90 degrees and 2 loops the target is 90
    // - 360 - 720 = -990 clockwise and 90 + 720 = 810 otherwise, and both equal 90 after whole
    // turns. The extra 360 keeps a clockwise turn going backwards even with no loops, if the arrow
    // starts at 0 and the end lies below 360.
    const float angle = clockwise ? end_rat_z - 360 - turns : end_rat_z + turns;
    Tweens::rotate(arrow_tf, {0, 0, angle}, duration, true)
        ->ease(Ease::OutSine)
        ->onComplete(completed);
}

Ref<UIEffectNode> Global::ShowUIEffectPanel(const Text& effect_name, float duration,
                                            float interval_time, float begin_delayTime,
                                            bool isScene, const Callback<>& disposed)
{
    UIManager::ChangeSpecificLayer(InterfaceRoot::current()->uiEffectPanel,
                                   UILayerType::Foreground);
    const Ref<Node> pooled = PoolManager::Instance()->Spawn("UIEffectPool");
    // The result is null if the pool gives no node or the node has no UIEffectNode. In that case
    // the effect isn't started and disposed isn't handed on, so a caller can't rely on it for
    // cleaning up.
    const Ref<UIEffectNode> effect = pooled ? pooled->component<UIEffectNode>() : nullptr;
    if (effect)
        effect->SetEffect(effect_name, duration, interval_time, begin_delayTime, isScene, disposed);
    return effect;
}

// The sprite must exist: its node becomes the parent of the effect. The loaded node reaches the
// caller only through loadDoneAction.
void Global::LoadEffect(const Text& effect_name, const Ref<Sprite>& center_spr,
                        const Callback<Ref<Node>>& loadDoneAction)
{
    const auto request = make<UIEffectParam>();
    request->effectName = effect_name;
    request->uiCenterSprite = center_spr;
    request->parentTf = center_spr->node();
    request->loadDoneAction = loadDoneAction;
    UIEffectManager::Instance().LoadUIEffect(request);
}
