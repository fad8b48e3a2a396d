#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class TextureWidget;
}
namespace TitleSystem {
struct titleInfo;
}
struct titleDB;

// A title and its present state.
struct TitleDate : Object {
    enum State { Missing, Ready, Owned, Worn };

    void update(const TitleSystem::titleInfo& info);

    // While the bag holds the item of a missing custom title, the title is ready. The server
    // doesn't count that.
    int32_t state() const;
    bool isOwned() const { return t_state == Owned || t_state == Worn; }
    bool isCustom() const;  // whether the player gives the title a name of his own
    bool holdsItsItem() const;
    int32_t secondsLeft() const;  // how long the player still has a title that expires
    Text name() const;

    Ref<titleDB> DB;
    int32_t t_state = Missing;  // as the server told it
    double endTime = 0;
    Text customName;
};

// Shows the ribbon that is the title's picture.
void showTitlePicture(const Ref<TextureWidget>& picture, int32_t title, bool atOwnSize = true);
Text wordsOnTitle(int32_t title);  // the title's name, or nothing if the picture holds it
// Shows the ribbon with the title's name on it. Shows nothing for an unknown title.
void showTitle(const Ref<TextureWidget>& picture, const Ref<Label>& name, int32_t title,
               bool atOwnSize = true);
