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
    void RunTest();  // wherever it is

    List<Ref<Renderer>> rendererList;
    List<Ref<Material>> matQuillList;  // one for all, or one for each

protected:
    void onStart() override;

private:
    Ref<Material> GetMat(int32_t index) const;
};

// Puts the shader of that name on the renderer of its node.
class ChangeShaderInLoad : public Component {
public:
    Text changeshaderName = "Normal-Diffuse";

protected:
    void onStart() override;
};

// Sets up the projector of its node with the shadows that a camera of its own sees.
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
