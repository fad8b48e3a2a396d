#include "engine/platform/input.h"

#include "engine/platform/text_entry.h"
#include "engine/platform/window_events.h"
#include "engine/scene/scene.h"

#include <algorithm>
#include <charconv>
#include <deque>

namespace engine {

namespace {

constexpr size_t keyCount = 512;
constexpr float pointerAxisPerPixel = 0.05f, wheelAxisPerNotch = 0.002f;

// Returns the name of the enumerator, which the compiler writes into this function's signature.
template<Key key>
constexpr std::string_view enumeratorName()
{
    constexpr std::string_view signature = __PRETTY_FUNCTION__;
    constexpr std::string_view before = "key = engine::Key::";
    constexpr size_t start = signature.find(before);
    if (start == std::string_view::npos)
        return "None";
    constexpr size_t first = start + before.size();
    return signature.substr(first, signature.find_first_of(";]", first) - first);
}

constexpr Key commandKeys[] = {Key::LeftControl, Key::RightControl, Key::LeftWindows,
                               Key::RightWindows};

bool isCommandKey(Key key)
{
    return std::ranges::count(commandKeys, key) > 0;
}

// Keys that end the line or move the caret far. What is typed after them belongs to the next line,
// or to another place in the line.
constexpr Key placingKeys[] = {Key::Return, Key::KeypadEnter, Key::Home, Key::End};

Text writtenBy(Key key)
{
    switch (key) {
    case Key::Backspace: return {TextEntry::deleteBefore};
    case Key::Delete: return {TextEntry::deleteBehind};
    case Key::LeftArrow: return {TextEntry::toLeft};
    case Key::RightArrow: return {TextEntry::toRight};
    default: return {};
    }
}

class Devices {
public:
    static Devices& all()
    {
        static Devices devices;
        return devices;
    }

    struct KeyState {
        bool held = false, down = false, up = false;
    };

    KeyState key(Key key) const { return size_t(key) < keyCount ? keys_[size_t(key)] : KeyState(); }

    void reset()
    {
        waiting.clear();
        touches.clear();
        axes.clear();
        keys_ = {};
    }

    std::deque<std::optional<InputEvent>> waiting;  // none stands for letGoOfInput()
    std::vector<Key> pressed;  // keys of this frame, in the order of their presses
    std::vector<Touch> touches;
    Vec2 pointer, pointerMoved;
    float wheel = 0;
    Map<Text, float> axes;
    Text typed;

private:
    Devices()
    {
        App::addToFrame(App::Stage::Input, [this] { takeIn(); });
    }

    // Takes the waiting events into this frame. If an event would hide what the same key or finger
    // did in this frame, it waits for the next one, and so do all events behind it. So even the
    // shortest click is seen. A change of Ctrl also waits if a letter was pressed in this frame,
    // which counts with Ctrl as it was.
    void takeIn()
    {
        beginFrame();
        while (!waiting.empty() && takeNext())
            waiting.pop_front();
    }

    bool takeNext()
    {
        if (!waiting.front())
            return letGo();
        return std::visit([this](auto& event) { return take(event); }, *waiting.front());
    }

    void beginFrame()
    {
        for (KeyState& key : keys_)
            key.down = key.up = false;
        pressed.clear();
        std::erase_if(touches, isOver);
        for (Touch& touch : touches) {
            touch.phase = Phase::Stationary;
            touch.delta = {};
        }
        pointerMoved = {};
        wheel = 0;
        typed.clear();
    }

    static bool isOver(const Touch& touch)
    {
        return touch.phase == Phase::Ended || touch.phase == Phase::Canceled;
    }

    bool take(const KeyChange& change)
    {
        if (size_t(change.key) >= keyCount)
            return true;
        const Text written = change.down ? writtenBy(change.key) : Text();
        if (!written.empty() && movesOn())
            return false;
        KeyState& key = keys_[size_t(change.key)];
        if (key.held != change.down) {
            if (mustWait(change.key))
                return false;
            if (change.down && isButton(change.key))
                pointerMoved = {};  // the way to the press is no part of the drag
            key.held = change.down;
            (change.down ? key.down : key.up) = true;
            if (change.down)
                pressed.push_back(change.key);
        }
        typed += written;  // also when a held key repeats
        return true;
    }

    // Returns whether a change of the key would hide something that happened in this frame.
    bool mustWait(Key changed) const
    {
        const KeyState& key = keys_[size_t(changed)];
        if ((key.down || key.up) && !onlyWrites(changed))
            return true;
        if (!key.held && endsWriting(changed))
            return true;
        return isButton(changed) ? isDragging()
                                 : isCommandKey(changed) && !Input::keysDown().empty();
    }

    bool take(const Touch& event)
    {
        const auto touch = std::ranges::find(touches, event.finger, &Touch::finger);
        const bool known = touch != touches.end();
        if (event.phase == Phase::Began) {
            if (known || (fingersDown() == 0 && !take(KeyChange{Key::Mouse0, true})))
                return false;
            touches.push_back(event);
        } else if (known) {
            if (touch->phase == Phase::Began || (touch->phase == Phase::Moved && isOver(event)))
                return false;
            if (isOver(event) && fingersDown() == 1 && !take(KeyChange{Key::Mouse0, false}))
                return false;
            const Vec2 moved = event.position - touch->position;
            touch->isDrag |= length(moved) > longestTremble;
            if (event.phase == Phase::Moved && !touch->isDrag)
                return true;
            touch->delta += moved;
            touch->position = event.position;
            // The pointer follows the first finger. When that is lifted, the jump to the next
            // finger is no movement.
            if (touch == touches.begin())
                pointerMoved += moved;
            touch->phase = event.phase;
        }
        if (!touches.empty())
            pointer = touches.front().position;
        return true;
    }

