/*
 * Keeps the caret's place, the composition and the last copied text in variables of its own, and
 * passes changes on to SDL only while its video part is initialised. The calls therefore also work
 * without a window, where the stored state alone answers.
 */
#include "engine/platform/text_entry.h"

#include "engine/platform/device.h"

#include <SDL.h>

namespace engine::TextEntry {

static std::optional<Rect> caretPlace;
static Composition present;
static Text ownClipboard;

static bool hasWindow()
{
    return SDL_WasInit(SDL_INIT_VIDEO) != 0;
}

void awaitText(std::optional<Rect> caret)
{
    caretPlace = caret;
    if (!hasWindow())
        return;
    if (!caret)
        return SDL_StopTextInput();
    // SDL measures from the upper left corner, to the caret's upper edge. On a screen 720 pixels
    // high, a caret at y 100 with height 20 gives 720 - 120 = 600.
    const SDL_Rect place{int(caret->x), Device::screenHeight() - int(caret->y + caret->height),
                         int(caret->width), int(caret->height)};
    SDL_SetTextInputRect(&place);
    if (!SDL_IsTextInputActive())
        SDL_StartTextInput();
}

std::optional<Rect> awaitedAt()
{
    return caretPlace;
}

const Composition& composition()
{
    return present;
}

void compose(const Composition& composition)
{
    present = composition;
}

void drop()
{
    present = {};
    if (caretPlace && hasWindow()) {
        // Text entry goes on, as caretPlace is still set. Only the restart makes the input method
        // give up its unfinished characters.
        SDL_StopTextInput();
        SDL_StartTextInput();
    }
}

Text clipboard()
{
    if (!hasWindow())
        return ownClipboard;
    // SDL hands over a copy that the caller must release with SDL_free.
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void setClipboard(const Text& text)
{
    ownClipboard = text;
    if (hasWindow())
        SDL_SetClipboardText(text.c_str());
}

}
