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

// One title as the player has it.
struct TitleDate : Object {
    enum State { Missing, Ready, Owned, Worn };

    void update(const TitleSystem::titleInfo& info);

    // The server doesn't count what the bag holds: the item of a custom title makes it ready.
    int32_t state() const;
    bool isOwned() const { return t_state == Owned || t_state == Worn; }
    bool isCustom() const;  // the player gives it a name of his own
    bool holdsItsItem() const;
    int32_t secondsLeft() const;  // of one that he has for a time
    Text name() const;

    Ref<titleDB> DB;
    int32_t t_state = Missing;  // as the server told it
    double endTime = 0;
    Text customName;
};

// The ribbon on which its name stands.
void showTitlePicture(const Ref<TextureWidget>& picture, int32_t title, bool atOwnSize = true);
Text wordsOnTitle(int32_t title);  // its name, where the picture doesn't hold that
// With its name on it; nothing for an unknown title.
void showTitle(const Ref<TextureWidget>& picture, const Ref<Label>& name, int32_t title,
               bool atOwnSize = true);
