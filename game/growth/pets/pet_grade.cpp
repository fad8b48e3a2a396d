#include "growth/pets/pet_grade.h"

#include "core/text/string_helper.h"
#include "ui/assets/ui_texture_manager.h"

void showPetGrade(const Ref<Sprite>& sprite, int32_t grade)
{
    sprite->setSpriteName(StringHelper::GetEnglishIconNameByQuality(grade));
    sprite->fitToPixels();
}

void showPetPicture(const Ref<TextureWidget>& widget, const Text& name)
{
    UITextureManager::Instance().show(widget, "data/CommonTex/" + name);
}
