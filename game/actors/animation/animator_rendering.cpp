/*
 * Controls how a figure's renderers look: brightness, transparency, visibility, shaders and
 * shadow. The methods work on the shared list renders, which may have empty entries. A flash of
 * light runs over many frames: ToLight prepares its numbers and onFrame plays it. Hiding and
 * showing also switch the particle effects, so that these do not stay behind without their figure.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/effects/particle_effect_control.h"
#include "actors/models/renderer_settings.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/render/renderer.h"

namespace {

constexpr float coveredAlpha = 0.51f;

}

void Player3DAnimator::ForeachRenderer(const Callback<Ref<Renderer>>& action)
{
    // An empty entry is logged and skipped, so the action never gets a null renderer.
    for (int i = 0; i < renders.size(); ++i)
        if (renders[i])
            action(renders[i]);
        else
            LoggerHelper::Error(node()->name() + " ==>renders 有空值！！i =" + std::to_string(i));
}

void Player3DAnimator::ForeachAutoMaterial(const Callback<Ref<Material>>& action)
{
    ForeachRenderer([&](const Ref<Renderer>& renderer) {
        for (const Ref<Material>& material : renderer->materials())
            if (material)
                action(material);
    });
}

void Player3DAnimator::ForeachSharedMaterial(const Callback<Ref<Material>>& action)
{
    // The shared material is passed on unchecked, so the action must be able to take null.
    ForeachRenderer([&](const Ref<Renderer>& renderer) { action(renderer->sharedMaterial()); });
}

void Player3DAnimator::ToLight(int32_t bright_scale)
{
    constexpr float frames = 20;
    // A scale of 50 gives a range of 2, a pivot of 1 and an interval of 0.1, so the flash takes
    // about 20 frames. A new call starts it from the beginning.
    LIGHT_RANGE = float(bright_scale) / 100 * 4;
    HALF_LIGHT_PIVOT = LIGHT_RANGE / 2;
    INTERVAL = LIGHT_RANGE / frames;
    _lightValue = 0;
}

void Player3DAnimator::onFrame()
{
    // Outside the range no flash is running. A scale of 0 makes the range 0, so that flash never
    // begins.
    if (_lightValue < 0 || _lightValue >= LIGHT_RANGE)
        return;
    // The brightness rises to the pivot and falls again: with a range of 2, both 0.5 and 1.5 give
    // 0.5.
    SetLightNew(_lightValue < HALF_LIGHT_PIVOT ? _lightValue : 2 * HALF_LIGHT_PIVOT - _lightValue);
    _lightValue += INTERVAL;
}

void Player3DAnimator::SetLight(float value)
{
    ForeachAutoMaterial(
        [value](const Ref<Material>& material) { material->setNumber("_Bright", value); });
}

void Player3DAnimator::SetLightNew(float value)
{
    // Empty entries are skipped without a log, which ForeachRenderer would write in each frame of
    // a flash.
    for (const Ref<Renderer>& renderer : renders)
        if (renderer && renderer->sharedMaterial())
            renderer->material()->setNumber("_Bright", value);
}

void Player3DAnimator::ToAlpha()
{
    SetRendererAlpha(coveredAlpha);
}

void Player3DAnimator::ToSolid()
{
    SetRendererAlpha(1);
}

void Player3DAnimator::SetRendererAlpha(float alpha)
{
    ForeachAutoMaterial([alpha](const Ref<Material>& material) {
        // Only the first of these properties that a material has is set. A colour becomes white
        // with the new alpha, so an earlier tint is lost.
        if (material->has("_TintColor"))
            material->setColor("_TintColor", {1, 1, 1, alpha});
        else if (material->has("_Color"))
            material->setColor("_Color", {1, 1, 1, alpha});
        else if (material->has("_aphla"))
            material->setNumber("_aphla", alpha);
    });
}

void Player3DAnimator::ToHide()
{
    ForeachRenderer([](const Ref<Renderer>& renderer) { renderer->visible = false; });
    OnSettingEffectActive(false);
}

void Player3DAnimator::ToShow()
{
    ForeachRenderer([](const Ref<Renderer>& renderer) { renderer->visible = true; });
    OnSettingEffectActive(true);
}

void Player3DAnimator::setShown(bool shown)
{
    if (shown)
        ToShow();
    else
        ToHide();
}

void Player3DAnimator::OnSettingEffectActive(bool ishow)
{
    if (!particleEffectControl)
        return;
    particleEffectControl->EffectLayerControl(ishow);
    particleEffectControl->PlayIdleEffect(ishow);
}

void Player3DAnimator::SetMainShader(bool ismain)
{
    showThroughWalls(renders, ismain);
}

void Player3DAnimator::SetMainGhostShader(bool ismain)
{
    for (const Ref<Renderer>& renderer : renders)
        if (renderer && renderer->sharedMaterial())
            Global::SetMainGhostShader(renderer->material(), ismain);
}

void Player3DAnimator::SetBodyShadow(bool isUseShadow)
{
    mIsUseShadow = isUseShadow;
    castShadow(renders, isUseShadow, mCacheLayer);
}

void Player3DAnimator::OneKeySetAllPoint()
{
    const auto point = [this](const char* name) { return Global::FindChild(node(), name); };
    headBone = point("plot1");
    weaponLPoint = point("plot2");
    weaponRPoint = point("plot3");
    wingPoint = point("plot4");
    waistPoint = point("plot5");
    // A model without mountpt0 falls back to mountpt. A name that is not found leaves its point as
    // whatever FindChild returns.
    mountPoint = point("mountpt0") ? point("mountpt0") : point("mountpt");
    mountPoint1 = point("mountpt1");
    mountPoint2 = point("mountpt2");
}

// Called by onCreate before the shader is set; here it leaves renders as it is.
void Player3DAnimator::CollectRender() {}
