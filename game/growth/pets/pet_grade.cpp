/*
 * Shows a pet's grade, stars and picture on widgets that the caller supplies.
 */
#include "growth/pets/pet_grade.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "ui/assets/ui_texture_manager.h"

void showPetGrade(const Ref<Sprite>& sprite, int32_t grade)
{
    sprite->setSpriteName(StringHelper::GetEnglishIconNameByQuality(grade));
    sprite->fitToPixels();
}

void showPetStars(const List<Ref<Sprite>>& stars, int32_t points)
{
    // Each star first gets the same picture, so nothing from an earlier call stays on stars that
    // SetStar leaves alone.
    for (const Ref<Sprite>& star : stars)
        star->setSpriteName("img_hsexx");
    Global::SetStar(points, stars, false);
}

void showPetPicture(const Ref<TextureWidget>& widget, const Text& name)
{
    UITextureManager::Instance().show(widget, "data/CommonTex/" + name);
}
