#pragma once

#include "engine/names.h"

namespace engine {
class Panel;
}

class SortingLayerController;

// Puts the particles of an effect into the drawing order of a panel.
class ParticleRenderQ : public Component {
public:
    // If SetLayer is true, the particles are drawn above everything, else in the queue RenderQ.
    void SetRenderQ(int32_t RenderQ, bool SetLayer);

    List<Ref<SortingLayerController>> AllParticle;
};

// Stands on a scrolling panel, and cuts off the effects of its content at the panel's edges.
class ParticleSystemClipper : public Component {
public:
    static constexpr const char* ShaderName = "Custom/Particles/ParticleAdditiveAreaClip";
    static constexpr const char* AlphaBlendName = "Custom/Particles/ParticleAlphaBlendAreaClip";

    void Clip();  // must be called again when the panel or its content has changed

protected:
    void onStart() override;

private:
    Vec4 clipArea() const;

    Ref<Panel> m_targetPanel;
};
