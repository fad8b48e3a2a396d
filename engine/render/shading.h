#pragma once

#include "engine/render/graphics.h"

namespace engine {

enum class Blending { Solid, Alpha, Add };

// The render queues of the engine's shaders.
namespace RenderQueue {
inline constexpr int scenery = 2000, shadows = 2100, hiddenShapes = 2150, figures = 2200;
inline constexpr int water = 2900, transparent = 3000;
}

// The names under which a material keeps what its file says. Colours that the game's code sets have
// other names and are multiplied with these.
namespace MaterialKey {
inline const Text baseColor = "_BaseColor", emission = "_Emission", scroll = "_Scroll";
inline const Text mainTexture = "_MainTex", twoSided = "TWO_SIDED";
}

// What a shader does.
struct Shading {
    int queue = RenderQueue::scenery;
    Blending blending = Blending::Solid;
    bool lit = true, twoSided = false, cutout = false, water = false;
    bool round = false;  // shows a soft dot if there is no texture
    float rim = 0;       // the strength of the light on edges that turn away from the viewer
    float lift = 0;      // by how many units it is drawn nearer to the viewer than it is
    Color color;
    Text hiddenPass;  // while a material has this pass on, its shape shows behind walls
};

// Finds a shader by the last part of its name. It may be one of the engine's own or of
// "builtin/shaders.yaml"; any other name means "Lit".
const Shading& shadingOf(std::string_view shader);
const Shading& shadingOf(const Material& material);

Ref<Material> makeMaterial(const Text& shader);  // makes a white material

}
