/*
 * Replaces materials and shaders on models as they start, and produces the projected shadows. For
 * these, a camera draws the chosen layers into a texture, which a projector on the same node casts
 * onto the scene. As both share the node, SetRotate turns them together.
 */
#include "actors/materials/material_changers.h"

#include "core/diagnostics/log.h"
#include "engine/render/renderer.h"
#include "engine/render/shading.h"
#include "engine/scene/camera.h"

void ChangeModelMaterial::onStart()
{
    // Nodes on the Game layer aren't changed at their start.
    if (node()->layer() != layerNumber("Game"))
        RunTest();
}

void ChangeModelMaterial::RunTest()
{
    for (int i = 0; i < rendererList.size(); ++i)
        if (const Ref<Material> material = GetMat(i); material && rendererList[i])
            rendererList[i]->setMaterial(material);
}

Ref<Material> ChangeModelMaterial::GetMat(int32_t index) const
{
    // The last material serves all renderers beyond the list: with two materials, renderers 1, 2
    // and 3 all get material 1.
    if (!matQuillList.empty())
        return matQuillList[std::min(index, matQuillList.size() - 1)];
    LoggerHelper::Error(node()->name() + " ChangeModelMaterial:没有设置一个Quill材质球");
    return nullptr;
}

void ChangeShaderInLoad::onStart()
{
    if (const auto renderer = node()->component<Renderer>(); renderer && renderer->sharedMaterial())
        renderer->material()->setShader(Shader::named(changeshaderName));
}

void ProjectorShadow::onCreate()
{
    // Camera and projector need the same lens, or the shadows would be shifted or scaled against
    // the bodies that cast them.
    const auto lookStraightDown = [](auto& lens) {
        lens.orthographic = true;
        lens.orthographicSize = lens.fieldOfView = 1000;
        lens.nearClip = 0.1f;
        lens.farClip = 3000;
    };
    _renderTex = make<RenderTexture>();
    _renderTex->pixelWidth = _renderTex->pixelHeight = 2048;

    const auto camera = node()->add<Camera>();
    lookStraightDown(*camera);
    camera->background = {0, 0, 0, 0};
    camera->cullingMask = cameraCullingMask;
    camera->target = _renderTex;

    const auto projector = node()->component<Projector>();
    lookStraightDown(*projector);
    // The projector skips the casters' layers, so the bodies don't receive the shadow themselves.
    projector->ignoredLayers = shadowCasterLayer;
    if (!projector->material) {
        projector->material = makeMaterial("Shadow");
        // The shadow is as dark as those of the trees.
        projector->material->setColor("_Color", {1, 1, 1, 0.75f});
    }
    projector->material->setTexture("_ShadowTex", _renderTex);
}

void ProjectorShadow::SetRotate(float x, float y, float z)
{
    node()->setLocalEuler({x, y, z});
}
