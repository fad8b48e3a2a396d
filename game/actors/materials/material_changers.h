#pragma once

#include "engine/names.h"

namespace engine {
class Material;
class Renderer;
class RenderTexture;
class Shader;
}

// Gives a model other materials where it is shown in the interface.
class ChangeModelMaterial : public Component {
public:
    void RunTest();  // changes the materials, wherever the model is

    List<Ref<Renderer>> rendererList;
    List<Ref<Material>> matQuillList;  // one for each renderer; the last serves the rest

protected:
    void onStart() override;

private:
    Ref<Material> GetMat(int32_t index) const;
};

// Gives the renderer of its node another shader.
class ChangeShaderInLoad : public Component {
public:
    Text changeshaderName = "Normal-Diffuse";

protected:
    void onStart() override;
};

// Throws shadows: a camera of its own sees the bodies, and the node's projector lays their picture
// on the ground.
class ProjectorShadow : public Component {
public:
    void SetRotate(float x, float y, float z);

    uint32_t shadowCasterLayer = 0, cameraCullingMask = 0;
    Ref<Shader> mCameraShader;

protected:
    void onCreate() override;

private:
    Ref<RenderTexture> _renderTex;
};
