#pragma once

#include "engine/base/containers.h"
#include "engine/base/math.h"

#include <string_view>
#include <variant>

namespace engine {

// A printable key has the code of its character, a letter that of the small letter. The numbers
// must stay as they are, because stored settings hold them.
// clang-format off
enum class Key : int {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Clear = 12,
    Return = 13,
    Pause = 19,
    Escape = 27,
    Space = 32,
    Exclaim, DoubleQuote, Hash, Dollar, Percent, Ampersand, Quote, LeftParen, RightParen,
    Asterisk, Plus, Comma, Minus, Period, Slash,
    Alpha0, Alpha1, Alpha2, Alpha3, Alpha4, Alpha5, Alpha6, Alpha7, Alpha8, Alpha9,
    Colon, Semicolon, Less, Equals, Greater, Question, At,
    LeftBracket = 91, Backslash, RightBracket, Caret, Underscore, BackQuote,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    LeftCurlyBracket, Pipe, RightCurlyBracket, Tilde, Delete,
    Keypad0 = 256, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    KeypadPeriod, KeypadDivide, KeypadMultiply, KeypadMinus, KeypadPlus, KeypadEnter, KeypadEquals,
    UpArrow, DownArrow, RightArrow, LeftArrow, Insert, Home, End, PageUp, PageDown,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12, F13, F14, F15,
    Numlock = 300, CapsLock, ScrollLock, RightShift, LeftShift, RightControl, LeftControl,
    RightAlt, LeftAlt, RightCommand, LeftCommand, LeftWindows, RightWindows, AltGr,
    Help = 315, Print, SysReq, Break, Menu,
    Mouse0 = 323, Mouse1, Mouse2, Mouse3, Mouse4, Mouse5, Mouse6,
    JoystickButton0 = 330,  // the next buttons follow
};
// clang-format on
// Returns the key's name as in the list above, or "None" for a number without a key.
std::string_view keyName(Key key);

enum class Phase { Began, Moved, Stationary, Ended, Canceled };

// A finger on the screen. Places are pixels from the lower left corner.
struct Touch {
    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position, delta;
    bool isDrag = false;  // it has moved away from where it was pressed
};
inline constexpr float longestTremble = 10;  // pixels by which a finger may move and still tap

struct KeyChange {  // a key, or a button of mouse or pad; held keys may repeat
    Key key;
    bool down;
};
struct PointerMove {
    Vec2 position;
};
struct WheelTurn {
    float notches;  // positive when turned away from the player
};
struct AxisMove {
    Text axis;
    float value;
};
struct TypedText {
    Text text;
};
using InputEvent = std::variant<Touch, KeyChange, PointerMove, WheelTurn, AxisMove, TypedText>;

// What the player's devices did. It changes at the start of a frame and stays as it is until the
// next one.
namespace Input {

List<Touch> touches();  // fingers only, not the mouse
Vec2 pointer();

// Button 0 is the left one, which a finger presses too, 1 the right one and 2 the middle one. In
// the frame of its press, a button is both down and held.
bool buttonDown(int button);
bool buttonUp(int button);
bool buttonHeld(int button);

bool keyDown(Key key);
bool keyHeld(Key key);
bool commandHeld();    // whether Ctrl or a similar key is held; letters are then commands, not text
List<Key> keysDown();  // keys of the keyboard that were pressed in this frame
const Text& typed();   // typed in this frame, with the control characters of TextEntry

bool padButton(std::string_view name);  // such as "joystick button 0", pressed in this frame

// The pad has the axes "X axis", "Y axis", "6th axis" and "7th axis". "pointer x" and "pointer y"
// are the pixels that the pointer has moved in this frame, divided by 20. "wheel" is 0.002 for each
// notch.
float axis(std::string_view name);

// Adds an event, from the window or from a test. The next frame takes it in.
void feed(InputEvent event);
void reset();  // forgets all that is held, tilted or waiting

}

}
