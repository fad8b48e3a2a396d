/*
 * Runs the scrolling map background, sets the draw order of a node and colours the cells of the
 * map grid. For the background, InitMapTexture places two quads end to end and starts a tween; at
 * the end of a leg MoveFinish puts the quad that has passed behind the other and starts the next
 * leg. Disabling the component gives the texture up.
 */
#include "world/scene/map_components.h"

#include "core/global.h"
#include "engine/render/renderer.h"
#include "engine/widgets/tweener.h"
#include "ui/assets/ui_texture_manager.h"

static constexpr float sway = 300;  // how far the background moves across its way

void MapBgController::InitMapTexture(const Ref<Texture>& tex, int32_t rot, const Text& path)
{
    constexpr int32_t screenWidth = 1280, screenHeight = 720;
    constexpr float depth = 2000, lead = 400;
    // Has to come before the new path is stored, because it clears whatever mapBgPath names.
    ClearMapTexture();
    mapBgPath = path;
    mMoveRot = rot;
    mMapTexList[0]->sharedMaterial()->setMainTexture(tex);
    mWidth = toInt(tex->width() * 2.5);
    mHeight = toInt(tex->height() * 2.5);
    const auto width = float(mWidth), height = float(mHeight);
    for (const Ref<MeshRenderer>& quad : mMapTexList)
        quad->node()->setLocalScale({width, height, 1});
    Global::SetLayer(node(), "Map");

    const Vec3 first = rot ? Vec3{0, float((mHeight - screenHeight) / 2), depth}
                           : Vec3{float((mWidth - screenWidth) / 2), 0, depth};
    mMapTexList[0]->node()->setLocalPosition(first);
    mMapTexList[1]->node()->setLocalPosition(first + (rot ? Vec3{0, height} : Vec3{width, 0}));
    // The division is in whole numbers: a length of 5120 counts as 2 and gives 40.
    mSelfTP->duration = float(20 * ((rot ? mHeight : mWidth) / 2048));
    mCurIndex = 0;
    // The first leg goes 400 further than one length, so the first quad is well past before it is
    // moved. Later legs keep that lead and need just one length.
    if (rot)
        scroll({-sway, 0}, {sway, -lead - height});
    else
        scroll({0, -sway}, {-lead - width, sway});
}

void MapBgController::MoveFinish()
{
    const auto width = float(mWidth), height = float(mHeight);
    const Ref<Node> gone = mMapTexList[mCurIndex]->node();
    gone->setLocalPosition(gone->localPosition() +
                           (mMoveRot ? Vec3{0, 2 * height} : Vec3{2 * width, 0}));
    const Vec3 from = node()->localPosition();
    const float side = mCurIndex == 0 ? -sway : sway;
    scroll(from, mMoveRot ? Vec3{side, from.y - height} : Vec3{from.x - width, side});
    mCurIndex = 1 - mCurIndex;
}

void MapBgController::ClearMapTexture()
{
    if (mapBgPath.empty())
        return;
    mMapTexList[0]->sharedMaterial()->setMainTexture(nullptr);
    // Emptying the path makes a second call return early, so the texture is given up once.
    UITextureManager::Instance().ClearTexture(std::exchange(mapBgPath, {}));
}

void MapBgController::onDisable()
{
    ClearMapTexture();
}

void MapBgController::scroll(Vec3 from, Vec3 to)
{
    mSelfTP->from = from;
    mSelfTP->to = to;
    // The same tween serves each leg, so it has to be rewound before it plays again.
    mSelfTP->toBeginning();
    mSelfTP->playForward();
}

void maprender::onCreate()
{
    const Ref<Renderer> renderer = node()->component<Renderer>();
    if (!renderer)
        return;
    renderer->sortingLayerName = mMapLayer;
    // The material is shared, so the queue changes for other renderers that use it too.
    if (const Ref<Material> material = renderer->sharedMaterial())
        material->setRenderQueue(mMapRenderQueue);
}

void EditorMapGridItem::SetMaterial(int32_t colorIndex)
{
    constexpr int32_t blocked = -32768;
    meshRenderer->setSharedMaterial(colorIndex == blocked ? redMaterial : greedMaterial);
}

void EditorMapGridItem::SetGridState(int32_t state)
{
    gridState = state;
}

void EditorMapGridItem::SetGridXY(int32_t x, int32_t y)
{
    gridx = x;
    gridy = y;
}

void EditorMapGridItem::SetIndex(int32_t index)
{
    gridIndex = index;
}
