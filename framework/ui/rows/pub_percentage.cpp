/*
 * Fills a globe, drawn by a loaded effect, up to a percentage. The effect arrives in takeEffect(),
 * and the routines that fill and paint wait in loaded() until then, so the setters can be called
 * earlier. A fill raises the liquid's height in the material and the surface node frame by frame,
 * while shapeSurface() fits the surface's width to the level. targetNumValue and aniIsOver
 * remember an unfinished fill for onEnable().
 */
#include "ui/rows/pub_percentage.h"

#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/animation/tween.h"
#include "engine/render/renderer.h"
#include "engine/widgets/widget.h"

namespace {

constexpr const char* height = "_height";
constexpr float nearlyFull = 95;  // percent; above this the liquid has no surface

// Returns the width of the globe where the liquid's surface stands.
float widthAt(float percent)
{
    constexpr struct {
        float upTo, width;
    } widths[] = {{0, 0},      {10, 0.6f},  {20, 0.8f}, {30, 0.9f}, {40, 0.95f},
                  {60, 1.03f}, {70, 0.95f}, {80, 0.9f}, {90, 0.7f}};
    // The first band that reaches the percentage counts: 35 falls into the band up to 40 and gives
    // 0.95. Past the last band, 92 gives 0.5, and 95 gives 0.
    for (const auto& band : widths)
        if (percent <= band.upTo)
            return band.width;
    return percent < nearlyFull ? 0.5f : 0;
}

}

void PubPercentageData::onStart()
{
    Global::LoadEffect(EFFECT_NAME, effectParent_tf->component<Sprite>(),
                       {this, &PubPercentageData::takeEffect});
}

void PubPercentageData::takeEffect(const Ref<Node>& effect)
{
    isLoadDone = true;
    go_high = effect->findBelow("0_high");
    go_rippleParent = effect->findBelow("rippleParent");
    mHighMaterial = go_high->component<Renderer>()->material();
    mRippleMaterial = go_rippleParent->below<MeshRenderer>(true)->material();
    drain();
}

void PubPercentageData::SetPercentageNum(int32_t percent)
{
    // An earlier fill has to stop first, or two routines would move the same liquid.
    stopRoutine(countdown);
    aniIsOver = percent < 1;
    // The target is kept even if the globe is hidden and no routine starts, so that onEnable() can
    // start it.
    targetNumValue = aniIsOver ? noTarget : percent;
    if (aniIsOver)
        drain();
    else if (node()->activeInTree())
        countdown = startRoutine(fill(percent));
}

// The filling has stopped when the globe was hidden, and begins again.
void PubPercentageData::onEnable()
{
    if (!aniIsOver && targetNumValue != noTarget)
        SetPercentageNum(targetNumValue);
}

// Empties the globe at once. This may run before the effect has loaded, hence the checks.
void PubPercentageData::drain()
{
    if (mHighMaterial)
        mHighMaterial->setNumber(height, 0);
    if (!go_rippleParent)
        return;
    // A width tween or a delayed hideSurface() left from the last fill would otherwise change the
    // surface after this reset.
    Tweens::kill(go_rippleParent);
    cancelCalls("hideSurface");
    surfaceWidth = 0;
    go_rippleParent->setLocalPosition({0, rippleYInitPos});
    go_rippleParent->setLocalScale({0, 1, 1});
    go_rippleParent->setActive(true);
}

Routine PubPercentageData::fill(int32_t percent)
{
    co_await loaded();
    if (!mHighMaterial || !mRippleMaterial)
        co_return;
    const float share = float(percent) * 0.01f;
    // With the default sizes, 50 percent gives a target of 0.5 and a targetY of -33 + 33 = 0.
    const float target = highMaxNum * share, targetY = rippleYInitPos + rippleYPosMaxNum * share;
    float current = mHighMaterial->number(height), y = go_rippleParent->localPosition().y;
    for (;;) {
        mHighMaterial->setNumber(height, current);
        TransformUtil::SetY(go_rippleParent, y);
        shapeSurface(current * 100);
        co_await nextFrame();
        // Liquid and surface move at their own pace, so both must have arrived. At speed 1, half a
        // globe takes the liquid about 50 frames and the surface about 55.
        if (current >= target && y >= targetY)
            break;
        if (y < targetY)
            y += speed * 0.6f;
        if (current < target)
            current += speed * 0.01f;
    }
    if (target > 0)
        mHighMaterial->setNumber(height, current + 0.05f);
    aniIsOver = true;
    // Without a target, showing the globe again doesn't repeat a finished fill.
    targetNumValue = noTarget;
}

void PubPercentageData::shapeSurface(float percent)
{
    const Ref<Node> surface = go_rippleParent;
    // This runs on every frame of a fill, so the pending call is checked to flatten the surface
    // and schedule its hiding once.
    if (percent >= nearlyFull && surface->active() && !isCallPending("hideSurface")) {
        TransformExpand::BQSetScaleXY(surface, surface->localScale().x, 0.7f);
        callLater("hideSurface", 0.2f);
    }
    // A new tween starts just when the level enters a band of another width. Starting one on each
    // frame would keep setting the 0.9 seconds back.
    if (surfaceWidth == widthAt(percent))
        return;
    surfaceWidth = widthAt(percent);
    Tweens::kill(surface);
    Tweens::number([=] { return surface->localScale().x; },
                   [=](float width) { TransformUtil::SetScaleX(surface, width); }, surfaceWidth,
                   0.9f, surface);
}

void PubPercentageData::hideSurface()
{
    SceneNodeExpand::BQHide(go_rippleParent);
}

void PubPercentageData::SetSpeed(float speed)
{
    // A speed of 0 or less would never bring fill() to its target, so it becomes 1.
    this->speed = speed > 0 ? speed : 1;
}

void PubPercentageData::SetHighColor(float r, float g, float b, float a)
{
    stopRoutine(highColor);
    highColor = startRoutine(
        paint(&PubPercentageData::mHighMaterial, "_node_1927", BQUtil::BuildColor(r, g, b, a)));
}

void PubPercentageData::SetRippleColor(float r, float g, float b)
{
    // A colour that still waits for the effect must not be painted over this newer one.
    stopRoutine(rippleColor);
    rippleColor = startRoutine(
        paint(&PubPercentageData::mRippleMaterial, "_Color", BQUtil::BuildColor(r, g, b, 255)));
}

// Takes a pointer to the member, not the material itself, because the member is still null when a
// colour is set before loading; it is read after the wait.
Routine PubPercentageData::paint(Ref<Material> PubPercentageData::* material, Text property,
                                 Color color)
{
    co_await loaded();
    if (this->*material)
        (this->*material)->setColor(property, color);
}

Routine PubPercentageData::loaded()
{
    while (!isLoadDone)
        co_await nextFrame();
}

void PubPercentageData::SetDepth(int32_t depth)
{
    effectParent_tf->component<Sprite>()->setDepth(depth);
    SceneNodeExpand::BQHideShow(node());
}
