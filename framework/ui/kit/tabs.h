#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// Marks a tab as chosen, or as not chosen. The tab has the style sideTab or topTab. Its caption is
// the label below it, unless another label is given.
void markTab(const Ref<Sprite>& tab, bool isChosen, const Ref<Label>& caption = nullptr);

// Marks the tab at the place `chosen`, and no other.
void markTabs(const List<Ref<Sprite>>& tabs, int32_t chosen);
