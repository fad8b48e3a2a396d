/*
 * Gives widgets their geometry, their alpha and the drawing of sprites and textures, and measures
 * whole trees of them. A widget is in the draw list while it is enabled. Picture::draw() sets
 * grey, flip and fill on the painter, lets the subclass draw in drawPicture(), and resets them.
 * localRect(), which follows from size and pivot, is the base for drawing, colliders and corners,
 * and widgetBounds() gathers those corners in the space of another node.
 */
#include "engine/widgets/widget.h"

#include "engine/render/draw_list.h"
#include "engine/render/painter.h"
#include "engine/scene/collider.h"
#include "engine/scene/node.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

namespace engine {

Vec2 pivotOffset(Pivot pivot)
{
    // Relies on the order of Pivot, three to a row from the top left. Right is 5, so x is 5 % 3 /
    // 2 = 1 and y is 1 - 1 / 2 = 0.5.
    return {float(int(pivot) % 3) / 2, 1 - float(int(pivot) / 3) / 2};
}

void Widget::setSize(int width, int height)
{
    width_ = width;
    height_ = height;
}

float Widget::finalAlpha() const
{
    float alpha = 1;
    // The walk starts at the widget's own node, so its own alpha counts too, and a node that has
    // both a widget and a panel contributes both.
    for (Ref<Node> node = this->node(); node; node = node->parent()) {
        if (const Ref<Widget> widget = node->component<Widget>())
            alpha *= widget->alpha();
        if (const Ref<Panel> panel = node->component<Panel>())
            alpha *= panel->alpha();
    }
    return alpha;
}

Ref<Panel> Widget::panel() const
{
    return node()->above<Panel>();
}

void Widget::fitCollider()
{
    if (const Ref<BoxCollider> collider = node()->component<BoxCollider>()) {
        const Rect area = localRect();
        collider->centre = {area.x + area.width / 2, area.y + area.height / 2};
        // The depth of the collider is kept, as a widget has none to give.
        collider->size = {area.width, area.height, collider->size.z};
    }
}

Rect Widget::localRect() const
{
    const Vec2 size{float(width()), float(height())}, pivot = pivotOffset(pivot_);
    // With the pivot TopLeft, a widget of 100 by 40 gets {0, -40, 100, 40}: the node lies at its
    // upper left corner and the rectangle hangs below it.
    return {-size.x * pivot.x, -size.y * pivot.y, size.x, size.y};
}

std::array<Vec3, 4> Widget::localCorners() const
{
    const Rect area = localRect();
    const float right = area.x + area.width, top = area.y + area.height;
    return {{{area.x, area.y}, {area.x, top}, {right, top}, {right, area.y}}};
}

std::array<Vec3, 4> Widget::worldCorners() const
{
    std::array<Vec3, 4> corners = localCorners();
    const Transform& world = node()->world();
    for (Vec3& corner : corners)
        corner = world.point(corner);
    return corners;
}

NodeEvents& Widget::events() const
{
    return node()->events();
}

void Widget::onEnable()
{
    // A subclass that overrides onEnable() or onDisable() must call these, or the draw list misses
    // the widget or keeps it.
    DrawList::current().add(*this);
}

void Widget::onDisable()
{
    DrawList::current().remove(*this);
}

void Picture::setFillAmount(float amount)
{
    fillAmount_ = std::clamp(amount, 0.0f, 1.0f);
}

void Picture::draw(Painter& painter) const
{
    painter.setGrey(grey_ || isGreying(material()));
    painter.setFlip(flip_, localRect());
    painter.setFill(fillDirection_, fillAmount_, localRect());
    drawPicture(painter);
    // The painter is passed from outside and keeps its settings, so they are reset here lest they
    // reach whatever is drawn next.
    painter.setFill(fillDirection_, 1, localRect());
    painter.setFlip(Flip::None, {});
    painter.setGrey(false);
}

Ref<Asset> Sprite::drawnFrom() const
{
    return atlas_ && SpriteBook::standard().demand(atlas_->name(), spriteName_) ? atlas_ : nullptr;
}

void Sprite::drawPicture(Painter& painter) const
{
    // A sprite without borders is stretched as a whole, so it needs more pixels to stay sharp.
    SpriteBook& book = SpriteBook::standard();
    const float scale = painter.placement().scale();
    const bool isGrey = painter.isGrey();
    // Needs an atlas, which drawnFrom() tests and this method doesn't.
    SpritePicture picture = book.picture(atlas_->name(), spriteName_, scale, isGrey);
    if (picture.borders == Borders()) {
        const Vec2 size = atlas_->size(spriteName_);
        // The smaller ratio counts: a picture of 50 by 50 in a widget of 200 by 100 gets min(4, 2)
        // = 2.
        const float stretch = std::min(float(width()) / size.x, float(height()) / size.y);
        picture = book.picture(atlas_->name(), spriteName_, scale * stretch, isGrey);
    }
    painter.sliced(picture, localRect(), color());
}

void Sprite::fitToPixels()
{
    if (atlas_ && atlas_->has(spriteName_)) {
        const Vec2 size = atlas_->size(spriteName_);
        setSize(int(size.x), int(size.y));
    }
}

void TextureWidget::drawPicture(Painter& painter) const
{
    const Vec2 size{float(mainTexture_->width()), float(mainTexture_->height())};
    // uv_ counts from the lower edge, but the rows of pixels from the upper one. For the lowest
    // quarter of a picture 100 pixels high, y is (1 - 0 - 0.25) * 100 = 75.
    painter.picture(mainTexture_->pixels(),
                    {uv_.x * size.x, (1 - uv_.y - uv_.height) * size.y, uv_.width * size.x,
                     uv_.height * size.y},
                    localRect(), color());
}

void TextureWidget::fitToPixels()
{
    if (mainTexture_)
        setSize(mainTexture_->width(), mainTexture_->height());
}

// Returns whether a widget shows as soon as its content does. Content that is hidden as a whole is
// therefore measured as it will be seen.
static bool isShownWithin(const Ref<Node>& content, const Widget& widget)
{
    // The walk stops before `content`, so its own active flag isn't asked. The widget must lie at
    // or below `content`, or the walk would run past the root.
    for (Ref<Node> node = widget.node(); node != content; node = node->parent())
        if (!node->active())
            return false;
    return widget.enabled();
}

// Returns the place of a node in the space of `target`. This way doesn't lead over the world, from
// which there is none back to a target that is hidden by a scale of 0.
static Transform placeWithin(const Ref<Node>& target, Ref<Node> node)
{
    Transform place;
    // Each parent's transform goes in front of the product, so that a point passes through the
    // innermost one first.
    for (; node && node != target; node = node->parent())
        place = Transform::from(node->localPosition(), node->localRotation(), node->localScale()) *
                place;
    return place;
}

// Keeps a point within the window of an inner list, if it lies in one. What the inner list hides
// doesn't make the outer one longer.
static Vec3 keptInWindow(const Ref<Node>& list, const Ref<Panel>& panel, Vec3 point)
{
    if (!panel || panel->node() == list || !panel->node()->component<ScrollView>())
        return point;
    // The region holds its centre in x and y and its size in z and w: a centre of 0 and a width of
    // 200 keep x between -100 and 100.
    const Vec4 window = panel->finalClipRegion();
    const Vec3 place = panel->node()->toLocal(point);
    return panel->node()->toWorld(
        {std::clamp(place.x, window.x - window.z / 2, window.x + window.z / 2),
         std::clamp(place.y, window.y - window.w / 2, window.y + window.w / 2), place.z});
}

Bounds widgetBounds(const Ref<Node>& relativeTo, const Ref<Node>& content, bool hidden)
{
    Bounds bounds;
    const bool isList = bool(content->component<ScrollView>());
    // A world axis of zero length means a scale of 0, whose transform has no inverse. The corners
    // are then brought to the target by local steps alone.
    const bool isFlat = relativeTo->world().x == Vec3();
    const Transform toTarget = isFlat ? Transform() : relativeTo->world().inverse();
    // If the content is itself inactive in the tree, hidden widgets must be fetched as well;
    // isShownWithin() then drops those that are hidden further down.
    for (const Ref<Widget>& widget : content->allBelow<Widget>(hidden || !content->activeInTree()))
        if (hidden || isShownWithin(content, *widget)) {
            const Transform place =
                isFlat ? placeWithin(relativeTo, widget->node()) : widget->node()->world();
            // keptInWindow() works in world space, so it is left out on the local way.
            const Ref<Panel> panel = isList && !isFlat ? widget->panel() : nullptr;
            for (const Vec3 corner : widget->localCorners())
                bounds.include(toTarget.point(keptInWindow(content, panel, place.point(corner))));
        }
    return bounds;
}

}
