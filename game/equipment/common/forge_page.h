#pragma once

#include "core/time/slots.h"

namespace engine {
class Sprite;
}
namespace InterMsg {
struct InterItem;
}
struct itemdefDB;

// What the forge's pages do alike.
namespace forgePage {

void showTip(int32_t typeId);  // none for 0
void showTip(const Ref<InterMsg::InterItem>& item);
bool hasPrayed(const InterMsg::InterItem& item);

Text withinBrackets(const Text& kind);            // "武器" of "【武器】"; else the whole
Text kindLine(const itemdefDB& piece);            // the same; the whole in its quality's colour
Text heldOf(int64_t held, int64_t needed);        // "3/5", the first in red or green
int32_t shopPrice(int32_t shop, int32_t typeId);  // of one; 0 where it isn't sold

void moveMarker(const Ref<Node>& marker, const Ref<Node>& chosen);

}

// Slides a page's list away and back. No button does that; scripts may.
class ListSlide {
public:
    using Clock = Wait (*)(double);  // `seconds` or `realSeconds`
    static constexpr float AnimTime = 0.3f;

    ListSlide(Object* owner, Clock clock);

    void play(const Ref<Node>& list, const Ref<Sprite>& backdrop = {});  // unless it is sliding
    void reset();

    bool isInAnim = false;
    bool ShowEquipPanel = false;  // the next slide takes it away

private:
    Routine AnimOver();

    Clock clock_;
    RoutineSlot end_;
};
