#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// Shows the letter of a pet's grade, which is 1 to 5.
void showPetGrade(const Ref<Sprite>& sprite, int32_t grade);
// Shows a pet's stars. If there are more points than stars, the further points colour the stars
// anew from the left.
void showPetStars(const List<Ref<Sprite>>& stars, int32_t points);
// Shows a pet's picture, as large as the widget.
void showPetPicture(const Ref<TextureWidget>& widget, const Text& name);
