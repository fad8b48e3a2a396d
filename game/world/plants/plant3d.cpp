/*
 * Shows a plant by loading the picture of its name and moving it to the place that the position
 * table gives for that name.
 */
#include "world/plants/plant3d.h"

#include "core/scene/transform_helpers.h"
#include "engine/widgets/widget.h"
#include "tables/plant_posDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_texture_param.h"
#include "world/scene/display_ground.h"

void Plant3D::Init(const Text& name)
{
    str = name;
    const auto picture = make<UITextureParam>(node());
    picture->texture = texture;
    picture->texturePath = "data/Plant/" + name;
    picture->isMakePixelPerfect = true;
    UITextureManager::Instance().LoadTexture(picture, true);
    AdjustTexturePos();
}

void Plant3D::AdjustTexturePos()
{
    // Without an entry the picture stays where it is.
    if (const Ref<plant_posDB> place = DisplayGround::GetPlantPosDef(str))
        TransformUtil::SetXY(texture->node(), float(place->_px), float(place->_py));
}

void Plant3D::Die()
{
    // The gathered state is a picture and a position entry of its own: "x" becomes "xopen".
    Init(str + "open");
}
