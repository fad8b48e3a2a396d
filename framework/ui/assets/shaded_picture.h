#pragma once

#include "engine/names.h"
#include "engine/render/renderer.h"

// Stands in for a mesh of an effect whose shader the engine doesn't have. The game sets colour and
// fill on its material, and the picture on the same node shows them.
class ShadedPicture : public MeshRenderer {
public:
    Text colorProperty = "_Color";
    Text fillProperty = "_Fill";  // how much of the picture is shown, from 0 to 1

protected:
    void onCreate() override;
    void onLateFrame() override;
};
