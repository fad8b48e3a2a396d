#include "engine/base/clock.h"
#include "engine/base/utf8.h"
#include "engine/platform/input.h"
#include "engine/scene/node.h"
#include "engine/templates/binding.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"

namespace engine {

namespace {

Ref<TextInput> withKeyboard;

// Characters beyond 16 bits count twice, as the server counts them.
int unitsOf(const Text& text)
{
    int units = 0;
    for (size_t at = 0; at < text.size();)
        units += nextCharacter(text, at) > 0xFFFF ? 2 : 1;
    return units;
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

void TextInput::select(const Ref<TextInput>& input)
{
    if (input == withKeyboard)
        return;
    const Ref<TextInput> last = std::exchange(withKeyboard, input);
    if (last)
        last->show();
    if (input) {
        input->caret_ = input->value_.size();
        input->allMarked_ = input->selectAllOnFocus;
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
    moveCaret();
    if (Input::keyDown(Key::Delete))
        replace(allMarked_ ? 0 : caret_, allMarked_ ? value_.size() : behind(caret_), "");
    if (Input::keyDown(Key::Return) || Input::keyDown(Key::KeypadEnter)) {
        submitted();
        EventBinding::tell(node(), "submit");
    }

    const bool caretShown = std::fmod(Clock::realTime(), 1.0) < 0.5;
    if (std::exchange(caretShown_, caretShown) != caretShown)
        show();
}

void TextInput::write(char32_t character)
{
    const size_t from = allMarked_ ? 0 : caret_, to = allMarked_ ? value_.size() : caret_;
    if (character == '\b')
        return replace(allMarked_ ? 0 : before(caret_), to, "");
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
    const size_t last = caret_;
    if (Input::keyDown(Key::LeftArrow))
        caret_ = before(caret_);
    if (Input::keyDown(Key::RightArrow))
        caret_ = behind(caret_);
    if (Input::keyDown(Key::Home))
        caret_ = 0;
    if (Input::keyDown(Key::End))
        caret_ = value_.size();
    if (caret_ != last) {
        allMarked_ = false;
        show();
    }
}

size_t TextInput::before(size_t at) const
{
    while (at > 0 && (value_[--at] & 0xC0) == 0x80) {}
    return at;
}

size_t TextInput::behind(size_t at) const
{
    if (at < value_.size())
        nextCharacter(value_, at);
    return at;
}

void TextInput::show()
{
    if (!label && node())
        label = node()->below<Label>(true);
    if (!label)
        return;
    if (selected())
        label->setText(visiblePart());
    else
        label->setText(value_.empty() ? defaultText_ : value_);
}

// With the caret. In a field of one line it is the part around the caret that fits.
Text TextInput::visiblePart() const
{
    constexpr float margin = 16;
    const auto fits = [&](size_t from, size_t to) {
        return label->overflow() != Overflow::Free ||
               label->measure(value_.substr(from, to - from)).x <= float(width()) - margin;
    };
    size_t from = caret_, to = caret_;
    while (from > 0 && fits(before(from), to))
        from = before(from);
    while (to < value_.size() && fits(from, behind(to)))
        to = behind(to);
    return value_.substr(from, to - from).insert(caret_ - from, caretShown_ ? "|" : "");
}

}
