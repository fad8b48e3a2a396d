#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// What the panels of friends and teams have in common.

struct Portrait {
    int32_t icon = 0, frame = 0, sex = 0, job = 0;
};
void showPortrait(const Ref<Sprite>& icon, const Ref<Sprite>& frame, const Portrait& portrait);

Text bareLevelText(int32_t level);  // with its rebirths, but without the word for "level"

// A button with its caption.
void setButtonGrey(const Ref<Sprite>& ground, const Ref<Label>& caption, bool isGrey);

// The common frame of a small panel; it comes with the next frame. A tap beside it can close it
// too.
void showSmallFrame(const Text& titleKey, const Ref<Node>& parent, const Callback<>& close,
                    int32_t width, int32_t height, bool closesBeside = false);

// Of a row that has no class of its own.
Ref<Label> rowLabel(const Ref<Node>& row, std::string_view name);
Ref<Sprite> rowSprite(const Ref<Node>& row, std::string_view name);
