#include "engine/platform/window_events.h"

#include "engine/platform/device.h"
#include "engine/platform/input.h"
#include "engine/platform/text_entry.h"

#include <SDL.h>

#include <algorithm>

namespace engine {

namespace {

struct KeyCode {
    SDL_Keycode code;
    Key key;
};
// The keys that have another number in SDL. Printable keys have the same.
constexpr KeyCode keyCodes[] = {
    {SDLK_UP, Key::UpArrow},
    {SDLK_DOWN, Key::DownArrow},
    {SDLK_LEFT, Key::LeftArrow},
    {SDLK_RIGHT, Key::RightArrow},
    {SDLK_INSERT, Key::Insert},
    {SDLK_HOME, Key::Home},
    {SDLK_END, Key::End},
    {SDLK_PAGEUP, Key::PageUp},
    {SDLK_PAGEDOWN, Key::PageDown},
    {SDLK_CAPSLOCK, Key::CapsLock},
    {SDLK_LSHIFT, Key::LeftShift},
    {SDLK_RSHIFT, Key::RightShift},
    {SDLK_LCTRL, Key::LeftControl},
    {SDLK_RCTRL, Key::RightControl},
    {SDLK_LALT, Key::LeftAlt},
    {SDLK_RALT, Key::RightAlt},
    {SDLK_LGUI, Key::LeftWindows},
    {SDLK_RGUI, Key::RightWindows},
    {SDLK_PAUSE, Key::Pause},
    {SDLK_PRINTSCREEN, Key::Print},
    {SDLK_KP_0, Key::Keypad0},
    {SDLK_KP_PERIOD, Key::KeypadPeriod},
    {SDLK_KP_DIVIDE, Key::KeypadDivide},
    {SDLK_KP_MULTIPLY, Key::KeypadMultiply},
    {SDLK_KP_MINUS, Key::KeypadMinus},
    {SDLK_KP_PLUS, Key::KeypadPlus},
    {SDLK_KP_ENTER, Key::KeypadEnter},
    {SDLK_NUMLOCKCLEAR, Key::Numlock},
    {SDLK_MENU, Key::Menu},
};

// Returns the key by the letter or sign on it.
Key keyOf(SDL_Keycode code)
{
    if (code > 0 && code < 128)
        return Key(code);
    if (code >= SDLK_F1 && code <= SDLK_F12)
        return Key(int(Key::F1) + code - SDLK_F1);
    if (code >= SDLK_KP_1 && code <= SDLK_KP_9)
        return Key(int(Key::Keypad1) + code - SDLK_KP_1);
    const auto* known = std::ranges::find(keyCodes, code, &KeyCode::code);
    return known == std::end(keyCodes) ? Key::None : known->key;
}

// Returns the key by its place, for keyboards with other than Latin letters.
Key keyAt(SDL_Scancode place)
{
    constexpr std::string_view signs =
        "abcdefghijklmnopqrstuvwxyz1234567890\r\x1b\b\t -=[]\\#;'`,./";
    const size_t at = place - SDL_SCANCODE_A;
    return place >= SDL_SCANCODE_A && at < signs.size() ? Key(signs[at]) : Key::None;
}

Vec2 fromTop(float x, float y)
{
    return {x, float(Device::screenHeight()) - y};
}

// Hands on the pad's left stick. The game counts left and up as positive. A stick that is hardly
// moved gives 0.
void feedStick(const SDL_JoyAxisEvent& event)
{
    const float value = float(event.value) / 32768;
    if (event.axis < 2)
        Input::feed(
            AxisMove{event.axis == 0 ? "X axis" : "Y axis", std::abs(value) < 0.25f ? 0 : -value});
}

// Hands on the pad's cross. The game counts left and down as positive.
void feedCross(uint8_t value)
{
    const auto pushed = [value](int side) { return value & side ? 1.0f : 0.0f; };
    Input::feed(AxisMove{"6th axis", pushed(SDL_HAT_LEFT) - pushed(SDL_HAT_RIGHT)});
    Input::feed(AxisMove{"7th axis", pushed(SDL_HAT_DOWN) - pushed(SDL_HAT_UP)});
}

// Returns the finger of a touch. Some systems give each touch a new number, but a double tap counts
// only for one finger. So a new touch takes the place of one that has ended.
int fingerOf(SDL_FingerID touch, Phase phase)
{
    constexpr SDL_FingerID none = -1;
    static std::vector<SDL_FingerID> held;
    auto finger = std::ranges::find(held, touch);
    if (finger == held.end())
        finger = std::ranges::find(held, none);
    if (finger == held.end())
        finger = held.insert(finger, none);
    *finger = phase == Phase::Ended ? none : touch;
    return int(finger - held.begin());
}

void feedFinger(const SDL_TouchFingerEvent& event, Phase phase)
{
    const float width = float(Device::screenWidth()), height = float(Device::screenHeight());
    Input::feed(Touch{fingerOf(event.fingerId, phase),
                      phase,
                      fromTop(event.x * width, event.y * height),
                      {event.dx * width, -event.dy * height}});
}

void feedMouseButton(const SDL_MouseButtonEvent& event)
{
    const Key key = event.button == SDL_BUTTON_LEFT    ? Key::Mouse0
                    : event.button == SDL_BUTTON_RIGHT ? Key::Mouse1
                                                       : Key::Mouse2;
    Input::feed(KeyChange{key, event.type == SDL_MOUSEBUTTONDOWN});
}

// Hands on a key. While the player composes text, his keys belong to the input method.
void feedKey(const SDL_KeyboardEvent& event)
{
    const bool isDown = event.type == SDL_KEYDOWN;
    Key key = keyOf(event.keysym.sym);
    if (key == Key::None)
        key = keyAt(event.keysym.scancode);
    if (isDown && !TextEntry::composition().text.empty()) {
        if (key == Key::Escape)
            TextEntry::drop();
        return;
    }
    if (key != Key::None)
        Input::feed(KeyChange{key, isDown});
}

// SDL sends a long composition as another kind of event, whose text has to be freed.
void compose(const SDL_Event& event)
{
    if (event.type == SDL_TEXTEDITING)
        return TextEntry::compose({event.edit.text, event.edit.start});
    TextEntry::compose({event.editExt.text, event.editExt.start});
    SDL_free(event.editExt.text);
}

}

void feedInput(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_KEYDOWN:
    case SDL_KEYUP: feedKey(event.key); break;
    case SDL_TEXTEDITING:
    case SDL_TEXTEDITING_EXT: compose(event); break;
    case SDL_TEXTINPUT:
        TextEntry::compose({});
        Input::feed(TypedText{event.text.text});
        break;
    case SDL_MOUSEMOTION:
        if (event.motion.which != SDL_TOUCH_MOUSEID)  // a finger sends events of its own
            Input::feed(PointerMove{fromTop(float(event.motion.x), float(event.motion.y))});
        break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        if (event.button.which != SDL_TOUCH_MOUSEID)
            feedMouseButton(event.button);
        break;
    case SDL_MOUSEWHEEL: Input::feed(WheelTurn{event.wheel.preciseY}); break;
    case SDL_FINGERDOWN: feedFinger(event.tfinger, Phase::Began); break;
    case SDL_FINGERMOTION: feedFinger(event.tfinger, Phase::Moved); break;
    case SDL_FINGERUP: feedFinger(event.tfinger, Phase::Ended); break;
    case SDL_JOYDEVICEADDED:
        SDL_JoystickOpen(event.jdevice.which);  // a pad sends events only once it is open
        break;
    case SDL_JOYBUTTONDOWN:
    case SDL_JOYBUTTONUP:
        Input::feed(KeyChange{Key(int(Key::JoystickButton0) + event.jbutton.button),
                              event.type == SDL_JOYBUTTONDOWN});
        break;
    case SDL_JOYAXISMOTION: feedStick(event.jaxis); break;
    case SDL_JOYHATMOTION: feedCross(event.jhat.value); break;
    }
}

}
