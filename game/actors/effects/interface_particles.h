#pragma once

#include "engine/names.h"

namespace engine {
class Panel;
}

class SortingLayerController;

// Puts the particles of an effect into the drawing order of a panel.
class ParticleRenderQ : public Component {
public:
    void SetRenderQ(int32_t RenderQ, bool SetLayer);  // the layer above all, or else that queue

    List<Ref<SortingLayerController>> AllParticle;
};

// On a scrolling panel: keeps the effects below it within its window.
class ParticleSystemClipper : public Component {
public:
    static constexpr const char* ShaderName = "Custom/Particles/ParticleAdditiveAreaClip";
    static constexpr const char* AlphaBlendName = "Custom/Particles/ParticleAlphaBlendAreaClip";

    void Clip();  // again, when the panel or its content has changed

protected:
    void onStart() override;

private:
    Vec4 clipArea() const;

    Ref<Panel> m_targetPanel;
};
