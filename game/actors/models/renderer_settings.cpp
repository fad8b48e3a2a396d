#include "actors/models/renderer_settings.h"

#include "actors/models/model3d_loader.h"
#include "core/global.h"
#include "engine/render/renderer.h"

// The hero gets materials of his own. He shares those of his clothes with other players, who must
// not be seen through walls.
void showThroughWalls(const List<Ref<Renderer>>& renderers, bool isHero)
{
    for (const Ref<Renderer>& renderer : renderers)
        if (renderer && renderer->sharedMaterial())
            Global::SetMainOcclusion(isHero ? renderer->material() : renderer->sharedMaterial(),
                                     isHero);
}

void draw(const Ref<Node>& part, bool isShown)
{
    if (part)
        for (const Ref<Renderer>& renderer : part->allBelow<Renderer>(true))
            renderer->visible = isShown;
}

void castShadow(const List<Ref<Renderer>>& renderers, bool casts, int32_t& keptLayer)
{
    if (casts && keptLayer == -1 && !renderers.empty() && renderers[0])
        keptLayer = renderers[0]->node()->layer();
    const int32_t layer =
        casts ? Model3DLoader::layerMask(ModelLayer::BodyShadow) : std::exchange(keptLayer, -1);
    if (layer == -1)
        return;
    for (const Ref<Renderer>& renderer : renderers)
        if (renderer)
            renderer->node()->setLayer(layer);
}
