#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// What the panels that show players have in common.

struct Portrait {
    int32_t icon = 0, frame = 0, sex = 0, job = 0;
};
void showPortrait(const Ref<Sprite>& icon, const Ref<Sprite>& frame, const Portrait& portrait);

Text bareLevelText(int32_t level);  // the level with its rebirths, but without the word "level"

// Makes a button grey together with its caption, or gives them back their colours.
void setButtonGrey(const Ref<Sprite>& ground, const Ref<Label>& caption, bool isGrey);

// Shows the common frame of a small panel, with its title and a button to close it. The frame isn't
// there yet when this returns. With `closesBeside` a tap beside the panel closes it too.
void showSmallFrame(const Text& titleKey, const Ref<Node>& parent, const Callback<>& close,
                    int32_t width, int32_t height, bool closesBeside = false);

// These find a part of a row that has no class of its own.
Ref<Label> rowLabel(const Ref<Node>& row, std::string_view name);
Ref<Sprite> rowSprite(const Ref<Node>& row, std::string_view name);
