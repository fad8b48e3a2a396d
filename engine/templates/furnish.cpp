/*
 * Dresses bare nodes with sprites, labels, colliders and starting sizes, and arranges them.
 * furnish() adds the component and passes it to the function for its kind; where that calls
 * makeTouchable(), the sizes must be set before, because the collider is measured by extentOf().
 * stack() measures nodes in the same way and asks Columns for a free place for each. A Rect has
 * its lower left corner in x and y, and y grows upwards.
 */
#include "engine/templates/furnish.h"

#include "engine/base/letter_case.h"
#include "engine/reflection/registry.h"
#include "engine/scene/collider.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

namespace engine {

namespace {

constexpr uint32_t paperInk = 0x633A14, buttonInk = 0xFFF6E0;

// Returns whether the name contains one of the words, in small or capital letters.
bool tellsOf(Text name, std::initializer_list<std::string_view> words)
{
    // Only the name is turned to small letters, so the words must be given in small letters
    // already. "CloseBtn" matches both "btn" and "close".
    name = lowerCase(name);
    return std::ranges::any_of(words, [&](auto word) { return name.find(word) != name.npos; });
}

bool namesButton(const Text& name)
{
    return tellsOf(name, {"btn", "button"});
}

Ref<Sprite> addSprite(const Ref<Node>& node, const Text& spriteName)
{
    const auto sprite = node->add<Sprite>();
    sprite->setSpriteName(spriteName);
    sprite->fitToPixels();
    return sprite;
}

Ref<Node> addPart(const Ref<Node>& node, const Text& name)
{
    const Ref<Node> part = Node::create(name, node);
    part->setLayer(node->layer());
    return part;
}

Ref<Label> addLabel(const Ref<Node>& node)
{
    const auto label = node->add<Label>();
    label->setColor(Color::fromHex(paperInk));
    return label;
}

void furnishButton(const Ref<Node>& node, const Ref<Sprite>& sprite)
{
    const bool closes = tellsOf(node->name(), {"close", "guanbi"});
    sprite->setSpriteName(closes ? "close" : "button");
    sprite->fitToPixels();
    // This has to follow fitToPixels(), as the collider takes the size that the sprite has now. A
    // closing button is complete after this and gets no caption.
    makeTouchable(node);
    if (closes)
        return;
    // The node's name serves as the first text. The label gets the size of the face and shrinks
    // longer text into it, and its depth is one more than the sprite's, a distance that raise()
    // keeps.
    const auto caption = setCaption(node, node->name())->component<Label>();
    caption->setOverflow(Overflow::Shrink);
    caption->setSize(sprite->width(), sprite->height());
    caption->setColor(Color::fromHex(buttonInk));
    caption->setEffectStyle(Effect::Outline);
    caption->setEffectColor({0, 0, 0, 0.5f});
    caption->setDepth(sprite->depth() + 1);
}

void furnishSprite(const Ref<Node>& node, const Ref<Sprite>& sprite)
{
    const Text& name = node->name();
    if (namesButton(name))
        return furnishButton(node, sprite);
    // A sprite named like the node is used if the atlas has one; "icon" stands in for it
    // otherwise.
    sprite->setSpriteName(sprite->atlas()->has(name) ? name : "icon");
    sprite->fitToPixels();
}

void furnishSlider(const Ref<Node>& node, const Ref<Slider>& slider)
{
    const auto back = addSprite(node, "barback");
    const auto front = addSprite(addPart(node, "foreground"), "bar");
    // With the same rectangle as the back, the bar counts as a covering part in resize() and
    // changes its size along with it.
    front->setSize(back->width(), back->height());
    slider->foreground = front;
    makeTouchable(node);
}

void furnishToggle(const Ref<Node>& node, const Ref<Toggle>& toggle)
{
    addSprite(node, "box")->setSize(36, 36);
    toggle->mark = addSprite(addPart(node, "mark"), "tick");
    makeTouchable(node);
}

void furnishInput(const Ref<Node>& node, const Ref<TextInput>& input)
{
    // The size comes first, since the back copies it and the collider is measured from it.
    input->setSize(240, 40);
    const auto back = addSprite(addPart(node, "back"), "box");
    back->setSize(input->width(), input->height());
    input->label = addLabel(addPart(node, "line"));
    makeTouchable(node);
}

void furnishScroll(const Ref<Node>& node)
{
    const auto panel = node->component<Panel>() ? node->component<Panel>() : node->add<Panel>();
    // Clipping must be on for extentOf() to take the panel's region instead of measuring further.
    panel->setClipping(Clipping::Soft);
    panel->setDepth(1);
}

Rect around(Vec2 centre, Vec2 size)
{
    return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y};
}

// Returns the smallest rectangle around both: {0, 0, 2, 2} and {3, 1, 2, 4} give {0, 0, 5, 5}. An
// empty one is left out, so a union can start from an empty Rect without drawing in the origin.
Rect join(Rect a, Rect b)
{
    if (a.width <= 0 || a.height <= 0)
        return b;
    if (b.width <= 0 || b.height <= 0)
        return a;
    const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
    return {x, y, std::max(a.x + a.width, b.x + b.width) - x,
            std::max(a.y + a.height, b.y + b.height) - y};
}

// Rectangles that only touch at an edge don't overlap.
bool overlap(Rect a, Rect b)
{
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height &&
           b.y < a.y + a.height;
}

// Finds free places for widgets: one below the other from the upper left on, column by column.
class Columns {
public:
    // room_ is declared before y_ and so is set first, which top() relies on here.
    Columns(Rect room, std::vector<Rect> taken)
        : room_(room), taken_(std::move(taken)), x_(room.x), y_(top())
    {
    }

