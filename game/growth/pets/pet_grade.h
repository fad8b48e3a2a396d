#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// The letter of a pet's grade, 1 to 5.
void showPetGrade(const Ref<Sprite>& sprite, int32_t grade);
// Further rounds of points colour its stars anew from the left.
void showPetStars(const List<Ref<Sprite>>& stars, int32_t points);
// Its picture, as large as the widget.
void showPetPicture(const Ref<TextureWidget>& widget, const Text& name);
