/*
 * Refits the line to the parent label's text in each late frame, with 4 units over at both ends.
 */
#include "ui/kit/struck_through.h"

#include "engine/widgets/label.h"

void StruckThrough::onLateFrame()
{
    constexpr int overhang = 4;
    const auto line = node()->component<Sprite>();
    const Rect words = node()->parent()->component<Label>()->localRect();
    line->setWidth(int(words.width) + 2 * overhang);
    node()->setLocalPosition({words.x + words.width / 2, words.y + words.height / 2});
}