    // Tries the place beside the last widget if asked to, and otherwise goes down the column until
    // a place is free. In a room {-300, -300, 600, 600}, a widget of 100 by 40 gets {-300, 260,
    // 100, 40}; y_ is then 252, and the next one of that size stands at y 212.
    Rect next(Vec2 size, bool besideLast)
    {
        const Rect beside{last_.x + last_.width + gap, last_.y, size.x, size.y};
        if (besideLast && beside.x + beside.width <= room_.x + room_.width && !obstacle(beside))
            return take(beside);
        for (;;) {
            const Rect place{x_, y_ - size.y, size.x, size.y};
            // A widget without height gets the current spot and uses up no room.
            if (size.y <= 0)
                return place;
            // A widget that reaches below the room moves to a new column, but not if it is at the
            // top already. One that is taller than the room is thus placed there, where it would
            // otherwise go from column to column without end.
            if (place.y < room_.y && y_ < top()) {
                x_ += width_ + gap;
                y_ = top();
                width_ = 0;
            } else if (const Rect* hit = obstacle(place)) {
                // An obstacle reaches below y_, so each step moves further down and the search
                // goes on to an end. The column is widened as well, so that the next one starts to
                // the right of the obstacle.
                y_ = hit->y - gap;
                width_ = std::max(width_, hit->x + hit->width - x_);
            } else
                return take(place);
        }
    }

private:
    static constexpr float gap = 8;

    float top() const { return room_.y + room_.height; }
    const Rect* obstacle(Rect place) const
    {
        const auto hit = std::ranges::find_if(taken_, [&](Rect r) { return overlap(r, place); });
        return hit == taken_.end() ? nullptr : &*hit;
    }
    Rect take(Rect place)
    {
        // Placed widgets aren't added to taken_. Widening the column and moving y_ below the place
        // keep later widgets of the column clear of it; min() matters for one placed beside a
        // taller or shorter neighbour.
        width_ = std::max(width_, place.x + place.width - x_);
        y_ = std::min(y_, place.y - gap);
        return last_ = place;
    }

    const Rect room_;
    const std::vector<Rect> taken_;
    float x_, y_, width_ = 0;
    Rect last_;
};

// Carries the extent over to the parent's space by scale and position. {-50, -20, 100, 40} at
// scale 2 and position (10, 0) becomes {-90, -40, 200, 80}.
Rect placeOf(const Ref<Node>& node)
{
    Rect place = extentOf(node);
    const Vec3 position = node->localPosition(), scale = node->localScale();
    return {position.x + place.x * scale.x, position.y + place.y * scale.y, place.width * scale.x,
            place.height * scale.y};
}

}

Ref<Component> furnish(const Ref<Node>& node, const Class* widget)
{
    // Without a class the result is null, even if the node becomes a button.
    if (!widget) {
        if (namesButton(node->name()))
            furnishSprite(node, node->add<Sprite>());
        return nullptr;
    }
    const Ref<Component> component = node->add(widget->name);
    if (const auto sprite = component.as<Sprite>())
        furnishSprite(node, sprite);
    else if (const auto label = component.as<Label>()) {
        label->setColor(Color::fromHex(paperInk));
        label->setText(node->name());
    } else if (const auto input = component.as<TextInput>())
        furnishInput(node, input);
    else if (const auto slider = component.as<Slider>())
        furnishSlider(node, slider);
    else if (const auto toggle = component.as<Toggle>())
        furnishToggle(node, toggle);
    else if (component.as<ScrollView>())
        furnishScroll(node);
    else if (component.as<TextureWidget>() && namesButton(node->name()))
        makeTouchable(node);
    return component;
}

