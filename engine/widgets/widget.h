#pragma once

#include "engine/render/graphics.h"
#include "engine/scene/component.h"
#include "engine/widgets/events.h"

#include <array>

namespace engine {

class Painter;
class Panel;

enum class Pivot { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };
Vec2 pivotOffset(Pivot pivot);  // from the lower left corner, 0 to 1

enum class Flip { None, Horizontal, Vertical, Both };

// Neighbouring widgets that are drawn at once. The render queues grow in drawing order.
class DrawCall : public Object {
public:
    int renderQueue() const { return renderQueue_; }
    void setRenderQueue(int queue) { renderQueue_ = queue; }
    const Ref<Material>& material() const { return material_; }

private:
    friend class DrawList;

    int renderQueue_ = 0;
    Ref<Asset> source_;
    Ref<Material> material_;
};

// Something to see on a panel: a rectangle of its size around its node, measured in interface units
// from the pivot.
class Widget : public Component {
public:
    virtual int width() const { return width_; }
    virtual int height() const { return height_; }
    void setWidth(int width) { setSize(width, height_); }
    void setHeight(int height) { setSize(width_, height); }
    virtual void setSize(int width, int height);

    int depth() const { return depth_; }  // among the widgets of its panel
    void setDepth(int depth) { depth_ = depth; }
    Pivot pivot() const { return pivot_; }
    void setPivot(Pivot pivot) { pivot_ = pivot; }

    Color color() const { return color_; }
    void setColor(Color color) { color_ = color; }
    float alpha() const { return color_.a; }
    void setAlpha(float alpha) { color_.a = alpha; }
    float finalAlpha() const;  // its alpha times those of all widgets and panels above

    const Ref<Material>& material() const { return material_; }
    void setMaterial(const Ref<Material>& material) { material_ = material; }

    Ref<Panel> panel() const;
    // drawCall() and drawOrder() tell of the last frame. They are none and -1 if the widget wasn't
    // shown or lay outside its panel's clip. A widget with a higher order lies nearer to the
    // player.
    const Ref<DrawCall>& drawCall() const { return *drawCall_; }
    int drawOrder() const { return *drawCall_ ? *drawOrder_ : -1; }

    virtual void fitToPixels() {}  // takes the size of its picture, or of its text
    void fitCollider();            // makes the node's box collider cover this widget

    Rect localRect() const;
    // The corners are those of localRect(), clockwise from the lower left one.
    std::array<Vec3, 4> localCorners() const;
    std::array<Vec3, 4> worldCorners() const;

    NodeEvents& events() const;  // the events of its node

protected:
    void onEnable() override;
    void onDisable() override;

private:
    friend class DrawList;
    // Its picture or font; none while it has nothing to show.
    virtual Ref<Asset> drawnFrom() const { return nullptr; }
    virtual void draw(Painter&) const {}

    int width_ = 100, height_ = 100, depth_ = 0;
    Pivot pivot_ = Pivot::Centre;
    Color color_;
    Ref<Material> material_;
    Fresh<Ref<DrawCall>> drawCall_;
    Fresh<int> drawOrder_;
};

enum class FillDirection { Right, Left, Up, Down, Clockwise };  // clockwise from the top

// A widget that shows a picture, or the filled part of it.
class Picture : public Widget {
public:
    Flip flip() const { return flip_; }
    void setFlip(Flip flip) { flip_ = flip; }
    float fillAmount() const { return fillAmount_; }  // 0 to 1
    void setFillAmount(float amount);
    FillDirection fillDirection() const { return fillDirection_; }
    void setFillDirection(FillDirection direction) { fillDirection_ = direction; }
    bool grey() const { return grey_; }
    void setGrey(bool grey) { grey_ = grey; }

private:
    void draw(Painter& painter) const final;
    virtual void drawPicture(Painter& painter) const = 0;

    Flip flip_ = Flip::None;
    float fillAmount_ = 1;
    FillDirection fillDirection_ = FillDirection::Right;
    bool grey_ = false;
};

// A named picture of an atlas. Buttons and frames keep their borders at any size.
class Sprite : public Picture {
public:
    const Ref<Atlas>& atlas() const { return atlas_; }
    void setAtlas(const Ref<Atlas>& atlas) { atlas_ = atlas; }
    const Text& spriteName() const { return spriteName_; }
    void setSpriteName(Text name) { spriteName_ = std::move(name); }

    void fitToPixels() override;

private:
    Ref<Asset> drawnFrom() const override;
    void drawPicture(Painter& painter) const override;

    Ref<Atlas> atlas_ = Atlas::standard();
    Text spriteName_;
};

// A widget that shows a picture of its own instead of an atlas's.
class TextureWidget : public Picture {
public:
    const Ref<Texture>& mainTexture() const { return mainTexture_; }
    void setMainTexture(const Ref<Texture>& texture) { mainTexture_ = texture; }
    Rect uv() const { return uv_; }  // the part of the picture, from its lower left corner, 0 to 1
    void setUv(Rect uv) { uv_ = uv; }

    void fitToPixels() override;

private:
    Ref<Asset> drawnFrom() const override { return mainTexture_; }
    void drawPicture(Painter& painter) const override;

    Ref<Texture> mainTexture_;
    Rect uv_{0, 0, 1, 1};
};

// Returns the box around all widgets at and below `content`, in the space of `relativeTo`. Hidden
// widgets only count if `hidden` is set.
Bounds widgetBounds(const Ref<Node>& relativeTo, const Ref<Node>& content, bool hidden = false);

}
