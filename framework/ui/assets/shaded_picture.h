#pragma once

#include "engine/names.h"
#include "engine/render/renderer.h"

// A mesh of an effect that the engine has no shader for: the picture on its node shows instead what
// the game sets on the material.
class ShadedPicture : public MeshRenderer {
public:
    Text colorProperty = "_Color";
    Text fillProperty = "_Fill";  // 0 to 1

protected:
    void onCreate() override;
    void onLateFrame() override;
};