Ref<Label> captionOf(const Ref<Node>& node)
{
    if (const auto label = node->component<Label>())
        return label;
    const Ref<Node> caption = node->find("caption");
    return caption ? caption->component<Label>() : addLabel(addPart(node, "caption"));
}

Ref<Node> setCaption(const Ref<Node>& node, const Text& text)
{
    const Ref<Label> label = captionOf(node);
    label->setText(text);
    return label->node();
}

void resize(const Ref<Node>& node, Vec2 size)
{
    const int width = int(size.x), height = int(size.y);
    // The region is given as centre and size, so it lies centred on the node. It is set even if
    // the node has no widget.
    if (const auto panel = node->component<Panel>(); panel && node->component<ScrollView>())
        panel->setBaseClipRegion({0, 0, size.x, size.y});
    const auto widget = node->component<Widget>();
    if (!widget)
        return;
    // Must be read before any size changes, as parts count as covering only if their rectangle
    // equals this one. The back of an input grows with it, while a tick smaller than its box keeps
    // its size.
    const Rect before = widget->localRect();
    for (const Ref<Node>& part : node->children())
        if (const auto covering = part->component<Widget>();
            covering && covering->localRect() == before)
            covering->setSize(width, height);
    widget->setSize(width, height);
}

// The node must have a widget. Its own depth changes last, because the parts are moved by the
// difference from the old one: with a widget at 3 and a caption at 4, a depth of 10 puts the
// caption at 11.
void raise(const Ref<Node>& node, int depth)
{
    const auto widget = node->component<Widget>();
    for (const Ref<Node>& part : node->children())
        if (const auto above = part->component<Widget>())
            above->setDepth(above->depth() + depth - widget->depth());
    widget->setDepth(depth);
}

void makeTouchable(const Ref<Node>& node)
{
    // An existing collider is fitted anew, so this can be called again after a change of size
    // without adding a second one.
    auto collider = node->component<BoxCollider>();
    if (!collider)
        collider = node->add<BoxCollider>();
    const Rect extent = extentOf(node);
    collider->centre = {extent.x + extent.width / 2, extent.y + extent.height / 2};
    collider->size = {extent.width, extent.height, 1};
}

Rect extentOf(const Ref<Node>& node)
{
    if (const auto panel = node->component<Panel>(); panel && panel->clipping() != Clipping::None) {
        const Vec4 region = panel->baseClipRegion();
        return around({region.x, region.y}, {region.z, region.w});
    }
    if (const auto widget = node->component<Widget>())
        return widget->localRect();
    Rect extent;
    // placeOf() calls extentOf() for each child, so this goes down the tree until a clipping panel
    // or a widget gives a size. A bare node without children stays empty, and join() passes over
    // it.
    for (const Ref<Node>& child : node->children())
        extent = join(extent, placeOf(child));
    return extent;
}

// `others` are only obstacles and stay where they are.
Rect stack(const List<Ref<Node>>& nodes, const List<Ref<Node>>& others, Vec2 area)
{
    constexpr float margin = 24;
    const bool isFree = area.x <= 0;
    std::vector<Rect> taken;
    for (const Ref<Node>& other : others)
        taken.push_back(placeOf(other));
    // A given area keeps a margin on each side: 800 by 600 leaves a room of 752 by 552. Without
    // one, the columns are 600 high.
    const Vec2 room = isFree ? Vec2{600, 600} : area - Vec2{2 * margin, 2 * margin};
    Columns columns(around({}, room), taken);

    Rect covered;
    for (const Rect& place : taken)
        covered = join(covered, place);
    Text lastName;
    for (const Ref<Node>& node : nodes) {
        const Rect extent = extentOf(node);
        // exchange() returns the name of the node before and stores this one, so nodes of the same
        // name that follow each other go side by side where there is room.
        const Rect place = columns.next({extent.width, extent.height},
                                        node->name() == std::exchange(lastName, node->name()));
        // The place is a corner but the position is the node's origin, so the extent's offset is
        // taken off: {-50, -20, 100, 40} at corner (-300, 260) puts the node at (-250, 280).
        node->setLocalPosition({place.x - extent.x, place.y - extent.y});
        covered = join(covered, place);
    }
    if (!isFree)
        return around({}, area);
    // With no others to keep clear of, everything may move so that the covered area is centred on
    // the origin. A single node of 100 by 40 then returns {-74, -44, 148, 88}, margins included.
    if (others.empty()) {
        const Vec3 middle{covered.x + covered.width / 2, covered.y + covered.height / 2};
        for (const Ref<Node>& node : nodes)
            node->setLocalPosition(node->localPosition() - middle);
        covered = around({}, {covered.width, covered.height});
    }
    return {covered.x - margin, covered.y - margin, covered.width + 2 * margin,
            covered.height + 2 * margin};
}

}
