/*
 * Holds the behaviour of switches, sliders, scroll bars, click messages and text that appears bit
 * by bit. A press or drag on a slider becomes a share of the track and ends in setValue, which
 * stores the value, redraws and then tells listeners. Switches of a group find each other through
 * one list of the enabled ones. The typewriter compares its label with what it wrote last to
 * notice a new text.
 */
#include "engine/widgets/controls.h"

#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/scene/node.h"
#include "engine/templates/binding.h"
#include "engine/widgets/label.h"

#include <algorithm>

namespace engine {

static List<Ref<Toggle>>& enabledToggles()
{
    // The list is never destroyed, so a switch that is disabled while the program exits still
    // finds it.
    static List<Ref<Toggle>>& toggles = *new List<Ref<Toggle>>;
    return toggles;
}

void Toggle::onEnable()
{
    enabledToggles().add(this);
    showMark();
}

void Toggle::onDisable()
{
    enabledToggles().remove(this);
}

void Toggle::onClick()
{
    if (group == 0 || !value_)
        setValue(!value_);
}

void Toggle::setValue(bool value)
{
    if (value == value_)
        return;
    value_ = value;
    showMark();
    // The others get false, which skips this loop, so the calls don't go round in circles. A
    // switch that isn't enabled isn't in the list and keeps its value.
    if (value && group != 0)
        for (const Ref<Toggle>& other : enabledToggles())
            if (other.get() != this && other->group == group)
                other->setValue(false);
    changed();
    EventBinding::tell(node(), "change");
}

void Toggle::showMark()
{
    if (mark)
        mark->node()->setActive(value_);
}

namespace {

bool isUpright(FillDirection direction)
{
    return direction == FillDirection::Up || direction == FillDirection::Down;
}
bool isBackward(FillDirection direction)
{
    return direction == FillDirection::Left || direction == FillDirection::Down;
}

}

void Slider::setValue(float value)
{
    value = std::isfinite(value) ? std::clamp(value, 0.f, 1.f) : 0;
    // With 5 steps, 0.6 becomes round(2.4) / 4 = 0.5. A single step would divide by zero, so it
    // counts as none.
    if (steps > 1)
        value = std::round(value * float(steps - 1)) / float(steps - 1);
    if (value == value_)
        return;
    value_ = value;
    notify();
}

void Slider::notify()
{
    show();
    changed();
    EventBinding::tell(node(), "change");
}

void Slider::show()
{
    if (const auto picture = foreground.as<Picture>()) {
        picture->setFillDirection(direction);
        picture->setFillAmount(value_);
    }
    putOnTrack(thumb);
}

void Slider::putOnTrack(const Ref<Widget>& thumb)
{
    const auto track = node() ? node()->component<Widget>() : nullptr;
    if (!thumb || !track)
        return;

    const Rect room = track->localRect();
    // The thumb's middle stays half a share away from both ends: with a share of 0.25 and the
    // value 1 it is at 0.875, and the thumb covers 0.75 to 1.
    const float share = thumbShare(), along = share / 2 + value_ * (1 - share);
    const float way = isBackward(direction) ? 1 - along : along;
    const bool upright = isUpright(direction);
    const Vec3 place = upright ? Vec3(room.x + room.width / 2, room.y + room.height * way)
                               : Vec3(room.x + room.width * way, room.y + room.height / 2);
    thumb->node()->setPosition(node()->toWorld(place));
    if (share > 0 && upright)
        thumb->setHeight(int(std::lround(room.height * share)));
    else if (share > 0)
        thumb->setWidth(int(std::lround(room.width * share)));
}

float Slider::pointedShare() const
{
    const auto camera = Ui::currentCamera();
    const auto track = node()->component<Widget>();
    if (!camera || !track)
        return value_;
    const Vec3 finger = node()->toLocal(camera->screenToWorld(Vec3(Ui::currentTouch().position)));
    const Rect room = track->localRect();
    const float way =
        isUpright(direction) ? (finger.y - room.y) / room.height : (finger.x - room.x) / room.width;
    return isBackward(direction) ? 1 - way : way;
}

void Slider::onPress(bool down)
{
    if (!down)
        return;
    // A finger on the thumb keeps its distance from the middle, so the thumb doesn't jump. With
    // share 0.2 and value 0.5, a press at 0.55 gives a grip of 0.05, and onDrag finds (0.55 - 0.05
    // - 0.1) / 0.8 = 0.5 again. Beside the thumb the grip is 0, and the middle goes to the finger
    // as far as the ends allow.
    const float share = thumbShare(), middle = share / 2 + value_ * (1 - share);
    const float fromMiddle = pointedShare() - middle;
    grip_ = std::abs(fromMiddle) <= share / 2 ? fromMiddle : 0;
    onDrag({});
}

void Slider::onDrag(Vec2)
{
    const float share = thumbShare();
    // A thumb as long as the track has nowhere to go, and its share of 1 would divide by zero.
    if (share < 1)
        setValue((pointedShare() - grip_ - share / 2) / (1 - share));
}

void ScrollBar::onPress(bool down)
{
    Slider::onPress(down);
    if (!down)
        dragFinished();
}

void ScrollBar::setBarSize(float size)
{
    size = std::isfinite(size) ? std::clamp(size, 0.f, 1.f) : 1;
    if (size == barSize_)
        return;
    if (!Bram_IsChange)
        barSize_ = size;
    notify();
}

void ButtonMessage::onClick()
{
    const Ref<Node> receiver = target ? target : node();
    receiver->send(method, node());
}

void Typewriter::toBeginning()
{
    const auto label = node()->component<Label>();
    // While the label still shows the part written last, whole_ must stay, or a restart would take
    // that part for the whole text.
    if (!writing_ || label->text() != shownText_)
        whole_ = label->text();
    writing_ = true;
    shown_ = 0;
    shownText_.clear();
    label->setText("");
}

void Typewriter::finish()
{
    // The flag is cleared before the event, so a second call does nothing, and a handler may start
    // anew with toBeginning.
    if (!std::exchange(writing_, false))
        return;
    node()->component<Label>()->setText(whole_);
    finished();
}

void Typewriter::onFrame()
{
    if (!writing_)
        return;
    const auto label = node()->component<Label>();
    if (label->text() != shownText_)
        toBeginning();  // somebody wrote a new text

    shown_ += float(charsPerSecond) * Clock::frameTime();
    // The whole text is laid out to find where to cut: at shown_ 2.7 it ends before the third box.
    // A text without boxes finishes at once.
    label->setText(whole_);
    const List<CharBox> boxes = label->charBoxes();
    if (size_t(shown_) >= size_t(boxes.size()))
        return finish();
    shownText_ = whole_.substr(0, size_t(boxes[int(shown_)].index));
    label->setText(shownText_);
}

}
