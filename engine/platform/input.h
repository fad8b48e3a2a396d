#pragma once

#include "engine/base/containers.h"
#include "engine/base/math.h"

#include <string_view>
#include <variant>

namespace engine {

// Printable keys have the code of their character, letters that of the small one. The numbers stand
// in stored settings.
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
    JoystickButton0 = 330,  // and its followers
};
// clang-format on
// As the list above writes it; "None" for a number without a key.
std::string_view keyName(Key key);

enum class Phase { Began, Moved, Stationary, Ended, Canceled };

// A finger on the screen. Places are pixels from the lower left corner.
struct Touch {
    int finger = 0;
    Phase phase = Phase::Began;
    Vec2 position, delta;
    bool isDrag = false;  // it has left the place of its press
};
inline constexpr float longestTremble = 10;  // pixels by which a tap may move

struct KeyChange {  // also of mouse and pad buttons; held keys may repeat
    Key key;
    bool down;
};
struct PointerMove {
    Vec2 position;
};
struct WheelTurn {
    float notches;  // away from the player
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

List<Touch> touches();  // the mouse is none
Vec2 pointer();

// 0 left, which a touch raises too, 1 right, 2 middle. Down and held in the frame of the press.
bool buttonDown(int button);
bool buttonUp(int button);
bool buttonHeld(int button);

bool keyDown(Key key);
bool keyHeld(Key key);
bool commandHeld();    // Ctrl or the like: letters are commands then, and no text
List<Key> keysDown();  // of the keyboard, pressed in this frame
const Text& typed();   // as the keyboard and its input method made it; '\b' takes one away

bool padButton(std::string_view name);  // "joystick button 0": pressed in this frame

// "X axis", "Y axis", "6th axis", "7th axis" of the pad; "pointer x" and "pointer y", a twentieth
// of the pixels moved; "wheel", 0.002 a notch.
float axis(std::string_view name);

// From the window's devices, and from the finger of a test.
void feed(InputEvent event);
void reset();  // nothing is held, tilted or waiting any more

}

}
