/*
 * Fits particles to the interface around them. One class hands a layer or a queue number to a list
 * of controllers. The other looks for a soft-clipping panel when it starts, then gives the
 * renderers below its node a clipping shader and the panel's rectangle.
 */
#include "actors/effects/interface_particles.h"

#include "core/diagnostics/log.h"
#include "engine/render/renderer.h"
#include "engine/widgets/panel.h"
#include "ui/assets/render_order.h"

void ParticleRenderQ::SetRenderQ(int32_t RenderQ, bool SetLayer)
{
    for (const Ref<SortingLayerController>& particles : AllParticle)
        if (particles && SetLayer) {
            particles->mLayer = "Layer 1";
            particles->mUpdate = true;
        } else if (particles)
            particles->SetRenderQueue(RenderQ);
}

void ParticleSystemClipper::onStart()
{
    const auto panel = node()->component<Panel>();
    if (!panel)
        return LoggerHelper::Error("Cann't find the right panel");
    if (panel->clipping() != Clipping::Soft)
        return LoggerHelper::Error("Don't need to clip");
    // Set only after both checks, so Clip does nothing where no soft-clipping panel was found.
    m_targetPanel = panel;
    Clip();
}

void ParticleSystemClipper::Clip()
{
    if (!m_targetPanel)
        return;
    const Vec4 area = clipArea();
    for (const Ref<Renderer>& renderer : node()->allBelow<Renderer>(true)) {
        if (!renderer->sharedMaterial() || !renderer->sharedMaterial()->shader())
            continue;
        const Ref<Material> material = renderer->material();
        const Text shader = material->shader()->name();
        const bool blends =
            shader.find("Cutout") != Text::npos || shader.find("Blend") != Text::npos;
        // A second Clip makes the same choice: AlphaBlendName contains "Blend", and ShaderName
        // contains neither word.
        material->setShader(Shader::named(blends ? AlphaBlendName : ShaderName));
        material->setVector("_Area", area);
    }
}

// Returns the panel's left, bottom, right and top edge, measured from the centre of the interface,
// whose height is 2.
Vec4 ParticleSystemClipper::clipArea() const
{
    const auto root = node()->above<Root>();
    const Vec3 centre = root ? root->node()->position() : Vec3();
    const std::array<Vec3, 4> corners = m_targetPanel->worldCorners();
    // With the centre at x = 1, a left corner at x = 0.5 gives -0.5.
    const Vec3 least = corners[0] - centre, most = corners[2] - centre;
    return {least.x, least.y, most.x, most.y};
}
