#include "engine/base/clock.h"
#include "engine/base/utf8.h"
#include "engine/platform/input.h"
#include "engine/platform/text_entry.h"
#include "engine/reflection/registry.h"
#include "engine/scene/camera.h"
#include "engine/scene/node.h"
#include "engine/templates/binding.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

namespace engine {

namespace {

Ref<TextInput> withKeyboard;
Composition shownComposition;  // the text that is being composed in it, as it is shown
// How the label prints the text of the input with the keyboard, in bytes: how much is cut off
// before it, the length of the sign "[u]" in it, and the place of the caret's bar.
struct {
    size_t cut = 0, sign = 0, bar = Text::npos;
} printed;

// Returns the length of a text as the server counts it. Characters beyond 16 bits count twice.
int unitsOf(const Text& text)
{
    int units = 0;
    for (size_t at = 0; at < text.size();)
        units += nextCharacter(text, at) > 0xFFFF ? 2 : 1;
    return units;
}

size_t previousIn(const Text& text, size_t at)
{
    while (at > 0 && (text[--at] & 0xC0) == 0x80) {}
    return at;
}

size_t nextIn(const Text& text, size_t at)
{
    if (at < text.size())
        nextCharacter(text, at);
    return at;
}

bool isCommand(Key letter)
{
    return Input::keyDown(letter) && Input::commandHeld();
}

// Leaves out line breaks and other control characters, which a clipboard may hold.
Text inOneLine(const Text& text)
{
    Text line;
    for (size_t at = 0; at < text.size();)
        if (const char32_t character = nextCharacter(text, at); character >= ' ')
            appendCharacter(line, character);
    return line;
}

// Returns the place in the label's text to which a tap on that point moves the caret. It lies
// before or behind the nearest character.
size_t nearestPlace(const Label& label, Vec2 point)
{
    const auto gap = [](float value, float least, float size) {
        return std::max({least - value, value - least - size, 0.f});
    };
    const List<CharBox> characters = label.charBoxes();
    const auto nearest =
        std::ranges::min_element(characters.view(), {}, [&](const CharBox& character) {
            const Rect& box = character.box;
            return std::pair(gap(point.y, box.y, box.height), gap(point.x, box.x, box.width));
        });
    const size_t at = size_t(nearest->index);
    return point.x > nearest->box.x + nearest->box.width / 2 ? nextIn(label.text(), at) : at;
}

// Turns a place in the printed text into the one in the typed text. They differ if a component of
// the label prints pictures between the characters. Then this component is asked.
size_t typedIndex(const Label& label, size_t printed)
{
    const Value place = int32_t(printed);
    for (const Ref<Component>& component : label.node()->components())
        if (Registry::has(*component, "typedIndex"))
            return size_t(Registry::call(*component, "typedIndex", {&place, 1}).to<int32_t>());
    return printed;
}

bool hasRoomFor(const Text& text, const TextInput& input)
{
    constexpr float margin = 16;
    return input.label->overflow() != Overflow::Free ||
           input.label->measure(text).x <= float(input.width()) - margin;
}

// These return the beginning or the end of a text, as far as it fits the input.
Text beginningOf(Text text, const TextInput& input)
{
    while (!text.empty() && !hasRoomFor(text, input))
        text.resize(previousIn(text, text.size()));
    return text;
}

Text endOf(const Text& text, const TextInput& input)
{
    size_t from = 0;
    while (from < text.size() && !hasRoomFor(text.substr(from), input))
        from = nextIn(text, from);
    return text.substr(from);
}

// Returns the place in the value where a finger has just touched the input, or none if none has.
std::optional<size_t> tappedPlace(const TextInput& input)
{
    const Touch& touch = Ui::currentTouch();
    if (touch.phase != Phase::Began || Ui::nodeAt(touch.position) != input.node())
        return {};
    const size_t end = input.value().size();
    if (end == 0 || !input.label || input.label->charBoxes().empty())
        return end;
    const Vec3 point =
        input.label->node()->toLocal(Ui::currentCamera()->screenRay(touch.position).origin);
    size_t at = typedIndex(*input.label, nearestPlace(*input.label, Vec2(point)));
    if (input.selected()) {
        at -= at > printed.bar;
        at = at - std::min(at, printed.sign) + printed.cut;
    } else
        at += end - endOf(input.value(), input).size();
    return std::min(at, end);
}

// Returns the place on the screen of what is being composed, or else of the end of the text.
Rect placeOfWriting(const Label& label)
{
    const size_t composed = label.text().find("[u]");
    Rect place = label.localRect();
    for (const CharBox& character : label.charBoxes()) {
        place = character.box;
        if (size_t(character.index) > composed)
            break;
        place.x += place.width;
    }
    const Ref<Camera> camera = Camera::forLayer(label.node()->layer());
    if (!camera)
        return place;
    const Vec3 corner = camera->worldToScreen(label.node()->toWorld({place.x, place.y}));
    const Vec3 opposite = camera->worldToScreen(
        label.node()->toWorld({place.x + place.width, place.y + place.height}));
    return {corner.x, corner.y, opposite.x - corner.x, opposite.y - corner.y};
}

}

bool TextInput::selected() const
{
    return withKeyboard.get() == this;
}

void TextInput::setSelected(bool selected)
{
    if (selected)
        select(this);
    else if (this->selected())
        select(nullptr);
}

// A tap also puts the caret where it lands. Only if the input marks its whole text when it gets the
// keyboard, the first tap doesn't.
void TextInput::select(const Ref<TextInput>& input)
{
    std::optional<size_t> tapped;
    if (input)
        tapped = tappedPlace(*input);
    if (input == withKeyboard) {
        if (tapped && TextEntry::composition().text.empty())
            input->replace(*tapped, *tapped, "");
        return;
    }
    TextEntry::drop();
    TextEntry::awaitText({});
    const Ref<TextInput> last = std::exchange(withKeyboard, input);
    if (last)
        last->show();
    if (input) {
        input->allMarked_ = input->selectAllOnFocus;
        input->caret_ =
            input->allMarked_ ? input->value_.size() : tapped.value_or(input->value_.size());
        input->show();
    }
}

void TextInput::setValue(const Text& value)
{
    replace(0, value_.size(), value);
}

void TextInput::setDefaultText(const Text& text)
{
    defaultText_ = text;
    show();
}

void TextInput::onStart()
{
    show();
}

void TextInput::onFrame()
{
    if (!selected())
        return;
    const Text typed = Input::typed();
    for (size_t at = 0; at < typed.size();)
        write(nextCharacter(typed, at));
    if (isCommand(Key::A)) {
        caret_ = value_.size();
        allMarked_ = true;
        show();
    }
    const bool cuts = isCommand(Key::X);
    if (allMarked_ && !value_.empty() && (cuts || isCommand(Key::C))) {
        TextEntry::setClipboard(value_);
        if (cuts)
            replace(0, value_.size(), "");
    }
    if (isCommand(Key::V))
        replace(allMarked_ ? 0 : caret_, allMarked_ ? value_.size() : caret_,
                inOneLine(TextEntry::clipboard()));
    moveCaret();
    if (Input::keyDown(Key::Return) || Input::keyDown(Key::KeypadEnter)) {
        submitted();
        EventBinding::tell(node(), "submit");
    }

    const bool caretShown = std::fmod(Clock::realTime(), 1.0) < 0.5;
    if (std::exchange(caretShown_, caretShown) != caretShown ||
        shownComposition != TextEntry::composition())
        show();
}

void TextInput::write(char32_t character)
{
    const size_t from = allMarked_ ? 0 : caret_, to = allMarked_ ? value_.size() : caret_;
    const auto putCaret = [this](size_t at) { replace(at, at, ""); };
    switch (character) {
    case TextEntry::deleteBefore: return replace(allMarked_ ? 0 : before(caret_), to, "");
    case TextEntry::deleteBehind: return replace(from, allMarked_ ? to : behind(caret_), "");
    case TextEntry::toLeft: return putCaret(allMarked_ ? 0 : before(caret_));
    case TextEntry::toRight: return putCaret(behind(caret_));
    }
    if (character < ' ')
        return;
    Text written;
    appendCharacter(written, character);
    replace(from, to, written);
}

void TextInput::replace(size_t from, size_t to, const Text& text)
{
    Text value = value_.substr(0, from);
    const Text rest = value_.substr(to);
    const int room = characterLimit - unitsOf(value) - unitsOf(rest);
    value += characterLimit > 0 ? firstUnits(text, room) : text;
    caret_ = value.size();
    allMarked_ = false;
    value += rest;
    const bool differs = value != value_;
    value_ = std::move(value);
    show();
    if (differs) {
        changed();
        EventBinding::tell(node(), "change");
    }
}

void TextInput::moveCaret()
{
    if (Input::keyDown(Key::Home))
        replace(0, 0, "");
    if (Input::keyDown(Key::End))
        replace(value_.size(), value_.size(), "");
}

size_t TextInput::before(size_t at) const
{
    return previousIn(value_, at);
}

size_t TextInput::behind(size_t at) const
{
    return nextIn(value_, at);
}

void TextInput::show()
{
    if (!label && node())
        label = node()->below<Label>(true);
    if (!label)
        return;
    constexpr float hint = 0.6f;
    label->setAlpha(value_.empty() && !selected() ? hint : 1);
    if (!selected())
        return label->setText(value_.empty() ? beginningOf(defaultText_, *this)
                                             : endOf(value_, *this));
    label->setText(visiblePart());
    TextEntry::awaitText(placeOfWriting(*label));
}

// Returns the text with the caret. What the next key changes is underlined: all of the text if it
// is marked, or what is being composed. In a field of one line, only the part around the caret is
// returned that fits.
Text TextInput::visiblePart() const
{
    const auto& [composed, steps] = shownComposition = TextEntry::composition();
    const bool replaces = allMarked_ && !composed.empty();
    Text line = replaces ? "" : value_;
    const size_t start = replaces ? 0 : caret_, end = start + composed.size();
    line.insert(start, composed);
    size_t caret = start;
    for (int i = 0; i < steps && caret < end; ++i)
        caret = nextIn(line, caret);

    const auto fits = [&](size_t from, size_t to) {
        return hasRoomFor(line.substr(from, to - from), *this);
    };
    size_t from = caret, to = caret;
    while (from > 0 && fits(previousIn(line, from), to))
        from = previousIn(line, from);
    while (to < line.size() && fits(from, nextIn(line, to)))
        to = nextIn(line, to);

    const bool marksAll = allMarked_ && composed.empty() && !line.empty();
    const bool underlines = marksAll || !composed.empty();
    Text shown = line.substr(from, to - from);
    const auto mark = [&](size_t at, const Text& sign) {
        at = std::clamp(at, from, to) - from;
        shown.insert(at, sign);
        return at;
    };
    if (underlines)
        mark(end, "[/u]");
    const size_t bar = mark(caret, caretShown_ ? "|" : "");
    const Text opening = underlines ? "[u]" : "";
    mark(marksAll ? 0 : start, opening);
    printed = {from, opening.size(), caretShown_ ? bar + opening.size() : Text::npos};
    return shown;
}

}
