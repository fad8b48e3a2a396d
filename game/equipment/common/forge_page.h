#pragma once

#include "core/time/slots.h"

namespace engine {
class Sprite;
}
namespace InterMsg {
struct InterItem;
}
struct itemdefDB;

// Functions that the pages of the forge share.
namespace forgePage {

void showTip(int32_t typeId);  // shows nothing for 0
void showTip(const Ref<InterMsg::InterItem>& item);
bool hasPrayed(const InterMsg::InterItem& item);

// Returns "武器" for "【武器】", and any other text as it is.
Text withinBrackets(const Text& kind);
// Returns the kind of a piece without its brackets, or in the colour of its quality if it has none.
Text kindLine(const itemdefDB& piece);
Text heldOf(int64_t held, int64_t needed);  // "3/5", with the held count in red or green
// Returns the price of a single item, or 0 if the shop doesn't sell it.
int32_t shopPrice(int32_t shop, int32_t typeId);

void moveMarker(const Ref<Node>& marker, const Ref<Node>& chosen);

}

// Slides the list of a page out and back. Only scripts do this, no button does.
class ListSlide {
public:
    using Clock = Wait (*)(double);  // `seconds` or `realSeconds`
    static constexpr float AnimTime = 0.3f;

    ListSlide(Object* owner, Clock clock);

    // Slides the list, unless it is sliding already.
    void play(const Ref<Node>& list, const Ref<Sprite>& backdrop = {});
    void reset();

    bool isInAnim = false;
    bool ShowEquipPanel = false;  // whether the next slide takes the list away

private:
    Routine AnimOver();

    Clock clock_;
    RoutineSlot end_;
};
