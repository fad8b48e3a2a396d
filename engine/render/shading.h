#pragma once

#include "engine/render/graphics.h"

namespace engine {

enum class Blending { Solid, Alpha, Add };

// The render queues of the engine's shaders.
namespace RenderQueue {
inline constexpr int scenery = 2000, shadows = 2100, hiddenShapes = 2150, figures = 2200;
inline constexpr int water = 2900, transparent = 3000;
}

// The names of what a material's file says; what the game's code sets comes on top.
namespace MaterialKey {
inline const Text baseColor = "_BaseColor", emission = "_Emission", scroll = "_Scroll";
inline const Text mainTexture = "_MainTex", twoSided = "TWO_SIDED";
}

// What a shader does.
struct Shading {
    int queue = RenderQueue::scenery;
    Blending blending = Blending::Solid;
    bool lit = true, twoSided = false, cutout = false, water = false;
    bool round = false;  // a soft dot, where there is no texture
    float rim = 0;       // the light on edges that turn away
    float lift = 0;      // it counts as so much nearer than it is
    Color color;
    Text hiddenPass;  // while a material has this pass on, its shape shows behind walls
};

// By the last part of a shader's name: the engine's own, and those of "builtin/shaders.yaml". Any
// other is "Lit".
const Shading& shadingOf(std::string_view shader);
const Shading& shadingOf(const Material& material);

Ref<Material> makeMaterial(const Text& shader);  // white

}
