#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// Marks a tab as the chosen one, or as another. It has the style sideTab or topTab; its caption is
// the label below it, unless another is named.
void markTab(const Ref<Sprite>& tab, bool isChosen, const Ref<Label>& caption = nullptr);

// Marks the one of that place.
void markTabs(const List<Ref<Sprite>>& tabs, int32_t chosen);