    bool take(const PointerMove& move)
    {
        // A press or release belongs to the place where it happened, so the movement waits.
        if (hasButtonChanged())
            return false;
        pointerMoved += move.position - pointer;
        pointer = move.position;
        return true;
    }
    bool take(const WheelTurn& turn)
    {
        wheel += turn.notches;
        return true;
    }
    bool take(const AxisMove& move)
    {
        axes.set(move.axis, move.value);
        return true;
    }
    bool take(const TypedText& text)
    {
        if (movesOn())
            return false;
        if (!Input::commandHeld())
            typed += text.text;
        return true;
    }
    bool letGo()
    {
        for (KeyState& key : keys_)
            if (key.held)
                key = {};
        std::erase_if(touches, [](const Touch& touch) { return !isOver(touch); });
        axes.clear();
        return true;
    }

    // Returns whether a key of this frame ended the line or moved the caret far.
    static bool movesOn() { return std::ranges::any_of(placingKeys, Input::keyDown); }

    // Returns whether the key does nothing but write into a text field. Such a key may change
    // several times in a frame, so that quick typing isn't slowed down.
    static bool onlyWrites(Key key)
    {
        const bool isLetter = key >= Key::Space && key < Key::Delete,
                   isForCapitals = key == Key::LeftShift || key == Key::RightShift;
        return TextEntry::awaitedAt() && !Input::commandHeld() &&
               (isLetter || isForCapitals || !writtenBy(key).empty());
    }

    // Returns whether the key takes the keyboard from a text field that has yet to read what was
    // typed in this frame.
    bool endsWriting(Key key) const
    {
        return (isButton(key) || key == Key::Escape) && TextEntry::awaitedAt() &&
               (!typed.empty() || !Input::keysDown().empty());
    }

    // Returns whether the pointer is being dragged in this frame. The game must see the drag before
    // any button changes.
    bool isDragging() const
    {
        return length(pointerMoved) > longestTremble &&
               std::ranges::any_of(buttons(), &KeyState::held);
    }
    bool hasButtonChanged() const
    {
        return std::ranges::any_of(buttons(),
                                   [](const KeyState& key) { return key.down || key.up; });
    }

    static bool isButton(Key key) { return key >= Key::Mouse0 && key <= Key::Mouse6; }
    std::span<const KeyState> buttons() const
    {
        return std::span(keys_).subspan(size_t(Key::Mouse0), 7);
    }
    ptrdiff_t fingersDown() const { return std::ranges::count(touches, false, isOver); }

    std::array<KeyState, keyCount> keys_;
};

Key mouseButton(int button)
{
    return Key(int(Key::Mouse0) + button);
}

}

std::string_view keyName(Key key)
{
    constexpr size_t named = size_t(Key::JoystickButton0);
    static constexpr auto names = []<size_t... i>(std::index_sequence<i...>) {
        return std::array{enumeratorName<Key(i)>()...};
    }(std::make_index_sequence<named>());
    return size_t(key) < named ? names[size_t(key)] : "None";
}

namespace Input {

List<Touch> touches()
{
    return List<Touch>(std::span<const Touch>(Devices::all().touches));
}

Vec2 pointer()
{
    return Devices::all().pointer;
}

bool buttonDown(int button)
{
    return keyDown(mouseButton(button));
}
bool buttonUp(int button)
{
    return Devices::all().key(mouseButton(button)).up;
}
bool buttonHeld(int button)
{
    return keyHeld(mouseButton(button));
}

bool keyDown(Key key)
{
    return Devices::all().key(key).down;
}
bool keyHeld(Key key)
{
    return Devices::all().key(key).held;
}

bool commandHeld()
{
    return std::ranges::any_of(commandKeys, keyHeld);
}

List<Key> keysDown()
{
    List<Key> keys;
    for (const Key key : Devices::all().pressed)
        if (key < Key::Mouse0 && keyDown(key))
            keys.add(key);
    return keys;
}

const Text& typed()
{
    return Devices::all().typed;
}

bool padButton(std::string_view name)
{
    constexpr std::string_view prefix = "joystick button ";
    int number = -1;
    if (name.starts_with(prefix))
        std::from_chars(name.data() + prefix.size(), name.data() + name.size(), number);
    return number >= 0 && keyDown(Key(int(Key::JoystickButton0) + number));
}

float axis(std::string_view name)
{
    const Devices& devices = Devices::all();
    if (name == "pointer x")
        return devices.pointerMoved.x * pointerAxisPerPixel;
    if (name == "pointer y")
        return devices.pointerMoved.y * pointerAxisPerPixel;
    if (name == "wheel")
        return devices.wheel * wheelAxisPerNotch;
    return devices.axes.get(Text(name));
}

void reset()
{
    Devices::all().reset();
}

void feed(InputEvent event)
{
    Devices::all().waiting.emplace_back(std::move(event));
}

}

void letGoOfInput()
{
    Devices::all().waiting.emplace_back();
}

}
